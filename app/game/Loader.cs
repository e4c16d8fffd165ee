namespace OrrinKRAE.Mobile;

/// <summary>
/// Asks the server for something to show. Only the latest question counts: an answer that it has overtaken is dropped.
/// </summary>
public sealed class Loader(UiContext game)
{
    private int _turn;

    /// <summary>Gives the reply, or nothing when there is none; the player is told why.</summary>
    public async void Load<T>(Task<(Answer Answer, T? Reply)> question, Action<T?> show) where T : class
    {
        int turn = ++_turn;
        T? reply = null;
        string? trouble = null;
        try
        {
            (Answer answer, reply) = await question;
            if (!answer.Ok)
                trouble = game.Rules.Error(answer.Code, answer.ErrorParams);
        }
        catch (Exception exception)
        {
            Log.Warn("The server did not say what was asked", exception);
            trouble = exception.Message;
        }
        if (turn != _turn)
            return;
        if (trouble is not null)
            game.Toast(trouble);
        show(reply);
    }

    /// <summary>The same for what has no refusals of its own. When it fails, what was shown stays.</summary>
    public async void Fetch<T>(Task<T> question, Action<T> show)
    {
        int turn = ++_turn;
        try
        {
            T found = await question;
            if (turn == _turn)
                show(found);
        }
        catch (Exception exception)
        {
            Log.Warn("What was asked for did not come", exception);
            if (turn == _turn)
                game.Toast(exception.Message);
        }
    }

    /// <summary>Whatever is still asked is of no interest any more.</summary>
    public void Forget() => _turn++;
}
