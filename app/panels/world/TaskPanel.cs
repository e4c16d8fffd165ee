/*
 * Lists the player's current and available quests and shows the chosen one with its goals, rewards
 * and actions. Read takes both lists from the quest log whenever the tasks change and settles
 * which quest is chosen; everything else draws from those lists and that id. Cells only set the id
 * and headers only flip a fold flag, and the watches do the redrawing. What a quest's buttons do
 * is left to QuestActions.
 */
using System.Globalization;
using System.Numerics;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>All quests in two groups that fold, and at the side everything about the chosen one.</summary>
public sealed class TaskPanel(UiContext game) : UiPanel<QuestWindowView>
{
    private static readonly Vector2 GiftPlace = new(84);

    private const float LeastHeight = 44, AroundText = 10;

    private readonly QuestLog _log = game.Get<QuestLog>();
    private readonly QuestActions _actions = game.Get<QuestActions>();
    /// <summary>
    /// Index 0 folds the current quests, index 1 the available ones.
    /// </summary>
    private readonly bool[] _folded = new bool[2];
    private List<(TaskInfo Info, TaskRow Row)> _current = [];
    private List<(TaskInfo Info, TaskRow Row)> _available = [];
    /// <summary>
    /// A task id, not a row, so the choice outlives the lists being replaced. 0 when there is no
    /// quest to choose.
    /// </summary>
    private long _chosen;

    protected override void Bind(QuestWindowView view)
    {
        view.Close.OnTap(Close);
        QuestsView quests = view.Quests;
        (quests.Rewards.List as UiLoopList)?.Cell = GiftPlace;
        quests.Current.Fold.OnTap(() => _folded[0] = !_folded[0]);
        quests.Available.Fold.OnTap(() => _folded[1] = !_folded[1]);
        // Stands ahead of the watches that draw, because they use the lists and the choice that
        // Read sets.
        When(() => game.Me.Tasks.Changes, Read);
        When(() => (game.Me.Tasks.Changes, _chosen, _folded[0], _folded[1]), () =>
        {
            ShowGroup(quests.Current, _current, _folded[0]);
            ShowGroup(quests.Available, _available, _folded[1]);
        });
        // The scene entry is watched as well, so the details are drawn again after a change of
        // scene even if no task changed.
        When(() => (game.Me.Tasks.Changes, _chosen, game.World.SceneEntry), () => ShowChosen(quests));
    }

    /// <summary>
    /// Looks through the current quests first. An unknown id gives the default pair, with both Info
    /// and Row null, so callers test Row.
    /// </summary>
    private (TaskInfo Info, TaskRow Row) Find(long id) => _current.Concat(_available)
        .FirstOrDefault(quest => quest.Info.TaskId == id);

    /// <summary>What was chosen stays so. Otherwise it is what the player follows, or the first there is.</summary>
    private void Read()
    {
        (_current, _available) = (_log.Current, _log.Available);
        // A choice that is in neither list any more is replaced: by the first current quest with
        // Follow set, else by the first of the current and then the available ones, else by 0.
        if (Find(_chosen).Row is null)
            _chosen = (_current.Find(quest => quest.Info.Follow).Info
                ?? _current.Concat(_available).FirstOrDefault().Info)?.TaskId ?? 0;
    }

    private void ShowGroup(QuestGroupView group, List<(TaskInfo Info, TaskRow Row)> quests, bool folded)
    {
        group.Quests.Show(!folded);
        // A negative height scale turns the arrow upside down while the group is open.
        group.Arrow?.Object.Rect?.Scale = new Vector2(1, folded ? 1 : -1);
        group.Quests.Show(quests, (cell, quest) =>
        {
            cell.Name.Say(quest.Row.Tag.Length == 0 ? quest.Row.Name : $"{quest.Row.Tag} {quest.Row.Name}");
            Fit(cell);
            cell.Chosen.Show(quest.Info.TaskId == _chosen);
            cell.Choose.OnTap(() => _chosen = quest.Info.TaskId);
        });
    }

    /// <summary>A cell is as high as its quest's name, unless the screen sees to that.</summary>
    private static void Fit(QuestView cell)
    {
        // Sizing by hand would compete with a layout group on the cell, so such cells are left
        // alone.
        if (cell.Name is not { } name || cell.View!.Root.Get<LayoutGroup>() is not null)
            return;
        LayoutRect words = name.Object.Rect!;
        // Text 50 high gives a cell of 60; text 20 high would give 30 and is raised to 44. The
        // text itself then gets the height less the 10 around it.
        float height = MathF.Max(LeastHeight, name.Preferred(words.Width).Y + AroundText);
        cell.View.RootRect.SetSize(1, height);
        words.Object.Parent?.Rect?.SetSize(1, height);
        words.SetSize(1, height - AroundText);
        (cell.View.Root.Get<LayoutElement>() ?? cell.View.Root.Add<LayoutElement>()).Least = new Vector2(-1, height);
    }

    private void ShowChosen(QuestsView view)
    {
        var (info, row) = Find(_chosen);
        view.Empty.Show(row is null);
        view.Details.Show(row is not null);
        if (row is null)
            return;
        TaskState state = info.Status;
        string tag = row.Tag.Length == 0 ? "" : row.Tag + " ", stage = row.Stage.Length == 0 ? "" : row.Stage + ": ";
        view.Name.Say(tag + stage + row.Name);
        view.Description.Say(row.Desc);
        view.Failed.Show(state == TaskState.Fail);
        view.Goals.Show(_log.All(info, row), ShowGoal);
        var award = game.Rules.TaskAward(row.Id);
        view.RewardArea.Show(award.Count > 0);
        view.Rewards.Show(award, (cell, gift) => cell.QuestGift.Thing.ShowGift(game.Rules, gift.Item, gift.Count));

        ShowFollow(view.Follow, info);
        // At most one of accept, go and hand in is offered, since each needs a different state.
        // Accepting and handing in close the panel only if the quest's mode is AtSomebody.
        Offer(view.Accept, state == TaskState.CanAccept, closes: row.AcceptMode == QuestLog.AtSomebody,
            () => _actions.Accept(row));
        Offer(view.Go, state == TaskState.Running, closes: true, () => _actions.GoOn(info, row, causes: true));
        Offer(view.HandIn, state == TaskState.Finish, closes: row.DeliverMode == QuestLog.AtSomebody,
            () => _actions.HandIn(row));
        // The pattern's "or" binds tighter than "&&", so GiveUp must be 1 for a running quest as
        // well as for a failed one.
        Offer(view.GiveUp, state is TaskState.Running or TaskState.Fail && row.GiveUp == 1, closes: false,
            () => _actions.GiveUp(row));
    }

    /// <summary>Whoever is sent somewhere wants to see the way.</summary>
    private void Offer(Button? button, bool offered, bool closes, Action act)
    {
        button.Show(offered);
        button.OnTap(() =>
        {
            // Closes before acting, so that whatever the action opens doesn't come up under this
            // panel or get closed with it.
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
        // Puts the toggle at the quest's own state before a handler for this quest is attached.
        // After a refusal this method runs again and so sets the toggle back.
        follow.SetQuietly(info.Follow);
        follow.Changed(async _ =>
        {
            // What the server refuses stays as it was. Meanwhile the player may read about another quest.
            if (!await _actions.FollowAsync(info) && info.TaskId == _chosen)
                ShowFollow(follow, info);
        });
    }

    private static void ShowGoal(QuestGoalView line, QuestLog.Goal goal)
    {
        line.Text.Say(goal.Text);
        line.Count.Show(goal.Counted);
        line.Count.Say(string.Create(CultureInfo.InvariantCulture, $"{goal.Done}/{goal.Need}"));
        line.State.State(goal.Reached ? 1 : 0);
    }
}
