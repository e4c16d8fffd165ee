/*
 * Keeps the layered element trees in drawing order and runs layout, hit tests and drawing over
 * them. Resize derives Scale and Size from the window and passes both to the layer roots. Unsettle
 * only marks the layout as stale; the next Settle() then runs Fit and Arrange over the layers. Hit
 * walks layers and children backwards while Draw walks them forwards, so what was painted last is
 * found first. Drawing hands alpha down the tree and narrows the painter's shared clip and mask,
 * which must be put back before a sibling is drawn.
 */
using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>
/// Everything flat in front of the world: layers of elements, each a tree. Lengths are units of a canvas that always
/// holds 1920×1080 of them and grows where the window is relatively larger.
/// </summary>
public sealed class Screen
{
    private static readonly Vector2 Reference = new(1920, 1080);

    private readonly List<(int Order, LayoutRect Root)> _layers = [];
    private bool _unsettled;
    /// <summary>
    /// True while fitters and groups are at work, so that the changes they make themselves don't
    /// ask for another pass.
    /// </summary>
    private bool _settling;

    public Screen(Scene scene, Input input)
    {
        Scene = scene;
        Input = input;
        Pointers = new PointerRouter(this);
        scene.Screen = this;
        Resize();
    }

    public Scene Scene { get; }

    public Input Input { get; }

    public PointerRouter Pointers { get; }

    /// <summary>Pixels a unit.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>The canvas in units.</summary>
    public Vector2 Size { get; private set; } = Reference;

    /// <summary>Adds a layer; higher orders are drawn later.</summary>
    public LayoutRect AddLayer(string name, int order, SceneObject? parent = null)
    {
        LayoutRect root = LayoutRect.Make(name, parent ?? Scene.Root);
        root.SetRoot(Size, Scale);
        _layers.Add((order, root));
        // List.Sort isn't stable: layers with equal orders have no promised sequence, so
        // overlapping layers need different ones.
        _layers.Sort((a, b) => a.Order.CompareTo(b.Order));
        return root;
    }

    /// <summary>Follows the window's size.</summary>
    public void Resize()
    {
        // At least one pixel each way keeps Scale above zero, and with it the division for Size
        // valid.
        Vector2 pixels = Vector2.Max(Input.ScreenSize, Vector2.One);
        // The smaller ratio wins, so the reference always fits: 2560×1080 pixels give min(1.33, 1)
        // = 1 and a canvas of 2560×1080 units.
        Scale = MathF.Min(pixels.X / Reference.X, pixels.Y / Reference.Y);
        Size = pixels / Scale;
        foreach (var (_, root) in _layers)
            root.SetRoot(Size, Scale);
    }

    internal void Unsettle() => _unsettled |= !_settling;

    /// <summary>Lets all groups and fitters place what belongs to them, if anything changed.</summary>
    public void Settle()
    {
        if (!_unsettled)
            return;
        _unsettled = false;
        foreach (var (_, root) in _layers)
            Settle(root.Object);
    }

    /// <summary>Does the same for one element at once.</summary>
    public void Settle(SceneObject element)
    {
        // Leaves _unsettled as it is, so a full pass that is due still comes.
        _settling = true;
        // Widths are completely done before heights begin, so a height can depend on a final
        // width.
        for (int axis = 0; axis < 2; axis++)
        {
            Fit(element, axis);
            Arrange(element, axis);
        }
        _settling = false;
    }

    /// <summary>The topmost element that takes a press at a point of the window.</summary>
    public SceneObject? Hit(Vector2 pixel)
    {
        for (int i = _layers.Count - 1; i >= 0; i--)
        {
            if (_layers[i].Root.Object is { Alive: true, Active: true } root && Hit(root, pixel) is { } found)
                return found;
        }
        return null;
    }

    internal void Draw(ScreenPainter painter)
    {
        foreach (var (_, root) in _layers)
        {
            if (root.Object.Alive)
                Draw(painter, root.Object, 1);
        }
    }

    /// <summary>Sizes from the inside out, then places from the outside in.</summary>
    private static void Fit(SceneObject element, int axis)
    {
        if (!element.Active || element.Rect is null)
            return;
        // Children come first, so a fitter finds theirs already fitted on this axis.
        for (int i = 0; i < element.ChildList.Count; i++)
            Fit(element.ChildList[i], axis);
        for (int i = 0; i < element.Components.Count; i++)
        {
            if (element.Components[i] is SizeFitter { Enabled: true } fitter)
                fitter.Arrange(axis);
        }
    }

    private static void Arrange(SceneObject element, int axis)
    {
        if (!element.Active || element.Rect is null)
            return;
        // Groups place their children before the descent, so a nested group divides the space it
        // has just been given.
        for (int i = 0; i < element.Components.Count; i++)
        {
            if (element.Components[i] is LayoutGroup { Enabled: true } group)
                group.Arrange(axis);
        }
        for (int i = 0; i < element.ChildList.Count; i++)
            Arrange(element.ChildList[i], axis);
    }

    /// <summary>
    /// Without an enabled clip, children are searched even where they stick out of their parent. An
    /// enabled group with BlocksHits off removes its whole branch.
    /// </summary>
    private static SceneObject? Hit(SceneObject element, Vector2 pixel)
    {
        if (element.Rect is not { } rect || rect.Group is { BlocksHits: false, Enabled: true }
            || (rect.Clip is { Enabled: true } && !rect.Contains(pixel)))
        {
            return null;
        }
        for (int i = element.ChildList.Count - 1; i >= 0; i--)
        {
            SceneObject child = element.ChildList[i];
            if (child.Active && Hit(child, pixel) is { } found)
                return found;
        }
        // The element itself comes after its children, as it is painted beneath them. Hidden isn't
        // asked here, so an undrawn graphic can still catch a press.
        return rect.Graphic is { Enabled: true, CatchesHits: true } && rect.Contains(pixel) ? element : null;
    }

    private static void Draw(ScreenPainter painter, SceneObject element, float alpha)
    {
        if (!element.Active || element.Rect is not { } rect)
            return;
        if (rect.Group is { Enabled: true } group)
            alpha *= group.Alpha;
        // Zero alpha ends the whole branch, since alpha only multiplies downward. Lying outside
        // the clip ends it only for a Closed rectangle; otherwise the children are still visited.
        if (alpha <= 0 || (rect.Closed && !painter.Flat.Clip.Meets(Around(rect.Corners))))
            return;
        Painter flat = painter.Flat;
        Box clip = flat.Clip;
        if (rect.Graphic is Label { Window: { Width: > 0, Height: > 0 } window } label)
        {
            // Wrapped text is cut by its window only above and below, other text only left and
            // right. The narrower clip also holds for the label's children.
            Box seen = Around(window.Corners);
            flat.Clip = clip.Cut(label.Style.Wrap
                ? clip with { Bottom = seen.Bottom, Top = seen.Top } : clip with { Left = seen.Left, Right = seen.Right });
        }
        // A ShapeClip with Show off hides its own picture but still cuts the children.
        bool shown = rect.Graphic is { Enabled: true, Hidden: false }
            && rect.Clip is not ShapeClip { Show: false, Enabled: true };
        if (shown)
            rect.Graphic!.Draw(painter, rect, alpha);
        if (rect.Clip is { Enabled: true } && element.ChildList.Count > 0)
            DrawCut(painter, element, alpha);
        else
            DrawChildren(painter, element, alpha);
        flat.Clip = clip;
    }

    /// <summary>What lies below an element that cuts it off, once for each piece of the picture along which it is cut.</summary>
    private static void DrawCut(ScreenPainter painter, SceneObject element, float alpha)
    {
        LayoutRect rect = element.Rect!;
        Painter flat = painter.Flat;
        Box clip = flat.Clip;
        ShapeMask? mask = flat.Mask;
        Texture? shape = rect.Clip is ShapeClip ? rect.Graphic?.Shape : null;
        // The children are drawn again for every piece, so two nested nine-piece cuts can draw the
        // innermost ones 81 times.
        Span<Piece> pieces = stackalloc Piece[Piece.Most];
        pieces[0] = new Piece(Box.Of(Vector2.Zero, rect.Size), default);
        int count = shape is null ? 1 : rect.Graphic!.Cut(rect.Size, pieces);
        for (int i = 0; i < count; i++)
        {
            Quad corners = rect.CornersOf(pieces[i].Place);
            // Starts from the saved clip, not the current one, or each piece would be cut by the
            // piece before it.
            flat.Clip = clip.Cut(Around(corners));
            // The mask is laid out from the lower left corner along the bottom and left edges, so
            // it turns with the element.
            if (shape is not null)
                flat.Mask = new ShapeMask(shape, pieces[i].Uv, corners.A, corners.D - corners.A, corners.B - corners.A);
            DrawChildren(painter, element, alpha);
        }
        (flat.Clip, flat.Mask) = (clip, mask);
    }

    private static void DrawChildren(ScreenPainter painter, SceneObject element, float alpha)
    {
        if (painter.Flat.Clip is not { Width: > 0, Height: > 0 })
            return;
        for (int i = 0; i < element.ChildList.Count; i++)
            Draw(painter, element.ChildList[i], alpha);
    }

    /// <summary>
    /// The upright box around a quad that may be turned: corners (0,0), (-1,1), (0,2), (1,1) give
    /// left -1, bottom 0, right 1, top 2.
    /// </summary>
    private static Box Around(in Quad corners)
    {
        Vector2 low = Vector2.Min(Vector2.Min(corners.A, corners.B), Vector2.Min(corners.C, corners.D));
        Vector2 high = Vector2.Max(Vector2.Max(corners.A, corners.B), Vector2.Max(corners.C, corners.D));
        return new Box(low.X, low.Y, high.X, high.Y);
    }
}
