/*
 * Builds the tables behind what is read in the story, with texts replaced by numbers. Tables walks
 * the written pages and the diary, hands each text to a TextBook, and puts the number it gets back
 * into the row. Tables is an iterator, so nothing runs until somebody enumerates it, and the book
 * fills up along the way: read TextBook.Texts only after the last table has been taken. The
 * numbers depend on the order in which texts are first asked for, so moving a table or an entry
 * renumbers what follows.
 */
namespace OrrinKRAE.Content;

/// <summary>The texts of the activities' file, each under a number of its own.</summary>
public sealed class TextBook
{
    /// <summary>
    /// Keyed by the text, so that the same words asked for twice get one number. Entries are only
    /// ever added, which keeps 1000 + Count unused until the next new text.
    /// </summary>
    private readonly Dictionary<string, int> _numbers = [];

    /// <summary>
    /// Turned round afresh at each read, so a dictionary taken earlier doesn't grow with the book.
    /// No two texts share a number, so the keys can't clash.
    /// </summary>
    public IReadOnlyDictionary<int, string> Texts => _numbers.ToDictionary(pair => pair.Value, pair => pair.Key);

    public int Of(string text)
    {
        // Empty text is 0 and isn't entered, so Texts has no row 0. Diary entries without a title
        // or a text rely on this.
        if (text.Length == 0)
            return 0;
        // Count is read before the entry goes in: in an empty book the first text gets 1000, the
        // second 1001, and the first asked for again still 1000.
        if (!_numbers.TryGetValue(text, out int number))
            _numbers[text] = number = 1000 + _numbers.Count;
        return number;
    }
}

/// <summary>What is read in the story: pages that write themselves, a diary, letters.</summary>
public static class StoryPages
{
    private static readonly (int Id, string Picture, string[] Paragraphs)[] Written =
    [
        (1, "page_wood",
        [
            "Long ago the harbour had no letter pillar. It had a tree.",
            "People put their letters into a hollow, and the tree passed them on, root by root, to wherever they were meant to "
                + "go. It never lost one.",
            "Then somebody built a red pillar with a brass slot. It was very modern. The tree was not told.",
            "They say that he is still waiting. They say that he is <b>not</b> in a good mood.",
        ]),
        (2, "page_feast",
        [
            "From your chair it looked like this. The soup was cold at the other end, and nobody minded.",
            "Granny Fennel declared the stump too thin. Tobb gave him a brass plate. It says 'POST', and under it, smaller: "
                + "'Sorry.'",
            "Pim sat on him. He allowed it.",
            "And when the lamps were lit, a letter lay on your plate. No stamp. It smelled of bark.",
            "It said: <b>'Thank you for beginning with the hogs.'</b>",
        ]),
    ];

    /// <summary>
    /// The place in this list gives both the row's number and the page's, so a new entry in the
    /// middle shifts the later ones. Type 2 entries carry text and no picture, type 1 a picture and
    /// no text. The last entry breaks off in mid-word because the cover's description says so.
    /// </summary>
    private static readonly (int Type, string Title, string Text, string Picture)[] Diary =
    [
        (2, "A list of trees",
            "Oak: proud. Birch: gossips. Willow: cries at weddings. Stump: do not disturb. He is waiting for the post.", ""),
        (1, "The ruin, from the left", "", "page_ruin"),
        (2, "Day 12", "Asked the foxes about the stone circle. They bit me. I take that as a 'no comment'.", ""),
        (1, "", "", "page_wood"),
        (2, "Day 13", "I have found out what the ruin was! It was a post off", ""),
    ];

    /// <summary>The tables by their names, each row under its number.</summary>
    public static IEnumerable<(string Table, Dictionary<int, object> Rows)> Tables(TextBook texts)
    {
        Dictionary<int, object> pages = [], paragraphs = [];
        foreach (var (id, picture, lines) in Written)
        {
            // Page 2 has five paragraphs, numbered 200 to 204. A page has room for 100 of them
            // before it runs into the numbers of the next Id.
            int[] ids = [.. lines.Select((_, i) => id * 100 + i)];
            for (int i = 0; i < lines.Length; i++)
                paragraphs[ids[i]] = new { _iLocalization = texts.Of(lines[i]) };
            pages[id] = new { _kNextTest = ids, _kPicName = picture, _iFullScreen = 1, _iDisplaySpeed = 34, _iClickEffect = 2 };
        }
        yield return ("TypewriterConfig", pages);
        yield return ("TypewriterTextConfig", paragraphs);
        yield return ("CoverConfig", new()
        {
            [1] = new
            {
                _iTltle = texts.Of("Notes of a Ranger Who Was Bitten"),
                _iDescription = texts.Of("Found in the ruin, under a stone, under a fox. The last page is missing its end.")
            }
        });
        // The cast to object makes this a Dictionary<int, object>, as the tuple demands; a
        // dictionary of the anonymous type wouldn't convert. Rows run from 100 to 104, and their
        // pages from 1 to 5.
        yield return ("PageConfig", Diary.Select((page, i) => (Id: 100 + i, Row: (object)new
        {
            _iBelong = 1, _iPage = i + 1, _iType = page.Type, _iTitle = texts.Of(page.Title),
            _iDescription = texts.Of(page.Text), _kIcon = page.Picture
        }))
            .ToDictionary(page => page.Id, page => page.Row));
        yield return ("LetterConfig", new()
        {
            [1] = new
            {
                _iType = 1, _iTitle = new[] { texts.Of("To PlayerName, or whoever can read") }, _iTitlePattern = 1,
                _iSignaturePattern = 2,
                _iText = new[] { texts.Of("I have written to this harbour 2,417 times.\nNobody has answered. I don't mind. (I "
                    + "mind.)\nYou calmed the hogs, you kept the lamps lit, and you read this far. So you are the sort of "
                    + "person who might write back.\nOne line would do.") },
                _iSignature = new[] { texts.Of("G., formerly the Post") },
            },
        });
        // The ranger's notes lie in the ruin for whoever has found it.
        yield return ("TaskActions",
            new() { [10] = new { _kEXECAction = new[] { new object[] { ContentAction.OpenDiary, 1 } } } });
    }
}
