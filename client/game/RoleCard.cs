namespace Vantor.Client.Game;

/// <summary>What one sees of another player from afar.</summary>
public sealed record RoleCard(long Uid, string Name, long Level, bool Online);
