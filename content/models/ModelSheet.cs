/*
 * Lays models out in a grid, two views to a cell, and returns the page as PNG bytes. Draw calls
 * Render twice for each model, and Render is a small rasterizer of its own: it gathers the
 * triangles of the nodes, turns them toward the eye, fills a depth and a colour buffer at three
 * times the size, and averages these down. There is no perspective, and smaller z is nearer.
 * Nothing is shared between calls.
 */
using System.Numerics;
using SkiaSharp;

namespace OrrinKRAE.Content;

/// <summary>
/// Draws models on a page, to look at them without the game: from the front and from the side, in the game's light.
/// </summary>
public static class ModelSheet
{
    private const int Cell = 300, Columns = 6;

    public static byte[] Draw(IReadOnlyList<(string Name, ModelDraft Model)> models)
    {
        // Rounds up, so a begun row gets its full height: 6 models give 11 / 6 = 1 row, 7 give 2.
        int rows = (models.Count + Columns - 1) / Columns;
        using var page = new SKBitmap(Columns * Cell, rows * Cell, SKColorType.Rgba8888, SKAlphaType.Opaque);
        using (var canvas = new SKCanvas(page))
        using (var paint = new SKPaint { Color = SKColors.Black, IsAntialias = true })
        using (var font = Painter.Letters(14))
        {
            canvas.Clear(new SKColor(0x9D, 0xBB, 0xD6));
            for (int i = 0; i < models.Count; i++)
            {
                int x = i % Columns * Cell, y = i / Columns * Cell;
                // A view is half a cell wide, and 20 pixels shorter than the cell to leave room
                // for the caption.
                using (SKBitmap view = Render(models[i].Model, Cell / 2, Cell - 20, 10))
                    canvas.DrawImage(SKImage.FromBitmap(view), x, y, SKSamplingOptions.Default);
                using (SKBitmap view = Render(models[i].Model, Cell / 2, Cell - 20, 50))
                    canvas.DrawImage(SKImage.FromBitmap(view), x + Cell / 2, y, SKSamplingOptions.Default);
                int triangles = models[i].Model.Nodes.Sum(node => node.Mesh?.Triangles ?? 0);
                canvas.DrawText($"{models[i].Name} {triangles}", x + 4, y + Cell - 6, SKTextAlign.Left, font, paint);
            }
        }
        return page.Encode(SKEncodedImageFormat.Png, 100).ToArray();
    }

    /// <summary>One view with a clear background.</summary>
    /// <param name="yaw">How far the figure is turned away from the eye.</param>
    public static SKBitmap Render(ModelDraft model, int width, int height, float yaw, Func<Vector3, bool>? keep = null)
    {
        // Each pixel is made of 3 by 3 samples, which smooths the edges and gives them partial
        // alpha.
        const int fine = 3;
        int w = width * fine, h = height * fine;
        var places = new Matrix4x4[model.Nodes.Count];
        // Three entries in a row are one triangle; corners are copied out of the index list, so
        // shared ones appear repeatedly.
        var points = new List<(Vector3 At, Vector3 Normal, Vector3 Color)>();
        for (int i = 0; i < places.Length; i++)
        {
            ModelDraft.Node node = model.Nodes[i];
            // Row vectors: scale first, then turn, place and parent. A parent must stand before
            // its children in the list, or its matrix would still be all zeros here.
            places[i] = Matrix4x4.CreateScale(node.Scale) * Matrix4x4.CreateFromQuaternion(node.Turn)
                * Matrix4x4.CreateTranslation(node.Place) * (node.Parent < 0 ? Matrix4x4.Identity : places[node.Parent]);
            if (node.Mesh is not { } mesh)
                continue;
            // Skinned meshes already lie in the space of the model, so their node's place is not
            // applied again.
            Matrix4x4 place = node.Skinned ? Matrix4x4.Identity : places[i];
            foreach (int index in mesh.Indices)
            {
                // Adding 10 marks a colour that takes no light. The weights of a triangle sum to
                // 1, so the mark survives blending: 0.8 becomes 10.8, passes the test for more
                // than 5 below, and is drawn as 0.8.
                Vector3 color = mesh.Colors[index];
                points.Add((Vector3.Transform(mesh.Positions[index], place),
                    Vector3.Normalize(Vector3.TransformNormal(mesh.Normals[index], place)),
                    node.Finish == Finish.Lit ? color : color + new Vector3(10)));
            }
        }
        // The first corner decides for the whole triangle, so none is cut apart.
        if (keep is not null)
            points = [.. Enumerable.Range(0, points.Count / 3).Where(i => keep(points[i * 3].At))
                .SelectMany(i => points.GetRange(i * 3, 3))];
        var picture = new SKBitmap(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        // Aggregate throws on an empty list, so a model without triangles has to leave here.
        if (points.Count == 0)
            return picture;

        // Half a turn brings the front, +z, toward the eye; the tilt of 12 degrees then shows it a
        // little from above.
        Matrix4x4 turn =
            Matrix4x4.CreateRotationY((180 + yaw) * MathF.PI / 180) * Matrix4x4.CreateRotationX(-12 * MathF.PI / 180);
        Vector3[] seen = [.. points.Select(point => Vector3.Transform(point.At, turn))];
        Vector3 min = seen.Aggregate(Vector3.Min), max = seen.Aggregate(Vector3.Max), middle = (min + max) / 2;
        // The tighter direction decides, with 4 percent free at either end. Each view is fitted by
        // itself, so sizes on the page cannot be compared between models.
        float scale = MathF.Min(w / (max.X - min.X), h / (max.Y - min.Y)) * 0.92f;
        float[] depth = new float[w * h];
        Array.Fill(depth, float.MaxValue);
        var colors = new Vector3[w * h];
        // Compared with turned normals, so the sun stays upper left and before the figure whatever
        // the yaw.
        Vector3 sun = Vector3.Normalize(new Vector3(-0.6f, 0.9f, -0.7f));
        for (int i = 0; i < seen.Length; i += 3)
        {
            Vector2 Flat(Vector3 point) => new((point.X - middle.X) * scale + w / 2f, h / 2f - (point.Y - middle.Y) * scale);
            Vector2 a = Flat(seen[i]), b = Flat(seen[i + 1]), c = Flat(seen[i + 2]);
            float area = (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
            // Only triangles that run clockwise on the page are drawn. This drops back faces, and
            // also empty triangles, by whose area the weights would be divided.
            if (area <= 0)
                continue;
            int left = Math.Max(0, (int)MathF.Min(a.X, MathF.Min(b.X, c.X))),
                right = Math.Min(w - 1, (int)MathF.Max(a.X, MathF.Max(b.X, c.X)) + 1);
            int top = Math.Max(0, (int)MathF.Min(a.Y, MathF.Min(b.Y, c.Y))),
                bottom = Math.Min(h - 1, (int)MathF.Max(a.Y, MathF.Max(b.Y, c.Y)) + 1);
            for (int y = top; y <= bottom; y++)
            {
                for (int x = left; x <= right; x++)
                {
                    var p = new Vector2(x + 0.5f, y + 0.5f);
                    // The weights of corners a, b and c: each is the part of the area opposite its
                    // corner, so at a itself u is 1. A negative one means the sample lies outside.
                    float u = ((b.X - p.X) * (c.Y - p.Y) - (b.Y - p.Y) * (c.X - p.X)) / area;
                    float v = ((c.X - p.X) * (a.Y - p.Y) - (c.Y - p.Y) * (a.X - p.X)) / area;
                    float t = 1 - u - v;
                    if (u < 0 || v < 0 || t < 0)
                        continue;
                    float z = seen[i].Z * u + seen[i + 1].Z * v + seen[i + 2].Z * t;
                    if (z >= depth[y * w + x])
                        continue;
                    depth[y * w + x] = z;
                    Vector3 color = points[i].Color * u + points[i + 1].Color * v + points[i + 2].Color * t;
                    if (color.X > 5)
                    {
                        colors[y * w + x] = color - new Vector3(10);
                        continue;
                    }
                    Vector3 normal =
                        Vector3.Normalize(points[i].Normal * u + points[i + 1].Normal * v + points[i + 2].Normal * t);
                    Vector3 turned = Vector3.TransformNormal(normal, turn);
                    // Light wraps a little past the edge of shadow: a dot product of -0.25 gives
                    // 0, and 0.9 or more gives 1. The next step eases both ends.
                    float warm = Math.Clamp((Vector3.Dot(turned, sun) + 0.25f) / 1.15f, 0, 1);
                    warm = warm * warm * (3 - 2 * warm);
                    // The unturned normal is used, so up means the model's own up and not the
                    // tilted one of the view.
                    Vector3 light = Vector3.Lerp(new(0.56f, 0.50f, 0.54f), new(0.60f, 0.62f, 0.78f), normal.Y * 0.5f + 0.5f)
                        + new Vector3(1, 0.86f, 0.68f) * warm * 0.62f;
                    // Zero where the surface faces the eye, rising to 1 at the outline, where it
                    // adds up to 0.4 of the colour.
                    float edge = MathF.Pow(1 - MathF.Max(0, -turned.Z), 3);
                    colors[y * w + x] = color * light + color * edge * 0.4f;
                }
            }
        }
        for (int y = 0; y < height; y++)
        {
            for (int x = 0; x < width; x++)
            {
                Vector4 sum = default;
                for (int k = 0; k < fine * fine; k++)
                {
                    int at = (y * fine + k / fine) * w + x * fine + k % fine;
                    // Clamped before averaging, so an overbright sample weighs no more than a
                    // white one at an edge.
                    if (depth[at] < float.MaxValue)
                        sum += new Vector4(Vector3.Clamp(colors[at], Vector3.Zero, Vector3.One), 1);
                }
                // Empty samples count as zero in colour and alpha alike, which yields the
                // premultiplied form the bitmap expects: 3 white samples of 9 give a third in all
                // four channels.
                sum /= fine * fine;
                uint packed = Paints.Pack(new Vector3(sum.X, sum.Y, sum.Z), sum.W);
                System.Runtime.InteropServices.MemoryMarshal.Write(picture.GetPixelSpan()[((y * width + x) * 4)..], packed);
            }
        }
        return picture;
    }
}
