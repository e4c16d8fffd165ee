/*
 * Checks how effects on players and creatures begin, add up, get renewed and end, and how their
 * ends are stored and told. BuffTests works in the shared harbour World and allows some slack
 * wherever it measures time there. BuffTimeTests sets Now itself and can therefore compare to the
 * exact moment. Several tests send a character through World.Enter a second time, since that is
 * where kept effects must come back or be dropped.
 */
using System.Text.Json;
using Proxa;
using static OrrinKRAE.Server.Tests.Situations;

namespace OrrinKRAE.Server.Tests;

/// <summary>What lasts a while.</summary>
public sealed class BuffTests(Harbour harbour) : AtHarbour(harbour)
{
    /// <summary>
    /// The first row has two effects, so that it also shows that only the named one goes. The
    /// second asks for an end to something harmful and is refused.
    /// </summary>
    public static readonly Rows<Deal> Ending = new()
    {
        { "an end to something good", Under(6005) + Under(6001), End(6001), "buff 6001 -1" },
        { "an end to wet socks", Under(6002), End(6002), "Gone" },
    };

    [Theory, MemberData(nameof(Ending))]
    public void One_ends_only_what_does_good(Words row) => Try(Ending[row]);

    [Fact]
    public void Each_bun_makes_stronger() =>
        Assert.Equal("Attack +2, Magic +3", Gained(Under(6001) + (player => player.Buffs[0].Count = 2)));

    [Fact]
    public void What_a_skill_leaves_behind_is_on_whom_it_is_for()
    {
        Player player = Bring();
        Player friend = Accompany(player);
        Creature hog = HogIn(World.SceneOf(Meadow));
        hog.Hp = 1_000_000;
        // However many of the twenty hits leave something behind, the hog may have only one effect
        // afterwards, as Single demands. Its great Hp keeps it alive until then.
        for (int i = 0; i < 20; i++)
            Fights.Hit(player, hog, Rules.Skill(1003)!, 1, 1);
        Fights.Land(player, Rules.Skill(1105)!, 1, null, player.At);
        Assert.Equal((6002, 6005), (hog.Buffs.Single().Rule.Id, player.Buffs.Single().Rule.Id));
        // At level 1 the effect lasts up to 120 seconds, and the lower bound leaves ten for a slow
        // run. Level 5 lasts up to 216, and landing level 1 after it must not bring that down.
        Assert.InRange(player.Buffs[0].Until - World.Now, 110_000, 120_000);
        // What lasts longer isn't cut short.
        Fights.Land(player, Rules.Skill(1105)!, 5, null, player.At);
        Fights.Land(player, Rules.Skill(1105)!, 1, null, player.At);
        Assert.InRange(player.Buffs[0].Until - World.Now, 200_000, 216_000);
        AssertSeen(player, friend);
        hog.Return();
        Assert.Empty(hog.Buffs);
        Assert.True(hog.Harm.Count == 0, "It still knows who has hurt it.");
    }

    [Fact]
    public void What_lasts_a_while_ends()
    {
        Player player = Bring();
        // The first effect ended a second ago and the second has 29 seconds left, so Rest has to
        // take away one and keep the other.
        foreach (int i in (int[])[0, 1])
            player.Buffs.Add(new Buff { Rule = Rules.Buffs[i], Until = World.Now - 1000 + i * 30_000 });
        Player friend = Accompany(player);
        player.Rest();
        AssertSeen(player, friend);
        AssertKnown(player, friend);
        Assert.Equal(Rules.Buffs[1], Assert.Single(player.Buffs).Rule);
    }

    /// <summary>In seconds, or by another clock, it would be over at once, or in years.</summary>
    [Fact]
    public void Whatever_rests_lasts_or_is_lent_tells_its_end_by_the_same_clock()
    {
        const int Minute = 60_000;
        Player player = Bring();
        int mount = Rules.Mounts.First(rule => !rule.Given).Id;
        Fights.AddBuff(player, 6001, player.Id);
        (player.Buffs[0].Until, player.Character.ItemsReadyAt) = (World.Now + Minute, World.Now + Minute);
        (player.Character.LentMounts[mount], player.Character.Cooldowns[Breath]) = (World.Time + Minute, World.Now + Minute);
        World.Enter(player.Link, player.Character);
        World.Arrive(player.Link.Player!);
        WorldState told = ((Ear)player.Link).Picture();
        // Effects, items and skills keep their ends by World.Now, but lent mounts by World.Time.
        // All four have to be told by World.Time, so each must lie about 60,000 ahead of it;
        // 30,000 to 61,000 allows for a slow run.
        Assert.All([told.Player.ItemCooldownEnd(Apple, ItemRule.Cooldown), told.Player.Mounts.Value.Mounts[mount].OverdueTimeMs,
                told.Player.SkillCooldowns[Breath], told.Self!.Buffs.Values.Single().ExpireTime],
            end => Assert.InRange(end - World.Time, Minute / 2, Minute + 1000));
    }

    [Fact]
    public void What_one_has_eaten_still_works_when_one_comes_again()
    {
        const int Feast = 6001;
        var character = new Character();
        var link = new Deaf(World);
        World.Enter(link, character);
        long before = link.Player!.Attribute(Attributes.Attack);
        Fights.AddBuff(link.Player, Feast, 0);
        World.Part(link);
        World.Enter(link, character);
        World.Arrive(link.Player);
        // The effect adds a tenth, and multiplying first means that the whole-number division
        // rounds down only once: 25 becomes 2750 / 100 = 27.
        Assert.Equal(before * 110 / 100, link.Player.Attribute(Attributes.Attack));
        // An end no later than the moment of entering counts as past, so he comes back without the
        // effect and with his old strength.
        character.Buffs[0].Until = World.Now;
        World.Enter(link, character);
        Assert.Equal(before, link.Player.Attribute(Attributes.Attack));
    }

    /// <summary>
    /// The number sent as BuffGuid is the one that the tables use for the effect itself, such as
    /// 6001.
    /// </summary>
    private static Wished End(int buff) => new(MessageId.RemoveBuff, new ClientRemoveBuffReq { BuffGuid = buff });
}

[Collection(Alone.Name)]
public sealed class BuffTimeTests : InTime
{
    private const int Wait = 1;

    [Fact]
    public void What_lasts_stands_still_while_the_server_is_closed()
    {
        const int Feast = 6001, Breath = 1004, Forgotten = 1;
        Player player = World.Bring(World.SceneOf(Town), 41, 46);
        Fights.AddBuff(player, Feast, player.Id);
        // It has an Id but no Rule. Although it has an hour left it must not come back, since
        // Single finds only the feast later.
        player.Buffs.Add(new Buff { Id = Forgotten, Until = Now + Hour });
        (player.Character.Cooldowns[Breath], player.Character.ItemsReadyAt) = (Now + Minute, Now + Minute);
        player.Die();
        long feast = player.Buffs[0].Until - Now, lies = player.Character.ReviveAt - Now;
        Now += Wait;
        // The clock starts again at 7 after this, so an end written as a bare moment would be
        // worthless. What has to survive is the time left, less the Wait that passed before
        // writing.
        string written = JsonSerializer.Serialize(player.Character);
        // The machine was off, too.
        Now = 7;
        Character kept = JsonSerializer.Deserialize<Character>(written)!;
        var link = new Deaf(World);
        World.Enter(link, kept);
        Assert.Equal((Feast, Now + feast - Wait, player.Id),
            link.Player!.Buffs.Select(buff => (buff.Rule.Id, buff.Until, buff.Source)).Single());
        Assert.Equal((true, lies - Wait, Minute - Wait, Minute - Wait), (link.Player.Dead, kept.ReviveAt - Now,
            kept.Cooldowns[Breath] - Now, kept.ItemsReadyAt - Now));
    }

    [Fact]
    public void What_is_renewed_while_it_lasts_is_as_long_as_at_first()
    {
        const int Feast = 6001, Wet = 6002;
        var link = new Ear(World);
        World.Enter(link, new Character { Id = 1, Name = "Glutton" });
        World.Arrive(link.Player!);
        Creature hog = World.SceneOf(Meadow).Units.Values.OfType<Creature>().First();
        foreach (var (unit, effect) in new (Unit, int)[] { (link.Player!, Feast), (hog, Wet) })
        {
            Fights.AddBuff(unit, effect, 1);
            long lasts = unit.Buffs.Single().Until - Now;
            Now += lasts / 2;
            Fights.AddBuff(unit, effect, 1);
            // Renewing starts the time afresh. An effect of 120,000 that is renewed after 60,000
            // has 120,000 left again, not 180,000, and there is still only one of it.
            Assert.Equal(lasts, unit.Buffs.Single().Until - Now);
        }
        BuffInfo shown = link.Picture().Self!.Buffs[Feast];
        // Each end is measured against its own clock, Now here and World.Time for what is shown;
        // only the time left can be compared.
        Assert.Equal(link.Player!.Buffs.Single().Until - Now, shown.ExpireTime - World.Time, (double)Minute);
        // Otherwise games take it for one that repeats, and begin with the end of a round.
        Assert.True(shown.IsTotalTime, "It looks like one that repeats.");
    }
}
