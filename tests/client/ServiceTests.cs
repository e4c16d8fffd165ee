/*
 * Checks calls to the mail, friend and name services: the argument each sends, and the result the
 * client makes of the reply, including a missing or odd one. A case scripts the reply under the
 * service's name, runs the call and then reads the server's record of calls. One server and client
 * are shared by all cases through the class fixture, so calls pile up and only the last belongs to
 * the current case.
 */
using Google.Protobuf;
using Proxa;

namespace Vantor.Client.Tests;

/// <summary>Mail, friends and names: what the services are asked, and how patiently their replies are read.</summary>
public sealed class ServiceTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    private readonly ScriptedServer _server = world.Server;
    /// <summary>
    /// xUnit has awaited the fixture's InitializeAsync by now, so the client is already there.
    /// </summary>
    private readonly GameClient _client = world.Client;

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
        // This replaces what an earlier case left under the same name, so it must be set even when
        // the reply is null.
        _server.Services[service] = reply;

        // The call has to be awaited before the record is read; a null result becomes an empty
        // string.
        Assert.Equal(expected, $"{await ask(_client)}");
        Assert.Equal((service, argument), (_server.Calls.Last().Service, Asked()));
    }

    private static Dictionary<string, object?> Ret(params object[] parts) => ScriptedServer.Map(("Ret", parts));

    private string Asked() => Notation.Show(MiniPack.Deserialize(_server.Calls.Last().Argument));
}
