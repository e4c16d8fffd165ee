/*
 * Checks the season's song, from finding and choosing its notes to playing and sharing it, and the
 * tune played on a singing stone. Three static tables hold rows that name a start, the steps taken
 * and what is then read, sent or closed; the theories run them against the scripted world. The
 * facts build a desk of their own where a row is not enough, mostly to control time, layouts or
 * server answers. The helpers at the end change the activity record or look for lost notes in the
 * midst of a row.
 */
using System.Globalization;
using System.Numerics;
using Google.Protobuf;
using OrrinKRAE.Server.Tests;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>
/// The festival's song: Ann has all notes but the last of its second movement. And the singing stones, on which one plays a tune.
/// </summary>
public sealed class SongTests(ScriptedWorld world, ServerFixture server)
    : IClassFixture<ScriptedWorld>, IClassFixture<ServerFixture>
{
    private const string Song = "UI_Sys_Season_EvePlayPanel";

    /// <summary>
    /// TakesTheTune is what the stone is asked with once the tune is played. The two notes compete
    /// for place 7 of the movement: 4 is picked by hand, 3 is the one found.
    /// </summary>
    private const int TakesTheTune = 143, ThirdNote = 3, FourthNote = 4;

    /// <summary>
    /// Place 7 is still empty, so Play sends nothing until a note is picked. After a refusal the
    /// pick is still there for the next Play. A found note beats a picked one: with 4 picked and 3
    /// found, 3 is sent. The later rows follow the one clue left, from the hint to the lost note
    /// itself.
    /// </summary>
    public static readonly Rows<Row> Composing = new()
    {
        At(Movement).Tap("Play").SaysNothing(),
        At(Movement).Tap("Normal_ClickEvent").Sees("| season_img_play_notehover04 |"),
        At(Movement).Tap("Normal_ClickEvent", "Note_ClickEvent", "Play").Says(Play(last: FourthNote)),
        At(Movement).Tap("Normal_ClickEvent", "Note_ClickEvent", "Play").Reads("Performance Successful"),
        At(Movement, Refused).Tap("Normal_ClickEvent", "Note_ClickEvent", "Play").Reads("Not yet! Something"),
        At(Movement, Refused).Tap("Normal_ClickEvent", "Note_ClickEvent", "Play").Answered().Tap("Play")
            .Says(Play(last: FourthNote)),
        At(Movement).Then(TheLastNoteIsFound).Reads("from both ends. | Play |"),
        At(Movement).Tap("Normal_ClickEvent", "Note_ClickEvent").Then(TheLastNoteIsFound).Tap("Play").Says(Play(last: ThirdNote)),

        At(Movement).Tap("Hint").Reads("nearby"),
        At(Movement).Tap("Hint").Then(now => now.Desk.Until(() => now.Game.Player.OnHisWay, "She doesn't go there.")),
        At(Movement).Then(IsElsewhere).Tap("Hint").Reads("(Pebble Harbour)"),
        At(Main).Then(MeetsALostNote).Reads("note 5").Tap("Continue").Closes(),
        At(Main).Then(MeetsALostNote).Reads("note 5").Then(TheLostNoteIsFound),
    };

    /// <summary>
    /// At 75% a reward is ready, and the claim names it by the key 2. For the poor player nothing
    /// is left below 100%, so the tap brings a message and sends no request.
    /// </summary>
    public static readonly Rows<Row> Sharing = new()
    {
        At(Song).Reads("Unlocks Tomorrow ... Unlocks in 3 d"),
        At(Song).Reads("100% gives 1 × Starlight Stone"),
        At(Song).Reads("Energy:75%").Tap("Lamps on the Water").Reads("Find four notes"),
        At(Song).Reads("Energy:75%").Tap("Everybody, Now").Reads("not started yet"),
        At(Song).Reads("Energy:75%").Tap("Claim").Says(MessageId.Activity, new CommonActivityReq
            { ActivityId = SharedRules.Song, SeasonEveClaimAward = new SeasonEveClaimAwardReq { ClaimId = { [2] = true } } }),
        At(Song).Reads("Energy:75%").Tap("Claim").Reads("Reward claimed."),
        At(Song, Refused).Reads("Energy:75%").Tap("Claim").Reads("Refused (code 5)"),
        // She has all that there is by now.
        At(Song, Poor).Reads("Energy:75%").Tap("Claim").SaysNothing(),
        At(Song, Poor).Reads("Energy:75%").Tap("Claim").Reads("unlocks at 100%"),
    };

    /// <summary>
    /// The clock is matched only as 02:5, so that a few seconds may pass. Seven right keys are
    /// enough for the request about the tune, the eighth closes the window, and Presses must lead
    /// to the same request as tapping.
    /// </summary>
    public static readonly Rows<Row> Playing = new()
    {
        At(SingingStone).Reads("| 02:5"),
        At(SingingStone).Tap("Give up").Closes(),
        At(SingingStone).Tap(Key(1), Key(3), Key(5), Key(3), Key(4), Key(2), Key(1))
            .Says(MessageId.NpcInteraction, Asked(TakesTheTune)),
        At(SingingStone).Tap(Key(1), Key(3), Key(5), Key(3), Key(4), Key(2), Key(1), Key(1)).Closes(),
        At(SingingStone).Then(Presses(1, 3, 5, 3, 4, 2, 1, 1)).Says(MessageId.NpcInteraction, Asked(TakesTheTune)),
    };

    [Theory, MemberData(nameof(Composing))]
    public Task One_finds_the_notes_of_a_movement(Words row) => Composing[row].TryAsync(world);

    [Theory, MemberData(nameof(Sharing))]
    public Task One_has_a_share_of_the_song(Words row) => Sharing[row].TryAsync(world);

    [Theory, MemberData(nameof(Playing))]
    public Task One_plays_on_a_singing_stone(Words row) => Playing[row].TryAsync(world);

    [Fact]
    public async Task A_note_hangs_where_it_was_lost_until_it_is_found()
    {
        await server.PrepareAsync("Finder", finder => (finder["X"], finder["Z"]) = (46, 12));
        GameDataStore data = await Desk.OwnAsync();
        using Visitor visitor = await Visitor.ComeAsync(server.Address, "Finder");
        using var desk = new Desk();
        UiContext game = desk.Game(visitor, data);
        var clues = game.Get<SeasonEveClues>();
        // Tick puts up the notes and takes them away, so it has to run before they are counted.
        WorldEntity[] Notes()
        {
            clues.Tick();
            return [.. visitor.Look().Entities.Values.Where(entity => entity.IsLocal)];
        }
        desk.Until(() => Notes().Length == 4);
        Assert.True(game.Get<MinigameActions>().Reached(Notes().MinBy(note => note.Z)!));
        desk.Until(() => game.Ui.Find<SeasonEveClueNotePanel>() is { IsOpen: true });
        desk.Until(() => Notes().Length == 3);
    }

    [Fact]
    public async Task How_far_the_song_has_come_is_asked_once_a_minute()
    {
        using var now = new Sitting(world, await Desk.OwnAsync());
        var answer = now.Server.Reply;
        int asked = 0;
        now.Server.Reply = heard =>
        {
            asked += heard.Id == MessageId.Activity ? 1 : 0;
            return answer(heard);
        };
        // Ninety steps of one second: the question goes out at the start and again after a minute,
        // so twice. AwaitAll settles the answers before the clock moves on.
        for (int second = 0; second < 90; second++)
        {
            now.Game.Get<SeasonEveClues>().Tick();
            now.AwaitAll();
            now.Desk.Frame(1);
        }
        Assert.True(asked == 2, $"In a minute and a half it is asked {asked} times.");
    }

    [Fact]
    public async Task A_wrong_note_begins_the_tune_anew_and_the_last_right_one_ends_it()
    {
        GameDataStore data = await Desk.OwnAsync();
        using Visitor visitor = await Visitor.ComeAsync(server.Address, "Pianist");
        using var desk = new Desk();
        UiContext game = desk.Game(visitor, data);
        Assert.True(game.Get<MinigameActions>().TryRun(["350", "1", "153"]));
        // Looked up anew at each use, since the keys vanish when the tune ends. They are found in
        // the order of their notes, so note n is at index n - 1.
        SceneObject[] Keys() => [.. game.Ui.LayerRoot(UiLayer.TopBar).Collect<Button>()
            .Where(key => key is { Running: true, Object.Name: "Pic_PlayPerformBg" }).Select(key => key.Object)];
        desk.Until(() => Keys().Length == 5);
        // Whoever misses a note doesn't walk away.
        desk.Until(() => desk.Host.Screen.Hit(new Vector2(3)) is not null);
        // The tune is read like a line.
        float[] notes = [.. game.Ui.LayerRoot(UiLayer.TopBar).Collect<LayoutRect>()
            .Where(note => note is { Running: true, Object: { Name: "Picture", Parent.Name: "Note" } })
            .Select(note => note.Corners.A.X)];
        // The positions must equal themselves sorted and without duplicates, so each note hangs
        // further right than the one before. An empty list would pass as well, hence the next
        // check.
        Assert.Equal(notes.Order().Distinct(), notes);
        Assert.NotEmpty(notes);
        void Play(params int[] notes) => Array.ForEach(notes, note => Keys()[note - 1].Get<Button>()!.Click());
        // The tune is 1 3 5 3 4 2 1 1, and the 2 in fourth place is wrong. If wrong notes were
        // merely skipped, the rest would still complete the tune and the keys would vanish; they
        // must stay.
        Play(1, 3, 5, 2, 3, 5, 3, 4, 2, 1, 1);
        desk.Frame();
        Assert.NotEmpty(Keys());
        // Half the tune, then another window is opened and closed. The remaining four notes must
        // complete it, which shows that the progress is kept.
        Play(1, 3, 5, 3);
        // Whoever looks at something else meanwhile goes on where he was.
        game.OpenByName("UI_Sys_TaskPanel");
        desk.Frame();
        desk.Ui.CloseTop();
        desk.Frame();
        Play(4, 2, 1, 1);
        desk.Until(() => Keys().Length == 0);
        // The stone is told. It is far away, and that is said, too.
        desk.Until(() => game.Messages.Now.Length > 0);
    }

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
            // Time passes here in steps of one second. The frames further down have no length, so
            // waiting for pictures costs the player nothing.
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
            // A key counts when its color isn't white or its lower edge isn't on a whole unit. The
            // numbers of such keys are joined, so an empty text means that no help is shown.
            return string.Join(' ', Enumerable.Range(1, keys.Length)
                .Where(i => keys[i - 1] is var key && (key.Color != Color.White || key.Object.Rect!.Corners.B.Y % 1 != 0)));
        }
        // As a player reads it, in seconds.
        double Left() => TimeSpan.ParseExact(desk.Seen<Label>().Select(label => label.Text).First(text => text.Contains(':')),
            "mm':'ss", CultureInfo.InvariantCulture).TotalSeconds;
        After(2);
        double left = Left();
        // Evaluated from left to right: 3 s after the start there is no help, after 7 s key 1 is
        // shown, and the clock has lost the 5 s since it was first read. Left must come last, or
        // these seconds would not have passed yet.
        Assert.Equal(("", "1", 5), (After(1), After(4), left - Left()));
        // A right note starts the waiting afresh, and the help then points to the second note of
        // the tune, 3.
        game.Press(1);
        Assert.Equal(("", "3"), (After(3), After(4)));
        Assert.Empty(ends);
        // 200 s are more than the clock has left. The end must be reported just once, as false.
        After(200);
        Assert.Equal([false], ends);
    }

    [Fact]
    public async Task What_was_opened_about_a_note_is_gone_when_the_song_is_done()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        var world = new WorldState(() => 0);
        void Tell(PlayerSeasonEveChapterInfo song)
        {
            var all = new PlayerActivityParam { SeasonEve = new PlayerActivitySeasonEve { ChapterInfo = { [1] = song } } };
            world.PushRecord(MessageId.SyncActivities,
                new DBNewActivityInfo { ActivityInfo = { [117] = new PlayerActivityInfo { ActivityParam = all } } });
        }
        Tell(new PlayerSeasonEveChapterInfo { Notes = { [1] = 3 } });
        var panel = new SeasonEveShowPanel(desk.Game(null!, world, data), 1);
        desk.Ui.Open(panel);
        // The first place has its note, so pressing it shows a hint; the second has none and
        // offers a choice. Both objects are taken now, so that the check after the end looks at
        // the same ones.
        Views<MovementWindowView.NotesView> notes = new MovementWindowView(panel.View).Notes;
        SceneObject hint = notes[0].Hint!, choice = notes[1].Choice!;
        foreach (int place in (int[])[0, 1])
            notes[place].Press!.Get<Button>()!.Click();
        desk.Frame();
        Assert.Equal((true, true), (hint.Active, choice.Active));
        Tell(new PlayerSeasonEveChapterInfo { IsFinish = true });
        desk.Frame();
        Assert.Equal((false, false), (hint.Active, choice.Active));
    }

    [Fact]
    public void Notes_that_were_chosen_wait_for_whoever_logs_in_again()
    {
        using var desk = new Desk();
        // Each Game call on the desk gives a new context, like a new login. The pick must turn up
        // in the second, so it can't live in the first alone.
        desk.Game().Get<SeasonEve>().Picks(1)[6] = 3;
        Assert.Equal(3, desk.Game().Get<SeasonEve>().Picks(1)[6]);
    }

    [Fact]
    public async Task A_late_answer_about_the_song_says_nothing_of_the_tune()
    {
        // Leaves requests unanswered while the client waits only one second, so the first request
        // fails with its answer still to come.
        using var server = new ScriptedServer { Reply = _ => null };
        using GameClient client = await server.EnterImpatientAsync(TimeSpan.FromSeconds(1));
        using var desk = new Desk();
        SeasonEve song = desk.Game(client: client).Get<SeasonEve>();
        Task found = song.FindClueAsync(1);
        desk.Until(() => found.IsFaulted);
        Task<CommonActivityRes> played = song.PlayAsync(1, [1, 2, 3, 4, 1, 2, 3]);
        // This plays the late answer to FindClueAsync. It bears the id that PlayAsync waits for,
        // too, yet must not be taken for its answer: played has to fail.
        server.Push(MessageId.Activity);
        desk.Until(() => played.IsCompleted);
        Assert.True(played.IsFaulted);
    }

    /// <summary>It comes before the window, or while one looks at it.</summary>
    [Fact]
    public async Task Whoever_has_played_a_tune_well_sees_what_he_is_given_for_it()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        using Visit visit = desk.Begin(world, data);
        // Puts the reward into the inbox like a message from the server and lets Tick handle it.
        // The count must be a single digit, as the check below looks for labels of one character.
        void Give(int count)
        {
            var reward = new GetRewardNotify { Rewards = { new ItemBaseInfo { ItemEntry = 301, Stack = count } } };
            world.Client.Inbox.Add(new ClientEvent(ClientEventKind.Game)
            {
                MsgId = MessageId.Reward, Body = reward.ToByteArray()
            });
            visit.Tick(default);
        }
        var window = new SeasonEveSuccessPanel(visit.Game);
        Give(5);
        Assert.True(desk.Ui.Open(window));
        Give(7);
        desk.Frame();
        Assert.Equal(["5", "7"], desk.Seen<Label>().Select(label => label.Text).Where(text => text is [>= '0' and <= '9']));
    }

    [Fact]
    public async Task Where_no_screen_shows_a_tune_one_reads_so_and_goes_on()
    {
        // The layout is broken JSON, so the tune has no window. The panel must not be open, and a
        // message has to say why nothing happens.
        GameDataStore data = await Desk.OwnAsync();
        using Desk desk = Desk.With("{", "ui_sys_season_movementplayhudwidget");
        UiContext game = desk.Game(data);
        game.Get<MinigameActions>().TryRun(["350", "1"]);
        Assert.Equal((false, "This Note Pillar cannot be played yet."),
            (game.Ui.Find<MusicGamePanel>() is { IsOpen: true }, game.Messages.Now));
    }

    [Fact]
    public async Task Songs_keep_to_what_was_agreed_on()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(server, "Singer");
        desk.Open(new SeasonEveShowPanel(desk.Game, 1));
        desk.Desk.Tap("Normal_ClickEvent");
        desk.Look();
        desk.Open(new SeasonEveClueNotePanel(1, 2, null));
        desk.Open(new SeasonEveSuccessPanel(desk.Game));
        desk.Open(new MusicGamePanel(desk.Game, 1, 0, 0));
        desk.End();
    }

    /// <summary>
    /// Fills place 7 with note 3 and marks the clues of the second movement as found, both within
    /// the one change that Sync makes to the record.
    /// </summary>
    private static Turn TheLastNoteIsFound => now =>
        now.Sync(MessageId.SyncActivities, now.Game.Me.Activities, all =>
        {
            PlayerSeasonEveChapterInfo song = all.ActivityInfo[SharedRules.Song].ActivityParam.SeasonEve.ChapterInfo[2];
            song.Notes[7] = ThirdNote;
            now.Game.Get<SeasonEve>().Clues(2).ForEach(clue => song.Clues[clue] = true);
        });

    private static Turn MeetsALostNote => now =>
    {
        now.Desk.Until(() => LostNotes(now).Count == 1, "No note is lost.");
        now.Game.Get<Encounters>().Meet(LostNotes(now)[0].Uid);
    };

    private static Turn TheLostNoteIsFound => now =>
    {
        now.Game.Me.Activities.Value.ActivityInfo[SharedRules.Song].ActivityParam.SeasonEve.ChapterInfo[2].Clues[201] = true;
        now.Desk.Until(() => LostNotes(now).Count == 0, "It is still there.");
    };

    /// <summary>
    /// Ticks first, because the notes come and go there. Callers repeat this through Until, so each
    /// look is also a tick.
    /// </summary>
    private static List<WorldEntity> LostNotes(Sitting now)
    {
        now.Game.Get<SeasonEveClues>().Tick();
        return [.. now.Game.World.Entities.Values.Where(somebody => somebody.IsLocal)];
    }

    private static Start Movement => new(now => now.Game.Ui.Open(new SeasonEveShowPanel(now.Game, 2)));

    private static string Key(int note) => $"Pic_PlayPerformBg #{note}";

    /// <summary>
    /// The request expected holds the known notes of Tune and the last one at place 7. Adding a key
    /// twice to a map field throws, so Tune must not hold a 7 itself.
    /// </summary>
    private static Wish Play(int last) => new(MessageId.Activity, new CommonActivityReq
    {
        ActivityId = SharedRules.Song,
        SeasonEvePlayChapter = new SeasonEvePlayChapterReq { ChapterId = 2, NoteIds = { Tune, { 7, last } } }
    });
}
