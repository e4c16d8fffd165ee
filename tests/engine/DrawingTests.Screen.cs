/*
 * Draws pictures, frames, tiles, masks and fading panels into a 960 by 540 window and compares the
 * pixels read back with positions worked out by hand. A test makes its own host and window, puts
 * elements on a screen layer or draws through Gui or a painter, calls Step and only then reads,
 * since a reading holds one frame. A layer's unit is half a pixel; that of Gui is three quarters
 * of one and counts from the top, while pixels are read from the lower left. Fields paints column
 * and row numbers into colours and FieldsOf turns them back, so a point tells which part of a
 * picture it shows.
 */
using System.Buffers.Binary;
using System.Numerics;

namespace OrrinKRAE.Engine.Tests;

// Pictures on screens.
public partial class DrawingTests
{
    /// <summary>
    /// What is shown is 10 by 20 points, so half as wide as high. In the 120 by 60 place it becomes
    /// 30 by 60 and begins at (120 - 30) / 2 = 45; in the 60 by 180 place it becomes 60 by 120 and
    /// begins at (180 - 120) / 2 = 30.
    /// </summary>
    [Fact]
    public void A_picture_that_keeps_its_proportions_lies_in_the_middle_of_its_place()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        new SceneObject("eye", host.Scene.Root).Add(new Camera());
        LayoutRect layer = host.Screen.AddLayer("hud", 1);
        var gui = new Gui(host, new FontFace("Quicksand Medium", "Quicksand"));
        // Only a quarter of it is not empty, and that is twice as high as it is wide.
        var texture = new Texture(40, 20);
        for (int i = 0; i < 40 * 20; i++)
            texture.Pixels.AsSpan(i * 4, 4).Fill((byte)(i % 40 < 10 ? 255 : 0));
        host.Atlas.Pack(new Texture(30, 30));
        // Add gives the place on the page in points. The sprite takes just the first 10 of the 40
        // columns from there, divided by the page's size because Uv is a share of the page.
        var (page, x, y) = host.Atlas.Add(40, 20, texture.Pixels);
        var high = new Sprite
        {
            Texture = page, Size = new Vector2(10, 20), Uv = new Vector4(x, y, x + 10, y + 20) / Atlas.PageSize
        };
        // A wide place and a high one for each, in pixels.
        Box[] places = [.. Enumerable.Range(0, 3).SelectMany(i =>
            new[] { Box.Of(new(i * 150, 0), new(120, 60)), Box.Of(new(i * 150, 100), new(60, 180)) })];
        for (int i = 0; i < 4; i++)
        {
            LayoutRect place = LayoutRect.Make("place", layer.Object);
            // With anchors and pivot at the lower left, Position is the distance from the layer's
            // corner. Doubling turns pixels into layer units, so 120 pixels are 240.
            place.AnchorMin = place.AnchorMax = place.Pivot = Vector2.Zero;
            (place.Position, place.SizeDelta) =
                (new Vector2(places[i].Left, places[i].Bottom) * 2, new Vector2(places[i].Width, places[i].Height) * 2);
            place.Object.Add(new Picture
            {
                Sprite = high, KeepAspect = true, Kind = i < 2 ? PictureKind.Simple : PictureKind.Filled
            });
        }
        // The last two places are for Gui, which counts down from the upper edge: a place whose
        // top is at pixel 60 starts at (540 - 60) / Scale. It gets the whole texture and the
        // filled quarter as a part from 0 to 0.25.
        gui.Tell = () =>
        {
            foreach (Box place in places[4..])
                gui.Picture(new GuiRect(place.Left / gui.Scale, (540 - place.Top) / gui.Scale, place.Width / gui.Scale,
                    place.Height / gui.Scale), texture, new Vector4(0, 0, 0.25f, 1), keepAspect: true);
        };
        window.Step(0.016);
        byte[] pixels = window.ReadPixels(out int width, out _);
        // A wide place is searched only up to row 99, because the high place above it starts at
        // 100. The search is 150 pixels wide, as far as the next column, so a picture that spills
        // over is noticed.
        foreach (Box place in places)
        {
            (int X, int Y)[] lit = [.. Enumerable.Range(0, 150 * 200).Select(at => (X: at % 150, Y: at / 150))
                .Where(at => at.Y < (place.Bottom == 0 ? 100 : 200)
                    && pixels[(((int)place.Bottom + at.Y) * width + (int)place.Left + at.X) * 4] > 127)];
            Assert.Equal(place.Bottom == 0 ? "across 45 to 74, up 0 to 59" : "across 0 to 59, up 30 to 149",
                $"across {lit.Min(at => at.X)} to {lit.Max(at => at.X)}, up {lit.Min(at => at.Y)} to {lit.Max(at => at.Y)}");
        }
    }

    /// <summary>However it is filled, what is there of it looks as it does on the whole picture.</summary>
    [Fact]
    public void A_picture_that_is_half_filled_is_half_of_itself()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        new SceneObject("eye", host.Scene.Root).Add(new Camera());
        LayoutRect place = LayoutRect.Make("place", host.Screen.AddLayer("hud", 1).Object);
        place.AnchorMin = place.AnchorMax = place.Pivot = Vector2.Zero;
        // At two units to a pixel this is 100 by 80 pixels, the very part that Show copies out.
        place.SizeDelta = new Vector2(200, 160);
        host.Atlas.Pack(new Texture(600, 50));
        // Each point has a colour of its own.
        var texture = new Texture(50, 50);
        // Red rises with the column and green with the row, from 0.2 to 0.2 + 49 / 70 = 0.9, and
        // blue is full all over. In i / 50 / 70f the first division is a whole one and gives the
        // row.
        for (int i = 0; i < 50 * 50; i++)
            BinaryPrimitives.WriteUInt32LittleEndian(texture.Pixels.AsSpan(i * 4),
                new Color(0.2f + i % 50 / 70f, 0.2f + i / 50 / 70f, 1).Packed);
        Picture picture = place.Object.Add(new Picture());
        // Draws a frame without letting time pass and cuts the lower left corner out row by row,
        // since a row of the window is longer than the picture.
        byte[] Show()
        {
            window.Step(0);
            byte[] pixels = window.ReadPixels(out int width, out _);
            return [.. Enumerable.Range(0, 80).SelectMany(y => pixels[(y * width * 4)..((y * width + 100) * 4)])];
        }
        foreach (Sprite? sprite in (Sprite?[])[null, host.Atlas.Pack(texture)])
        {
            (picture.Kind, picture.Sprite) = (PictureKind.Simple, sprite);
            // Taken once for each sprite, before the kind changes, as the measure for the ten ways
            // that follow.
            byte[] whole = Show();
            picture.Kind = PictureKind.Filled;
            // Each way from two of its beginnings.
            for (int way = 0; way < 10; way++)
            {
                // Ways 0 and 1 are the first method from origins 0 and 1, ways 2 and 3 the second,
                // and so on up to the fifth with 8 and 9.
                var method = (FillMethod)(way / 2);
                (picture.FillMethod, picture.FillOrigin, picture.FillAmount) = (method, way % 2, 0.5f);
                byte[] now = Show();
                int there = 0;
                for (int i = 0; i < now.Length; i += 4)
                {
                    // Blue is full wherever the picture is, so a pixel without it was left out by
                    // the filling.
                    if (now[i + 2] == 0)
                        continue;
                    there++;
                    // One point of the texture changes red or green by 255 / 70, about 3.6. So 12
                    // allows a shift of some three points, but not a whole picture squeezed into
                    // the filled half.
                    Assert.True(Math.Abs(now[i] - whole[i]) + Math.Abs(now[i + 1] - whole[i + 1]) < 12, $"{method} at {i / 4}");
                }
                // Half of 100 by 80 is 4000, and the margin of 100 is for pixels along the cut.
                Assert.True(there is > 3900 and < 4100, $"{method}: {there}");
            }
        }
    }

    [Fact]
    public void Each_piece_keeps_its_picture_to_the_edge_and_its_mask()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        new SceneObject("eye", host.Scene.Root).Add(new Camera { Background = Night });
        Texture Plain(int size, Color color) =>
            new(size, size,
                [.. Enumerable.Repeat(BitConverter.GetBytes(color.Premultiplied), size * size).SelectMany(pixel => pixel)]);
        Texture red = Plain(1, Red), yellow = Plain(1, Yellow);
        // They look alike but are two textures, so between the two red squares nothing but the
        // mask and the place changes.
        Texture[] masks = [Plain(1, Color.White), Plain(1, Color.White)];
        // Yellow goes onto the atlas just before red. The red 4 points are later stretched over
        // 100 pixels, where reading beyond their edge could mix in a neighbour.
        host.Atlas.Pack(Plain(4, Yellow));
        Sprite small = host.Atlas.Pack(Plain(4, Red));
        host.DrawOver = (painter, _) =>
        {
            void Draw(Texture picture, float x) =>
                painter.Draw(picture, Box.Of(new Vector2(x, 0), new Vector2(10)), new Vector4(0, 0, 1, 1), uint.MaxValue);
            for (int i = 0; i < 2; i++)
            {
                // The mask has its corner at zero and sides of 960 and 540, so being white all
                // over the window it hides nothing. The second one holds for the yellow square
                // too, until null takes it away.
                painter.Mask = new ShapeMask(masks[i], new(0, 0, 1, 1), Vector2.Zero, new(960, 0), new(0, 540));
                Draw(red, i * 10);
            }
            Draw(yellow, 20);
            painter.Mask = null;
            // More than are drawn at once.
            for (int i = 0; i < 16001; i++)
                Draw(red, 30);
            Draw(yellow, 40);
            painter.Draw(small.Texture, Box.Of(new Vector2(100), new Vector2(100)), small.Uv, uint.MaxValue);
        };
        window.Step(0.016);
        Func<int, int, Color> at = ColorsOf(window);
        Assert.Equal([Red, Red, Yellow, Red, Yellow, Night], Enumerable.Range(0, 6).Select(i => at(i * 10 + 5, 5)));
        // The stretched sprite covers pixels 100 to 199, so its outermost ones must be pure red
        // and those next to them still background.
        Assert.Equal([Night, Red, Red, Night], [at(99, 150), at(100, 150), at(199, 199), at(200, 199)]);
    }

    [Fact]
    public void A_frame_keeps_each_of_its_borders()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        Texture high = Fields(20, x => x < 2 ? 0 : x < 14 ? 1 : 2, y => y < 8 ? 2 : y < 36 ? 1 : 0, rows: 40);
        // The borders are left, bottom, right and top. At five pixels a point they are 10, 20, 30
        // and 40 pixels. On 200 by 150 pixels the left one ends at 10 and the right one starts at
        // 170, the bottom one ends at 20 and the top one starts at 110.
        Show(host, high, new Vector2(400, 300), new Picture { Kind = PictureKind.Sliced }, new Vector4(2, 4, 6, 8));
        // This one has 20 by 30 pixels from 850 on, while its borders want 40 by 60. Halved, they
        // meet at 855 across and at 10 up, with no middle left.
        Show(host, high, new Vector2(40, 60), new Picture { Kind = PictureKind.Sliced }, new Vector4(2, 4, 6, 8), x: 1700);
        var gui = new Gui(host, new FontFace("Quicksand Medium", "Quicksand"));
        host.Atlas.Pack(new Texture(600, 80));
        Sprite ground = host.Atlas.Pack(Fields(80, x => x < 16 ? 0 : x < 64 ? 1 : 2, y => y < 24 ? 2 : y < 56 ? 1 : 0));
        var framed = new GuiStyle { Border = new Vector2(16, 24), Normal = new GuiState(ground, Color.White) };
        // Covers pixels 600 to 749 across and 240 to 539 up. Its borders of 16 and 24 units are 12
        // and 18 pixels, so the right one starts at 150 - 12 = 138 and the top one at 300 - 18 =
        // 282.
        gui.Tell = () => gui.Box(new GuiRect(800, 0, 200, 400), framed);
        window.Step(0.016);
        Func<int, int, string> at = FieldsOf(window);
        // It is larger than the picture, but only the middle has grown.
        Assert.Equal(["0 0", "1 0", "1 0", "2 0"], new[] { 4, 16, 160, 180 }.Select(x => at(x, 10)));
        Assert.Equal(["0 0", "0 1", "0 1", "0 2"], new[] { 14, 28, 100, 120 }.Select(y => at(4, y)));
        // Where there is no room for all of them, they share it.
        Assert.Equal(["0 0", "2 0", "0 2"], [at(852, 5), at(860, 5), at(852, 20)]);
        // Three quarters as many pixels as units, from the top.
        Assert.Equal(["0 0", "1 0", "1 0", "2 0"], new[] { 9, 15, 135, 141 }.Select(x => at(600 + x, 245)));
        Assert.Equal(["0 0", "0 1", "0 1", "0 2"], new[] { 15, 21, 279, 285 }.Select(y => at(605, 240 + y)));
    }

    /// <summary>
    /// A tile is 20 points of five pixels, so 100, in a place of 150. Pixel 145 is 45 into the
    /// second tile, which is field 1; a tile squeezed into the last 50 pixels would show field 2
    /// there.
    /// </summary>
    [Fact]
    public void The_last_tile_is_cut()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        Show(host, Uneven, new Vector2(300), new Picture { Kind = PictureKind.Tiled });
        window.Step(0.016);
        Func<int, int, string> at = FieldsOf(window);
        // One and a half tiles.
        Assert.Equal(["2 2", "0 0", "1 1"], new[] { 90, 104, 145 }.Select(place => at(place, place)));
    }

    [Fact]
    public void Quarters_mirror_each_other()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        Show(host, Uneven, new Vector2(400), new Picture { Mirror = Mirroring.Quarter });
        window.Step(0.016);
        Func<int, int, string> at = FieldsOf(window);
        // Each begins at its own corner and ends in the middle.
        int[] corners = [4, 196], middle = [90, 110];
        // Pairs each place across with each one up, so two numbers give four points, one in each
        // quarter of 100 pixels. Single then fails as soon as one quarter differs from the others.
        string[] In(int[] places) => [.. places.SelectMany(x => places, (x, y) => at(x, y))];
        Assert.Equal(("0 0", "2 2"), (Assert.Single(In(corners).Distinct()), Assert.Single(In(middle).Distinct())));
    }

    /// <summary>Above stands each picture itself, and below it what is cut along the same one.</summary>
    [Fact]
    public void What_is_cut_along_a_picture_is_seen_just_where_the_picture_would_be()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        // Not the same when it is turned or mirrored.
        var shape = new Texture(64, 64);
        for (int i = 0; i < 64 * 64; i++)
            shape.Pixels.AsSpan(i * 4, 4).Fill((byte)(i % 64 < 16 || i / 64 > 40 || i / 64 + 20 < i % 64 ? 255 : 0));
        // The four borders differ, so a sliced picture would show it if two sides were mixed up.
        var sprite = Sprite.Of(shape, new Vector4(10, 20, 30, 5));
        (Func<Graphic> Make, float Turned)[] kinds =
        [
            (() => new Picture { Sprite = sprite, Color = Red }, 0),
            (() => new Picture { Sprite = sprite, Color = Red }, 90),
            (() => new Picture { Sprite = sprite, Color = Red, Kind = PictureKind.Sliced }, 0),
            (() => new Picture { Sprite = sprite, Color = Red, Mirror = Mirroring.Horizontal }, 0),
            (() => new RawPicture { Texture = shape, Color = Red, Part = new Vector4(0.25f, 0, 0.75f, 0.5f) }, 0),
        ];
        LayoutRect layer = host.Screen.AddLayer("hud", 1);
        for (int i = 0; i < kinds.Length * 2; i++)
        {
            LayoutRect place = LayoutRect.Make("place", layer.Object);
            // The pivot is left alone here: Position names the middle of the place, and the turned
            // picture stays within the same square.
            place.AnchorMin = place.AnchorMax = Vector2.Zero;
            (place.Position, place.SizeDelta) = (new Vector2(i / 2 * 200 + 100, i % 2 * 200 + 100), new Vector2(200));
            place.Rotation = kinds[i / 2].Turned;
            place.Object.Add(kinds[i / 2].Make());
            if (i % 2 == 1)
                continue;
            // The clip takes its outline from the picture on the same object, which isn't shown
            // itself. What is seen is the plain red child, as far as that outline lets it through.
            place.Object.Add(new ShapeClip { Show = false });
            LayoutRect.Make("inside", place.Object).Stretch().Object.Add(new Picture { Color = Red });
        }
        window.Step(0.016);
        byte[] pixels = window.ReadPixels(out int width, out _);
        bool Seen(int x, int y) => pixels[(y * width + x) * 4] > 127;
        for (int kind = 0; kind < kinds.Length; kind++)
        {
            (bool Cut, bool Itself)[] both =
                [.. Enumerable.Range(0, 100 * 100).Select(at => (X: kind * 100 + at / 100, Y: at % 100))
                    .Select(at => (Seen(at.X, at.Y), Seen(at.X, at.Y + 100)))];
            int seen = both.Count(point => point.Itself), wrong = both.Count(point => point.Cut != point.Itself);
            // An empty or a full square would agree with its partner without anything having been
            // cut, so neither may pass.
            Assert.True(seen is > 2000 and < 8000, $"of picture {kind} one sees {seen} points of 10000");
            Assert.True(wrong <= 100, $"what is cut along picture {kind} differs from it at {wrong} points");
        }
    }

    /// <summary>
    /// The sizes grow in width, grow in height, shrink in width and shrink in height, one step at a
    /// time. If only a part of the texture were drawn or shown, a point near a corner of the window
    /// would have another colour.
    /// </summary>
    [Fact]
    public void What_a_camera_draws_fills_its_picture_whichever_side_of_that_grows_or_shrinks()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        var target = new RenderTarget(64, 64);
        new SceneObject("eye", host.Scene.Root).Add(new Camera { Target = target, Background = Night });
        var wall = new SceneObject("wall", host.Scene.Root);
        wall.Placement.SetLocal(new Vector3(0, 0, 60), Quaternion.Identity, new Vector3(100));
        wall.Add(new MeshRenderer
        {
            Mesh = Shapes.Cube(), Material = new Material { Shading = Shading.Baked, Color = Yellow }
        });
        RawPicture picture = host.Screen.AddLayer("hud", 1).Object.Add(new RawPicture());
        host.Tick = () => picture.Texture = target.Texture;
        foreach (var (wide, high) in new[] { (64, 64), (200, 64), (200, 120), (30, 120), (30, 20) })
        {
            target.Resize(wide, high);
            // Two steps, because the picture gets its texture in Tick and may show only a frame
            // later what the camera drew in the new size.
            for (int i = 0; i < 2; i++)
                window.Step(0.016);
            Func<int, int, Color> at = ColorsOf(window);
            Assert.Equal((wide, high), (target.Texture!.Width, target.Texture.Height));
            Assert.Equal([Yellow, Yellow, Yellow, Yellow], [at(9, 9), at(951, 9), at(9, 531), at(951, 531)]);
        }
    }

    [Fact]
    public void A_panel_that_fades_takes_all_along_that_stands_on_it()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        new SceneObject("eye", host.Scene.Root).Add(new Camera());
        var font = new FontFace("Quicksand Medium", "Quicksand");
        LayoutRect panel = host.Screen.AddLayer("hud", 1), inner = LayoutRect.Make("inner", panel.Object).Stretch();
        // One group lies within the other and their alphas multiply: 0.5 * 0.5 * 255 is about 64,
        // between 55 and 70. If only one of them counted it would be about 127.
        AlphaGroup outside = panel.Object.Add<AlphaGroup>(), inside = inner.Object.Add<AlphaGroup>();
        Label Write(string text) => new() { Text = text, Style = new TextStyle { Font = font, Size = 150, Wrap = false } };
        Graphic[] parts = [new Picture(), new Picture { Sprite = Sprite.Of(Disc(64)) }, new RawPicture { Texture = Disc(64) },
            Write("M"), Write("<color=red>M"), Write("<color=yellow><u> </u>"), Write("\U0001f600")];
        for (int i = 0; i < parts.Length; i++)
        {
            LayoutRect place = LayoutRect.Make("place", inner.Object);
            place.AnchorMin = place.AnchorMax = place.Pivot = Vector2.Zero;
            (place.Position, place.SizeDelta) = (new Vector2(i * 200, 0), new Vector2(200));
            place.Object.Add(parts[i]);
        }
        // Looks for the brightest pixel in the 100 by 100 square of each part, since letters and
        // discs leave some of it dark.
        void Shine(int least, int most)
        {
            window.Step(0.016);
            byte[] pixels = window.ReadPixels(out int width, out _);
            for (int i = 0; i < parts.Length; i++)
            {
                // Of those that are white each colour.
                for (int color = 0; color < (i < 4 ? 3 : 1); color++)
                {
                    int light = Enumerable.Range(0, 100 * 100)
                        .Max(at => pixels[((at / 100 * width) + i * 100 + at % 100) * 4 + color]);
                    Assert.True(light >= least && light <= most,
                        $"part {i}, a {parts[i].GetType().Name}, is as bright as {light}, not {least} to {most}");
                }
            }
        }
        Shine(240, 255);
        (outside.Alpha, inside.Alpha) = (0.5f, 0.5f);
        Shine(55, 70);
    }

    /// <summary>A picture whose colours tell a column and a row of it, from 0 to 2.</summary>
    private static Texture Fields(int size, Func<int, int> column, Func<int, int> row, int rows = 0)
    {
        // No rows means a square. The upper row comes first in memory, which is why callers number
        // the last rows 0 to find them at the bottom.
        var fields = new Texture(size, rows == 0 ? size : rows);
        for (int i = 0; i < size * fields.Height; i++)
            BinaryPrimitives.WriteUInt32LittleEndian(fields.Pixels.AsSpan(i * 4),
                new Color(column(i % size) / 2f, row(i / size) / 2f, 1).Packed);
        return fields;
    }

    /// <summary>
    /// Columns fall into 2, 12 and 6 points and rows, from the bottom, into 4, 8 and 8. At five
    /// pixels a point the fields change at 10 and 70 across and at 20 and 60 up, so the two
    /// directions can't be confused.
    /// </summary>
    private static Texture Uneven => Fields(20, x => x < 2 ? 0 : x < 14 ? 1 : 2, y => y < 8 ? 2 : y < 16 ? 1 : 0);

    /// <summary>From the lower edge up, with five pixels of the window for each of its own.</summary>
    private static void Show(Host host, Texture fields, Vector2 size, Picture picture, Vector4 border = default, float x = 0)
    {
        LayoutRect place = LayoutRect.Make("place", host.Screen.AddLayer("hud", 1).Object);
        place.AnchorMin = place.AnchorMax = place.Pivot = Vector2.Zero;
        (place.Position, place.SizeDelta) = (new Vector2(x, 0), size);
        // It shares a page with others.
        host.Atlas.Pack(new Texture(600, fields.Height));
        picture.Sprite = host.Atlas.Pack(fields, border, pixelsPerUnit: 10);
        place.Object.Add(picture);
    }

    /// <summary>Reads them where the window shows them.</summary>
    private static Func<int, int, string> FieldsOf(Window window)
    {
        // Read once: the function goes on answering for this frame and must be fetched anew after
        // another step.
        byte[] pixels = window.ReadPixels(out int width, out _);
        return (x, y) =>
        {
            int at = (y * width + x) * 4;
            // Bytes of 0, 128 and 255 give 0, 1 and 2, and rounding forgives small differences in
            // shade.
            return $"{MathF.Round(pixels[at] / 127.5f)} {MathF.Round(pixels[at + 1] / 127.5f)}";
        };
    }
}
