/*
 * Shows one entity in the scene. The constructor puts up a plain body, a ground node, a plate and
 * fixed nodes, then asks for a model, which replaces the body once it comes. Tick moves Shown
 * toward the entity's place, turns the unit, dresses a player anew if his look version differs,
 * and brings shadow, plate and animators up to date. Walking and heading are read from Shown
 * against _lastShown, so _lastShown is set only at the end. Follow swaps the entity without
 * rebuilding a look that is the same.
 */
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>
/// One creature, person or player as one sees it: a plain body until its model has come, a name, a bar of life, and a
/// ring when it is the target. It glides to where the entity is and turns to where it goes or strikes.
/// </summary>
public sealed partial class UnitView
{
    private const float MiddleOfArch = 1.7f, ArchBreadth = 1.6f, TurnRate = 16, GlideRate = 12, MovingSpeed = 0.4f,
        SnapDistance = 5, RingSize = 1.1f;

    private readonly Palette _palette;
    private readonly GameDataStore _data;
    private readonly ModelLibrary _models;
    /// <summary>
    /// Stays 1 for players and portals; others take it from their row.
    /// </summary>
    private readonly float _modelScale = 1;
    private readonly SceneObject _ground;
    private readonly bool _isSelf;
    private SceneObject? _body;
    private MeshRenderer? _bodyRenderer;
    private SceneObject? _ring;
    private Vector3 _lastShown;
    /// <summary>
    /// False until the first Tick, which puts the unit straight in its place instead of gliding
    /// there from the origin.
    /// </summary>
    private bool _placed;
    private float _yaw;
    private bool _yawSet;
    private float _faceAt;
    /// <summary>
    /// In game time, like the clock value that Turn compares it with.
    /// </summary>
    private double _faceUntil;

    public UnitView(SceneObject parent, WorldEntity entity, bool isSelf, GameDataStore data, Palette palette, ModelLibrary models)
    {
        (Entity, _isSelf, _data, _palette, _models) = (entity, isSelf, data, palette, models);
        Object = new SceneObject($"unit {entity.Uid}", parent);
        GameDataStore.NpcInfo? row = entity.Kind == WorldEntity.Player ? null : data.Npc(entity.TemplateId);
        // Has to be known before BuildBody, which picks shape and material by it.
        IsPortal = row?.IsPortal == true;
        BuildBody();

        // Carries both shadow and ring, so one lean serves for the two.
        _ground = new SceneObject("ground", Object);
        _ground.Placement.LocalPosition = new Vector3(0, GroundLift, 0);
        (Height, Breadth) = IsPortal ? (MiddleOfArch, ArchBreadth) : (2, 0.4f);
        Plate = new NamePlate(Object, entity.Kind, palette) { Height = IsPortal ? 0.3f : 2.5f };
        // After Height, from which the places are measured, and before any model is asked for,
        // since Node relies on these nodes until one comes.
        BuildFixedNodes();
        if (entity.Kind == WorldEntity.Player)
            BuildPlayer();
        else if (row is not null && !IsPortal)
        {
            // A ratio of 0 or less counts as 1. Set before the callback below, as UseModel
            // multiplies by it.
            _modelScale = row.ModelRatio > 0 ? row.ModelRatio : 1;
            models.WhenReady(() =>
            {
                // The unit may have been removed during the wait.
                if (!Object.Alive)
                    return;
                // A look made of pieces comes first; without one the row's model is asked for.
                if (models.LookOf(entity.TemplateId) is { } look)
                    BuildLook(look);
                else
                    models.RequestNpc(entity.TemplateId, row.Model, (template, scale) => UseModel(template, scale));
            });
        }
    }

    public SceneObject Object { get; }

    public long Uid => Entity.Uid;

    public WorldEntity Entity { get; private set; }

    public bool IsPortal { get; }

    public NamePlate Plate { get; }

    /// <summary>How far it reaches up, in metres.</summary>
    public float Height { get; private set; }

    /// <summary>How far it reaches to each side, in metres.</summary>
    public float Breadth { get; private set; }

    /// <summary>Where it is drawn.</summary>
    public Vector3 Shown { get; private set; }

    public bool Alive => Object.Alive;

    /// <summary>The server may tell all about somebody anew. False when somebody else has his number now.</summary>
    public bool Follow(WorldEntity entity)
    {
        WorldEntity old = Entity;
        if (entity == old)
            return true;
        // A player may change his template and still be the same one, dressed anew; for others
        // another template means somebody else.
        bool sameKind = entity.TemplateId == old.TemplateId;
        if ((entity.Kind, entity.Name) != (old.Kind, old.Name) || (entity.Kind != WorldEntity.Player && !sameKind))
            return false;
        // Only whoever looks otherwise, or has yet to be dressed, is dressed anew.
        bool dressed = _lookVersion == old.LookVersion && sameKind && (entity.Gender, entity.Rider) == (old.Gender, old.Rider)
            && entity.Equip.SequenceEqual(old.Equip) && entity.Appearances.ToHashSet().SetEquals(old.Appearances);
        // With the same look the new version number is taken over, so Tick finds nothing to do; -1
        // makes it differ. Appearances are compared as sets, without regard to order, but
        // equipment in order.
        _lookVersion = dressed ? entity.LookVersion : -1;
        Entity = entity;
        return true;
    }

    /// <param name="own">Where the player's own game has moved it, and where he looks; none for others.</param>
    public void Tick((Vector3 At, float Face)? own, NavGrid? grid, string name, Camera camera)
    {
        Clock clock = Object.Scene!.Clock;
        float step = clock.GameStep;
        Vector3 target;
        if (own is { } self)
            target = self.At;
        else
        {
            // Others are placed by the real clock, while gliding and turning go by the game clock.
            // With a grid, the height comes from the ground.
            var (x, y, z) = Entity.PositionAt(clock.Real);
            target = new Vector3(x, grid is null ? y : Footing.Height(grid, x, z, y), z);
        }
        // A target that is no valid place leaves the unit where it was last drawn.
        if (!Footing.IsPlace(target))
            target = Shown;
        // The first place, the player's own moves and jumps of more than 5 are taken at once: 6
        // off gives 36 > 25 and snaps, 4 off gives 16 and glides.
        Shown = !_placed || own is not null || Vector3.DistanceSquared(target, Shown) > SnapDistance * SnapDistance
            ? target : Vector3.Lerp(Shown, target, Angles.Ease(GlideRate, step));
        // Otherwise the way from the origin would count as movement on the first call.
        if (!_placed)
            _lastShown = Shown;
        _placed = true;
        Object.Placement.LocalPosition = Shown;
        // Needs the old _lastShown to tell the way walked.
        Turn(step, clock.Game, own?.Face);
        if (Entity.Kind == WorldEntity.Player && Entity.LookVersion != _lookVersion)
            BuildPlayer();
        if (_ring is not null && Entity.Dead)
            _ring.Active = false;
        if (_shadow is not null)
            _shadow.Active = _hasShadow && !Entity.Dead;
        LeanGround(grid);
        Plate.Tick(Entity, name, camera);
        // Only while the plain body is shown; UseModel sets the renderer to null.
        if (_bodyRenderer is not null)
        {
            _bodyRenderer.Material = Entity.Dead ? _palette.Dead : BodyMaterial;
            _body!.Placement.LocalRotation = Entity.Dead && !IsPortal ? Angles.Turn(new Vector3(80, 0, 0)) : Quaternion.Identity;
        }
        if (_model is not null || _rider is not null)
        {
            // While the game clock stands still the step is 0, and so is the speed, instead of a
            // division by zero.
            float speed = step > 0 ? Vector3.Distance(Shown, _lastShown) / step : 0;
            // Death goes before movement. 0.01 in a step of 0.02 is a speed of 0.5, above 0.4, and
            // so a walk.
            int state = Entity.Dead ? ModelAnimator.Dead : speed > MovingSpeed ? ModelAnimator.Walk : ModelAnimator.Idle;
            _model?.Set(state);
            _rider?.Set(state);
        }
        _lastShown = Shown;
    }

    public void FaceToward(Vector3 point, float seconds)
    {
        Vector3 way = (point - Shown) with { Y = 0 };
        // Closer than 0.1 on the flat there is no direction to speak of, and an earlier request
        // stands.
        if (way.LengthSquared() >= 0.01f)
            FaceAngle(Angles.Of(way), seconds);
    }

    /// <summary>
    /// Only a wish: Turn lets the direction of walking go first and drops this when the time is up.
    /// </summary>
    public void FaceAngle(float degrees, float seconds) => (_faceAt, _faceUntil) = (degrees, Object.Scene!.Clock.Game + seconds);

    public void SetTargeted(bool targeted)
    {
        // Made when first needed, then only shown and hidden.
        if (targeted && _ring is null)
        {
            _ring = new SceneObject("target ring", _ground);
            // Grows with the model but doesn't shrink: scale 2 gives 2.2, scale 0.5 still 1.1.
            float size = MathF.Max(_modelScale, 1) * RingSize;
            _ring.Placement.LocalScale = new Vector3(size, 1, size);
            _ring.Add(new MeshRenderer
            {
                Mesh = _palette.RingMesh,
                Material = Entity.Kind == WorldEntity.Monster ? _palette.EnemyRing : _palette.FriendRing
            });
            _ring.Add<RingSpin>();
        }
        if (_ring is not null)
            _ring.Active = targeted && !Entity.Dead;
    }

    private void Turn(float step, double now, float? own)
    {
        Vector3 moved = (Shown - _lastShown) with { Y = 0 };
        float distance = moved.Length();
        // Walking decides first, then a facing asked for that hasn't run out, then the player's
        // own view or the entity's facing.
        float target = step > 0 && _yawSet && distance / step > MovingSpeed && distance > 0.001f ? Angles.Of(moved)
            : now < _faceUntil ? _faceAt
            : own ?? Entity.Face;
        // A number that isn't finite would stay in _yaw for good, as each turn builds on the last.
        if (!float.IsFinite(target))
            target = _yaw;
        // The first time it faces the target at once; after that it covers a share of the
        // difference, by the step.
        _yaw = _yawSet ? _yaw + Angles.Between(_yaw, target) * Angles.Ease(TurnRate, step) : target;
        _yawSet = true;
        Object.Placement.LocalRotation = Angles.Yaw(_yaw);
    }

    private Material BodyMaterial => IsPortal ? _palette.Portal : Entity.Kind switch
    {
        WorldEntity.Monster => _palette.Monster,
        WorldEntity.Player => _isSelf ? _palette.Self : _palette.Player,
        _ => Entity.IsGathering ? _palette.Gather : _palette.Npc,
    };

    private void BuildBody()
    {
        // The last value lifts the shape off the ground. For upright shapes it equals the vertical
        // scale, as 0.9 for the capsule, so the two change together.
        var (mesh, scale, height) = IsPortal ? (Palette.ShadowDisc, new Vector3(1.3f, 1, 1.3f), GroundLift)
            : Entity.Kind == WorldEntity.Monster ? (Palette.Sphere, new Vector3(1.1f, 0.8f, 1.1f), 0.8f)
            : Entity.Kind == WorldEntity.Player ? (Palette.Capsule, new Vector3(0.7f, 0.9f, 0.7f), 0.9f)
            : Entity.IsGathering ? (Palette.Cube, new Vector3(0.7f), 0.7f)
            : (Palette.Cylinder, new Vector3(0.6f, 1, 0.6f), 1);
        _body = Part("body", mesh, BodyMaterial, new Vector3(0, height, 0), scale);
        _bodyRenderer = _body.Get<MeshRenderer>();
        // Shows which way a round body faces. On the capsule it sits 0.99 up and 0.385 forward.
        if (!IsPortal && Entity.Kind != WorldEntity.Npc)
            Part("nose", Palette.Cube, _palette.Nose, new Vector3(0, 1.1f * scale.Y, 0.55f * scale.X),
                new Vector3(0.18f, 0.18f, 0.35f));
    }

    private SceneObject Part(string name, Mesh mesh, Material material, Vector3 at, Vector3 scale)
    {
        // Hangs directly on the unit, so UseModel removes it with the other children.
        var part = new SceneObject(name, Object);
        part.Placement.SetLocal(at, Quaternion.Identity, scale);
        part.Add(new MeshRenderer { Mesh = mesh, Material = material });
        return part;
    }
}
