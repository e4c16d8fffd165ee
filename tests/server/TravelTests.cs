/*
 * Checks the ways of changing place: following a quest, balloons, gates and a postcard. Most cases
 * are rows in the tables below, each with a name, a situation, a wish and what comes of it; a
 * theory is handed the name, finds the row by it and gives it to Try. Other tests speak to the
 * harbour's world directly, or to a running server as a visitor. TravelTimeTests moves the clock
 * itself, and therefore stands apart.
 */
using Google.Protobuf;
using Proxa;
using static OrrinKRAE.Server.Tests.Situations;
using static OrrinKRAE.Server.Tests.Wishes;

namespace OrrinKRAE.Server.Tests;

/// <summary>How one gets from here to there.</summary>
public sealed class TravelTests(Harbour harbour, ServerFixture server) : AtHarbour(harbour), IClassFixture<ServerFixture>
{
    private const int HogCard = 601;

    /// <summary>
    /// A row that ends in "scene:" expects the journey; the others name the reason for a refusal.
    /// Situations joined by + are delegates and run from left to right on the same player, so in
    /// the third row he is in the meadow before he gets the quest.
    /// </summary>
    public static readonly Rows<Deal> Following = new()
    {
        { "the way to a quest", Quest(101, TaskState.Running), GoTo(101), "scene: clover_meadow" },
        { "the way to a card", Quest(115, TaskState.Running), GoTo(115), "scene: clover_meadow" },
        { "the way back to who waits", In(Meadow) + Quest(101, TaskState.Finish), GoTo(101), "scene: pebble_harbour" },
        { "the way to a favour that he hasn't taken", Quest(101, TaskState.CanAccept), GoTo(101), "NotHere" },
        { "the way for the fallen", Quest(101, TaskState.Running) + Fallen, GoTo(101), "NotHere" },
        { "a short way for hot soup", Quest(106, TaskState.Finish), GoTo(106), "OnFoot" },
    };

    /// <summary>
    /// The third and fourth rows begin at the same spot and differ in who is asked: Vezoz has a
    /// balloon but is too far away, Fennel is near but has none.
    /// </summary>
    public static readonly Rows<Deal> Flying = new()
    {
        { "a flight", Beside(Vezoz), Interact(Vezoz, Balloon, to: Meadow), "scene: clover_meadow" },
        { "a flight for the fallen", Beside(Vezoz) + Fallen, Interact(Vezoz, Balloon, to: Meadow), "WhenDead" },
        { "a flight from afar", Beside(Fennel), Interact(Vezoz, Balloon, to: Meadow), "TooFar" },
        { "a flight without a balloon", Beside(Fennel), Interact(Fennel, Balloon, to: Meadow), "NotHere" },
        { "a flight with hot soup", Quest(106, TaskState.Finish) + Beside(Vezoz), Interact(Vezoz, Balloon, to: Wood), "OnFoot" },
    };

    public static readonly Rows<Deal> Gates = new()
    {
        { "the way to the meadow", Beside(MeadowGate), Interact(MeadowGate, Portal), "scene: clover_meadow" },
        { "the way to the meadow from afar", Beside(Vezoz), Interact(MeadowGate, Portal), "TooFar" },
    };

    /// <summary>
    /// Both rows follow the same quest. In the second he already holds the cards 601 to 607, so the
    /// line names the next one that he lacks and another place to get it.
    /// </summary>
    public static readonly Rows<Told> Lines = new()
    {
        { "Moss Hog Card: look for it here, or on the exchange", Quest(115, TaskState.Running), GoTo(115) },
        { "Paper Crane Card: look for it here, or at the auctions", Quest(115, TaskState.Running)
            + (player => Enumerable.Range(HogCard, 7).ToList().ForEach(card => player.Bag.TryPut(card, 1))), GoTo(115) },
    };

    [Theory, MemberData(nameof(Following))]
    public void One_is_brought_to_where_a_quest_goes_on(Words row) => Try(Following[row]);

    [Theory, MemberData(nameof(Flying))]
    public void A_balloon_flies_whoever_stands_beside_it(Words row) => Try(Flying[row]);

    [Theory, MemberData(nameof(Gates))]
    public void A_gate_leads_on_whoever_stands_in_it(Words row) => Try(Gates[row]);

    [Theory, MemberData(nameof(Lines))]
    public void He_is_told_what_has_become_of_his_wish(Words row) => Try(Lines[row]);

    [Fact]
    public void Whoever_goes_through_a_gate_stands_before_the_one_that_leads_back()
    {
        foreach (SceneRule from in Rules.Scenes)
        {
            foreach (PortalRule gate in from.Portals)
            {
                Player player = World.Bring(World.SceneOf(from.Entry), gate.X, gate.Z);
                Person arch = player.Scene.Units.Values.OfType<Person>().Single(person => person.Portal == gate);
                Ask(player, MessageId.NpcInteraction, new NpcInteractionReq { NpcUid = arch.Id, InteractionId = Portal });
                // This is looked up after the request, when player.Scene is already the far side.
                // A gate without a counterpart there fails the test, as back would be null.
                PortalRule back = player.Scene.Rule.Portals.Find(back => back.Scene == from.Entry)!;
                Assert.Equal(gate.Scene, player.Scene.Rule.Entry);
                // At least 2 away, so that he doesn't stand in the gate back, and at most 6, so
                // that he is still before it.
                Assert.InRange(player.DistanceTo(back.X, back.Z), 2, 6);
            }
        }
    }

    [Fact]
    public void A_postcard_brings_one_home()
    {
        const int Postcard = 306;
        Player traveller = Bring();
        (In(Meadow) + Given(Postcard, 1))(traveller);
        Ask(traveller, Use(Latest, 1));
        AssertComes(() => traveller.Scene.Rule.Entry == Harbourside, "He is still in the meadow.");
        Assert.Equal(0, traveller.Bag.CountOf(Postcard));
    }

    [Fact]
    public void Whoever_is_on_his_way_to_another_place_can_do_nothing_yet_and_is_told_so()
    {
        Player player = Bring();
        SceneRule meadow = Rules.Scene(Meadow);
        // Travel only sends him off. Nobody reports his arrival, so he is still between the two
        // places when he asks for a party.
        World.Travel(player, meadow.Entry, meadow.Start[0], meadow.Start[1]);
        ((Ear)player.Link).Told.Clear();
        // What he was told on the way is thrown out, so that Single finds the one answer to this
        // request.
        Ask(player, CreateParty);
        Assert.Equal((false, "NotHere"), (player.Party is not null, WhyNot(player, MessageId.CreateParty).Single()));
    }

    [Fact]
    public async Task Whoever_stops_in_a_gate_goes_through()
    {
        const int Meadow = 102;
        await server.PrepareAsync("Gail", gail => (gail["X"], gail["Z"]) = (86, 48));
        using Visitor gail = await Visitor.ComeAsync(server.Address, "Gail");
        // Four metres, ending in the gate with a stop. She asks for no passage; the server must
        // send her on by itself.
        gail.Client.Walk(90, gail.World.Self!.Y, 48, 90, stop: true);
        await gail.UntilAsync(world => world.SceneEntry == Meadow, "she stands in the gate");
    }

    [Fact]
    public async Task Only_who_has_a_balloon_lets_fly()
    {
        const int Captain = 2001, Pilot = 2009, Fly = 9;
        await server.PrepareAsync("Airy", character => (character["Scene"], character["X"], character["Z"]) = (101, 46, 30));
        // The block ends this visit before her record is changed again. Her scene stays 101, as
        // the flight was refused; only the spot is moved, from the captain to the pilot.
        using (Visitor airy = await Visitor.ComeAsync(server.Address, "Airy"))
            Assert.Equal<Why>(Refusal.NotHere,
                (await airy.Client.InteractAsync(airy.Nearest(WorldEntity.Npc, Captain).Uid, Fly, 0, 0, 0, 102)).Code);
        await server.PrepareAsync("Airy", character => (character["X"], character["Z"]) = (60, 37));
        using Visitor again = await Visitor.ComeAsync(server.Address, "Airy");
        Assert.Equal<Why>(0,
            (await again.Client.InteractAsync(again.Nearest(WorldEntity.Npc, Pilot).Uid, Fly, 0, 0, 0, 102)).Code);
    }

    [Fact]
    public async Task A_scene_is_only_entered_by_who_was_sent_there()
    {
        using Visitor restless = await Visitor.ComeAsync(server.Address, "Restless");
        await Assert.ThrowsAsync<InvalidOperationException>(() => restless.Client.LoadSceneAsync(restless.Client.Scene!));
    }
}

/// <summary>
/// Checks that the passage through a gate is decided when time has passed, by where the player
/// stopped last. It moves the clock, and so runs in the same collection as the other tests that do.
/// </summary>
[Collection(Alone.Name)]
public sealed class TravelTimeTests : InTime
{
    [Theory]
    [InlineData(false, 102)]
    [InlineData(true, Town)]
    public void Whoever_stops_in_a_gate_goes_through_unless_he_walks_on(bool walksOn, long arrives)
    {
        PortalRule gate = World.Rules.Scene(Town).Portals.Find(gate => gate.Scene == 102)!;
        Player player = World.Bring(World.SceneOf(Town), gate.X, gate.Z);
        void Stop() => Harbour.Requests.Run(player.Link, MessageId.Walk,
            new WalkReq { Pos = new Vec3 { X = player.X, Z = player.Z }, BStop = true }.ToByteArray());
        Stop();
        if (walksOn)
        {
            (player.X, player.Z) = (41, 46);
            // This second stop, away from the gate, replaces the first, so the turn a minute later
            // leaves him in the town.
            Stop();
        }
        Now += Minute;
        World.Turn();
        Assert.Equal(arrives, player.Scene.Rule.Entry);
    }
}
