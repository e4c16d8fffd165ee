namespace OrrinKRAE.Mobile;

/// <summary>
/// Asks the server for something to show. Only the latest question counts: an answer that it has overtaken is dropped.
/// </summary>
public sealed class Loader(UiContext game)
{
    private int _turn;

    /// <summary>The latest question has no answer yet.</summary>
    public bool Asks { get; private set; }

    /// <summary>Gives the reply. A refusal is one, too: there is nothing for the player, and he is told why.</summary>
    public void Load<T>(Task<(Answer Answer, T? Reply)> question, Action<T> show) where T : class, new() =>
        Fetch(question, found =>
        {
            if (found.Reply is null)
                game.Toast(game.Rules.Error(found.Answer.Code, found.Answer.ErrorParams));
            show(found.Reply ?? new T());
        }, unheard: () => show(new T()));

    /// <summary>The same for what has no refusals of its own.</summary>
    /// <param name="unheard">What is done when no answer comes.</param>
    public async void Fetch<T>(Task<T> question, Action<T> show, bool quietly = false, Action? unheard = null)
    {
        int turn = ++_turn;
        Asks = true;
        try
        {
            T found = await question;
            if (turn != _turn || game.Over)
                return;
            Asks = false;
            show(found);
        }
        catch (Exception exception)
        {
            Log.Warn("What was asked for did not come", exception);
            if (turn != _turn || game.Over)
                return;
            Asks = false;
            if (!quietly)
                game.Toast(game.Why(exception));
            if (unheard is not null && !question.IsCompletedSuccessfully)
                Log.Guard("What is left without an answer can't be shown", unheard);
        }
    }

    /// <summary>Whatever is still asked is of no interest any more.</summary>
    public void Forget() => (_turn, Asks) = (_turn + 1, false);
}
