namespace OrrinKRAE.Content;

/// <summary>What somebody is worth in a fight, and what points can raise.</summary>
public static class Attributes
{
    public const int Health = 101, Spirit = 102, Attack = 103, Magic = 104, Defence = 105, Resistance = 106;
    public const int Accuracy = 107, Dodge = 108, Critical = 109, Haste = 110, Speed = 113;

    /// <summary>Kind 0 counts whole, 1 in hundredths of a percent, 2 in hundredths.</summary>
    public static IReadOnlyList<(int Id, string Name, int Panel, int Sort, int Kind)> All { get; } =
    [
        (1, "Might", 0, 1, 0), (2, "Quickness", 0, 2, 0), (3, "Vigour", 0, 3, 0), (4, "Wit", 0, 4, 0), (5, "Aim", 0, 5, 0),
        (6, "Luck", 0, 6, 0),
        (Health, "Health", 1, 1, 0), (Spirit, "Spirit", 1, 2, 0), (Attack, "Attack", 1, 3, 0), (Magic, "Magic", 1, 4, 0),
        (Defence, "Defence", 1, 5, 0), (Resistance, "Resistance", 1, 6, 0),
        (Accuracy, "Accuracy", 2, 1, 0), (Dodge, "Dodge", 2, 2, 0), (Critical, "Critical", 2, 3, 1), (Haste, "Haste", 2, 4, 0),
        (Speed, "Speed", 2, 5, 2),
    ];
}
