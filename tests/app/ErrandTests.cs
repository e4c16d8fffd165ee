/*
 * Checks that a repeated tap sends its request once and that a request without an answer does not
 * block others. The first two tests drive Errand directly and move the host's clock by hand, while
 * the third goes through friends, shop and mailbox and counts what reaches a scripted server.
 */
using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>What costs or gives something is done once, and holds up nothing else.</summary>
public sealed class ErrandTests
{
    [Fact]
    public void However_quick_the_answer_a_double_tap_asks_once()
    {
        using var desk = new Desk();
        var errand = new Errand(desk.Game());
        int asked = 0;
        // The answer is there at once, so an errand that merely waited for its task would let the
        // second tap through. It takes a second on the clock to free it.
        void Tap() => errand.Run("a bun", () => Task.FromResult(asked++));
        Tap();
        Tap();
        Assert.Equal(1, asked);
        desk.Host.Frame(1);
        Tap();
        Assert.Equal(2, asked);
    }

    [Fact]
    public void Whoever_waits_in_vain_may_use_a_thing_again()
    {
        using var desk = new Desk();
        var errand = new Errand(desk.Game(), Errand.Short);
        int asked = 0;
        // The task never ends, so time alone frees the errand. The taps come at 1, 2.9 and 3.1 s:
        // 1.9 s after the first one is still too soon, 2.1 s is enough.
        int Tap(double later)
        {
            desk.Host.Frame(later);
            errand.Run("a bun", () =>
            {
                asked++;
                return new TaskCompletionSource().Task;
            });
            return asked;
        }
        Assert.Equal((1, 1, 2), (Tap(1), Tap(1.9), Tap(0.2)));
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
        // Of the answers to 8, 9 and 9 two arrive: the repeated one is dropped, but the one to 9
        // does not wait for the one to 8.
        desk.Until(() => server.Calls.Count(call => call.Service == "FriendService.accept") == 2);

        var shop = new ShopDesk(game, 1, 11, 0);
        foreach (int ware in (int[])[0, 1, 1])
            shop.Buy(shop.Wares[ware] with { Price = 0 }, 1);
        Mailbox mailbox = game.Get<Mailbox>();
        mailbox.Load();
        // Letters can be chosen once the list has come from the server.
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
}
