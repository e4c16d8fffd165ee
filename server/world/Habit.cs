using Proxa;

namespace OrrinKRAE.Server;

/// <summary>
/// Whoever only strikes for a while leaves the choice to his arm: now and then it does something that it has learned, strong and
/// seldom things first, so that everything has its turn. What heals him comes before that when he is weak, then what makes him
/// strong. With skills of his own choice he is much quicker.
/// Whoever is bitten while he stands there and does nothing strikes back, and no more than that.
/// </summary>
public sealed class Habit(Player player)
{
    private const int Settles = 3000, Forgets = 5000, Every = 2500, Weak = 40, Well = 70, MostRoused = 2, Dreams = 4000,
        Wakes = 300;

    private long _since;
    private long _last;
    private long _next;
    private long _wished;

    /// <summary>He chooses himself.</summary>
    public void Break() => _since = World.Now;

    /// <summary>He strikes, or does something better.</summary>
    public void Wish() => _wished = World.Now;

    /// <summary>Somebody has bitten him.</summary>
    public void Feel(Unit biter)
    {
        if (World.Now - Math.Max(_wished, player.LastWalk) < Dreams || player.Scene.IsAtStand(player))
            return;
        Scene scene = player.Scene;
        var strike = new CastSkillReq
        {
            SkillId = player.PlainAttack, TargetId = biter.Id, Face = Creature.Angle(biter.X - player.X, biter.Z - player.Z),
        };
        scene.World.After(Wakes, () =>
        {
            if (!player.IsIn(scene))
                return;
            Break();
            FightRequests.Cast(player, strike);
        });
    }

    /// <summary>What he does instead of a plain strike, if anything.</summary>
    public SkillRule? Choose(Creature foe)
    {
        if (World.Now - _last > Forgets)
            _since = World.Now;
        _last = World.Now;
        if (World.Now - _since < Settles || World.Now < _next)
            return null;
        SkillRule? next = player.Character.Wheel.Values.Select(player.Scene.World.Rules.Skill).OfType<SkillRule>()
            .Where(skill => skill is { Passive: false, IsPlain: false } && IsReady(skill)
                && (skill.Power > 0 ? Meets(skill, foe) : Helps(skill)))
            .OrderBy(skill => skill.Power > 0).ThenByDescending(skill => skill.Heal)
            .ThenByDescending(skill => Force(skill) * skill.Cooldown).FirstOrDefault();
        if (next is not null)
            _next = World.Now + Every;
        return next;
    }

    private float Force(SkillRule skill) => player.Attribute(skill.Magic ? Attributes.Magic : Attributes.Attack)
        * SkillRule.At(player.Character.Skills.GetValueOrDefault(skill.Group), skill.Power);

    /// <summary>It does him good, and he needs it.</summary>
    private bool Helps(SkillRule skill) => skill.Aim == 0
        && (skill.Heal > 0 ? player.Hp * 100 < player.Attribute(Attributes.MaxHp) * Weak
            : skill.Buff != 0 && player.Buffs.All(buff => buff.Id != skill.Buff));

    /// <summary>
    /// It reaches the creature, and annoys nobody who has left him in peace, but for a few more of the same while he feels well.
    /// </summary>
    private bool Meets(SkillRule skill, Creature foe)
    {
        if (player.DistanceTo(foe) > (skill.Aim == 0 ? skill.Radius : skill.Range) / 100f)
            return false;
        if (skill.Radius == 0)
            return true;
        Unit middle = skill.Aim == 0 ? player : foe;
        Creature[] roused = [.. Fights.Around(player.Scene, skill, middle.X, middle.Z)
            .Where(other => other != foe && other.Target != player)];
        return roused.Length == 0 || (roused.Length <= MostRoused
            && Array.TrueForAll(roused, other => other.Template == foe.Template)
            && player.Hp * 100 >= player.Attribute(Attributes.MaxHp) * Well);
    }

    /// <summary>Some spirit is left for what he chooses himself, and so that he needn't drink.</summary>
    private bool IsReady(SkillRule skill) => player.Character.Skills.GetValueOrDefault(skill.Group) is > 0 and var level
        && player.Sp - skill.SpAt(level) >= player.Attribute(Attributes.MaxSp) / 4
        && World.Now >= player.Character.Cooldowns.GetValueOrDefault(skill.Group);
}
