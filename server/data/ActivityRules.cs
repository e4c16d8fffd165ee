namespace OrrinKRAE.Server;

/// <summary>The raffle: what a draw costs, and what comes out how often.</summary>
/// <param name="Draws">How many tickets the small, the middle and the large draw take.</param>
/// <param name="Most">How many draws a day has.</param>
/// <param name="Guarantee">The draw that brings the best prize when none before did.</param>
/// <param name="Of">Of so many draws a group's chance speaks.</param>
public sealed record RaffleRule(int Pool, int Ticket, int Money, int Price, int[] Draws, int Most, int Guarantee, int Of, int Top)
{
    public PrizeGroup[] Groups { get; init; } = [];
}

public sealed record PrizeGroup(int Id, int Chance, Prize[] Prizes);

/// <summary>The festival's song.</summary>
public sealed record SongRule(MovementRule[] Movements, SongAward[] Awards);

public sealed record MovementRule(int Id, string Title, long[] Tune, ClueRule[] Clues, Gift[] Gifts);

/// <summary>Where a note is hidden.</summary>
/// <param name="Note">Its place in the tune, from 1.</param>
public sealed record ClueRule(int Id, int Note, long Scene, float X, float Z, string Hint);

/// <summary>What everybody may take once all together have sung so much.</summary>
public sealed record SongAward(int Id, long Energy, Gift[] Gifts);

/// <summary>A stone that rewards who has played its tune, once a day.</summary>
/// <param name="Id">The interaction that says so.</param>
public sealed record StoneRule(int Id, int Npc, Gift[] Gifts);

/// <summary>A young tree, and the harbour's own groups that care for it.</summary>
public sealed record SaplingRule(int Id, Carer[] Carers);

/// <summary>A group that cares for a tree: its name, its card, and how often it has watered.</summary>
public sealed record Carer(string Name, int Card, int Water);
