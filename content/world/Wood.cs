/*
 * Builds the forest map, from its named points and hand-placed props to its creatures, ground and
 * scattered trees. Make fills a Place step by step and hands it Height and Cover, which work out
 * the ground at a position from noise, the paths and two centres, Ruin and Clearing. The planting
 * rules in Make ask Cover and Path again, so a moved path or centre changes the ground and the
 * growth together. Props have fixed coordinates and do not follow.
 */
using System.Numerics;
using static OrrinKRAE.Content.Creatures;
using static OrrinKRAE.Content.Noise;
using static OrrinKRAE.Content.People;

namespace OrrinKRAE.Content;

/// <summary>Whisper Wood: thick trees, a ruin nobody remembers, and something large that grumbles.</summary>
public static class Wood
{
    /// <summary>
    /// Also the leading digits of the point and region numbers below, such as 10301.
    /// </summary>
    public const long Entry = 103;

    /// <summary>Named points and regions.</summary>
    public const long Foxes = 10301, Snails = 10302, Grumblestump = 10303, Whispercaps = 10304, Cranes = 10305, RuinGate = 10306,
        InRuin = 10350, Fire = 10360;
    /// <summary>
    /// Ruin and Clearing steer height, ground cover and where trees may grow, and Clearing is also
    /// where OldGrumblestump spawns. The columns, walls and stumps around them, and the ends of the
    /// paths, are separate numbers that must be moved by hand.
    /// </summary>
    private static readonly Vector2 Ruin = new(70, 32), BehindRuin = new(86, 31), Clearing = new(56, 78);

    /// <summary>
    /// Spawns are added before the planting at the end, because the rule for trees reads them.
    /// </summary>
    public static Place Make()
    {
        // In this initializer the left Entry is the place's property and the right one the
        // constant above. Points has no "new", so its entries are added to the collection the
        // place already has. RuinGate keeps the ruin's Z and changes only X, giving (61, 32), nine
        // west of the centre.
        var place = new Place
        {
            Entry = Entry,
            Name = "Whisper Wood",
            File = "whisper_wood",
            OnMap = (213, "city_wood"),
            Music = "bgm_meadow",
            Start = new Vector2(8, 20),
            Landmarks = [(17, 24.5f, "by the campfire"), (70, 35, "in the ruin")],
            Height = Height,
            Cover = Cover,
            Points =
            {
                // Beside the foxes, not among them.
                [Foxes] = new(29.5f, 22.5f), [Grumblestump] = new(54.2f, 69.8f),
                // Nothing else grows among them.
                [Whispercaps] = new(25, 47), [Cranes] = new(74.5f, 60.5f), [Fire] = new(19.8f, 20.6f),
                // Whoever finds the ruin may still be weak, and fight by himself whatever is near.
                [RuinGate] = Ruin with { X = 61 }, [Snails] = new(82.6f, 26),
            },
            Mood = new Mood
            {
                Haze = 0x7FA0A8, Ferns = true, Grass = 0x7FA35A, GrassDark = 0x3F7358, GrassDry = 0x9C9A5C, Moss = 0x3E7C5C,
                Path = 0xB79C78, Stone = 0xA9A6BC, Rock = 0x7C8878
            },
        };
        // Set by hand, without asking Cover or the planting rules. The four columns at X 63 and
        // 77, Z 26 and 38 frame a rectangle whose middle is Ruin at (70, 32).
        place.Props.AddRange([
            new("tent", 14, 27, 190), new("campfire", 17, 24.5f), new("log", 19, 26, 100), new("stump", 15, 22.5f),
            new("woodpile", 9.4f, 28.4f, 170), new("signpost", 33.4f, 28.6f, 30), new("column", 63, 26),
            new("column", 63, 38), new("column", 77, 26), new("column", 77, 38), new("postwall", 70, 41.5f, 180),
            new("counter", 73.2f, 39.6f, 180), new("ruinwall", 74.4f, 41.5f, 180), new("ruinwall", 65.5f, 41.5f, 180),
            new("ruinwall", 79.5f, 33, 90), new("ruinwall", 79.5f, 28, 90),
            new("column", 70, 24, 180, 0.6f), new("runestone", 66.6f, 36.4f, 190, 1.2f),
            new("runestone", 74, 36, 215, 1.3f), new("runestone", 72, 27.4f, 200), new("candles", 70, 33.6f),
            new("log", 75, 23.6f, 20), new("treehouse", 44, 41.5f, 225), new("lantern", 41.2f, 38, 200),
            new("table", 46.6f, 37.6f, 190, 0.9f), new("laundry", 49, 42.4f, 200), new("planter", 41.4f, 43.6f, 225),
            new("stump", 50, 82), new("stump", 62, 83), new("stump", 64, 74), new("oldtree", 56, 89),
            new("runestone", 49, 74, 160), new("runestone", 64.6f, 79, 230), new("runestone", 55, 86, 190),
            new("lantern", 52.6f, 70, 150), new("lantern", 8.6f, 17.4f, 200), new("lantern", 24, 21, 190),
            new("lantern", 38.6f, 29.4f, 200), new("lantern", 50, 27, 160), new("lantern", 35, 48, 20),
            new("lantern", 42, 59.6f, 190), new("lantern", 60, 29.4f, 200), new("glowshroom", 27, 18, 40, 1.2f),
            new("glowshroom", 30, 40, 10), new("bigshroom", 22, 36, 70, 1.3f), new("bigshroom", 50, 60, 30, 1.2f),
            new("glowshroom", 70, 60, 80, 1.4f), new("bigshroom", 84, 50, 0, 1.5f), new("glowshroom", 16, 60, 200),
            new("bigshroom", 14, 80, 120, 1.5f), new("glowshroom", 34, 84, 10, 1.2f), new("bigshroom", 82, 82, 60, 1.2f),
            new("glowshroom", 84, 66, 30), new("glowshroom", 50, 14, 70, 1.2f), new("bigshroom", 88, 14, 10),
            new("glowshroom", 12, 42, 100), new("fallentree", 28, 12, 20), new("fallentree", 56, 50, 140),
            new("fallentree", 12, 50, 60), new("fallentree", 76, 72, 30), new("fallentree", 26, 74, 150),
            new("fallentree", 58, 18, 10), new("fallentree", 88, 40, 80), new("fallentree", 70, 88, 170),
            new("tent", 78, 57, 200), new("campfire", 80, 54.6f), new("barrel", 75.4f, 58.6f), new("cart", 20, 70, 130),
            new("runestone", 42, 70, 200), new("runestone", 16, 66, 170), new("well", 60, 62, 0),
            new("picnic", 66, 68, 20),
        ]);
        place.Stands.AddRange([new(Wick, 16, 27.5f, 150), new(FirstLetterbox, 70, 38, 180), new(SingingStones.Camp, 11, 24),
            new(Saplings.Whispering, 21, 19), new(Saplings.Brave, 45, 64)]);
        // Lies on the path, which runs along Z 20 here; Start is five further east on the same
        // line.
        place.Portals.Add(new(4005, "To Clover Meadow", 3, 20, Meadow.Entry, 89, 48));
        // The foxes' and other creatures' radius also keeps trees away, through Thick below.
        place.Spawns.AddRange([new(Thornfox, 36, 30, 10, 5), new(Cobblesnail, BehindRuin.X, BehindRuin.Y, 4, 6),
            new(LanternBeetle, 30, 62, 10, 6), new(OldGrumblestump, Clearing.X, Clearing.Y, 3, 1),
            new(PaperCrane, 80, 68, 8, 6)]);
        // The first three patches lie within five of the Whispercaps point at (25, 47); the last
        // two are about twenty east of it, across the path. The cast gives the bracketed list a
        // type, without which foreach could not go through it.
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(24, 44), (28, 48), (21, 50), (44, 52), (47, 49)])
            place.Stands.Add(new(WhispercapPatch, x, z));
        // Whoever has been heard comes along, and sits down by the fire.
        place.TaskPoints.Add(Fire, (Stump, new Vector2(20.5f, 22.5f), 200, [19]));
        place.Regions.Add(InRuin, (Ruin, 21, 21, true));
        // Leaves out the ruin's stone and the path, since Cover returns other kinds there.
        bool Free(float x, float z) => Cover(x, z) is Ground.Grass or Ground.Moss;
        // Stricter than Free, for what would crowd a place: it also spares the ruin, the clearing,
        // a strip by the western entrance and the inner three quarters of each spawn's radius. A
        // radius of 10 keeps trees 7.5 from the middle.
        bool Thick(float x, float z) => Free(x, z) && Vector2.Distance(new(x, z), Ruin) > 12
            && Vector2.Distance(new(x, z), Clearing) > 10 && !(x < 6 && z is > 10 and < 20)
            && !place.Spawns.Exists(spawn => Vector2.Distance(new(x, z), new(spawn.X, spawn.Z)) < spawn.Radius * 0.75f);
        // Nothing high stands before the gate.
        bool Low(float x, float z) => x < 4 && z is > 8 and < 20;
        // The two Border calls share one gap for the path but split the edge by Low, so pines,
        // oaks and stumps stay out of the strip by the gate. With wobble at 1 the path reaches 2.0
        // from its line, still inside the gap of 2.2. Bushes and mushrooms use Free and may grow
        // among the creatures.
        return place.Border(["mossrock", "bush", "mossrock", "pine", "bush", "stump", "oak"],
            (x, z) => Path(x, z) > 2.2f && !Low(x, z))
            .Border(["mossrock", "bush"], (x, z) => Path(x, z) > 2.2f && Low(x, z))
            .Scatter("pine", 80, 31, 1.5f, Thick).Scatter("oak", 62, 32, 1.6f, Thick).Scatter("birch", 22, 38, 1.6f, Thick)
            .Scatter("bush", 30, 33, 0.8f, Free)
            .Scatter("mushrooms", 50, 34, 0.5f, Free).Scatter("mossrock", 26, 36, 1, Free)
            .Scatter("fireflies", 16, 39, 0.2f, Free).Scatter("leaffall", 8, 40, 0.1f, Thick)
            .Scatter("pine", 260, 57, 1.4f, Free, beyond: true).Scatter("oak", 200, 58, 1.4f, Free, beyond: true);
    }

    private static float Height(float x, float z)
    {
        // Needed twice: to calm the hills near the path and to keep the raised rim from closing
        // it.
        float path = Path(x, z);
        // Noise of 0.3 is level ground, 0.7 gives a rise of 2, and anything lower makes a hollow.
        float hills = (Rough(x * 0.05f, z * 0.05f, 41) - 0.3f) * 5 * Step(2, 9, path);
        hills *= Step(9, 15, Vector2.Distance(new(x, z), Clearing));
        float ruin = Step(15, 11, Vector2.Distance(new(x, z), Ruin));
        // The ruin's weight blends the hills into a floor at height 1: at 1 no hill is left, at 0
        // the hills are untouched. The rim is added afterwards, up to 3 high, by the distance to
        // the nearest side of the 96 by 96 map; at (90, 50) that is 6.
        return hills * (1 - ruin) + ruin * 1.0f
            + Step(7, 1, MathF.Min(MathF.Min(x, z), MathF.Min(96 - x, 96 - z))) * 3 * Step(3, 12, path);
    }

    /// <summary>
    /// The smallest value over five stretches. The first begins at X -60, so the path runs on past
    /// the western edge; at (36, 26) it forks, one way to the ruin and one by (38, 56) to the
    /// clearing.
    /// </summary>
    private static float Path(float x, float z) =>
        MathF.Min(MathF.Min(Harbour.Along(x, z, -60, 20, 6, 20),
            MathF.Min(Harbour.Along(x, z, 6, 20, 36, 26), Harbour.Along(x, z, 36, 26, 62, 32))),
            MathF.Min(Harbour.Along(x, z, 36, 26, 38, 56), Harbour.Along(x, z, 38, 56, 56, 74)));

    /// <summary>
    /// The order of the tests decides overlaps: the path's end at (62, 32) is only 8 from the
    /// ruin's centre and becomes stone, and a path through mossy ground stays a path.
    /// </summary>
    private static Ground Cover(float x, float z)
    {
        // Frays the borders: noise of 0.75 gives 0.5, which moves the ruin's edge to 11 and the
        // path's to 1.65.
        float wobble = (Rough(x * 0.4f, z * 0.4f, 27) - 0.5f) * 2;
        if (Vector2.Distance(new(x, z), Ruin) < 10.5f + wobble)
            return Ground.Stone;
        if (Path(x, z) < 1.3f + wobble * 0.7f)
            return Ground.Path;
        // Moss covers the clearing and also grows in patches elsewhere, wherever the slower noise
        // passes 0.6.
        return Vector2.Distance(new(x, z), Clearing) < 9 + wobble || Rough(x * 0.12f, z * 0.12f, 51) > 0.6f
            ? Ground.Moss : Ground.Grass;
    }
}
