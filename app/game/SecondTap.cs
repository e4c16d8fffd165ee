namespace OrrinKRAE.Mobile;

/// <summary>What can't be undone wants a second tap. Half of a double tap is none: nobody could read the warning.</summary>
/// <param name="lasts">Seconds after which the player has to be warned anew.</param>
public sealed class SecondTap(Clock clock, double lasts = double.PositiveInfinity)
{
    private double _warnedAt;

    /// <summary>What the player was warned of; nothing before the first tap.</summary>
    public object? About { get; private set; }

    /// <summary>False for the first tap, whose player must be warned.</summary>
    public bool Confirms(object about)
    {
        double since = clock.Game - _warnedAt;
        if (about.Equals(About) && since <= lasts)
            return since >= PointerRouter.DoubleTapSeconds;
        (About, _warnedAt) = (about, clock.Game);
        return false;
    }

    public void Forget() => About = null;
}
