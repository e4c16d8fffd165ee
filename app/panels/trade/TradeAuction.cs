/*
 * Shows the auctions by tab and page and passes bids on to AuctionHouse, which holds the type, the
 * page and the lots. A tab calls Open, which resets the house and loads if the part is seen;
 * otherwise Shown does the loading. Answers move the house's Version, and the watcher in Bind
 * redraws everything from it. A second watcher redraws the lots as the clock moves.
 */
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>What comes under the hammer, for guilds, for the world and for festivals.</summary>
public sealed class TradeAuction(UiContext game) : UiPart<AuctionView>
{
    private const string GuildNotStarted =
        "The auction is Yet to start. Participate in evening guild events to unlock the Guild Auction.\n\n"
            + "After the auction ends, players who participated in the event can receive an Auction Dividend.\n\n"
            + "The higher the Guild Auction sales, the larger the Auction Dividend!";
    private const string NoGuild = "Join a guild and attend evening guild events to unlock the Guild Auction.\n\n"
        + "Participants share an Auction Dividend - the higher the sales, the larger the payout.";
    private const string NoWorld = "There are currently no World Auctions underway. Stay tuned!";
    private const string NoEvent = "There are currently no Event Auctions underway. Stay tuned!";
    private const string NotStarted = "Auction: Yet to start!", JoinGuild = "Go Join a guild!", Ended = "Ended";
    private const string BidPlaced = "Bid Placed", Outbid = "Outbid";
    private const string Bid = "Bid", HighestBid = "Highest Bid", RaiseBid = "Increase Bid";

    /// <summary>
    /// The house turns this into a range of lots: page 2 asks for 10 to 18.
    /// </summary>
    private const int LotsPerPage = 9;

    private readonly AuctionHouse _house = game.Get<AuctionHouse>();

    protected override void Bind(AuctionView view)
    {
        view.FindGuild.OnTap(() => game.OpenByName("UI_Sys_GuildPanel"));
        Toggle? mine = view.OnlyMine;
        mine?.SetQuietly(false);
        mine.Changed(_house.ShowOnlyMine);
        view.Pager.Back.OnTap(() => _house.Turn(-1), each: true);
        view.Pager.Next.OnTap(() => _house.Turn(1), each: true);
        view.Pager.Ask.OnTap(_house.AskPage);
        new TabColumn(view.Kinds,
        [
            new ColumnTab("Guild Auction", () => Open(AuctionType.Guild, mine?.On == true)),
            new ColumnTab("World Auction", () => Open(AuctionType.World, mine?.On == true)),
            new ColumnTab("Event Auction", () => Open(AuctionType.Act, mine?.On == true)),
        ]).Select(0);
        When(() => _house.Version, () =>
        {
            // With only the player's bids wanted, an empty list still keeps the page open.
            // Otherwise the toggle, shown under the same condition, would vanish and he could not
            // turn it off.
            bool open = !_house.Closed && (!_house.Lots.None || _house.OnlyMine);
            view.Page.Show(open);
            view.Notice.Show(!open);
            view.Outsider.Show(_house.Closed);
            view.Pager.Show(open);
            mine.Show(open);
            view.Page.Empty.Show(_house.Lots.None);
            view.Page.Lots.Show(_house.Lots, ShowLot);
            view.Pager.Number.Say(_house.PageText);
            view.Notice.Heading.Say(_house.Closed ? JoinGuild : NotStarted);
            view.Notice.Text.Say(_house.Closed ? NoGuild : _house.Type switch
            {
                AuctionType.Guild => GuildNotStarted,
                AuctionType.World => NoWorld,
                _ => NoEvent,
            });
        });
        // Their times go on without a word from the server.
        When(() => Wording.NowSeconds, () => view.Page.Lots.Refresh());
    }

    protected override void Shown() => Load();

    private void Open(AuctionType type, bool onlyMine)
    {
        // This empties the lots and moves Version even when no load follows, so a closed guild
        // auction still replaces the last tab's lots with its notice.
        _house.Choose(type, onlyMine, LotsPerPage);
        if (Seen)
            Load();
    }

    private void Load()
    {
        // Without a guild there is nothing to ask the server for on the guild tab.
        if (!_house.Closed)
            _house.Load();
    }

    private void ShowLot(LotView cell, BiddingAuctionItem lot)
    {
        long left = Wording.SecondsUntil(lot.EndTime);
        // Being the highest bidder counts as a placed bid even if IsBidding is not set. A lot with
        // only IsBidded set is marked too, but reads as outbid.
        bool leads = _house.Leads(lot), placed = lot.IsBidding || leads;
        string coin = game.Rules.IconOf(SharedRules.TradeZeze);
        cell.Name.Say(game.Rules.NameOf(lot.ItemId));
        cell.TimeLeft.Say(left < 1 ? Ended : Durations.Clock(left));
        cell.StartPrice.Say(Wording.Number(lot.ItemPrice));
        // The greater of start price and highest bid: 100 and 0 give 100, 100 and 130 give 130.
        cell.Price.Say(Wording.Number(AuctionHouse.Price(lot)));
        cell.StartCoin.Picture(coin);
        cell.Coin.Picture(coin);
        cell.Waiting.Show(lot.State != AuctionState.Bidding);
        cell.Running.Show(lot.State == AuctionState.Bidding);
        cell.Item.Show(game.Rules.Item(lot.ItemId));
        // Owner 0 means no bid yet. The player's own id gives the word for the highest bid,
        // anybody else's the word for raising it.
        cell.BidWord.Say(lot.OwnerId == 0 ? Bid : leads ? HighestBid : RaiseBid);
        cell.Mine.Show(placed || lot.IsBidded);
        cell.Standing.Say(placed ? BidPlaced : Outbid);
        // Worked out again at each refresh of the lots, so the button closes when the time runs
        // out, without a new load.
        cell.Bid.Allow(_house.MayBid(lot));
        cell.Bid.OnTap(() => _house.Bid(lot, BidPlaced));
    }
}
