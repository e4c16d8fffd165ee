using System.Numerics;

namespace OrrinKRAE.Engine.Tests;

public class WindowTests
{
    [Fact]
    public void Demo()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 1280, 720);
        var font = new FontFace([FontFiles.Find("Quicksand-Medium.ttf"), FontFiles.Find("NotoSansCJK-Regular.ttc")],
            [FontFiles.Find("Quicksand-Bold.ttf"), FontFiles.Find("NotoSansCJK-Bold.ttc")]);
        host.WorldFont = font;
        var eye = new SceneObject("eye", host.Scene.Root);
        eye.Placement.Position = new Vector3(0, 6, -12);
        eye.Placement.Rotation = Quaternion.CreateFromYawPitchRoll(0, 0.4f, 0);
        eye.Add(new Camera { Background = new Color(0.62f, 0.74f, 0.86f) });
        for (int i = 0; i < 5; i++)
        {
            var ball = new SceneObject("ball", host.Scene.Root);
            ball.Placement.Position = new Vector3(i * 2 - 4, 1, i);
            ball.Add(new MeshRenderer { Mesh = Shapes.Sphere(), Material = new Material { Color = new Color(0.9f, 0.2f + i * 0.15f, 0.3f) } });
            var name = new SceneObject("name", ball);
            name.Placement.LocalPosition = new Vector3(0, 1.2f, 0);
            name.Add(new WorldText { Size = 3.3f, StandsOnPoint = true, Text = $"Hedgehog {i} Lv.{i}" });
        }
        LayoutRect layer = host.Screen.AddLayer("hud", 1000);
        LayoutRect panel = LayoutRect.Make("panel", layer.Object);
        panel.SizeDelta = new Vector2(900, 420);
        panel.Position = new Vector2(-300, -250);
        panel.Object.Add(new Picture { Color = Color.Hex(0x1B2340, 0.94f) });
        LayoutRect text = LayoutRect.Make("text", panel.Object).Stretch();
        text.OffsetMin = new Vector2(40, 40);
        text.OffsetMax = new Vector2(-40, -40);
        text.Object.Add(new Label { Style = new TextStyle { Font = font, Size = 32 },
            Text = "The quick <b>brown fox</b> jumps over the <color=#FFD777>lazy dog</color>. 你好，世界 — wrapping must break this long line nicely, 12,345 of 67,890.\n<size=22>Small text at 22 units: Welcome to the harbour, traveller!</size>" });
        for (int i = 0; i < 3; i++)
            window.Step(0.016);
        byte[] pixels = window.ReadPixels(out int width, out int height);
        File.WriteAllBytes("/tmp/demo.raw", pixels);
        Assert.Equal(1280, width);
        Assert.Equal(720, height);
    }
}
