/*
 * Describes the game's music and noises as recipes for Synth, each paired with the name it is
 * asked for by. The recipes written here render only when their function is called, and each call
 * renders a new track. Short noises chain Synth calls directly or through Rise. The two tunes walk
 * bar by bar through a chord table, lay down the accompaniment and leave the melody to Sing. Notes
 * are semitone numbers as Synth.Pitch reads them, and 0 in a melody is no note.
 */
namespace OrrinKRAE.Content;

/// <summary>All music and all noises, by the names under which the game asks for them.</summary>
public static class Sounds
{
    public static IReadOnlyList<(string Name, Func<Synth> Make)> All { get; } =
    [
        ("bgm_harbour", Harbour), ("bgm_meadow", Meadow),
        ("ui_common_click", () => new Synth(0.12).Slide(0, 900, 1300, 0.06, 0.35).Pluck(0, 88, 0.12, 0.12)),
        ("ui_common_close", () => new Synth(0.14).Slide(0, 900, 560, 0.09, 0.32)),
        ("ui_common_levelup", () => Rise(new Synth(2.2), 0.2, 72, 76, 79, 84, 88).Hiss(0.3, 1.4, 0.05, 0.3, 0.3)),
        ("ui_common_joblevel", () => Rise(new Synth(1.8), 0.18, 67, 74, 79, 83)),
        ("sfx_skill_common_attackinghit", () => new Synth(0.22).Slide(0, 240, 70, 0.16, 0.5, 0.35)
            .Hiss(0, 0.08, 0.35, 0.4, 0.002)),
        ("sfx_swing", () => new Synth(0.26).Hiss(0, 0.24, 0.55, 0.75, 0.09)),
        ("sfx_cast", () => new Synth(0.7).Slide(0, 500, 1100, 0.5, 0.24).Slide(0.05, 750, 1650, 0.5, 0.15)
            .Hiss(0, 0.6, 0.09, 0.4, 0.3)),
        ("sfx_light", () => new Synth(0.4).Slide(0, 1500, 700, 0.32, 0.2).Pluck(0, 91, 0.12, 0.4)),
        ("sfx_splash", () => new Synth(0.7).Hiss(0, 0.6, 0.4, 0.72, 0.01).Slide(0.02, 300, 900, 0.14, 0.2)
            .Slide(0.16, 400, 1100, 0.12, 0.13)),
        ("sfx_bless", () => Rise(new Synth(1.3), 0.12, 79, 83, 86)),
        ("sfx_thunder", () => new Synth(1.4).Hiss(0, 1.3, 0.75, 0.965, 0.01).Hiss(0, 0.15, 0.4, 0.5, 0.002)
            .Slide(0, 110, 36, 0.9, 0.45, 0.2)),
        ("sfx_whistle", () => new Synth(1.1).Pipe(0, 88, 0.22, 0.3).Pipe(0.24, 93, 0.5, 0.34)),
        ("sfx_pick", () => new Synth(0.35).Pluck(0, 84, 0.25, 0.3).Pluck(0.07, 91, 0.22, 0.28)),
        .. SingingStones.Sounds,
    ];

    /// <summary>
    /// Starts a note every 0.09 seconds, each a pluck of 1.1 seconds with a pipe at a fifth of its
    /// volume. The given track must reach past the last start, or Synth throws: five notes start
    /// last at 0.36 seconds.
    /// </summary>
    private static Synth Rise(Synth synth, double volume, params int[] notes)
    {
        for (int i = 0; i < notes.Length; i++)
            synth.Pluck(i * 0.09, notes[i], volume, 1.1).Pipe(i * 0.09, notes[i], 0.3, volume / 5);
        return synth;
    }

    /// <summary>A slow waltz for boats: strings, a pipe, a little sea.</summary>
    private static Synth Harbour()
    {
        const double Beat = 0.46;
        int[][] chords =
            [[48, 60, 64, 67], [45, 57, 60, 64], [53, 57, 60, 65], [55, 59, 62, 67], [48, 60, 64, 67], [52, 55, 59, 64],
                [53, 57, 60, 65], [55, 59, 62, 67]];
        int[] song = [76, 0, 79, 77, 76, 74, 72, 0, 74, 74, 0, 71, 72, 0, 76, 79, 0, 76, 77, 76, 74, 74, 72, 71];
        int[] answer = [79, 0, 84, 83, 0, 79, 81, 0, 77, 79, 0, 74, 76, 0, 79, 79, 76, 74, 72, 74, 77, 74, 0, 0];
        // Two passes through eight chords, three beats a bar: 8 * 3 * 2 * 0.46 = 22.08 seconds.
        // The loop below fills just that, so a new chord also needs three more entries in both
        // melodies.
        var tune = new Synth(chords.Length * 3 * 2 * Beat, loops: true);
        for (int bar = 0; bar < chords.Length * 2; bar++)
        {
            int[] chord = chords[bar % chords.Length];
            double at = bar * 3 * Beat;
            tune.Pluck(at, chord[0], 0.3, 1.6).Pluck(at + Beat, chord[2], 0.13).Pluck(at + Beat, chord[3], 0.12)
                .Pluck(at + 2 * Beat, chord[1], 0.11).Pluck(at + 2 * Beat, chord[2], 0.11)
                .Pad(at, 3 * Beat, 0.022, chord[1], chord[2], chord[3]);
            // Four bars last 5.52 seconds, so each five-second wave has died away before the next
            // one swells.
            if (bar % 4 == 0)
                tune.Hiss(at, 5, 0.05, 0.93, 2);
            // The first pass sings song, the second answer. Bar 9 wraps to bar 1 and so reads
            // answer from index 3.
            Sing(tune, bar < chords.Length ? song : answer, bar % chords.Length * 3, 3, at, Beat);
        }
        return tune;
    }

    /// <summary>A light walk in the grass.</summary>
    private static Synth Meadow()
    {
        const double Beat = 0.27;
        int[][] chords =
            [[50, 62, 66, 69], [55, 62, 67, 71], [50, 62, 66, 69], [57, 61, 64, 69], [47, 59, 62, 66], [55, 62, 67, 71],
                [52, 59, 64, 67], [57, 61, 64, 69]];
        int[] song = [81, 0, 78, 0, 83, 81, 0, 78, 81, 0, 0, 74, 76, 0, 73, 0, 74, 0, 78, 0, 79, 78, 0, 74, 76, 0, 79, 0, 76, 0,
            73, 0];
        int[] answer =
            [86, 0, 85, 83, 0, 81, 83, 0, 81, 78, 0, 81, 76, 0, 0, 0, 78, 0, 74, 78, 0, 83, 81, 79, 78, 0, 76, 0, 74, 0, 0, 0];
        // Four passes through eight chords, four beats a bar: 32 bars of 1.08 seconds make 34.56
        // seconds.
        var tune = new Synth(chords.Length * 4 * 2 * Beat * 2, loops: true);
        for (int bar = 0; bar < chords.Length * 4; bar++)
        {
            int[] chord = chords[bar % chords.Length];
            double at = bar * 4 * Beat;
            tune.Pluck(at, chord[0], 0.26, 0.9).Pluck(at + Beat, chord[2], 0.1, 0.6).Pluck(at + 2 * Beat, chord[3], 0.13, 0.7)
                .Pluck(at + 3 * Beat, chord[1], 0.1, 0.6)
                .Pad(at, 4 * Beat, 0.016, chord[1], chord[2]);
            // A short tick on the third beat, in the second and fourth pass only.
            if (bar / chords.Length is 1 or 3)
                tune.Hiss(at + 2 * Beat, 0.06, 0.05, 0.2, 0.003);
            // Passes 0 and 3 sing song, pass 1 sings answer, and pass 2 leaves the accompaniment
            // alone.
            int verse = bar / chords.Length;
            if (verse != 2)
                Sing(tune, verse == 1 ? answer : song, bar % chords.Length * 4, 4, at, Beat);
        }
        return tune;
    }

    /// <summary>
    /// Sings one bar: count entries of the melody from index from, one entry a beat. A zero after a
    /// note holds that note; a zero at the start of a bar is silence, since holding stops at the
    /// bar line.
    /// </summary>
    private static void Sing(Synth tune, int[] song, int from, int count, double at, double beat)
    {
        for (int i = 0; i < count; i++)
        {
            int note = song[from + i], length = 1;
            if (note == 0)
                continue;
            // With 76, 0, 79 the first note grows to two beats, the zero is then skipped above,
            // and 79 gets one beat.
            while (i + length < count && song[from + i + length] == 0)
                length++;
            tune.Pipe(at + i * beat, note, length * beat * 0.92, 0.12);
        }
    }
}
