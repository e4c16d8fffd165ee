using System.Text.Json.Nodes;
using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Server.Tests.Situations;
using static OrrinKRAE.Server.Tests.Wishes;

namespace OrrinKRAE.Server.Tests;

/// <summary>The song of the festival, its hidden notes, and the stones that sing.</summary>
public sealed class SongTests(Harbour harbour, ServerFixture server) : AtHarbour(harbour), IClassFixture<ServerFixture>
{
    public static readonly Rows<Deal> Finding = new()
    {
        { "a hidden note", player => player.Z = 12, Find(101), "notes +1" },
        { "a hidden note from afar", Beside(Tobb), Find(101), "TooFar" },
        { "a hidden note once more", (player => player.Z = 12) + Today(day => day.Found.Add(101)), Find(101), "" },
    };

    public static readonly Rows<Deal> Playing = new()
    {
        { "a song played right", Grown(Novice) + NotesFound(4), Play(1, 3, 2, 4, 2, 3, 1),
            "Raffle Ticket +4, Sun Pennies +25, experience +120, songs +1" },
        { "a song that he knows from others", NotesFound(3), Play(1, 3, 2, 4, 2, 3, 1), "NotPlayed" },
        { "a song played wrong", NotesFound(4), Play(1, 3, 2, 4, 2, 3, 2), "WrongNote" },
        { "a song played twice", Today(day => day.Played.Add(1)), Play(1, 3, 2, 4, 2, 3, 1), "Gone" },
        { "the last reward of the song", Nothing, ClaimReward(4), "Gone" },
    };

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

    public static readonly Rows<Told> Lines = new()
    {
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
    public void All_together_bring_the_song_on_and_each_reads_the_notes_that_he_has_found()
    {
        Store.Keep(new Festival { Energy = 1000, CountedTo = World.Date - 120 });
        Store.Commit();
        var requests = new RequestTable(World, new Sessions());
        Player player = Bring();
        player.Z = 12;
        var asked = new Wished(MessageId.Activity,
            new CommonActivityReq { ActivityId = SharedRules.Song, SeasonEveGetInfo = new() });
        int Notes() => Picture(player).Player.Activities.Value.ActivityInfo[SharedRules.Song].ActivityParam.SeasonEve
            .ChapterInfo[1].Notes.Count;
        long After(Wished wish)
        {
            foreach (Wished one in (Wished[])[wish, asked])
                requests.Run(player.Link, one.Id, one.By(player).ToByteArray());
            Store.Commit();
            long energy = Told<CommonActivityRes>(player, MessageId.Activity).SeasonEveGetInfo.Progress;
            Assert.Equal(energy, Store.Read<Festival>(Festival.Kind).Single().Energy);
            return energy;
        }
        long hummed = After(asked), found = After(Find(101));
        Assert.True(hummed > 1000 && found > hummed);
        Assert.Equal((found, 1), (After(Find(101)), Notes()));
        NotesFound(4)(player);
        Assert.True(After(Play(1, 3, 2, 4, 2, 3, 1)) > found);
        Assert.Equal(7, Notes());
    }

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
        if (played)
            player.Character.Pastimes.Played.Add(2);
        for (int i = 0; i < 2; i++)
            requests.Run(player.Link, MessageId.Activity, ClaimReward(1).By(player).ToByteArray());
        Assert.Equal(tickets, player.Bag.CountOf(Ticket));
    }

    [Fact]
    public async Task Hidden_notes_are_found_where_they_are_and_the_right_tune_is_rewarded_once()
    {
        MovementRule[] song = Rules.Read(ServerFixture.Content).Song.Movements;
        Assert.All(song.SelectMany(movement => movement.Clues).GroupBy(clue => clue.Scene, clue => clue.Note), Assert.Distinct);
        MovementRule movement = song[1];
        ClueRule clue = movement.Clues[0];
        await server.PrepareAsync("Melody", melody =>
        {
            (melody["X"], melody["Z"]) = (clue.X, clue.Z + 2);
            melody["Pastimes"]!["Found"] = new JsonArray([.. movement.Clues[1..].Select(other => JsonValue.Create(other.Id))]);
        });
        using Visitor visitor = await Visitor.ComeAsync(server.Address, "Melody");
        SeasonEvePlayChapterReq tune = new() { ChapterId = movement.Id };
        for (int i = 0; i < movement.Tune.Length; i++)
            tune.NoteIds[i + 1] = movement.Tune[i];
        Assert.Equal<Why>(Refusal.NotPlayed, (await Ask(visitor, new() { SeasonEvePlayChapter = tune })).Result);
        await visitor.UntilAsync(_ => visitor.Lines.Any(line =>
            line.Text.Contains(movement.Title, StringComparison.Ordinal)
            && line.Text.Contains(clue.Hint, StringComparison.Ordinal)), "nobody says where the missing one is");
        CommonActivityRes found = await Ask(visitor, new() { SeasonEveFindClue = new() { ClueId = clue.Id } });
        Assert.Equal((clue.Note, movement.Tune[clue.Note - 1], true),
            ((int)found.SeasonEveFindClue.Index, found.SeasonEveFindClue.NoteId, found.SeasonEveFindClue.IsFirst));
        Assert.False((await Ask(visitor, new() { SeasonEveFindClue = new() { ClueId = clue.Id } })).SeasonEveFindClue.IsFirst);
        Assert.Equal<Why>(Refusal.TooFar,
            (await Ask(visitor, new() { SeasonEveFindClue = new() { ClueId = movement.Clues[1].Id } })).Result);
        await visitor.UntilAsync(_ => Chapter().Notes.Count == 4 && Chapter().Notes.ContainsKey(clue.Note)
            && Chapter().Clues.ContainsKey(clue.Id), "the note is not written down");

        tune.NoteIds[7] = 4;
        Assert.Equal<Why>(Refusal.WrongNote, (await Ask(visitor, new() { SeasonEvePlayChapter = tune })).Result);
        await visitor.UntilAsync(_ => visitor.Heard($"What you found of \"{movement.Title}\" is right"),
            "nobody says what is right");
        tune.NoteIds[7] = movement.Tune[6];
        Assert.Equal<Why>(0, (await Ask(visitor, new() { SeasonEvePlayChapter = tune })).Result);
        Assert.Equal<Why>(Refusal.Gone, (await Ask(visitor, new() { SeasonEvePlayChapter = tune })).Result);
        await visitor.UntilAsync(world => Chapter().IsFinish && Chapter().Notes.Count == 7 && world.Player.CountOf(Ticket) == 4,
            "nobody hears the song");

        Assert.Equal<Why>(0, (await Ask(visitor, new() { SeasonEveGetInfo = new() })).Result);
        Assert.Equal<Why>(Refusal.Gone,
            (await Ask(visitor, new() { SeasonEveClaimAward = new() { ClaimId = { [4] = true } } })).Result);

        PlayerSeasonEveChapterInfo Chapter() =>
            visitor.World.Player.Activities.Value.ActivityInfo[SharedRules.Song].ActivityParam.SeasonEve.ChapterInfo[movement.Id];
    }

    [Fact]
    public async Task A_stone_sings_once_a_day()
    {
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
        Assert.Equal<(Why, Why)>((0, Refusal.StoneTired), (await AskAsync(Won), await AskAsync(Won)));
        // Nobody begins a tune for nothing.
        Assert.Equal<Why>(Refusal.StoneTired, await AskAsync(Play));
        server.Day++;
        Assert.Equal<(Why, Why)>((0, 0), (await AskAsync(Play), await AskAsync(Won)));
        await singer.UntilAsync(world => world.Player.CountOf(Ticket) == 2 + 2, "no tickets for the songs");
        await singer.UntilAsync(_ => singer.Status(Favour) == TaskState.Finish, "the favour waits for another song");
    }

    private static async Task<CommonActivityRes> Ask(Visitor visitor, CommonActivityReq request)
    {
        request.ActivityId = SharedRules.Song;
        return CommonActivityRes.Parser.ParseFrom((await visitor.Client.RequestAsync(MessageId.Activity, request)).Body);
    }

    private static Action<Player> NotesFound(int count) =>
        Today(day => day.Found.UnionWith(Enumerable.Range(101, count)));

    private static Wished Find(int note) => new(MessageId.Activity, new CommonActivityReq
    { ActivityId = SharedRules.Song, SeasonEveFindClue = new SeasonEveFindClueReq { ClueId = note } });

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
