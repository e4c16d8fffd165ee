/*
 * Builds Clover Meadow as one Place: Make fills in its points, props, people, gates and spawns,
 * and scatters plants over what is left. Height and Cover are handed to the Place as functions and
 * depend on nothing but the position, so they give the same ground to whoever asks. Make asks them
 * too, through Green and Edge, to keep plants off paths, water and steep ground. The road along z
 * = 48, the lane along LaneX and the pond are written into both functions, which therefore have to
 * change together.
 */
using System.Numerics;
using static OrrinKRAE.Content.Creatures;
using static OrrinKRAE.Content.Noise;
using static OrrinKRAE.Content.People;

namespace OrrinKRAE.Content;

/// <summary>Clover Meadow: hills, a pond, and a sunken lane with a bridge over it.</summary>
public static class Meadow
{
    /// <summary>
    /// Portals elsewhere lead here by this number, and Lore casts it to int to find the nicknames
    /// of the meadow, so it has to fit into one.
    /// </summary>
    public const long Entry = 102;

    /// <summary>Named points and regions.</summary>
    public const long Hogs = 10201, Puddlings = 10202, Bridge = 10203, Beetles = 10204, Rams = 10205,
        OnBridge = 10250, Tent = 10260;
    /// <summary>
    /// The ground, the deck, the point and the region on the bridge follow this value. The fences
    /// beside the bridge don't: they stand at 43.5 and 56.5, which is 6.5 to either side, and have
    /// to be moved by hand.
    /// </summary>
    private const float LaneX = 50;
    /// <summary>
    /// Water and hollow follow this point; the jetty, the boat and the lilies have coordinates of
    /// their own.
    /// </summary>
    private static readonly Vector2 Pond = new(24, 24);

    public static Place Make()
    {
        var place = new Place
        {
            Entry = Entry,
            Name = "Clover Meadow",
            File = "clover_meadow",
            OnMap = (192, "city_meadow"),
            Music = "bgm_meadow",
            Start = new Vector2(6, 48),
            Landmarks = [(10, 44.5f, "by the notice board")],
            Height = Height,
            Cover = Cover,
            Points =
            {
                [Hogs] = new(23.5f, 41), [Puddlings] = new(34, 26), [Bridge] = new(LaneX, 48),
                [Beetles] = new(67, 60.4f), [Rams] = new(68, 24.4f), [Tent] = new(16.9f, 54.4f),
            },
            Mood = new Mood { Reeds = true, Flowery = 0.5f, Rock = 0xB9A283, Haze = 0xFFDDA8 },
        };
        // The bridge: x from 45 to 55 and z from 46 to 50, at height 0. The hills are flat by the
        // road, so the deck meets the ground on both sides, 3.1 above the bottom of the lane.
        place.Decks.Add(new Deck(LaneX - 5, 46, LaneX + 5, 50, 0));
        place.Props.AddRange([
            new("board", 10, 44.5f, 212), new("oldtree", 30, 62), new("bench", 33, 60, 200), new("tent", 14, 55, 200),
            new("campfire", 16.5f, 52.8f), new("log", 18.5f, 54, 120), new("woodpile", 11.4f, 57.6f, 200),
            new("windmill", 80, 56, 215), new("cart", 76.4f, 53.4f, 110), new("haybale", 84.4f, 52.6f, 20),
            new("haybale", 86.2f, 53.2f, 70), new("haybale", 72, 57.6f, 40), new("scarecrow", 87, 63, 205),
            new("signpost", 44.4f, 51.6f, 20), new("jetty", 30.4f, 21.4f, 75), new("boat", 20, 20, 60, 0.8f),
            new("lilies", 22, 28), new("lilies", 27, 19.6f), new("lilies", 18.6f, 25), new("bench", 33.6f, 24.4f, 250),
            new("beehives", 42, 70.6f, 190), new("beehives", 33, 79.4f, 170), new("beehives", 70, 79, 200),
            new("picnic", 40, 59.4f, 20), new("balloon", 12, 82, 180, 1.25f), new("tent", 17, 86, 190),
            new("picnic", 12, 76.4f, 50), new("lantern", 15.6f, 79.6f, 200), new("fallentree", 12, 12, 30),
            new("mossrock", 8.6f, 15), new("cart", 60, 84, 160), new("haybale", 57, 85.4f, 60),
            new("haybale", 63, 86.6f, 100), new("runestone", 84, 14, 200), new("runestone", 88, 17, 240),
            new("runestone", 80.4f, 17, 170), new("runestone", 84.6f, 21, 205), new("well", 63, 52.6f, 0),
            new("laundry", 85.6f, 74, 200), new("scarecrow", 37, 38, 190), new("picnic", 60, 14, 40),
            new("fallentree", 48, 12, 160), new("bench", 88, 42, 200), new("planter", 77.4f, 58.6f, 215),
            new("fallentree", 23, 90, 10), new("mossrock", 44, 88), new("signpost", 86, 44.4f, 10),
            new("log", 42, 28, 60), new("stump", 40, 30), new("tree", 66, 37.6f), new("tree", 68.4f, 39, 60, 0.8f),
            new("tent", 80.4f, 37.4f, 200), new("haybale", 75, 38.4f, 30), new("cart", 65, 21, 120),
            new("birch", 79, 23), new("birch", 81, 24.6f, 60, 0.8f), new("well", 70, 20.6f, 20),
            new("haybale", 60.8f, 30, 80), new("mossrock", 73.4f, 31.4f, 40, 1.4f), new("rock", 74.8f, 32.4f, 80),
            new("bush", 72.2f, 32.6f), new("log", 26, 36.6f, 30), new("mossrock", 21, 41, 10, 1.2f),
            new("blossom", 39, 41), new("blossom", 25, 56.4f), new("blossom", 71.6f, 60.4f),
        ]);
        // Fields, and hedges between the pastures, each with a gap to go through.
        for (int i = 0; i < 24; i++)
            place.Props.Add(new Prop("wheat", 83 + i % 4 * 2.2f, 60 + i / 4 * 2.2f, 0));
        place.Row("sunflowers", 92, 74.4f, 81.4f, 74.4f, 1.7f).Row("sunflowers", 73, 54, 66, 54, 1.7f)
            .Row("sunflowers", 43, 44.4f, 36, 44.4f, 1.7f);
        // The openings are meant to be walked through. Both pairs of fences leave z from 46 to
        // 50.4 free for the bridge, and the wall along z = 43 is open between x = 66 and 71.
        // NavMaker marks only ground that can be reached on foot, so closing the last gap of a
        // pasture would shut it off.
        place.Row("hedge", 20, 52.6f, 27, 52.6f).Row("hedge", 32, 53, 41, 53).Row("fence", 43.5f, 43, 43.5f, 46)
            .Row("fence", 43.5f, 50.4f, 43.5f, 53).Row("fence", 56.5f, 43, 56.5f, 46).Row("fence", 56.5f, 50.4f, 56.5f, 53)
            .Row("drywall", 58, 43, 66, 43).Row("drywall", 71, 43, 82, 43).Row("drywall", 58, 43, 58, 33)
            .Row("drywall", 58, 28, 58, 20).Row("hedge", 14, 66, 25, 69).Row("hedge", 58, 57, 58, 66)
            .Row("hedge", 58, 71, 58, 79).Row("fence", 81.6f, 59, 81.6f, 72)
            .Row("hedge", 14, 36, 19, 40).Row("hedge", 62, 25, 62, 13).Row("drywall", 36, 16, 42, 22)
            .Row("hedge", 20, 74, 27, 82).Row("fence", 64, 81, 76, 84);
        place.Stands.AddRange([new(Sorrel, 12, 46, 200), new(Bell, 62, 60, 200), new(Saplings.Shy, 21, 58),
            new(Saplings.Windy, 61, 40), new(Saplings.OfTheOldOak, 34, 57), new(Saplings.RamProof, 56, 62)]);
        place.Portals.AddRange([new(4002, "To Pebble Harbour", 3, 48, Harbour.Entry, 86, 48),
            new(4003, "To Whisper Wood", 93, 48, Wood.Entry, 8, 20)]);
        // Each kind has one spawn here, which lets Lore name a spot, such as the south-west for
        // the Puddling at (30, 29). A second spawn of the same kind would turn that into \"all
        // over Clover Meadow\".
        place.Spawns.AddRange([new(MossHog, 26, 44, 9, 7), new(Puddling, 30, 29, 7, 6), new(LanternBeetle, 70, 66, 10, 6),
            new(Cloudram, 72, 30, 11, 6)]);
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(36, 70), (40, 74), (33, 75), (66, 76), (78, 72)])
            place.Stands.Add(new(CloverPatch, x, z));
        // The Stranger has a task point and no stand in this place, since he isn't there for
        // everybody.
        place.TaskPoints.Add(Tent, (Stranger, new Vector2(17.2f, 56), 190, [103]));
        place.Regions.Add(OnBridge, (new Vector2(LaneX, 48), 9, 4, false));
        // Grass that is fairly level from west to east and more than 7 from the middle of the
        // lane, which keeps plants off its walls and the bridge.
        bool Green(float x, float z) => Cover(x, z) == Ground.Grass && MathF.Abs(Slope(x, z)) < 0.7f && MathF.Abs(x - LaneX) > 7;
        // Trees gather along the rim and, farther in, where the noise is above 0.64, so they form
        // groups with open pasture between them. The road stays free for 5 to either side.
        bool Edge(float x, float z) => Green(x, z)
            && (x < 8 || z < 10 || z > 84 || x > 86 || Rough(x * 0.08f, z * 0.08f, 21) > 0.64f) && MathF.Abs(z - 48) > 5;
        // The hedge around the meadow is left open within 1.6 of z = 48, where both gates stand.
        // The mossrocks further down line the rim of the lane, 4.4 to 5.4 from its middle, and
        // keep 3 away from the road so that the bridge stays clear.
        return place.Border(["hedge"], (x, z) => MathF.Abs(z - 48) > 1.6f).Scatter("tree", 26, 21, 1.8f, Edge)
            .Scatter("birch", 22, 26, 1.6f, Edge).Scatter("bush", 34, 22, 0.9f, Edge).Scatter("rock", 14, 23, 1, Green)
            .Scatter("mossrock", 34, 28, 0.1f,
                (x, z) => MathF.Abs(MathF.Abs(x - LaneX) - 4.9f) < 0.5f && z is > 32 and < 64 && MathF.Abs(z - 48) > 3, 0.7f)
            .Scatter("lupins", 46, 29, 0.3f, (x, z) => Green(x, z) && Rough(x * 0.1f + 7, z * 0.1f, 61) > 0.56f)
            .Scatter("poppies", 46, 30, 0.3f, (x, z) => Green(x, z) && Rough(x * 0.1f, z * 0.1f + 9, 62) > 0.56f)
            .Scatter("butterflies", 12, 27, 0.3f, Green).Scatter("tree", 80, 54, 2, Green, beyond: true)
            .Scatter("birch", 50, 55, 2, Green, beyond: true).Scatter("haybale", 20, 56, 2, Green, beyond: true);
    }

    private static float Slope(float x, float z) => Height(x + 0.5f, z) - Height(x - 0.5f, z);

    private static float Height(float x, float z)
    {
        float away = MathF.Abs(z - 48);
        // Hills begin 4 from the road and reach full height at 18. The second part lifts the
        // ground by up to 3 toward the nearest edge, but not where the road leaves. The 96 is the
        // side of the place, written out because this function doesn't know the Place.
        float hills = (Rough(x * 0.045f, z * 0.045f, 31) - 0.35f) * 7 * Step(4, 18, away)
            + Step(9, 1, MathF.Min(MathF.Min(x, z), MathF.Min(96 - x, 96 - z))) * 3 * Step(3, 12, away);
        float pond = Vector2.Distance(new(x, z), Pond);
        // The hills fade out toward the pond so that its shore is level, and a hollow of 0.42 is
        // taken off inside.
        hills = hills * Step(8.5f, 15, pond) - Step(10.5f, 7.9f, pond) * 0.42f;
        // The lane lies three metres deep and rises at both ends.
        float lane = Step(4.6f, 3.2f, MathF.Abs(x - LaneX)) * Step(27, 40, z) * Step(69, 56, z);
        // Flattens the hills within 5 of the middle of the lane, and lets them return by 9, so
        // that its upper rim is even.
        float beside = Step(9, 5, MathF.Abs(x - LaneX));
        // In the middle of the bridge, at (50, 48), lane is 1: the hills drop out and the ground
        // is at -3.1. The walls fall that far between 4.6 and 3.2 from the middle, too steep for
        // NavMaker, while the ends climb over 13 and can be walked.
        return hills * (1 - beside * Step(27, 34, z) * Step(69, 62, z)) * (1 - lane) - 3.1f * lane;
    }

    private static Ground Cover(float x, float z)
    {
        // Water is asked first, so it wins over both paths. The noise makes the shore uneven.
        if (Vector2.Distance(new(x, z), Pond) < 6.6f + (Rough(x * 0.3f, z * 0.3f, 9) - 0.5f) * 2)
            return Ground.Water;
        float wobble = (Rough(x * 0.4f, z * 0.4f, 17) - 0.5f) * 1.6f;
        // The same formula as in Height; if one changes, the other must too, or the paint no
        // longer fits the ground.
        float lane = Step(4.6f, 3.2f, MathF.Abs(x - LaneX)) * Step(27, 40, z) * Step(69, 56, z);
        // The road swings by 0.6 around z = 48. Where the lane cuts in it isn't painted, or it
        // would run down the walls under the bridge.
        if (MathF.Abs(z - 48 - MathF.Sin(x * 0.12f) * 0.6f) < 1.7f + wobble && lane < 0.1f)
            return Ground.Path;
        // The path in the lane narrows to nothing at z = 22 and z = 74, as the width is multiplied
        // by 0 there.
        return MathF.Abs(x - LaneX) < (2.2f + wobble) * Step(22, 28, z) * Step(74, 68, z) ? Ground.Path : Ground.Grass;
    }
}
