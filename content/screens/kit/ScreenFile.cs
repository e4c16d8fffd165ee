/*
 * Turns a tree of elements into the JSON that the game reads. Json first lets the tree agree on
 * names and slots, then checks it, then numbers its nodes and writes one row for each. Rows are
 * flat: parents, members that hold elements and the lists of boxes all refer to a node by its
 * number, so the numbering has to be complete before any row is written. Agreeing changes the
 * elements themselves, and both the check and the boxes work on what it leaves behind.
 */
using System.Numerics;
using OrrinKRAE.Agreed;

namespace OrrinKRAE.Content;

/// <summary>A screen, as the game reads it.</summary>
public sealed record ScreenFile(string Name, Element Root)
{
    /// <summary>The game takes a plain picture whose name has one of these in it for an effect, and shows nothing.</summary>
    private static readonly string[] HidingWords = ["glow", "giow", "light", "dissolve", "sweep", "liuguang", "saoguang",
        "caiguang", "baoguang", "lizi", "fx"];

    /// <summary>All pictures that it names.</summary>
    public IEnumerable<string> PictureNames =>
        Root.All().SelectMany(element => element.Parts).SelectMany(part => PicturesOf(part.Members));

    public byte[] Json()
    {
        // A screen without an agreement gets an empty one, so Agree throws at the first element
        // that still asks for a name.
        Root.Agree(Name, Agreement.Of(Name)?.Elements ?? []);
        // Comes after Agree, which may rename elements: the check for hiding words has to see the
        // final names.
        Check();
        List<Element> nodes = [.. Root.All()];
        // Numbers follow the order of All, a parent before its children, with the root at 0. An
        // element put into the tree twice is a duplicate key and throws here.
        var places = nodes.Select((node, i) => (node, i)).ToDictionary(pair => pair.node, pair => pair.i);
        var parents = nodes.SelectMany(node => node.Children.Select(child => (child, node)))
            .ToDictionary(pair => pair.child, pair => places[pair.node]);
        return DataFiles.Json(new
        {
            nodes = nodes.Select(node => Row(node, parents.TryGetValue(node, out int parent) ? parent : null, places))
        });
    }

    private static IEnumerable<string> PicturesOf(Dictionary<string, object> members) =>
        new[] { "sp", "tex" }.Select(key => members.GetValueOrDefault(key)).OfType<string>()
            .Concat(members.GetValueOrDefault("sprites") as IEnumerable<string> ?? []);

    private Dictionary<string, object> Row(Element node, int? parent, Dictionary<Element, int> places)
    {
        var row = new Dictionary<string, object> { ["n"] = node.Name };
        if (parent is { } above)
            row["p"] = above;
        // What shrinks while it is pressed does so around its middle, wherever it is pinned.
        Vector2 pivot = node.Parts.Any(part => part.Kind == "btn") ? new(0.5f) : node.Pivot,
            at = node.Position + (pivot - node.Pivot) * node.Size;
        // Anchors, position, size and pivot, in this order. A pressed element of 64 by 64 with
        // pivot (1, 1) at (-20, -16) gets pivot (0.5, 0.5) and moves to (-52, -48).
        row["rt"] = new[]
        {
            node.AnchorMin.X, node.AnchorMin.Y, node.AnchorMax.X, node.AnchorMax.Y, at.X, at.Y, node.Size.X, node.Size.Y,
            pivot.X, pivot.Y,
        };
        if (node.Hidden)
            row["off"] = 1;
        List<Dictionary<string, object>> parts = [];
        // The root gets a box even if it isn't marked as one. Places in a list that nobody takes
        // are written as -1.
        if (parent is null || node.IsBox)
            parts.Add(BoxOf(node).ToDictionary(list => list.Key, list =>
                (object)list.Value.Select(element => element is null ? -1 : places[element])).Prepend(new("t", "box"))
                .ToDictionary());
        parts.AddRange(node.Parts.Select(part =>
            part.Members.ToDictionary(member => member.Key, member => Value(member.Value, places)).Prepend(new("t", part.Kind))
                .ToDictionary()));
        if (parts.Count > 0)
            row["c"] = parts;
        return row;
    }

    /// <summary>
    /// Only an element or an array of them becomes numbers; a sequence of another type passes
    /// unchanged. An element outside the tree has no number, and looking it up throws.
    /// </summary>
    private static object Value(object value, Dictionary<Element, int> places) => value switch
    {
        Element element => places[element],
        Element[] elements => elements.Select(element => places[element]),
        _ => value,
    };

    /// <summary>What stands in each list of a box. A whole screen may stand in its own lists, too.</summary>
    private Dictionary<string, Element?[]> BoxOf(Element holder)
    {
        // A box with this list means the elements in it; without it, the game would count them in the file.
        var found = new Dictionary<string, SortedDictionary<int, Element>> { ["node"] = [] };
        void Take(Element element)
        {
            foreach (var (list, at) in element.Slots)
            {
                // The first attempt opens a new list, the second adds to one that exists. Both
                // fail only if the place is taken.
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
                // An inner box is listed here itself, but what lies below it belongs to its own
                // lists.
                if (!child.IsBox)
                    Look(child);
            }
        }
        if (holder == Root)
            Take(Root);
        Look(holder);
        // A list reaches to its highest place: elements at 0 and 2 give three entries, with null
        // at 1. An empty list stays empty, as -1 + 1 is 0.
        return found.ToDictionary(list => list.Key, list => Enumerable.Range(0, list.Value.Keys.LastOrDefault(-1) + 1)
            .Select(at => list.Value.GetValueOrDefault(at)).ToArray());
    }

    /// <summary>Fails with the screen's name and what is wrong.</summary>
    private void Check()
    {
        foreach (Element element in Root.All())
        {
            foreach (var (kind, members) in element.Parts)
            {
                if (PicturesOf(members).FirstOrDefault(picture => !ScreenPictures.Knows(picture)) is { } lost)
                    throw new InvalidDataException($"{Name}: nothing makes the picture '{lost}' of {element.Name}.");
                // Part of a word is enough, in any case: "Highlight" fails because of "light".
                if (kind == "img" && !members.ContainsKey("sp")
                    && HidingWords.Any(word => element.Name.Contains(word, StringComparison.OrdinalIgnoreCase)))
                    throw new InvalidDataException(
                        $"{Name}: {element.Name} has no picture, and with that name it is never shown.");
                if (kind == "loop" && !members.ContainsKey("cell"))
                    throw new InvalidDataException($"{Name}: the list {element.Name} doesn't say how large its cells are.");
            }
        }
    }
}
