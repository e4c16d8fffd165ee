using Google.Protobuf;
using Proxa;

namespace OrrinKRAE.Server.Tests;

/// <summary>What things cost, and when one gets none.</summary>
public sealed partial class PromiseTests
{
    /// <summary>What somebody wishes, and what he then has more or less: nothing where it can't be.</summary>
    public static readonly TheoryData<string, Action<Player>, uint, IMessage, string> Wishes = new()
    {
        { "three slices", Beside(Fennel), MessageId.BuyCommodity, Goods(2100, 3), "Apple Slice +3, Zeze -24" },
        { "more than he can pay", Beside(Fennel), MessageId.BuyCommodity, Goods(2100, 13), "" },
        { "from a shelf far away", Beside(Tobb), MessageId.BuyCommodity, Goods(2100, 3), "" },
        { "the last bun of the day", Beside(Fennel) + Bought(2103, 4), MessageId.BuyCommodity, Goods(2103, 1),
            "Brave Bun +1, Zeze -40" },
        { "a bun too many", Beside(Fennel) + Bought(2103, 4), MessageId.BuyCommodity, Goods(2103, 2), "" },
        { "a sword into a full bag", Beside(Tobb) + FullBag, MessageId.BuyCommodity, Goods(1100, 1), "" },

        { "two slices taken apart", Nothing, MessageId.DecomposeItem, Apart((Slices, 2)), "Apple Slice -2, Zeze +4" },
        { "more slices than there are", Nothing, MessageId.DecomposeItem, Apart((Slices, 6)), "" },
        { "less than no slices", Nothing, MessageId.DecomposeItem, Apart((Slices, -1)), "" },
        { "something locked among others", Nothing, MessageId.DecomposeItem, Apart((Slices, 1), (Locked, 1)), "" },

        { "as many slices as do good", Hurt(100), MessageId.UseItem, new ItemUseReq { ItemGuid = Slices, ItemCount = 5 },
            "Apple Slice -2" },
        { "a slice for nothing", Nothing, MessageId.UseItem, new ItemUseReq { ItemGuid = Slices, ItemCount = 1 }, "" },
        { "a slice right after another", Hurt(100) + (player => player.Character.ItemsReadyAt = long.MaxValue), MessageId.UseItem,
            new ItemUseReq { ItemGuid = Slices, ItemCount = 1 }, "" },
        { "a slice for the fallen", Hurt(100) + Fallen, MessageId.UseItem, new ItemUseReq { ItemGuid = Slices, ItemCount = 1 },
            "" },
        { "another weapon", Nothing, MessageId.EquipItem, Worn(Weapon),
            "Driftwood Sword -1, Lamp Pole +1, worn Driftwood Sword +1, worn Lamp Pole -1" },
        { "a blade for later", Nothing, MessageId.EquipItem, Worn(Heavy), "" },
        { "empty hands and a full bag", FullBag, MessageId.EquipItem,
            new EquipItemOprReq { Opr = EquipItemOprType.EquipOprTypeUnEquip, ItemGUID = 9 }, "" },

        { "three slices for sale", Nothing, MessageId.TradeSell, Offered(Slices, 3, price: 10), "Apple Slice -3" },
        { "slices for a fortune", Nothing, MessageId.TradeSell, Offered(Slices, 3, price: 81), "" },
        { "slices for another coin", Nothing, MessageId.TradeSell, Offered(Slices, 3, price: 10, coin: 1), "" },
        { "moss that is locked", Nothing, MessageId.TradeSell, Offered(Locked, 1, price: 4), "" },
        { "slices that belong to him", player => player.Character.Bag[0].Bound = true, MessageId.TradeSell,
            Offered(Slices, 3, price: 10), "" },

        { "a guild", Given(Seal, 2), MessageId.CreateGuild, new GuildCreateReq { Name = "Terns" }, "Founder's Seal -1" },
        { "a guild's name", Given(Seal, 2), MessageId.CreateGuild, new GuildCreateReq { Name = "Tide" }, "" },
        { "ten prizes for too little", Nothing, MessageId.Lottery,
            new LotteryReq { PoolId = 201, Type = ELotteryPoolType.GachaCountMid }, "" },
        { "a reward for moss", Beside(Pim) + Grown(1000) + Given(Moss, 7) + Quest(101, TaskState.Finish), MessageId.DeliverTask,
            HandedIn(101), "Moss Tuft -6, Paper Boat +1, Zeze +80" },
        { "a reward from afar", Beside(Tobb) + Given(Moss, 7) + Quest(101, TaskState.Finish), MessageId.DeliverTask,
            HandedIn(101), "" },
        { "a reward too early", Beside(Pim) + Quest(101, TaskState.Running), MessageId.DeliverTask, HandedIn(101), "" },
        { "a reward once more", Beside(Pim) + Given(Moss, 7) + Quest(101, TaskState.Delivery), MessageId.DeliverTask,
            HandedIn(101), "" },
        { "a ticket for the fifth can", Beside(Sapling) + Watered(4),
            MessageId.WaterSapling, new WateringSaplingReq { SaplingId = Sapling }, "Raffle Ticket +1" },
        { "more water than there is", Beside(Sapling) + Watered(24),
            MessageId.WaterSapling, new WateringSaplingReq { SaplingId = Sapling }, "" },

        { "a breath", Hurt(100), MessageId.CastSkill, new CastSkillReq { SkillId = Breath * 10 + 1 }, "spirit -10" },
        { "a breath right after another", Hurt(100) + (player => player.Character.Cooldowns[Breath] = long.MaxValue),
            MessageId.CastSkill, new CastSkillReq { SkillId = Breath * 10 + 1 }, "" },
        { "a breath without spirit", player => player.Sp = 1, MessageId.CastSkill, new CastSkillReq { SkillId = Breath * 10 + 1 },
            "" },
        { "more might than he has points", Grown(Warden), MessageId.AllocateStats,
            new AllocateAttrPointReq { Points = { [Attributes.Might] = 90 } }, "" },
        { "a better blow", Nothing, MessageId.SkillPlan, Raised(Whack, 3), "skill points -2" },
        { "a much better blow", Nothing, MessageId.SkillPlan, Raised(Whack, 5), "" },
        { "a job", Grown(1000), MessageId.ChangeJob, new PlayerTransformJobReq { JobId = Warden }, "rank +1, spirit +234" },
        { "a job too early", Nothing, MessageId.ChangeJob, new PlayerTransformJobReq { JobId = Warden }, "" },
        { "a job of others", Grown(1000), MessageId.ChangeJob, new PlayerTransformJobReq { JobId = 1003 }, "" },
    };

    [Theory]
    [MemberData(nameof(Wishes))]
    public void Whoever_gets_something_pays_for_it_and_a_refusal_costs_nothing(string what, Action<Player> first, uint id,
        IMessage wish, string change)
    {
        Player player = Bring();
        first(player);
        Dictionary<string, long> before = Has(player);
        Ask(player, id, wish);
        Dictionary<string, long> after = Has(player);
        IEnumerable<string> changes =
            from thing in before.Keys.Union(after.Keys).Order(StringComparer.Ordinal)
            let more = after.GetValueOrDefault(thing) - before.GetValueOrDefault(thing)
            where more != 0
            select $"{thing} {more:+0;-0}";
        Assert.Equal((what, change), (what, string.Join(", ", changes)));
    }

    private static Action<Player> Nothing => _ => { };

    private static Action<Player> Fallen => player => player.Dead = true;

    private static Action<Player> FullBag => player => player.Character.Bag.AddRange(
        Enumerable.Range(100, Bag.Size).Select(guid => new Stack { Guid = guid, Item = Sword, Count = 1 }));

    private static Action<Player> Beside(int npc) => player =>
    {
        Unit other = player.Scene.Units.Values.First(unit => unit.Template == npc);
        (player.X, player.Z) = (other.X, other.Z);
    };

    private static Action<Player> Bought(int ware, int count) => player =>
    {
        player.BeginDay();
        player.Character.Bought[ware] = count;
    };

    private static Action<Player> Watered(int cans) => player =>
    {
        player.BeginDay();
        player.Character.Pastimes.WateredToday = cans;
    };

    private static Action<Player> Hurt(int harm) => player => player.Hp -= harm;

    private static Action<Player> Given(int item, int count) => player => player.Bag.TryPut(item, count);

    private static Action<Player> Quest(int quest, TaskState status) => player =>
        player.Character.Quests[quest] = new QuestState { Status = status };

    private static Action<Player> Grown(int job) => player =>
        (player.Character.Job, player.Character.Level, player.Character.JobLevel) = (job, 40, 40);

    private static BuyCommodityReq Goods(int ware, int count) => new() { CommodityId = ware, Count = count };

    private static ItemDecomposeReq Apart(params (long Guid, int Count)[] things) =>
        new() { DecomposeItem = { things.ToDictionary(thing => thing.Guid, thing => thing.Count) } };

    private static EquipItemOprReq Worn(long guid) => new() { Opr = EquipItemOprType.EquipOprTypeEquip, ItemGUID = guid };

    private static TradePutOnItemReq Offered(long guid, int count, int price, int coin = SharedRules.TradeZeze) =>
        new() { ItemGuid = guid, Quantity = count, ItemPrice = price, CurrencyType = coin };

    private static TaskDeliveryReq HandedIn(int quest) => new() { Req = { new TaskDeliverySingleReq { Id = quest } } };

    private static SkillGrowthSkillPlanUpdateReq Raised(int skill, int level) =>
        new() { LevelUpList = { [skill] = new SkillData { SkillId = skill, SkillLevel = level } } };

    /// <summary>All that one could win or lose.</summary>
    private static Dictionary<string, long> Has(Player player)
    {
        Character own = player.Character;
        string Name(int item) => item == SharedRules.TradeZeze ? "silver" : Rules.Item(item)!.Name;
        return own.Money.Select(money => (Name(money.Key), money.Value))
            .Concat(own.Bag.Select(stack => (Name(stack.Item), (long)stack.Count)))
            .Concat(own.Worn.Values.Select(stack => ("worn " + Name(stack.Item), (long)stack.Count)))
            .Concat([("spirit", player.Sp), ("letters", own.Letters.Count), ("skill points", own.RankPoints.Values.Sum()),
                ("rank", Rules.Job(own.Job).Rank), ("stats", own.Stats.Values.Sum())])
            .GroupBy(thing => thing.Item1, thing => thing.Item2).ToDictionary(kind => kind.Key, kind => kind.Sum());
    }
}
