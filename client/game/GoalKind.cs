namespace Vantor.Client.Game;

/// <summary>What a quest may ask for: the first number of a goal. The others tell of whom or what, and how often.</summary>
public static class GoalKind
{
    public const int Talk = 104001, Kill = 104002, Visit = 104003, HelpToKill = 104014, Become = 104020, Water = 104031;
    public const int Play = 104032, Level = 104033, JobLevel = 104034, Cards = 104035;
    public const int Event = 103046, Collect = 103050, Give = 103051, Watch = 309002;
}
