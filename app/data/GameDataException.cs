namespace OrrinKRAE.Mobile;

/// <summary>The game's data can't be used. The message is the text that the player sees.</summary>
public sealed class GameDataException(string message) : Exception(message);
