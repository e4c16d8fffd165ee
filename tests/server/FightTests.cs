/*
 * Tries out fights on three levels. FightTests first works on players in the world of the harbour:
 * a situation is applied to a player, a request is sent for him or Fights is called directly, and
 * the test reads what he was told or how the creatures fared. Its async tests send a Visitor to a
 * running server instead and wait until his picture of the world shows the outcome. FightTimeTests
 * plays whole fights, each in an Arena of its own, and checks how they end, how long they last and
 * which skills, food and drink they take.
 */
using System.Text.Json.Nodes;
using Proxa;
using Xunit.Abstractions;
using static OrrinKRAE.Server.Tests.Situations;
using static OrrinKRAE.Server.Tests.Wishes;

namespace OrrinKRAE.Server.Tests;

/// <summary>Blows and spells, and whom they meet.</summary>
public sealed class FightTests(Harbour harbour, ServerFixture server) : AtHarbour(harbour), IClassFixture<ServerFixture>
{
    /// <summary>
    /// Each row has a name, a situation, a request and what must come of it: either the changes or
    /// the refusal. Situations are delegates joined with +, so they run from left to right, and a
    /// lambda at the end finds what those before it have set up.
    /// </summary>
    public static readonly Rows<Deal> Striking = new()
    {
        { "a blow", In(Meadow) + Beside(Hog), Cast(Whack, Hog), "resting +3, spirit -5" },
        { "a plain blow", In(Meadow) + Beside(Hog), Cast(SharedRules.PlainAttack, Hog), "resting +1" },
        { "a plain blow of another job", In(Meadow) + Beside(Hog), Cast(SharedRules.PlainAttack + 1, Hog), "UnknownSkill" },
        { "a blow from afar", In(Meadow), Cast(Whack, Hog), "TooFar" },
        { "a blow by the fallen", In(Meadow) + Beside(Hog) + Fallen, Cast(Whack, Hog), "WhenDead" },
        { "a blow at nobody", In(Meadow) + Beside(Hog), Cast(Whack), "NoTarget" },
        { "a blow that he never learned", In(Meadow) + Beside(Hog) + (player => player.Character.Skills.Clear()),
            Cast(Whack, Hog), "UnknownSkill" },
        { "a breath", Hurt(100), Cast(Breath), "resting +12, spirit -10" },
        { "a breath right after another", Hurt(100) + (player => player.Character.Cooldowns[Breath] = World.Now + 900),
            Cast(Breath), "NotYet" },
        { "a breath without spirit", player => player.Sp = 1, Cast(Breath), "NoSpirit" },
    };

    [Theory, MemberData(nameof(Striking))]
    public void A_blow_meets_who_is_there_and_costs_strength(Words row) => Try(Striking[row]);

    [Fact]
    public void A_blow_lands_a_moment_after_it_and_meets_whom_it_was_meant_for()
    {
        Player fighter = Bring();
        (In(Meadow) + Beside(Hog))(fighter);
        var hog = (Creature)Nearby(fighter, Hog);
        Ask(fighter, Cast(Whack, Hog));
        // Ask has returned, and the blow must not have done any harm yet. This has to be checked
        // at once, because a little later the blow may rightly have landed.
        Assert.False(hog.Harm.ContainsKey(fighter), "It hurts at once.");
        AssertComes(() => hog.Harm.ContainsKey(fighter), "It never lands.");
        Assert.Equal([hog.Id], fighter.Scene.Units.Values.OfType<Creature>().Where(one => one.Harm.ContainsKey(fighter))
            .Select(one => one.Id));
        AssertComes(() => fighter.LastHurt > 0, "The hog doesn't bite back.");
    }

    [Fact]
    public void A_blow_at_one_who_has_just_fallen_meets_the_next_of_its_kind()
    {
        Player player = Bring();
        (In(Meadow) + Beside(Hog))(player);
        // The list is made while both still live, nearest first. The second is then put on the
        // very spot of the first, so that distance can't decide whether it is met in his stead.
        Creature[] hogs = [.. player.Scene.Units.Values.OfType<Creature>()
            .Where(creature => creature is { Template: Hog, Dead: false }).OrderBy(player.DistanceTo).Take(2)];
        (hogs[1].X, hogs[1].Z) = (hogs[0].X, hogs[0].Z);
        hogs[0].Die();
        // The request still names the dead hog. It gives the skill as its number times ten plus
        // one, unlike the bare number that Cast takes.
        Ask(player, MessageId.CastSkill, new CastSkillReq { SkillId = Whack * 10 + 1, TargetId = hogs[0].Id });
        Assert.Equal(hogs[1].Id, Told<UseInSkillInfo>(player, MessageId.SkillCast).TargetId);
    }

    [Fact]
    public void Whoever_casts_is_seen_to_chant_as_long_as_he_does_and_goes_on_looking_at_his_enemy()
    {
        const int Spell = 1201;
        Player player = Bring();
        (In(Meadow) + Beside(Hog))(player);
        Player other = Accompany(player);
        Knows(Spell, 1)(player);
        SkillRule spell = Rules.Skill(Spell)!;
        Ask(player, MessageId.CastSkill,
            new CastSkillReq { SkillId = spell.Row(1), TargetId = HogIn(player.Scene).Id, Face = 70 });
        Assert.Equal(70, Picture(other).Entities[player.Id].Face);
        UseInSkillInfo cast = Told<UseInSkillInfo>(other, MessageId.SkillCast);
        // If both times were the same, the next check couldn't tell whether they had been
        // exchanged on the way.
        Assert.NotEqual(spell.Chant, spell.Cast);
        Assert.Equal((spell.Row(1), spell.Chant, spell.Cast), (cast.SkillID, cast.ChantMs, cast.SkillMs));
    }

    [Fact]
    public void A_whirl_hits_all_who_are_near()
    {
        Player player = Bring();
        (In(Meadow) + Beside(Hog))(player);
        Fights.Land(player, Rules.Skill(1103)!, 1, null, player.At);
        Creature[] all = [.. player.Scene.Units.Values.OfType<Creature>().Where(creature => !creature.Dead)];
        // Both sides filter the same array, so they have the same order and can be compared as
        // they are. A hog 4.4 away has to be harmed, and one 4.6 away must not be.
        Assert.Equal(all.Where(creature => creature.DistanceTo(player) <= 4.5f).Select(creature => creature.Id),
            all.Where(creature => creature.Harm.ContainsKey(player)).Select(creature => creature.Id));
    }

    [Fact]
    public void A_breath_heals_the_better_the_higher_one_is()
    {
        Player player = Bring();
        Levelled(6)(player);
        player.Hp = 20;
        Fights.Land(player, Rules.Skill(Breath)!, 2, null, player.At);
        Assert.Equal(20 + 86, player.Hp);
        DamageInfo shown = Told<SkillHitInfo>(player, MessageId.SkillHit).Dsts.Single();
        Assert.Equal((player.Id, 86, DamageType.Heal), (shown.DstID, shown.Damage, shown.DamageType));
    }

    [Theory]
    [InlineData(SharedRules.PlainAttack, Attributes.Might, true)]
    [InlineData(SharedRules.PlainAttack, Attributes.Wit, true)]
    [InlineData(SharedRules.PlainAttack, Attributes.Luck, true)]
    [InlineData(Whack, Attributes.Might, true)]
    [InlineData(Whack, Attributes.Wit, false)]
    [InlineData(1201, Attributes.Might, false)]
    [InlineData(1201, Attributes.Wit, true)]
    public void Might_is_good_for_blows_wit_for_spells_and_luck_for_both(int skill, int attribute, bool good)
    {
        Player weak = Bring(), strong = Bring();
        strong.Character.Stats[attribute] = SharedRules.FirstStat + 50;
        Creature hog = HogIn(World.SceneOf(Meadow));
        // The hog gets its life back before each of the 400 blows, so that the harm doesn't add up
        // until it dies, and what is missing after a blow is the harm of that blow alone. The sum
        // evens out chance.
        long Harm(Player player) => Enumerable.Range(0, 400).Sum(_ =>
        {
            hog.Hp = 1_000_000;
            Fights.Hit(player, hog, Rules.Skill(skill)!, 1, 1);
            return 1_000_000 - hog.Hp;
        });
        // Good means more than a fifth better: if the weak one does 10000 in all, the strong one
        // has to do more than 12000. The same margin keeps mere luck from counting as help where
        // the attribute should do nothing.
        Assert.Equal(good, Harm(strong) > Harm(weak) * 1.2);
        hog.Return();
    }

    [Fact]
    public void Who_aims_well_never_misses_the_slow_and_who_is_nimble_is_often_missed()
    {
        const int Blows = 1000, Much = 1_000_000;
        Player player = Bring();
        (In(Meadow) + Beside(Hog))(player);
        Creature hog = HogIn(player.Scene);
        player.Scene.LookRound();
        // Gives the share of blows that took nothing off. Life is filled up before each blow, so
        // unchanged life means a miss, and each message is held against what really happened to
        // that life.
        double Missed(Unit by, Unit at) => Enumerable.Range(0, Blows).Count(_ =>
        {
            at.Hp = Much;
            Fights.Hit(by, at, Rules.Skill(SharedRules.PlainAttack)!, 1, 1);
            DamageInfo told = Told<SkillHitInfo>(player, MessageId.SkillHit).Dsts.Single();
            Assert.Equal((Much - at.Hp, at.Hp == Much), (told.Damage, told.HitResult == DamageHitResult.Miss));
            return at.Hp == Much;
        }) / (double)Blows;
        Assert.InRange(Missed(player, hog), 0.05, 0.16);
        Assert.InRange(Missed(hog, player), 0.02, 0.09);
        (player.Character.Stats[Attributes.Aim], player.Character.Stats[Attributes.Quickness]) = (20, 60);
        // With the new attributes not one of 1000 blows may miss, while the hog has to miss 300 to
        // 500 times, against 20 to 90 before.
        Assert.Equal(0, Missed(player, hog));
        Assert.InRange(Missed(hog, player), 0.3, 0.5);
        hog.Return();
    }

    [Fact]
    public void Whoever_wins_breathes_deeply()
    {
        Player player = Bring();
        (In(Meadow) + Beside(Hog) + Hurt(100))(player);
        long before = player.Hp;
        Creature hog = HogIn(player.Scene);
        // One blow that lands is meant to be enough for a hog with a single point of life, but a
        // blow can miss. Hence the loop goes on until the hog is dead instead of striking once.
        for (hog.Hp = 1; !hog.Dead;)
            Fights.Hit(player, hog, Rules.Skill(SharedRules.PlainAttack)!, 1, 1);
        Assert.True(player.Hp > before, "He is as tired as before.");
    }

    [Fact]
    public void Whoever_is_bitten_sees_by_whom()
    {
        Player player = Bring();
        (In(Meadow) + Beside(Hog))(player);
        Creature one = HogIn(player.Scene);
        // The hog is made by hand, with rule and home borrowed from a real one, and stands one
        // step away on both axes. Equal steps along X and Z make the 45 degrees that are expected
        // below.
        var hog = new Creature
        {
            Id = World.NextUnit(), Scene = player.Scene, Rule = one.Rule, Home = one.Home, Hp = 1, X = player.X - 1,
            Z = player.Z - 1,
        };
        player.Scene.Add(hog);
        player.Scene.LookRound();
        hog.Anger(player, 1);
        hog.Think();
        // The hog is out of the scene before the picture is put together, yet the picture must
        // still know where it looked.
        player.Scene.Units.Remove(hog.Id);
        WorldState seen = Picture(player);
        CastNotice bite = seen.Notices.OfType<CastNotice>().Single();
        Assert.Equal((hog.Id, player.Id, 45, 45), (bite.SourceId, bite.TargetId, (int)MathF.Round(bite.Face),
            (int)MathF.Round(seen.Entities[hog.Id].Face)));
    }

    [Fact]
    public async Task Who_leaves_a_fight_is_left_alone_and_paid_once()
    {
        await server.PrepareAsync("Hasty", AmongHogs);
        long uid, health;
        using (Visitor first = await Visitor.ComeAsync(server.Address, "Hasty"))
        {
            uid = first.Nearest(WorldEntity.Monster, Hog).Uid;
            health = first.World.Entities[uid].Hp;
            // He fights just until the hog is hurt, and leaving the using block ends his visit.
            // The range below makes sure that the hog was still alive then.
            await first.FightAsync(uid, () => first.World.Entities[uid].Hp < health);
            Assert.InRange(first.World.Entities[uid].Hp, 1, health - 1);
        }
        using Visitor again = await Visitor.ComeAsync(server.Address, "Hasty");
        await again.UntilAsync(world => world.Entities[uid].Hp == health, "it still fights whoever has gone");

        await again.FightAsync(uid, () => false);
        await again.UntilAsync(world => world.Player.Role.Value.Exp > 0, "nothing was learned");
        // The fight that was broken off must add nothing to the pay for the one that was won.
        Assert.Equal(16, again.World.Player.Role.Value.Exp);
    }

    [Fact]
    public async Task A_creature_fights_dies_and_pays_and_another_one_comes()
    {
        using Visitor bo = await Visitor.ComeAsync(server.Address, "Boris");
        await bo.ReachMeadowAsync();
        Assert.Equal(102, bo.World.SceneEntry);

        long experience = bo.World.Player.Role.Value.Exp;
        WorldEntity hog = bo.Nearest(WorldEntity.Monster, 3001);
        long uid = hog.Uid;
        HashSet<long> known = [.. bo.World.Entities.Keys];
        await bo.FightAsync(uid, () => false);
        await bo.UntilAsync(world => !world.Entities.TryGetValue(uid, out WorldEntity? left)
            || left.Dead, "the hog would not fall");
        await bo.UntilAsync(world => world.Player.Role.Value.Exp > experience && bo.Seen.OfType<RewardNotice>().Any(),
            "nothing was learned");
        Assert.Equal(1, bo.World.Player.Tasks.Value.Infos[3].CompleteNum[0]);
        Assert.Contains(bo.Seen, notice => notice is DamageNotice { Amount: > 0 } hit && hit.TargetId == uid);
        await bo.UntilAsync(world => !world.Entities.ContainsKey(uid), "the body stays");
        // The newcomer has the same template but a Uid that wasn't there before the fight, so a
        // hog that stood about all along doesn't count.
        await bo.UntilAsync(world => world.Entities.Values.Any(one => one.TemplateId == 3001 && !known.Contains(one.Uid)),
            "none comes in its place");
    }

    private static void AmongHogs(JsonNode character) => (character["Scene"], character["X"], character["Z"]) = (102, 26, 44);

    [Fact]
    public async Task What_one_eats_in_a_fight_is_remembered()
    {
        const int Tea = 302;
        using (Visitor una = await Visitor.ComeAsync(server.Address, "Una"))
        {
            // Each request carries a whole MedicinesAutoUse but names one part of it, and only
            // that part may be taken over. The last one brings the tea without a Condition, and
            // still the 50 of the one before has to be there in the end.
            foreach (var (part, wish) in new Dictionary<MedicineAutoUseOpType, MedicinesAutoUse>
            {
                [MedicineAutoUseOpType.Switch] = new(), [MedicineAutoUseOpType.Thresholds] = new() { Condition = 50 },
                [MedicineAutoUseOpType.Medicine] = new() { ItemEntrys = { Tea } },
            })
                Assert.Equal<Why>(0, (await una.Client.RequestAsync(MessageId.SetMedicines,
                    new MedicinesAutoUseSetReq { Type = MedicineAutoUseType.Hp, OpType = part, SetData = wish })).Code);
        }
        server.Restart();
        using Visitor again = await Visitor.ComeAsync(server.Address, "Una");
        MedicinesAutoUseSet kept = again.World.Player.Bag.Value.MedicinesAutoUse;
        Assert.Equal(new MedicinesAutoUse { Condition = 50, ItemEntrys = { Tea } }, kept.HpConfig);
        Assert.True(kept.SpConfig.IsOpen, "What is for the spirit was switched off, too.");
    }
}

/// <summary>
/// Measures whole fights. xUnit doesn't run the tests of one collection side by side. The first two
/// theories share Watch, which repeats a fight with different luck; the other tests set up their
/// arenas themselves, because they change the player or the rules before the fight.
/// </summary>
[Collection(Alone.Name)]
public sealed class FightTimeTests(ITestOutputHelper output)
{
    private const int Warden = 1001, Lampwright = 1002, Snail = 3006, Crane = 3008, Villain = 3009, StandFast = 1104, Times = 3;

    [Theory]
    [InlineData(Warden, true)]
    [InlineData(Warden, false)]
    [InlineData(Lampwright, true)]
    [InlineData(Lampwright, false)]
    public void The_villain_lasts_and_makes_one_eat(int job, bool byHand)
    {
        foreach (bool favours in (bool[])[false, true])
        {
            Arena.Fight[] fights = Watch(job, 18, favours, Villain, byHand);
            Assert.All(fights, fight => Assert.True(fight is { Fell: false, Helped: > 0 }));
            Assert.InRange(fights.Average(fight => fight.Seconds), 30, 120);
        }
    }

    [Theory]
    [InlineData(Warden, 14, Snail)]
    [InlineData(Warden, 15, Crane)]
    [InlineData(Lampwright, 14, Snail)]
    [InlineData(Lampwright, 15, Crane)]
    public void After_the_first_job_nothing_falls_to_one_skill(int job, int quest, int kind)
    {
        foreach (bool byHand in (bool[])[true, false])
        {
            Arena.Fight[] fights = Watch(job, quest, favours: true, kind, byHand);
            Assert.All(fights, fight => Assert.False(fight.Fell));
            // The lower bound is what the test is named for: creatures that fell to a single skill
            // would pull the average of the three fights below 2.5 seconds.
            Assert.InRange(fights.Average(fight => fight.Seconds), 2.5, 20);
        }
    }

    [Fact]
    public void Whoever_only_strikes_does_all_that_he_has_learned_in_turn()
    {
        using var arena = new Arena(Warden, 18, favours: false, luck: 1);
        Character warden = arena.Player.Character;
        (warden.Skills[StandFast], warden.Wheel[1]) = (1, StandFast);
        arena.Against(Villain, byHand: false);
        SkillRule[] known = [.. arena.Rules.Skills.Where(skill => (skill.Power > 0 || skill.Buff > 0) && skill.Job == warden.Job
            && warden.Wheel.ContainsValue(skill.Group))];
        // Without this an empty list would pass the next check, and a single skill would say
        // nothing about taking turns.
        Assert.True(known.Length > 1, "He knows only one skill.");
        // The cooldowns serve as the trace of what he did: a skill whose group has no entry there
        // was not used in the fight.
        Assert.All(known, skill => Assert.Contains(skill.Group, warden.Cooldowns.Keys));
    }

    [Fact]
    public void Whoever_only_strikes_mostly_strikes_around_him_though_a_few_more_join_in()
    {
        const int GroundThump = 1103;
        int fights = Enumerable.Range(1, 12).Count(luck =>
        {
            using var arena = new Arena(Warden, 18, favours: false, luck);
            arena.Against(Crane, byHand: false);
            return arena.Player.Character.Cooldowns.ContainsKey(GroundThump);
        });
        Assert.InRange(fights, 8, 12);
    }

    [Theory]
    [InlineData(Warden)]
    [InlineData(Lampwright)]
    public void Whoever_is_attacked_strikes_back_and_eats_by_himself(int job)
    {
        (bool Fell, int Eaten) Careless(bool strikes, bool eats = true)
        {
            using var arena = new Arena(job, 18, favours: false, luck: 1);
            arena.Player.Character.ForLife.On = eats;
            int Food() => arena.Rules.Items.Where(item => item.Hp > 0).Sum(item => arena.Player.Bag.CountOf(item.Id));
            int before = Food();
            // A tuple is worked out from left to right, so the fight is over before the food is
            // counted for the second time.
            return (arena.Against(Villain, byHand: false, cares: false, strikes).Fell, before - Food());
        }
        foreach (bool strikes in (bool[])[true, false])
        {
            var (fell, eaten) = Careless(strikes);
            Assert.False(fell, "He falls.");
            Assert.InRange(eaten, 2, strikes ? 20 : 60);
            Assert.Equal(0, Careless(strikes, eats: false).Eaten);
        }
    }

    [Fact]
    public void Whoever_has_no_spirit_left_drinks_by_himself_but_never_what_a_quest_asks_for()
    {
        const int Lemonade = 303;
        int Drunk(bool wanted)
        {
            using var arena = new Arena(Warden, 18, favours: false, luck: 1);
            // The goal is changed before the fight, and the quest runs in both cases, so what the
            // quest asks for is the only difference between them.
            if (wanted)
                arena.Rules.Quest(15)!.Goals[0].Target[1] = Lemonade;
            arena.Player.Character.Quests[15] = new QuestState { Status = TaskState.Running, Done = [0] };
            int before = arena.Player.Bag.CountOf(Lemonade);
            arena.Against(Villain, byHand: true);
            return before - arena.Player.Bag.CountOf(Lemonade);
        }
        // That he drinks at all has to be shown first, or the zero below would prove nothing.
        Assert.InRange(Drunk(wanted: false), 1, 4);
        Assert.Equal(0, Drunk(wanted: true));
    }

    /// <summary>Several fights of the same kind, told in a line.</summary>
    private Arena.Fight[] Watch(int job, int quest, bool favours, int kind, bool byHand)
    {
        var fights = new Arena.Fight[Times];
        string who = "";
        for (int i = 0; i < Times; i++)
        {
            // Luck runs from 0 to 2, which sets the three fights apart. The level is read inside
            // the loop, because the arena is disposed of at the end of each round.
            using var arena = new Arena(job, quest, favours, luck: i);
            fights[i] = arena.Against(kind, byHand);
            who = $"{job} of level {arena.Player.Level} against {kind}, {(byHand ? "by hand" : "auto-battle")}";
        }
        // Written before the callers check anything, so the numbers can be read even when a check
        // fails.
        output.WriteLine($"{who}: {fights.Min(fight => fight.Seconds):F0} to {fights.Max(fight => fight.Seconds):F0} s, "
            + $"life down to {fights.Min(fight => fight.Lowest)} %, ate or healed {fights.Max(fight => fight.Helped)} times");
        return fights;
    }
}
