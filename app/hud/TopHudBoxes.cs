using System.Globalization;
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>The parts that elements inside a widget list for themselves.</summary>
public sealed class TopHudBoxes
{
    private readonly UiView _view;
    private readonly Dictionary<int, Dictionary<string, int[]>> _boxes = [];

    private TopHudBoxes(UiView view) => _view = view;

    public static TopHudBoxes Of(UiContext context, UiView view)
    {
        var boxes = new TopHudBoxes(view);
        context.Ui.Assets.Prefab(view.Prefab, tree =>
        {
            List<object?> rows = MiniJson.Path(tree, "nodes") as List<object?> ?? [];
            for (int i = 0; i < rows.Count; i++)
            {
                if (LoginUiBox.BoxOf(rows[i]) is { } box)
                    boxes._boxes[i] = box;
            }
        });
        return boxes;
    }

    /// <summary>An element with a list of its own, as a view.</summary>
    public UiView? View(SceneObject? node) => BoxOf(node) is { } box ? new UiView(_view.Prefab, node!, _view.Nodes, box) : null;

    public UiView? View(Component? component) => View(component?.Object);

    /// <summary>A bar on the place that an element's list names; without an element, the widget's own list.</summary>
    public TopHudBar Slider(int i, SceneObject? container = null) => new(View(container ?? _view.Nodes[0])?.Node("sli", i));

    private Dictionary<string, int[]>? BoxOf(SceneObject? node) => node is null ? null : _boxes.GetValueOrDefault(Array.IndexOf(_view.Nodes, node));
}

/// <summary>A bar that fills from the left.</summary>
public sealed class TopHudBar
{
    private readonly LayoutRect? _fill;
    private float _last = -1;

    public TopHudBar(SceneObject? node)
    {
        Node = node;
        _fill = node is null ? null : FindFill(node);
    }

    public SceneObject? Node { get; }

    public void Set(float value)
    {
        value = Math.Clamp(value, 0, 1);
        if (_fill is null || TopHudKit.Near(value, _last))
            return;
        _last = value;
        (_fill.AnchorMin, _fill.AnchorMax) = (Vector2.Zero, new Vector2(value, 1));
    }

    private static LayoutRect? FindFill(SceneObject node)
    {
        foreach (SceneObject child in node.Children)
        {
            if (child.Rect is { } rect && rect.AnchorMin == Vector2.Zero && rect.AnchorMax == Vector2.Zero && rect.SizeDelta == Vector2.Zero)
                return rect;
            if (FindFill(child) is { } found)
                return found;
        }
        return null;
    }
}

/// <summary>A dot that tells of news, with how many when there are some.</summary>
public sealed class TopHudRedDot
{
    private const string DotPrefab = "ui_com_reddotwidget", NumberPrefab = "ui_com_reddot_numwidget";
    private const int MaxShown = 99;

    private readonly UiContext _context;
    private readonly UiRedDot? _dot;
    private Label? _number;
    private bool _built;
    private bool _on;
    private int _count = -1;

    public TopHudRedDot(UiContext context, UiRedDot? dot)
    {
        (_context, _dot) = (context, dot);
        dot?.Show(false, 0);
    }

    public void Set(bool on, int count)
    {
        if (_dot is null || (on == _on && count == _count))
            return;
        (_on, _count) = (on, count);
        if (on && !_built)
        {
            _built = true;
            if (_dot.Common is { Rect: { } common, Children.Count: 0 })
                _context.Ui.CreateWidgetInSlot(DotPrefab, common, _ => { });
            if (_dot.Number is { Rect: { } number, Children.Count: 0 })
            {
                _context.Ui.CreateWidgetInSlot(NumberPrefab, number, widget =>
                {
                    _number = widget.View.Text(0);
                    Fill();
                });
            }
        }
        _dot.Show(on, count);
        Fill();
    }

    private void Fill() => HudNodes.SetText(_number, _count > MaxShown ? $"{MaxShown}+" : _count.ToString(CultureInfo.InvariantCulture));
}
