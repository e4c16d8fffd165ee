/*
 * Carries lines of talk between players and sends the server's own words to them. Say drops an
 * unusable line without an answer, then asks the rate limit, then lets HearersOf turn the receiver
 * text into players or a refusal, and last sends one packed line to them all. Tell and TellNews go
 * past these checks and reach one player, with the office as sender. Both ways meet in Line, which
 * gives a message its id, its time and the prefix it travels with.
 */
using System.Buffers.Binary;
using Google.Protobuf;
using Proxa;
using Sarvo.IM;

namespace OrrinKRAE.Server;

/// <summary>Talk: to everybody on the map, to the party, to the guild, and to one player.</summary>
public sealed class ChatRequests(World world)
{
    /// <summary>Who speaks for the server.</summary>
    public const string Office = "Harbour Office";
    private const int LongestLine = 400;

    private readonly RateLimit _lines = new(12, TimeSpan.FromSeconds(10));

    public void Offer(RequestTable table)
    {
        table.On<JoinChatChannelReq>(MessageId.JoinChat,
            (player, request) => player.Link.Send(MessageId.JoinChat, new JoinChatChannelRsp { Req = request }));
        table.OnBytes(MessageId.ChatSend, Say);
    }

    private void Say(Player player, byte[] body)
    {
        // A body of just the prefix still decodes, to an empty message, and ends at the length
        // check below.
        if (body.Length < GameClient.ChatPrefix)
            return;
        var request = Proto.Decode<SendTextChatMessageRequest>(body.AsSpan(GameClient.ChatPrefix));
        string text = request.Content.Trim();
        if (text.Length is 0 or > LongestLine)
            return;
        // Counted per account, and before the receiver is looked up: a line to nobody uses up the
        // allowance too, while an empty or overlong one doesn't.
        if (!_lines.Allows(player.Link.Account!))
        {
            player.Link.Refuse(MessageId.ChatSend, Refusal.NotYet);
            return;
        }
        var (hearers, refusal) = HearersOf(world, player, request.ReceiveId);
        if (refusal != 0)
        {
            player.Link.Refuse(MessageId.ChatSend, refusal);
            return;
        }
        if (request.ReceiveId.AsLong() is { } partner && player.Character.Friends.Contains(partner))
        {
            player.PartyAskers.Welcome(partner);
            player.GuildAskers.Welcome(partner);
        }
        // Packed once, so that all hearers get the same message id and time.
        byte[] line = Line(world, $"{player.Id}", request.ReceiveId, text, request.ExtraParam);
        foreach (Player hearer in hearers)
            hearer.Link.SendBytes(MessageId.ChatLine, line);
    }

    /// <summary>A line reaches somebody, or is refused.</summary>
    public static (IEnumerable<Player> Hearers, int Refusal) HearersOf(World world, Player player, string receiver)
    {
        if (receiver == $"4_{player.Scene.Instance}")
            return (player.Scene.Hearers, 0);
        // What follows "3_" isn't read: the party is the speaker's own, and without one he hears
        // only himself.
        if (receiver.StartsWith("3_", StringComparison.Ordinal))
            return (player.Party?.Here ?? [player], 0);
        if (receiver.StartsWith("2_", StringComparison.Ordinal))
        {
            // The guild is looked up from the speaker, and the receiver must name that very guild,
            // so nobody talks into another one.
            return world.Guilds.Of(player.Id) is { } guild && receiver == GameClient.GuildChatGroup(guild.Id)
                ? (world.Guilds.Here(guild), 0) : ([], Refusal.NoGuild);
        }
        if (receiver.AsLong() is not { } id)
            return ([], Refusal.Nobody);
        if (world.PlayerOf(id) is not { } other)
            return ([], world.WhyMissing(id));
        // The speaker gets his own line back as well, but only once when he writes to himself.
        return (other == player ? [player] : [player, other], 0);
    }

    /// <summary>The harbour's own words to a player. A mark keeps them going from left to right, whoever they name.</summary>
    public static void Tell(Player player, string text) =>
        player.Link.SendBytes(MessageId.ChatLine, Line(player.Scene.World, Office, "harbour", "\u200e" + text));

    /// <summary>What others do, or what goes on and on: nobody reads the same more than three times within a minute.</summary>
    public static void TellNews(Player player, string text)
    {
        // The text itself is what is counted, so a line with another number in it counts as a new
        // one.
        if (player.Told.Allows(text))
            Tell(player, text);
    }

    private static byte[] Line(World world, string sender, string group, string text, string extra = "")
    {
        byte[] message = new NotifyNewTextChatMessage
        {
            Msg = new TextChatMessage
            {
                MessageId = $"{world.NextUnit()}",
                SenderId = sender,
                ReceiveId = group,
                SendTime = (ulong)World.Date,
                Content = text,
                ExtraParam = extra,
            },
        }.ToByteArray();
        // The kind fills the first four bytes, lowest byte first. What is left of the prefix stays
        // zero, and the message begins right after it.
        byte[] line = new byte[GameClient.ChatPrefix + message.Length];
        BinaryPrimitives.WriteUInt32LittleEndian(line, GameClient.ChatLineKind);
        message.CopyTo(line, GameClient.ChatPrefix);
        return line;
    }
}
