/*
 * Measures how long a recorded stream of movements takes through the client, against inflating and
 * parsing the same bytes. Record makes the stream once, compressed, and Run encrypts a copy of it.
 * In each round Receive sends that copy over a local socket through a ClientChannel and the
 * GameClient into the WorldState, and Parse does the bare work on the unencrypted one. Run sorts
 * the rounds and reports the median of both.
 */
using System.Buffers.Binary;
using System.Diagnostics;
using System.IO.Compression;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using Google.Protobuf;
using Halden.Proto;
using Proxa;

namespace OrrinKRAE.Bench;

/// <summary>
/// The way of the server's news, from the socket to the world model, while 5,000 walk about. The bare work is to inflate
/// and parse the same bytes, which nobody can avoid.
/// </summary>
public static class ReceiveBench
{
    private const int Walkers = 5000, Steps = 25, WarmUp = 20, Rounds = 31, FrameOfNews = 500;
    /// <summary>
    /// Must hold the whole inflated record, as Parse walks through it in one piece. It is shared by
    /// the rounds, so its memory doesn't count as allocated by them.
    /// </summary>
    private static readonly byte[] Plain = new byte[16 << 20];
    private static readonly byte[] Key = [.. Enumerable.Range(0, 20).Select(i => (byte)i)];

    public static void Run()
    {
        using var rsa = RSA.Create(2048);
        using var client = new GameClient("http://127.0.0.1:1", rsa.ExportRSAPublicKeyPem());
        var world = new WorldState(() => 1);
        // The cipher works in place, so it gets a copy, and packed stays readable for Parse. It
        // runs over the record once from a fresh state, just as each new channel starts with the
        // key anew.
        byte[] packed = Record(), hidden = [.. packed];
        new Rc4(Key).Process(hidden);
        var own = new (double Ms, long Bytes)[Rounds];
        var bare = new (double Ms, long Bytes)[Rounds];
        // The compiler improves busy code after a while. Both must have had that, or the bare work looks slower than it is.
        for (int i = -WarmUp; i < Rounds; i++)
        {
            var (mine, least) = (Measure(() => Receive(client, world, hidden)), Measure(() => Parse(packed)));
            if (i >= 0)
                (own[i], bare[i]) = (mine, least);
        }
        // Tuples sort by their time first. Of 31 rounds the one at index 15 is the median, and its
        // bytes come from that same round.
        Array.Sort(own);
        Array.Sort(bare);
        Stopwatches.Tell($"{Walkers * Steps} steps of {Walkers} walkers", own[Rounds / 2], bare[Rounds / 2]);
    }

    private static (double Ms, long Bytes) Measure(Action work)
    {
        // Counts the allocations of the whole process, because receiving also runs on other
        // threads. The clock starts after the first count and is read before the second, so
        // counting isn't timed.
        long before = GC.GetTotalAllocatedBytes(precise: true), start = Stopwatch.GetTimestamp();
        work();
        return (Stopwatch.GetElapsedTime(start).TotalMilliseconds, GC.GetTotalAllocatedBytes(precise: true) - before);
    }

    /// <summary>Everybody appears, and then goes his way, one message a step.</summary>
    private static byte[] Record()
    {
        using var stream = new MemoryStream();
        using (var deflater = new ZLibStream(stream, CompressionLevel.Optimal))
        {
            var view = new AoIViewChangeData();
            for (int i = 1; i <= Walkers; i++)
                view.Bases.Add(new EntityBase { Uuid = (ulong)i, EntityType = WorldEntity.Monster });
            // Goes first, so that the walkers exist under the ids that the movements name.
            Write(MessageId.ViewChange, view);
            var random = new Random(1);
            for (int step = 0; step < Steps; step++)
            {
                for (int i = 1; i <= Walkers; i++)
                {
                    float face = random.Next(3600) / 10f;
                    Write(MessageId.Movement, new MovementChangeNtf
                    {
                        Uid = i,
                        MovementInfo = new MovementInfo
                        {
                            Pos = new Vec3 { X = random.Next(9600) / 100f, Y = 1, Z = random.Next(9600) / 100f }, Face = face,
                            MoveDuration = 500, MoveType = MovementType.MoveTypeWalk,
                            MovementWalk = new MovementWalk { Dir = face, Speed = 4.75f },
                        },
                    });
                }
            }

            void Write(uint id, IMessage message)
            {
                // The parameters are the id in four bytes and then the message. Around the body go
                // four bytes of length, the kind and a zero; the length counts those last two. A
                // body of 60 bytes gets length 62 and takes 66 in all, which is how Parse steps
                // on.
                byte[] body = new EntityMessage
                {
                    Parameters = ByteString.CopyFrom([.. BitConverter.GetBytes(id), .. message.ToByteArray()])
                }.ToByteArray();
                deflater.Write([.. BitConverter.GetBytes(body.Length + 2), (byte)GateFrame.EntityMessageIn, 0, .. body]);
                // Makes each message readable without waiting for the next, at the price of a
                // larger stream.
                deflater.Flush();
            }
        }
        // Only after the deflater is closed does the stream hold its end.
        return stream.ToArray();
    }

    private static void Receive(GameClient client, WorldState world, byte[] hidden)
    {
        // Port 0 lets the system choose a free one, which LocalEndpoint then names.
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        Task sending = Task.Run(() =>
        {
            using Socket peer = listener.AcceptSocket();
            // The token goes out plain, because only its arrival makes the channel switch on
            // decryption for what follows.
            peer.Send([2, 0, 0, 0, (byte)GateFrame.Token, 0]);
            peer.Send(hidden);
        });
        // 125,002 frames arrive: the token, the view change and 125,000 steps. The check sees
        // 125,001 at the first and 0 at the last, so the last one also empties the inbox before
        // the wait ends.
        int left = Walkers * Steps + 1;
        using var arrived = new ManualResetEventSlim();
        using ClientChannel channel = ClientChannel.ConnectAsync($"{listener.LocalEndpoint}", (sender, index, body) =>
        {
            if (index == GateFrame.Token)
                sender.EnableConvertor(Key);
            else
                client.OnGameFrame(sender, index, body);
            if (left-- % FrameOfNews == 0)
                Apply();
            if (left < 0)
                arrived.Set();
        }, client.Timeout).GetAwaiter().GetResult();

        arrived.Wait();
        // Brings up an exception of the sending task, if it had one.
        sending.GetAwaiter().GetResult();

        // In turns with the receiving, so that the time is the work and not what two threads save.
        void Apply()
        {
            while (client.Inbox.TryDequeue(out ClientEvent? e))
                world.Apply(e);
        }
    }

    private static void Parse(byte[] packed)
    {
        using var inflater = new ZLibStream(new MemoryStream(packed), CompressionMode.Decompress);
        // Asks for more than there is and accepts the end of the stream, so the span covers just
        // what was inflated.
        ReadOnlySpan<byte> rest = Plain.AsSpan(0, inflater.ReadAtLeast(Plain, Plain.Length, throwOnEndOfStream: false));
        while (rest.Length > 0)
        {
            int length = BinaryPrimitives.ReadInt32LittleEndian(rest);
            ReadOnlySpan<byte> message = EntityMessage.Parser.ParseFrom(rest.Slice(6, length - 2)).Parameters.Span;
            // The record holds two kinds of message only, so anything but a movement is the view
            // change.
            if (BinaryPrimitives.ReadUInt32LittleEndian(message) == MessageId.Movement)
                MovementChangeNtf.Parser.ParseFrom(message[4..]);
            else
                AoIViewChangeData.Parser.ParseFrom(message[4..]);
            rest = rest[(length + 4)..];
        }
    }
}
