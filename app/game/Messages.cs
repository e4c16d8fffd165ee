namespace OrrinKRAE.Mobile;

/// <summary>
/// What the game tells the player in passing, one thing at a time. What he does is answered at once; news wait for that and for
/// each other, and none is lost. What one earns in a row is told as one sum, when there is nothing else.
/// </summary>
public sealed class Messages(Clock clock)
{
    private const double Seconds = 3;

    /// <summary>The first is the one that shows, once its time runs.</summary>
    private readonly List<string> _news = [];
    private double? _newsUntil;
    private string _answer = "";
    private double _answerUntil;
    private string _earned = "";
    private double _earnedUntil;
    private long _baseExp;
    private long _jobExp;

    /// <summary>What is to be read now; nothing most of the time.</summary>
    public string Now
    {
        get
        {
            double now = clock.Game;
            if (now < _answerUntil)
                return _answer;
            if (now >= _newsUntil)
            {
                _news.RemoveAt(0);
                _newsUntil = null;
            }
            if (_news.Count == 0)
                return now < _earnedUntil ? _earned : "";
            _newsUntil ??= now + Seconds;
            return _news[0];
        }
    }

    /// <summary>Answers what the player does. The latest answer counts.</summary>
    public void Tell(string text)
    {
        (_answer, _answerUntil) = (text, clock.Game + Seconds);
        // Whatever it covers begins anew.
        _newsUntil = null;
    }

    /// <summary>Says something that nobody should miss.</summary>
    /// <param name="first">Before all other news, which came of it.</param>
    public void Announce(string text, bool first = false)
    {
        _news.Insert(first ? 0 : _news.Count, text);
        if (first)
            _newsUntil = null;
    }

    public void Earned(long baseExp, long jobExp)
    {
        bool inARow = clock.Game < _earnedUntil;
        (_baseExp, _jobExp) = inARow ? (_baseExp + baseExp, _jobExp + jobExp) : (baseExp, jobExp);
        (_earned, _earnedUntil) = ($"+{_baseExp} Base EXP   +{_jobExp} Job EXP", clock.Game + Seconds);
    }
}
