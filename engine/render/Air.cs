using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>
/// The light of a place: as long as it is there, figures stand in its sun, and its haze lies over what is farther away.
/// </summary>
public sealed class Air : Component, ILateFrame
{
    /// <summary>
    /// Where the haze begins and where it covers all, in lengths of the way from the eye to the ground before it.
    /// </summary>
    private const float Begins = 0.98f, Covers = 3.6f;

    private (Vector3 Sun, Color SunColor, Color SkyColor, Color GroundColor, Color Haze) _before;

    /// <summary>
    /// For a place that says nothing of its light: white walls stay below white in it, and it comes from the side, so that
    /// the two that one sees differ.
    /// </summary>
    public static Air Plain => new()
    {
        From = Vector3.Normalize(new Vector3(-1, 0.9f, -0.5f)), Sun = new Color(0.82f, 0.73f, 0.6f),
        Sky = new Color(0.54f, 0.56f, 0.65f), Ground = new Color(0.54f, 0.51f, 0.54f),
    };

    /// <summary>Toward the sun; the usual way when none is named.</summary>
    public Vector3? From { get; init; }
    public required Color Sun { get; init; }
    public required Color Sky { get; init; }
    public required Color Ground { get; init; }

    /// <summary>Without one the distance stays as it is.</summary>
    public Color? Haze { get; init; }

    protected internal override void OnEnabled()
    {
        Daylight day = Object.Scene!.Daylight;
        _before = (day.Sun, day.SunColor, day.SkyColor, day.GroundColor, day.FogColor);
        (day.Sun, day.SunColor, day.SkyColor, day.GroundColor) = (From ?? day.Sun, Sun, Sky, Ground);
    }

    protected internal override void OnDisabled()
    {
        Daylight day = Object.Scene!.Daylight;
        (day.Sun, day.SunColor, day.SkyColor, day.GroundColor, day.FogColor) = _before;
    }

    void ILateFrame.LateFrame()
    {
        if (Haze is not { } haze)
            return;
        foreach (Camera camera in Object.Scene!.Cameras)
        {
            Placement eye = camera.Object.Placement;
            if (camera.Target is not null || eye.Forward.Y > -0.1f)
                continue;
            float far = MathF.Max(4, (eye.Position.Y - Object.Placement.Position.Y) / -eye.Forward.Y);
            Daylight day = Object.Scene.Daylight;
            camera.Background = haze;
            (day.Fog, day.FogColor, day.FogStart, day.FogEnd) = (true, haze, far * Begins, far * Covers);
        }
    }
}
