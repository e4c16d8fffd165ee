/*
 * Checks that the player's movement, his body in the world and the marks on the maps share one
 * sense of direction. The first test taps a map a little east or north of its middle, lets the
 * host's tick move the player and sync the view, and then compares the way he went, the nodes of
 * his model and the arrows on the big and small map. The second looks through the camera alone and
 * projects two world axes onto the screen. Middle and Turn read a picture's place and heading from
 * its corners.
 */
using System.Numerics;
using Proxa;
using Vantor.Client.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Somebody goes east, and then north: his body, each map and each tap on one agree on where that is.</summary>
public sealed class DirectionTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    private const int Harbour = 101, Self = 1;

    /// <summary>In pixels, on a large map.</summary>
    private const float Beside = 60;

    /// <summary>The middle of the map in the plain window.</summary>
    private static readonly Vector2 PlainSheet = new(960, 501);

    [Theory]
    [InlineData(1, 0, false)]
    [InlineData(0, 1, false)]
    [InlineData(1, 0, true)]
    [InlineData(0, 1, true)]
    public async Task Who_taps_a_map_goes_there_and_all_show_it(int east, int north, bool plain)
    {
        // Face 225 further down is south-west, as far from east as from north, so he has to turn
        // in each of the four cases.
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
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
        Vector2 way = new(east, north);
        // The right hand is the way ahead turned a quarter clockwise: going east (1, 0, 0) it is
        // south (0, 0, -1), going north (0, 0, 1) it is east (1, 0, 0).
        Vector3 ahead = new(east, 0, north), right = new(north, 0, -east);
        // Somebody stands where he will go.
        state.Entities[2] =
            new WorldEntity { Uid = 2, Kind = WorldEntity.Npc, X = middle.X + east * 9, Z = middle.Z + north * 9 };
        // The player moves first and the view is synced after him, so that the body is drawn where
        // he is in this step and not where he was one step ago.
        desk.Host.Tick = () =>
        {
            game.Player.Tick(desk.Host.Clock.GameStep, default, game.View);
            game.View.Sync(state, data, game.Player.Position, 0, game.Player.Face);
        };
        UnitView? body = null;
        // The nodes of the body are read further down, so the model has to be there first.
        desk.Until(() => game.View.TryGetView(Self, out body) && body.HasModel);

        desk.Ui.Open(new BigMapPanel(game));
        desk.Until(() => desk.Seen<RawPicture>().Any(map => map.Texture is not null));
        // The panel grows into its place.
        desk.Wait(100);
        Vector2 sheet = Middle(Find("OrrinMapPicture"));
        if (plain)
        {
            Ui windows = desk.PlainWindows(game);
            desk.Plain!.Tell = () => windows.DrawInFront([]);
            windows.Open(new MapWindow());
            sheet = PlainSheet;
        }
        // Steps on the sheet use the same signs as the world, so a north tap is 60 pixels up along
        // Y and an east tap 60 along X.
        desk.TapAt(sheet + way * Beside);
        desk.Wait(100);

        Vector3 gone = game.Player.Position - middle, chest = body!.Node("DBody").Placement.Position;
        // A share of 0.9 lets him stray about 25 degrees from the way that was tapped. The half
        // metre of minimum length keeps a standing player from passing.
        Assert.True(gone.Length() > 0.5f && Vector3.Dot(gone, ahead) > gone.Length() * 0.9f, $"He went {gone}.");
        Assert.True(Vector3.Dot(body.Node("DBack").Placement.Position - chest, ahead) < 0, "He walks backwards.");
        Assert.True(Vector3.Dot(body.Node("DGripR").Placement.Position - chest, right) > 0, "His right hand is on his left.");
        Assert.Equal(way, Turn(Find("Self")));
        desk.Ui.Open(new Holder(new MiniMapHud(game)));
        desk.Until(() => desk.Seen<Picture>().Any(dot => dot.Object.Name == "Marker"));
        Assert.Equal(way, Turn(Find("Self")));
        Assert.True(Vector2.Dot(Middle(Find("Marker")) - Middle(Find("Self")), way) > 0, "Who stands before him is behind him.");

        // It takes the last match because the big and the small map can each hold an element
        // called Self.
        SceneObject Find(string name) => desk.Seen<LayoutRect>().Last(rect => rect.Object.Name == name).Object;
    }

    [Fact]
    public void The_world_is_not_mirrored()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        host.Input.ScreenSize = new Vector2(1280, 720);
        var view = new WorldView(host) { Zoom = 16 };
        // Four seconds pass in small steps before the camera is used to measure.
        for (int i = 0; i < 200; i++)
        {
            host.Frame(0.02);
            view.Sync(new WorldState(() => 0), new GameDataStore(host.Files), Vector3.Zero, 0, 0);
        }
        Vector3 self = view.Cam.ToScreen(Vector3.Zero), right = view.Cam.ToScreen(new Vector3(4, 0, 0)),
            ahead = view.Cam.ToScreen(new Vector3(0, 0, 4));
        // Seen from this camera, east goes to greater X and north to smaller X, while both go to
        // greater Y. A mirrored world would swap the two signs of X.
        Assert.True(right.X > self.X + 20 && right.Y > self.Y + 20, $"{self} {right}");
        Assert.True(ahead.X < self.X - 20 && ahead.Y > self.Y + 20, $"{self} {ahead}");
    }

    private static Vector2 Middle(SceneObject element) => (element.Rect!.Corners.A + element.Rect.Corners.C) / 2;

    /// <summary>Where the upper end of a picture points.</summary>
    private static Vector2 Turn(SceneObject picture)
    {
        // A to B runs along the side of the picture, from its lower to its upper end. Rounding
        // forgives up to 30 degrees: at 10 degrees off north, (0.17, 0.98) becomes (0, 1).
        Vector2 up = Vector2.Normalize(picture.Rect!.Corners.B - picture.Rect.Corners.A);
        return new Vector2(MathF.Round(up.X), MathF.Round(up.Y));
    }
}
