namespace OrrinKRAE.Mobile;

/// <summary>
/// What a cast shows on its own time line, in seconds: the chant up to <see cref="ChantEnd"/>, then the action up to
/// <see cref="ActionEnd"/>. The cues depend on the combo step, on the weapon and on what the caster rides.
/// </summary>
public sealed class SkillShow
{
    public const int KeyBase = 1000000;
    public const int KeyStep = 100000;
    public const int KeyMountId = 100;
    public const int AnyMount = 1000000;
    public const int OnFoot = 2000000;
    public const int Mounted = 3000000;
    public const int ThisMount = 4000000;

    public static readonly IReadOnlyList<ShowCue> NoCues = [];

    internal SkillShow(object? row)
    {
        Multistage = GameRules.Whole(row, "ms");
        InterruptTime = GameRules.Real(row, "it");
        FallbackBullet = GameRules.Whole(row, "fb");
        RandomWeights = MiniJson.Path(row, "rd") is List<object?> weights ? GameRules.Ints(weights) : null;
        if (MiniJson.Path(row, "st") is List<object?> { Count: >= 3 } times)
        {
            HasTimeline = true;
            ChantEnd = (float)GameRules.Num(times[1]);
            ActionEnd = (float)GameRules.Num(times[2]);
        }
        Stages = GameRules.ParseStages(MiniJson.Path(row, "k"));
        ClientPoints = GameRules.ParsePoints(MiniJson.Path(row, "cp"));
        AtkPoints = GameRules.ParseList(MiniJson.Path(row, "at"), time => (float)GameRules.Num(time));
    }

    /// <summary>How many combo steps it has.</summary>
    public int Multistage { get; }
    public float InterruptTime { get; }

    /// <summary>The effect whose bullet flies when the show names no points of its own.</summary>
    public int FallbackBullet { get; }

    /// <summary>In percent, how often each combo step is chosen; none when they follow one another.</summary>
    public int[]? RandomWeights { get; }
    public bool HasTimeline { get; }
    public float ChantEnd { get; }
    public float ActionEnd { get; }
    public IReadOnlyDictionary<int, List<ShowCue>> Stages { get; }
    public IReadOnlyList<(float Time, int EffectId, int Split)> ClientPoints { get; }
    public IReadOnlyList<float> AtkPoints { get; }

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
