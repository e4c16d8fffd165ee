using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

public sealed class RaffleTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    private const string Raffle = "UI_Sys_LotteryPanel";

    public static readonly Rows<Row> Orders = new()
    {
        At(Raffle).Tap("Auto Buy").Then(MoneyIsSpent).Tap("Draw 10 Times").SaysNothing(),
        At(Raffle).Tap("Draw 2 Times").SaysNothing(),
        At(Raffle, Poor).Tap("Auto Buy", "Draw 2 Times").SaysNothing(),
        At(Raffle).Tap("Auto Buy", "Draw 10 Times")
            .Says(MessageId.Lottery, new LotteryReq { PoolId = 201, Type = ELotteryPoolType.GachaCountMid }),
        At(Prize).Tap("Auto Buy", "Draw 10 More Times")
            .Says(MessageId.Lottery, new LotteryReq { PoolId = 201, Type = ELotteryPoolType.GachaCountMid }),
        At(Raffle).Tap("Auto Buy", "Auto Buy", "Draw 10 Times").SaysNothing(),
        At(Raffle, Refused).Tap("Auto Buy", "Draw 10 Times").Answered().Tap("Draw 10 Times")
            .Says(MessageId.Lottery, new LotteryReq { PoolId = 201, Type = ELotteryPoolType.GachaCountMid }),
    };

    public static readonly Rows<Row> Words = new()
    {
        At(Raffle).Then(Draws).Reads("31/120"),
        At(Raffle).Tap("Draw 10 Times")
            .Reads("Draw 40 more times ... | x10 | ... 30/120 ... Not enough Raffle Ticket X10. Spend Sun Pennies 150"),
        At(Raffle).Tap("Auto Buy", "Draw 10 Times").Reads("Congrats ... | 14 | ... | 3 | ... Draw 10 More Times | x10 |"),
        At(Raffle, Refused).Tap("Auto Buy", "Draw 10 Times").Reads("That isn't possible here."),
        At(Raffle, Poor).Tap("Auto Buy", "Draw 2 Times").Reads("Insufficient"),
        At(Raffle, Poor).Tap("Auto Buy", "Draw 10 Times").Reads("Not enough draws"),
    };

    public static readonly Rows<Row> Looks = new()
    {
        At(Raffle).Sees("| ticket_gold | 0 | coin_orange | 150 | ... | ticket_gold | x2 | ... | ticket_gold | x10 |"),
        At(Raffle).Tap("Auto Buy", "Draw 10 Times").Sees("| lottery_icon_02 | 14 | ... | ash | leaf_green | 3 |"),
    };

    [Theory, MemberData(nameof(Orders))]
    public Task The_server_hears_what_one_says(Words row) => Orders[row].TryAsync(world);

    [Theory, MemberData(nameof(Words))]
    public Task One_reads_how_it_is(Words row) => Words[row].TryAsync(world);

    [Theory, MemberData(nameof(Looks))]
    public Task One_sees_how_it_is(Words row) => Looks[row].TryAsync(world);

    private static Turn Draws => now =>
        now.Sync(MessageId.SyncLottery, now.Game.Me.Lottery, raffle => raffle.LotteryPool[201].DailyCount = 31);

    private static Start Prize => new(now => now.Game.Ui.Open(
        new LotteryGetPanel(now.Game, new LotteryResp { Type = ELotteryPoolType.GachaCountMid })));
}
