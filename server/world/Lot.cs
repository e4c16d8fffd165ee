using Proxa;

namespace OrrinKRAE.Server;

/// <summary>Something that comes under the hammer.</summary>
public sealed class Lot : IRecord
{
    public const string Kind = "lot/";

    public long Id { get; init; }

    /// <summary>Who may bid: members of guilds, or the whole world.</summary>
    public AuctionType Type { get; init; }
    public int Item { get; init; }
    public int Start { get; init; }
    public long Ends { get; set; }

    /// <summary>The highest bid, which has left the bidder's purse, and whose it is; 0 for nobody's.</summary>
    public long Price { get; set; }
    public long Leader { get; set; }

    /// <summary>Everybody who has bid.</summary>
    public HashSet<long> Bidders { get; init; } = [];

    string IRecord.Key => Kind + Id;
}
