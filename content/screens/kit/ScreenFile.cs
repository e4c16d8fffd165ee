using System.Text;

namespace OrrinKRAE.Content;

/// <summary>A screen: what it is made of, and what the program expects to find in it.</summary>
/// <param name="Contract">
/// Lists with their positions and, after "named", names that must exist, all parted by commas. A line that begins with a
/// name and a colon speaks of the box on that element.
/// </param>
public sealed record ScreenFile(string Name, Element Root, string Contract = "")
{
    /// <summary>The part that an element must have to stand in a list. Other lists take any element.</summary>
    private static readonly Dictionary<string, string[]> Kinds = new()
    {
        ["txt"] = ["txt"], ["img"] = ["img"], ["raw"] = ["raw"], ["btn"] = ["btn"], ["tog"] = ["tog"],
        ["scroll"] = ["scroll", "ext"], ["loop"] = ["loop"], ["red"] = ["red"], ["sw"] = ["sw"], ["gsw"] = ["gswg"],
        ["cg"] = ["cg"],
    };

    /// <summary>The game takes a plain picture whose name has one of these in it for an effect, and shows nothing.</summary>
    private static readonly string[] HidingWords = ["glow", "giow", "light", "dissolve", "sweep", "liuguang", "saoguang",
        "caiguang", "baoguang", "lizi", "fx"];

    /// <summary>All pictures that it names.</summary>
    public IEnumerable<string> PictureNames =>
        Root.All().SelectMany(element => element.Parts).SelectMany(part => PicturesOf(part.Members));

    public byte[] Json()
    {
        Check();
        List<Element> nodes = [.. Root.All()];
        var places = nodes.Select((node, i) => (node, i)).ToDictionary(pair => pair.node, pair => pair.i);
        var parents = nodes.SelectMany(node => node.Children.Select(child => (child, node)))
            .ToDictionary(pair => pair.child, pair => places[pair.node]);
        return DataFiles.Json(new { nodes = nodes.Select(node =>
            Row(node, parents.TryGetValue(node, out int parent) ? parent : null, places)) });
    }

    private static IEnumerable<string> PicturesOf(Dictionary<string, object> members) =>
        new[] { "sp", "tex" }.Select(key => members.GetValueOrDefault(key)).OfType<string>()
            .Concat(members.GetValueOrDefault("sprites") as IEnumerable<string> ?? []);

    private static Dictionary<string, object> Row(Element node, int? parent, Dictionary<Element, int> places)
    {
        var row = new Dictionary<string, object> { ["n"] = node.Name };
        if (parent is { } above)
            row["p"] = above;
        row["rt"] = new[]
        {
            node.AnchorMin.X, node.AnchorMin.Y, node.AnchorMax.X, node.AnchorMax.Y, node.Position.X, node.Position.Y,
            node.Size.X, node.Size.Y, node.Pivot.X, node.Pivot.Y,
        };
        if (node.Hidden)
            row["off"] = 1;
        List<Dictionary<string, object>> parts = [];
        if (parent is null || node.IsBox)
            parts.Add(BoxOf(node, outermost: parent is null).ToDictionary(list => list.Key, list =>
                (object)list.Value.Select(element => element is null ? -1 : places[element])).Prepend(new("t", "box"))
                .ToDictionary());
        parts.AddRange(node.Parts.Select(part =>
            part.Members.ToDictionary(member => member.Key, member => Value(member.Value, places)).Prepend(new("t", part.Kind))
            .ToDictionary()));
        if (parts.Count > 0)
            row["c"] = parts;
        return row;
    }

    private static object Value(object value, Dictionary<Element, int> places) => value switch
    {
        Element element => places[element],
        Element[] elements => elements.Select(element => places[element]),
        _ => value,
    };

    /// <summary>What an element lists. The outermost one has no other box to stand in but its own.</summary>
    private static Dictionary<string, Element?[]> BoxOf(Element holder, bool outermost)
    {
        var found = new Dictionary<string, SortedDictionary<int, Element>>();
        void Take(Element element)
        {
            foreach (var (list, at) in element.Slots)
            {
                if (!found.TryAdd(list, new() { [at] = element }) && !found[list].TryAdd(at, element))
                    throw new InvalidDataException(
                        $"{holder.Name} has two elements at {list} {at}: {found[list][at].Name} and {element.Name}.");
            }
        }
        void Look(Element parent)
        {
            foreach (Element child in parent.Children)
            {
                Take(child);
                if (!child.IsBox)
                    Look(child);
            }
        }
        if (outermost)
            Take(holder);
        Look(holder);
        return found.ToDictionary(list => list.Key, list =>
            Enumerable.Range(0, list.Value.Keys.Max() + 1).Select(at => list.Value.GetValueOrDefault(at)).ToArray());
    }

    /// <summary>Fails with the screen's name and what is wrong.</summary>
    private void Check()
    {
        CheckContract();
        foreach (Element element in Root.All())
        {
            foreach (var (kind, members) in element.Parts)
            {
                if (PicturesOf(members).FirstOrDefault(picture => !ScreenPictures.Knows(picture)) is { } lost)
                    throw new InvalidDataException($"{Name}: nothing makes the picture '{lost}' of {element.Name}.");
                if (kind == "img" && !members.ContainsKey("sp")
                    && HidingWords.Any(word => element.Name.Contains(word, StringComparison.OrdinalIgnoreCase)))
                    throw new InvalidDataException(
                        $"{Name}: {element.Name} has no picture, and with that name it is never shown.");
                if (kind == "loop" && !members.ContainsKey("cell"))
                    throw new InvalidDataException($"{Name}: the list {element.Name} doesn't say how large its cells are.");
            }
        }
    }

    private void CheckContract()
    {
        foreach (string line in Contract.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            Element holder = Root;
            string rest = line;
            if (line.Split(": ") is [var name, var own])
            {
                holder = Root.All().FirstOrDefault(element => element.Name == name && element.IsBox)
                    ?? throw new InvalidDataException($"{Name}: there is no box on an element '{name}'.");
                rest = own;
            }
            var box = BoxOf(holder, holder == Root);
            foreach (string entry in rest.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
            {
                string[] words = entry.Split(' ');
                foreach (string word in words[1..])
                    CheckOne(holder, box, words[0], word);
            }
        }
    }

    private void CheckOne(Element holder, Dictionary<string, Element?[]> box, string list, string word)
    {
        if (list == "named")
        {
            if (!holder.All().Any(element => element.Name == word))
                throw new InvalidDataException($"{Name}: there is no element '{word}' in {holder.Name}.");
            return;
        }
        Element element = box.GetValueOrDefault(list)?.ElementAtOrDefault(int.Parse(word))
            ?? throw new InvalidDataException($"{Name}: {holder.Name} has nothing at {list} {word}.");
        if (Kinds.TryGetValue(list, out string[]? kinds) && !element.Parts.Any(part => kinds.Contains(part.Kind)))
            throw new InvalidDataException($"{Name}: {element.Name} stands at {list} {word} but is no such thing.");
    }
}
