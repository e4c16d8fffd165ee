using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>
/// Moves its object in a steady rhythm around the place where it was put: wings of a mill, a boat on the water.
/// </summary>
public sealed class Motion : Component, IFrame
{
    private const float Radian = MathF.PI / 180;

    private Vector3 _place;
    private Quaternion _turned;

    /// <summary>Degrees a second around x, y and z.</summary>
    public Vector3 Turn { get; init; }

    /// <summary>How many degrees it swings to each side around x, y and z.</summary>
    public Vector3 Sway { get; init; }

    /// <summary>How far it moves to and fro, in metres.</summary>
    public Vector3 Drift { get; init; }

    /// <summary>How long one swing takes.</summary>
    public float Seconds { get; init; } = 2;

    /// <summary>Where in its swing it begins, from 0 to 1.</summary>
    public float Phase { get; init; }

    protected internal override void OnEnabled() =>
        (_place, _turned) = (Object.Placement.LocalPosition, Object.Placement.LocalRotation);

    protected internal override void OnDisabled() => Object.Placement.SetLocal(_place, _turned, Object.Placement.LocalScale);

    void IFrame.Frame()
    {
        double time = Object.Scene!.Clock.Game;
        float wave = MathF.Sin((float)((time / Seconds + Phase) % 1) * MathF.Tau);
        Vector3 turn = Sway * wave + new Vector3((float)(time * Turn.X % 360), (float)(time * Turn.Y % 360),
            (float)(time * Turn.Z % 360));
        Object.Placement.SetLocal(_place + Drift * wave,
            _turned * Quaternion.CreateFromYawPitchRoll(turn.Y * Radian, turn.X * Radian, turn.Z * Radian),
            Object.Placement.LocalScale);
    }
}
