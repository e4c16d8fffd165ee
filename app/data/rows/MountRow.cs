using Proxa;

namespace OrrinKRAE.Mobile;

public sealed class MountRow
{
    /// <summary>A mount of which only the slot is known, to ask whether its kind may be ridden.</summary>
    public MountRow(KraeRiderType slot) : this(0, null) => Slot = slot;

    internal MountRow(int id, object? row)
    {
        Id = id;
        Slot = (KraeRiderType)GameRules.Int(row, "s");
        Name = GameRules.Str(row, "n");
        Icon = GameRules.Str(row, "i");
        Quality = GameRules.Int(row, "q");
        Model = GameRules.Str(row, "m");
        RideCore = GameRules.Str(row, "r");
        FlyType = GameRules.Int(row, "ft");
        Sort = GameRules.Int(row, "so");
        if (MiniJson.Path(row, "fx") is List<object?> effects)
        {
            Effects = [.. effects.OfType<List<object?>>().Where(pair => pair is [string, _, ..])
                .Select(pair => (GameRules.TextAt(pair, 0), GameRules.TextAt(pair, 1)))];
        }
        if (MiniJson.Path(row, "sw") is List<object?> icons)
        {
            SwitchIconOff = GameRules.TextAt(icons, 0);
            SwitchIconOn = GameRules.TextAt(icons, 1);
        }
    }

    public int Id { get; }
    public KraeRiderType Slot { get; }
    public string Name { get; }
    public string Icon { get; }
    public int Quality { get; }
    public string Model { get; }
    public string RideCore { get; }
    public int FlyType { get; }
    public int Sort { get; }
    public string SwitchIconOff { get; } = "";
    public string SwitchIconOn { get; } = "";

    /// <summary>Effects shown on the mount, each with the node it hangs from.</summary>
    public IReadOnlyList<(string Effect, string Bone)> Effects { get; } = [];

    public bool IsBattle => Slot == KraeRiderType.Battle;
    public bool Flies => FlyType == GameRules.MountFlying;

    /// <summary>The file with the rider's clips.</summary>
    public string RideClips(int gender) =>
        RideCore.Length == 0 ? "" : $"ride_{RideCore}_{(gender == GameRules.GenderMale ? "m" : "f")}";
}
