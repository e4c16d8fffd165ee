/*
 * Adds 40 degrees per second of game time to its yaw each frame, wrapped at 360.
 */
namespace OrrinKRAE.Mobile;

/// <summary>Turns the ring under a target.</summary>
public sealed class RingSpin : Component, IFrame
{
    private const float DegreesPerSecond = 40;

    private float _yaw;

    void IFrame.Frame()
    {
        _yaw = (_yaw + DegreesPerSecond * Object.Scene!.Clock.GameStep) % 360;
        Object.Placement.LocalRotation = Angles.Yaw(_yaw);
    }
}
