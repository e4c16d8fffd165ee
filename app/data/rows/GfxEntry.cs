/*
 * Describes one effect model as read from its row, with constants that name the values of its
 * number fields. The row is parsed once at construction, and the four yes-or-no settings are
 * unpacked from one flags number on demand. Pick gives the placement to use: one of RandomParams
 * at random if there are any, otherwise the fixed Offset, Scale and Rotate. Two calls may differ,
 * so a caller that needs the same placement twice must keep the result.
 */
using System.Numerics;
using static OrrinKRAE.Mobile.GameRules;

namespace OrrinKRAE.Mobile;

/// <summary>One effect model: which, where, how turned, how long, and who sees it.</summary>
public sealed class GfxEntry(object? row)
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

    /// <summary>
    /// These are powers of two, unlike the groups above, so one number can hold several: 6 is
    /// ShowSelf together with ShowTeam.
    /// </summary>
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

    /// <summary>
    /// One number carries the four Flag bits: 5 is 1 + 4, which makes OwnerOnly and ScaleTime true
    /// and the other two false.
    /// </summary>
    private readonly int _flags = Whole(row, "f");

    public string Name { get; } = Str(row, "n");
    public int Where { get; } = Whole(row, "w");
    public string Bind { get; } = Str(row, "b");
    public int BindType { get; } = Whole(row, "t");
    public int DirType { get; } = Whole(row, "d");
    public Vector3 Offset { get; } = Vec(MiniJson.Path(row, "o"));
    public Vector3 Rotate { get; } = Vec(MiniJson.Path(row, "r"));
    public Vector3 Scale { get; } = Vec(MiniJson.Path(row, "s"), Vector3.One);
    public float Life { get; } = Real(row, "l");
    public float Speed { get; } = Real(row, "v", 1);
    public string TargetBind { get; } = Str(row, "tb");
    public int MulType { get; } = Whole(row, "mt");
    public int ShowType { get; } = Whole(row, "es");
    public string LineTargetBind { get; } = Str(row, "lb");
    public Vector3 LineSourceOffset { get; } = Vec(MiniJson.Path(row, "lo"));
    public Vector3 LineTargetOffset { get; } = Vec(MiniJson.Path(row, "lt"));
    public float ArcMiddle { get; } = Real(row, "am");
    public float ArcSide { get; } = Real(row, "as");
    public bool OwnerOnly => (_flags & FlagOwnerOnly) != 0;
    public bool AutoDestroy => (_flags & FlagAutoDestroy) != 0;
    public bool ScaleTime => (_flags & FlagScaleTime) != 0;
    public bool LineArc => (_flags & FlagLineArc) != 0;
    /// <summary>
    /// A choice is stored as offset, scale, rotate, the same order that Pick returns; scale again
    /// has one, not zero, as its fallback.
    /// </summary>
    public IReadOnlyList<(Vector3 Offset, Vector3 Scale, Vector3 Rotate)> RandomParams { get; } =
        [.. Arrays(MiniJson.Path(row, "rp"), 3).Select(choice => (Vec(choice[0]), Vec(choice[1], Vector3.One), Vec(choice[2])))];

    /// <summary>
    /// BindType takes its values from the group that begins with FollowPosAndRot, so 3 and 4 are
    /// the two that draw a line.
    /// </summary>
    public bool IsLine => BindType is LinkTarget or LinkTargetPos;

    /// <summary>Where it goes this time.</summary>
    public (Vector3 Offset, Vector3 Scale, Vector3 Rotate) Pick() =>
        RandomParams.Count > 0 ? RandomParams[Random.Shared.Next(RandomParams.Count)] : (Offset, Scale, Rotate);
}
