/*
 * Checks and starts the casting of skills, and lets a player end a good effect on himself. Cast
 * goes through its refusals first, then takes spirit, sets the cooldown and shows the cast at
 * once, and leaves the landing to a delayed call. A plain attack may turn into a learned skill on
 * the way, chosen by the player's habit. Whatever depends on the skill, such as cost, range and
 * cooldown, is therefore worked out after that choice.
 */
using Proxa;

namespace OrrinKRAE.Server;

/// <summary>Casting skills, and ending one's own lasting effects.</summary>
public static class FightRequests
{
    /// <summary>
    /// Added to a skill's range, in the units of DistanceTo.
    /// </summary>
    private const float Lenience = 3;

    public static void Offer(RequestTable table)
    {
        table.Ask<CastSkillReq>(MessageId.CastSkill, (player, request) =>
        {
            player.Habit.Wish();
            return Cast(player, request);
        });
        table.Ask<ClientRemoveBuffReq>(MessageId.RemoveBuff, (player, request) =>
        {
            // A quest's clock is an effect too, and can't be ended this way even if it is a good
            // one.
            if (!player.Buffs.Exists(buff => buff.Id == request.BuffGuid && buff.Rule.Good)
                || player.Scene.World.Rules.Quests.Exists(quest => quest.Clock == request.BuffGuid))
                return Refusal.Gone;
            Fights.RemoveBuffs(player, buff => buff.Id == request.BuffGuid);
            return 0;
        });
    }

    public static int Cast(Player player, CastSkillReq request)
    {
        World world = player.Scene.World;
        // Below PlainAttack the last digit is dropped: 1203 belongs to group 120. The level comes
        // from the character, not from the request.
        int group = request.SkillId >= SharedRules.PlainAttack ? request.SkillId : request.SkillId / 10;
        if (player.Dead)
            return Refusal.WhenDead;
        if (world.Rules.Skill(group) is not { Passive: false } skill)
            return Refusal.UnknownSkill;
        // Level 0 means that he can't cast it: a skill not learned, or a plain attack that is
        // neither the common one nor his own.
        int level = !skill.IsPlain ? player.Character.Skills.GetValueOrDefault(group)
            : group == SharedRules.PlainAttack || group == player.PlainAttack ? 1 : 0;
        if (level == 0)
            return Refusal.UnknownSkill;
        // One arm does both plain attacks.
        int waits = skill.IsPlain ? SharedRules.PlainAttack : group;
        // A cast may come up to 150 ms early. The new cooldown is counted from the old one's end,
        // so nothing is gained by it.
        if (World.Now < player.Character.Cooldowns.GetValueOrDefault(waits) - 150)
            return Refusal.NotYet;
        Unit? target = player.Scene.Units.GetValueOrDefault(request.TargetId);
        // Skill, level and cooldown group change together, or the cost and rest of one skill would
        // be taken for another.
        if (!skill.IsPlain)
            player.Habit.Break();
        else if (target is Creature { Dead: false } foe && player.Habit.Choose(foe) is { } known)
            (skill, level, waits) = (known, player.Character.Skills[known.Group], known.Group);
        int cost = skill.SpAt(level);
        if (player.Sp < cost)
            return Refusal.NoSpirit;
        // One coordinate that is infinite or not a number makes the sum so too, and then the
        // player's own place is used.
        Vec3 at = skill.Aim != 0 && request.TargetPos is { } point && float.IsFinite(point.X + point.Y + point.Z)
            ? point : player.At;
        if (skill.Aim == 1)
        {
            // On a slow line one may aim at somebody who has just fallen, and means the next one: of its kind, or who is at him.
            if (request.TargetId != 0 && target is not Creature { Dead: false })
            {
                // A target that has left the scene has no template to compare, so 0 stands in for
                // its kind.
                int kind = target?.Template ?? 0;
                target = player.Scene.Units.Values.OfType<Creature>()
                    .Where(next => !next.Dead && (next.Target == player || next.Template == kind)
                        && player.DistanceTo(next) <= skill.Range / 100f + Lenience)
                    .MinBy(player.DistanceTo);
            }
            if (target is not Creature { Dead: false })
                return request.TargetId == 0 ? Refusal.NoTarget : Refusal.Gone;
            at = target.At;
        }
        // Range is in hundredths: 400 reaches 4, and 7 with the lenience. Aim 0 has no distance to
        // keep.
        if (skill.Aim != 0 && player.DistanceTo(at.X, at.Z) > skill.Range / 100f + Lenience)
            return Refusal.TooFar;

        player.Sp -= cost;
        player.Face = float.IsFinite(request.Face) ? request.Face % 360 : player.Face;
        // With haste 25 a cooldown of 1000 becomes 1000 * 100 / 125 = 800.
        long rest = skill.Cooldown * 100 / (100 + player.Attribute(Attributes.Haste));
        // If the old cooldown ends at 10000 and he casts at 9900, a rest of 800 lasts until 10800,
        // not 10700.
        player.Character.Cooldowns[waits] = Math.Max(World.Now, player.Character.Cooldowns.GetValueOrDefault(waits)) + rest;
        Fights.ShowCast(player, skill.Row(level), target, at, skill.Chant, skill.Cast);
        if (cost > 0)
            player.Scene.TellFigures(player, Attributes.Sp);
        if (!skill.IsPlain)
            player.TellWaits();
        // Things that fly land later.
        float flight = skill.Range > 400 && skill.Aim == 1 ? player.DistanceTo(at.X, at.Z) / 14 : 0.15f;
        Scene scene = player.Scene;
        // Flight is in seconds, at 14 units each: a far skill on a target 28 away lands 2000 + 120
        // ms after its chant. The others take 150 + 120 ms.
        world.After(skill.Chant + (int)(flight * 1000) + 120, () =>
        {
            // Nothing follows him to another place.
            if (player.IsIn(scene))
                Fights.Land(player, skill, level, target, at);
        });
        return 0;
    }
}
