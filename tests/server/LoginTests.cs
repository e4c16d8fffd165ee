/*
 * Checks who gets a ticket, who passes the gate with it, and what the others are told. Some tests
 * call Accounts and the login service directly in the harbour's world; others send real clients to
 * the server of the ServerFixture, which the tests of this class share. That is why the latter use
 * account names of their own: bans, failed guesses and visits under one name could otherwise reach
 * into another test. LogInAsync posts the login form by hand, so that a test can choose the
 * address it seems to come from.
 */
using System.Net;
using System.Net.Sockets;
using System.Text.Json;
using Proxa;
using static OrrinKRAE.Server.Tests.Situations;

namespace OrrinKRAE.Server.Tests;

/// <summary>Who comes in, and what whoever doesn't is told.</summary>
public sealed class LoginTests(Harbour harbour, ServerFixture server) : AtHarbour(harbour), IClassFixture<ServerFixture>
{
    /// <summary>
    /// HTTP's "Too Many Requests". It is compared with the code in the answer to a login, where 0
    /// means success.
    /// </summary>
    private const int TooMany = 429;

    [Fact]
    public void Whoever_knows_the_password_and_is_not_banned_comes_in_once_with_each_ticket()
    {
        Accounts accounts = World.Accounts;
        string ticket = accounts.LogIn("Ann", "soup").Ticket!;
        // The name may be written in any case, but the password may not: "Soup" for "soup" gives
        // neither a ticket nor a reason.
        Assert.Equal((null, null), accounts.LogIn("ann", "Soup"));
        // The two calls run from left to right. The first uses the ticket up and gives the
        // account's name in lower case, so the second finds nothing.
        Assert.Equal(("ann", null), (accounts.Redeem(ticket), accounts.Redeem(ticket)));
        // Each line holds a name and, after a colon, the reason. A name has to match as a whole:
        // the ban on "anna" must leave "ann" alone.
        Harbour.Ban("Ben: too loud\nanna: too late");
        Assert.NotNull(accounts.LogIn("ANN", "soup").Ticket);
        Assert.Equal((null, "too loud"), accounts.LogIn("Ben", "soup"));
        // The ban must go on working, with the same reason, while HoldBans is in force.
        using (Harbour.HoldBans())
            Assert.Equal((null, "too loud"), accounts.LogIn("Ben", "soup"));
    }

    [Fact]
    public void Nobody_comes_in_with_a_ticket_that_he_was_not_given()
    {
        var stranger = new Ear(World);
        Call(stranger, "LoginService.verifySdk", "Ticket", "made up");
        Assert.True(stranger.Account is null, $"He plays as {stranger.Account}.");
    }

    [Fact]
    public void Whoever_logs_in_again_ends_his_own_visit_and_nobody_elses()
    {
        Player ann = Bring(), ben = Bring();
        World.Links.UnionWith([ann.Link, ben.Link]);
        // Both visits are in World.Links, so the login has two to choose from. The ticket is
        // Ben's, hence Ben's player must be gone and Ann's not.
        Call(new Ear(World), "LoginService.verifySdk", "Ticket", World.Accounts.LogIn(ben.Link.Account!, "soup").Ticket!);
        Assert.Equal((false, true), (ann.Gone, ben.Gone));
    }

    [Theory]
    [InlineData(false, "Welcome! Tap")]
    [InlineData(true, "Welcome back!")]
    public void Whoever_comes_in_is_greeted_once_and_not_behind_each_gate(bool hasPlayed, string greeting)
    {
        Player player = Bring();
        // One delivered quest is enough to count as having played before, which selects the other
        // greeting.
        if (hasPlayed)
            Quest(1, TaskState.Delivery)(player);
        // The first visit has to end before the same character can enter through a new link. The
        // greetings are looked for after the move to the meadow, so that the change of scene is
        // part of what is tested.
        World.Part(player.Link);
        var link = new Ear(World) { Account = player.Link.Account };
        World.Enter(link, player.Character);
        World.Arrive(link.Player!);
        In(Meadow)(link.Player!);
        AssertTold(link.Player!, "Welcome");
        AssertTold(link.Player!, greeting);
    }

    [Fact]
    public async Task Who_comes_in_twice_keeps_the_second_visit()
    {
        using Visitor first = await Visitor.ComeAsync(server.Address, "Twin");
        using Visitor second = await Visitor.ComeAsync(server.Address, "Twin");

        // The order counts: the first visitor is told that he was kicked, and after that his game
        // connection ends.
        Assert.Equal(("kicked", "game"), (await first.EndAsync(), await first.EndAsync()));
        await second.UntilAsync(world => world.Self is not null, "the second visit ended, too");
    }

    [Fact]
    public async Task A_banned_account_hears_why_and_others_play()
    {
        using Visitor loud = await Visitor.ComeAsync(server.Address, "Loud");
        // Mute has his login before the ban comes but has not entered the gate yet. The ban must
        // therefore be looked at again at the gate, where he hears ConnectRefused and no reason.
        using var mute = new GameClient(server.Address, await GameClient.FetchGateKeyAsync(server.Address));
        await mute.LoginAsync("Mute", "secret");
        server.Ban("loud: Shouting at the ducks.\nMute");
        Assert.Equal("the game gate refused the connection: ConnectRefused",
            (await Assert.ThrowsAsync<IOException>(mute.EnterGateAsync)).Message);
        Assert.Equal("kicked", await loud.EndAsync());

        var refusal = await Assert.ThrowsAsync<LoginRefusedException>(() => Visitor.ComeAsync(server.Address, "Loud"));
        Assert.Equal((403, "Shouting at the ducks."), (refusal.Code, refusal.Message));
        // The ban on Mute was written without a colon, so there is no reason to compare, just the
        // code. "Mute Swan" gets in below, because the beginning of a name is not the name.
        Assert.Equal(403, (await Assert.ThrowsAsync<LoginRefusedException>(() =>
            Visitor.ComeAsync(server.Address, "Mute"))).Code);
        (await Visitor.ComeAsync(server.Address, "Mute Swan")).Dispose();

        // An empty list lifts the bans without a restart.
        server.Ban("");
        (await Visitor.ComeAsync(server.Address, "Loud")).Dispose();
    }

    [Fact]
    public async Task A_full_server_says_that_it_is_busy_until_somebody_leaves()
    {
        using GameServer small = server.OpenSmall(players: 1);
        using (await Visitor.ComeAsync(small.Address, "Early"))
        {
            // The one place is taken for as long as the surrounding using block keeps Early's
            // visit open. Late passes the login and fails at the gate, hence an IOException and
            // not a LoginRefusedException.
            var refusal = await Assert.ThrowsAsync<IOException>(() => Visitor.ComeAsync(small.Address, "Late"));
            Assert.Equal("the game gate refused the connection: Busy", refusal.Message);
            // His own place is free for him, even if his first connection has not ended.
            (await Visitor.ComeAsync(small.Address, "Early")).Dispose();
        }
        (await Visitor.ComeWhenOpenAsync(small.Address, "Late")).Dispose();
    }

    [Fact]
    public async Task Who_arrives_again_and_again_waits_his_turn()
    {
        const int Times = 4;
        using Visitor restless = await Visitor.ComeAsync(server.Address, "Restless");
        double start = restless.Now;
        for (int i = 0; i < Times; i++)
        {
            // A new connection is no shorter way.
            if (i % 2 == 0)
                await restless.Client.EnterGateAsync();
            await restless.ComeAgainAsync();
        }
        // Four arrivals must take more than 3 on his clock, so he is made to wait between them.
        // Rounds 0 and 2 enter the gate anew, which must not save him the wait.
        Assert.True(restless.Now - start > Times - 1, "he keeps everybody busy");
    }

    [Theory]
    [InlineData(false, "no key handshake from ")]
    [InlineData(true, "")]
    public async Task A_gate_that_is_mute_or_hangs_up_ends_the_login(bool hangsUp, string expected)
    {
        // Port 0 lets the system pick a free port. Unless HangUpAsync accepts, a connection to
        // this listener is made but no word ever comes back.
        using var gate = new TcpListener(IPAddress.Loopback, 0);
        gate.Start();
        if (hangsUp)
            _ = HangUpAsync(gate);
        string address = $"127.0.0.1:{((IPEndPoint)gate.LocalEndpoint).Port}";
        using var door = server.OpenDoor(address, out string web);
        // The patience grows from 1 second to 3, 9 and so on while it stays below
        // Visitor.Patience, until the login gets as far as the silent gate and fails with the
        // expected words. For a gate that hangs up the expected text is empty, so the first
        // failure ends the loop.
        string key = await GameClient.FetchGateKeyAsync(web), message = "";
        // On a busy machine the password alone may take longer than a short patience.
        for (TimeSpan patience = TimeSpan.FromSeconds(1); patience < Visitor.Patience; patience *= 3)
        {
            using var client = new GameClient(web, key) { Timeout = patience };
            // The client should give up by its own Timeout. WaitAsync is the outer limit that
            // keeps the test from hanging if it doesn't.
            message = (await Assert.ThrowsAnyAsync<Exception>(() =>
                client.LoginAsync("Mute", "secret").WaitAsync(Visitor.Patience))).Message;
            Assert.False(client.Inbox.TryDequeue(out _));
            if (message.StartsWith(expected, StringComparison.Ordinal))
                break;
        }
        Assert.StartsWith(expected, message);
    }

    /// <summary>Until nobody listens any more.</summary>
    private static async Task HangUpAsync(TcpListener gate)
    {
        try
        {
            // The loop has no end of its own. When the test disposes the listener, the pending
            // accept throws, and the catch below takes that as the normal end.
            while (true)
                (await gate.AcceptSocketAsync()).Dispose();
        }
        catch (Exception exception) when (exception is SocketException or ObjectDisposedException)
        {
        }
    }

    [Fact]
    public async Task The_machine_is_found_by_its_name_too() =>
        Assert.Equal(await GameClient.FetchGateKeyAsync(server.Address),
            await GameClient.FetchGateKeyAsync(server.Address.Replace("127.0.0.1", "localhost")));

    /// <summary>Nobody comes to 0.0.0.0 from another machine.</summary>
    [Fact]
    public async Task Whoever_asks_at_one_of_all_addresses_finds_the_gates_there()
    {
        using GameServer open = server.OpenSmall(players: 1, "0.0.0.0");
        string address = open.Address.Replace("0.0.0.0", "127.0.0.2");
        using var client = new GameClient(address, await GameClient.FetchGateKeyAsync(address));
        await client.ReadServerListAsync();
        Assert.StartsWith("127.0.0.2:", client.MicroGate);
        Assert.StartsWith("127.0.0.2:", client.GameGate);
    }

    [Fact]
    public async Task Who_guesses_passwords_locks_nobody_else_out()
    {
        (await Visitor.ComeAsync(server.Address, "Guessed")).Dispose();
        LoginRefusedException? refusal = null;
        // Each wrong guess must be refused. The loop stops at the first 429 and allows 30 tries
        // for it to come. Afterwards another name gets in from the same machine.
        for (int guess = 0; guess < 30 && refusal?.Code != TooMany; guess++)
            refusal = await Assert.ThrowsAsync<LoginRefusedException>(() =>
                Visitor.ComeAsync(server.Address, "Guessed", $"guess {guess}"));
        Assert.Equal(TooMany, refusal!.Code);
        (await Visitor.ComeAsync(server.Address, "Neighbour")).Dispose();
    }

    [Fact]
    public async Task Behind_a_proxy_each_guesses_for_himself()
    {
        // This first login creates the account with its right password. The guesses then come from
        // another address, and the owner's own address must still be let in under the same name.
        Assert.Equal(0, await LogInAsync("203.0.113.1", "Proxied", "secret"));
        int code = 0;
        for (int guess = 0; guess < 30 && code != TooMany; guess++)
            code = await LogInAsync("203.0.113.2", "Proxied", $"guess {guess}");
        Assert.Equal((TooMany, 0), (code, await LogInAsync("203.0.113.1", "Proxied", "secret")));
    }

    [Fact]
    public async Task Who_makes_one_account_after_another_has_to_wait_and_nobody_else()
    {
        int code = 0;
        for (int account = 0; account < 30 && code == 0; account++)
            code = await LogInAsync("203.0.113.3", $"New {account}", "secret");
        // What is limited is making accounts, not logging in: "New 0" exists already and gets in
        // from the very address that has to wait. A new name from another address gets in, too.
        Assert.Equal((TooMany, 0, 0), (code, await LogInAsync("203.0.113.3", "New 0", "secret"),
            await LogInAsync("203.0.113.4", "Newcomer", "secret")));
    }

    /// <summary>Who bans "Eve: a friend" would ban Eve, too.</summary>
    [Fact]
    public async Task Only_accounts_of_old_have_a_colon()
    {
        // Accounts.LogIn creates the account without the web door, which refuses new names with a
        // colon by 400. The door below is opened on the same World.Accounts, or it would not know
        // this account.
        World.Accounts.LogIn("Eve: a friend", "secret");
        using var door = new WebDoor(IPAddress.Loopback, 0, World.Accounts, ServerFixture.Content, _ => ("", ""));
        Assert.Equal((0, 400), (await LogInAsync("203.0.113.5", "Eve: a friend", "secret", door.Port),
            await LogInAsync("203.0.113.5", "Eve: a foe", "secret", door.Port)));
    }

    /// <summary>Asks through a proxy, and gives the code of the answer.</summary>
    /// <param name="port">Of another door than the server's.</param>
    private async Task<int> LogInAsync(string from, string name, string password, int port = 0)
    {
        using var http = new HttpClient();
        // A proxy adds the address it sees at the end of the list, and whatever stands before that
        // comes from the client. The tests tell their callers apart by the last entry.
        http.DefaultRequestHeaders.Add("X-Forwarded-For", $"whatever he claims, {from}");
        using var form = new FormUrlEncodedContent([new("identity", name), new("credential", password)]);
        using HttpResponseMessage answer = await http.PostAsync(
            new Uri((port == 0 ? server.Address : $"http://127.0.0.1:{port}") + "/sdk/login"), form);
        using JsonDocument told = JsonDocument.Parse(await answer.Content.ReadAsStringAsync());
        return told.RootElement.GetProperty("code").GetInt32();
    }
}
