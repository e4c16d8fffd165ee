using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>
/// Lets one see the player through what stands before him, as long as it covers most of him. It stays as a faint shape, so
/// that its walls surprise nobody.
/// </summary>
public sealed class Occluders(MapRenderer map)
{
    /// <summary>Points of a figure: over its feet, in its middle, at its head and at both sides, in metres.</summary>
    private static readonly Vector2[] Figure = [new(0, 0.3f), new(0, 0.9f), new(0, 1.5f), new(-0.3f, 0.9f), new(0.3f, 0.9f)];

    private const int Most = 3;
    private const float Touching = 0.1f, Left = 0.14f;

    private readonly Vector3[] _points = new Vector3[Figure.Length];
    private readonly Dictionary<Renderer, Material> _faint = [];

    /// <param name="aside">To the right, as the eye sees it.</param>
    public void Thin(Vector3 eye, Vector3 aside, Vector3 player)
    {
        // Another scene is on its way.
        if (map.Occluders.Count == 0)
            _faint.Clear();
        for (int i = 0; i < Figure.Length; i++)
            _points[i] = player + aside * Figure[i].X + Vector3.UnitY * Figure[i].Y;
        for (int i = 0; i < map.Occluders.Count; i++)
        {
            var (renderer, bounds, pieces) = map.Occluders[i];
            // What is faint comes back only when it leaves the whole figure free: it must not flicker.
            bool faint = _faint.ContainsKey(renderer);
            bool covers = (bounds.Max.Y >= player.Y + 1 && Covers(pieces, bounds, eye, faint ? 1 : Most))
                || HangsOnFaint(renderer.Object);
            if (covers == faint)
                continue;
            foreach (Renderer piece in pieces)
            {
                if (covers && _faint.TryAdd(piece, piece.Material))
                    piece.Material = Faint(piece.Material);
                else if (!covers && _faint.Remove(piece, out Material? solid))
                    piece.Material = solid;
            }
        }
    }

    /// <summary>A window goes with its house. What it hangs on comes before it in the list.</summary>
    private bool HangsOnFaint(SceneObject thing)
    {
        for (SceneObject? at = thing.Parent; at is not null && _faint.Count > 0; at = at.Parent)
        {
            if (at.Get<Renderer>() is { } holder && _faint.ContainsKey(holder))
                return true;
        }
        return false;
    }

    private static Material Faint(Material solid)
    {
        Material faint = solid.Copy();
        faint.Color = solid.Color.Fade(Left);
        // A piece that only adds light would cover what is behind it, in black.
        faint.Blend ??= (Blend.SourceAlpha, Blend.OneMinusSourceAlpha);
        faint.Queue = Material.Transparent;
        return faint;
    }

    private bool Covers(Renderer[] pieces, in Bounds bounds, Vector3 eye, int enough)
    {
        for (int i = 0; i < _points.Length && enough > 0; i++)
        {
            var ray = new Ray(eye, _points[i] - eye);
            // What he leans on does not cover him.
            float within = 1 - Touching / MathF.Max(Touching, ray.Direction.Length());
            if (bounds.Hit(ray) < within && Meets(pieces, ray, within))
                enough--;
        }
        return enough == 0;
    }

    /// <summary>It only adds to what is behind it, and hides nothing.</summary>
    public static bool IsLight(Renderer renderer) => renderer.Material.Blend is (_, Blend.One);

    /// <inheritdoc cref="Mesh.Meets"/>
    public static bool Meets(Renderer[] pieces, Ray ray, float within)
    {
        foreach (Renderer piece in pieces)
        {
            if (Meets(piece, ray, within))
                return true;
        }
        return false;
    }

    private static bool Meets(Renderer renderer, Ray ray, float within)
    {
        if (IsLight(renderer))
            return false;
        if (renderer is not MeshRenderer shape || !Matrix4x4.Invert(shape.Object.Placement.World, out Matrix4x4 inward))
            return true;
        var inside = new Ray(Vector3.Transform(ray.Origin, inward), Vector3.TransformNormal(ray.Direction, inward));
        return shape.Mesh.Meets(inside, within);
    }
}
