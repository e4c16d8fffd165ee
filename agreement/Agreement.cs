using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;

namespace OrrinKRAE.Agreed;

/// <summary>
/// What screens offer and what panels do with it, as it stands in the files beside this one. Whoever draws a screen reads
/// there which elements it needs.
/// </summary>
/// <remarks>
/// A screen begins at the left with its name; after that stands what it is, and of some cells how large. Each line below it
/// is an element: how one gets to it, what the game does with it, and what it is for, with two spaces or more between them.
/// What is indented further lies in that element. Buttons that lead nowhere yet, and only say so, may be left out.
/// <code>
/// txt 0           the first of the texts that the screen lists; "txt 0 to 3" are four alike
/// rect 0 or this  that rectangle; a screen without it has what lies in it right here
/// txt 0 or Name   the first text, or else what is called so
/// Name_TTxt txt   the first element of that name, a text
/// Note0{1 to 4}   four elements, whose names have these numbers
/// node 4          the fourth element in the file after the one that it lies in
/// above txt 3     what that text stands in
/// btn 8?          a screen may do without it
/// sli 0           a bar: a slider, or something that holds an element whose anchors and size are all 0, which is stretched
/// this            all of it
/// as Face         it has all that stands under this name: at the end of a file, or as a screen of its own
/// = "Status"      it always says this; "= 1" is always in this state
/// </code>
/// A screen that a note names is built there, as large as the element unless the note says "in its own size".
/// </remarks>
public static partial class Agreement
{
    public const string Itself = "this";

    /// <summary>All lists that a screen can have. Of the last four panels get bare elements.</summary>
    public static readonly HashSet<string> Lists = [.. Classes.Parts.Keys, "sli", "click", "dragbtn", "node"];

    private const string Column = "  ", Range = " to ", Or = " or ", As = "as ";

    private static readonly Dictionary<string, List<AgreedElement>> Shared = [];

    private static readonly Lazy<Dictionary<string, AgreedScreen>> Known = new(() =>
    {
        var screens = new Dictionary<string, AgreedScreen>(StringComparer.OrdinalIgnoreCase);
        var wanted = new Dictionary<string, string>();
        ReadAll(screens, wanted);
        // Others may have in them all that a screen has.
        foreach (AgreedScreen screen in screens.Values)
        {
            if (Shared.Remove(screen.Title, out List<AgreedElement>? piece))
                piece.AddRange(screen.Elements);
        }
        foreach (var (piece, place) in wanted)
        {
            if (Shared.GetValueOrDefault(piece) is { Count: 0 })
                throw new InvalidDataException($"{place}nothing is called '{piece}'");
        }
        return screens;
    });

    public static IEnumerable<AgreedScreen> All => Known.Value.Values;

    /// <summary>What several screens have alike, by its name.</summary>
    public static IReadOnlyDictionary<string, List<AgreedElement>> Pieces => Known.Value.Count > 0 ? Shared : [];

    public static AgreedScreen? Of(string screen) => Known.Value.GetValueOrDefault(screen);

    /// <param name="wanted">Where what several have alike is first spoken of.</param>
    private static void ReadAll(Dictionary<string, AgreedScreen> screens, Dictionary<string, string> wanted)
    {
        var own = typeof(Agreement).Assembly;
        foreach (string file in own.GetManifestResourceNames())
        {
            using var reader = new StreamReader(own.GetManifestResourceStream(file)!);
            // What the next line goes into, if it is indented further.
            var open = new Stack<(int Indent, List<AgreedElement> Elements)>();
            for (int number = 1; reader.ReadLine() is { } line; number++)
            {
                string text = line.TrimStart();
                int indent = line.Length - text.Length;
                if (text.Length == 0)
                    continue;
                List<AgreedElement> inner = [];
                while (open.Count > 0 && open.Peek().Indent >= indent)
                    open.Pop();
                string place = $"agreement/{file}.txt({number}): error LINE: ";
                try
                {
                    if (indent == 0 && char.IsUpper(text[0]))
                        inner = Piece(Cut(ref text, Column));
                    else if (indent == 0)
                    {
                        string screen = Cut(ref text, Column), title = TakeName(ref text);
                        if (!screens.TryAdd(screen, new AgreedScreen(screen, title, text, SizeIn(text), inner)))
                            throw new FormatException($"{screen} is listed twice");
                    }
                    else
                    {
                        foreach (AgreedElement element in Numbered(text).SelectMany(element => Elements(element, inner)))
                        {
                            open.Peek().Elements.Add(element);
                            wanted.TryAdd(element.Piece, place);
                        }
                    }
                }
                catch (FormatException fault)
                {
                    throw new InvalidDataException(place + fault.Message);
                }
                open.Push((indent, inner));
            }
        }
    }

    /// <summary>"cell 96 x 96 in …"</summary>
    private static Vector2 SizeIn(string kind) =>
        kind.Split(' ') is [_, var width, "x", var height, ..] ? new Vector2(Number(width), Number(height)) : default;

    /// <summary>A line with several numbers for a name stands for as many lines.</summary>
    private static IEnumerable<string> Numbered(string line)
    {
        int start = line.IndexOf('{'), end = line.IndexOf('}');
        if (start < 0 && end < 0)
            return [line];
        if (start < 0 || end < start)
            throw new FormatException("a brace is missing");
        string numbers = line[(start + 1)..end];
        int from = Number(Cut(ref numbers, Range));
        return Enumerable.Range(from, Number(numbers) - from + 1).Select(at => $"{line[..start]}{at}{line[(end + 1)..]}");
    }

    /// <summary>What a line tells: one element, or several alike.</summary>
    private static IEnumerable<AgreedElement> Elements(string line, List<AgreedElement> inner)
    {
        string way = Cut(ref line, Column), deed = Cut(ref line, Column), value = deed;
        bool spare = way.EndsWith('?');
        way = way.TrimEnd('?');
        bool above = way.StartsWith("above ", StringComparison.Ordinal);
        if (above)
            Cut(ref way, " ");
        string or = way;
        way = Cut(ref or, Or);
        string title = TakeName(ref line);
        string piece = line.StartsWith(As, StringComparison.Ordinal) ? line[As.Length..].Split(' ', ':', ',')[0] : "";
        if (piece.Length > 0 && char.IsUpper(piece[0]))
            inner = Piece(piece);
        string first = Cut(ref way, " ");
        deed = Cut(ref value, " ");
        if (!Enum.TryParse(deed == "=" ? nameof(Deed.Set) : deed, ignoreCase: true, out Deed done))
            throw new FormatException($"'{deed}' is no deed; two spaces or more stand between columns");
        AgreedElement Element(string list, int at, string name) => list.Length > 0 && !Lists.Contains(list)
            ? throw new FormatException($"no screen has a list '{list}'")
            : new(list, at, name, above, or, done, value.Trim('"'), title, piece, line, inner, spare);
        if (way.Length == 0 || !char.IsAsciiDigit(way[0]))
            return [Element(way, -1, first)];
        int from = Number(Cut(ref way, Range)), to = way.Length == 0 ? from : Number(way);
        return Enumerable.Range(from, to - from + 1).Select(at => Element(first, at, ""));
    }

    /// <summary>The next column, if it is a name.</summary>
    private static string TakeName(ref string text) => Name().IsMatch(text) ? Cut(ref text, Column) : "";

    /// <summary>What several screens have alike stands once, under a name of its own.</summary>
    private static List<AgreedElement> Piece(string name) => Shared.TryGetValue(name, out var piece) ? piece : Shared[name] = [];

    [GeneratedRegex("^[A-Z][A-Za-z0-9]*(  +|$)")]
    private static partial Regex Name();

    /// <summary>Takes what stands before a mark; all of it when there is none.</summary>
    private static string Cut(ref string text, string mark)
    {
        int end = text.IndexOf(mark, StringComparison.Ordinal);
        string before = end < 0 ? text : text[..end];
        text = end < 0 ? "" : text[(end + mark.Length)..].TrimStart();
        return before;
    }

    private static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
}
