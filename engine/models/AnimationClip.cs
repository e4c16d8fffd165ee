using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>A movement: for some nodes, named by their path below the model's root, where they are at what time.</summary>
public sealed class AnimationClip
{
    public required string Name { get; init; }

    public required Track[] Tracks { get; init; }

    /// <summary>In seconds.</summary>
    public required float Length { get; init; }

    public sealed class Track
    {
        public required string Path { get; init; }
        public Keys<Vector3>? Positions { get; set; }
        public Keys<Quaternion>? Rotations { get; set; }
        public Keys<Vector3>? Scales { get; set; }
    }

    public sealed record Keys<T>(float[] Times, T[] Values)
    {
        /// <summary>The keys around a time, and how far it is from the first to the second.</summary>
        public (T A, T B, float Way) At(float time)
        {
            int after = Array.BinarySearch(Times, time);
            after = after < 0 ? ~after : after + 1;
            if (after == 0)
                return (Values[0], Values[0], 0);
            if (after >= Times.Length)
                return (Values[^1], Values[^1], 0);
            float from = Times[after - 1];
            return (Values[after - 1], Values[after], (time - from) / MathF.Max(1e-6f, Times[after] - from));
        }
    }
}
