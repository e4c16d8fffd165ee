using System.Numerics;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>One young tree: the groups that care for it, and how far it has grown.</summary>
public sealed class AdventureTreePanel(UiContext game) : UiPanel("ui_sys_adventuregroup_treepanel"), IActionPanel
{
    private const int FirstStageRect = 5, StageCount = 4;

    private static readonly Vector2 UsualTab = new(286, 80);

    private static readonly string[] Pages = ["Care List", "Sapling Status"];

    private readonly Loader _loader = new(game);
    private Listed<AdventureGroupSaplingData> _groups = new();
    private int _sapling, _page;

    public void TakeJump(string[] jump, MinigameCaller caller) => _sapling = (int)caller.NpcId;

    protected override void Bind(UiView view)
    {
        view.Button(1).OnTap(Close);
        UiLoopList? tabs = view.Find<UiLoopList>("Type_ScrollRect_LoopList");
        if (tabs?.Cell.Y <= 0)
            tabs.Cell = UsualTab;
        When(() => _page, page => tabs.Show("ui_com_maxtab_typelistwidget", Pages, (tab, name, i) =>
        {
            tab.Text(0).Say(name);
            tab.Hide("img", 0).Hide("rect", 0);
            tab.GraphicSwitch(0).State(i == page ? TabColumn.Folded : TabColumn.Normal);
            (tab.Extra("Chosen") ?? tab.After(6)).Show(i == page);
            tab.Button(0).OnTap(() => _page = i);
        }));
        if (view.Fill(view.Rect(0), "ui_sys_adventuregroup_treewidget") is not { } tree)
            return;
        When(() => (_page, _groups), () =>
        {
            tree.Rect(0).Show(_page == 0);
            tree.Rect(2).Show(_page == 0 && _groups.None);
            tree.Rect(3).Show(_page == 1 && _groups.Known);
            tree.Loop(0).Show("ui_sys_adventuregroup_tree_maintenancelistwidget", _groups, ShowGroup);
            ShowStages(tree);
        });
    }

    protected override void Shown()
    {
        if (_sapling == 0)
            _sapling = AdventureTree.Nearest(game);
        if (_sapling == 0)
            _groups = [];
        else
            _loader.Fetch(
                game.Client.QueryAsync<GetSaplingDataRes>(MessageId.SaplingData, new GetSaplingDataReq { SaplingId = _sapling }),
                answer => _groups = [.. answer.Reply?.SaplingDataList ?? []], quietly: true, unheard: () => _groups = []);
    }

    private void ShowGroup(UiView row, AdventureGroupSaplingData group)
    {
        row.Text(0).Quote(group.Name);
        row.Text(1).Say(Wording.Number(group.WateringCount));
        row.Raw(0).Picture(MinigameData.Str(game.Data.Minigames.Row("AdventureGroupCardConfig", group.Background),
            "_kBigPicture"));
    }

    private void ShowStages(UiView tree)
    {
        long growth = _groups.Sum(group => (long)group.WateringCount), from = 0;
        object?[] stages = [.. game.Data.Minigames.Rows("AdventureGroupTreeConfig").Select(row => row.Value)
            .OrderBy(row => MinigameData.Int(row, "_iStage"))];
        for (int i = 0; i < StageCount; i++)
        {
            LayoutRect? slot = tree.Rect(FirstStageRect + i);
            slot.Show(i < stages.Length);
            if (i >= stages.Length || tree.Nested(slot) is not { } stage)
                continue;
            long need = MinigameData.Int(stages[i], "_iNum");
            ShowStage(stage, game.Data.Minigames.TextOf(stages[i], "_iName"), growth, from, need);
            from = need;
        }
    }

    private static void ShowStage(UiView stage, string name, long growth, long from, long need)
    {
        bool locked = growth < from, complete = !locked && growth >= need;
        stage.Find<Label>("Title_TTxt").Say(name);
        stage.Find<Label>("Condition_TTxt").Say($"Unlocks when Growth reaches {from}.");
        stage.Find("Condition_TTxt").Show(locked);
        stage.Find("Txt_Completed").Show(complete);
        stage.Find("Bar_Slider").Show(!locked && !complete);
        stage.Find<Label>("Procress_TTxt").Say($"{growth}/{need}");
        if (stage.Find("Fill")?.Rect is { } fill)
            (fill.AnchorMin, fill.AnchorMax) = (fill.AnchorMin with { X = 0 },
                fill.AnchorMax with { X = need < 1 ? 0 : Math.Clamp(growth / (float)need, 0, 1) });
        stage.Find("Img_Sapling").Show(!locked);
        stage.Find("Img_Sapling01").Show(locked);
    }
}
