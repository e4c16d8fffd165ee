/*
 * Sends the two requests a player can make of a young tree and finds the tree to send them about.
 * Water and Hang differ only in message and request body; both go through Ask, which takes the
 * caller's NpcId or, when that is 0, whatever Nearest finds.
 */
using Google.Protobuf;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>Young trees in the world: watering them, hanging up one's sign, and who cares for them.</summary>
public static class AdventureTree
{
    private const int FirstSapling = 200032, LastSapling = 200041;
    private const float NearRange = 12;

    public static bool Water(UiContext game, MinigameCaller caller) =>
        Ask(game, caller, MessageId.WaterSapling, sapling => new WateringSaplingReq { SaplingId = sapling });

    public static bool Hang(UiContext game, MinigameCaller caller) =>
        Ask(game, caller, MessageId.SelectSapling, sapling => new SelectSaplingReq { SaplingId = sapling });

    /// <summary>The nearest one; 0 when there is none around.</summary>
    public static int Nearest(UiContext game)
    {
        // Starts at the range itself and compares strictly, so a tree at exactly 12 is not found.
        // Height is left out of the distance.
        float best = NearRange;
        long nearest = 0;
        foreach (WorldEntity entity in game.World.Entities.Values)
        {
            if (entity.TemplateId is < FirstSapling or > LastSapling)
                continue;
            float distance = MathF.Sqrt(MathF.Pow(entity.X - game.Player.Position.X, 2)
                + MathF.Pow(entity.Z - game.Player.Position.Z, 2));
            if (distance < best)
                (best, nearest) = (distance, entity.TemplateId);
        }
        return (int)nearest;
    }

    private static bool Ask(UiContext game, MinigameCaller caller, uint message, Func<int, IMessage> request)
    {
        int sapling = caller.NpcId != 0 ? (int)caller.NpcId : Nearest(game);
        if (sapling != 0)
            game.Do(game.Client.RequestAsync(message, request(sapling)));
        // True also when no tree was found and nothing was sent.
        return true;
    }
}
