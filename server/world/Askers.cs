namespace OrrinKRAE.Server;

/// <summary>Who has asked a player for the same thing, and when each may ask again.</summary>
public sealed class Askers
{
    private const int OpenMs = 120_000, AfterNoMs = 300_000;

    private readonly Dictionary<long, (long Until, int Refusal)> _waiting = [];

    /// <summary>Gives 0 and remembers the question, or why he may not ask now.</summary>
    public int Ask(long asker)
    {
        if (_waiting.TryGetValue(asker, out var wait) && World.Now < wait.Until)
            return wait.Refusal;
        _waiting[asker] = (World.Now + OpenMs, Refusal.Asked);
        return 0;
    }

    public void Answer(long asker, bool agrees)
    {
        if (agrees)
            _waiting.Remove(asker);
        else
            _waiting[asker] = (World.Now + AfterNoMs, Refusal.SaidNo);
    }
}
