namespace Vantor.Client.Game;

/// <summary>What the frames of the two gates are, by their index. The numbers mean different things each way.</summary>
public static class GateFrame
{
    // To a gate.
    public const ushort RequestToken = 1;
    public const ushort ConfirmKey = 2;
    public const ushort ConnectServer = 3;
    public const ushort EntityMessage = 4;
    public const ushort ServiceCall = 33;

    // From a gate.
    public const ushort Connected = 1;
    public const ushort EntityMessageIn = 2;
    public const ushort CreateEntity = 4;
    public const ushort Disconnect = 5;
    public const ushort Token = 10;
    public const ushort KeyConfirmed = 11;
    public const ushort ServiceReply = 34;
    public const ushort ServicePush = 35;
}
