namespace OrrinKRAE.Mobile;

/// <summary>Everything that one effect id can stand for: an animation, a shake, a hit, a bullet, models and sounds.</summary>
public sealed class EffectRow
{
    internal EffectRow(object? row)
    {
        Animation = ShowAnimation.Parse(MiniJson.Path(row, "a"));
        Shake = ShakeInfo.Parse(MiniJson.Path(row, "k"));
        Hit = MiniJson.Path(row, "h") is { } hit ? new HitShow(hit) : null;
        Bullet = MiniJson.Path(row, "b") is { } bullet ? new BulletShow(bullet) : null;
        Gfx = GameRules.ParseGfx(MiniJson.Path(row, "g"));
        Sounds = GameRules.Strings(MiniJson.Path(row, "s"));
    }

    public ShowAnimation? Animation { get; }
    public ShakeInfo? Shake { get; }
    public HitShow? Hit { get; }
    public BulletShow? Bullet { get; }
    public IReadOnlyList<GfxEntry> Gfx { get; }
    public IReadOnlyList<string> Sounds { get; }
}
