using System.Numerics;
using System.Text.Json.Nodes;
using Proxa;

namespace OrrinKRAE.Server.Tests;

/// <summary>Games that have been tampered with gain nothing.</summary>
public sealed class CheatTests(ServerFixture server) : IClassFixture<ServerFixture>
{
    private const int DeepBreath = 1004;

    /// <summary>Two spots four metres apart, with something between them and a way round it of thirty metres or none.</summary>
    private static (Vector3 From, Vector3 To) Walled(NavGrid ground)
    {
        for (int cell = 0; cell < ground.Width * ground.Height; cell++)
        {
            var (x, z) = (cell % ground.Width, cell / ground.Width);
            if (ground.Base(x, z) is not (true, var height) || ground.Base(x + 4, z) is not (true, var there))
                continue;
            Vector3 from = new(x + 0.5f, height, z + 0.5f), to = new(x + 4.5f, there, z + 0.5f), at = from;
            if (ground.CanWalk(from.X, from.Y, from.Z, to.X, to.Z, out _))
                continue;
            float far = 0;
            foreach (Vector3 corner in PathFinder.Find(ground, from, to, slips: true) ?? [])
            {
                far += Vector3.Distance(at, corner);
                at = corner;
            }
            if (far is 0 or > 26)
                return (from, to);
        }
        throw new InvalidOperationException("there is no such wall");
    }

    [Fact]
    public async Task Skills_still_rest_when_one_comes_again()
    {
        using Visitor tired = await Visitor.ComeAsync(server.Address, "Tired");
        async Task<int> BreatheAsync() =>
            (await tired.Client.RequestAsync(MessageId.CastSkill, new CastSkillReq { SkillId = DeepBreath * 10 + 1 })).Code;
        Assert.Equal(0, await BreatheAsync());
        WorldState again = await tired.ComeAgainAsync();
        Assert.Equal(Refusal.NotYet, await BreatheAsync());
        Assert.Contains(DeepBreath, again.Player.SkillCooldowns.Keys);
    }

    [Fact]
    public async Task Points_buy_what_the_game_shows()
    {
        const int Might = Attributes.Might, Warden = 1001;
        await server.PrepareAsync("Strong", character => (character["Job"], character["StatPoints"], character["Stats"]) =
            (Warden, 3, new JsonObject { [$"{Might}"] = 8 }));
        using Visitor strong = await Visitor.ComeAsync(server.Address, "Strong");
        await strong.UntilAsync(world => (world.Player.Stat(Might), world.Player.Stat(Attributes.Luck)) == (8, 1), "he is weak");
        Assert.Equal(Refusal.NoPoints, (await strong.Client.AllocateStatsAsync(0, [new(Might, 12)])).Code);
        Assert.Equal(Refusal.NotHere, (await strong.Client.AllocateStatsAsync(0, [new(Might, 7)])).Code);
        Assert.Equal(0, (await strong.Client.AllocateStatsAsync(0, [new(Might, 11)])).Code);
        await strong.UntilAsync(world => world.Player.Stat(Might) == 11 && world.Player.CurrentStatPlan!.AttrPoints == 0,
            "it cost something else");
        Assert.Equal(0, (await strong.Client.ResetStatsAsync(0)).Code);
        await strong.UntilAsync(world => world.Player.CurrentStatPlan!.AttrPoints == 10, "not all of it came back");
    }

    [Fact]
    public async Task The_first_place_of_the_bar_takes_a_skill()
    {
        using Visitor deft = await Visitor.ComeAsync(server.Address, "Deft");
        int OnFirst() => deft.World.Player.CurrentSkillPlan!.ManualLoadSkill[0].SkillId;
        Assert.NotEqual(DeepBreath, OnFirst());
        Assert.Equal(0, (await deft.Client.LoadSkillAsync(0, DeepBreath, 1)).Code);
        await deft.UntilAsync(_ => OnFirst() == DeepBreath, "it went elsewhere");
    }

    [Theory]
    [InlineData("harbour office", Refusal.NameTaken)]
    [InlineData("HarbourOffice", Refusal.NameTaken)]
    [InlineData("H\u0430rbour \u039Fffice", Refusal.NameTaken)]
    [InlineData("\uFF28arbour O\uFF46\uFF46ice", Refusal.NameTaken)]
    [InlineData("Harbour O\uFB03ce", Refusal.NameCharacters)]
    [InlineData("lvy Lantern", Refusal.NameTaken)]
    [InlineData("Tilda \u0280eed", Refusal.NameTaken)]
    [InlineData("B\u1D0Fsun Hake", Refusal.NameCharacters)]
    [InlineData("system", Refusal.NameTaken)]
    [InlineData("The Exchange", Refusal.NameTaken)]
    [InlineData("\u3164\u3164\u3164", Refusal.NameCharacters)]
    [InlineData("Liar\u02C8", Refusal.NameCharacters)]
    [InlineData("Lian", 0)]
    [InlineData("A\u0301nn", 0)]
    [InlineData("A\u0316nn", Refusal.NameCharacters)]
    [InlineData("अनन्या", 0)]
    [InlineData("अनन्याा", Refusal.NameCharacters)]
    [InlineData("ि्अन", Refusal.NameCharacters)]
    [InlineData("Anิn", Refusal.NameCharacters)]
    [InlineData("น้ำฝน", 0)]
    [InlineData("น้้ำฝน", Refusal.NameCharacters)]
    public async Task Nobody_is_mistaken_for_somebody_else(string name, int refusal)
    {
        using Visitor liar = await Visitor.ComeAsync(server.Address, "Liar");
        Assert.Equal(refusal, (await liar.Client.CreateRoleAsync(name, 1000, 1, 0)).Result);
    }
}
