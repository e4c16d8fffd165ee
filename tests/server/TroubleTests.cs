/*
 * Sends the server unknown messages, oversized ones, floods and random bytes, and checks that it
 * refuses them, stays quick and goes on serving the others. The first tests work on the harbour's
 * world, which does its queued work when Turn is called; the later ones go through a running
 * server and its sockets.
 */
using System.Diagnostics;
using Proxa;
using Sarvo.IM;
using static OrrinKRAE.Server.Tests.Situations;
using static OrrinKRAE.Server.Tests.Wishes;

namespace OrrinKRAE.Server.Tests;

/// <summary>What comes of nonsense.</summary>
public sealed class TroubleTests(Harbour harbour, ServerFixture server) : AtHarbour(harbour), IClassFixture<ServerFixture>
{
    [Fact]
    public void What_nobody_knows_is_refused() => Try(new Deal(Nothing, new Wished(77777, new LeaveTeamReq()), "Unknown"));

    [Fact]
    public void Whoever_says_too_much_at_once_is_refused() => Try(new Deal(Nothing,
        new Wished(MessageId.JoinChat, new JoinChatChannelReq { GroupId = new string('a', 5000) }), "Unknown"));

    /// <summary>To sort them takes the world 20 ms, and he can ask a hundred times in a second.</summary>
    [Fact]
    public void A_name_of_thousands_of_accents_keeps_nobody_waiting()
    {
        // The mark below belongs before the mark above in canonical order, so each of the 4000
        // pairs is the wrong way round and a normalizer would have to sort all 8000 marks. At 20
        // ms a name, the thousand calls would take 20 seconds instead of the 5 allowed.
        string name = "a" + string.Concat(Enumerable.Repeat("\u0301\u0323", 4000));
        Player odd = Bring();
        var time = Stopwatch.StartNew();
        for (int i = 0; i < 1000; i++)
            Call(odd, "NameService.getUidByName", "Name", name);
        Assert.InRange(time.Elapsed.TotalSeconds, 0, 5);
    }

    /// <summary>The world stands still, so that all his questions wait.</summary>
    [Fact]
    public async Task Whoever_asks_too_much_at_once_is_shown_out()
    {
        using WebDoor door = server.OpenDoor($"127.0.0.1:{Harbour.Services.Port}", out string address);
        string key = World.Accounts.GateKey.ExportRSAPublicKeyPem();
        using var game = new GameClient(address, key) { Timeout = TimeSpan.FromSeconds(2) };
        // Nobody turns the world here, so even the login gets no answer and runs into the 2
        // seconds. The 300 questions after it pile up in the same way.
        await Assert.ThrowsAsync<TimeoutException>(() => game.LoginAsync("Curious", "soup"));
        for (int i = 0; i < 300; i++)
            _ = game.FindRoleAsync("Ann");
        Assert.True(SpinWait.SpinUntil(() => game.Ended, 5000), "They all wait.");
    }

    [Fact]
    public void Whoever_plays_waits_for_no_question_to_the_services()
    {
        string answered = "";
        // Posted first, yet run last: canWait lets the step go ahead, and one Turn still does
        // both.
        World.Post(() => answered += "a question, ", canWait: true);
        World.Post(() => answered += "a step, ");
        World.Turn();
        Assert.Equal("a step, a question, ", answered);
    }

    [Fact]
    public async Task What_the_server_does_not_know_it_refuses()
    {
        using Visitor eve = await Visitor.ComeAsync(server.Address, "Eve");
        Assert.Equal<Why>(Refusal.Unknown, (await eve.Client.RequestAsync(99, new LeaveTeamReq())).Code);
    }

    [Fact]
    public async Task Nonsense_from_one_player_disturbs_nobody()
    {
        using Visitor calm = await Visitor.ComeAsync(server.Address, "Calm");
        // The fixed seed gives the same noise at each run, so that a failure can be repeated.
        var random = new Random(7);
        uint[] known = [.. typeof(MessageId).GetFields().Select(field => (uint)field.GetRawConstantValue()!)
            .Where(id => id != MessageId.Heartbeat)];
        for (int visit = 0; visit < 4; visit++)
        {
            using Visitor odd = await Visitor.ComeAsync(server.Address, "Odd");
            for (int i = 0; i < 500; i++)
            {
                // The length is 0 to 59, so empty messages occur too. In those with even i each
                // third byte becomes a protobuf tag for a field from 1 to 14 with a varint, such
                // as 14 << 3 = 112, and the random bytes after it are read as its value.
                byte[] noise = new byte[random.Next(60)];
                random.NextBytes(noise);
                // Half of them look like messages: small fields with numbers of any size.
                for (int at = 0; i % 2 == 0 && at < noise.Length; at += 3)
                    noise[at] = (byte)(random.Next(1, 15) << 3);
                odd.Client.SendGameBytes(known[random.Next(known.Length)], noise);
            }
            // An answer to this shows that the connection has outlived its 500 messages.
            await odd.Client.RemoveBuffAsync(1);
        }
        Assert.Equal<Why>(Refusal.Gone, (await calm.Client.RemoveBuffAsync(1)).Code);
    }
}
