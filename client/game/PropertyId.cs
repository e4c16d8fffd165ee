namespace Vantor.Client.Game;

/// <summary>The figures of an entity that everybody around it sees.</summary>
public static class PropertyId
{
    public const long MaxHp = 101;
    public const long MaxSp = 102;
    public const long MoveSpeed = 113;
    public const long Hp = 2000;
    public const long Sp = 2001;
    public const long Level = 2002;
}
