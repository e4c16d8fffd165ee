using System.Globalization;
using System.Numerics;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>What lasts on somebody, as a row of small pictures. A tap on one opens the list with all about them.</summary>
public class TopHudBuffs(UiContext game, Func<WorldEntity?> unit, string description = "") : UiPart(description)
{
    private const string IconPrefab = "ui_sys_bufficon_basewidget", LinePrefab = "ui_sys_buffitemwidget";
    private const int MaxIcons = 5, MergeFrom = 3, KeepMergedFrom = 2, PassedImage = 12;
    private const float IconSpacing = 3;

    private readonly Errand _errand = new(game);
    private readonly List<TopHudBuff> _shown = [];
    private readonly HashSet<int> _merged = [];
    private readonly Dictionary<int, (int Count, int Pile)> _kinds = [];
    private WidgetList? _icons;
    private UiLoopList? _lines;
    private UiView? _details;

    protected override void Bind(UiView view)
    {
        _details = view.Nested(view.Rect(0));
        _details.Show(false);
        _lines = _details?.Loop(0);
        LayoutRect? row = view.Node("loop", 0)?.Rect, holder = view.Holder(0);
        // The row begins as large as one icon. That tells how far apart they stand; their size is their own.
        Vector2 cell = row?.Size ?? default;
        _icons = holder?.Object.Add(new WidgetList { Assets = view.Assets });
        view.Button(0).Clicked(() => _details.Show(_details?.Root.Active == false));
        _details?.Button(0).Clicked(() => _details.Show(false));
        ShowWhile(() => unit() is not null);
        When(Signature, () =>
        {
            Collect(unit()!);
            view.Button(0).Show(_shown.Count > MaxIcons);
            int icons = _shown.Count <= MaxIcons ? _shown.Count : MaxIcons - 1;
            float wide = Math.Max(0, icons * (cell.X + IconSpacing) - IconSpacing);
            row?.SetSize(0, wide);
            if (holder != row)
                holder?.Grow(0, wide);
            _icons.Show(IconPrefab, _shown[..icons], (icon, buff, i) =>
            {
                FillIcon(icon, buff);
                icon.Find("BuffSelect_DragBtn").Clicked(() => _details.Show(true));
                icon.RootRect.Pin(Vector2.UnitY, cell).Position =
                    new Vector2(cell.X / 2 + (cell.X + IconSpacing) * i, -cell.Y / 2);
            });
            _lines.Show(LinePrefab, _shown, FillLine);
            if (_shown.Count == 0)
                _details.Show(false);
        });
    }

    protected override void Update()
    {
        long now = Wording.NowMs;
        for (int i = 0; i < (_icons?.Count ?? 0); i++)
            Progress(_icons!.Cells[i], _shown[i], now);
        for (int i = 0; _details?.Root.Active == true && i < (_lines?.Count ?? 0); i++)
            _lines!.Cells[i].Own(line => new Line(line)).Tick(_shown[i], now);
    }

    private static void Progress(UiView icon, TopHudBuff buff, long now)
    {
        if (icon.Image(PassedImage) is { } passed)
            passed.FillAmount = buff.Passed(now);
    }

    /// <summary>Another number as soon as anything about the effects is different.</summary>
    private int Signature()
    {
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
            _kinds[kind] = (count, int.MinValue);
        }
        _merged.Clear();
        foreach (TopHudBuff entry in _shown)
        {
            if (entry.Merge > 1)
                _merged.Add(entry.Info.ConfigId);
        }
        _shown.Sort(TopHudBuff.Compare);
    }

    private void FillIcon(UiView icon, TopHudBuff buff)
    {
        icon.Image(11).Picture(buff.Row.Icon);
        icon.Image(10).Portrait(game.Rules.BuffBackground(buff.Icon.Type));
        icon.Text(2).Say(buff.Info.PileCount < 2 ? "" : buff.Info.PileCount.ToString(CultureInfo.InvariantCulture));
        icon.GraphicSwitch(2).State(buff.Merge > 1 ? 1 : 0);
        icon.Find("Pic_Plural").Show(buff.Merge > 1);
    }

    private void FillLine(UiView line, TopHudBuff buff)
    {
        if (line.Nested(line.WidgetSlot(0)) is { } icon)
            FillIcon(icon, buff);
        line.Text(0).Say(buff.Info.PileCount >= 2 ? $"{buff.Row.Name} x{buff.Info.PileCount}" : buff.Row.Name);
        line.Text(2).Say(Wording.Bare(buff.Row.Desc));
        line.Rect(2).Show(buff.Info.SourceId == game.World.SelfId && buff.Row.HandRemove);
        line.Button(0).Clicked(() => _errand.Do(buff.Info.BuffGuid, () => game.Client.RemoveBuffAsync(buff.Info.BuffGuid)));
        line.Button(0)?.About = buff.Info.BuffGuid;
    }

    /// <summary>The running time of one effect in the list.</summary>
    private sealed class Line(UiView view)
    {
        private readonly UiView? _icon = view.Nested(view.WidgetSlot(0));
        private long? _seconds = -1;

        public void Tick(TopHudBuff buff, long now)
        {
            if (_icon is not null)
                Progress(_icon, buff, now);
            long? seconds = buff.SecondsLeft(now);
            if (seconds == _seconds)
                return;
            _seconds = seconds;
            view.Rect(1).Show(seconds is not null);
            view.Text(1).Say(Durations.Tight(seconds ?? 0));
        }
    }
}

/// <summary>One's own lasting effects.</summary>
public sealed class BuffGroupHud(UiContext game) : TopHudBuffs(game, () => game.World.Self, "ui_sys_buffgroupwidget");
