namespace OrrinKRAE.Mobile;

/// <summary>One ware of a shop.</summary>
public sealed record Goods(int Commodity, int Item, int PriceItem, int Price, int PerBuy, int Limit, int LimitPeriod);
