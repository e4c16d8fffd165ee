/*
 * Turns two parallel tables, the tunes and the places where their notes are hidden, into what the
 * client and the server need for a song-collecting event. Clues flattens the hiding places and
 * gives each an id by its position; IdOf and PointOf derive the numbers that tie the outputs
 * together. Hide puts the points into a place, Tables writes the client's rows that refer to them,
 * and ForServer describes the same clues with tunes, positions and gifts.
 */
using System.Numerics;
using static OrrinKRAE.Content.Items;
using static OrrinKRAE.Content.People;
using static OrrinKRAE.Content.Talks;

namespace OrrinKRAE.Content;

/// <summary>
/// The song of the lantern festival, in four movements of seven notes. Four notes of each are hidden in the country; the rest one
/// can tell: harbour songs read the same from both ends.
/// </summary>
public static class LanternSong
{
    public const int Marker = 21070005;

    /// <summary>
    /// The index here is also the index into Hidden, so both need the same number of movements in
    /// the same order. Each tune has to stay a palindrome: in 1 3 2 4 2 3 1 the fourth note is the
    /// middle, and the last three mirror the first three.
    /// </summary>
    private static readonly (string Title, string Heading, string Picture, int[] Tune)[] Movements =
    [
        ("The Boats Come In", "First Movement", "song_boats", [1, 3, 2, 4, 2, 3, 1]),
        ("Lamps on the Water", "Second Movement", "song_lamps", [2, 2, 4, 1, 4, 2, 2]),
        ("What the Wood Hums", "Third Movement", "song_wood", [3, 1, 4, 2, 4, 1, 3]),
        ("Everybody, Now", "Fourth Movement", "song_feast", [4, 3, 1, 1, 1, 3, 4]),
    ];

    /// <summary>Where the notes of each movement are hidden, one in each scene: the place and what one hears of it.</summary>
    private static readonly (long Scene, Vector2 At, string Hint)[][] Hidden =
    [
        [
            (Harbour.Entry, new(46, 10), "Something rings at the very end of the pier."),
            (Meadow.Entry, new(50, 48), "A note sits on the bridge and dangles its legs."),
            (Wood.Entry, new(12, 21), "One hangs where the wood begins, and pretends to be a bird."),
            (Cellar.Entry, new(24, 16), "Under the harbour something hums to the first rug."),
        ],
        [
            (Harbour.Entry, new(26.5f, 44), "Somebody lost a note between the blue houses."),
            (Meadow.Entry, new(10, 50), "By the notice board in the meadow, a little flat."),
            (Wood.Entry, new(21, 28.5f), "The campfire in the wood crackles in a key."),
            (Cellar.Entry, new(14, 27), "In front of the shelves on the left, very low."),
        ],
        [
            (Wood.Entry, new(27, 45), "Among the whispercaps, and it isn't whispering."),
            (Cellar.Entry, new(29, 27), "Beside the rug, even lower."),
            (Harbour.Entry, new(57.5f, 39.5f), "One fell off the balloon, and hums about it."),
            (Meadow.Entry, new(36, 66), "The old oak in the meadow is humming. Oaks don't hum."),
        ],
        [
            (Cellar.Entry, new(24, 27), "Dusty has swept one up. He is sorry."),
            (Harbour.Entry, new(40.5f, 86.5f), "High on the terrace, where Finn can't reach it."),
            (Meadow.Entry, new(60, 59.5f), "Bell's rams have swallowed half of it. The other half is beside Bell."),
            (Wood.Entry, new(44, 50), "Deep in the wood, on two feet of moss."),
        ],
    ];

    /// <summary>How many notes are hidden.</summary>
    public static int Notes => Hidden.Sum(clues => clues.Length);

    public static IReadOnlyList<Person> People { get; } = [new(Marker, "A Lost Note", "lost_note")];

    public static IReadOnlyDictionary<int, Line[]> Said { get; } = new Dictionary<int, Line[]>
    {
        [200030001] = [Say(Tansy, "You have this one already. It's glad to see you, though.")],
        [200030004] = [Say(Tansy, "Not yet! Something is still missing, or wrong.")],
        [200030007] = [Say(Tansy, "Don't move! That's one of ours.")],
        [200030008] = [Say(Tansy, "Written down. It fits the song as if it had never been away.")],
        [200030010] = [Say(Tansy, "The same note, the same place. It likes it here.")],
        [200030011] = [Say(Tansy, "Yes, that one. You hummed it all the way, didn't you?")],
    };

    /// <summary>What everybody may fetch at each quarter of the energy.</summary>
    public static IReadOnlyList<(int Item, int Count)[]> Presents { get; } =
        [[(Raffle.Ticket, 6), (BraveBun, 3)], [(SunPenny, 80), (WhispercapSoup, 3)], [(Raffle.Ticket, 10), (SnowGlobe, 1)],
            [(Raffle.Stone, 1)]];

    /// <summary>Names the hidden places where one can go.</summary>
    public static Place Hide(Place place)
    {
        // A scene occurs once in each movement, so a place gets four points. The harbour's clues
        // are 101, 201, 303 and 402, which become points 11801, 11901, 12003 and 12102.
        foreach (var (id, clue) in Clues().Where(clue => clue.Clue.Scene == place.Entry))
            place.Points.Add(PointOf(id), clue.At);
        // The place passed in is itself changed and handed back, so a call can wrap the expression
        // that makes it.
        return place;
    }

    /// <summary>
    /// Runs only as the result is enumerated, and so do the calls to texts.
    /// </summary>
    public static IEnumerable<(string Table, Dictionary<int, object> Rows)> Tables(TextBook texts)
    {
        // Keyed by movement number from 1. The clue list holds the keys of the second table, so
        // both must take their ids from IdOf.
        yield return ("SeasonEveChapterConfig", Movements.Select((movement, i) => (Id: i + 1, Row: (object)new
        {
            _kClueList = Hidden[i].Select((_, k) => IdOf(i, k)), _iTitle = texts.Of(movement.Title),
            _iPanelTitle = texts.Of(movement.Heading), _kPic = movement.Picture,
        })).ToDictionary(row => row.Id, row => row.Row));
        // The point id has to match the one that Hide adds to the scene's place.
        yield return ("SeasonEveClueConfig", Clues().ToDictionary(clue => clue.Id,
            clue => (object)new { _iMapId = clue.Clue.Scene, _iPointId = PointOf(clue.Id), _iDesc = texts.Of(clue.Clue.Hint) }));
    }

    /// <summary>
    /// Y of a hiding place goes out as z. Each hint gets the name of its place in brackets, and a
    /// scene missing from Country.Places makes First throw. Experience grows with the movement:
    /// 120, 240, 360, 480. Presents are paired with SharedRules.SongRewards by index, so that needs
    /// at least as many entries.
    /// </summary>
    public static object ForServer() => new
    {
        movements = Movements.Select((movement, i) => new
        {
            id = i + 1, title = movement.Title, tune = movement.Tune,
            clues = Hidden[i].Select((clue, k) => new
            {
                id = IdOf(i, k), note = NoteOf(i, clue.Scene), scene = clue.Scene, x = clue.At.X, z = clue.At.Y,
                hint = $"{clue.Hint} ({Country.Places.First(place => place.Entry == clue.Scene).Name})",
            }),
            gifts = new[] { new[] { Raffle.Ticket, 4 }, [SunPenny, 25], [Experience, 120 * (i + 1)] },
        }),
        awards = Presents.Select((gifts, i) => new
        {
            id = i + 1, energy = SharedRules.SongRewards[i], gifts = gifts.Select(gift => new[] { gift.Item, gift.Count }),
        }),
    };

    private static IEnumerable<(int Id, (long Scene, Vector2 At, string Hint) Clue)> Clues() =>
        Hidden.SelectMany((clues, i) => clues.Select((clue, k) => (IdOf(i, k), clue)));

    /// <summary>
    /// Which note of its movement hangs there. In no scene are two with the same number, or one would believe to have found the
    /// same again.
    /// </summary>
    private static int NoteOf(int movement, long scene) =>
        (Country.Places.TakeWhile(place => place.Entry != scene).Count() + movement) % Country.Places.Count + 1;

    /// <summary>
    /// Both arguments count from 0: the first clue of the first movement is 101, the last of the
    /// fourth 404. Ids stay unique up to 99 clues in a movement. Reordering clues in Hidden changes
    /// their ids and points, but not their notes, which depend on the scene.
    /// </summary>
    private static int IdOf(int movement, int clue) => (movement + 1) * 100 + clue + 1;

    private static int PointOf(int clue) => 11700 + clue;
}
