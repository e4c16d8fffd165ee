using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>What the player does with his own hand, on whichever screen.</summary>
public sealed class PlayerActions(UiContext game)
{
    private const float Reach = 20, ClosestTalk = 1.5f, FarthestTalk = 4.5f;
    private const double ManualSeconds = 1.5;

    private readonly Errand _ride = new(game, Errand.Short);
    private double _lastCast = double.NegativeInfinity;

    /// <summary>The player has just cast something himself, and wants to know why it failed.</summary>
    public bool JustCast => game.Clock.Game - _lastCast <= ManualSeconds;

    /// <summary>Chooses somebody: creatures are fought, and people talk once one has walked up to them.</summary>
    public void Approach(long uid)
    {
        if (game.World.Entities.TryGetValue(uid, out WorldEntity? entity) && entity.Kind == WorldEntity.Npc)
            game.Player.TalkReach = Math.Clamp(game.Rules.InteractDistance(entity.TemplateId), ClosestTalk, FarthestTalk);
        // Somebody who was talked to can be talked to again.
        if (game.Player.HasReached(uid))
            game.Player.ClearTarget();
        game.Player.Select(uid);
    }

    /// <summary>Up on the mount of a slot, or down again.</summary>
    public void Ride(KraeRiderType slot, bool up) => _ride.Do(this, () => game.Client.RideAsync(slot, up));

    public void AttackNearest()
    {
        if (game.Player.NearestMonster(Reach) is not 0 and var monster)
            game.Player.Select(monster);
        else
            game.Toast("No monster nearby.");
    }

    public void Cast(SkillRow skill)
    {
        _lastCast = game.Clock.Game;
        game.Player.UseSkill(skill, Reach);
    }
}
