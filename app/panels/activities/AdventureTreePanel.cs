/*
 * Asks the server who waters one sapling and shows the answer on two pages, a list of groups and
 * the stages of growth. TakeJump sets the sapling; Shown looks for the nearest one if none is set,
 * then fills _groups. The view follows _page and _groups through the When blocks in Bind, so taps
 * and answers only change those fields and never draw by themselves.
 */
using System.Numerics;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>One young tree: the groups that care for it, and how far it has grown.</summary>
public sealed class AdventureTreePanel(UiContext game) : UiPanel<TreeWindowView>, IActionPanel
{
    private static readonly Vector2 UsualTab = new(286, 80);

    private static readonly string[] Pages = ["Care List", "Sapling Status"];

    private readonly Loader _loader = new(game);
    private Listed<AdventureGroupSaplingData> _groups = new();
    private int _sapling, _page;

    /// <summary>
    /// An NpcId of 0 leaves no sapling set, which Shown takes as the sign to search nearby.
    /// </summary>
    public void TakeJump(string[] jump, MinigameCaller caller) => _sapling = (int)caller.NpcId;

    protected override void Bind(TreeWindowView view)
    {
        view.Close.OnTap(Close);
        // Only a list whose cells have no height gets the usual size; one that has a height keeps
        // it.
        if (view.Tabs.List is UiLoopList { Cell.Y: <= 0 } tabs)
            tabs.Cell = UsualTab;
        When(() => _page, page => view.Tabs.Show(Pages, (tab, name, i) =>
        {
            tab.Name.Say(name);
            tab.Arrow.Show(false);
            tab.Room.Show(false);
            tab.Look.State(i == page ? TabColumn.Folded : TabColumn.Normal);
            tab.Chosen.Show(i == page);
            // Setting _page is enough: it is watched both for the tabs and for the page below
            // them.
            tab.Choose.OnTap(() => _page = i);
        }));
        TreeView tree = view.Tree;
        When(() => (_page, _groups), () =>
        {
            tree.Care.Show(_page == 0);
            tree.Empty.Show(_page == 0 && _groups.None);
            tree.Growth.Show(_page == 1 && _groups.Known);
            tree.Carers.Show(_groups, ShowGroup);
            ShowStages(tree);
        });
    }

    protected override void Shown()
    {
        // A sapling found here is kept, so showing the same panel again asks about the same tree
        // even if the player has moved.
        if (_sapling == 0)
            _sapling = AdventureTree.Nearest(game);
        // With no tree around there is nothing to ask, so the list is emptied at once.
        if (_sapling == 0)
            _groups = [];
        else
            _loader.Fetch(
                game.Client.QueryAsync<GetSaplingDataRes>(MessageId.SaplingData, new GetSaplingDataReq { SaplingId = _sapling }),
                answer => _groups = [.. answer.Reply?.SaplingDataList ?? []], quietly: true, unheard: () => _groups = []);
    }

    private void ShowGroup(CarerView row, AdventureGroupSaplingData group)
    {
        row.Name.Quote(group.Name);
        row.Count.Say($"{group.WateringCount}");
        row.Picture.Picture(MinigameData.Str(game.Data.Minigames.Row("AdventureGroupCardConfig", group.Background),
            "_kBigPicture"));
    }

    private void ShowStages(TreeView tree)
    {
        // Growth is not sent as a number of its own; it is the waterings of the listed groups
        // added up.
        long growth = _groups.Sum(group => (long)group.WateringCount), from = 0;
        // The order matters, because each stage begins where the one before it ends.
        object?[] stages = [.. game.Data.Minigames.Rows("AdventureGroupTreeConfig").Select(row => row.Value)
            .OrderBy(row => MinigameData.Int(row, "_iStage"))];
        // Runs over the places in the view: places without a stage are hidden, and stages beyond
        // the last place are not drawn.
        for (int i = 0; i < tree.Stages.Count; i++)
        {
            tree.Stages[i].Show(i < stages.Length);
            if (i >= stages.Length)
                continue;
            // With needs of 10, 30 and 60 and a growth of 15, the first stage is complete, the
            // second starts from 10 and shows 15/30, and the third starts from 30 and is locked.
            long need = MinigameData.Int(stages[i], "_iNum");
            ShowStage(tree.Stages[i], game.Data.Minigames.TextOf(stages[i], "_iName"), growth, from, need);
            from = need;
        }
    }

    private static void ShowStage(TreeView.StagesView stage, string name, long growth, long from, long need)
    {
        // Growth equal to from already unlocks a stage, and growth equal to need completes it.
        bool locked = growth < from, complete = !locked && growth >= need;
        stage.Name.Say(name);
        stage.Condition.Say($"Unlocks when Growth reaches {from}.");
        stage.Condition.Show(locked);
        stage.Complete.Show(complete);
        stage.Bar.Show(!locked && !complete);
        stage.Count.Say($"{growth}/{need}");
        // The bar fills by moving its right anchor, measured from 0 and not from the stage's
        // start: 15 of 30 gives 0.5. A need below 1 is caught first, since 0/0 would be NaN and
        // pass through Clamp.
        if (stage.Filling?.Rect is { } fill)
            (fill.AnchorMin, fill.AnchorMax) = (fill.AnchorMin with { X = 0 },
                fill.AnchorMax with { X = need < 1 ? 0 : Math.Clamp(growth / (float)need, 0, 1) });
        stage.Sapling.Show(!locked);
        stage.Seed.Show(locked);
    }
}
