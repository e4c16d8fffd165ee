namespace OrrinKRAE.Engine;

/// <summary>One step of typing: a text to insert, or a key with its modifiers. Held keys repeat.</summary>
public readonly record struct TextEdit(string? Text, Key Key, bool Control, bool Shift);
