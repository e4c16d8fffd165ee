namespace Vantor.Client.Game;

/// <summary>What a quest may ask for: the first number of a goal. The others tell of whom or what, and how often.</summary>
public static class GoalKind
{
    public const int Talk = 104001, Kill = 104002, Visit = 104003, HelpToKill = 104014, Become = 104020, Water = 104031;
    public const int Play = 104032, Event = 103046, Collect = 103050, Give = 103051, Watch = 309002;

    /// <summary>
    /// These are this country's own, and far from the others: a number next to those may ask for anything in content from
    /// elsewhere.
    /// </summary>
    public const int Level = 990001, JobLevel = 990002, Cards = 990003;
}
