namespace OrrinKRAE.Server;

/// <summary>Who cares for a young tree, beside the harbour's own groups.</summary>
public sealed class Sapling : IRecord
{
    public const string Kind = "sapling/";

    public int Id { get; init; }

    /// <summary>By the number of the character.</summary>
    public Dictionary<long, Carer> Carers { get; init; } = [];

    string IRecord.Key => Kind + Id;
}
