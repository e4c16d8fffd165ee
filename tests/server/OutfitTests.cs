/*
 * Tests what becomes of equipment when it is put on, taken off or refined. Most cases are rows of
 * static tables, each with a situation and a wish, which the theories look up by the row's words
 * and hand to Try. Two further tests prepare a character on a running server, let a Visitor come
 * as that character, and check both the answer codes and the world as the client holds it.
 * OutfitTimeTests sends its requests straight to the world and moves the clock Now by hand.
 */
using System.Text.Json.Nodes;
using Google.Protobuf;
using Proxa;
using static OrrinKRAE.Server.Tests.Situations;
using static OrrinKRAE.Server.Tests.Wishes;

namespace OrrinKRAE.Server.Tests;

/// <summary>What one wears, and how a weapon gets better.</summary>
public sealed class OutfitTests(Harbour harbour, ServerFixture server) : AtHarbour(harbour), IClassFixture<ServerFixture>
{
    private const int Staff = 412, WaveShield = 422;

    /// <summary>
    /// An outcome names changes in the bag and, after "worn", changes on the body; a refusal is its
    /// reason alone. The entries of an outcome stand in ordinal order, capitals before small
    /// letters. A swap works out of a full bag because one piece leaves it as another comes in,
    /// while merely taking off needs a free place and ends in BagFull.
    /// </summary>
    public static readonly Rows<Deal> Wearing = new()
    {
        { "another weapon", Nothing, PutOn(Weapon),
            "Driftwood Sword -1, Lamp Pole +1, worn Driftwood Sword +1, worn Lamp Pole -1" },
        { "another weapon out of a full bag", FullBag, PutOn(Weapon),
            "Driftwood Sword -1, Lamp Pole +1, worn Driftwood Sword +1, worn Lamp Pole -1" },
        { "a blade for later", Nothing, PutOn(Heavy), "NeedLevel level 5" },
        { "a blade in time", Skilled(Novice, level: 5, jobLevel: 1), PutOn(Heavy),
            "Harbour Blade -1, Lamp Pole +1, worn Harbour Blade +1, worn Lamp Pole -1" },
        { "a pole for both hands", Given(Shield, 1) + Wear + Given(Pole, 1), PutOn(Latest), "Pot Lid +1, worn Pot Lid -1" },
        { "a shield instead of a pole", Given(Shield, 1), PutOn(Latest),
            "Lamp Pole +1, Pot Lid -1, worn Lamp Pole -1, worn Pot Lid +1" },
        { "glasses beside a hat", Dressed(ItemRule.LeftGrid, Hat) + Given(Glasses, 1), PutOn(Latest),
            "Reading Glasses -1, worn Reading Glasses +1" },
        { "a lesser hat instead of a hat", Dressed(ItemRule.LeftGrid, Glasses) + Dressed(ItemRule.RightGrid, Cap) + Given(Hat, 1),
            PutOn(Latest), "Moss Cap +1, Straw Hat -1, worn Moss Cap -1, worn Straw Hat +1" },
        { "a third small thing", Dressed(ItemRule.LeftGrid, Glasses) + Dressed(ItemRule.RightGrid, Hat) + Given(Charm, 1)
            + Levelled(6), PutOn(Latest), "Shell Charm -1, Straw Hat +1, worn Shell Charm +1, worn Straw Hat -1" },
        { "empty hands", Dressed(ItemRule.LeftGrid, Hat), TakeOff(InHand), "Lamp Pole +1, worn Lamp Pole -1" },
        { "empty hands and a full bag", FullBag, TakeOff(InHand), "BagFull" },
    };

    /// <summary>
    /// A step from +n costs n + 1 stones: +0 takes 1, +2 takes 3, +9 takes 10, and +3 with 3 stones
    /// is refused because it needs 4. Two kinds can pay together: at +1 the cost of 2 is met by one
    /// Harbour Stone and one Grumbling Splinter, although three splinters are there. At +10 even 30
    /// stones are refused.
    /// </summary>
    public static readonly Rows<Deal> Refining = new()
    {
        { "a better weapon", Given(Stone, 3), Use(Latest), "Harbour Stone -1, refined +1" },
        { "a step for as many stones as there are", Given(Stone, 3) + Refined(2), Use(Latest, 1),
            "Harbour Stone -3, refined +1" },
        { "the best step of a weapon", Given(Stone, 11) + Refined(9), Use(Latest, 1), "Harbour Stone -10, refined +1" },
        { "a step for the stones that he has chosen", Given(Splinter, 3) + Given(Stone, 1) + Refined(1), Use(Latest, 1),
            "Grumbling Splinter -1, Harbour Stone -1, refined +1" },
        { "a much better weapon", Given(Stone, 3) + Refined(3), Use(Latest), "MoreStones 4 stones" },
        { "no weapon at all", Given(Stone, 3) + (player => player.Character.Worn.Clear()), Use(Latest), "EmptyHand" },
        { "the best weapon", Given(Stone, 30) + Refined(10), Use(Latest), "BestAlready" },
    };

    /// <summary>
    /// These rows carry no list of changes. The last one starts at +2 and pays 3 stones, so its
    /// text names the step that was reached, +3, and not the gain of 1.
    /// </summary>
    public static readonly Rows<Told> Lines = new()
    {
        { "You put Lamp Pole into your bag", Nothing, PutOn(Weapon) },
        { "You got and put on: Straw Hat.", Letter("a", (Hat, 1)), Claim("a") },
        { "You got Harbour Blade. To wear: from level 5 on.", Letter("a", (Blade, 1)), Claim("a") },
        { "Lamp Pole +3", Given(Stone, 3) + Refined(2), Use(Latest, 1) },
    };

    /// <summary>
    /// MemberData hands over the words of a row and not its deal, so the words must tell the rows
    /// of one table apart.
    /// </summary>
    [Theory, MemberData(nameof(Wearing))]
    public void One_wears_what_one_puts_on_and_what_gives_way_is_in_the_bag(Words row) => Try(Wearing[row]);

    [Theory, MemberData(nameof(Refining))]
    public void A_step_takes_the_stones_that_it_costs(Words row) => Try(Refining[row]);

    [Theory, MemberData(nameof(Lines))]
    public void He_is_told_what_has_become_of_his_wish(Words row) => Try(Lines[row]);

    [Fact]
    public void Each_step_makes_a_weapon_stronger() => Assert.Equal("Magic +3", Gained(Refined(5)));

    /// <summary>His reward brings him the level for it.</summary>
    [Fact]
    public void Whoever_has_grown_puts_on_what_he_was_too_small_for() => Try(new Deal(
        Beside(Pim) + Given(Moss, 7) + Quest(101, TaskState.Finish) + Dressed(1, Sword) + Given(WaveShield, 1)
            + (player => (player.Character.Level, player.Character.Experience) = (7, Rules.Experience[6] - 1)),
        HandIn(101),
        "Harbour Shield -1, Moss Tuft -6, Paper Boat +1, Zeze +80, experience -877, job level +2, level +1, life +154, "
            + "practice +4, quest 101: Delivery, skill points +2, spirit +56, worn Harbour Shield +1"));

    [Fact]
    public async Task Small_things_are_worn_on_both_sides_but_no_two_hats_and_no_shield_beside_a_staff()
    {
        const int StrawHat = 431, MossCap = 432;
        // The first number is the guid by which EquipAsync names the piece below, the second is
        // the item: EquipAsync(3, 6) means the straw hat.
        JsonArray bag = [Piece(1, 471), Piece(2, 481), Piece(3, StrawHat), Piece(4, Staff), Piece(5, Shield),
            Piece(6, MossCap)];
        await server.PrepareAsync("Max", character => (character["Level"], character["Bag"]) = (10, bag));
        using Visitor max = await Visitor.ComeAsync(server.Address, "Max");
        // Read before anything is put on, because the +6 below is the difference that both small
        // pieces make together.
        long accuracy = max.World.Player.Stat(Attributes.Accuracy);
        Assert.Equal<(Why, Why)>((0, 0), ((await max.Client.EquipAsync(1, 6)).Code, (await max.Client.EquipAsync(2, 6)).Code));
        await max.UntilAsync(world => world.Player.Worn.Count == 2 && world.Player.Stat(Attributes.Accuracy) == accuracy + 6,
            "one of them fell off");
        const int Face = 2, Glasses = 741;
        await max.UntilAsync(world => world.Self!.Appearances.GetValueOrDefault(Face) == Glasses, "nobody sees his glasses");
        // Two small things are worn by now, yet both wishes get 0: what is worn gives way. The cap
        // comes last, so the straw hat must be the one that is back in the bag.
        Assert.Equal<(Why, Why)>((0, 0), ((await max.Client.EquipAsync(3, 6)).Code, (await max.Client.EquipAsync(6, 6)).Code));
        await max.UntilAsync(world => world.Player.Worn.Values.Any(worn => worn.ItemEntry == MossCap)
            && world.Player.CountOf(StrawHat) == 1, "he wears two hats");
        // The shield drives out the staff that was put on just before. Staff 1 and shield 0 in the
        // bag cannot be true too early, since the shield still lies there until it is worn.
        Assert.Equal<(Why, Why)>((0, 0), ((await max.Client.EquipAsync(4, 1)).Code, (await max.Client.EquipAsync(5, 2)).Code));
        await max.UntilAsync(world => world.Player.CountOf(Staff) == 1 && world.Player.CountOf(Shield) == 0,
            "he holds a staff with both hands, and a shield");
    }

    [Fact]
    public async Task Stones_refine_the_weapon_in_hand_and_each_step_takes_one_more()
    {
        const int Stone = 212, Hand = 1;
        // Piece makes a stack of one, so the count is overwritten. Five stones pay for steps of 1
        // and 2 and leave 2, too few for the third step, which costs 3.
        JsonObject stones = Piece(1, Stone);
        stones["Count"] = 5;
        await server.PrepareAsync("Kit",
            character => (character["Level"], character["Bag"]) = (10, new JsonArray(stones, Piece(2, 402))));
        using Visitor kit = await Visitor.ComeAsync(server.Address, "Kit");
        // This refusal must cost nothing, or the final count of 2 stones would not come out.
        Assert.Equal<Why>(Refusal.EmptyHand, (await kit.Client.UseItemAsync(1, 1)).Code);
        Assert.Equal<Why>(0, (await kit.Client.EquipAsync(2, Hand)).Code);
        await kit.UntilAsync(world => world.Player.Worn.Count == 1, "she holds nothing");
        // Taken once the blade is known to be worn, so that the +3 at the end comes from the two
        // steps and not from the blade itself.
        long attack = kit.World.Player.Stat(Attributes.Attack);
        Assert.Equal<(Why, Why)>((0, 0),
            ((await kit.Client.UseItemAsync(1, 1)).Code, (await kit.Client.UseItemAsync(1, 1)).Code));
        Assert.Equal<Why>(Refusal.MoreStones, (await kit.Client.UseItemAsync(1, 1)).Code);
        await kit.UntilAsync(world => world.Player.RefineOf(Hand) == 2 && world.Player.CountOf(Stone) == 2
            && world.Player.Stat(Attributes.Attack) == attack + 3, "her blade is as it was");
    }

    /// <summary>
    /// A JsonNode can have just one parent, so a new object is made for each call.
    /// </summary>
    private static JsonObject Piece(int guid, int item) => new() { ["Guid"] = guid, ["Item"] = item, ["Count"] = 1 };

    private static Wished TakeOff(long which) => new(MessageId.EquipItem,
        new EquipItemOprReq { Opr = EquipItemOprType.EquipOprTypeUnEquip, ItemGUID = which });
}

[Collection(Alone.Name)]
public sealed class OutfitTimeTests : InTime
{
    /// <summary>All who stand there see it, and have work with it.</summary>
    [Fact]
    public void Nobody_shows_himself_in_a_coat_again_and_again()
    {
        const int Coat = 441, Moment = 251;
        Player player = World.Bring(World.SceneOf(Town), 41, 46);
        player.Character.Bag.Add(new Stack { Guid = 1, Item = Coat, Count = 1 });
        // Reads the result from the character and not from the reply. The coat is named by guid 1
        // in both rounds, so it has to keep that guid on its way through Worn and back.
        bool Wears(EquipItemOprType wish)
        {
            Harbour.Requests.Run(player.Link, MessageId.EquipItem,
                new EquipItemOprReq { ItemGUID = 1, Opr = wish }.ToByteArray());
            return player.Character.Worn.Count > 0;
        }
        for (int i = 0; i < 2; i++)
        {
            Assert.True(Wears(EquipItemOprType.EquipOprTypeEquip), "He may not put it on after a while.");
            Assert.False(Wears(EquipItemOprType.EquipOprTypeUnEquip), "He may not take it off at once.");
            Assert.False(Wears(EquipItemOprType.EquipOprTypeEquip), "He puts it on again at once.");
            // No time passes unless it is added here. Without this step the second round would
            // begin with the refusal that ended the first.
            Now += Moment;
        }
    }
}
