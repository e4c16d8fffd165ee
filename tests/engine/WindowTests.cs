using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Numerics;
using SDL;

namespace OrrinKRAE.Engine.Tests;

public partial class WindowTests
{
    private static readonly Color Night = new(0, 0, 1), Red = new(1, 0, 0), Yellow = new(1, 1, 0);

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Everything_is_drawn_in_its_order_and_place(bool software)
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        host.Gpu!.Software = software;
        var font = new FontFace("Quicksand Medium", "Quicksand");
        Camera eye = FillWorld(host, font);
        FillScreen(host, font);
        FillFront(host, font);
        for (int i = 0; i < 80; i++)
            window.Step(0.016);

        byte[] pixels = window.ReadPixels(out int width, out int height);
        Assert.Equal((960, 540), (width, height));
        Color At(float x, float y)
        {
            int at = ((int)y * width + (int)x) * 4;
            return new Color(pixels[at] / 255f, pixels[at + 1] / 255f, pixels[at + 2] / 255f);
        }
        Color In(float x, float y)
        {
            Vector3 at = eye.ToScreen(new Vector3(x, y, 0));
            return At(at.X, at.Y);
        }
        bool Shows(Predicate<Color> color, float left, float bottom, float right, float top) =>
            Enumerable.Range((int)left, (int)(right - left))
                .Any(x => Enumerable.Range((int)bottom, (int)(top - bottom)).Any(y => color(At(x, y))));

        // The strip leans to the right, and its foot has stayed.
        Assert.Equal((Night, new Color(0, 1, 0), new Color(0, 1, 0), Night),
            (In(-1, 0.5f), In(1, 0.5f), In(0.1f, 0.02f), In(0, 0.5f)));
        // Sparks are on the left, brightest in their middle; a line lies below.
        Assert.True(In(-2, 1).R > 0.8f && In(-2, 1).G < 0.3f, $"{In(-2, 1)}");
        Assert.Equal((Yellow, Night), (In(0, -1), In(0, -1.2f)));
        Vector3 name = eye.ToScreen(new Vector3(0, 1.6f, 0));
        // White letters with a dark rim, and a yellow face.
        foreach (Predicate<Color> part in new Predicate<Color>[] { color => color == Color.White,
            color => color is { R: < 0.1f, G: < 0.1f, B: < 0.3f }, color => color is { R: > 0.9f, G: > 0.6f, B: < 0.5f } })
            Assert.True(Shows(part, name.X - 60, name.Y, name.X + 60, name.Y + 40));
        // The sun shines from the upper left.
        Assert.True(In(-2.2f, 0).G > In(-1.8f, -0.4f).G + 0.1f, $"{In(-2.2f, 0)} {In(-1.8f, -0.4f)}");

        // Half as many pixels as units. The picture is cut at 200 units, and round in the corner of the next one.
        Assert.Equal((Red, Night), (At(95, 45), At(105, 45)));
        Assert.Equal((Red, Night), (At(170, 50), At(124, 4)));
        Assert.Equal((Red, Night), (At(650, 50), At(604, 4)));
        // A frame's corners stay small, however wide it is.
        Assert.Equal((Red, Night), (At(712, 12), At(702, 2)));
        // What another camera sees.
        Assert.Equal((Yellow, Red), (At(230, 50), At(270, 50)));
        Assert.True(Shows(color => color == Yellow, 300, 0, 400, 100) && !Shows(color => color != Night, 501, 0, 600, 100));

        // In front of all: three quarters as many pixels as units, from the top.
        Assert.Equal((new Color(1, 0, 1), Red), (At(20, 30), At(20, 50)));
        Assert.True(Shows(color => color == Color.White, 0, 0, 90, 35));
    }

    [Fact]
    public void A_rim_cuts_no_joined_letters_apart()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 400, 200);
        host.WorldFont = new FontFace("DejaVu Sans", "DejaVu Sans");
        // Each of them is a piece of one long line.
        const string Joined = "\u0640\u0640\u0640\u0640\u0640\u0640";
        new SceneObject("name", host.Scene.Root).Add(new WorldText { Text = Joined });
        var eye = new SceneObject("eye", host.Scene.Root);
        eye.Placement.Position = new Vector3(0, 0, -5);
        eye.Add(new Camera { Background = Night });
        for (int i = 0; i < 3; i++)
            window.Step(0.016);

        byte[] pixels = window.ReadPixels(out int width, out int height);
        int longest = 0, most = 0;
        for (int y = 0; y < height; y++)
        {
            bool[] white = [.. Enumerable.Range(y * width, width).Select(at => pixels[at * 4] > 200)];
            most = Math.Max(most, white.Count(on => on));
            longest = Math.Max(longest, string.Concat(white.Select(on => on ? '1' : ' ')).Split(' ').Max(run => run.Length));
        }
        Assert.True(longest > 10 && longest == most, $"{longest} of {most} pixels are one line.");
    }

    private static Camera FillWorld(Host host, FontFace font)
    {
        host.WorldFont = font;
        T Add<T>(Vector3 at, T component) where T : Component
        {
            var @object = new SceneObject("thing", host.Scene.Root);
            @object.Placement.Position = at;
            return @object.Add(component);
        }
        SceneObject figure = ModelFile.Read(SmallModel.Make(), "figure").Clone(host.Scene.Root);
        figure.Add(new ClipPlayer()).Play(figure.Get<ModelAnimations>()!.Find("lean")!, repeat: false);
        Add(new Vector3(-2, 1, 0), new Particles
        {
            Settings = new ParticleSettings
            {
                Burst = 20, Rate = 0, Speed = 0, Lifetime = 100, StartSize = 1, EndSize = 1, StartColor = Red
            },
            Material = Particles.Glow(adds: false),
        });
        var line = Add(Vector3.Zero,
            new LineStrip
            {
                Width = 0.2f, Material = new Material { Shading = Shading.Particle, Color = Yellow, DoubleSided = true }
            });
        line.Points.AddRange([new Vector3(-2, -1, 0), new Vector3(2, -1, 0)]);
        Add(new Vector3(-2, -0.2f, 0), new MeshRenderer { Mesh = Shapes.Sphere() });
        Add(new Vector3(0, 1.6f, 0), new WorldText { Text = "MM\U0001f600", StandsOnPoint = true });
        return Add(new Vector3(0, 0, -5), new Camera { Background = Night });
    }

    private static void FillScreen(Host host, FontFace font)
    {
        LayoutRect layer = host.Screen.AddLayer("hud", 1000);
        LayoutRect Add(LayoutRect parent, float x, float width)
        {
            LayoutRect rect = LayoutRect.Make("element", parent.Object);
            rect.AnchorMin = rect.AnchorMax = rect.Pivot = Vector2.Zero;
            (rect.Position, rect.SizeDelta) = (new Vector2(x, 0), new Vector2(width, 200));
            return rect;
        }
        LayoutRect cut = Add(layer, 0, 200);
        cut.Object.Add(new RectClip());
        Add(cut, -50, 400).Object.Add(new Picture { Color = Red });

        LayoutRect round = Add(layer, 240, 200);
        round.Object.Add(new Picture { Sprite = Sprite.Of(Disc(64)) });
        round.Object.Add(new ShapeClip { Show = false });
        Add(round, 0, 200).Object.Add(new Picture { Color = Red });
        LayoutRect face = Add(layer, 1200, 200);
        face.Object.Add(new RawPicture { Texture = Disc(64) });
        face.Object.Add(new ShapeClip());
        Add(face, 0, 200).Object.Add(new Picture { Color = Red });
        LayoutRect framed = Add(layer, 1400, 400);
        var frame = new Sprite { Texture = Disc(64), Size = new Vector2(64), Border = new Vector4(31) };
        framed.Object.Add(new Picture { Kind = PictureKind.Sliced, Sprite = frame });
        framed.Object.Add(new ShapeClip { Show = false });
        Add(framed, 0, 400).Object.Add(new Picture { Color = Red });

        // Yellow where it looks at nothing, with something red on its right.
        var mirror = new SceneObject("mirror", host.Scene.Root);
        mirror.Placement.Position = new Vector3(0, 100, 0);
        Camera camera = mirror.Add(new Camera { Target = new RenderTarget(64, 64), Background = Yellow });
        var ball = new SceneObject("ball", host.Scene.Root);
        ball.Placement.Position = new Vector3(2, 100, 5);
        ball.Placement.LocalScale = new Vector3(3);
        ball.Add(new MeshRenderer { Mesh = Shapes.Sphere(), Material = new Material { Shading = Shading.Baked, Color = Red } });
        RawPicture picture = Add(layer, 440, 140).Object.Add(new RawPicture());
        host.Tick = () => picture.Texture = camera.Target!.Texture;

        Add(layer, 600, 400).Object.Add(new Label
        {
            Color = Yellow, Style = new TextStyle { Font = font, Size = 80, Overflow = TextOverflow.Cut, Wrap = false }
        }).Text = "MMMMMMMMM";
    }

    private static void FillFront(Host host, FontFace font)
    {
        var gui = new Gui(host, font);
        var style = new GuiStyle { Size = 40, Normal = new GuiState(null, Color.White) };
        gui.Tell = () =>
        {
            gui.Fill(new GuiRect(0, 720 - 50, 120, 50), new Color(1, 0, 1));
            gui.Label(new GuiRect(0, 720 - 50, 120, 50), "MM", style);
        };
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Surfaces_may_be_mirrored_and_tiled_have_holes_and_shine(bool software)
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        host.Gpu!.Software = software;
        Camera eye = new SceneObject("eye", host.Scene.Root).Add(new Camera { Background = Night });
        eye.Object.Placement.Position = new Vector3(0, 0.5f, -5);
        // Yellow on its left half. On its right there is nothing.
        var half = new Texture(64, 64) { Edges = (PictureEdge.Repeats, PictureEdge.Ends) };
        for (int i = 0; i < 64 * 64; i++)
            BinaryPrimitives.WriteUInt32LittleEndian(half.Pixels.AsSpan(i * 4), i % 64 < 32 ? Yellow.Packed : 0);
        void Show(float x, float width, Material material)
        {
            var thing = new SceneObject("thing", host.Scene.Root);
            thing.Placement.SetLocal(new Vector3(x, 0, 0), Quaternion.Identity, new Vector3(width, 1, 1));
            thing.Add(new MeshRenderer
            {
                Material = material, Mesh = new Mesh
                {
                    Positions = [new(0, 0, 0), new(0, 1, 0), new(1, 1, 0), new(1, 0, 0)], Indices = [0, 1, 2, 0, 2, 3],
                    Uvs = [new(0, 1), new(0, 0), new(2, 0), new(2, 1)],
                }.ComputeNormals().Measure()
            });
        }
        Show(-2, -1, new Material { Shading = Shading.Baked, Color = Red });
        Show(-1, 2, new Material { Shading = Shading.Baked, Texture = half, Cutoff = 0.5f });
        Show(2, 1, new Material { Color = Color.Black, Shine = Red, ShineTexture = half });
        // This one turns its back.
        Show(2, 1, new Material { Shading = Shading.Baked, Color = Red });
        host.Scene.Root.Children[^1].Placement.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI);
        for (int i = 0; i < 2; i++)
            window.Step(0.016);

        byte[] pixels = window.ReadPixels(out int width, out _);
        Color At(float x)
        {
            Vector3 at = eye.ToScreen(new Vector3(x, 0.5f, 0));
            return Color.Hex(BinaryPrimitives.ReadUInt32BigEndian(pixels.AsSpan(((int)at.Y * width + (int)at.X) * 4)) >> 8);
        }
        Assert.Equal([Red, Yellow, Night, Yellow, Night, Night], new[] { -2.5f, -0.75f, -0.25f, 0.25f, 0.75f, 1.5f }.Select(At));
        Assert.True(At(2.12f).R > 0.9f && At(2.37f).R < 0.4f, $"{At(2.12f)} {At(2.37f)}");
    }

    [Fact]
    public void What_looks_up_lies_in_the_light_of_the_sky()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        host.Scene.Root.Add(new Air { Sun = Color.Black, Sky = Red, Ground = Yellow });
        new SceneObject("eye", host.Scene.Root).Add(new Camera()).Object.Placement.Position = new Vector3(0, 0, -5);
        new SceneObject("ball", host.Scene.Root).Add(new MeshRenderer { Mesh = Shapes.Sphere() });
        window.Step(0.016);
        byte[] pixels = window.ReadPixels(out int width, out int height);
        byte Green(int up) => pixels[((height / 2 + up) * width + width / 2) * 4 + 1];
        Assert.True(Green(40) + 50 < Green(-40), $"{Green(40)} {Green(-40)}");
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 0)]
    public void What_is_nearer_covers_more_whichever_came_first(int red, int yellow)
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        new SceneObject("eye", host.Scene.Root).Add(new Camera { Background = Night }).Object.Placement.Position = new(0, 0, -5);
        for (int i = 0; i < 2; i++)
        {
            var pane = new SceneObject("pane", host.Scene.Root);
            pane.Placement.Position = new Vector3(0, 0, i == red ? 0 : 1);
            pane.Add(new MeshRenderer
            {
                Mesh = Shapes.Cube(), Material = new Material
                {
                    Shading = Shading.Baked, Color = (i == yellow ? Yellow : Red).Fade(0.8f), Queue = Material.Transparent,
                    Blend = (Blend.SourceAlpha, Blend.OneMinusSourceAlpha),
                },
            });
        }
        window.Step(0.016);
        byte[] pixels = window.ReadPixels(out int width, out int height);
        Assert.InRange(pixels[(height / 2 * width + width / 2) * 4 + 1], 1, 100);
    }

    [Fact]
    public void The_back_of_a_leaf_lies_in_the_same_light_as_a_front()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        host.Gpu!.Software = false;
        new SceneObject("eye", host.Scene.Root).Add(new Camera()).Object.Placement.Position = new Vector3(0, 0, -5);
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            var leaf = new SceneObject("leaf", host.Scene.Root);
            leaf.Placement.SetLocal(new Vector3(side, 0, 0), Quaternion.CreateFromYawPitchRoll(side > 0 ? MathF.PI : 0, 0, 0),
                Vector3.One);
            leaf.Add(new MeshRenderer
            {
                Material = new Material { Color = new Color(0.5f, 0.5f, 0.5f), DoubleSided = true },
                Mesh = new Mesh
                {
                    Positions = [new(-1, -1, 0), new(-1, 1, 0), new(1, 1, 0), new(1, -1, 0)], Indices = [0, 1, 2, 0, 2, 3]
                }.ComputeNormals().Measure()
            });
        }
        window.Step(0.016);
        byte[] pixels = window.ReadPixels(out int width, out int height);
        int middle = (height / 2 * width + width / 2) * 4;
        Assert.Equal(pixels[(middle - 80)..(middle - 76)], pixels[(middle + 76)..(middle + 80)]);
        Assert.True(pixels[middle + 76] > 100, $"{pixels[middle + 76]}");
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void White_walls_keep_their_edge_in_plain_daylight(bool software)
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        host.Gpu!.Software = software;
        host.Scene.Root.Add(Air.Plain);
        Camera eye = new SceneObject("eye", host.Scene.Root).Add(new Camera());
        eye.Object.Placement.Position = new Vector3(-3, 0, -3);
        eye.Object.Placement.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI / 4);
        new SceneObject("house", host.Scene.Root).Add(new MeshRenderer
        {
            Mesh = Shapes.Cube(), Material = new Material { Color = new Color(0.95f, 0.95f, 0.95f) }
        });
        window.Step(0.016);
        byte[] pixels = window.ReadPixels(out int width, out int height);
        byte At(int aside) => pixels[(height / 2 * width + width / 2 + aside) * 4];
        Assert.True(At(-40) is > 200 and < 255 && At(40) is > 150 and < 235 && At(-40) > At(40) + 20, $"{At(-40)} {At(40)}");
    }

    [Fact]
    public void A_figure_with_more_bones_than_the_card_knows_costs_only_itself()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        host.Gpu!.MostBones = 2;
        new SceneObject("eye", host.Scene.Root).Add(new Camera()).Object.Placement.Position = new Vector3(0, 0.5f, -5);
        SkinnedRenderer Show() => ModelFile.Read(SmallModel.Make(), "small").Clone(host.Scene.Root).Collect<SkinnedRenderer>()[0];
        SkinnedRenderer small = Show(), large = Show();
        large.Bones = [.. large.Bones, large.Bones[0]];
        window.Step(0.016);
        Assert.Equal((true, false, 1), (small.Enabled, large.Enabled, host.Gpu.DrawCalls));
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
        Texture[] masks = [Plain(1, Color.White), Plain(1, Color.White)];
        host.Atlas.Pack(Plain(4, Yellow));
        Sprite small = host.Atlas.Pack(Plain(4, Red));
        host.DrawOver = (painter, _) =>
        {
            void Draw(Texture picture, float x) =>
                painter.Draw(picture, Box.Of(new Vector2(x, 0), new Vector2(10)), new Vector4(0, 0, 1, 1), uint.MaxValue);
            for (int i = 0; i < 2; i++)
            {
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
        byte[] pixels = window.ReadPixels(out int width, out _);
        Color At(int x, int y) => Color.Hex(BinaryPrimitives.ReadUInt32BigEndian(pixels.AsSpan((y * width + x) * 4)) >> 8);

        Assert.Equal([Red, Red, Yellow, Red, Yellow, Night], Enumerable.Range(0, 6).Select(i => At(i * 10 + 5, 5)));
        Assert.Equal([Night, Red, Red, Night], [At(99, 150), At(100, 150), At(199, 199), At(200, 199)]);
    }

    [Fact]
    public void A_text_looks_the_same_after_it_was_drawn_in_many_other_sizes()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        new SceneObject("eye", host.Scene.Root).Add(new Camera { Background = Night });
        var font = new FontFace("Quicksand Medium", "Quicksand");
        var text = new TextLayout();
        text.Set("ABCDEFGHKLMNOPQRSTUVWXYZ", new TextStyle { Font = font, Size = 1 }, new Vector2(9, 9));
        byte[] Draw(float size)
        {
            host.DrawOver = (_, letters) =>
                letters.Draw(text, font, new Vector2(0, 540), Vector2.UnitX * size, Vector2.UnitY * size, Color.White);
            window.Step(0.016);
            return window.ReadPixels(out int _, out int _);
        }
        // Wherever on its page a letter comes to lie, it is there from the first picture on.
        float Ink(float size) => Draw(size).Where((_, i) => i % 4 == 0).Sum(red => red / 255f) / (size * size);
        float ink = Ink(100);
        for (int size = 99; size > 75; size--)
            Assert.Equal(ink, Ink(size), ink / 20);
        byte[] before = Draw(60);
        // Each fills more than a page with its letters.
        for (int size = 500; size < 550; size += 10)
            Draw(size);
        Assert.Contains(byte.MaxValue, before.Where((_, i) => i % 4 == 0));
        Assert.Equal(before, Draw(60));
    }

    private static Texture Disc(int size)
    {
        var disc = new Texture(size, size);
        for (int i = 0; i < size * size; i++)
        {
            if (Vector2.Distance(new Vector2(i % size, i / size), new Vector2(size / 2f)) < size / 2f)
                disc.Pixels.AsSpan(i * 4, 4).Fill(255);
        }
        return disc;
    }

    [Theory]
    [InlineData("dummy", true)]
    [InlineData("no such thing", false)]
    public void A_sound_device_may_be_missing_and_outlives_the_window(string driver, bool found)
    {
        // Whatever the environment names.
        SDL3.SDL_SetHintWithPriority("SDL_AUDIO_DRIVER", driver, SDL_HintPriority.SDL_HINT_OVERRIDE);
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var mixer = new Mixer();
        using var window = new Window(host, "test", 640, 360);
        Assert.Equal(found, mixer.Open());
        window.Step(0.016);
    }

    [Fact]
    public void What_is_played_reaches_the_device()
    {
        string heard = Path.GetTempFileName();
        SDL3.SDL_SetHintWithPriority("SDL_AUDIO_DRIVER", "disk", SDL_HintPriority.SDL_HINT_OVERRIDE);
        SDL3.SDL_SetHint("SDL_AUDIO_DISK_OUTPUT_FILE", heard);
        using (var mixer = new Mixer())
        {
            mixer.PlayMusic(SoundClip.Read([.. "RIFF____WAVEfmt \x10\0\0\0\x01\0\x01\0"u8, .. BitConverter.GetBytes(Mixer.Rate),
                0, 0, 0, 0, 1, 0, 8, 0, .. "data\x01\0\0\0\xff"u8]), 1);
            Assert.True(mixer.Open());
            Assert.True(SpinWait.SpinUntil(() => Array.Exists(File.ReadAllBytes(heard), sample => sample != 0), 20_000));
        }
        File.Delete(heard);
    }

    [Fact]
    public void What_a_camera_drew_into_may_outlive_the_window()
    {
        var log = new ConcurrentQueue<string>();
        Action<string> before = Log.Sink;
        Log.Sink = log.Enqueue;
        using (var host = new Host(new ContentFiles("none", "none"), new Settings(null)))
        {
            using var window = new Window(host, "test", 640, 360);
            new SceneObject("late eye", host.Scene.Root).Add(new Camera { Target = new RenderTarget(64, 64) });
            window.Step(0.016);
        }
        Log.Sink = before;
        Assert.DoesNotContain(log, line => line.Contains("late eye"));
    }

    [Fact]
    public unsafe void What_the_system_tells_becomes_input()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        Input input = host.Input;
        void Finger(SDL_EventType type, float x, float y) =>
            Push(new SDL_Event { tfinger = new SDL_TouchFingerEvent { type = type, fingerID = (SDL_FingerID)7, x = x, y = y } });
        void Press(SDL_Scancode place, SDL_Keycode letter, SDL_Keymod with) =>
            Push(new SDL_Event
            {
                key = new SDL_KeyboardEvent
                {
                    type = SDL_EventType.SDL_EVENT_KEY_DOWN, scancode = place, key = letter, mod = with
                },
            });

        // A French keyboard, once with the key that writes third letters on others.
        Press(SDL_Scancode.SDL_SCANCODE_Q, SDL_Keycode.SDLK_A, SDL_Keymod.SDL_KMOD_LCTRL);
        Press(SDL_Scancode.SDL_SCANCODE_Q, SDL_Keycode.SDLK_A, SDL_Keymod.SDL_KMOD_LCTRL | SDL_Keymod.SDL_KMOD_RALT);
        Finger(SDL_EventType.SDL_EVENT_FINGER_DOWN, 0.25f, 0.25f);
        Finger(SDL_EventType.SDL_EVENT_FINGER_CANCELED, 0.5f, 0.25f);
        Push(new SDL_Event
        {
            button = new SDL_MouseButtonEvent { type = SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN, button = 1, x = 10, y = 20 }
        });
        Push(new SDL_Event { wheel = new SDL_MouseWheelEvent { type = SDL_EventType.SDL_EVENT_MOUSE_WHEEL, y = 1 } });
        Push(new SDL_Event { window = new SDL_WindowEvent { type = SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST } });
        window.ReadEvents();
        input.BeginFrame();
        Assert.Equal(1, input.Wheel);

        input.TryTakeEdit(out TextEdit first);
        input.TryTakeEdit(out TextEdit again);
        Assert.Equal((new TextEdit(null, Key.A, true, false), new TextEdit(null, Key.A, false, false, Repeated: true)),
            (first, again));
        Assert.Equal((true, false), (input.Down(Key.Q), input.Held(Key.Q)));
        Assert.Equal([(7, new Vector2(240, 405)), (Touch.Mouse, new Vector2(10, 520))],
            input.Touches.Select(touch => (touch.Id, touch.Position)));
        input.BeginFrame();
        Assert.All(input.Touches, touch => Assert.Equal(TouchPhase.Canceled, touch.Phase));

        // Somebody who runs gets the cursor.
        input.TextFocus = this;
        void Write(bool repeats, ReadOnlySpan<byte> letter)
        {
            Push(new SDL_Event { key = new SDL_KeyboardEvent { type = SDL_EventType.SDL_EVENT_KEY_DOWN, repeat = repeats } });
            fixed (byte* text = letter)
            {
                Push(new SDL_Event { text = new SDL_TextInputEvent { type = SDL_EventType.SDL_EVENT_TEXT_INPUT, text = text } });
                window.ReadEvents();
            }
        }
        Write(repeats: true, "w\0"u8);
        Write(repeats: false, "a\0"u8);
        input.BeginFrame();
        var written = new List<string?>();
        while (input.TryTakeEdit(out TextEdit edit))
            written.Add(edit.Text);
        Assert.Equal([null, null, "a"], written);
        Push(new SDL_Event { quit = new SDL_QuitEvent { type = SDL_EventType.SDL_EVENT_QUIT } });
        window.ReadEvents();
        Assert.True(host.Ended);
    }

    private static unsafe void Push(SDL_Event e) => Assert.True(SDL3.SDL_PushEvent(&e));
}
