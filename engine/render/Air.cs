using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>The light of a place: as long as it is there, figures stand in its sun, and its haze lies over what is farther
/// away.</summary>
public sealed class Air : Component, ILateFrame
{
    /// <summary>Where the haze begins and where it covers all, in lengths of the way from the eye to the ground before
    /// it.</summary>
    private const float Begins = 0.98f, Covers = 3.6f;

    private (Color Sun, Color Sky, Color Ground, Color Haze) _before;

    public required Color Sun { get; init; }
    public required Color Sky { get; init; }
    public required Color Ground { get; init; }
    public required Color Haze { get; init; }

    protected internal override void OnEnabled()
    {
        Daylight day = Object.Scene!.Daylight;
        _before = (day.SunColor, day.SkyColor, day.GroundColor, day.FogColor);
        (day.SunColor, day.SkyColor, day.GroundColor) = (Sun, Sky, Ground);
    }

    protected internal override void OnDisabled()
    {
        Daylight day = Object.Scene!.Daylight;
        (day.SunColor, day.SkyColor, day.GroundColor, day.FogColor) = _before;
    }

    void ILateFrame.LateFrame()
    {
        foreach (Camera camera in Object.Scene!.Cameras)
        {
            Placement eye = camera.Object.Placement;
            if (camera.Target is not null || eye.Forward.Y > -0.1f)
                continue;
            float far = MathF.Max(4, (eye.Position.Y - Object.Placement.Position.Y) / -eye.Forward.Y);
            Daylight day = Object.Scene.Daylight;
            camera.Background = Haze;
            (day.Fog, day.FogColor, day.FogStart, day.FogEnd) = (true, Haze, far * Begins, far * Covers);
        }
    }
}
