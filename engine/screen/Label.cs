using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>Text on a screen.</summary>
public sealed class Label : Graphic
{
    /// <summary>No letter on a screen is larger, whatever its text may grow to.</summary>
    private const float Largest = 1000;

    private readonly TextLayout _layout = new();
    private (string Text, TextStyle Style, Vector2 Box)? _laidOut;
    private string _text = "";
    private TextStyle _style = null!;

    public required TextStyle Style
    {
        get => _style;
        set
        {
            if (_style == value)
                return;
            _style = value;
            Object?.Rect?.Unsettle();
        }
    }

    public string Text
    {
        get => _text;
        set
        {
            value ??= "";
            if (_text == value)
                return;
            _text = value;
            Object?.Rect?.Unsettle();
        }
    }

    /// <summary>Left, top, right and bottom.</summary>
    public Vector4 Margins { get; set; }

    /// <summary>When set, the text takes the largest size between these two at which it fits.</summary>
    public (float Least, float Most)? AutoSize { get; set; }

    /// <summary>
    /// Where it is seen when it moves: a line between its sides, several between top and bottom. Without a size it hides nothing.
    /// </summary>
    public LayoutRect? Window { get; set; }

    /// <summary>The laid out text, for those who need to know where its letters are.</summary>
    public TextLayout Layout
    {
        get
        {
            Vector2 box = Object.Rect!.Size - new Vector2(Margins.X + Margins.Z, Margins.Y + Margins.W);
            if (_laidOut is var (text, style, size) && ReferenceEquals(text, _text) && ReferenceEquals(style, _style)
                && size == box)
                return _layout;
            _laidOut = (_text, _style, box);
            if (AutoSize is var (least, most))
                Fit(least, most, box);
            else
                _layout.Set(_text, _style, box);
            return _layout;
        }
    }

    /// <summary>The size it would take at a width; without a limit it stays on one line.</summary>
    public override Vector2 Preferred(float width)
    {
        float room = width > 0 ? width - Margins.X - Margins.Z : float.MaxValue / 4;
        _laidOut = null;
        _layout.Set(_text, _style with { Overflow = TextOverflow.Run, AlignX = AlignX.Left, AlignY = AlignY.Top },
            new Vector2(room, 0));
        return _layout.Size + new Vector2(Margins.X + Margins.Z, Margins.Y + Margins.W);
    }

    internal override void Draw(ScreenPainter painter, LayoutRect rect, float alpha)
    {
        if (_text.Length > 0)
            painter.DrawText(rect, Layout, _style.Font, new Vector2(Margins.X, rect.Height - Margins.Y), Color.Fade(alpha));
    }

    private void Fit(float least, float most, Vector2 box)
    {
        for (float size = MathF.Min(most, Largest); ; size -= 1)
        {
            size = MathF.Max(size, least);
            _layout.Set(_text, _style with { Size = size, Overflow = TextOverflow.Run }, box);
            if (_layout.Size.X <= box.X + 0.5f && _layout.Size.Y <= box.Y + 0.5f)
                return;
            if (size > least)
                continue;
            // Even the smallest letters are too many: they end as the style says.
            _layout.Set(_text, _style with { Size = size }, box);
            return;
        }
    }
}
