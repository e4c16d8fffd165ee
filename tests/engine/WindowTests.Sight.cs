/*
 * Follows what is drawn through camera, haze, blending, clipping and depth to the final points of
 * the window. Each test opens its own host and window, builds a small scene or layout, steps one
 * or more frames and mostly judges by a few pixels whose colours can be worked out beforehand.
 * Fields makes pictures whose colours tell the column and row they came from, and FieldsOf reads
 * these back, which shows cut, mirrored, tiled and moving pictures to be in the right place. Rows
 * of pixels count from the bottom.
 */
using System.Buffers.Binary;
using System.Numerics;

namespace OrrinKRAE.Engine.Tests;

// What becomes of pictures and light on their way to the eye.
public partial class WindowTests
{
    [Fact]
    public void The_haze_lies_over_what_is_far_and_adds_nothing_to_light_nor_to_pictures_in_windows()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        Color haze = new(0, 0.4f, 0.4f);
        host.Scene.Root.Add(new Air { Sun = Color.White, Sky = Color.White, Ground = Color.White, Haze = haze });
        Camera Look(RenderTarget? target)
        {
            var eye = new SceneObject("eye", host.Scene.Root);
            eye.Placement.SetLocal(new(0, 10, 0), Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 6), Vector3.One);
            // The camera with a target looks with mask 2, so its picture holds only the
            // background, and haze on it would show at once.
            return eye.Add(new Camera { Background = Night, Target = target, Mask = target is null ? 1u : 2 });
        }
        Camera camera = Look(null), portrait = Look(new RenderTarget(64, 64));
        RawPicture picture = LayoutRect.Make("picture", host.Screen.AddLayer("hud", 1).Object).Object.Add(new RawPicture());
        // Pinned to the lower left corner, where the point at (20, 20) is read later.
        picture.Object.Rect!.Pin(Vector2.Zero, default);
        // Asked for again in each frame, because the target may have no texture until its camera
        // has drawn.
        host.Tick = () => picture.Texture = portrait.Target!.Texture;
        (Blend, Blend)? light = (Blend.SourceAlpha, Blend.One);
        // Two solid things and two lights, each once near and once far.
        foreach (var (x, away, blend) in new[] { (200, 15, null), (400, 100, null), (600, 15, light), (800, 100, light) })
        {
            // The ray is asked in a picture of 1280 by 720: pixel 200 becomes 266.7, and the
            // middle row 270 becomes 360.
            Ray ray = camera.ToRay(new Vector2(x * 1280 / 960f, 360));
            var thing = new SceneObject("thing", host.Scene.Root);
            // The size grows with the distance, 1.5 at 15 and 10 at 100, so near and far things
            // look about equally large and all cover the point that is read.
            thing.Placement.SetLocal(ray.Origin + ray.Direction * away, Quaternion.Identity, new Vector3(away / 10f));
            thing.Add(new MeshRenderer
            {
                Mesh = Shapes.Cube(), Material = new Material
                {
                    Shading = Shading.Baked, Color = Red, Blend = blend, Queue = blend is null ? 2000 : Material.Transparent
                },
            });
        }
        for (int i = 0; i < 3; i++)
            window.Step(0.016);
        byte[] pixels = window.ReadPixels(out int width, out _);
        // Four bytes read in big endian order are red, green, blue and alpha; the shift drops
        // alpha and leaves what Color.Hex takes.
        Color At(int x, int y) => Color.Hex(BinaryPrimitives.ReadUInt32BigEndian(pixels.AsSpan((y * width + x) * 4)) >> 8);
        // The near solid stays red and the far one becomes haze. The near light adds its red to
        // the haze behind it, the far one adds nothing. Empty background is haze as well, but the
        // picture in the corner keeps its Night.
        Assert.Equal([Red, haze, Red with { G = 0.4f, B = 0.4f }, haze, haze, Night],
            [At(200, 270), At(400, 270), At(600, 270), At(800, 270), At(500, 500), At(20, 20)]);
    }

    [Fact]
    public void A_panel_that_fades_takes_all_along_that_stands_on_it()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        new SceneObject("eye", host.Scene.Root).Add(new Camera());
        var font = new FontFace("Quicksand Medium", "Quicksand");
        LayoutRect panel = host.Screen.AddLayer("hud", 1), inner = LayoutRect.Make("inner", panel.Object).Stretch();
        // Two groups, one within the other, so that their alphas have to be multiplied.
        AlphaGroup outside = panel.Object.Add<AlphaGroup>(), inside = inner.Object.Add<AlphaGroup>();
        Label Write(string text) => new() { Text = text, Style = new TextStyle { Font = font, Size = 150, Wrap = false } };
        // One of each way of drawing: plain, sprite, raw texture, letters, coloured letters, an
        // underline alone beneath a space, and an emoji.
        Graphic[] parts = [new Picture(), new Picture { Sprite = Sprite.Of(Disc(64)) }, new RawPicture { Texture = Disc(64) },
            Write("M"), Write("<color=red>M"), Write("<color=yellow><u> </u>"), Write("\U0001f600")];
        for (int i = 0; i < parts.Length; i++)
        {
            LayoutRect place = LayoutRect.Make("place", inner.Object);
            place.AnchorMin = place.AnchorMax = place.Pivot = Vector2.Zero;
            (place.Position, place.SizeDelta) = (new Vector2(i * 200, 0), new Vector2(200));
            place.Object.Add(parts[i]);
        }
        int[] Brightest()
        {
            window.Step(0.016);
            byte[] pixels = window.ReadPixels(out int width, out _);
            // Of those that are white each colour.
            return [.. parts.SelectMany((_, i) => Enumerable.Range(0, i < 4 ? 3 : 1).Select(color =>
                Enumerable.Range(0, 100 * 100).Max(at => (int)pixels[((at / 100 * width) + i * 100 + at % 100) * 4 + color])))];
        }
        Assert.All(Brightest(), light => Assert.InRange(light, 240, 255));
        (outside.Alpha, inside.Alpha) = (0.5f, 0.5f);
        // 0.5 * 0.5 leaves a quarter: 255 / 4 is about 64. If only one group counted, it would be
        // about 128.
        Assert.All(Brightest(), light => Assert.InRange(light, 55, 70));
    }

    [Fact]
    public void A_frame_keeps_each_of_its_borders_the_last_tile_is_cut_and_quarters_mirror_each_other()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        // Its fields are 2, 12 and 6 columns wide, and 8, 8 and 4 rows high from the top. The
        // higher picture below has 28 rows in its middle instead.
        Texture texture = Fields(20, x => x < 2 ? 0 : x < 14 ? 1 : 2, y => y < 8 ? 2 : y < 16 ? 1 : 0);
        LayoutRect layer = host.Screen.AddLayer("hud", 1);
        Texture high = Fields(20, x => x < 2 ? 0 : x < 14 ? 1 : 2, y => y < 8 ? 2 : y < 36 ? 1 : 0, rows: 40);
        // They share a page with others.
        foreach (int rows in (int[])[20, 40, 80])
            host.Atlas.Pack(new Texture(600, rows));
        void Show(float x, Vector2 size, PictureKind kind, Vector4 border = default, Mirroring mirror = Mirroring.None)
        {
            LayoutRect place = LayoutRect.Make("place", layer.Object);
            place.AnchorMin = place.AnchorMax = place.Pivot = Vector2.Zero;
            (place.Position, place.SizeDelta) = (new Vector2(x, 0), size);
            // Five pixels of the window for each of its own.
            place.Object.Add(new Picture
            {
                Kind = kind, Mirror = mirror,
                Sprite = host.Atlas.Pack(kind == PictureKind.Sliced ? high : texture, border, pixelsPerUnit: 10)
            });
        }
        var gui = new Gui(host, new FontFace("Quicksand Medium", "Quicksand"));
        Sprite ground = host.Atlas.Pack(Fields(80, x => x < 16 ? 0 : x < 64 ? 1 : 2, y => y < 24 ? 2 : y < 56 ? 1 : 0));
        // One number for left and right and one for top and bottom, matching the 16 columns and 24
        // rows at the edges of this picture.
        var framed = new GuiStyle { Border = new Vector2(16, 24), Normal = new GuiState(ground, Color.White) };
        gui.Tell = () => gui.Box(new GuiRect(800, 0, 200, 400), framed);
        // The border goes left, bottom, right, top, as its 2, 4, 6 and 8 match the outer fields of
        // the picture.
        Show(0, new(400, 300), PictureKind.Sliced, new Vector4(2, 4, 6, 8));
        Show(400, new(300), PictureKind.Tiled);
        Show(700, new(400), PictureKind.Simple, mirror: Mirroring.Quarter);
        // Only 20 by 30 pixels, whereas its borders want 40 by 60.
        Show(1700, new(40, 60), PictureKind.Sliced, new Vector4(2, 4, 6, 8));
        window.Step(0.016);
        Func<int, int, string> at = FieldsOf(window);
        // It is larger than the picture, but only the middle has grown.
        Assert.Equal(["0 0", "1 0", "1 0", "2 0"], new[] { 4, 16, 160, 180 }.Select(x => at(x, 10)));
        // The borders are 20 below and 40 above in a height of 150, so the upper one begins at
        // 110.
        Assert.Equal(["0 0", "0 1", "0 1", "0 2"], new[] { 14, 28, 100, 120 }.Select(y => at(4, y)));
        // Where there is no room for all of them, they share it.
        Assert.Equal(["0 0", "2 0", "0 2"], [at(852, 5), at(860, 5), at(852, 20)]);
        // Three quarters as many pixels as units, from the top.
        Assert.Equal(["0 0", "1 0", "1 0", "2 0"], new[] { 9, 15, 135, 141 }.Select(x => at(600 + x, 245)));
        // The box reaches down to row 240. Its borders of 24 units are 18 pixels, so the upper one
        // begins 282 above that.
        Assert.Equal(["0 0", "0 1", "0 1", "0 2"], new[] { 15, 21, 279, 285 }.Select(y => at(605, 240 + y)));
        // One and a half tiles.
        Assert.Equal(["2 2", "0 0", "1 1"], new[] { 90, 104, 145 }.Select(place => at(200 + place, place)));
        // Each quarter begins at its own corner and ends in the middle.
        int[] corners = [4, 196], middle = [90, 110];
        string[] In(int[] places) => [.. places.SelectMany(x => places, (x, y) => at(350 + x, y))];
        Assert.Equal(("0 0", "2 2"), (Assert.Single(In(corners).Distinct()), Assert.Single(In(middle).Distinct())));
    }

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
        // Handed over again in each frame, so the layout doesn't hold on to a texture from before
        // a resize.
        host.Tick = () => picture.Texture = target.Texture;
        // After the first size one side changes at a time: the width grows, the height grows, the
        // width shrinks, the height shrinks.
        foreach (var (wide, high) in new[] { (64, 64), (200, 64), (200, 120), (30, 120), (30, 20) })
        {
            target.Resize(wide, high);
            // Two frames, so that the new size is both drawn by the camera and shown by the
            // picture.
            for (int i = 0; i < 2; i++)
                window.Step(0.016);
            byte[] pixels = window.ReadPixels(out int width, out int height);
            Color At(int x, int y) => Color.Hex(BinaryPrimitives.ReadUInt32BigEndian(pixels.AsSpan((y * width + x) * 4)) >> 8);
            Assert.Equal((wide, high), (target.Texture!.Width, target.Texture.Height));
            // The wall fills the camera's view, so a corner in another colour means that a part of
            // the texture was not drawn or not shown.
            Assert.Equal([Yellow, Yellow, Yellow, Yellow],
                [At(9, 9), At(width - 9, 9), At(9, height - 9), At(width - 9, height - 9)]);
        }
    }

    /// <summary>Above stands each picture itself, and below it what is cut along the same one.</summary>
    [Fact]
    public void What_is_cut_along_a_picture_is_seen_just_where_the_picture_would_be()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        // Not the same when it is turned or mirrored.
        var shape = new Texture(64, 64);
        // A strip on the left, a block of rows and a slanted edge: no turn and no mirroring gives
        // the same shape.
        for (int i = 0; i < 64 * 64; i++)
            shape.Pixels.AsSpan(i * 4, 4).Fill((byte)(i % 64 < 16 || i / 64 > 40 || i / 64 + 20 < i % 64 ? 255 : 0));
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
            place.AnchorMin = place.AnchorMax = Vector2.Zero;
            (place.Position, place.SizeDelta) = (new Vector2(i / 2 * 200 + 100, i % 2 * 200 + 100), new Vector2(200));
            place.Rotation = kinds[i / 2].Turned;
            place.Object.Add(kinds[i / 2].Make());
            // Odd numbers stand above and are the picture itself; even ones stand below and get
            // the clip.
            if (i % 2 == 1)
                continue;
            // The outline itself is not shown, so red below can only come from the child, which
            // would fill the whole place if it weren't cut.
            place.Object.Add(new ShapeClip { Show = false });
            LayoutRect.Make("inside", place.Object).Stretch().Object.Add(new Picture { Color = Red });
        }
        window.Step(0.016);
        byte[] pixels = window.ReadPixels(out int width, out _);
        // Everything drawn here is red, so the red byte alone decides.
        bool Seen(int x, int y) => pixels[(y * width + x) * 4] > 127;
        for (int kind = 0; kind < kinds.Length; kind++)
        {
            (bool Cut, bool Itself)[] both =
                [.. Enumerable.Range(0, 100 * 100).Select(at => (X: kind * 100 + at / 100, Y: at % 100))
                    .Select(at => (Seen(at.X, at.Y), Seen(at.X, at.Y + 100)))];
            // Keeps the comparison from passing on empty or full places, which would agree with
            // each other as well.
            Assert.InRange(both.Count(point => point.Itself), 2000, 8000);
            // One point in a hundred may differ, for the edges.
            Assert.InRange(both.Count(point => point.Cut != point.Itself), 0, 100);
        }
    }

    [Fact]
    public void Water_flows_the_way_that_its_surface_says()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        Camera eye = new SceneObject("eye", host.Scene.Root).Add(new Camera());
        eye.Object.Placement.Position = new Vector3(0, 0.5f, -5);
        // Four quarters of 32 by 32 with values 0 and 1. The edges repeat, so the picture goes on
        // when the flow moves it past its end.
        var water = new Texture(64, 64, Fields(64, x => x / 32, y => y / 32).Pixels)
        {
            Edges = (PictureEdge.Repeats, PictureEdge.Repeats)
        };
        // One pool flows along the picture's width and the other along its height, so a mix-up of
        // the two would be seen.
        foreach (var (x, flow) in new[] { (-2, new Vector2(0.25f, 0)), (1, new Vector2(0, 0.25f)) })
        {
            var pool = new SceneObject("pool", host.Scene.Root);
            pool.Placement.Position = new Vector3(x, 0, 0);
            pool.Add(new MeshRenderer
            {
                Material = new Material { Shading = Shading.Baked, Texture = water, Flow = flow }, Mesh = new Mesh
                {
                    Positions = [new(0, 0, 0), new(0, 1, 0), new(1, 1, 0), new(1, 0, 0)], Indices = [0, 1, 2, 0, 2, 3],
                    Uvs = [new(0, 1), new(0, 0), new(1, 0), new(1, 1)],
                }.Measure(),
            });
        }
        string[] UpperLeft()
        {
            Func<int, int, string> at = FieldsOf(window);
            // A quarter in from the left and from the top of each pool, which by its Uvs is (0.25,
            // 0.25) in the picture, the middle of the quarter "0 0".
            return [.. new[] { -1.75f, 1.25f }.Select(x => eye.ToScreen(new Vector3(x, 0.75f, 0)))
                .Select(place => at((int)place.X, (int)place.Y))];
        }
        // A step without time shows the pools before anything has flowed.
        window.Step(0);
        Assert.Equal(["0 0", "0 0"], UpperLeft());
        // Eight steps of 0.25 are 2 seconds; at 0.25 a second that is half a picture, which brings
        // the neighbouring quarter to the point.
        for (int i = 0; i < 8; i++)
            window.Step(0.25);
        Assert.Equal(["1 0", "0 1"], UpperLeft());
    }

    [Fact]
    public void Light_hides_no_other_light_behind_it()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        new SceneObject("eye", host.Scene.Root).Add(new Camera()).Object.Placement.Position = new Vector3(0, 0, -5);
        // It turns back behind itself.
        new SceneObject("beam", host.Scene.Root).Add(new LineStrip
        {
            Width = 0.5f, Material = new Material
            {
                Shading = Shading.Particle, Color = Red.Fade(0.4f), Blend = (Blend.SourceAlpha, Blend.One), DoubleSided = true,
                Queue = Material.Transparent,
            },
        }).Points.AddRange([new(-2, 0.1f, 0), new(2, 0.1f, 0), new(2, 0.1f, 1), new(-2, 0.1f, 1)]);
        window.Step(0.016);
        byte[] pixels = window.ReadPixels(out int width, out int height);
        // Each stretch adds 0.4, together 0.8 * 255 = 204. If the nearer one hid the farther, only
        // 102 would be there.
        Assert.InRange(pixels[(height / 2 * width + width / 2) * 4], 200, 208);
    }

    [Fact]
    public void A_spark_becomes_what_its_settings_say()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        Camera eye = new SceneObject("eye", host.Scene.Root).Add(new Camera());
        eye.Object.Placement.Position = new Vector3(0, 0, -5);
        new SceneObject("spark", host.Scene.Root).Add(new Particles
        {
            Settings = new ParticleSettings
            {
                Burst = 1, Rate = 0, Speed = 0, Lifetime = 1, StartSize = 1, EndSize = 4, StartColor = Red,
                EndColor = new Color(0, 1, 1),
            },
            Material = new Material { Shading = Shading.Particle, DoubleSided = true },
        });
        string At(float x)
        {
            byte[] pixels = window.ReadPixels(out int width, out _);
            Vector3 place = eye.ToScreen(new Vector3(x, 0.1f, 0));
            int at = ((int)place.Y * width + (int)place.X) * 4;
            // Dividing by 64 makes four coarse steps from 0 to 3, so small deviations in colour
            // don't matter.
            return $"{pixels[at] / 64} {pixels[at + 1] / 64} {pixels[at + 2] / 64}";
        }
        window.Step(0);
        // At the start its size is 1, so it reaches 0.5 from the middle: 0.4 is inside and 0.6
        // outside.
        Assert.Equal(["3 0 0", "0 0 0"], new[] { 0.4f, 0.6f }.Select(At));
        for (int i = 0; i < 4; i++)
            window.Step(0.225);
        // After 4 * 0.225 = 0.9 of its life the size is 1 + 3 * 0.9 = 3.7, which reaches 1.85. Red
        // has sunk to a tenth, about 25 and thus step 0; green and blue are at nine tenths, about
        // 230 and thus step 3.
        Assert.Equal(["0 3 3", "0 0 0"], new[] { 1.7f, 2 }.Select(At));
    }

    [Fact]
    public void What_stands_before_another_hides_it()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        new SceneObject("eye", host.Scene.Root).Add(new Camera()).Object.Placement.Position = new Vector3(0, 0, -5);
        Placement[] things = [.. new[] { Red, Yellow }.Select(color => new SceneObject("thing", host.Scene.Root).Add(
            new MeshRenderer
            {
                Mesh = Shapes.Cube(), Material = new Material { Shading = Shading.Baked, Color = color }
            }).Object.Placement)];
        // The two change places while the order in which they were made stays the same, so it must
        // be the distance that decides.
        for (int near = 0; near < 2; near++)
        {
            (things[near].Position, things[1 - near].Position) = (default, new Vector3(0, 0, 2));
            window.Step(0.016);
            byte[] pixels = window.ReadPixels(out int width, out int height);
            // Green tells them apart: red in front has 0 and yellow 255.
            Assert.Equal(near * 255, pixels[(height / 2 * width + width / 2) * 4 + 1]);
        }
    }

    [Fact]
    public void Of_many_things_none_is_left_out()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        new SceneObject("eye", host.Scene.Root).Add(new Camera()).Object.Placement.Position = new Vector3(0, 0, -5);
        // They all stand at the same place and hide one another, and still each must be drawn with
        // a call of its own.
        for (int i = 0; i < 1000; i++)
            new SceneObject("thing", host.Scene.Root).Add(new MeshRenderer { Mesh = Shapes.Cube() });
        window.Step(0.016);
        Assert.Equal(1000, host.Gpu!.DrawCalls);
    }

    [Fact]
    public void What_does_not_react_is_half_as_bright()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        new SceneObject("eye", host.Scene.Root).Add(new Camera());
        var gui = new Gui(host, new FontFace("Quicksand Medium", "Quicksand"));
        Texture disc = Disc(64);
        var style = new GuiStyle { Size = 100, Normal = new GuiState(null, Color.White) };
        var button = new GuiStyle { Normal = new GuiState(Sprite.Of(disc), Color.White) };
        gui.Tell = () =>
        {
            // The first row is ordinary, the second doesn't react, and the third has a tint of a
            // quarter. Each holds a label, a button, a picture and a fill, so both settings are
            // checked for all four.
            for (int i = 0; i < 3; i++)
            {
                (gui.Enabled, gui.Tint) = (i != 1, i == 2 ? Color.White.Fade(0.25f) : Color.White);
                gui.Label(new GuiRect(0, i * 200, 200, 200), "M", style);
                gui.Button(new GuiRect(200, i * 200, 200, 200), "", button);
                gui.Picture(new GuiRect(400, i * 200, 200, 200), disc);
                gui.Fill(new GuiRect(600, i * 200, 200, 200), Color.White);
            }
        };
        window.Step(0.016);
        byte[] pixels = window.ReadPixels(out int width, out int height);
        for (int i = 0; i < 12; i++)
        {
            // Columns and rows of 200 units are 150 pixels. Gui counts from the top and the pixels
            // from the bottom, hence the start at height - 1.
            int left = i / 3 * 150, top = height - 1 - i % 3 * 150;
            // The brightest point is taken, since a letter or a disc doesn't fill its square.
            int brightest = Enumerable.Range(0, 150 * 150).Max(at => pixels[((top - at / 150) * width + left + at % 150) * 4]);
            // By row: full, a half of 255, about 128, and a quarter, about 64.
            Assert.InRange(brightest, new[] { 250, 120, 60 }[i % 3], new[] { 255, 130, 66 }[i % 3]);
        }
    }

    /// <summary>A picture whose colours tell a column and a row of it, from 0 to 2.</summary>
    private static Texture Fields(int size, Func<int, int> column, Func<int, int> row, int rows = 0)
    {
        // Zero rows stands for a square picture.
        var fields = new Texture(size, rows == 0 ? size : rows);
        // Values 0, 1 and 2 become 0, 0.5 and 1, the column in red and the row in green. Rows of
        // the picture count from the top.
        for (int i = 0; i < size * fields.Height; i++)
            BinaryPrimitives.WriteUInt32LittleEndian(fields.Pixels.AsSpan(i * 4),
                new Color(column(i % size) / 2f, row(i / size) / 2f, 1).Packed);
        return fields;
    }

    /// <summary>Reads them where the window shows them.</summary>
    private static Func<int, int, string> FieldsOf(Window window)
    {
        // Read once: the function that is returned keeps looking at this frame, so it must be
        // fetched anew after another step.
        byte[] pixels = window.ReadPixels(out int width, out _);
        return (x, y) =>
        {
            int at = (y * width + x) * 4;
            // Undoes the colours of Fields: 0, about 128 and 255 become 0, 1 and 2, and rounding
            // takes up small deviations.
            return $"{MathF.Round(pixels[at] / 127.5f)} {MathF.Round(pixels[at + 1] / 127.5f)}";
        };
    }
}
