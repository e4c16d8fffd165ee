/*
 * Plays clips on the nodes below its object. Play looks up a node for each track, keeps that list
 * per clip, puts back what the clip before had moved and shows time 0; from then on Frame moves
 * Time on and Pose writes the local places. _nodes runs parallel to Clip.Tracks, index by index,
 * so the two must change together, as they do in Play.
 */
using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>Moves the nodes below its object as a clip says: one clip at a time, from one to the next without a blend.</summary>
public sealed class ClipPlayer : Component, IFrame
{
    private readonly Dictionary<AnimationClip, SceneObject?[]> _bound = [];
    private readonly Dictionary<SceneObject, (Vector3 Position, Quaternion Rotation, Vector3 Scale)> _rest = [];
    private SceneObject?[] _nodes = [];

    public AnimationClip? Clip { get; private set; }

    public float Time { get; set; }

    public float Speed { get; set; } = 1;

    /// <summary>At the end it begins again; otherwise it holds the last pose.</summary>
    public bool Repeats { get; private set; }

    public void Play(AnimationClip clip, bool repeat, float speed = 1)
    {
        if (!_bound.TryGetValue(clip, out SceneObject?[]? nodes))
            _bound[clip] = nodes = Array.ConvertAll(clip.Tracks, track => Object.Find(track.Path));
        // What only the last clip moved goes back to where it was made.
        foreach (SceneObject? node in _nodes)
        {
            if (node is not null && _rest[node] is var (position, rotation, scale))
                node.Placement.SetLocal(position, rotation, scale);
        }
        foreach (SceneObject? node in nodes)
        {
            // TryAdd keeps the first place noted, from before this player moved the node; a later
            // clip can't overwrite it with a pose.
            if (node?.Placement is { } place)
                _rest.TryAdd(node, (place.LocalPosition, place.LocalRotation, place.LocalScale));
        }
        _nodes = nodes;
        (Clip, Repeats, Speed, Time) = (clip, repeat, speed, 0);
        Pose();
    }

    void IFrame.Frame()
    {
        if (Clip is null)
            return;
        float before = Time;
        Time += Object.Scene!.Clock.GameStep * Speed;
        // With a length of 2, a step from 1.9 to 2.1 goes on at 0.1 when repeating, else stays at
        // 2. The test for a length above 0 keeps the remainder from becoming NaN.
        if (Time >= Clip.Length)
            Time = Repeats && Clip.Length > 0 ? Time % Clip.Length : Clip.Length;
        if (Time != before)
            Pose();
    }

    private void Pose()
    {
        AnimationClip.Track[] tracks = Clip!.Tracks;
        for (int i = 0; i < tracks.Length; i++)
        {
            if (_nodes[i] is not { } node)
                continue;
            Placement place = node.Placement;
            Vector3 position = place.LocalPosition, scale = place.LocalScale;
            Quaternion rotation = place.LocalRotation;
            // A part without keys gives null, which the pattern doesn't match, so the node keeps
            // the value it has.
            if (tracks[i].Positions?.At(Time) is var (a, b, way))
                position = Vector3.Lerp(a, b, way);
            if (tracks[i].Rotations?.At(Time) is var (from, to, turned))
                rotation = Quaternion.Lerp(from, to, turned);
            if (tracks[i].Scales?.At(Time) is var (small, large, grown))
                scale = Vector3.Lerp(small, large, grown);
            place.SetLocal(position, rotation, scale);
        }
    }
}
