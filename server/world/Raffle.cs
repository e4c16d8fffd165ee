namespace OrrinKRAE.Server;

/// <summary>Draws prizes as likely as the rules say.</summary>
public sealed class Raffle(RaffleRule rule, Random random)
{
    /// <summary>One prize: its group, item and count.</summary>
    /// <param name="since">How many draws have passed without the best prize.</param>
    public (int Group, int Item, int Count) Draw(ref int since)
    {
        since++;
        PrizeGroup group = since >= rule.Guarantee
            ? rule.Groups.First(group => group.Id == rule.Top) : Pick(rule.Groups, group => group.Chance, rule.Of);
        if (group.Id == rule.Top)
            since = 0;
        Prize prize = Pick(group.Prizes, prize => prize.Weight, group.Prizes.Sum(prize => prize.Weight));
        return (group.Id, prize.Item, prize.Count);
    }

    private T Pick<T>(T[] from, Func<T, int> weight, int all)
    {
        int at = random.Next(all);
        foreach (T one in from)
        {
            at -= weight(one);
            if (at < 0)
                return one;
        }
        return from[0];
    }
}
