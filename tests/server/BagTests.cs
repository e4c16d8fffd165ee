/*
 * Checks what becomes of a player's bag when things in it are taken apart, used, sorted or
 * stacked. Two tables pair a starting state and a request with the expected change or refusal, and
 * the theories look up a row and hand it to Try. The other tests change a Player in the shared
 * World directly, or prepare a stored character on the ServerFixture and come to it as a Visitor.
 * BagTimeTests moves the clock itself to see a toy vanish.
 */
using System.Text.Json.Nodes;
using Google.Protobuf;
using Proxa;
using static OrrinKRAE.Server.Tests.Situations;
using static OrrinKRAE.Server.Tests.Wishes;

namespace OrrinKRAE.Server.Tests;

/// <summary>What one carries, eats, plays with and takes apart.</summary>
public sealed class BagTests(Harbour harbour, ServerFixture server) : AtHarbour(harbour), IClassFixture<ServerFixture>
{
    /// <summary>
    /// At the start there are three to five slices, since three can be taken apart and six can't.
    /// With several kinds the scrap price is worked out for each kind and then added up. One locked
    /// thing refuses the whole request, so the slice named beside it stays too.
    /// </summary>
    public static readonly Rows<Deal> TakingApart = new()
    {
        { "two slices taken apart", Nothing, TakeApart((Slices, 2)),
            $"Apple Slice -2, Zeze +{Price(Apple, 2) / SharedRules.Scrap}" },
        { "several kinds taken apart", Nothing, TakeApart((Slices, 3), (Heavy, 1)),
            $"Apple Slice -3, Harbour Blade -1, Zeze +{Price(Apple, 3) / SharedRules.Scrap + Price(Blade) / SharedRules.Scrap}" },
        { "more slices than there are", Nothing, TakeApart((Slices, 6)), "NotOwned" },
        { "less than no slices", Nothing, TakeApart((Slices, -1)), "NotOwned" },
        { "a letter for somebody", Given(SealedLetter, 1), TakeApart((Latest, 1)), "StillNeeded" },
        { "something locked among others", Nothing, TakeApart((Slices, 1), (Locked, 1)), "Locked" },
    };

    /// <summary>
    /// The count asked for is an upper bound: of five slices two go, because one doesn't make up
    /// the missing 100 and a third would add nothing. Of two boats only one is used up, and the
    /// globe isn't used up at all. Two parcels give 6 slices, 2 buns and 4 lemonades, which is 3, 1
    /// and 2 from each.
    /// </summary>
    public static readonly Rows<Deal> Using = new()
    {
        { "as many slices as do good", Hurt(100), Use(Slices, 5), "Apple Slice -2, life +100, resting +1" },
        { "a slice for nothing", Nothing, Use(Slices, 1), "NotHungry" },
        { "a slice right after another", Hurt(100) + (player => player.Character.ItemsReadyAt = World.Now + 900), Use(Slices, 1),
            "NotYet" },
        { "a slice that he hasn't", Nothing, Use(NoMore, 1), "NotOwned" },
        { "a slice for the fallen", Hurt(100) + Fallen, Use(Slices, 1), "WhenDead" },
        { "lemonade for the tired", Grown(Novice) + Given(Lemonade, 3), Use(Latest, 2),
            "Lamp Oil Lemonade -2, resting +1, spirit +120" },
        { "more buns than do good", Given(Bun, 5), Use(Latest, 5), "Brave Bun -3, buff 6001 +3, resting +1" },
        { "a sword to eat", Hurt(100), Use(Weapon, 1), "NotUsable 401" },
        { "two parcels", Given(Parcel, 3), Use(Latest, 2),
            "Apple Slice +6, Brave Bun +2, Lamp Oil Lemonade +4, Traveller's Parcel -2, resting +1" },
        { "a boat by the pond", In(Meadow) + (player => (player.X, player.Z) = (32, 24)) + Given(Boat, 2), Use(Latest, 2),
            "Paper Boat -1, resting +1" },
        { "a boat on dry land", Beside(Fennel) + Given(Boat, 2), Use(Latest, 1), "NeedsWater" },
        { "a globe to shake", Given(Globe, 1), Use(Latest, 1), "resting +1" },
    };

    [Theory, MemberData(nameof(TakingApart))]
    public void Whatever_is_taken_apart_is_paid_unless_it_is_needed(Words row) => Try(TakingApart[row]);

    [Theory, MemberData(nameof(Using))]
    public void Whatever_is_used_does_good_and_is_gone(Words row) => Try(Using[row]);

    [Fact]
    public void A_bag_in_order_has_like_beside_like_and_keeps_apart_what_is_locked_or_bound()
    {
        Player player = Bring();
        // This same list is read again after the request, so arranging has to change it in place.
        // If the character were given a new list, this one would stay unsorted.
        List<Stack> bag = player.Character.Bag;
        bag.Clear();
        void Put(int item, int count, bool locked = false, bool bound = false) =>
            bag.Add(new Stack { Guid = Store.NextId(), Item = item, Count = count, Locked = locked, Bound = bound });
        Put(Lemonade, 2);
        Put(Apple, 60);
        Put(Sword, 1);
        Put(Apple, 50);
        Put(Apple, 4, locked: true);
        Put(Apple, 3, bound: true);
        player.Records.SendAll();
        Ask(player, MessageId.ArrangePack, new ArrangeItemReq { PackType = PackType.Item });
        // The 60 and 50 free apples make 110, which become a full stack of 99 and one of 11. The
        // locked 4 and the bound 3 stay stacks of their own, and the order of the stacks counts as
        // well.
        Assert.Equal([(Sword, 1), (Apple, 99), (Apple, 11), (Apple, 4), (Apple, 3), (Lemonade, 2)],
            bag.Select(stack => (stack.Item, stack.Count)));
        Assert.True(bag[3].Locked && bag[4].Bound, "What is locked or bound has lost its mark.");
        AssertKnown(player);
    }

    /// <summary>
    /// The first 2 free apples find only a bound stack and begin one of their own; the 3 that
    /// follow join them to make 5.
    /// </summary>
    [Fact]
    public void What_is_free_does_not_join_what_is_bound()
    {
        const int Apple = 301;
        Player buyer = World.Bring(World.SceneOf(Meadow), 20, 40);
        buyer.Character.Bag.Add(new Stack { Item = Apple, Count = 1, Bound = true });
        Assert.True(buyer.Bag.TryPut(Apple, 2), "There is no room.");
        Assert.True(buyer.Bag.TryPut(Apple, 3), "There is no room.");
        Assert.Equal([(1, true), (5, false)], buyer.Character.Bag.Select(stack => (stack.Count, stack.Bound)));
    }

    [Fact]
    public void What_one_plays_with_is_heard_by_all_who_stand_near()
    {
        const int OutOfEarshot = 21;
        Player player = Bring(), near = Bring(player), far = Bring(player);
        far.X += OutOfEarshot;
        Given(Globe, 1)(player);
        Ask(player, Use(Latest, 1));
        AssertTold(player, player.Name);
        AssertTold(near, player.Name);
        Assert.DoesNotContain(((Ear)far.Link).Lines, line => line.Content.Contains(player.Name, StringComparison.Ordinal));
    }

    [Fact]
    public void Nobody_eats_more_than_does_him_good()
    {
        // Most is how many pies add up in one buff: 99 are asked for, but only three are eaten.
        const int Apple = 301, Pie = 304, Most = 3;
        Player hungry = World.Bring(World.SceneOf(Meadow), 20, 40);
        hungry.Character.Level = 50;
        hungry.Character.Bag.Add(new Stack { Guid = 1, Item = Pie, Count = 99 });
        hungry.Character.Bag.Add(new Stack { Guid = 2, Item = Apple, Count = 99 });
        void Eat(int guid)
        {
            // The wait after the last meal is cleared each time, so that nothing is left uneaten
            // merely because it is too soon.
            hungry.Character.ItemsReadyAt = 0;
            Harbour.Requests.Run(hungry.Link, MessageId.UseItem,
                new ItemUseReq { ItemGuid = guid, ItemCount = 99 }.ToByteArray());
        }
        Eat(1);
        Assert.Equal((99 - Most, Most), (hungry.Bag.CountOf(Pie), Assert.Single(hungry.Buffs).Count));
        // One more makes it last; the others would do nothing.
        Eat(1);
        Assert.Equal(99 - Most - 1, hungry.Bag.CountOf(Pie));
        // He lacks one point more than an apple gives. If it gave 60, he would lack 61, so a
        // second apple is needed for the last point. The other call to Eat then finds nothing to
        // heal, and two apples are gone in all.
        hungry.Hp = hungry.Attribute(Attributes.MaxHp) - World.Rules.Item(Apple)!.Hp - 1;
        Eat(2);
        Eat(2);
        Assert.Equal((99 - 2, hungry.Attribute(Attributes.MaxHp)), (hungry.Bag.CountOf(Apple), hungry.Hp));
    }

    [Fact]
    public async Task A_full_bag_loses_nothing()
    {
        await server.PrepareAsync("Packed", character =>
        {
            // The swords alone fill the pack for equipment, as the boats don't count in it. Guids
            // 98 and 99 are free for the boats and the worn sword only while Bag.Size is below 98.
            character["Bag"] = new JsonArray([.. Enumerable.Range(1, Bag.Size)
                .Select(i => new JsonObject { ["Guid"] = i, ["Item"] = Sword, ["Count"] = 1 }),
                new JsonObject { ["Guid"] = 98, ["Item"] = Boat, ["Count"] = 3 }]);
            character["Worn"] = new JsonObject { ["1"] = new JsonObject { ["Guid"] = 99, ["Item"] = Sword, ["Count"] = 1 } };
        });
        using Visitor packed = await Visitor.ComeAsync(server.Address, "Packed");
        Assert.Equal<Why>(Refusal.BagFull, (await packed.Client.UnequipAsync(99, 1)).Code);
        Assert.Equal<Why>(0, (await packed.Client.ArrangeAsync(PackType.Item)).Code);
        await packed.Client.DecomposeAsync([new(1, 1)]);
        // One fewer than Bag.Size also shows that the sword whose removal was refused hasn't
        // slipped into the bag.
        await packed.UntilAsync(world => world.Player.Pack(PackType.Equip).Count == Bag.Size - 1, "the sword is still there");
        Assert.Equal(3, packed.World.Player.CountOf(Boat));
    }

    [Fact]
    public async Task What_was_used_needs_a_moment_and_shows_it()
    {
        await server.PrepareAsync("Hungry", character => character["Hp"] = 1);
        using Visitor hungry = await Visitor.ComeAsync(server.Address, "Hungry");
        await hungry.Client.ClaimMailAsync([(await hungry.Client.MailAsync(1))[0].Id]);
        await hungry.UntilAsync(world => world.Player.CountOf(Apple) == 5, "the apples did not come");
        long guid = hungry.World.Player.Pack(PackType.Item).First(item => item.ItemEntry == Apple).ItemGuid;

        long before = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();
        // Both at once: on a busy machine the first answer may take longer than the moment.
        Assert.Equal<Why>(Refusal.NotYet, await hungry.RefusalAsync(() =>
        {
            // The counts differ so that the rest tells which request was granted: the first alone
            // leaves 3 of 5, the second alone would leave 4, and both would leave 2.
            foreach (int count in (int[])[2, 1])
                hungry.Client.SendGame(MessageId.UseItem, new ItemUseReq { ItemGuid = guid, ItemCount = count });
        }));
        await hungry.UntilAsync(world => world.Player.CountOf(Apple) == 3, "not both were eaten");
        Assert.True(hungry.World.Player.ItemCooldownEnd(Apple, 1) > before, "it shows no wait");
    }

    [Fact]
    public async Task Nothing_is_paid_for_nothing()
    {
        using Visitor poor = await Visitor.ComeAsync(server.Address, "Poor");
        long money = poor.World.Player.Zeze;
        // An empty request is refused like one for things he hasn't got. The money is compared
        // only after a further request has been answered.
        Assert.Equal<Why>(Refusal.NotOwned, (await poor.Client.DecomposeAsync([])).Code);
        Assert.Equal<Why>(0, (await poor.Client.ArrangeAsync(PackType.Item)).Code);
        await poor.UntilAsync(_ => true, "");
        Assert.Equal(money, poor.World.Player.Zeze);
    }

    /// <summary>
    /// The request is built only once the player is known, because Piece has to find the things in
    /// his possession. The pieces become keys of a dictionary, so naming the same one twice in a
    /// call would throw.
    /// </summary>
    private static Wished TakeApart(params (long Which, int Count)[] things) => new(MessageId.DecomposeItem, player =>
        new ItemDecomposeReq
        { DecomposeItem = { things.ToDictionary(thing => Piece(player, thing.Which), thing => thing.Count) } });
}

/// <summary>
/// xUnit runs the classes of one collection one after another, so those that share this one don't
/// move time at the same moment.
/// </summary>
[Collection(Alone.Name)]
public sealed class BagTimeTests : InTime
{
    [Fact]
    public void A_boat_floats_for_a_while_and_sinks()
    {
        Scene meadow = World.SceneOf(Meadow);
        Player player = World.Bring(meadow, 32, 24);
        int before = meadow.Units.Count;
        Assert.Equal<Why>(0, Toys.Play(player, World.Rules.Item(Boat)!.Toy!));
        int AfloatAfter(int time)
        {
            // The steps add up: the boat is there after a quarter of a Minute and gone after one
            // and a quarter. World.Turn lets the world act on the new time before the units are
            // counted.
            Now += time;
            World.Turn();
            return meadow.Units.Count - before;
        }
        Assert.Equal((1, 0), (AfloatAfter(Minute / 4), AfloatAfter(Minute)));
    }
}
