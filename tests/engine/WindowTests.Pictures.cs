/*
 * Compares points read back from a window with places worked out by hand, for pictures and
 * controls of both the layout and Gui. Each test opens its own host and window, sets up what is to
 * be drawn, steps a frame and reads the pixels. Rows read back count from the bottom, whereas
 * GuiRect counts from the top. At this window size a pixel is two layout units, and a Gui unit is
 * three quarters of a pixel.
 */
using System.Buffers.Binary;
using System.Numerics;

namespace OrrinKRAE.Engine.Tests;

// Pictures on screens, point by point.
public partial class WindowTests
{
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
        // The first 10 of 40 columns are white and opaque, the others wholly empty.
        for (int i = 0; i < 40 * 20; i++)
            texture.Pixels.AsSpan(i * 4, 4).Fill((byte)(i % 40 < 10 ? 255 : 0));
        // With another picture packed before it, the sprite can't be taken to begin at the corner
        // of the page, so its Uv has to be right.
        host.Atlas.Pack(new Texture(30, 30));
        var (page, x, y) = host.Atlas.Add(40, 20, texture.Pixels);
        var high = new Sprite
        {
            Texture = page, Size = new Vector2(10, 20), Uv = new Vector4(x, y, x + 10, y + 20) / Atlas.PageSize
        };
        // A wide place and a high one for each, in pixels.
        Box[] places = [.. Enumerable.Range(0, 3).SelectMany(i =>
            new[] { Box.Of(new(i * 150, 0), new(120, 60)), Box.Of(new(i * 150, 100), new(60, 180)) })];
        // The first four places hold layout pictures, a wide and a high one for each kind; the
        // last two are left to Gui, which is told the quarter by its Uv.
        for (int i = 0; i < 4; i++)
        {
            LayoutRect place = LayoutRect.Make("place", layer.Object);
            place.AnchorMin = place.AnchorMax = place.Pivot = Vector2.Zero;
            (place.Position, place.SizeDelta) =
                (new Vector2(places[i].Left, places[i].Bottom) * 2, new Vector2(places[i].Width, places[i].Height) * 2);
            place.Object.Add(new Picture
            {
                Sprite = high, KeepAspect = true, Kind = i < 2 ? PictureKind.Simple : PictureKind.Filled
            });
        }
        gui.Tell = () =>
        {
            // Turns pixels from the bottom into Gui units from the top: 540 - Top is the distance
            // from the upper edge.
            foreach (Box place in places[4..])
                gui.Picture(new GuiRect(place.Left / gui.Scale, (540 - place.Top) / gui.Scale, place.Width / gui.Scale,
                    place.Height / gui.Scale), texture, new Vector4(0, 0, 0.25f, 1), keepAspect: true);
        };
        window.Step(0.016);
        byte[] pixels = window.ReadPixels(out int width, out _);
        foreach (Box place in places)
        {
            (int X, int Y)[] lit = [.. Enumerable.Range(0, 150 * 200).Select(at => (X: at % 150, Y: at / 150))
                .Where(at => at.Y < (place.Bottom == 0 ? 100 : 200)
                    && pixels[(((int)place.Bottom + at.Y) * width + (int)place.Left + at.X) * 4] > 127)];
            // In 120 by 60 the picture becomes 30 by 60 and starts at (120 - 30) / 2 = 45. In 60
            // by 180 it becomes 60 by 120 and starts at (180 - 120) / 2 = 30.
            Assert.Equal(place.Bottom == 0 ? (45, 74, 0, 59) : (0, 59, 30, 149),
                (lit.Min(at => at.X), lit.Max(at => at.X), lit.Min(at => at.Y), lit.Max(at => at.Y)));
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
        place.SizeDelta = new Vector2(200, 160);
        // Takes room in the atlas first, so the fill must work with a sprite that is a part of a
        // larger page.
        host.Atlas.Pack(new Texture(600, 50));
        // Each point has a colour of its own.
        var texture = new Texture(50, 50);
        // Red grows with the column and green with the row, so a shifted or stretched part shows
        // wrong colours. Blue is full everywhere and marks what is drawn.
        for (int i = 0; i < 50 * 50; i++)
            BinaryPrimitives.WriteUInt32LittleEndian(texture.Pixels.AsSpan(i * 4),
                new Color(0.2f + i % 50 / 70f, 0.2f + i / 50 / 70f, 1).Packed);
        Picture picture = place.Object.Add(new Picture());
        byte[] Show()
        {
            window.Step(0);
            byte[] pixels = window.ReadPixels(out int width, out _);
            // The lowest 80 rows and first 100 columns are just the place, 200 by 160 units.
            return [.. Enumerable.Range(0, 80).SelectMany(y => pixels[(y * width * 4)..((y * width + 100) * 4)])];
        }
        // Once without a sprite and once with one from the atlas.
        foreach (Sprite? sprite in (Sprite?[])[null, host.Atlas.Pack(texture)])
        {
            (picture.Kind, picture.Sprite) = (PictureKind.Simple, sprite);
            // Taken as Simple before the kind changes; each half below is compared with it.
            byte[] whole = Show();
            picture.Kind = PictureKind.Filled;
            // Each way from two of its beginnings.
            for (int way = 0; way < 10; way++)
            {
                // Ten ways are five methods with the origins 0 and 1: way 7, for example, is
                // method 3 from origin 1.
                var method = (FillMethod)(way / 2);
                (picture.FillMethod, picture.FillOrigin, picture.FillAmount) = (method, way % 2, 0.5f);
                byte[] now = Show();
                int there = 0;
                for (int i = 0; i < now.Length; i += 4)
                {
                    // No blue means that nothing was filled here.
                    if (now[i + 2] == 0)
                        continue;
                    there++;
                    Assert.True(Math.Abs(now[i] - whole[i]) + Math.Abs(now[i + 1] - whole[i + 1]) < 12, $"{method} at {i / 4}");
                }
                // Half of the 100 by 80 points is 4000; the 100 either way are for points on the
                // edge.
                Assert.True(there is > 3900 and < 4100, $"{method}: {there}");
            }
        }
    }

    [Fact]
    public void A_control_shows_what_one_does_with_it()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        new SceneObject("eye", host.Scene.Root).Add(new Camera());
        var gui = new Gui(host, new FontFace("Quicksand Medium", "Quicksand"));
        // Every state has a grey of its own, so one number read from the window names the state
        // shown.
        GuiState Plain(byte light)
        {
            var texture = new Texture(1, 1);
            texture.Pixels.AsSpan().Fill(light);
            return new GuiState(Sprite.Of(texture), Color.White);
        }
        var style = new GuiStyle
        {
            Normal = Plain(10), Hover = Plain(20), Pressed = Plain(30), On = Plain(40), OnHover = Plain(50), OnPressed = Plain(60)
        };
        bool on = false;
        gui.Tell = () =>
        {
            gui.Button(new GuiRect(0, 620, 100, 100), "", style);
            // Gui doesn't keep the state of the toggle: it returns the new one, and the caller
            // hands it back in the next frame.
            on = gui.Toggle(new GuiRect(200, 620, 100, 100), on, "", style);
        };
        var seen = new List<string>();
        void Look(Action<Input> what)
        {
            what(host.Input);
            window.Step(0.4);
            byte[] pixels = window.ReadPixels(out int width, out _);
            // Both points lie inside their controls, which cover pixels 0 to 75 and 150 to 225 in
            // the lowest 75 rows.
            seen.Add($"{pixels[(20 * width + 20) * 4]} {pixels[(20 * width + 170) * 4]}");
        }
        Vector2 button = new(40), toggle = new(190, 40), away = new(500);
        Look(input => input.Move(Touch.Mouse, away));
        Look(input => input.Move(Touch.Mouse, button));
        Look(input => input.Press(Touch.Mouse, button));
        // The press began on the button, so the toggle neither lights up here nor switches when
        // the mouse is released over it.
        Look(input => input.Move(Touch.Mouse, toggle));
        Look(input => input.Release(Touch.Mouse, toggle));
        Look(input => input.Press(Touch.Mouse, toggle));
        Look(input => input.Release(Touch.Mouse, toggle));
        Look(input => input.Press(Touch.Mouse, toggle));
        // A press that leaves the toggle and ends elsewhere doesn't switch it: it stays on, 40, to
        // the end.
        Look(input => input.Move(Touch.Mouse, away));
        Look(input => input.Release(Touch.Mouse, away));
        Assert.Equal(["10 10", "20 10", "30 10", "10 10", "10 20", "10 30", "10 50", "10 60", "10 40", "10 40"], seen);
    }
}
