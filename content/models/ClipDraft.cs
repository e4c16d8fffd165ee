namespace OrrinKRAE.Content;

/// <summary>A movement as a function of its own time, from 0 to 1.</summary>
public sealed record ClipDraft(string Name, float Seconds, Action<Pose, float> Move)
{
    private const float KeysPerSecond = 14;

    public int Keys => Math.Max(2, (int)(Seconds * KeysPerSecond)) + 1;

    /// <summary>A wave that begins and ends alike.</summary>
    public static float Wave(float time, float phase = 0) => MathF.Sin((time + phase) * MathF.Tau);

    /// <summary>From 0 to 1 between two moments, softly.</summary>
    public static float Ease(float time, float from, float to) => Noise.Step(from, to, time);

    /// <summary>Up between the first two moments, down between the last two.</summary>
    public static float Bump(float time, float up, float top, float hold, float down) =>
        Ease(time, up, top) * (1 - Ease(time, hold, down));
}
