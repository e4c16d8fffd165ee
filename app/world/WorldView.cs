/*
 * Shows the state of the world as a scene. Sync is the heart of it: it gives every entity a
 * UnitView under the same uid, drops the views of those that left, marks the target, moves the
 * camera after the player, arranges the name plates and lets the floating texts age. It moves
 * camera and texts by the clock's GameStep, so it is meant to run once a frame. Picking, attacks,
 * casts and damage numbers work on the views that the last Sync left, and do nothing for a uid
 * without a view.
 */
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>The world as one sees it: a camera, the ground, and a view of every unit.</summary>
public sealed class WorldView
{
    public const float CameraYaw = 35, CameraPitch = 52, MinZoom = 8, MaxZoom = 30;

    /// <summary>Only previews in panels draw on this layer.</summary>
    public const int PreviewLayer = 31;

    /// <summary>The arch of a gate stands behind the spot where one steps through, as the eye sees it.</summary>
    private const float ArchBehind = 1.3f;

    private const float ShakeStrength = 0.18f, AttackFaceSeconds = 0.9f, CastFaceMin = 0.6f, CastFaceMax = 4, CameraRate = 10,
        MiddleHeight = 0.8f, NumberHeight = 2.2f;

    /// <summary>
    /// ShowDamage drops the oldest text when this many are up.
    /// </summary>
    private const int MostFloats = 100;

    private static readonly Color Night = new(0.08f, 0.06f, 0.12f), Sky = new(0.62f, 0.74f, 0.86f);

    private readonly Host _host;
    private readonly Dictionary<long, UnitView> _views = [];
    /// <summary>
    /// The text of each unit's plate with the values it was made from, so that NameOf can tell when
    /// it is out of date.
    /// </summary>
    private readonly Dictionary<long, (string Own, long Template, int Level, string Shown)> _names = [];
    /// <summary>
    /// Used only within Sync, which empties it first; it is a field so that no new list is made
    /// each time.
    /// </summary>
    private readonly List<long> _gone = [];
    private readonly List<FloatingText> _floats = [];
    private readonly Palette _palette = new();
    private readonly SceneObject _root;
    private readonly SceneObject _units;
    private readonly Occluders _occluders;
    private readonly NamePlates _plates;
    private long _targeted;
    /// <summary>
    /// The moment on the game clock when the shake ends; FollowCamera divides what is left by the
    /// whole length to let it fade.
    /// </summary>
    private double _shakeUntil;
    private float _shakeLength;

    public WorldView(Host host)
    {
        _host = host;
        _root = new SceneObject("world", host.Scene.Root);
        Models = new ModelLibrary(host.Files);
        Map = new MapRenderer(host.Files, new SceneObject("map", _root));
        _occluders = new Occluders(Map);
        _units = new SceneObject("units", _root);
        // The mask has every bit set but that of layer 31, so previews never show up in the world.
        Cam = new SceneObject("camera",
            _root).Add(new Camera { FieldOfView = 45, Near = 0.3f, Far = 160, Mask = ~(1u << PreviewLayer) });
        _plates = new NamePlates(Cam);
        // The camera is turned only here. FollowCamera reads its direction and PickUnit counts on
        // CameraYaw, so a camera that turns would need changes in both.
        Cam.Object.Placement.LocalRotation = Angles.Turn(new Vector3(CameraPitch, CameraYaw, 0));
        UseSky(false);
    }

    public ModelLibrary Models { get; }
    public MapRenderer Map { get; }
    public Camera Cam { get; }

    /// <summary>How far the camera is from the player.</summary>
    public float Zoom { get; set; } = 16;

    public Dictionary<long, UnitView>.ValueCollection Views => _views.Values;

    public void UseSky(bool real)
    {
        // The fog takes the colour of the background and is full at 150 or 120, before the far
        // plane at 160, so distant ground fades out instead of being cut off.
        Cam.Background = real ? Sky : Night;
        Daylight light = _host.Scene.Daylight;
        (light.Fog, light.FogColor, light.FogStart, light.FogEnd) = (true, Cam.Background, real ? 70 : 45, real ? 150 : 120);
    }

    public void Clear()
    {
        foreach (UnitView view in _views.Values)
            view.Object.Destroy();
        foreach (FloatingText text in _floats)
            text.Destroy();
        _views.Clear();
        _names.Clear();
        _floats.Clear();
        // The marked view is gone with the rest, so no uid may be remembered as marked.
        _targeted = 0;
    }

    public void Sync(WorldState world, GameDataStore data, Vector3 selfPos, long target, float selfFace)
    {
        // The player stands on the ground of the grid, if there is one. The vector is a copy, so
        // the caller keeps his own height, while the own view, the camera and the plates below use
        // this one.
        if (Map.Grid is { } grid)
            selfPos.Y = Footing.Height(grid, selfPos.X, selfPos.Z, selfPos.Y);
        foreach (var (uid, entity) in world.Entities)
        {
            bool own = uid == world.SelfId;
            // When Follow returns false the view no longer suits its entity: it is destroyed and a
            // new one is made below under the same uid.
            if (_views.TryGetValue(uid, out UnitView? view) && !view.Follow(entity))
            {
                view.Object.Destroy();
                view = null;
            }
            if (view is null)
                _views[uid] = view = new UnitView(_units, entity, own, data, _palette, Models);
            // Only the own unit is given a place and a facing from the caller; the others get null
            // and rely on what Follow took from the entity.
            view.Tick(own ? (selfPos, selfFace) : null, Map.Grid, NameOf(uid, entity, data), Cam);
        }
        _gone.Clear();
        foreach (long uid in _views.Keys)
        {
            if (!world.Entities.ContainsKey(uid))
                _gone.Add(uid);
        }
        foreach (long uid in _gone)
        {
            _views[uid].Object.Destroy();
            _views.Remove(uid);
            // The name goes with the view, or the cache would grow with everybody who ever passed
            // by.
            _names.Remove(uid);
        }
        if (_targeted != target)
        {
            // The former target may have left in the loop above, so its view is looked up and not
            // taken for granted.
            if (_views.TryGetValue(_targeted, out UnitView? old))
                old.SetTargeted(false);
            _targeted = target;
        }
        // Marked at every call and not only on a change, because the view may have been rebuilt
        // just now, or may appear later than the target was chosen.
        if (_views.TryGetValue(target, out UnitView? chosen))
            chosen.SetTargeted(true);
        // The camera moves before the plates are arranged, so that they fit the picture of this
        // frame.
        FollowCamera(selfPos);
        if (_host.WorldFont is { } font)
            _plates.Arrange(Views, target, selfPos, font);
        float step = _host.Clock.GameStep;
        // Runs backwards, because RemoveAt moves only later texts, which have had their turn.
        for (int i = _floats.Count - 1; i >= 0; i--)
        {
            if (_floats[i].Tick(step, Cam))
                continue;
            _floats[i].Destroy();
            _floats.RemoveAt(i);
        }
    }

    public static string NameOf(WorldEntity entity, GameDataStore data)
    {
        string name = BareNameOf(entity, data);
        if (entity.Kind != WorldEntity.Monster)
            return name;
        // A level below 1 means that the entity brings none, and that of its template counts. With
        // 0 and a template of level 7 the name ends in "Lv.7"; without a template row it stays
        // bare.
        int level = entity.Level >= 1 ? entity.Level : data.Npc(entity.TemplateId)?.Level ?? 0;
        return level > 0 ? $"{name}  Lv.{level}" : name;
    }

    /// <summary>The name without a level.</summary>
    public static string BareNameOf(WorldEntity entity, GameDataStore data) =>
        entity.Kind != WorldEntity.Player && data.Npc(entity.TemplateId) is { Name.Length: > 0 } row ? row.Name : entity.Name;

    public bool TryGetView(long uid, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out UnitView? view) =>
        _views.TryGetValue(uid, out view);

    /// <summary>
    /// A new shake replaces the running one, even if that would have lasted longer.
    /// </summary>
    public void Shake(float seconds)
    {
        _shakeLength = Math.Clamp(seconds, 0.05f, 1.5f);
        _shakeUntil = _host.Clock.Game + _shakeLength;
    }

    /// <summary>
    /// The unit that a tap means, or 0: it lies on its name, on its figure or just beside it. A finger may miss it by more, but
    /// not its middle by far: the ground between people is free.
    /// </summary>
    public long PickUnit(Vector2 screen, long selfId, bool finger)
    {
        // 60 pixels in a window 720 high.
        float reach = 90 * _host.Screen.Scale, best = float.MaxValue;
        long picked = 0;
        // For a portal the upper end of the line is moved 1.3 along the view, so that the line
        // leads to the arch and not straight up from the step.
        Vector3 arch = Angles.Direction(CameraYaw) * ArchBehind;
        foreach (var (uid, view) in _views)
        {
            if (uid == selfId)
                continue;
            Vector3 feet = Cam.ToScreen(view.Shown),
                top = Cam.ToScreen(view.Shown + Vector3.UnitY * view.Height + (view.IsPortal ? arch : Vector3.Zero));
            // A point that isn't in front of the camera has no useful place on the screen.
            if (feet.Z <= 0 || top.Z <= 0)
                continue;
            var from = new Vector2(feet.X, feet.Y);
            Vector2 up = new Vector2(top.X, top.Y) - from;
            float along = Math.Clamp(Vector2.Dot(screen - from, up) / MathF.Max(up.LengthSquared(), 1), 0, 1);
            float distance = Vector2.Distance(from + up * along, screen);
            Vector3 middle = Cam.ToScreen(view.Shown + Vector3.UnitY * MiddleHeight);
            // A hit on a name ends the search, even if another figure is nearer to the tap.
            if (view.Plate.Named && _host.WorldFont is { } font && view.Plate.Place(Cam, font)?.Contains(screen) == true)
                return uid;
            // The breadth shrinks with the depth, so a quarter of the reach is the least that
            // counts for a far or thin unit.
            bool meant = distance < MathF.Max(view.Breadth * Cam.PixelsPerMetre(feet.Z), reach / 4)
                || (finger && Vector2.Distance(new Vector2(middle.X, middle.Y), screen) < reach);
            // Whoever was let in by the finger's reach is still ranked by the distance to his
            // line.
            if (meant && distance < best)
                (best, picked) = (distance, uid);
        }
        return picked;
    }

    /// <inheritdoc cref="MapRenderer.PickGround"/>
    public Vector3? PickGround(Vector2 screen) => Map.PickGround(Cam.ToRay(screen));

    public void ShowAttack(long source, long target)
    {
        if (!TryGetView(source, out UnitView? view))
            return;
        // Without another unit to look at, the attack still plays in the present direction.
        if (target != 0 && target != source && TryGetView(target, out UnitView? other))
            view.FaceToward(other.Shown, AttackFaceSeconds);
        view.PlayAttack();
    }

    public void FaceCast(CastNotice cast)
    {
        if (!TryGetView(cast.SourceId, out UnitView? view))
            return;
        // Negative times count as 0. 1500 and 300 ms give 1.8 s, 200 ms alone is raised to 0.6 s,
        // and 6000 ms is cut to 4 s.
        float seconds = Math.Clamp((Math.Max(cast.ChantMs, 0) + Math.Max(cast.SkillMs, 0)) / 1000f, CastFaceMin, CastFaceMax);
        // Another unit in view comes first, then the point on the ground; X and Z both 0 mean that
        // there is no point, and the angle of the cast is used.
        if (cast.TargetId != 0 && cast.TargetId != cast.SourceId && TryGetView(cast.TargetId, out UnitView? other))
            view.FaceToward(other.Shown, seconds);
        else if (cast.TargetX == 0 && cast.TargetZ == 0)
            view.FaceAngle(cast.Face, seconds);
        else
            view.FaceToward(new Vector3(cast.TargetX, cast.TargetY, cast.TargetZ), seconds);
    }

    public void ShowDamage(long target, string text, Color color, float scale)
    {
        if (!TryGetView(target, out UnitView? view))
            return;
        // Nobody reads more of them at once.
        if (_floats.Count == MostFloats)
        {
            // New texts are added at the end, so the first is the oldest.
            _floats[0].Destroy();
            _floats.RemoveAt(0);
        }
        // Scattered by up to 0.3, so that numbers that come together don't cover one another.
        Vector3 at = view.Shown + new Vector3(0, NumberHeight, 0) + RandomInBall() * 0.3f;
        _floats.Add(new FloatingText(_root, at, text, color, scale, Cam));
    }

    /// <summary>Names change rarely: the text is made again only when its level or source did.</summary>
    private string NameOf(long uid, WorldEntity entity, GameDataStore data)
    {
        if (!_names.TryGetValue(uid, out var known) || known.Own != entity.Name || known.Template != entity.TemplateId
            || known.Level != entity.Level)
            _names[uid] = known = (entity.Name, entity.TemplateId, entity.Level, NameOf(entity, data));
        return known.Shown;
    }

    private static Vector3 RandomInBall()
    {
        // Draws from the cube around the ball until a point lies inside, which spreads them
        // evenly. The ball fills about 52 percent of the cube, so two tries are usual.
        while (true)
        {
            var at = new Vector3(Random.Shared.NextSingle(), Random.Shared.NextSingle(), Random.Shared.NextSingle()) * 2
                - Vector3.One;
            if (at.LengthSquared() <= 1)
                return at;
        }
    }

    private void FollowCamera(Vector3 focus)
    {
        Placement eye = Cam.Object.Placement;
        // Going back by Zoom from a point 1 above the focus keeps that point in the middle of the
        // picture.
        Vector3 wanted = focus + Vector3.UnitY - eye.Forward * Zoom;
        Vector3 at = Vector3.Lerp(eye.LocalPosition, wanted, Angles.Ease(CameraRate, _host.Clock.GameStep));
        double left = _shakeUntil - _host.Clock.Game;
        // The shake fades evenly: halfway through, the offset is at most 0.09 of the full 0.18.
        eye.LocalPosition = left > 0 ? at + RandomInBall() * (ShakeStrength * (float)left / MathF.Max(_shakeLength, 0.01f)) : at;
        _occluders.Thin(eye.LocalPosition, focus);
    }
}
