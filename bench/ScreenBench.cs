/*
 * Compares a frame of a large screen, built from layout elements, with a frame that only draws
 * quads. Run lays out pictures and labels in groups and times the window. It then collects the
 * corners of the pictures and a box for each letter, destroys the elements, and draws the boxes by
 * a plain loop in DrawOver. The ratio of both times shows what the interface costs beyond the
 * drawing.
 */
namespace OrrinKRAE.Bench;

/// <summary>A large screen, against a loop that does nothing but hand the same quads to the same painter.</summary>
public static class ScreenBench
{
    private const int Pictures = 1000, Labels = 500;

    public static void Run(string content)
    {
        using var host = new Host(new ContentFiles(content, "none"), new Settings(null));
        using var window = new Window(host, "screen", 1280, 720);
        SceneObject layer = host.Screen.AddLayer("layer", 1).Object;
        var font = new FontFace("Quicksand Medium", "Quicksand");
        Sprite sprite = host.Atlas.Pack(Texture.FromFile(File.ReadAllBytes(Path.Combine(content, "ui", "sprites", "slot.png"))),
            default, 100);
        var quads = new List<Quad>();
        SceneObject parent = layer;
        for (int i = 0; i < Pictures + Labels; i++)
        {
            LayoutRect rect = LayoutRect.Make("element", i % 50 == 0 ? layer : parent);
            // Each fiftieth element is a stretched group that shows nothing itself and holds the
            // next 49. This gives 30 groups, each a row of its own, as i / 50 also sets the
            // height.
            if (i % 50 == 0)
            {
                parent = rect.Stretch().Object;
                continue;
            }
            (rect.AnchorMin, rect.AnchorMax, rect.Position, rect.SizeDelta) = (default, default,
                new Vector2(30 + i % 50 * 37, 20 + i / 50 * 34), new Vector2(30));
            if (i % 3 == 2)
                rect.Object.Add(new Label { Style = new TextStyle { Font = font, Size = 12, Wrap = false } }).Text = "Abcdef";
            else
                rect.Object.Add(new Picture { Sprite = sprite });
        }
        var own = Stopwatches.Frame(() => window.Step(0.016));
        // Read before the elements go, or it would count the calls of the bare loop.
        int calls = host.Gpu!.DrawCalls;
        // Needs the frames above, which have laid out the elements and the letters. Groups have
        // neither picture nor label and add nothing.
        foreach (LayoutRect rect in layer.Collect<LayoutRect>())
        {
            if (rect.Object.Get<Picture>() is not null)
                quads.Add(rect.Corners);
            else if (rect.Object.Get<Label>() is { } label)
                quads.AddRange(label.Layout.Letters.Select(letter =>
                    Around(rect.World.Translation + new Vector2(letter.X, 10), letter.Width, 8)));
        }
        // From here on the window must draw nothing but the loop, or the bare time would contain
        // the elements too.
        layer.Destroy();
        host.DrawOver = (painter, _) =>
        {
            for (int i = 0; i < quads.Count; i++)
                painter.Draw(sprite.Texture, quads[i], sprite.Uv, uint.MaxValue);
        };
        Stopwatches.Tell("1,500 elements with 3,000 letters", own, Stopwatches.Frame(() => window.Step(0.016)),
            $", {calls} draw calls");
    }

    /// <summary>
    /// The corners go round the box: for 4 by 8 at the origin they are (0,0), (0,8), (4,8), (4,0).
    /// </summary>
    private static Quad Around(Vector2 at, float width, float height) =>
        new(at, at + new Vector2(0, height), at + new Vector2(width, height), at + new Vector2(width, 0));
}
