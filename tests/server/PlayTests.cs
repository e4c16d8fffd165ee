using System.Text.Json.Nodes;
using Proxa;

namespace OrrinKRAE.Server.Tests;

/// <summary>The client library and the server, from the first login on.</summary>
public sealed class PlayTests(ServerFixture server) : IClassFixture<ServerFixture>
{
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
