namespace OrrinKRAE.Mobile;

/// <summary>
/// A built screen, or an element in it that lists slots of its own. Panels reach its parts by list and position, a few by
/// name; what is not there is null, and everything that one does with it passes over that.
/// </summary>
public sealed class UiView(UiAssets assets, ScreenTree tree, SceneObject root, SceneObject[] nodes,
    Dictionary<string, int[]>? slots)
{
    private object? _own;

    /// <summary>The name of the description.</summary>
    public string Prefab => tree.Name;

    public SceneObject Root { get; } = root;

    /// <summary>Every element of the whole description, in its order.</summary>
    public SceneObject[] Nodes { get; } = nodes;

    public UiAssets Assets { get; } = assets;

    public LayoutRect RootRect => Root.Rect!;

    public Label? Text(int i) => Part<Label>("txt", i);
    public Picture? Image(int i) => Part<Picture>("img", i);
    public RawPicture? Raw(int i) => Part<RawPicture>("raw", i);
    public Button? Button(int i) => Part<Button>("btn", i);
    public Toggle? Toggle(int i) => Part<Toggle>("tog", i);
    public ToggleGroup? ToggleGroup(int i) => Part<ToggleGroup>("togg", i);
    public ScrollView? Scroll(int i) => Part<ScrollView>("scroll", i);
    public LayoutRect? Rect(int i) => Part<LayoutRect>("rect", i);
    public UiLoopList? Loop(int i) => Part<UiLoopList>("loop", i);
    public UiRedDot? RedDot(int i) => Part<UiRedDot>("red", i);
    public UiSwitchGroup? Switch(int i) => Part<UiSwitchGroup>("sw", i);
    public UiGraphicSwitchGroup? GraphicSwitch(int i) => Part<UiGraphicSwitchGroup>("gsw", i);
    public AlphaGroup? Group(int i) => Part<AlphaGroup>("cg", i);
    public InputField? Input(int i) => Part<InputField>("input", i);
    public Slider? Slider(int i) => Part<Slider>("sli", i);
    public LayoutRect? WidgetSlot(int i) => Part<LayoutRect>("widget", i);

    public int Count(string list) => slots is not null && slots.TryGetValue(list, out int[]? entries) ? entries.Length : 0;

    /// <summary>Something stands in that slot. Asking is free: not every description has everything.</summary>
    public bool Has(string list, int i) => At(list, i) is not null;

    public SceneObject? Node(string list, int i)
    {
        SceneObject? node = At(list, i);
        if (node is null)
            Assets.Missed?.Invoke(Prefab, $"{list} {i} of {Root.Name}");
        return node;
    }

    /// <summary>The first living element of that name, here or below; pieces that were built into it are not asked.</summary>
    public SceneObject? Find(string name)
    {
        foreach (SceneObject node in Nodes)
        {
            if (node.Alive && node.Name == name && Holds(node))
                return node;
        }
        Assets.Missed?.Invoke(Prefab, $"'{name}' in {Root.Name}");
        return null;
    }

    public T? Find<T>(string name) where T : class => As<T>(Find(name), $"'{name}'");

    /// <summary>The slots that an element lists for itself; null when it lists none.</summary>
    public UiView? Nested(SceneObject? element)
    {
        if (element is null)
            return null;
        int at = Array.IndexOf(Nodes, element);
        if (at >= 0 && tree.Slots.TryGetValue(at, out Dictionary<string, int[]>? own))
            return new UiView(Assets, tree, element, Nodes, own);
        Assets.Missed?.Invoke(Prefab, $"slots of {element.Name}");
        return null;
    }

    public UiView? Nested(Component? element) => Nested(element?.Object);

    /// <summary>Hides what is not offered.</summary>
    public UiView Hide(string list, params ReadOnlySpan<int> positions)
    {
        foreach (int i in positions)
            At(list, i).Show(false);
        return this;
    }

    /// <summary>Builds another description into a slot, as large as the slot.</summary>
    public UiView? Fill(LayoutRect? slot, string description)
    {
        UiView? view = Add(slot, description);
        view?.RootRect.Stretch();
        return view;
    }

    /// <summary>Builds another description below an element, at its own place and size.</summary>
    public UiView? Add(Component? parent, string description) => parent is { Alive: true }
        ? Assets.Build(description, parent.Object) : null;

    /// <summary>The one object that whoever fills this view keeps with it.</summary>
    public T Own<T>(Func<UiView, T> make) where T : class
    {
        if (_own is not T own)
            _own = own = make(this);
        return own;
    }

    private bool Holds(SceneObject node)
    {
        if (Root == Nodes[0])
            return true;
        for (SceneObject? at = node; at is not null; at = at.Parent)
        {
            if (at == Root)
                return true;
        }
        return false;
    }

    private SceneObject? At(string list, int i) =>
        slots is not null && slots.TryGetValue(list, out int[]? entries) && i >= 0 && i < entries.Length && entries[i] >= 0
        && entries[i] < Nodes.Length
        && Nodes[entries[i]] is { Alive: true } node ? node : null;

    private T? Part<T>(string list, int i) where T : class => As<T>(Node(list, i), $"{list} {i}");

    private T? As<T>(SceneObject? node, string asked) where T : class
    {
        T? part = node?.Get<T>();
        if (node is not null && part is null)
            Assets.Missed?.Invoke(Prefab, $"{asked} of {Root.Name} as a {typeof(T).Name}");
        return part;
    }
}
