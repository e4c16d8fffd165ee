/*
 * Checks how long messages stand and in which order, and how the outcome of a request becomes one.
 * Messages reads its time from a Clock that the test moves by hand, so nothing has to be waited
 * for. The other tests go through UiContext, whose DoAsync and Do turn an answer, a refusal or a
 * silence into the text that Messages.Now gives.
 */
using Vantor.Client.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>What one is told in passing: how a request ended, and what has happened.</summary>
public sealed class MessagesTests
{
    [Fact]
    public void Answers_come_at_once_and_news_wait_for_their_turn()
    {
        var clock = new Clock();
        var messages = new Messages(clock);
        var read = new List<string>();
        messages.Tell("Bought.");
        messages.Announce("Job level up! Job Lv.2");
        messages.Announce("Base level up! Lv.2");
        messages.Hushed = true;
        Assert.Equal("Bought.", messages.Now);
        // "Bought." has run out by now, and Hushed holds both announcements back, so nothing shows
        // although two still wait.
        clock.Step(4);
        Assert.Equal("", messages.Now);
        messages.Hushed = false;
        messages.Tell("Sold.");
        // Each pass lets 2 and then 1.1 go by, so a text must outlast 2 and give way by 3.1.
        // "Sold." is read first though it was told last, as Tell goes ahead of waiting news.
        for (; messages.Now.Length > 0; clock.Step(1.1))
        {
            read.Add(messages.Now);
            clock.Step(2);
            Assert.Equal(read[^1], messages.Now);
        }
        Assert.Equal(["Sold.", "Job level up! Job Lv.2", "Base level up! Lv.2"], read);
    }

    [Fact]
    public async Task A_player_hears_how_his_request_ended()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        async Task<string> End(Task<Answer> request)
        {
            UiContext game = desk.Game(data);
            string said = "";
            // The callback must stay uncalled on a refusal or an exception: said is then empty,
            // and the exact comparison shows it.
            bool granted = await game.DoAsync(request, "Sold.", () => said = " (the window closes)");
            return $"{granted}: {game.Messages.Now}{said}";
        }
        Assert.Equal("True: Sold. (the window closes)", await End(Task.FromResult(new Answer(0, null))));
        Assert.Equal("False: Refused (code 7).", await End(Task.FromResult(new Answer(7, null))));
        Assert.Equal("False: nobody spoke", await End(Task.FromException<Answer>(new TimeoutException("nobody spoke"))));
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
            // Without clearing, the words left from the first request would satisfy the wait for
            // the second at once.
            game.Toast("");
            ask();
            desk.Until(() => game.Messages.Now == "The server did not answer.");
        }
    }
}
