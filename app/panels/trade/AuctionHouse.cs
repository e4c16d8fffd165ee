using System.Globalization;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>Things under the hammer, a page at a time, and the player's bids for them.</summary>
public sealed class AuctionHouse(UiContext game)
{
    private const int BidRaiseDivisor = 20, BidCeilingFactor = 10;

    private readonly Loader _loader = new(game);
    private int _perPage;

    /// <summary>Moves with every change of what one sees.</summary>
    public int Version { get; private set; }

    /// <summary>Which auction is shown.</summary>
    public AuctionType Type { get; private set; }

    public int Page { get; private set; } = 1;
    public int Pages { get; private set; } = 1;

    /// <summary>Only what the player has bid for.</summary>
    public bool OnlyMine { get; private set; }

    /// <summary>The lots of this page.</summary>
    public Listed<BiddingAuctionItem> Lots { get; private set; } = new();

    public string PageText => string.Create(CultureInfo.InvariantCulture, $"{Page}/{Pages}");

    /// <summary>The auction of guilds is closed to whoever has none.</summary>
    public bool Closed => Type == AuctionType.Guild && game.World.GuildId == 0;

    public static long Price(BiddingAuctionItem lot) => Math.Max(lot.ItemPrice, lot.BiddingPrice);

    public bool Leads(BiddingAuctionItem lot) => lot.OwnerId != 0 && lot.OwnerId == game.World.SelfId;

    public bool MayBid(BiddingAuctionItem lot) =>
        Wording.SecondsUntil(lot.EndTime) > 0 && !Leads(lot) && (!OnlyMine || lot.IsCanBidding);

    /// <summary>What the next load is about.</summary>
    public void Choose(AuctionType type, bool onlyMine, int perPage) =>
        (Type, OnlyMine, Lots, _perPage, Page, Pages, Version) = (type, onlyMine, new(), perPage, 1, 1, Version + 1);

    public void ShowOnlyMine(bool only)
    {
        (OnlyMine, Lots, Pages, Version) = (only, new(), 1, Version + 1);
        GoTo(1);
    }

    public void Turn(int step)
    {
        int page = Math.Clamp(Page + step, 1, Pages);
        if (page != Page)
            GoTo(page);
    }

    public void AskPage() => game.AskNumber(PageText, 1, Pages, Page, page => GoTo((int)page));

    public void Load()
    {
        if (OnlyMine)
        {
            _loader.Load(game.Client.MyAuctionsAsync(Type), reply =>
            {
                IReadOnlyList<BiddingAuctionItem> mine = reply.SelfAuctions;
                Show([.. mine.Skip((Page - 1) * _perPage).Take(_perPage)], mine.Count);
            });
        }
        else
        {
            int last = Page * _perPage;
            _loader.Load(game.Client.AuctionsAsync(Type, last - _perPage + 1, last), reply =>
                Show([.. reply.Auctions], Math.Max(reply.TotalNum, reply.Auctions.Count)));
        }
    }

    /// <summary>Offers a little more than the highest bid, or what the player says.</summary>
    /// <param name="done">What he hears when it counts.</param>
    public void Bid(BiddingAuctionItem lot, string done)
    {
        long price = Price(lot), most = Math.Clamp(price * BidCeilingFactor, 1, int.MaxValue);
        string name = game.Rules.NameOf(lot.ItemId, "this");
        game.AskNumber($"Your bid for {name}:", 1, most, Math.Min(most, price + Math.Max(1, price / BidRaiseDivisor)),
            bid => _ = BidAsync(lot, (int)bid, done));
    }

    /// <summary>A refusal means most times that somebody was quicker: the page is old either way.</summary>
    private async Task BidAsync(BiddingAuctionItem lot, int price, string done)
    {
        await game.DoAsync(game.Client.BidAsync(lot.AuctionId, price, false), done);
        Load();
    }

    private void GoTo(int page)
    {
        Page = page;
        Load();
    }

    private void Show(Listed<BiddingAuctionItem> lots, int total)
    {
        (Lots, Pages) = (lots, Math.Max(1, (total + _perPage - 1) / _perPage));
        Version++;
        // The last lot of the last page is gone: the page before it is the last one now.
        if (Page > Pages)
            GoTo(Pages);
    }
}
