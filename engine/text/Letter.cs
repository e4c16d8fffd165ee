using System.Numerics;
using SkiaSharp;

namespace OrrinKRAE.Engine;

/// <summary>What is seen as one letter, and be it a family of four: how it is written, and where it stands.</summary>
/// <param name="Code">Its first part, and mostly its only one.</param>
/// <param name="Start">Its place in the text, in UTF-16 units.</param>
/// <param name="Length">How many of them it takes.</param>
public readonly record struct Letter(int Code, int Start, int Length, GlyphStyle Style, bool Underline, bool Strike, Color? Color,
    float Size)
{
    /// <summary>Its left end, on the base line.</summary>
    public float X { get; init; }

    public float Y { get; init; }

    public float Width { get; init; }

    internal int End => Start + Length;

    internal TextDirection Direction { get; init; }

    /// <summary>The next one stands on its left.</summary>
    internal bool Backward => Direction == TextDirection.Backward;

    /// <summary>Its first one of the text's shapes. Most letters have one, some have another for each mark.</summary>
    internal int FirstShape { get; init; }

    internal int ShapeCount { get; init; }

    /// <summary>Where one writes at a place of the text in it, or at its ends: letters may have become one shape.</summary>
    internal float PenAt(int unit)
    {
        float part = Math.Clamp((float)(unit - Start) / Length, 0, 1);
        return X + Width * (Backward ? 1 - part : part);
    }
}

/// <summary>A glyph of a font, and where it is drawn from the pen of its letter, for a size of 1.</summary>
internal readonly record struct LetterShape(SKTypeface Face, ushort Glyph, Vector2 Offset);
