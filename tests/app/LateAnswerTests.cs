/*
 * Holds back, withholds or delays the server's answers and checks what panels and services make of
 * them. Two means are used: resetting the server's Speaks until it is set again, and a Reply of
 * null with an impatient client whose requests then fail by themselves. Each test first brings two
 * things into overlap, such as a refusal and a change of quest, and only then lets the answer
 * through.
 */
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
        // Quest 103 is followed and 104 isn't, so the state of the toggle tells which of them it
        // speaks for.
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
        // The server is silent from here, so the tap on the toggle goes unanswered while the next
        // quest is chosen.
        server.Speaks.Reset();
        desk.Touch("Check");
        desk.Touch($"{data.Rules.Task(104)!.Tag} {data.Rules.Task(104)!.Name}");
        server.Speaks.Set();
        desk.Until(() => game.Messages.Now.Length > 0);
        // The refusal has been shown by now. Putting the toggle back to what 103 had would switch
        // it on, though 104 is the quest in view.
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
        // One asks a service for letters, the other asks the game to use an item; both go
        // unanswered and must end in the same sentence.
        foreach (Action ask in (Action[])[game.Get<Mailbox>().Load, () => game.Do(client.UseItemAsync(5, 1))])
        {
            // Emptied first, or the second round would pass on the words of the first.
            game.Toast("");
            ask();
            desk.Until(() => game.Messages.Now == "The server did not answer.");
        }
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
        // The first request has already failed when this answer comes. The tune waits for the same
        // kind of message and must not take it as its own, so it ends in silence too.
        server.Push(MessageId.Activity);
        desk.Until(() => played.IsCompleted);
        Assert.True(played.IsFaulted);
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
        // The world is left before the answer is given, whether it is a good one or a failure.
        // Neither may reach the messages, so they are still empty after a frame.
        game.Dispose();
        if (answered)
            answer.SetResult(1);
        else
            answer.SetException(new InvalidOperationException("connection closed"));
        desk.Frame();
        Assert.Equal("", game.Messages.Now);
    }
}
