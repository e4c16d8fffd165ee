using System.Numerics;

namespace OrrinKRAE.Engine;

public enum Shading
{
    /// <summary>In the light of the scene.</summary>
    Lit,

    /// <summary>Its colours already hold the light.</summary>
    Baked,

    /// <summary>Effects: plain colours, blended.</summary>
    Particle,
}

/// <summary>How much of a colour counts where two meet.</summary>
public enum Blend
{
    One,
    SourceAlpha,
    OneMinusSourceAlpha,
}

/// <summary>How a surface is drawn. Materials are shared; what differs for one thing only needs a copy.</summary>
public sealed class Material
{
    public const int Opaque = 2000;

    /// <summary>Painted ground: drawn after what stands on it, it costs only where one sees it.</summary>
    public const int Backdrop = 2400;
    public const int Transparent = 3000;

    public Shading Shading { get; init; } = Shading.Lit;

    public Color Color { get; set; } = Color.White;

    /// <summary>Light of its own in any colour, added to what falls on it, and where on the surface it comes from.</summary>
    public Color Shine { get; init; } = Color.Black;

    public Texture? ShineTexture { get; init; }

    public Texture? Texture { get; set; }

    /// <summary>How far its texture moves on in a second, in widths and heights of the picture.</summary>
    public Vector2 Flow { get; init; }

    /// <summary>What its alpha leaves below this is a hole, as between leaves.</summary>
    public float Cutoff { get; init; }

    /// <summary>Blended when set; otherwise it covers what lies behind.</summary>
    public (Blend Source, Blend Target)? Blend { get; set; }

    public bool DepthTest { get; set; } = true;

    public bool DoubleSided { get; set; }

    /// <summary>Lower numbers are drawn first.</summary>
    public int Queue { get; set; } = Opaque;

    public Material Copy() => (Material)MemberwiseClone();
}
