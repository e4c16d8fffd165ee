namespace Vantor.Client.Game;

/// <summary>The figures of units, by their ids in the protocol and in the game's data.</summary>
public static class Attributes
{
    public const int Might = 1, Quickness = 2, Vigour = 3, Wit = 4, Aim = 5, Luck = 6;
    public const int MaxHp = 101, MaxSp = 102, Attack = 103, Magic = 104, Defence = 105, Resistance = 106;
    public const int Accuracy = 107, Dodge = 108, Critical = 109, Haste = 110, Speed = 113;
    public const int Hp = 2000, Sp = 2001, Level = 2002;
}
