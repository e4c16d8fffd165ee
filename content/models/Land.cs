using System.Numerics;

namespace OrrinKRAE.Content;

/// <summary>
/// What one must know of a place to paint it, also a good way beyond its borders: how far it is to the ways and to the
/// water, what lies in the shade, and where lamps shine.
/// </summary>
public sealed class Land
{
    /// <summary>How far one sees the land behind the borders.</summary>
    public const int Beyond = 48;
    private const int PerMetre = 4, ShadowPerMetre = 8, SkyParts = 7;
    private const float Widest = 5;

    private readonly Field _ways;
    private readonly Field _water;
    private readonly Field _moss;
    private readonly Field _shadow;
    private readonly Field _dim;
    private readonly Field _heights;
    private readonly List<(Vector2 At, float Reach)> _lamps;
    private readonly List<Prop> _houses;

    public Land(Place place, IReadOnlyList<(Surface Mesh, Matrix4x4 At)> things)
    {
        Place = place;
        float from = -Beyond, to = place.Size + Beyond;
        _ways = Field.Distance(from, to, PerMetre, (x, z) => IsTrodden(place.Cover(x, z)));
        _water = Field.Distance(from, to, PerMetre, (x, z) => place.Cover(x, z) == Ground.Water);
        _moss = new Field(from, to, PerMetre).Fill((x, z) => place.Cover(x, z) == Ground.Moss ? 1 : 0).Soften(3);
        _shadow = Cast(things, place.Mood.ToSun, ShadowPerMetre).Soften(1, 1);
        _heights = new Field(from, to, PerMetre).Fill(place.Height);
        var sky = new Field[SkyParts];
        Parallel.For(0, SkyParts, i =>
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / SkyParts);
            sky[i] = Cast(things, new Vector3(sin, 1.1f, cos), PerMetre);
        });
        _dim = Field.Average(sky).Soften(1);
        _houses = place.Props.FindAll(prop => prop.Kind.StartsWith("house_", StringComparison.Ordinal));
        _lamps = [.. place.Props.Where(prop => PropShapes.Of(prop.Kind).Shines > 0)
            .Select(prop => (new Vector2(prop.X, prop.Z) + Before(prop), PropShapes.Of(prop.Kind).Shines))];
    }

    public Place Place { get; }

    public static bool IsTrodden(Ground ground) => ground is Ground.Path or Ground.Cobble or Ground.Stone or Ground.Planks;

    /// <summary>Metres to the nearest way or floor; below 0 on it.</summary>
    public float ToWay(float x, float z) => _ways[x, z];

    /// <summary>Metres to the water; below 0 in it.</summary>
    public float ToWater(float x, float z) => _water[x, z];

    public float Mossy(float x, float z) => _moss[x, z];

    /// <summary>How much of the sun a point does not see.</summary>
    public float Shadow(float x, float z) => _shadow[x, z];

    /// <summary>How much of the sky a point does not see: under trees, along walls.</summary>
    public float Dim(float x, float z) => _dim[x, z];

    public float Height(float x, float z) => _heights[x, z];

    public Vector3 Normal(float x, float z) =>
        Vector3.Normalize(new Vector3(Height(x - 0.5f, z) - Height(x + 0.5f, z), 1, Height(x, z - 0.5f) - Height(x, z + 0.5f)));

    /// <summary>All light that falls on the ground at a point.</summary>
    public Vector3 Light(float x, float z, Vector3 normal)
    {
        // A house that stands in the way is hidden: then one looks into its room.
        if (InHouse(x, z))
            return new Vector3(0.95f, 0.76f, 0.55f);
        Mood mood = Place.Mood;
        float sun = MathF.Max(0, Vector3.Dot(normal, mood.ToSun)) / mood.ToSun.Y;
        Vector3 light = mood.Sky * (1 - 0.5f * Dim(x, z)) + mood.Sun * MathF.Min(sun, 1.5f) * (1 - Shadow(x, z));
        foreach (var (at, reach) in _lamps)
        {
            float away = Vector2.DistanceSquared(at, new Vector2(x, z)) / (reach * reach);
            if (away < 1)
                light += new Vector3(0.95f, 0.62f, 0.26f) * mood.Lamps * (1 - away) * (1 - away);
        }
        return light;
    }

    public bool InHouse(float x, float z)
    {
        foreach (Prop house in _houses)
        {
            if (MathF.Abs(house.X - x) < Widest && MathF.Abs(house.Z - z) < Widest && PropShapes.Covers(house, x, z, -0.45f))
                return true;
        }
        return false;
    }

    /// <summary>A window shines on what lies before the house.</summary>
    private static Vector2 Before(Prop prop)
    {
        var (sin, cos) = MathF.SinCos(prop.Yaw * MathF.PI / 180);
        return new Vector2(sin, cos) * (PropShapes.Of(prop.Kind).HalfZ * prop.Scale + 0.6f)
            * (PropShapes.Of(prop.Kind).HalfZ > 1 ? 1 : 0);
    }

    /// <summary>The shapes themselves throw their shadows, away from a light.</summary>
    private Field Cast(IReadOnlyList<(Surface Mesh, Matrix4x4 At)> things, Vector3 toLight, int perMetre)
    {
        var field = new Field(-Beyond, Place.Size + Beyond, perMetre);
        var slope = new Vector2(toLight.X, toLight.Z) / toLight.Y;
        foreach (var (mesh, at) in things)
        {
            float foot = at.M42;
            Vector2[] flat = [.. mesh.Positions.Select(point =>
            {
                Vector3 high = Vector3.Transform(point, at);
                var under = new Vector2(high.X, high.Z);
                Vector2 thrown = under - slope * MathF.Max(0, high.Y - foot);
                // The ground may rise or fall on the way.
                return under - slope * MathF.Max(0, high.Y - Place.Height(thrown.X, thrown.Y));
            })];
            for (int i = 0; i < mesh.Indices.Count; i += 3)
                field.Draw(flat[mesh.Indices[i]], flat[mesh.Indices[i + 1]], flat[mesh.Indices[i + 2]]);
        }
        return field;
    }
}
