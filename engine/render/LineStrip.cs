/*
 * Draws a line as a row of flat quads, one between each two neighbouring points, built anew at
 * every draw so that they face the camera. Draw takes room for the quads from the painter, fills
 * four corners for each and then has them drawn. The texture runs once along the whole line, an
 * equal share to each quad however long it is.
 */
using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>A ribbon through points of the world, always turned to the camera.</summary>
public sealed class LineStrip : Renderer
{
    public List<Vector3> Points { get; private set; } = [];

    /// <summary>In metres.</summary>
    public float Width { get; set; } = 0.1f;

    public override Bounds WorldBounds
    {
        get
        {
            Bounds box = Bounds.At(Points.Count > 0 ? Points[0] : Object.Placement.Position);
            foreach (Vector3 point in Points)
                box = box.With(point);
            var around = new Vector3(Width);
            return new Bounds(box.Min - around, box.Max + around);
        }
    }

    internal override void Draw(WorldPainter painter, Camera camera)
    {
        int quads = Points.Count - 1;
        if (quads < 1)
            return;
        Vector3 eye = camera.Object.Placement.Position;
        Span<WorldPainter.QuadVertex> corners = painter.Quads(quads);
        for (int i = 0; i < quads; i++)
        {
            Vector3 a = Points[i], b = Points[i + 1];
            Vector3 side = Vector3.Cross(b - a, eye - a);
            // A segment without length, or one that points at the eye, has no side to normalize,
            // so it shrinks to nothing. Otherwise a width of 0.1 puts the edges 0.05 to each side.
            side = side.LengthSquared() > 1e-10f ? Vector3.Normalize(side) * Width / 2 : default;
            float from = i / (float)quads, to = (i + 1) / (float)quads;
            corners[i * 4] = new(a - side, uint.MaxValue, new Vector2(from, 1));
            corners[i * 4 + 1] = new(a + side, uint.MaxValue, new Vector2(from, 0));
            corners[i * 4 + 2] = new(b + side, uint.MaxValue, new Vector2(to, 0));
            corners[i * 4 + 3] = new(b - side, uint.MaxValue, new Vector2(to, 1));
        }
        painter.DrawQuads(quads, Material);
    }

    /// <summary>
    /// A new list, so that adding points to one strip leaves the other alone.
    /// </summary>
    protected internal override void OnCloned(Func<SceneObject, SceneObject> copyOf) => Points = [.. Points];
}
