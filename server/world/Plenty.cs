namespace OrrinKRAE.Server;

/// <summary>What a new character starts with when the server shall give plenty: enough to see every panel full.</summary>
public static class Plenty
{
    private const int Level = 10, Points = 60, RankPoints = 6, Refined = 3, Coins = 999_999;

    public static void Give(Character character, Rules rules, Store store)
    {
        (character.Level, character.JobLevel, character.StatPoints) = (Level, Level, Points);
        foreach (int rank in rules.Jobs.Select(job => job.Rank).Distinct())
            character.RankPoints[rank] = RankPoints;
        foreach (ItemRule item in rules.Items)
        {
            if (item.IsCurrency)
                character.Money[item.Id] = Coins;
            else
                character.Bag.Add(new Stack { Guid = store.NextId(), Item = item.Id, Count = Math.Max(1, item.Stack / 8) });
        }
        // Two pieces are worn, one of them refined; of those in the bag one is locked and one bound.
        Stack[] gear = [.. character.Bag.Where(stack => rules.Item(stack.Item) is { Part: > 0 } item && item.Level <= Level)];
        foreach (Stack piece in gear.DistinctBy(GridOf).Take(2))
        {
            character.Worn[GridOf(piece)] = piece;
            character.Bag.Remove(piece);
        }
        character.Refined[character.Worn.Keys.Min()] = Refined;
        (gear[^1].Locked, gear[^2].Bound) = (true, true);

        int GridOf(Stack piece) => rules.Item(piece.Item)!.Grid;
    }
}
