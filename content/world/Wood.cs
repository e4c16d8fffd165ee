using System.Numerics;
using static OrrinKRAE.Content.Noise;

namespace OrrinKRAE.Content;

/// <summary>Whisper Wood: thick trees, a ruin nobody remembers, and something large that grumbles.</summary>
public static class Wood
{
    private static readonly Vector2 Ruin = new(70, 32), Clearing = new(56, 78);

    public static Place Make()
    {
        var place = new Place
        {
            Entry = 103,
            Name = "Whisper Wood",
            File = "whisper_wood",
            OnMap = (155, "city_wood"),
            Music = "bgm_meadow",
            Start = new Vector2(8, 20),
            Height = Height,
            Cover = Cover,
            Mood = new Mood { Grass = 0x5E9E58, GrassDark = 0x36704E, Path = 0xB79C78, Stone = 0xA9A6BC },
        };
        place.Props.AddRange([
            new("arch", 4, 20, 90), new("tent", 14, 27, 190), new("campfire", 17, 24.5f), new("log", 19, 26, 100), new("stump", 15, 22.5f),
            new("column", 63, 26), new("column", 63, 38), new("column", 77, 26), new("column", 77, 38), new("ruinwall", 70, 41.5f, 180), new("ruinwall", 65.5f, 41.5f, 180),
            new("ruinwall", 79.5f, 33, 90), new("ruinwall", 79.5f, 28, 90), new("column", 70, 24, 180, 0.6f), new("stump", 50, 82), new("stump", 62, 83), new("stump", 64, 74), new("oldtree", 56, 88),
        ]);
        place.Stands.AddRange([new(2007, 16, 27.5f, 190), new(5003, 70, 38, 180)]);
        place.Portals.Add(new(4005, 3, 20, 102, 89, 48));
        place.Spawns.AddRange([new(3005, 36, 30, 10, 7), new(3006, 70, 32, 8, 7), new(3003, 30, 62, 10, 6), new(3009, Clearing.X, Clearing.Y, 3, 1), new(3008, 80, 68, 8, 6)]);
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(24, 44), (28, 48), (21, 50), (44, 52), (47, 49)])
            place.Stands.Add(new(5002, x, z));
        // Beside the foxes, not among them.
        place.Points.Add(10301, new Vector2(22, 25));
        place.Points.Add(10302, Ruin);
        place.Points.Add(10303, Clearing);
        place.Points.Add(10304, new Vector2(25, 47));
        place.Points.Add(10305, new Vector2(74, 66));
        // Whoever has been heard comes along, and sits down by the fire.
        place.TaskPoints.Add(10360, (2017, new Vector2(20.5f, 22.5f), 200, [19]));
        place.Points.Add(10360, new Vector2(19.8f, 20.6f));
        place.Regions.Add(10350, (Ruin, 13, 13, true));
        bool Free(float x, float z) => Cover(x, z) is Ground.Grass or Ground.Moss;
        bool Thick(float x, float z) => Free(x, z) && Vector2.Distance(new(x, z), Ruin) > 12 && Vector2.Distance(new(x, z), Clearing) > 10
            && !place.Spawns.Exists(spawn => Vector2.Distance(new(x, z), new(spawn.X, spawn.Z)) < spawn.Radius * 0.75f);
        return place.Scatter("pine", 110, 31, 1.5f, Thick).Scatter("tree", 60, 32, 1.6f, Thick).Scatter("bush", 40, 33, 0.8f, Free)
            .Scatter("mushrooms", 60, 34, 0.5f, Free).Scatter("grass", 200, 35, 0.3f, Free).Scatter("rock", 16, 36, 1, Free).Scatter("flowers", 30, 37, 0.5f, Free);
    }

    private static float Height(float x, float z)
    {
        float path = Path(x, z);
        float hills = (Rough(x * 0.05f, z * 0.05f, 41) - 0.3f) * 5 * Step(2, 9, path);
        hills *= Step(9, 15, Vector2.Distance(new(x, z), Clearing));
        float ruin = Step(15, 11, Vector2.Distance(new(x, z), Ruin));
        return hills * (1 - ruin) + ruin * 1.0f + Step(7, 1, MathF.Min(MathF.Min(x, z), MathF.Min(96 - x, 96 - z))) * 3 * Step(3, 7, path);
    }

    private static float Path(float x, float z) => MathF.Min(MathF.Min(Harbour.Along(x, z, 0, 20, 36, 26), Harbour.Along(x, z, 36, 26, 62, 32)),
        MathF.Min(Harbour.Along(x, z, 36, 26, 38, 56), Harbour.Along(x, z, 38, 56, 56, 74)));

    private static Ground Cover(float x, float z)
    {
        float wobble = (Rough(x * 0.4f, z * 0.4f, 27) - 0.5f) * 2;
        if (Vector2.Distance(new(x, z), Ruin) < 10.5f + wobble)
            return Ground.Stone;
        if (Path(x, z) < 1.3f + wobble * 0.7f)
            return Ground.Path;
        return Vector2.Distance(new(x, z), Clearing) < 9 + wobble || Rough(x * 0.12f, z * 0.12f, 51) > 0.6f ? Ground.Moss : Ground.Grass;
    }
}
