using System.Numerics;

namespace OrrinKRAE.Content;

/// <summary>The old lamp cellar under the harbour: a room of its own, and on no map.</summary>
public static class Cellar
{
    public static Place Make()
    {
        var place = new Place
        {
            Entry = 104,
            Name = "Lamplight Cellar",
            File = "lamplight_cellar",
            Size = 48,
            HasMap = false,
            Start = new Vector2(24, 8),
            // The walls on the eye's side are low, so that they hide nobody.
            Height = (x, z) => Inside(x, z) ? 0 : x > 40 || z > 33 ? 3.4f : 1.4f,
            Cover = (x, z) => Inside(x, z) ? Ground.Stone : Ground.Rock,
            Mood = new Mood { Stone = 0xA08FA8, Rock = 0x5E5272 },
        };
        place.Props.AddRange([
            new("shelf", 12, 31, 180), new("shelf", 15, 31, 180), new("shelf", 33, 31, 180), new("shelf", 36, 31, 180), new("barrel", 10.5f, 20), new("barrel", 11.6f, 20.7f), new("barrel", 10.8f, 21.7f),
            new("crate", 37, 19, 160), new("crate", 36.4f, 20.6f, 200), new("candles", 20, 14), new("candles", 28, 14), new("candles", 20, 30), new("candles", 28, 30), new("lamp", 14, 25), new("lamp", 34, 25),
            new("column", 18, 22, 180, 0.85f), new("column", 30, 22, 180, 0.85f),
        ]);
        place.Stands.AddRange([new(2010, 24, 30, 180), new(200041, 28, 30)]);
        place.Portals.Add(new(4006, 24, 5.5f, 101, 20, 61));
        // On both sides of the way to Dusty, so that one can talk to him in peace.
        place.Spawns.AddRange([new(3007, 15, 20, 5, 4), new(3007, 33, 20, 5, 4)]);
        place.Points.Add(10401, new Vector2(24, 9));
        return place;
    }

    private static bool Inside(float x, float z) => (x is > 8 and < 40 && z is > 12 and < 33) || (x is > 21 and < 27 && z is > 3 and < 13);
}
