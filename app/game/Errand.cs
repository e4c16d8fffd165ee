namespace OrrinKRAE.Mobile;

/// <summary>
/// Requests that must not be sent twice: a tap on the same thing does nothing before the answer, nor does the second half of a
/// double tap after a quick one.
/// </summary>
public sealed class Errand(UiContext game)
{
    private readonly HashSet<object> _away = [];
    private (object? About, double At) _latest;

    /// <param name="about">The thing that waits for its answer.</param>
    /// <inheritdoc cref="UiContext.DoAsync"/>
    public void Do(object about, Func<Task<Answer>> request, string? done = null, Action? ok = null) =>
        Run(about, () => game.DoAsync(request(), done, ok));

    public async void Run(object about, Func<Task> errand)
    {
        double now = game.Clock.Game;
        bool twice = about.Equals(_latest.About) && now - _latest.At < PointerRouter.DoubleTapSeconds;
        if (twice || !_away.Add(about))
            return;
        _latest = (about, now);
        try
        {
            await errand();
        }
        catch (Exception exception)
        {
            Log.Warn("An errand failed", exception);
        }
        _away.Remove(about);
    }
}
