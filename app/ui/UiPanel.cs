namespace OrrinKRAE.Mobile;

/// <summary>A screen of its own: which description it is made from, and where it lies.</summary>
public abstract class UiPanel(string description, int layer) : UiPart(description)
{
    public int Layer { get; } = layer;

    public virtual bool CanCloseByEsc => true;

    /// <summary>Somebody speaks, or something is read, and nothing interrupts.</summary>
    public virtual bool HasAttention => false;

    /// <summary>
    /// The name under which it was opened; none for panels that somebody keeps. Closing it destroys what was built.
    /// </summary>
    public string? Name { get; set; }

    /// <summary>What the agreement calls the buttons that lead on from here. Without any of them it isn't opened.</summary>
    public virtual string[] WaysOn => Layer is UiLayer.TopBar or UiLayer.TopMinBar
        ? [nameof(TitleBarView.Close), nameof(TitleBarView.Return), nameof(MapView.Outside)] : [];

    /// <summary>Built and in sight.</summary>
    public bool IsOpen => View is { Root: { Alive: true, Active: true } };

    public void Close() => Ui?.Close(this);

    /// <summary>The back key was pressed: it closes, unless something is still to be said.</summary>
    protected internal virtual void Dismissed() => Close();

    /// <summary>When it closes while it could be seen. Covered by another panel it is only hidden.</summary>
    protected virtual void Closed()
    {
    }

    /// <summary>Return was pressed and no field took it: the panel's main button counts as pressed.</summary>
    protected internal virtual void Confirmed()
    {
    }

    /// <summary>A number was pressed and no field took it. What stands in a row is counted from 1.</summary>
    protected internal virtual void Counted(int number)
    {
    }

    internal void End(bool seen)
    {
        Hide();
        if (seen)
            Log.Guard($"{this} failed while it closed", Closed);
    }
}
