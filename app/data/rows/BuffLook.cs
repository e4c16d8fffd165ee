using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>One model that a buff shows on its carrier.</summary>
public sealed class BuffLook
{
    public const int AttachRole = 1;
    public const int AttachScreen = 2;
    public const int AttachPendant = 3;
    public const int AttachMount = 4;

    public const int OnFootOnly = 1;
    public const int MountedOnly = 2;
    public const int MountIdOnly = 3;

    internal BuffLook(object? row)
    {
        Name = GameRules.Str(row, "n");
        Bind = GameRules.Str(row, "b");
        Attach = GameRules.Whole(row, "a");
        FollowRotation = GameRules.Flag(row, "fr");
        ShowType = 1 << GameRules.Whole(row, "v");
        Offset = GameRules.Vec(MiniJson.Path(row, "o"));
        Rotate = GameRules.Vec(MiniJson.Path(row, "r"));
        Scale = GameRules.Vec(MiniJson.Path(row, "s"), Vector3.One);
        long[] mount = GameRules.Longs(MiniJson.Path(row, "m"));
        MountType = mount.Length > 0 ? unchecked((int)mount[0]) : 0;
        MountId = mount.Length > 1 ? mount[1] : 0;
    }

    public string Name { get; }
    public string Bind { get; }
    public int Attach { get; }
    public bool FollowRotation { get; }

    /// <summary>Who sees it, as <see cref="GfxEntry.ShowType"/> says it. The table only counts where that has bits.</summary>
    public int ShowType { get; }
    public Vector3 Offset { get; }
    public Vector3 Rotate { get; }
    public Vector3 Scale { get; }
    public int MountType { get; }
    public long MountId { get; }
}
