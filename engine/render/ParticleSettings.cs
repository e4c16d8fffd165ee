namespace OrrinKRAE.Engine;

/// <summary>How a cloud of particles behaves. Times in seconds, lengths in metres.</summary>
public sealed record ParticleSettings
{
    public float StartDelay { get; init; }
    public float Duration { get; init; } = 1;
    public float Lifetime { get; init; } = 1;
    public bool Loop { get; init; }

    /// <summary>Particles a second, and those that come all at once at the start.</summary>
    public float Rate { get; init; } = 10;
    public int Burst { get; init; }
    public float Speed { get; init; } = 1;

    /// <summary>How far from the middle they begin, and how far they spread: 0 straight up, 1 to all sides.</summary>
    public float Radius { get; init; }
    public float Spread { get; init; } = 1;

    /// <summary>They begin on the rim of a flat circle and spread outward.</summary>
    public bool Ring { get; init; }

    /// <summary>Downward; below 0 they rise.</summary>
    public float Gravity { get; init; }
    public float Drag { get; init; }
    public float StartSize { get; init; } = 0.2f;
    public float EndSize { get; init; }
    public Color StartColor { get; init; } = Color.White;
    public Color EndColor { get; init; } = Color.White with { A = 0 };

    /// <summary>They stay where they were born when the object moves on.</summary>
    public bool InWorld { get; init; } = true;
}
