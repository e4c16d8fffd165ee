namespace OrrinKRAE.Server;

/// <summary>Who has asked a player for the same thing, and when each may ask again.</summary>
public sealed class Askers
{
    /// <summary>
    /// Whoever closes the question gives no answer, and must be able to hear it again. On a slow line the game may offer that a
    /// moment early.
    /// </summary>
    private const int OpenMs = SharedRules.InviteAgainMs - 1000;

    private const int AfterNoMs = 300_000;

    private readonly Dictionary<long, (long Until, int Refusal)> _waiting = [];

    /// <summary>Gives 0 and remembers the question, or why he may not ask now.</summary>
    public int Ask(long asker)
    {
        if (_waiting.TryGetValue(asker, out var wait) && World.Now < wait.Until)
            return wait.Refusal;
        _waiting[asker] = (World.Now + OpenMs, Refusal.Asked);
        return 0;
    }

    /// <summary>Whoever turns to a friend wants to hear from him, whatever he answered before.</summary>
    public void Welcome(long asker)
    {
        if (_waiting.TryGetValue(asker, out var wait) && wait.Refusal == Refusal.SaidNo)
            _waiting.Remove(asker);
    }

    public void Answer(long asker, bool agrees)
    {
        if (agrees)
            _waiting.Remove(asker);
        else
            _waiting[asker] = (World.Now + AfterNoMs, Refusal.SaidNo);
    }
}
