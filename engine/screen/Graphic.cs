using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>
/// What a rectangle shows. A graphic that is enabled takes presses wherever its rectangle lies, however faint it is.
/// </summary>
public abstract class Graphic : Component
{
    public Color Color { get; set; } = Color.White;

    /// <summary>Presses stop here. Otherwise they go through to what lies behind.</summary>
    public bool CatchesHits { get; set; } = true;

    /// <summary>
    /// Left out of the drawing by whoever shows a state with it; its picture may come and enable it at any time.
    /// </summary>
    internal bool Hidden { get; set; }

    /// <summary>How large it would like to be.</summary>
    public virtual Vector2 Preferred(float width) => Vector2.Zero;

    /// <summary>The picture along whose edge things are cut; none for a rectangle.</summary>
    internal virtual Texture? Shape => null;

    /// <summary>How that picture lies on the rectangle. Gives the number of its pieces.</summary>
    internal virtual int Cut(Vector2 size, Span<Piece> pieces) => 0;

    internal abstract void Draw(ScreenPainter painter, LayoutRect rect, float alpha);

    protected internal override void OnAdded()
    {
        if (Object.Rect is { Graphic: null } rect)
            rect.Graphic = this;
    }

    protected internal override void OnDestroyed()
    {
        if (Object.Rect is { } rect && rect.Graphic == this)
            rect.Graphic = null;
    }
}
