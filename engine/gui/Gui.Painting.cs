using System.Numerics;

namespace OrrinKRAE.Engine;

public sealed partial class Gui
{
    private const int KeepTexts = 400;
    private const float Smallest = 0.7f;

    private readonly Dictionary<(string Text, GuiStyle Style, Vector2 Box, bool Literal), TextLayout> _texts = [];
    private Painter? _painter;
    private TextPainter? _textPainter;

    /// <summary>Hears each text whose middle can be seen, and the place in pixels that it stands on.</summary>
    public Action<string, Box>? Said { get; set; }

    /// <summary>Hears each picture and ground, and its place in pixels. A plain colour has no picture.</summary>
    public Action<Texture?, Box>? Drawn { get; set; }

    /// <summary>A plain coloured rectangle.</summary>
    public void Fill(GuiRect rect, Color color)
    {
        Drawn?.Invoke(null, ToPixels(rect));
        if (_painter is not null)
            _painter.Draw(null, ToPixels(rect), default, Shade(color));
    }

    /// <summary>A picture stretched over a rectangle, or fitted into it.</summary>
    public void Picture(GuiRect rect, Texture picture, bool keepAspect = false) =>
        Picture(rect, picture, new Vector4(0, 0, 1, 1), keepAspect);

    /// <param name="part">Left, bottom, width and height of a piece, as fractions; y up.</param>
    public void Picture(GuiRect rect, Texture picture, Vector4 part, bool keepAspect = false)
    {
        if (_painter is null)
            return;
        if (keepAspect)
        {
            float scale = MathF.Min(rect.Width / (picture.Width * part.Z), rect.Height / (picture.Height * part.W));
            Vector2 size = new Vector2(picture.Width * part.Z, picture.Height * part.W) * scale, center = rect.Center;
            rect = new GuiRect(center.X - size.X / 2, center.Y - size.Y / 2, size.X, size.Y);
        }
        Drawn?.Invoke(picture, ToPixels(rect));
        _painter.Draw(picture, ToPixels(rect), picture.Uv(part), Shade(Color.White));
    }

    /// <summary>How wide a text is on one line, with the style's padding.</summary>
    public float WidthOf(string text, GuiStyle style) =>
        LayOut(text, style, new Vector2(100000, 0), false).Size.X + style.Padding.X * 2;

    /// <summary>How high a text stands in a given width, with the style's padding.</summary>
    public float HeightOf(string text, GuiStyle style, float width) =>
        LayOut(text, style, new Vector2(width - style.Padding.X * 2, float.MaxValue), false).Size.Y + style.Padding.Y * 2;

    private uint Shade(Color color) => (color * Tint).Fade(Enabled ? 1 : 0.5f).Premultiplied;

    private Box ToPixels(GuiRect rect)
    {
        float scale = Scale, height = _host.Input.ScreenSize.Y;
        float x = rect.X + _origin.X, y = rect.Y + _origin.Y;
        return new Box(x * scale, height - (y + rect.Height) * scale, (x + rect.Width) * scale, height - y * scale);
    }

    private void ApplyClip()
    {
        if (_painter is null)
            return;
        float scale = Scale, height = _host.Input.ScreenSize.Y;
        _painter.Clip = new Box(Clip.X * scale, height - Clip.Bottom * scale, Clip.Right * scale, height - Clip.Y * scale);
    }

    private void Show(GuiRect rect, string text, GuiStyle style, GuiState state, bool literal = false, float shift = 0)
    {
        if (_painter is null)
            return;
        if (state.Background is { } background)
            ShowBackground(rect, background, style.Border);
        if (text.Length == 0 || state.Text.A == 0)
            return;
        if (Said is not null && Clip.Contains(Place(rect).Center))
            Said(text, ToPixels(rect));
        GuiRect place = rect;
        if (style.Clips)
            place = BeginInside(rect, style);
        TextLayout layout = LayOut(text, style, rect, literal);
        Box pixels = ToPixels(place);
        float scale = Scale;
        var corner = new Vector2(pixels.Left + (style.Padding.X - shift) * scale, pixels.Top - style.Padding.Y * scale);
        Color color = (state.Text * Tint).Fade(Enabled ? 1 : 0.5f);
        _textPainter!.Draw(layout, _font, corner, new Vector2(scale, 0), new Vector2(0, scale), color);
        if (style.Clips)
            EndClip();
    }

    /// <summary>Clips to the room that the padding leaves on both sides. Gives the rectangle as it stands in there.</summary>
    private GuiRect BeginInside(GuiRect rect, GuiStyle style)
    {
        BeginClip(rect with { X = rect.X + style.Padding.X, Width = rect.Width - style.Padding.X * 2 });
        return rect with { X = -style.Padding.X, Y = 0 };
    }

    private void ShowBackground(GuiRect rect, Sprite sprite, Vector2 border)
    {
        Box box = ToPixels(rect);
        Drawn?.Invoke(sprite.Texture, box);
        uint color = Shade(Color.White);
        if (border == Vector2.Zero)
        {
            _painter!.Draw(sprite.Texture, box, sprite.Uv, color);
            return;
        }
        // The border is as wide in pixels of the picture as in units of the canvas.
        float scale = Scale;
        Vector2 edge = Vector2.Min(border * scale, new Vector2(box.Width, box.Height) / 2), part = border / sprite.Size;
        Vector4 uv = sprite.Uv;
        float du = (uv.Z - uv.X) * part.X, dv = (uv.W - uv.Y) * part.Y;
        ReadOnlySpan<float> xs = [box.Left, box.Left + edge.X, box.Right - edge.X, box.Right],
            us = [uv.X, uv.X + du, uv.Z - du, uv.Z];
        ReadOnlySpan<float> ys = [box.Top, box.Top - edge.Y, box.Bottom + edge.Y, box.Bottom],
            vs = [uv.Y, uv.Y + dv, uv.W - dv, uv.W];
        for (int i = 0; i < 9; i++)
        {
            int x = i % 3, y = i / 3;
            _painter!.Draw(sprite.Texture, new Box(xs[x], ys[y + 1], xs[x + 1], ys[y]),
                new Vector4(us[x], vs[y], us[x + 1], vs[y + 1]), color);
        }
    }

    private TextLayout LayOut(string text, GuiStyle style, GuiRect rect, bool literal) =>
        LayOut(text, style, new Vector2(rect.Width, rect.Height) - style.Padding * 2, literal);

    private TextLayout LayOut(string text, GuiStyle style, Vector2 box, bool literal)
    {
        if (_texts.TryGetValue((text, style, box, literal), out TextLayout? layout))
            return layout;
        layout = new TextLayout();
        var set = new TextStyle
        {
            Font = _font,
            Size = style.Size,
            Style = style.Bold ? GlyphStyle.Bold : GlyphStyle.Plain,
            Rich = style.Rich && !literal,
            Wrap = style.Wrap,
            Overflow = literal ? TextOverflow.Run : style.Overflow,
            AlignX = style.AlignX,
            AlignY = style.AlignY,
        };
        if (set is { Wrap: false, Overflow: TextOverflow.Ellipsis })
        {
            // One line gets a little smaller before it is cut.
            layout.Set(text, set with { Overflow = TextOverflow.Run }, box);
            if (layout.Size.X > box.X)
                set = set with { Size = set.Size * MathF.Max(Smallest, 0.99f * box.X / layout.Size.X) };
        }
        layout.Set(text, set, box);
        return _texts[(text, style, box, literal)] = layout;
    }

    private void ForgetOldTexts()
    {
        if (_texts.Count > KeepTexts)
            _texts.Clear();
    }
}
