using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>The list with name, meaning and time of every effect.</summary>
public sealed class TopHudBuffDetails
{
    private const string ItemPrefab = "ui_sys_buffitemwidget";

    private readonly UiContext _context;
    private readonly UiView? _view;
    private readonly List<TopHudBuff> _shown;
    private readonly List<TopHudBuffItem> _lines = [];
    private readonly UiLoopList? _list;
    private bool _open;

    public TopHudBuffDetails(UiContext context, UiView? view, List<TopHudBuff> shown)
    {
        (_context, _view, _shown, _list) = (context, view, shown, view?.Loop(0));
        _list?.Setup(context.Ui, ItemPrefab, Render);
        HudNodes.Tap(view?.Button(0), Close);
        Show(false);
    }

    public void Open()
    {
        Show(true);
        Refresh();
    }

    public void Close() => Show(false);

    public void Toggle()
    {
        if (_open)
            Close();
        else
            Open();
    }

    public void Refresh()
    {
        if (!_open || _list is null)
            return;
        if (_shown.Count > 0)
            _list.SetCount(_shown.Count);
        else
            Close();
    }

    public void Tick(long now)
    {
        for (int i = 0; _open && i < _lines.Count; i++)
            _lines[i].Tick(now);
    }

    private void Show(bool on)
    {
        _open = on;
        HudNodes.Show(_view?.Root, on);
    }

    private void Render(UiWidget cell, int index)
    {
        if (cell.Tag is not TopHudBuffItem line)
        {
            cell.Tag = line = new TopHudBuffItem(_context, cell);
            _lines.Add(line);
        }
        line.Set(index < _shown.Count ? _shown[index] : null);
    }
}

/// <summary>One line of the list.</summary>
public sealed class TopHudBuffItem
{
    private const int NameText = 0, TimeText = 1, DescText = 2, AlarmRect = 1, DeleteRect = 2, FatigueRect = 3, PcTipsRect = 4, DeleteButton = 0, PcDeleteButton = 1;

    private readonly UiContext _context;
    private readonly UiView _view;
    private readonly TopHudBuffIcon _icon;
    private TopHudBuff? _buff;
    private long _seconds = -1;

    public TopHudBuffItem(UiContext context, UiWidget cell)
    {
        (_context, _view, _icon) = (context, cell.View, new TopHudBuffIcon(context));
        _icon.Attach(TopHudBoxes.Of(context, _view).View(_view.WidgetSlot(0)), tappable: false);
        HudNodes.Show(_view.Rect(FatigueRect), false);
        HudNodes.Show(_view.Rect(PcTipsRect), false);
        HudNodes.Show(_view.Button(PcDeleteButton), false);
        HudNodes.Tap(_view.Button(DeleteButton), Delete);
    }

    public static long CeilSeconds(long ms) => (ms + 999) / 1000;

    /// <summary>The seconds that a line shows: of the whole, or until the next round.</summary>
    public static long SecondsLeft(BuffInfo info, long now)
    {
        long left = Math.Max(0, info.ExpireTime - now);
        if (info.IsTotalTime)
            return CeilSeconds(left);
        long round = CeilSeconds(left % info.Duration);
        return round != 0 ? round : left > 0 ? CeilSeconds(info.Duration) : 0;
    }

    public void Set(TopHudBuff? buff)
    {
        bool same = buff is not null && _buff is not null && buff.Info == _buff.Info && buff.Merge == _buff.Merge;
        _buff = buff;
        if (buff is null || same)
            return;
        _icon.Set(buff);
        HudNodes.SetText(_view.Text(NameText), buff.Info.PileCount >= 2 ? $"{buff.Row.Name} x{buff.Info.PileCount}" : buff.Row.Name);
        HudNodes.SetText(_view.Text(DescText), TopHudKit.Plain(buff.Row.Desc));
        HudNodes.Show(_view.Rect(DeleteRect), buff.Info.SourceId == _context.World.SelfId && buff.Row.HandRemove);
        _seconds = -1;
    }

    public void Tick(long now)
    {
        if (_buff is not { Info: var info })
            return;
        _icon.Progress(now);
        bool running = info.Duration >= 1 && info.ExpireTime > 0;
        HudNodes.Show(_view.Rect(AlarmRect), running);
        if (!running)
            return;
        long seconds = SecondsLeft(info, now);
        if (seconds == _seconds)
            return;
        _seconds = seconds;
        HudNodes.SetText(_view.Text(TimeText), TopHudKit.Duration(_seconds));
    }

    private void Delete()
    {
        if (_buff is not null)
            _context.Do(_context.Client.RemoveBuffAsync(_buff.Info.BuffGuid));
    }
}
