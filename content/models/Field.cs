/*
 * Holds a square grid of numbers over the ground, read back at a point as a blend of the four
 * nearest cells. The cells lie row by row in one array, x along a row and z from row to row, each
 * number standing for the centre of its cell. Fill, Draw and Distance put numbers in; Soften
 * smooths them and Average joins several grids into one. They write to the grid in place, so it
 * must not be read elsewhere while one of them runs.
 */
using System.Numerics;

namespace OrrinKRAE.Content;

/// <summary>Numbers on a raster over a place and the land around it, read softly in between.</summary>
public sealed class Field(float from, float to, int perMetre)
{
    private readonly int _size = (int)((to - from) * perMetre);
    private float[] _values = new float[(int)((to - from) * perMetre) * (int)((to - from) * perMetre)];

    public float this[float x, float z]
    {
        get
        {
            // Centres lie half a cell in, hence the 0.5: with from 0 and 2 cells a metre, x = 1
            // gives 1.5, halfway between cells 1 and 2. The upper limit keeps ix and iz at _size -
            // 2 or less, so that the neighbours read below exist. A grid under 2 cells a side
            // makes Clamp throw.
            float fx = Math.Clamp((x - from) * perMetre - 0.5f, 0, _size - 1.01f),
                fz = Math.Clamp((z - from) * perMetre - 0.5f, 0, _size - 1.01f);
            int ix = (int)fx, iz = (int)fz, at = iz * _size + ix;
            float ax = fx - ix, az = fz - iz;
            return (_values[at] * (1 - ax) + _values[at + 1] * ax) * (1 - az)
                + (_values[at + _size] * (1 - ax) + _values[at + _size + 1] * ax) * az;
        }
    }

    public Field Fill(Func<float, float, float> value)
    {
        // Rows run in parallel and write only their own cells, so value must bear being called
        // from several threads at once.
        Parallel.For(0, _size, row =>
        {
            for (int column = 0; column < _size; column++)
                _values[row * _size + column] = value(from + (column + 0.5f) / perMetre, from + (row + 0.5f) / perMetre);
        });
        return this;
    }

    public static Field Average(Field[] all)
    {
        // The mean overwrites the first grid, which is also the one returned. The grids need the
        // same size, and an empty array throws.
        Field first = all[0];
        for (int i = 0; i < first._values.Length; i++)
        {
            float sum = 0;
            foreach (Field one in all)
                sum += one._values[i];
            first._values[i] = sum / all.Length;
        }
        return first;
    }

    /// <summary>Marks every cell that a triangle touches with a 1.</summary>
    public void Draw(Vector2 a, Vector2 b, Vector2 c)
    {
        const float Grow = 0.3f;
        (a, b, c) = ((a - new Vector2(from)) * perMetre, (b - new Vector2(from)) * perMetre, (c - new Vector2(from)) * perMetre);
        float area = Cross(b - a, c - a);
        if (area < 0)
            (b, c) = (c, b);
        Vector2 min = Vector2.Min(a, Vector2.Min(b, c)) - new Vector2(Grow),
            max = Vector2.Max(a, Vector2.Max(b, c)) + new Vector2(Grow);
        // With edges of length 1 the cross products are distances in cells, so a cell counts if
        // its centre is inside or less than 0.3 cells beyond the edges. An edge without length
        // gives 0 and rules nothing out.
        Vector2 ab = Way(b - a), bc = Way(c - b), ca = Way(a - c);
        for (int z = Math.Max(0, (int)min.Y); z <= Math.Min(_size - 1, (int)max.Y); z++)
        {
            for (int x = Math.Max(0, (int)min.X); x <= Math.Min(_size - 1, (int)max.X); x++)
            {
                var p = new Vector2(x + 0.5f, z + 0.5f);
                if (Cross(ab, p - a) > -Grow && Cross(bc, p - b) > -Grow && Cross(ca, p - c) > -Grow)
                    _values[z * _size + x] = 1;
            }
        }
    }

    /// <summary>Mixes every cell with those around it.</summary>
    public Field Soften(int cells, int times = 2)
    {
        float[] other = new float[_values.Length];
        for (int i = 0; i < times * 2; i++)
        {
            int step = i % 2 == 0 ? 1 : _size;
            Parallel.For(0, _size, line =>
            {
                int first = step == 1 ? line * _size : line;
                float sum = 0;
                // Slides a window along the line, adding a cell in front and dropping one behind.
                // Starting at -cells fills it before the first result is written.
                for (int k = -cells; k < _size; k++)
                {
                    sum += k + cells < _size ? _values[first + (k + cells) * step] : 0;
                    sum -= k - cells - 1 >= 0 ? _values[first + (k - cells - 1) * step] : 0;
                    // Divides by the cells that lie on the grid, so the edges do not fade: with
                    // cells = 2, place 0 averages 3.
                    if (k >= 0)
                        other[first + k * step] = sum / (Math.Min(_size - 1, k + cells) - Math.Max(0, k - cells) + 1);
                }
            });
            (_values, other) = (other, _values);
        }
        return this;
    }

    /// <summary>
    /// How many metres it is to the nearest point of which something holds; below 0 for those points themselves.
    /// </summary>
    public static Field Distance(float from, float to, int perMetre, Func<float, float, bool> holds)
    {
        var mask = new Field(from, to, perMetre).Fill((x, z) => holds(x, z) ? 1 : 0);
        // With 4 cells a metre, a cell next to a marked one gets 0.25 and that marked one -0.25.
        // If nothing holds, the result is 10000 / perMetre throughout.
        float[] outside = Squares(mask, 1), inside = Squares(mask, 0);
        for (int i = 0; i < outside.Length; i++)
            mask._values[i] = (MathF.Sqrt(outside[i]) - MathF.Sqrt(inside[i])) / perMetre;
        return mask;
    }

    /// <summary>
    /// The squared distance to the nearest cell with a value: first along the rows, then the lowest of all parabolas along the
    /// columns.
    /// </summary>
    private static float[] Squares(Field mask, float wanted)
    {
        const float Far = 1e8f;
        int size = mask._size;
        float[] result = Array.ConvertAll(mask._values, value => value == wanted ? 0 : Far);
        for (int pass = 0; pass < 2; pass++)
        {
            // The second pass builds on the squares of the first, so 3 cells along and 4 across
            // give 9 + 16 = 25.
            int step = pass == 0 ? 1 : size, next = pass == 0 ? size : 1;
            Parallel.For(0, size, line =>
            {
                float[] values = new float[size], bounds = new float[size + 1];
                int[] places = new int[size];
                for (int i = 0; i < size; i++)
                    values[i] = result[line * next + i * step];
                int last = 0;
                (bounds[0], bounds[1]) = (-Far, Far);
                for (int i = 1; i < size; i++)
                {
                    // Where the parabolas of two cells cross: zeros at cells 1 and 5 give (25 - 1)
                    // / 8 = 3, the middle.
                    float Meet(int other) => (values[i] + i * i - values[other] - other * other) / (2f * (i - other));
                    // A parabola beaten before its own stretch begins is nowhere the lowest and is
                    // dropped. The -Far in bounds[0] ends this before last falls below 0.
                    while (Meet(places[last]) <= bounds[last])
                        last--;
                    bounds[last + 1] = Meet(places[last]);
                    places[++last] = i;
                    bounds[last + 1] = Far;
                }
                for (int i = 0, k = 0; i < size; i++)
                {
                    while (bounds[k + 1] < i)
                        k++;
                    result[line * next + i * step] = MathF.Min(Far, (i - places[k]) * (i - places[k]) + values[places[k]]);
                }
            });
        }
        return result;
    }

    private static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    private static Vector2 Way(Vector2 way) => way.LengthSquared() > 1e-9f ? Vector2.Normalize(way) : Vector2.Zero;
}
