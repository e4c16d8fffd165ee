using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>What panels say while the server takes its time.</summary>
public sealed class LateAnswerTests
{
    [Fact]
    public async Task What_is_refused_about_one_quest_says_nothing_of_the_next()
    {
        using var server = new ScriptedServer();
        using GameClient client = await server.EnterAsync();
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data, client);
        game.World.PushRecord(MessageId.SyncTasks, new DBTaskInfo
        {
            Infos =
            {
                [103] = new TaskInfo { TaskId = 103, Status = TaskState.Running, Follow = true },
                [104] = new TaskInfo { TaskId = 104, Status = TaskState.Running }
            }
        });
        var panel = new TaskPanel(game);
        desk.Ui.Open(panel);
        Toggle follow = panel.View!.Root.Collect<Toggle>().Single(toggle => toggle.Running);
        server.Speaks.Reset();
        desk.Touch("Check");
        desk.Touch($"{data.Rules.Task(104)!.Tag} {data.Rules.Task(104)!.Name}");
        server.Speaks.Set();
        desk.Until(() => game.Messages.Now.Length > 0);
        Assert.False(follow.On);
    }

    [Fact]
    public async Task Plain_windows_tell_of_silence_in_the_same_words_whoever_was_asked()
    {
        using var server = new ScriptedServer { StopsAt = "MailService.getUserMailList", Reply = _ => null };
        using GameClient client = await server.EnterImpatientAsync(TimeSpan.FromSeconds(2));
        using var desk = new Desk();
        UiContext game = desk.Game(client: client);
        game.Silence = "The server did not answer.";
        foreach (Action ask in (Action[])[game.Get<Mailbox>().Load, () => game.Do(client.UseItemAsync(5, 1))])
        {
            game.Toast("");
            ask();
            desk.Until(() => game.Messages.Now == "The server did not answer.");
        }
    }

    [Fact]
    public async Task What_may_have_been_paid_for_is_planned_no_more()
    {
        using var server = new ScriptedServer { Reply = _ => null };
        using GameClient client = await server.EnterImpatientAsync(TimeSpan.FromSeconds(1));
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data, client);
        game.World.PushRecord(MessageId.SyncStats, new BaseAttrInfo
        { AllPlanBaseProperty = { [0] = new PlanBaseProperty { AttrPoints = 20 } } });
        Growth growth = game.Get<Growth>();
        growth.StepUp(Growth.Stats[0]);
        growth.TakeSteps();
        Assert.True(growth.HasSteps);
        desk.Until(() => !growth.HasSteps);

        // The next one isn't even sent.
        desk.Frame(1);
        growth.StepUp(Growth.Stats[0]);
        growth.TakeSteps();
        desk.Until(() => game.Messages.Now == "The last order has not been answered yet.");
        Assert.True(growth.HasSteps);
    }

    [Fact]
    public async Task A_late_answer_about_the_song_says_nothing_of_the_tune()
    {
        using var server = new ScriptedServer { Reply = _ => null };
        using GameClient client = await server.EnterImpatientAsync(TimeSpan.FromSeconds(1));
        using var desk = new Desk();
        SeasonEve song = desk.Game(client: client).Get<SeasonEve>();
        Task found = song.FindClueAsync(1);
        desk.Until(() => found.IsFaulted);
        Task<CommonActivityRes> played = song.PlayAsync(1, [1, 2, 3, 4, 1, 2, 3]);
        server.Push(MessageId.Activity);
        desk.Until(() => played.IsCompleted);
        Assert.True(played.IsFaulted);
    }

    [Fact]
    public async Task What_waits_for_its_answer_holds_up_nothing_else()
    {
        using var server = new ScriptedServer { StopsAt = "FriendService.accept", Reply = _ => null };
        server.Services["MailService.getUserMailList"] =
            ScriptedServer.Map(("MailList", new object[] { Parcel("a"), Parcel("b") }));
        using GameClient client = await server.EnterAsync();
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data, client);
        foreach (int applicant in (int[])[8, 9, 9])
            game.Get<Friends>().Answer(applicant, accept: true);
        desk.Until(() => server.Calls.Count(call => call.Service == "FriendService.accept") == 2);

        var shop = new ShopDesk(game, 1, 11, 0);
        foreach (int ware in (int[])[0, 1, 1])
            shop.Buy(shop.Wares[ware] with { Price = 0 }, 1);
        Mailbox mailbox = game.Get<Mailbox>();
        mailbox.Load();
        desk.Until(() => mailbox.Letters.Count == 2);
        foreach (int letter in (int[])[0, 1, 1])
        {
            mailbox.Choose(mailbox.Letters[letter]);
            mailbox.Claim();
        }
        Assert.Equal([MessageId.BuyCommodity, MessageId.BuyCommodity, MessageId.ClaimMail, MessageId.ClaimMail],
            Enumerable.Range(0, 4).Select(_ => server.Take().Id));

        static object Parcel(string id) => ScriptedServer.Map(("MailId", id), ("Params", ScriptedServer.Map(
            ("items", new MailItemList { Items = { new ItemBaseInfo { ItemEntry = 301, Stack = 1 } } }.ToByteArray()))));
    }

    [Fact]
    public async Task Whoever_logs_out_in_the_middle_of_a_draw_reads_nothing_about_it_at_the_login()
    {
        using var server = new ScriptedServer { Reply = _ => null };
        using GameClient client = await server.EnterAsync();
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data, client);
        game.World.PushRecord(MessageId.SyncItems, new DBItemsInfo { Currency = { [3] = 1000 } });
        game.Get<LotteryState>().AutoBuy = true;
        bool sent = false;
        game.Get<LotteryState>().Draw(ELotteryPoolType.GachaCountMin, () => sent = true, _ => { });
        Task<Answer> later = client.UseItemAsync(5, 1);
        client.Dispose();
        game.Dispose();
        desk.Until(() => later.IsCompleted);
        desk.Frame();
        Assert.Equal((true, ""), (sent, game.Messages.Now));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_has_left_the_world_hears_nothing_more_of_what_he_asked_there(bool answered)
    {
        using var desk = new Desk();
        UiContext game = desk.Game();
        var answer = new TaskCompletionSource<int>();
        new Loader(game).Fetch(answer.Task, _ => game.Toast("Here are your letters."));
        game.Dispose();
        if (answered)
            answer.SetResult(1);
        else
            answer.SetException(new InvalidOperationException("connection closed"));
        desk.Frame();
        Assert.Equal("", game.Messages.Now);
    }
}
