using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>
/// A text that stands in the world, turned to the camera and drawn over everything: names, numbers of a fight. It has a
/// dark rim and keeps to whole pixels. Its size is a tenth of a metre times <see cref="Size"/> and the object's scale.
/// </summary>
public sealed class WorldText : Component
{
    private const float MetresPerSize = 0.1f;

    private readonly TextLayout _layout = new();
    private string _text = "";
    private bool _stale = true;
    private TextStyle? _style;

    public float Size { get; init; } = 3;

    public Color Color { get; set; } = Color.White;

    public bool Bold { get; init; }

    /// <summary>The object's place is the text's lower middle; otherwise its centre.</summary>
    public bool StandsOnPoint { get; init; }

    public string Text
    {
        get => _text;
        set
        {
            if (_text == value)
                return;
            _text = value;
            _stale = true;
        }
    }

    protected internal override void OnEnabled() => Object.Scene!.Texts.Add(this);

    protected internal override void OnDisabled() => Object.Scene?.Texts.Remove(this);

    /// <summary>The pixels that it takes; none where it is too small, too far or behind the eye.</summary>
    public Box? Place(Camera camera, FontFace font)
    {
        if (_text.Length == 0 || (camera.Mask >> Object.Layer & 1) == 0)
            return null;
        Vector3 at = camera.ToScreen(Object.Placement.Position);
        if (at.Z < camera.Near || at.Z > camera.Far)
            return null;
        Matrix4x4 world = Object.Placement.World;
        float scale = new Vector3(world.M21, world.M22, world.M23).Length();
        // Half pixel steps: a text that grows doesn't need a new set of letters for every frame.
        float pixels = MathF.Round(Size * MetresPerSize * scale * camera.PixelsPerMetre(at.Z) * 2) / 2;
        if (pixels < 5)
            return null;
        if (_stale || _style?.Font != font)
        {
            _style = new TextStyle
            {
                Font = font, Size = 1, Style = GlyphStyle.Outlined | (Bold ? GlyphStyle.Bold : GlyphStyle.Plain),
                Rich = false, Wrap = false
            };
            _layout.Set(_text, _style, Vector2.Zero);
            _stale = false;
        }
        Vector2 size = _layout.Size * pixels;
        return Box.Of(new Vector2(at.X - size.X / 2, at.Y - (StandsOnPoint ? 0 : size.Y / 2)), size);
    }

    internal void Draw(TextPainter painter, Camera camera, FontFace font)
    {
        if (Place(camera, font) is not { } place)
            return;
        float pixels = place.Height / _layout.Size.Y;
        painter.Draw(_layout, font, new Vector2(place.Left, place.Top), new Vector2(pixels, 0), new Vector2(0, pixels), Color);
    }
}
