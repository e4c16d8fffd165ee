/*
 * Three components place effects in the world: one flies and then destroys its object, one keeps
 * an effect beside a node, and one redraws a line between two ends. Bolt moves in Frame, while the
 * other two update in LateFrame and destroy their object once the node or source they hang on is
 * no longer alive. Bolt and LineLink both remember the target's last position, so a lost target
 * leaves an end point behind. They share the Bezier curve.
 */
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>Something that flies from one place to another, perhaps after somebody who walks on.</summary>
public sealed class Bolt(int track, SceneObject? target, Vector3 from, Vector3 to, Vector3 control, float seconds)
    : Component, IFrame
{
    private Vector3 _to = to;
    private float _age;

    /// <summary>
    /// A hanging bolt sits at its end point from the start. Others begin at from and face the end,
    /// unless the two points nearly coincide and give no direction.
    /// </summary>
    protected override void OnAdded()
    {
        Object.Placement.Position = track == BulletShow.TrackHang ? _to : from;
        if (track != BulletShow.TrackHang && Vector3.DistanceSquared(from, _to) >= 1e-10f)
            Object.Placement.Rotation = Angles.Look(_to - from);
    }

    void IFrame.Frame()
    {
        _age += Object.Scene!.Clock.GameStep;
        // Once the target is gone, _to keeps its last place and the flight ends there.
        if (target is { Alive: true })
            _to = target.Placement.Position;
        // The share of flight time gone, so the bolt arrives on time even if the end moves: 0.5 of
        // 2 seconds gives 0.25.
        float way = Math.Clamp(_age / seconds, 0, 1);
        Placement place = Object.Placement;
        Vector3 at = place.Position, next = track switch
        {
            BulletShow.TrackNone or BulletShow.TrackSag => Vector3.Lerp(from, _to, way),
            BulletShow.TrackArc => LineLink.Bezier(from, control, _to, way),
            _ => at,
        };
        // A step shorter than 0.01 of a unit squared away keeps the old rotation, because so small
        // a difference makes a poor direction.
        if (Vector3.DistanceSquared(next, at) > 1e-8f)
            place.Rotation = Angles.Look(next - at);
        place.Position = next;
        if (_age >= seconds)
            Object.Destroy();
    }
}

/// <summary>Keeps an effect at a node's place, but not in its turn.</summary>
public sealed class FollowNode(SceneObject node, Vector3 offset) : Component, ILateFrame
{
    protected override void OnAdded() => Follow();

    void ILateFrame.LateFrame()
    {
        if (node.Alive)
            Follow();
        else
            Object.Destroy();
    }

    /// <summary>
    /// The offset turns with the node, while the effect's own rotation is left alone.
    /// </summary>
    private void Follow() =>
        Object.Placement.Position = node.Placement.Position + Vector3.Transform(offset, node.Placement.Rotation);
}

/// <summary>Draws a line between two places that may move.</summary>
public sealed class LineLink(SceneObject source, SceneObject? target, Vector3 point, GfxEntry entry) : Component, ILateFrame
{
    private const int MinSplit = 10, MaxSplit = 20;
    private const float MinDist = 3, MaxDist = 10;

    private readonly List<LineStrip> _lines = [];
    private Vector3 _point = point;

    protected override void OnAdded()
    {
        Object.Collect(_lines);
        Draw();
    }

    void ILateFrame.LateFrame()
    {
        if (source.Alive)
            Draw();
        else
            Object.Destroy();
    }

    private void Draw()
    {
        Vector3 start = End(source, entry.LineSourceOffset);
        // When the far end goes away, the line stays where that was.
        if (target is { Alive: true })
            _point = target.Placement.Position;
        // With a live target the offset follows its axes; without one it is added along the world
        // axes.
        Vector3 end = target is { Alive: true } ? End(target, entry.LineTargetOffset) : _point + entry.LineTargetOffset;
        Object.Placement.Position = start;
        foreach (LineStrip line in _lines)
            Fill(line.Points, start, end);
    }

    private static Vector3 End(SceneObject node, Vector3 offset)
    {
        Placement place = node.Placement;
        // X and Z follow the node's right and forward, but Y goes straight up in the world even if
        // the node tilts.
        return place.Position + place.Right * offset.X + place.Forward * offset.Z + Vector3.UnitY * offset.Y;
    }

    private void Fill(List<Vector3> points, Vector3 a, Vector3 b)
    {
        points.Clear();
        if (!entry.LineArc)
        {
            points.Add(a);
            points.Add(b);
            return;
        }
        // Longer arcs get more pieces: up to 3 units gives 10, from 10 units on gives 20, and 6.5
        // units gives 15 pieces with 16 points.
        float distance = Vector3.Distance(a, b), far = Math.Clamp((distance - MinDist) / (MaxDist - MinDist), 0, 1);
        int parts = (int)MathF.Round(MinSplit + (MaxSplit - MinSplit) * far, MidpointRounding.ToEven);
        Vector3 control = a + (b - a) * entry.ArcMiddle + Vector3.UnitY * distance * entry.ArcSide;
        for (int i = 0; i <= parts; i++)
            points.Add(Bezier(a, control, b, i / (float)parts));
    }

    /// <summary>
    /// A quadratic curve by nested lerps. It touches a at 0 and b at 1 but is merely drawn toward
    /// control: at 0.5 it is a/4 + control/2 + b/4.
    /// </summary>
    public static Vector3 Bezier(Vector3 a, Vector3 control, Vector3 b, float way) =>
        Vector3.Lerp(Vector3.Lerp(a, control, Math.Clamp(way, 0, 1)), Vector3.Lerp(control, b, Math.Clamp(way, 0, 1)),
            Math.Clamp(way, 0, 1));
}
