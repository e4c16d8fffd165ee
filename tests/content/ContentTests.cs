/*
 * Checks the made content from two sides. Some tests run the makers and measure their output:
 * sounds as samples, pictures as pixels, models as corner points. The others compare the tables of
 * places, quests, creatures and items with one another, so that a quest names nothing that is
 * missing or out of reach. Apart from the lazily made Park, which two tests only read, they share
 * the static tables, and one test works on the content already built on disk.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;
using System.Text.Json.Nodes;
using OrrinKRAE.Agreed;
using SkiaSharp;
using Vantor.Client.Game;

namespace OrrinKRAE.Content.Tests;

/// <summary>The maker of the content: the same every time, and strict about what belongs together.</summary>
public class ContentTests
{
    /// <summary>A pond in the south-west, and in the middle one of everything that is in somebody's way.</summary>
    private static readonly Lazy<(Place Place, ModelDraft Scene)> Park = new(() =>
    {
        // Flat ground of 48 by 48 m with water where x is below 14 and z below 20.
        var place = new Place
        {
            Entry = 1, Name = "", File = "", Size = 48, Start = default, Height = (_, _) => 0,
            Cover = (x, z) => x < 14 && z < 20 ? Ground.Water : Ground.Grass,
        };
        // One prop of each kind that blocks and has a width, all on the same spot. They can
        // overlap because their corners are later looked up by the kind's name. The turn of 40
        // degrees shows up a footprint that is turned differently from its model.
        place.Props.AddRange(Country.Places.SelectMany(other => other.Standing).Select(thing => thing.Kind).Distinct()
            .Where(kind => PropShapes.Of(kind) is { Blocks: true, HalfX: > 0 }).Select(kind => new Prop(kind, 24, 24, 40)));
        return (place, SceneMaker.Make(place));
    });

    [Fact]
    public void The_same_sources_make_the_same_bytes()
    {
        // Each maker runs twice and the bytes are compared, so a time stamp or an unseeded random
        // number in the output would fail here.
        foreach (Func<byte[]> make in (Func<byte[]>[])[DataFiles.Rules, DataFiles.Server,
            () => NavMaker.Make(Country.Places[0]), () => GltfWriter.Write(Catalog.Models[0].Make()),
            () => GltfWriter.Write(SceneMaker.Make(Country.Places[^1])), () => Sounds.All[0].Make().Wav(),
            Screens.All.Last().Json])
            Assert.Equal(make(), make());
    }

    [Fact]
    public void A_lost_or_broken_file_is_made_again_and_nothing_else()
    {
        string made = AppContext.BaseDirectory;
        // Climbs from the test's folder to the one that holds build/content. The content must have
        // been built before: above the root the path becomes null and the test fails with an
        // exception.
        while (!Directory.Exists(Path.Combine(made, "build", "content")))
            made = Path.GetDirectoryName(made)!;
        made = Path.Combine(made, "build", "content");
        string folder = Directory.CreateTempSubdirectory("krae-content").FullName;
        // Works on a copy, so that the built content itself stays whole.
        foreach (string file in Directory.EnumerateFiles(made, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(folder, Path.GetRelativePath(made, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
        // One file is deleted and the other emptied, so the maker must look at what a file
        // contains and not just whether it exists.
        string[] harmed = ["data/gamedata.json", "icons/apple_red.png"];
        File.Delete(Path.Combine(folder, harmed[0]));
        File.WriteAllText(Path.Combine(folder, harmed[1]), "");
        // Taken after the copying and the harm, so a later write time can only come from the
        // maker.
        DateTime before = DateTime.UtcNow;

        // Runs the maker's entry point inside this process. The outer array is the argument list,
        // whose single argument is the string array with the folder.
        Assert.Equal(0, typeof(Country).Assembly.EntryPoint!.Invoke(null, [new[] { folder }]));

        Assert.All(Directory.EnumerateFiles(made, "*", SearchOption.AllDirectories), file => Assert.True(File.ReadAllBytes(file)
            .AsSpan().SequenceEqual(File.ReadAllBytes(Path.Combine(folder, Path.GetRelativePath(made, file)))), file));
        // The two lists of the maker itself are written again along with the harmed files; any
        // further name here would mean needless work. The expected names stand in ordinal order.
        Assert.Equal(["content.json", .. harmed, "made-by"],
            Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories)
                .Where(file => File.GetLastWriteTimeUtc(file) >= before).Select(file => Path.GetRelativePath(folder, file))
                .Order(StringComparer.Ordinal));
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_second_of_sound_lasts_a_second()
    {
        byte[] file = new Synth(1).Wav();
        // The sample rate stands at byte 24 of a WAV file and the samples begin at 44. One second
        // at 22050 samples of two bytes is 44100 bytes.
        Assert.Equal(BitConverter.ToInt32(file, 24) * sizeof(short), file.Length - 44);
    }

    [Fact]
    public void Each_instrument_plays_the_note_that_was_written_when_it_was_written()
    {
        // Note 69 is the A of 440 Hz in MIDI numbering, so the slide, which takes hertz, and the
        // others, which take notes, can be held to the same pitch.
        const int Rate = 22050, Note = 69, Hertz = 440;
        const double At = 0.25, Volume = 0.5;
        // The length is how long the sound may be heard and not the duration passed in: the pipe
        // gets 0.2 s but dies away within 0.5 s.
        foreach (var (name, length, play) in new (string, double, Func<Synth, Synth>)[]
        {
            ("a string", 0.5, synth => synth.Pluck(At, Note, Volume, 0.5)),
            ("a pipe", 0.5, synth => synth.Pipe(At, Note, 0.2, Volume)),
            ("a chord", 1, synth => synth.Pad(At, 0.2, Volume, Note)),
            ("a slide", 0.5, synth => synth.Slide(At, Hertz, Hertz, 0.5, Volume)),
        })
        {
            short[] heard = MemoryMarshal.Cast<byte, short>(play(new Synth(2)).Wav().AsSpan(44)).ToArray();
            // The index of a sample divided by the rate is its time in seconds. The first sound
            // may come at most 10 ms late.
            Assert.InRange(Array.FindIndex(heard, sample => sample != 0) / (double)Rate, At, At + 0.01);
            // The sound must last into the final fifth of its length and not beyond: for the
            // string, between 0.65 and 0.75 s.
            Assert.InRange(Array.FindLastIndex(heard, sample => sample != 0) / (double)Rate, At + length * 0.8, At + length);
            // Counts how often the wave rises through zero in 2205 samples from 0.3 s on, when all
            // of them sound. 440 Hz gives 44 in a tenth of a second, and one more or less is
            // allowed for where the window cuts.
            int waves = Enumerable.Range((int)(0.3 * Rate), Rate / 10).Count(i => heard[i] < 0 && heard[i + 1] >= 0);
            Assert.True(Math.Abs(waves - Hertz / 10) <= 1, $"{name} swings {waves} times in a tenth of a second");
        }
    }

    [Fact]
    public void What_stands_in_a_place_stands_there_on_its_map()
    {
        // Draws one pixel per metre. The pole is in both pictures, so comparing them leaves only
        // what the house changes.
        static SKColor[] Map(params Prop[] things)
        {
            var place = new Place
            {
                Entry = 1, Name = "", File = "", Size = 96, Start = default, Height = (_, _) => 0, Cover = (_, _) => Ground.Grass,
            };
            place.Props.AddRange([new Prop("pole", 48, 48), .. things]);
            using SKBitmap map = SceneMaker.Map(place, 1);
            return map.Pixels;
        }
        SKColor[] before = Map(), built = Map(new Prop("house_b", 70, 20));
        // A pixel's index is row * 96 + column. The house at z 20 thus shows around row 96 - 20 =
        // 76.
        int[] house = [.. Enumerable.Range(0, 96 * 96).Where(pixel => before[pixel] != built[pixel])];
        Assert.NotEmpty(house);
        // A picture begins in the north.
        Assert.All(house, pixel =>
            Assert.InRange(Vector2.Distance(new Vector2(pixel % 96, 96 - pixel / 96), new Vector2(70, 20)), 0, 10));
    }

    /// <summary>Each corner of the ground has the place in its picture where that was painted.</summary>
    [Fact]
    public void Water_is_painted_where_it_lies_and_its_shore_beside_it()
    {
        var (place, scene) = Park.Value;
        var land = new Land(place, []);
        // Both points are on land: the first lies 18 - 14 = 4 m east of the pond, the second 26 -
        // 20 = 6 m north of it.
        Assert.Equal((4, 6), (MathF.Round(land.ToWater(18, 10)), MathF.Round(land.ToWater(7, 26))));
        ILookup<bool, bool> blue = scene.Nodes
            .Where(node => node.Name.StartsWith("ground 0 0 ", StringComparison.Ordinal)).SelectMany(node =>
            {
                using SKBitmap picture = SKBitmap.Decode(node.Picture);
                // Texture coordinates run from 0 to 1, so 1 must land on the last pixel and not
                // one past it.
                SKColor Seen(Vector2 at) =>
                    picture.GetPixel((int)(at.X * (picture.Width - 1)), (int)(at.Y * (picture.Height - 1)));
                // The array forces the colours to be read now; a lazy sequence would read the
                // picture after it was disposed.
                return node.Mesh!.Positions.Zip(node.Mesh.Uvs, (at, uv) => (at, Color: Seen(uv))).ToArray();
            }).ToLookup(corner => place.Cover(corner.at.X, corner.at.Z) == Ground.Water,
                corner => corner.Color.Blue > corner.Color.Red);
        // A tenth of the corners may differ. Both comparisons are strict, so they also fail when
        // there are no corners of that sort at all.
        Assert.True(blue[true].Count(seen => seen) > blue[true].Count() * 0.9f, "there is dry water");
        Assert.True(blue[false].Count(seen => seen) < blue[false].Count() * 0.1f, "there is wet grass");
    }

    /// <summary>Shadows fall away from the sun, slopes toward it are bright, and windows shine on what is before them.</summary>
    [Fact]
    public void Light_falls_on_the_ground_from_its_own_side()
    {
        const float Middle = 24, Away = 4;
        Vector3 toSun = new Mood().ToSun;
        Vector2 sunward = Vector2.Normalize(new Vector2(toSun.X, toSun.Z)), east = Vector2.UnitX;
        var pole = (Solids.Box(Vector3.Zero, new Vector3(1, 9, 1), Vector3.One), Matrix4x4.CreateTranslation(Middle, 0, Middle));
        // A ridge through the middle, across the sun's direction, falling 0.2 m per metre. The two
        // points 4 m away are both 0.8 m down, so they differ in slope and not in height.
        float Ridge(float x, float z) => -0.2f * MathF.Abs(Vector2.Dot(new Vector2(x - Middle, z - Middle), sunward));

        Assert.Equal((true, true, true), (IsBrighter(sunward, things: [pole]), IsBrighter(sunward, Ridge),
            IsBrighter(east, house: new Prop("house_a", Middle, Middle, 90))));

        // Compares the light 4 m from the middle on the given side with that on the opposite side.
        // The margin of 0.05 keeps a rounding difference from passing for light.
        static bool IsBrighter(Vector2 side, Func<float, float, float>? height = null, Prop? house = null,
            params (Surface, Matrix4x4)[] things)
        {
            var place = new Place
            {
                Entry = 1, Name = "", File = "", Size = 48, Start = default, Height = height ?? ((_, _) => 0),
                Cover = (_, _) => Ground.Grass,
            };
            place.Props.AddRange(house is null ? [] : [house]);
            var land = new Land(place, things);
            float Light(Vector2 at) => land.Light(at.X, at.Y, land.Normal(at.X, at.Y)).X;
            return Light(new Vector2(Middle) + side * Away) > Light(new Vector2(Middle) - side * Away) + 0.05f;
        }
    }

    /// <summary>Nobody bumps into what he doesn't see, or walks through what he does.</summary>
    [Fact]
    public void What_is_in_the_way_is_drawn_there_however_it_is_turned()
    {
        // Metres by which the footprint is grown or shrunk. All corners must fit into the grown
        // one, and some must lie outside the shrunk one, so it can be neither too small nor too
        // large.
        const float SticksOut = 0.75f, FallsShort = -0.3f, Step = 0.1f, Breast = 1.2f;
        var (place, scene) = Park.Value;
        // Brings the corners into the world: scale, then turn, then shift. Only those between 0.1
        // and 1.2 m up count, the height at which a walker would bump into them.
        ILookup<string, Vector3> drawn = scene.Nodes
            .SelectMany(node => (node.Mesh?.Positions ?? []).Select(at =>
                (node.Name, At: node.Place + Vector3.Transform(at * node.Scale, node.Turn))))
            .Where(corner => corner.At.Y is > Step and < Breast).ToLookup(corner => corner.Name, corner => corner.At);
        // Assert.All passes on an empty list, so the list is checked first.
        Assert.NotEmpty(place.Props);
        Assert.All(place.Props, thing =>
            Assert.Equal((true, false), (LiesWithin(thing, SticksOut), LiesWithin(thing, FallsShort))));

        // A kind that was not drawn at all has no corners and fits any footprint. It then fails on
        // the second half of the pair, where false is expected.
        bool LiesWithin(Prop thing, float room) => drawn[thing.Kind].All(at => PropShapes.Covers(thing, at.X, at.Z, room));
    }

    [Fact]
    public void Whoever_climbs_stairs_walks_on_them_and_not_through_them()
    {
        // Single demands exactly one flight of stairs in the whole country and throws otherwise.
        var (place, stairs) = Country.Places.SelectMany(place => place.Props.Select(thing => (place, thing)))
            .Single(pair => pair.thing.Kind == "stairs");
        Surface shape = Props.Make(stairs.Kind);
        // The turn comes before the shift; the other way round, the stairs would swing about the
        // corner of the map.
        Matrix4x4 turn = Matrix4x4.CreateRotationY(stairs.Yaw * MathF.PI / 180)
            * Matrix4x4.CreateTranslation(stairs.X, place.Height(stairs.X, stairs.Z), stairs.Z);
        // A normal that points almost straight up marks a tread. Walkers follow the height of the
        // ground, so the treads may be 1 m away from it on average, up or down.
        Assert.InRange(shape.Positions.Zip(shape.Normals).Where(corner => corner.Second.Y > 0.9f)
            .Select(corner => Vector3.Transform(corner.First, turn))
            .Average(step => MathF.Abs(step.Y - place.Height(step.X, step.Z))), 0, 1);
    }

    /// <summary>Light on water runs on for ever; the ground's picture would show its other end at every edge.</summary>
    [Fact]
    public void Only_a_picture_that_flows_goes_round()
    {
        const int Repeats = 10497;
        foreach (Vector2 flow in (Vector2[])[default, Vector2.UnitX])
        {
            // The loop makes the same model once without and once with a flow, so the wrapping can
            // depend on nothing else.
            byte[] file = GltfWriter.Write(new ModelDraft().Add(new("Thing", -1, default)
            {
                Mesh = Gates.Opening(), Picture = [1], Flow = flow
            }));
            // In a binary glTF file the length of the JSON stands at byte 12 and its text begins
            // at 20.
            JsonNode model = JsonNode.Parse(file.AsSpan(20, BitConverter.ToInt32(file, 12)))!;
            // A texture names its sampler by index, so the lookup follows that link and does not
            // assume the first sampler.
            JsonNode edge = model["samplers"]![(int)model["textures"]![0]!["sampler"]!]!;
            Assert.Equal((flow != default, flow != default), ((int)edge["wrapS"]! == Repeats, (int)edge["wrapT"]! == Repeats));
        }
    }

    [Fact]
    public void Whatever_somebody_can_wear_is_seen_on_him()
    {
        // Hair is made for men or for women.
        var worn = Wardrobe.Looks.SelectMany(look => new[] { (look, Woman: false), (look, Woman: true) }).Where(pair =>
                Wardrobe.Hairs.All(hair => hair.Id != pair.look.Id || hair.Woman == pair.Woman))
            .Concat(Neighbours.All.SelectMany(person => person.Looks.Select(id =>
                (look: Wardrobe.Looks.Single(look => look.Id == id), person.Woman))));
        // Looks that are no hair are checked for both sexes, hair for the one it is made for, and
        // then whatever the neighbours wear. Each must name a model of the catalogue.
        Assert.All(worn, pair => Assert.Contains(pair.Woman ? pair.look.Female : pair.look.Male,
            Catalog.Models.Select(model => model.Name)));
    }

    [Fact]
    public void Every_mount_has_a_seat_on_its_back()
    {
        foreach (Mount mount in Wardrobe.Mounts)
        {
            ModelDraft beast = Catalog.Make(mount.Model);
            // Exactly one bone may bear this name; none or two fail as well.
            Vector3 seat = Assert.Single(beast.Rig!.Bones, bone => bone.Name == "DSeat").Place;
            // The back is the highest corner within 10 cm of the seat, seen from above. With no
            // corner there Max throws, so a seat beside the animal fails too.
            float back = beast.Nodes.SelectMany(node => node.Mesh?.Positions ?? [])
                .Where(at => Vector2.Distance(new Vector2(at.X, at.Z), new Vector2(seat.X, seat.Z)) < 0.1f).Max(at => at.Y);
            // Whoever sits there sinks in a little.
            Assert.InRange(seat.Y, back * 0.6f, back);
        }
    }

    /// <summary>Both pictures are made from the same painting, at the same time.</summary>
    [Fact]
    public void On_the_small_map_everybody_has_his_sign_and_on_the_travel_picture_nobody()
    {
        const int Sign = 18, BelowDot = 24;
        Place place = Country.Places[0];
        // Keeps the makers and not the pictures, so only the two that are needed get painted.
        var pictures = Pictures.All().ToDictionary(picture => picture.File, picture => picture.Make);
        using SKBitmap map = pictures[$"minimap/{place.File}"](), travel = pictures[$"icons/{place.File}"](),
            land = SceneMaker.Map(place, map.Width / place.Size),
            small = land.Resize(travel.Info, new SKSamplingOptions(SKCubicResampler.Mitchell));
        // The travel picture must equal the plain map, shrunk to its size with the same filter,
        // pixel for pixel. A single sign on it would show.
        Assert.Equal(small.Pixels, travel.Pixels);

        SKColor[] plain = land.Pixels, signed = map.Pixels;
        // Whatever differs from the plain map was drawn on top of it.
        Vector2[] drawn = [.. Enumerable.Range(0, plain.Length).Where(pixel => plain[pixel] != signed[pixel])
            .Select(pixel => new Vector2(pixel % map.Width, pixel / map.Width))];
        // Rows count from the north, so z is turned round before it is scaled to pixels. The
        // centre of a sign lies 24 pixels below the person's own spot.
        Vector2[] signs = [.. place.Stands.Select(stand =>
            new Vector2(stand.X, place.Size - stand.Z) * (map.Width / place.Size) + new Vector2(0, BelowDot))];
        // Both directions are needed: the first finds a person without a sign, the second anything
        // drawn that belongs to nobody.
        Assert.All(signs, sign => Assert.Contains(drawn, pixel => Vector2.Distance(pixel, sign) < 2));
        Assert.All(drawn, pixel => Assert.Contains(signs, sign => Vector2.Distance(pixel, sign) < Sign));
    }

    [Fact]
    public void No_sound_is_cut_off_and_music_goes_round_without_a_click()
    {
        foreach (var (name, make) in Sounds.All)
        {
            ReadOnlySpan<short> samples = MemoryMarshal.Cast<byte, short>(make().Wav().AsSpan(44));
            // Played in a loop, the last sample is followed by the first, so the two may differ by
            // less than 327, a hundredth of the full range.
            Assert.True(Math.Abs(samples[^1] - samples[0]) < short.MaxValue / 100, $"{name} ends with a click");
            // What is louder than a sample can tell goes on at the other end.
            int jump = 0;
            // Finds the largest step between neighbours. A value that overflows leaps from about
            // 32767 to -32768, a step of some 65535, while the limit is 32767. The subtraction is
            // done in int and cannot overflow itself.
            for (int i = 1; i < samples.Length; i++)
                jump = Math.Max(jump, Math.Abs(samples[i] - samples[i - 1]));
            Assert.True(jump < short.MaxValue, $"{name} is too loud");
        }
    }

    [Fact]
    public void Every_quest_can_be_reached_and_finished()
    {
        foreach (Quest quest in Quests.All)
        {
            // Spot 0 stands for a goal without a place and is left out.
            foreach (Goal goal in quest.Goals.Where(goal => goal.Spot != 0))
            {
                Place place = Country.Places.First(place => place.Entry == goal.Scene);
                // A spot's number may belong to a point, a region, a task point or a person; one
                // of the four is enough.
                Assert.True(place.Points.ContainsKey(goal.Spot) || place.Regions.ContainsKey(goal.Spot)
                    || place.TaskPoints.ContainsKey(goal.Spot) || place.Stands.Exists(stand => stand.Npc == goal.Spot),
                    $"{quest.Name}: {goal.Text}");
                // Whoever is sent there must also have arrived.
                if (goal.Target is [GoalKind.Visit, _, var region] && place.Points.TryGetValue(goal.Spot, out var spot))
                {
                    // Half the shorter side is the circle that fits into the region however it is
                    // turned: with 10 by 6 m the point must lie within 3 m of the centre.
                    var (center, width, length, _) = place.Regions[region];
                    Assert.True((spot - center).Length() < MathF.Min(width, length) / 2, $"{quest.Name} never ends");
                }
            }
            Assert.All(quest.After, before => Assert.Contains(Quests.All, other => other.Id == before));
        }
    }

    [Fact]
    public void One_can_walk_to_everybody_every_gate_and_every_spot_of_a_quest()
    {
        foreach (Place place in Country.Places)
        {
            HashSet<(int X, int Z)> seen = NavMaker.Reached(place);
            // All that must be reachable, with a name for the error message. A point's Y holds the
            // map's z. Arrivals are taken from the gates of all places that lead to this one.
            IEnumerable<(string What, float X, float Z)> wanted =
            [
                .. place.Stands.Select(stand => ($"person {stand.Npc}", stand.X, stand.Z)),
                .. place.Portals.Select(portal => ($"gate {portal.Npc}", portal.X, portal.Z)),
                .. place.Points.Select(point => ($"point {point.Key}", point.Value.X, point.Value.Y)),
                .. place.Spawns.Select(spawn => ($"creature {spawn.Creature}", spawn.X, spawn.Z)),
                .. Country.Places.SelectMany(other => other.Portals).Where(portal => portal.Scene == place.Entry)
                    .Select(portal => ($"arrival {portal.Npc}", portal.ToX, portal.ToZ)),
            ];
            // The cells are 1 m wide, so half a metre is added to get the centre. Being within 3.2
            // m along both axes is enough, as cell (10, 4) with its centre at 10.5 is for somebody
            // at x 13.
            Assert.All(wanted, spot => Assert.True(seen.Any(cell => MathF.Abs(cell.X + 0.5f - spot.X) < 3.2f
                && MathF.Abs(cell.Z + 0.5f - spot.Z) < 3.2f), $"{place.Name}: {spot.What}"));
        }
    }

    /// <summary>The lower right of the screen is full of buttons.</summary>
    [Fact]
    public void Whoever_comes_to_hunt_has_the_creatures_above_him_or_to_his_left()
    {
        foreach (Goal goal in Quests.All.SelectMany(quest => quest.Goals))
        {
            // Skips goals that are no hunt, and hunts whose spot is not a point.
            if (goal.Target[0] is not (GoalKind.Kill or GoalKind.Collect or GoalKind.Give)
                || !Country.With(goal.Spot).Points.TryGetValue(goal.Spot, out Vector2 at))
                continue;
            // Takes the herd nearest to the point, as an offset from it. A place without any
            // creatures makes MinBy throw.
            var (creature, herd) = Country.With(goal.Spot).Spawns
                .Select(spawn => (Creatures.All.First(kind => kind.Id == spawn.Creature), new Vector2(spawn.X, spawn.Z) - at))
                .MinBy(pair => pair.Item2.Length());
            // The nearest creature must be the right one: the kind to be beaten, or one that drops
            // the wanted item.
            Assert.True(goal.Target[0] == GoalKind.Kill ? creature.Id == goal.Target[1]
                : Array.Exists(creature.Drops, drop => drop.Item == goal.Target[1]), $"{goal.Text}: there are {creature.Name}s");
            float up = Eye.Along(herd.X, herd.Y), right = Eye.Across(herd.X, herd.Y);
            // The herd must not lie below him, nor further to the right than up: 5 up and 3 right
            // passes, 2 up and 4 right does not. To the left the second number is negative and
            // never in the way.
            Assert.True(up >= 0 && up >= right, $"{goal.Text}: the creatures are {up} m above him, {right} m to the right");
        }
    }

    [Fact]
    public void What_a_goal_counts_is_what_its_text_asks_for()
    {
        foreach (Goal goal in Quests.All.SelectMany(quest => quest.Goals))
        {
            if (goal.Target is not [GoalKind.Kill or GoalKind.Collect or GoalKind.Give, var what, var count])
                continue;
            // The name must stand in the text exactly as in the table, capitals included.
            Assert.Contains(goal.Target[0] == GoalKind.Kill ? Creatures.All.First(creature => creature.Id == what).Name
                : Items.Of((int)what).Name, goal.Text, StringComparison.Ordinal);
            // One of a kind goes without a number.
            Assert.Equal(count, goal.Text.Split(' ').Max(word => int.TryParse(word, out int asked) ? asked : 1));
        }
    }

    /// <summary>A quest that waits for a level is on no list, and nobody would know how to go on.</summary>
    [Fact]
    public void The_story_itself_brings_the_levels_that_it_asks_for()
    {
        // Plays the main quests in the order of the list and carries the levels from one to the
        // next. Side quests and creatures beaten beyond the goals add nothing, so the story has to
        // suffice alone.
        int level = 1, experience = 0, jobLevel = 1, practice = 0;
        foreach (Quest quest in Quests.All.Where(quest => quest.Main))
        {
            // Checked before the quest's own reward is added, since one must be able to accept it
            // first.
            Assert.True(level >= quest.Level, $"one is {level} when {quest.Name} asks for {quest.Level}");
            Assert.True(quest.Goals[0].Target[0] != GoalKind.Become || (level >= 10 && jobLevel >= 10),
                $"nobody takes a novice of level {level} and job level {jobLevel}");
            (Creature Kind, int Count)[] beaten = [.. quest.Goals.Where(goal => goal.Target[0] == GoalKind.Kill)
                .Select(goal => (Creatures.All.First(creature => creature.Id == goal.Target[1]), (int)goal.Target[2]))];
            experience += quest.Experience + beaten.Sum(pair => pair.Kind.Experience * pair.Count);
            practice += quest.JobExperience + beaten.Sum(pair => pair.Kind.JobExperience * pair.Count);
            // A loop, as one quest may bring several levels. If the next two cost 100 each, 250
            // points would give both and carry 50 over.
            for (; experience >= Jobs.ExperienceTo(level); level++)
                experience -= Jobs.ExperienceTo(level);
            for (; practice >= Jobs.JobExperienceTo(1, jobLevel); jobLevel++)
                practice -= Jobs.JobExperienceTo(1, jobLevel);
        }
    }

    /// <summary>Whoever offers something on the exchange wants it to be found there.</summary>
    [Fact]
    public void Every_kind_of_the_exchange_has_goods_and_all_goods_have_a_kind()
    {
        int[] kinds = [Items.Remedy, Items.Equipment, Items.Card, Items.Material, Items.Totem];
        // Equal in both directions: a kind without goods is missing on the right, and goods of
        // another kind are one too many there.
        Assert.Equal(kinds.Order(), Items.All.Where(item => item.Trade == 1).Select(item => item.Type).Distinct().Order());
    }

    /// <summary>All else in their tables is told in numbers.</summary>
    [Fact]
    public void Every_word_in_the_tables_of_activities_names_a_sound_or_a_picture()
    {
        // Walks the tree and yields the texts that are not empty. Numbers, null and the names of
        // members yield nothing.
        static IEnumerable<string> Words(JsonNode? node) => node switch
        {
            JsonObject members => members.SelectMany(member => Words(member.Value)),
            JsonArray items => items.SelectMany(Words),
            JsonValue value when value.TryGetValue(out string? word) && word.Length > 0 => [word],
            _ => [],
        };
        string[] words = [.. Words(JsonNode.Parse(QuestData.Activities())!["tables"])];
        // With no words at all the last check would pass without having compared anything.
        Assert.NotEmpty(words);
        Assert.Empty(words.Except(Sounds.All.Select(sound => sound.Name))
            .Except(Pictures.All().Select(picture => Path.GetFileName(picture.File))));
    }

    [Theory]
    [InlineData("common_btn_choose_setup01", "common_btn_choose_setup02")]
    [InlineData("common_btn_yellow_05", "common_btn_gray_05")]
    [InlineData("login_img_create_10", "login_img_create_9")]
    public void What_is_on_ready_or_chosen_is_brighter_than_what_is_not(string yes, string no)
    {
        static long Light(string name)
        {
            using SKBitmap picture = Screens.Pictures.First(picture => picture.Name == name).Make();
            // Sums up colour times opacity, so clear pixels add nothing. The sum must be a long: a
            // white pixel gives 765 * 255 = 195075, and about 11000 of them would overflow an int.
            return picture.Pixels.Sum(pixel => (long)(pixel.Red + pixel.Green + pixel.Blue) * pixel.Alpha);
        }
        Assert.True(Light(yes) > Light(no));
    }

    /// <summary>A rare thing is known by its frame, and whoever is told to take the blue one wants it blue.</summary>
    [Fact]
    public void A_picture_has_the_colour_of_its_name()
    {
        // Degrees on the colour circle. Red lies on both sides of 0, so its range begins below it.
        Dictionary<string, (int From, int To)> hues = new()
        {
            ["red"] = (-20, 8), ["orange"] = (12, 28), ["gold"] = (29, 45), ["yellow"] = (29, 45), ["green"] = (100, 165),
            ["blue"] = (200, 225), ["violet"] = (245, 270), ["purple"] = (245, 270),
        };
        // A file takes part once for each colour that is a whole word between underscores in its
        // name.
        var named = Pictures.All().Select(picture => (picture.File, picture.Make)).Concat(ScreenPictures.Files)
            .SelectMany(picture => Path.GetFileName(picture.File).Split('_').Where(hues.ContainsKey)
                .Select(color => (picture.File, picture.Make, Hue: hues[color]))).ToArray();
        Assert.NotEmpty(named);
        Assert.All(named, picture =>
        {
            using SKBitmap drawn = picture.Make();
            // Hues go round, so they are added as arrows: 350 and 10 degrees make 0, where a plain
            // average would give 180.
            Vector2 all = default;
            foreach (SKColor pixel in drawn.Pixels)
            {
                pixel.ToHsv(out float hue, out float strong, out float light);
                var (sin, cos) = MathF.SinCos(hue * MathF.PI / 180);
                // Strong, bright and opaque pixels pull harder; grey and clear ones do not count.
                all += new Vector2(cos, sin) * strong * light * pixel.Alpha;
            }
            float seen = MathF.Atan2(all.Y, all.X) * 180 / MathF.PI;
            // Atan2 gives -180 to 180, so a blue of 210 arrives as -150 and fits its range only
            // after 360 is added.
            Assert.True(seen >= picture.Hue.From && seen <= picture.Hue.To
                || seen + 360 >= picture.Hue.From && seen + 360 <= picture.Hue.To, $"{picture.File} has the hue {seen}");
        });
    }

    [Fact]
    public void Signs_fill_their_pictures_and_an_arrow_points_where_it_leads()
    {
        // Counts the pixels of a column that are more than half opaque, and so tells how tall the
        // sign is there.
        int Height(SKBitmap picture, int x) =>
            Enumerable.Range(0, picture.Height).Count(y => picture.GetPixel(x, y).Alpha > byte.MaxValue / 2);
        foreach (var (file, make) in ScreenPictures.Files)
        {
            bool back = file.EndsWith("/fold", StringComparison.Ordinal);
            if (!back && !file.Contains("/sign_", StringComparison.Ordinal))
                continue;
            using SKBitmap picture = make();
            int[] columns = [.. Enumerable.Range(0, picture.Width).Where(x => Height(picture, x) > 0)];
            // The sign must reach across the middle tenth of the picture on both sides. An empty
            // picture has no first column and fails with an exception.
            Assert.True(columns[0] < picture.Width * 0.45f && columns[^1] > picture.Width * 0.55f, file);
            // An arrow is lower at its tip. The third column from the left is compared with the
            // third from the right: for fold the left one must be lower, for the arrow it must
            // not.
            if (back || file.EndsWith("/sign_arrow", StringComparison.Ordinal))
                Assert.Equal(back, Height(picture, columns[2]) < Height(picture, columns[^3]));
        }
    }
}
