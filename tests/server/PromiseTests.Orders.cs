using Google.Protobuf;
using Proxa;

namespace OrrinKRAE.Server.Tests;

/// <summary>What comes in an order, and what needs two.</summary>
public sealed partial class PromiseTests
{
    [Fact]
    public void A_stall_sells_for_what_it_says_and_pieces_are_looked_at_first()
    {
        Player seller = Bring(), buyer = Bring();
        Ask(seller, MessageId.TradeSell, Offered(Slices, 4, price: 10));
        Ask(seller, MessageId.TradeSell, Offered(Heavy, 1, price: 160));
        buyer.Character.Money[SharedRules.TradeZeze] = 200;
        Offer[] offers = [.. _world.Market.StallsOf(seller)];
        void Buy(int offer, int count) => Ask(buyer, MessageId.TradeBuyGoods, new TradeBuyNormalItemsReq
        { SpuId = $"{offers[offer].Id}", ItemId = offers[offer].Item, TotalQuantity = count, Price = offers[offer].Price });
        Buy(1, 1);
        Buy(0, 3);
        buyer.Character.Money[SharedRules.TradeZeze] = 9;
        Buy(0, 1);
        Assert.Equal([new Gift(Apple, 3)], buyer.Character.Letters.SelectMany(letter => letter.Gifts));
        Ask(seller, MessageId.TradeDelist, new TradePutOffItemReq { SpuId = $"{offers[1].Id}" });
        Assert.Equal([new Gift(SharedRules.TradeZeze, 30), new Gift(Blade, 1)],
            seller.Character.Letters.SelectMany(letter => letter.Gifts));
        Assert.Equal([offers[0]], _world.Market.StallsOf(seller));
    }

    [Theory]
    [InlineData(2, "108 Running")]
    [InlineData(3, "6 Running, 108 Running")]
    [InlineData(6, "6 Running, 102 CanAccept, 108 Running")]
    public void A_quest_comes_when_the_one_before_is_done_and_the_level_is_reached(int level, string come)
    {
        Player player = Bring();
        player.Character.Quests[5] = new QuestState { Status = TaskState.Delivery };
        player.Character.Quests[9] = new QuestState { Status = TaskState.Finish };
        player.Character.Level = level;
        player.Quests.Offer();
        Assert.Equal(come, string.Join(", ", player.Character.Quests.Where(quest => quest.Key is not (1 or 5 or 9))
            .OrderBy(quest => quest.Key).Select(quest => $"{quest.Key} {quest.Value.Status}")));
    }

    [Fact]
    public void A_bag_in_order_has_like_beside_like_and_keeps_apart_what_is_locked_or_bound()
    {
        Player player = Bring();
        List<Stack> bag = player.Character.Bag;
        bag.Clear();
        void Put(int item, int count, bool locked = false, bool bound = false) =>
            bag.Add(new Stack { Guid = _store.NextId(), Item = item, Count = count, Locked = locked, Bound = bound });
        Put(Lemonade, 2);
        Put(Apple, 60);
        Put(Sword, 1);
        Put(Apple, 50);
        Put(Apple, 4, locked: true);
        Put(Apple, 3, bound: true);
        Ask(player, MessageId.ArrangePack, new ArrangeItemReq { PackType = PackType.Item });
        Assert.Equal([(Sword, 1), (Apple, 99), (Apple, 11), (Apple, 4), (Apple, 3), (Lemonade, 2)],
            bag.Select(stack => (stack.Item, stack.Count)));
        Assert.True(bag[3].Locked && bag[4].Bound);
    }

    [Theory]
    [InlineData("Ab", false)]
    [InlineData("Abe", true)]
    [InlineData("Fourteen chars", true)]
    [InlineData("Fifteen letters", false)]
    [InlineData("A-b-c", false)]
    [InlineData("Harbour 0ffice", false)]
    [InlineData("Sixth", true, 5)]
    [InlineData("Seventh", false, 6)]
    [InlineData("Stranger", false, 0, false)]
    public void A_new_character_has_a_name_of_his_own_and_what_one_begins_with(string name, bool comes, int others = 0,
        bool signed = true)
    {
        var sessions = new Sessions();
        string account = $"maker {_store.NextId()}", sign = sessions.Open(account).Sign;
        for (int i = 0; i < others; i++)
            _world.Accounts.Add(new Character { Id = _store.NextId(), Account = account, Name = $"{account} {i}" });
        var link = new Ear(_world) { Account = account };
        new RequestTable(_world, sessions).Run(link, MessageId.CreateRole,
            new AccountLoginCreateRoleReq { RoleName = name, Token = signed ? sign : "", Sex = 2 }.ToByteArray());
        List<Character> all = _world.Accounts.CharactersOf(account);
        Assert.Equal(others + (comes ? 1 : 0), all.Count);
        if (comes)
            Assert.Equal((name, 2, 100, 100, Rules.Letters.Count), (all[0].Name, all[0].Sex, all[0].Money[SharedRules.Zeze],
                all[0].Money[SharedRules.TradeZeze], all[0].Letters.Count));
    }
}
