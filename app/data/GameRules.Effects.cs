/*
 * Fills five tables keyed by id from the parsed game data and answers lookups on them. Read runs
 * ParseEffects on a new GameRules, which copies one section into each table. The tables are joined
 * only when a lookup asks, so the order of the sections doesn't matter. The static parsers keep no
 * state: they turn a parsed node into lists.
 */
namespace OrrinKRAE.Mobile;

/// <summary>How skills, hits, bullets and buffs look and sound. What they do is the server's affair.</summary>
public sealed partial class GameRules
{
    private readonly Dictionary<int, SkillShow> _shows = [];
    private readonly Dictionary<int, int> _showOfSkill = [];
    private readonly Dictionary<int, EffectRow> _effectRows = [];
    private readonly Dictionary<int, BuffShow> _buffShows = [];
    private readonly Dictionary<int, int> _npcSubTypes = [];

    /// <summary>
    /// The show of a skill. The skill's own row decides; only skills without a row are looked up by themselves.
    /// </summary>
    public SkillShow? ShowOf(long skill)
    {
        // A row whose Show is 0 gives null without a look into _showOfSkill, so an entry there
        // can't stand in for it.
        int show = Skill(skill) is { } row ? row.Show : _showOfSkill.GetValueOrDefault(unchecked((int)skill));
        return show == 0 ? null : _shows.GetValueOrDefault(show);
    }

    public EffectRow? Effect(int id) => _effectRows.GetValueOrDefault(id);

    public string HitSound(int effect) => Effect(effect)?.Hit is { Sounds.Count: > 0 } hit ? hit.Sounds[0] : "";

    public BuffShow? BuffShowOf(int buff) => _buffShows.GetValueOrDefault(buff);

    /// <summary>
    /// An npc without an entry counts as NormalMonster; an entry whose value is no number reads as
    /// 0 instead.
    /// </summary>
    public int NpcSubType(long npc) => _npcSubTypes.GetValueOrDefault(unchecked((int)npc), NormalMonster);

    private void ParseEffects(object? root)
    {
        foreach (var (id, row) in Section(root, "skillfx"))
            _shows[id] = new SkillShow(row);
        foreach (var (id, value) in Section(root, "skillshow"))
            _showOfSkill[id] = (int)Num(value);
        foreach (var (id, row) in Section(root, "fxrow"))
            _effectRows[id] = new EffectRow(row);
        foreach (var (id, row) in Section(root, "bufffx"))
            _buffShows[id] = new BuffShow(row);
        foreach (var (id, value) in Section(root, "npcsub"))
            _npcSubTypes[id] = (int)Num(value);
    }

    /// <summary>
    /// [[0.5, 12, 3], [0.5, 12]] gives one cue: lists shorter than three are dropped, entries past
    /// the third ignored.
    /// </summary>
    internal static List<ShowCue> ParseCues(object? node) =>
        [.. Arrays(node, 3).Select(cue => new ShowCue((float)Num(cue[0]), (int)Num(cue[1]), (int)Num(cue[2])))];

    internal static Dictionary<int, List<ShowCue>> ParseStages(object? node)
    {
        var stages = new Dictionary<int, List<ShowCue>>();
        foreach (var (name, value) in Members(node))
        {
            // A numbered stage whose value is no list still gets its key, with an empty list.
            if (name.AsInt() is { } key)
                stages[key] = ParseCues(value);
        }
        return stages;
    }

    internal static List<(float Time, int EffectId, int Split)> ParsePoints(object? node) =>
        [.. Arrays(node, 3).Select(point => ((float)Num(point[0]), (int)Num(point[1]), (int)Num(point[2])))];

    /// <summary>Effect models; an entry without a model's name is none.</summary>
    internal static List<GfxEntry> ParseGfx(object? node) =>
        [.. Elements(node).Where(entry => Str(entry, "n").Length > 0).Select(entry => new GfxEntry(entry))];

    /// <summary>
    /// Nothing is filtered, so results keep the positions of their entries, and read must cope with
    /// a null entry.
    /// </summary>
    internal static List<T> ParseList<T>(object? node, Func<object?, T> read) => Elements(node).ConvertAll(entry => read(entry));
}
