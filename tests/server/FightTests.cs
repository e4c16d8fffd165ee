using Proxa;
using Xunit.Abstractions;

namespace OrrinKRAE.Server.Tests;

/// <summary>Fights are neither lost by those who use what they have, nor over before one has noticed them.</summary>
[Collection(Alone.Name)]
public sealed class FightTests(ITestOutputHelper output)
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
        Assert.True(known.Length > 1);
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

    [Fact]
    public void Rams_come_to_their_shepherd_when_one_whistles_and_go_home_again()
    {
        const int Ram = 3004, Bell = 2012, Whistle = 502;
        using var arena = new Arena(Warden, 5, favours: false, luck: 1);
        Assert.InRange(arena.Whistle(Ram, Bell, Whistle, seconds: 15), 0, 4);
        Assert.InRange(arena.Whistle(Ram, Bell, Whistle, seconds: 60), 6, 99);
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
            return (arena.Against(Villain, byHand: false, cares: false, strikes).Fell, before - Food());
        }
        foreach (bool strikes in (bool[])[true, false])
        {
            var (fell, eaten) = Careless(strikes);
            Assert.False(fell);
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
            if (wanted)
                arena.Rules.Quest(15)!.Goals[0].Target[1] = Lemonade;
            arena.Player.Character.Quests[15] = new QuestState { Status = TaskState.Running, Done = [0] };
            int before = arena.Player.Bag.CountOf(Lemonade);
            arena.Against(Villain, byHand: true);
            return before - arena.Player.Bag.CountOf(Lemonade);
        }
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
            using var arena = new Arena(job, quest, favours, luck: i);
            fights[i] = arena.Against(kind, byHand);
            who = $"{job} of level {arena.Player.Level} against {kind}, {(byHand ? "by hand" : "auto-battle")}";
        }
        output.WriteLine($"{who}: {fights.Min(fight => fight.Seconds):F0} to {fights.Max(fight => fight.Seconds):F0} s, "
            + $"life down to {fights.Min(fight => fight.Lowest)} %, ate or healed {fights.Max(fight => fight.Helped)} times");
        return fights;
    }
}
