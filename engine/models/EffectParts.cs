/*
 * Turns JSON descriptions into ready components: particles, motion, air and line strips. Each
 * method reads its fields by name through GltfData and puts a default where a field is absent, so
 * a description needs to name only what differs. The methods share no state. The description has
 * to be a JSON object, since looking up a property on anything else throws.
 */
using System.Numerics;
using System.Text.Json;

namespace OrrinKRAE.Engine;

/// <summary>What effect models carry beside meshes: clouds of particles, lines, a movement of their own, and the light of a
/// place.</summary>
internal static class EffectParts
{
    public static Particles Particles(JsonElement data)
    {
        float Get(string name, float fallback) => GltfData.Single(data, name, fallback);
        // The fallback counts only for an absent field: a present value other than true, even the
        // number 1, means false.
        bool Is(string name, bool fallback) => data.TryGetProperty(name, out JsonElement value)
            ? value.ValueKind == JsonValueKind.True : fallback;
        // A fresh settings object supplies the defaults, so they are kept in ParticleSettings
        // alone.
        var usual = new ParticleSettings();
        // Rate and burst are held within their limits, and the cast cuts a burst of 2.9 down to 2.
        // Glow needs the Engine prefix because the bare name Particles means the method in this
        // class.
        return new Particles
        {
            SimulationSpeed = Get("simulation", 1),
            Material = Engine.Particles.Glow(Is("adds", true)),
            Settings = new ParticleSettings
            {
                StartDelay = Get("delay", usual.StartDelay),
                Duration = Get("duration", usual.Duration),
                Lifetime = MathF.Max(0.02f, Get("lifetime", usual.Lifetime)),
                Loop = Is("loop", usual.Loop),
                Rate = Math.Clamp(Get("rate", usual.Rate), 0, 500),
                Burst = (int)Math.Clamp(Get("burst", usual.Burst), 0, 300),
                Speed = Get("speed", usual.Speed),
                Radius = Get("radius", usual.Radius),
                Spread = Get("spread", usual.Spread),
                Ring = Is("ring", usual.Ring),
                Gravity = Get("gravity", usual.Gravity),
                Drag = Get("drag", usual.Drag),
                StartSize = Get("startSize", usual.StartSize),
                EndSize = Get("endSize", usual.EndSize),
                StartColor = ColorOf(data, "startColor", usual.StartColor),
                EndColor = ColorOf(data, "endColor", usual.EndColor),
                InWorld = Is("inWorld", usual.InWorld),
            },
        };
    }

    public static Motion Motion(JsonElement data)
    {
        // Only a list of exactly three numbers counts; any other length gives the zero vector.
        Vector3 Get(string name) => GltfData.Floats(data, name) is [var x, var y, var z] ? new Vector3(x, y, z) : default;
        return new Motion { Turn = Get("turn"), Sway = Get("sway"), Drift = Get("drift"),
            Seconds = MathF.Max(0.05f, GltfData.Single(data, "seconds", 2)), Phase = GltfData.Single(data, "phase", 0) };
    }

    public static Air Air(JsonElement data) => new()
    {
        Sun = ColorOf(data, "sun", Color.White), Sky = ColorOf(data, "sky", Color.White),
            Ground = ColorOf(data, "ground", Color.White), Haze = ColorOf(data, "haze", Color.White),
    };

    public static LineStrip Line(JsonElement data) => new()
    {
        Width = GltfData.Single(data, "width", 0.12f),
        Material = new Material
        {
            Shading = Shading.Particle,
            Color = ColorOf(data, "color", Color.White),
            Blend = (Blend.SourceAlpha, Blend.One),
            DoubleSided = true,
            Queue = Material.Transparent,
        },
    };

    /// <summary>
    /// Four numbers or the fallback: a colour of three isn't filled up with an alpha. An entry that
    /// isn't a number throws in GltfData.Floats.
    /// </summary>
    private static Color ColorOf(JsonElement data, string name, Color fallback) =>
        GltfData.Floats(data, name) is [var r, var g, var b, var a] ? new Color(r, g, b, a) : fallback;
}
