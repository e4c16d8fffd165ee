namespace OrrinKRAE.Engine;

[Flags]
public enum GlyphStyle
{
    Plain = 0,
    Bold = 1,
    Italic = 2,

    /// <summary>With a dark rim, to be read over the world.</summary>
    Outlined = 4,
}
