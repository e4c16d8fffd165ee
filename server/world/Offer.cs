namespace OrrinKRAE.Server;

/// <summary>Something that waits on the exchange for somebody to buy it.</summary>
public sealed class Offer : IRecord
{
    public const string Kind = "offer/";

    public long Id { get; init; }

    /// <summary>Whose it is; 0 for the harbour's own merchants.</summary>
    public long Seller { get; init; }
    public int Item { get; init; }
    public int Count { get; set; }

    /// <summary>For one of them.</summary>
    public int Price { get; init; }

    /// <summary>Seconds since 1970: since when it is for sale, and until when.</summary>
    public long From { get; set; }
    public long Until { get; set; }

    string IRecord.Key => Kind + Id;
}
