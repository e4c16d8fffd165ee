using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>One entry of a row of effects; several of the same kind may stand in it as one.</summary>
public sealed record TopHudBuff(BuffInfo Info, BuffRow Row, BuffIconRow Icon)
{
    private const float MinDurationMs = 20;

    public int Merge { get; set; } = 1;

    private bool Runs => Info is { Duration: >= 1, ExpireTime: > 0 };

    /// <summary>By what matters more, then by what ends sooner.</summary>
    public static int Compare(TopHudBuff a, TopHudBuff b) => Order(a).CompareTo(Order(b));

    /// <summary>How much has passed: of the whole, or of the present round of an effect that repeats.</summary>
    public float Passed(long now)
    {
        if (!Runs)
            return 0;
        long left = Math.Max(0, Info.ExpireTime - now);
        return 1 - (Info.IsTotalTime ? left : left % Info.Duration) / MathF.Max(Info.Duration, MinDurationMs);
    }

    /// <summary>The seconds that are told: of the whole, or until the next round. None for what has no end.</summary>
    public long? SecondsLeft(long now)
    {
        if (!Runs)
            return null;
        long left = Math.Max(0, Info.ExpireTime - now);
        if (Info.IsTotalTime)
            return Ceiling(left);
        long round = Ceiling(left % Info.Duration);
        return round != 0 ? round : left > 0 ? Ceiling(Info.Duration) : 0;
    }

    private static long Ceiling(long ms) => (ms + 999) / 1000;

    private static (int, int, int, long, int) Order(TopHudBuff buff) =>
        (buff.Icon.Sort, buff.Icon.Disperse, buff.Icon.Time, buff.Info.ExpireTime, buff.Info.ConfigId);
}
