namespace OrrinKRAE.Engine;

/// <summary>
/// All times that a frame sees. They stand still within a frame and move only by <see cref="Step"/>,
/// which the window calls with the measured time and a test with whatever it likes.
/// </summary>
public sealed class Clock
{
    private DateTimeOffset _start = DateTimeOffset.UtcNow;

    /// <summary>Seconds of real time since the start.</summary>
    public double Real { get; private set; }

    /// <summary>Seconds of game time since the start: real time times <see cref="Scale"/>.</summary>
    public double Game { get; private set; }

    /// <summary>Seconds of real time between the last frame and this one.</summary>
    public float RealStep { get; private set; }

    /// <summary>Seconds of game time between the last frame and this one.</summary>
    public float GameStep { get; private set; }

    public float Scale { get; set; } = 1;

    /// <summary>The number of this frame, from 1.</summary>
    public long Frame { get; private set; }

    /// <summary>The date and time. A test may set it; it then goes on from there.</summary>
    public DateTimeOffset UtcNow
    {
        get => _start.AddSeconds(Real);
        set => _start = value.AddSeconds(-Real);
    }

    public long UtcMilliseconds => UtcNow.ToUnixTimeMilliseconds();

    public void Step(double seconds)
    {
        RealStep = (float)seconds;
        GameStep = (float)(seconds * Scale);
        Real += seconds;
        Game += seconds * Scale;
        Frame++;
    }
}
