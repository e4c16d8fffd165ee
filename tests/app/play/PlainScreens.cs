/*
 * Writes one JSON file per agreed screen, so that tests can run the game on screens holding
 * nothing but what was agreed on. DrawAll takes a fresh instance for each screen; Fill gathers the
 * agreed elements into items, draws them through One and Behaviour, and then goes down into their
 * inner elements. Nodes refer to one another by their index in _nodes, so that list only grows,
 * and a parent is added before its children. Each promise becomes a child node whose name
 * PlainDesk.Look reads later, and starting values are chosen so that a promise not kept can be
 * seen.
 */
using System.Text.Json;
using System.Text.RegularExpressions;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>
/// Draws every screen in the plainest way, with exactly the elements that were agreed on. In each lies a mark that tells what
/// the game does with it.
/// </summary>
public sealed partial class PlainScreens
{
    /// <summary>How a mark's name begins; the deed and the element follow.</summary>
    public const string Mark = "agreed: ";

    /// <summary>What a text says until somebody writes it.</summary>
    public const string Unwritten = "nobody wrote this";

    private readonly List<Node> _nodes = [];

    public static void DrawAll(string folder)
    {
        Directory.CreateDirectory(folder);
        foreach (AgreedScreen screen in Agreement.All)
        {
            // Indices count from zero in each file, so screens can't share a node list.
            var drawn = new PlainScreens();
            Node root = drawn.Add(null, screen.Name);
            // A cell has a size of its own; everything else is as large as what it lies in.
            if (screen.Is.StartsWith("cell", StringComparison.Ordinal))
                root.Place = [0, 1, 0, 1, 0, 0, 200, 80, 0, 1];
            drawn.Fill(root, screen.Elements);
            File.WriteAllText(Path.Combine(folder, screen.Name + ".json"),
                JsonSerializer.Serialize(new { nodes = drawn._nodes }));
        }
    }

    /// <summary>An element of the file.</summary>
    private sealed record Node(int p, string n)
    {
        /// <summary>
        /// The serializer takes public properties only: p, n, c, off and rt are keys in the file,
        /// so renaming one changes the format, while the internal ones stay out of it.
        /// </summary>
        public List<Dictionary<string, object>> c { get; } = [];
        public int off { get; set; }
        public float[] rt => Place;
        internal float[] Place { get; set; } = [0, 0, 1, 1, 0, 0, 0, 0, 0.5f, 0.5f];
        internal int At { get; init; }

        /// <summary>Where that lies what it holds: in itself, or in its states.</summary>
        internal List<Node> Rooms { get; } = [];

        internal Node Part(string kind, params (string Key, object Value)[] members)
        {
            // The kind goes in under "t"; a member with that key, or the same key twice, makes
            // ToDictionary throw.
            c.Add(members.Prepend(("t", kind)).ToDictionary(member => member.Item1, member => member.Item2));
            return this;
        }
    }

    /// <summary>An element with everything that leads to it.</summary>
    private sealed class Item
    {
        public List<AgreedElement> Ways { get; } = [];
        public Node? Drawn { get; set; }
        public bool Has(string kind) => Ways.Exists(way => way.List == kind);
        public bool Does(Deed deed) => Ways.Exists(way => way.Deed == deed);
        /// <summary>
        /// The order matters: if the item is Apart, a key's position here picks the state it lies
        /// in.
        /// </summary>
        public IEnumerable<string> Held => Ways.SelectMany(way => Listed(Holds(), way.Note));
        public bool Apart => Ways.Exists(way => way.Note.Contains("each in its state", StringComparison.Ordinal));
    }

    [GeneratedRegex(@"; holds (.*)")]
    private static partial Regex Holds();

    [GeneratedRegex(@"; is (.*)")]
    private static partial Regex Same();

    [GeneratedRegex(@"named ([^;]*)")]
    private static partial Regex States();

    /// <summary>What a note lists behind a word; "txt 1 to txt 3" are three.</summary>
    private static IEnumerable<string> Listed(Regex behind, string note)
    {
        // The "; " put in front lets a note match that begins with the word itself, such as "holds
        // txt 1". Without a match nothing is listed.
        foreach (string entry in behind.Match("; " + note) is { Success: true } found ? found.Groups[1].Value.Split(", ") : [])
        {
            string[] words = entry.Split(' ');
            if (words is [var list, var first, "to", _, var last])
            {
                for (int i = int.Parse(first); i <= int.Parse(last); i++)
                    yield return $"{list} {i}";
            }
            else
                yield return entry;
        }
    }

    /// <summary>
    /// An element without a name goes by its list and place, such as "btn 2", which is also how
    /// notes refer to it.
    /// </summary>
    private static string KeyOf(AgreedElement way) => way.Name.Length > 0 ? way.Name : $"{way.List} {way.At}";

    private Node Add(Node? parent, string name)
    {
        // The count before adding is the index the node will have. A root has -1 as its parent.
        var node = new Node(parent?.At ?? -1, name) { At = _nodes.Count };
        _nodes.Add(node);
        return node;
    }

    /// <summary>Draws what lies in an element and is counted there.</summary>
    private void Fill(Node view, IReadOnlyList<AgreedElement> elements)
    {
        var items = new Dictionary<string, Item>();
        foreach (AgreedElement way in elements.SelectMany(way => way.Name == Agreement.Itself ? way.Inner : [way]))
        {
            string other = Listed(Same(), way.Note).FirstOrDefault("");
            // Ways to the same element share one item. If btn 0 notes "is img 3", both keys lead
            // to its item, so img 3 joins it even when it comes later.
            Item item = items.GetValueOrDefault(other) ?? items.GetValueOrDefault(KeyOf(way)) ?? new Item();
            item.Ways.Add(way);
            items[KeyOf(way)] = item;
            if (other.Length > 0)
                items[other] = item;
        }
        // The position i is counted before keys unknown here drop out, so it still fits the
        // holder's states. Of several holders the first wins.
        var holders = items.Values.Distinct().SelectMany(holder => holder.Held.Select((key, i) => (key, holder, i)))
            .Where(held => items.ContainsKey(held.key)).GroupBy(held => items[held.key])
            .ToDictionary(held => held.Key, held => held.First());
        var lists = new Dictionary<string, List<int>> { [ScreenTree.Places] = [] };
        foreach (Item item in items.Values.Distinct())
        {
            Draw(item);
            foreach (AgreedElement way in item.Ways.Where(way => way.Name.Length == 0))
            {
                if (!lists.TryGetValue(way.List, out List<int>? places))
                    lists[way.List] = places = [];
                // Gaps are filled with -1: place 2 in an empty list makes three of them, and the
                // last is then overwritten. A lower place coming later adds none, as Repeat
                // refuses a negative count.
                places.AddRange(Enumerable.Repeat(-1, Math.Max(0, way.At + 1 - places.Count)));
                places[way.At] = item.Drawn!.At;
            }
            AgreedElement[] inner = [.. item.Ways.SelectMany(way => way.Inner)];
            if (inner.Length > 0)
                Fill(item.Drawn!, inner);
        }
        if (lists.Values.Any(places => places.Count > 0))
            view.Part("box", [.. lists.Select(list => (list.Key, (object)list.Value))]);

        Node Draw(Item item)
        {
            // A holder draws itself early when something it holds comes first, so the loop may
            // meet it again.
            if (item.Drawn is { } drawn)
                return drawn;
            Node parent = view;
            // Held things lie in the state at their own position if the holder is Apart, otherwise
            // together in its last room.
            if (holders.TryGetValue(item, out var held) && held.holder != item)
                parent = Draw(held.holder).Rooms[held.holder.Apart ? held.i : ^1];
            return item.Drawn = One(parent, item);
        }
    }

    private Node One(Node parent, Item item)
    {
        AgreedElement first = item.Ways[0];
        // Only a text may stand in a "Root" that is more than its frame.
        if (item.Ways.Exists(way => way.Above))
            parent = Promise(Add(parent, item.Has("txt") ? "frame" : "Root"), item.Ways.Where(way => way.Above));
        Node node = Add(parent, item.Ways.Select(way => way.Name).Concat(item.Ways.Select(way => way.Title))
            .FirstOrDefault(name => name.Length > 0, KeyOf(first)));
        // It is its own room unless a switch puts its states there instead, so a holder has at
        // least one.
        node.Rooms.Add(node);
        Promise(node, item.Ways.Where(way => !way.Above));
        // What the game must show starts hidden, and what it must hide starts visible, so
        // forgetting either is noticed.
        node.off = item.Does(Deed.Show) ? 1 : 0;
        // A text to be written starts as Unwritten, which Look reports if it stays. What is tapped
        // gets a picture, since without one it can't be pressed.
        if (item.Has("txt"))
            node.Part("txt", ("tx", item.Does(Deed.Say) || item.Does(Deed.Set) ? Unwritten : ""), ("sid", 1));
        else if (item.Has("raw"))
            node.Part("raw");
        else if (item.Has("img") || item.Has("btn") || item.Has("tog") || item.Does(Deed.Tap))
            node.Part("img");
        foreach (string kind in item.Ways.Select(way => way.List).Distinct())
            Behaviour(node, kind, item);
        // If the notes say what the field holds, Fill draws those elements into it instead.
        if (item.Does(Deed.Read) && !item.Held.Any())
        {
            Add(node, "Text").Part("txt");
            Add(node, "Placeholder").Part("txt");
        }
        return node;
    }

    private Node Promise(Node node, IEnumerable<AgreedElement> ways)
    {
        // A mark reads like "agreed: Tap btn 2". Look cuts off the beginning and splits at the
        // first space only, so the deed comes first and the key may contain spaces.
        foreach (AgreedElement way in ways)
            Add(node, $"{Mark}{way.Deed} {KeyOf(way)}");
        return node;
    }

    private void Behaviour(Node node, string kind, Item item)
    {
        switch (kind)
        {
            case "btn" or "click" or "dragbtn":
                node.Part("btn");
                break;
            case "tog":
                node.Part("tog");
                break;
            case "togg":
                node.Part("tgg");
                break;
            case "cg":
                node.Part("cg");
                break;
            case "gsw":
                // The look starts at -1, no state, which PlainDesk reports if the game never sets
                // one.
                Node look = Add(node, "look").Part("img").Part("gsw", ("cur", -1));
                node.Part("gswg", ("sw", new[] { look.At }));
                break;
            case "sw":
                // With "named off, on" there are two rooms, and the second held element of an
                // Apart item lies in "on". Without names there is a single state.
                string[] names = [.. item.Ways.SelectMany(way => Listed(States(), way.Note)).DefaultIfEmpty("one")];
                node.Rooms.Clear();
                node.Rooms.AddRange(names.Select(name => Add(node, name)));
                node.Part("sw", ("names", names), ("objs", node.Rooms.Select(room => room.At).ToArray()));
                break;
            case "loop" or "scroll":
                // A loop gets the same port and content as a scroll, and its own part besides.
                Node port = Add(node, "viewport"), content = Add(port, "content");
                content.Place = [0, 1, 1, 1, 0, 0, 0, 100, 0.5f, 1];
                node.Part("scroll", ("ct", content.At), ("vp", port.At));
                if (kind == "loop")
                    node.Part("loop");
                break;
            case "sli":
                node.Part("sli", ("fill", Add(node, "fill").At));
                break;
            case "red":
                // Both children are added first, because the part needs their indices.
                node.Part("red", ("common", Add(node, "dot").At), ("num", Add(node, "number").Part("txt").At));
                break;
        }
    }
}
