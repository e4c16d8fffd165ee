using System.Text.Json.Nodes;
using Proxa;

namespace OrrinKRAE.Server.Tests;

/// <summary>Guilds, from founding one to leaving it.</summary>
public sealed class GuildTests(ServerFixture server) : IClassFixture<ServerFixture>
{
    [Fact]
    public async Task Two_found_a_guild_talk_in_it_and_leave()
    {
        var seal = new JsonObject { ["Guid"] = 5, ["Item"] = SharedRules.FoundersSeal, ["Count"] = 1 };
        await server.PrepareAsync("Ada", ada => ada["Bag"] = new JsonArray(seal));
        using Visitor ada = await Visitor.ComeAsync(server.Address, "Ada"), bea = await Visitor.ComeAsync(server.Address, "Bea");
        Assert.Equal(Refusal.GuildNameTaken, (await ada.Client.CreateGuildAsync("tide", "")).Code);
        Assert.Equal(Refusal.GuildName, (await ada.Client.CreateGuildAsync("<b>x", "")).Code);
        Assert.Equal(Refusal.NeedMore, (await bea.Client.CreateGuildAsync("Gulls", "")).Code);
        Assert.Equal(0, (await ada.Client.CreateGuildAsync("Gulls", "Bread!")).Code);
        await ada.UntilAsync(world =>
            world.Social.Guild is { Name: "Gulls", Announce: "Bread!" } && world.Player.CountOf(SharedRules.FoundersSeal) == 0,
            "there is no guild");

        Assert.Equal(0, (await ada.Client.InviteToGuildAsync(bea.World.SelfId)).Code);
        Assert.Equal(Refusal.Asked, (await ada.Client.InviteToGuildAsync(bea.World.SelfId)).Code);
        await bea.UntilAsync(world => world.Social.GuildInvite?.Info.Name == "Gulls", "no invitation came");
        GuildInviteNtf invitation = bea.World.Social.GuildInvite!;
        using (Visitor thief = await Visitor.ComeAsync(server.Address, "Thief"))
            Assert.Equal(Refusal.Gone,
                (await thief.Client.AnswerGuildInviteAsync(invitation.Info.Guid, invitation.Token, true)).Code);
        Assert.Equal(0, (await bea.Client.AnswerGuildInviteAsync(invitation.Info.Guid, invitation.Token, true)).Code);
        await ada.UntilAsync(world => world.Social.Guild!.MemberInfo.Count == 2, "she does not hear of it");

        string group = $"2_{invitation.Info.Guid}";
        bea.Client.SendChat(group, 2, "Hello, gulls!", 2);
        await ada.UntilAsync(_ => ada.Heard("Hello, gulls!"), "nothing was heard");
        // Whoever founded it leaves; the other one leads.
        Assert.Equal(0, (await ada.Client.LeaveGuildAsync()).Code);
        await ada.UntilAsync(world => world.Social.Guild is null && world.Player.Guild.Value.GuildId == 0, "she is still in it");
        await bea.UntilAsync(world => world.Social.Guild!.MemberInfo is [{ Official: GuildMember.Master, Name: "Bea" }],
            "nobody leads");
        Assert.Equal(Refusal.NoGuild, (await ada.Client.LeaveGuildAsync()).Code);
    }

    [Fact]
    public async Task Whoever_comes_by_the_guild_house_is_asked_in()
    {
        const int OddHalfpenny = 905;
        await server.PrepareAsync("Dora", dora => (dora["X"], dora["Z"]) = (55.2f, 60));
        using Visitor dora = await Visitor.ComeAsync(server.Address, "Dora");
        await dora.IdleUntilAsync(55, 60, world => world.Social.GuildInvite is { PlayerId: OddHalfpenny, Info.Name: "Tide" },
            "nobody asks her");
        GuildInviteNtf invitation = dora.World.Social.GuildInvite!;
        Assert.Equal(0, (await dora.Client.AnswerGuildInviteAsync(invitation.Info.Guid, invitation.Token, true)).Code);
        await dora.UntilAsync(world => world.Social.Guild?.Name == "Tide", "she is not in");
    }

    [Fact]
    public async Task The_harbours_guilds_take_whom_they_can()
    {
        const int Novice = 1000;
        using Visitor cory = await Visitor.ComeAsync(server.Address, "Cory");
        Dictionary<string, GuildSnapInfo> guilds =
            (await cory.Client.BrowseGuildsAsync(null)).Reply!.Guilds.ToDictionary(guild => guild.Name);
        Assert.Equal(SharedRules.NoGuildFound, (await cory.Client.BrowseGuildsAsync("Nobody")).Reply!.Result);
        Assert.Equal((true, false), (guilds["Wicks"].AutoAcceptApply, guilds["Rams"].AutoAcceptApply));
        Assert.Equal(Refusal.GuildFull, (await cory.Client.ApplyToGuildAsync(guilds["Rams"].Guid)).Code);
        Assert.Equal(Refusal.NeedLevel, (await cory.Client.ApplyToGuildAsync(guilds["Moss"].Guid)).Code);
        Assert.Equal(0, (await cory.Client.ApplyToGuildAsync(guilds["Tide"].Guid)).Code);
        Assert.True((await cory.Client.BrowseGuildsAsync("tide")).Reply!.Guilds.Single().IsApplyed);
        await cory.UntilAsync(world => world.Social.Guild?.Name == "Tide", "they are still thinking");
        Assert.All(cory.World.Social.Guild!.MemberInfo,
            member => Assert.Equal(member.Level < SharedRules.LevelsForJob(2).Base, member.Career == Novice));
        // Whoever is said to be there answers, wherever one asks.
        await cory.ReachMeadowAsync();
        string group = $"2_{guilds["Tide"].Guid}";
        cory.Client.SendChat(group, 2, "Is anybody there?", 2);
        string[] there = [.. cory.World.Social.Guild!.MemberInfo.Where(member => member.OfflineTime < 0)
            .Select(member => $"{member.PlayerID}").Except([$"{cory.World.SelfId}"])];
        await cory.UntilAsync(_ => there.All(member => cory.Lines
            .Any(line => line.Group == group && line.Sender == member)), "nobody answers");
        Assert.Equal(Refusal.InGuild, (await cory.Client.ApplyToGuildAsync(guilds["Wicks"].Guid)).Code);
    }
}
