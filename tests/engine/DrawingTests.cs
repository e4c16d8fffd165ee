/*
 * Draws small scenes into a 960 by 540 window and checks the colours at chosen points, and in
 * places the number of draw calls. The usual path is to make a host and a window, add a camera and
 * things to the scene, call Step for one or more frames and read the result through ColorsOf,
 * which keeps the frame it was made from. The largest test fills world, screen and front with
 * three Fill methods, whose positions its expected points depend on. Some tests run with both
 * values of Gpu.Software. The class belongs to one xUnit collection, so its tests don't run side
 * by side.
 */
using System.Buffers.Binary;
using System.Numerics;

namespace OrrinKRAE.Engine.Tests;

/// <summary>What is seen of a world, point by point.</summary>
[Collection(WindowTests.OneAtATime)]
public partial class DrawingTests
{
    /// <summary>
    /// Each channel is 0 or 1, so the colours survive the window's bytes and can be compared as
    /// equal. Night has neither red nor green, so either of these means that something was drawn
    /// over it.
    /// </summary>
    private static readonly Color Night = new(0, 0, 1), Red = new(1, 0, 0), Yellow = new(1, 1, 0);

    /// <summary>
    /// World, screen and front are checked in one and the same frame. Whoever moves an element in a
    /// Fill method has to move the points here as well.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Everything_is_drawn_in_its_order_and_place(bool software)
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        // Declared after the host, so it is disposed of before it.
        using var window = new Window(host, "test", 960, 540);
        host.Gpu!.Software = software;
        var font = new FontFace("Quicksand Medium", "Quicksand");
        Camera eye = FillWorld(host, font);
        FillScreen(host, font);
        FillFront(host, font);
        // These are 1.28 seconds. The clip is played once, and the strip is expected to have
        // leaned by then, so fewer steps may find it still on its way.
        for (int i = 0; i < 80; i++)
            window.Step(0.016);

        byte[] pixels = window.ReadPixels(out int width, out int height);
        Assert.Equal((960, 540), (width, height));
        Color At(float x, float y)
        {
            // Four bytes to a pixel and rows from the bottom up. Fractions are cut off, so a
            // projected point falls into the pixel that holds it.
            int at = ((int)y * width + (int)x) * 4;
            return new Color(pixels[at] / 255f, pixels[at + 1] / 255f, pixels[at + 2] / 255f);
        }
        Color In(float x, float y)
        {
            // Takes a point of the plane z = 0 through the camera to a pixel, so the checks on the
            // world are written in the coordinates that FillWorld uses.
            Vector3 at = eye.ToScreen(new Vector3(x, y, 0));
            return At(at.X, at.Y);
        }
        // Letters have no single point that is sure to be covered, so one fitting pixel anywhere
        // in the rectangle is enough. Its right and top edges don't belong to it.
        bool Shows(Predicate<Color> color, float left, float bottom, float right, float top) =>
            Enumerable.Range((int)left, (int)(right - left))
                .Any(x => Enumerable.Range((int)bottom, (int)(top - bottom)).Any(y => color(At(x, y))));

        // The strip leans to the right, and its foot has stayed.
        Assert.Equal((Night, new Color(0, 1, 0), new Color(0, 1, 0), Night),
            (In(-1, 0.5f), In(1, 0.5f), In(0.1f, 0.02f), In(0, 0.5f)));
        // Sparks are on the left, brightest in their middle; a line lies below.
        Assert.True(In(-2, 1).R > 0.8f && In(-2, 1).G < 0.3f, $"red sparks are {In(-2, 1)}");
        // The line is 0.2 wide around -1 and so ends at -1.1, which leaves -1.2 to the background.
        Assert.Equal((Yellow, Night), (In(0, -1), In(0, -1.2f)));
        Vector3 name = eye.ToScreen(new Vector3(0, 1.6f, 0));
        foreach (var (part, color) in new (string, Predicate<Color>)[] { ("white letters", color => color == Color.White),
            ("dark rim", color => color is { R: < 0.1f, G: < 0.1f, B: < 0.3f }),
            ("yellow face", color => color is { R: > 0.9f, G: > 0.6f, B: < 0.5f }) })
            Assert.True(Shows(color, name.X - 60, name.Y, name.X + 60, name.Y + 40), $"the name has no {part}");
        // The sun shines from the upper left.
        Assert.True(In(-2.2f, 0).G > In(-1.8f, -0.4f).G + 0.1f,
            $"the ball is {In(-2.2f, 0)} on its sunny side and {In(-1.8f, -0.4f)} on the other");

        // Half as many pixels as units. The picture is cut at 200 units, and round in the corner of the next one.
        Assert.Equal((Red, Night), (At(95, 45), At(105, 45)));
        // The disc has a radius of 50 pixels around (170, 50). The second point is 46 away from
        // that in both directions, about 65 in all, and thus outside.
        Assert.Equal((Red, Night), (At(170, 50), At(124, 4)));
        Assert.Equal((Red, Night), (At(650, 50), At(604, 4)));
        // A frame's corners stay small, however wide it is.
        Assert.Equal((Red, Night), (At(712, 12), At(702, 2)));
        // What another camera sees.
        Assert.Equal((Yellow, Red), (At(230, 50), At(270, 50)));
        Assert.True(Shows(color => color == Yellow, 300, 0, 400, 100), "the label is empty");
        // The label ends at pixel 500 and the next element starts at 600, so a colour in between
        // could only be text that ran over.
        Assert.False(Shows(color => color != Night, 501, 0, 600, 100), "a line goes on beyond its label");

        // In front of all: three quarters as many pixels as units, from the top.
        Assert.Equal((new Color(1, 0, 1), Red), (At(20, 30), At(20, 50)));
        Assert.True(Shows(color => color == Color.White, 0, 0, 90, 35), "the label in front of all has no letters");
    }

    private static Camera FillWorld(Host host, FontFace font)
    {
        host.WorldFont = font;
        // Gives the component an object of its own at that place and returns the component, so
        // that the caller can go on setting it up.
        T Add<T>(Vector3 at, T component) where T : Component
        {
            var @object = new SceneObject("thing", host.Scene.Root);
            @object.Placement.Position = at;
            return @object.Add(component);
        }
        SceneObject figure = ModelFile.Read(SmallModel.Make(), "figure").Clone(host.Scene.Root);
        figure.Add(new ClipPlayer()).Play(figure.Get<ModelAnimations>()!.Find("lean")!, repeat: false);
        // The sparks come in one burst, don't move and live for 100 seconds, so they still lie
        // over each other at this place after the 1.28 seconds of the test.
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
        // Measures in layer units from the parent's lower left corner. At half a pixel a unit each
        // element is 100 pixels high.
        LayoutRect Add(LayoutRect parent, float x, float width)
        {
            LayoutRect rect = LayoutRect.Make("element", parent.Object);
            rect.AnchorMin = rect.AnchorMax = rect.Pivot = Vector2.Zero;
            (rect.Position, rect.SizeDelta) = (new Vector2(x, 0), new Vector2(width, 200));
            return rect;
        }
        LayoutRect cut = Add(layer, 0, 200);
        cut.Object.Add(new RectClip());
        // Reaches from -50 to 350, so it sticks out of the clip's 200 units on both sides.
        Add(cut, -50, 400).Object.Add(new Picture { Color = Red });

        // Three clips with round corners begin here, cut along a sprite, a raw texture and a
        // sliced frame. Each holds a red child that fills it, whose corners have to vanish.
        LayoutRect round = Add(layer, 240, 200);
        round.Object.Add(new Picture { Sprite = Sprite.Of(Disc(64)) });
        round.Object.Add(new ShapeClip { Show = false });
        Add(round, 0, 200).Object.Add(new Picture { Color = Red });
        LayoutRect face = Add(layer, 1200, 200);
        face.Object.Add(new RawPicture { Texture = Disc(64) });
        face.Object.Add(new ShapeClip());
        Add(face, 0, 200).Object.Add(new Picture { Color = Red });
        LayoutRect framed = Add(layer, 1400, 400);
        // Borders of 31 leave two of the 64 points to stretch, so the corners stay about 16 pixels
        // in size. Of the points checked, (702, 2) is then outside the rounding and (712, 12)
        // inside; stretched as a whole, the disc would be an ellipse.
        var frame = new Sprite { Texture = Disc(64), Size = new Vector2(64), Border = new Vector4(31) };
        framed.Object.Add(new Picture { Kind = PictureKind.Sliced, Sprite = frame });
        framed.Object.Add(new ShapeClip { Show = false });
        Add(framed, 0, 400).Object.Add(new Picture { Color = Red });

        // Yellow where it looks at nothing, with something red on its right.
        var mirror = new SceneObject("mirror", host.Scene.Root);
        // A hundred units up, this camera and its ball are out of the eye's view, and the eye's
        // things out of this one's.
        mirror.Placement.Position = new Vector3(0, 100, 0);
        Camera camera = mirror.Add(new Camera { Target = new RenderTarget(64, 64), Background = Yellow });
        var ball = new SceneObject("ball", host.Scene.Root);
        ball.Placement.Position = new Vector3(2, 100, 5);
        ball.Placement.LocalScale = new Vector3(3);
        ball.Add(new MeshRenderer { Mesh = Shapes.Sphere(), Material = new Material { Shading = Shading.Baked, Color = Red } });
        RawPicture picture = Add(layer, 440, 140).Object.Add(new RawPicture());
        // Handed on at each tick and not just once here, as the target need not have its texture
        // before the camera has drawn.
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
        // Tell describes the front anew for a frame. Gui has 720 units from top to bottom, so 720
        // - 50 puts both at the lower edge, 90 by 37.5 pixels. That is why (20, 30) is covered and
        // (20, 50) isn't.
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
        // Makes a surface one unit high that goes from x to x + width, so a negative width mirrors
        // it to the left. The texture coordinate runs from 0 to 2, which shows a picture twice
        // across.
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
        // From -1 to 1 each copy of the picture is one unit wide. Its yellow half is met at -0.75
        // and again at 0.25, and its empty half, below the cutoff, is a hole at -0.25 and 0.75.
        Show(-1, 2, new Material { Shading = Shading.Baked, Texture = half, Cutoff = 0.5f });
        // Being black, it can only be bright by its shine. Point 2.12 reads the picture at 0.24,
        // in the yellow half, and 2.37 reads it at 0.74, where it is empty.
        Show(2, 1, new Material { Color = Color.Black, Shine = Red, ShineTexture = half });
        // This one turns its back.
        Show(2, 1, new Material { Shading = Shading.Baked, Color = Red });
        // Half a turn about its left edge lays it from 2 back to 1, so at 1.5 one would see its
        // back. The background is expected there.
        host.Scene.Root.Children[^1].Placement.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI);
        for (int i = 0; i < 2; i++)
            window.Step(0.016);

        Func<int, int, Color> at = ColorsOf(window);
        Color At(float x)
        {
            Vector3 place = eye.ToScreen(new Vector3(x, 0.5f, 0));
            return at((int)place.X, (int)place.Y);
        }
        Assert.Equal([Red, Yellow, Night, Yellow, Night, Night], new[] { -2.5f, -0.75f, -0.25f, 0.25f, 0.75f, 1.5f }.Select(At));
        Assert.True(At(2.12f).R > 0.9f && At(2.37f).R < 0.4f,
            $"where the surface shines it is {At(2.12f)}, and {At(2.37f)} where it doesn't");
    }

    /// <summary>
    /// With a black sun only sky and ground give light. Both colours have red in them, so green has
    /// to tell them apart: the ground has it and the sky doesn't.
    /// </summary>
    [Fact]
    public void What_looks_up_lies_in_the_light_of_the_sky()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        host.Scene.Root.Add(new Air { Sun = Color.Black, Sky = Red, Ground = Yellow });
        new SceneObject("eye", host.Scene.Root).Add(new Camera()).Object.Placement.Position = new Vector3(0, 0, -5);
        new SceneObject("ball", host.Scene.Root).Add(new MeshRenderer { Mesh = Shapes.Sphere() });
        window.Step(0.016);
        Func<int, int, Color> at = ColorsOf(window);
        // The ball's middle is at (480, 270), so these are 40 pixels above and below it.
        Color above = at(480, 310), below = at(480, 230);
        Assert.True(above.G + 0.2f < below.G,
            $"between red sky and yellow ground the ball is {above} on top and {below} beneath");
    }

    [Fact]
    public void The_light_of_a_place_ends_with_it()
    {
        var scene = new Scene(new Clock());
        Daylight day = scene.Daylight;
        (Vector3, Color, Color, Color) Light() => (day.Sun, day.SunColor, day.SkyColor, day.GroundColor);
        var before = Light();
        Color red = new(1, 0, 0), green = new(0, 1, 0), blue = new(0, 0, 1);
        // The second round shows that a new Air takes effect after an earlier one was destroyed,
        // and that the first light returns again.
        for (int i = 0; i < 2; i++)
        {
            var place = new SceneObject("place", scene.Root);
            place.Add(new Air { From = Vector3.UnitX, Sun = red, Sky = green, Ground = blue });
            Assert.Equal((Vector3.UnitX, red, green, blue), Light());
            place.Destroy();
            Assert.Equal(before, Light());
        }
    }

    /// <summary>
    /// The numbers are the turns in which the panes are made. Red is at z = 0 in both cases, nearer
    /// to the eye, with yellow one unit behind it.
    /// </summary>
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
        // Yellow leaves a green of 0.8, and red over it lets a fifth of that through, 0.16. The
        // other way round it would be 0.8, and without yellow 0.
        Color both = ColorsOf(window)(480, 270);
        Assert.True(both.G is > 0 and < 0.4f, $"yellow behind red glass is {both}");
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
        // The same two things change places, so once the first one made is in front and once the
        // second.
        for (int near = 0; near < 2; near++)
        {
            (things[near].Position, things[1 - near].Position) = (default, new Vector3(0, 0, 2));
            window.Step(0.016);
            Assert.Equal(new[] { Red, Yellow }[near], ColorsOf(window)(480, 270));
        }
    }

    [Fact]
    public void Of_many_things_none_is_left_out_but_what_lies_behind()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        new SceneObject("eye", host.Scene.Root).Add(new Camera()).Object.Placement.Position = new Vector3(0, 0, -5);
        for (int i = 0; i < 1000; i++)
            new SceneObject("thing", host.Scene.Root).Add(new MeshRenderer { Mesh = Shapes.Cube() });
        new SceneObject("behind", host.Scene.Root).Add(new MeshRenderer { Mesh = Shapes.Cube() })
            .Object.Placement.Position = new Vector3(0, 0, -10);
        window.Step(0.016);
        // Each cube in view costs one call, though they share one spot and hide each other. The
        // one at z = -10 is behind the eye at -5 and costs none.
        Assert.Equal(1000, host.Gpu!.DrawCalls);
    }

    [Fact]
    public void The_back_of_a_leaf_lies_in_the_same_light_as_a_front()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        host.Gpu!.Software = false;
        new SceneObject("eye", host.Scene.Root).Add(new Camera()).Object.Placement.Position = new Vector3(0, 0, -5);
        // The left leaf shows its front and the right one, after half a turn, its back. They meet
        // at x = 0, the middle of the window.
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
        // The middles of pixels 460 and 499 are equally far from the window's middle at 480, so
        // their place can't account for a difference in light.
        Color front = ColorsOf(window)(460, 270), back = ColorsOf(window)(499, 270);
        Assert.Equal(front, back);
        Assert.True(back.R > 0.4f, $"in the sun both are {back}");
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
        // From (-3, -3) an eighth of a full turn looks straight at the upright edge of the cube,
        // with one wall on each side of pixel 480.
        eye.Object.Placement.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI / 4);
        new SceneObject("house", host.Scene.Root).Add(new MeshRenderer
        {
            Mesh = Shapes.Cube(), Material = new Material { Color = new Color(0.95f, 0.95f, 0.95f) }
        });
        window.Step(0.016);
        float left = ColorsOf(window)(440, 270).R, right = ColorsOf(window)(520, 270).R;
        // The brighter wall must stay below 1: if both reached full white, there would be no edge
        // between them.
        Assert.True(left is > 0.8f and < 1 && right is > 0.6f and < 0.92f && left > right + 0.08f,
            $"the walls are as bright as {left} and {right}");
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
        // Both runs of the beam, at z = 0 and at z = 1, cover this pixel. If the near one hid the
        // far one, only one share of 0.4 would arrive.
        window.Step(0.016);
        // Twice two fifths.
        Assert.Equal(0.8f, ColorsOf(window)(480, 270).R, 0.02f);
    }

    [Fact]
    public void The_haze_lies_over_what_is_far_and_adds_nothing_to_light_nor_to_pictures_in_windows()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        Color haze = new(0, 0.4f, 0.4f);
        host.Scene.Root.Add(new Air { Sun = Color.White, Sky = Color.White, Ground = Color.White, Haze = haze });
        // Both cameras stand at the same place and look 30 degrees down, but their masks differ.
        // The portrait is pinned to the lower left, where (20, 20) must show its background
        // without haze.
        Camera Look(RenderTarget? target)
        {
            var eye = new SceneObject("eye", host.Scene.Root);
            eye.Placement.SetLocal(new(0, 10, 0), Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.PI / 6), Vector3.One);
            return eye.Add(new Camera { Background = Night, Target = target, Mask = target is null ? 1u : 2 });
        }
        Camera camera = Look(null), portrait = Look(new RenderTarget(64, 64));
        RawPicture picture = LayoutRect.Make("picture", host.Screen.AddLayer("hud", 1).Object).Object.Add(new RawPicture());
        picture.Object.Rect!.Pin(Vector2.Zero, default);
        host.Tick = () => picture.Texture = portrait.Target!.Texture;
        (Blend, Blend)? light = (Blend.SourceAlpha, Blend.One);
        foreach (var (x, away, blend) in new[] { (200, 15, null), (400, 100, null), (600, 15, light), (800, 100, light) })
        {
            // ToRay counts in units of 1280 by 720, so pixel 200 is about 267 and 360 is half way
            // up.
            Ray ray = camera.ToRay(new Vector2(x * 1280 / 960f, 360));
            var thing = new SceneObject("thing", host.Scene.Root);
            // The size grows with the distance, 1.5 at 15 and 10 at 100, so all four look equally
            // large from the camera.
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
        Func<int, int, Color> at = ColorsOf(window);
        // The near light adds its red to the haze behind it, 0 + 1 and 0.4 + 0, while the far one
        // leaves the haze as it is. Point (500, 500) has no thing before it and shows haze too.
        Assert.Equal([Red, haze, Red with { G = 0.4f, B = 0.4f }, haze, haze, Night],
            [at(200, 270), at(400, 270), at(600, 270), at(800, 270), at(500, 500), at(20, 20)]);
    }

    [Fact]
    public void Water_flows_the_way_that_its_surface_says()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        Camera eye = new SceneObject("eye", host.Scene.Root).Add(new Camera());
        eye.Object.Placement.Position = new Vector3(0, 0.5f, -5);
        // Columns and rows are 0 in their first half and 1 in their second. Both edges repeat, so
        // what flows out on one side comes in on the other.
        var water = new Texture(64, 64, Fields(64, x => x / 32, y => y / 32).Pixels)
        {
            Edges = (PictureEdge.Repeats, PictureEdge.Repeats)
        };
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
        // Reads the latest frame anew at each call, a quarter of the way in from the left and the
        // upper edge of each pool.
        string[] UpperLeft()
        {
            Func<int, int, string> at = FieldsOf(window);
            return [.. new[] { -1.75f, 1.25f }.Select(x => eye.ToScreen(new Vector3(x, 0.75f, 0)))
                .Select(place => at((int)place.X, (int)place.Y))];
        }
        window.Step(0);
        Assert.Equal(["0 0", "0 0"], UpperLeft());
        // Two seconds at a quarter of the picture each move it by half. The first pool thus passes
        // from column 0 to 1 and the second from row 0 to 1.
        for (int i = 0; i < 8; i++)
            window.Step(0.25);
        Assert.Equal(["1 0", "0 1"], UpperLeft());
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
        // One bone more than the small figure has, which takes this one over the limit of 2.
        large.Bones = [.. large.Bones, large.Bones[0]];
        window.Step(0.016);
        // The renderer that has too many bones is switched off, while the other one is still drawn
        // with its single call.
        Assert.Equal((true, false, 1), (small.Enabled, large.Enabled, host.Gpu.DrawCalls));
    }

    /// <summary>What the window shows, from its lower left corner.</summary>
    internal static Func<int, int, Color> ColorsOf(Window window)
    {
        // The pixels are read once, so the function stays with this frame; after another step it
        // has to be made again.
        byte[] pixels = window.ReadPixels(out int width, out _);
        // Red comes first in memory, so a big-endian reading puts alpha last and the shift drops
        // it: 255, 255, 0, 255 becomes FFFF00, yellow.
        return (x, y) => Color.Hex(BinaryPrimitives.ReadUInt32BigEndian(pixels.AsSpan((y * width + x) * 4)) >> 8);
    }

    internal static Texture Disc(int size)
    {
        var disc = new Texture(size, size);
        // Points nearer to the middle than half the size turn opaque white and the others are left
        // as they are. There are no shades between, so a clip along the disc has a sharp edge.
        for (int i = 0; i < size * size; i++)
        {
            if (Vector2.Distance(new Vector2(i % size, i / size), new Vector2(size / 2f)) < size / 2f)
                disc.Pixels.AsSpan(i * 4, 4).Fill(255);
        }
        return disc;
    }
}
