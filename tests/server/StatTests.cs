/*
 * Tests how stat points are spent and taken back, what the attributes are worth, and how life and
 * spirit recover. The table and the shorter facts work on a player in memory, where Raise and
 * TakePointsBack build the wishes. The facts with a visitor prepare a record on a running server,
 * send the same requests through a client and wait until its view of the world agrees.
 */
using System.Text.Json.Nodes;
using Proxa;
using static OrrinKRAE.Server.Tests.Situations;

namespace OrrinKRAE.Server.Tests;

/// <summary>Attributes, what they cost, and what they are good for.</summary>
public sealed class StatTests(Harbour harbour, ServerFixture server) : AtHarbour(harbour), IClassFixture<ServerFixture>
{
    /// <summary>
    /// The number in Raise is the value to reach. Attributes start at 1 and each step here costs a
    /// point, so Might 3 is two steps. 100 is the most: 101 is NotHere even with 9999 points, while
    /// 90 is allowed and fails only for want of points. Asking for less than he has is refused as
    /// well.
    /// </summary>
    public static readonly Rows<Deal> Raising = new()
    {
        { "more might", Grown(Warden), Raise((Attributes.Might, 3)), "Might +2, stat points -2" },
        { "two attributes", Grown(Warden), Raise((Attributes.Might, 3), (Attributes.Luck, 11)),
            "Luck +10, Might +2, stat points -12" },
        { "more might for the weak and tired", Grown(Warden) + (player => (player.Hp, player.Sp) = (50, 5)),
            Raise((Attributes.Might, 3)), "Might +2, stat points -2" },
        { "as much might as anybody has", Grown(Warden) + (player => player.Character.StatPoints = 200),
            Raise((Attributes.Might, 100)), "Might +99, stat points -99" },
        { "more might than anybody has", Grown(Warden) + (player => player.Character.StatPoints = 200),
            Raise((Attributes.Might, 101)), "NotHere" },
        { "more than the most might", Grown(Warden) + (player => player.Character.StatPoints = 9999),
            Raise((Attributes.Might, 101)), "NotHere" },
        { "more might than he has points", Grown(Warden), Raise((Attributes.Might, 90)), "NoPoints" },
        { "might before he has a job", Grown(Novice), Raise((Attributes.Might, 3)), "NoPoints" },
        { "less might", Grown(Warden) + (player => player.Character.Stats[Attributes.Might] = 9), Raise((Attributes.Might, 3)),
            "NotHere" },
        { "an attribute that nobody raises", Grown(Warden), Raise((7, 3)), "NotHere" },
    };

    [Theory, MemberData(nameof(Raising))]
    public void Points_buy_the_attribute_that_one_has_chosen(Words row) => Try(Raising[row]);

    [Fact]
    public void Points_that_are_taken_back_are_all_there()
    {
        // Enough for ten, two and three steps. The job must be one with a parent, as a Novice
        // can't spend points.
        const int Points = 20;
        Player player = Bring();
        (player.Character.Job, player.Character.StatPoints) = (Rules.Jobs.First(job => job.Parent != 0).Id, Points);
        // The higher a stat is, the more a step costs.
        Ask(player, Raise((Attributes.Might, 11), (Attributes.Luck, 3), (Attributes.Vigour, 4)));
        Assert.True(player.Character is { StatPoints: < Points, Stats.Count: 3 }, "His points buy nothing.");
        Player friend = Accompany(player);
        Ask(player, TakePointsBack);
        // Only raised attributes have an entry, so none may be left.
        Assert.True(player.Character is { StatPoints: Points, Stats.Count: 0 }, "Not all is as it was.");
        AssertSeen(player, friend);
        AssertKnown(player, friend);
    }

    /// <summary>
    /// Each outcome is that of ten steps above the first value: one step of Might is worth 3
    /// Attack.
    /// </summary>
    [Theory]
    [InlineData(Attributes.Might, "Attack +30")]
    [InlineData(Attributes.Quickness, "Dodge +20, Haste +10")]
    [InlineData(Attributes.Vigour, "MaxHp +140, Defence +10")]
    [InlineData(Attributes.Wit, "MaxSp +40, Magic +30, Resistance +10")]
    [InlineData(Attributes.Aim, "Accuracy +20")]
    [InlineData(Attributes.Luck, "Critical +1000")]
    public void Each_attribute_is_good_for_something_else(int attribute, string more) =>
        Assert.Equal(more, Gained(player => player.Character.Stats[attribute] = SharedRules.FirstStat + 10));

    [Fact]
    public void Life_and_spirit_come_back_within_about_a_minute_and_others_see_it()
    {
        Player player = Bring();
        (player.Hp, player.Sp) = (1, 1);
        Player friend = Accompany(player);
        player.Rest();
        // Whole percents, rounded down: a single rest has to give at least 1 % and must stay below
        // 10 %.
        long life = player.Hp * 100 / player.Attribute(Attributes.MaxHp),
            spirit = player.Sp * 100 / player.Attribute(Attributes.MaxSp);
        Assert.True(life is > 0 and < 10 && spirit is > 0 and < 10,
            $"At once he has {life} % of his life and {spirit} % of his spirit.");
        AssertSeen(player, friend);
        // Also when he only wants for spirit.
        player.Refresh();
        // Shown before the spirit is lowered, so that the friend must learn of the later change
        // from Rest.
        player.ShowStrength();
        player.Sp = 1;
        player.Rest();
        AssertSeen(player, friend);
        AssertKnown(player, friend);
    }

    [Fact]
    public async Task Points_buy_what_the_game_shows()
    {
        const int Might = Attributes.Might, Warden = 1001;
        // Might 8 and three points left. 12 would need four, 7 would be a step back, and 11 takes
        // exactly the three.
        await server.PrepareAsync("Strong", character => (character["Job"], character["StatPoints"], character["Stats"]) =
            (Warden, 3, new JsonObject { [$"{Might}"] = 8 }));
        using Visitor strong = await Visitor.ComeAsync(server.Address, "Strong");
        // Luck is not in the record and still has to be shown as 1.
        await strong.UntilAsync(world => (world.Player.Stat(Might), world.Player.Stat(Attributes.Luck)) == (8, 1), "he is weak");
        Assert.Equal<Why>(Refusal.NoPoints, (await strong.Client.AllocateStatsAsync(0, [new(Might, 12)])).Code);
        Assert.Equal<Why>(Refusal.NotHere, (await strong.Client.AllocateStatsAsync(0, [new(Might, 7)])).Code);
        Assert.Equal<Why>(0, (await strong.Client.AllocateStatsAsync(0, [new(Might, 11)])).Code);
        await strong.UntilAsync(world => world.Player.Stat(Might) == 11 && world.Player.CurrentStatPlan!.AttrPoints == 0,
            "it cost something else");
        Assert.Equal<Why>(0, (await strong.Client.ResetStatsAsync(0)).Code);
        // Ten steps lead from 1 to 11. The seven that were in the record are paid back like the
        // three bought here.
        await strong.UntilAsync(world => world.Player.CurrentStatPlan!.AttrPoints == 10, "not all of it came back");
    }

    [Fact]
    public async Task Nobody_keeps_more_life_than_he_can_have()
    {
        // Far more life than he can have, even with this Vigour.
        await server.PrepareAsync("Sturdy",
            character => (character["Stats"], character["Hp"]) = (new JsonObject { [$"{Attributes.Vigour}"] = 30 }, 9999));
        using Visitor sturdy = await Visitor.ComeAsync(server.Address, "Sturdy");
        Assert.Equal<Why>(0, (await sturdy.Client.ResetStatsAsync(0)).Code);
        // At 14 life a step, as in the table above, the 29 steps are worth 406, so the drop can't
        // be missed.
        await sturdy.UntilAsync(world => world.Self!.MaxHp < 400, "nothing has changed");
        // Life has to come down together with its maximum.
        Assert.Equal(sturdy.World.Self!.MaxHp, sturdy.World.Self.Hp);
    }

    /// <summary>
    /// A stat named twice throws, as each has one value to reach.
    /// </summary>
    private static Wished Raise(params (int Stat, int To)[] stats) => new(MessageId.AllocateStats,
        new AllocateAttrPointReq { Points = { stats.ToDictionary(stat => stat.Stat, stat => stat.To) } });

    private static Wished TakePointsBack => new(MessageId.ResetStats, new ResetAttrPointReq());
}
