using System.Numerics;
using SDL;

namespace OrrinKRAE.Engine.Tests;

public class WindowTests
{
    [Fact]
    public void AWindowShowsTheWorldAndTheScreenBeforeIt()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 960, 540);
        var eye = new SceneObject("eye", host.Scene.Root);
        eye.Placement.Position = new Vector3(0, 0, -5);
        eye.Add(new Camera { Background = new Color(0, 0, 1) });
        var ball = new SceneObject("ball", host.Scene.Root);
        ball.Add(new MeshRenderer { Mesh = Shapes.Sphere(), Material = new Material { Shading = Shading.Baked, Color = new Color(1, 0, 0) } });
        LayoutRect panel = LayoutRect.Make("panel", host.Screen.AddLayer("hud", 1000).Object);
        panel.AnchorMin = panel.AnchorMax = panel.Pivot = Vector2.Zero;
        panel.SizeDelta = new Vector2(400, 200);
        panel.Object.Add(new Picture { Color = new Color(0, 1, 0) });
        window.Step(0.016);
        window.Step(0.016);

        byte[] pixels = window.ReadPixels(out int width, out int height);
        (byte, byte, byte) At(int x, int y) => (pixels[(y * width + x) * 4], pixels[(y * width + x) * 4 + 1], pixels[(y * width + x) * 4 + 2]);
        Assert.Equal((960, 540), (width, height));
        Assert.Equal((255, 0, 0), At(480, 270));
        Assert.Equal((0, 0, 255), At(20, 500));
        // 400 by 200 units of 1920 by 1080 are 200 by 100 pixels here.
        Assert.Equal((0, 255, 0), At(195, 95));
        Assert.Equal((0, 0, 255), At(205, 95));
    }

    [Theory]
    [InlineData("dummy", true)]
    [InlineData("no such thing", false)]
    public void A_sound_device_may_be_missing_and_outlives_the_window(string driver, bool found)
    {
        SDL3.SDL_SetHint("SDL_AUDIO_DRIVER", driver);
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var mixer = new Mixer();
        using var window = new Window(host, "test", 640, 360);
        Assert.Equal(found, mixer.Open());
        window.Step(0.016);
    }
}
