namespace OrrinKRAE.Mobile;

/// <summary>Requests that must not be sent twice: a second tap on the same thing before the answer does nothing.</summary>
public sealed class Errand(UiContext game)
{
    private readonly HashSet<object> _away = [];

    /// <param name="about">The thing that waits for its answer.</param>
    /// <inheritdoc cref="UiContext.DoAsync"/>
    public async void Do(object about, Func<Task<Answer>> request, string? done = null, Action? ok = null)
    {
        if (!_away.Add(about))
            return;
        await game.DoAsync(request(), done, ok);
        _away.Remove(about);
    }
}
