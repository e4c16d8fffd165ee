using System.Numerics;
using System.Text.RegularExpressions;

namespace OrrinKRAE.Mobile;

/// <summary>What the widgets of the main screen share.</summary>
public static partial class TopHudKit
{
    private const int Minute = 60, Hour = 3600, Day = 86400;

    [GeneratedRegex("<[^>]+>")]
    private static partial Regex Tags { get; }

    public static long NowMs => DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();

    /// <summary>A text without its tags.</summary>
    public static string Plain(string? text) => Tags.Replace(text ?? "", "");

    /// <summary>The two largest units of a remaining time.</summary>
    public static string Duration(long seconds) => seconds switch
    {
        >= Day => TopHudWords.Days(seconds / Day) + TopHudWords.Hours(seconds % Day / Hour),
        >= Hour => TopHudWords.Hours(seconds / Hour) + TopHudWords.Minutes(seconds % Hour / Minute),
        >= Minute => TopHudWords.Minutes(seconds / Minute) + TopHudWords.Seconds(seconds % Minute),
        _ => TopHudWords.Seconds(Math.Max(0, seconds)),
    };

    /// <summary>Puts a rectangle's centre at a place counted from its parent's upper left corner.</summary>
    public static void Place(LayoutRect rect, float x, float y)
    {
        rect.AnchorMin = rect.AnchorMax = Vector2.UnitY;
        (rect.Pivot, rect.Position) = (new Vector2(0.5f), new Vector2(x, y));
    }

    public static float Part(long value, long whole) => whole < 1 ? 0 : value / (float)whole;

    public static bool Near(float a, float b) => MathF.Abs(a - b) < MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), float.Epsilon);
}

/// <summary>Pictures that the rules know.</summary>
public static class TopHudData
{
    public static Func<long, string?>? NpcHeadIcon { get; set; }

    public static Func<long, int, string?>? JobHeadPicture { get; set; }
}

/// <summary>The functions that a player wins one after the other, as far as the main screen asks for them.</summary>
public static class TopHudFunctions
{
    public const int Trade = 2, Auction = 4, SkillGrowth = 10, PlayerInfo = 22, DailyActivity = 25, Bag = 26, Friend = 45, MailNew = 47, AutoBattle = 56, Shop = 70, Menu = 97, TradeHistory = 201, CommonMount = 2701, NormalShop = 7001, PointShop = 7002;
}

/// <summary>The texts of the main screen.</summary>
public static class TopHudWords
{
    public const string JobExpMax = "JOB EXP: Max level", AutoBattle = "Auto-Battle", ManualCombat = "Manual Combat", AutoStopped = "Auto Combat has stopped", Connect = "Connect",
        SetDefaultMount = "Please set a default mount before use.", Backpack = "Backpack", Shop = "Shop", Trade = "Trade";

    public static string BasePercent(long percent) => $"BASE:{percent}%";

    public static string JobPercent(long percent) => $"{percent}%:JOB";

    public static string BaseExp(long exp, long need) => $"Base EXP: {exp} /{need}";

    public static string BaseExpMax(long exp) => $"BASE EXP: {exp} /MAX";

    public static string JobExp(long exp, long need) => $"JOB EXP: {exp} /{need}";

    public static string Seconds(long n) => $"{n}s";

    public static string Minutes(long n) => $"{n}m";

    public static string Hours(long n) => $"{n}h";

    public static string Days(long n) => $"{n}d";

    public static string NotUnlocked(string function) => $"{function} Function is not unlocked";

    public static string Channel(int line) => $"Ch. {line}";
}
