using static OrrinKRAE.Mobile.GameRules;

namespace OrrinKRAE.Mobile;

/// <summary>
/// What a cast shows on its own time line, in seconds: the chant up to <see cref="ChantEnd"/>, then the action up to
/// <see cref="ActionEnd"/>. The cues depend on the combo step, on the weapon and on what the caster rides.
/// </summary>
public sealed class SkillShow(object? row)
{
    public const int KeyBase = 1000000;
    public const int KeyStep = 100000;
    public const int KeyMountId = 100;
    public const int AnyMount = 1000000;
    public const int OnFoot = 2000000;
    public const int Mounted = 3000000;
    public const int ThisMount = 4000000;

    public static readonly IReadOnlyList<ShowCue> NoCues = [];

    private readonly List<float> _times = ParseList(MiniJson.Path(row, "st"), time => (float)Num(time));

    /// <summary>How many combo steps it has.</summary>
    public int Multistage { get; } = Whole(row, "ms");
    public float InterruptTime { get; } = Real(row, "it");

    /// <summary>The effect whose bullet flies when the show names no points of its own.</summary>
    public int FallbackBullet { get; } = Whole(row, "fb");

    /// <summary>In percent, how often each combo step is chosen; none when they follow one another.</summary>
    public int[]? RandomWeights { get; } = MiniJson.Path(row, "rd") is List<object?> weights ? Ints(weights) : null;
    public bool HasTimeline => _times.Count >= 3;
    public float ChantEnd => HasTimeline ? _times[1] : 0;
    public float ActionEnd => HasTimeline ? _times[2] : 0;
    public IReadOnlyDictionary<int, List<ShowCue>> Stages { get; } = ParseStages(MiniJson.Path(row, "k"));
    public IReadOnlyList<(float Time, int EffectId, int Split)> ClientPoints { get; } = ParsePoints(MiniJson.Path(row, "cp"));
    public IReadOnlyList<float> AtkPoints { get; } = ParseList(MiniJson.Path(row, "at"), time => (float)Num(time));

    /// <summary>The cues that fit best: this very mount before any mount, this weapon before any weapon.</summary>
    public IReadOnlyList<ShowCue> Stage(long mount, int weapon, int step)
    {
        int any = step * KeyStep;
        int keyed = any + weapon;
        if (mount != 0)
        {
            long own = ThisMount + mount * KeyMountId;
            return Find(own + keyed) ?? Find(own + any) ?? Find(Mounted + keyed) ?? Find(Mounted + any)
                ?? Find(AnyMount + keyed) ?? Find(AnyMount + any) ?? Find(KeyBase) ?? NoCues;
        }
        return Find(OnFoot + keyed) ?? Find(OnFoot + any) ?? Find(AnyMount + keyed) ?? Find(AnyMount + any)
            ?? Find(KeyBase) ?? NoCues;
    }

    private List<ShowCue>? Find(long key) =>
        key <= int.MaxValue && Stages.TryGetValue((int)key, out List<ShowCue>? cues) ? cues : null;
}
