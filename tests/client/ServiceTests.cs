using Google.Protobuf;
using Proxa;

namespace Vantor.Client.Tests;

/// <summary>Mail, friends and names: what the services are asked, and how patiently their replies are read.</summary>
public sealed class ServiceTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    private readonly ScriptedServer _server = world.Server;
    private readonly GameClient _client = world.Client;

    [Fact]
    public async Task Friends_come_as_numbers_texts_or_maps()
    {
        _server.Services["FriendService.fetchFriendsInfo"] = ScriptedServer.Map(
            ("Friends", new object[] { ScriptedServer.Map(("uid", 5)), 6, "7", 0, "x", ScriptedServer.Map() }));

        var (friends, applicants) = await _client.FriendsAsync();

        Assert.Equal([5, 6, 7], friends);
        Assert.Empty(applicants);
    }

    [Fact]
    public async Task Cards_are_kept_by_player()
    {
        _server.Services["UserDataService.getAttributeBatchByVersion"] = ScriptedServer.Map(("Results", new object[]
        {
            ScriptedServer.Map(("Uid", 8), ("Data", ScriptedServer.Map(("Name", "Bo"), ("Level", 12), ("Online", true)))),
            ScriptedServer.Map(("Uid", 9)),
        }));

        Dictionary<long, RoleCard> cards = await _client.RoleCardsAsync([8, 9, 8]);

        Assert.Equal([new RoleCard(8, "Bo", 12, true), new RoleCard(9, "", 0, false)], cards.Values);
        Assert.Equal("{UidFieldVersions: {8: {Base: 0, Name: 0, Level: 0, Online: 0}, "
            + "9: {Base: 0, Name: 0, Level: 0, Online: 0}}}", Asked());
    }

    public static TheoryData<string, Func<GameClient, Task<object?>>, object?, string, string> Small => new()
    {
        { "FriendService.apply", async c => await c.FriendOperationAsync("apply", 8), Ret(true, ""), "",
            "{Uid: 1001, Target: 8}" },
        { "FriendService.refuse", async c => await c.FriendOperationAsync("refuse", 8), Ret(false, "full"), "full",
            "{Uid: 1001, Applicant: 8}" },
        { "FriendService.remove", async c => await c.FriendOperationAsync("remove", 8), Ret(false), "refused",
            "{Uid: 1001, Target: 8}" },
        { "NameService.getUidByName", async c => await c.FindRoleAsync("Bo"), ScriptedServer.Map(("Uid", "8")), "8",
            "{Type: Area0, Name: Bo}" },
        { "NameService.getUidByName", async c => await c.FindRoleAsync("Bo"), null, "0", "{Type: Area0, Name: Bo}" },
        { "MailService.deleteMail", async c => await c.DeleteMailAsync(["a", "b"]), Ret(true), "True",
            "{Uid: 1001, MailIds: [a, b]}" },
        { "MailService.deleteMail", async c => await c.DeleteMailAsync([]), Ret(1), "False", "{Uid: 1001, MailIds: []}" },
        { "MailService.setMailHaveRead", async c => { await c.MarkMailReadAsync("a"); return null; }, Ret(false), "",
            "[1001, a]" },
    };

    [Theory]
    [MemberData(nameof(Small))]
    public async Task Small_questions_have_small_answers(string service, Func<GameClient, Task<object?>> ask, object? reply,
        string expected, string argument)
    {
        _server.Services[service] = reply;

        Assert.Equal(expected, $"{await ask(_client)}");
        Assert.Equal((service, argument), (_server.Calls.Last().Service, Asked()));
    }

    private static Dictionary<string, object?> Ret(params object[] parts) => ScriptedServer.Map(("Ret", parts));

    private string Asked() => Notation.Show(MiniPack.Deserialize(_server.Calls.Last().Argument));
}
