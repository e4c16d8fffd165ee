namespace OrrinKRAE.Mobile;

/// <summary>
/// What the game tells the player in passing, one thing at a time. The latest comes at once; what nobody should miss waits for
/// its turn.
/// </summary>
public sealed class Messages(Clock clock)
{
    private const double Seconds = 3;

    private readonly Queue<string> _waiting = [];
    private string _shown = "";
    private double _until;

    /// <summary>The player reads something else, and no news comes between.</summary>
    public bool Hushed { get; set; }

    /// <summary>What is to be read now; nothing most of the time.</summary>
    public string Now
    {
        get
        {
            if (clock.Game >= _until)
            {
                _shown = "";
                if (!Hushed && _waiting.TryDequeue(out string? next))
                    Tell(next);
            }
            return _shown;
        }
    }

    /// <summary>Answers the player.</summary>
    public void Tell(string text) => (_shown, _until) = (text, clock.Game + Seconds);

    /// <summary>Says that he has a new level.</summary>
    public void Announce(string text) => _waiting.Enqueue(text);

    /// <summary>What was said in the world is no news outside it.</summary>
    public void Forget()
    {
        _waiting.Clear();
        _until = 0;
    }
}
