namespace OrrinKRAE.Mobile;

/// <summary>The exchange and the auctions, one at a time.</summary>
public sealed class TradePanel(UiContext game) : UiPanel<TradeView>
{
    public const int Auction = 1;

    private const int Exchange = 0;

    private static readonly string[] Sections = ["Trade Exchange", "Auction"];

    private TradeExchange? _exchange;
    private TradeAuction? _auction;

    /// <summary>What is shown.</summary>
    public int Section { get; set; } = Exchange;

    protected override void Bind(TradeView view)
    {
        TradeView.FrameView frame = view.Frame;
        frame.Close.OnTap(Close);
        Join(new CoinBar(game, SharedRules.TradeZeze), frame.CoinBar.View);
        When(() => Section, section =>
        {
            TabRow.Show(frame.Sections, Sections, section, tab => Section = tab, (tab, on) => tab.Chosen.Show(on));
            if (section == Exchange)
                _exchange ??= Join(new TradeExchange(game), frame.Exchange);
            else
                _auction ??= Join(new TradeAuction(game), frame.Auction);
            _exchange?.Show(section == Exchange);
            _auction?.Show(section == Auction);
        });
    }
}
