namespace OrrinKRAE.Engine;

/// <summary>
/// All times that a frame sees. They stand still within a frame and move only by <see cref="Step"/>,
/// which the window calls with the measured time and a test with whatever it likes.
/// </summary>
public sealed class Clock
{
    /// <summary>Seconds of real time since the start.</summary>
    public double Real { get; private set; }

    /// <summary>Seconds of game time since the start: real time, but for what slow frames took too long.</summary>
    public double Game { get; private set; }

    /// <summary>Seconds of real time between the last frame and this one.</summary>
    public float RealStep { get; private set; }

    /// <summary>Seconds of game time between the last frame and this one.</summary>
    public float GameStep { get; private set; }

    /// <summary>However long a frame took, nothing in the game moves on by more real seconds than this at once.</summary>
    public double LongestStep { get; set; } = double.PositiveInfinity;

    /// <summary>The number of this frame, from 1.</summary>
    public long Frame { get; private set; }

    /// <summary>The date and time. Whoever sets it sees it go on from there.</summary>
    public DateTimeOffset UtcNow { get; set; } = DateTimeOffset.UtcNow;

    public void Step(double seconds)
    {
        double game = Math.Min(seconds, LongestStep);
        (RealStep, GameStep) = ((float)seconds, (float)game);
        Real += seconds;
        Game += game;
        UtcNow = UtcNow.AddSeconds(seconds);
        Frame++;
    }
}
