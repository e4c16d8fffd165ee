using System.Numerics;
using static OrrinKRAE.Mobile.GameRules;

namespace OrrinKRAE.Mobile;

/// <summary>One model that a buff shows on its carrier.</summary>
public sealed class BuffLook(object? row)
{
    public const int AttachRole = 1;
    public const int AttachScreen = 2;
    public const int AttachPendant = 3;
    public const int AttachMount = 4;

    public const int OnFootOnly = 1;
    public const int MountedOnly = 2;
    public const int MountIdOnly = 3;

    public string Name { get; } = Str(row, "n");
    public string Bind { get; } = Str(row, "b");
    public int Attach { get; } = Whole(row, "a");
    public bool FollowRotation { get; } = Flag(row, "fr");

    /// <summary>Who sees it, as <see cref="GfxEntry.ShowType"/> says it. The table only counts where that has bits.</summary>
    public int ShowType { get; } = 1 << Whole(row, "v");
    public Vector3 Offset { get; } = Vec(MiniJson.Path(row, "o"));
    public Vector3 Rotate { get; } = Vec(MiniJson.Path(row, "r"));
    public Vector3 Scale { get; } = Vec(MiniJson.Path(row, "s"), Vector3.One);
    public int MountType { get; } = Ints(MiniJson.Path(row, "m")).FirstOrDefault();
    public long MountId { get; } = Longs(MiniJson.Path(row, "m")).ElementAtOrDefault(1);
}
