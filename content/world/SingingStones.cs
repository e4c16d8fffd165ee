/*
 * Ties each stone to its tune, its offer and its gifts, all read from the one list Songs. People
 * puts a song's Offer on its stone, Offers turns that into PlayStone with the song's id and Won,
 * and ForServer lists the gifts under the same Won. Tables and Sounds must agree on the names of
 * notes and songs, so a name changed in one has to change in the other.
 */
using static OrrinKRAE.Content.Items;
using static OrrinKRAE.Content.Talks;
using static Vantor.Client.Game.ContentAction;

namespace OrrinKRAE.Content;

/// <summary>Two old stones that know a tune, and reward whoever plays it after them.</summary>
public static class SingingStones
{
    public const int Terrace = 5010, Camp = 5011;

    /// <summary>The seven notes of the stones, from low to high, as they sound.</summary>
    public static IReadOnlyList<int> Scale { get; } = [72, 74, 76, 79, 81, 84, 86];

    /// <summary>
    /// Keys and Tune count notes from 1, so both stay within 1 to 7, the length of Scale.
    /// </summary>
    private static readonly (int Id, int Stone, int Offer, int Won, int[] Keys, int[] Tune, string Song, int[][] Gifts)[] Songs =
    [
        (1, Terrace, 141, 143, [1, 2, 3, 4, 5], [1, 3, 5, 3, 4, 2, 1, 1], "song_terrace",
            [[Raffle.Ticket, 2], [SunPenny, 10]]),
        (2, Camp, 142, 144, [1, 2, 3, 4, 5, 6, 7], [5, 6, 7, 5, 4, 3, 4, 6, 2, 3, 1, 1], "song_camp",
            [[Raffle.Ticket, 4], [SunPenny, 15], [BraveBun, 1]]),
    ];

    public static IEnumerable<Person> People =>
        Songs.Select(song => new Person(song.Stone, "Singing Stone", "singing_stone")
        {
            Sign = "note", Interactions = [song.Offer],
        });

    public static IEnumerable<Offer> Offers =>
        Songs.Select(song => new Offer(song.Offer, "Play after the stone", 1, [Act(PlayStone, song.Id, song.Won)]));

    public static IEnumerable<(string Table, Dictionary<int, object> Rows)> Tables()
    {
        yield return ("MusicGameConfig", Songs.ToDictionary(song => song.Id,
            song => (object)new { _kNotes = song.Keys, _kNotesPlay = song.Tune, _kMusic = song.Song }));
        yield return ("MusicButtonConfig", Enumerable.Range(1, Scale.Count)
            .ToDictionary(note => note, note => (object)new { _kSound = $"note_{note}" }));
    }

    /// <summary>Each key by itself, and each tune as the stone sings it when it has been played.</summary>
    public static IEnumerable<(string Name, Func<Synth> Make)> Sounds =>
    [
        .. Scale.Select((pitch, i) => ($"note_{i + 1}",
            (Func<Synth>)(() => new Synth(1.3).Pluck(0, pitch, 0.34, 1.2).Pipe(0, pitch, 0.35, 0.06)))),
        .. Songs.Select(song => (song.Song, (Func<Synth>)(() => Sung(song.Tune)))),
    ];

    public static object ForServer() => Songs.Select(song => new { id = song.Won, npc = song.Stone, gifts = song.Gifts });

    private static Synth Sung(int[] tune)
    {
        const double Beat = 0.3;
        // The 2 leaves room after the last beat for what still rings: eight notes make 8 * 0.3 + 2
        // = 4.4.
        var song = new Synth(tune.Length * Beat + 2);
        for (int i = 0; i < tune.Length; i++)
        {
            // A 3 in the tune takes Scale[2], which is 76; a 0 or an 8 would throw.
            int pitch = Scale[tune[i] - 1];
            song.Pluck(i * Beat, pitch, 0.18, 1.2).Pipe(i * Beat, pitch, Beat, 0.06).Pluck(i * Beat, pitch - 12, 0.08, 1.4);
        }
        // The closing chord begins where one more note would, at 2.4 for eight notes.
        return song.Pad(tune.Length * Beat, 1.2, 0.05, 60, 64, 67);
    }
}
