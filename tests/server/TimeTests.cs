/*
 * Lets time pass by hand and checks what the server makes of it: its calendar, its rate limit, its
 * neighbours, links that keep silent or take nothing, and players who stand idle. The constructor
 * puts a function over _now in place of the static World.Ticks, so a test adds to _now and then
 * asks again or calls World.Turn. Dispose puts the former function back. As World.Ticks is shared
 * by the whole process, the class belongs to the collection Alone.Name. DeafDoor supplies real
 * sockets whose far end reads nothing.
 */
using System.Net;
using System.Net.Sockets;
using System.Text.Json;
using Google.Protobuf;
using Proxa;

namespace OrrinKRAE.Server.Tests;

/// <summary>What happens when time passes, or when somebody sets the clock.</summary>
[Collection(Alone.Name)]
public sealed class TimeTests : IDisposable
{
    private const int Minute = 60_000, Hour = 60 * Minute, Wait = 1, Town = 101;

    private readonly Func<long> _clock = World.Ticks;
    private readonly Harbour _harbour;
    private readonly World _world;
    private long _now = World.Now;

    public TimeTests()
    {
        // The lambda reads the field at each call, so adding to _now takes effect at once. It
        // stands before the Harbour is built, so that the world starts by this clock too.
        World.Ticks = () => _now;
        _harbour = new Harbour();
        _world = _harbour.World;
    }

    public void Dispose()
    {
        World.Ticks = _clock;
        _harbour.Dispose();
    }

    [Fact]
    public void A_clock_that_is_set_back_holds_nothing_up()
    {
        // The calendar reads two clocks. At the second look the wall clock has fallen from 10 h to
        // 9 h while the steady one went from 5 to 6, so Now goes on from its old value by that 1
        // ms. At the third the wall clock is ahead again, and Now follows it though the steady one
        // stood still.
        long clock = 10 * Hour, steady = 5;
        var calendar = new Calendar(() => clock, () => steady);
        Assert.Equal(10 * Hour, calendar.Now);
        (clock, steady) = (9 * Hour, 5 + Wait);
        Assert.Equal(10 * Hour + Wait, calendar.Now);
        // The machine may have slept.
        clock = 20 * Hour;
        Assert.Equal(20 * Hour, calendar.Now);
    }

    [Fact]
    public void A_day_ends_when_it_does_where_the_server_stands()
    {
        // There no zone can be named.
        if (OperatingSystem.IsWindows())
            return;
        string? here = Environment.GetEnvironmentVariable("TZ");
        // _now stands still between the calls, so both zones look at one moment: at UTC+14 and
        // UTC-10 the dates differ by one day at whatever hour the test runs.
        long TodayIn(string? zone)
        {
            Environment.SetEnvironmentVariable("TZ", zone);
            // TimeZoneInfo keeps the local zone once it has read it; without this the changed TZ
            // would go unnoticed.
            TimeZoneInfo.ClearCachedData();
            return _world.Today();
        }
        // There are 24 hours between them.
        Assert.Equal(1, TodayIn("Pacific/Kiritimati") - TodayIn("Pacific/Honolulu"));
        TodayIn(here);
    }

    [Fact]
    public void So_many_are_allowed_within_a_time_however_many_others_ask()
    {
        var limit = new RateLimit(2, TimeSpan.FromSeconds(10));
        // A look counts nothing, and says no as soon as the next one would be too many.
        int[] asks = [0, 1, 1, 0, 1];
        // With a limit of 2 the first look finds nothing counted, the next two asks fill it, and
        // then the look and the ask are both refused.
        Assert.Equal([true, true, true, false, false], asks.Select(more => limit.Allows("Ann", more)));
        for (int i = 0; i < 20_000; i++)
            limit.Allows($"{i}");
        // Who tries on in vain doesn't wait the longer for it.
        _now += 10_000;
        // After exactly 10,000 ms her two asks still count; one millisecond later they are
        // forgotten.
        Assert.False(limit.Allows("Ann"));
        _now += Wait;
        Assert.True(limit.Allows("Ann"));
    }

    [Theory]
    [InlineData(52, 40, Wish.Friendship)]
    [InlineData(41, 47, Wish.Party)]
    [InlineData(55, 60, Wish.Guild)]
    public void Whoever_stands_about_is_asked_once_for_what_his_neighbour_likes(float x, float z, Wish likes)
    {
        new Neighbours(_world, _harbour.Requests, _harbour.Services).MoveIn();
        Player guest = Come("guest", x, z);
        // The end is reckoned once, before the first step, so this makes 50 turns that lie 6
        // seconds apart.
        for (long late = _now + 5 * Minute; _now < late; _now += Minute / 10)
            _world.Turn();
        NeighbourRule neighbour = _world.Rules.Neighbours.Find(neighbour => neighbour.Wants == likes)!;
        (Wish, long)[] asked = [.. guest.Character.FriendRequests.Select(who => (Wish.Friendship, who)),
            .. guest.Invitations.Keys.Select(who => (Wish.Party, who)),
            .. guest.GuildInvitations.Values.Select(guild => (Wish.Guild, guild.Inviter))];
        // All three kinds of invitation are compared as one list, so a second asking, another kind
        // or another neighbour would fail.
        Assert.Equal([(likes, neighbour.Id)], asked);
        WorldEntity seen = ((Ear)guest.Link).Picture().Entities[neighbour.Id];
        Assert.Equal((neighbour.Name, neighbour.Sex, neighbour.Job, neighbour.Level),
            (seen.Name, seen.Gender, (int)seen.TemplateId, seen.Level));
        Assert.Equal(neighbour.Worn.OrderBy(piece => piece.Key).Select(piece => (long)piece.Value), seen.Equip);
        Assert.All(neighbour.Looks, look => Assert.Equal(look.Value, seen.Appearances.GetValueOrDefault(look.Key)));
    }

    /// <summary>Between the login and the game one may have a cup of tea, and no more than that.</summary>
    [Fact]
    public async Task Whoever_neither_asks_nor_plays_for_long_makes_room()
    {
        using var door = new DeafDoor();
        async Task<GateLink> LogInAsync(string name)
        {
            GateLink link = await door.CallAsync(_world);
            _harbour.Services.Answer(link, "LoginService.verifySdk",
                new Dictionary<object, object?> { ["Ticket"] = _world.Accounts.LogIn(name, "soup").Ticket });
            return link;
        }
        GateLink asleep = await LogInAsync("asleep"), plays = await LogInAsync("plays");
        Ear game = new(_world) { Account = "plays" }, other = new(_world) { Account = "another" };
        _world.Links.UnionWith([game, other]);
        foreach (int minutes in (int[])[10, 10])
        {
            Assert.True(asleep.Channel.IsOpen);
            // Both games are heard in each round, lest they fall silent themselves. The link of
            // "plays" lasts because a game of the same account is there; the game of "another"
            // does nothing for "asleep", which is still open after 10 minutes and must go after
            // 20.
            game.LastHeard = other.LastHeard = _now += minutes * Minute;
            _world.Turn();
        }
        Assert.True(SpinWait.SpinUntil(() => !asleep.Channel.IsOpen, Minute));
        Assert.True(plays.Channel.IsOpen);
    }

    /// <summary>Others can cause any number of messages for somebody in a moment: that is no reason to hang up.</summary>
    [Fact]
    public async Task Only_who_takes_nothing_for_long_is_given_up()
    {
        const int Many = 20_000;
        using var door = new DeafDoor();
        GateLink link = await door.CallAsync(_world);
        void Say(int frames)
        {
            for (int i = 0; i < frames; i++)
                link.Send(GateFrame.EntityMessageIn, new byte[1000]);
            link.Release();
        }
        // That is 20 MB against socket buffers of 4096 bytes, so nearly all of it has to wait in
        // the server.
        Say(Many);
        Say(1);
        Assert.True(link.Channel.IsOpen);
        _now += SharedRules.SilenceMs;
        // The link is looked at right after this frame, without any waiting, so sending or
        // releasing must itself have closed it.
        Say(1);
        Assert.False(link.Channel.IsOpen);
    }

    [Fact]
    public async Task However_many_take_nothing_no_thread_waits_for_them()
    {
        const int Many = 100;
        using var door = new DeafDoor();
        async Task SpeakAsync()
        {
            for (int i = 0; i < Many; i++)
            {
                GateLink link = await door.CallAsync(_world);
                link.Send(GateFrame.EntityMessageIn, new byte[1 << 20]);
                link.Release();
            }
        }
        // This counts real time, not _now. If a link waited for its reader, the hundred frames of
        // 1 MiB would not get done and WaitAsync would throw.
        await SpeakAsync().WaitAsync(TimeSpan.FromMilliseconds(SharedRules.SilenceMs));
    }

    [Theory]
    [InlineData("stands in the open", true)]
    [InlineData("looks at what a shop has", false)]
    [InlineData("reads what he has asked for", false)]
    public void Whoever_is_busy_is_not_spoken_to(string does, bool isFree)
    {
        Player player = _world.Bring(_world.SceneOf(Town), 41, 46);
        player.Ready = true;
        if (does.Contains("shop", StringComparison.Ordinal))
        {
            StandRule keeper = player.Scene.Rule.Stands.First(stand => stand.Npc == _world.Rules.Wares[0].Npc);
            (player.X, player.Z) = (keeper.X, keeper.Z + 3);
        }
        // A walk to the spot where he already is, with BStop set, counts as stopping there and
        // starts his idle time anew.
        void Step() => _harbour.Requests.Run(player.Link, MessageId.Walk,
            new WalkReq { Pos = new Vec3 { X = player.X, Z = player.Z }, BStop = true }.ToByteArray());
        Step();
        Assert.False(player.IsIdle);
        _now += Wait;
        if (does.Contains("asked", StringComparison.Ordinal))
            _harbour.Requests.Run(player.Link, MessageId.Revive, []);
        _now += 2 * Minute;
        Assert.Equal(isFree, player.IsIdle);
        (player.X, player.Z) = (41, 46);
        // A fresh step in the open ends the visit to the shop and outdates the request, so a
        // minute later he is idle in all three cases.
        Step();
        Assert.False(player.IsIdle);
        _now += Minute;
        Assert.True(player.IsIdle);
    }

    private Player Come(string name, float x, float z)
    {
        var character = new Character { Id = _world.Store.NextId(), Account = name, Name = name, Scene = Town, X = x, Z = z };
        _world.Accounts.Add(character);
        var link = new Ear(_world) { Account = name };
        _world.Enter(link, character);
        _world.Arrive(link.Player!);
        return link.Player!;
    }

    /// <summary>Behind it games are called that never listen.</summary>
    private sealed class DeafDoor : IDisposable
    {
        private readonly TcpListener _door = new(IPAddress.Loopback, 0);
        private readonly List<IDisposable> _open = [];

        public DeafDoor() => _door.Start();

        public async Task<GateLink> CallAsync(World world)
        {
            var game = new TcpClient { ReceiveBufferSize = 4096 };
            await game.ConnectAsync((IPEndPoint)_door.LocalEndpoint);
            Socket line = await _door.AcceptSocketAsync();
            // Small buffers at both ends fill up after a few kilobytes, so that a game that
            // doesn't read is soon felt by the sender.
            line.SendBufferSize = 4096;
            ClientChannel channel = ClientChannel.Accept(line, (_, _, _) => { }, _ => { });
            _open.AddRange([game, channel]);
            return new GateLink(channel, world);
        }

        public void Dispose()
        {
            _open.ForEach(end => end.Dispose());
            _door.Dispose();
        }
    }
}
