/*
 * Checks what the client sends, shows and keeps when the player changes place, against a scripted
 * server. The rows of Departing drive the dialogue by taps and compare the messages or the text
 * that follow. Other tests push SwitchScene or Movement, run frames until the client has caught
 * up, and then look at its state or at what the server heard. They share one ScriptedWorld through
 * the fixture, so a test clears what others left unheard, and the long journey makes a world of
 * its own. Where a state in between matters, Server.Speaks is reset to hold the server back and
 * set again afterwards.
 */
using System.Numerics;
using Google.Protobuf;
using OrrinKRAE.Server.Tests;
using Proxa;
using Sarvo.IM;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>From Pebble Harbour by the gate, or in Vezoz' balloon.</summary>
public sealed class TravelTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    /// <summary>
    /// Meadow and Wood are scenes, while TentQuest is a key of the task list. Wood and TentQuest
    /// are both 103 without belonging together, so a change of one must leave the other alone.
    /// </summary>
    private const int Vezoz = 2009, Gate = 4001, ManInTheTent = 2013, Meadow = 102, Wood = 103, TentQuest = 103;

    /// <summary>
    /// The steps of a row run in the order they are written. In the row with IsElsewhere the menu
    /// with Clover Meadow is read before that step, and the same tap that otherwise asks for a
    /// teleport then reads "already here". So the place is judged at the tap and not when the menu
    /// was drawn.
    /// </summary>
    public static readonly Rows<Row> Departing = new()
    {
        At(Meeting(Vezoz)).Tap("Clover Meadow").Says(MessageId.NpcInteraction, Asked(Interaction.Teleport, to: Meadow)),
        At(Meeting(Vezoz)).Tap("Clover Meadow").Closes(),
        At(Meeting(Vezoz), Hunting).Tap("Clover Meadow")
            .Says(MessageId.NpcInteraction, new NpcInteractionReq(Asked(Interaction.Teleport, to: Meadow)) { Pos = new Vec3() }),
        // Whoever thinks better of it is heard, though the first answer isn't there yet.
        At(Meeting(Vezoz)).Then(NobodyAnswers).Tap("Clover Meadow", "Whisper Wood").Then(AllIsAnswered)
            .Says(new Wish(MessageId.NpcInteraction, Asked(Interaction.Teleport, to: Meadow)),
                new Wish(MessageId.NpcInteraction, Asked(Interaction.Teleport, to: Wood))),
        At(Meeting(Vezoz)).Tap("Pebble Harbour").SaysNothing(),
        At(Meeting(Vezoz)).Tap("Pebble Harbour").Reads("already here"),
        At(Meeting(Vezoz)).Reads("Clover Meadow").Then(IsElsewhere).Tap("Clover Meadow").Reads("already here"),
        At(Meeting(Gate), Hunting).Says(MessageId.NpcInteraction, Beside(8)),
        Plainly(Meeting(Vezoz)).Tap("Teleport", "Clover Meadow")
            .Says(MessageId.NpcInteraction, Asked(Interaction.Teleport, to: Meadow)),
        Plainly(Meeting(Vezoz)).Tap("Teleport")
            .Reads("| Vezoz Teleport | Close | Pebble Harbour\n(here) | Clover Meadow | Whisper Wood |"),
    };

    /// <summary>
    /// xUnit hands over the words of a row and not the row itself, which is looked up in Departing
    /// by them.
    /// </summary>
    [Theory, MemberData(nameof(Departing))]
    public Task One_sets_out(Words row) => Departing[row].TryAsync(world);

    /// <summary>
    /// The turns build on each other. The meadow is entered with SceneID 102001, and the nearby
    /// channel that "Soup!" goes to is 4_ followed by that number, so the journey has to come
    /// before the chat.
    /// </summary>
    [Fact]
    public async Task Whoever_has_arrived_walks_and_speaks_to_those_who_are_there()
    {
        // Whoever is tried next is where she was.
        var own = new ScriptedWorld();
        // xUnit prepares and disposes of the fixture alone, so a world made here needs both calls
        // by hand.
        await own.InitializeAsync();
        Player.StandAt(own.Server, 50, -3.1f, 48);
        await At(Main, Hunting).Then(TravelsToTheMeadow, WalksAhead, IsHeardByItsPeopleAndHerGuild)
            .Tap("ChatBox", "Nearby", "Chat_TInputField").Write("Soup!").Tap("Send")
            .Says(MessageId.ChatSend,
                new SendTextChatMessageRequest { ReceiveId = "4_102001", ChatType = 2, Content = "Soup!" })
            .Tap("Close_Btn").Then(TheManInTheTentWaits).Tap("[Favour]  The Man in the Tent", "Skip", "Sit well.")
            .Says(new Wish(MessageId.FinishDialogue, new ClientNpcInteractReq { DialogID = 3103, Areapointid = 10260 }),
                new Wish(MessageId.DeliverTask, HandedIn(TentQuest, to: ManInTheTent)))
            .TryAsync(own);
        await own.DisposeAsync();
    }

    [Fact]
    public async Task Whatever_fails_on_the_way_the_player_arrives()
    {
        GameDataStore data = await Desk.ForeignAsync("{}");
        using var desk = new Desk();
        // Nothing plays the music of the next place.
        using Visit visit = desk.Begin(world, data, mute: true);
        // The first switch counts as the entry, so it takes a second one to make a journey.
        for (int i = 0; i < 2; i++)
            visit.Game.World.Push(MessageId.SwitchScene, new SwitchSceneLineResp { SceneEntry = 102 });
        // Else he may arrive before anybody looks.
        world.Server.Speaks.Reset();
        visit.Tick(default);
        // The destination is kept in a local and compared after the server may speak again. If the
        // comparison failed before that, the shared world would stay silent for the tests that
        // follow.
        long destination = visit.Destination;
        world.Server.Speaks.Set();
        Assert.Equal(102, destination);
        // Destination is 102 on the way and 0 once he is there, so going back to 0 is the arrival,
        // though the music can't play.
        desk.Until(() => visit.Destination == 0);
    }

    [Fact]
    public async Task Nothing_of_the_last_place_goes_along_not_even_into_one_without_a_map()
    {
        // This local number hides the Hog that comes in through the static usings and that the
        // last theory uses.
        const int Hog = 7;
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        using Visit visit = desk.Begin(world, data);
        UiContext game = visit.Game;
        // The first switch is that of the entry itself.
        for (int i = 0; i < 2; i++)
            game.World.Push(MessageId.SwitchScene, new SwitchSceneLineResp { SceneEntry = 101 });
        game.World.Entities[Hog] = new WorldEntity { Uid = Hog, Kind = WorldEntity.Monster, TemplateId = 3001, X = 2 };
        // From here on the desk's frames drive the visit, so Until and Frame move the game on
        // without further calls to Tick.
        desk.Host.Tick = () => visit.Tick(default);
        bool Shown(string name) => desk.Host.Scene.Root.FindNamed(name) is not null;
        // Unit, walking ground and map grid must have been there once. Otherwise their absence at
        // the end would prove nothing.
        desk.Until(() => Shown($"unit {Hog}") && game.Player.Nav is not null && game.View.Map.Grid is not null);
        game.World.Notices.Enqueue(new DamageNotice { SourceId = 1001, TargetId = Hog, Amount = 12 });
        desk.Frame();
        Assert.True(Shown("damage"));
        game.World.Push(MessageId.SwitchScene, new SwitchSceneLineResp { SceneEntry = 999 });
        // The log line marks the moment when the search for a map has failed. Looking earlier
        // might find the new place merely unfinished.
        desk.Until(() => desk.Read.Contains("No map data for scene 999.", StringComparison.Ordinal));
        Assert.Equal((false, false, null, null),
            (Shown($"unit {Hog}"), Shown("damage"), game.Player.Nav, game.View.Map.Grid));
    }

    [Fact]
    public async Task What_comes_before_the_players_own_figure_is_about_him_all_the_same()
    {
        GameDataStore data = await Desk.ForeignAsync("{}");
        using var server = new ScriptedServer();
        using var client = new GameClient(server.Address, ScriptedServer.Pem);
        await client.LoginAsync("ann", "secret");
        await client.EnterGateAsync();
        using var desk = new Desk();
        using var visit = new Visit(desk.Game(client, new WorldState(() => desk.Host.Clock.Real), data));
        // What he said last time, and a skill that he used then.
        var line = new TextChatMessage { SenderId = "1001", ReceiveId = "8", Content = "hi" };
        byte[] said = new NotifyNewTextChatMessage { Msg = line }.ToByteArray();
        // The chat line's protobuf bytes follow eight leading bytes, unlike the cooldown below,
        // which is sent as plain protobuf.
        server.Push(MessageId.ChatLine, [4, 0, 0, 0, 0, 0, 0, 0, .. said]);
        var rests = new SkillCdNotify { Uuid = 1001, Infos = { new SkillCdInfo { SkillId = 5, CdEndTimestampMs = 60_000 } } };
        server.Push(MessageId.SkillCooldown, rests.ToByteArray());
        // Both messages were pushed before this call, so they are on their way before the client
        // has a figure to tie them to.
        Task entering = visit.EnterAsync(1001);
        desk.Until(() => entering.IsCompleted);
        visit.Tick(default);
        // He enters as 1001, which is the sender of the line and the owner of the cooldown. The
        // whisper is therefore filed under the other one, 8, and marked as his own by true, and
        // skill 5 is among his cooldowns.
        Assert.Equal([new Whisper(8, true, "hi")], visit.Game.World.Social.Whispers);
        Assert.Equal([5L], visit.Game.Me.SkillCooldowns.Keys);
    }

    [Fact]
    public void A_place_that_is_refused_ends_no_session()
    {
        using var server = new ScriptedServer();
        using var player = new Player(server.Address);
        player.Enter();
        // Refused, and yet the player's figure comes: he is there.
        server.Instead[$"{MessageId.OwnEntity}"] = ScriptedServer.Message(MessageId.OwnEntity, FigureIn("clover_meadow"));
        // Instead swaps the scripted answer for the message with that id. Both swaps must be in
        // place before the switch is pushed, because the client asks as soon as it hears of the
        // new place.
        server.Instead[$"{MessageId.SceneLoaded}"] = ScriptedServer.Message(MessageId.SceneLoaded, 0x28, 3);
        server.Push(MessageId.SwitchScene, new SwitchSceneLineResp { SceneEntry = 102, SceneID = 102000 }.ToByteArray());
        player.Say(server, MessageId.SceneLoaded);
        // Whoever has a figure can walk, and the server hears of it.
        player.Host.Input.KeyDown(Key.W);
        // W leads to a Walk message when there is a figure on ground that can be walked on, which
        // is why FigureIn looks for such a spot.
        player.Say(server, MessageId.Walk);
    }

    [Fact]
    public void Behind_the_picture_of_a_place_nobody_hears_the_player()
    {
        using var server = new ScriptedServer();
        using var player = new Player(server.Address);
        player.Enter();
        server.Push(MessageId.SwitchScene, new SwitchSceneLineResp { SceneEntry = 102, SceneID = 102000 }.ToByteArray());
        server.Push(MessageId.PartyInvitation, new NotifyInvitee { InviteGuid = 8 }.ToByteArray());
        // With the server held back the new place can't be finished, so the cover stays up for as
        // long as the touches and the key are tried.
        server.Speaks.Reset();
        player.Until(player.Host.Covered, "he doesn't leave");
        foreach (Action<int, Vector2> touch in (Action<int, Vector2>[])[player.Host.Input.Press, player.Host.Input.Release])
        {
            // Press and release get a frame apiece, so that they arrive as a whole tap and not as
            // one moment.
            touch(0, new Vector2(920, 170));
            player.Frame();
        }
        player.Press(Key.Enter);
        Assert.DoesNotContain(player.Texts, text => text is "Send" || text.Contains("invited", StringComparison.Ordinal));
        server.Speaks.Set();
        // The invitation came while he was covered. That it can be read now shows that it was kept
        // back and not dropped.
        player.Read("has invited you to join a Party.");
        player.Press(Key.Enter);
        player.TapText("Reject");
        player.Tap("ChatBox");
        player.Read("Send");
    }

    [Fact]
    public async Task Whoever_lets_somebody_take_him_elsewhere_says_where_he_stands()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data, world.Client);
        game.World.Push(MessageId.OwnEntity,
            new EntitySelf { Base = Walker.Entity(WorldEntity.Player, Walker.Self, 1000, new Vector3(3, 0, 4)) });
        // Walking for two seconds takes him away from 3, 0, 4, where the server last put him.
        game.Player.Tick(2, Vector2.UnitY, null!);
        // Others may have left something unheard.
        world.Heard();
        game.Get<Encounters>().Travel(new WorldEntity { Uid = 8 }, 102, () => { });
        // Single also fails when the wish was sent twice.
        ScriptedServer.Heard wish = world.Heard().Single(heard => heard.Id == MessageId.NpcInteraction);
        Vec3 at = Proto.Decode<NpcInteractionReq>(wish.Body).Pos;
        Assert.Equal(game.Player.Position, new Vector3(at.X, at.Y, at.Z));
        // Without this a walk that went nowhere would pass, as the server's old position and his
        // own would be the same.
        Assert.NotEqual(new Vector3(3, 0, 4), game.Player.Position);
    }

    [Fact]
    public async Task Whoever_went_through_a_gate_does_not_turn_back_to_it()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var walk = new Walker(world, data, Vector3.Zero);
        walk.Add(WorldEntity.Npc, 8, Gate, new Vector3(0, 0, 2));
        walk.Player.Select(8);
        walk.Go(1);
        Assert.Equal(["enter 8"], walk.Heard());
        // The server puts him at X 30 while the gate is still what he chose last. If that choice
        // outlived the move, he would leave 30, 0, 0 or send "enter 8" again in the second that
        // follows.
        walk.World.Push(MessageId.Movement,
            new MovementChangeNtf { Uid = Walker.Self, MovementInfo = new MovementInfo { Pos = new Vec3 { X = 30 } } });
        walk.Go(1);
        Assert.Equal(new Vector3(30, 0, 0), walk.Player.Position);
        Assert.Empty(walk.Heard());
    }

    /// <summary>Somebody else may have the hog's number there.</summary>
    [Theory]
    [InlineData("walks")]
    [InlineData("fights")]
    [InlineData("walks up to cast")]
    [InlineData("casts the next thing soon")]
    public async Task Whatever_he_was_about_to_do_ends_with_the_place(string deed)
    {
        GameDataStore data = await Desk.OwnAsync();
        using var walk = new Walker(world, data, Vector3.Zero);
        // The distance decides what the skill does: at 2 he can cast where he stands, at 20 he has
        // to walk up first.
        walk.Add(WorldEntity.Monster, Hog, 3001, new Vector3(0, 0, deed == "walks up to cast" ? 20 : 2));
        SkillRow bolt = data.Rules.Skill(12011)!, breath = data.Rules.Skill(10041)!;
        if (deed == "walks")
            walk.Player.MoveTo(new Vector3(9, 0, 0));
        else if (deed == "fights")
            walk.Player.Select(Hog);
        else
            walk.Player.UseSkill(bolt, 30);
        // Four steps are enough to begin the deed and too few to end it, so something is left over
        // that the change of place has to stop.
        walk.Go(Walker.Step * 4);
        // The second skill is asked for while the first is under way, so it has to wait for its
        // turn.
        if (deed == "casts the next thing soon")
            walk.Player.UseSkill(breath, 0);
        // This proves that the deed had begun, and it takes those messages away, so that the check
        // at the end hears what came after the move.
        Assert.NotEmpty(walk.Heard());

        walk.Player.Nav = null;
        var there = new Vector3(30, 0, 30);
        // The new hog has the old one's number and stands one step from where he arrives. A target
        // remembered by number would be attacked at once.
        walk.Add(WorldEntity.Monster, Hog, 3001, there + Vector3.UnitX);
        var put = new MovementInfo { Pos = new Vec3 { X = there.X, Z = there.Z } };
        walk.World.Push(MessageId.Movement, new MovementChangeNtf { Uid = Walker.Self, MovementInfo = put });
        walk.Go(4);
        Assert.Equal(there, walk.Player.Position);
        // Ending the old deed may be reported, so words that begin with "stop" are allowed. A
        // walk, a cast or a blow is not.
        Assert.DoesNotContain(walk.Heard(), word => !word.StartsWith("stop", StringComparison.Ordinal));
    }

    /// <summary>The player's figure, somewhere in the middle of a place, where one can walk.</summary>
    private static byte[] FigureIn(string scene)
    {
        // The search begins in the middle and goes along x until a step to the next cell in x and
        // z is possible. If the middle is 100, 50 and 103 is the first such x, the figure stands
        // at 103, 50, at the ground's own height. The row must have such a cell.
        var ground = new NavGrid(File.ReadAllBytes(Path.Combine(ServerFixture.Content, "data", "nav", scene)));
        int x = ground.Width / 2, z = ground.Height / 2;
        while (!ground.CanWalk(x, ground.Base(x, z).Height, z, x + 1, z + 1, out _))
            x++;
        var place = new MovementInfo { Pos = new Vec3 { X = x, Y = ground.Base(x, z).Height, Z = z } };
        return new EntitySelf { Base = new EntityBase { Uuid = 1001, MovementInfo = place } }.ToByteArray();
    }

    private static Turn TravelsToTheMeadow => now =>
    {
        now.Server.Push(MessageId.SwitchScene, new SwitchSceneLineResp { SceneEntry = Meadow, SceneID = 102001 }.ToByteArray());
        // The scene, her figure and the ground come one after another, and WalksAhead needs them
        // together.
        now.Desk.Until(() => now.Game.World is { SceneEntry: Meadow, Self: not null } && now.Game.Player.Nav is not null);
    };

    private static Turn WalksAhead => now =>
    {
        Vector3 before = now.Game.Player.Position;
        now.Game.Stick = Vector2.UnitY;
        now.Desk.Until(() => Vector3.Distance(before, now.Game.Player.Position) > 1, "She can't walk there.");
        // The stick keeps its value until it is changed, so without this she would walk on through
        // the turns that follow.
        now.Game.Stick = default;
    };

    private static Turn IsHeardByItsPeopleAndHerGuild => now =>
    {
        var joins = new Wish(MessageId.JoinChat, new JoinChatChannelReq());
        now.Desk.Until(() => now.Listen(joins).Count > 1, "She hears nobody.");
        // The fourth piece between quotes is the value of the first key: { "k": "2_7" } splits
        // into {, k, :, 2_7 and }. The two are sorted because either may be asked for first.
        Assert.Equal(["2_7", "4_102001"], now.Listen(joins).Select(word => word.Split('"')[3]).Order(StringComparer.Ordinal));
        now.Forget();
    };

    /// <summary>
    /// The task is set to Running and sent as a sync before the row taps the [Favour] line of the
    /// man in the tent.
    /// </summary>
    private static Turn TheManInTheTentWaits => now =>
        now.Sync(MessageId.SyncTasks, now.Game.Me.Tasks, tasks => tasks.Infos[TentQuest].Status = TaskState.Running);
}
