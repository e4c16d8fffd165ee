/*
 * Works out what skills and blows do to units, and tells the scene about it. Land sorts a player's
 * skill into healing, an effect on himself, a blow at one creature or blows in a circle, while
 * creatures come straight to Hit. Hit takes the health, passes on the effect, and hands a creature
 * that dies by a player to Kill, which shares out the rewards. Nothing is kept here: the state
 * lives in the units, their scene and world.
 */
using Proxa;

namespace OrrinKRAE.Server;

/// <summary>Casts, harm, help, and lasting effects.</summary>
public static class Fights
{
    private const int BreathPercent = 25, SeekersLuck = 4;

    /// <summary>
    /// Only shows the cast and harms nobody. The blow has to be timed apart, as a creature does: it
    /// shows 500 ms and strikes after 300.
    /// </summary>
    public static void ShowCast(Unit caster, int skillRow, Unit? target, Vec3 at, int chant, int cast)
    {
        // He goes on looking there when it is over.
        caster.Scene.Tell(caster, MessageId.FaceToAll, new EntityFaceToAll { EntityID = (ulong)caster.Id, Face = caster.Face },
            himself: false);
        caster.Scene.Tell(caster, MessageId.SkillCast, new UseInSkillInfo
        {
            SrcID = caster.Id,
            SkillID = skillRow,
            TargetId = target?.Id ?? 0,
            TargetPos = at,
            Face = caster.Face,
            ChantMs = chant,
            SkillMs = cast,
            PlayAct = true,
        });
    }

    /// <summary>What a skill does when its time has come.</summary>
    public static void Land(Player caster, SkillRule skill, int level, Unit? target, Vec3 at)
    {
        if (caster.Dead)
            return;
        if (skill.Heal > 0)
            Heal(caster, caster,
                (long)(SkillRule.At(level, skill.Heal) * (1 + (caster.Level - 1) * caster.Scene.World.Rules.HealPerLevel / 100f)),
                skill);
        // An effect falls on the caster only when the skill has no power; otherwise Hit passes it
        // to whoever is struck.
        if (skill.Buff > 0 && skill.Power == 0)
            AddBuff(caster, skill.Buff, caster.Id, level);
        if (skill.Power == 0)
            return;
        if (skill.Radius == 0)
        {
            // The number of hits only goes into the message: harm is worked out once and not
            // divided by it.
            if (target is Creature { Dead: false })
                Hit(caster, target, skill, level, skill.Hits);
            return;
        }
        var (x, z) = skill.Aim == 0 ? (caster.X, caster.Z) : (at.X, at.Z);
        foreach (Creature near in Around(caster.Scene, skill, x, z).ToArray())
            Hit(caster, near, skill, level, 1);
    }

    /// <summary>Whom a skill meets that works in a circle.</summary>
    public static IEnumerable<Creature> Around(Scene scene, SkillRule skill, float x, float z) =>
        scene.Units.Values.OfType<Creature>().Where(unit => !unit.Dead && unit.DistanceTo(x, z) <= skill.Radius / 100f);

    public static void Hit(Unit source, Unit target, SkillRule skill, int level, int split)
    {
        if (target.Dead)
            return;
        // Whoever has long outgrown somebody hits him.
        int nimbler = (int)(target.Attribute(Attributes.Dodge) - source.Attribute(Attributes.Accuracy));
        // The chance to miss, in percent, is 5 plus half of what dodge has over accuracy: 30 more
        // gives 20, and from 70 on it stays at 40. Below accuracy each point counts in full, so 5
        // less already means no miss.
        bool miss = World.Luck.Next(100) < Math.Clamp(5 + (nimbler < 0 ? nimbler : nimbler / 2), 0, 40);
        bool strong = !miss && World.Luck.Next(10000) < source.Attribute(Attributes.Critical);
        // A plain blow is struck with whatever one is better at.
        bool magic = skill.Magic || (skill.Group == SharedRules.PlainAttack
            && source.Attribute(Attributes.Magic) > source.Attribute(Attributes.Attack));
        float power = source.Attribute(magic ? Attributes.Magic : Attributes.Attack),
            guard = target.Attribute(magic ? Attributes.Resistance : Attributes.Defence);
        // With a power of 100, a skill at 100 percent and a guard of 20 this is 100 * 60 / 120 =
        // 50, then between 45 and 55 by luck, and 1.7 times that when critical. Whatever hits does
        // at least 1.
        long harm = miss ? 0 : Math.Max(1,
            (long)(power * SkillRule.At(level, skill.Power) / 100 * 60 / (60 + guard * 3)
                * (0.9f + World.Luck.NextSingle() * 0.2f) * (strong ? 1.7f : 1)));
        target.Hp = Math.Max(0, target.Hp - harm);
        bool dies = target.Hp == 0;

        source.Scene.Tell(target, MessageId.SkillHit, new SkillHitInfo
        {
            SrcID = source.Id,
            SkillId = skill.Row(level),
            ShowPoint = skill.Hit,
            Split = split,
            ComboIndex = 1,
            Dsts = { new DamageInfo { DstID = target.Id, Damage = harm,
                HitResult = miss ? DamageHitResult.Miss : strong ? DamageHitResult.Critical : DamageHitResult.Normal,
                IsDead = dies } },
        });
        target.Scene.TellFigures(target, Attributes.Hp);
        if (skill.Buff > 0 && !dies && !miss)
            AddBuff(target, skill.Buff, source.Id, level);

        if (target is Creature creature && source is Player player)
        {
            player.LastBlow = World.Now;
            // This must come before Kill, which reads the harm to find who helped. A miss counts
            // with 0, and the last blow counts in full, even beyond the health that was left.
            creature.Anger(player, harm);
            if (dies)
                Kill(creature);
            else
                player.Scene.World.FightOn(player);
        }
        else if (target is Player victim)
        {
            victim.LastHurt = World.Now;
            if (dies)
            {
                victim.Die();
                return;
            }
            victim.Party?.TellFigures(victim);
            victim.Habit.Feel(source);
            victim.Scene.World.FightOn(victim);
        }
    }

    public static void Heal(Unit source, Unit target, long amount, SkillRule? skill = null)
    {
        // Only what is missing is healed and shown: 25 at 90 of 100 becomes 10.
        amount = Math.Min(amount, target.Attribute(Attributes.MaxHp) - target.Hp);
        target.Hp += amount;
        target.Scene.Tell(target, MessageId.SkillHit, new SkillHitInfo
        {
            SrcID = source.Id,
            SkillId = skill?.Row(1) ?? 0,
            Split = 1,
            Dsts = { new DamageInfo { DstID = target.Id, Damage = amount, DamageType = DamageType.Heal } },
        });
        target.Scene.TellFigures(target, Attributes.Hp);
        if (target is Player player)
            player.Party?.TellFigures(player);
    }

    /// <param name="level">How well somebody knows the skill that it comes from: it lasts the longer.</param>
    public static void AddBuff(Unit target, int id, long source, int level = 1)
    {
        World world = target.Scene.World;
        if (world.Rules.Buffs.Find(buff => buff.Id == id) is not { } rule)
            return;
        Buff? buff = target.Buffs.Find(buff => buff.Id == id);
        if (buff is null)
            target.Buffs.Add(buff = new Buff { Rule = rule, Source = source });
        else
            buff.Count = Math.Min(rule.Most, buff.Count + 1);
        int seconds = (int)SkillRule.At(level, rule.Seconds);
        long until = World.Now + seconds * 1000L;
        // A weaker cast never shortens what is there: 20 new seconds leave 30 remaining ones
        // alone, though the count may still rise. A new effect starts with an end of 0, so it
        // takes the time given.
        if (until > buff.Until)
            (buff.Seconds, buff.Until) = (seconds, until);
        target.Scene.Tell(target, MessageId.BuffUpdate, new BuffUpdateNotify { UnitId = target.Id, Buffs = { buff.Describe() } });
        Changed(target, rule);
    }

    public static void RemoveBuffs(Unit target, Predicate<Buff> which)
    {
        // They are gathered first, because the message and the figures need them after they are
        // gone. The test runs twice and must answer the same both times.
        List<Buff> gone = target.Buffs.FindAll(which);
        if (gone.Count == 0)
            return;
        target.Buffs.RemoveAll(which);
        target.Scene.Tell(target, MessageId.BuffRemoved,
            new BuffRemoveNotify { UnitId = target.Id, BuffGuids = { gone.Select(buff => (long)buff.Id) } });
        foreach (Buff buff in gone)
            Changed(target, buff.Rule);
    }

    private static void Changed(Unit target, BuffRule rule)
    {
        foreach (Change change in rule.Change)
            target.Scene.TellFigures(target, change.Attribute);
    }

    /// <summary>
    /// Parties and loners who won together share what it teaches; nobody loses by his own company. Things fall to the one
    /// who did most.
    /// </summary>
    private static void Kill(Creature creature)
    {
        // Party members count as helpers even if they never struck, but only in the same scene and
        // within 40 of the body.
        Player[] helpers = [.. creature.Harm.Keys.SelectMany(player => player.Party?.Members ?? [player]).Distinct()
            .Where(player => player.IsIn(creature.Scene) && player.DistanceTo(creature) < 40)];
        // Only somebody who struck it himself and is still near can be first; if there is none, no
        // money or things fall.
        Player? first = creature.Harm.Where(pair => helpers.Contains(pair.Key)).OrderByDescending(pair => pair.Value)
            .Select(pair => pair.Key).FirstOrDefault();
        creature.Die();
        int sides = helpers.Select(player => player.Party ?? (object)player).Distinct().Count();
        // One side gets everything, two get 0.8 each and four get 0.7, never less than 0.6. A
        // party is one side, and each member gets the whole share, not a part of it. Without
        // helpers the loop below does not run.
        float share = 0.6f + 0.4f / sides;
        foreach (Player player in helpers)
        {
            float gain = share * (player.Party?.Gain ?? 1);
            List<Gift> gifts = [new(SharedRules.Experience, (int)(creature.Rule.Experience * gain)),
                new(SharedRules.JobExperience, (int)(creature.Rule.JobExperience * gain))];
            if (player == first)
            {
                gifts.Add(new(SharedRules.Zeze, creature.Level * 2 + World.Luck.Next(creature.Level + 2)));
                // Chances are out of 1000: 50 means 5 percent, or 20 percent for somebody whose
                // quest seeks the thing. The number then lies between 1 and the drop's most.
                gifts.AddRange(creature.Rule.Drops
                    .Where(drop => World.Luck.Next(1000) < drop.Chance * (player.Quests.Seeks(drop.Item) ? SeekersLuck : 1))
                    .Select(drop => new Gift(drop.Item, 1 + World.Luck.Next(drop.Most))));
            }
            // Whoever has won breathes deeply: he can go on for a while.
            if (!player.Dead)
                Heal(player, player, player.Attribute(Attributes.MaxHp) * BreathPercent / 100);
            player.Give(gifts, creature);
            // The kill counts for the quests of every helper, not just for whoever did most.
            player.Quests.Count(GoalKind.Kill, creature.Rule.Id);
        }
    }
}
