using System.Globalization;
using System.Numerics;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>All quests in two groups that fold, and at the side everything about the chosen one.</summary>
public sealed class TaskPanel(UiContext game) : UiPanel("ui_sys_taskpanel")
{
    private const float LeastHeight = 44, AroundText = 10;

    private readonly QuestLog _log = game.Get<QuestLog>();
    private readonly QuestActions _actions = game.Get<QuestActions>();
    private readonly bool[] _folded = new bool[2];
    private List<(TaskInfo Info, TaskRow Row)> _current = [];
    private List<(TaskInfo Info, TaskRow Row)> _available = [];
    private long _chosen;

    protected override void Bind(UiView view)
    {
        view.Button(0).OnTap(Close);
        (_chosen, _log.Asked) = (_log.Asked, 0);
        if (view.Fill(view.Rect(0), "ui_sys_taskwidget") is not { } tasks)
            return;
        UiView? current = tasks.Nested(tasks.Rect(1)), available = tasks.Nested(tasks.Rect(2));
        current?.Button(0).OnTap(() => _folded[0] = !_folded[0]);
        available?.Button(0).OnTap(() => _folded[1] = !_folded[1]);
        When(() => game.Me.Tasks.Changes, Read);
        When(() => (game.Me.Tasks.Changes, _chosen, _folded[0], _folded[1]), () =>
        {
            ShowGroup(current, _current, _folded[0]);
            ShowGroup(available, _available, _folded[1]);
        });
        When(() => (game.Me.Tasks.Changes, _chosen, game.World.SceneEntry), () => ShowChosen(tasks));
    }

    private (TaskInfo Info, TaskRow Row) Find(long id) => _current.Concat(_available)
        .FirstOrDefault(quest => quest.Info.TaskId == id);

    /// <summary>What was chosen stays so. Otherwise it is what the player follows, or the first there is.</summary>
    private void Read()
    {
        (_current, _available) = (_log.Current, _log.Available);
        if (Find(_chosen).Row is null)
            _chosen = (_current.Find(quest => quest.Info.Follow).Info
                ?? _current.Concat(_available).FirstOrDefault().Info)?.TaskId ?? 0;
    }

    private void ShowGroup(UiView? header, List<(TaskInfo Info, TaskRow Row)> quests, bool folded)
    {
        if (header is null)
            return;
        header.Rect(0).Show(!folded);
        header.Image(0)?.Object.Rect?.Scale = new Vector2(1, folded ? 1 : -1);
        header.Rect(0).Show("ui_sys_task_type_cellwidget", quests, (cell, quest) =>
        {
            cell.Text(0).Say(quest.Row.Tag.Length == 0 ? quest.Row.Name : $"{quest.Row.Tag} {quest.Row.Name}");
            Fit(cell);
            cell.Image(1).Show(quest.Info.TaskId == _chosen);
            cell.Button(0).OnTap(() => _chosen = quest.Info.TaskId);
        });
    }

    /// <summary>A cell is as high as its quest's name, unless the screen sees to that.</summary>
    private static void Fit(UiView cell)
    {
        if (cell.Text(0) is not { } name || cell.Root.Get<LayoutGroup>() is not null)
            return;
        LayoutRect words = name.Object.Rect!;
        float height = MathF.Max(LeastHeight, name.Preferred(words.Width).Y + AroundText);
        cell.RootRect.SetSize(1, height);
        words.Object.Parent?.Rect?.SetSize(1, height);
        words.SetSize(1, height - AroundText);
        (cell.Root.Get<LayoutElement>() ?? cell.Root.Add<LayoutElement>()).Least = new Vector2(-1, height);
    }

    private void ShowChosen(UiView view)
    {
        var (info, row) = Find(_chosen);
        view.Rect(14).Show(row is null);
        view.Rect(3).Show(row is not null);
        if (row is null)
            return;
        TaskState state = info.Status;
        string tag = row.Tag.Length == 0 ? "" : row.Tag + " ", stage = row.Stage.Length == 0 ? "" : row.Stage + ": ";
        view.Text(0).Say(tag + stage + row.Name);
        view.Text(3).Say(row.Desc);
        view.Text(6).Show(state == TaskState.Fail);
        view.Rect(6).Show("ui_sys_task_listwidget", _log.All(info, row), ShowGoal);
        var award = game.Rules.TaskAward(row.Id);
        view.Rect(7).Show(award.Count > 0);
        view.Loop(0).Show("ui_com_itemnullnewwidget_s", award, (cell, gift) =>
            ItemCell.In(cell, cell.RootRect, ItemCell.Small, fills: true).ShowGift(game.Rules, gift.Item, gift.Count));

        ShowFollow(view.Toggle(0), info);
        Offer(view.Button(1), state == TaskState.CanAccept, closes: row.AcceptMode == QuestLog.AtSomebody,
            () => _actions.Accept(row));
        Offer(view.Button(3), state == TaskState.Running, closes: true, () => _actions.Go(info, row));
        Offer(view.Button(5), state == TaskState.Finish, closes: row.DeliverMode == QuestLog.AtSomebody,
            () => _actions.HandIn(row));
        Offer(view.Button(4), state is TaskState.Running or TaskState.Fail && row.GiveUp == 1, closes: false,
            () => _actions.GiveUp(row));
    }

    /// <summary>Whoever is sent somewhere wants to see the way.</summary>
    private void Offer(Button? button, bool offered, bool closes, Action act)
    {
        button.Show(offered);
        button.OnTap(() =>
        {
            if (closes)
                Close();
            act();
        });
    }

    private void ShowFollow(Toggle? follow, TaskInfo info)
    {
        follow.Show(info.Status == TaskState.Running);
        if (follow is null)
            return;
        follow.SetQuietly(info.Follow);
        follow.Changed(async _ =>
        {
            // What the server refuses stays as it was. Meanwhile the player may read about another quest.
            if (!await _actions.FollowAsync(info) && info.TaskId == _chosen)
                ShowFollow(follow, info);
        });
    }

    private static void ShowGoal(UiView line, QuestLog.Goal goal)
    {
        line.Text(0).Say(goal.Text);
        line.Text(1).Show(goal.Counted);
        line.Text(1).Say(string.Create(CultureInfo.InvariantCulture, $"{goal.Done}/{goal.Need}"));
        line.GraphicSwitch(0).State(goal.Reached ? 1 : 0);
    }
}
