/*
 * Turns a SharpGLTF animation into an AnimationClip. Read gathers the channels into one track per
 * node, and Keys converts each sampler to times and values that are meant to be joined by straight
 * lines. Values pass through Vector4, so that one curve formula serves vectors and quaternions,
 * and are mirrored on the way back where the axis change asks for it. A clip that moves no shown
 * node, or a sampler without keys, throws and so ends the whole clip.
 */
using System.Numerics;
using SharpGLTF.Schema2;

namespace OrrinKRAE.Engine;

/// <summary>Reads a clip of a model's file. Jumps and curves from key to key become straight ways between more keys.</summary>
internal static class ModelClip
{
    /// <summary>
    /// Curves get a key about every thirtieth of a second, but at most 60 steps between two keys: a
    /// span of 3 seconds is cut into steps of 0.05.
    /// </summary>
    private const float SmoothStep = 1 / 30f;
    private const int MostSteps = 60;

    /// <param name="pathOf">None for a node that isn't shown.</param>
    public static AnimationClip Read(Animation animation, Func<Node, string?> pathOf)
    {
        var tracks = new Dictionary<Node, AnimationClip.Track>();
        foreach (AnimationChannel channel in animation.Channels)
        {
            if (channel is not { TargetNode: { } node, TargetNodePath: not PropertyPath.weights })
                continue;
            if (!tracks.TryGetValue(node, out AnimationClip.Track? track))
            {
                if (pathOf(node) is not { } path)
                    continue;
                tracks[node] = track = new AnimationClip.Track { Path = path };
            }
            switch (channel.TargetNodePath)
            {
                case PropertyPath.translation:
                    track.Positions = Keys(channel.GetTranslationSampler(), at => at.AsVector4(),
                        at => ModelFile.Mirror(at.AsVector3()));
                    break;
                case PropertyPath.rotation:
                    track.Rotations = Keys(channel.GetRotationSampler(), turn => turn.AsVector4(),
                        turn => ModelFile.Mirror(turn.AsQuaternion()));
                    break;
                // Scale isn't mirrored: flipping an axis doesn't change a size along it.
                case PropertyPath.scale:
                    track.Scales = Keys(channel.GetScaleSampler(), size => size.AsVector4(), size => size.AsVector3());
                    break;
            }
        }
        if (tracks.Count == 0)
            throw new InvalidDataException("it moves nothing");
        return new AnimationClip { Name = animation.Name ?? "", Tracks = [.. tracks.Values], Length = animation.Duration };
    }

    private static AnimationClip.Keys<T> Keys<T>(IAnimationSampler<T> sampler, Func<T, Vector4> wide, Func<Vector4, T> narrow)
    {
        var times = new List<float>();
        var values = new List<T>();
        // Times must strictly rise: of two keys at one time the first stays. The negated
        // comparison also drops NaN.
        void Add(float time, Vector4 value)
        {
            // A key that goes back in time says nothing.
            if (!(time > times.LastOrDefault(-1)))
                return;
            times.Add(time);
            values.Add(narrow(value));
        }
        float last = 0;
        Vector4 from = default, leaving = default;
        if (sampler.InterpolationMode == AnimationInterpolationMode.CUBICSPLINE)
        {
            // Not by the library's own curves: to them a slope is the same however far apart two keys are.
            foreach (var (time, (arriving, value, next)) in sampler.GetCubicKeys())
            {
                float span = time - last;
                // A span of 0.25 seconds gives 7 steps, so 6 keys in between and then the key
                // itself. Before the first key there is nothing to curve from.
                int steps = times.Count == 0 ? 0 : (int)Math.Clamp(span / SmoothStep, 1, MostSteps);
                for (int i = 1; i < steps; i++)
                {
                    // Cubic Hermite curve. The slopes are per second, hence the factor span:
                    // halfway it gives the mean of both values plus span / 8 * (leaving -
                    // arriving).
                    float t = i / (float)steps, u = 1 - t;
                    Add(last + span * t, u * u * ((1 + 2 * t) * from + t * span * leaving)
                        + t * t * ((3 - 2 * t) * wide(value) - u * span * wide(arriving)));
                }
                Add(time, wide(value));
                (last, from, leaving) = (time, wide(value), wide(next));
            }
        }
        else
        {
            // For a jump from A at 0 to B at 1 the keys are A at 0, A at 0.99999994 and B at 1, so
            // the straight way between them is too short to see.
            foreach (var (time, value) in sampler.GetLinearKeys())
            {
                // It stays where it is until the last moment.
                if (sampler.InterpolationMode == AnimationInterpolationMode.STEP && times.Count > 0)
                    Add(MathF.BitDecrement(time), from);
                Add(time, from = wide(value));
            }
        }
        return times.Count > 0 ? new([.. times], [.. values]) : throw new InvalidDataException("it has no keys");
    }
}
