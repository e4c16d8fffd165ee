/*
 * Holds the character side of the rules as tables keyed by number, and answers questions about
 * them. ReadCharacters fills the tables from the parsed JSON root; until it has run, every lookup
 * gives its fallback. Those fallbacks differ: row lookups give null, texts an empty string or the
 * number itself, experience 0 and attribute cost 1. The methods that build names, refusal texts
 * and career chains go through the same row lookups, so they cope with unknown ids too.
 */
using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>Items, skills, buffs, attributes, jobs, experience and the server's refusals.</summary>
public sealed partial class GameRules
{
    private readonly Dictionary<int, ItemRow> _items = [];
    private readonly Dictionary<int, SkillRow> _skills = [];
    /// <summary>
    /// Holds the same SkillRow objects as the table by row id, found here by group, level and mode.
    /// </summary>
    private readonly Dictionary<(int Group, int Level, int Mode), SkillRow> _skillByLevel = [];
    private readonly Dictionary<int, BuffRow> _buffs = [];
    private readonly Dictionary<int, AttrRow> _attrs = [];
    private readonly Dictionary<int, JobRow> _jobs = [];
    private readonly Dictionary<int, JobUi> _jobUi = [];
    private Dictionary<int, string> _errors = [];
    private readonly Dictionary<int, long> _baseExp = [];
    /// <summary>
    /// The key packs rank and job level into one number, as rank * 100 + level.
    /// </summary>
    private readonly Dictionary<int, (long Exp, int Points)> _jobExp = [];
    private readonly Dictionary<int, int> _statCost = [];
    private Dictionary<int, string> _gridIcons = [];
    private Dictionary<int, string> _subTypeNames = [];
    private Dictionary<int, string> _equipPartNames = [];
    private string _partJoiner = "";

    /// <summary>The rows of each job's skill tree: its height and the skill group of each column.</summary>
    public List<(int Job, int Y, int[] Groups)> Tree { get; } = [];

    /// <summary>
    /// The id is cut to its low 32 bits without an overflow error, so 4294967301 finds row 5. The
    /// other lookups that take a long do the same.
    /// </summary>
    public ItemRow? Item(long id) => _items.GetValueOrDefault(unchecked((int)id));

    /// <summary>What a thing is called; one that has no name goes by its number, or by what is said here.</summary>
    public string NameOf(long item, string? otherwise = null) => Item(item) is { Name.Length: > 0 } row
        ? row.Name : otherwise ?? string.Create(CultureInfo.InvariantCulture, $"Item {item}");

    /// <inheritdoc cref="NameOf"/>
    public string SkillName(int group) => Skill(group, 1) is { Name.Length: > 0 } row
        ? row.Name : group.ToString(CultureInfo.InvariantCulture);

    /// <inheritdoc cref="NameOf"/>
    public string AttrName(int attribute) => Attr(attribute) is { Name.Length: > 0 } row
        ? row.Name : attribute.ToString(CultureInfo.InvariantCulture);

    /// <summary>The picture of what one earns or pays with; one that has none goes by its number.</summary>
    public string IconOf(long item) => Item(item) is { Icon.Length: > 0 } row
        ? row.Icon : string.Create(CultureInfo.InvariantCulture, $"item_{item}");

    /// <summary>
    /// Takes the id of a row, whereas the overload with a level takes a skill group. A call with a
    /// single number always lands here.
    /// </summary>
    public SkillRow? Skill(long rowId) => _skills.GetValueOrDefault(unchecked((int)rowId));

    public SkillRow? Skill(int group, int level, int mode = 0) => _skillByLevel.GetValueOrDefault((group, level, mode));

    public BuffRow? Buff(long id) => _buffs.GetValueOrDefault(unchecked((int)id));

    public AttrRow? Attr(long id) => _attrs.GetValueOrDefault(unchecked((int)id));

    public JobRow? Job(long id) => _jobs.GetValueOrDefault(unchecked((int)id));

    /// <summary>
    /// Gives 0 for a level that is not in the table, so a caller must check before dividing by it.
    /// </summary>
    public long BaseExpToNext(int level) => _baseExp.GetValueOrDefault(level);

    /// <summary>
    /// Rank 2 at job level 15 is looked up as 215. Job levels must stay below 100, or they would
    /// run into the next rank's keys. A missing entry gives 0.
    /// </summary>
    public long JobExpToNext(int rank, int jobLevel) => _jobExp.GetValueOrDefault(jobLevel + rank * 100).Exp;

    /// <summary>
    /// A value that the table doesn't list costs 1, not 0.
    /// </summary>
    public int StatCost(int value) => _statCost.GetValueOrDefault(value, 1);

    public string GridIcon(int grid) => _gridIcons.GetValueOrDefault(grid, "");

    public string JobDescription(long job) => UiOf(job)?.Desc ?? "";

    public string JobBigIcon(long job) => UiOf(job)?.BigIcon ?? "";

    public string JobTreeIcon(long job) => UiOf(job)?.TreeIcon ?? "";

    /// <summary>
    /// Any gender other than the two constants gives an empty string, as does a job without a
    /// picture.
    /// </summary>
    public string JobHeadPicture(long job, int gender) => gender switch
    {
        GenderMale => UiOf(job)?.HeadMale ?? "",
        GenderFemale => UiOf(job)?.HeadFemale ?? "",
        _ => "",
    };

    /// <summary>Has the table a text of its own for this refusal?</summary>
    public bool HasError(int code) => _errors.ContainsKey(code);

    /// <summary>
    /// What a refusal of the server means, its placeholders filled with item names, skill names or plain values.
    /// </summary>
    public string Error(int code, IReadOnlyList<string>? args = null)
    {
        if (!_errors.TryGetValue(code, out string? template))
            return $"Refused (code {code}).";
        return Placeholder.Replace(template, match =>
        {
            // Placeholders count from 1. One that is no number, or that points past the arguments
            // given, vanishes from the text; without arguments they all do.
            if (!int.TryParse(match.Groups[1].ValueSpan, out int number) || number < 1 || number > (args?.Count ?? 0))
                return "";
            string value = args![number - 1];
            // An argument that reads as a whole number is tried as an item id, then as a skill's
            // row id, and stays as it is when neither has a row. So "5" becomes the name of item 5
            // if there is one, while "abc" is shown unchanged.
            return value.AsInt() is { } id ? Item(id)?.Name ?? Skill(id)?.Name ?? value : value;
        });
    }

    /// <summary>
    /// The attributes that a page of the character panel lists. The six that can be raised have a place of their own.
    /// </summary>
    public List<(int Id, AttrRow Attr)> PanelAttributes(int panel) =>
        [.. _attrs.Where(pair => pair.Value.Panel == panel && pair.Value.Name.Length > 0 && pair.Key is < 1 or > 6)
            .OrderBy(pair => pair.Value.Sort)
            .Select(pair => (pair.Key, pair.Value))];

    /// <summary>The way from the first job to this one, at most ten long.</summary>
    public List<int> CareerChain(int career)
    {
        var chain = new List<int>();
        // Walks from the job up through its parents until one is 0 or has no row, putting each in
        // front. If job 12 has parent 3 and job 3 has parent 0, the result is [3, 12]. The limit
        // of ten also ends the walk when the parents form a ring. Career 0 gives an empty list.
        while (career != 0 && chain.Count < 10)
        {
            chain.Insert(0, career);
            career = Job(career)?.Parent ?? 0;
        }
        return chain;
    }

    /// <summary>
    /// A job that lists no sexes is open to everyone, and a 3 in its list admits any sex. The order
    /// by id keeps the result independent of how the dictionary enumerates.
    /// </summary>
    public List<JobRow> NextJobs(int career, int sex) =>
        [.. _jobs.Values
            .Where(job => job.Parent == career && job.CanTransformInto
                && (job.Sexes.Count == 0 || job.Sexes.Contains(sex) || job.Sexes.Contains(3)))
            .OrderBy(job => job.Id)];

    public string ItemSubTypeText(ItemRow? item)
    {
        if (item is null || !_subTypeNames.TryGetValue(item.SubType, out string? name))
            return "";
        // The part's name and the joiner go in front only when the equip part has a name;
        // otherwise the subtype stands alone.
        return _equipPartNames.TryGetValue(item.EquipPart, out string? part) ? $"{part} {_partJoiner} {name}" : name;
    }

    private JobUi? UiOf(long job) => _jobUi.GetValueOrDefault(unchecked((int)job));

    /// <summary>
    /// Meant for one run per object: a second would overwrite the dictionary entries but append to
    /// Tree, listing each of its rows twice.
    /// </summary>
    private void ReadCharacters(object? root)
    {
        foreach (var (id, row) in Section(root, "items"))
            _items[id] = new ItemRow(id, row);
        ReadRows(root, "skills", (id, row) =>
        {
            var skill = new SkillRow(id, row, Pairs(row, "pre"));
            _skills[id] = skill;
            // If two rows share group, level and mode, the later one wins here, while both stay
            // reachable by their row id.
            _skillByLevel[(skill.Group, skill.Level, skill.Mode)] = skill;
        });
        foreach (var (id, row) in Section(root, "buffs"))
            _buffs[id] = new BuffRow(row);
        foreach (var (id, row) in Section(root, "attrs"))
            _attrs[id] = new AttrRow(row);
        ReadRows(root, "jobs", (id, row) =>
        {
            List<int> sexes = Elements(MiniJson.Path(row, "sx")).ConvertAll(sex => (int)Required(sex, "sx"));
            _jobs[id] = new JobRow(id, row, Pairs(row, "rep"), sexes);
        });
        // The tree is a plain list without ids, so its rows are numbered from 1 by position to fit
        // the id and row pairs that ReadRows takes. The callback ignores that number and skips
        // rows with fewer than three elements or no list of groups.
        ReadRows("tree", Elements(MiniJson.Path(root, "tree")).Select((row, at) => (at + 1, row)), (_, row) =>
        {
            if (row is List<object?> { Count: >= 3 } line && line[2] is List<object?> groups)
                Tree.Add(((int)Required(line[0]), (int)Required(line[1]), [.. groups.Select(group => (int)Required(group))]));
        });
        // Texts builds a new dictionary, which is why the fields it fills are not readonly, unlike
        // those filled entry by entry.
        _errors = Texts(root, "errors");
        ReadRows(root, "baseexp", (level, value) => _baseExp[level] = (long)Required(value));
        ReadRows(root, "statcost", (stat, value) => _statCost[stat] = (int)Required(value));
        _gridIcons = Texts(root, "grids");
        // The keys in the data are already packed as JobExpToNext expects them, so they are stored
        // unchanged. Rows with fewer than two values are left out.
        ReadRows(root, "jobexp", (key, value) =>
        {
            if (value is List<object?> { Count: >= 2 } pair)
                _jobExp[key] = ((long)Required(pair[0]), (int)Required(pair[1]));
        });
        foreach (var (id, row) in Section(root, "jobx"))
            _jobUi[id] = new JobUi(row);

        // Three things lie under this one key: subtype names, equip part names and the word that
        // joins them in ItemSubTypeText.
        object? itemTypes = MiniJson.Path(root, "itemtype");
        _subTypeNames = Texts(itemTypes, "s");
        _equipPartNames = Texts(itemTypes, "p");
        _partJoiner = Str(itemTypes, "j");
    }

    /// <summary>
    /// A value that is not a string becomes an empty text but keeps its entry, so HasError still
    /// says yes for such a code.
    /// </summary>
    private static Dictionary<int, string> Texts(object? root, string section)
    {
        var texts = new Dictionary<int, string>();
        foreach (var (id, value) in Section(root, section))
            texts[id] = value as string ?? "";
        return texts;
    }

    private static List<(int First, int Second)> Pairs(object? row, string field) =>
        [.. Arrays(MiniJson.Path(row, field), 2).Select(pair => ((int)Required(pair[0], field), (int)Required(pair[1], field)))];

    /// <summary>How a job shows itself on the job and skill panels.</summary>
    public sealed class JobUi(object? row)
    {
        public string Desc { get; } = Str(row, "d");
        public string BigIcon { get; } = Str(row, "bi");
        public string TreeIcon { get; } = Str(row, "ti");
        /// <summary>
        /// Both head pictures come from one list, the male one first and the female one second.
        /// </summary>
        public string HeadMale { get; } = TextAt(Elements(MiniJson.Path(row, "h")), 0);
        public string HeadFemale { get; } = TextAt(Elements(MiniJson.Path(row, "h")), 1);
    }
}
