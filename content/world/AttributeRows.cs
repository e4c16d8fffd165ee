using static Vantor.Client.Game.Attributes;

namespace OrrinKRAE.Content;

/// <summary>What somebody is worth in a fight, and what points can raise.</summary>
public static class AttributeRows
{
    /// <summary>Kind 0 counts whole, 1 in hundredths of a percent, 2 in hundredths.</summary>
    public static IReadOnlyList<(int Id, string Name, int Panel, int Sort, int Kind)> All { get; } =
    [
        (Might, "Might", 0, 1, 0), (Quickness, "Quickness", 0, 2, 0), (Vigour, "Vigour", 0, 3, 0), (Wit, "Wit", 0, 4, 0),
        (Attributes.Aim, "Aim", 0, 5, 0), (Luck, "Luck", 0, 6, 0),
        (MaxHp, "Health", 1, 1, 0), (MaxSp, "Spirit", 1, 2, 0), (Attack, "Attack", 1, 3, 0), (Magic, "Magic", 1, 4, 0),
        (Defence, "Defence", 1, 5, 0), (Resistance, "Resistance", 1, 6, 0),
        (Accuracy, "Accuracy", 2, 1, 0), (Dodge, "Dodge", 2, 2, 0), (Critical, "Critical", 2, 3, 1), (Haste, "Haste", 2, 4, 0),
        (Speed, "Speed", 2, 5, 2),
    ];

    /// <summary>How much each point in one of the first six raises others.</summary>
    public static IReadOnlyList<(int Stat, int Raises, int By)> PerPoint { get; } =
    [
        (Might, Attack, 3), (Quickness, Dodge, 2), (Quickness, Haste, 1), (Vigour, MaxHp, 14), (Vigour, Defence, 1),
        (Wit, Magic, 3), (Wit, MaxSp, 4), (Wit, Resistance, 1), (Attributes.Aim, Accuracy, 2), (Luck, Critical, 100),
    ];
}
