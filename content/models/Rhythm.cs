using System.Numerics;

namespace OrrinKRAE.Content;

/// <summary>How a thing moves for ever around the place where it stands: wings of a mill, a boat on the water.</summary>
/// <param name="At">How it is turned and moved in its own time, from 0 to 1.</param>
public sealed record Rhythm(float Seconds, Func<float, (Quaternion Turn, Vector3 Move)> At)
{
    /// <summary>Round and round.</summary>
    /// <param name="speed">Degrees a second.</param>
    public static Rhythm Round(Vector3 axis, float speed) => new(360 / MathF.Abs(speed),
        time => (Quaternion.CreateFromAxisAngle(axis, MathF.CopySign(time * MathF.Tau, speed)), default));

    /// <param name="sway">Degrees to each side around x, y and z.</param>
    /// <param name="rise">Metres up and down.</param>
    public static Rhythm Swing(float seconds, Vector3 sway = default, float rise = 0, float phase = 0) => new(seconds, time =>
    {
        float wave = ClipDraft.Wave(time, phase);
        Vector3 turn = sway * (wave * MathF.PI / 180);
        return (Quaternion.CreateFromYawPitchRoll(turn.Y, turn.X, turn.Z), new Vector3(0, rise * wave, 0));
    });
}
