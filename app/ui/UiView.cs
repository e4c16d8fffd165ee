namespace OrrinKRAE.Mobile;

/// <summary>
/// A built screen and the names of its parts. Panels reach their parts by list and position; what is not there is null.
/// </summary>
public sealed class UiView(string prefab, SceneObject root, SceneObject[] nodes, Dictionary<string, int[]>? box)
{
    private readonly Dictionary<string, int[]> _box = box ?? [];

    public string Prefab { get; } = prefab;
    public SceneObject Root { get; } = root;
    public SceneObject[] Nodes { get; } = nodes;
    public LayoutRect RootRect => Root.Rect!;

    public SceneObject? Bound(string list, int i) =>
        _box.TryGetValue(list, out int[]? entries) && i >= 0 && i < entries.Length && entries[i] >= 0 && entries[i] < Nodes.Length
        && Nodes[entries[i]] is { Alive: true } node ? node : null;

    public int Count(string list) => _box.TryGetValue(list, out int[]? entries) ? entries.Length : 0;

    public SceneObject? Node(string list, int i) => Bound(list, i);

    public Label? Text(int i) => Part<Label>("txt", i);
    public Picture? Image(int i) => Part<Picture>("img", i);
    public RawPicture? Raw(int i) => Part<RawPicture>("raw", i);
    public Button? Button(int i) => Part<Button>("btn", i);
    public Toggle? Toggle(int i) => Part<Toggle>("tog", i);
    public ToggleGroup? ToggleGroup(int i) => Part<ToggleGroup>("togg", i);
    public ScrollView? Scroll(int i) => Part<ScrollView>("scroll", i);
    public LayoutRect? Rect(int i) => Bound("rect", i)?.Rect;
    public UiLoopList? Loop(int i) => Part<UiLoopList>("loop", i);
    public UiRedDot? RedDot(int i) => Part<UiRedDot>("red", i);
    public UiSwitchGroup? Switch(int i) => Part<UiSwitchGroup>("sw", i);
    public UiGraphicSwitchGroup? GraphicSwitch(int i) => Part<UiGraphicSwitchGroup>("gsw", i);
    public AlphaGroup? Group(int i) => Part<AlphaGroup>("cg", i);
    public InputField? Input(int i) => Part<InputField>("input", i);
    public Slider? Slider(int i) => Part<Slider>("sli", i);
    public Button? Click(int i) => Part<Button>("click", i);
    public Button? DragButton(int i) => Part<Button>("dragbtn", i);
    public LayoutRect? WidgetSlot(int i) => Bound("widget", i)?.Rect;

    /// <summary>The first living node of that name.</summary>
    public SceneObject? Find(string name)
    {
        foreach (SceneObject node in Nodes)
        {
            if (node.Alive && node.Name == name)
                return node;
        }
        return null;
    }

    public T? Find<T>(string name) where T : class => Find(name)?.Get<T>();

    public UiImageSwitch? ImageSwitch(string name) => Find<UiImageSwitch>(name);

    private T? Part<T>(string list, int i) where T : class => Bound(list, i)?.Get<T>();
}
