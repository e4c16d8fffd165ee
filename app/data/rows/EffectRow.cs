using static OrrinKRAE.Mobile.GameRules;

namespace OrrinKRAE.Mobile;

/// <summary>Everything that one effect id can stand for: an animation, a shake, a hit, a bullet, models and sounds.</summary>
public sealed class EffectRow(object? row)
{
    public ShowAnimation? Animation { get; } = ShowAnimation.Parse(MiniJson.Path(row, "a"));
    public ShakeInfo? Shake { get; } = ShakeInfo.Parse(MiniJson.Path(row, "k"));
    public HitShow? Hit { get; } = MiniJson.Path(row, "h") is { } hit ? new HitShow(hit) : null;
    public BulletShow? Bullet { get; } = MiniJson.Path(row, "b") is { } bullet ? new BulletShow(bullet) : null;
    public IReadOnlyList<GfxEntry> Gfx { get; } = ParseGfx(MiniJson.Path(row, "g"));
    public IReadOnlyList<string> Sounds { get; } = Strings(MiniJson.Path(row, "s"));
}
