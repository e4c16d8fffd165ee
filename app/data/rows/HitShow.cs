namespace OrrinKRAE.Mobile;

/// <summary>What a hit looks and sounds like on the one who takes it.</summary>
public sealed class HitShow
{
    internal HitShow(object? row)
    {
        Animation = GameRules.Str(row, "a");
        Interval = GameRules.Real(row, "iv");
        TotalTime = GameRules.Real(row, "tt");
        Multistage = GameRules.Flag(row, "m");
        Shake = ShakeInfo.Parse(MiniJson.Path(row, "k"));
        Gfx = GameRules.ParseGfx(MiniJson.Path(row, "g"));
        Sounds = GameRules.Strings(MiniJson.Path(row, "s"));
    }

    public string Animation { get; }
    public float Interval { get; }
    public float TotalTime { get; }
    public bool Multistage { get; }
    public ShakeInfo? Shake { get; }
    public IReadOnlyList<GfxEntry> Gfx { get; }
    public IReadOnlyList<string> Sounds { get; }
}
