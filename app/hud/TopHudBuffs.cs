/*
 * Shows the effects on whatever entity the unit function returns, as a row of icons plus a list of
 * details. Tick drives it: at intervals it calls Refresh, and on each call it moves on the
 * progress of the icons in use and of the details. Refresh fills _shown through Collect, then lays
 * out the icons, then refreshes the details; Collect must come first, because the later steps use
 * what it gathered. BuffGroupHud ties such a row to the player's own entity and passes Tick on, so
 * Bind has to run before Tick.
 */
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>One entry of a row of effects; several of the same kind may stand in it as one.</summary>
public sealed class TopHudBuff
{
    public required BuffInfo Info { get; init; }
    public required BuffRow Row { get; init; }
    public BuffIconRow Icon { get; init; } = BuffIconRow.None;
    public int Merge { get; set; } = 1;
}

/// <summary>What lasts on somebody, as a row of small pictures. A tap on one opens the list with all about them.</summary>
public sealed class TopHudBuffs
{
    private const string IconPrefab = "ui_sys_bufficon_basewidget";
    /// <summary>
    /// Merging starts at three but holds down to two, so a kind that wavers between two and three
    /// doesn't split and join again each time.
    /// </summary>
    private const int MaxIcons = 5, MergeFrom = 3, KeepMergedFrom = 2;
    private const float IconSpacing = 3;
    private const double RefreshInterval = 0.25;

    private readonly UiContext _context;
    private readonly Func<WorldEntity?> _unit;
    private readonly SceneObject _root;
    private readonly LayoutRect? _list;
    private readonly LayoutRect? _content;
    private readonly SceneObject? _more;
    private readonly TopHudBuffDetails _details;
    private readonly float _cellWidth;
    private readonly float _rowHeight;
    private readonly List<TopHudBuff> _shown = [];
    private readonly List<TopHudBuffIcon> _icons = [];
    /// <summary>
    /// The kinds that stood merged after the last Collect. It must outlive a refresh, since the
    /// lower limit for staying merged depends on it.
    /// </summary>
    private readonly HashSet<int> _merged = [];
    /// <summary>
    /// For each config id, how many effects there are and their highest pile count. Collect also
    /// uses Pile to mark a kind whose one entry is already chosen.
    /// </summary>
    private readonly Dictionary<int, (int Count, int Pile)> _kinds = [];
    private double _nextRefresh;
    private int _used;

    public TopHudBuffs(UiContext context, TopHudBoxes boxes, UiView row, Func<WorldEntity?> unit)
    {
        (_context, _unit, _root) = (context, unit, row.Root);
        _list = row.Loop(0)?.Object.Rect;
        _content = row.Scroll(0)?.Content;
        (_cellWidth, _rowHeight) = (_list?.Width ?? 0, _list?.Height ?? 0);
        // Gets the list object itself, which Collect clears and refills rather than replaces.
        _details = new TopHudBuffDetails(context, boxes.View(row.Rect(0)), _shown);
        _more = row.Button(0)?.Object;
        HudNodes.Tap(_more, _details.Toggle);
        HudNodes.Show(_more, false);
    }

    /// <summary>
    /// The first value that differs decides. With equal Sort, Disperse and Time, an effect that
    /// expires at 5000 stands before one that expires at 9000.
    /// </summary>
    public static int CompareBuffs(TopHudBuff a, TopHudBuff b) =>
        (a.Icon.Sort, a.Icon.Disperse, a.Icon.Time, a.Info.ExpireTime, a.Info.ConfigId).CompareTo((b.Icon.Sort, b.Icon.Disperse, b.Icon.Time, b.Info.ExpireTime, b.Info.ConfigId));

    public void Tick()
    {
        if (_context.Clock.Real >= _nextRefresh)
        {
            _nextRefresh = _context.Clock.Real + RefreshInterval;
            Refresh();
        }
        long now = TopHudKit.NowMs;
        // ShowIcons sets _used even when there is no list to put icons in, so the smaller of the
        // two numbers keeps the index in range.
        for (int i = 0; i < Math.Min(_used, _icons.Count); i++)
            _icons[i].Progress(now);
        _details.Tick(now);
    }

    public void Refresh()
    {
        WorldEntity? unit = _unit();
        HudNodes.Show(_root, unit is not null);
        if (unit is null)
            return;
        Collect(unit);
        HudNodes.Show(_more, _shown.Count > MaxIcons);
        // Five entries give five icons; six give four icons and the button for more.
        ShowIcons(_shown.Count <= MaxIcons ? _shown.Count : MaxIcons - 1);
        _details.Refresh();
    }

    /// <summary>Three or more of a kind become one; once they are one, two stay so.</summary>
    private void Collect(WorldEntity unit)
    {
        _shown.Clear();
        _kinds.Clear();
        foreach (BuffInfo info in unit.Buffs.Values)
        {
            if (info.ConfigId == 0 || _context.Rules.Buff(info.ConfigId) is not { Shown: true } row)
                continue;
            _shown.Add(new TopHudBuff { Info = info, Row = row, Icon = _context.Rules.BuffIcon(info.ConfigId) });
            var (count, pile) = _kinds.GetValueOrDefault(info.ConfigId);
            _kinds[info.ConfigId] = (count + 1, Math.Max(pile, info.PileCount));
        }
        // Runs backwards so that RemoveAt shifts only entries already visited. With pile counts 1,
        // 4, 4 the last 4 stays with Merge 3, and the other two go.
        for (int i = _shown.Count - 1; i >= 0; i--)
        {
            TopHudBuff entry = _shown[i];
            int kind = entry.Info.ConfigId;
            var (count, pile) = _kinds[kind];
            if (count < (_merged.Contains(kind) ? KeepMergedFrom : MergeFrom))
                continue;
            if (entry.Info.PileCount != pile)
            {
                _shown.RemoveAt(i);
                continue;
            }
            entry.Merge = count;
            // No longer matches an ordinary pile count, so the remaining entries of this kind are
            // removed even if they tie for the highest.
            _kinds[kind] = (count, int.MinValue);
        }
        // Rebuilt from what is left: a kind that drops to one is forgotten and needs three again
        // to merge.
        _merged.Clear();
        foreach (TopHudBuff entry in _shown)
        {
            if (entry.Merge > 1)
                _merged.Add(entry.Info.ConfigId);
        }
        _shown.Sort(CompareBuffs);
    }

    private void ShowIcons(int count)
    {
        _used = count;
        if (_list is null)
            return;
        // Gaps lie only between icons: three cells of 40 need 2 * 3 + 3 * 40 = 126.
        float width = count < 1 ? 0 : (count - 1) * IconSpacing + _cellWidth * count;
        _list.SizeDelta = _list.SizeDelta with { X = width };
        if (_content is not null)
            _content.SizeDelta = _content.SizeDelta with { X = width };
        while (_icons.Count < count)
        {
            var icon = new TopHudBuffIcon(_context);
            // Added before its widget is asked for, so the loop counts it whenever the callback
            // comes.
            _icons.Add(icon);
            _context.Ui.CreateWidget(IconPrefab, (_content ?? _list).Object, widget =>
            {
                icon.Attach(widget.View, tappable: true);
                icon.Clicked = _details.Open;
            });
        }
        // Goes over all icons, not just the first few, because those left from a longer row are
        // kept for reuse and must be hidden.
        for (int i = 0; i < _icons.Count; i++)
        {
            _icons[i].SetActive(i < count);
            if (i >= count)
                continue;
            _icons[i].Set(_shown[i]);
            // Places centres: with cells of 40 they lie at 20, 63 and 106.
            _icons[i].Place(_cellWidth * 0.5f + (_cellWidth + IconSpacing) * i, -_rowHeight * 0.5f);
        }
    }
}

/// <summary>One's own lasting effects.</summary>
public sealed class BuffGroupHud : IHudWidget
{
    private TopHudBuffs _buffs = null!;

    public string Prefab => "ui_sys_buffgroupwidget";

    public void Bind(UiWidget widget, UiContext context) => _buffs = new TopHudBuffs(context, TopHudBoxes.Of(context, widget.View), widget.View, () => context.World.Self);

    public void Tick() => _buffs.Tick();
}
