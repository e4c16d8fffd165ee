using System.Numerics;
using OrrinKRAE.Agreed;

namespace OrrinKRAE.Content;

/// <summary>
/// One element of a screen with what it holds. Lengths are units of a canvas of 1920 by 1080; places count from the upper
/// left, y down. Without a place it fills its parent.
/// </summary>
public sealed class Element(string name)
{
    private readonly List<(string Kind, Dictionary<string, object> Members)> _parts = [];
    private readonly List<(string List, int At)> _slots = [];
    private readonly List<(string Name, int Which)> _names = [];

    public string Name { get; private set; } = name;
    public List<Element> Children { get; } = [];
    public IReadOnlyList<(string Kind, Dictionary<string, object> Members)> Parts => _parts;

    /// <summary>Where the box around it lists this element.</summary>
    public IReadOnlyList<(string List, int At)> Slots => _slots;

    /// <summary>It lists the elements below it, down to the next such one.</summary>
    public bool IsBox { get; private set; }

    public bool Hidden { get; private set; }
    public (string Screen, int Count)? Example { get; private set; }
    public Vector2 AnchorMin { get; private set; }
    public Vector2 AnchorMax { get; private set; } = Vector2.One;
    public Vector2 Pivot { get; private set; } = new(0.5f);
    public Vector2 Position { get; private set; }
    public Vector2 Size { get; private set; }

    public Element With(params IEnumerable<Element> children)
    {
        Children.AddRange(children);
        return this;
    }

    public Element Part(string kind, params (string Name, object Value)[] members)
    {
        _parts.Add((kind, members.ToDictionary(member => member.Name, member => member.Value)));
        return this;
    }

    public Element Without(string kind)
    {
        _parts.RemoveAll(part => part.Kind == kind);
        return this;
    }

    /// <summary>Changes a member of a part that it has.</summary>
    public Element Set(string kind, string member, object value)
    {
        _parts.First(part => part.Kind == kind).Members[member] = value;
        return this;
    }

    /// <summary>What it looks like in each state of the <see cref="Kit.States"/> that name it.</summary>
    public Element InStates(params uint[] colors) => Switched("colors", colors.Select(color => Kit.Color(color)));

    /// <summary>Which picture it shows in each of them.</summary>
    public Element InStates(params string[] pictures) => Switched("sprites", pictures);

    /// <summary>In which states of the <see cref="Kit.States"/> that name it it can be seen: 1 for yes.</summary>
    public Element SeenInStates(params int[] seen) => Switched("act", seen);

    private Element Switched(string member, object value) =>
        _parts.Exists(part => part.Kind == "gsw") ? Set("gsw", member, value) : Part("gsw", (member, value));

    /// <summary>Seen as far as the program says, from the top and with the clock.</summary>
    public Element Filled(float amount)
    {
        _parts[0].Members["ty"] = 3;
        _parts[0].Members["fill"] = new[] { 4, amount, 2, 1 };
        return this;
    }

    /// <summary>It is what the agreement calls so, in the box around it.</summary>
    public Element Is(params string[] names)
    {
        _names.AddRange(names.Select(name => (name, 0)));
        return this;
    }

    /// <summary>It is one of several that the agreement has alike.</summary>
    public Element Is(string name, int i)
    {
        _names.Add((name, i));
        return this;
    }

    /// <summary>The first text below it is what the agreement calls so.</summary>
    public Element Says(string name)
    {
        All().First(element => element._parts.Exists(part => part.Kind == "txt")).Is(name);
        return this;
    }

    /// <summary>Gives it and all below it the slots that their names stand for.</summary>
    /// <param name="screen">The one that it lies in.</param>
    /// <param name="agreed">What the box around it has.</param>
    public void Agree(string screen, IReadOnlyList<AgreedElement> agreed)
    {
        // What an element stands in lists what lies beside it.
        agreed = [.. agreed, .. agreed.Where(element => element.Above).SelectMany(element => element.Inner).Except(agreed)];
        foreach (var (name, i) in _names)
        {
            AgreedElement slot = agreed.Where(element => element.Title == name).ElementAtOrDefault(i)
                ?? throw new InvalidDataException($"{screen}: nobody has agreed on '{name}', only on "
                    + string.Join(", ", agreed.Select(element => element.Title).Where(title => title.Length > 0).Distinct()));
            if (slot.Name.Length > 0)
                Name = slot.Name;
            else
                _slots.Add((slot.List, slot.At));
        }
        _names.Clear();
        AgreedElement[] own = [.. agreed.Where(element => element.Name == Name || _slots.Contains((element.List, element.At)))];
        if (Array.Find(own, element => element is { Deed: Deed.Set, List: "txt" }) is { } words)
        {
            if (_parts.Exists(part => part.Members.GetValueOrDefault("tx") is string { Length: > 0 }))
                throw new InvalidDataException($"{screen}: {Name} always says '{words.Value}', as the agreement has it. "
                    + "Its drawing has no words.");
            Set("txt", "tx", words.Value);
        }
        // The outermost element may be a box, too: it has what the screen has. What goes by its name may lie in any box.
        if (own.Length > 0)
            agreed = [.. own.SelectMany(element => element.Inner),
                .. agreed.Where(element => !IsBox || element.Name.Length > 0)];
        foreach (Element child in Children)
            child.Agree(screen, agreed);
    }

    public Element Box()
    {
        IsBox = true;
        return this;
    }

    public Element Off()
    {
        Hidden = true;
        return this;
    }

    public Element Sized(float width, float height) => At(0, 0, width, height);

    public Element At(float x, float y) => At(x, y, Size.X, Size.Y);

    public Element At(float x, float y, float width, float height)
    {
        (AnchorMin, AnchorMax, Pivot) = (Vector2.UnitY, Vector2.UnitY, new(0.5f));
        (Position, Size) = (new(x + width / 2, -y - height / 2), new(width, height));
        return this;
    }

    /// <summary>At a spot of the parent, x and y inward from it; from the middle, right and down.</summary>
    public Element Pin(Spot spot, float x, float y, float width, float height)
    {
        var side = new Vector2((int)spot % 3 / 2f, 1 - (int)spot / 3 / 2f);
        (AnchorMin, AnchorMax, Pivot) = (side, side, side);
        (Position, Size) = (new(side.X > 0.6f ? -x : x, side.Y < 0.4f ? y : -y), new(width, height));
        return this;
    }

    public Element Pin(Spot spot, float x = 0, float y = 0) => Pin(spot, x, y, Size.X, Size.Y);

    public Element Fill(float left, float top, float right, float bottom)
    {
        (AnchorMin, AnchorMax, Pivot) = (Vector2.Zero, Vector2.One, new(0.5f));
        (Position, Size) = (new((left - right) / 2, (bottom - top) / 2), new(-left - right, -top - bottom));
        return this;
    }

    public Element Fill(float edge = 0) => Fill(edge, edge, edge, edge);

    /// <summary>Over the whole width, at the upper edge or, with a negative y, at the lower one.</summary>
    public Element Band(float y, float height, float left = 0, float right = 0)
    {
        float edge = y < 0 ? 0 : 1;
        (AnchorMin, AnchorMax, Pivot) = (new(0, edge), new(1, edge), new(0.5f, edge));
        (Position, Size) = (new((left - right) / 2, y < 0 ? -y - 1 : -y), new(-left - right, height));
        return this;
    }

    /// <summary>Numbers that the program measures: anchors and pivot as they are told.</summary>
    public Element Exactly(Vector2 anchorMin, Vector2 anchorMax, Vector2 pivot, Vector2 position, Vector2 size)
    {
        (AnchorMin, AnchorMax, Pivot, Position, Size) = (anchorMin, anchorMax, pivot, position, size);
        return this;
    }

    /// <summary>Alone in a screen of its own.</summary>
    public Element Inside()
    {
        var root = new Element(Name + "Widget")
        {
            AnchorMin = AnchorMin, AnchorMax = AnchorMax, Pivot = Pivot, Position = Position, Size = Size
        };
        return root.With(Fill());
    }

    /// <summary>The group around it leaves it where it is.</summary>
    public Element Loose() => Part("le", ("ig", 1));

    /// <summary>A group gives it the height that what is in it needs, and never less than this.</summary>
    public Element AtLeast(float height) => Part("le", ("min", new[] { 0, height }), ("pref", new[] { -1, -1 }));

    /// <summary>Its children stand one below the other, as high as they need.</summary>
    public Element Stacked(int edge, int gap) =>
        Part("vlg", ("pad", new[] { edge, edge, edge / 2, edge / 2 }), ("sp", gap), ("ctl", new[] { 1, 1 }),
            ("exp", new[] { 1, 0 })).Part("csf", ("v", 2));

    /// <summary>
    /// What the program will put here, a number of times. The game never reads it: it fills the pictures on the sheet of screens.
    /// </summary>
    public Element Shows(string screen, int count = 1)
    {
        Example = (screen, count);
        return this;
    }

    public Element Find(string child) =>
        All().FirstOrDefault(element => element.Name == child)
            ?? throw new InvalidDataException($"There is no element '{child}' in {Name}.");

    public IEnumerable<Element> All() => Children.SelectMany(child => child.All()).Prepend(this);
}
