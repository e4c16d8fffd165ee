using System.Buffers.Binary;

namespace Vantor.Client.Game;

/// <summary>
/// Where the ground of a scene can be walked on, and how high it lies: cells of one metre, each with a base level and
/// perhaps further ones above or below it. The file is kept as it is and read at each question.
/// </summary>
public sealed class NavGrid
{
    private const int HeaderSize = 48;
    private const int BlockEntrySize = 16;
    private const int CellSize = 4;
    private const int LevelSize = 8;
    private const byte Walkable = 0x80;

    /// <summary>In each direction: further levels name their cell by two bytes.</summary>
    private const int MostCells = ushort.MaxValue + 1;

    private const float HeightStep = 0.01f;

    /// <summary>Two metres, and less than a hundredth more: heights are rounded numbers.</summary>
    private const float HighestStep = 2.005f;

    private readonly byte[] _data;

    public NavGrid(byte[] data)
    {
        _data = data;
        Width = Int(20);
        Height = Int(24);
        BlockSize = Int(28);
        if (BlockSize < 1 || Width is < 0 or > MostCells || Height is < 0 or > MostCells)
            throw new InvalidDataException("the walk grid has no cells");
        BlocksX = checked(Width + BlockSize - 1) / BlockSize;
        BlocksZ = checked(Height + BlockSize - 1) / BlockSize;
        if (HeaderSize + (long)BlocksX * BlocksZ * BlockEntrySize > data.Length)
            throw new InvalidDataException("the walk grid breaks off before its cells");
        for (int z = 0; z < Height; z += BlockSize)
        {
            for (int x = 0; x < Width; x += BlockSize)
            {
                int first = CellOffset(x, z, out int extra, out int count),
                    last = CellOffset(Math.Min(x + BlockSize, Width) - 1, Math.Min(z + BlockSize, Height) - 1, out _, out _);
                if (first < 0 || !Holds(last, CellSize) || (count > 0 && !Holds(extra, (long)count * LevelSize)))
                    throw new InvalidDataException("a part of the walk grid is missing");
            }
        }
    }

    public int Width { get; }
    public int Height { get; }
    public int BlockSize { get; }
    public int BlocksX { get; }
    public int BlocksZ { get; }

    public bool Inside(int cx, int cz) => cx >= 0 && cz >= 0 && cx < Width && cz < Height;

    /// <summary>The base level of a cell.</summary>
    public (bool Walkable, float Height) Base(int cx, int cz)
    {
        if (!Inside(cx, cz))
            return (false, 0);
        int at = CellOffset(cx, cz, out _, out _);
        return (IsWalkable(at), HeightAt(at));
    }

    /// <summary>The walkable level under a point that lies nearest to a height; none when one can't stand there.</summary>
    public float? WalkHeight(float x, float z, float hint)
    {
        int cx = (int)MathF.Floor(x), cz = (int)MathF.Floor(z);
        if (!Inside(cx, cz))
            return null;
        int cell = CellOffset(cx, cz, out int extra, out int count);
        float? best = IsWalkable(cell) ? HeightAt(cell) : null;
        for (int at = extra; count > 0; count--, at += LevelSize)
        {
            if (!IsWalkable(at) || Short(at + 4) != cx || Short(at + 6) != cz)
                continue;
            float height = HeightAt(at);
            if (best is not { } so || MathF.Abs(height - hint) < MathF.Abs(so - hint))
                best = height;
        }
        return best;
    }

    /// <summary>Can one get from one height to the other with a single step?</summary>
    public static bool IsStep(float from, float to) => MathF.Abs(to - from) <= HighestStep;

    /// <summary>Can one walk straight from here to there? Looked at every half metre, with steps of at most two metres.</summary>
    public bool CanWalk(float ax, float ay, float az, float bx, float bz, out float endHeight)
    {
        endHeight = ay;
        float dx = bx - ax, dz = bz - az;
        int samples = Math.Max(1, (int)Math.Ceiling(2 * Math.Sqrt(dx * dx + dz * dz)));
        float y = ay;
        for (int i = 1; i <= samples; i++)
        {
            float way = i / (float)samples;
            if (WalkHeight(ax + dx * way, az + dz * way, y) is not { } height || !IsStep(y, height))
                return false;
            y = height;
        }
        endHeight = y;
        return true;
    }

    /// <summary>Where a cell lies in the file, and where the further levels of its block begin.</summary>
    public int CellOffset(int cx, int cz, out int extraOffset, out int extraCount)
    {
        int entry = HeaderSize + (cx / BlockSize + cz / BlockSize * BlocksX) * BlockEntrySize;
        extraOffset = Int(entry + 8);
        extraCount = Int(entry + 12);
        return checked(Int(entry) + (cz % BlockSize * BlockSize + cx % BlockSize) * CellSize);
    }

    private bool Holds(int at, long size) => at >= 0 && at <= _data.Length - size;

    private bool IsWalkable(int at) => (_data[at] & Walkable) != 0;

    private float HeightAt(int at) => BinaryPrimitives.ReadInt16LittleEndian(_data.AsSpan(at + 2)) * HeightStep;

    private int Short(int at) => BinaryPrimitives.ReadUInt16LittleEndian(_data.AsSpan(at));

    private int Int(int at) => BinaryPrimitives.ReadInt32LittleEndian(_data.AsSpan(at));
}
