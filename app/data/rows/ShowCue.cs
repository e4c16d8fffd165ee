namespace OrrinKRAE.Mobile;

/// <summary>One moment of a skill's show: when, what kind of thing, and which effect row says the rest.</summary>
public readonly record struct ShowCue(float Time, int Part, int EffectId)
{
    public const int Animation = 1;
    public const int Effect = 2;
    public const int Sound = 3;
    public const int Shake = 4;
}
