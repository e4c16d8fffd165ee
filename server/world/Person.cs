using Proxa;

namespace OrrinKRAE.Server;

/// <summary>Somebody who stands there, a portal, or a thing to pick.</summary>
public sealed class Person : Unit
{
    public required StandRule Rule { get; init; }
    public PortalRule? Portal { get; init; }
    public override int Kind => WorldEntity.Npc;
    public override int Template => Rule.Npc;

    /// <summary>Picked and not grown again before this time.</summary>
    public long GrownAt { get; set; }

    public override long Attribute(int id) => 0;

    public override EntityBase Describe()
    {
        EntityBase seen = base.Describe();
        if (Rule.Gives > 0)
            seen.CollectionInfo = new CollectionInfo { PointConfigId = Rule.Npc };
        return seen;
    }
}
