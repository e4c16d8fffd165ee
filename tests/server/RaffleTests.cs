/*
 * Tests the raffle at three depths: wishes of a player at the harbour, whose bag, purse and day
 * counts are read directly; bare Raffle objects with a seeded Random, which makes their prizes
 * repeatable; and a running server that a visitor asks over the network. The two Draw helpers
 * build the same LotteryReq, one as a Wished for the harbour tests, the other sent at once and
 * answered with a code and prizes. Where a Raffle is used directly, the caller keeps the counter
 * since and hands it in by ref, and the guarantee of the best prize hangs on that counter.
 */
using System.Text.Json.Nodes;
using Proxa;
using static OrrinKRAE.Server.Tests.Situations;

namespace OrrinKRAE.Server.Tests;

/// <summary>What a draw takes and gives.</summary>
public sealed class RaffleTests(Harbour harbour, ServerFixture server) : AtHarbour(harbour), IClassFixture<ServerFixture>
{
    /// <summary>
    /// Used by the requests and by DrawnToday alike, so the count that is read belongs to the pool
    /// that was drawn from.
    /// </summary>
    private const int Pool = 201;

    /// <summary>
    /// Fifty tickets in the first two rows make sure that the price isn't what stops the draw: the
    /// first fails for want of earlier draws, the second because 120 were made today.
    /// </summary>
    public static readonly Rows<Deal> Drawing = new()
    {
        { "twenty prizes for a beginner", Given(Ticket, 50), Draw(ELotteryPoolType.GachaCountMax), "Gone" },
        { "a prize too many", Given(Ticket, 50) + Today(day => day.DrawsToday = 120), Draw(ELotteryPoolType.GachaCountMin),
            "SoldOut" },
        { "ten prizes for too little", Nothing, Draw(ELotteryPoolType.GachaCountMid), "NeedMore 701" },
    };

    [Theory, MemberData(nameof(Drawing))]
    public void Nobody_draws_more_than_he_may_and_can_pay(Words row) => Try(Drawing[row]);

    [Fact]
    public void A_draw_takes_a_ticket_or_what_one_costs()
    {
        Player player = Bring();
        int draws = Rules.Raffle.Draws[0];
        player.Bag.TryPut(Ticket, draws);
        // Yesterday he could draw no more.
        (player.Character.Pastimes.DrawsToday, player.Character.Pastimes.DrawsSince) = (Rules.Raffle.Most, 0);
        // Has to come after the count is set to the limit, since the new day must clear it. The
        // last check finds 2 * draws only if nothing of yesterday's count is left.
        Yesterday(player);
        // The first round uses up the tickets and costs 0, the second finds none and costs the
        // full price. Adding the price back to the change in the purse leaves the pennies won; the
        // numbers allowed are the sums of two amounts out of 0, 5 and 60, such as 5 + 60 = 65.
        foreach (int price in (int[])[0, Rules.Raffle.Price * draws])
        {
            long before = player.Character.Money[Penny];
            Ask(player, Draw(ELotteryPoolType.GachaCountMin));
            Assert.Equal(0, player.Bag.CountOf(Ticket));
            // A few pennies are among the prizes.
            Assert.Contains((int)(player.Character.Money[Penny] - before) + price, (int[])[0, 5, 10, 60, 65, 120]);
        }
        Assert.Equal(2 * draws, player.Character.Pastimes.DrawsToday);
    }

    /// <summary>
    /// In the first row four tickets cover four of ten draws and pennies pay for the other six. The
    /// other two stand on either side of a threshold: with 20 draws behind him he may draw twenty
    /// at once, with 19 he gets nothing and keeps his 20 tickets.
    /// </summary>
    [Theory]
    [InlineData(ELotteryPoolType.GachaCountMid, 4, 0, 10, 6)]
    [InlineData(ELotteryPoolType.GachaCountMax, 20, 20, 20, 0)]
    [InlineData(ELotteryPoolType.GachaCountMax, 20, 19, 0, 0)]
    public void Many_draws_take_all_tickets_and_pay_for_the_others(ELotteryPoolType size, int tickets, int before, int draws,
        int paid)
    {
        Player player = Bring();
        player.Bag.TryPut(Ticket, tickets);
        // Exactly the price of the draws without a ticket, so that afterwards the purse holds only
        // what was won.
        player.Character.Money[Penny] = paid * Rules.Raffle.Price;
        // The day begins before the counts are written, so that the 100 draws belong to a day
        // already under way. Twenty more make 120, which is still allowed.
        player.BeginDay();
        (player.Character.Pastimes.Draws, player.Character.Pastimes.DrawsToday) = (before, 100);
        Ask(player, Draw(size));
        LotteryResp won = Told<LotteryResp>(player, MessageId.Lottery);
        Assert.Equal((draws, 100 + draws, before + draws, draws > 0 ? 0 : tickets),
            (won.ItemList.Count, player.Character.Pastimes.DrawsToday, player.Character.Pastimes.Draws,
                player.Bag.CountOf(Ticket)));
        Assert.Equal(won.ItemList.Where(prize => prize.ItemId == Penny).Sum(prize => prize.ItemCount),
            player.Character.Money[Penny]);
    }

    [Fact]
    public void Whoever_draws_long_enough_wins_the_best()
    {
        int since = Rules.Raffle.Guarantee - 1;
        // Tuples are evaluated from left to right, so since is read after Draw has changed it: the
        // guaranteed prize comes and the counter is back at 0.
        Assert.Equal((Rules.Raffle.Top, 0), (new Raffle(Rules.Raffle, new Random(1)).Draw(ref since).Group, since));
    }

    [Fact]
    public void Prizes_come_about_as_often_as_is_said()
    {
        const int Draws = 20_000;
        // One counter runs through all the draws, as it would for a single player, so the
        // guarantee takes part in the result.
        int since = 0;
        var raffle = new Raffle(Rules.Raffle, new Random(1));
        // A group that never came has no entry here, and looking it up below throws, which fails
        // the test as well.
        var won = Enumerable.Range(0, Draws).Select(_ => raffle.Draw(ref since).Group).CountBy(group => group).ToDictionary();
        // The best one comes more often: nobody waits for it for ever.
        foreach (PrizeGroup group in Rules.Raffle.Groups.Where(group => group.Id != Rules.Raffle.Top))
            Assert.InRange(won[group.Id] * (double)Rules.Raffle.Of / Draws, group.Chance * 0.7, group.Chance * 1.3);
    }

    /// <summary>The game shows its own file; the server draws by another.</summary>
    [Fact]
    public void Prizes_come_as_often_as_players_are_told_and_the_best_one_is_never_late()
    {
        const int Draws = 100_000;
        string file = Path.Combine(ServerFixture.Content, "data", "minigames.json");
        JsonNode told = JsonNode.Parse(File.ReadAllText(file))!["tables"]!;
        JsonNode table = told["DrawConfig"]!["1"]!;
        // Both come from the file the players' game reads, not from Rules, so the two sources are
        // held against each other.
        int guarantee = (int)table["_iGuaranteedCnt"]!, top = (int)table["_kGuaranteedBanner"]![0]!;
        JsonNode[] groups = [.. told["DrawPoolConfig"]!.AsObject().Select(group => group.Value!)];
        var raffle = new Raffle(Rules.Read(ServerFixture.Content).Raffle, new Random(7));
        var won = new Dictionary<(int Group, int Item, int Count), int>();
        // The raffle counts in since, the test counts for itself in waited, and owed is the number
        // of best prizes that came only on the guaranteed draw.
        int since = 0, waited = 0, owed = 0;
        for (int i = 0; i < Draws; i++)
        {
            var prize = raffle.Draw(ref since);
            waited++;
            // The draw just made is already counted in waited. With a guarantee of 10, nine draws
            // may miss, and the tenth has to bring the best prize.
            Assert.True(prize.Group == top || waited < guarantee, "the best prize is late");
            // A guaranteed prize says nothing about chance, so it is kept out of won here and
            // taken off the number of draws below.
            if (prize.Group == top && waited == guarantee)
                owed++;
            else
                won[prize] = won.GetValueOrDefault(prize) + 1;
            waited = prize.Group == top ? 0 : waited;
            Assert.Equal(waited, since);
        }
        int chances = groups.Sum(group => (int)group["_iChance"]!);
        foreach (JsonNode group in groups)
        {
            int weights = group["_kItem"]!.AsArray().Sum(prize => (int)prize![0]!);
            foreach (JsonNode? prize in group["_kItem"]!.AsArray())
            {
                // The group's part of all chances, times the prize's part of its group's weights,
                // times the draws left to chance. A chance of 20 in 100 and a weight of 1 in 4
                // give 5,000 of 100,000 draws, and the count may then be off by about 355. The
                // cast to double keeps the first division from being cut to 0.
                double share = (int)group["_iChance"]! / (double)chances * (int)prize![0]! / weights * (Draws - owed);
                // A prize that never came gives a count of 0 and is still checked. What remains in
                // won at the end is a prize the file doesn't list.
                won.Remove(((int)group["_iGroupID"]!, (int)prize[1]!, (int)prize[2]!), out int count);
                Assert.True(Math.Abs(count - share) < 5 * Math.Sqrt(share) + 1,
                    $"{prize} came {count} times instead of {share:F0}");
            }
        }
        Assert.Empty(won);
    }

    [Fact]
    public async Task A_draw_takes_tickets_then_pennies_and_ends_at_the_daily_limit()
    {
        // Enough for a whole day of draws. Four are paid with tickets, so she still has money when
        // the limit stops her.
        int pennies = Rules.Raffle.Most * Rules.Raffle.Price;
        // This visit also brings Pia into the saved state, which the restart then edits; it ends
        // before the server does.
        using (Visitor poor = await Visitor.ComeAsync(server.Address, "Pia"))
            Assert.Equal<Why>(Refusal.NeedMore, (await Draw(poor, ELotteryPoolType.GachaCountMin)).Code);
        server.Restart("Pia", pia =>
        {
            pia["Money"]![$"{Penny}"] = pennies;
            pia["Bag"]!.AsArray().Add(new JsonObject { ["Guid"] = 5, ["Item"] = Ticket, ["Count"] = 4 });
        });
        using Visitor visitor = await Visitor.ComeAsync(server.Address, "Pia");
        var (code, prizes) = await Draw(visitor, ELotteryPoolType.GachaCountMid);
        Assert.Equal((0, 10), (code, prizes!.ItemList.Count));
        // The visitor's own picture of the world follows after the answer, so bag and purse are
        // read only once the count has arrived.
        await visitor.UntilAsync(world => DrawnToday(world) == 10, "the draws are not counted");
        Assert.Equal(0, visitor.World.Player.CountOf(Ticket));
        int won = prizes.ItemList.Where(prize => prize.ItemId == Penny).Sum(prize => prize.ItemCount);
        Assert.Equal(pennies - 6 * Rules.Raffle.Price + won, visitor.World.Player.Currency(Penny));

        // Many at once only for regular guests.
        Assert.Equal<Why>(Refusal.Gone, (await Draw(visitor, ELotteryPoolType.GachaCountMax)).Code);
        // Eleven rounds of ten on top of the first ten make 120.
        for (int drawn = 10; drawn < 120; drawn += 10)
            Assert.Equal<Why>(0, (await Draw(visitor, ELotteryPoolType.GachaCountMid)).Code);
        Assert.Equal<Why>(Refusal.SoldOut, (await Draw(visitor, ELotteryPoolType.GachaCountMin)).Code);
        // The same 120 draws also open the biggest size, which was refused after ten.
        await visitor.UntilAsync(world => DrawnToday(world) == 120
            && world.Player.Lottery.Value.LotteryPool[Pool].MaxDrawTypeOpen, "the last draws are not counted");
        server.Day++;
        await visitor.UntilAsync(world => DrawnToday(world) == 0, "the next day brings no draws");
    }

    private static int DrawnToday(WorldState world) => world.Player.Lottery.Value.LotteryPool[Pool].DailyCount;

    /// <summary>
    /// Prizes is null when the answer has no body, so a caller that reads them has to expect a
    /// success.
    /// </summary>
    private static async Task<(int Code, LotteryResp? Prizes)> Draw(Visitor visitor, ELotteryPoolType size)
    {
        Answer answer = await visitor.Client.RequestAsync(MessageId.Lottery, new LotteryReq { PoolId = Pool, Type = size });
        return (answer.Code, answer.Body is { } body ? LotteryResp.Parser.ParseFrom(body) : null);
    }

    private static Wished Draw(ELotteryPoolType size) =>
        new(MessageId.Lottery, new LotteryReq { PoolId = Pool, Type = size });
}
