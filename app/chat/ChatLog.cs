/*
 * Keeps what was said in static lists: one for each channel, and a short one of all channels
 * together. A notice from the server becomes a ChatLine in the first Push, which works out
 * channel, sender and name; the second Push stores it and raises Version. Readers remember the
 * Version they drew and draw again when it differs. ChatChannels holds the limits, pauses, names
 * and icons that go with a channel.
 */
using System.Globalization;

namespace OrrinKRAE.Mobile;

public enum ChatChannel
{
    Guild = 2,
    Nearby = 4,
    Whisper = 5,
    System = 9,
}

/// <summary>
/// A Time left at its default means that the moment isn't known; the chat panel puts no time above
/// such a line.
/// </summary>
public sealed record ChatLine(ChatChannel Channel, long SenderId, string Sender, string Text, bool FromMe, DateTime Time = default);

/// <summary>What holds for each channel.</summary>
public static class ChatChannels
{
    public const int MessageWordLimit = 60;

    private const int WhisperHistory = 300, OtherHistory = 100;

    public static readonly ChatChannel[] Tabs = [ChatChannel.Guild, ChatChannel.Nearby, ChatChannel.Whisper];

    public static int History(ChatChannel channel) => channel == ChatChannel.Whisper ? WhisperHistory : OtherHistory;

    /// <summary>Seconds between two messages.</summary>
    public static float SendCooldown(ChatChannel channel) => channel switch { ChatChannel.Guild => 5, ChatChannel.Nearby => 15, _ => 0 };

    public static string Name(ChatChannel channel) => channel switch { ChatChannel.Guild => "Guild", ChatChannel.Nearby => "Nearby", ChatChannel.Whisper => "Whisper", _ => "System" };

    public static string Icon(ChatChannel channel) => channel switch
    {
        ChatChannel.Guild => "chat_icon_type_guild",
        ChatChannel.Nearby => "chat_icon_type_nearby",
        ChatChannel.Whisper => "chat_icon_type_secretchat",
        _ => "chat_icon_type_system",
    };
}

/// <summary>Everything that was said since one came into the world. Readers look again when <see cref="Version"/> has moved.</summary>
public static class ChatLog
{
    private const int RecentLimit = 30;

    private static readonly Dictionary<ChatChannel, List<ChatLine>> Lines = [];
    private static readonly List<ChatLine> Recent = [];

    public static int Version { get; private set; }

    /// <summary>What the chat panel showed last.</summary>
    public static ChatChannel LastChannel { get; set; } = ChatChannel.Nearby;

    /// <summary>Names of people who are not in sight.</summary>
    public static Dictionary<long, string> KnownNames { get; } = [];

    /// <summary>The latest of all channels together, the oldest first.</summary>
    public static IReadOnlyList<ChatLine> Latest => Recent;

    /// <summary>
    /// Hands out the log's own list, not a copy, so later pushes change it under whoever keeps it.
    /// </summary>
    public static IReadOnlyList<ChatLine> Of(ChatChannel channel) => Lines.TryGetValue(channel, out List<ChatLine>? lines) ? lines : [];

    /// <summary>
    /// Version goes on from 7 to 8, say, instead of back to 0, so readers notice that the lines are
    /// gone. LastChannel and KnownNames stay.
    /// </summary>
    public static void Clear()
    {
        Lines.Clear();
        Recent.Clear();
        Version++;
    }

    /// <summary>
    /// "2_15" is Guild and "4_15" is Nearby; null and whatever fits no case fall to System.
    /// </summary>
    public static ChatChannel ChannelOf(string? group) => group switch
    {
        ChatNotice.Whisper => ChatChannel.Whisper,
        not null when group.StartsWith("2_", StringComparison.Ordinal) => ChatChannel.Guild,
        not null when group.StartsWith("4_", StringComparison.Ordinal) => ChatChannel.Nearby,
        _ => ChatChannel.System,
    };

    /// <summary>
    /// A name in sight goes first, then a remembered one, then the fallback, and an empty text if
    /// that is null.
    /// </summary>
    public static string NameOf(long uid, string? fallback, WorldState? world) =>
        uid != 0 && world is not null && world.Entities.TryGetValue(uid, out WorldEntity? entity) && entity.Name.Length > 0 ? entity.Name : KnownNames.GetValueOrDefault(uid, fallback ?? "");

    public static void Push(ChatNotice notice, WorldState? world)
    {
        // A sender that is no number gets the id 0, which is never taken for the player; its text
        // still serves as the name.
        long sender = long.TryParse(notice.Sender, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out long id) ? id : 0;
        Push(new ChatLine(ChannelOf(notice.Group), sender, NameOf(sender, notice.Sender, world), notice.Text, sender != 0 && sender == world?.SelfId, DateTime.Now));
    }

    public static void Push(ChatLine line)
    {
        if (!Lines.TryGetValue(line.Channel, out List<ChatLine>? lines))
            Lines[line.Channel] = lines = [];
        Append(lines, line, ChatChannels.History(line.Channel));
        Append(Recent, line, RecentLimit);
        Version++;
    }

    /// <summary>
    /// Lines come one at a time, so dropping a single one is enough: the 31st in Recent pushes out
    /// the first.
    /// </summary>
    private static void Append(List<ChatLine> lines, ChatLine line, int most)
    {
        lines.Add(line);
        if (lines.Count > most)
            lines.RemoveAt(0);
    }
}
