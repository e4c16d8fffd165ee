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
    private Hunt? _hunt;

    /// <summary>Whom the quest wants; 0 for anybody.</summary>
    public long Prey => _hunt?.Prey ?? 0;

    /// <summary>The player's own wish.</summary>
    public bool On
    {
        get => _on;
        set => (_on, _byHand, _hunt) = (value, value, null);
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
            (_on, _byHand, _hunt) = (true, _on && _byHand, new Hunt(prey, den, done));
    }

    /// <summary>
    /// Whom he fights next, if anybody: whom the quest wants comes first, and whoever bites when it has him. Where he has met
    /// those whom it wants he waits until more of them come.
    /// </summary>
    public long Next(float range)
    {
        if (_hunt is not { } hunt)
            return game.Player.NearestMonster(range);
        if (hunt.EndsAt is not null)
            return Biter();
        long prey = hunt is { Prey: 0, Den: null } ? 0 : game.Player.NearestMonster(range, hunt.Prey, hunt.Den);
        if (prey != 0)
            hunt.MetAt = game.Player.Position;
        bool waits = !_byHand && hunt.MetAt is { } there && Vector3.Distance(there, game.Player.Position) < range;
        return prey != 0 ? prey : waits ? Biter() : game.Player.NearestMonster(range);
    }

    public void Feel(long biter)
    {
        _bites.RemoveAll(bite => bite.Uid == biter || !Hurts(bite));
        _bites.Add((biter, game.Clock.Real));
    }

    /// <summary>
    /// Looks whether the quest has what it wants. He stays on his guard for a while then: one may be on its way to bite.
    /// </summary>
    public void Check()
    {
        if (_hunt is not { } hunt || !hunt.Done())
            return;
        if (_byHand)
        {
            _hunt = null;
            return;
        }
        hunt.EndsAt ??= game.Clock.Real + Quiet;
        if (Biter() == 0 && game.Clock.Real >= hunt.EndsAt)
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

    private sealed record Hunt(long Prey, Vector3? Den, Func<bool> Done)
    {
        /// <summary>Where he stood when he last saw those whom the quest wants.</summary>
        public Vector3? MetAt { get; set; }

        /// <summary>When it is over, if nobody bites; nothing while the quest wants more.</summary>
        public double? EndsAt { get; set; }
    }
}
