/*
 * Puts loaded models in place of a unit's plain body and refits whatever depends on their shape.
 * BuildPlayer and BuildLook each raise _generation and fetch models through Load, which drops an
 * answer that belongs to an earlier look. The main model goes through UseModel: it clears what was
 * shown, then sets the animator, height, shadow and fixed nodes in that order. Clothes and a rider
 * come later by further loads, and each refits the label. Node, RealNode and MountNode look up
 * places on the result.
 */
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>Models: bodies and what they wear, mounts with their riders, and the places on them where effects hang.</summary>
public sealed partial class UnitView
{
    private const string RootFixed = "DRootFixed", BodyFixed = "DBodyFixed", HeadFixed = "DHeadPointFixed";
    private const float RidePuffSeconds = 2, GroundLift = 0.16f, ShadowScale = 1.25f, ShadowMin = 0.6f, ShadowMax = 4.5f,
        SolidHeight = 0.15f, HeadTopAbove = 0.2f, StandInBody = 0.5f, StandInHead = 0.85f, MinBodyHeight = 0.2f;

    /// <summary>
    /// Node's answers by name. They depend on the model and on the rider, so the cache is cleared
    /// when either is put in place.
    /// </summary>
    private readonly Dictionary<string, SceneObject> _nodes = new(StringComparer.Ordinal);
    private ModelAnimator? _model;
    private ModelAnimator? _rider;
    private SceneObject? _riderRoot;
    private SceneObject? _pivot;
    private SceneObject? _shadow;
    /// <summary>
    /// Starts so far off that the first call of LeanGround with a grid has to work out the lean.
    /// </summary>
    private Vector3 _leantAt = new(float.MaxValue);
    private Quaternion _lean = Quaternion.Identity;
    private SceneObject? _bodyFixed;
    private SceneObject? _headFixed;
    private SceneObject? _headTop;
    private long _shownRider;
    /// <summary>
    /// The look version last asked for. Follow sets -1 to make Tick dress a player anew.
    /// </summary>
    private int _lookVersion = -1;
    /// <summary>
    /// Number of the current look; a callback that remembers another number comes too late.
    /// </summary>
    private int _generation;
    private bool _hasShadow;
    /// <summary>
    /// These three tell only whether the model has a node of that name. The place handed out is
    /// still the unit's own.
    /// </summary>
    private bool _hasRootFixed;
    private bool _hasBodyFixed;
    private bool _hasHeadFixed;

    public bool HasModel => Model is { Alive: true };

    /// <summary>What stands in for its plain body; another one after each change of clothes or mount.</summary>
    public SceneObject? Model { get; private set; }

    /// <summary>The same, but the rider on his mount.</summary>
    public SceneObject? Figure => _riderRoot is { Alive: true } ? _riderRoot : Model;

    /// <summary>
    /// The single | calls both animators even when the rider's has already said yes; || would leave
    /// the mount still.
    /// </summary>
    public bool PlayAnimation(string name, float seconds, bool loop) =>
        (_rider?.PlayNamed(name, seconds, loop) ?? false) | (_model?.PlayNamed(name, seconds, loop) ?? false);

    public void PlayAttack()
    {
        _model?.Attack();
        _rider?.Attack();
    }

    /// <summary>Where an effect hangs: the named place, or the nearest thing to it.</summary>
    public SceneObject Node(string? bind)
    {
        bind ??= "";
        if (!HasModel)
        {
            // Until a model is there the unit's own nodes stand in, and an unknown name means the
            // body. The nodes are never null here, since the constructor builds them before it
            // asks for a model.
            return bind switch
            {
                "" or "Root" or "DRoot" or "DSeat" or "DFootL" or "DFootR" or RootFixed => Object,
                "Head" or "DHeadPoint" or "DHeadPiont" or HeadFixed => _headFixed!,
                "HeadTop" or "HUDRoot" or "HUDDamage" => _headTop!,
                _ => _bodyFixed!,
            };
        }
        if (_nodes.TryGetValue(bind, out SceneObject? known) && known.Alive)
            return known;
        // A name that isn't found is remembered as the whole model. Without clearing the cache, it
        // would stay so even after a rider with such a place has sat down.
        return _nodes[bind] = (bind.Length > 0 ? Bone(bind) : null) ?? Model!;
    }

    /// <summary>The named place itself, or none; the unit's own root for no name.</summary>
    public SceneObject? RealNode(string bind) => bind.Length == 0 || !HasModel ? Object : Bone(bind);

    /// <summary>
    /// None for whoever is on foot. The rider is passed along because he hangs below the mount and
    /// has places with the same names.
    /// </summary>
    public SceneObject? MountNode(string bind) =>
        _riderRoot is not { Alive: true } rider || !HasModel ? null
            : bind.Length == 0 ? Model : PlayerLook.Place(Model!, bind, rider);

    /// <summary>
    /// For a rider his own places come before the mount's. A fixed name gives none if the model
    /// lacks it, and Node then falls back on the whole model.
    /// </summary>
    private SceneObject? Bone(string bind) => bind switch
    {
        RootFixed => _hasRootFixed ? Object : null,
        BodyFixed => _hasBodyFixed ? _bodyFixed : null,
        HeadFixed => _hasHeadFixed ? _headFixed : null,
        _ => (_riderRoot is { Alive: true } rider ? PlayerLook.Place(rider, bind) : null) ?? PlayerLook.Place(Model!, bind),
    };

    /// <summary>What arrives after the look has changed is dropped.</summary>
    private void Load(string name, Action<SceneObject> use)
    {
        // Taken when asking, compared when the model comes: if a player changes his hat twice in a
        // row, the first hat finds a higher number and is dropped.
        int generation = _generation;
        _models.RequestModel(name, template =>
        {
            if (!Object.Alive || generation != _generation)
                return;
            // Has to run before the refit, as the first load of a look sets Model in here by way
            // of UseModel.
            use(template);
            // A head or a hat makes it taller.
            FitLabel(Model!);
        });
    }

    private void BuildPlayer()
    {
        int generation = ++_generation;
        // Noted before the wait, not after it, or Tick would see a difference and start again on
        // each call until the models are ready.
        _lookVersion = Entity.LookVersion;
        _models.WhenReady(() =>
        {
            if (!Object.Alive || _generation != generation)
                return;
            // With no rider number, no row for it or no model to show, the player is built on
            // foot.
            MountRow? mount = Entity.Rider != 0 && _data.Rules.Mount(Entity.Rider) is { } row && _models.Has(row.Model)
                ? row : null;
            // Dust rises on getting on, getting off or changing mounts, but not when the unit
            // first appears, as it has no model then.
            if (_shownRider != Entity.Rider && HasModel)
                PuffOfDust();
            (_rider, _shownRider, _riderRoot) = (null, Entity.Rider, null);
            // UseModel gets the mount if there is one, otherwise the body. So _model moves the
            // mount and _rider, set by the last callback, moves the player on it.
            PlayerLook.Build(PlayerLook.Of(Entity, _data, _models), Entity.Gender, mount, template => UseModel(template, 1), Load,
                rider =>
                {
                    _riderRoot = rider;
                    // Names looked up before he sat down may point at the mount; now his own
                    // places come first.
                    _nodes.Clear();
                }, animator => _rider = animator);
        });
    }

    private void BuildLook(NpcLook look)
    {
        // Drops the loads of any earlier look, as in BuildPlayer.
        _generation++;
        Load(look.Body, template =>
        {
            if (UseModel(template, 1) is not { } root)
                return;
            PlayerLook.Dress(root, look.Pieces, Load);
            if (look.Idle.Length > 0)
                _model?.UseIdle(look.Idle);
        });
    }

    private void PuffOfDust() => _models.RequestModel(GameRules.RideFx, template =>
    {
        if (!Object.Alive)
            return;
        // Hangs on the scene's root, so it stays behind when the unit moves on and UseModel
        // doesn't clear it away with the unit's children.
        SceneObject puff = template.Clone(Object.Scene!.Root);
        puff.Get<ModelAnimations>()?.PlayAll();
        puff.Placement.Position = Object.Placement.Position;
        puff.Placement.Rotation = Object.Placement.Rotation;
        puff.DestroyAfter(RidePuffSeconds);
    });

    /// <summary>Shows a copy of a model in place of everything shown before.</summary>
    private SceneObject? UseModel(SceneObject template, float extraScale)
    {
        if (!Object.Alive)
            return null;
        _pivot?.Destroy();
        // The scale sits on a node between unit and model, so the model keeps its own placement
        // and the plate and ground are not scaled.
        _pivot = new SceneObject("model", Object);
        _pivot.Placement.LocalScale = new Vector3(_modelScale * extraScale);
        SceneObject model = template.Clone(_pivot);
        // Goes over a copy, as destroying changes the list. Pivot, plate and ground stay, the last
        // because shadow and ring hang on it. The fixed nodes go too and are built again below.
        foreach (SceneObject child in Object.Children.ToArray())
        {
            if (child != _pivot && child != Plate.Object && child != _ground)
                child.Destroy();
        }
        (_body, _bodyRenderer) = (null, null);
        _model = model.Get<ModelAnimations>() is { } clips ? new ModelAnimator(model, clips) : null;
        (Model, Height) = (model, 0);
        // Height was just set to 0, so the old model's size doesn't count in the maximum. This
        // comes before BuildFixedNodes, which reads Height.
        FitLabel(model);
        FitShadow(model);
        _nodes.Clear();
        BuildFixedNodes();
        return model;
    }

    private void FitLabel(SceneObject model)
    {
        Vector3 feet = Object.Placement.Position;
        Bounds box = PlayerLook.RoomOf(model)?.With(feet) ?? Bounds.At(feet);
        // Whoever sits while he is dressed will stand up again.
        Height = Math.Clamp(MathF.Max(Height, box.Max.Y - feet.Y), 0.5f, 12);
        // A quarter of both sides together is the mean half width: 1.2 by 0.8 gives 0.5.
        Breadth = Math.Clamp((box.Size.X + box.Size.Z) / 4, 0.3f, 4);
        Plate.Height = Math.Clamp(Height + 0.3f, 1.2f, 12);
    }

    /// <summary>On a slope the shadow and the ring lean with the ground, which would cut them otherwise.</summary>
    private void LeanGround(NavGrid? grid)
    {
        const float Reach = 0.6f, Moved = 0.15f;
        // Works it out again only after a move of 0.15; in between, or without a grid, the last
        // lean holds.
        if (grid is not null && Vector3.DistanceSquared(Shown, _leantAt) >= Moved * Moved)
        {
            _leantAt = Shown;
            // In this method Height means the ground at an offset from Shown, not the unit's
            // property.
            float Height(float x, float z) => Footing.Height(grid, Shown.X + x, Shown.Z + z, Shown.Y);
            // Compares the ground 0.6 to either side. If it rises by 0.6 along x over those 1.2,
            // the vector is (-0.6, 1.2, 0), which leans away from the rise.
            var normal = Vector3.Normalize(new Vector3(Height(-Reach, 0) - Height(Reach, 0), 2 * Reach,
                Height(0, -Reach) - Height(0, Reach)));
            // The shortest turn from straight up to the normal. Y is above 0 here, so the last
            // term stays above 1 and the length can't be zero.
            _lean = Quaternion.Normalize(new Quaternion(normal.Z, 0, -normal.X, 1 + normal.Y));
        }
        // The unit turns; the ground does not.
        _ground.Placement.Rotation = _lean;
    }

    private void FitShadow(SceneObject model)
    {
        // The box around it lies along the axes of the world: askew it would be wider than the unit is.
        Quaternion turn = Object.Placement.LocalRotation;
        Object.Placement.LocalRotation = Quaternion.Identity;
        Bounds box = Bounds.At(Object.Placement.Position);
        bool solid = false;
        foreach (Renderer renderer in model.Collect<Renderer>())
        {
            if (renderer is not (MeshRenderer or SkinnedRenderer))
                continue;
            Bounds part = renderer.AtRest;
            box = box.With(part);
            // One part taller than 0.15 is enough; a model of flat parts only gets no shadow.
            solid |= part.Size.Y > SolidHeight;
        }
        Object.Placement.LocalRotation = turn;
        // Kept in a field because Tick sets the shadow's Active on each call and would otherwise
        // show it again.
        _hasShadow = solid;
        if (!solid)
        {
            if (_shadow is not null)
                _shadow.Active = false;
            return;
        }
        if (_shadow is null)
        {
            _shadow = new SceneObject("shadow", _ground);
            _shadow.Add(new MeshRenderer { Mesh = Palette.ShadowDisc, Material = Palette.ShadowMaterial });
        }
        // Half the longer side with a margin: 1.6 by 0.8 gives 1.6 / 2 * 1.25 = 1, held between
        // 0.6 and 4.5.
        float size = Math.Clamp(MathF.Max(box.Size.X, box.Size.Z) / 2 * ShadowScale, ShadowMin, ShadowMax);
        _shadow.Placement.LocalScale = new Vector3(size, 1, size);
    }

    /// <summary>Places that follow the unit but not its moves.</summary>
    private void BuildFixedNodes()
    {
        // Shares of the height serve where the model names no such places: a height of 2 gives
        // body 1 and head 1.7.
        float body = StandInBody * Height, head = StandInHead * Height, foot = Object.Placement.Position.Y;
        (_hasRootFixed, _hasBodyFixed, _hasHeadFixed) = (false, false, false);
        if (Model is { } model)
        {
            _hasRootFixed = model.FindNamed(RootFixed) is not null;
            _hasBodyFixed = model.FindNamed(BodyFixed) is not null;
            _hasHeadFixed = model.FindNamed(HeadFixed) is not null;
            if (model.FindNamed("DBody") is { } middle)
                body = MathF.Max(MinBodyHeight, middle.Placement.Position.Y - foot);
            // Measured from the feet, and never below the body's place.
            if (model.FindNamed("DHeadPoint") is { } top)
                head = MathF.Max(body, top.Placement.Position.Y - foot);
        }
        _bodyFixed = Fixed(_bodyFixed, BodyFixed, body);
        _headFixed = Fixed(_headFixed, HeadFixed, head);
        _headTop = Fixed(_headTop, "HeadTop", Height + HeadTopAbove);
    }

    /// <summary>
    /// Hangs on the unit itself, not on a bone, so animations don't shake it.
    /// </summary>
    private SceneObject Fixed(SceneObject? old, string name, float height)
    {
        old?.Destroy();
        var node = new SceneObject(name, Object);
        node.Placement.LocalPosition = new Vector3(0, height, 0);
        return node;
    }
}
