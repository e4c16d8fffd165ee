using System.Numerics;

namespace Vantor.Client.Game;

/// <summary>Finds the way over a scene's ground: from cell to cell first, then as straight as one can walk.</summary>
public static class PathFinder
{
    private const int MaxVisited = 40000, GoalSearchRadius = 4;
    private const float Diagonal = 1.4142f;
    private const long None = long.MinValue;

    private static readonly int[] Dx = [1, -1, 0, 0, 1, 1, -1, -1];
    private static readonly int[] Dz = [0, 0, 1, -1, 1, -1, 1, -1];

    private struct Node
    {
        public float G;
        public float Y;
        public long Parent;
        public bool Closed;
    }

    /// <summary>The points to walk to, one after another; none when there is no way.</summary>
    /// <param name="mostVisited">How many cells may be looked at, for whoever seeks only a short way.</param>
    /// <param name="slips">Also between things that touch at a corner: nobody is sent there, but small steps may lead
    /// there.</param>
    /// <param name="reach">If no way leads there, so many metres from it will do: before a counter, not behind it.</param>
    public static List<Vector3>? Find(NavGrid? nav, Vector3 from, Vector3 to, int mostVisited = MaxVisited, bool slips = false,
        float reach = 0)
    {
        if (nav is null)
            return null;
        int startX = (int)MathF.Floor(from.X), startZ = (int)MathF.Floor(from.Z);
        if (!nav.Inside(startX, startZ) || Goal(nav, to) is not var (goalX, goalZ, goalY))
            return null;
        int width = nav.Width, goal = goalX + goalZ * width;
        long start = Key(startX + startZ * width, from.Y), otherLevel = None, beside = None;
        var nodes = new Dictionary<long, Node> { [start] = new Node { Y = from.Y, Parent = None } };
        var open = new PriorityQueue<long, float>();
        open.Enqueue(start, Octile(startX, startZ, goalX, goalZ));
        List<Vector3> WayTo(long end)
        {
            List<Vector3> cells = Trace(nodes, end, from, width);
            return Smooth(nav, cells, end == beside ? cells[^1] : new Vector3(to.X, nodes[end].Y, to.Z));
        }
        for (int visited = 0; ; visited++)
        {
            if (visited == mostVisited || !open.TryDequeue(out long key, out _))
                return otherLevel != None ? WayTo(otherLevel) : beside != None ? WayTo(beside) : null;
            Node current = nodes[key];
            if (current.Closed)
                continue;
            current.Closed = true;
            nodes[key] = current;
            int cell = (int)(uint)key, x = cell % width, z = cell / width;
            if (cell == goal)
            {
                if (nav.WalkHeight(x + 0.5f, z + 0.5f, current.Y) == goalY)
                    return WayTo(key);
                // Below the bridge instead of on it: that is as near as one gets if no way leads up.
                if (otherLevel == None)
                    otherLevel = key;
            }
            else if (beside == None && NavGrid.IsStep(current.Y, goalY)
                && Vector2.Distance(new Vector2(x + 0.5f, z + 0.5f), new Vector2(to.X, to.Z)) < reach)
                beside = key;
            for (int i = 0; i < Dx.Length; i++)
            {
                int nx = x + Dx[i], nz = z + Dz[i];
                if (Step(nav, nx, nz, current.Y) is not { } height)
                    continue;
                // Corners are never cut.
                bool diagonal = i >= 4;
                if (diagonal && !slips && (Step(nav, nx, z, current.Y) is null || Step(nav, x, nz, current.Y) is null))
                    continue;
                float cost = current.G + (diagonal ? Diagonal : 1);
                long next = Key(nx + nz * width, height);
                if (nodes.TryGetValue(next, out Node known) && (known.Closed || known.G <= cost))
                    continue;
                nodes[next] = new Node { G = cost, Y = height, Parent = key };
                open.Enqueue(next, cost + Octile(nx, nz, goalX, goalZ));
            }
        }
    }

    /// <summary>A cell on one of its levels.</summary>
    private static long Key(int cell, float height) => (long)MathF.Round(height * 100) << 32 | (uint)cell;

    /// <summary>The height at which a cell is entered, or none when it can't be.</summary>
    private static float? Step(NavGrid nav, int x, int z, float from) =>
        nav.WalkHeight(x + 0.5f, z + 0.5f, from) is { } height && NavGrid.IsStep(from, height) ? height : null;

    private static float Octile(int ax, int az, int bx, int bz)
    {
        int dx = Math.Abs(ax - bx), dz = Math.Abs(az - bz);
        return (Diagonal - 1) * Math.Min(dx, dz) + Math.Max(dx, dz);
    }

    /// <summary>The walkable cell nearest to where one wants to go.</summary>
    private static (int X, int Z, float Y)? Goal(NavGrid nav, Vector3 to)
    {
        int gx = (int)MathF.Floor(to.X), gz = (int)MathF.Floor(to.Z);
        for (int radius = 0; radius <= GoalSearchRadius; radius++)
        {
            (int X, int Z, float Y)? best = null;
            int nearest = int.MaxValue;
            // Not beyond the grid: a place at the end of all numbers has no next one.
            for (int x = Math.Max(gx - radius, 0); x <= Math.Min(gx + radius, nav.Width - 1); x++)
            {
                for (int z = Math.Max(gz - radius, 0); z <= Math.Min(gz + radius, nav.Height - 1); z++)
                {
                    int distance = (x - gx) * (x - gx) + (z - gz) * (z - gz);
                    if (distance >= nearest || nav.WalkHeight(x + 0.5f, z + 0.5f, to.Y) is not { } height)
                        continue;
                    (best, nearest) = ((x, z, height), distance);
                }
            }
            if (best is not null)
                return best;
        }
        return null;
    }

    private static List<Vector3> Trace(Dictionary<long, Node> nodes, long end, Vector3 from, int width)
    {
        var cells = new List<Vector3>();
        for (long key = end; key != None; key = nodes[key].Parent)
            cells.Add(new Vector3((int)(uint)key % width + 0.5f, nodes[key].Y, (int)(uint)key / width + 0.5f));
        cells.Reverse();
        cells[0] = from;
        return cells;
    }

    private static List<Vector3> Smooth(NavGrid nav, List<Vector3> cells, Vector3 to)
    {
        cells[^1] = to;
        var points = new List<Vector3>();
        for (int i = 0; i < cells.Count - 1;)
        {
            int j = cells.Count - 1;
            while (j > i + 1 && !(nav.CanWalk(cells[i].X, cells[i].Y, cells[i].Z, cells[j].X, cells[j].Z, out float height)
                && NavGrid.IsStep(height, cells[j].Y)))
                j--;
            points.Add(cells[j]);
            i = j;
        }
        return points;
    }
}
