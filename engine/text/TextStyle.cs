namespace OrrinKRAE.Engine;

/// <summary>What becomes of text that doesn't fit.</summary>
public enum TextOverflow
{
    Run = 0,
    Ellipsis = 1,
    Cut = 2,
}

public enum AlignX
{
    Left,
    Center,
    Right,
}

public enum AlignY
{
    Top,
    Middle,
    Bottom,
}

/// <summary>How a text is set. Lengths are in the units of the screen that shows it.</summary>
public sealed record TextStyle
{
    public required FontFace Font { get; init; }
    public float Size { get; init; } = 26;
    public GlyphStyle Style { get; init; }

    /// <summary>Marks like b and color count.</summary>
    public bool Rich { get; init; } = true;
    public bool Wrap { get; init; } = true;
    public TextOverflow Overflow { get; init; }
    public AlignX AlignX { get; init; }
    public AlignY AlignY { get; init; }

    /// <summary>Added to every letter's width and to every line's height, as parts of their size.</summary>
    public float LetterSpacing { get; init; }
    public float LineSpacing { get; init; }
    public bool Underline { get; init; }
    public bool Strike { get; init; }
    public bool LowerCase { get; init; }
    public bool UpperCase { get; init; }
}
