/*
 * A box kept as its lowest and highest corner, grown point by point from At through With, moved by
 * Transform and tested against rays by Hit. Each method returns a new value, so the result must be
 * kept.
 */
using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>A box along the axes.</summary>
public readonly record struct Bounds(Vector3 Min, Vector3 Max)
{
    public Vector3 Center => (Min + Max) / 2;

    public Vector3 Size => Max - Min;

    public static Bounds At(Vector3 point) => new(point, point);

    public Bounds With(Vector3 point) => new(Vector3.Min(Min, point), Vector3.Max(Max, point));

    public Bounds With(Bounds other) => new(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    /// <summary>The box around this one after a transformation.</summary>
    public Bounds Transform(in Matrix4x4 matrix)
    {
        // The center takes the whole matrix, the half size only absolute factors without the
        // shift. A quarter turn around z makes half sizes (2, 1, 1) into (1, 2, 1).
        Vector3 center = Vector3.Transform(Center, matrix);
        Vector3 half = Size / 2;
        var reach = new Vector3(
            MathF.Abs(matrix.M11) * half.X + MathF.Abs(matrix.M21) * half.Y + MathF.Abs(matrix.M31) * half.Z,
            MathF.Abs(matrix.M12) * half.X + MathF.Abs(matrix.M22) * half.Y + MathF.Abs(matrix.M32) * half.Z,
            MathF.Abs(matrix.M13) * half.X + MathF.Abs(matrix.M23) * half.Y + MathF.Abs(matrix.M33) * half.Z);
        return new Bounds(center - reach, center + reach);
    }

    /// <summary>How far along a ray the box begins: 0 from inside, none when the ray misses it.</summary>
    public float? Hit(Ray ray)
    {
        // Starting near at 0 cuts off what lies behind the origin.
        float near = 0, far = float.MaxValue;
        for (int axis = 0; axis < 3; axis++)
        {
            // A zero direction gives infinities: of equal sign outside the slab, which ends in a
            // miss, of opposite sign inside, which limits nothing.
            float inverse = 1 / ray.Direction[axis];
            float a = (Min[axis] - ray.Origin[axis]) * inverse;
            float b = (Max[axis] - ray.Origin[axis]) * inverse;
            // Zero times infinity: the ray runs exactly within a face, and this axis doesn't
            // decide.
            if (float.IsNaN(a) || float.IsNaN(b))
                continue;
            near = MathF.Max(near, MathF.Min(a, b));
            far = MathF.Min(far, MathF.Max(a, b));
        }
        // Counted in lengths of the direction: from x = 0 along x = 2, a box from 1 to 3 begins at
        // 0.5.
        return near <= far ? near : null;
    }
}
