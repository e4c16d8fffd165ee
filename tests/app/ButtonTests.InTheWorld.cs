/*
 * Plays what happens behind the buttons: taps that go past the screens, walking by stick and
 * finger, talk, and the way in and out of the world. At a desk a test opens a screen, taps or
 * steers, and then calls Listen until _heard holds what the server was sent. _heard grows from
 * call to call, so a test clears it before it counts anew. Live fills the world such a screen
 * stands in. The two door tests run a Player against a ScriptedServer of their own and look at
 * pages and texts.
 */
using System.Numerics;
using Google.Protobuf;
using Proxa;
using Sarvo.IM;
using Vantor.Client.Tests;
using SyncIncrement = OrrinKRAE.Server.SyncIncrement;
using static OrrinKRAE.Mobile.Tests.Grant;
using static OrrinKRAE.Mobile.Tests.Life;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>The world goes on while one taps: one walks, strikes and is spoken to.</summary>
public sealed partial class ButtonTests
{
    /// <summary>
    /// Live puts three creatures around this id: Hog - 1 lies dead at a distance of 1, Hog stands
    /// at 2 and Hog + 1 at 8.
    /// </summary>
    private const int Hog = 71, Gate = 8;

    /// <summary>Among creatures: one that has fallen lies nearer than the nearest, and another one is farther away.</summary>
    private const string Hunting = ", hunting";

    /// <summary>The farther one is chosen.</summary>
    private const string Choosy = ", choosy";

    /// <summary>The stick takes presses there, too, and leaves taps to the world.</summary>
    [Theory]
    [InlineData(Main, "")]
    [InlineData(Main, "Party")]
    [InlineData(Main + Hunting, "PeaceItem_ClickEvent")]
    public async Task Where_nothing_is_seen_a_tap_belongs_to_the_world(string where, string taps)
    {
        GameDataStore data = await Content;
        using var desk = new Desk();
        Tap(desk, data, where, taps);
        desk.Wait(100);
        // Touch areas and empty labels don't count as seen, so a tap that only they would explain
        // fails the test.
        Graphic[] seen = [.. desk.Seen<Graphic>().Where(part => part is not (TouchArea or Label { Text.Length: 0 }))];
        // One point in the middle of each square of 10, over 1920 by 1080: i = 193 is column 1,
        // row 1, and so (15, 15).
        for (int i = 0; i < 192 * 108; i++)
        {
            var at = new Vector2(i % 192 * 10 + 5, i / 192 * 10 + 5);
            if (desk.Host.Screen.Hit(at) is { } hit && hit.Get<JoyStickTouch>() is null)
                Assert.True(Array.Exists(seen, part => part.Object.Rect!.Contains(at)), $"{hit.Name} takes a tap at {at}");
        }
    }

    [Fact]
    public async Task Whoever_travels_speaks_to_those_who_are_there()
    {
        // Whoever is tried next is where he was.
        var own = new ScriptedWorld();
        await own.InitializeAsync();
        StandAt(own.Server, 50, -3.1f, 48);
        // The constructor gives this server the same replies and services as the shared one, so it
        // has to run before the journey.
        await new ButtonTests(own).TravelAsync();
        await own.DisposeAsync();
    }

    private async Task TravelAsync()
    {
        GameDataStore data = await Content;
        using var desk = new Desk();
        UiContext game = Open(desk, data, Main + Hunting);
        _world.Server.Push(MessageId.SwitchScene, new SwitchSceneLineResp { SceneEntry = 102, SceneID = 102001 }.ToByteArray());
        // The position read next is of use only once the new scene, the player's own entity and
        // his Nav are there.
        desk.Until(() => game.World.SceneEntry == 102 && game.World.Self is not null && game.Player.Nav is not null);
        Vector3 before = game.Player.Position;
        game.Stick = Vector2.UnitY;
        desk.Until(() => Vector3.Distance(before, game.Player.Position) > 1, "He can't walk there.");
        game.Stick = default;
        // Whom only a quest knows is there for it.
        desk.Until(() => game.World.Entities.GetValueOrDefault(-10260)?.TemplateId == 2013);
        desk.Until(() =>
        {
            Listen(MessageId.JoinChat, new JoinChatChannelReq());
            return _heard.Count > 1;
        });
        // The fourth piece between quotation marks is the first field's value: {"x": "2_7"} splits
        // into brace, x, colon and 2_7. Sorting makes the order of joining irrelevant.
        Assert.Equal(["2_7", "4_102001"], _heard.Select(word => word.Split('"')[3]).Order(StringComparer.Ordinal));
        _heard.Clear();
        Tap(desk, "ChatBox > Nearby > Chat_TInputField > 'Soup!' > Send");
        desk.Until(() =>
        {
            Listen(MessageId.ChatSend, new SendTextChatMessageRequest());
            return _heard.Count > 0;
        });
        Assert.Equal($"{MessageId.ChatSend} {Line(2, "4_102001", "Soup!")}", Assert.Single(_heard));
        _heard.Clear();
        Tap(desk, "Close_Btn > (the man in the tent waits) > [Favour]  The Man in the Tent > Skip > Sit well.");
        desk.Until(() =>
        {
            Listen(MessageId.FinishDialogue, new ClientNpcInteractReq());
            return _heard.Count > 0;
        });
        // The point is the entity's key without its sign: -10260 above, 10260 here.
        Assert.Equal($"{MessageId.FinishDialogue} {new ClientNpcInteractReq { DialogID = 3103, Areapointid = 10260 }}",
            _heard[0]);
    }

    [Fact]
    public async Task A_finger_leads_him_until_it_leaves()
    {
        GameDataStore data = await Content;
        using var desk = new Desk();
        UiContext game = Open(desk, data, Main + Hunting);
        desk.Until(() => desk.Host.Screen.Hit(new(250, 250)) is not null);
        desk.Host.Input.Press(1, new(250, 250));
        // A frame between press and move lets the stick take hold at 250 before the finger goes on
        // to 420.
        desk.Frame();
        desk.Host.Input.Move(1, new(250, 420));
        desk.Until(() => game.Player.Position.Z > Here.Z + 1);
        // The thumb shows the way, as far as its ring lets it.
        Quad thumb = Assert.Single(desk.Seen<Picture>(), picture => picture.Object.Name == "Thumb").Object.Rect!.Corners;
        // Halfway between two opposite corners is the thumb's centre: 330 and 390 give 360. It
        // must be at least 50 past the press, yet not past the finger.
        Assert.InRange((thumb.A.Y + thumb.C.Y) / 2, 300, 420);
        desk.Host.Input.Release(1, new(250, 420));
        desk.Until(() =>
        {
            Listen(MessageId.Walk, new WalkReq());
            return _heard.Count > 0 && _heard[^1].Contains("\"bStop\": true", StringComparison.Ordinal);
        }, "He walks on.");
        // These frames leave time for steps that should no longer come. A message for each of them
        // would break the upper bound of 6; the lower one asks for more than the stop alone.
        for (int i = 0; i < 20; i++)
            desk.Frame();
        Listen(MessageId.Walk, new WalkReq());
        Assert.InRange(_heard.Count, 2, 6);
    }

    [Fact]
    public async Task Whom_one_does_not_see_one_looks_for_and_talks_to_him_as_often_as_one_likes()
    {
        GameDataStore data = await Content;
        using var desk = new Desk();
        UiContext game = Open(desk, data, Main + Hunting);
        // Live puts her at X - 5 and his own Z, so a walk that gains in both X and Z doesn't lead
        // to where she was taken from.
        game.World.Entities.Remove(Near, out WorldEntity? granny);
        Tap(desk, "[Story]  Something for the Kettle");
        desk.Until(() => game.Player.Position.X > Here.X + 1 && game.Player.Position.Z > Here.Z + 1);
        game.World.Entities[Near] = granny!;
        Tap(desk, "Exit > [Story]  Something for the Kettle > Exit");
    }

    /// <summary>The whole game, from its door into the world and out again.</summary>
    [Theory]
    [InlineData("Main_ClickEvent > Set_Btn > ChangeRole_Btn", "Enter the world")]
    [InlineData("", "Connection lost.")]
    public void Whoever_leaves_the_world_stands_at_a_door(string taps, string text)
    {
        string folder = Directory.CreateTempSubdirectory("krae-door").FullName;
        // The server's callback sets these and the waits below read them; |= keeps them true
        // whatever comes later.
        bool hears = false, walks = false;
        using var server = new ScriptedServer
        {
            Reply = heard =>
            {
                hears |= heard.Id == MessageId.JoinChat;
                walks |= heard.Id == MessageId.Walk;
                return (heard.Id, []);
            }
        };
        StandAt(server, 46, 0, 28);
        using (var player = new Player(server.Address, folder))
        {
            player.LogIn("ann");
            player.Tap("Login_Btn");
            player.TapText("Enter the world");
            player.Until(() => player.Page == App.Page.World && hears, "nobody enters and hears the others");
            player.Until(() =>
            {
                // Before the ground is there nobody hears it.
                player.Tap(new Vector2(1100, 420));
                return walks;
            }, "nobody goes where he taps");
            // Without taps this loop has no round, and the server hangs up instead: that is the
            // second case.
            foreach (string name in taps.Split(" > ", StringSplitOptions.RemoveEmptyEntries))
                player.Tap(name);
            if (taps.Length == 0)
                server.HangUp();
            player.Read(text);
            Assert.DoesNotContain("Pebble Harbour", player.Texts);
        }
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>The same without described screens.</summary>
    [Fact]
    public void The_plain_door_opens_both_ways()
    {
        string folder = Directory.CreateTempSubdirectory("krae-door").FullName, content = Path.Combine(folder, "plain");
        PlainPlayTests.Link("", content, "ui");
        using var server = new ScriptedServer { Reply = heard => (heard.Id, []) };
        using (var player = new Player(server.Address, folder, content))
        {
            player.Await(App.Page.Login);
            player.TapPlain(640, 297);
            player.Type("ann");
            player.TapPlain(640, 455);
            // One field alone doesn't open the door; the same press does so once the second is
            // filled.
            Assert.Equal(App.Page.Login, player.Page);
            player.TapPlain(640, 381);
            player.Type("secret");
            player.TapPlain(640, 455);
            player.Await(App.Page.Roles);
            player.TapPlain(80, 58);
            player.Await(App.Page.Login);
            // Nothing is typed this time: what was entered before still serves.
            player.TapPlain(640, 455);
            player.Await(App.Page.Roles);
            player.TapPlain(876, 154);
            player.Await(App.Page.World);
            server.HangUp();
            player.Await(App.Page.Login);
        }
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Puts its own message in the place of the one with the player's entity, so it is called
    /// before the player enters.
    /// </summary>
    private static void StandAt(ScriptedServer server, float x, float y, float z) =>
        server.Instead[$"{MessageId.OwnEntity}"] = ScriptedServer.Message(MessageId.OwnEntity, new EntitySelf
        {
            Base = new EntityBase { Uuid = Ann, MovementInfo = new MovementInfo { Pos = new Vec3 { X = x, Y = y, Z = z } } }
        }.ToByteArray());

    /// <summary>Whoever has walked up to somebody speaks to him from there.</summary>
    private static NpcInteractionReq Beside(int about) => new(Meeting(about)) { Pos = new Vec3() };

    /// <summary>
    /// The defaults fit where Live puts Hog, at Here.Z + 2. For Hog + 1 the distance has to be
    /// given as 8.
    /// </summary>
    private static CastSkillReq Blow(int skill, int who = Hog, int away = 2) =>
        new() { SkillId = skill, TargetId = who, TargetsId = { who }, TargetPos = new Vec3 { X = Here.X, Z = Here.Z + away } };

    /// <summary>All that goes on in a visit, while the screens are tapped.</summary>
    private void Live(Desk desk, UiContext game, bool choosy)
    {
        // What others were told is no news.
        while (_world.Client.Inbox.TryDequeue(out _))
        {
        }
        // The dead one is first and nearest, and the living near one comes last, so neither the
        // order of arrival nor the bare distance leads to the right target.
        foreach (var (uid, away) in new[] { (Hog - 1, 1), (Hog + 1, 8), (Hog, 2) })
            game.World.Push(MessageId.ViewChange, new AoIViewChangeData
            {
                Bases = { new EntityBase
            {
                Uuid = (ulong)uid, EntityType = WorldEntity.Monster, EntityTemplateID = 3001,
                MovementInfo = new MovementInfo { Pos = new Vec3 { X = Here.X, Z = Here.Z + away } }
            } }
            });
        // Only after the push is there an entity that can be marked as dead.
        game.World.Entities[Hog - 1].Dead = true;
        game.World.Entities[Near] =
            new WorldEntity { Uid = Near, Kind = WorldEntity.Npc, TemplateId = Granny, X = Here.X - 5, Z = Here.Z };
        game.World.Entities[Ben] = new WorldEntity { Uid = Ben, Kind = WorldEntity.Player, Name = "Ben", Level = 33, X = 20 };
        if (choosy)
            game.Player.Select(Hog + 1);
        game.Player.NpcReached += game.Get<Encounters>().Meet;
        // To enter is no journey.
        game.World.Notices.Enqueue(new SceneChangeNotice { Switch = new SwitchSceneLineResp() });
        // The tick is set last, when the world is complete. From then on each one moves the visit
        // on with the stick as it is at that moment.
        var visit = new Visit(game);
        desk.Host.Tick = () => visit.Tick(game.Stick);
    }
}
