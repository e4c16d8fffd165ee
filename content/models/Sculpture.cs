/*
 * Describes a shape as a list of distance functions and turns it into a coloured mesh with bone
 * weights. The adding methods store a function together with the bone and Blend set at that
 * moment, and widen the box that encloses the shape. At runs through the list in order and joins
 * or cuts, so a carving touches only bodies added before it. Build comes last and needs at least
 * one body, because the box starts out reversed; it samples At on a grid, thins the mesh, and then
 * asks the bodies again for normals and bones.
 */
using System.Numerics;

namespace OrrinKRAE.Content;

/// <summary>
/// Clay: simple bodies that grow softly into one another, turned into triangles. Each body says how far away a point
/// is from it (below 0 inside), and which bone carries it.
/// </summary>
public sealed class Sculpture
{
    private readonly List<(Func<Vector3, float> Distance, int Bone, float Blend, bool Carves)> _bodies = [];
    private Vector3 _min = new(float.MaxValue);
    private Vector3 _max = new(float.MinValue);
    private int _bone;

    /// <summary>How softly the next bodies join, in metres.</summary>
    public float Blend { get; set; } = 0.04f;

    /// <summary>The next bodies are carried by this bone.</summary>
    public Sculpture On(int bone)
    {
        _bone = bone;
        return this;
    }

    public Sculpture Ball(Vector3 center, float radius) => Ellipsoid(center, new Vector3(radius));

    public Sculpture Ellipsoid(Vector3 center, Vector3 radii, Quaternion? turn = null)
    {
        // The conjugate undoes a turn only if it has length 1. The point is turned back instead of
        // the body, so the formula can work along the axes.
        Quaternion back = Quaternion.Conjugate(turn ?? Quaternion.Identity);
        return Add(point =>
        {
            Vector3 p = Vector3.Transform(point - center, back);
            float k0 = (p / radii).Length();
            float k1 = (p / (radii * radii)).Length();
            // Exact for a ball, close for other ellipsoids near their surface: radius 2 and a
            // point 3 away give 1.5 * 0.5 / 0.75 = 1. At the centre k1 is 0, so the smallest
            // radius is used instead of a division by zero.
            return k1 < 1e-6f ? -MathF.Min(radii.X, MathF.Min(radii.Y, radii.Z)) : k0 * (k0 - 1) / k1;
        }, center, new Vector3(MathF.Max(radii.X, MathF.Max(radii.Y, radii.Z))));
    }

    /// <summary>A round limb that may become thinner.</summary>
    public Sculpture Limb(Vector3 a, Vector3 b, float radiusA, float radiusB)
    {
        Vector3 way = b - a;
        float length = way.LengthSquared();
        return Add(point =>
        {
            // The nearest place on the middle line, 0 at a and 1 at b. The lower limit keeps a
            // limb whose ends coincide from dividing by zero; it becomes a ball of radiusA.
            float t = Math.Clamp(Vector3.Dot(point - a, way) / MathF.Max(length, 1e-8f), 0, 1);
            return Vector3.Distance(point, a + way * t) - (radiusA + (radiusB - radiusA) * t);
        }, (a + b) / 2, Vector3.Abs(way) / 2 + new Vector3(MathF.Max(radiusA, radiusB)));
    }

    /// <summary>A box with rounded edges.</summary>
    public Sculpture Block(Vector3 center, Vector3 half, float round, Quaternion? turn = null)
    {
        Quaternion back = Quaternion.Conjugate(turn ?? Quaternion.Identity);
        return Add(point =>
        {
            // The box is shrunk by round and the distance lowered by round again, which curves the
            // edges but keeps the size. With half 1 and round 0.2, a point 2 along x gives q.X =
            // 1.2 and a distance of 1.
            Vector3 q = Vector3.Abs(Vector3.Transform(point - center, back)) - half + new Vector3(round);
            return Vector3.Max(q, Vector3.Zero).Length() + MathF.Min(MathF.Max(q.X, MathF.Max(q.Y, q.Z)), 0) - round;
        }, center, new Vector3(half.Length()));
    }

    /// <summary>An upright tube wall or bell: like a skirt, wider below.</summary>
    public Sculpture Bell(Vector3 bottom, float height, float radiusBottom, float radiusTop, float round)
    {
        // The body is full inside, not hollow. The radius follows the height of the point, so
        // halfway between 0.5 and 0.3 it is 0.4. The height must be above 0.
        return Add(point =>
        {
            float y = Math.Clamp((point.Y - bottom.Y) / height, 0, 1);
            float radius = radiusBottom + (radiusTop - radiusBottom) * y - round;
            var flat = new Vector2(point.X - bottom.X, point.Z - bottom.Z);
            float side = flat.Length() - radius, up = MathF.Abs(point.Y - bottom.Y - height / 2) - height / 2 + round;
            return new Vector2(MathF.Max(side, 0), MathF.Max(up, 0)).Length() + MathF.Min(MathF.Max(side, up), 0) - round;
        }, bottom + new Vector3(0, height / 2, 0),
            new Vector3(MathF.Max(radiusBottom, radiusTop), height / 2, MathF.Max(radiusBottom, radiusTop)));
    }

    /// <summary>The same again on the other side of the body.</summary>
    public Sculpture Twice(Action<Sculpture, float> add)
    {
        // Only the sign differs, so the action has to multiply its sideways values by it. A bone
        // or Blend set inside stays set afterwards.
        add(this, 1);
        add(this, -1);
        return this;
    }

    /// <summary>Cuts away what lies inside another sculpture.</summary>
    public Sculpture Carve(Action<Sculpture> shape)
    {
        var other = new Sculpture { Blend = Blend };
        shape(other);
        // The box is not widened, since cutting adds nothing outside. The bones of the other
        // sculpture are not used.
        _bodies.Add((other.At, _bone, Blend, true));
        return this;
    }

    private Sculpture Add(Func<Vector3, float> distance, Vector3 center, Vector3 reach)
    {
        _bodies.Add((distance, _bone, Blend, false));
        _min = Vector3.Min(_min, center - reach);
        _max = Vector3.Max(_max, center + reach);
        return this;
    }

    /// <summary>The distance to the whole.</summary>
    public float At(Vector3 point)
    {
        float all = float.MaxValue;
        foreach (var (distance, _, blend, carves) in _bodies)
        {
            float own = distance(point);
            if (carves)
            {
                // A soft form of the larger of all and -own. Where all is -0.1 and the cutter says
                // -0.3, with blend 0.04, h is 1 and the result 0.3, so the point is now outside.
                float h = Math.Clamp(0.5f - 0.5f * (all + own) / blend, 0, 1);
                all = all + (-own - all) * h + blend * h * (1 - h);
            }
            else if (all == float.MaxValue || blend <= 0)
            {
                // The first body is taken as it is, which keeps the huge starting value out of the
                // blending; without a blend the nearer body simply wins.
                all = MathF.Min(all, own);
            }
            else
            {
                // Where both distances are equal, h is 0.5 and the result drops by a quarter of
                // the blend: at 0.04 the seam swells by 1 cm.
                float h = Math.Clamp(0.5f + 0.5f * (all - own) / blend, 0, 1);
                all = all + (own - all) * h - blend * h * (1 - h);
            }
        }
        return all;
    }

    /// <summary>Makes the triangles.</summary>
    /// <param name="cell">The size of the grid in metres: smaller shows more.</param>
    /// <param name="triangles">How many may remain.</param>
    public Surface Build(float cell, int triangles, Vector3 color)
    {
        // Two cells of margin leave room for the surface to close inside the grid, also where
        // seams swell.
        Surface surface = SurfaceNets.Make(At, _min - new Vector3(cell * 2), _max + new Vector3(cell * 2), cell);
        surface = Simplifier.Reduce(surface, triangles);
        // This has to follow the thinning, because vertices move there and a reduced surface
        // carries only positions and indices.
        for (int i = 0; i < surface.Positions.Count; i++)
        {
            surface.Normals.Add(Normal(surface.Positions[i], cell * 0.5f));
            surface.Colors.Add(color);
            surface.Skin.Add(BonesAt(surface.Positions[i]));
        }
        return surface;
    }

    private Vector3 Normal(Vector3 at, float step)
    {
        var normal = new Vector3(
            At(at + new Vector3(step, 0, 0)) - At(at - new Vector3(step, 0, 0)),
            At(at + new Vector3(0, step, 0)) - At(at - new Vector3(0, step, 0)),
            At(at + new Vector3(0, 0, step)) - At(at - new Vector3(0, 0, step)));
        // Where the distances cancel out there is no direction, and straight up stands in for it.
        return normal.LengthSquared() > 1e-12f ? Vector3.Normalize(normal) : Vector3.UnitY;
    }

    /// <summary>The two bones whose bodies are nearest; at a joint they share.</summary>
    private (int, int, float) BonesAt(Vector3 point)
    {
        int first = 0, second = 0;
        float near = float.MaxValue, next = float.MaxValue;
        foreach (var (distance, bone, _, carves) in _bodies)
        {
            if (carves)
                continue;
            float own = distance(point);
            // Bodies of one bone count together, so a bone never shares with itself. The second
            // test is needed because first is 0 before any body is found.
            if (bone == first && near < float.MaxValue)
            {
                near = MathF.Min(near, own);
            }
            else if (own < near)
            {
                (second, next, first, near) = (first, near, bone, own);
            }
            else if (own < next)
            {
                (second, next) = (bone, own);
            }
        }
        if (next == float.MaxValue)
            return (first, first, 1);
        // The nearest bone carries half when both are equally near and everything from 7 cm of
        // difference; at 3.5 cm it carries 0.75.
        float share = 0.5f + Math.Clamp((next - near) / 0.14f, 0, 0.5f);
        return (first, second, share);
    }
}
