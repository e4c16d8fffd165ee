/*
 * Renders described screens into one PNG page, with their example contents in place. Draw chooses
 * the screens and calls Picture for each one, plain, with a state from StatesOf, or with
 * everything on. Picture builds the screen on a temporary stand sized by RoomOf, lets FillExamples
 * put in the examples, steps the window and takes a Shot. Paged finally lays the pictures out with
 * their names. Elements and built nodes are matched by index throughout, so Root.All() and
 * view.Nodes must have the same order.
 */
using OrrinKRAE.Content;
using SkiaSharp;

namespace OrrinKRAE.Bench;

/// <summary>
/// Pictures of described screens, filled with the examples that they name: one screen with each of its states, or many on a page,
/// each as it was written and with everything in it switched on.
/// </summary>
public sealed class ScreenSheet
{
    /// <summary>
    /// Height of the strip above each picture that takes its name.
    /// </summary>
    private const int Line = 24;

    /// <summary>Room for a piece that nobody shows as an example.</summary>
    private static readonly Vector2 Page = new(1000, 760);

    private readonly Dictionary<string, ScreenFile> _screens = Screens.All.ToDictionary(screen => screen.Name);
    private readonly Window _window;
    private readonly GameUi _ui;
    private readonly Vector2 _canvas;

    private ScreenSheet(Host host, Window window)
    {
        (_window, _ui) = (window, new GameUi(host));
        new SceneObject("eye", host.Scene.Root).Add(new Camera { Background = new Color(0.36f, 0.52f, 0.4f) });
        while (!_ui.Assets.HasUi)
            Run(1);
        _canvas = host.Screen.Size;
    }

    /// <summary>What an element looks like when the program has changed something.</summary>
    private sealed record State(string Name, Action<SceneObject[]> Set);

    /// <param name="what">A subject, a screen, or a part of some names; empty for all.</param>
    public static void Draw(string content, string file, string what, int width, int height)
    {
        // Goes from the narrowest meaning to the widest: a subject, an exact name, then a part of
        // names. An exact name must win over a part, since only a single screen gets its states
        // drawn one by one.
        ScreenFile[] chosen = [.. Screens.Of(what)];
        if (chosen.Length == 0)
            chosen = [.. Screens.All.Where(screen => screen.Name == what)];
        if (chosen.Length == 0)
            chosen = [.. Screens.All.Where(screen => screen.Name.Contains(what, StringComparison.Ordinal))];
        if (chosen.Length == 0)
            throw new ArgumentException($"There is neither a subject nor a screen '{what}'.");
        using var host = new Host(new ContentFiles(content, "none"), new Settings(null));
        using var window = new Window(host, "screens", width, height);
        var sheet = new ScreenSheet(host, window);
        List<(string Name, SKImage Picture)> pictures = [];
        foreach (ScreenFile screen in chosen)
        {
            // An empty change draws the screen as it is described, while null stands for
            // everything on. A screen with two states gives four pictures when alone, but two
            // among others; without states it gives just one there.
            pictures.Add((screen.Name, sheet.Picture(screen, _ => { })));
            State[] states = [.. StatesOf(screen)];
            if (chosen.Length == 1)
                pictures.AddRange(states.Select(state => ($"{screen.Name}: {state.Name}", sheet.Picture(screen, state.Set))));
            if (states.Length > 0 || chosen.Length == 1)
                pictures.Add(($"{screen.Name}: all on", sheet.Picture(screen, null)));
        }
        using SKBitmap page = chosen.Length == 1 ? Paged(pictures, width, height, 1) : Paged(pictures, width / 2, height / 2, 5);
        using FileStream target = File.Create(file);
        page.Encode(target, SKEncodedImageFormat.Png, 100);
    }

    /// <summary>What is hidden at first, and what is switched.</summary>
    private static IEnumerable<State> StatesOf(ScreenFile screen)
    {
        Element[] elements = [.. screen.Root.All()];
        HashSet<Element> choice = [];
        for (int i = 0; i < elements.Length; i++)
        {
            // A copy for the lambdas, which run later, when i has moved on.
            int at = i;
            if (elements[i].Parts.FirstOrDefault(part => part.Kind == "sw").Members?["objs"] is Element[] choices)
            {
                // Choices are remembered so that a hidden one that comes after its switch isn't
                // listed a second time. The first choice is what shows anyway, so three choices
                // give two states, 1 and 2.
                choice.UnionWith(choices);
                for (int k = 1; k < choices.Length; k++)
                {
                    int chosen = k;
                    yield return new State(choices[k].Name, nodes => nodes[at].Get<UiSwitchGroup>()?.Set(chosen));
                }
            }
            if (elements[i].Hidden && !choice.Contains(elements[i]))
                yield return new State(elements[i].Name, nodes => nodes[at].Active = true);
            if (elements[i].Parts.Any(part => part.Kind == "gswg" && part.Members["sw"] is Element[] { Length: > 0 }))
                yield return new State(elements[i].Name + " 1", nodes => nodes[at].Get<UiGraphicSwitchGroup>()?.Set(1));
        }
    }

    /// <summary>Without a change it is shown with everything on, and so are its examples.</summary>
    private SKImage Picture(ScreenFile screen, Action<SceneObject[]>? change)
    {
        LayoutRect stand = LayoutRect.Make("stand", _ui.LayerRoot(UiLayer.Popup));
        Vector2 room = RoomOf(screen.Name);
        if (_ui.Assets.Build(screen.Name, stand.Object) is { } view)
        {
            // A root whose anchors differ stretches with its parent and so takes the room; another
            // keeps its own size.
            bool fills = view.RootRect.AnchorMin != view.RootRect.AnchorMax;
            stand.SizeDelta = fills ? room : view.RootRect.Size;
            // Lays the root exactly over the stand. With the anchor at 0.5, the pivot at 0 and a
            // width of 100 it moves by -50, from the middle to the edge.
            if (!fills)
                view.RootRect.Position = stand.SizeDelta * (view.RootRect.Pivot - view.RootRect.AnchorMin);
            Vector2 fit = _canvas * 0.94f / stand.SizeDelta;
            // Enlarges or shrinks to 94% of the canvas, at most threefold. On 1920 by 1080 a stand
            // of 1000 by 760 gets 1.34, limited by its height. What has the whole canvas as its
            // room stays at 1.
            stand.Scale = new Vector2(room == _canvas ? 1 : MathF.Min(3, MathF.Min(fit.X, fit.Y)));
            Run(2);
            FillExamples(screen, view, change is null);
            change?.Invoke(view.Nodes);
        }
        // Pictures come one after the other.
        Run(30);
        SKImage picture = Shot();
        stand.Object.Destroy();
        return picture;
    }

    /// <summary>As large as the element into which another screen puts it.</summary>
    private Vector2 RoomOf(string name)
    {
        // Takes the first screen that names this one as an example, builds it in its own room,
        // found by recursion, and measures the element there. The recursion ends at a screen that
        // no other shows, so examples must not lead round in a circle.
        foreach (ScreenFile holder in _screens.Values.Where(holder => holder.Name != name))
        {
            Element[] elements = [.. holder.Root.All()];
            int at = Array.FindIndex(elements, element => element.Example?.Screen == name);
            if (at < 0)
                continue;
            LayoutRect stand = LayoutRect.Make("room", _ui.LayerRoot(UiLayer.Popup));
            stand.SizeDelta = RoomOf(holder.Name);
            Vector2 size = _ui.Assets.Build(holder.Name, stand.Object)?.Nodes[at].Rect!.Size ?? Page;
            stand.Object.Destroy();
            return size is { X: > 0, Y: > 0 } ? size : Page;
        }
        return name.EndsWith("panel", StringComparison.Ordinal) ? _canvas : Page;
    }

    private void FillExamples(ScreenFile screen, UiView view, bool allOn)
    {
        // The states are set one after the other, so a switch ends at its last choice. This comes
        // before the examples, which are then built into elements already switched on.
        foreach (State state in allOn ? StatesOf(screen) : [])
            state.Set(view.Nodes);
        Element[] elements = [.. screen.Root.All()];
        for (int i = 0; i < elements.Length; i++)
        {
            // An element without an example is null and fails the pattern.
            if (elements[i].Example is not var (name, count))
                continue;
            if (view.Nodes[i].Get<UiLoopList>() is { } list)
            {
                // A loop list makes its own cells and has each filled through the callback;
                // elsewhere the examples are built straight into the node.
                list.Show(name, count, (cell, _) => FillExamples(_screens[name], cell, allOn));
                continue;
            }
            for (int k = 0; k < count; k++)
            {
                if (_ui.Assets.Build(name, view.Nodes[i]) is { } part)
                    FillExamples(_screens[name], part, allOn);
            }
        }
    }

    private void Run(int frames)
    {
        for (int frame = 0; frame < frames; frame++)
        {
            _window.Step(0.016);
            // Gives loading in the background some real time, which the steps alone don't.
            Thread.Sleep(1);
        }
    }

    private SKImage Shot() => Shot(_window);

    internal static SKImage Shot(Window window)
    {
        byte[] pixels = window.ReadPixels(out int width, out int height);
        using var bitmap = new SKBitmap(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque);
        Span<byte> into = bitmap.GetPixelSpan();
        // The pixels come with the bottom row first, so the rows are turned over: of 720, row 0 is
        // read from row 719.
        for (int y = 0; y < height; y++)
            pixels.AsSpan((height - 1 - y) * width * 4, width * 4).CopyTo(into[(y * width * 4)..]);
        return SKImage.FromBitmap(bitmap);
    }

    /// <summary>The first as large as it is; of one screen alone its states follow in half the size.</summary>
    private static SKBitmap Paged(List<(string Name, SKImage Picture)> pictures, int width, int height, int columns)
    {
        bool alone = columns == 1;
        // Worked out before the sizes are halved, since the first picture keeps its full height.
        // At 1920 by 1080 it takes 1104 with its name, and the states follow in two columns of 960
        // by 540.
        int first = alone ? height + Line : 0;
        if (alone)
            (width, height, columns) = (width / 2, height / 2, 2);
        int rest = pictures.Count - (alone ? 1 : 0);
        // Rounds the rows up: three states in two columns need two rows.
        var page = new SKBitmap(columns * width, first + (rest + columns - 1) / columns * (height + Line));
        using var canvas = new SKCanvas(page);
        using SKFont font = Content.Painter.Letters(16);
        using var ink = new SKPaint { Color = SKColors.Black, IsAntialias = true };
        canvas.Clear(SKColors.White);
        for (int i = 0; i < pictures.Count; i++)
        {
            // For a screen alone the first picture gets -1, which marks the large one at the top.
            int at = alone ? i - 1 : i, x = at < 0 ? 0 : at % columns * width,
                y = at < 0 ? 0 : first + at / columns * (height + Line);
            SKRect into = SKRect.Create(x, y + Line, at < 0 ? width * 2 : width - 2, at < 0 ? height * 2 : height - 2);
            canvas.DrawImage(pictures[i].Picture, into, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
            canvas.DrawText(pictures[i].Name, x + 4, y + Line - 7, SKTextAlign.Left, font, ink);
            // The pictures end here; the caller's list must not be used after this.
            pictures[i].Picture.Dispose();
        }
        return page;
    }
}
