/*
 * Reads the extras of a glTF node and hangs matching components on the object made for it. Add
 * looks for three named sections and passes each one found to its own builder; these take single
 * fields through Single, Floats and ColorOf. The casts and tests give null, a fallback or an empty
 * list for a wrong type instead of throwing, so odd extras don't cost the node its other parts.
 */
using System.Text.Json.Nodes;

namespace OrrinKRAE.Engine;

/// <summary>
/// What a model's file says beyond the format: clouds of particles, lines, and the light of a place.
/// What is absent or odd counts as not said.
/// </summary>
internal static class ModelExtras
{
    public static void Add(SceneObject made, JsonNode? extras)
    {
        // Null extras, or a section that isn't an object, come back from Part as null, and nothing
        // is added.
        if (Part(extras, "particles") is { } particles)
            made.Add(Particles(particles));
        if (Part(extras, "line") is { } line)
            made.Add(Line(line));
        if (Part(extras, "air") is { } air)
            made.Add(Air(air));
    }

    /// <summary>
    /// One entry that isn't a number empties the whole result, so callers never see a shortened
    /// list whose places have shifted.
    /// </summary>
    public static float[] Floats(JsonNode? extras, string name) =>
        (extras as JsonObject)?[name] is JsonArray list
            && list.All(item => item is JsonValue value && value.TryGetValue(out float _))
            ? [.. list.Select(item => (float)item!)]
            : [];

    private static JsonObject? Part(JsonNode? extras, string name) => (extras as JsonObject)?[name] as JsonObject;

    private static float Single(JsonObject data, string name, float fallback) =>
        data[name] is JsonValue value && value.TryGetValue(out float number) ? number : fallback;

    private static Particles Particles(JsonObject data)
    {
        // Is uses this for numbers: 0 is no and any other number yes. An absent field or a text
        // ends at the fallback, passed through as 1 or 0.
        float Get(string name, float fallback) => Single(data, name, fallback);
        // Some programs know only 1 and 0 for yes and no.
        bool Is(string name, bool fallback) => data[name] is JsonValue value && value.TryGetValue(out bool yes)
            ? yes : Get(name, fallback ? 1 : 0) != 0;
        var usual = new ParticleSettings();
        // Limits hold whatever the file says: a rate of 900 becomes 500, a negative one 0, and no
        // particle lives shorter than 0.02 seconds.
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

    private static Air Air(JsonObject data)
    {
        Air plain = Engine.Air.Plain;
        return new Air
        {
            Sun = ColorOf(data, "sun", plain.Sun), Sky = ColorOf(data, "sky", plain.Sky),
            Ground = ColorOf(data, "ground", plain.Ground),
            Haze = ColorOf(data, "haze", default) is { A: > 0 } haze ? haze : null,
        };
    }

    /// <summary>
    /// The blend adds the line's colour, weighted by its alpha, to what lies behind, so a line can
    /// only brighten the picture.
    /// </summary>
    private static LineStrip Line(JsonObject data) => new()
    {
        Width = Single(data, "width", 0.12f),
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
    /// Needs exactly four numbers; [1, 0.5, 0] has no alpha and gives the fallback.
    /// </summary>
    private static Color ColorOf(JsonObject data, string name, Color fallback) =>
        Floats(data, name) is [var r, var g, var b, var a] ? new Color(r, g, b, a) : fallback;
}
