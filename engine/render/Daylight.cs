using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>The light of a scene: a warm sun, the sky's own light, and the haze in the distance.</summary>
public sealed class Daylight
{
    /// <summary>Toward the sun. It stands behind the viewer's left shoulder, so that faces are seen in its light.</summary>
    public Vector3 Sun { get; set; } = Vector3.Normalize(new Vector3(-0.6f, 0.9f, -0.7f));

    public Color SunColor { get; set; } = new(1.0f, 0.86f, 0.68f);

    public Color SkyColor { get; set; } = new(0.60f, 0.62f, 0.78f);

    public Color GroundColor { get; set; } = new(0.56f, 0.50f, 0.54f);

    public bool Fog { get; set; }

    public Color FogColor { get; set; } = Color.White;

    public float FogStart { get; set; }

    public float FogEnd { get; set; } = 100;
}
