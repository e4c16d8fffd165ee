using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>
/// A plain window: it is told anew in every pass. There is one for the whole run, so it keeps nothing of what the server said.
/// </summary>
public abstract class Window
{
    public abstract string Title { get; }

    public virtual Vector2 Size => new(980, 620);

    public virtual void OnOpen(UiContext game)
    {
    }

    public abstract void Draw(GuiRect area, Ui ui, UiContext game);
}
