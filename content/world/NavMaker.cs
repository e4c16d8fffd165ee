/*
 * Turns a Place into the bytes of a walking map. Reached floods the ground from the start, and
 * Make then writes a header, a table with one entry of 16 bytes for each block, and the cells and
 * deck levels of the blocks. Numbers are little-endian, and the bytes not written stay 0.
 */
using System.Buffers.Binary;

namespace OrrinKRAE.Content;

/// <summary>
/// Writes where one can walk in a place: cells of a metre in blocks, each with its height, and the decks above them.
/// </summary>
public static class NavMaker
{
    private const int Block = 16;
    private const float Room = 0.5f;

    /// <summary>The cells to which one can walk from where one arrives. What lies beyond the walls is only seen.</summary>
    public static HashSet<(int X, int Z)> Reached(Place place)
    {
        var reached = new HashSet<(int X, int Z)>();
        // Begins in the cell of the start. If that one can't be walked on, the result is empty and
        // no ground cell is marked walkable.
        var open = new Queue<(int X, int Z)>([((int)place.Start.X, (int)place.Start.Y)]);
        while (open.TryDequeue(out var cell))
        {
            // Add is false for a cell that was seen before, which ends the flood. Decks play no
            // part, so both sides of a bridge must also be joined over the ground.
            if (!Walkable(place, cell.X + 0.5f, cell.Z + 0.5f) || !reached.Add(cell))
                continue;
            foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(1, 0), (-1, 0), (0, 1), (0, -1)])
                open.Enqueue((cell.X + x, cell.Z + z));
        }
        return reached;
    }

    private static bool Walkable(Place place, float x, float z)
    {
        const float edge = 1;
        if (x < edge || z < edge || x > place.Size - edge || z > place.Size - edge || place.Cover(x, z) == Ground.Water)
            return false;
        // A slope of more than one to one is a wall.
        float steep = MathF.Max(MathF.Abs(place.Height(x + 0.5f, z) - place.Height(x - 0.5f, z)),
            MathF.Abs(place.Height(x, z + 0.5f) - place.Height(x, z - 0.5f)));
        // A difference of 1.3 or more over one metre blocks, along either axis.
        return steep < 1.3f && !place.Standing.Any(prop => PropShapes.Of(prop.Kind).Blocks
            && PropShapes.Covers(prop, x, z, Room));
    }

    public static byte[] Make(Place place)
    {
        // Rounds up: a size of 96 gives 6 blocks a side, 100 gives 7, whose surplus cells are
        // written as not walkable.
        int blocks = (place.Size + Block - 1) / Block;
        HashSet<(int X, int Z)> reached = Reached(place);
        var file = new MemoryStream();
        file.SetLength(48 + blocks * blocks * 16);
        Span<byte> head = stackalloc byte[12];
        BinaryPrimitives.WriteInt32LittleEndian(head, place.Size);
        BinaryPrimitives.WriteInt32LittleEndian(head[4..], place.Size);
        BinaryPrimitives.WriteInt32LittleEndian(head[8..], Block);
        file.Position = 20;
        file.Write(head);
        for (int i = 0; i < blocks * blocks; i++)
        {
            // Data goes to the end of the file, because the position was last set back into the
            // table.
            int cells = (int)file.Length;
            file.Position = cells;
            var levels = new List<(int X, int Z, float Height)>();
            for (int k = 0; k < Block * Block; k++)
            {
                int x = i % blocks * Block + k % Block, z = i / blocks * Block + k / Block;
                float middleX = x + 0.5f, middleZ = z + 0.5f;
                WriteLevel(file, reached.Contains((x, z)), place.Height(middleX, middleZ));
                // Decks are walkable without any check, and where two overlap only the first
                // counts.
                if (place.Decks.Find(deck => deck.Covers(middleX, middleZ)) is { } deck)
                    levels.Add((x, z, deck.Height));
            }
            int extra = (int)file.Position;
            foreach (var (x, z, height) in levels)
            {
                WriteLevel(file, true, height);
                // A deck level takes 8 bytes, the usual 4 and then its cell, since these aren't in
                // grid order.
                file.Write([(byte)x, (byte)(x >> 8), (byte)z, (byte)(z >> 8)]);
            }
            byte[] entry = new byte[16];
            BinaryPrimitives.WriteInt32LittleEndian(entry, cells);
            BinaryPrimitives.WriteInt32LittleEndian(entry.AsSpan(8), extra);
            BinaryPrimitives.WriteInt32LittleEndian(entry.AsSpan(12), levels.Count);
            file.Position = 48 + i * 16;
            file.Write(entry);
        }
        return file.ToArray();
    }

    private static void WriteLevel(MemoryStream file, bool walkable, float height)
    {
        // Hundredths in 16 bits: -3.1 becomes -310, and heights beyond about 327 are cut off there
        // instead of wrapping round.
        short hundredths = (short)Math.Clamp(MathF.Round(height * 100), short.MinValue, short.MaxValue);
        file.Write([(byte)(walkable ? 0x80 : 0), 0, (byte)hundredths, (byte)(hundredths >> 8)]);
    }
}
