/*
 * Checks rules that need no server: how times, numbers, names and answers are worded, in which
 * order messages show, how ways are found, how the map is built and how the camera is turned. Most
 * tests hand values to a static method or a freshly built object and compare the result. Those
 * that need game data wait for Desk.OwnAsync first, and those in which time matters move it
 * themselves, by Clock.Step, Host.Frame or repeated calls of Stream. The class keeps no fields, so
 * each test sets up what it works on.
 */
using System.Numerics;
using Proxa;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>What screens work out by themselves.</summary>
public sealed class RuleTests
{
    /// <summary>
    /// Time below zero reads as none. Smaller units are cut off, not rounded: 86399 s are 23h 59m
    /// 59s and stay "23h59m", and 190000 s are 2 days and 17200 s, of which only the 4 full hours
    /// show.
    /// </summary>
    [Theory]
    [InlineData(-5, "0s")]
    [InlineData(59, "59s")]
    [InlineData(60, "1m0s")]
    [InlineData(3599, "59m59s")]
    [InlineData(86399, "23h59m")]
    [InlineData(190000, "2d4h")]
    public void Times_show_their_two_largest_units(long seconds, string text) =>
        Assert.Equal(text, Durations.Tight(seconds));

    /// <summary>
    /// One unit is enough here, and it changes late: 119.4 s are still told in seconds, 125 s are
    /// "2m". Only the short time keeps a decimal, 2.46 becoming 2.5, and 7300 s lose their 1m 40s.
    /// </summary>
    [Theory]
    [InlineData(2.46f, "2.5s")]
    [InlineData(119.4f, "119s")]
    [InlineData(125, "2m")]
    [InlineData(7300, "2h")]
    public void Cooldowns_are_short(float seconds, string text) => Assert.Equal(text, Durations.Rest(seconds));

    /// <summary>
    /// Plain rounding would tell lies at both ends: 1 of 1000 is 0.1% and must read 1%, 995 of 1000
    /// is 99.5% and must read 99%. Only 0 gives "0%" and only full health "100%". A maximum of 0
    /// gives "0%" too, so it mustn't be divided by.
    /// </summary>
    [Theory]
    [InlineData(0, 0, "0%")]
    [InlineData(1, 1000, "1%")]
    [InlineData(995, 1000, "99%")]
    [InlineData(1000, 1000, "100%")]
    [InlineData(0, 1000, "0%")]
    public void The_living_never_show_nothing_and_the_hurt_never_all(long hp, long most, string text) =>
        Assert.Equal(text, TargetAvatarInfoHud.HpPercent(hp, most));

    [Theory]
    [InlineData("Ann", 3, "Ann")]
    [InlineData("一二三四五六七八", 16, "一二三四五六七")]
    [InlineData("0123456789👋🏽", 18, "0123456789")]
    public void Names_are_measured_and_cut_between_letters(string name, int length, string cut)
    {
        // Length is width, not a count of chars: the eight Chinese signs count 2 each and make 16.
        // The hand with its skin tone adds 8 to the ten digits.
        Assert.Equal(length, SharedRules.LengthOfName(name));
        // Seven Chinese signs fill the 14 exactly. The hand would bring the digits to 18, and it
        // goes together with its skin tone, since half of it would be another sign.
        Assert.Equal(cut, ChooseRolePanel.Shorten(name, 14));
    }

    [Fact]
    public void A_players_text_carries_no_marks_however_it_is_nested()
    {
        // Taking out the inner closing mark joins the pieces around it to a new one, so one pass
        // isn't enough. The mark in capitals has to go as well. The size mark may stay, because
        // within noparse it is only text.
        string plain = Wording.Plain("</nopar</noparse>se><size=300>Big</NOPARSE>");
        Assert.Equal("<noparse><size=300>Big</noparse>", plain);
    }

    /// <summary>
    /// A long holds times far beyond what a date can, which ends with the year 9999. So the largest
    /// has to be held to the last day instead of throwing. The date stands after the hour, and
    /// EndsWith leaves the hour open.
    /// </summary>
    [Theory]
    [InlineData(long.MinValue, "")]
    [InlineData(0, "")]
    [InlineData(long.MaxValue, "9999-12-31")]
    public void A_time_that_never_comes_is_the_last_day(long time, string date) =>
        Assert.EndsWith(date, Wording.DateMinute(time));

    [Fact]
    public void Numbers_and_dates_are_as_short_as_they_can_be_and_no_shorter()
    {
        // Up to 999,999 each digit is shown. From a million on one decimal is left, and it goes
        // when it is zero, so 3,000,000,000 is "3B" and not "3.0B".
        Assert.Equal(["999,999", "1.2M", "999.9M", "3B"],
            new long[] { 999_999, 1_234_567, 999_900_000, 3_000_000_000 }.Select(Wording.Short));
        // The kind decides how the same 1250 is read: 0 as a plain number, 1 as hundredths of a
        // percent, 2 as hundredths.
        Assert.Equal(["1,250", "12.5%", "12.5"], Enumerable.Range(0, 3).Select(kind => Wording.AttrValue(1250, kind)));
        // The time is built as local time, so the expected text holds in whatever zone the test
        // runs. DateMinute is told no unit: it gets about 1.7 billion as seconds and a thousand
        // times that as milliseconds, and must tell them apart by size.
        var evening = new DateTimeOffset(new DateTime(2024, 3, 1, 21, 5, 0, DateTimeKind.Local));
        Assert.All([evening.ToUnixTimeSeconds(), evening.ToUnixTimeMilliseconds()],
            time => Assert.Equal("21:05 2024-03-01", Wording.DateMinute(time)));
    }

    [Fact]
    public async Task A_player_hears_how_his_request_ended()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        // Packs all that a player notices of one request into a single text: whether it was
        // granted, the message shown now, and whether the callback ran. The callback stands for
        // closing a window, which must only happen on success.
        async Task<string> End(Task<Answer> request)
        {
            UiContext game = desk.Game(data);
            string said = "";
            bool granted = await game.DoAsync(request, "Sold.", () => said = " (the window closes)");
            return $"{granted}: {game.Messages.Now}{said}";
        }
        // Code 0 is the only grant here. A refusal without a text of its own is told by its code,
        // and a failed task is turned into false and its message instead of throwing at whoever
        // awaits DoAsync.
        Assert.Equal("True: Sold. (the window closes)", await End(Task.FromResult(new Answer(0, null))));
        Assert.Equal("False: Refused (code 7).", await End(Task.FromResult(new Answer(7, null))));
        Assert.Equal("False: nobody spoke", await End(Task.FromException<Answer>(new TimeoutException("nobody spoke"))));
    }

    [Fact]
    public void Answers_come_at_once_and_news_wait_for_their_turn()
    {
        var clock = new Clock();
        var messages = new Messages(clock);
        var read = new List<string>();
        messages.Tell("Bought.");
        messages.Announce("Job level up! Job Lv.2");
        messages.Announce("Base level up! Lv.2");
        // Hushing holds back the two announcements but not the answer that is already there.
        messages.Hushed = true;
        Assert.Equal("Bought.", messages.Now);
        // After 4 s the answer has run out. Nothing takes its place while hushed, though two
        // announcements are waiting.
        clock.Step(4);
        Assert.Equal("", messages.Now);
        messages.Hushed = false;
        // This comes last and is still read first, since an answer goes ahead of waiting news.
        messages.Tell("Sold.");
        // Each message must still be there after 2 s and be gone after 3.1 s, when the next one
        // shows. The loop ends with the first empty text, so a gap between two messages would cut
        // the list short.
        for (; messages.Now.Length > 0; clock.Step(1.1))
        {
            read.Add(messages.Now);
            clock.Step(2);
            Assert.Equal(read[^1], messages.Now);
        }
        Assert.Equal(["Sold.", "Job level up! Job Lv.2", "Base level up! Lv.2"], read);
    }

    /// <summary>
    /// The entity is called Ann in each row, yet monster and NPC take their names from the game
    /// data by template. The player has the same template number as the NPC and must keep his own
    /// name.
    /// </summary>
    [Theory]
    [InlineData(WorldEntity.Monster, 3001, "Moss Hog  Lv.1", "Moss Hog")]
    [InlineData(WorldEntity.Npc, 2001, "Captain Brindle", "Captain Brindle")]
    [InlineData(WorldEntity.Player, 2001, "Ann", "Ann")]
    public async Task Only_creatures_in_the_world_wear_their_level_in_the_name(int kind, long template, string shown, string bare)
    {
        GameDataStore data = await Desk.OwnAsync();
        var entity = new WorldEntity { Kind = kind, TemplateId = template, Name = "Ann" };
        Assert.Equal((shown, bare), (WorldView.NameOf(entity, data), WorldView.BareNameOf(entity, data)));
    }

    [Fact]
    public async Task Ways_lead_around_what_stands_there_and_every_step_can_be_walked()
    {
        GameDataStore data = await Desk.OwnAsync();
        NavGrid grid = (await data.LoadNavAsync(101))!;
        // Across the harbour's square: its fountain is in between.
        Vector3 from = new(46, grid.WalkHeight(46, 34, 0)!.Value, 34), to = new(46, grid.WalkHeight(46, 56, 0)!.Value, 56);
        // If the straight line were free, the rest would prove nothing about going around.
        Assert.False(grid.CanWalk(from.X, from.Y, from.Z, to.X, to.Z, out _));

        // Find gives null when there is no way, so the result is only used here because one must
        // exist.
        List<Vector3> way = PathFinder.Find(grid, from, to)!;
        Vector3 at = from;
        foreach (Vector3 next in way)
        {
            // Each step is tried from where the last one ended, so a way whose points are fine but
            // whose lines cut a corner fails too.
            Assert.True(grid.CanWalk(at.X, at.Y, at.Z, next.X, next.Z, out _), $"from {at} to {next}");
            at = next;
        }
        // The way may end a little beside the goal, up to 1.5 away.
        Assert.InRange(Vector3.Distance(at, to), 0, 1.5f);
        Assert.Null(PathFinder.Find(grid, from, new Vector3(-50, 0, -50)));
    }

    [Theory]
    [InlineData(50, 40)]
    [InlineData(50.5f, 48.5f)]
    public async Task Who_wants_onto_the_bridge_does_not_end_below_it(float x, float z)
    {
        // The bridge has ground above ground: at the goal one can stand at height 0 and also below
        // -3. The second row starts straight under the goal, with the same x and z, so a search
        // that leaves out the height would think it had arrived.
        NavGrid grid = (await (await Desk.OwnAsync()).LoadNavAsync(102))!;
        Vector3 at = new(x, grid.WalkHeight(x, z, -3)!.Value, z);
        Assert.True(at.Y < -3);
        foreach (Vector3 next in PathFinder.Find(grid, at, new Vector3(50.5f, 0, 48.5f))!)
        {
            Assert.True(grid.CanWalk(at.X, at.Y, at.Z, next.X, next.Z, out float height), $"from {at} to {next}");
            // The height comes from the walk itself, not from the way's point. With two floors at
            // one place this tells on which of them the player really is.
            at = next with { Y = height };
        }
        // Compared exactly, height included: ending under the bridge would differ only in Y.
        Assert.Equal(new Vector3(50.5f, 0, 48.5f), at);
    }

    [Fact]
    public void The_ground_is_built_around_the_player_and_far_ground_goes()
    {
        // Thirty blocks in a row, all alike, so that one block of cells serves them all.
        const int Blocks = 30, Size = 16, Cells = 48 + Blocks * 16;
        // Head and table take 48 + 30 * 16 = 528 bytes, and the one shared block has 16 * 16 cells
        // of 4 bytes, which makes 1552 in all.
        byte[] file = new byte[Cells + Size * Size * 4];
        void Write(int at, int value) => BitConverter.TryWriteBytes(file.AsSpan(at), value);
        Write(20, Blocks * Size);
        Write(24, Size);
        Write(28, Size);
        // Each entry of the table begins with the place of its block's cells, and all thirty name
        // the same place.
        for (int i = 0; i < Blocks; i++)
            Write(48 + i * 16, Cells);
        for (int at = Cells; at < file.Length; at += 4)
            file[at] = 0x80;
        var parent = new SceneObject("map");
        var map = new MapRenderer(new ContentFiles("none", "none"), parent);
        map.Show(new NavGrid(file));
        var built = new List<(int, bool)>();
        // Each call builds three blocks at most, so nine take three calls. Ready only comes with
        // the fourth, the first call that finds nothing left to build.
        for (int i = 0; i < 4; i++)
        {
            map.Stream(new Vector3(8, 0, 8));
            built.Add((parent.Children.Count, map.Ready));
        }
        Assert.Equal([(3, false), (6, false), (9, false), (9, true)], built);

        // The player is now in the middle of block 10. Block 0, ten blocks away, has to go, while
        // block 1, nine away, stays. Ready holds after this single call: it isn't taken back when
        // the player walks on.
        map.Stream(new Vector3(8 + 10 * Size, 0, 8));
        Assert.True(map.Ready);
        Assert.DoesNotContain(parent.Children, block => block.Name == "map 0,0");
        Assert.Contains(parent.Children, block => block.Name == "map 1,0");
        map.Clear();
        Assert.Empty(parent.Children);
    }

    [Fact]
    public void The_world_is_not_mirrored()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        host.Input.ScreenSize = new Vector2(1280, 720);
        var view = new WorldView(host) { Zoom = 16 };
        // The view follows frame by frame, so it gets 200 frames, 4 s in all, before it is asked
        // where things are.
        for (int i = 0; i < 200; i++)
        {
            host.Frame(0.02);
            view.Sync(new WorldState(() => 0), new GameDataStore(host.Files), Vector3.Zero, 0, 0);
        }
        // Three points tell the directions: along x the screen's X must grow, along z it must
        // shrink, and Y must grow for both. In a mirrored world the distances would be the same,
        // so only the signs show it. The 20 pixels keep rounding from deciding.
        Vector3 self = view.Cam.ToScreen(Vector3.Zero), right = view.Cam.ToScreen(new Vector3(4, 0, 0)),
            ahead = view.Cam.ToScreen(new Vector3(0, 0, 4));
        Assert.True(right.X > self.X + 20 && right.Y > self.Y + 20, $"{self} {right}");
        Assert.True(ahead.X < self.X - 20 && ahead.Y > self.Y + 20, $"{self} {ahead}");
    }
}
