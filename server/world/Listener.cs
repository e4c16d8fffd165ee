using System.Text.RegularExpressions;

namespace OrrinKRAE.Server;

/// <summary>
/// What one of the harbour's own people makes of what he hears. He looks for the longest name that he knows in it: of something
/// about himself, then of anything in the country, then of what one can give advice about.
/// </summary>
public sealed partial class Listener(NeighbourRule self, VoiceRule voice, World world)
{
    private const string Hello = "Hello", Opinion = "Opinion";

    /// <summary>Whatever comes back more slowly is no practice for one alone.</summary>
    private const int BossComesBackAfter = 60;

    /// <summary>So many of his own lines he remembers.</summary>
    private const int Remembers = 50;

    private readonly string _name = NameOf(self.Name);
    private readonly List<string> _lately = [];
    private (long Player, TopicRule? Topic) _told;
    private int _said;

    private TalkRule Talk => world.Rules.Talk;

    public static bool IsCalled(string name, string text) => Phrases.WordsOf(text).Contains(NameOf(name));

    /// <summary>
    /// One of their names stands where one speaks to somebody: at the end, or before a comma. Some are called like other words.
    /// </summary>
    public static bool IsAddressed(Player[] people, string text)
    {
        string[] words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        HashSet<string> called = [.. Phrases.WordsOf(string.Join(' ',
            words.Where((word, i) => i == words.Length - 1 || char.IsPunctuation(word[^1]))))];
        return Array.Exists(people, player => called.Contains(NameOf(player.Name)));
    }

    /// <summary>All that he could answer. He knows what he was asked, or else he is only polite.</summary>
    public (string[] Lines, bool Knows) Hear(string text, Player speaker)
    {
        // Whoever greets, or tells something and then asks, wants to hear about what he says last.
        if (LastSentence().Match(text) is { Success: true } last && Phrases.WordsOf(last.Value) is { Length: > 2 } end
            && (IsGreeting(Phrases.WordsOf(text[..last.Index])) || (Asks(last.Value, end) && Talk.Same.In(end) == 0)))
            return Hear(last.Value, speaker);
        string[] said = Phrases.WordsOf(text);
        // Whoever speaks to his guild says nothing about it.
        string guild = world.Guilds.Of(speaker.Id) is { } home && !Asks(text, said) ? NameOf(home.Name) : "";
        said = [.. $" {string.Join(' ', said)} ".Replace($" is {_name} ", " are you ", StringComparison.Ordinal)
            .Split(' ').Where(word => word.Length > 0 && word != _name && word != guild)];
        int greeting = Talk.Manners[Hello].Begin(said);
        if (said.Length == greeting || (IsGreeting(said) && !text.Contains('?', StringComparison.Ordinal)))
            return (voice.Manners[Hello], false);
        said = said[greeting..];
        var (manner, words) = Talk.Manners.Where(manner => manner.Key != Hello).Select(manner =>
            (manner.Key, Words: Math.Max(manner.Value.Begin(said), manner.Value.End(said)))).MaxBy(manner => manner.Words);
        if (words == said.Length)
            return (voice.Manners[manner], false);

        bool asks = Asks(text, said);
        TopicRule? wish = asks ? Find(Talk.Wishes, said) : null, own = Find(voice.Own, said), thing = Find(Talk.Things, said);
        if (own is not null && wish is null && (!asks || own.Words.In(said) >= (thing?.Words.In(said) ?? 0)))
            return (OfHimself(own), asks);
        if (own is null && wish is null && Talk.Taste.In(said) > 0)
            return (voice.Manners[Opinion], true);
        // A name alone is a question, too.
        TopicRule? known = asks ? wish ?? thing ?? Again(speaker, said) ?? Find(Talk.Advice, said) ?? Find(Talk.Places, said)
                ?? Find(Talk.Things, said, misspelled: true) ?? Find(Talk.Places, said, misspelled: true)
            : thing?.Words.Begin(said) == said.Length ? thing : null;
        if (known is not null)
        {
            _told = (speaker.Id, known);
            return (Told(Blank().Replace(AspectOf(known, said), blank => About(speaker, blank.Groups[1].Value))), true);
        }
        if (words > 0)
            return (voice.Manners[manner], false);
        return (asks ? voice.Wonders : greeting > 0 ? voice.Manners[Hello] : voice.Says, false);
    }

    private bool Asks(string text, string[] said) =>
        text.Contains('?', StringComparison.Ordinal) || Talk.Questions.In(said) > 0;

    /// <summary>"Hello Wicks!" says nothing about them.</summary>
    private bool IsGreeting(string[] said) => Talk.Manners[Hello].Begin(said) is > 0 and var words && said.Length <= words + 1;

    /// <summary>One of these lines. They take turns, and what he said longest ago comes first.</summary>
    public string Choose(string[] lines)
    {
        int turn = _said++;
        string line = lines.Select((_, i) => lines[(turn + i) % lines.Length]).MinBy(_lately.LastIndexOf)!;
        _lately.Add(line);
        if (_lately.Count > Remembers)
            _lately.RemoveAt(0);
        return line;
    }

    private static string NameOf(string name) => Phrases.WordsOf(name)[0];

    private static TopicRule? Find(TopicRule[] topics, string[] said, bool misspelled = false) =>
        topics.MaxBy(topic => topic.Words.In(said, misspelled)) is { } best && best.Words.In(said, misspelled) > 0 ? best : null;

    /// <summary>"Where do I get it?" asks for what he was just told of.</summary>
    private TopicRule? Again(Player speaker, string[] said) =>
        speaker.Id == _told.Player && Talk.Same.In(said) > 0 ? _told.Topic : null;

    private string[] OfHimself(TopicRule own) =>
        !_lately.Contains(own.What) ? [own.What] : own.More.Length > 0 ? [own.What, own.More] : Told(own.What);

    private string[] Told(string what) =>
        [.. voice.Tells.Select(way => way.Replace("{0}", what, StringComparison.Ordinal))];

    private string AspectOf(TopicRule topic, string[] said)
    {
        string asked = Talk.Sale.In(said) > 0 ? topic.Sale : Talk.Where.In(said) > 0 ? topic.Where : topic.What;
        return asked.Length > 0 ? asked : topic.What;
    }

    /// <summary>What an answer leaves blank, because it is different for everybody.</summary>
    private string About(Player who, string blank) => blank switch
    {
        "next" => NextFor(who),
        "prey" => PreyFor(who),
        "level" => $"{who.Level}",
        "jobLevel" => $"{who.Character.JobLevel}",
        "experience" => $"{ExperienceAfter(who.Level) - who.Character.Experience:N0}",
        "points" => $"{who.Character.RankPoints.Values.Sum():N0}",
        "gold" => $"{who.Character.Money.GetValueOrDefault(SharedRules.Zeze):N0}",
        "silver" => $"{who.Character.Money.GetValueOrDefault(SharedRules.TradeZeze):N0}",
        "party" => who.HasCompany ? $"There are {who.Party!.Members.Count} of you in your party." : "You have no party yet.",
        "guild" => world.Guilds.Of(who.Id) is { } guild ? $"You belong to the guild {guild.Name}." : "You have no guild yet.",
        _ => "",
    };

    private int ExperienceAfter(int level) => world.Rules.Experience[Math.Min(level, world.Rules.Experience.Length) - 1];

    private string NextFor(Player who)
    {
        string wait = who.Quests.StoryWaitsFor is { } level ? $"The story goes on at level {level}. " : "";
        return wait + (who.Quests.NextStep() ?? (wait.Length == 0 ? LeisureFor(who)
            : $"Until then, practise on the {PreyFor(who)}."));
    }

    private string LeisureFor(Player who)
    {
        who.BeginDay();
        Pastimes pastimes = who.Character.Pastimes;
        (bool Done, string What)[] ways =
        [
            (Array.TrueForAll(world.Rules.Song.Movements, song => pastimes.Played.Contains(song.Id)), Talk.Leisure.Songs),
            (world.Rules.Saplings.TrueForAll(sapling => pastimes.Watered.Contains(sapling.Id)), Talk.Leisure.Saplings),
            (world.Rules.Stones.TrueForAll(stone => pastimes.PlayedToday.Contains(stone.Id)), Talk.Leisure.Stones),
        ];
        string open = string.Join(", or ", ways.Where(way => !way.Done).Select(way => way.What));
        return open.Length == 0 ? Talk.Leisure.Over : $"{Talk.Leisure.Begins}{open}.";
    }

    private string PreyFor(Player who) => world.Rules.Creatures
        .Where(kind => kind.Level <= who.Level && kind.Respawn < BossComesBackAfter).MaxBy(kind => kind.Level)
        is { } prey ? $"{prey.Name}, {prey.Home}" : "";

    /// <summary>It may have been cut off before its end.</summary>
    [GeneratedRegex(@"(?<=[.!?]\s+)[^.!?\s][^.!?]*[.!?]*\s*$")]
    private static partial Regex LastSentence();

    [GeneratedRegex(@"\{(\w+)\}")]
    private static partial Regex Blank();
}
