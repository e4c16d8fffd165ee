using Proxa;
using static OrrinKRAE.Mobile.GameRules;

namespace OrrinKRAE.Mobile;

public sealed class MountRow(int id, object? row)
{
    /// <summary>A mount of which only the slot is known, to ask whether its kind may be ridden.</summary>
    public MountRow(KraeRiderType slot) : this(0, null) => Slot = slot;

    public int Id { get; } = id;
    public KraeRiderType Slot { get; } = (KraeRiderType)Int(row, "s");
    public string Name { get; } = Str(row, "n");
    public string Icon { get; } = Str(row, "i");
    public int Quality { get; } = Int(row, "q");
    public string Model { get; } = Str(row, "m");
    public string RideCore { get; } = Str(row, "r");
    public int FlyType { get; } = Int(row, "ft");
    public int Sort { get; } = Int(row, "so");
    public string SwitchIconOff { get; } = TextAt(Elements(MiniJson.Path(row, "sw")), 0);
    public string SwitchIconOn { get; } = TextAt(Elements(MiniJson.Path(row, "sw")), 1);

    /// <summary>Effects shown on the mount, each with the node it hangs from.</summary>
    public IReadOnlyList<(string Effect, string Bone)> Effects { get; } =
        [.. Arrays(MiniJson.Path(row, "fx"), 2).Where(pair => pair[0] is string)
            .Select(pair => (TextAt(pair, 0), TextAt(pair, 1)))];

    public bool IsBattle => Slot == KraeRiderType.Battle;
    public bool Flies => FlyType == MountFlying;

    /// <summary>The file with the rider's clips.</summary>
    public string RideClips(int gender) =>
        RideCore.Length == 0 ? "" : $"ride_{RideCore}_{(gender == GenderMale ? "m" : "f")}";
}
