using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>The raffle's table: three sizes of draws, and what they cost.</summary>
public sealed class LotteryPanel(UiContext game) : UiPanel("ui_sys_lotterypanel")
{
    private const string Unavailable = "That is not in the mobile client yet.";

    private readonly LotteryState _lottery = game.Get<LotteryState>();

    protected override void Bind(UiView view)
    {
        PanTitle.BindNamed(view, Close);
        if (view.Container("Lottery_RTransform") is not { } table)
            return;
        table.Extra("btn", 0).OnTap(() => game.Toast(Unavailable));
        table.Extra("btn", 1).OnTap(() => game.Toast(Unavailable));
        for (int i = 0; i < 3; i++)
        {
            var size = (ELotteryPoolType)(i + 1);
            table.Button(i + 5).OnTap(() => LotteryGetPanel.Draw(game, size));
        }
        When(() => _lottery.Version, () =>
        {
            LotteryParts.Switches(table, _lottery);
            for (int i = 0; i < 3; i++)
                ShowCost(table, i);
            LotteryParts.Counts(table.Text(2), table.Text(3), _lottery);
            LotteryParts.Coins(view.Rect(3), _lottery, game);
            table.Rect(8).Show(_lottery.Pool?.MaxDrawTypeOpen == true);
        });
    }

    private void ShowCost(UiView table, int i)
    {
        if (_lottery.Mode((ELotteryPoolType)(i + 1)) is not var (item, count))
            return;
        table.Text(i * 2 + 4).Say($"Draw {count} Times");
        table.Text(i * 2 + 5).Say($"x{count}");
        table.Image(i + 1).Portrait(game.Rules.Item(item)?.Icon);
        table.GraphicSwitch(i + 1).State(_lottery.Count(item) < count ? 1 : 0);
    }
}
