/*
 * Tries the season's activities through their panels: notes found in the world, shares of the
 * song, and the tune played on five keys. Some tests connect a Visitor to the server fixture, and
 * prepare saved state before he comes. Others need no connection and feed a WorldState or the HUD
 * directly. In both kinds a Desk drives the screen by frames, so what a click or message changes
 * is checked only after a frame or within Until.
 */
using System.Globalization;
using System.Numerics;
using System.Text.Json.Nodes;
using OrrinKRAE.Server;
using OrrinKRAE.Server.Tests;
using Proxa;
using Vantor.Client.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>The activities as a player meets them, against the real server.</summary>
public sealed class ActivityPanelTests(ServerFixture server) : IClassFixture<ServerFixture>
{
    [Fact]
    public async Task A_note_hangs_where_it_was_lost_until_it_is_found()
    {
        await server.PrepareAsync("Finder", finder => (finder["X"], finder["Z"]) = (46, 12));
        GameDataStore data = await Desk.OwnAsync();
        using Visitor visitor = await Visitor.ComeAsync(server.Address, "Finder");
        using var desk = new Desk();
        UiContext game = desk.Game(visitor, data);
        var clues = game.Get<SeasonEveClues>();
        // Each call ticks the clues before it counts, so Until moves them on merely by asking
        // again.
        WorldEntity[] Notes()
        {
            clues.Tick();
            return [.. visitor.Look().Entities.Values.Where(entity => entity.IsLocal)];
        }
        desk.Until(() => Notes().Length == 4);
        // One certain note, that with the smallest Z, is reached. The count must then fall from
        // four to three.
        Assert.True(game.Get<MinigameActions>().Reached(Notes().MinBy(note => note.Z)!));
        desk.Until(() => game.Ui.Find<SeasonEveClueNotePanel>() is { IsOpen: true });
        desk.Until(() => Notes().Length == 3);
    }

    /// <summary>
    /// The first visit is over before the restarts, which edit what the server has kept: the song's
    /// common energy is set to the first reward's mark, and the singer is marked as having played.
    /// Only then does he come again to claim.
    /// </summary>
    [Fact]
    public async Task Whoever_claims_his_share_of_the_song_reads_what_it_is()
    {
        using (Visitor first = await Visitor.ComeAsync(server.Address, "Singer"))
            await first.Client.RequestAsync(MessageId.Activity,
                new CommonActivityReq { ActivityId = SharedRules.Song, SeasonEveGetInfo = new() });
        server.Restart<Festival>(Festival.Kind, _ => true, song => song["Energy"] = SharedRules.SongRewards[0]);
        // The array holds the single number 1; it is not a length.
        server.Restart("Singer", singer => singer["Pastimes"]!["Played"] = new JsonArray(1));
        GameDataStore data = await Desk.OwnAsync();
        using Visitor visitor = await Visitor.ComeAsync(server.Address, "Singer");
        using var desk = new Desk();
        using var visit = new Visit(desk.Game(visitor, data));
        desk.Host.Tick = () => visit.Tick(default);
        visit.Game.OpenByName("UI_Sys_Season_EvePlayPanel");
        // Progress above zero shows that the song's state has come from the server. Claim is
        // touched only after that.
        desk.Until(() => visit.Game.Get<SeasonEve>().GlobalProgress > 0);
        desk.Touch("Claim");
        desk.Until(() => visit.Game.Messages.Now == "6 × Raffle Ticket, 3 × Brave Bun");
    }

    [Fact]
    public async Task A_wrong_note_begins_the_tune_anew_and_the_last_right_one_ends_it()
    {
        GameDataStore data = await Desk.OwnAsync();
        using Visitor visitor = await Visitor.ComeAsync(server.Address, "Pianist");
        using var desk = new Desk();
        UiContext game = desk.Game(visitor, data);
        Assert.True(game.Get<MinigameActions>().TryRun(["350", "1", "153"]));
        // Looked up afresh at each call, so the list is empty once the keys are gone.
        SceneObject[] Keys() => [.. game.Ui.LayerRoot(UiLayer.TopBar).Collect<Button>()
            .Where(key => key is { Running: true, Object.Name: "Pic_PlayPerformBg" }).Select(key => key.Object)];
        desk.Until(() => Keys().Length == 5);
        // Whoever misses a note doesn't walk away.
        desk.Until(() => desk.Host.Screen.Hit(new Vector2(3)) is not null);
        // The tune is read like a line.
        float[] notes = [.. game.Ui.LayerRoot(UiLayer.TopBar).Collect<LayoutRect>()
            .Where(note => note is { Running: true, Object: { Name: "Picture", Parent.Name: "Note" } })
            .Select(note => note.Corners.A.X)];
        // Holds only if the left edges strictly rise: 10, 20, 20 fails because Distinct drops one,
        // and 20, 10 fails because of the order.
        Assert.Equal(notes.Order().Distinct(), notes);
        // An empty list would pass the comparison above.
        Assert.NotEmpty(notes);
        // Notes count from 1 and the array from 0, so note 1 clicks Keys()[0].
        void Play(params int[] notes) => Array.ForEach(notes, note => Keys()[note - 1].Get<Button>()!.Click());
        // The tune is 1 3 5 3 4 2 1 1, and the 2 in fourth place is wrong. Were wrong notes merely
        // passed over, the later 3, 4, 2, 1, 1 would complete it here. Keys that are still there
        // prove that it began anew.
        Play(1, 3, 5, 2, 3, 5, 3, 4, 2, 1, 1);
        desk.Frame();
        Assert.NotEmpty(Keys());
        Play(1, 3, 5, 3);
        // Whoever looks at something else meanwhile goes on where he was.
        game.OpenByName("UI_Sys_TaskPanel");
        desk.Frame();
        desk.Ui.CloseTop();
        desk.Frame();
        // These four complete the tune only if the four played before the panel opened still
        // count.
        Play(4, 2, 1, 1);
        desk.Until(() => Keys().Length == 0);
        // The stone is told. It is far away, and that is said, too.
        desk.Until(() => game.Messages.Now.Length > 0);
    }

    /// <summary>
    /// The layout given here is one bare box without any place for notes. The HUD must still start
    /// and show its five keys.
    /// </summary>
    [Fact]
    public async Task A_tune_can_be_played_where_no_screen_has_a_place_for_its_notes()
    {
        GameDataStore data = await Desk.OwnAsync();
        using Desk desk = Desk.With("""{"nodes":[{"off":1,"rt":[0,0,1,1,0,0,0,0,0.5,0.5],"c":[{"t":"box"}]}]}""",
            "ui_sys_season_movementplayhudwidget");
        var game = new MusicGameHud(desk.Game(data), 1, _ => { });
        desk.Ui.Open(new Holder(game));
        Assert.True(game.Start());
        desk.Frame();
        Assert.Equal(5, desk.Seen<Button>().Count(key => key.Object.Name == "Pic_PlayPerformBg"));
    }

    /// <summary>
    /// Time passes only by the seconds given to Frame, so hints and the clock can be checked to the
    /// second without waiting for them.
    /// </summary>
    [Fact]
    public async Task Whoever_hesitates_is_shown_the_next_note_until_his_time_is_up()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        var ends = new List<bool>();
        var game = new MusicGameHud(desk.Game(null!, new WorldState(() => 0), data), 1, ends.Add);
        desk.Ui.Open(new Holder(game));
        Assert.True(game.Start());
        // The keys that move and shine, counted from the left.
        string After(int seconds)
        {
            // Whole seconds go by one frame at a time, not in one leap.
            for (; seconds > 0; seconds--)
                desk.Frame(1);
            Picture[] keys = [];
            // One that begins to shine isn't seen before its other picture is there, and no time may pass meanwhile.
            SpinWait.SpinUntil(() =>
            {
                desk.Frame(0);
                keys = [.. desk.Seen<Picture>().Where(key => key.Object.Name == "Pic_PlayPerformBg")];
                return keys.Length == 5;
            }, Visitor.Patience);
            // A key at rest is white and its corner lies on a whole number. Any other is named by
            // its place from the left, so an empty string means that no key gives a hint. If five
            // keys never show, SpinUntil gives up without failing, and the last ones seen are
            // judged.
            return string.Join(' ', Enumerable.Range(1, keys.Length)
                .Where(i => keys[i - 1] is var key && (key.Color != Color.White || key.Object.Rect!.Corners.B.Y % 1 != 0)));
        }
        // As a player reads it, in seconds.
        double Left() => TimeSpan.ParseExact(desk.Seen<Label>().Select(label => label.Text).First(text => text.Contains(':')),
            "mm':'ss", CultureInfo.InvariantCulture).TotalSeconds;
        After(2);
        double left = Left();
        // The order matters, as a tuple is worked out from left to right: one second without a
        // hint, four more until key 1 shows, and only then the clock is read, 5 seconds lower.
        Assert.Equal(("", "1", 5), (After(1), After(4), left - Left()));
        // The right note takes the hint away and begins the wait again. After 3 seconds there is
        // nothing, and after 7 the tune's second note, 3, is shown.
        game.Press(1);
        Assert.Equal(("", "3"), (After(3), After(4)));
        Assert.Empty(ends);
        After(200);
        // Comparing the whole list also proves that the end was told just once, and as a failure.
        Assert.Equal([false], ends);
    }

    [Fact]
    public async Task What_was_opened_about_a_note_is_gone_when_the_song_is_done()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        var world = new WorldState(() => 0);
        // Pushes a whole activity record with this one chapter, just as a message from the server
        // would bring it.
        void Tell(PlayerSeasonEveChapterInfo song)
        {
            var all = new PlayerActivityParam { SeasonEve = new PlayerActivitySeasonEve { ChapterInfo = { [1] = song } } };
            world.PushRecord(MessageId.SyncActivities,
                new DBNewActivityInfo { ActivityInfo = { [117] = new PlayerActivityInfo { ActivityParam = all } } });
        }
        // Place 1 already has its note, 3, and place 2 has none. So a click on the first opens a
        // hint, and on the second a choice.
        Tell(new PlayerSeasonEveChapterInfo { Notes = { [1] = 3 } });
        var panel = new SeasonEveShowPanel(desk.Game(null!, world, data), 1);
        desk.Ui.Open(panel);
        // The views count from 0 and the song's places from 1: notes[0] is place 1.
        Views<MovementWindowView.NotesView> notes = new MovementWindowView(panel.View).Notes;
        SceneObject hint = notes[0].Hint!, choice = notes[1].Choice!;
        foreach (int place in (int[])[0, 1])
            notes[place].Press!.Get<Button>()!.Click();
        desk.Frame();
        // Both must be open first, or their being closed at the end would prove nothing.
        Assert.Equal((true, true), (hint.Active, choice.Active));
        Tell(new PlayerSeasonEveChapterInfo { IsFinish = true });
        desk.Frame();
        Assert.Equal((false, false), (hint.Active, choice.Active));
    }

    /// <summary>
    /// Each call of desk.Game() stands for a new login. The choice is written through one game and
    /// read through the next, so it must be kept where both can reach it and not in the game's own
    /// state.
    /// </summary>
    [Fact]
    public void Notes_that_were_chosen_wait_for_whoever_logs_in_again()
    {
        using var desk = new Desk();
        desk.Game().Get<SeasonEve>().Picks(1)[6] = 3;
        Assert.Equal(3, desk.Game().Get<SeasonEve>().Picks(1)[6]);
    }
}
