/*
 * Shows an entity's effects as a row of icons and a list of details that opens on a tap. Bind sets
 * up a watch on Signature; when that number changes, Collect gathers, merges and sorts the
 * effects, and the icons and lines are filled anew. Update does only what depends on the clock: it
 * moves the fill of the icons and, while the details are open, ticks the lines. The two halves
 * share _icons and _lines, which each rebuild clears and fills again.
 */
using System.Globalization;
using System.Numerics;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>What lasts on somebody, as a row of small pictures. A tap on one opens the list with all about them.</summary>
public sealed class TopHudBuffs(UiContext game, Func<WorldEntity?> unit) : UiPart<BuffRowView>
{
    private const int MaxIcons = 5, MergeFrom = 3, KeepMergedFrom = 2;
    private const float IconSpacing = 3;

    private readonly List<TopHudBuff> _shown = [];
    /// <summary>
    /// Carries over from one Collect to the next which kinds stood merged; without it two of a kind
    /// could not stay as one.
    /// </summary>
    private readonly HashSet<int> _merged = [];
    private readonly Dictionary<int, (int Count, int Pile)> _kinds = [];
    private readonly List<Line> _lines = [];
    /// <summary>
    /// Pairs each visible icon's progress picture with its effect, so that Update needn't search
    /// for either.
    /// </summary>
    private readonly List<(Picture? Passed, TopHudBuff Buff)> _icons = [];
    private SceneObject? _details;

    protected override void Bind(BuffRowView view)
    {
        _details = view.Details.View?.Root;
        _details.Show(false);
        LayoutRect? row = view.Icons, holder = view.Room?.Content ?? row;
        // The row begins as large as one icon. That tells how far apart they stand; their size is their own.
        Vector2 cell = row?.Size ?? default;
        var icons = new Cells<BuffIconView>(holder?.Object.Add(new WidgetList { Assets = Ui!.Assets }), BuffIconView.Prefab);
        // Opens when closed and closes when open. The comparison with false also copes with a
        // missing details view, where Active yields null.
        view.Open.Clicked(() => _details.Show(_details?.Active == false));
        view.Details.Close.Clicked(() => _details.Show(false));
        ShowWhile(() => unit() is not null);
        When(Signature, () =>
        {
            Collect(unit()!);
            // Both lists must be emptied before the cells are filled, or Update would go on
            // driving cells with effects from the last round.
            _icons.Clear();
            _lines.Clear();
            view.Open.Show(_shown.Count > MaxIcons);
            int seen = _shown.Count <= MaxIcons ? _shown.Count : MaxIcons - 1;
            // Each icon brings a gap and the last gap is taken off: three cells of 40 give 3 * 43
            // - 3 = 126. With no icons this would be -3, so it is held at 0.
            float wide = Math.Max(0, seen * (cell.X + IconSpacing) - IconSpacing);
            row?.SetSize(0, wide);
            // Without a scrolling room the holder is the row itself, whose width has just been
            // set.
            if (holder != row)
                holder?.Grow(0, wide);
            // The list is sorted by now, so the slice holds the entries that come first in that
            // order.
            icons.Show(_shown[..seen], (icon, buff, i) =>
            {
                FillIcon(icon, buff);
                _icons.Add((icon.Passed, buff));
                icon.Press.Clicked(() => _details.Show(true));
                icon.View!.RootRect.Pin(Vector2.UnitY, cell).Position =
                    new Vector2(cell.X / 2 + (cell.X + IconSpacing) * i, -cell.Y / 2);
            });
            view.Details.Buffs.Show(_shown, FillLine);
            // With the last effect gone the open list would be empty, so it closes.
            if (_shown.Count == 0)
                _details.Show(false);
        });
    }

    protected override void Update()
    {
        long now = Wording.NowMs;
        foreach (var (passed, buff) in _icons)
            passed?.FillAmount = buff.Passed(now);
        // Covers both a missing and a closed list. Nothing is lost by skipping the lines, since
        // their time is worked out from the clock and not added up.
        if (_details?.Active != true)
            return;
        foreach (Line line in _lines)
            line.Tick(now);
    }

    /// <summary>Another number as soon as anything about the effects is different.</summary>
    private int Signature()
    {
        // Takes in the expiry time but not the time left, so the mere passing of time causes no
        // rebuild; a renewed effect or another pile count does.
        var hash = new HashCode();
        foreach (BuffInfo info in unit()!.Buffs.Values)
            hash.Add((info.BuffGuid, info.ConfigId, info.PileCount, info.ExpireTime, info.Duration, info.IsTotalTime,
                info.SourceId));
        return hash.ToHashCode();
    }

    /// <summary>Three or more of a kind become one; once they are one, two stay so.</summary>
    private void Collect(WorldEntity entity)
    {
        _shown.Clear();
        _kinds.Clear();
        foreach (BuffInfo info in entity.Buffs.Values)
        {
            if (info.ConfigId == 0 || game.Rules.Buff(info.ConfigId) is not { Shown: true } row)
                continue;
            _shown.Add(new TopHudBuff(info, row, game.Rules.BuffIcon(info.ConfigId)));
            var (count, pile) = _kinds.GetValueOrDefault(info.ConfigId);
            _kinds[info.ConfigId] = (count + 1, Math.Max(pile, info.PileCount));
        }
        // Backwards, because RemoveAt moves everything behind the index. Of three with piles 2, 5,
        // 5 the last one stays with Merge 3.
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
            // Marks the kind as settled: another entry with the same highest pile no longer
            // matches and is removed.
            _kinds[kind] = (count, int.MinValue);
        }
        // Only kinds still merged are remembered. Going from three to two keeps one entry; going
        // to one and back to two gives two entries.
        _merged.Clear();
        foreach (TopHudBuff entry in _shown)
        {
            if (entry.Merge > 1)
                _merged.Add(entry.Info.ConfigId);
        }
        _shown.Sort(TopHudBuff.Compare);
    }

    private void FillIcon(BuffIconView icon, TopHudBuff buff)
    {
        icon.Icon.Picture(buff.Row.Icon);
        icon.Ground.Portrait(game.Rules.BuffBackground(buff.Icon.Type));
        // A single pile needs no number: 1 leaves the text empty, 3 shows "3".
        icon.Count.Say(buff.Info.PileCount < 2 ? "" : buff.Info.PileCount.ToString(CultureInfo.InvariantCulture));
        icon.State.State(buff.Merge > 1 ? 1 : 0);
        icon.Several.Show(buff.Merge > 1);
    }

    /// <summary>
    /// Runs once for each entry in the list, also for those that have no icon in the row. The Line
    /// it adds is what keeps the time running.
    /// </summary>
    private void FillLine(BuffView line, TopHudBuff buff)
    {
        FillIcon(line.Small, buff);
        _lines.Add(new Line(line, buff));
        line.Name.Say(buff.Info.PileCount >= 2 ? $"{buff.Row.Name} x{buff.Info.PileCount}" : buff.Row.Name);
        line.Description.Say(Wording.Bare(buff.Row.Desc));
        // Offered only if the player is the source of the effect and its row allows removal by
        // hand.
        line.Own.Show(buff.Info.SourceId == game.World.SelfId && buff.Row.HandRemove);
        line.Remove.Clicked(() => game.Do(game.Client.RemoveBuffAsync(buff.Info.BuffGuid)));
    }

    /// <summary>The running time of one effect in the list.</summary>
    private sealed class Line(BuffView view, TopHudBuff buff)
    {
        private readonly Picture? _passed = view.Small.Passed;
        /// <summary>
        /// SecondsLeft gives null or a number from 0 up, so -1 differs from both and the first Tick
        /// always writes the text.
        /// </summary>
        private long? _seconds = -1;

        public void Tick(long now)
        {
            _passed?.FillAmount = buff.Passed(now);
            long? seconds = buff.SecondsLeft(now);
            // The fill moves on every tick, but the text is written only when the whole second
            // changes.
            if (seconds == _seconds)
                return;
            _seconds = seconds;
            view.Runs.Show(seconds is not null);
            view.TimeLeft.Say(Durations.Tight(seconds ?? 0));
        }
    }
}
