namespace OrrinKRAE.Mobile;

/// <summary>
/// What costs or gives something is done once: until the answer is there, and for half a second after the tap, another tap on the
/// same thing does nothing.
/// </summary>
/// <param name="patience">Seconds after which a tap counts again although no answer came.</param>
public sealed class Errand(UiContext game, double patience = double.PositiveInfinity)
{
    /// <summary>The patience of whoever uses, rides or wears something: a lost answer must not keep him from it.</summary>
    public const double Short = 2;

    /// <summary>After a tap, however quick the answer.</summary>
    public const double Pause = 0.5;

    /// <summary>When the next tap on a thing counts, in the time of the game: a slow frame is no pause.</summary>
    private readonly Dictionary<object, double> _next = [];

    /// <param name="about">The thing that waits for its answer.</param>
    /// <inheritdoc cref="UiContext.DoAsync"/>
    public void Do(object about, Func<Task<Answer>> request, string? done = null, Action? ok = null) =>
        Run(about, () => game.DoAsync(request(), done, ok));

    public async void Run(object about, Func<Task> errand)
    {
        double now = game.Clock.Game;
        if (now < _next.GetValueOrDefault(about))
            return;
        _next[about] = now + patience;
        try
        {
            await errand();
        }
        catch (Exception exception)
        {
            Log.Warn("An errand failed", exception);
        }
        _next[about] = now + Pause;
    }
}
