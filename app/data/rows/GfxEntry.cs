using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>One effect model: which, where, how turned, how long, and who sees it.</summary>
public sealed class GfxEntry
{
    public const int WhereNone = 0;
    public const int WhereSelf = 1;
    public const int WhereTarget = 2;
    public const int WherePosition = 3;
    public const int WherePendant = 4;
    public const int WhereMount = 5;
    public const int WhereOwner = 6;

    public const int FollowPosAndRot = 0;
    public const int OnlyFollowPos = 1;
    public const int NotFollow = 2;
    public const int LinkTarget = 3;
    public const int LinkTargetPos = 4;

    public const int DirSkill = 0;
    public const int DirBind = 1;
    public const int DirWorld = 2;
    public const int DirBeAttacked = 3;
    public const int DirAwayFromAttacker = 4;
    public const int DirTarget = 5;

    public const int ShowSelf = 2;
    public const int ShowTeam = 4;
    public const int ShowGroup = 8;
    public const int ShowFriend = 16;
    public const int ShowEnemy = 32;
    public const int ShowUseBeUsed = 64;

    private const int FlagOwnerOnly = 1;
    private const int FlagAutoDestroy = 2;
    private const int FlagScaleTime = 4;
    private const int FlagLineArc = 8;

    internal GfxEntry(object? row)
    {
        Name = GameRules.Str(row, "n");
        Where = GameRules.Whole(row, "w");
        Bind = GameRules.Str(row, "b");
        BindType = GameRules.Whole(row, "t");
        DirType = GameRules.Whole(row, "d");
        Offset = GameRules.Vec(MiniJson.Path(row, "o"));
        Rotate = GameRules.Vec(MiniJson.Path(row, "r"));
        Scale = GameRules.Vec(MiniJson.Path(row, "s"), Vector3.One);
        Life = GameRules.Real(row, "l");
        Speed = GameRules.Real(row, "v", 1);
        TargetBind = GameRules.Str(row, "tb");
        MulType = GameRules.Whole(row, "mt");
        ShowType = GameRules.Whole(row, "es");
        LineTargetBind = GameRules.Str(row, "lb");
        LineSourceOffset = GameRules.Vec(MiniJson.Path(row, "lo"));
        LineTargetOffset = GameRules.Vec(MiniJson.Path(row, "lt"));
        ArcMiddle = GameRules.Real(row, "am");
        ArcSide = GameRules.Real(row, "as");
        int flags = GameRules.Whole(row, "f");
        OwnerOnly = (flags & FlagOwnerOnly) != 0;
        AutoDestroy = (flags & FlagAutoDestroy) != 0;
        ScaleTime = (flags & FlagScaleTime) != 0;
        LineArc = (flags & FlagLineArc) != 0;
        if (MiniJson.Path(row, "rp") is List<object?> choices)
        {
            RandomParams = [.. choices.OfType<List<object?>>().Where(choice => choice.Count >= 3)
                .Select(choice => (GameRules.Vec(choice[0]), GameRules.Vec(choice[1], Vector3.One), GameRules.Vec(choice[2])))];
        }
    }

    public string Name { get; }
    public int Where { get; }
    public string Bind { get; }
    public int BindType { get; }
    public int DirType { get; }
    public Vector3 Offset { get; }
    public Vector3 Rotate { get; }
    public Vector3 Scale { get; }
    public float Life { get; }
    public float Speed { get; }
    public string TargetBind { get; }
    public int MulType { get; }
    public int ShowType { get; }
    public string LineTargetBind { get; }
    public Vector3 LineSourceOffset { get; }
    public Vector3 LineTargetOffset { get; }
    public float ArcMiddle { get; }
    public float ArcSide { get; }
    public bool OwnerOnly { get; }
    public bool AutoDestroy { get; }
    public bool ScaleTime { get; }
    public bool LineArc { get; }
    public IReadOnlyList<(Vector3 Offset, Vector3 Scale, Vector3 Rotate)> RandomParams { get; } = [];

    public bool IsLine => BindType is LinkTarget or LinkTargetPos;

    /// <summary>Where it goes this time.</summary>
    public (Vector3 Offset, Vector3 Scale, Vector3 Rotate) Pick() =>
        RandomParams.Count > 0 ? RandomParams[Random.Shared.Next(RandomParams.Count)] : (Offset, Scale, Rotate);
}
