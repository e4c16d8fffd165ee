using System.Numerics;
using static OrrinKRAE.Content.Noise;

namespace OrrinKRAE.Content;

/// <summary>Pebble Harbour: where every story begins. The sea in the south, a square, and a terrace with a view.</summary>
public static class Harbour
{
    private static readonly Vector2 Square = new(46, 46);

    public static Place Make()
    {
        var place = new Place
        {
            Entry = 101,
            Name = "Pebble Harbour",
            File = "pebble_harbour",
            OnMap = (210, "city_harbour"),
            Start = new Vector2(46, 20),
            Height = Height,
            Cover = Cover,
        };
        place.Props.AddRange([
            new("fountain", 46, 46), new("house_c", 47, 66, 184), new("house_a", 31, 62, 165), new("house_b", 22, 50, 125), new("house_a", 63, 61, 200),
            new("house_b", 71, 49, 235), new("house_b", 27, 34, 95), new("house_a", 70, 34, 250), new("stall", 36.5f, 53.5f, 150), new("stall", 57, 52, 215),
            new("letterbox", 54, 42), new("board", 38.5f, 41, 160), new("balloon", 63, 40),
            new("lamp", 40, 37), new("lamp", 52, 37), new("lamp", 37, 49), new("lamp", 56, 57), new("lamp", 41, 24.5f), new("lamp", 51, 24.5f),
            new("bench", 42, 51.5f, 180), new("bench", 51, 51.5f, 180), new("bench", 58, 24, 0), new("barrel", 33, 56), new("barrel", 34.1f, 56.6f), new("crate", 53, 26, 200),
            new("crate", 54.3f, 26.5f, 170), new("barrel", 55.2f, 25.4f), new("crate", 36, 25, 160), new("boat", 31, 18.2f, 70), new("boat", 61, 15, 160), new("boat", 36, 12, 20),
            new("fence", 76, 43, 0), new("fence", 78.3f, 43, 0), new("fence", 80.6f, 43, 0), new("fence", 76, 53, 0), new("fence", 78.3f, 53, 0), new("fence", 80.6f, 53, 0),
            new("cellardoor", 18, 66, 160), new("arch", 88, 48, 90), new("bench", 44, 85, 180), new("lamp", 43, 82), new("lamp", 53, 82),
        ]);
        place.Stands.AddRange([
            new(2001, 46, 27, 180), new(2002, 55.5f, 43, 200), new(2003, 57.3f, 50.6f, 210), new(2004, 37, 52, 160), new(2005, 48, 84, 190),
            new(2006, 33, 44, 140), new(2009, 61.5f, 38.5f, 210), new(2011, 47, 60, 180), new(2014, 53.5f, 34.5f, 210), new(2015, 50.5f, 83.5f, 200), new(2016, 41.5f, 57.5f, 170),
        ]);
        place.Portals.AddRange([new(4001, 91, 48, 102, 6, 48), new(4004, 18, 64.5f, 104, 24, 8)]);
        place.Points.Add(10101, Square);
        place.Points.Add(10102, new Vector2(46, 29));
        place.Regions.Add(10150, (new Vector2(48, 86), 14, 10, true));
        bool Green(float x, float z) => Cover(x, z) == Ground.Grass && Height(x, z) < 9;
        return place
            .Scatter("tree", 26, 11, 1.6f, (x, z) => Green(x, z) && (x < 16 || x > 78 || z > 70))
            .Scatter("bush", 26, 12, 0.9f, (x, z) => Green(x, z) && Vector2.Distance(new(x, z), Square) > 15)
            .Scatter("flowers", 70, 13, 0.5f, Green)
            .Scatter("grass", 120, 14, 0.3f, Green)
            .Scatter("rock", 12, 15, 1.2f, (x, z) => Cover(x, z) == Ground.Sand || (Green(x, z) && x < 12))
            .Scatter("pebble", 60, 16, 0.3f, (x, z) => Cover(x, z) == Ground.Sand);
    }

    private static float Shore(float x) => 18.5f + MathF.Sin(x * 0.13f) * 1.6f + (x > 38 && x < 56 ? 3.5f : 0);

    private static bool Pier(float x, float z) => x is > 44 and < 48 && z is > 6 and < 24;

    private static float Height(float x, float z)
    {
        if (Pier(x, z))
            return 0;
        float shore = Shore(x);
        if (z < shore)
            return -0.75f;
        float beach = (x is > 38 and < 56 ? 0 : Step(shore + 3.5f, shore, z) * -0.5f);
        // The terrace in the north, with stairs in its middle.
        float edge = 75 + Rough(x * 0.15f, 0, 5) * 3;
        float terrace = x is > 44 and < 52 ? Step(72, 80, z) : Step(edge, edge + 1.2f, z);
        float hills = Rough(x * 0.06f, z * 0.06f, 3) * 4 * (Step(12, 2, x) + Step(84, 95, z) + Step(86, 95, x) * (1 - Step(42, 45, z) * Step(54, 51, z)));
        return beach + terrace * 3 + hills;
    }

    private static Ground Cover(float x, float z)
    {
        if (Pier(x, z))
            return Ground.Planks;
        float shore = Shore(x);
        if (z < shore)
            return Ground.Water;
        if (x is > 38 and < 56 && z < 27)
            return Ground.Cobble;
        if (z < shore + 4)
            return Ground.Sand;
        float wobble = (Rough(x * 0.4f, z * 0.4f, 7) - 0.5f) * 1.8f;
        if (Vector2.Distance(new(x, z), Square) < 12 + wobble || (MathF.Abs(x - 47) < 3.2f + wobble * 0.5f && z < 46))
            return Ground.Cobble;
        if (x is > 44 and < 52 && z is > 71 and < 81)
            return Ground.Stone;
        bool path = (MathF.Abs(z - 48) < 1.9f + wobble && x > 46) || (MathF.Abs(x - 48) < 1.9f + wobble && z is > 46 and < 84) || Along(x, z, 46, 46, 22, 62) < 1.3f + wobble
            || Along(x, z, 46, 46, 28, 36) < 1.2f + wobble || Along(x, z, 46, 46, 66, 36) < 1.2f + wobble;
        return path ? Ground.Path : Ground.Grass;
    }

    /// <summary>How far a point is from the line between two others.</summary>
    public static float Along(float x, float z, float ax, float az, float bx, float bz)
    {
        Vector2 a = new(ax, az), way = new Vector2(bx, bz) - a, p = new Vector2(x, z) - a;
        return (p - way * Math.Clamp(Vector2.Dot(p, way) / way.LengthSquared(), 0, 1)).Length();
    }
}
