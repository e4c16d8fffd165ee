/*
 * Runs each row of a table as a wish: a situation is set up, a message is sent, and the difference
 * in what the player has is compared with the row's words. The factories further down make both
 * halves of a row: actions on a player, which can be joined with + and then run from left to
 * right, and messages that leave open what only the world knows. LeaveJustEnough sets the purse
 * from the expected words, Name completes the message, Has counts before and after, and WhyNot
 * adds the reason of a refusal.
 */
using Google.Protobuf;
using Proxa;

namespace OrrinKRAE.Server.Tests;

/// <summary>What things cost, and when one gets none.</summary>
public sealed partial class PromiseTests
{
    /// <summary>Open to all, thoughtful, full, and for the grown.</summary>
    private static readonly string[] Crews = ["Wicks", "Tide", "Rams", "Moss"];

    /// <summary>What somebody wishes, and what he then has more or less, or why it can't be.</summary>
    public static readonly TheoryData<string, Action<Player>, uint, IMessage, string> Wishes = new()
    {





        { "what nobody knows", Nothing, 77777, new LeaveTeamReq(), "Unknown" },









    };

    [Theory]
    [MemberData(nameof(Wishes))]
    public void Whoever_gets_something_pays_for_it_a_refusal_costs_nothing_and_all_who_see_him_know(string what,
        Action<Player> first, uint id, IMessage wish, string change)
    {
        Player player = Bring();
        first(player);
        // Comes after the situation, which may itself change money, spirit or points, and before
        // the first count, so that this setting is not taken for a change.
        LeaveJustEnough(player, change);
        Player onlooker = Accompany(player);
        // Only now do scene and bag stand as the wish will find them, so units and the last stack
        // are looked up here and not earlier.
        Name(wish, player);
        Dictionary<string, long> before = Has(player);
        ((Ear)player.Link).Told.Clear();
        // Told was emptied just before, so that WhyNot does not take a message from the
        // preparations for an answer.
        Ask(player, id, wish);
        Dictionary<string, long> after = Has(player);
        // The union of both sets of keys shows a thing used up as well as one newly won; where it
        // is missing it counts 0. Ordinal order puts capitals before small letters, and a row has
        // to list its changes like that: "Zeze -10" stands before "spirit -3".
        IEnumerable<string> changes =
            from thing in before.Keys.Union(after.Keys).Order(StringComparer.Ordinal)
            let more = after.GetValueOrDefault(thing) - before.GetValueOrDefault(thing)
            where more != 0
            select $"{thing} {more:+0;-0}";
        // The reason comes behind the changes. A refusal that costs nothing leaves the reason
        // alone, as in the row that expects only "Unknown".
        string comes = string.Join(", ", [.. changes, .. WhyNot(player, id)]);
        // The row's name stands on both sides, so that a failure tells which wish it was.
        Assert.Equal($"{what}: {change}", $"{what}: {comes}");
        AssertSeen(player, onlooker);
        // If the wish led him into another scene, his game must first report it as loaded; only
        // then is his picture compared.
        if (!player.Ready)
            Ask(player, MessageId.SceneLoaded, new SceneLoadedReq());
        AssertKnown(player, onlooker);
    }

    /// <summary>Whoever can pay for something gets it, also when it takes the last that he has.</summary>
    private static void LeaveJustEnough(Player player, string change)
    {
        // Splitting at " -" finds the costs: "Zeze -10" gives "Zeze" and "10", while "Sword +1"
        // stays in one part and is skipped. With 10 set as his money, the wish must succeed and
        // leave 0. Costs of other kinds pass through the loop without effect, and a row without
        // costs leaves him as he was.
        foreach (string[] cost in change.Split(", ").Select(part => part.Split(" -")).Where(part => part.Length == 2))
        {
            if (cost[0] == "Zeze")
                player.Character.Money[SharedRules.Zeze] = int.Parse(cost[1]);
            else if (cost[0] == "spirit")
                player.Sp = int.Parse(cost[1]);
            else if (cost[0] == "stat points")
                player.Character.StatPoints = int.Parse(cost[1]);
        }
    }

    /// <summary>Whom or what a wish is about is known only in the world.</summary>
    private static void Name(IMessage wish, Player player)
    {
        // A negative number means a template: -205 becomes the Id of the first living unit of
        // template 205 in his scene, and First throws if none is there. Zero and above stay as
        // they are.
        long Unit(long kind) => kind >= 0 ? kind
            : player.Scene.Units.Values.First(unit => unit.Template == -kind && !unit.Dead).Id;
        // Rewrites the message in place. Kinds not listed here, and guids other than Latest, are
        // sent just as the row has them.
        switch (wish)
        {
            case NpcInteractionReq meeting:
                meeting.NpcUid = Unit(meeting.NpcUid);
                break;
            case ClientNpcInteractReq talk:
                talk.NpcUid = Unit(talk.NpcUid);
                break;
            case CastSkillReq cast:
                cast.TargetId = Unit(cast.TargetId);
                break;
            case GuildEnterApplyReq application:
                // Undoes the ~ of Application: "Tide" has index 1 and travels as -2, and ~-2 is 1
                // again. A name that is not in Crews travels as 0, becomes -1 here and throws.
                application.GuildIds[0] = player.Scene.World.Guilds.Find(Crews[~(int)application.GuildIds[0]])!.Id;
                break;
            case TradePutOnItemReq { ItemGuid: Latest } offer:
                offer.ItemGuid = player.Character.Bag[^1].Guid;
                break;
            // The guid is the key of a map here, so the entry is taken out and put back under the
            // real guid with the same count. Other entries stay.
            case ItemDecomposeReq gone when gone.DecomposeItem.TryGetValue(Latest, out int count):
                gone.DecomposeItem.Remove(Latest);
                gone.DecomposeItem[player.Character.Bag[^1].Guid] = count;
                break;
            case ItemUseReq { ItemGuid: Latest } use:
                use.ItemGuid = player.Character.Bag[^1].Guid;
                break;
            case EquipItemOprReq { ItemGUID: Latest } use:
                use.ItemGUID = player.Character.Bag[^1].Guid;
                break;
        }
    }

    private const int Boat = 501;

    private static Action<Player> Nothing => _ => { };

    /// <summary>
    /// Sets only the flag; Fell goes the whole way through Die.
    /// </summary>
    private static Action<Player> Fallen => player => player.Dead = true;

    /// <summary>
    /// Added to what he already has and past the bag's own checks, so that no place is free
    /// whatever he carried before.
    /// </summary>
    private static Action<Player> FullBag => player => player.Character.Bag.AddRange(
        Enumerable.Range(100, Bag.Size).Select(guid => new Stack { Guid = guid, Item = Sword, Count = 1 }));

    private static Action<Player> FullHands => player => player.Character.Bag.AddRange(
        Enumerable.Range(200, Bag.Size).Select(guid => new Stack { Guid = guid, Item = Whistle, Count = 10 }));

    /// <summary>
    /// Puts him there without a walk. The unit is sought in his present scene, so In has to come
    /// before this when both are joined.
    /// </summary>
    private static Action<Player> Beside(int npc) => player =>
    {
        Unit other = player.Scene.Units.Values.First(unit => unit.Template == npc && !unit.Dead);
        (player.X, player.Z) = (other.X, other.Z);
    };

    /// <summary>
    /// BeginDay goes first, so that the count is set within the present day and belongs to it.
    /// </summary>
    private static Action<Player> Bought(int ware, int count) => player =>
    {
        player.BeginDay();
        player.Character.Bought[ware] = count;
    };

    private static Action<Player> Watered(int sapling) => Today(day => day.Watered.Add(sapling));

    private static Action<Player> Hurt(int harm) => player => player.Hp -= harm;

    private static Action<Player> Given(int item, int count) => player => player.Bag.TryPut(item, count);

    /// <summary>
    /// One zero for each goal of the quest, so that progress has a place to be counted in. The
    /// quest must exist in Rules.
    /// </summary>
    private static Action<Player> Quest(int quest, TaskState status) => player =>
        player.Character.Quests[quest] = new QuestState { Status = status, Done = new long[Rules.Quest(quest)!.Goals.Count] };

    private static Action<Player> Grown(int job) => player =>
        (player.Character.Job, player.Character.Level, player.Character.JobLevel, player.Character.JobExperience,
            player.Character.StatPoints) = (job, 40, 40, 7, 20);

    /// <summary>
    /// After a proper death ReviveAt is set to now, so that a wish to revive finds no wait left.
    /// </summary>
    private static Action<Player> Fell => player =>
    {
        player.Hp = 0;
        player.Die();
        player.Character.ReviveAt = World.Now;
    };

    /// <summary>
    /// Arrive follows at once, so that he stands in the new scene without a message from his game
    /// that it is loaded.
    /// </summary>
    private static Action<Player> In(long scene) => player =>
    {
        SceneRule rule = Rules.Scene(scene);
        player.Scene.World.Travel(player, scene, rule.Start[0], rule.Start[1]);
        player.Scene.World.Arrive(player);
    };

    private static Action<Player> Levelled(int level) => player => player.Character.Level = level;

    private static Action<Player> Skilled(int job, int level, int jobLevel) => player =>
        (player.Character.Job, player.Character.Level, player.Character.JobLevel) = (job, level, jobLevel);

    private static Action<Player> Points(int job, int first, int second) => player =>
        (player.Character.Job, player.Character.RankPoints[1], player.Character.RankPoints[2]) = (job, first, second);

    private static Action<Player> Knows(int skill, int level) => player => player.Character.Skills[skill] = level;

    /// <summary>
    /// Places on the wheel count from 1: Pad(7, 9) puts 7 on place 1 and 9 on place 2.
    /// </summary>
    private static Action<Player> Pad(params int[] skills) => player =>
    {
        for (int i = 0; i < skills.Length; i++)
            player.Character.Wheel[i + 1] = skills[i];
    };

    /// <summary>
    /// The guid is the item's number made negative, which keeps it apart from positive guids. The
    /// same item in two places would share a guid, and AssertShown forbids that.
    /// </summary>
    private static Action<Player> Dressed(int place, int item) => player =>
        player.Character.Worn[place] = new Stack { Guid = -item, Item = item, Count = 1 };

    /// <summary>
    /// Quest 4 runs as well, replacing whatever state it had. With a single whole number, At means
    /// the blow at a creature further down.
    /// </summary>
    private static Action<Player> At(float x, float z) => player =>
    {
        player.Character.Quests[4] = new QuestState { Status = TaskState.Running };
        (player.X, player.Z) = (x, z);
    };

    private static Action<Player> Steps(int quest, params long[] done) => player =>
        player.Character.Quests[quest] = new QuestState { Status = TaskState.Running, Done = [.. done] };

    private static Action<Player> Letter(string id, params (int Item, int Count)[] gifts) => player =>
        player.Character.Letters.Add(new Letter { Id = id, Gifts = [.. gifts.Select(gift => new Gift(gift.Item, gift.Count))] });

    /// <summary>
    /// In milliseconds: two hours are 7,200,000. Mount 803 is the one whose hours Has counts.
    /// </summary>
    private static Action<Player> LentFor(int hours) => player =>
        player.Character.LentMounts[803] = World.Time + hours * 3_600_000L;

    /// <summary>What was counted until now was counted the day before.</summary>
    private static Action<Player> Yesterday => player =>
    {
        // BeginDay settles the counts first, then both day numbers go back by one. The purchases
        // and the pastimes each keep a day of their own, so both have to be moved.
        player.BeginDay();
        player.Character.BoughtDay--;
        player.Character.Pastimes.Day--;
    };

    private static Action<Player> Refined(int steps) => player => player.Character.Refined[1] = steps;

    /// <summary>
    /// A count of 3 marks the notes 101, 102 and 103 as found.
    /// </summary>
    private static Action<Player> NotesFound(int count) => Today(day => day.Found.UnionWith(Enumerable.Range(101, count)));

    private static Action<Player> Today(Action<Pastimes> change) => player =>
    {
        player.BeginDay();
        change(player.Character.Pastimes);
    };

    private static Action<Player> EightStalls => player =>
    {
        // The number of offers comes from Market.Stalls and not from the name; each is for one
        // piece at a price of 10.
        for (int i = 0; i < Market.Stalls; i++)
            player.Scene.World.Market.Sell(player, Slices, 1, 10, SharedRules.TradeZeze);
    };

    /// <summary>
    /// Lent without an end, and put into the System slot at the same time.
    /// </summary>
    private static Action<Player> Lent(int mount) => player =>
        (player.Character.LentMounts[mount], player.Character.Mounts[(int)KraeRiderType.System]) = (long.MaxValue, mount);

    /// <summary>
    /// Put on him directly, with an end so far off that it cannot run out during the test.
    /// </summary>
    private static Action<Player> Under(int buff) => player => player.Buffs.Add(
        new Buff { Rule = Rules.Buffs.Find(rule => rule.Id == buff)!, Source = player.Id, Until = long.MaxValue });

    /// <summary>Puts on what was just given.</summary>
    private static Action<Player> Wear => player =>
    {
        // Takes the last stack of the bag, so it has to follow straight after Given. The place
        // comes from the item's Grid.
        Stack piece = player.Character.Bag[^1];
        player.Character.Bag.Remove(piece);
        player.Character.Worn[Rules.Item(piece.Item)!.Grid] = piece;
    };

    private static WateringSaplingReq Water(int sapling) => new() { SaplingId = sapling };

    private static SkillLoadReq OnPad(int skill) => new()
    { OpType = SkillLoadOperation.SkillLoadOpLoad, SocketNum = 2, Info = new SkillData { SkillId = skill, SkillLevel = 1 } };

    /// <summary>
    /// The template goes in as a negative number, which Name exchanges for the unit's Id.
    /// </summary>
    private static NpcInteractionReq With(int npc, int what, int to = 0) =>
        new() { NpcUid = -npc, InteractionId = what, TargetSceneEntry = to };

    /// <summary>
    /// Leaves NpcUid at 0, which Name does not touch: this wish is about a place and not about a
    /// unit.
    /// </summary>
    private static ClientNpcInteractReq Tent => new() { Areapointid = 10260, DialogID = 3103 };

    private static ClientNpcInteractReq TalkOf(int dialogue) => new() { NpcUid = -Captain, DialogID = dialogue };

    private static CastSkillReq At(int creature) => new() { SkillId = Whack * 10 + 1, TargetId = -creature };

    private static GuildEnterApplyReq Application(string guild, bool cancel = false) =>
        new() { GuildIds = { ~Array.IndexOf(Crews, guild) }, Cancel = cancel };

    private static CommonActivityReq Note(int clue) => new()
    { ActivityId = SharedRules.Song, SeasonEveFindClue = new SeasonEveFindClueReq { ClueId = clue } };

    /// <summary>
    /// Places in the song count from 1: Song(5, 7) becomes 1 to 5 and 2 to 7.
    /// </summary>
    private static CommonActivityReq Song(params int[] notes) => new()
    {
        ActivityId = SharedRules.Song, SeasonEvePlayChapter = new SeasonEvePlayChapterReq
        {
            ChapterId = 1, NoteIds = { Enumerable.Range(0, notes.Length).ToDictionary(i => i + 1L, i => (long)notes[i]) }
        }
    };

    private static BuyCommodityReq Goods(int ware, int count) => new() { CommodityId = ware, Count = count };

    /// <summary>
    /// Latest may stand as a guid, to be replaced in Name. The same guid twice throws in
    /// ToDictionary.
    /// </summary>
    private static ItemDecomposeReq Apart(params (long Guid, int Count)[] things) =>
        new() { DecomposeItem = { things.ToDictionary(thing => thing.Guid, thing => thing.Count) } };

    private static EquipItemOprReq Worn(long guid) => new() { Opr = EquipItemOprType.EquipOprTypeEquip, ItemGUID = guid };

    private static TradePutOnItemReq Offered(long guid, int count, int price, int coin = SharedRules.TradeZeze) =>
        new() { ItemGuid = guid, Quantity = count, ItemPrice = price, CurrencyType = coin };

    private static TaskDeliveryReq HandedIn(int quest) => new() { Req = { new TaskDeliverySingleReq { Id = quest } } };

    /// <summary>
    /// Read in pairs: Raised(10, 2, 11, 3) asks for skill 10 at level 2 and skill 11 at level 3. An
    /// odd count throws at pair[1], and so does a skill named twice in ToDictionary.
    /// </summary>
    private static SkillGrowthSkillPlanUpdateReq Raised(params int[] skillsAndLevels) => new()
    {
        LevelUpList =
        {
            skillsAndLevels.Chunk(2).ToDictionary(pair => pair[0],
                pair => new SkillData { SkillId = pair[0], SkillLevel = pair[1] }),
        },
    };

    private static ItemUseReq Last(int count) => new() { ItemGuid = Latest, ItemCount = count };

    private static ClaimMailReq Claimed(params string[] letters) => new() { MailUid = { letters } };

    /// <summary>All that one could win or lose.</summary>
    private static Dictionary<string, long> Has(Player player)
    {
        // Numbers that are no amounts are counted as well, so that their change shows: going from
        // scene 101 to 102 reads "scene +1", and a quest changes by the difference between its
        // status numbers.
        Character own = player.Character;
        // The two currencies have names of their own here; anything else must be an item known to
        // Rules.
        string Name(int item) => item switch
        {
            SharedRules.Zeze => "Zeze",
            SharedRules.TradeZeze => "silver",
            _ => Rules.Item(item)!.Name,
        };
        // The same name may come several times, and ToDictionary would throw on that, so the
        // entries are summed by name first: stacks of 10 and 5 count as 15. Bound and worn pieces
        // have their own names, so putting something on shows as one less and one more. Waits are
        // rounded up to whole seconds, 4200 to 5, and those already over count 0. The hours of the
        // mount are rounded to the nearest, so that the moments the test takes don't cost one.
        return own.Money.Select(money => (Name(money.Key), money.Value))
            .Concat(own.Bag.Select(stack => ((stack.Bound ? "bound " : "") + Name(stack.Item), (long)stack.Count)))
            .Concat(own.Worn.Values.Select(stack => ("worn " + Name(stack.Item), (long)stack.Count)))
            .Concat([("spirit", player.Sp), ("letters", own.Letters.Count),
                ("followed", own.Quests.Values.Count(quest => quest.Followed)), ("skill points", own.RankPoints.Values.Sum()),
                ("rank", Rules.Job(own.Job).Rank), ("stats", own.Stats.Values.Sum()), ("stat points", own.StatPoints),
                ("refined", own.Refined.Values.Sum()), ("riding", player.Stable.Riding), ("scene", player.Scene.Rule.Entry),
                ("guild", player.Scene.World.Guilds.Of(player.Id) is null ? 0 : 1),
                ("life", player.Hp), ("level", own.Level), ("job level", own.JobLevel), ("skills", own.Skills.Values.Sum()),
                ("experience", own.Experience), ("practice", own.JobExperience),
                ("hours of a mount", (own.LentMounts.GetValueOrDefault(803) - World.Time + 1_800_000) / 3_600_000),
                ("applications", Crews.Count(crew => player.Scene.World.Guilds.Find(crew)!.Applicants.ContainsKey(player.Id))),
                ("mounts", own.Mounts.Values.Sum()), ("bought today", own.Bought.Values.Sum()),
                ("draws", own.Pastimes.DrawsToday), ("chosen", own.Chosen.Count), ("watered", own.Pastimes.Watered.Count),
                ("notes", own.Pastimes.Found.Count), ("songs", own.Pastimes.Played.Count + own.Pastimes.PlayedToday.Count),
                // In seconds.
                ("resting", own.Cooldowns.Values.Append(own.ItemsReadyAt)
                    .Sum(until => Math.Max(0, until - World.Now + 999) / 1000)),
                ("draws in vain", own.Pastimes.DrawsSince)])
            .Concat(player.Buffs.Select(buff => ($"buff {buff.Rule.Id}", (long)buff.Count)))
            .Concat(own.Wheel.Select(place => ($"pad {place.Key}", (long)place.Value)))
            // Of quests only those that a row speaks of: which others come next is the content's affair.
            .Concat(own.Quests.Where(quest => quest.Key is 1 or 4 or 5 or 8 or 13 or 16 or 19 or 101 or 103 or 105 or 106 or 108
                    or 109 or 110 or 114)
                .Select(quest => ($"quest {quest.Key}", (long)quest.Value.Status)))
            .GroupBy(thing => thing.Item1, thing => thing.Item2).ToDictionary(kind => kind.Key, kind => kind.Sum());
    }
}
