namespace OrrinKRAE.Mobile;

/// <summary>Opens, stacks and closes panels, and builds the pieces that they are made of.</summary>
public sealed class GameUi
{
    private readonly Host _host;
    private readonly Dictionary<int, LayoutRect> _layers = [];
    private readonly Dictionary<int, List<UiPanel>> _stacks = [];
    private readonly List<UiPanel> _open = [];
    private readonly HashSet<UiPanel> _loading = [];

    public GameUi(Host host)
    {
        _host = host;
        Assets = new UiAssets(host);
        _ = Assets.InitAsync();
        var root = new SceneObject("GameUI", host.Scene.Root);
        foreach (int layer in UiLayer.All)
        {
            _layers[layer] = host.Screen.AddLayer($"Layer {layer}", layer, root);
            _stacks[layer] = [];
        }
    }

    public UiAssets Assets { get; }

    /// <summary>Somebody waits for a panel.</summary>
    public bool Loading => _loading.Count > 0;

    public SceneObject LayerRoot(int layer) => _layers[layer].Object;

    public void Open(UiPanel panel, Action? done = null)
    {
        panel.Attach(this);
        if (panel.View is { Root.Alive: true })
        {
            Show(panel);
            done?.Invoke();
            return;
        }
        // A second wish while it loads is the same wish.
        if (!_loading.Add(panel))
            return;
        Assets.Prefab(panel.Prefab, tree =>
        {
            // Closed again before it came.
            if (!_loading.Remove(panel))
                return;
            if (tree is null)
            {
                Log.Warn($"OrrinKRAE: no UI prefab {panel.Prefab}");
                return;
            }
            panel.View = UiBuilder.Build(panel.Prefab, tree, LayerRoot(panel.Layer), Assets);
            panel.View.RootRect.Stretch();
            panel.View.RootRect.Scale = System.Numerics.Vector2.One;
            Show(panel);
            panel.OnOpen();
            done?.Invoke();
        });
    }

    public void Show(UiPanel panel)
    {
        List<UiPanel> stack = _stacks[panel.Layer];
        stack.Remove(panel);
        if (panel.Layer == UiLayer.TopBar)
        {
            foreach (UiPanel covered in stack)
                covered.View!.Root.Active = false;
        }
        // A pop-up that is still awaited was asked for later, and comes on top.
        if (panel.Layer < UiLayer.Popup)
            CloseShown(UiLayer.Popup);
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

    public void Close(UiPanel? panel)
    {
        if (panel is null)
            return;
        _loading.Remove(panel);
        if (panel.View is not { Root: { Alive: true } root })
            return;
        bool seen = root.Active;
        List<UiPanel> stack = _stacks[panel.Layer];
        stack.Remove(panel);
        _open.Remove(panel);
        root.Active = false;
        if (seen)
            Log.Guard("A panel failed while it closed", panel.OnClose);
        if (panel.ForOneUse)
            root.Destroy();
        if (panel.Layer == UiLayer.TopBar && stack.Count > 0)
            stack[^1].View!.Root.Active = true;
    }

    public void CloseLayer(int layer)
    {
        foreach (UiPanel waiting in _loading.Where(panel => panel.Layer == layer).ToArray())
            _loading.Remove(waiting);
        CloseShown(layer);
    }

    private void CloseShown(int layer)
    {
        foreach (UiPanel panel in _stacks[layer].ToArray())
            Close(panel);
    }

    /// <summary>The back key closes the foremost panel that lets it.</summary>
    public bool CloseTop()
    {
        foreach (int layer in (ReadOnlySpan<int>)[UiLayer.Popup, UiLayer.TopMinBar, UiLayer.TopBar])
        {
            if (_stacks[layer].FindLast(panel => panel.CanCloseByEsc) is { } top)
            {
                Close(top);
                return true;
            }
        }
        return false;
    }

    /// <summary>Builds a piece under a parent. Nothing comes when it has no description or the parent has gone.</summary>
    public void CreateWidget(string prefab, SceneObject parent, Action<UiWidget> done) => Assets.Prefab(prefab, tree =>
    {
        if (tree is not null && parent.Alive)
            done(new UiWidget(UiBuilder.Build(prefab, tree, parent, Assets)));
    });

    /// <summary>The same, filling a slot.</summary>
    public void CreateWidgetInSlot(string prefab, LayoutRect slot, Action<UiWidget> done) => CreateWidget(prefab, slot.Object, widget =>
    {
        widget.View.RootRect.Stretch();
        done(widget);
    });

    public bool PointerOverUi(int pointer) => _host.Screen.Pointers.IsOver(pointer);

    public T? Find<T>() where T : UiPanel => _open.OfType<T>().FirstOrDefault();

    public bool IsOpen<T>() where T : UiPanel => _open.Exists(panel => panel is T && panel.IsOpen);

    public void Tick()
    {
        for (int i = 0; i < _open.Count; i++)
        {
            UiPanel panel = _open[i];
            if (!panel.IsOpen)
                continue;
            try
            {
                panel.Tick();
            }
            catch (Exception exception)
            {
                Log.Warn($"{panel.Prefab} failed", exception);
            }
        }
    }
}
