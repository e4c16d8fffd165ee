namespace OrrinKRAE.Mobile;

/// <summary>Requests that must not be sent twice: a second tap on the same thing before the answer does nothing.</summary>
public sealed class Errand(UiContext game)
{
    private readonly HashSet<object> _away = [];

    /// <param name="about">The thing that waits for its answer.</param>
    /// <inheritdoc cref="UiContext.DoAsync"/>
    public void Do(object about, Func<Task<Answer>> request, string? done = null, Action? ok = null) =>
        Run(about, () => game.DoAsync(request(), done, ok));

    public async void Run(object about, Func<Task> errand)
    {
        if (!_away.Add(about))
            return;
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
