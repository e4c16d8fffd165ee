namespace OrrinKRAE.Engine;

/// <summary>One step of typing: a text to insert, or a key with its modifiers.</summary>
/// <param name="Repeated">The key is being held: it may write and delete on, but answers nothing once more.</param>
public readonly record struct TextEdit(string? Text, Key Key, bool Control, bool Shift, bool Repeated = false);
