/*
 * Builds the lookup tables for NPCs, dialogues, tasks, shops, places, mails and trade, and answers
 * queries on them. ReadWorld is the entry: it hands people and shops to their own readers, reads
 * the rest itself and turns each place row into a Place through ReadPlace. Most malformed entries
 * are skipped or read as defaults, but a bad id among a place's points or regions ends the whole
 * reading. Tables refer to each other by id and are joined only on lookup, as NpcInteractions
 * does.
 */
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>People and what they offer, quests, shops, places, letters and trade.</summary>
public sealed partial class GameRules
{
    /// <summary>What a task without rewards gives. Shared: callers only read it.</summary>
    private static readonly List<(int Item, long Count)> NoAward = [];

    private readonly Dictionary<int, (int[] Interactions, float Distance)> _npcFunctions = [];
    private readonly Dictionary<int, Interaction> _interactions = [];
    private readonly Dictionary<int, List<DialogueRow>> _dialogues = [];
    private readonly Dictionary<long, TaskRow> _tasks = [];
    /// <summary>
    /// Not readonly, as ReadPeople replaces the whole dictionary with the one that Texts returns;
    /// _npcHeads is handled likewise.
    /// </summary>
    private Dictionary<int, string> _progress = [];
    private readonly Dictionary<int, (string Name, List<ShopTab> Tabs)> _shops = [];
    private readonly Dictionary<int, int> _shopNpcs = [];
    private readonly Dictionary<int, List<Goods>> _goods = [];
    private readonly Dictionary<long, Place> _places = [];
    private readonly Dictionary<long, (string Title, string Content)> _mails = [];
    private readonly Dictionary<int, (int TradeType, int Money)> _trade = [];
    private Dictionary<int, string> _npcHeads = [];
    private readonly Dictionary<int, (int Tag, string Icon)> _worldMap = [];
    private readonly Dictionary<int, List<(int Item, long Count)>> _taskAwards = [];

    /// <summary>The scenes that the teleport service offers.</summary>
    public List<long> VezozMaps { get; } = [];

    public IReadOnlyCollection<int> TradableItems => _trade.Keys;

    public IReadOnlyList<DialogueRow>? Dialogue(int id) => _dialogues.GetValueOrDefault(id);

    public TaskRow? Task(long id) => _tasks.GetValueOrDefault(id);

    public string ObjectiveText(int type) => _progress.GetValueOrDefault(type, "");

    /// <summary>
    /// 0 means that no shop names this NPC.
    /// </summary>
    public int ShopOfNpc(long npcId) => _shopNpcs.GetValueOrDefault(unchecked((int)npcId));

    /// <summary>
    /// A known shop hands out the stored list of tabs itself, so a caller that changes it changes
    /// the rules for everybody. GoodsOf does the same with its wares.
    /// </summary>
    public (string Name, List<ShopTab> Tabs) Shop(int id) => _shops.TryGetValue(id, out var shop) ? shop : ("Shop", []);

    public List<Goods> GoodsOf(int classId) => _goods.GetValueOrDefault(classId) ?? [];

    public Place? PlaceOf(long sceneEntry) => _places.GetValueOrDefault(sceneEntry);

    public string NpcHeadIcon(long npc) => _npcHeads.GetValueOrDefault(unchecked((int)npc), "");

    public int WorldMapTag(long scene) => _worldMap.GetValueOrDefault(unchecked((int)scene)).Tag;

    /// <summary>
    /// A scene without an entry yields the default tuple, whose Icon is null despite its type;
    /// hence the fallback.
    /// </summary>
    public string WorldMapIcon(long scene) => _worldMap.GetValueOrDefault(unchecked((int)scene)).Icon ?? "";

    public IReadOnlyList<(int Item, long Count)> TaskAward(long task) =>
        _taskAwards.GetValueOrDefault(unchecked((int)task), NoAward);

    /// <summary>How near one must stand to talk.</summary>
    public float InteractDistance(long npcId) =>
        _npcFunctions.TryGetValue(unchecked((int)npcId), out var function) && function.Distance > 0 ? function.Distance : 3;

    /// <summary>What an NPC offers, in order. An interaction without a row of its own is there all the same, bare.</summary>
    public List<Interaction> NpcInteractions(long npcId)
    {
        if (!_npcFunctions.TryGetValue(unchecked((int)npcId), out var function))
            return [];
        // The order of the ids in the NPC's row is kept. A bare interaction is built anew on each
        // call, so two calls don't give the same object for it.
        return [.. function.Interactions.Select(id => _interactions.GetValueOrDefault(id) ?? new Interaction(id, null))];
    }

    /// <summary>
    /// For an item that isn't listed the row is the default tuple, so both out values are 0.
    /// </summary>
    public bool Tradable(int item, out int tradeType, out int money)
    {
        bool found = _trade.TryGetValue(item, out var row);
        (tradeType, money) = row;
        return found;
    }

    /// <summary>A letter's title and text. The client never learns what the placeholders stand for.</summary>
    public (string Title, string Content) MailTemplate(long id) =>
        _mails.TryGetValue(id, out var mail)
            ? (mail.Title, Placeholder.Replace(mail.Content, "..."))
            : ("Mail", "");

    private void ReadWorld(object? root)
    {
        ReadPeople(root);
        ReadShops(root);
        // Goes through ReadRows because ReadPlace can throw; the message then names the section
        // and the scene, as in "places, row 12: 'abc' is no id of a place".
        ReadRows(root, "places", (scene, row) => _places[scene] = ReadPlace(row));
        foreach (var (id, value) in Section(root, "mails"))
        {
            if (value is List<object?> { Count: >= 2 } mail)
                _mails[id] = (TextAt(mail, 0), TextAt(mail, 1));
        }
        _npcHeads = Texts(root, "npchead");
        foreach (var (scene, value) in Section(root, "worldmap"))
        {
            if (value is List<object?> { Count: >= 2 } mark)
                _worldMap[scene] = (IntAt(mark, 0), TextAt(mark, 1));
        }
    }

    private void ReadPeople(object? root)
    {
        foreach (var (id, row) in Section(root, "npcfn"))
            _npcFunctions[id] = (Ints(MiniJson.Path(row, "ia")), (float)Num(MiniJson.Path(row, "d")));
        foreach (var (id, row) in Section(root, "interact"))
            _interactions[id] = new Interaction(id, row);
        foreach (var (id, rows) in Section(root, "dialogues"))
            _dialogues[id] = Elements(rows).ConvertAll(row => new DialogueRow(row));
        foreach (var (id, row) in Section(root, "tasks"))
            _tasks[id] = new TaskRow(id, row);
        _progress = Texts(root, "progress");
        foreach (var (task, value) in Section(root, "taskaward"))
        {
            // A value that is no list leaves no entry, and TaskAward then answers with NoAward.
            if (value is not List<object?>)
                continue;
            // The item must be a true number, while a count that is none becomes 0: [[5, 2], ["6",
            // 1], [7, "3"]] gives (5, 2) and (7, 0).
            _taskAwards[task] = [.. Arrays(value, 2).Where(pair => pair[0] is double)
                .Select(pair => (IntAt(pair, 0), pair[1] is double count ? (long)count : 0))];
        }
    }

    private void ReadShops(object? root)
    {
        foreach (var (id, row) in Section(root, "shops"))
        {
            _shops[id] = (Str(row, "n"), [.. Arrays(MiniJson.Path(row, "tabs"), 3)
                .Select(tab => new ShopTab((int)Num(tab[0]), TextAt(tab, 1), (int)Num(tab[2])))]);
            // 0 stands for no NPC. When several shops name the same one, TryAdd keeps the first in
            // the order of the section.
            if (Int(row, "np") is not 0 and int npc)
                _shopNpcs.TryAdd(npc, id);
        }
        foreach (var (id, rows) in Section(root, "goods"))
        {
            // Ints gives an empty array for a ware that is no list, so the length test drops it
            // too. Eight entries are required, of which the first seven are passed on.
            _goods[id] = [.. Elements(rows).Select(Ints).Where(ware => ware.Length >= 8)
                .Select(ware => new Goods(ware[0], ware[1], ware[2], ware[3], ware[4], ware[5], ware[6]))];
        }
        VezozMaps.AddRange(Longs(MiniJson.Path(root, "rozod")));
        foreach (var (item, value) in Section(root, "trade"))
        {
            // A list of fewer than two entries leaves the item out of the table, and so not
            // tradable.
            if (Ints(value) is [int type, int money, ..])
                _trade[item] = (type, money);
        }
    }

    /// <summary>
    /// Both loops test the length of an entry before they parse its name, so an entry that is too
    /// short is skipped even if its name is no id; only a complete one with a bad name throws.
    /// </summary>
    private static Place ReadPlace(object? row)
    {
        var place = new Place();
        foreach (var (name, value) in Members(MiniJson.Path(row, "tp")))
        {
            if (value is not List<object?> { Count: >= 6 } point)
                continue;
            long id = PlaceId(name);
            // Layout of a point: 0 a number, 1 to 3 the position, 4 a number, 5 a list of ids,
            // kept as a set without duplicates.
            place.TaskPoints[id] = new Place.TaskPoint(id, (long)Num(point[0]), PositionIn(point), (float)Num(point[4]),
                Longs(point[5]).ToHashSet());
        }
        foreach (var (name, value) in Members(MiniJson.Path(row, "rg")))
        {
            if (value is not List<object?> { Count: >= 7 } region)
                continue;
            long id = PlaceId(name);
            place.Regions[id] = new Place.Region(id, (int)Num(region[0]), PositionIn(region), (float)Num(region[4]),
                (float)Num(region[5]), (float)Num(region[6]));
        }
        // Unlike the loops above, Vectors passes over names that are no ids instead of throwing.
        Vectors(MiniJson.Path(row, "pt"), place.Points);
        Vectors(MiniJson.Path(row, "npc"), place.Npcs);
        return place;
    }

    /// <summary>Behind the first value of a point, and of a region.</summary>
    private static Vector3 PositionIn(List<object?> list) => new((float)Num(list[1]), (float)Num(list[2]), (float)Num(list[3]));

    /// <summary>
    /// Throws InvalidDataException because that is the type ReadRows catches to add the row's key.
    /// </summary>
    private static long PlaceId(string name) => name.AsLong()
        ?? throw new InvalidDataException($"'{name}' is no id of a place");
}
