namespace OrrinKRAE.Mobile;

/// <summary>
/// What the game tells the player in passing, one thing at a time. The answer to what he has just done comes at once, news wait
/// until he has read it; what one earns in a row is told as one sum.
/// </summary>
public sealed class Messages(Clock clock)
{
    private const double Seconds = 3;
    private const int MostHeard = 2;

    private readonly List<string> _waiting = [];
    private string _shown = "";
    private Worth _worth;
    private double _until;
    private long _baseExp;
    private long _jobExp;
    private double _earnedUntil;

    private enum Worth
    {
        Experience,
        Remark,
        News,
        Answer,
    }

    /// <summary>What is to be read now; nothing most of the time.</summary>
    public string Now
    {
        get
        {
            if (clock.Game < _until)
                return _shown;
            _shown = "";
            if (_waiting.Count > 0)
            {
                Show(_waiting[0], Worth.News);
                _waiting.RemoveAt(0);
            }
            return _shown;
        }
    }

    /// <summary>It only counts what one has earned, and comes with every blow.</summary>
    public bool IsSmall => _worth == Worth.Experience;

    /// <summary>Answers the player. News that he can't have read yet come again.</summary>
    public void Tell(string text)
    {
        if (Now.Length > 0 && _worth == Worth.News && _until - clock.Game > Seconds / 2)
            _waiting.Insert(0, _shown);
        Show(text, Worth.Answer);
    }

    /// <summary>
    /// Says what one sees elsewhere, too: that a quest is done, or what has just come into the chat. It never holds up news, such
    /// as the new level that comes with it, and comes after the answer to a tap.
    /// </summary>
    public void Remark(string text)
    {
        if (_waiting.Count > 0 || (Now.Length > 0 && _worth == Worth.News))
            return;
        if (Now.Length > 0 && _worth == Worth.Answer)
            _waiting.Add(text);
        else
            Show(text, Worth.Remark);
    }

    /// <summary>What is said to the player in the chat waits like news, but never more than a little of it.</summary>
    /// <param name="byFriend">Somebody waits for an answer: there is room for it behind all else.</param>
    public void Hear(string text, bool byFriend = false)
    {
        if (_waiting.Count < (byFriend ? MostHeard * 2 : MostHeard))
            Announce(text);
    }

    /// <summary>Says something that nobody should miss.</summary>
    public void Announce(string text)
    {
        if (Now.Length > 0 && _worth >= Worth.News)
            _waiting.Add(text);
        else
            Show(text, Worth.News);
    }

    public void Earned(long baseExp, long jobExp)
    {
        bool inARow = clock.Game < _earnedUntil;
        (_baseExp, _jobExp) = inARow ? (_baseExp + baseExp, _jobExp + jobExp) : (baseExp, jobExp);
        _earnedUntil = clock.Game + Seconds;
        // Experience is no news that others should wait for, nor one that is worth waiting.
        if (Now.Length == 0 || _worth == Worth.Experience)
            Show($"+{_baseExp} Base EXP   +{_jobExp} Job EXP", Worth.Experience);
    }

    /// <summary>What was said in the world is no news outside it.</summary>
    public void Forget()
    {
        _waiting.Clear();
        (_shown, _until) = ("", 0);
    }

    private void Show(string text, Worth worth) => (_shown, _worth, _until) = (text, worth, clock.Game + Seconds);
}
