namespace OrrinKRAE.Mobile;

/// <summary>
/// What the game tells the player in passing, one thing at a time. What matters keeps its time, and the rest waits; what one
/// earns in a row is told as one sum.
/// </summary>
public sealed class Messages(Clock clock)
{
    private const double Seconds = 3;

    private readonly Queue<string> _waiting = [];
    private string _shown = "";
    private double _until;
    private bool _keeps;
    private long _baseExp;
    private long _jobExp;
    private double _earnedUntil;

    /// <summary>What is to be read now; nothing most of the time.</summary>
    public string Now
    {
        get
        {
            if (clock.Game >= _until)
            {
                (_shown, _keeps) = ("", false);
                if (_waiting.TryDequeue(out string? next))
                    (_shown, _keeps, _until) = (next, true, clock.Game + Seconds);
            }
            return _shown;
        }
    }

    /// <summary>Says something now. Only what matters more comes first.</summary>
    public void Tell(string text)
    {
        if (Now.Length > 0 && _keeps)
        {
            if (_shown != text && !_waiting.Contains(text))
                _waiting.Enqueue(text);
            return;
        }
        (_shown, _until) = (text, clock.Game + Seconds);
    }

    /// <summary>Says something that nobody should miss.</summary>
    public void Announce(string text)
    {
        if (Now.Length > 0 && _keeps)
            _waiting.Enqueue(text);
        else
            (_shown, _keeps, _until) = (text, true, clock.Game + Seconds);
    }

    public void Earned(long baseExp, long jobExp)
    {
        bool inARow = clock.Game < _earnedUntil;
        (_baseExp, _jobExp) = inARow ? (_baseExp + baseExp, _jobExp + jobExp) : (baseExp, jobExp);
        _earnedUntil = clock.Game + Seconds;
        // Experience is no news that others should wait for, nor one that is worth waiting.
        if (Now.Length == 0 || !_keeps)
            (_shown, _until) = ($"+{_baseExp} Base EXP   +{_jobExp} Job EXP", _earnedUntil);
    }
}
