/*
 * Checks which mount carries a player, where he may ride, how a lent mount comes and goes, and
 * that riding is faster than walking. Most cases are rows of a table: a name, what is done to the
 * player beforehand, his wish, and the changes or the refusal that must follow; Try plays such a
 * row. Two tests go through the server with a real client and a prepared or altered character, to
 * see that mounts outlast a new visit. MountTimeTests moves the clock by hand, since its rules
 * depend on the time between wishes.
 */
using System.Text.Json.Nodes;
using Google.Protobuf;
using Proxa;
using static OrrinKRAE.Server.Tests.Situations;
using static OrrinKRAE.Server.Tests.Wishes;

namespace OrrinKRAE.Server.Tests;

/// <summary>What one rides, and what was lent.</summary>
public sealed class MountTests(Harbour harbour, ServerFixture server) : AtHarbour(harbour), IClassFixture<ServerFixture>
{
    private const int Ram = 801, BattleMount = 802, GreatHog = 803;

    /// <summary>
    /// The situations joined by + take effect from left to right. "Lent(GreatHog) + LentFor(-1)"
    /// lends the hog and then lets the time run out, so that the ride falls back to the Ram. An
    /// empty result means that nothing changes and nothing is refused, as for whoever rides
    /// already.
    /// </summary>
    public static readonly Rows<Deal> Riding = new()
    {
        { "a ride", Nothing, Ride, $"riding: {Ram}" },
        { "a ride on what was lent to him", Lent(GreatHog), Ride, $"riding: {GreatHog}" },
        { "a ride on what went home", Lent(GreatHog) + LentFor(-1), Ride, $"riding: {Ram}" },
        { "a ride into battle", Nothing, RideIntoBattle, $"riding: {BattleMount}" },
        { "a ride in the meadow", In(Meadow), Ride, $"riding: {Ram}" },
        { "a ride once more", Rides, Ride, "" },
        { "the end of a ride", Rides, GetOff, "riding: nothing" },
        { "a ride for the fallen", Fallen, Ride, "WhenDead" },
        { "a ride in the cellar", In(Cellar), Ride, "NoRiding" },
        { "a ride into battle in the cellar", In(Cellar), RideIntoBattle, "NoRiding" },
        { "a ride with hot soup", Quest(106, TaskState.Finish), Ride, "OnFoot" },
    };

    /// <summary>
    /// Riding is not allowed in the cellar, so going down ends the ride, but the player is put back
    /// in the saddle when he comes up. He gets the mount that is chosen then, which may be another
    /// than before. If he got off himself with Ride(0), he stays on foot.
    /// </summary>
    public static readonly Rows<Deal> Arriving = new()
    {
        { "a ride down to the cellar", Beside(CellarGate) + Rides, Interact(CellarGate, Portal),
            "riding: nothing, scene: lamplight_cellar" },
        { "a ride up from the cellar", Rides + In(Cellar) + Beside(CellarStairs), Interact(CellarStairs, Portal),
            $"riding: {Ram}, scene: pebble_harbour" },
        { "a ride up from the cellar on another mount", Rides + In(Cellar) + Lent(GreatHog) + Beside(CellarStairs),
            Interact(CellarStairs, Portal), $"riding: {GreatHog}, scene: pebble_harbour" },
        { "a walk up from the cellar", Rides + In(Cellar) + (player => player.Stable.Ride(0)) + Beside(CellarStairs),
            Interact(CellarStairs, Portal), "scene: pebble_harbour" },
        { "a ride after a fall", Rides + Fell, Rise, $"life +60, riding: {Ram}" },
    };

    /// <summary>
    /// Choosing changes the mount under a rider at once. The same refusal, NoMount, meets a mount
    /// that he doesn't have and one that is meant for battle when he asks for System.
    /// </summary>
    public static readonly Rows<Deal> Choosing = new()
    {
        { "a mount that was lent to him", LentFor(2), ChooseMount(GreatHog), $"System mount: {GreatHog}" },
        { "another mount while he rides", Lent(GreatHog) + (player => player.Character.Mounts.Clear()) + Rides,
            ChooseMount(GreatHog), $"System mount: {GreatHog}, riding: {GreatHog}" },
        { "somebody else's mount", Nothing, ChooseMount(GreatHog), "NoMount" },
        { "a mount for the wrong use", Nothing, ChooseMount(BattleMount), "NoMount" },
    };

    /// <summary>
    /// One whistle lends for 24 hours, so two give 48. Time that is still left is kept and added
    /// to: with 10 hours to go, another whistle still brings the full 24. Level 8 is enough and
    /// level 7 is not, and whoever owns the hog for good is refused before a whistle is lost.
    /// </summary>
    public static readonly Rows<Deal> Whistling = new()
    {
        { "two whistles", Skilled(Novice, level: 8, jobLevel: 1) + Given(Whistle, 3) + LentFor(0), Use(Latest, 2),
            "Hog Whistle -2, hours of a mount +48, resting +1" },
        { "a whistle for longer", Skilled(Novice, level: 8, jobLevel: 1) + Given(Whistle, 3) + LentFor(10), Use(Latest, 1),
            "Hog Whistle -1, hours of a mount +24, resting +1" },
        { "a whistle for later", Given(Whistle, 1), Use(Latest), "NeedLevel level 8" },
        { "a whistle a level too early", Skilled(Novice, level: 7, jobLevel: 1) + Given(Whistle, 3), Use(Latest, 1),
            "NeedLevel level 8" },
        { "a whistle for whoever has the hog for good", Skilled(Novice, level: 8, jobLevel: 1) + Given(Whistle, 1)
            + Lent(GreatHog), Use(Latest, 1), "OwnMount" },
    };

    public static readonly Rows<Told> Lines = new()
    {
        { "Your mount is there", Levelled(8) + Given(Whistle, 1), Use(Latest, 1) },
    };

    /// <summary>
    /// The row carries words, which serve as the key to the deal in the table.
    /// </summary>
    [Theory, MemberData(nameof(Riding))]
    public void One_rides_where_one_may_on_what_one_has(Words row) => Try(Riding[row]);

    [Theory, MemberData(nameof(Arriving))]
    public void Whoever_rides_is_in_the_saddle_again_where_he_may_be(Words row) => Try(Arriving[row]);

    [Theory, MemberData(nameof(Choosing))]
    public void One_chooses_among_what_one_has(Words row) => Try(Choosing[row]);

    [Theory, MemberData(nameof(Whistling))]
    public void A_whistle_lends_a_mount_for_a_while(Words row) => Try(Whistling[row]);

    [Theory, MemberData(nameof(Lines))]
    public void He_is_told_what_has_become_of_his_wish(Words row) => Try(Lines[row]);

    [Fact]
    public void A_lent_mount_goes_home_from_whoever_walks()
    {
        Player player = Bring();
        Lent(GreatHog)(player);
        // The mounts are sent while the hog is still lent, so the player knows of it. When the
        // loan is over, Rest must also bring him the news, or what he was told would differ from
        // what is true.
        player.Records.Send(MessageId.SyncMounts);
        LentFor(-1)(player);
        player.Rest();
        AssertKnown(player);
    }

    [Fact]
    public void A_lent_mount_goes_home_from_under_its_rider()
    {
        // LentMounts holds the time at which a loan ends. With long.MaxValue it has not ended, so
        // Rest leaves the rider alone; with 1 it is long over, and the next Rest takes him out of
        // the saddle.
        Player rider = World.Bring(World.SceneOf(Meadow), 20, 40);
        (rider.Stable.Riding, rider.Character.LentMounts[GreatHog]) = (GreatHog, long.MaxValue);
        rider.Rest();
        Assert.Equal(GreatHog, rider.Stable.Riding);
        rider.Character.LentMounts[GreatHog] = 1;
        rider.Rest();
        Assert.Equal(0, rider.Stable.Riding);
    }

    [Fact]
    public async Task A_lent_mount_goes_home_and_another_one_steps_in()
    {
        // The character is written before the visit: level 10 is above the 8 that the whistle
        // needs, and the whistle gets the Guid 1, by which it is used below.
        await server.PrepareAsync("Roy",
            character => (character["Level"], character["Bag"]) = (10, new JsonArray(Piece(1, Whistle))));
        using (Visitor roy = await Visitor.ComeAsync(server.Address, "Roy"))
        {
            // The same choice is refused before the whistle is used and granted after it, so it is
            // the whistle that makes the difference.
            Assert.Equal<Why>(Refusal.NoMount, (await roy.Client.SetMountAsync(GreatHog, KraeRiderType.System)).Code);
            Assert.Equal<Why>(0, (await roy.Client.UseItemAsync(1, 1)).Code);
            Assert.Equal<Why>(0, (await roy.Client.SetMountAsync(GreatHog, KraeRiderType.System)).Code);
            Assert.Equal<Why>(0, (await roy.Client.RideAsync(KraeRiderType.System, true)).Code);
            await roy.UntilAsync(world => world.Self!.Rider == GreatHog
                && world.Player.MountSlot(KraeRiderType.System) == (GreatHog, true), "the hog does not carry him");
        }
        // The end of the loan is moved into the past while Roy is away. On his return the hog must
        // be gone, and Ram takes its place in the slot without his riding it.
        server.Restart("Roy", character => character["LentMounts"]![$"{GreatHog}"] = 1);
        using Visitor later = await Visitor.ComeAsync(server.Address, "Roy");
        Assert.Equal((Ram, false), later.World.Player.MountSlot(KraeRiderType.System));
    }

    [Fact]
    public async Task One_arrives_in_the_saddle_where_riding_is_allowed()
    {
        // Makes a new object at each call, because a JsonNode can have just one parent and could
        // not be put under both quests.
        JsonObject Running() => new() { ["Status"] = (int)TaskState.Running, ["Done"] = new JsonArray(0) };
        await server.PrepareAsync("Rory",
            character => character["Quests"] = new JsonObject { ["3"] = Running(), ["7"] = Running() });

        using Visitor rory = await Visitor.ComeAsync(server.Address, "Rory");
        Assert.Equal<Why>(0, (await rory.Client.RideAsync(KraeRiderType.System, true)).Code);
        // Following quest 3 leads to the meadow, where he arrives riding. Quest 7 then leads to
        // the cellar, where he has to arrive on foot.
        await rory.FollowAsync(3);
        Assert.Equal((Meadow, Ram), (rory.World.SceneEntry, rory.World.Self!.Rider));
        await rory.FollowAsync(7);
        Assert.Equal((Cellar, 0), (rory.World.SceneEntry, rory.World.Self!.Rider));
    }

    private static JsonObject Piece(int guid, int item, bool locked = false) =>
        new() { ["Guid"] = guid, ["Item"] = item, ["Count"] = 1, ["Locked"] = locked };

    /// <summary>
    /// Puts him in the saddle without a wish, so no rule about place or time can refuse it.
    /// </summary>
    private static Action<Player> Rides => player => player.Stable.Riding = Ram;

    /// <summary>
    /// Fallen, but with the time for getting up already come, so that Rise is granted without
    /// waiting.
    /// </summary>
    private static Action<Player> Fell => player =>
    {
        player.Hp = 0;
        player.Die();
        player.Character.ReviveAt = World.Now;
    };

    private static Wished RideIntoBattle => new(MessageId.Ride, new PlayerRiderMountReq { Tp = eRiderType.OnBattle });

    private static Wished GetOff => new(MessageId.Ride, new PlayerRiderMountReq { Tp = eRiderType.OffSystem });

    private static Wished ChooseMount(int mount) =>
        new(MessageId.SetMount, new PlayerMountsSetCfgReq { Tp = KraeRiderType.System, MountId = mount });
}

/// <summary>
/// These tests add to Now themselves. Between two additions the clock stands still, so "at once"
/// means at the very same time.
/// </summary>
[Collection(Alone.Name)]
public sealed class MountTimeTests : InTime
{
    /// <summary>All who stand there see it, and have work with it.</summary>
    [Fact]
    public void Nobody_shows_himself_on_a_mount_again_and_again()
    {
        const int Moment = 251;
        Player player = World.Bring(World.SceneOf(Town), 41, 46);
        // Tells whether he is in the saddle after the wish, which is not the same as whether the
        // wish was granted.
        bool Rides(eRiderType wish)
        {
            Harbour.Requests.Run(player.Link, MessageId.Ride, new PlayerRiderMountReq { Tp = wish }.ToByteArray());
            return player.Stable.Riding != 0;
        }
        for (int i = 0; i < 2; i++)
        {
            // Getting off works at once, getting on again does not. The second round begins 251
            // later and must succeed, so the wait is not longer than that.
            Assert.True(Rides(eRiderType.OnSystem), "He may not get on after a while.");
            Assert.False(Rides(eRiderType.OffSystem), "He may not get off at once.");
            Assert.False(Rides(eRiderType.OnSystem), "He gets on again at once.");
            Now += Moment;
        }
    }
    [Fact]
    public void A_mount_carries_one_farther_than_legs()
    {
        // Counts the steps of one metre that are believed while the clock stands still. How far he
        // may go was gathered in the minute before.
        int Steps(eRiderType wish)
        {
            Player player = World.Bring(World.SceneOf(Town), 46, 16);
            Harbour.Requests.Run(player.Link, MessageId.Ride, new PlayerRiderMountReq { Tp = wish }.ToByteArray());
            Now += Minute;
            // The loop counts the refused step as well, and starting at -1 makes up for it. If the
            // first step to 17 is refused, the result is 0; if two are believed and the third is
            // not, it is 2. A refused step shows in that player.Z stays behind z.
            int steps = -1;
            // To and fro, until he is believed no more.
            for (float z = player.Z; player.Z == z; steps++)
            {
                z = steps % 2 == 0 ? 16 : 17;
                Harbour.Requests.Run(player.Link, MessageId.Walk,
                    new WalkReq { Pos = new Vec3 { X = player.X, Z = z }, SpeedRate = 1 }.ToByteArray());
            }
            return steps;
        }
        int rides = Steps(eRiderType.OnSystem), walks = Steps(eRiderType.OffSystem);
        Assert.True(rides > walks * 1.2, $"He rides {rides} metres while he walks {walks}.");
    }
}
