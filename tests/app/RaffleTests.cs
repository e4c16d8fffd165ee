/*
 * Tests the raffle window and the prize window that follows a draw: what they send, what they
 * show, and that money is spent only when "Auto Buy" is on. Three tables of rows are played
 * against the scripted world by the theories below them. The facts cover what rows can't express:
 * a real account running out of money, the places of buttons on the screen, and a logout during a
 * draw. The short members at the end set the money and the daily count that the rows start from.
 */
using OrrinKRAE.Server.Tests;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Ann has no tickets, just enough Sun Pennies for ten, and has drawn 30 times today.</summary>
public sealed class RaffleTests(ScriptedWorld world, ServerFixture harbour)
    : IClassFixture<ScriptedWorld>, IClassFixture<ServerFixture>
{
    private const string Raffle = "UI_Sys_LotteryPanel";
    /// <summary>
    /// The key of Sun Pennies in the bag's Currency, and as text in the saved character's Money.
    /// </summary>
    private const int Pennies = 3;

    /// <summary>
    /// There are no tickets, so "Auto Buy" has to be tapped before a draw is sent. It stays on
    /// after a refusal, which is why the second row then taps only the draw button.
    /// </summary>
    public static readonly Rows<Row> Drawing = new()
    {
        At(Raffle).Tap("Auto Buy", "Draw 10 Times").Says(DrawTen),
        At(Raffle, Refused).Tap("Auto Buy", "Draw 10 Times").Answered().Tap("Draw 10 Times").Says(DrawTen),
        At(Prize).Tap("Auto Buy", "Draw 10 More Times").Says(DrawTen),
        At(Raffle).Tap("Auto Buy", "Draw 10 Times").Reads("Congrats ... | 14 | ... | 3 | ... Draw 10 More Times | x10 |"),
        At(Raffle).Tap("Auto Buy", "Draw 10 Times").Sees("| lottery_icon_02 | 14 | ... | ash | leaf_green | 3 |"),
        At(Raffle, Refused).Tap("Auto Buy", "Draw 10 Times").Reads("That isn't possible here."),
        At(Prize).Tap("Accept").Closes(),
        At(Prize).Tap("Auto Buy", "Draw 10 More Times").Reads("3").Tap("Accept").Closes(),
    };

    /// <summary>
    /// Today's count follows the server's news, from 30 to 31 of 120. "Skip Animation" is kept
    /// beyond a visit: ticked in the prize window, it is still ticked when she comes back.
    /// </summary>
    public static readonly Rows<Row> Looking = new()
    {
        At(Raffle).Sees("| ticket_gold | 0 | coin_orange | 150 | ... | ticket_gold | x2 | ... | ticket_gold | x10 |"),
        At(Raffle).Reads("Draw 40 more times ... | x10 | ... 30/120"),
        At(Raffle).Then(DrawsOnceMore).Reads("31/120"),
        At(Raffle).Tap("Skip Animation").Sees("| sign_check | Skip Animation | Auto Buy |"),
        At(Prize).Tap("Skip Animation", "Accept").Then(ComesBack).Sees("| sign_check | Skip Animation | Auto Buy |"),
    };

    /// <summary>
    /// Tapping "Auto Buy" twice switches it off again, so nothing may be sent. The daily limit is
    /// 120: at 110 ten more just fit, while at 115 they would make 125 and are turned down.
    /// </summary>
    public static readonly Rows<Row> Paying = new()
    {
        At(Raffle).Tap("Draw 10 Times").Reads("Not enough Raffle Ticket X10. Spend Sun Pennies 150"),
        At(Raffle).Tap("Draw 2 Times").SaysNothing(),
        At(Raffle).Tap("Auto Buy", "Auto Buy", "Draw 10 Times").SaysNothing(),
        At(Raffle).Tap("Auto Buy").Then(MoneyIsSpent).Tap("Draw 10 Times").SaysNothing(),
        At(Raffle, HasTenPennies).Tap("Auto Buy", "Draw 2 Times").SaysNothing(),
        At(Raffle, HasTenPennies).Tap("Auto Buy", "Draw 2 Times").Reads("Insufficient"),
        At(Raffle, HasTenDrawsLeft).Tap("Auto Buy", "Draw 10 Times").Says(DrawTen),
        At(Raffle, HasFiveDrawsLeft).Tap("Auto Buy", "Draw 10 Times").Reads("Not enough draws"),
    };

    [Theory, MemberData(nameof(Drawing))]
    public Task One_draws_and_sees_what_one_has_won(Words row) => Drawing[row].TryAsync(world);

    [Theory, MemberData(nameof(Looking))]
    public Task One_sees_how_the_raffle_stands(Words row) => Looking[row].TryAsync(world);

    [Theory, MemberData(nameof(Paying))]
    public Task Nobody_pays_for_tickets_unless_he_says_so(Words row) => Paying[row].TryAsync(world);

    [Fact]
    public async Task Who_has_no_tickets_hears_what_they_cost_and_pays_only_when_he_wants()
    {
        // 310 pays for two draws of ten at 150 each and leaves 10, too little for a third.
        await harbour.PrepareAsync("Penny", penny => penny["Money"]![$"{Pennies}"] = 310);
        GameDataStore data = await Desk.OwnAsync();
        using Visitor visitor = await Visitor.ComeAsync(harbour.Address, "Penny");
        using var desk = new Desk();
        UiContext game = desk.Game(visitor, data);
        Assert.True(game.Get<MinigameActions>().TryRun(["1", "0", Raffle]));
        desk.Touch("Draw 10 Times");
        Assert.Equal("Not enough Raffle Ticket X10. Spend Sun Pennies 150 to purchase?", game.Messages.Now);

        // Said once, also on another visit.
        desk.Game(visitor, data).Get<LotteryState>().AutoBuy = true;
        // AutoBuy was switched on through a second UiContext for the same visitor, and yet this
        // tap in the first one has to buy without asking.
        desk.Touch("Draw 10 Times");
        // True once the prize window is open and the count has arrived. Both are needed, as they
        // may come at different times.
        bool Drawn(int times)
        {
            visitor.Look();
            return game.Ui.Find<LotteryGetPanel>() is { IsOpen: true }
                && game.Get<LotteryState>().Limit == $"Daily Draw Limit: {times}/120";
        }
        desk.Until(() => Drawn(10));
        // The best prizes turn up a moment later.
        desk.Until(() => game.Ui.LayerRoot(UiLayer.Popup).Collect<LayoutRect>()
            .Count(rect => rect.Running && rect.Object.Name is "NotNullNode" or "Award") == 10);

        // A double tap is one, also when the answer comes in between and the money is gone.
        desk.Touch("Draw 10 More Times", times: 2, before: () =>
        {
            // However long the answer takes.
            while (!Drawn(20))
                desk.Frame(0.00001);
            // The tiny frames above hardly move the desk's clock while the answer is on its way.
            // With these 0.2 seconds the second touch still falls within the half second in which
            // it must not count.
            desk.Frame(0.2);
        });
        // Had the second touch counted, it would have been a third draw with 10 pennies left, and
        // this message would show.
        Assert.DoesNotContain("Insufficient", game.Messages.Now, StringComparison.Ordinal);
        // A tap counts again half a second later.
        desk.Frame(Errand.Pause);
        desk.Touch("Draw 10 More Times");
        desk.Until(() => game.Messages.Now == "Insufficient Currency");
    }

    /// <summary>The prizes are gone at once when one draws again, and on a slow line he taps once more.</summary>
    [Fact]
    public async Task Behind_the_button_that_draws_again_nothing_is_switched()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var now = new Sitting(world, data);
        // The prize window is opened over the raffle, as after a real draw, so that closing it
        // uncovers the raffle's switches.
        foreach (Start place in (Start[])[Raffle, Prize])
            place.Open(now);
        now.Desk.Until(() => now.Desk.Offers("Draw 10 More Times"));
        now.Desk.Frame(1);
        static Box PlaceOf(Component part)
        {
            // A and C are opposite corners, so their difference is the size of the box.
            Quad at = part.Object.Rect!.Corners;
            return Box.Of(at.A, at.C - at.A);
        }
        Box again = PlaceOf(now.Desk.Seen<Button>().Single(button => button.Object.Name == "Again_Btn"));
        now.Game.Ui.Find<LotteryGetPanel>()!.Close();
        now.Desk.Frame(1);
        Box[] switches = [.. now.Desk.Seen<Toggle>().Select(PlaceOf)];
        // Without this count the next check would also pass if no switch were found.
        Assert.Equal(2, switches.Length);
        Assert.DoesNotContain(switches, place => place.Meets(again));
    }

    [Fact]
    public async Task Whoever_logs_out_in_the_middle_of_a_draw_reads_nothing_about_it_at_the_login()
    {
        // Never answers, so the draw is still open when the client is disposed.
        using var server = new ScriptedServer { Reply = _ => null };
        using GameClient client = await server.EnterAsync();
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data, client);
        // Enough money, and with AutoBuy set below the draw goes out without a question that would
        // leave a message of its own.
        game.World.PushRecord(MessageId.SyncItems, new DBItemsInfo { Currency = { [Pennies] = 1000 } });
        game.Get<LotteryState>().AutoBuy = true;
        bool sent = false;
        game.Get<LotteryState>().Draw(ELotteryPoolType.GachaCountMin, () => sent = true, _ => { });
        // A second request made after the draw. Its end shows that the client has let go of what
        // was waiting.
        Task<Answer> later = client.UseItemAsync(5, 1);
        client.Dispose();
        game.Dispose();
        desk.Until(() => later.IsCompleted);
        // One more frame gives anything still queued the chance to write its message before the
        // check.
        desk.Frame();
        Assert.Equal((true, ""), (sent, game.Messages.Now));
    }

    [Fact]
    public async Task Prizes_keep_to_what_was_agreed_on()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(harbour, "Winner");
        LotteryItemData best = new() { ItemId = Starlight, ItemCount = 1, PoolId = 20103 },
            usual = new() { ItemId = 301, ItemCount = 5 };
        // The two kinds of prize are shown alone and together, since each mixture may be laid out
        // differently.
        foreach (LotteryItemData[] prizes in (LotteryItemData[][])[[best], [usual], [best, usual]])
            desk.Open(new LotteryGetPanel(desk.Game, new LotteryResp { ItemList = { prizes } }));
        desk.End();
    }

    /// <summary>
    /// Opens the prize window without a draw and without prizes. The Type is the one DrawTen sends,
    /// so the window offers ten more.
    /// </summary>
    private static Start Prize => new(now => now.Game.Ui.Open(
        new LotteryGetPanel(now.Game, new LotteryResp { Type = ELotteryPoolType.GachaCountMid })));

    /// <summary>
    /// Written straight into the record as a starting condition, whereas DrawsOnceMore goes through
    /// Sync to reach an open window.
    /// </summary>
    private static Turn HasTenPennies => now => now.Game.Me.Bag.Value.Currency[Pennies] = 10;

    private static Turn HasTenDrawsLeft => now => now.Game.Me.Lottery.Value.LotteryPool[201].DailyCount = 110;

    private static Turn HasFiveDrawsLeft => now => now.Game.Me.Lottery.Value.LotteryPool[201].DailyCount = 115;

    private static Turn DrawsOnceMore => now =>
        now.Sync(MessageId.SyncLottery, now.Game.Me.Lottery, raffle => raffle.LotteryPool[201].DailyCount = 31);

    private static Wish DrawTen =>
        new(MessageId.Lottery, new LotteryReq { PoolId = 201, Type = ELotteryPoolType.GachaCountMid });
}
