namespace OrrinKRAE.Mobile;

/// <summary>One request after the other: a tap that comes before the answer to the last one does nothing.</summary>
public sealed class Errand(UiContext game)
{
    private bool _away;

    /// <inheritdoc cref="UiContext.DoAsync"/>
    public async void Do(Func<Task<Answer>> request, string? done = null, Action? ok = null)
    {
        if (_away)
            return;
        _away = true;
        await game.DoAsync(request(), done, ok);
        _away = false;
    }
}
