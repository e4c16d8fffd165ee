/*
 * Builds a whole house as one surface from a few measures and colours. Make works from the ground
 * up: base, walls and beams, gables, tiled roof with its boards, then the front, the chimney and,
 * if asked for, a corner tower. Later parts take their places from top, ridge and front, worked
 * out along the way. Sheet turns the corner order of a face, so that mirrored halves can share one
 * description.
 */
using System.Numerics;
using static OrrinKRAE.Content.Paints;

namespace OrrinKRAE.Content;

/// <summary>Houses with timber, tiles, and light in their windows.</summary>
public static class Houses
{
    /// <summary>
    /// Tiles side by side in one row of one slope.
    /// </summary>
    private const int Tiles = 9;

    private static readonly Vector3 Trim = Rgb(0xFFF8EC);

    /// <summary>
    /// Width and depth are half measures from the middle, while height is the full height of the
    /// walls above a base of 0.4. The door faces +Z.
    /// </summary>
    public static Surface Make(float width, float depth, float height, uint roof, Vector3 wall, uint door, bool tower = false)
    {
        var house = Solids.Box(new(0, 0.2f, 0), new(width + 0.1f, 0.2f, depth + 0.1f), Grey);
        house.Add(Solids.Box(new(0, height / 2 + 0.4f, 0), new(width, height / 2, depth), wall));
        // The roof rises with the depth: depth 2 and height 3 give top 3.4 and ridge 5.3.
        float top = height + 0.4f, ridge = top + depth * 0.95f;
        // Beams at the corners and around.
        foreach (float x in (ReadOnlySpan<float>)[-1, 1])
        {
            foreach (float z in (ReadOnlySpan<float>)[-1, 1])
                house.Add(Solids.Box(new(x * width, height / 2 + 0.4f, z * depth), new(0.12f, height / 2, 0.12f), Plank));
        }
        house.Add(Solids.Box(new(0, top - 0.08f, 0), new(width + 0.12f, 0.1f, depth + 0.12f), Plank));
        // Gables and the roof, with a little overhang.
        Vector3 tiles = Rgb(roof);
        foreach (float x in (ReadOnlySpan<float>)[-1, 1])
        {
            // The gable is a triangle, made by naming the ridge point twice. It stops 0.05 short
            // of the ridge to stay beneath the tiles.
            Vector3 a = new(x * width, top, -depth), b = new(x * width, top, depth), c = new(x * width, ridge - 0.05f, 0);
            if (x < 0)
                Solids.Quad(house, b, c, c, a, wall);
            else
                Solids.Quad(house, a, c, c, b, wall);
            // Turned about its own middle first and moved to the wall after, so the beam leans in
            // place.
            foreach (float lean in (ReadOnlySpan<float>)[-1, 1])
                house.Add(Solids.Box(Vector3.Zero, new(0.07f, height * 0.55f, 0.08f), Plank),
                    Matrix4x4.CreateRotationX(lean * 0.5f)
                        * Matrix4x4.CreateTranslation(x * width, height / 2 + 0.4f, lean * depth * 0.66f));
            house.Add(Solids.Ellipsoid(new(x * (width + 0.01f), top + depth * 0.32f, 0), new(0.03f, 0.26f, 0.26f),
                Rgb(0x8FC7E8), 10, 4));
        }
        float over = 0.4f, w = width + over;
        const int rows = 5;
        for (int row = 0; row < rows; row++)
        {
            // Rows of tiles, each a little over the next.
            float from = row / (float)rows, to = (row + 1.25f) / rows;
            foreach (float z in (ReadOnlySpan<float>)[-1, 1])
            {
                // Way is 0 at the ridge and 1 at the eaves, side runs from -1 to 1 along the
                // ridge, and lift raises the point above the slope.
                Vector3 At(float way, float side, float lift) =>
                    new(side * w, ridge + lift + (top - 0.3f - ridge) * MathF.Min(way, 1.06f), z * (depth + over) * way);
                for (int i = 0; i < Tiles; i++)
                {
                    float left = i * 2f / Tiles - 1, right = left + 2f / Tiles;
                    // Lower rows are darker. Adding z to the last number gives 2 or 4, so the two
                    // slopes don't repeat each other's pattern.
                    Vector3 shade = tiles * (0.97f - 0.025f * row + 0.13f * (Noise.Spot(i, row, 3 + (int)z) - 0.5f)),
                        low = new(0, -0.09f, 0);
                    // The lower edge is lifted to 0.16 and the upper only to 0.1, so each row lies
                    // on top of the next one where they overlap.
                    Vector3 a = At(from, left, 0.1f), b = At(from, right, 0.1f), c = At(to, right, 0.16f),
                        d = At(to, left, 0.16f);
                    Sheet(house, z < 0, a, b, c, d, shade);
                    // The short drop at the lower edge gives the tile its thickness.
                    Sheet(house, z < 0, d, c, c + low, d + low, shade * 0.8f);
                }
            }
        }
        // Boards along the gables, and the dark below the eaves.
        foreach (float z in (ReadOnlySpan<float>)[-1, 1])
        {
            Vector3 high = new(0, ridge + 0.12f, 0), eaves = new(0, top - 0.16f, z * (depth + over)), thick = new(0, -0.22f, 0);
            foreach (float x in (ReadOnlySpan<float>)[-1, 1])
            {
                Vector3 outside = new(x * w, 0, 0), inside = new(x * (w - 0.09f), 0, 0);
                // Mirroring in x or in z reverses a face, and mirroring in both restores it, so
                // the sign of x * z decides the order. The inner face and the underside need the
                // opposite test.
                Sheet(house, x * z > 0, high + outside, high + outside + thick, eaves + outside + thick, eaves + outside, Trim);
                Sheet(house, x * z < 0, high + inside, high + inside + thick, eaves + inside + thick, eaves + inside,
                    Trim * 0.8f);
                Sheet(house, x * z < 0, high + outside + thick, high + inside + thick, eaves + inside + thick,
                    eaves + outside + thick, Trim * 0.7f);
            }
            Vector3 side = new(w - 0.05f, 0, 0), under = new(0, -0.06f, 0);
            Sheet(house, z > 0, high - side + under, high + side + under, eaves + side + under, eaves - side + under,
                Plank * 0.55f);
        }
        house.Add(Solids.Box(new(0, ridge + 0.14f, 0), new(w, 0.09f, 0.14f), tiles * 0.85f));
        // The front: a round door, windows with light in them, flower boxes.
        float front = depth + 0.02f;
        // Each layer of the front stands out further than the one behind it, which keeps their
        // faces from lying in the same plane.
        house.Add(Solids.Box(new(0, 1.05f, front), new(0.62f, 0.85f, 0.06f), Plank))
            .Add(Solids.Box(new(0, 1.0f, front + 0.05f), new(0.5f, 0.78f, 0.05f), Rgb(door)));
        house.Add(Solids.Ellipsoid(new(0.34f, 1.0f, front + 0.13f), new(0.06f), Rgb(0xF0B84A), 6, 4))
            .Add(Solids.Box(new(0, 0.14f, depth + 0.45f), new(0.85f, 0.14f, 0.4f), Grey));
        foreach (float x in (ReadOnlySpan<float>)[-1, 1])
        {
            // The windows move with the width but the door doesn't: at width 2 a window frame
            // starts at 1.24 - 0.48 = 0.76, clear of the door frame that ends at 0.62.
            float at = x * width * 0.62f;
            house.Add(Solids.Box(new(at, 1.55f, front), new(0.48f, 0.48f, 0.05f), Rgb(0xFFF8EC)))
                .Add(Solids.Box(new(at, 1.55f, front + 0.03f), new(0.38f, 0.38f, 0.05f), Paints.Shining(0xFFDF8F)));
            house.Add(Solids.Box(new(at, 1.55f, front + 0.06f), new(0.04f, 0.38f, 0.04f), Rgb(0xFFF8EC)))
                .Add(Solids.Box(new(at, 0.98f, front + 0.16f), new(0.5f, 0.1f, 0.14f), Plank));
            for (int i = -2; i <= 2; i++)
                house.Add(Solids.Ellipsoid(new(at + i * 0.19f, 1.13f, front + 0.17f), new(0.1f, 0.09f, 0.1f),
                    Rgb(i % 2 == 0 ? 0xF06BA0u : 0xFFD257u), 6, 4));
            house.Add(Solids.Box(new(x * (width + 0.01f), 1.55f, 0), new(0.05f, 0.42f, 0.42f), Paints.Shining(0xFFDF8F)));
        }
        house.Add(Solids.Box(new(width * 0.55f, ridge + 0.2f, -depth * 0.35f), new(0.28f, 0.7f, 0.28f), Rgb(0xB98C78)))
            .Add(Solids.Box(new(width * 0.55f, ridge + 0.95f, -depth * 0.35f), new(0.35f, 0.08f, 0.35f), Grey));
        if (tower)
        {
            // The tower stands round the front corner at -X. Its wall ends 0.1 above the start of
            // its roof, so no gap opens between them, and the ball sits at top + 4.1 over the tip
            // at top + 4.
            house.Add(Solids.Lathe(new(-width + 0.2f, 0, depth - 0.1f), wall, 10, false, new(1.15f, 0), new(1.1f, top + 1.6f)));
            house.Add(Solids.Lathe(new(-width + 0.2f, top + 1.5f, depth - 0.1f), tiles, 10, false, new(1.5f, 0),
                new(0.85f, 1.1f), new(0, 2.5f)));
            house.Add(Solids.Ellipsoid(new(-width + 0.2f, top + 4.1f, depth - 0.1f), new(0.16f), Rgb(0xF0B84A), 8, 5));
            house.Add(Solids.Box(new(-width + 0.2f, top + 0.6f, depth + 0.95f), new(0.34f, 0.42f, 0.08f),
                Paints.Shining(0xFFDF8F)));
        }
        return house;
    }

    /// <summary>A flat face, seen from one side or from the other.</summary>
    private static void Sheet(Surface house, bool asGiven, Vector3 a, Vector3 b, Vector3 c, Vector3 d, Vector3 color)
    {
        // Swapping a with b and c with d keeps the same four corners but reverses their direction,
        // and with it the visible side.
        if (asGiven)
            Solids.Quad(house, a, b, c, d, color);
        else
            Solids.Quad(house, b, a, d, c, color);
    }
}
