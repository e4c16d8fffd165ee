using System.Text.Json.Serialization;
using Proxa;

namespace OrrinKRAE.Server;

/// <summary>A lasting effect on a unit, which has one of each kind.</summary>
public sealed class Buff
{
    /// <summary>All that is written down of its rule.</summary>
    public int Id { get => Rule.Id; init => Rule = new BuffRule(value, 0, 0, false); }

    [JsonIgnore]
    public BuffRule Rule { get; set; } = null!;
    public long Source { get; init; }
    public int Count { get; set; } = 1;
    public int Seconds { get; set; }

    /// <summary>By the world's clock.</summary>
    [JsonConverter(typeof(TimeLeft))]
    public long Until { get; set; }

    public BuffInfo Describe() => new()
    {
        BuffGuid = Id,
        ConfigId = Id,
        PileCount = Count,
        Duration = Seconds * 1000,
        ExpireTime = World.Time + Until - World.Now,
        IsTotalTime = true,
        SourceId = Source,
    };
}
