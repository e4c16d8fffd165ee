/*
 * Makes repeatable values out of coordinates and a seed, with no state kept: Spot hashes one grid
 * point, At blends the four grid points around a position, and Rough adds up At at halving sizes.
 * Changing a constant in Spot moves everything that is placed or shaped by it.
 */
namespace OrrinKRAE.Content;

/// <summary>Soft randomness that is the same every time.</summary>
public static class Noise
{
    /// <summary>From 0 to 1, changing over about one unit.</summary>
    public static float At(float x, float y, int seed)
    {
        int ix = (int)MathF.Floor(x), iy = (int)MathF.Floor(y);
        float fx = x - ix, fy = y - iy;
        fx = fx * fx * (3 - 2 * fx);
        fy = fy * fy * (3 - 2 * fy);
        float a = Spot(ix, iy, seed), b = Spot(ix + 1, iy, seed), c = Spot(ix, iy + 1, seed), d = Spot(ix + 1, iy + 1, seed);
        return a + (b - a) * fx + (c - a) * fy + (a - b - c + d) * fx * fy;
    }

    /// <summary>Several layers, each finer and fainter.</summary>
    public static float Rough(float x, float y, int seed)
    {
        const int Layers = 3;
        float sum = 0, size = 1, all = 0;
        for (int i = 0; i < Layers; i++)
        {
            sum += At(x / size, y / size, seed + i) * size;
            all += size;
            size /= 2;
        }
        // The weights 1, 0.5 and 0.25 add up to 1.75; dividing by them brings the sum back to the
        // range of At.
        return sum / all;
    }

    public static float Spot(int x, int y, int seed = 0)
    {
        uint h = (uint)(x * 374761393 + y * 668265263 + seed * 1274126177);
        h = (h ^ h >> 13) * 1274126177;
        // Keeps 24 bits, which a float holds exactly, so the result stays below 1 and Place.Border
        // can turn it into an array index.
        return ((h ^ h >> 16) & 0xFFFFFF) / (float)0x1000000;
    }

    public static float Step(float from, float to, float at)
    {
        float way = Math.Clamp((at - from) / (to - from), 0, 1);
        return way * way * (3 - 2 * way);
    }
}
