using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>The raffle: what a draw costs, how many are left today, and drawing.</summary>
public sealed class LotteryState(UiContext game)
{
    private const int DayLimit = 1, PermanentLimit = 2, MiaoCurrency = 3;
    private const string Unavailable = "That is not in the mobile client yet.", NoDrawsLeft = "Not enough draws remaining today.",
        NotEnough = "Not enough ${1} X${2}. Spend ${3} ${4} to purchase?", NoCurrency = "Insufficient Currency";

    private readonly Errand _errand = new(game);
    private readonly Choice _choice = game.Ui.Keep<Choice>();

    /// <summary>What was switched on once holds for every character.</summary>
    private sealed class Choice
    {
        public bool SkipAnimation { get; set; }
        public bool AutoBuy { get; set; }
    }

    /// <summary>Kept and shown by both screens.</summary>
    public bool SkipAnimation { get => _choice.SkipAnimation; set => _choice.SkipAnimation = value; }

    /// <summary>Tickets that are missing are bought.</summary>
    public bool AutoBuy { get => _choice.AutoBuy; set => _choice.AutoBuy = value; }

    /// <summary>Moves with whatever the screens show.</summary>
    public (int, int, bool, bool) Version => (game.Me.Bag.Changes, game.Me.Lottery.Changes, SkipAnimation, AutoBuy);

    private object? Config => game.Data.Minigames.Rows("DrawConfig")
        .FirstOrDefault(row => MinigameData.Int(row.Value, "_iFunctionID") == Functions.Raffle).Value;

    public LotteryPoolData? Pool => game.Me.Lottery.Value.LotteryPool.GetValueOrDefault((int)MinigameData.Int(Config, "_iID"));

    public int UntilGuaranteed
    {
        get
        {
            var records = game.Me.Lottery.Value.PityRecords;
            LotteryPityRecord? record = records.GetValueOrDefault((int)MinigameData.Int(Config, "_iID"))
                ?? records.GetValueOrDefault((int)MinigameData.Int(Config, "_iType"));
            return (int)MinigameData.Int(Config, "_iGuaranteedCnt") - (record?.PityCount ?? 0);
        }
    }

    /// <summary>How many draws of how many are used; nothing when there is no limit.</summary>
    public string? Limit => Most is not var (kind, most) ? null
        : kind == DayLimit ? $"Daily Draw Limit: {Pool?.DailyCount ?? 0}/{most}"
        : kind == PermanentLimit ? $"Total Draw Limit: {Pool?.DailyCount ?? 0}/{most}" : null;

    /// <summary>What the best prizes are.</summary>
    public HashSet<long> GuaranteedItems
    {
        get
        {
            List<long> groups = MinigameData.Ints(Config, "_kGuaranteedBanner");
            return [.. game.Data.Minigames.Rows("DrawPoolConfig")
                .Where(row => groups.Contains(MinigameData.Int(row.Value, "_iGroupID")))
                .SelectMany(row => MinigameData.Items(row.Value, "_kItem"))
                .OfType<List<object?>>().Where(prize => prize.Count > 1).Select(prize => MinigameData.ToLong(prize[1]))];
        }
    }

    /// <summary>What a missing ticket costs.</summary>
    private (long Currency, long Each) Price => MinigameData.Ints(Config, "_kRollItem") is [var money, var each, ..]
        ? (money, each) : (MiaoCurrency, 0);

    private (long Kind, long Most)? Most =>
        MinigameData.Ints(Config, "_kMaxCnt") is [var kind, var most, ..] ? (kind, most) : null;

    /// <summary>What the small (1), the middle (2) and the large draw (3) take.</summary>
    public (long Item, long Count)? Mode(ELotteryPoolType size) => MinigameData.Ints(Config, size switch
    {
        ELotteryPoolType.GachaCountMid => "_kMidRoll",
        ELotteryPoolType.GachaCountMax => "_kMaxRoll",
        _ => "_kMinRoll",
    }) is [var item, var count, ..] ? (item, count) : null;

    /// <summary>What the screens count above: tickets, and the money for more.</summary>
    public long[] Coins => Mode(ELotteryPoolType.GachaCountMin) is var (ticket, _) ? [ticket, MiaoCurrency] : [];

    public long Count(long item) => game.Me.CountOf((int)item) + game.Me.Currency((int)item);

    /// <summary>Draws when it can, and otherwise says what is missing.</summary>
    /// <param name="sent">When the wish has gone out.</param>
    public void Draw(ELotteryPoolType size, Action sent, Action<LotteryResp> won) =>
        _errand.Run(this, () => DrawAsync(size, sent, won));

    private async Task DrawAsync(ELotteryPoolType size, Action sent, Action<LotteryResp> won)
    {
        if (Mode(size) is not var (item, count))
        {
            game.Toast(Unavailable);
            return;
        }
        if (Most is var (_, most) && (Pool?.DailyCount ?? 0) + count > most)
        {
            game.Toast(NoDrawsLeft);
            return;
        }
        if (count - Count(item) is > 0 and var missing && !CanBuy(item, missing))
            return;
        sent();
        try
        {
            Answer answer = await game.Client.OrderAsync(MessageId.Lottery,
                new LotteryReq { PoolId = (int)MinigameData.Int(Config, "_iID"), Type = size });
            if (!answer.Ok)
                game.Toast(game.Rules.Error(answer.Code, answer.ErrorParams));
            else if (answer.Body is { } body && Proto.Decode<LotteryResp>(body) is { ItemList.Count: > 0 } prizes)
                won(prizes);
        }
        catch (Exception exception)
        {
            game.Toast(game.Why(exception));
        }
    }

    /// <summary>The server buys what is missing. Without the player's leave, or the money, nothing is sent.</summary>
    private bool CanBuy(long item, long missing)
    {
        var (currency, price) = Price;
        if (!AutoBuy)
            game.Toast(Wording.Fill(NotEnough, game.Rules.Item(item)?.Name, missing, game.Rules.Item(currency)?.Name,
                missing * price));
        else if (Count(currency) < missing * price)
            game.Toast(NoCurrency);
        else
            return true;
        return false;
    }
}
