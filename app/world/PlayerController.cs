using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>
/// Moves the player's own character and does what he wants: it walks by stick, after a target or to a point, strikes
/// what it reaches, and tells the server.
/// </summary>
public sealed class PlayerController(GameClient client, WorldState world, Clock clock)
{
    private const float WalkReportInterval = 0.25f, AttackInterval = 1, ChantMargin = 0.5f, PortalReach = 2.5f, CastGap = 0.05f,
        RouteRefresh = 1.5f, RouteGoalMoved = 2;
    private const float DeadZone = 0.1f, Arrived = 0.3f, AtCorner = 0.05f, DefaultSpeed = 4.75f,
        ReachMargin = 0.4f, LeastReach = 0.8f, GroundSkillReach = 3, PortalPause = 3, Beside = 3;

    private int _placedVersion = -1;
    private float _reportTimer;
    private float _attackTimer;
    private float _portalCooldown;
    private bool _walking;
    private bool _npcReached;
    private double _busyUntil;
    private (SkillRow Skill, long Target, Vector3 Point)? _held;
    private List<Vector3>? _route;
    private int _routeAt;
    private float _stride;
    private Vector3 _chaseGoal;
    private float _chaseRouteAge = float.MaxValue;
    private NavGrid? _nav;

    /// <summary>Somebody to talk to, or something to use, is near enough.</summary>
    public event Action<long>? NpcReached;

    public Vector3 Position { get; private set; }
    public float Face { get; private set; }

    /// <summary>Whom he has chosen; 0 for nobody.</summary>
    public long Target { get; private set; }

    /// <summary>The place to which he was sent, until he is there.</summary>
    public Vector3? Goal { get; private set; }

    public bool OnHisWay => Goal is not null;

    /// <summary>Where one can walk. With another scene everything that was under way ends.</summary>
    public NavGrid? Nav
    {
        get => _nav;
        set
        {
            if (value is null)
                (QueuedSkill, _held, Target, Goal, _route) = (null, null, 0, null, null);
            _nav = value;
        }
    }

    public GameDataStore.JobInfo Job { get; set; } = new(null);

    /// <summary>What he strikes with when he uses no skill: his job's, until another one is set.</summary>
    public int NormalAttack { get => field != 0 ? field : Job.NormalAttack; set; }
    public float NormalReach { get; set; } = 3;

    /// <summary>Waits until its target is near enough.</summary>
    public SkillRow? QueuedSkill { get; private set; }
    public float TalkReach { get; set; } = 3;

    public void Tick(float step, Vector2 stick, WorldView view)
    {
        if (world.Self is not { } self)
            return;
        if (world.SelfPlacedVersion != _placedVersion)
        {
            _placedVersion = world.SelfPlacedVersion;
            TakePlace(new Vector3(self.X, self.Y, self.Z), self.Face);
        }
        // A server may know nothing of heights.
        if (Nav?.WalkHeight(Position.X, Position.Z, Position.Y) is { } ground && !NavGrid.IsStep(Position.Y, ground))
            Position = Position with { Y = ground };
        _attackTimer -= step;
        _portalCooldown -= step;
        if (_held is { } held && clock.Game >= _busyUntil)
        {
            _held = null;
            Send(held.Skill, held.Target, held.Point);
        }
        if (self.Dead)
        {
            Goal = null;
            StopWalking();
            return;
        }
        float scale = 1;
        Vector3? way;
        if (stick.Length() is > DeadZone and var push)
        {
            Goal = null;
            var (sin, cos) = MathF.SinCos(WorldView.CameraYaw * MathF.PI / 180);
            way = new Vector3(stick.X * cos + stick.Y * sin, 0, -stick.X * sin + stick.Y * cos);
            scale = MathF.Min(1, push);
        }
        else
            way = FollowTarget(view, step) ?? TowardGoal();
        if (way is { } direction && direction.LengthSquared() > 0.0001f)
            Walk(Vector3.Normalize(direction), scale, step, self);
        else
            StopWalking();
    }

    public void MoveTo(Vector3 point)
    {
        (Target, QueuedSkill, Goal) = (0, null, point);
        _route = PathFinder.Find(Nav, Position, point, reach: Beside);
        // Whoever is followed next is not at the end of this route.
        (_routeAt, _chaseRouteAge) = (0, float.MaxValue);
    }

    /// <summary>The living creature that is nearest, within a range; 0 when there is none.</summary>
    public long NearestMonster(float range)
    {
        long nearest = 0;
        float best = range;
        foreach (WorldEntity entity in world.Entities.Values)
        {
            if (entity is not { Kind: WorldEntity.Monster, Dead: false })
                continue;
            float distance = DistanceTo(entity);
            if (distance < best)
                (best, nearest) = (distance, entity.Uid);
        }
        return nearest;
    }

    public void Select(long uid)
    {
        if (uid != Target)
            _npcReached = false;
        Target = uid;
        Goal = null;
        if (world.Entities.TryGetValue(uid, out WorldEntity? entity) && entity.Kind == WorldEntity.Monster)
            client.LockEnemy(uid);
    }

    public void ClearTarget() => (QueuedSkill, Target) = (null, 0);

    /// <summary>A person who has been talked to is no longer walked after; choosing him again begins anew.</summary>
    public bool HasReached(long uid) => Target == uid && _npcReached;

    /// <param name="range">Within it the nearest creature is meant, when none is chosen.</param>
    public void UseSkill(SkillRow skill, float range)
    {
        if (world.Self is not { Dead: false })
            return;
        long target = IsLivingMonster(Target) ? Target : 0;
        if (!skill.NeedsTarget && !skill.OnGround)
        {
            Send(skill, target, Position);
            return;
        }
        if (target == 0)
            target = NearestMonster(range);
        if (target != 0)
        {
            Select(target);
            QueuedSkill = skill;
            return;
        }
        Vector3 aim = skill.OnGround
            ? Position + Angles.Direction(Face) * MathF.Min(skill.RangeMetres, GroundSkillReach) : Position;
        Send(skill, 0, aim);
    }

    /// <summary>The server has begun a cast of ours: it says how long we are busy.</summary>
    public void OnOwnCast(int chantMs, int skillMs)
    {
        float seconds = (Math.Max(chantMs, 0) + Math.Max(skillMs, 0)) / 1000f;
        _busyUntil = Math.Max(_busyUntil, clock.Game + seconds);
        _attackTimer = MathF.Max(_attackTimer, seconds + CastGap);
    }

    private void TakePlace(Vector3 at, float face)
    {
        Goal = null;
        // A gate may lead to another spot of the same place: he doesn't walk back into it.
        if (_portalCooldown > 0 && Vector3.Distance(at, Position) > PortalReach)
            ClearTarget();
        if (Footing.IsPlace(at) && float.IsFinite(face))
            (Position, Face) = (at, Angles.InTurn(face));
        else
            Log.Warn($"The server puts the player at {at}: he stays where he is");
    }

    private float DistanceTo(WorldEntity entity)
    {
        var (x, _, z) = entity.PositionAt(clock.Real);
        return Vector2.Distance(new Vector2(x, z), new Vector2(Position.X, Position.Z));
    }

    private bool IsLivingMonster(long uid) => world.Entities.TryGetValue(uid, out WorldEntity? entity)
        && entity is { Kind: WorldEntity.Monster, Dead: false };

    private Vector3? TowardGoal()
    {
        if (Goal is not { } goal)
            return null;
        Vector3 way = (goal - Position) with { Y = 0 };
        if (way.Length() >= Arrived)
            return NextLeg() ?? way;
        // His way up to a bridge may lead below it.
        if (!NavGrid.IsStep(Position.Y, goal.Y) && NextLeg() is { } leg)
            return leg;
        Goal = null;
        return null;
    }

    private void Walk(Vector3 way, float scale, float step, WorldEntity self)
    {
        float speed = self.MoveSpeed < 1 ? DefaultSpeed : self.MoveSpeed / 100f * SharedRules.SpeedFactor;
        _stride = speed * scale * step;
        Vector3 leg = way * _stride;
        Face = Angles.Of(way);
        // Along a wall one slides.
        if (!TryStep(leg) && !TryStep(leg with { Z = 0 }) && !TryStep(leg with { X = 0 }))
        {
            Goal = null;
            StopWalking();
            return;
        }
        // What the server tells of him next may say that he turns, and not where.
        (self.X, self.Y, self.Z) = (Position.X, Position.Y, Position.Z);
        _walking = true;
        _reportTimer -= step;
        if (_reportTimer > 0)
            return;
        _reportTimer = WalkReportInterval;
        client.Walk(Position.X, Position.Y, Position.Z, Face, stop: false);
    }

    private bool TryStep(Vector3 leg)
    {
        if (leg.LengthSquared() < 1e-8f)
            return false;
        float height = Position.Y + leg.Y;
        // Whoever was put where nobody can stand may leave it.
        if (Nav is { } nav && nav.WalkHeight(Position.X, Position.Z, Position.Y) is not null
            && !nav.CanWalk(Position.X, Position.Y, Position.Z, Position.X + leg.X, Position.Z + leg.Z, out height))
            return false;
        Position = new Vector3(Position.X + leg.X, height, Position.Z + leg.Z);
        return true;
    }

    private void StopWalking()
    {
        if (!_walking)
            return;
        _walking = false;
        _reportTimer = 0;
        client.Walk(Position.X, Position.Y, Position.Z, Face, stop: true);
    }

    private Vector3? FollowTarget(WorldView view, float step)
    {
        if (Target == 0 || !world.Entities.TryGetValue(Target, out WorldEntity? entity)
            || !view.TryGetView(Target, out UnitView? unit))
            return null;
        Vector3 way = (unit.Shown - Position) with { Y = 0 };
        float distance = way.Length();
        if (unit.IsPortal)
        {
            if (distance > PortalReach)
                return SteerTo(unit.Shown, step, PortalReach);
            if (_portalCooldown <= 0)
            {
                _portalCooldown = PortalPause;
                StopWalking();
                client.EnterPortal(Target, Position.X, Position.Y, Position.Z);
            }
            return null;
        }
        switch (entity.Kind)
        {
            case WorldEntity.Monster when entity.Dead:
                QueuedSkill = null;
                return null;
            case WorldEntity.Monster:
                float reach = MathF.Max(LeastReach,
                    (QueuedSkill is { } queued ? MathF.Max(1, queued.RangeMetres) : NormalReach) - ReachMargin);
                if (distance > reach)
                    return SteerTo(unit.Shown, step, reach);
                StopWalking();
                if (distance > 0.01f)
                    Face = Angles.Of(way);
                Strike(unit.Shown);
                return null;
            case WorldEntity.Npc:
                QueuedSkill = null;
                if (_npcReached)
                    return null;
                if (distance > TalkReach)
                    return SteerTo(unit.Shown, step, TalkReach);
                _npcReached = true;
                StopWalking();
                if (distance > 0.01f)
                    Face = Angles.Of(way);
                NpcReached?.Invoke(Target);
                return null;
            default:
                QueuedSkill = null;
                return null;
        }
    }

    private void Strike(Vector3 aim)
    {
        if (QueuedSkill is { } skill)
        {
            QueuedSkill = null;
            Send(skill, Target, aim);
        }
        else if (_attackTimer <= 0 && clock.Game >= _busyUntil && _held is null)
        {
            _attackTimer = AttackInterval;
            client.CastSkill(NormalAttack, Target, aim.X, aim.Y, aim.Z, Face);
        }
    }

    /// <summary>
    /// Straight if one can, else along a route. A search is not repeated every frame, whether it found a way or none.
    /// </summary>
    private Vector3 SteerTo(Vector3 goal, float step, float reach)
    {
        Vector3 straight = (goal - Position) with { Y = 0 };
        if (Nav is not { } nav || nav.CanWalk(Position.X, Position.Y, Position.Z, goal.X, goal.Z, out _))
            return straight;
        _chaseRouteAge += step;
        if (_chaseRouteAge > RouteRefresh || Vector3.DistanceSquared(goal, _chaseGoal) > RouteGoalMoved * RouteGoalMoved)
        {
            _route = PathFinder.Find(nav, Position, goal, reach: reach - Arrived);
            (_routeAt, _chaseGoal, _chaseRouteAge) = (0, goal, 0);
        }
        return NextLeg() ?? straight;
    }

    private Vector3? NextLeg()
    {
        for (; _route is not null && _routeAt < _route.Count; _routeAt++)
        {
            Vector3 way = (_route[_routeAt] - Position) with { Y = 0 };
            if (way.Length() > Arrived || (way.Length() > MathF.Max(AtCorner, _stride / 2) && IsHeldAfter(_routeAt)))
                return way;
        }
        return null;
    }

    /// <summary>Whoever turns a little before a corner must not run into what he was to go around.</summary>
    private bool IsHeldAfter(int corner) => corner + 1 < _route!.Count && Nav is { } nav
        && !nav.CanWalk(Position.X, Position.Y, Position.Z, _route[corner + 1].X, _route[corner + 1].Z, out _);

    private void Send(SkillRow skill, long target, Vector3 point)
    {
        if (clock.Game < _busyUntil)
        {
            _held = (skill, target, point);
            return;
        }
        client.CastSkill(skill.Id, target, point.X, point.Y, point.Z, Face);
        _attackTimer = MathF.Max(AttackInterval, skill.ChantMs / 1000f + ChantMargin);
        _busyUntil = clock.Game + skill.ChantMs / 1000f;
    }
}
