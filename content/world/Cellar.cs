/*
 * Builds the cellar as one Place with its light, walls, furniture, inhabitants and way out. Make
 * hands the Place two functions, Height and the lambda for Cover, and both ask Inside whether a
 * spot is floor. Inside is thus the outline of the room, while walls, props, stands and spawns
 * have coordinates of their own and must be moved by hand when it changes.
 */
using System.Numerics;
using static OrrinKRAE.Content.Creatures;
using static OrrinKRAE.Content.People;

namespace OrrinKRAE.Content;

/// <summary>The old lamp cellar under the harbour: a room of its own, and not on the map of the country.</summary>
public static class Cellar
{
    public const long Entry = 104;

    /// <summary>Named points and regions.</summary>
    public const long Sootlings = 10401;

    public static Place Make()
    {
        var place = new Place
        {
            Entry = Entry,
            Name = "Lamplight Cellar",
            File = "lamplight_cellar",
            Size = 48,
            HasMap = false,
            NoRiding = [Mount.ForTheRoad, Mount.ForTheFight],
            Start = new Vector2(23, 11),
            Height = Height,
            Cover = (x, z) => Inside(x, z) ? Ground.Stone : Ground.Rock,
            Points = { [Sootlings] = new(28.5f, 16) },
            Mood = new Mood
            {
                Bare = true, Haze = 0x2A2040, Sun = new(0.12f, 0.09f, 0.1f), Sky = new(0.50f, 0.44f, 0.62f), Lamps = 0.95f,
                Stone = 0xB79FA8, Rock = 0x4A4062, Grass = 0x6A5468, GrassDark = 0x54445E, GrassDry = 0x6A5468,
                Path = 0x8A7284,
            },
        };
        // The walls run just inside the floor's edges at z 33 and x 40, the two sides where Height
        // raises high rock behind them.
        place.Row("cellarwall", 39.2f, 32, 7.2f, 32, 4).Row("cellarwall", 39.1f, 12, 39.1f, 32, 4);
        place.Props.AddRange([
            new("shelf", 12, 31.2f, 180), new("shelf", 15, 31.2f, 180), new("shelf", 33, 31.2f, 180),
            new("shelf", 36, 31.2f, 180), new("barrel", 10.5f, 20), new("barrel", 11.6f, 20.7f),
            new("barrel", 10.8f, 21.7f), new("crate", 37, 19, 160), new("crate", 36.4f, 20.6f, 200),
            new("candles", 20, 14), new("candles", 28, 14), new("candles", 20, 30), new("candles", 28, 30),
            new("lamp", 14, 25), new("lamp", 34, 25), new("column", 18, 22, 180, 0.85f),
            new("column", 30, 22, 180, 0.85f), new("cask", 37.6f, 24, 270), new("cask", 37.6f, 27, 270),
            new("cask", 37.6f, 30, 270), new("cask", 9.6f, 15, 90), new("cask", 9.6f, 18, 90), new("rug", 24, 27.4f, 0),
            new("rug", 24, 16.4f, 90, 0.8f), new("books", 21.6f, 31, 20), new("books", 26.4f, 31.2f, 200),
            new("books", 17.4f, 31.4f, 60), new("bench", 12.4f, 28, 160), new("crate", 33.6f, 14, 30),
            new("crate", 35, 13.8f, 80), new("cat", 25.8f, 26.8f, 200), new("barrel", 22, 10),
            new("books", 30.6f, 31.6f, 100), new("woodpile", 15, 13.6f, 0), new("anchor", 31, 14, 160),
            new("glowshroom", 38, 14, 0, 0.5f),
        ]);
        place.Stands.AddRange([new(Dusty, 24, 30, 180), new(Saplings.InTheDark, 28, 30)]);
        // The way up lies at 24, 5.5 in the narrow passage, and so does Start at 23, 11.
        place.Portals.Add(new(4006, "Up to the Harbour", 24, 5.5f, Harbour.Entry, 20, 61));
        // On both sides of the way to Dusty, so that one can talk to him in peace.
        place.Spawns.AddRange([new(Sootling, 15, 20, 5, 4), new(Sootling, 33, 20, 5, 4)]);
        return place;
    }

    /// <summary>
    /// The rock on the eye's side is low, so that it hides nobody; it sinks slowly around the ends of the high walls.
    /// </summary>
    private static float Height(float x, float z)
    {
        const float low = 1.4f, high = 3.4f;
        // Turns the angle around a wall's end into a height, whatever the distance: 0 degrees
        // gives low, 90 gives high. At x 4, z 37 both arguments are 4, the angle is 45 degrees and
        // the rock stands at 2.4.
        static float Around(float up, float down) => low + (high - low) * MathF.Atan2(up, down) / (MathF.PI / 2);
        if (Inside(x, z))
            return 0;
        // The floor is ruled out first, so what remains is rock. Behind z 33 it is high from x 8
        // on and sinks to low around that corner; the line below does the same around x 40, z 12.
        // Both slopes meet their neighbours without a step.
        if (z > 33)
            return x < 8 ? Around(z - 33, 8 - x) : high;
        return x <= 40 ? low : z < 12 ? Around(x - 40, 12 - z) : high;
    }

    /// <summary>
    /// A room and a narrow passage, both without their edges. They overlap between z 12 and 13, as
    /// otherwise the edge at z 12 would be rock across the way: 24, 12 counts as floor only through
    /// the passage.
    /// </summary>
    private static bool Inside(float x, float z) => (x is > 8 and < 40 && z is > 12 and < 33)
        || (x is > 21 and < 27 && z is > 3 and < 13);
}
