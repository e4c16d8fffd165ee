using System.Globalization;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>Buying on the exchange: the goods of one kind, or everybody who sells one of them.</summary>
public sealed class Market(UiContext game)
{
    private const int ItemsPerPage = 10, ListingsPerPage = 30, SinglePieces = 1, LongestSearch = 20;
    private const string Zeze = "Zeze", ItemName = "Item name", Bought = "Bought: check your mail.";
    private const string FirstPage = "You are already on the first page!", LastPage = "You are already on the last page!";

    private readonly Loader _loader = new(game);
    private readonly Errand _errand = new(game);
    private readonly Dictionary<int, ItemInventoryInfo> _stock = [];

    /// <summary>What the exchange lists: a name, and the type of item behind it.</summary>
    public static IReadOnlyList<(string Name, int Type)> Kinds { get; } = [("Use", 2), ("Gear", 5), ("Cards", 4),
        ("Materials", 9), ("Totems", 7)];

    /// <summary>Moves with every change of what one sees.</summary>
    public int Version { get; private set; }

    public int Kind { get; private set; } = Kinds[0].Type;

    /// <summary>Whose sellers are listed; 0 while one looks at the goods of a kind.</summary>
    public int Item { get; private set; }

    public int Page { get; private set; } = 1;
    public int Pages { get; private set; } = 1;
    public bool OnlyForSale { get; private set; }

    /// <summary>Only goods whose names hold this are listed.</summary>
    public string Search { get; private set; } = "";

    /// <summary>The goods of this page.</summary>
    public Listed<int> Items { get; private set; } = new();

    /// <summary>The offers of this page, the cheapest first.</summary>
    public Listed<CCommodityInfo> Listings { get; private set; } = new();

    public string PageText => string.Create(CultureInfo.InvariantCulture, $"{Page}/{Pages}");

    public int Count(int item) => _stock.GetValueOrDefault(item)?.InventoryQuantity ?? 0;

    public long LowestPrice(int item) => (long)(_stock.GetValueOrDefault(item)?.MinPrice ?? 0);

    /// <param name="unknown">The word for what has no name.</param>
    public string CurrencyName(int currency, string unknown = Zeze) =>
        currency == SharedRules.TradeZeze ? Zeze : game.Rules.NameOf(currency, unknown);

    /// <summary>What one pays for one of an item's kind.</summary>
    public int CurrencyOf(int item)
    {
        game.Rules.Tradable(item, out _, out int currency);
        return currency;
    }

    public static int ItemOf(CCommodityInfo listing) => listing.ItemId.AsInt() ?? 0;

    /// <summary>Everything of a kind that may be traded and whose name holds a text.</summary>
    public IEnumerable<ItemRow> Goods(int type, string search) =>
        game.Rules.TradableItems.Select(item => game.Rules.Item(item)).OfType<ItemRow>()
            .Where(row => row.Type == type && row.Name.Contains(search, StringComparison.OrdinalIgnoreCase))
            .OrderBy(row => row.Sort).ThenBy(row => row.Id);

    public void ShowKind(int type)
    {
        (Kind, Search) = (type, "");
        BackToItems();
    }

    public void BackToItems() => OpenItem(0);

    public void OpenItem(int item)
    {
        // Nothing of the old kind may stay under the new name.
        (Item, Page, Pages, Items, Listings, Version) = (item, 1, 1, new(), new(), Version + 1);
        Load();
    }

    /// <summary>Whoever looks next begins without a filter.</summary>
    public void Forget() => OnlyForSale = false;

    public void ShowOnlyForSale(bool only)
    {
        (OnlyForSale, Page) = (only, 1);
        Load();
    }

    public void Turn(int step)
    {
        if (Page + step < 1)
            game.Toast(FirstPage);
        else if (Page + step > Pages)
            game.Toast(LastPage);
        else
            GoTo(Page + step);
    }

    public void AskPage() => game.AskNumber(PageText, 1, Pages, Page, page => GoTo((int)page));

    public void AskSearch() => game.AskText(ItemName, ItemName, LongestSearch, name =>
    {
        Search = name;
        BackToItems();
    }, Search);

    /// <summary>Asks anew, unless an answer is on its way.</summary>
    public void Refresh()
    {
        if (!_loader.Asks)
            Load();
    }

    public void Load()
    {
        if (Item == 0)
            LoadItems();
        else
            LoadListings();
    }

    /// <inheritdoc cref="CurrencyName"/>
    public void Buy(CCommodityInfo listing, string unknown = Zeze)
    {
        long price = (long)listing.ItemPrice;
        string name = game.Rules.NameOf(Item), cost = $"{Wording.Number(price)} {CurrencyName(listing.CurrencyType, unknown)}";
        game.Rules.Tradable(Item, out int type, out _);
        if (type == SinglePieces || listing.Quantity < 2)
        {
            game.Confirm($"Buy {name} for {cost}? It arrives by mail.", () => Order(listing, 1, type == SinglePieces));
            return;
        }
        // The whole price must fit into one order.
        long most = Math.Min(listing.Quantity, int.MaxValue / Math.Max(1, price));
        game.AskNumber($"Buy how many {name}? ({cost} each)", 1, Math.Max(1, most), 1,
            count => Order(listing, (int)count, false));
    }

    /// <summary>A refusal means most times that somebody was quicker: the page is old either way.</summary>
    private void Order(CCommodityInfo listing, int count, bool single) =>
        _errand.Run((listing.SpuId, listing.SkuId), async () =>
        {
            await game.DoAsync(() => game.Client.TradeBuyAsync(listing, count, single), Bought);
            Load();
        });

    private void GoTo(int page)
    {
        Page = page;
        Load();
    }

    private void LoadItems()
    {
        int[] all = [.. Goods(Kind, Search).Select(row => row.Id)];
        // Which of them are for sale is known only when all were asked for.
        int[] asked = OnlyForSale ? all : Cut(all);
        if (asked.Length == 0)
        {
            _loader.Forget();
            ShowItems(all);
            return;
        }
        _loader.Load(game.Client.TradeStockAsync(asked), reply =>
        {
            _stock.Clear();
            foreach (ItemInventoryInfo info in reply.Data?.ItemInventoryInfos ?? [])
            {
                if (info.ItemId.AsInt() is { } item)
                    _stock[item] = info;
            }
            ShowItems(OnlyForSale ? [.. all.Where(item => Count(item) > 0)] : all);
        });
    }

    private void ShowItems(int[] all)
    {
        Items = [.. Cut(all)];
        Version++;
    }

    /// <summary>The goods of the page, which is never beyond the last one.</summary>
    private int[] Cut(int[] all)
    {
        Pages = Math.Max(1, (all.Length + ItemsPerPage - 1) / ItemsPerPage);
        Page = Math.Min(Page, Pages);
        return [.. all.Skip((Page - 1) * ItemsPerPage).Take(ItemsPerPage)];
    }

    private void LoadListings() => _loader.Load(game.Client.TradeListingsAsync(Item, Page), reply =>
    {
        Listings = [.. reply.Data?.DataList ?? []];
        Pages = Math.Max(1, (Math.Max(reply.Data?.TotalCount ?? 0, Listings.Count) + ListingsPerPage - 1) / ListingsPerPage);
        Version++;
        // The last offer of the last page was sold: the one before it is the last one now.
        if (Page > Pages)
            GoTo(Pages);
    });
}
