using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>What comes under the hammer, for guilds, for the world and for festivals.</summary>
public sealed class TradeAuction(UiContext game) : UiPart("ui_sys_auctionwidget")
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

    private const int LotsPerPage = 9;

    private readonly AuctionHouse _house = game.Get<AuctionHouse>();

    protected override void Bind(UiView view)
    {
        UiView? list = view.Nested(view.Rect(1)), notice = view.Nested(view.Rect(2)), pager = view.Nested(view.Rect(4));
        view.Button(0).OnTap(() => game.OpenByName("UI_Sys_GuildPanel"));
        Toggle? mine = view.Toggle(0);
        mine?.SetQuietly(false);
        mine.Changed(_house.ShowOnlyMine);
        pager?.Button(4).OnTap(() => _house.Turn(-1));
        pager?.Button(2).OnTap(() => _house.Turn(1));
        pager?.Button(0).OnTap(_house.AskPage);
        new TabColumn(view.Nested(view.Rect(7)),
        [
            new ColumnTab("Guild Auction", () => Open(AuctionType.Guild, mine?.On == true)),
            new ColumnTab("World Auction", () => Open(AuctionType.World, mine?.On == true)),
            new ColumnTab("Event Auction", () => Open(AuctionType.Act, mine?.On == true)),
        ]).Select(0);

        // Also whenever it comes into sight. Silver comes back when somebody else offers more.
        When(() => (_house.InGuild, game.Me.Currency(SharedRules.TradeZeze)), _house.Load);
        When(() => _house.Version, () =>
        {
            bool open = !_house.Closed && (!_house.Lots.None || _house.OnlyMine);
            view.Rect(1).Show(open);
            view.Rect(2).Show(!open);
            view.Rect(3).Show(_house.Closed);
            view.Rect(4).Show(open);
            view.Toggle(0).Show(open);
            list?.Rect(1).Show(_house.Lots.None);
            list?.Loop(0).Show("ui_sys_auctionlistitemwidget", _house.Lots, ShowLot);
            pager?.Text(0).Say(_house.PageText);
            notice?.Text(1).Say(_house.Closed ? JoinGuild : NotStarted);
            notice?.Text(0).Say(_house.Closed ? NoGuild : _house.Type switch
            {
                AuctionType.Guild => GuildNotStarted,
                AuctionType.World => NoWorld,
                _ => NoEvent,
            });
        });
        // Their times go on without a word from the server.
        When(() => Wording.NowSeconds, () => list?.Loop(0)?.Refresh());
    }

    private void Open(AuctionType type, bool onlyMine)
    {
        _house.Choose(type, onlyMine, LotsPerPage);
        if (Seen)
            _house.Load();
    }

    private void ShowLot(UiView cell, BiddingAuctionItem lot)
    {
        long left = Wording.SecondsUntil(lot.EndTime);
        bool leads = _house.Leads(lot), placed = lot.IsBidding || leads;
        ItemRow? item = game.Rules.Item(lot.ItemId);
        string coin = game.Rules.IconOf(SharedRules.TradeZeze);
        cell.Text(7).Say(item?.Name is { Length: > 0 } name ? name : $"Item {lot.ItemId}");
        cell.Text(8).Say(left < 1 ? Ended : Durations.Clock(left));
        cell.Text(9).Say(Wording.Number(lot.ItemPrice));
        cell.Text(10).Say(Wording.Number(AuctionHouse.Price(lot)));
        cell.Image(3).Picture(coin);
        cell.Image(4).Picture(coin);
        cell.After(55).Show(lot.State != AuctionState.Bidding);
        cell.After(60).Show(lot.State == AuctionState.Bidding);
        ItemCell shown = ItemCell.In(cell, cell.Rect(4));
        shown.Show(item);
        shown.Explain(game, item);
        cell.Text(11).Say(lot.OwnerId == 0 ? Bid : leads ? HighestBid : RaiseBid);
        cell.Image(5).Show(placed || lot.IsBidded);
        cell.Text(12).Say(placed ? BidPlaced : Outbid);
        cell.Button(3).Allow(_house.MayBid(lot));
        cell.Button(3).OnTap(() => _house.Bid(lot, BidPlaced));
    }
}
