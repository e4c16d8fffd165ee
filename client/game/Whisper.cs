namespace Vantor.Client.Game;

/// <summary>One line between the player and another.</summary>
public sealed record Whisper(long Other, bool FromMe, string Text);
