using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>
/// A built screen, or an element in it with what lies in that. Its elements have the names of the agreement; what this screen
/// doesn't have is null, and everything that one does with it passes over that.
/// </summary>
/// <param name="nodes">Every element of the description, in its order.</param>
/// <param name="at">The one that this is a view of.</param>
public sealed class UiView(UiAssets assets, ScreenTree tree, SceneObject[] nodes, int at = 0)
{
    private readonly Dictionary<string, int[]>? _slots = at == 0 ? tree.Own : tree.Slots.GetValueOrDefault(at);
    private Dictionary<string, List<int>>? _names;
    private Dictionary<(SceneObject, string), UiView>? _inner;

    /// <summary>The name of the description.</summary>
    public string Prefab => tree.Name;

    public SceneObject Root { get; } = nodes[at];

    /// <summary>Every element of the whole description, in its order.</summary>
    public SceneObject[] Nodes => nodes;

    public UiAssets Assets { get; } = assets;

    public LayoutRect RootRect => Root.Rect!;

    /// <summary>What the agreement calls so, as what it is wanted for; null where this screen has none.</summary>
    /// <param name="i">Which of several that are alike.</param>
    public T? Get<T>(string name, int i = 0) where T : class => As<T>(Named(name, i));

    /// <summary>The same with its own elements: always the same view.</summary>
    public UiView? Inner(string name, int i = 0) => Inner(Named(name, i), "");

    /// <summary>Another screen in it. It is built when it is first asked for, as large as the element.</summary>
    public UiView? Filled(string name, string screen) => Inner(Named(name, 0), screen);

    /// <summary>The same at its own place and size.</summary>
    public UiView? Held(string name, string screen) => Inner(Named(name, 0), screen, stretched: false);

    /// <summary>It was built already.</summary>
    public bool IsFilled(string name, string screen) =>
        Named(name, 0) is { } element && _inner?.ContainsKey((element, screen)) == true;

    /// <summary>The same as a list of cells.</summary>
    public WidgetList? List(string name) =>
        Named(name, 0) is { } place ? place.Get<UiLoopList>() ?? place.Rect.List() : null;

    /// <summary>This, or something that was built into it, has what the agreement calls so.</summary>
    public bool Has(string name) => tree.Names.GetValueOrDefault(at)?.GetValueOrDefault(name)?.Exists(place => place >= 0) == true
        || _inner?.Values.Any(inner => inner.Has(name)) == true;

    /// <summary>Builds another description below an element, at its own place and size.</summary>
    public UiView? Add(Component? parent, string description) => parent is { Alive: true }
        ? Assets.Build(description, parent.Object) : null;

    /// <summary>Brings everything that is always the same into its state for good.</summary>
    internal void Settle()
    {
        foreach (var (element, what) in tree.Lasting ??= [.. Lasting(Agreement.Of(Prefab)?.Elements ?? [])])
            Settle(nodes[element], what);
    }

    private static void Settle(SceneObject element, AgreedElement agreed)
    {
        switch (agreed.Deed)
        {
            case Deed.Hide or Deed.Show:
                element.Active = agreed.Deed == Deed.Show;
                break;
            case Deed.Clear:
                foreach (PictureWish blank in element.Collect<PictureWish>())
                    blank.Clear();
                break;
            // One element may have both.
            case Deed.Set when agreed.List == "sw":
                element.Get<UiSwitchGroup>()?.Set(agreed.Value);
                break;
            case Deed.Set when agreed.List == "gsw":
                element.Get<UiGraphicSwitchGroup>()?.Set(int.Parse(agreed.Value, CultureInfo.InvariantCulture));
                break;
            case Deed.Set:
                element.Get<Label>().Say(agreed.Value);
                break;
        }
    }

    private SceneObject? Named(string name, int i)
    {
        _names ??= tree.Names.GetValueOrDefault(at);
        return _names is not null && _names.TryGetValue(name, out List<int>? places) && i < places.Count
            && places[i] >= 0 && nodes[places[i]] is { Alive: true } node ? node : null;
    }

    private UiView? Inner(SceneObject? element, string screen, bool stretched = true)
    {
        if (element is null)
            return null;
        _inner ??= [];
        if (_inner.TryGetValue((element, screen), out UiView? known))
            return known;
        UiView? view = screen.Length == 0 ? Nested(element) : Add(element.Rect, screen);
        if (screen.Length > 0 && stretched)
            view?.RootRect.Stretch();
        if (view is not null)
            _inner[(element, screen)] = view;
        return view;
    }

    private static T? As<T>(SceneObject? element) where T : class =>
        typeof(T) == typeof(InputField) ? element.Field() as T : element as T ?? element?.Get<T>();

    /// <summary>An element with what it lists for itself, or has below it.</summary>
    private UiView? Nested(SceneObject? element) =>
        element is not null && Array.IndexOf(nodes, element) is >= 0 and var inner
            ? new UiView(Assets, tree, nodes, inner) : null;

    /// <summary>Finds all that was agreed on, keeps it by its names, and gives what is always the same.</summary>
    private IEnumerable<(int Element, AgreedElement What)> Lasting(IReadOnlyList<AgreedElement> agreed)
    {
        foreach (AgreedElement element in agreed)
        {
            SceneObject? found = Agreed(element);
            int place = Array.IndexOf(nodes, found);
            if (element.Title.Length > 0)
                tree.Call(at, element.Title, place);
            if (place < 0)
                continue;
            if (element.Lasts)
                yield return (place, element);
            foreach (var inner in element.Inner.Count == 0 ? [] : Nested(found)!.Lasting(element.Inner))
                yield return inner;
        }
    }

    /// <summary>What was agreed on, if this screen has it.</summary>
    private SceneObject? Agreed(AgreedElement element)
    {
        SceneObject? found = element.Name == Agreement.Itself ? Root
            : element.Name.Length > 0 ? (element.Inner.Count > 0 ? Listing(element.Name) : null) ?? Called(element.Name)
            : element.List == ScreenTree.Places ? Behind(element.At)
            : At(element.List, element.At);
        found ??= element.Or == Agreement.Itself ? Root : element.Or.Length > 0 ? Called(element.Or) : null;
        // Some screens have what others have alike in a frame of its own.
        if (element.Piece.Length > 0 && element.Inner is [{ Name: "" } first, ..])
            return Lister(found, first.List, first.At)?.Root ?? found;
        // Some texts stand alone in a frame of their own, others right in the screen, which must never be hidden with them.
        return element.Above && found?.Parent is { } frame
            && (element.Deed == Deed.Find || (frame != Root && (frame.Name != "Root" || element.List != "txt"))) ? frame : found;
    }

    /// <summary>The first element at or below another one that lists such things for itself.</summary>
    private UiView? Lister(SceneObject? element, string list, int i)
    {
        UiView? within = Nested(element);
        return within is null ? null : tree.Slots.Where(box => box.Value.TryGetValue(list, out int[]? entries)
                && i < entries.Length && within.Holds(nodes[box.Key]))
            .Select(box => Nested(nodes[box.Key])).FirstOrDefault();
    }

    /// <summary>The first that is called so and lists something.</summary>
    private SceneObject? Listing(string name)
    {
        for (int i = 0; i < nodes.Length; i++)
        {
            if (nodes[i].Alive && IsCalled(nodes[i], name) && tree.Slots.ContainsKey(i) && Holds(nodes[i]))
                return nodes[i];
        }
        return null;
    }

    /// <summary>
    /// The first living element of that name, here or below; pieces that were built into it are not asked. "*_Input" is any
    /// name with this end.
    /// </summary>
    private SceneObject? Called(string name) =>
        Array.Find(nodes, node => node.Alive && IsCalled(node, name) && Holds(node));

    /// <summary>A screen that lists such elements means them; otherwise they are counted.</summary>
    private SceneObject? Behind(int places) =>
        _slots?.ContainsKey(ScreenTree.Places) == true ? At(ScreenTree.Places, places)
            : places >= 0 && at + places < nodes.Length && nodes[at + places] is { Alive: true } node ? node : null;

    private SceneObject? At(string list, int i) =>
        _slots is not null && _slots.TryGetValue(list, out int[]? entries) && i >= 0 && i < entries.Length
            && entries[i] >= 0 && entries[i] < nodes.Length && nodes[entries[i]] is { Alive: true } node ? node : null;

    private static bool IsCalled(SceneObject node, string name) =>
        name[0] == '*' ? node.Name.AsSpan().EndsWith(name.AsSpan(1), StringComparison.Ordinal) : node.Name == name;

    private bool Holds(SceneObject node)
    {
        if (at == 0)
            return true;
        for (SceneObject? above = node; above is not null; above = above.Parent)
        {
            if (above == Root)
                return true;
        }
        return false;
    }
}
