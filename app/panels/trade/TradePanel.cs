/*
 * Shows the exchange and the auction behind one row of tabs, along with a coin bar. Tapping a tab
 * only sets Section; the watch in Bind sees the change, redraws the tabs and swaps the parts.
 * Whoever creates the panel may set Section beforehand to choose where it starts.
 */
namespace OrrinKRAE.Mobile;

/// <summary>The exchange and the auctions, one at a time.</summary>
public sealed class TradePanel(UiContext game) : UiPanel<TradeWindowView>
{
    public const int Auction = 1;

    private const int Exchange = 0;

    private static readonly string[] Sections = ["Trade Exchange", "Auction"];

    private TradeExchange? _exchange;
    private TradeAuction? _auction;

    /// <summary>What is shown.</summary>
    public int Section { get; set; } = Exchange;

    protected override void Bind(TradeWindowView view)
    {
        TradeWindowView.FrameView frame = view.Frame;
        frame.Close.OnTap(Close);
        Join(new CoinBar(game, SharedRules.TradeZeze), frame.Coins);
        When(() => Section, section =>
        {
            frame.Sections.Show(Sections, (tab, name, index) =>
            {
                tab.Name.Say(name);
                tab.Look.State(index == section ? 1 : 0);
                tab.Chosen.Show(index == section);
                tab.Choose.OnTap(() => Section = index);
            });
            // A part is built when its section is first chosen and then kept, so going back only
            // hides one and shows the other.
            if (section == Exchange)
                _exchange ??= Join(new TradeExchange(game), frame.Exchange);
            else
                _auction ??= Join(new TradeAuction(game), frame.Auction);
            _exchange?.Show(section == Exchange);
            _auction?.Show(section == Auction);
        });
    }
}
