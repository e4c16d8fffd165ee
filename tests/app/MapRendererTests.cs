/*
 * Feeds MapRenderer a NavGrid file written by hand and checks that repeated Stream calls build the
 * ground around the player bit by bit and drop what lies far behind him.
 */
using System.Numerics;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>The ground of the world, block by block.</summary>
public sealed class MapRendererTests
{
    [Fact]
    public void The_ground_is_built_around_the_player_and_far_ground_goes()
    {
        // Thirty blocks in a row, all alike, so that one block of cells serves them all.
        const int Blocks = 30, Size = 16, Cells = 48 + Blocks * 16;
        // A head of 48 bytes, 30 entries of 16 bytes and one block of 256 cells with four bytes
        // each: 48 + 480 + 1024 = 1552.
        byte[] file = new byte[Cells + Size * Size * 4];
        void Write(int at, int value) => BitConverter.TryWriteBytes(file.AsSpan(at), value);
        Write(20, Blocks * Size);
        Write(24, Size);
        Write(28, Size);
        for (int i = 0; i < Blocks; i++)
            Write(48 + i * 16, Cells);
        for (int at = Cells; at < file.Length; at += 4)
            file[at] = 0x80;
        var parent = new SceneObject("map");
        var map = new MapRenderer(new ContentFiles("none", "none"), parent);
        map.Show(new NavGrid(file));
        var built = new List<(int, bool)>();
        for (int i = 0; i < 4; i++)
        {
            map.Stream(new Vector3(8, 0, 8));
            built.Add((parent.Children.Count, map.Ready));
        }
        // Three blocks come with each call, and Ready follows only in the call after the last
        // three.
        Assert.Equal([(3, false), (6, false), (9, false), (9, true)], built);

        // X = 168 lies in block 10, so block 0, ten away, must go while block 1, nine away, stays.
        map.Stream(new Vector3(8 + 10 * Size, 0, 8));
        Assert.True(map.Ready);
        Assert.DoesNotContain(parent.Children, block => block.Name == "map 0,0");
        Assert.Contains(parent.Children, block => block.Name == "map 1,0");
        map.Clear();
        Assert.Empty(parent.Children);
    }
}
