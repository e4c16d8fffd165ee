/*
 * Carries one message or notice as a kind plus the fields that suit it; unset fields stay empty or
 * zero.
 */
namespace Vantor.Client.Game;

/// <summary>One piece of news from a gate.</summary>
public sealed class ClientEvent(ClientEventKind kind)
{
    public ClientEventKind Kind { get; } = kind;
    public uint MsgId { get; init; }
    public string Name { get; init; } = "";
    public byte[] Body { get; init; } = [];
    public int ConnectResult { get; init; }

    /// <summary>
    /// Checks the kind too, because other kinds may leave MsgId at 0.
    /// </summary>
    public bool IsGame(uint msgId) => Kind == ClientEventKind.Game && MsgId == msgId;

    public override string ToString() => Kind == ClientEventKind.Game ? $"game {MsgId}" : $"{Kind} {Name}";
}
