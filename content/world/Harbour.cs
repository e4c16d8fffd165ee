/*
 * Builds Pebble Harbour: Make fills a Place with landmarks, props, people and portals, then walls
 * its border and scatters plants and rocks. Coordinates are x, growing eastward, and z, growing
 * northward from the sea. Height and Cover describe the ground at any point; the Place receives
 * both as functions, and Make uses them itself to decide where plants may grow. Both follow the
 * coast that Shore(x) draws, so moving the coast moves water, sand, quay and border together, but
 * not the props, whose places are fixed numbers.
 */
using System.Numerics;
using static OrrinKRAE.Content.Noise;
using static OrrinKRAE.Content.People;

namespace OrrinKRAE.Content;

/// <summary>Pebble Harbour: where every story begins. The sea in the south, a square, and a terrace with a view.</summary>
public static class Harbour
{
    /// <summary>
    /// Also the ToScene of the Postcard Home in Items, and the number by which Facts finds this
    /// place's name.
    /// </summary>
    public const long Entry = 101;
    /// <summary>
    /// The fountain stands on this point. Cover paves a circle of about 12 around it, and bushes
    /// keep 15 away.
    /// </summary>
    private static readonly Vector2 Square = new(46, 46);

    public static Place Make()
    {
        // Start lies on the pier, x 44 to 48 and z 6 to 24. The coast at x 46 is at about z 21.5,
        // so without the pier this point would be in the water.
        var place = new Place
        {
            Entry = Entry,
            Name = "Pebble Harbour",
            File = "pebble_harbour",
            OnMap = (210, "city_harbour"),
            Start = new Vector2(46, 20),
            Landmarks =
            [
                (46, 26, "at the pier"), (46, 46, "by the fountain"), (54, 42, "by the letter pillar"),
                (57, 52, "by the weapon stall"), (36.5f, 53.5f, "by the kitchen stall"), (63, 40, "just east of the square"),
                (53.5f, 34.5f, "just south of the square"), (47, 63, "by the guild house"),
                (52, 57.5f, "between the fountain and the guild house"), (48, 84, "up on the terrace"),
            ],
            Height = Height,
            Cover = Cover,
        };
        // Several landmarks above repeat the places of these props: fountain, letterbox, balloon
        // and both stalls. A prop that moves needs its landmark moved too, or the words point to
        // an empty spot.
        place.Props.AddRange([
            new("fountain", 46, 46), new("house_c", 47, 66, 184), new("house_a", 31, 62, 165),
            new("house_b", 22, 50, 125), new("house_a", 63, 61, 200), new("house_b", 71, 49, 235),
            new("house_b", 27, 34, 95), new("house_a", 70, 34, 250), new("house_b", 83, 58, 215),
            new("house_a", 84, 38, 235), new("house_a", 12, 58, 140), new("kitchenstall", 36.5f, 53.5f, 150),
            new("weaponstall", 57, 52, 215), new("letterbox", 54, 42), new("board", 38.5f, 41, 205), new("balloon", 63, 40),
            new("lamp", 40, 37), new("lamp", 52, 37), new("lamp", 37, 49), new("lamp", 56, 57), new("lamp", 41, 24.8f),
            new("lamp", 51, 24.8f), new("lamp", 72, 45), new("lamp", 80, 51), new("lamp", 28, 55), new("lamp", 64, 33),
            new("lamp", 43, 82), new("lamp", 53, 82), new("signpost", 57.5f, 46.2f, 30), new("bench", 42, 51.5f, 180),
            new("bench", 51, 51.5f, 180), new("bench", 58, 24, 0), new("barrel", 33, 56), new("barrel", 34.1f, 56.6f),
            new("crate", 53, 26.5f, 200), new("crate", 54.3f, 27, 170), new("barrel", 55.2f, 26),
            new("crate", 36, 25, 160), new("table", 41, 57.2f, 190), new("table", 53, 59.5f, 160),
            new("cart", 58.2f, 44.6f, 240), new("cart", 35.6f, 46.4f, 100), new("cat", 51.4f, 50.9f, 200),
            new("cat", 26, 37.6f, 140), new("planter", 43.6f, 61.6f, 184), new("planter", 50.6f, 61.8f, 184),
            new("planter", 40.4f, 35.2f, 90), new("planter", 52.2f, 34.8f, 270), new("planter", 33.4f, 58.2f, 165),
            new("planter", 60.2f, 57.6f, 200),
        ]);
        Shore(place);
        Gardens(place);
        // People stand beside what belongs to them, Tobb at the weapon stall and Fennel at the
        // kitchen stall. Lotte and Odo stand exactly on landmarks, so they move together with
        // those.
        place.Stands.AddRange([
            new(Brindle, 46, 27, 180), new(Marla, 55.5f, 43, 160), new(Tobb, 57.3f, 50.6f, 210),
            new(Fennel, 37, 52, 160), new(Odo, 48, 84, 190), new(Pim, 33, 44, 140), new(Juno, 61.5f, 38.5f, 210),
            new(Holm, 47, 60, 180), new(Lotte, 53.5f, 34.5f, 210), new(Finn, 54, 85.6f, 200), new(Tansy, 44, 57, 170),
            new(SingingStones.Terrace, 55, 85), new(Saplings.Hopeful, 52, 57), new(Saplings.WithAView, 46.5f, 87.5f),
            new(Saplings.Salty, 63, 24),
        ]);
        // The gate to the meadow is at z 48, where Height keeps the eastern hills away, the border
        // leaves a gap and Cover lays a path. Moving it means changing all three.
        place.Portals.AddRange([new(4001, "To Clover Meadow", 91, 48, Meadow.Entry, 6, 48),
            new(4004, "Down to the Cellar", 18, 64.5f, Cellar.Entry, 23, 11)]);
        bool Green(float x, float z) => Cover(x, z) == Ground.Grass && Height(x, z) < 9;
        // The rim around the town: west of 20, east of 76 or north of 66. Trees and falling leaves
        // are kept to it, clear of the houses.
        bool Outside(float x, float z) => Green(x, z) && (x < 20 || x > 76 || z > 66);
        // The wall begins one step inland of the coast and leaves out z 46.5 to 49.5, the way to
        // the meadow. In the scattering, the last function says where a thing may stand: rocks on
        // sand or in the far west, lupins where Rough is above 0.54, so that they grow in patches.
        return place.Border(["drywall"], (x, z) => z > Shore(x) + 1 && MathF.Abs(z - 48) > 1.5f)
            .Scatter("blossom", 16, 11, 1.8f, Outside).Scatter("tree", 22, 17, 1.8f, Outside)
            .Scatter("bush", 30, 12, 0.9f, (x, z) => Green(x, z) && Vector2.Distance(new(x, z), Square) > 15)
            .Scatter("rock", 12, 15, 1.2f, (x, z) => Cover(x, z) == Ground.Sand || (Green(x, z) && x < 12))
            .Scatter("lupins", 26, 19, 0.3f, (x, z) => Green(x, z) && Rough(x * 0.12f + 7, z * 0.12f, 61) > 0.54f)
            .Scatter("butterflies", 7, 18, 0.4f, Green).Scatter("leaffall", 6, 19, 0.1f, Outside)
            .Scatter("tree", 70, 51, 2, Green, beyond: true).Scatter("pine", 40, 52, 2, Green, beyond: true)
            .Scatter("rock", 26, 53, 2, (x, z) => Cover(x, z) != Ground.Path && z > Shore(x) - 9, 1.6f, beyond: true);
    }

    /// <summary>Quay, pier and beach, and what the fishers left there.</summary>
    private static void Shore(Place place)
    {
        // Lays the quay in pieces of 2 along the curved coast. Neighbouring pieces read Shore at
        // the same x, so their ends meet.
        for (float x = 38; x < 56; x += 2)
        {
            // Skips the pieces that begin at 44 and 46, where the pier joins the land.
            if (x is < 44 or >= 48)
                place.Row("quay", x + 2, Shore(x + 2) + 0.25f, x, Shore(x) + 0.25f, 2);
        }
        // Three sides of the pier. The landward end stays open, so that one can walk onto it.
        place.Row("pierside", 44, 23, 44, 6, 2).Row("pierside", 48, 6, 48, 23, 2).Row("pierside", 44, 6, 48, 6, 2);
        place.Props.AddRange([
            new("ship", 50.6f, 13.5f, 6), new("boat", 31, 18.2f, 70), new("boat", 61, 13, 160), new("boat", 36, 10, 20),
            new("boat", 17, 12, 110), new("lighthouse", 78, 20, 215), new("trestleboat", 62.5f, 25.5f, 75),
            new("nets", 67.5f, 22.5f, 200), new("nets", 33.5f, 25, 170), new("crabpots", 59.8f, 21.6f, 190),
            new("crabpots", 28, 22.2f, 160), new("anchor", 39.6f, 27.6f, 200), new("bollard", 41, 23.6f),
            new("bollard", 54, 24), new("gull", 64.5f, 21, 100), new("gull", 23, 20.4f, 220), new("gull", 45, 7.2f, 200),
            new("gulls", 54, 8), new("gulls", 24, 9), new("table", 19, 23.4f, 170), new("barrel", 70, 24),
            new("barrel", 46.9f, 9), new("crate", 45, 13, 170), new("boat", 12, 21.2f, 40),
            new("woodpile", 65.8f, 27.6f, 200), new("signpost", 73.6f, 23.8f, 200),
        ]);
    }

    /// <summary>Behind the houses people grow what they eat, and dry what they wear.</summary>
    private static void Gardens(Place place)
    {
        // The terrace wall stands where Height rises, at z 76, in two parts. The gap from x 43.8
        // to 52.2 is for the stairs, which are among the props at 48, 76.
        place.Row("hedge", 19, 41.5f, 8, 41.5f).Row("hedge", 8, 41.5f, 8, 30).Row("drywall", 75, 43.6f, 82, 43.6f)
            .Row("fence", 75, 52.6f, 80, 52.6f).Row("terracewall", 43.8f, 76.1f, -20, 76.1f, 2)
            .Row("terracewall", 116, 76.1f, 52.2f, 76.1f, 2)
            .Row("hedge", 36, 70, 29, 70).Row("hedge", 58, 68.5f, 66, 68.5f).Row("fence", 76, 29, 90, 29).Festoon(47, 31.5f, 0)
            .Festoon(47.5f, 39, 8).Festoon(46.5f, 56.5f, 4);
        place.Props.AddRange([
            new("cabbages", 12, 38.6f, 0), new("cabbages", 16, 38.6f, 0), new("cabbages", 12, 35.4f, 0),
            new("scarecrow", 16, 35.8f, 200), new("laundry", 19.5f, 31.5f, 150), new("woodpile", 22.6f, 38.4f, 95),
            new("beehives", 11.4f, 31.4f, 160), new("laundry", 76.6f, 55.6f, 200), new("cabbages", 77.4f, 40.4f, 10),
            new("laundry", 77.4f, 33, 240), new("woodpile", 66.4f, 55.4f, 200), new("haybale", 88, 33, 30),
            new("haybale", 86.6f, 31.8f, 80), new("cart", 87, 43, 130), new("cabbages", 33, 73, 0),
            new("beehives", 25.4f, 76, 170), new("laundry", 38, 72.4f, 190), new("cabbages", 62, 72, 0),
            new("picnic", 74, 82, 30), new("oldtree", 79, 82), new("bench", 76, 78, 200), new("laundry", 13, 64.4f, 160),
            new("stairs", 48, 76, 0), new("bench", 44, 85, 180), new("bench", 52, 87, 200), new("table", 58, 84, 190),
            new("blossom", 40, 84), new("blossom", 57, 88), new("planter", 45.4f, 81.6f, 180),
            new("planter", 50.8f, 81.6f, 180), new("runestone", 14, 84, 190), new("bench", 17.4f, 82.4f, 170),
            new("fallentree", 27, 88, 20), new("picnic", 33, 84, 60), new("well", 24, 68, 0), new("cart", 86, 72, 200),
            new("haybale", 84, 70.4f, 10), new("beehives", 88, 86, 200),
        ]);
    }

    /// <summary>
    /// The z at which land begins for a given x: a gentle wave around 18.5, pushed 3.5 further
    /// inland between about x 39 and 55 to make room for the quay. At x 47 that is 18.5 - 0.28 +
    /// 3.5, about 21.7.
    /// </summary>
    private static float Shore(float x) => 18.5f + MathF.Sin(x * 0.13f) * 1.6f + 3.5f * Step(34, 39, x) * Step(60, 55, x);

    /// <summary>
    /// Height and Cover both ask this first, so the planks and the level surface cover the same
    /// ground.
    /// </summary>
    private static bool Pier(float x, float z) => x is > 44 and < 48 && z is > 6 and < 24;

    private static float Height(float x, float z)
    {
        // Has to come before the test for water, because most of the pier lies beyond the coast
        // and would sink to -0.42.
        if (Pier(x, z))
            return 0;
        float shore = Shore(x);
        if (z < shore)
            return -0.42f;
        // The beach sinks by 0.41 over its last 3.5 steps and so almost meets the water's -0.42.
        // Along the quay it stays level.
        float beach = (x is > 38 and < 56 ? 0 : Step(shore + 3.5f, shore, z) * -0.41f);
        // The terrace in the north, with stairs in its middle.
        const float edge = 76;
        // The terrace is 3 high in the end. On the stairs the rise takes z 72 to 80; beside them
        // it takes 1.2 steps, which makes a cliff for the wall to cover.
        float terrace = x is >= 44 and <= 52 ? Step(72, 80, z) : Step(edge, edge + 1.2f, z);
        // Hills rise towards the west, north and east rims. The eastern ones are multiplied away
        // between z 45 and 51, which keeps the road to the meadow flat.
        float hills = Rough(x * 0.06f, z * 0.06f, 3) * 4
            * (Step(12, 2, x) + Step(84, 95, z) + Step(86, 95, x) * (1 - Step(37, 45, z) * Step(59, 51, z)));
        return beach + terrace * 3 + hills;
    }

    /// <summary>
    /// The first match wins, so the order matters: the quay's cobbles come before the sand that
    /// would otherwise cover them, and the square comes before the paths that begin in it.
    /// </summary>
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
        // Makes the edges of paving and paths uneven. A Rough of 0.5 changes nothing; 0.8 widens
        // them by 0.54.
        float wobble = (Rough(x * 0.4f, z * 0.4f, 7) - 0.5f) * 1.8f;
        if (Vector2.Distance(new(x, z), Square) < 12 + wobble || (MathF.Abs(x - 47) < 3.2f + wobble * 0.5f && z < 46))
            return Ground.Cobble;
        if (x is > 44 and < 52 && z is > 71 and < 81)
            return Ground.Stone;
        // One path east to the meadow, one north up the terrace, and three slanting ones from the
        // square; the one to 22, 62 leads towards the cellar.
        bool path = (MathF.Abs(z - 48) < 1.9f + wobble && x > 46) || (MathF.Abs(x - 48) < 1.9f + wobble && z is > 46 and < 84)
            || Along(x, z, 46, 46, 22, 62) < 1.3f + wobble
            || Along(x, z, 46, 46, 28, 36) < 1.2f + wobble || Along(x, z, 46, 46, 66, 36) < 1.2f + wobble;
        return path ? Ground.Path : Ground.Grass;
    }

    /// <summary>How far a point is from the line between two others.</summary>
    public static float Along(float x, float z, float ax, float az, float bx, float bz)
    {
        Vector2 a = new(ax, az), way = new Vector2(bx, bz) - a, p = new Vector2(x, z) - a;
        // Drops the point onto the line and holds it between the ends. For the line from 0, 0 to
        // 10, 0, the point 3, 4 is 4 away; 13, 4 is held at the end and is 5 away. The two ends
        // must differ, or this divides zero by zero.
        return (p - way * Math.Clamp(Vector2.Dot(p, way) / way.LengthSquared(), 0, 1)).Length();
    }
}
