using System.Globalization;

namespace OrrinKRAE.Mobile;

public sealed record ChatLine(ChatChannel Channel, long SenderId, string Sender, string Text, bool FromMe,
    DateTime Time = default);

/// <summary>Everything that was said since one came into the world, and saying something oneself.</summary>
public sealed class ChatLog(UiContext game)
{
    private const int RecentLimit = 30;
    private const string TooOften = "You're sending messages too frequently. Please try again later.",
        NobodyChosen = "Pick a friend to whisper to.";

    private readonly Dictionary<ChatChannel, List<ChatLine>> _lines = [];
    private readonly Memory _memory = game.Ui.Keep<Memory>();
    private readonly Dictionary<long, string> _names = [];
    private readonly HashSet<long> _askedNames = [];

    /// <summary>Moves with every line, and with every name that was learned.</summary>
    public int Version { get; private set; }

    /// <summary>Moves with every whisper that comes or is forgotten.</summary>
    public (int, int) WhisperVersion => (game.World.Social.Whispers.Count, game.World.Social.Whispered);

    /// <summary>What the chat panel showed last.</summary>
    public ChatChannel Channel
    {
        get => _memory.Channel;
        set => _memory.Channel = value;
    }

    /// <summary>The latest of all channels together, the oldest first.</summary>
    public List<ChatLine> Latest { get; } = [];

    /// <summary>With whom one has whispered, the latest first.</summary>
    public IEnumerable<long> Partners
    {
        get
        {
            // 0 is nobody: whispers of senders without a number can't be answered.
            return game.World.Social.Whispers.Select(whisper => whisper.Other).Where(other => other != 0).Reverse().Distinct();
        }
    }

    public IReadOnlyList<ChatLine> Of(ChatChannel channel) => _lines.TryGetValue(channel, out List<ChatLine>? lines) ? lines : [];

    /// <summary>What was whispered between oneself and somebody.</summary>
    public IEnumerable<ChatLine> With(long partner) =>
        game.World.Social.Whispers.Where(whisper => whisper.Other == partner)
            .Select(whisper => new ChatLine(ChatChannel.Whisper, whisper.FromMe ? game.World.SelfId : partner,
                whisper.FromMe ? game.World.OwnName : NameOf(partner), whisper.Text, whisper.FromMe));

    /// <summary>The name of somebody, who may be out of sight; the number until it is known.</summary>
    public string NameOf(long uid, string? fallback = null) =>
        uid != 0 && game.World.Entities.TryGetValue(uid, out WorldEntity? entity) && entity.Name.Length > 0
            ? entity.Name : _names.GetValueOrDefault(uid, fallback ?? Number(uid));

    /// <summary>Whoever spoke before his name was known is named in what he said, too.</summary>
    public void Remember(long uid, string name)
    {
        if (name.Length == 0 || name == Number(uid) || _names.GetValueOrDefault(uid) == name)
            return;
        _names[uid] = name;
        foreach (List<ChatLine> lines in _lines.Values.Append(Latest))
        {
            for (int at = 0; at < lines.Count; at++)
            {
                if (lines[at].SenderId == uid && lines[at].Sender == Number(uid))
                    lines[at] = lines[at] with { Sender = name };
            }
        }
        Version++;
    }

    /// <summary>Asks for the names that are not known yet, each once.</summary>
    public async Task LearnNamesAsync(IEnumerable<long> people)
    {
        long[] unknown = [.. people.Where(id => NameOf(id) == Number(id) && _askedNames.Add(id))];
        if (unknown.Length == 0)
            return;
        try
        {
            foreach (var (id, card) in await game.Client.RoleCardsAsync(unknown))
                Remember(id, card.Name);
        }
        catch (Exception exception)
        {
            Log.Warn("Some names could not be learned", exception);
            _askedNames.ExceptWith(unknown);
        }
    }

    public void Push(ChatNotice notice)
    {
        long sender = notice.Sender.AsLong() ?? 0;
        ChatChannel channel = ChannelOf(notice.Group);
        // Only what has no player behind it is the system's.
        if (channel == ChatChannel.System && sender != 0)
            channel = ChatChannel.Nearby;
        Push(new ChatLine(channel, sender, NameOf(sender, notice.Sender), notice.Text,
            sender != 0 && sender == game.World.SelfId, DateTime.Now));
        if (sender != 0)
            _ = LearnNamesAsync([sender]);
    }

    public void Push(ChatLine line)
    {
        if (!_lines.TryGetValue(line.Channel, out List<ChatLine>? lines))
            _lines[line.Channel] = lines = [];
        Append(lines, line, ChatChannels.History(line.Channel));
        Append(Latest, line, RecentLimit);
        Version++;
    }

    /// <summary>Whole seconds until one may speak again.</summary>
    public int Pause(ChatChannel channel) =>
        _memory.LastSent.TryGetValue(channel, out double last)
            ? Math.Max(0, (int)Math.Ceiling(ChatChannels.SendCooldown(channel) + last - game.Clock.Real)) : 0;

    /// <summary>Says something. When it can't be said, the player learns why, and what was written stays.</summary>
    public bool Send(ChatChannel channel, string text, long partner = 0)
    {
        text = text.Trim();
        if (text.Length == 0 || (channel == ChatChannel.Guild && game.World.GuildId == 0))
            return false;
        if (Pause(channel) > 0 || (channel == ChatChannel.Whisper && partner == 0))
        {
            game.Toast(Pause(channel) > 0 ? TooOften : NobodyChosen);
            return false;
        }
        if (channel == ChatChannel.Whisper)
            game.Client.Whisper(partner, text);
        else
            game.Client.SendChat(
                channel == ChatChannel.Guild ? GameClient.GuildChatGroup(game.World.GuildId) : game.Client.MapChatGroup,
                2, text, (int)channel);
        _memory.LastSent[channel] = game.Clock.Real;
        return true;
    }

    public static ChatChannel ChannelOf(string? group) => group switch
    {
        ChatNotice.Whisper => ChatChannel.Whisper,
        not null when group.StartsWith("2_", StringComparison.Ordinal) => ChatChannel.Guild,
        not null when group.StartsWith("4_", StringComparison.Ordinal) => ChatChannel.Nearby,
        _ => ChatChannel.System,
    };

    private static string Number(long uid) => uid.ToString(CultureInfo.InvariantCulture);

    private static void Append(List<ChatLine> lines, ChatLine line, int most)
    {
        lines.Add(line);
        if (lines.Count > most)
            lines.RemoveAt(0);
    }

    /// <summary>What outlasts a stay in the world.</summary>
    private sealed class Memory
    {
        public ChatChannel Channel { get; set; } = ChatChannel.Nearby;
        public Dictionary<ChatChannel, double> LastSent { get; } = [];
    }
}
