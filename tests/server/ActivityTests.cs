/*
 * Plays through the festival's song, the watering of a sapling and a singing stone as visitors
 * connected to a server. Characters are prepared before they come, so that they stand in the right
 * place with the right progress. Requests are answered directly, with a code or a reply to parse,
 * while changes to the visitor's world and spoken lines are awaited with UntilAsync. The tests
 * share one server fixture, and with it the day that one of them moves on.
 */
using System.Text.Json.Nodes;
using Proxa;

namespace OrrinKRAE.Server.Tests;

/// <summary>What there is to do for fun: the raffle, the song of the festival, singing stones, young trees.</summary>
public class ActivityTests(ServerFixture server) : IClassFixture<ServerFixture>
{
    private const int Ticket = 701, Penny = 3, Pool = 201, Festival = 117;

    [Fact]
    public async Task Hidden_notes_are_found_where_they_are_and_the_right_tune_is_rewarded_once()
    {
        MovementRule[] song = Rules.Read(ServerFixture.Content).Song.Movements;
        // Within one scene no two clues may stand for the same note, even if they belong to
        // different movements.
        Assert.All(song.SelectMany(movement => movement.Clues).GroupBy(clue => clue.Scene, clue => clue.Note), Assert.Distinct);
        MovementRule movement = song[1];
        ClueRule clue = movement.Clues[0];
        await server.PrepareAsync("Melody", melody =>
        {
            (melody["X"], melody["Z"]) = (clue.X, clue.Z + 2);
            // All clues of the movement but the first count as found, so that finding this one
            // completes them.
            melody["Pastimes"]!["Found"] = new JsonArray([.. movement.Clues[1..].Select(other => JsonValue.Create(other.Id))]);
        });
        using Visitor visitor = await Visitor.ComeAsync(server.Address, "Melody");
        SeasonEvePlayChapterReq tune = new() { ChapterId = movement.Id };
        // The message numbers notes from 1 and the rule's array from 0: note 7 is Tune[6].
        for (int i = 0; i < movement.Tune.Length; i++)
            tune.NoteIds[i + 1] = movement.Tune[i];
        // The tune is right in all its notes and is still refused, because a clue is missing.
        Assert.Equal(Refusal.NotPlayed, (await Ask(visitor, new() { SeasonEvePlayChapter = tune })).Result);
        await visitor.UntilAsync(_ => visitor.Lines.Any(line =>
            line.Text.Contains(movement.Title, StringComparison.Ordinal)
            && line.Text.Contains(clue.Hint, StringComparison.Ordinal)), "nobody says where the missing one is");
        CommonActivityRes found = await Ask(visitor, new() { SeasonEveFindClue = new() { ClueId = clue.Id } });
        // The reply's index counts from 1 like the clue's note, hence the minus one for the array.
        Assert.Equal((clue.Note, movement.Tune[clue.Note - 1], true),
            ((int)found.SeasonEveFindClue.Index, found.SeasonEveFindClue.NoteId, found.SeasonEveFindClue.IsFirst));
        Assert.False((await Ask(visitor, new() { SeasonEveFindClue = new() { ClueId = clue.Id } })).SeasonEveFindClue.IsFirst);
        // This clue was entered as found beforehand, and the answer is still TooFar: having found
        // it does not spare one the distance check.
        Assert.Equal(Refusal.TooFar,
            (await Ask(visitor, new() { SeasonEveFindClue = new() { ClueId = movement.Clues[1].Id } })).Result);
        // Three clues were known and the fourth has just been found, which makes four notes.
        // Playing the song later fills in all seven.
        await visitor.UntilAsync(_ => Chapter().Notes.Count == 4 && Chapter().Notes.ContainsKey(clue.Note)
            && Chapter().Clues.ContainsKey(clue.Id), "the note is not written down");

        // Spoils the last note only. This needs a movement whose seventh note is not 4.
        tune.NoteIds[7] = 4;
        Assert.Equal(Refusal.WrongNote, (await Ask(visitor, new() { SeasonEvePlayChapter = tune })).Result);
        await visitor.UntilAsync(_ => visitor.Heard($"What you found of \"{movement.Title}\" is right"),
            "nobody says what is right");
        tune.NoteIds[7] = movement.Tune[6];
        Assert.Equal(0, (await Ask(visitor, new() { SeasonEvePlayChapter = tune })).Result);
        // The tune that was just accepted is refused the second time, so the tickets counted below
        // can come from one playing only.
        Assert.Equal(Refusal.Gone, (await Ask(visitor, new() { SeasonEvePlayChapter = tune })).Result);
        await visitor.UntilAsync(world => Chapter().IsFinish && Chapter().Notes.Count == 7 && world.Player.CountOf(Ticket) == 4,
            "nobody hears the song");

        Assert.Equal(0, (await Ask(visitor, new() { SeasonEveGetInfo = new() })).Result);
        // The four tickets were there without a claim, and claiming afterwards is refused.
        Assert.Equal(Refusal.Gone,
            (await Ask(visitor, new() { SeasonEveClaimAward = new() { ClaimId = { [4] = true } } })).Result);

        // Looks the chapter up anew at each call, so that the conditions above see what has
        // arrived since. It throws if the festival or the chapter has no entry yet.
        PlayerSeasonEveChapterInfo Chapter() =>
            visitor.World.Player.Activities.Value.ActivityInfo[Festival].ActivityParam.SeasonEve.ChapterInfo[movement.Id];
    }

    [Fact]
    public async Task Two_water_a_tree_and_a_stone_sings_once_a_day()
    {
        const int Favour = 110;
        await server.PrepareAsync("Gardener", gardener =>
        {
            (gardener["X"], gardener["Z"]) = (53, 87);
            // The favour is already running, so the test can watch it stay open and then finish.
            gardener["Quests"] = new JsonObject { [$"{Favour}"] = new JsonObject { ["Status"] = (int)TaskState.Running } };
        });
        using Visitor gardener = await Visitor.ComeAsync(server.Address, "Gardener"),
            far = await Visitor.ComeAsync(server.Address, "Faraway");
        const int Sapling = 200033;
        Assert.Equal(Refusal.TooFar, (await far.Client.RequestAsync(MessageId.WaterSapling,
            new WateringSaplingReq { SaplingId = Sapling })).Code);
        // The count is summed over all who cared for the tree and compared with the sum before, so
        // earlier waterings do no harm. One watering adds 4.
        int before = (await Carers()).Sum(group => group.WateringCount);
        Assert.Equal(0, (await gardener.Client.RequestAsync(MessageId.WaterSapling,
            new WateringSaplingReq { SaplingId = Sapling })).Code);
        Assert.Equal(Refusal.NotThirsty, (await gardener.Client.RequestAsync(MessageId.WaterSapling,
            new WateringSaplingReq { SaplingId = Sapling })).Code);
        var carers = await Carers();
        Assert.Equal(before + 4, carers.Sum(group => group.WateringCount));
        Assert.Contains(carers, group => group is { Name: "Gardener", WateringCount: 4 });

        const int Stone = 5010, Won = 143, Play = 141;
        WorldEntity stone = gardener.Nearest(WorldEntity.Npc, Stone);
        // It is no use to say that one has played.
        Assert.Equal(Refusal.Elsewhere, (await gardener.Client.TriggerTaskEventAsync(Stone, 1)).Code);
        // The refused event must not have moved the favour on.
        Assert.Equal(TaskState.Running, gardener.Status(Favour));
        Assert.Equal(0, (await gardener.Client.InteractAsync(stone.Uid, Won, 0, 0, 0, 0)).Code);
        // A song was won today, so the stone refuses a second win and, below, even the start of a
        // tune.
        Assert.Equal(Refusal.StoneTired, (await gardener.Client.InteractAsync(stone.Uid, Won, 0, 0, 0, 0)).Code);
        // Nobody begins a tune for nothing.
        Assert.Equal(Refusal.StoneTired, (await gardener.Client.InteractAsync(stone.Uid, Play, 0, 0, 0, 0)).Code);
        // The day belongs to the shared fixture and is not set back, so other tests here cannot
        // count on a certain day.
        server.Day++;
        Assert.Equal(0, (await gardener.Client.InteractAsync(stone.Uid, Play, 0, 0, 0, 0)).Code);
        Assert.Equal(0, (await gardener.Client.InteractAsync(stone.Uid, Won, 0, 0, 0, 0)).Code);
        await gardener.UntilAsync(world => world.Player.CountOf(Ticket) == 2 + 2 + 2, "no tickets for the songs");
        await gardener.UntilAsync(_ => gardener.Status(Favour) == TaskState.Finish, "the favour waits for another song");

        // Asks through the visitor who was too far away to water: reading about a tree needs no
        // nearness.
        async Task<IReadOnlyList<AdventureGroupSaplingData>> Carers() =>
            (await far.Client.QueryAsync<GetSaplingDataRes>(MessageId.SaplingData, new GetSaplingDataReq { SaplingId = Sapling }))
                .Reply!.SaplingDataList;
    }

    private static int Today(WorldState world) => world.Player.Lottery.Value.LotteryPool[Pool].DailyCount;

    /// <summary>
    /// Prizes is null when the answer has no body, so look at the code first.
    /// </summary>
    private static async Task<(int Code, LotteryResp? Prizes)> Draw(Visitor visitor, ELotteryPoolType size)
    {
        Answer answer = await visitor.Client.RequestAsync(MessageId.Lottery, new LotteryReq { PoolId = Pool, Type = size });
        return (answer.Code, answer.Body is { } body ? LotteryResp.Parser.ParseFrom(body) : null);
    }

    /// <summary>
    /// Sets the festival's id itself, so callers fill in only the part they ask about. The refusals
    /// compared above are the Result inside the parsed reply, not the code of the answer.
    /// </summary>
    private static async Task<CommonActivityRes> Ask(Visitor visitor, CommonActivityReq request)
    {
        request.ActivityId = Festival;
        return CommonActivityRes.Parser.ParseFrom((await visitor.Client.RequestAsync(MessageId.Activity, request)).Body);
    }
}
