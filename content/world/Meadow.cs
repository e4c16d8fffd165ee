using System.Numerics;
using static OrrinKRAE.Content.Noise;

namespace OrrinKRAE.Content;

/// <summary>Clover Meadow: hills, a pond, and a sunken lane with a bridge over it.</summary>
public static class Meadow
{
    private const float LaneX = 50;
    private static readonly Vector2 Pond = new(24, 24);

    public static Place Make()
    {
        var place = new Place
        {
            Entry = 102,
            Name = "Clover Meadow",
            File = "clover_meadow",
            OnMap = (193, "city_meadow"),
            Music = "bgm_meadow",
            Start = new Vector2(6, 48),
            Height = Height,
            Cover = Cover,
            Mood = new Mood { Grass = 0x8FCB55, GrassDark = 0x5BA34A },
        };
        place.Decks.Add(new Deck(LaneX - 5, 46, LaneX + 5, 50, 0));
        place.Props.AddRange([
            new("arch", 4, 48, 90), new("arch", 92, 48, 90), new("board", 10, 44.5f, 160), new("oldtree", 30, 62), new("tent", 14, 55, 200), new("campfire", 16.5f, 52.8f),
            new("log", 18.5f, 54, 120), new("fence", 43.5f, 45, 90), new("fence", 43.5f, 51, 90), new("fence", 56.5f, 45, 90), new("fence", 56.5f, 51, 90),
        ]);
        place.Stands.AddRange([new(2008, 12, 46, 200), new(2012, 62, 60, 200)]);
        place.Portals.AddRange([new(4002, 3, 48, 101, 86, 48), new(4003, 93, 48, 103, 8, 20)]);
        place.Spawns.AddRange([new(3001, 26, 44, 9, 7), new(3002, 28, 30, 8, 6), new(3003, 70, 66, 10, 6), new(3004, 72, 30, 11, 6)]);
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(36, 70), (40, 74), (33, 75), (66, 76), (78, 72)])
            place.Stands.Add(new(5001, x, z));
        place.Points.Add(10201, new Vector2(26, 44));
        place.Points.Add(10202, new Vector2(28, 34));
        place.Points.Add(10203, new Vector2(LaneX, 48));
        place.Points.Add(10204, new Vector2(70, 66));
        place.Points.Add(10205, new Vector2(72, 30));
        place.Points.Add(10206, new Vector2(36, 72));
        place.TaskPoints.Add(10260, (2013, new Vector2(17.2f, 56), 190, [103]));
        // Where one stands to talk to him.
        place.Points.Add(10260, new Vector2(16.9f, 54.4f));
        place.Regions.Add(10250, (new Vector2(LaneX, 48), 9, 4, false));
        bool Green(float x, float z) => Cover(x, z) == Ground.Grass && MathF.Abs(Slope(x, z)) < 0.7f && MathF.Abs(x - LaneX) > 7;
        bool Edge(float x, float z) => Green(x, z) && (x < 8 || z < 10 || z > 84 || x > 86 || Rough(x * 0.08f, z * 0.08f, 21) > 0.66f) && MathF.Abs(z - 48) > 5;
        return place.Scatter("tree", 46, 21, 1.8f, Edge).Scatter("bush", 34, 22, 0.9f, Edge).Scatter("rock", 14, 23, 1, Green)
            .Scatter("flowers", 190, 24, 0.5f, Green).Scatter("grass", 260, 25, 0.3f, Green);
    }

    private static float Slope(float x, float z) => Height(x + 0.5f, z) - Height(x - 0.5f, z);

    private static float Height(float x, float z)
    {
        float away = MathF.Abs(z - 48);
        float hills = (Rough(x * 0.045f, z * 0.045f, 31) - 0.35f) * 7 * Step(4, 18, away) + Step(9, 1, MathF.Min(MathF.Min(x, z), MathF.Min(96 - x, 96 - z))) * 3 * Step(3, 7, away);
        float pond = Vector2.Distance(new(x, z), Pond);
        hills = hills * Step(7, 13, pond) - Step(9, 5, pond) * 0.7f;
        // The lane lies three metres deep and rises at both ends.
        float lane = Step(4.6f, 3.2f, MathF.Abs(x - LaneX)) * Step(27, 40, z) * Step(69, 56, z);
        float beside = Step(9, 5, MathF.Abs(x - LaneX));
        return hills * (1 - beside * Step(27, 34, z) * Step(69, 62, z)) * (1 - lane) - 3.1f * lane;
    }

    private static Ground Cover(float x, float z)
    {
        if (Vector2.Distance(new(x, z), Pond) < 6.6f + (Rough(x * 0.3f, z * 0.3f, 9) - 0.5f) * 2)
            return Ground.Water;
        float wobble = (Rough(x * 0.4f, z * 0.4f, 17) - 0.5f) * 1.6f;
        float lane = Step(4.6f, 3.2f, MathF.Abs(x - LaneX)) * Step(27, 40, z) * Step(69, 56, z);
        if (lane is > 0.08f and < 0.96f && z is > 38 and < 58)
            return Ground.Rock;
        if (MathF.Abs(z - 48 - MathF.Sin(x * 0.12f) * 0.6f) < 1.7f + wobble && lane < 0.1f)
            return Ground.Path;
        return MathF.Abs(x - LaneX) < 2.2f + wobble && z is > 22 and < 74 ? Ground.Path : Ground.Grass;
    }
}
