/*
 * Plays a toy from its rule, and takes in the scene around the player. Play lets Launch go first,
 * so a refusal for want of water comes before any creature is called or anybody is told. Launch
 * leaves a unit in the scene and hands its removal to World.After, so Play returns long before the
 * thing sinks.
 */
namespace OrrinKRAE.Server;

/// <summary>What one plays with: all who stand near hear of it.</summary>
public static class Toys
{
    private const float Earshot = 20, Call = 40, Throw = 6, Broadside = 125;
    private const int SinksAfter = 45_000;

    /// <summary>Gives 0, or why not.</summary>
    public static int Play(Player player, ToyRule toy)
    {
        if (toy.Floats != 0 && !Launch(player, toy.Floats))
            return Refusal.NeedsWater;
        Creature[] called = [.. player.Scene.Units.Values.OfType<Creature>().Where(creature => creature.Template == toy.Calls
            && creature is { Dead: false, Target: null } && creature.DistanceTo(player) < Call)];
        foreach (Creature creature in called)
            creature.Come(player);
        // Unheard is told only when the toy calls something and nobody came. A toy with Calls 0
        // also finds called empty, yet gets a random line from Told, which must hold at least one.
        string told = (toy.Calls != 0 && called.Length == 0 ? toy.Unheard : toy.Told[World.Luck.Next(toy.Told.Length)])
            .Replace("PlayerName", player.Name, StringComparison.Ordinal);
        ChatRequests.Tell(player, told);
        foreach (Player near in player.Scene.Players.Where(near => near != player && near.DistanceTo(player) < Earshot))
            ChatRequests.TellNews(near, told);
        if (toy.Effect != 0)
            player.ShowEffect(toy.Effect);
        return 0;
    }

    /// <summary>Puts something on the water before him, if there is any. After a while it sinks.</summary>
    private static bool Launch(Player player, int thing)
    {
        Scene scene = player.Scene;
        float WayTo(float[] at) => player.DistanceTo(at[0], at[2]);
        // Exact comparison works here, because a launched thing takes X and Z unchanged from the
        // same array.
        bool IsTaken(float[] at) => scene.Units.Values.Any(unit => (unit.X, unit.Z) == (at[0], at[2]));
        // False sorts before true, so a free spot 5 away wins over a taken one 2 away. When all
        // within reach are taken, the nearest is used again. With none in reach FirstOrDefault
        // gives null, which fails the pattern.
        if (scene.Rule.Water.Where(at => WayTo(at) <= Throw).OrderBy(IsTaken).ThenBy(WayTo).FirstOrDefault()
            is not [var x, var y, var z])
            return false;
        var afloat = new Person
        {
            Id = scene.World.NextUnit(), Scene = scene, Rule = new StandRule(thing, x, z, Broadside, 0),
            X = x, Y = y, Z = z, Face = Broadside,
        };
        scene.Add(afloat);
        scene.World.After(SinksAfter, () =>
        {
            afloat.Present = false;
            scene.Units.Remove(afloat.Id);
        });
        return true;
    }
}
