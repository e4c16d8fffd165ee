namespace OrrinKRAE.Mobile;

/// <summary>What can't be undone wants a second tap.</summary>
/// <param name="lasts">Seconds after which the player has to be warned anew.</param>
public sealed class SecondTap(UiContext game, double lasts = double.PositiveInfinity)
{
    private double _warnedAt;

    /// <summary>What the player was warned of; nothing before the first tap.</summary>
    public object? About { get; private set; }

    /// <summary>The first tap only warns.</summary>
    public void Do(object about, string warning, Action action)
    {
        if (about.Equals(About) && game.Clock.Game - _warnedAt <= lasts)
        {
            action();
            return;
        }
        (About, _warnedAt) = (about, game.Clock.Game);
        game.Toast(warning);
    }

    public void Forget() => About = null;
}
