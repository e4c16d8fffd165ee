/*
 * Tests a festival song in several movements: finding hidden notes, playing a tune once its notes
 * are found, the shared progress with its rewards, and singing stones that give something once a
 * day. The tables pair a situation and a wish with the expected outcome and are run through Try.
 * Some facts run requests through a RequestTable and compare the answers with the stored Festival,
 * others read what the player is sent. The last two play the whole way through a client on a
 * running server.
 */
using System.Text.Json.Nodes;
using Google.Protobuf;
using Proxa;
using static OrrinKRAE.Server.Tests.Situations;
using static OrrinKRAE.Server.Tests.Wishes;

namespace OrrinKRAE.Server.Tests;

/// <summary>The song of the festival, its hidden notes, and the stones that sing.</summary>
public sealed class SongTests(Harbour harbour, ServerFixture server) : AtHarbour(harbour), IClassFixture<ServerFixture>
{
    /// <summary>
    /// Z = 12 brings him close enough to note 101. An empty outcome means that the wish is granted
    /// and changes nothing.
    /// </summary>
    public static readonly Rows<Deal> Finding = new()
    {
        { "a hidden note", player => player.Z = 12, Find(101), "notes +1" },
        { "a hidden note from afar", Beside(Tobb), Find(101), "TooFar" },
        { "a hidden note once more", (player => player.Z = 12) + Today(day => day.Found.Add(101)), Find(101), "" },
    };

    /// <summary>
    /// The tune has seven notes, but the four hidden ones are enough to play it. With three found
    /// even the right tune is refused as NotPlayed. Whoever has played it already hears Gone
    /// although that row gives him no notes, so this is looked at before the notes are.
    /// </summary>
    public static readonly Rows<Deal> Playing = new()
    {
        { "a song played right", Grown(Novice) + NotesFound(4), Play(1, 3, 2, 4, 2, 3, 1),
            "Raffle Ticket +4, Sun Pennies +25, experience +120, songs +1" },
        { "a song that he knows from others", NotesFound(3), Play(1, 3, 2, 4, 2, 3, 1), "NotPlayed" },
        { "a song played wrong", NotesFound(4), Play(1, 3, 2, 4, 2, 3, 2), "WrongNote" },
        { "a song played twice", Today(day => day.Played.Add(1)), Play(1, 3, 2, 4, 2, 3, 1), "Gone" },
        { "the last reward of the song", Nothing, ClaimReward(4), "Gone" },
    };

    /// <summary>
    /// 143 is both what is asked of the stone and what is remembered for the day. On a new day the
    /// gifts come again, but without another "songs +1". A running quest 110 is finished even by a
    /// stone that has given its gifts today, and then nothing else is given.
    /// </summary>
    public static readonly Rows<Deal> Stones = new()
    {
        { "what the stone gives", Beside(SingingStone), Interact(SingingStone, 143),
            "Raffle Ticket +2, Sun Pennies +10, songs +1" },
        { "what the stone gives once more", Beside(SingingStone) + Today(day => day.PlayedToday.Add(143)),
            Interact(SingingStone, 143), "StoneTired" },
        { "what the stone gives on a new day", Beside(SingingStone) + Today(day => day.PlayedToday.Add(143)) + Yesterday,
            Interact(SingingStone, 143), "Raffle Ticket +2, Sun Pennies +10" },
        { "a tune for a favour", Beside(SingingStone) + Today(day => day.PlayedToday.Add(143)) + Quest(110, TaskState.Running),
            Interact(SingingStone, 143), "quest 110: Finish" },
    };

    /// <summary>
    /// With notes 101 to 103 found, the next clue is the fourth, at index 3.
    /// </summary>
    public static readonly Rows<Told> Lines = new()
    {
        { $"First find the 4 lost notes of \"{Opening.Title}\". Next: {Opening.Clues[3].Hint}", NotesFound(3),
            Play(1, 3, 2, 4, 2, 3, 1) },
        { $"What you found of \"{Opening.Title}\" is right", NotesFound(4), Play(1, 3, 2, 4, 2, 3, 2) },
        { "The stone is pleased", Beside(SingingStone), Interact(SingingStone, 143) },
    };

    [Theory, MemberData(nameof(Finding))]
    public void A_note_is_found_where_it_is_hidden(Words row) => Try(Finding[row]);

    [Theory, MemberData(nameof(Playing))]
    public void Whoever_plays_right_what_he_has_found_is_rewarded_once(Words row) => Try(Playing[row]);

    [Theory, MemberData(nameof(Stones))]
    public void A_stone_gives_something_once_a_day(Words row) => Try(Stones[row]);

    [Theory, MemberData(nameof(Lines))]
    public void He_is_told_what_has_become_of_his_wish(Words row) => Try(Lines[row]);

    [Fact]
    public void The_song_gets_on_by_itself_by_each_new_note_and_by_whoever_plays()
    {
        // Some energy and a count that ends 120 before the present date, so that the first
        // question already finds progress to add.
        Store.Keep(new Festival { Energy = 1000, CountedTo = World.Date - 120 });
        Store.Commit();
        var requests = new RequestTable(World, new Sessions());
        Player player = Bring();
        player.Z = 12;
        var asked = new Wished(MessageId.Activity,
            new CommonActivityReq { ActivityId = SharedRules.Song, SeasonEveGetInfo = new() });
        // Grants the wish, then asks for the progress, and gives back what was told after making
        // sure that the same number is stored. The commit has to come before that reading.
        long After(Wished wish)
        {
            foreach (Wished one in (Wished[])[wish, asked])
                requests.Run(player.Link, one.Id, one.By(player).ToByteArray());
            Store.Commit();
            long energy = Told<CommonActivityRes>(player, MessageId.Activity).SeasonEveGetInfo.Progress;
            Assert.Equal(energy, Store.Read<Festival>(Festival.Kind).Single().Energy);
            return energy;
        }
        // The order matters: each number is the measure for the next. The first call merely asks,
        // twice.
        long hummed = After(asked), found = After(Find(101));
        Assert.True(hummed > 1000, "It doesn't hum by itself.");
        Assert.True(found > hummed, "A new note is worth nothing.");
        // Equality also means that nothing was hummed between the two calls.
        Assert.True(After(Find(101)) == found, "A note counts twice.");
        // Put straight into his record and not asked for, so that only the playing can raise the
        // progress after this.
        NotesFound(4)(player);
        Assert.True(After(Play(1, 3, 2, 4, 2, 3, 1)) > found, "Whoever plays adds nothing.");
    }

    /// <summary>
    /// The first reward is due from exactly 250,000 on, and only to those who have played. Six
    /// tickets are the sum of both claims below, so the second gives nothing.
    /// </summary>
    [Theory]
    [InlineData(249_999, true, 0)]
    [InlineData(250_000, true, 6)]
    [InlineData(250_000, false, 0)]
    public void All_who_played_are_rewarded_once_when_the_song_is_far_enough(long energy, bool played, int tickets)
    {
        Store.Keep(new Festival { Energy = energy });
        Store.Commit();
        var requests = new RequestTable(World, new Sessions());
        Player player = Bring();
        // Movement 2 alone is enough; he needn't have played them all.
        if (played)
            player.Character.Pastimes.Played.Add(2);
        for (int i = 0; i < 2; i++)
            requests.Run(player.Link, MessageId.Activity, ClaimReward(1).By(player).ToByteArray());
        Assert.Equal(tickets, player.Bag.CountOf(Ticket));
    }

    /// <summary>
    /// Clues of all movements are grouped by scene, because two movements may hide notes in the
    /// same one. The same number in different scenes is allowed.
    /// </summary>
    [Fact]
    public void No_two_notes_of_one_place_have_the_same_number() => Assert.All(Rules.Song.Movements
        .SelectMany(movement => movement.Clues).GroupBy(clue => clue.Scene, clue => clue.Note), Assert.Distinct);

    [Fact]
    public void Whoever_finds_a_note_reads_where_it_belongs_and_whether_it_is_new_to_him()
    {
        Player player = Bring();
        player.Z = 12;
        ClueRule clue = Opening.Clues[0];
        (int, long, bool) Found()
        {
            Ask(player, Find(clue.Id));
            SeasonEveFindClueResp found = Told<CommonActivityRes>(player, MessageId.Activity).SeasonEveFindClue;
            return ((int)found.Index, found.NoteId, found.IsFirst);
        }
        // Notes count from 1 and the tune from 0.
        long note = Opening.Tune[clue.Note - 1];
        // The elements of the array are made from left to right, so the first Found() is the one
        // that must be new to him.
        Assert.Equal([(clue.Note, note, true), (clue.Note, note, false)], new[] { Found(), Found() });
    }

    [Fact]
    public void Each_reads_the_notes_that_he_has_found_and_all_when_he_has_played()
    {
        Player player = Bring();
        string Reads()
        {
            PlayerSeasonEveChapterInfo song = Picture(player).Player.Activities.Value.ActivityInfo[SharedRules.Song]
                .ActivityParam.SeasonEve.ChapterInfo[Opening.Id];
            // Sorted, since a map promises no order of its keys.
            return $"notes {string.Join(' ', song.Notes.Keys.Order())}, finds {string.Join(' ', song.Clues.Keys.Order())}"
                + (song.IsFinish ? ", played" : "");
        }
        NotesFound(3)(player);
        // The notes were put into his record directly, so they have to be sent before the picture
        // can show them. After the playing below nothing is sent by hand: the request itself must
        // bring the change.
        player.Records.SendAll();
        Assert.Equal("notes 1 2 3, finds 101 102 103", Reads());
        NotesFound(4)(player);
        Ask(player, Play(1, 3, 2, 4, 2, 3, 1));
        // Only four notes were hidden, yet all seven of the tune are shown once it is played.
        Assert.Equal("notes 1 2 3 4 5 6 7, finds 101 102 103 104, played", Reads());
    }

    [Fact]
    public async Task Whoever_finds_the_last_note_of_a_song_and_plays_it_has_his_tickets()
    {
        MovementRule movement = Rules.Song.Movements[1];
        ClueRule last = movement.Clues[0];
        // He starts two steps from the one note that he still lacks, with the others of this
        // movement already found.
        await server.PrepareAsync("Melody", melody =>
        {
            (melody["X"], melody["Z"]) = (last.X, last.Z + 2);
            melody["Pastimes"]!["Found"] = new JsonArray([.. movement.Clues[1..].Select(other => JsonValue.Create(other.Id))]);
        });
        using Visitor melody = await Visitor.ComeAsync(server.Address, "Melody");
        SeasonEvePlayChapterReq tune = new() { ChapterId = movement.Id };
        // The request counts the places of the tune from 1.
        for (int i = 0; i < movement.Tune.Length; i++)
            tune.NoteIds[i + 1] = movement.Tune[i];
        Assert.Equal<Why>(0, (await Ask(melody, new() { SeasonEveFindClue = new() { ClueId = last.Id } })).Result);
        Assert.Equal<Why>(0, (await Ask(melody, new() { SeasonEvePlayChapter = tune })).Result);
        // Taken from the rules; Single throws unless exactly one gift of the movement is tickets.
        int tickets = movement.Gifts.Single(gift => gift.Item == Ticket).Count;
        await melody.UntilAsync(world => world.Player.CountOf(Ticket) == tickets, "the tickets for the song don't come");
    }

    [Fact]
    public async Task A_stone_sings_once_a_day()
    {
        // Play hides the helper of that name within this method.
        const int Favour = 110, Won = 143, Play = 141;
        await server.PrepareAsync("Singer", singer =>
        {
            (singer["X"], singer["Z"]) = (53, 87);
            singer["Quests"] = new JsonObject { [$"{Favour}"] = new JsonObject { ["Status"] = (int)TaskState.Running } };
        });
        using Visitor singer = await Visitor.ComeAsync(server.Address, "Singer");
        long stone = singer.Nearest(WorldEntity.Npc, SingingStone).Uid;
        async Task<int> AskAsync(int what) => (await singer.Client.InteractAsync(stone, what, 0, 0, 0, 0)).Code;
        // It is no use to say that one has played.
        Assert.Equal<Why>(Refusal.Elsewhere, (await singer.Client.TriggerTaskEventAsync(SingingStone, 1)).Code);
        Assert.Equal(TaskState.Running, singer.Status(Favour));
        // The left request runs first and is granted. It must also have finished the favour, since
        // a tired stone would otherwise still answer for a running quest.
        Assert.Equal<(Why, Why)>((0, Refusal.StoneTired), (await AskAsync(Won), await AskAsync(Won)));
        // Nobody begins a tune for nothing.
        Assert.Equal<Why>(Refusal.StoneTired, await AskAsync(Play));
        // The fixture is shared by the tests of this class, so those that run later have the later
        // day too.
        server.Day++;
        Assert.Equal<(Why, Why)>((0, 0), (await AskAsync(Play), await AskAsync(Won)));
        // Two tickets from each of the two days.
        await singer.UntilAsync(world => world.Player.CountOf(Ticket) == 2 + 2, "no tickets for the songs");
        await singer.UntilAsync(_ => singer.Status(Favour) == TaskState.Finish, "the favour waits for another song");
    }

    /// <summary>
    /// Play asks for chapter 1 by number, while titles, clues and tune are read from here; both
    /// must mean the same movement.
    /// </summary>
    private static MovementRule Opening => Rules.Song.Movements[0];

    /// <summary>
    /// Fills in the activity, so callers only set the part they ask for. The result lies inside the
    /// parsed body; the code of the outer answer is not looked at.
    /// </summary>
    private static async Task<CommonActivityRes> Ask(Visitor visitor, CommonActivityReq request)
    {
        request.ActivityId = SharedRules.Song;
        return CommonActivityRes.Parser.ParseFrom((await visitor.Client.RequestAsync(MessageId.Activity, request)).Body);
    }

    /// <summary>
    /// Adds the first notes from 101 on to those found today: 3 gives 101, 102 and 103 and leaves
    /// out the last of the opening.
    /// </summary>
    private static Action<Player> NotesFound(int count) =>
        Today(day => day.Found.UnionWith(Enumerable.Range(101, count)));

    private static Wished Find(int note) => new(MessageId.Activity, new CommonActivityReq
    { ActivityId = SharedRules.Song, SeasonEveFindClue = new SeasonEveFindClueReq { ClueId = note } });

    /// <summary>
    /// Places count from 1, so Play(1, 3, 2) sends 1 at place 1, 3 at place 2 and 2 at place 3.
    /// </summary>
    private static Wished Play(params int[] notes) => new(MessageId.Activity, new CommonActivityReq
    {
        ActivityId = SharedRules.Song, SeasonEvePlayChapter = new SeasonEvePlayChapterReq
        {
            ChapterId = 1, NoteIds = { Enumerable.Range(0, notes.Length).ToDictionary(i => i + 1L, i => (long)notes[i]) }
        }
    });

    private static Wished ClaimReward(int number) => new(MessageId.Activity, new CommonActivityReq
    {
        ActivityId = SharedRules.Song,
        SeasonEveClaimAward = new SeasonEveClaimAwardReq { ClaimId = { [number] = true } },
    });
}
