/*
 * Gives a world players without a connection: Send on their link drops whatever it gets, and Bring
 * builds the player by hand, then settles him in the world and lists him in the scene.
 */
namespace OrrinKRAE.Server.Tests;

/// <summary>Somebody at whose other end nobody plays.</summary>
public sealed class Deaf(World world) : GateLink(null!, world)
{
    public override void Send(ushort index, byte[] body)
    {
    }
}

public static class Deafness
{
    /// <summary>Puts such a player into the world.</summary>
    public static Player Bring(this World world, Scene scene, float x, float z)
    {
        var link = new Deaf(world);
        long id = world.Store.NextId();
        // The record gets nothing but the id, which player and character share.
        link.Player = new Player
        {
            Id = id, Character = new Character { Id = id }, Link = link, Scene = scene, X = x, Z = z,
            Y = scene.HeightAt(x, z),
        };
        world.Settle(link.Player);
        scene.Players.Add(link.Player);
        return link.Player;
    }
}
