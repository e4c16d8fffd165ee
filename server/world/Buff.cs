using Proxa;

namespace OrrinKRAE.Server;

/// <summary>A lasting effect on a unit.</summary>
public sealed class Buff
{
    public required long Guid { get; init; }
    public required BuffRule Rule { get; init; }
    public long Source { get; init; }
    public int Count { get; set; } = 1;
    public int Seconds { get; set; }

    /// <summary>By the world's clock.</summary>
    public long Until { get; set; }

    public BuffInfo Describe() => new()
    {
        BuffGuid = Guid,
        ConfigId = Rule.Id,
        PileCount = Count,
        Duration = Seconds * 1000,
        ExpireTime = World.Time + Until - World.Now,
        SourceId = Source,
    };
}
