/*
 * Tests WorldView and what it rests on: the footing of figures, the picking of ground and units,
 * and the thinning of whatever hides the player. Most tests fill a WorldState, let WorldView.Sync
 * bring the figures and the camera up to date over many frames, and then look at the scene or tap
 * a projected point. Models load and the camera moves meanwhile, so the frames have to run before
 * anything is asserted. Ground makes small maps out of a height function, and Open makes the Desk
 * that most tests draw on.
 */
using System.Numerics;
using Proxa;
using Vantor.Client.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>What one sees of the world: where figures stand, what covers them, and whom one taps.</summary>
public sealed class WorldViewTests : IAsyncLifetime
{
    /// <summary>
    /// xUnit makes a new instance for each test and awaits InitializeAsync first, so the tests find
    /// this filled.
    /// </summary>
    private GameDataStore _data = null!;

    public async Task InitializeAsync() =>
        _data = await Desk.OwnAsync();

    public Task DisposeAsync() => Task.CompletedTask;

    [Fact]
    public void The_world_is_not_mirrored()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        host.Input.ScreenSize = new Vector2(1280, 720);
        var view = new WorldView(host) { Zoom = 16 };
        // Four seconds in small steps let the camera come to rest before anything is measured.
        for (int i = 0; i < 200; i++)
        {
            host.Frame(0.02);
            view.Sync(new WorldState(() => 0), new GameDataStore(host.Files), Vector3.Zero, 0, 0);
        }
        // East and north both raise Y on the screen, and only X tells them apart: east goes right,
        // north goes left. In a mirrored world these two would change sides.
        Vector3 self = view.Cam.ToScreen(Vector3.Zero), right = view.Cam.ToScreen(new Vector3(4, 0, 0)),
            ahead = view.Cam.ToScreen(new Vector3(0, 0, 4));
        Assert.True(right.X > self.X + 20 && right.Y > self.Y + 20, $"What lies east of {self} is seen at {right}.");
        Assert.True(ahead.X < self.X - 20 && ahead.Y > self.Y + 20, $"What lies north of {self} is seen at {ahead}.");
    }

    [Fact]
    public async Task Figures_go_up_a_slope_evenly_and_stand_on_a_bridge()
    {
        NavGrid grid = (await _data.LoadNavAsync(102))!;
        float steepest = 0, highest = grid.WalkHeight(20, 60, 0)!.Value;
        // Each height found is handed to the next step, as for somebody who walks. In spite of its
        // name, highest is the height of the last step.
        for (float x = 20; x < 40; x += 0.05f)
        {
            float next = Footing.Height(grid, x, 60, highest);
            steepest = MathF.Max(steepest, MathF.Abs(next - highest));
            highest = next;
        }
        // The lower bound makes sure that the way climbs at all; the upper one allows no jump of
        // more than 0.1 within a step of 0.05.
        Assert.InRange(steepest, 0.001f, 0.1f);
        // Two floors lie over each other here, and the height one comes from decides between them:
        // from 0 one stays on the bridge at 0, from -3 one stands at about -3.1 below it.
        Assert.Equal((0, -3.1f), (Footing.Height(grid, 50.3f, 48.2f, 0), MathF.Round(Footing.Height(grid, 50.3f, 48.2f, -3), 1)));
        // What lies on the bridge isn't told to lie under it.
        const long Bridge = 10203;
        Assert.True(_data.Rules.PlaceOf(102)!.TryFind(Bridge, out Vector3 bridge));
        Assert.Equal(0, Footing.Height(grid, bridge.X, bridge.Z, bridge.Y));
        // Nobody stands in a wall, but if he is told to, it is where he was told.
        Assert.Equal(7, Footing.Height(grid, -5, 3, 7));
    }

    [Theory]
    [InlineData(32, 30, true)]
    [InlineData(29.5f, 37.5f, false)]
    public async Task A_house_is_whole_for_who_stands_before_it_and_faint_behind_it(float x, float z, bool seen)
    {
        NavGrid grid = (await _data.LoadNavAsync(101))!;
        using Desk desk = Open();
        var view = new WorldView(desk.Host);
        view.Map.Show(grid);
        Task<bool?> scene = view.Map.LoadSceneAsync(_data.Scene(101)!.Resource);
        desk.Until(() => scene.IsCompleted);
        var world = new WorldState(() => 0);
        // Sync runs once in each frame, for four seconds in all, so that the camera arrives and
        // the house has time to fade.
        for (int i = 0; i < 40; i++)
        {
            desk.Host.Frame(0.1);
            view.Sync(world, _data, new Vector3(x, grid.WalkHeight(x, z, 0)!.Value, z), 0, 0);
        }
        // The name alone may fit several houses, so the middle of its bounds has to lie in this
        // spot too. Single fails if none or more than one is left.
        Renderer house = view.Map.Occluders.Select(thing => thing.Pieces[0])
            .Single(thing => thing.Object.Name == "house_b"
                && thing.WorldBounds.Center is { X: > 25 and < 29, Z: > 32 and < 36 });
        Assert.Equal(seen, house.Material.Color.A == 1);
        // There and back again: a spot four metres to the east is turned into a pixel, and a tap
        // on that pixel must find the ground within 0.3 of it.
        Vector3 free = new(x + 4, grid.WalkHeight(x + 4, z, 0)!.Value, z), pixel = view.Cam.ToScreen(free);
        Assert.InRange(Vector3.Distance(free, view.PickGround(new Vector2(pixel.X, pixel.Y))!.Value), 0, 0.3f);
    }

    /// <summary>Low ground, a wall, and a plateau five metres high behind it.</summary>
    [Theory]
    [InlineData(3, 3, 1.5f, 0, 0f)]
    [InlineData(3, 3, 3.5f, 0, 0f)]
    [InlineData(3, 3, 6.5f, 5, 5f)]
    [InlineData(3, 3, 6.5f, 8, null)]
    [InlineData(1, 6, 7.5f, 3, null)]
    public void Who_taps_a_cliff_means_the_ground_right_before_it(int wall, int end, float x, float y, float? height)
    {
        var map = new MapRenderer(new ContentFiles("none", "none"), new SceneObject("map"));
        // With wall and end both 3, columns 0 to 2 are low, 3 is wall, and 4 to 7 are the plateau.
        map.Show(Ground((x, _) => x < wall ? 0 : x > end ? 5 : null));
        var eye = new Vector3(-3, 8, 4);
        // The eye is at height 8. Aimed at 3.5 and 0, the ray meets the wall at about 0.6, just
        // past the low ground, and so means that. In the last row it meets the wall at x = 1 while
        // still about 6 high, and sinks below the plateau's level before it gets there: nothing is
        // meant. A level ray never comes down either.
        Assert.Equal(height, map.PickGround(new Ray(eye, Vector3.Normalize(new Vector3(x, y, 4) - eye)))?.Y);
    }

    [Theory]
    [InlineData(0.5f, 0)]
    [InlineData(0, 0.5f)]
    [InlineData(-0.25f, 0.5f)]
    public void A_shadow_lies_flat_on_a_slope_wherever_one_looks(float east, float north)
    {
        using Desk desk = Open();
        var view = new WorldView(desk.Host);
        view.Map.Show(Ground((x, z) => 10 + east * x + north * z));
        var world = new WorldState(() => 0);
        world.Entities[1] = new WorldEntity
        {
            Uid = 1, Kind = WorldEntity.Player, TemplateId = 1000, Gender = 1, X = 4, Y = 10, Z = 4, Face = 60
        };
        // The model is loaded while frames go by, so Sync is repeated until the figure has one.
        desk.Until(() =>
        {
            view.Sync(world, _data, Vector3.Zero, 0, 0);
            return view.Views.All(unit => unit.HasModel);
        });
        Quaternion lies = view.Views.First().Object.Find("ground/shadow")!.Placement.Rotation;
        // A plane that rises by east and north has the normal (-east, 1, -north). For 0.5 and 0
        // that is about (-0.45, 0.89, 0), and the product of two unit vectors is 1 only if they
        // point the same way.
        Assert.Equal(1, Vector3.Dot(Vector3.Transform(Vector3.UnitY, lies), Vector3.Normalize(new(-east, 1, -north))), 0.001f);
    }

    [Fact]
    public void A_house_gives_way_as_a_whole_though_it_hangs_on_the_ground()
    {
        var scene = new SceneObject("scene");
        MeshRenderer Put(string name, SceneObject parent, Vector3 at, Vector3 size)
        {
            var made = new SceneObject(name, parent);
            made.Placement.SetLocal(at, Quaternion.Identity, Vector3.One);
            Mesh box = Shapes.Cube();
            // The size goes into the corners and not into the placement, or the roof would shrink
            // with the thin post it hangs on.
            return made.Add(new MeshRenderer
            {
                Mesh = new Mesh { Positions = Array.ConvertAll(box.Positions, corner => corner * size), Indices = box.Indices }
                    .Measure(),
            });
        }
        // House and tree both hang below the ground, so a common parent alone doesn't make things
        // one house. The roof and the lamp hang on the post, while the halo stands by itself in
        // the scene.
        MeshRenderer ground = Put("ground", scene, new(0, -0.5f, 0), new(60, 1, 60)),
            post = Put("house", new SceneObject("street", ground.Object), new(0, 1.5f, 0), new(0.1f, 3, 0.1f)),
            roof = Put("house 2", post.Object, new(0, 1.5f, 0), new(6, 0.2f, 6)),
            shine = Put("house 3", post.Object, new(-2, 1, -3), new(0.6f, 0.6f, 0.1f)),
            halo = Put("halo", scene, new(0, 1, 0), new(4, 4, 4)),
            tree = Put("tree", ground.Object, new(12, 2.5f, 0), new(2, 5, 2));
        // Light hides nobody, and never becomes anything but light. The first piece of a house may be its lamp.
        var light = (Blend.SourceAlpha, Blend.One);
        post.Material.Blend = shine.Material.Blend = halo.Material.Blend = light;
        var map = new MapRenderer(new ContentFiles("none", "none"), new SceneObject("map"));
        // The blends must be set before this, since the map sorts out here what can hide somebody.
        map.FindOccluders(scene);
        var occluders = new Occluders(map);
        string Faint(float z)
        {
            occluders.Thin(new Vector3(0, 8, -12), new Vector3(0, 0, z));
            return string.Join(' ', new[] { ground, post, roof, shine, halo, tree }
                .Where(thing => thing.Material.Color.A < 1).Select(thing => thing.Object.Name));
        }

        for (int time = 0; time < 2; time++)
        {
            // To z = -6 the line of sight passes in front of everything. To 2.5 it goes through
            // the roof at about z = -2, and post and lamp must fade along with it. It crosses the
            // halo too, which stays as it is. The second round shows that fading can be undone and
            // repeated.
            Assert.Equal(("", "house house 2 house 3"), (Faint(-6), Faint(2.5f)));
            Assert.Equal(light, shine.Material.Blend);
        }
        Assert.Equal("", Faint(-6));
    }

    /// <summary>A server may reuse a number at once.</summary>
    [Fact]
    public void Whoever_becomes_another_looks_like_him()
    {
        using Desk desk = Open();
        var view = new WorldView(desk.Host);
        var world = new WorldState(() => 0);
        world.Entities[7] = new WorldEntity { Uid = 7, Kind = WorldEntity.Monster, TemplateId = 3001 };
        string? Model()
        {
            view.Sync(world, _data, Vector3.Zero, 0, 0);
            return view.Views.Single().Model?.Name;
        }
        desk.Until(() => Model() is not null);
        // The old one leaves and the new one comes under number 7 in a single message, so no Sync
        // ever sees the number missing.
        world.Push(MessageId.ViewChange, new AoIViewChangeData
        {
            LeaveAoi = { 7 }, Bases = { new EntityBase { Uuid = 7, EntityType = WorldEntity.Player, EntityTemplateID = 1000 } },
        });
        desk.Until(() => Model()?.StartsWith("body", StringComparison.Ordinal) == true);
    }

    [Fact]
    public void Whoever_is_told_of_anew_keeps_his_figure()
    {
        using Desk desk = Open();
        var view = new WorldView(desk.Host);
        var world = new WorldState(() => 0);
        var ann = new EntityBase { Uuid = 7, EntityType = WorldEntity.Player, EntityTemplateID = 1000, EquipInfo = { 401 } };
        SceneObject? Seen()
        {
            // BReset announces everybody afresh, yet the same Ann must not cost her a new model.
            world.Push(MessageId.ViewChange, new AoIViewChangeData { BReset = true, Bases = { ann } });
            view.Sync(world, _data, Vector3.Zero, 0, 0);
            return view.Views.Single().Model;
        }
        SceneObject? first = null;
        desk.Until(() => (first = Seen()) is not null);
        Assert.Same(first, Seen());
        // Other clothes are put on him; somebody else with his number is another figure.
        SceneObject figure = view.Views.Single().Object;
        // Without the clothes the Model is replaced, but the figure's Object that carries it has
        // to stay.
        ann.EquipInfo.Clear();
        desk.Until(() => Seen() != first);
        Assert.Same(figure, view.Views.Single().Object);
        // Number and template are still the same, so the name alone tells that this is somebody
        // else.
        ann.Name = "Ben";
        Seen();
        Assert.NotSame(figure, view.Views.Single().Object);
    }

    [Fact]
    public void Whoever_has_work_does_it()
    {
        using Desk desk = Open();
        var view = new WorldView(desk.Host);
        var world = new WorldState(() => 0);
        world.Entities[7] = new WorldEntity { Uid = 7, Kind = WorldEntity.Npc, TemplateId = 2002 };
        // Until draws the frames, and with the tick set, each of them syncs the view as well.
        desk.Host.Tick = () => view.Sync(world, _data, Vector3.Zero, 0, 0);
        desk.Until(() => view.Views.Any(unit => unit.HasModel));
        Assert.EndsWith("Work", view.Views.Single().Model!.Get<ClipPlayer>()!.Clip!.Name);
    }

    [Fact]
    public void Only_creatures_stand_in_a_red_ring()
    {
        using Desk desk = Open();
        var view = new WorldView(desk.Host);
        var world = new WorldState(() => 0);
        foreach (int kind in (int[])[WorldEntity.Monster, WorldEntity.Player, WorldEntity.Npc])
        {
            world.Entities[kind] = new WorldEntity { Uid = kind, Kind = kind, X = kind * 2 };
            // The kind serves as the number too, so that each newcomer is the target in his turn.
            view.Sync(world, _data, Vector3.Zero, kind, 0);
            Color ring = desk.Seen<MeshRenderer>().Single(part => part.Object.Name == "target ring").Material.Color;
            // Red is taken to mean that green is less than half of it. Single above also demands
            // that just one ring is seen.
            Assert.Equal(kind == WorldEntity.Monster, ring.G < ring.R / 2);
        }
    }

    [Fact]
    public void Whoever_taps_a_gate_or_somebody_means_him_and_not_the_ground_beside()
    {
        const int Gate = 2;
        using Desk desk = Open();
        var view = new WorldView(desk.Host);
        var world = new WorldState(() => 0);
        world.Entities[Gate] = new WorldEntity { Uid = Gate, Kind = WorldEntity.Npc, TemplateId = 4001, X = 2, Z = 3 };
        // It is seen, and tapped, from where the camera has come to rest.
        desk.Host.Tick = () => view.Sync(world, _data, Vector3.Zero, 0, 0);
        for (int i = 0; i < 60; i++)
            desk.Host.Frame(0.05);
        // Turns a point of the world into a pixel and taps there; 0 means that nobody was hit.
        long Tapped(float x, float y, float z, bool finger = true)
        {
            Vector3 at = view.Cam.ToScreen(new Vector3(x, y, z));
            return view.PickUnit(new Vector2(at.X, at.Y), 0, finger);
        }
        // It stands a little behind the spot where one steps through, and is wide.
        Assert.Equal((Gate, Gate, Gate), (Tapped(2, 0, 3), Tapped(2.75f, 1.8f, 4.05f), Tapped(3.5f, 1.3f, 3.5f)));
        Assert.Equal((0, 0), (Tapped(5, 0, 0), Tapped(6, 0, 8.7f)));

        // A finger covers whom it means; the mouse points at him.
        world.Entities[Gate] = new WorldEntity { Uid = Gate, Kind = WorldEntity.Npc, TemplateId = 2001, X = 2, Z = 3 };
        desk.Host.Frame(0.05);
        // Measured along the camera's right, so that the tap lands 0.9 beside him on the screen
        // however the camera is turned.
        Vector3 beside = view.Cam.Object.Placement.Right * 0.9f;
        // At that distance the finger still finds him and the mouse doesn't; the mouse has to be
        // on his body.
        Assert.Equal((Gate, 0, Gate), (Tapped(2 + beside.X, 0.8f, 3 + beside.Z), Tapped(2 + beside.X, 0.8f, 3 + beside.Z, false),
            Tapped(2, 1.6f, 3, false)));
    }

    [Fact]
    public void Of_several_who_stand_together_the_one_is_meant_who_was_tapped()
    {
        using Desk desk = Open();
        var view = new WorldView(desk.Host);
        var world = new WorldState(() => 0);
        // The first and the last known are as near to the finger as the one between them.
        foreach (int uid in (int[])[3, 1, 2])
            world.Entities[uid] = new WorldEntity { Uid = uid, Kind = WorldEntity.Monster, TemplateId = 3001, X = uid * 0.7f };
        desk.Host.Tick = () => view.Sync(world, _data, Vector3.Zero, 0, 0);
        desk.Wait(60);
        Assert.Equal([1, 2, 3], Enumerable.Range(1, 3).Select(uid =>
        {
            Vector3 at = view.Cam.ToScreen(new Vector3(uid * 0.7f, 0.5f, 0));
            return view.PickUnit(new Vector2(at.X, at.Y), 0, finger: true);
        }));
    }

    /// <summary>Eight metres to each side. Where it has no height is a wall.</summary>
    private static NavGrid Ground(Func<int, int, float?> height)
    {
        byte[] file = new byte[64 + 8 * 8 * 4];
        foreach (var (at, value) in ((int, int)[])[(20, 8), (24, 8), (28, 8), (48, 64)])
            BitConverter.TryWriteBytes(file.AsSpan(at), value);
        // The cells begin at byte 64 with four bytes each, row by row: cell 10 is x = 2, z = 1.
        for (int i = 0; i < 8 * 8; i++)
        {
            float? here = height(i % 8, i / 8);
            // The first byte of a cell tells ground (0x80) from wall (0).
            file[64 + i * 4] = (byte)(here is null ? 0 : 0x80);
            // Heights are kept in hundredths in the cell's last two bytes, so 5 becomes 500; a
            // wall gets 0.
            BitConverter.TryWriteBytes(file.AsSpan(66 + i * 4), (short)((here ?? 0) * 100));
        }
        return new NavGrid(file);
    }

    /// <summary>A window as large as a camera takes it to be before anything is drawn.</summary>
    private static Desk Open()
    {
        var desk = new Desk();
        // This replaces the larger size that Desk sets, and has to be done before a view is made.
        desk.Host.Input.ScreenSize = new Vector2(1280, 720);
        return desk;
    }
}
