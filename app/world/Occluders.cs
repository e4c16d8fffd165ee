using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>Takes out of sight what stands between the eye and the player, as long as it covers most of him.</summary>
public sealed class Occluders(MapRenderer map)
{
    /// <summary>Points of a figure: over its feet, in its middle, at its head and at both sides, in metres.</summary>
    private static readonly Vector2[] Figure = [new(0, 0.3f), new(0, 0.9f), new(0, 1.5f), new(-0.3f, 0.9f), new(0.3f, 0.9f)];

    private const int Most = 3;
    private const float Touching = 0.5f;

    private readonly Vector3[] _points = new Vector3[Figure.Length];

    /// <param name="aside">To the right, as the eye sees it.</param>
    public void Hide(Vector3 eye, Vector3 aside, Vector3 player)
    {
        for (int i = 0; i < Figure.Length; i++)
            _points[i] = player + aside * Figure[i].X + Vector3.UnitY * Figure[i].Y;
        for (int i = 0; i < map.Occluders.Count; i++)
        {
            var (renderer, bounds) = map.Occluders[i];
            // What is hidden comes back only when it leaves the whole figure free: it must not flicker.
            renderer.Enabled = bounds.Max.Y < player.Y + 1 || !Covers(renderer, bounds, eye, renderer.Enabled ? Most : 1);
        }
    }

    private bool Covers(Renderer renderer, in Bounds bounds, Vector3 eye, int enough)
    {
        for (int i = 0; i < _points.Length && enough > 0; i++)
        {
            var ray = new Ray(eye, _points[i] - eye);
            // What he leans on does not cover him.
            float within = 1 - Touching / MathF.Max(Touching, ray.Direction.Length());
            if (bounds.Hit(ray) < within && Meets(renderer, ray, within))
                enough--;
        }
        return enough == 0;
    }

    private static bool Meets(Renderer renderer, Ray ray, float within)
    {
        if (renderer is not MeshRenderer { Mesh: { } mesh } || !Matrix4x4.Invert(renderer.Object.Placement.World, out Matrix4x4 inward))
            return true;
        return mesh.Meets(new Ray(Vector3.Transform(ray.Origin, inward), Vector3.TransformNormal(ray.Direction, inward)), within);
    }
}
