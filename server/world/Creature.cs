using Proxa;

namespace OrrinKRAE.Server;

/// <summary>A creature: it strolls about its place, and fights whoever troubles it.</summary>
public sealed class Creature : Unit
{
    private const float Sight = 6, Leash = 8;
    private const int AttackEvery = 1700, BlowAfter = 300, BodyStays = 2600, PeaceAfter = 2500, Nimble = 10, Wonders = 20_000;
    private const float Company = 1.5f;

    private long _nextThought;
    private long _nextAttack;
    private long _walkUntil;
    private Player? _caller;
    private long _wondersUntil;
    private (float X, float Z) _way;
    private float _speed;
    private long _moved = World.Now;

    public required CreatureRule Rule { get; init; }
    public required SpawnRule Home { get; init; }
    public override int Kind => WorldEntity.Monster;
    public override int Template => Rule.Id;
    public override int Level => Rule.Level;

    /// <summary>Whom it is angry with, and how much harm each has done.</summary>
    public Player? Target { get; private set; }
    public Dictionary<Player, long> Harm { get; } = [];

    /// <summary>When the body goes, and when it is back.</summary>
    public long GoneAt { get; private set; }
    public long BackAt { get; private set; }

    public override long Attribute(int id) => WithBuffs(id, id switch
    {
        Attributes.MaxHp => Rule.Hp,
        Attributes.Attack => Rule.Magic ? 0 : Rule.Attack,
        Attributes.Magic => Rule.Magic ? Rule.Attack : 0,
        // Thick bark keeps out blades and spells.
        Attributes.Defence or Attributes.Resistance => Rule.Defence,
        Attributes.Dodge => Rule.Level + Nimble,
        Attributes.Critical => UsualCritical,
        Attributes.Speed => (long)(Rule.Speed * 100 / SharedRules.SpeedFactor),
        _ => 0,
    });

    /// <summary>Each comes to a side of its own: a pack does not stand in one spot.</summary>
    private (float X, float Z) Side => MathF.SinCos(Id % 100 * 2.4f);

    public override EntityBase Describe()
    {
        EntityBase seen = base.Describe();
        if (World.Now < _walkUntil)
            seen.MovementInfo = Moving(_speed, (int)(_walkUntil - World.Now));
        return seen;
    }

    public void Anger(Player player, long harm)
    {
        Harm[player] = Harm.GetValueOrDefault(player) + harm;
        Target ??= player;
        // It comes to nobody who strikes it.
        _caller = null;
    }

    /// <summary>Runs up to whoever has called it. It stays a moment, finds no reason for that, and goes home.</summary>
    public void Come(Player caller)
    {
        Walk();
        Stop();
        (_caller, _wondersUntil) = (caller, World.Now + Wonders);
    }

    public void Die()
    {
        Stop();
        Dead = true;
        Target = null;
        GoneAt = World.Now + BodyStays;
        BackAt = World.Now + Rule.Respawn * 1000L;
    }

    /// <summary>The body is gone; it comes back later.</summary>
    public void Vanish() => (GoneAt, Present) = (0, false);

    /// <summary>Comes back whole, somewhere at home.</summary>
    public void Return()
    {
        (Dead, GoneAt, BackAt, Hp, Present) = (false, 0, 0, Rule.Hp, true);
        Harm.Clear();
        Buffs.Clear();
        (X, Z) = Scene.SpotNear(Home.X, Home.Z, Home.Radius);
        Y = Scene.HeightAt(X, Z);
        _moved = World.Now;
        (_walkUntil, _nextThought) = (0, World.Now + World.Luck.Next(4000));
    }

    public void Think()
    {
        Walk();
        if (World.Now < _nextThought)
            return;
        _nextThought = World.Now + 250;
        if (Target is not null && !CanFight(Target))
        {
            // Whoever else hurt it is next.
            Target = Harm.Keys.FirstOrDefault(CanFight);
            if (Target is null)
                Forget();
        }
        else if (Target is not null && DistanceTo(Home.X, Home.Z) > Home.Radius + Leash)
            Forget();
        // On its way home it attacks nobody.
        if (Target is null && Rule.Fierce && DistanceTo(Home.X, Home.Z) <= Home.Radius)
            Target = Scene.Players.FirstOrDefault(player => CanFight(player) && player.Level < Rule.Level + 8
                && DistanceTo(player) < Sight);
        if (Target is not null)
            Chase(Target);
        else if (World.Now < _wondersUntil && _caller?.IsIn(Scene) == true)
            RunTo(_caller);
        else if (World.Now >= _walkUntil && DistanceTo(Home.X, Home.Z) > Home.Radius)
            GoHome();
        else if (World.Now >= _walkUntil)
            Stroll();
    }

    /// <summary>
    /// Whoever stands beside people is left in peace, so that he can talk to them, unless he fights from there himself.
    /// </summary>
    private bool CanFight(Player player) => !player.Dead && player.IsIn(Scene)
        && (!Scene.IsAtStand(player) || World.Now - player.LastBlow < PeaceAfter);

    private void Forget()
    {
        Target = null;
        Harm.Clear();
        Hp = Rule.Hp;
        Scene.TellFigures(this, Attributes.Hp);
        GoHome();
    }

    private void GoHome() => Head(Home.X, Home.Z, 2);

    private void RunTo(Player caller)
    {
        if (World.Now >= _walkUntil && DistanceTo(caller) >= Company + 1)
            Head(caller.X + Side.X * Company, caller.Z + Side.Z * Company, 3);
    }

    /// <summary>From corner to corner, wherever it was lured.</summary>
    private void Head(float x, float z, float pace)
    {
        (x, z) = Scene.CornerToward(this, x, z);
        GoTo(x, z, pace);
    }

    private void Chase(Player enemy)
    {
        float distance = DistanceTo(enemy);
        if (distance > Rule.Reach)
        {
            // Half a second toward him; then it looks again.
            Step(enemy.X + Side.X, enemy.Z + Side.Z, MathF.Min(distance - Rule.Reach * 0.8f, Rule.Speed * 0.5f));
            return;
        }
        if (World.Now < _nextAttack)
            return;
        _nextAttack = World.Now + AttackEvery;
        Stop();
        Face = Angle(enemy.X - X, enemy.Z - Z);
        Fights.ShowCast(this, SharedRules.PlainAttack, enemy, enemy.At, 0, 500);
        Scene.World.After(BlowAfter, () =>
        {
            if (!Dead && CanFight(enemy) && DistanceTo(enemy) < Rule.Reach + 1.5f)
                Fights.Hit(this, enemy, Scene.World.Rules.Skill(SharedRules.PlainAttack)!, 1, 1);
        });
    }

    /// <summary>Some way toward a point, or past what stands in between.</summary>
    private void Step(float x, float z, float far)
    {
        float way = MathF.Atan2(x - X, z - Z);
        foreach (float turn in (ReadOnlySpan<float>)[0, 0.9f, -0.9f, 1.6f, -1.6f])
        {
            var (sin, cos) = MathF.SinCos(way + turn);
            if (!Scene.CanWalk(this, X + sin * far, Z + cos * far))
                continue;
            GoTo(X + sin * far, Z + cos * far, 1);
            return;
        }
        Stop();
    }

    private void Stroll()
    {
        if (World.Luck.Next(12) > 0)
            return;
        var (x, z) = Scene.SpotNear(Home.X, Home.Z, Home.Radius);
        float distance = DistanceTo(x, z), far = MathF.Min(1, 5 / MathF.Max(0.1f, distance));
        (x, z) = (X + (x - X) * far, Z + (z - Z) * far);
        if (Scene.CanWalk(this, x, z))
            GoTo(x, z, 0.5f);
    }

    private void GoTo(float x, float z, float pace)
    {
        Walk();
        float distance = DistanceTo(x, z);
        if (distance < 0.1f)
        {
            Stop();
            return;
        }
        _speed = pace * Attribute(Attributes.Speed) / 100f * SharedRules.SpeedFactor;
        _way = ((x - X) / distance, (z - Z) / distance);
        Face = Angle(_way.X, _way.Z);
        _walkUntil = World.Now + (long)(distance / MathF.Max(0.1f, _speed) * 1000);
        Scene.TellWalk(this, _speed, (int)(_walkUntil - World.Now));
    }

    private void Stop()
    {
        if (World.Now >= _walkUntil)
            return;
        _walkUntil = 0;
        Scene.TellWalk(this, 0, 0);
    }

    private void Walk()
    {
        long until = Math.Min(World.Now, _walkUntil);
        if (until > _moved)
        {
            float step = _speed * (until - _moved) / 1000f;
            (X, Z) = (X + _way.X * step, Z + _way.Z * step);
            Y = Scene.HeightAt(X, Z, Y);
        }
        _moved = World.Now;
    }

    public static float Angle(float x, float z) => (MathF.Atan2(x, z) * 180 / MathF.PI + 360) % 360;
}
