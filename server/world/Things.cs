namespace OrrinKRAE.Server;

/// <summary>Things that one finds: plants to pick, and what is only looked at.</summary>
public static class Things
{
    private const int PickMs = 900, GrowMs = 9000;
    private const float Reach = 6;

    /// <summary>The nearest thing of a kind, when it is within reach.</summary>
    public static Person? Beside(Player player, long kind) => player.Scene.Units.Values.OfType<Person>()
        .Where(thing => thing.Template == kind && thing.Present && thing.DistanceTo(player) <= Reach)
        .MinBy(thing => thing.DistanceTo(player));

    /// <summary>Gives 0, or why not.</summary>
    public static int Pick(Player player, Person thing)
    {
        if (World.Now < thing.GrownAt || World.Now < player.BusyUntil)
            return Refusal.NotYet;
        if (!player.Bag.Fits(new Gift(thing.Rule.Gives, 1)))
            return Refusal.BagFull;
        thing.GrownAt = World.Now + GrowMs;
        player.BusyUntil = World.Now + PickMs;
        World world = player.Scene.World;
        world.After(PickMs, () =>
        {
            if (player.Dead || !player.IsIn(thing.Scene))
            {
                // Somebody else may have it at once.
                thing.GrownAt = 0;
                return;
            }
            player.ShowEffect(SharedRules.PickedEffect);
            player.Give([new(thing.Rule.Gives, 1)], thing);
            thing.Present = false;
            world.After(GrowMs - PickMs, () => thing.Present = true);
        });
        return 0;
    }
}
