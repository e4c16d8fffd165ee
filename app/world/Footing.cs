using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>
/// How high the ground looks at any point. One walks from cell to cell, each with one height; what one sees goes on
/// evenly between their middles.
/// </summary>
public static class Footing
{
    /// <summary>What differs by more than this from one cell to the next is a ledge, or another floor.</summary>
    private const float HighestSlope = 1.4f;

    private const float FarthestPlace = 100000;

    /// <summary>False for numbers at which nothing can be, and for what is no number.</summary>
    public static bool IsPlace(Vector3 at) => at.LengthSquared() < FarthestPlace * FarthestPlace;

    public static float Height(NavGrid grid, float x, float z, float near)
    {
        if (grid.WalkHeight(x, z, near) is not { } own)
            return near;
        float middleX = MathF.Floor(x) + 0.5f, middleZ = MathF.Floor(z) + 0.5f;
        float partX = MathF.Abs(x - middleX), partZ = MathF.Abs(z - middleZ);
        var aside = new Vector2(x < middleX ? -1 : 1, 0);
        var along = new Vector2(0, z < middleZ ? -1 : 1);
        float Next(Vector2 way) =>
            Within(grid, middleX + way.X, middleZ + way.Y, own)
                // Where nobody walks the ground goes on as it came.
                ?? 2 * own - (Within(grid, middleX - way.X, middleZ - way.Y, own) ?? own);
        float here = own + (Next(aside) - own) * partX, there = Next(along);
        return here + (there + (Next(aside + along) - there) * partX - here) * partZ;
    }

    private static float? Within(NavGrid grid, float x, float z, float own) =>
        grid.WalkHeight(x, z, own) is { } height && MathF.Abs(height - own) <= HighestSlope ? height : null;
}
