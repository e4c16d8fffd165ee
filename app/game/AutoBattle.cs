namespace OrrinKRAE.Mobile;

/// <summary>
/// The player fights on by himself. It goes on where he walks by hand, and ends when he has something else in mind: when a quest
/// or a map leads him away from a fight, when he meets somebody, and when he comes to another place, unless a quest brings him
/// there to fight. A quest that leads him to a fight begins it, until its goal is reached and nobody bites him any more.
/// </summary>
public sealed class AutoBattle(UiContext game)
{
    private const double Quiet = 4;

    private readonly List<(long Uid, double At)> _bites = [];
    private bool _on;
    private bool _byHand;
    private bool _met;
    private Func<bool>? _done;

    /// <summary>Whom the quest wants; 0 for anybody.</summary>
    public long Prey { get; private set; }

    /// <summary>Who still bites when the quest has what it wants; 0 for nobody.</summary>
    public long Last { get; private set; }

    /// <summary>The player's own wish.</summary>
    public bool On
    {
        get => _on;
        set => (_on, _byHand, _met, _done, Prey, Last) = (value, value, false, null, 0, 0);
    }

    public void End()
    {
        if (!On)
            return;
        On = false;
        game.Messages.Remark(TopHudWords.AutoStopped);
    }

    /// <summary>A quest leads to a fight. Whoever fights on by himself anyway does so when it is done, too.</summary>
    public void Begin(long prey, Func<bool> done)
    {
        if (game.Me.FunctionOpen(Functions.AutoBattle))
            (_on, _byHand, _met, _done, Prey, Last) = (true, _on && _byHand, false, done, prey, 0);
    }

    /// <summary>
    /// Whom he fights next, if anybody: whom the quest wants comes first, and whoever bites when it has him. Where he has met
    /// those whom it wants he waits until more of them come.
    /// </summary>
    public long Next(float range)
    {
        if (Last != 0)
            return Last;
        if (Prey == 0 || game.Player.NearestMonster(range, Prey) is not (not 0 and var prey))
            return _met && !_byHand ? _bites.Find(Hurts).Uid : game.Player.NearestMonster(range);
        _met = true;
        return prey;
    }

    public void Feel(long biter)
    {
        _bites.RemoveAll(bite => bite.Uid == biter || !Hurts(bite));
        _bites.Add((biter, game.Clock.Real));
    }

    /// <summary>Looks whether the quest has what it wants.</summary>
    public void Check()
    {
        if (_done?.Invoke() != true)
            return;
        Last = _byHand ? 0 : _bites.Find(Hurts).Uid;
        if (Last != 0)
            return;
        (_done, _met, Prey) = (null, false, 0);
        if (!_byHand)
            End();
    }

    private bool Hurts((long Uid, double At) bite) => game.Clock.Real - bite.At < Quiet
        && game.World.Entities.TryGetValue(bite.Uid, out WorldEntity? biter)
        && biter is { Kind: WorldEntity.Monster, Dead: false };
}
