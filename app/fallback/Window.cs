using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>A plain window: it is told anew in every pass.</summary>
public abstract class Window
{
    public abstract string Title { get; }

    public virtual Vector2 Size => new(980, 620);

    public virtual void OnOpen(Ui ui)
    {
    }

    public abstract void Draw(GuiRect area, Ui ui);
}

/// <summary>Stands for a window that does not exist yet, and says so.</summary>
public sealed class LaterWindow(string title) : Window
{
    public override string Title => title;

    public override Vector2 Size => new(560, 260);

    public override void Draw(GuiRect area, Ui ui) => ui.Gui.Label(area, "The harbour office is still painting the sign for this one. Please come back later.", ui.Skin.Center);
}
