/*
 * Gives elements of a screen small behaviours of their own. UiPanelPop and UiAspectFitter are
 * driven by the frame and UiClickScale by presses, while the switches and the red dot change only
 * when they are told to. The switches pick a state by its index in arrays that may be shorter than
 * the number of states; the two groups also look up an index by name. UiPanelPop and UiClickScale
 * change the scale only for a time, and settle it when they are disabled.
 */
using System.Globalization;
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>A panel grows into its place when it opens.</summary>
public sealed class UiPanelPop : Component, IFrame
{
    private const float Seconds = 0.18f, ScreenFrom = 0.96f, PopupFrom = 0.88f;

    /// <summary>
    /// Set only if the panel had no AlphaGroup at its first opening. While it is null only the
    /// scale is animated.
    /// </summary>
    private AlphaGroup? _group;
    private double _start;
    private float _from;

    public static void Play(SceneObject root, bool popup) =>
        (root.Get<UiPanelPop>() ?? root.Add<UiPanelPop>()).Begin(popup ? PopupFrom : ScreenFrom);

    private void Begin(float from)
    {
        // A panel that fades by itself keeps its own way.
        if (_group is null && Object.Get<AlphaGroup>() is null)
            _group = Object.Add<AlphaGroup>();
        (_from, _start, Enabled) = (from, Object.Scene?.Clock.Real ?? 0, true);
        // The panel takes its starting size at once, not only at the next frame.
        Apply(0);
    }

    void IFrame.Frame()
    {
        float way = (float)(Object.Scene!.Clock.Real - _start) / Seconds;
        Apply(Math.Clamp(way, 0, 1));
        // Disabling ends the animation, and OnDisabled then sets the final state. A pop that is
        // cut short so ends at full size too.
        if (way >= 1)
            Enabled = false;
    }

    protected override void OnDisabled() => Apply(1);

    private void Apply(float way)
    {
        // Fast at first, slow at the end. Halfway, eased is 1 - 0.5³ = 0.875, so a popup stands at
        // 0.88 + 0.12 * 0.875 = 0.985.
        float eased = 1 - MathF.Pow(1 - way, 3);
        Object.Rect!.Scale = new Vector2(_from + (1 - _from) * eased);
        if (_group is not null)
            _group.Alpha = eased;
    }
}

/// <summary>Shows one of several objects.</summary>
public sealed class UiSwitchGroup : Component
{
    public string[] Names { get; init; } = [];
    public SceneObject?[] Objects { get; init; } = [];
    public int Current { get; private set; } = -1;

    /// <summary>
    /// An index outside the array hides all the objects, and so does an unknown name, which becomes
    /// -1. A null entry keeps its place, so the others still match their names.
    /// </summary>
    public void Set(int index)
    {
        Current = index;
        for (int i = 0; i < Objects.Length; i++)
        {
            if (Objects[i] is { } shown)
                shown.Active = i == index;
        }
    }

    public void Set(string name) => Set(Array.IndexOf(Names, name));
}

/// <summary>Gives a graphic, a text and its own object the look of one of several states.</summary>
public sealed class UiGraphicSwitch : Component
{
    public Graphic? Graphic { get; init; }
    public Label? Text { get; init; }
    public string[] Sprites { get; init; } = [];
    public string[] Textures { get; init; } = [];
    public Color[] Colors { get; init; } = [];
    public bool[] Actives { get; init; } = [];
    public float[] Alphas { get; init; } = [];
    public float[] Sizes { get; init; } = [];
    public int Current { get; set; } = -1;

    /// <summary>
    /// Each array is optional: where the index lies past its end, that part of the look stays as it
    /// is. A negative index is only remembered in Current.
    /// </summary>
    public void Set(int index)
    {
        Current = index;
        if (index < 0)
            return;
        if (index < Actives.Length)
            Object.Active = Actives[index];
        if (index < Alphas.Length && Object.Get<AlphaGroup>() is { } group)
            group.Alpha = Alphas[index];
        // A size of zero or less keeps the size that the text has.
        if (Text is not null && index < Sizes.Length && Sizes[index] > 0)
            Text.Style = Text.Style with { Size = Sizes[index] };
        if (Graphic is null)
            return;
        if (index < Colors.Length)
            Graphic.Color = Colors[index];
        // Only a Picture takes its names from Sprites; other graphics use Textures. An empty name
        // keeps the picture, and PictureWish shows a new one once it is loaded.
        string[] pictures = Graphic is Picture ? Sprites : Textures;
        if (index < pictures.Length && pictures[index].Length > 0)
            Graphic.Object.Get<PictureWish>()?.Change(pictures[index]);
    }
}

/// <summary>Several graphic switches that change together.</summary>
public sealed class UiGraphicSwitchGroup : Component
{
    /// <summary>The elements that carry the switches, which may lie below this one.</summary>
    public SceneObject?[] Switches { get; init; } = [];
    public string[] Names { get; init; } = [];

    /// <summary>In some states there is more to see than in others.</summary>
    public bool Hides => Array.Exists(Switches, static part => part?.Get<UiGraphicSwitch>()?.Actives.Length > 0);

    public void Set(int index)
    {
        foreach (SceneObject? part in Switches)
            part?.Get<UiGraphicSwitch>()?.Set(index);
    }

    /// <summary>
    /// An unknown name gives -1, which leaves the look of the parts as it is, whereas UiSwitchGroup
    /// hides everything then.
    /// </summary>
    public void Set(string name) => Set(Array.IndexOf(Names, name));
}

/// <summary>Changes the picture or the colour of its own node.</summary>
public sealed class UiImageSwitch : Component
{
    public string[] Sprites { get; init; } = [];
    public string[] Textures { get; init; } = [];
    public Color[] Colors { get; init; } = [];

    public void SetSprite(int index)
    {
        string[] pictures = Object.Get<Picture>() is null ? Textures : Sprites;
        if (index >= 0 && index < pictures.Length && pictures[index].Length > 0)
            Object.Get<PictureWish>()?.Change(pictures[index]);
    }

    public void SetColor(int index)
    {
        if (index >= 0 && index < Colors.Length && Object.Get<Graphic>() is { } graphic)
            graphic.Color = Colors[index];
    }
}

/// <summary>Keeps a node's proportions, or fits a design into its parent.</summary>
public sealed class UiAspectFitter : Component, ILateFrame
{
    private const int WidthControlsHeight = 1, HeightControlsWidth = 2, FitInParent = 3, EnvelopeParent = 4, BackgroundAspect = 5,
        VideoAspect = 6;

    private Vector2 _parentSize = new(-1);

    public int Mode { get; init; }
    public float Ratio { get; init; } = 1;
    public Vector2 Design { get; init; } = new(2640, 1440);

    /// <summary>
    /// Forgets the measured size, so that the next late frame lays the node out even if the parent
    /// hasn't changed.
    /// </summary>
    protected override void OnEnabled() => _parentSize = new Vector2(-1);

    void ILateFrame.LateFrame()
    {
        if (Object.Parent?.Rect is not { } parent || Object.Rect is not { } rect)
            return;
        Vector2 size = parent.Size;
        // The first two modes go by the node's own width or height, which can change while the
        // parent stays the same, so they are worked out each time.
        if (Vector2.DistanceSquared(size, _parentSize) < 1e-10f && Mode is not (WidthControlsHeight or HeightControlsWidth))
            return;
        _parentSize = size;
        switch (Mode)
        {
            case WidthControlsHeight:
                rect.SetSize(1, rect.Width / Ratio);
                break;
            case HeightControlsWidth:
                rect.SetSize(0, rect.Height * Ratio);
                break;
            case FitInParent or EnvelopeParent:
                rect.Stretch();
                // With a parent of 2000 x 1000 and a ratio of 1.5, the full height needs a width
                // of 1500. FitInParent takes that, with a delta of -500 in width. EnvelopeParent
                // goes by the width instead and gets about 2000 x 1333.
                bool byHeight = Mode == FitInParent ? size.Y * Ratio < size.X : size.Y * Ratio >= size.X;
                rect.SizeDelta = byHeight ? new Vector2(size.Y * Ratio - size.X, 0) : new Vector2(0, size.X / Ratio - size.Y);
                break;
            case BackgroundAspect or VideoAspect:
                rect.AnchorMin = rect.AnchorMax = new Vector2(0.5f);
                (rect.Position, rect.SizeDelta) = (Vector2.Zero, Design);
                Vector2 scale = size / Design;
                // A background covers the parent and is never drawn below its design size; a video
                // fits inside. In a parent of 1320 x 720 the default design gives 0.5 both ways,
                // so the background stays at 1 and the video gets 0.5.
                rect.Scale = new Vector2(Mode == BackgroundAspect
                    ? MathF.Max(1, MathF.Max(scale.X, scale.Y)) : MathF.Min(scale.X, scale.Y));
                break;
        }
    }
}

/// <summary>A dot that says there is something new, perhaps with a number.</summary>
public sealed class UiRedDot : Component
{
    private const string DotPrefab = "ui_com_reddotwidget", NumberPrefab = "ui_com_reddot_numwidget";
    private const int Most = 99;

    private Label? _text;
    /// <summary>
    /// Null until the first call, so that even a first Show(false) goes through and hides the dot.
    /// </summary>
    private (bool On, int Count)? _shown;

    public SceneObject? Common { get; init; }
    public SceneObject? Number { get; init; }

    public void Show(bool on, int count = 0)
    {
        if (_shown == (on, count))
            return;
        _shown = (on, count);
        Object.Active = on;
        if (!on)
            return;
        // Without a count, or without a place for it, the plain dot is shown.
        bool counted = count >= 1 && Number is not null;
        Common.Show(!counted);
        Number.Show(counted);
        if (!counted)
        {
            // A TouchArea is a graphic too, but doesn't count as a drawn dot.
            Fill(Common, DotPrefab, drawn: Common?.Get<Graphic>() is not (null or TouchArea));
            return;
        }
        UiView? built = Fill(Number, NumberPrefab, drawn: Number!.Get<Label>() is not null);
        // Kept from the first time, because Fill builds nothing once the place has children. If
        // the screen draws its own number, the first label in it is used.
        _text ??= new RedDotNumberView(built).Count ?? Number!.Collect<Label>().FirstOrDefault();
        // 99 is written as it is, 100 becomes 99+.
        _text.Say(count <= Most ? count.ToString(CultureInfo.InvariantCulture) : $"{Most}+");
    }

    /// <summary>Screens that don't draw their own dots get one that is described once for all, if there is one.</summary>
    private static UiView? Fill(SceneObject? place, string prefab, bool drawn)
    {
        UiView? dot = place is { Children.Count: 0 } && !drawn ? UiRoot.AssetsOf(place).Build(prefab, place) : null;
        dot?.RootRect.Stretch();
        return dot;
    }
}

/// <summary>Shrinks a little while it is pressed.</summary>
public sealed class UiClickScale : Component, IPressHandler
{
    /// <summary>
    /// Has a value only from a press until the next Restore.
    /// </summary>
    private Vector2? _normal;

    public float PressedScale { get; init; } = 0.9f;

    public void Pressed(PointerEvent e)
    {
        // A second finger finds it shrunk already.
        Restore();
        _normal = Object.Rect!.Scale;
        Object.Rect.Scale *= PressedScale;
    }

    public void Released(PointerEvent e) => Restore();

    /// <summary>
    /// A node that is disabled under the finger would otherwise stay shrunk.
    /// </summary>
    protected override void OnDisabled() => Restore();

    /// <summary>
    /// Pressed calls this before it reads the scale: else a second finger would take 0.9 for the
    /// normal size, shrink to 0.81, and the release would end at 0.9. The exact comparison works
    /// because both sides come from the same multiplication.
    /// </summary>
    private void Restore()
    {
        // Whoever gave it another size meanwhile knows better.
        if (_normal is { } normal && Object.Rect!.Scale == normal * PressedScale)
            Object.Rect.Scale = normal;
        _normal = null;
    }
}
