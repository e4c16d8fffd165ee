/*
 * Loads effect models by name, clones them into the scene and settles where they stand, how they
 * turn, how fast they run and when they vanish. SpawnGfx puts one on a unit or on the ground;
 * ShowLine ties one from a unit to a target or a point. Both hand Load a callback that runs once
 * the template is there, copies it and ends in Start. The done callback gets the effect only after
 * Start has set its speed and end, and hears nothing of an effect that was dropped. Load and Copy
 * depend on Clear, which raises _cleared and destroys _stage.
 */
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>Putting one effect model into the world: on a unit or on the ground, turned, scaled, and gone in time.</summary>
public sealed partial class EffectPlayer
{
    private const float MinGfxSpeed = 0.01f, DefaultLife = 2;

    /// <summary>Holds the effects that hang on nobody.</summary>
    private SceneObject? _stage;

    /// <summary>How often all was cleared.</summary>
    private int _cleared;

    private void SpawnGfx(GfxEntry entry, UnitView? host, Vector3 ground, Vector3 way, float timeScale,
        Action<SceneObject>? done) => Load(entry.Name, template =>
    {
        // The host may have died while the model was loading. No host at all is fine: the effect
        // then stands on the ground.
        if (host is { Alive: false })
            return;
        SceneObject effect = Copy(template);
        if (!Place(effect, entry, host, ground, way))
        {
            effect.Destroy();
            return;
        }
        // A speed below MinGfxSpeed counts as not set and becomes 1. Dividing by the time scale
        // slows an effect whose cast is stretched: speed 1 at scale 2 gives 0.5.
        float speed = (entry.Speed < MinGfxSpeed ? 1 : entry.Speed) / (entry.ScaleTime && timeScale > 0 ? timeScale : 1);
        Start(effect, speed, entry.Life, done);
    });

    private void ShowLine(GfxEntry entry, UnitView source, UnitView? target, Vector3? point, Action<SceneObject>? done)
    {
        // A link to a target needs the target, any other line needs the point; without it the
        // model isn't even requested.
        if (entry.BindType == GfxEntry.LinkTarget ? target is null : point is null)
            return;
        Load(entry.Name, template =>
        {
            // Looked up only now, since the target may have died during loading. The line then
            // goes to the point, if there is one.
            SceneObject? far = entry.BindType == GfxEntry.LinkTarget && target is { Alive: true }
                ? target.Node(entry.LineTargetBind) : null;
            if (!source.Alive || (far is null && point is null))
                return;
            SceneObject effect = Copy(template);
            effect.Add(new LineLink(source.Node(entry.Bind), far, point ?? Vector3.Zero, entry));
            Start(effect, entry.Speed < MinGfxSpeed ? 1 : entry.Speed, entry.Life, done);
        });
    }

    /// <summary>What comes only when all has been cleared belongs to another place.</summary>
    private void Load(string name, Action<SceneObject> use)
    {
        // The count at the time of the request is kept and compared on arrival, so a model asked
        // for before a Clear is ignored after it.
        int cleared = _cleared;
        view.Models.RequestModel(name, template =>
        {
            if (cleared == _cleared)
                use(template);
        });
    }

    /// <summary>What its clips say goes on as long as it lives.</summary>
    private SceneObject Copy(SceneObject template)
    {
        // Clear destroys the stage but leaves the field set, so a dead one is replaced here just
        // like a missing one.
        if (_stage is not { Alive: true })
            _stage = new SceneObject("effects", view.Cam.Object.Scene!.Root);
        SceneObject effect = template.Clone(_stage);
        effect.Get<ModelAnimations>()?.PlayAll();
        return effect;
    }

    private static void Start(SceneObject effect, float speed, float life, Action<SceneObject>? done)
    {
        if (MathF.Abs(speed - 1) > 1e-5f)
        {
            foreach (Particles particles in effect.Collect<Particles>())
                particles.SimulationSpeed *= speed;
            foreach (ClipPlayer clip in effect.Collect<ClipPlayer>())
                clip.Speed *= speed;
        }
        // Life is given at normal speed, so it is divided by the real one: 2 seconds at speed 0.5
        // last 4.
        effect.DestroyAfter((life > 0 ? life : NaturalLife(effect)) / speed);
        done?.Invoke(effect);
    }

    /// <summary>
    /// The longest particle system decides. One that doesn't loop also gets the lifetime of its
    /// last particles: delay 0.5, duration 1 and lifetime 2 make 3.5, but 1.5 when it loops.
    /// Without particles it is DefaultLife.
    /// </summary>
    private static float NaturalLife(SceneObject effect)
    {
        float longest = 0;
        foreach (Particles particles in effect.Collect<Particles>())
            longest = MathF.Max(longest, particles.Settings.StartDelay + particles.Settings.Duration
                + (particles.Settings.Loop ? 0 : particles.Settings.Lifetime));
        return longest > 0 ? longest : DefaultLife;
    }

    /// <summary>
    /// False means that the effect should take its direction from a host that is missing or has no
    /// model; the caller then destroys the copy.
    /// </summary>
    private static bool Place(SceneObject effect, GfxEntry entry, UnitView? host, Vector3 ground, Vector3 way)
    {
        var (offset, scale, rotation) = entry.Pick();
        if (entry.DirType == GfxEntry.DirBind && host is not { HasModel: true })
            return false;
        SceneObject? node = host?.Node(entry.Bind);
        Vector3 facing = entry.DirType switch
        {
            GfxEntry.DirAwayFromAttacker => -way,
            GfxEntry.DirWorld => Vector3.UnitZ,
            GfxEntry.DirBind => node?.Placement.Forward ?? Vector3.UnitZ,
            _ => way,
        };
        // A direction of almost no length can't be looked along, so it gives way to the Z axis.
        if (facing.LengthSquared() <= 0.0001f)
            facing = Vector3.UnitZ;
        Placement place = effect.Placement;
        // The offset is turned by the bare direction (look); the entry's own rotation counts only
        // for how the effect itself is turned (faced).
        Quaternion look = Angles.Look(facing), faced = Angles.Turn(Angles.LookAngles(facing) + rotation);
        if (node is null)
        {
            place.Position = ground + offset;
            place.Rotation = faced;
        }
        else if (entry.BindType == GfxEntry.FollowPosAndRot)
        {
            // The parent comes first, because the local rotation and scale set afterwards are
            // meant relative to the node.
            effect.SetParent(node);
            place.Position = node.Placement.Position + Vector3.Transform(offset, look);
            place.LocalRotation = Angles.Turn(rotation);
        }
        else
        {
            Vector3 bound = entry.DirType == GfxEntry.DirBind ? Angles.Parts(node.Placement.Rotation) : default;
            if (entry.BindType == GfxEntry.OnlyFollowPos)
            {
                place.Rotation = entry.DirType == GfxEntry.DirBind ? Angles.Turn(bound + rotation) : faced;
                // The offset turns with the node from now on: it is kept in the node's own space.
                effect.Add(new FollowNode(node, Vector3.Transform(offset, Quaternion.Conjugate(node.Placement.Rotation) * look)));
            }
            else
            {
                place.Position = node.Placement.Position + Vector3.Transform(offset, look);
                // Only the Y part of the entry's rotation is added to the node's angles here; the
                // following kind above adds all three.
                place.Rotation = entry.DirType == GfxEntry.DirBind ? Angles.Turn(bound + rotation with { X = 0, Z = 0 }) : faced;
            }
        }
        place.LocalScale = scale;
        return true;
    }
}
