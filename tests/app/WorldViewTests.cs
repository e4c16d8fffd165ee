using System.Numerics;
using Proxa;
using Vantor.Client.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>What one sees of the world: where figures stand, what covers them, and whose names are read.</summary>
public sealed class WorldViewTests : IAsyncLifetime
{
    private GameDataStore _data = null!;

    public async Task InitializeAsync() =>
        _data = await Desk.OwnAsync();

    public Task DisposeAsync() => Task.CompletedTask;

    [Theory]
    [InlineData(WorldEntity.Monster, 3001, "Moss Hog  Lv.1", "Moss Hog")]
    [InlineData(WorldEntity.Npc, 2001, "Captain Brindle", "Captain Brindle")]
    [InlineData(WorldEntity.Player, 2001, "Ann", "Ann")]
    public void Only_creatures_in_the_world_wear_their_level_in_the_name(int kind, long template, string shown, string bare)
    {
        var entity = new WorldEntity { Kind = kind, TemplateId = template, Name = "Ann" };
        Assert.Equal((shown, bare), (WorldView.NameOf(entity, _data), WorldView.BareNameOf(entity, _data)));
    }

    [Fact]
    public void The_world_is_not_mirrored()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        host.Input.ScreenSize = new Vector2(1280, 720);
        var view = new WorldView(host) { Zoom = 16 };
        for (int i = 0; i < 200; i++)
        {
            host.Frame(0.02);
            view.Sync(new WorldState(() => 0), new GameDataStore(host.Files), Vector3.Zero, 0, 0);
        }
        Vector3 self = view.Cam.ToScreen(Vector3.Zero), right = view.Cam.ToScreen(new Vector3(4, 0, 0)),
            ahead = view.Cam.ToScreen(new Vector3(0, 0, 4));
        Assert.True(right.X > self.X + 20 && right.Y > self.Y + 20, $"{self} {right}");
        Assert.True(ahead.X < self.X - 20 && ahead.Y > self.Y + 20, $"{self} {ahead}");
    }

    [Fact]
    public async Task Figures_go_up_a_slope_evenly_and_stand_on_a_bridge()
    {
        NavGrid grid = (await _data.LoadNavAsync(102))!;
        float steepest = 0, highest = grid.WalkHeight(20, 60, 0)!.Value;
        for (float x = 20; x < 40; x += 0.05f)
        {
            float next = Footing.Height(grid, x, 60, highest);
            steepest = MathF.Max(steepest, MathF.Abs(next - highest));
            highest = next;
        }
        Assert.InRange(steepest, 0.001f, 0.1f);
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
        for (int i = 0; i < 40; i++)
        {
            desk.Host.Frame(0.1);
            view.Sync(world, _data, new Vector3(x, grid.WalkHeight(x, z, 0)!.Value, z), 0, 0);
        }
        Renderer house = view.Map.Occluders.Select(thing => thing.Pieces[0])
            .Single(thing => thing.Object.Name == "house_b"
                && thing.WorldBounds.Center is { X: > 25 and < 29, Z: > 32 and < 36 });
        Assert.Equal(seen, house.Material.Color.A == 1);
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
        map.Show(Ground((x, _) => x < wall ? 0 : x > end ? 5 : null));
        var eye = new Vector3(-3, 8, 4);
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
        desk.Until(() =>
        {
            view.Sync(world, _data, Vector3.Zero, 0, 0);
            return view.Views.All(unit => unit.HasModel);
        });
        Quaternion lies = view.Views.First().Object.Find("ground/shadow")!.Placement.Rotation;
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
            return made.Add(new MeshRenderer
            {
                Mesh = new Mesh { Positions = Array.ConvertAll(box.Positions, corner => corner * size), Indices = box.Indices }
                    .Measure(),
            });
        }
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
            Assert.Equal(("", "house house 2 house 3"), (Faint(-6), Faint(2.5f)));
            Assert.Equal(light, shine.Material.Blend);
        }
        Assert.Equal("", Faint(-6));
    }

    [Theory]
    [InlineData(801)]
    [InlineData(802)]
    public void A_shadow_is_as_wide_as_the_mount_however_it_is_turned(int mount)
    {
        using Desk desk = Open();
        var view = new WorldView(desk.Host);
        var world = new WorldState(() => 0);
        for (int uid = 1; uid <= 4; uid++)
            world.Entities[uid] = new WorldEntity
            {
                Uid = uid, Kind = WorldEntity.Player, TemplateId = 1000, Gender = 1, Rider = mount, X = uid * 3, Face = uid * 45
            };
        desk.Until(() =>
        {
            view.Sync(world, _data, Vector3.Zero, 0, 0);
            return view.Views.All(unit => unit.HasModel);
        });
        Assert.All(view.Views, unit =>
        {
            Vector3 size = unit.Model!.Collect<SkinnedRenderer>()[0].Mesh.Bounds.Size;
            Assert.Equal(MathF.Max(size.X, size.Z) / 2 * 1.25f,
                unit.Object.Find("ground/shadow")!.Placement.LocalScale.X, 0.02f);
        });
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
        world.Push(MessageId.ViewChange, new AoIViewChangeData
        {
            LeaveAoi = { 7 }, Bases = { new EntityBase { Uuid = 7, EntityType = WorldEntity.Player, EntityTemplateID = 1000 } },
        });
        desk.Until(() => Model()?.StartsWith("body", StringComparison.Ordinal) == true);
    }

    [Fact]
    public void Whoever_gets_a_new_name_wears_it_at_once()
    {
        using Desk desk = Open();
        var view = new WorldView(desk.Host);
        var world = new WorldState(() => 0);
        WorldEntity ann = world.Entities[1] = new WorldEntity { Uid = 1, Kind = WorldEntity.Player, TemplateId = 1000 };
        foreach (string name in (string[])["Ann", "Anna"])
        {
            ann.Name = name;
            view.Sync(world, _data, Vector3.Zero, 0, 0);
            Assert.Equal(name, desk.Host.Scene.Root.Collect<WorldText>().Single().Text);
        }
    }

    [Fact]
    public void Whoever_strikes_does_so_to_the_end_and_goes_on_as_before()
    {
        using Desk desk = Open();
        var view = new WorldView(desk.Host);
        var world = new WorldState(() => 0);
        WorldEntity hog = world.Entities[7] = new WorldEntity { Uid = 7, Kind = WorldEntity.Monster, TemplateId = 3001 };
        desk.Host.Tick = () => view.Sync(world, _data, Vector3.Zero, 0, 0);
        desk.Until(() => view.Views.Any(unit => unit.HasModel));
        ClipPlayer player = view.Views.Single().Model!.Get<ClipPlayer>()!;
        var seen = new List<string>();
        void Go(float seconds, float speed = 0)
        {
            for (float time = 0; time < seconds; time += 0.05f)
            {
                hog.X += speed * 0.05f;
                desk.Host.Frame(0.05);
                seen.Add(player.Clip!.Name.Split('_')[^1]);
            }
        }
        foreach (float speed in (float[])[0, 3])
        {
            Go(1, speed);
            view.ShowAttack(7, 0);
            Go(1, speed);
        }
        view.ShowAttack(7, 0);
        hog.Dead = true;
        Go(2);
        view.ShowAttack(7, 0);
        Go(1);
        Assert.Equal(["Idle", "Attacking1", "Idle", "Walking", "Attacking1", "Walking", "Die"],
            seen.Where((clip, i) => i == 0 || seen[i - 1] != clip));
        // Each strike takes six tenths of a second.
        Assert.InRange(seen.Count(clip => clip == "Attacking1"), 22, 26);
    }

    [Fact]
    public void Who_rides_into_battle_strikes_from_there()
    {
        using Desk desk = Open();
        var view = new WorldView(desk.Host);
        var world = new WorldState(() => 0);
        world.Entities[1] = new WorldEntity { Uid = 1, Kind = WorldEntity.Player, TemplateId = 1000, Gender = 1, Rider = 802 };
        desk.Host.Tick = () => view.Sync(world, _data, Vector3.Zero, 0, 0);
        ClipPlayer? Rider() => view.Views.Single().Figure?.Collect<ClipPlayer>().FirstOrDefault();
        desk.Until(() => view.Views.Count == 1 && view.Views.Single() is { HasModel: true } one && one.Figure != one.Model
            && Rider()?.Clip is not null);
        Assert.EndsWith("Idle", Rider()!.Clip!.Name);
        view.ShowAttack(1, 0);
        desk.Host.Frame(0.05);
        Assert.EndsWith("Attacking1", Rider()!.Clip!.Name);
    }

    [Fact]
    public void Whoever_has_work_does_it()
    {
        using Desk desk = Open();
        var view = new WorldView(desk.Host);
        var world = new WorldState(() => 0);
        world.Entities[7] = new WorldEntity { Uid = 7, Kind = WorldEntity.Npc, TemplateId = 2002 };
        desk.Host.Tick = () => view.Sync(world, _data, Vector3.Zero, 0, 0);
        desk.Until(() => view.Views.Any(unit => unit.HasModel));
        Assert.EndsWith("Work", view.Views.Single().Model!.Get<ClipPlayer>()!.Clip!.Name);
    }

    [Fact]
    public void The_bar_over_a_head_is_the_life_that_is_left()
    {
        using Desk desk = Open();
        var view = new WorldView(desk.Host);
        var world = new WorldState(() => 0);
        WorldEntity hog = world.Entities[2] = new WorldEntity
        {
            Uid = 2, Kind = WorldEntity.Monster, TemplateId = 3001, MaxHp = 100, Sp = 60, MaxSp = 80
        };
        (float Width, float Left) With(long life)
        {
            hog.Hp = life;
            view.Sync(world, _data, Vector3.Zero, 0, 0);
            Placement bar = view.Views.Single().Object.Collect<MeshRenderer>().Last(part => part.Object.Name == "hp")
                .Object.Placement;
            return (bar.LocalScale.X, bar.LocalPosition.X - bar.LocalScale.X / 2);
        }
        var (whole, left) = With(100);
        var (hurt, begins) = With(30);
        Assert.Equal(whole * 0.3f, hurt, 0.001f);
        Assert.Equal(left, begins, 0.001f);
    }

    [Fact]
    public void Everybody_has_a_name_but_none_lies_on_that_of_who_is_chosen_or_nearer()
    {
        const int Self = 1, Far = 2, Hog = 3, Crowd = 10, Hurt = Crowd + 8;
        using Desk desk = Open();
        desk.Host.WorldFont = new FontFace("Quicksand Medium", "Quicksand");
        var view = new WorldView(desk.Host) { Zoom = 24 };
        var world = new WorldState(() => 0) { SelfId = Self };
        void Add(int uid, int kind, long template, float x, float z) =>
            world.Entities[uid] =
                new WorldEntity { Uid = uid, Kind = kind, TemplateId = template, Name = $"Who {uid}", X = x, Z = z };
        Add(Self, WorldEntity.Player, 1000, 0, 0);
        Add(Far, WorldEntity.Npc, 2001, 8, 11.5f);
        Add(Hog, WorldEntity.Monster, 3001, -7, -4);
        for (int i = 0; i < 9; i++)
            Add(Crowd + i, WorldEntity.Player, 1000, 2 + i % 3 * 0.8f, 2 + i / 3 * 0.8f);
        (world.Entities[Hurt].Hp, world.Entities[Hurt].MaxHp) = (40, 100);
        List<UnitView> Named(long chosen)
        {
            for (int i = 0; i < 60; i++)
            {
                desk.Host.Frame(0.05);
                view.Sync(world, _data, Vector3.Zero, chosen, 0);
            }
            return [.. view.Views.Where(unit => unit.Plate.Named)];
        }
        Named(0);
        // How high a name stands is known with the model.
        desk.Until(() => view.Views.All(unit => unit.HasModel));

        foreach (long chosen in (long[])[0, Crowd, Crowd + 4, Crowd + 8])
        {
            List<UnitView> named = Named(chosen);
            Assert.Superset(new HashSet<long> { Self, Far, Hog, chosen == 0 ? Crowd : chosen },
                named.Select(unit => unit.Uid).ToHashSet());
            Assert.Equal(chosen == 0 ? [] : [chosen], view.Views
                .Where(unit => unit.Object.FindNamed("target ring")?.ActiveInTree == true).Select(unit => unit.Uid));
            // Nobody takes another one's full life for that of the name beside it.
            Assert.Equal(named.Where(unit => unit.Entity.Kind == WorldEntity.Player).Select(unit => unit.Uid).Append(Hurt)
                .Distinct().Order(), view.Views.Where(unit => unit.Object.FindNamed("hp")?.ActiveInTree == true)
                .Select(unit => unit.Uid).Order());
            Box[] places = [.. named.Select(unit => unit.Plate.Place(view.Cam, desk.Host.WorldFont)!.Value)];
            Assert.DoesNotContain(places, place => places.Count(other => other.Meets(place)) > 1);
            // Whoever taps a name means whose it is, whoever stands behind it.
            Assert.Equal(named.Select(unit => unit.Uid), places.Select(place => view.PickUnit(place.Center, 0, finger: true)));
        }
    }

    [Theory]
    [InlineData(3001)]
    [InlineData(3009)]
    public void A_name_hangs_right_above_a_head_however_high_that_is(int creature)
    {
        using Desk desk = Open();
        var view = new WorldView(desk.Host);
        var world = new WorldState(() => 0);
        world.Entities[7] = new WorldEntity { Uid = 7, Kind = WorldEntity.Monster, TemplateId = creature };
        desk.Host.Tick = () => view.Sync(world, _data, Vector3.Zero, 0, 0);
        desk.Until(() => view.Views.SingleOrDefault() is { HasModel: true });
        UnitView unit = view.Views.Single();
        float head = PlayerLook.RoomOf(unit.Model!)!.Value.Max.Y, name = unit.Plate.Object.Placement.Position.Y;
        Assert.True(name - head is > 0.2f and < 0.7f, $"The head is {head} metres high, and the name {name}.");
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
            view.Sync(world, _data, Vector3.Zero, kind, 0);
            Color ring = desk.Seen<MeshRenderer>().Single(part => part.Object.Name == "target ring").Material.Color;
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
        Vector3 beside = view.Cam.Object.Placement.Right * 0.9f;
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
        for (int i = 0; i < 8 * 8; i++)
        {
            float? here = height(i % 8, i / 8);
            file[64 + i * 4] = (byte)(here is null ? 0 : 0x80);
            BitConverter.TryWriteBytes(file.AsSpan(66 + i * 4), (short)((here ?? 0) * 100));
        }
        return new NavGrid(file);
    }

    /// <summary>A window as large as a camera takes it to be before anything is drawn.</summary>
    private static Desk Open()
    {
        var desk = new Desk();
        desk.Host.Input.ScreenSize = new Vector2(1280, 720);
        return desk;
    }
}
