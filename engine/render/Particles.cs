/*
 * Simulates a cloud of short-lived dots on the processor and draws each as a quad that faces the
 * camera. Each frame first ages and moves the living, then lets new ones be born through Emit, as
 * the delay, burst, rate and duration allow. The living fill the first _count places of the array,
 * in no fixed order; Frame, Emit, Draw and WorldBounds rely on that. Positions are in the world or
 * in the object's space, depending on InWorld, and WorldOf hides the difference.
 */
using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>Many small soft dots.</summary>
public sealed class Particles : Renderer, IFrame
{
    private const int Most = 300;

    private static readonly Lazy<Texture> SoftDot = new(MakeDot);

    private Particle[] _particles = new Particle[16];
    private int _count;
    private float _time;
    /// <summary>
    /// Births due but not yet made. At 10 a second and 60 frames a second each frame adds about
    /// 0.17, so one is born about every sixth frame.
    /// </summary>
    private float _owed;
    private bool _burst;

    public ParticleSettings Settings { get; init; } = new();

    /// <summary>How fast its time runs.</summary>
    public float SimulationSpeed { get; set; } = 1;

    public override Bounds WorldBounds
    {
        get
        {
            Bounds box = Bounds.At(Object.Placement.Position);
            for (int i = 0; i < _count; i++)
                box = box.With(WorldOf(_particles[i]));
            // A corner lies about 0.71 of the size from the middle, so the whole size is enough in
            // every direction.
            var around = new Vector3(MathF.Max(Settings.StartSize, Settings.EndSize));
            return new Bounds(box.Min - around, box.Max + around);
        }
    }

    /// <summary>The usual look of a particle: bright where dots lie over one another.</summary>
    public static Material Glow(bool adds) => new()
    {
        Shading = Shading.Particle,
        Texture = SoftDot.Value,
        Blend = (Blend.SourceAlpha, adds ? Blend.One : Blend.OneMinusSourceAlpha),
        DoubleSided = true,
        Queue = Material.Transparent,
    };

    void IFrame.Frame()
    {
        float step = Object.Scene!.Clock.GameStep * SimulationSpeed;
        _time += step;
        // An exponential makes the slowing independent of the frame rate: with a drag of 1, one
        // step of 0.5 s leaves 0.61 of the speed, and so do two of 0.25 s.
        float drag = MathF.Exp(-Settings.Drag * step);
        // Backwards, because a dead particle is replaced by the last one, which has then already
        // had its step. Forwards, the one moved in would be skipped.
        for (int i = _count - 1; i >= 0; i--)
        {
            ref Particle particle = ref _particles[i];
            particle.Age += step;
            particle.Velocity = particle.Velocity * drag - new Vector3(0, Settings.Gravity * step, 0);
            particle.Position += particle.Velocity * step;
            if (particle.Age >= Settings.Lifetime)
                particle = _particles[--_count];
        }
        float running = _time - Settings.StartDelay;
        if (running < 0)
            return;
        // Also when the first frame takes longer than all of it.
        if (!_burst)
        {
            _burst = true;
            for (int i = 0; i < Settings.Burst; i++)
                Emit();
        }
        // Only births end here; those still alive go on ageing above. A loop keeps the rate going
        // but does not repeat the burst.
        if (running > Settings.Duration && !Settings.Loop)
            return;
        // However fast its time runs, more than can live are never owed.
        for (_owed = MathF.Min(_owed + Settings.Rate * step, Most); _owed >= 1; _owed--)
            Emit();
    }

    private void Emit()
    {
        if (_count == Most)
            return;
        // Doubles from 16 to 256, then stops at 300.
        if (_count == _particles.Length)
            Array.Resize(ref _particles, Math.Min(Most, _count * 2));
        Vector3 way = Settings.Ring ? RandomRim() : RandomDirection();
        // Between 0 and 1 the direction is shorter than one, so such particles are also slower: at
        // 0.5 a sideways way gives a length of 0.71.
        Vector3 direction = Vector3.Lerp(Vector3.UnitY, way, Settings.Spread);
        Vector3 start = way * Settings.Radius * (Settings.Ring ? 1 : Random.Shared.NextSingle());
        Vector3 velocity = direction * Settings.Speed * (0.6f + 0.4f * Random.Shared.NextSingle());
        if (Settings.InWorld)
        {
            // The velocity is turned and scaled with the object but not shifted by its position.
            Matrix4x4 world = Object.Placement.World;
            (start, velocity) = (Vector3.Transform(start, world), Vector3.TransformNormal(velocity, world));
        }
        _particles[_count++] = new Particle { Position = start, Velocity = velocity };
    }

    internal override void Draw(WorldPainter painter, Camera camera)
    {
        Placement eye = camera.Object.Placement;
        Vector3 right = eye.Right, up = eye.Up;
        Span<WorldPainter.QuadVertex> corners = painter.Quads(_count);
        for (int i = 0; i < _count; i++)
        {
            // Frame removes whatever reaches its lifetime, so this runs from 0 at birth to just
            // below 1.
            float way = _particles[i].Age / Settings.Lifetime;
            float half = (Settings.StartSize + (Settings.EndSize - Settings.StartSize) * way) / 2;
            uint color = Color.Mix(Settings.StartColor, Settings.EndColor, way).Packed;
            Vector3 at = WorldOf(_particles[i]), x = right * half, y = up * half;
            corners[i * 4] = new(at - x - y, color, new Vector2(0, 1));
            corners[i * 4 + 1] = new(at - x + y, color, new Vector2(0, 0));
            corners[i * 4 + 2] = new(at + x + y, color, new Vector2(1, 0));
            corners[i * 4 + 3] = new(at + x - y, color, new Vector2(1, 1));
        }
        painter.DrawQuads(_count, Material);
    }

    /// <summary>
    /// A cloned cloud starts empty and from time zero, with an array of its own; a shared one would
    /// let two clouds overwrite each other's particles.
    /// </summary>
    protected internal override void OnCloned(Func<SceneObject, SceneObject> copyOf) =>
        (_particles, _count, _time, _owed, _burst) = (new Particle[16], 0, 0, 0, false);

    private Vector3 WorldOf(in Particle particle) =>
        Settings.InWorld ? particle.Position : Vector3.Transform(particle.Position, Object.Placement.World);

    private static Vector3 RandomRim()
    {
        var (sin, cos) = MathF.SinCos(Random.Shared.NextSingle() * MathF.Tau);
        return new Vector3(sin, 0, cos);
    }

    private static Vector3 RandomDirection()
    {
        // An even choice of height spreads the points evenly over the ball; an even choice of
        // angle would crowd them at the poles.
        float y = Random.Shared.NextSingle() * 2 - 1, turn = Random.Shared.NextSingle() * MathF.Tau;
        float around = MathF.Sqrt(1 - y * y);
        return new Vector3(around * MathF.Cos(turn), y, around * MathF.Sin(turn));
    }

    private static Texture MakeDot()
    {
        const int size = 32;
        var dot = new Texture(size, size);
        for (int i = 0; i < size * size; i++)
        {
            float away = Vector2.Distance(new Vector2(i % size + 0.5f, i / size + 0.5f), new Vector2(size / 2f)) / (size / 2f);
            float alpha = MathF.Max(0, 1 - away);
            // A smooth fall from the middle to the rim: halfway out alpha is 0.5 and the byte 127.
            // All four channels get the same value, which is white with its alpha multiplied in.
            dot.Pixels.AsSpan(i * 4, 4).Fill((byte)(alpha * alpha * (3 - 2 * alpha) * 255));
        }
        return dot;
    }

    private struct Particle
    {
        public Vector3 Position;
        public Vector3 Velocity;
        public float Age;
    }
}
