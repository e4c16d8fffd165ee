using System.Numerics;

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
    private Vector3? _den;
    private Vector3? _metAt;
    private long _lastBiter;
    private Func<bool>? _done;

    /// <summary>Whom the quest wants; 0 for anybody.</summary>
    public long Prey { get; private set; }

    /// <summary>The player's own wish.</summary>
    public bool On
    {
        get => _on;
        set => (_on, _byHand, _done, _den, _metAt, _lastBiter, Prey) = (value, value, null, null, null, 0, 0);
    }

    public void End()
    {
        if (!On)
            return;
        On = false;
        game.Messages.Remark(TopHudWords.AutoStopped);
    }

    /// <summary>A quest leads to a fight. Whoever fights on by himself anyway does so when it is done, too.</summary>
    /// <param name="prey">Whom the quest wants; 0 for whoever is there.</param>
    /// <param name="den">Where those live whom it wants, if not everywhere.</param>
    public void Begin(long prey, Vector3? den, Func<bool> done)
    {
        if (game.Me.FunctionOpen(Functions.AutoBattle))
            (_on, _byHand, _done, _den, _metAt, _lastBiter, Prey) = (true, _on && _byHand, done, den, null, 0, prey);
    }

    /// <summary>
    /// Whom he fights next, if anybody: whom the quest wants comes first, and whoever bites when it has him. Where he has met
    /// those whom it wants he waits until more of them come.
    /// </summary>
    public long Next(float range)
    {
        long prey = Prey == 0 && _den is null ? 0 : game.Player.NearestMonster(range, Prey, _den);
        if (prey != 0)
            _metAt = game.Player.Position;
        bool waits = !_byHand && _metAt is { } there && Vector3.Distance(there, game.Player.Position) < range;
        return _lastBiter != 0 ? _lastBiter : prey != 0 ? prey
            : waits ? Biter() : game.Player.NearestMonster(range);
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
        _lastBiter = _byHand ? 0 : Biter();
        if (_lastBiter != 0)
            return;
        (_done, _den, _metAt, Prey) = (null, null, null, 0);
        if (!_byHand)
            End();
    }

    private long Biter()
    {
        foreach (var bite in _bites)
        {
            if (Hurts(bite))
                return bite.Uid;
        }
        return 0;
    }

    private bool Hurts((long Uid, double At) bite) => game.Clock.Real - bite.At < Quiet
        && game.World.Entities.TryGetValue(bite.Uid, out WorldEntity? biter)
        && biter is { Kind: WorldEntity.Monster, Dead: false };
}
