using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>Directions and turns in degrees: 0 looks along +z, 90 along +x; a positive pitch looks down.</summary>
public static class Angles
{
    private const float Radian = MathF.PI / 180;

    /// <summary>Where a direction points on the ground, within one turn.</summary>
    public static float Of(Vector3 way) => InTurn(MathF.Atan2(way.X, way.Z) / Radian);

    /// <summary>The same direction in [0, 360).</summary>
    public static float InTurn(float degrees)
    {
        float angle = degrees % 360;
        // What is next to nothing below 0 is rounded to 360.
        return angle < 0 ? (angle + 360) % 360 : angle;
    }

    public static Vector3 Direction(float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees * Radian);
        return new Vector3(sin, 0, cos);
    }

    /// <summary>Pitch, yaw and roll as one turn.</summary>
    public static Quaternion Turn(Vector3 degrees) =>
        Quaternion.CreateFromYawPitchRoll(degrees.Y * Radian, degrees.X * Radian, degrees.Z * Radian);

    public static Quaternion Yaw(float degrees) => Quaternion.CreateFromAxisAngle(Vector3.UnitY, degrees * Radian);

    /// <summary>The turn that looks along a direction, upright.</summary>
    public static Quaternion Look(Vector3 way) => Turn(LookAngles(way));

    public static Vector3 LookAngles(Vector3 way)
    {
        float length = way.Length();
        return length < 1e-6f
            ? Vector3.Zero
            : new Vector3(-MathF.Asin(Math.Clamp(way.Y / length, -1, 1)) / Radian, MathF.Atan2(way.X, way.Z) / Radian, 0);
    }

    /// <summary>Pitch, yaw and roll of a turn.</summary>
    public static Vector3 Parts(Quaternion q)
    {
        float down = 2 * (q.W * q.X - q.Y * q.Z);
        // For what looks straight up or down yaw and roll are the same turn.
        if (MathF.Abs(down) > 0.99999f)
            return new Vector3(MathF.CopySign(90, down), 2 * MathF.Atan2(q.Y, q.W) / Radian, 0);
        float pitch = MathF.Asin(down);
        float yaw = MathF.Atan2(2 * (q.X * q.Z + q.W * q.Y), 1 - 2 * (q.X * q.X + q.Y * q.Y));
        float roll = MathF.Atan2(2 * (q.X * q.Y + q.W * q.Z), 1 - 2 * (q.X * q.X + q.Z * q.Z));
        return new Vector3(pitch, yaw, roll) / Radian;
    }

    /// <summary>The short way from one angle to another, in (−180, 180].</summary>
    public static float Between(float from, float to)
    {
        float way = (to - from) % 360;
        return way > 180 ? way - 360 : way <= -180 ? way + 360 : way;
    }

    /// <summary>How far something goes toward its aim in a frame, for a given eagerness.</summary>
    public static float Ease(float eagerness, float step) => Math.Clamp(1 - MathF.Exp(-eagerness * step), 0, 1);
}
