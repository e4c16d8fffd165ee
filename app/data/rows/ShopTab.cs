namespace OrrinKRAE.Mobile;

/// <summary>One tab of a shop: the class of goods it shows and the item that pays for them.</summary>
public sealed record ShopTab(int ClassId, string Name, int Currency);
