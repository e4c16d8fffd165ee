namespace OrrinKRAE.Mobile;

/// <summary>The exchange and the auctions, one at a time.</summary>
public sealed class TradePanel(UiContext game) : UiPanel("ui_sys_tradepanel")
{
    public const int Auction = 1;

    private const int Exchange = 0;

    private static readonly string[] Sections = ["Trade Exchange", "Auction"];

    private TradeExchange? _exchange;
    private TradeAuction? _auction;

    /// <summary>What is shown.</summary>
    public int Section { get; set; } = Exchange;

    protected override void Bind(UiView view)
    {
        if (view.Nested(view.Rect(0)) is not { } frame)
            return;
        frame.Button(0).OnTap(Close);
        Join(new CoinBar(game, SharedRules.TradeZeze), frame.Nested(frame.Extra("CoinBar")));
        When(() => Section, section =>
        {
            TabRow.Show(frame.Loop(0), "ui_com_pop_toptabwidget", Sections, section, tab => Section = tab,
                (tab, index) => tab.After(4).Show(index == section));
            if (section == Exchange)
                _exchange ??= Put(frame.Rect(0), new TradeExchange(game));
            else
                _auction ??= Put(frame.Rect(0), new TradeAuction(game));
            _exchange?.Show(section == Exchange);
            _auction?.Show(section == Auction);
        });
    }
}
