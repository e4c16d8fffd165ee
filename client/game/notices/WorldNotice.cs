namespace Vantor.Client.Game;

/// <summary>Something that happened and must be shown once.</summary>
public abstract class WorldNotice;
