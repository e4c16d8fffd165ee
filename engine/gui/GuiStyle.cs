using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>How a control looks in one state.</summary>
public readonly record struct GuiState(Sprite? Background, Color Text);

/// <summary>The look of a kind of control. A style made from another begins as its copy.</summary>
public sealed class GuiStyle
{
    public float Size { get; set; } = 20;
    public bool Bold { get; set; }
    public AlignX AlignX { get; set; }
    public AlignY AlignY { get; set; }
    public bool Wrap { get; set; }
    public bool Rich { get; set; }
    public bool Clips { get; set; }

    /// <summary>What becomes of a text that is too long for its place.</summary>
    public TextOverflow Overflow { get; set; }

    /// <summary>Left and right, top and bottom.</summary>
    public Vector2 Padding { get; set; }

    /// <summary>How much of the background's edges keeps its size.</summary>
    public Vector2 Border { get; set; }
    public GuiState Normal { get; set; } = new(null, Color.Black);
    public GuiState Hover { get; set; } = new(null, Color.Clear);
    public GuiState Pressed { get; set; } = new(null, Color.Clear);
    public GuiState Focused { get; set; } = new(null, Color.Clear);

    /// <summary>A toggle that is on: at rest, under the pointer, pressed.</summary>
    public GuiState On { get; set; } = new(null, Color.Clear);
    public GuiState OnHover { get; set; } = new(null, Color.Clear);
    public GuiState OnPressed { get; set; } = new(null, Color.Clear);

    public GuiStyle Copy() => (GuiStyle)MemberwiseClone();
}
