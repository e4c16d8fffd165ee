namespace OrrinKRAE.Mobile;

/// <summary>A screen: which description it is made from, where it lies, and what it does while it is open.</summary>
public abstract class UiPanel
{
    /// <summary>What was built; none before the first opening.</summary>
    public UiView? View { get; set; }

    public GameUi? Ui { get; private set; }

    /// <summary>The name of its screen description.</summary>
    public abstract string Prefab { get; }

    public virtual int Layer => UiLayer.TopBar;

    public virtual bool CanCloseByEsc => true;

    /// <summary>Nobody opens this one again: closing it destroys what was built.</summary>
    public bool ForOneUse { get; set; }

    /// <summary>Built and in sight.</summary>
    public bool IsOpen => View is { Root: { Alive: true, Active: true } };

    /// <summary>Once, after it was built.</summary>
    public virtual void OnOpen()
    {
    }

    /// <summary>When it closes while it could be seen.</summary>
    public virtual void OnClose()
    {
    }

    /// <summary>Every frame while it can be seen.</summary>
    public virtual void Tick()
    {
    }

    public void Attach(GameUi ui) => Ui = ui;

    public void Close() => Ui?.Close(this);
}

/// <summary>A built piece inside a panel: a cell of a list, a part of the main screen.</summary>
public sealed class UiWidget(UiView view)
{
    public UiView View { get; } = view;

    /// <summary>Free for whoever owns the piece.</summary>
    public object? Tag { get; set; }

    public SceneObject Root => View.Root;
}
