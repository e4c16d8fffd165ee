using System.Buffers.Binary;
using System.Numerics;

namespace Vantor.Client.Tests;

/// <summary>
/// Five cells by three in blocks of four: flat ground at one metre, a wall at x = 2 with a bridge over it, and a bridge of
/// its own above (1, 1).
/// </summary>
public class NavGridTests
{
    private const int BlockSize = 4, Cells = BlockSize * BlockSize * 4, FirstBlock = 48 + 2 * 16;
    private readonly NavGrid _grid = new(File());

    [Theory]
    [InlineData(0, 0, 0, 1f)]
    [InlineData(-0.1f, 0, 0, null)]
    [InlineData(4.999f, 2.999f, 0, 1f)]
    [InlineData(5, 0, 0, null)]
    [InlineData(0, 3, 0, null)]
    // Two floors: the nearer one, and the lower one when both are as near.
    [InlineData(1.5f, 1.5f, 5, 6f)]
    [InlineData(1.5f, 1.5f, 3.4f, 1f)]
    [InlineData(1.5f, 1.5f, 3.5f, 1f)]
    // On a wall only its bridge can be walked on, and that of the neighbour is none of its.
    [InlineData(2.5f, 1.5f, 0, 2.5f)]
    [InlineData(2.5f, 0.5f, 0, null)]
    [InlineData(1.5f, 0.5f, 6, 1f)]
    public void Ground_is_found_at_the_nearest_height(float x, float z, float hint, float? height) =>
        Assert.Equal(height, _grid.WalkHeight(x, z, hint));

    [Theory]
    [InlineData(0.5f, 1, 0.5f, 0.5f, 0.5f, true, 1)]
    [InlineData(0.5f, 1, 0.5f, 1.5f, 2.5f, true, 1)]
    // Over the wall by its bridge, and not where there is none.
    [InlineData(0.5f, 1, 1.5f, 4.5f, 1.5f, true, 1)]
    [InlineData(0.5f, 1, 0.5f, 4.5f, 0.5f, false, 1)]
    // Who comes along above stays above; from there it is too far down.
    [InlineData(1.5f, 6, 1.5f, 1.2f, 1.2f, true, 6)]
    [InlineData(1.5f, 6, 1.5f, 0.5f, 1.5f, false, 6)]
    // The step of exactly two metres.
    [InlineData(0.5f, 3, 0.5f, 0.5f, 0.5f, true, 1)]
    [InlineData(0.5f, 3.01f, 0.5f, 0.5f, 0.5f, false, 3.01f)]
    public void Ways_lead_over_what_can_be_walked_on(float ax, float ay, float az, float bx, float bz, bool possible,
        float height)
    {
        Assert.Equal(possible, _grid.CanWalk(ax, ay, az, bx, bz, out float end));
        Assert.Equal(height, end);
    }

    [Fact]
    public void Two_metres_are_a_step_at_every_height()
    {
        for (int height = short.MinValue; height <= short.MaxValue - 201; height++)
            Assert.Equal((true, false),
                (NavGrid.IsStep(height * 0.01f, (height + 200) * 0.01f), NavGrid.IsStep(height * 0.01f, (height + 201) * 0.01f)));
    }

    [Theory]
    [InlineData(1e10f, 1)]
    [InlineData(1, 1e10f)]
    [InlineData(-1e10f, -1e10f)]
    [InlineData(float.PositiveInfinity, float.NegativeInfinity)]
    public void No_way_leads_beyond_the_end_of_all_numbers(float x, float z) =>
        Assert.Null(PathFinder.Find(_grid, new Vector3(0.5f, 1, 0.5f), new Vector3(x, 1, z)));

    [Fact]
    public void The_base_of_a_cell_knows_nothing_of_bridges()
    {
        Assert.Equal([(true, 1f), (false, 3f), (true, 1f), (false, 0f), (false, 0f)],
            new[] { _grid.Base(1, 1), _grid.Base(2, 1), _grid.Base(4, 2), _grid.Base(5, 0), _grid.Base(0, -1) });
    }

    [Fact]
    public void A_file_that_is_no_grid_is_refused()
    {
        byte[] blockless = File();
        blockless[28] = 0;
        Assert.Throws<InvalidDataException>(() => new NavGrid(blockless));
        Assert.ThrowsAny<ArgumentException>(() => new NavGrid(new byte[31]));
        // Without all of its blocks' places it can't be read at all.
        Assert.Throws<InvalidDataException>(() => new NavGrid(File()[..(FirstBlock - 1)]));
        // Nor when its cells or their bridges lie outside it.
        byte[] astray = File(), before = File();
        BinaryPrimitives.WriteInt32LittleEndian(astray.AsSpan(48), int.MaxValue - 3);
        BinaryPrimitives.WriteInt32LittleEndian(before.AsSpan(48), -4);
        Assert.ThrowsAny<Exception>(() => new NavGrid(astray));
        Assert.Throws<InvalidDataException>(() => new NavGrid(before));
        Assert.Throws<InvalidDataException>(() => new NavGrid(File()[..(FirstBlock + Cells)]));
        Assert.Throws<InvalidDataException>(() => new NavGrid(File()[..^1]));
    }

    private static byte[] File()
    {
        byte[] file = new byte[FirstBlock + 2 * Cells + 2 * 8];
        Ints(20, 5, 3, BlockSize);
        Ints(48, FirstBlock, 0, FirstBlock + 2 * Cells, 2, FirstBlock + Cells, 0, 0, 0);
        for (int i = 0; i < 2 * BlockSize * BlockSize; i++)
            Level(FirstBlock + i * 4, i is < 16 && i % BlockSize == 2 ? (byte)0x7F : (byte)0x80,
                i is < 16 && i % BlockSize == 2 ? 300 : 100);
        Level(FirstBlock + 2 * Cells, 0x80, 600, 1, 1);
        Level(FirstBlock + 2 * Cells + 8, 0x81, 250, 2, 1);
        return file;

        void Ints(int at, params int[] values)
        {
            foreach (int value in values)
                BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan((at += 4) - 4), value);
        }

        void Level(int at, byte flags, params int[] values)
        {
            file[at] = flags;
            foreach (int value in values)
                BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(at += 2), (short)value);
        }
    }
}
