using Google.Protobuf;
using OrrinKRAE.Server;
using Proxa;

namespace Vantor.Client.Tests;

/// <summary>News as the game gate brings them.</summary>
internal static class Pushes
{
    public static void Push(this WorldState world, uint id, IMessage message) => world.Push(id, message.ToByteArray());

    public static void Push(this WorldState world, uint id, byte[] body) =>
        world.Apply(new ClientEvent(ClientEventKind.Game) { MsgId = id, Body = body });

    /// <summary>The player comes to stand there.</summary>
    public static void Place(this WorldState world, ulong self, float x, float z) =>
        world.Push(MessageId.OwnEntity, new EntitySelf
        {
            Base = new EntityBase { Uuid = self, MovementInfo = new MovementInfo { Pos = new Vec3 { X = x, Z = z } } }
        });

    /// <summary>A record as a server tells it that has not told it before.</summary>
    public static void PushRecord<T>(this WorldState world, uint id, T record) where T : IMessage, new() =>
        world.Push(id, SyncIncrement.Between(new T(), record, 1));
}
