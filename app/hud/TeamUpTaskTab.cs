using System.Globalization;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>The quests that one follows.</summary>
public sealed class TeamUpTaskTab
{
    private const string CellPrefab = "ui_sys_main_teamup_task_listwidget";
    private const float RefreshSeconds = 0.5f;
    private static readonly List<(TaskInfo Info, TaskRow Row)> None = [];

    private readonly UiContext _ctx;
    private readonly LayoutRect? _list;
    private readonly SceneObject? _empty;
    private readonly List<QuestCell> _cells = [];
    private List<(TaskInfo Info, TaskRow Row)>? _shown;
    private int _requested;
    private float _timer;

    public TeamUpTaskTab(UiWidget page, UiContext context)
    {
        (_ctx, _list, _empty) = (context, page.View.Rect(2), page.View.Image(0)?.Object);
        HudNodes.Show(page.View.Rect(1), false);
    }

    public void Tick()
    {
        _timer -= _ctx.Clock.RealStep;
        if (_timer > 0)
            return;
        _timer = RefreshSeconds;
        List<(TaskInfo Info, TaskRow Row)> quests = _ctx.Quests.Driver?.Quests() ?? None;
        if (quests == _shown)
            return;
        _shown = quests;
        Show(quests);
    }

    private void Show(List<(TaskInfo Info, TaskRow Row)> quests)
    {
        HudNodes.Show(_empty, quests.Count == 0);
        for (int i = 0; i < _cells.Count; i++)
        {
            _cells[i].Root.Active = i < quests.Count;
            if (i < quests.Count)
                _cells[i].Fill(quests[i].Info, quests[i].Row);
        }
        for (; _list is not null && _requested < quests.Count; _requested++)
        {
            _ctx.Ui.CreateWidget(CellPrefab, _list.Object, cell =>
            {
                _cells.Add(new QuestCell(cell, _ctx));
                (_shown, _timer) = (null, 0);
            });
        }
    }
}

/// <summary>One quest with what it still wants. A tap goes on with it.</summary>
public sealed class QuestCell
{
    private const string TargetPrefab = "ui_sys_main_teamup_task_listcellwidget", TitleGap = "  ";

    private readonly UiContext _ctx;
    private readonly QuestLog _log;
    private readonly QuestActions _actions;
    private readonly UiView _view;
    private readonly LayoutRect? _targets;
    private readonly List<UiWidget> _rows = [];
    private int _requested;
    private TaskInfo? _info;
    private TaskRow? _row;

    public QuestCell(UiWidget cell, UiContext context)
    {
        (_ctx, _log, _actions, _view, _targets) = (context, new QuestLog(context), new QuestActions(context), cell.View, cell.View.Rect(1));
        HudNodes.Show(_view.Text(1), false);
        HudNodes.Show(_view.Rect(8), false);
        HudNodes.ClearBlankImages(cell.Root);
        HudNodes.Tap(_view.Find("Frame_ClickEvent"), () =>
        {
            if (_info is not null && _row is not null)
                _actions.Go(_info, _row);
        });
    }

    public SceneObject Root => _view.Root;

    public void Fill(TaskInfo info, TaskRow row)
    {
        (_info, _row) = (info, row);
        HudNodes.SetText(_view.Text(0), row.Tag + TitleGap + row.Name);
        HudNodes.Show(_view.Rect(3), (int)info.Status == QuestDriver.Finished);
        List<QuestLog.Goal> counted = _log.Open(info, row);
        HudNodes.Show(_targets, counted.Count > 0);
        HudNodes.Show(_view.Text(3), counted.Count == 0);
        HudNodes.SetText(_view.Text(3), _log.Next(info, row));
        for (int i = 0; i < _rows.Count; i++)
        {
            _rows[i].Root.Active = i < counted.Count;
            if (i < counted.Count)
                FillTarget(_rows[i].View, counted[i]);
        }
        while (_targets is not null && _requested < counted.Count)
        {
            // Counted first: a piece that is known comes at once, and fills the cell again.
            _requested++;
            _ctx.Ui.CreateWidget(TargetPrefab, _targets.Object, made =>
            {
                _rows.Add(made);
                Fill(_info!, _row!);
            });
        }
    }

    private static void FillTarget(UiView view, QuestLog.Goal goal)
    {
        HudNodes.SetText(view.Text(0), goal.Text);
        HudNodes.SetText(view.Text(1), goal.Done.ToString(CultureInfo.InvariantCulture));
        HudNodes.SetText(view.Text(2), string.Create(CultureInfo.InvariantCulture, $"/{goal.Need}"));
        HudNodes.Show(view.Image(0), goal.Reached);
    }
}
