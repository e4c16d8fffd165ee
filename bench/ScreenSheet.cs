using SkiaSharp;

namespace OrrinKRAE.Bench;

/// <summary>Every described screen on one page, each with the values that it was written with.</summary>
public static class ScreenSheet
{
    private const int Columns = 6, Width = 480, Height = 270, Line = 20;

    private static readonly Vector2 Page = new(1000, 760);

    public static void Draw(string content, string file)
    {
        using var host = new Host(new ContentFiles(content, "none"), new Settings(null));
        using var window = new Window(host, "screens", Width * 2, Height * 2);
        new SceneObject("eye", host.Scene.Root).Add(new Camera { Background = new Color(0.36f, 0.52f, 0.4f) });
        var ui = new GameUi(host);
        string[] names = [.. Directory.EnumerateFiles(Path.Combine(content, "ui", "prefabs")).Select(Path.GetFileNameWithoutExtension).OfType<string>().Order(StringComparer.Ordinal)];
        for (int frame = 0; frame < 100 || !ui.Assets.HasUi; frame++)
            window.Step(0.016);
        // A part of the main screen is shown as large as the slot of its name.
        UiView main = ui.Assets.Build("ui_sys_mainwidget", ui.LayerRoot(UiLayer.Popup))!;
        Dictionary<string, Vector2> slots = names.Select(name => (name, slot: main.Nodes.Where(node => name.Contains(node.Name.Replace("_RTransform", "widget", StringComparison.Ordinal), StringComparison.OrdinalIgnoreCase)).MaxBy(node => node.Name.Length)))
            .Where(pair => pair.slot is not null).ToDictionary(pair => pair.name, pair => pair.slot!.Rect!.Size);
        main.Root.Destroy();
        using var page = new SKBitmap(Columns * Width, (names.Length + Columns - 1) / Columns * (Height + Line));
        using var canvas = new SKCanvas(page);
        using var font = new SKFont(SKTypeface.FromFile(FontFiles.Find("Quicksand-Medium.ttf", "DejaVuSans.ttf")), 14);
        using var ink = new SKPaint { Color = SKColors.Black, IsAntialias = true };
        canvas.Clear(SKColors.White);
        for (int i = 0; i < names.Length; i++)
        {
            LayoutRect stand = LayoutRect.Make("stand", ui.LayerRoot(UiLayer.Popup));
            Vector2 room = names[i].EndsWith("panel", StringComparison.Ordinal) || names[i] is "ui_sys_loginwidget" or "ui_sys_chatwidget" ? Screen.Reference : slots.GetValueOrDefault(names[i], Page);
            if (ui.Assets.Build(names[i], stand.Object) is { } view)
                Place(stand, view.RootRect, room);
            // Its pictures come one after the other.
            for (int frame = 0; frame < 40; frame++)
            {
                window.Step(0.016);
                Thread.Sleep(1);
            }
            using SKImage picture = Picture(window);
            int x = i % Columns * Width, y = i / Columns * (Height + Line);
            canvas.DrawImage(picture, SKRect.Create(x, y + Line, Width - 2, Height - 2), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            canvas.DrawText(names[i], x + 4, y + Line - 5, SKTextAlign.Left, font, ink);
            stand.Object.Destroy();
        }
        using FileStream target = File.Create(file);
        page.Encode(target, SKEncodedImageFormat.Png, 100);
    }

    /// <summary>In the middle, as large as it has room, and enlarged when it is small.</summary>
    private static void Place(LayoutRect stand, LayoutRect root, Vector2 room)
    {
        bool fills = root.AnchorMin != root.AnchorMax;
        stand.SizeDelta = fills ? room : root.Size;
        if (!fills)
            root.Position = stand.SizeDelta * (root.Pivot - root.AnchorMin);
        Vector2 fit = Screen.Reference * 0.94f / stand.SizeDelta;
        stand.Scale = new Vector2(room == Screen.Reference ? 1 : MathF.Min(3, MathF.Min(fit.X, fit.Y)));
    }

    private static SKImage Picture(Window window)
    {
        byte[] pixels = window.ReadPixels(out int width, out int height);
        using var bitmap = new SKBitmap(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque);
        Span<byte> into = bitmap.GetPixelSpan();
        for (int y = 0; y < height; y++)
            pixels.AsSpan((height - 1 - y) * width * 4, width * 4).CopyTo(into[(y * width * 4)..]);
        return SKImage.FromBitmap(bitmap);
    }
}
