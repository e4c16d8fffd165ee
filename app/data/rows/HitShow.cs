using static OrrinKRAE.Mobile.GameRules;

namespace OrrinKRAE.Mobile;

/// <summary>What a hit looks and sounds like on the one who takes it.</summary>
public sealed class HitShow(object? row)
{
    public string Animation { get; } = Str(row, "a");
    public float Interval { get; } = Real(row, "iv");
    public float TotalTime { get; } = Real(row, "tt");
    public bool Multistage { get; } = Flag(row, "m");
    public ShakeInfo? Shake { get; } = ShakeInfo.Parse(MiniJson.Path(row, "k"));
    public IReadOnlyList<GfxEntry> Gfx { get; } = ParseGfx(MiniJson.Path(row, "g"));
    public IReadOnlyList<string> Sounds { get; } = Strings(MiniJson.Path(row, "s"));
}
