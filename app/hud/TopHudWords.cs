/*
 * Holds the fixed texts of the main screen and builds those that carry a number or a name, without
 * checking or rounding what it is given.
 */
namespace OrrinKRAE.Mobile;

/// <summary>The texts of the main screen.</summary>
public static class TopHudWords
{
    public const string JobExpMax = "JOB EXP: Max level", AutoBattle = "Auto-Battle", ManualCombat = "Manual Combat",
        AutoStopped = "Auto Combat has stopped", Connect = "Connect", Shop = "Shop", Trade = "Trade";

    public static string BasePercent(long percent) => $"BASE:{percent}%";

    /// <summary>
    /// Mirrors the base text, with the number first: 37 gives "37%:JOB".
    /// </summary>
    public static string JobPercent(long percent) => $"{percent}%:JOB";

    public static string BaseExp(long exp, long need) => $"Base EXP: {exp} /{need}";

    /// <summary>
    /// For the top level, where no needed amount exists to show.
    /// </summary>
    public static string BaseExpMax(long exp) => $"BASE EXP: {exp} /MAX";

    public static string JobExp(long exp, long need) => $"JOB EXP: {exp} /{need}";

    public static string NotUnlocked(string function) => $"{function} Function is not unlocked";

    public static string Channel(int line) => $"Ch. {line}";
}
