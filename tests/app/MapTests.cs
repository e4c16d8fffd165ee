/*
 * Checks that the small map, the large map of a place, the map of the country and the plainly
 * drawn map agree with the world about where somebody is. Most tests fill a WorldState by hand,
 * let the player's Tick take his place from it, open a panel on a Desk and compare the middles of
 * named objects such as Self, Marker, Mark and Destination. Frames must pass before anything is
 * measured, since pictures arrive late and the large map grows as it opens. On the maps the
 * world's X runs to the right and its Z upwards; screen positions count from the bottom, but the
 * rectangle of the plain map counts from the top.
 */
using System.Numerics;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Row;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>The small map of the main screen, the large one of a place, and that of the country.</summary>
public sealed class MapTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    private const string Place = "UI_Sys_BigMapPanel", Country = "UI_Sys_RozodMapPanel";

    /// <summary>
    /// The second row asks the player himself whether he is on his way, because a tap on the ground
    /// leaves no words to read.
    /// </summary>
    public static readonly Rows<Row> Looking = new()
    {
        At(Place).Reads("| Pebble Harbour | ... | 3 | 4 |"),
        At(Place).Tap("OrrinMapPicture").Then(now => now.Desk.Until(() => now.Game.Player.OnHisWay, "She doesn't go there.")),
        At(Country).Tap("Clover Meadow").Reads("Talk to"),
    };

    [Theory, MemberData(nameof(Looking))]
    public Task One_looks_at_a_map(Words row) => Looking[row].TryAsync(world);

    [Fact]
    public async Task The_large_map_says_what_its_colours_mean()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data);
        // Searches the data for any template that is a portal, so the test depends on no
        // particular id. Ids without an NPC count as no portal, and First throws if none is found.
        int gate = Enumerable.Range(1, 100_000).First(id => data.Npc(id)?.IsPortal == true);
        // The portal stands at X = 1 and the other NPC at X = 2, so that sorting the dots by X
        // later tells which is which.
        for (int i = 1; i <= 2; i++)
            game.World.Entities[i] = new() { Uid = i, Kind = WorldEntity.Npc, TemplateId = i == 1 ? gate : 0, X = i };
        desk.Ui.Open(new BigMapPanel(game));
        // Finds the words in the legend, waiting until they are there, and takes the colour of the
        // first picture under the same parent.
        Color Of(string words)
        {
            Label? told = null;
            desk.Until(() => (told = desk.Seen<Label>().FirstOrDefault(label => label.Text == words)) is not null);
            return told!.Object.Parent!.Collect<Picture>()[0].Color;
        }
        Color[] shown = [.. game.Get<MapDots>().All.OrderBy(dot => dot.At.X).Select(dot => dot.Color)];
        // The colours are compared as vectors with a small tolerance, as they need not match to
        // the last digit.
        Assert.Equal(0, Vector4.Distance(Of("Ways out").Vector, shown[0].Vector), 0.02f);
        Assert.Equal(0, Vector4.Distance(Of("People and things").Vector, shown[1].Vector), 0.02f);
    }

    /// <summary>Somebody goes east, and then north: his body, each map and each tap on one agree on where that is.</summary>
    [Theory]
    [InlineData(1, 0, false)]
    [InlineData(0, 1, false)]
    [InlineData(1, 0, true)]
    [InlineData(0, 1, true)]
    public async Task Who_taps_a_map_goes_there_and_all_show_it(int east, int north, bool plain)
    {
        const int Harbour = 101, Self = 1;
        // In pixels, on a large map.
        const float Beside = 60;
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        // The world's time follows the desk's clock, because here the player really walks while
        // frames pass.
        var state = new WorldState(() => desk.Host.Clock.Real) { SceneEntry = Harbour };
        UiContext game = desk.Game(world.Client, state, data);
        // In the middle of the map: only the tap says where he goes. He comes there looking the other way.
        Vector3 middle = data.Minimap(Harbour)!.Pos;
        var place = new MovementInfo { Pos = new Vec3 { X = middle.X, Z = middle.Z }, Face = 225 };
        state.Push(MessageId.OwnEntity, new EntitySelf
        {
            Base = new EntityBase
            {
                Uuid = Self, EntityType = WorldEntity.Player, EntityTemplateID = 1000, MovementInfo = place
            },
        });
        // The direction on the map: east is to the right and north is up.
        Vector2 way = new(east, north);
        // The same direction in the world, where north is Z, and the one to his right: going east
        // (1, 0, 0) he has south (0, 0, -1) on his right, going north he has east.
        Vector3 ahead = new(east, 0, north), right = new(north, 0, -east);
        // Somebody stands where he will go.
        state.Entities[2] =
            new WorldEntity { Uid = 2, Kind = WorldEntity.Npc, X = middle.X + east * 9, Z = middle.Z + north * 9 };
        // The player moves first and the view is synchronised afterwards, so that his body is
        // drawn where he has just arrived and with his new face.
        desk.Host.Tick = () =>
        {
            game.Player.Tick(desk.Host.Clock.GameStep, default, game.View);
            game.View.Sync(state, data, game.Player.Position, 0, game.Player.Face);
        };
        UnitView? body = null;
        // The nodes of the body are read later, and they exist only once the model is there.
        desk.Until(() => game.View.TryGetView(Self, out body) && body.HasModel);

        desk.Ui.Open(new BigMapPanel(game));
        desk.Until(() => desk.Seen<RawPicture>().Any(map => map.Texture is not null));
        // The panel grows into its place.
        desk.Wait(100);
        // He stands at the middle of the mapped ground, so the middle of the picture is his own
        // place and the offset of the tap is the way he should take.
        Vector2 sheet = Find("OrrinMapPicture").Middle();
        // The plain window is drawn in front of the large map, and its map has its middle
        // elsewhere, so the tap is measured from there instead.
        if (plain)
        {
            Ui windows = desk.PlainWindows(game);
            desk.Plain!.Tell = () => windows.DrawInFront([]);
            windows.Open(new MapWindow());
            sheet = new Vector2(960, 501);
        }
        // Sixty pixels to the right or upwards, far enough from his own place to count as a way to
        // go.
        desk.TapAt(sheet + way * Beside);
        desk.Wait(100);

        Vector3 gone = game.Player.Position - middle, chest = body!.Node("DBody").Placement.Position;
        // He must have moved at all, and within about 26 degrees of the tapped direction, whose
        // cosine is 0.9.
        Assert.True(gone.Length() > 0.5f && Vector3.Dot(gone, ahead) > gone.Length() * 0.9f, $"He went {gone}.");
        // Seen from the chest, the back must lie against the direction of travel. This notices a
        // model that is turned round although the position is right.
        Assert.True(Vector3.Dot(body.Node("DBack").Placement.Position - chest, ahead) < 0, "He walks backwards.");
        // Checks the hand as well, since a mirrored body would pass the check of its back.
        Assert.True(Vector3.Dot(body.Node("DGripR").Placement.Position - chest, right) > 0, "His right hand is on his left.");
        // The arrow on the map must point the way he goes. Turn rounds to whole numbers, so an
        // error of less than 30 degrees is let through.
        Assert.Equal(way, Turn(Find("Self")));
        // The small map opens while the large one is still there. As Find takes the last match,
        // Self means the arrow of the small map from here on.
        desk.Ui.Open(new Holder(new MiniMapHud(game)));
        desk.Until(() => desk.Seen<Picture>().Any(dot => dot.Object.Name == "Marker"));
        Assert.Equal(way, Turn(Find("Self")));
        // The NPC was put nine units ahead, so his mark must lie on the same side of the arrow as
        // the way that was tapped.
        Assert.True(Vector2.Dot(Find("Marker").Middle() - Find("Self").Middle(), way) > 0,
            "Who stands before him is behind him.");

        LayoutRect Find(string name) => desk.Seen<LayoutRect>().Last(rect => rect.Object.Name == name);
        // Where the upper end of a picture points.
        static Vector2 Turn(LayoutRect picture)
        {
            // From the lower left corner to the upper left one is the picture's own upward
            // direction, whatever its rotation.
            Vector2 up = Vector2.Normalize(picture.Corners.B - picture.Corners.A);
            return new Vector2(MathF.Round(up.X), MathF.Round(up.Y));
        }
    }

    [Fact]
    public async Task On_the_small_map_north_is_up()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        // At the northern edge of the harbour, with somebody behind him.
        var state = new WorldState(() => 0) { SceneEntry = 101 };
        var place = new MovementInfo { Pos = new Vec3 { X = 48, Z = 90 } };
        state.Push(MessageId.OwnEntity, new EntitySelf { Base = new EntityBase { Uuid = 1, MovementInfo = place } });
        state.Entities[7] = new WorldEntity { Uid = 7, Kind = WorldEntity.Npc, X = 48, Z = 80 };
        // And with somebody right where he stands.
        state.Entities[8] = new WorldEntity { Uid = 8, Kind = WorldEntity.Npc, X = 48, Z = 90 };
        using var client = new GameClient("http://localhost", ScriptedServer.Pem);
        UiContext game = desk.Game(client, state, data);
        // A tick of no length takes over the place from the state without moving him.
        game.Player.Tick(0, default, game.View);
        Assert.True(desk.Ui.Open(new Holder(new MiniMapHud(game))));
        desk.Until(() => desk.Layer.FindNamed("Marker") is not null);
        desk.Wait(1);

        RawPicture map = desk.Layer.FindNamed("MapPicture")!.Get<RawPicture>()!;
        // Pictures begin at their top.
        Assert.Equal(0, map.Texture!.Uv(map.Part).Y, 0.001f);
        // Gives the height of the middle of a mark. Markers are counted in the order in which they
        // are seen: the first is expected to be the one ten units south, the second the one on the
        // player's own spot.
        float HighOf(string name, int which = 0) => desk.Seen<Picture>().Where(mark => mark.Object.Name == name)
            .Select(mark => (mark.Object.Rect!.Corners.A.Y + mark.Object.Rect.Corners.C.Y) / 2).ElementAt(which);
        // Ten units further south must be lower on the screen.
        Assert.True(HighOf("Marker") < HighOf("Self"));
        // The same spot in the world must give the same height, within one pixel, even at the edge
        // where the map can no longer be centred on him.
        Assert.Equal(HighOf("Self"), HighOf("Marker", 1), 1f);
    }

    /// <summary>Marks are used again, for whoever comes next.</summary>
    [Fact]
    public async Task The_small_map_marks_everybody_as_often_as_he_comes()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        var state = new WorldState(() => 0) { SceneEntry = 101 };
        state.Place(1, 46, 46);
        using var client = new GameClient("http://localhost", ScriptedServer.Pem);
        UiContext game = desk.Game(client, state, data);
        game.Player.Tick(0, default, game.View);
        Assert.True(desk.Ui.Open(new Holder(new MiniMapHud(game))));
        desk.Until(() => desk.Seen<LayoutRect>().Any(rect => rect.Object.Name == "Self"));
        // One of each kind, each in a different corner around the player at (46, 46), so that
        // place and colour both tell them apart.
        WorldEntity[] all =
        [
            new() { Uid = 7, Kind = WorldEntity.Monster, X = 42, Z = 42 },
            new() { Uid = 8, Kind = WorldEntity.Npc, X = 50, Z = 42 },
            new() { Uid = 9, Kind = WorldEntity.Player, X = 42, Z = 50 },
        ];
        // Leaves only the given entities of the three in the world and returns place, width and
        // colour of the marks. As it is a set, the order in which marks are handed out does not
        // matter.
        HashSet<(Vector2, float, Color)> Marks(params IEnumerable<WorldEntity> there)
        {
            foreach (WorldEntity entity in all)
                state.Entities.Remove(entity.Uid);
            foreach (WorldEntity entity in there)
                state.Entities[entity.Uid] = entity;
            // Looked for a few times a second.
            desk.Frame(1);
            // A second frame lets the screen show what the long one before it has found.
            desk.Frame();
            return [.. desk.Seen<Picture>().Where(mark => mark.Object.Name == "Marker")
                .Select(mark => (mark.Object.Rect!.Position, mark.Object.Rect.Width, mark.Color))];
        }
        // Each try puts all three into the world again and counts their marks.
        desk.Until(() => Marks(all).Count == all.Length);
        (Vector2, float, Color)[] own = [.. all.Select(entity => Assert.Single(Marks(entity)))];
        // Three different colours are needed for the comparison below to notice a mark that kept
        // the colour of its former owner.
        Assert.Equal(all.Length, own.Select(mark => mark.Item3).Distinct().Count());
        // Goes from nobody to all, then to the player alone, then to the other two in reverse
        // order. Marks change owners on the way, and each must look just as it did when its entity
        // stood there alone.
        foreach (int[] there in (int[][])[[], [0, 1, 2], [2], [1, 0]])
            Assert.Equal([.. there.Select(i => own[i])], Marks(there.Select(i => all[i])));
    }

    /// <summary>Strangers and creatures are marked on the small one only.</summary>
    [Fact]
    public async Task The_large_map_marks_people_company_and_where_one_goes()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        var state = new WorldState(() => 0) { SceneEntry = 101 };
        state.Place(1, 46, 46);
        // Only uid 9 belongs to the party, which makes him company; a player with another uid is a
        // stranger.
        state.Social.Party = new TeamTotalDetailInfo { MemberList = { [9] = new TeamMemberDetailInfo { Guid = 9 } } };
        using var client = new GameClient("http://localhost", ScriptedServer.Pem);
        UiContext game = desk.Game(client, state, data);
        game.Player.Tick(0, default, game.View);
        Assert.True(desk.Ui.Open(new BigMapPanel(game)));
        desk.Until(() => desk.Seen<RawPicture>().Any(map => map.Object.Name == "OrrinMapPicture"));
        Vector2[] Of(string name) => [.. desk.Seen<Picture>().Where(picture => picture.Object.Name == name)
            .Select(picture => picture.Object.Rect!.Corners).Select(corners => (corners.A + corners.C) / 2)];
        // Uids 6 to 9 are taken away first, so that only the given ones count.
        Vector2[] Marks(params WorldEntity[] there)
        {
            foreach (int uid in (int[])[6, 7, 8, 9])
                state.Entities.Remove(uid);
            foreach (WorldEntity entity in there)
                state.Entities[entity.Uid] = entity;
            desk.Frame(1);
            desk.Wait(2);
            return Of("Mark");
        }
        // The NPC stands ten units east of the player and the friend ten units north, so their
        // marks can be told apart by direction alone.
        WorldEntity somebody = new() { Uid = 8, Kind = WorldEntity.Npc, X = 56, Z = 46 },
            friend = new() { Uid = 9, Kind = WorldEntity.Player, X = 46, Z = 56 };
        // It grows into its place as it opens.
        desk.Frame(1);
        desk.Wait(1);
        // Self is measured once the map has finished growing; a value taken earlier would spoil
        // the comparisons with it.
        Vector2 self = Assert.Single(Of("Self"));
        // Four are in the world and just two marks may appear. A mark more than nine pixels to the
        // right is read as the NPC and anything else as the friend, so a mark for the creature or
        // the stranger at X = 40 would make the list too long.
        Assert.Equal([somebody, friend], Marks(somebody, new() { Uid = 7, Kind = WorldEntity.Monster, X = 40 }, friend,
            new() { Uid = 6, Kind = WorldEntity.Player, X = 40 }).Select(mark => mark.X > self.X + 9 ? somebody : friend));
        Vector2 mark = Assert.Single(Marks(friend));
        // The friend's mark must stand straight above the player: no difference sideways after
        // rounding, and more than nine pixels upwards.
        Assert.Equal((0, true), (MathF.Round(mark.X - self.X), mark.Y > self.Y + 9));

        // Where he is already he needs no flag.
        desk.TapAt(mark);
        desk.Wait(1);
        Vector2 flag = Assert.Single(Of("Destination"));
        // The flag has to stand where the tap was, which shows that the way from screen to world
        // and back loses at most a pixel.
        Assert.InRange(Vector2.Distance(mark, flag), 0, 1);
        desk.TapAt(self);
        desk.Frame();
        Assert.Empty(Of("Destination"));
    }

    [Fact]
    public async Task The_map_keeps_the_player_in_sight_and_only_a_tap_on_it_sends_him()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        // A smaller screen than in the other tests, so that lengths in pixels must be converted
        // properly for the drag to fit.
        desk.Host.Input.ScreenSize = new Vector2(1280, 720);
        var state = new WorldState(() => 0) { SceneEntry = 101 };
        state.Place(1, 12, 20);
        UiContext game = desk.Game(null!, state, data);
        game.Player.Tick(0, default, game.View);
        Assert.True(desk.Ui.Open(new BigMapPanel(game)));
        desk.Until(() => desk.Seen<RawPicture>().Any(map => map.Texture is not null));
        LayoutRect Find(string name) => desk.Seen<LayoutRect>().Single(rect => rect.Object.Name == name);
        Vector2 Middle(string name) => Find(name).Middle();
        // Enlarges the map until it is bigger than its frame, so that there is something to drag
        // and he could get out of sight.
        for (int i = 0; i < 4; i++)
            desk.Tap("Add_Btn");
        // The panel grows into its place.
        for (int i = 0; i < 100; i++)
            desk.Frame();
        // He stands in a corner of the harbour.
        Vector2 before = Middle("Self"), frame = Middle("Sheet");
        // Zooming about the middle of the map would have pushed somebody in the corner out of the
        // frame.
        Assert.True(Find("Sheet").Contains(before), $"{before} is out of sight");

        // A drag in two steps. The release is further away than the last move, so its own share
        // must count as well: 60 to the left and 40 down in all.
        desk.Host.Input.Press(0, frame);
        desk.Frame();
        desk.Host.Input.Move(0, frame + new Vector2(-20, -20));
        desk.Frame();
        desk.Host.Input.Release(0, frame + new Vector2(-60, -40));
        desk.Frame();
        // The map follows the finger one to one, and his arrow goes with it.
        Assert.InRange(Vector2.Distance(before + new Vector2(-60, -40), Middle("Self")), 0, 0.1f);
        // A press that travels is a drag and must not send him anywhere; the tap without movement
        // that follows must.
        Assert.False(game.Player.OnHisWay);
        desk.TapAt(frame);
        Assert.True(game.Player.OnHisWay);

        // Whoever looks at something else meanwhile finds the map as it was.
        desk.Frame();
        // Taken after the drag and the tap, so that both the shifted view and the goal have to
        // survive the other panel.
        Vector2 self = Middle("Self"), goal = Middle("Destination");
        desk.Ui.Open(new TaskPanel(game));
        desk.Frame();
        desk.Ui.CloseTop();
        for (int i = 0; i < 100; i++)
            desk.Frame();
        Assert.Equal((self, goal), (Middle("Self"), Middle("Destination")));

        // Of a place that has no map nobody knows where in it he is.
        state.SceneEntry = 999;
        desk.Frame();
        Assert.DoesNotContain(desk.Seen<LayoutRect>(), rect => rect.Object.Name == "Self");
    }

    [Fact]
    public async Task A_tap_on_a_plain_map_means_the_ground_that_one_sees_there()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        desk.Host.Input.ScreenSize = new Vector2(1280, 720);
        var state = new WorldState(() => 0) { SceneEntry = 102 };
        state.Place(1, 30, 45);
        UiContext game = desk.Game(null!, state, data);
        game.Player.Tick(0, default, game.View);
        Ui windows = desk.PlainWindows(game);
        Vector3? tapped = null;
        // The drawing lambda captures this variable, so changing it later changes the next
        // drawing.
        float zoom = 1;
        // Draw gives null in frames without a tap. Falling back to the old value keeps an answer
        // from being wiped out by the next frame.
        desk.Plain!.Tell = () => tapped = PlainMap.Draw(new GuiRect(200, 100, 400, 400), windows, game, zoom) ?? tapped;
        // Taps a point given as shares of the drawn square and compares the ground it means with a
        // place in the picture, both running from 0 to 1.
        void Means(Vector2 place, float right, float up)
        {
            // Forgets the previous tap, which would otherwise end the wait at once.
            tapped = null;
            desk.Until(() =>
            {
                // The square ends 500 below the top of a 720 high screen, which is 220 from the
                // bottom. Shares of 0.2 and 0.7 therefore tap (280, 500).
                desk.TapAt(new Vector2(200 + 400 * right, 720 - 500 + 400 * up));
                return tapped is not null;
            });
            Assert.InRange(Vector2.Distance(place, data.Minimap(102)!.Uv(tapped!.Value)), 0, 0.001f);
        }
        Means(new Vector2(0.2f, 0.7f), 0.2f, 0.7f);
        Box seen = default;
        // Other pictures leave the value alone, so it ends up as the place of this scene's map.
        desk.Plain.Drawn = (picture, place) =>
            seen = picture is not null && picture == game.Maps.Get(data.Minimap(102)!.Image) ? place : seen;
        desk.Host.Draw();
        // The same square counted from the bottom: left 200, bottom 220, right 600, top 620.
        Assert.Equal(new Box(200, 220, 600, 620), seen);
        // The small one shows a quarter of it, with himself in the middle.
        zoom = 4;
        Vector2 self = data.Minimap(102)!.Uv(game.Player.Position);
        Means(self, 0.5f, 0.5f);
        // At four times the size an offset from the middle counts a quarter: 0.9 - 0.5 = 0.4
        // becomes 0.1, and 0.3 - 0.5 = -0.2 becomes -0.05.
        Means(self + new Vector2(0.1f, -0.05f), 0.9f, 0.3f);
    }

    [Fact]
    public async Task Beside_somebody_on_the_map_there_is_only_ground()
    {
        GameDataStore data = await Desk.OwnAsync();
        using Desk desk = Desk.With("""
            {"nodes":[{"rt":[0,0,1,1,0,0,0,0,0.5,0.5],"c":[{"t":"box","rect":[-1,-1,-1,-1,-1,-1,1],"img":[-1,-1,2],"btn":[3]}]},
              {"p":0,"rt":[0.5,0.5,0.5,0.5,0,0,600,600,0.5,0.5]},
              {"p":1,"rt":[0.5,0.5,0.5,0.5,0,0,1200,1200,0.5,0.5],"c":[{"t":"img"}]},
              {"p":0,"rt":[0,0,0,0,0,0,0,0,0,0]}]}
            """, "ui_sys_bigmapwidget");
        var state = new WorldState(() => 0) { SceneEntry = 102 };
        state.Push(MessageId.OwnEntity, new EntitySelf { Base = new EntityBase { Uuid = 1, MovementInfo = new MovementInfo() } });
        UiContext game = desk.Game(null!, state, data);
        Vector3 place = data.Rules.PlaceOf(102)!.Npcs[2008];
        Assert.True(desk.Ui.Open(new BigMapPanel(game)));
        desk.Until(() => desk.Seen<RawPicture>().Any(map => map.Texture is not null));
        for (int i = 0; i < 100; i++)
            desk.Frame();
        var map = desk.Seen<RawPicture>().Single().Object.Rect!;
        // The NPC's place on the screen, moved 20 pixels to the right. Those pixels are divided by
        // the width because the rest is in shares of the picture.
        Vector2 beside = map.Corners.A + (map.Corners.C - map.Corners.A)
            * (data.Minimap(102)!.Uv(place) + new Vector2(20 / map.Width, 0));
        // First he is too far away to be seen. The player's own arrow, which is huge here, keeps no tap from the map.
        for (int taps = 0; taps < 2; taps++)
        {
            // Lets 0.3 of the game's clock pass before each tap, which keeps the two taps apart.
            for (double soon = game.Clock.Real + 0.3; game.Clock.Real < soon;)
                desk.Frame();
            desk.TapAt(beside);
            // Added only after the first tap, so the second round is the one with the NPC standing
            // beside the tapped point.
            state.Entities[7] = new WorldEntity { Uid = 7, Kind = WorldEntity.Npc, TemplateId = 2008, X = place.X, Z = place.Z };
            desk.Frame();
            desk.Frame();
            // Both rounds must choose nobody, a target of 0, and still send the player off.
            Assert.Equal((0L, true), (game.Player.Target, game.Player.OnHisWay));
        }
    }

    [Fact]
    public async Task Maps_mark_the_right_places_wherever_a_screen_has_hung_its_marks()
    {
        // In this prefab the city and the arrow hang from the upper left corner of their parent,
        // not from its middle. Marks placed as if they were anchored in the middle would land
        // elsewhere. The same nodes serve for both widgets.
        GameDataStore data = await Desk.OwnAsync();
        using Desk desk = Desk.With("""
            {"nodes":[{"n":"city","rt":[0,1,0,1,0,0,40,40,0.5,0.5],
                "c":[{"t":"box","rect":[-1,-1,-1,-1,-1,-1,1],"img":[-1,-1,2],"btn":[0]}]},
              {"p":0,"rt":[0.5,0.5,0.5,0.5,0,0,600,600,0.5,0.5]},
              {"p":1,"n":"arrow","rt":[0,1,0,1,0,0,40,40,0.5,0.5],"c":[{"t":"img"}]}]}
            """, "ui_sys_mapcontent_citywidget", "ui_sys_bigmapwidget");
        var state = new WorldState(() => 0) { SceneEntry = data.Rules.VezozMaps[0] };
        UiContext game = desk.Game(null!, state, data);
        LayoutRect Find(string name) => desk.Seen<LayoutRect>().First(rect => rect.Object.Name == name);
        Assert.True(desk.Ui.Open(new RozodMapPanel(game, null)));
        desk.Frame();
        // The sign for where one is must lie exactly on the city.
        Assert.InRange(Vector2.Distance(Find("Here").Middle(), Find("city").Middle()), 0, 0.1f);
        Assert.True(desk.Ui.Open(new BigMapPanel(game)));
        desk.Frame();
        Quad picture = Find("OrrinMapPicture").Corners;
        // Works out the expected place from the corners of the picture and the player's share of
        // it, without using the anchors of the arrow.
        Vector2 place = picture.A + (picture.C - picture.A) * data.Minimap(state.SceneEntry)!.Uv(game.Player.Position);
        Assert.InRange(Vector2.Distance(place, Find("arrow").Middle()), 0, 0.1f);
    }
}
