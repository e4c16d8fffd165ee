using System.Text.Json.Nodes;
using Proxa;

namespace OrrinKRAE.Server.Tests;

/// <summary>The client library and the server, from the first login on.</summary>
public sealed class PlayTests(ServerFixture server) : IClassFixture<ServerFixture>
{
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
        await bo.UntilAsync(world => world.Entities.Values.Any(one => one.TemplateId == 3001 && !known.Contains(one.Uid)),
            "none comes in its place");
    }

    [Fact]
    public async Task What_the_server_does_not_know_or_believe_it_refuses()
    {
        using Visitor eve = await Visitor.ComeAsync(server.Address, "Eve");
        Assert.Equal(Refusal.Unknown, (await eve.Client.RequestAsync(99, new Proxa.LeaveTeamReq())).Code);
        Assert.Equal(Refusal.NotOwned, (await eve.Client.UseItemAsync(12345, 1)).Code);
        Assert.Equal(Refusal.NameTaken, (await eve.Client.CreateRoleAsync("eve", 1000, 2, 0)).Result);
        Assert.Equal(Refusal.NameCharacters, (await eve.Client.CreateRoleAsync("<b>Eve", 1000, 2, 0)).Result);

        // A jump across the whole town is no step: she is put back where she was.
        WorldEntity self = eve.World.Self!;
        var (x, z, placed) = (self.X, self.Z, eve.World.SelfPlacedVersion);
        eve.Client.Walk(x, self.Y, z + 40, 0, stop: true);
        await eve.UntilAsync(world => world.SelfPlacedVersion > placed, "she was not put back");
        Assert.Equal((x, z), (eve.World.Self!.X, eve.World.Self.Z));
    }
}
