using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>Opens, stacks and closes panels.</summary>
public sealed class GameUi
{
    private static readonly int[] FromTheFront = [UiLayer.Popup, UiLayer.TopMinBar, UiLayer.TopBar];

    private readonly Host _host;
    private readonly Dictionary<int, LayoutRect> _layers = [];
    private readonly Dictionary<int, List<UiPanel>> _stacks = [];
    private readonly List<UiPanel> _open = [];
    private readonly Dictionary<Type, object> _kept = [];

    public GameUi(Host host)
    {
        _host = host;
        Assets = new UiAssets(host);
        _ = Assets.InitAsync();
        var root = new SceneObject("GameUI", host.Scene.Root);
        root.Add(new UiRoot(Assets));
        foreach (int layer in UiLayer.All)
        {
            _layers[layer] = host.Screen.AddLayer($"Layer {layer}", layer, root);
            _stacks[layer] = [];
        }
    }

    public UiAssets Assets { get; }

    /// <summary>What a screen remembers from one opening to the next, for as long as the game runs.</summary>
    public T Keep<T>() where T : class, new()
    {
        if (!_kept.TryGetValue(typeof(T), out object? kept))
            _kept[typeof(T)] = kept = new T();
        return (T)kept;
    }

    public SceneObject LayerRoot(int layer) => _layers[layer].Object;

    /// <summary>
    /// Shows a panel on top of its layer. What is built already is shown again. False when there are no described screens, or it
    /// can't be built.
    /// </summary>
    public bool Open(UiPanel panel)
    {
        if (panel.View is not { Root.Alive: true })
        {
            if (!Assets.HasUi || Assets.Build(panel.Prefab, LayerRoot(panel.Layer)) is not { } view)
                return false;
            // Of two wishes for one panel the latest counts.
            if (panel.Name is not null)
                Close(_open.Find(open => open.Name == panel.Name));
            view.RootRect.Stretch().Scale = Vector2.One;
            panel.Build(this, view);
            if (panel.WaysOn is { Length: > 0 } ways && !ways.Any(view.Has))
            {
                Log.Warn($"{panel} has no button {string.Join(" or ", ways)}, and isn't opened");
                view.Root.Destroy();
                return false;
            }
        }
        Show(panel);
        panel.Frame();
        return true;
    }

    /// <summary>The back key closes the foremost panel that lets it.</summary>
    public bool CloseTop()
    {
        foreach (int layer in FromTheFront)
        {
            if (_stacks[layer].FindLast(panel => panel.CanCloseByEsc) is { } top)
            {
                top.Dismissed();
                return true;
            }
        }
        return false;
    }

    private UiPanel? Foremost =>
        FromTheFront.Select(layer => _stacks[layer].LastOrDefault()).FirstOrDefault(panel => panel is not null);

    /// <summary>Presses the main button of the foremost panel.</summary>
    public void Confirm() => Foremost?.Confirmed();

    /// <summary>Presses what stands at that place in a row: on the foremost panel, or on the main screen.</summary>
    public void Count(int number) => (Foremost ?? _stacks[UiLayer.Background].LastOrDefault())?.Counted(number);

    public void Close(UiPanel? panel)
    {
        if (panel?.View is not { Root: { Alive: true } root })
            return;
        List<UiPanel> stack = _stacks[panel.Layer];
        stack.Remove(panel);
        _open.Remove(panel);
        bool seen = root.Active;
        root.Active = false;
        panel.End(seen);
        if (panel.Name is not null)
            root.Destroy();
        if (panel.Layer == UiLayer.TopBar && stack.Count > 0)
            stack[^1].Show(true);
    }

    public void CloseLayer(int layer)
    {
        foreach (UiPanel panel in _stacks[layer].ToArray())
            Close(panel);
    }

    /// <summary>Something lies over the main screen.</summary>
    public bool Covers => _open.Exists(static panel => panel.Layer > UiLayer.Background && panel.IsOpen);

    /// <summary>Something lies before all screens.</summary>
    public bool Hidden => _host.Covered();

    /// <summary>A panel lies over the middle of the world, so that one doesn't see where he goes.</summary>
    public bool HidesWorld => Covers && _host.Screen.Hit(_host.Input.ScreenSize / 2) is not null;

    /// <inheritdoc cref="UiPanel.HasAttention"/>
    public bool HasAttention => _open.Exists(static panel => panel.HasAttention && panel.IsOpen);

    /// <summary>Puts a text where other programs find it.</summary>
    public void Copy(string text) => _host.Input.WriteClipboard(text);

    public bool PointerOverUi(int pointer) => _host.Screen.Pointers.IsOver(pointer);

    public T? Find<T>() where T : UiPanel => (T?)_open.Find(static panel => panel is T);

    public void Tick()
    {
        for (int i = 0; i < _open.Count; i++)
            _open[i].Frame();
    }

    private void Show(UiPanel panel)
    {
        List<UiPanel> stack = _stacks[panel.Layer];
        stack.Remove(panel);
        if (panel.Layer == UiLayer.TopBar)
        {
            foreach (UiPanel covered in stack)
                covered.Show(false);
        }
        if (panel.Layer < UiLayer.Popup)
            CloseLayer(UiLayer.Popup);
        stack.Add(panel);
        if (!_open.Contains(panel))
            _open.Add(panel);
        SceneObject root = panel.View!.Root;
        root.Active = true;
        if (panel.Layer >= UiLayer.TopBar)
            UiPanelPop.Play(root, panel.Layer >= UiLayer.Popup);
        for (int i = 0; i < stack.Count; i++)
            stack[i].View!.Root.SiblingIndex = i;
    }
}
