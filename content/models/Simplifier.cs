/*
 * Thins a mesh by merging the two ends of an edge into their middle until few enough triangles
 * remain. Reduce gives each vertex a Quadric that measures the distance to the planes around it,
 * puts the edges into a queue by cost, and takes the cheapest first. Flips refuses merges that
 * would turn a neighbouring face too far, and Collect writes out what is left. The three arrays
 * faces, around and version have to be kept in step during a merge, since later steps rely on
 * them.
 */
using System.Numerics;

namespace OrrinKRAE.Content;

/// <summary>Takes triangles away where they are missed least: the edge that costs the least shape goes first.</summary>
public static class Simplifier
{
    /// <summary>
    /// The number is a goal, not a promise: the queue may run empty before it is reached, and a
    /// merge that removes two faces may end one below it. A surface that is small enough comes back
    /// as the same object; a reduced one has only positions and indices.
    /// </summary>
    public static Surface Reduce(Surface surface, int triangles)
    {
        int count = surface.Triangles;
        if (count <= triangles)
            return surface;
        Vector3[] places = [.. surface.Positions];
        int[] faces = [.. surface.Indices];
        bool[] gone = new bool[count];
        var quadrics = new Quadric[places.Length];
        var around = new List<int>[places.Length];
        for (int i = 0; i < places.Length; i++)
            around[i] = [];
        for (int face = 0; face < count; face++)
        {
            Vector3 a = places[faces[face * 3]], b = places[faces[face * 3 + 1]], c = places[faces[face * 3 + 2]];
            Vector3 normal = Vector3.Cross(b - a, c - a);
            float area = normal.Length();
            // The length of the cross product is twice the area of the face, and serves as its
            // weight so that large faces resist more. A face without area has no normal and adds
            // nothing.
            Quadric plane = area > 1e-12f ? Quadric.Plane(normal / area, a, area) : default;
            for (int k = 0; k < 3; k++)
            {
                quadrics[faces[face * 3 + k]] += plane;
                around[faces[face * 3 + k]].Add(face);
            }
        }

        int[] version = new int[places.Length];
        // Equal costs are settled by the vertex numbers, so the same mesh is reduced in the same
        // order.
        var queue = new PriorityQueue<(int A, int B, int Versions), (double, int, int)>();
        void Offer(int a, int b)
        {
            (a, b) = (Math.Min(a, b), Math.Max(a, b));
            Quadric sum = quadrics[a] + quadrics[b];
            Vector3 middle = (places[a] + places[b]) / 2;
            // On flat ground the first part is 0 for many edges; the tiny second part then lets
            // the shorter ones go first.
            double cost = sum.Cost(middle) + 1e-7 * Vector3.DistanceSquared(places[a], places[b]);
            queue.Enqueue((a, b, version[a] + version[b]), (cost, a, b));
        }
        for (int i = 0; i < faces.Length; i += 3)
        {
            for (int k = 0; k < 3; k++)
            {
                // Two faces wound alike walk their shared edge in opposite directions, so this
                // test offers it once.
                if (faces[i + k] < faces[i + (k + 1) % 3])
                    Offer(faces[i + k], faces[i + (k + 1) % 3]);
            }
        }

        while (count > triangles && queue.TryDequeue(out var edge, out _))
        {
            var (a, b, versions) = edge;
            // Entries are not taken out of the queue when they grow old. A version only rises
            // until its vertex is gone, so an equal sum means that neither end has moved: an edge
            // offered at 0 + 0 is skipped once an end stands at 1.
            if (version[a] < 0 || version[b] < 0 || version[a] + version[b] != versions)
                continue;
            Vector3 middle = (places[a] + places[b]) / 2;
            // A refused edge is dropped, but it is offered again if one of its ends is moved by
            // another merge.
            if (Flips(places, faces, gone, around, a, b, middle) || Flips(places, faces, gone, around, b, a, middle))
                continue;
            places[a] = middle;
            quadrics[a] += quadrics[b];
            foreach (int face in around[b])
            {
                if (gone[face])
                    continue;
                int at = face * 3;
                // A face with both ends would shrink to a line, so it goes; the others of b are
                // handed to a.
                if (faces[at] == a || faces[at + 1] == a || faces[at + 2] == a)
                {
                    gone[face] = true;
                    count--;
                    continue;
                }
                for (int k = 0; k < 3; k++)
                {
                    if (faces[at + k] == b)
                        faces[at + k] = a;
                }
                around[a].Add(face);
            }
            version[b] = -1;
            // The version has to rise before the edges are offered again, or the new entries would
            // carry the old sum.
            version[a]++;
            // The walk below does not look at gone, so dead faces have to leave the list first.
            around[a].RemoveAll(face => gone[face]);
            foreach (int face in around[a])
            {
                for (int k = 0; k < 3; k++)
                {
                    int other = faces[face * 3 + k];
                    if (other != a)
                        Offer(a, other);
                }
            }
        }
        return Collect(places, faces, gone);
    }

    /// <summary>Would a triangle turn over if this vertex moved?</summary>
    private static bool Flips(Vector3[] places, int[] faces, bool[] gone, List<int>[] around, int vertex, int other, Vector3 to)
    {
        foreach (int face in around[vertex])
        {
            int at = face * 3;
            if (gone[face] || faces[at] == other || faces[at + 1] == other || faces[at + 2] == other)
                continue;
            Vector3 a = places[faces[at]], b = places[faces[at + 1]], c = places[faces[at + 2]];
            Vector3 before = Vector3.Cross(b - a, c - a);
            if (faces[at] == vertex)
                a = to;
            else if (faces[at + 1] == vertex)
                b = to;
            else
                c = to;
            Vector3 after = Vector3.Cross(b - a, c - a);
            // The comparison is with the cosine of the angle between the old and the new normal,
            // so a face may turn by about 75 degrees at most.
            if (Vector3.Dot(before, after) < 0.25f * before.Length() * after.Length())
                return true;
        }
        return false;
    }

    private static Surface Collect(Vector3[] places, int[] faces, bool[] gone)
    {
        var reduced = new Surface();
        int[] moved = new int[places.Length];
        Array.Fill(moved, -1);
        for (int face = 0; face < gone.Length; face++)
        {
            if (gone[face])
                continue;
            for (int k = 0; k < 3; k++)
            {
                int vertex = faces[face * 3 + k];
                // A vertex gets its new number when a remaining face first uses it, so merged ones
                // drop out by themselves.
                if (moved[vertex] < 0)
                {
                    moved[vertex] = reduced.Positions.Count;
                    reduced.Positions.Add(places[vertex]);
                }
                reduced.Indices.Add(moved[vertex]);
            }
        }
        return reduced;
    }

    /// <summary>The sum of squared distances to planes, as a symmetric matrix.</summary>
    private readonly record struct Quadric(double Aa, double Ab, double Ac, double Ad,
        double Bb, double Bc, double Bd, double Cc, double Cd, double Dd)
    {
        public static Quadric Plane(Vector3 n, Vector3 point, float weight)
        {
            double a = n.X, b = n.Y, c = n.Z, d = -Vector3.Dot(n, point), w = weight;
            return new Quadric(w * a * a, w * a * b, w * a * c, w * a * d,
                w * b * b, w * b * c, w * b * d, w * c * c, w * c * d, w * d * d);
        }

        public static Quadric operator +(Quadric x, Quadric y) => new(x.Aa + y.Aa, x.Ab + y.Ab, x.Ac + y.Ac, x.Ad + y.Ad,
            x.Bb + y.Bb, x.Bc + y.Bc, x.Bd + y.Bd, x.Cc + y.Cc, x.Cd + y.Cd, x.Dd + y.Dd);

        /// <summary>
        /// Mixed terms are stored once and therefore count twice. For a level plane through 0 with
        /// weight 2 only Bb is set, and a point 0.1 above it costs 2 * 0.01 = 0.02.
        /// </summary>
        public double Cost(Vector3 v) =>
            Aa * v.X * v.X + 2 * Ab * v.X * v.Y + 2 * Ac * v.X * v.Z + 2 * Ad * v.X
                + Bb * v.Y * v.Y + 2 * Bc * v.Y * v.Z + 2 * Bd * v.Y
                + Cc * v.Z * v.Z + 2 * Cd * v.Z + Dd;
    }
}
