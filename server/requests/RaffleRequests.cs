/*
 * Answers a request to draw prizes, where the request's type picks the number of draws from the
 * raffle rule. All refusals come before the first ticket or coin is taken, so a refused draw costs
 * nothing. After that the draws run in a row, the counters go back to the character's pastimes,
 * and the answer is sent before the prizes are given.
 */
using Proxa;

namespace OrrinKRAE.Server;

/// <summary>Drawing prizes for tickets. Tickets that are missing are bought on the way.</summary>
public sealed class RaffleRequests(World world)
{
    /// <summary>Who has drawn so often may draw many at once.</summary>
    public const int Regular = 20;

    private readonly Raffle _raffle = new(world.Rules.Raffle, Random.Shared);

    public void Offer(RequestTable table) => table.On<LotteryReq>(MessageId.Lottery, Draw);

    private void Draw(Player player, LotteryReq request)
    {
        RaffleRule rule = world.Rules.Raffle;
        Character character = player.Character;
        Pastimes pastimes = character.Pastimes;
        player.BeginDay();
        // Types count from 1, so type 1 is index 0 of Draws. The last index is refused until the
        // character has made 20 draws in all.
        int size = (int)request.Type - 1;
        if (request.PoolId != rule.Pool || size < 0 || size >= rule.Draws.Length
            || (size == rule.Draws.Length - 1 && pastimes.Draws < Regular))
        {
            player.Link.Refuse(MessageId.Lottery, Refusal.Gone);
            return;
        }
        // With a count of 10 and 7 tickets in the bag, 3 are missing: 7 are taken and 3 are paid
        // for.
        int count = rule.Draws[size], missing = Math.Max(0, count - player.Bag.CountOf(rule.Ticket));
        if (pastimes.DrawsToday + count > rule.Most)
        {
            player.Link.Refuse(MessageId.Lottery, Refusal.SoldOut);
            return;
        }
        if (character.Money.GetValueOrDefault(rule.Money) < (long)missing * rule.Price)
        {
            player.Link.Refuse(MessageId.Lottery, Refusal.NeedMore, $"{rule.Ticket}");
            return;
        }
        player.Bag.Take(rule.Ticket, count - missing);
        if (missing > 0)
            character.Money[rule.Money] -= missing * rule.Price;
        var answer = new LotteryResp { Type = request.Type };
        // Each draw reads and changes this number by ref, and only the final value is stored after
        // the loop.
        int since = pastimes.DrawsSince;
        for (int i = 0; i < count; i++)
        {
            var (group, item, number) = _raffle.Draw(ref since);
            answer.ItemList.Add(new LotteryItemData { ItemId = item, ItemCount = number, PoolId = group });
        }
        (pastimes.DrawsSince, pastimes.Draws, pastimes.DrawsToday) = (since, pastimes.Draws + count, pastimes.DrawsToday + count);
        player.Link.Send(MessageId.Lottery, answer);
        player.Give(answer.ItemList.Select(prize => new Gift(prize.ItemId, prize.ItemCount)), seen: true);
        player.Records.Send(MessageId.SyncLottery);
    }
}
