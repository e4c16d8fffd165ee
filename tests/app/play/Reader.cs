using System.Numerics;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Somebody with good eyes, who complains about what nobody could read or reach.</summary>
public static class Reader
{
    /// <summary>Letters may touch, what is that faint is no ground, and what is that large hides all it opens over.</summary>
    private const float Touch = 3, Faint = 0.2f, Large = 200;

    /// <summary>How much brighter or darker words must be than their ground: black on white has 21.</summary>
    private const float Contrast = 2;

    public static void Look(Desk desk) => AllIsWell(Complaints(desk));

    /// <summary>Whoever complains is heard to the end.</summary>
    public static void AllIsWell(IEnumerable<string> complaints)
    {
        string all = string.Join("\n", complaints.Distinct());
        Assert.True(all.Length == 0, all);
    }

    /// <summary>
    /// Words that lie on others, under a picture or beyond the window, or have the colour of their ground; buttons that lie on
    /// one another or can't be reached. What has just come still finds its place.
    /// </summary>
    /// <param name="message">Where something is said in passing: what stands in front must not lie under it.</param>
    public static string[] Complaints(Desk desk, Box message = default)
    {
        string[] complaints = [];
        desk.Wait(200, () =>
        {
            IGrouping<SceneObject, Graphic>[] panels = [.. desk.Seen<Graphic>()
                .Where(graphic => !graphic.Hidden && AlphaOf(graphic) > Faint).GroupBy(graphic => PanelOf(graphic.Object))];
            complaints = [.. panels.SelectMany(panel => Complaints(panel,
                Box.Of(Vector2.Zero, desk.Host.Input.ScreenSize), panel == panels[^1] ? message : default))];
            return complaints.Length == 0;
        });
        return complaints;
    }

    private static IEnumerable<string> Complaints(IEnumerable<Graphic> panel, Box window, Box message)
    {
        var words = new List<(string Name, Box Place)>();
        var buttons = new List<(string Name, Box Place)>();
        var pictures = new List<Graphic>();
        foreach (Graphic graphic in panel)
        {
            string name = $"{graphic.Object.Parent!.Name}/{graphic.Object.Name}";
            bool isButton = graphic.Object.Get<Button>() is not null;
            Box place = graphic is Label label ? PlaceOf(label) : Seen(graphic.Object, Around(graphic.Object.Rect!.Corners));
            if (place is not { Width: > Touch, Height: > Touch })
                continue;
            if (isButton && !window.Contains(place.Center))
                yield return $"{name} lies beyond the window";
            if (graphic is Label text)
            {
                name = $"'{Wording.Bare(text.Text)}'";
                if (place.Cut(window) != place)
                    yield return $"{name} leaves the window";
                foreach (var (other, _) in words.Where(word => Cuts(place, word.Place)))
                    yield return $"{name} lies on {other}";
                if (IsLost(text, place, pictures))
                    yield return $"{name} has the colour of its ground";
                words.Add((name, place));
            }
            else if (graphic is Picture { Sprite: not null } or RawPicture { Texture: not null })
            {
                if (place is { Width: > Large, Height: > Large })
                {
                    words.RemoveAll(word => word.Place.Meets(place));
                    buttons.RemoveAll(button => button.Place.Meets(place));
                }
                // It is clear along its own edge, and where it covers all of a word it stands in its place.
                Vector2 edge = new Vector2(place.Width, place.Height) / 12;
                var middle = new Box(place.Left + edge.X, place.Bottom + edge.Y, place.Right - edge.X, place.Top - edge.Y);
                foreach (var (other, _) in words
                    .Where(word => Cuts(middle, word.Place) && place.Cut(word.Place) != word.Place))
                    yield return $"{name} lies on {other}";
                pictures.Add(graphic);
                if (!isButton)
                    continue;
                foreach (var (other, _) in buttons.Where(button => Cuts(place, button.Place)
                    && place.Cut(button.Place) is var both && both != place && both != button.Place))
                    yield return $"{name} lies on a part of {other}";
                buttons.Add((name, place));
            }
        }
        foreach (var (name, _) in words.Concat(buttons).Where(one => Cuts(message, one.Place)))
            yield return $"{name} lies under a message";
    }

    private static bool Cuts(in Box one, in Box other) => one.Cut(other) is { Width: > Touch, Height: > Touch };

    private static bool IsLost(Label label, in Box place, List<Graphic> pictures)
    {
        const int Looks = 9;
        Vector4 ground = default;
        for (int i = 0; i < Looks; i++)
        {
            var at = new Vector2(place.Left + place.Width * (i + 0.5f) / Looks, place.Center.Y);
            Vector4 seen = default;
            foreach (Graphic picture in pictures.Where(picture => picture.Object.Rect!.Contains(at)))
                seen = ColorAt(picture, at) is var color ? color + seen * (1 - color.W) : default;
            ground += seen / Looks;
        }
        Letter first = label.Layout.Letters.First(letter => letter.Code > ' ');
        // What has no ground of its own stands before the world, and rims stand out from any.
        if (ground.W < 0.5f || first.Style.HasFlag(GlyphStyle.Outlined))
            return false;
        float own = Light((first.Color ?? label.Color).Vector),
            other = Light(ground / ground.W);
        return MathF.Max(own, other) < MathF.Min(own, other) * Contrast;
    }

    private static float Light(Vector4 color) => 0.05f + Vector3.Dot(new(0.2126f, 0.7152f, 0.0722f),
        new(MathF.Pow(color.X, 2.2f), MathF.Pow(color.Y, 2.2f), MathF.Pow(color.Z, 2.2f)));

    /// <summary>With its alpha multiplied in.</summary>
    private static Vector4 ColorAt(Graphic graphic, Vector2 at)
    {
        Texture texture = (graphic as Picture)?.Sprite!.Texture ?? ((RawPicture)graphic).Texture!;
        Matrix3x2.Invert(graphic.Object.Rect!.World, out Matrix3x2 inverse);
        Vector2 inside = Vector2.Transform(at, inverse);
        Span<Piece> pieces = stackalloc Piece[Piece.Most];
        foreach (var (part, uv) in pieces[..graphic.Cut(graphic.Object.Rect.Size, pieces)])
        {
            if (!part.Contains(inside) || texture.IsTarget)
                continue;
            float x = uv.X + (uv.Z - uv.X) * (inside.X - part.Left) / part.Width,
                y = uv.W + (uv.Y - uv.W) * (inside.Y - part.Bottom) / part.Height;
            int pixel = (Math.Clamp((int)(y * texture.Height), 0, texture.Height - 1) * texture.Width
                + Math.Clamp((int)(x * texture.Width), 0, texture.Width - 1)) * 4;
            ReadOnlySpan<byte> bytes = texture.Pixels.AsSpan(pixel, 4);
            return new Vector4(bytes[0], bytes[1], bytes[2], bytes[3]) / byte.MaxValue * (graphic.Color with { A = 1 }).Vector
                * AlphaOf(graphic);
        }
        return default;
    }

    /// <summary>What lies right in a layer.</summary>
    private static SceneObject PanelOf(SceneObject element) =>
        element.Parent is null || element.Parent.Rect?.Root is not null ? element : PanelOf(element.Parent);

    private static float AlphaOf(Graphic graphic)
    {
        float alpha = graphic.Color.A;
        for (SceneObject? at = graphic.Object; at is not null; at = at.Parent)
            alpha *= at.Rect?.Group is { Enabled: true } group ? group.Alpha : 1;
        return alpha;
    }

    /// <summary>Where its letters are.</summary>
    private static Box PlaceOf(Label label)
    {
        Letter[] letters = [.. label.Layout.Letters.Where(letter => letter.Code > ' ')];
        if (letters.Length == 0)
            return default;
        LayoutRect rect = label.Object.Rect!;
        float left = label.Margins.X, top = rect.Height - label.Margins.Y;
        return Seen(label.Object, Around(rect.CornersOf(new Box(left + letters.Min(letter => letter.X),
            top - letters.Max(letter => letter.Y), left + letters.Max(letter => letter.X + letter.Width),
            top - letters.Min(letter => letter.Y - letter.Size * 0.7f)))));
    }

    /// <summary>What is left of it where lists cut it off.</summary>
    private static Box Seen(SceneObject element, Box place)
    {
        for (SceneObject? at = element.Parent; at?.Rect is { } rect; at = at.Parent)
            place = rect.Clip is { Enabled: true } ? place.Cut(Around(rect.Corners)) : place;
        return place;
    }

    private static Box Around(in Quad corners) => new(MathF.Min(corners.A.X, corners.C.X), MathF.Min(corners.A.Y, corners.C.Y),
        MathF.Max(corners.A.X, corners.C.X), MathF.Max(corners.A.Y, corners.C.Y));
}
