using System.Numerics;

namespace OrrinKRAE.Content;

/// <summary>How a place feels: its light, the colours of its ground, and what grows there.</summary>
public sealed record Mood
{
    /// <summary>Toward the sun, which stands low on the left when one looks at the world.</summary>
    public Vector3 ToSun { get; init; } = Vector3.Normalize(new Vector3(-0.80f, 0.74f, 0.10f));

    /// <summary>What the sun and the sky give to flat ground: together about white.</summary>
    public Vector3 Sun { get; init; } = new(0.62f, 0.44f, 0.25f);
    public Vector3 Sky { get; init; } = new(0.55f, 0.55f, 0.70f);

    /// <summary>What lies over the distance.</summary>
    public uint Haze { get; init; } = 0xF2C3B4;

    /// <summary>Where the sun lies on the water, in metres to the right as one looks at the world.</summary>
    public float SunRoad { get; init; } = 34;

    /// <summary>How strong lamps and windows are beside the daylight.</summary>
    public float Lamps { get; init; } = 0.55f;

    public uint Grass { get; init; } = 0xA6B850;
    public uint GrassDark { get; init; } = 0x5E8C4C;
    public uint GrassDry { get; init; } = 0xCDB765;
    public uint Moss { get; init; } = 0x4F8A5C;
    public uint Path { get; init; } = 0xDDB88A;
    public uint Rock { get; init; } = 0xA8939C;
    public uint Stone { get; init; } = 0xC8BCB4;
    public uint Shallow { get; init; } = 0x9ADAD2;
    public uint Water { get; init; } = 0x568FCB;
    public uint Deep { get; init; } = 0x4A5EB2;

    public uint[] Flowers { get; init; } = [0xFFFFFF, 0xFF9DBB, 0xFFD257, 0xB99AF0];
    public uint[] Leaves { get; init; } = [0xE0A04A, 0xC97B3C, 0xE6C25A];

    /// <summary>From which noise on flowers grow: lower means more of them.</summary>
    public float Flowery { get; init; } = 0.56f;

    /// <summary>Nothing grows there.</summary>
    public bool Bare { get; init; }
    public bool Ferns { get; init; }
    public bool Reeds { get; init; }
}
