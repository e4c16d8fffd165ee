namespace OrrinKRAE.Mobile;

/// <summary>How a request ended, told to the player.</summary>
public static class Outcome
{
    /// <summary>Waits for the answer and says what came of it. Gives whether it was granted.</summary>
    /// <param name="silence">What to say when the server doesn't answer; else the failure speaks for itself.</param>
    public static async Task<bool> TellAsync(Task<Answer> request, GameRules rules, Action<string> toast, string? done, Action? ok, string? silence = null)
    {
        try
        {
            Answer answer = await request;
            if (!answer.Ok)
            {
                toast(rules.Error(answer.Code, answer.ErrorParams));
                return false;
            }
            if (!string.IsNullOrEmpty(done))
                toast(done);
            ok?.Invoke();
            return true;
        }
        catch (Exception exception)
        {
            toast(exception is TimeoutException && silence is not null ? silence : exception.Message);
            return false;
        }
    }
}
