using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>Where the things of one scene are: quest points, regions, named points and people.</summary>
public sealed class Place
{
    public Dictionary<long, TaskPoint> TaskPoints { get; } = [];
    public Dictionary<long, Region> Regions { get; } = [];
    public Dictionary<long, Vector3> Points { get; } = [];
    public Dictionary<long, Vector3> Npcs { get; } = [];

    /// <summary>Of all that is counted here only somebody has this number.</summary>
    public bool IsPerson(long id) => Npcs.ContainsKey(id) && !Points.ContainsKey(id) && !TaskPoints.ContainsKey(id);

    public bool TryFind(long id, out Vector3 position)
    {
        if (Points.TryGetValue(id, out position))
            return true;
        if (TaskPoints.TryGetValue(id, out TaskPoint? point))
        {
            position = point.Pos;
            return true;
        }
        return Npcs.TryGetValue(id, out position);
    }

    public sealed record TaskPoint(long Id, long Npc, Vector3 Pos, float Yaw, HashSet<long> Tasks);

    public sealed record Region(long Id, int Shape, Vector3 Center, float Width, float Length, float Yaw)
    {
        private const int Circle = 1;

        /// <summary>Seen from above; heights play no part.</summary>
        public bool Contains(Vector3 point)
        {
            float dx = point.X - Center.X, dz = point.Z - Center.Z;
            if (Shape == Circle)
                return MathF.Sqrt(dx * dx + dz * dz) <= MathF.Max(Width, Length) / 2;
            var (sin, cos) = MathF.SinCos(Yaw * MathF.PI / 180);
            return MathF.Abs(dx * cos - dz * sin) <= Width / 2 && MathF.Abs(dx * sin + dz * cos) <= Length / 2;
        }
    }
}
