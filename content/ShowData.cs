/*
 * Builds the tables of skills, effects and lasting buffs that the effect player reads. Skills says
 * at what time each stage of a show starts a row, and Effects fills those rows with animations,
 * models, sounds and shakes. Both get their row numbers from Row, so a cue and the row it points
 * to agree as long as the two are changed together. HitOf gives the same number for hits to code
 * outside. Whether a show swings, throws or does neither decides the times, and whether something
 * flies.
 */
using static OrrinKRAE.Content.Shows;

namespace OrrinKRAE.Content;

/// <summary>The looks of skills and effects as the game's effect player reads them.</summary>
public static class ShowData
{
    // The rows of a show: after its moves come what appears with its sound, the light before it, what flies, and the hit.
    private const int Main = 10, Chant = 11, Bullet = 80, Hit = 90;

    /// <summary>
    /// A show with one move has the single key 1000000; one with two moves has 1100000 and 1200000.
    /// </summary>
    private const int AnyMount = 1000000, Step = 100000;

    /// <summary>
    /// The middle number of a cue: which part of the row it starts.
    /// </summary>
    private const int Animation = 1, Effect = 2, Sound = 3, Shake = 4;

    private const string Hand = "DGripR", Body = "DBody";

    /// <summary>
    /// Only shows with several moves get ms and it. Only a throw gets cp, which names its bullet
    /// row and how many fly.
    /// </summary>
    public static object Skills() => All.ToDictionary(show => show.Id, show => new
    {
        ms = show.Moves.Length > 1 ? show.Moves.Length : 0, it = show.Moves.Length > 1 ? 0.5 : 0,
        st = show.Way == Way.Swing ? new[] { 0, 0, 0.6 } : [0, 0.5, 1.1],
        k = show.Moves.Select((_, i) => (Key: AnyMount + (show.Moves.Length > 1 ? (i + 1) * Step : 0), Cues: Cues(show, i)))
            .ToDictionary(stage => stage.Key, stage => stage.Cues),
        cp = show.Way == Way.Throw ? new[] { new[] { 0.2, Row(show, Bullet), show.Times } } : null,
    });

    public static object Effects()
    {
        // Show 12 puts its moves at 1200, 1201 and so on, its main row at 1210, the chant at 1211,
        // the bullet at 1280 and the hit at 1290. A show can therefore have ten moves at most: an
        // eleventh would land on 1210 and be overwritten.
        var rows = new Dictionary<int, object>();
        foreach (Show show in All)
        {
            for (int i = 0; i < show.Moves.Length; i++)
                rows[Row(show, i)] = new { a = new object[] { show.Moves[i], 0.6, 1, 2 } };
            // A throw has no model in its main row, because what flies is in the bullet row; the
            // row still carries the sound and the shake.
            rows[Row(show, Main)] = new
            {
                g = show.Way == Way.Throw ? null : new[] { Appears(show) }, s = new[] { show.Sound },
                k = show.Shakes ? new[] { 0.35, 1, 500, 1 } : null,
            };
            if (show.Chants)
                rows[Row(show, Chant)] = new
                {
                    a = new object[] { "ChantLoop", 0.5, 1, 1 | 4 },
                    g = new[] { new { n = "fx_chant", w = Self, b = "", l = 1.5, f = 2 | 4 } },
                };
            if (show.Way == Way.Throw)
                rows[Row(show, Bullet)] = new { b = Flies(show, show.Times > 1) };
            rows[HitOf(show.Id)] = new { h = HitRow(show) };
        }
        // Sights use their id as it is, not times 100. The indexer replaces silently, so such an
        // id must not equal a row of some show.
        foreach (Sight sight in Sights)
            rows[sight.Id] = new { g = new[] { Model(sight.Model, Self, sight.Bone, sight.Seconds) }, s = new[] { sight.Sound } };
        return rows;
    }

    /// <summary>
    /// Each look is filed under its When, and ss is added beside them. Two looks of one buff with
    /// the same When would make the constructor throw.
    /// </summary>
    public static object OfBuffs() => Shows.OfBuffs.ToDictionary(lasting => lasting.Buff, lasting =>
        new Dictionary<string, object>(lasting.Looks.Select(look => KeyValuePair.Create($"{look.When}",
            (object)new[] { new { n = look.Model, b = look.Bone, a = 1 } })))
        { ["ss"] = lasting.Swells });

    /// <summary>The effect row that a skill's hits show.</summary>
    public static int HitOf(int show) => show * 100 + Hit;

    private static int Row(Show show, int part) => show.Id * 100 + part;

    /// <summary>
    /// Each cue is a time, a kind and a row. Of all the cues only the animation differs from move
    /// to move; the sound, effect and shake come from the one main row.
    /// </summary>
    private static IEnumerable<double[]> Cues(Show show, int move)
    {
        if (show.Chants)
        {
            yield return [0, Animation, Row(show, Chant)];
            yield return [0, Effect, Row(show, Chant)];
        }
        // A swing starts at once and shows at 0.12. The others start at 0.5, which leaves time for
        // the chant that begins at 0.
        var (begins, shows) = show.Way switch { Way.Swing => (0, 0.12), Way.Throw => (0.5, 0.55), _ => (0.5, 0.7) };
        yield return [begins, Animation, Row(show, move)];
        yield return [shows, Sound, Row(show, Main)];
        // Left out for a throw, whose main row has no model to show.
        if (show.Way != Way.Throw)
            yield return [shows, Effect, Row(show, Main)];
        if (show.Shakes)
            yield return [shows, Shake, Row(show, Main)];
    }

    /// <summary>A beam reaches from the hand to whom it is for.</summary>
    private static object Appears(Show show) => show.Way == Way.Swing ? Model(show.Model, Self, Body, 0.45)
        : show.At == Target
            ? new { n = show.Model, w = Target, b = Hand, t = 3, l = 0.5, f = 2 | 8, lb = Body, am = 0.5, @as = 0.12 }
        : Model(show.Model, show.At, "", 1.8);

    /// <param name="swarm">Several fly in arcs, each in one of its own.</param>
    private static object Flies(Show show, bool swarm) => new
    {
        n = show.Model, t = swarm ? 5 : 0, c = swarm ? 0 : 1, v = swarm ? 0 : show.Chants ? 13 : 16, l = swarm ? 550 : 0,
        hi = swarm ? 130 : 0, ft = show.Chants ? 1 : 0, ts = Body, p = new { sb = Hand },
        s = show.Chants ? new[] { "sfx_light" } : null,
        ar = swarm ? new[] { new[] { 60, 45, 35 }, [-60, 45, 35], [0, 50, 45] } : null,
    };

    /// <summary>
    /// Shows that hit several times set m to 1 and tt to 0.45; a single hit has 0 for both.
    /// </summary>
    private static object HitRow(Show show) => new
    {
        a = "Receiving1", m = show.Times > 1 ? 1 : 0, tt = show.Times > 1 ? 0.45 : 0,
        k = show.Shakes ? new[] { 0.25, 0, 400, 2 } : null, g = new[] { Model(show.Hit, Target, Body, 0.6) },
        s = new[] { "sfx_skill_common_attackinghit" },
    };

    private static object Model(string name, int where, string bone, double life) =>
        new { n = name, w = where, b = bone, l = life };
}
