using System.Numerics;
using SkiaSharp;

namespace OrrinKRAE.Content;

/// <summary>
/// Makes a whole place into one model: the ground with its painted picture, and everything that stands on it, in soft
/// daylight that is painted on once and for all.
/// </summary>
public static class SceneMaker
{
    /// <summary>Toward the sun: upper left when one looks at the world. In the game figures have it more before them, for their faces.</summary>
    private static readonly Vector3 Sun = Vector3.Normalize(new Vector3(-0.75f, 1.1f, 0.05f));
    private static readonly Vector3 SunLight = new(0.62f, 0.53f, 0.41f), Sky = new(0.66f, 0.68f, 0.82f), Earth = new(0.44f, 0.40f, 0.47f);

    /// <summary>The player always looks at the world from the same side.</summary>
    private static readonly Quaternion ToEye = Quaternion.CreateFromAxisAngle(Vector3.UnitY, 35 * MathF.PI / 180);

    /// <summary>Wider than what the camera hides when it stands in the way.</summary>
    private const int Piece = 32;
    private const float WaterLine = -0.42f;

    /// <summary>Behind its borders the land goes on as its own mirror image: nobody walks there, but one sees it.</summary>
    private const int Beyond = 32;
    private static readonly HashSet<string> Wild = ["tree", "oldtree", "pine", "bush", "rock", "pebble", "flowers", "grass", "mushrooms", "stump", "log"];

    public static ModelDraft Make(Place place)
    {
        var scene = new ModelDraft();
        using SKBitmap painted = GroundPainter.Paint(place);
        byte[] picture = painted.Encode(SKEncodedImageFormat.Jpeg, 88).ToArray();
        for (int z = -Beyond; z < place.Size + Beyond; z += Piece)
        {
            for (int x = -Beyond; x < place.Size + Beyond; x += Piece)
                scene.Add(new ModelDraft.Node($"ground {x} {z}", -1, Vector3.Zero) { Mesh = GroundPiece(place, x, z), Finish = Finish.Baked, Picture = picture });
        }
        foreach (Deck deck in place.Decks)
            scene.Add(new ModelDraft.Node("bridge", -1, Vector3.Zero) { Mesh = Light(Bridge(deck), 0), Finish = Finish.Baked });

        var known = new Dictionary<(string, float), Surface>();
        foreach (Prop prop in place.Props.Concat(Reflections(place)))
        {
            if (!known.TryGetValue((prop.Kind, prop.Yaw), out Surface? mesh))
                known[(prop.Kind, prop.Yaw)] = mesh = Light(new Surface().Add(Props.Make(prop.Kind), Matrix4x4.CreateRotationY(prop.Yaw * MathF.PI / 180)), 0);
            float ground = prop.Kind == "boat" && place.Cover(prop.X, prop.Z) == Ground.Water ? WaterLine - 0.12f : place.Height(Mirror(place, prop.X), Mirror(place, prop.Z));
            scene.Add(new ModelDraft.Node(prop.Kind, -1, new Vector3(prop.X, ground, prop.Z)) { Mesh = mesh, Scale = new Vector3(prop.Scale), Finish = Finish.Baked });
        }
        foreach (Portal portal in place.Portals)
        {
            foreach (ModelDraft.Node part in Catalog.Gate().Nodes)
                scene.Add(part with { Place = part.Place + new Vector3(portal.X, place.Height(portal.X, portal.Z), portal.Z), Turn = ToEye });
        }
        return scene;
    }

    /// <summary>Sky from above, warm sun, and shade near the ground.</summary>
    private static Surface Light(Surface surface, float foot) => surface.Paint((at, normal, color) =>
    {
        float warm = Noise.Step(-0.2f, 0.95f, Vector3.Dot(normal, Sun));
        float contact = 0.72f + 0.28f * Noise.Step(foot - 0.1f, foot + 1.1f, at.Y);
        return color * (Vector3.Lerp(Earth, Sky, normal.Y * 0.5f + 0.5f) + SunLight * warm) * contact;
    });

    private static float HeightAt(Place place, float x, float z) => MathF.Max(place.Height(x, z), place.Cover(x, z) == Ground.Water ? WaterLine : float.MinValue);

    private static float Mirror(Place place, float at) => at < 0 ? -at : at > place.Size ? 2 * place.Size - at : at;

    private static IEnumerable<Prop> Reflections(Place place)
    {
        foreach (Prop prop in place.Props.Where(prop => Wild.Contains(prop.Kind)))
        {
            foreach (float x in (float[])[prop.X, -prop.X, 2 * place.Size - prop.X])
            {
                foreach (float z in (float[])[prop.Z, -prop.Z, 2 * place.Size - prop.Z])
                {
                    if ((x, z) != (prop.X, prop.Z) && MathF.Min(x, z) > -Beyond && MathF.Max(x, z) < place.Size + Beyond)
                        yield return prop with { X = x, Z = z };
                }
            }
        }
    }

    private static Surface GroundPiece(Place place, int fromX, int fromZ)
    {
        var ground = new Surface();
        int sizeX = Math.Min(Piece, place.Size + Beyond - fromX), sizeZ = Math.Min(Piece, place.Size + Beyond - fromZ);
        for (int z = 0; z <= sizeZ; z++)
        {
            for (int x = 0; x <= sizeX; x++)
            {
                float wx = Mirror(place, fromX + x), wz = Mirror(place, fromZ + z);
                ground.Positions.Add(new Vector3(fromX + x, HeightAt(place, wx, wz), fromZ + z));
                ground.Normals.Add(Vector3.UnitY);
                ground.Colors.Add(Vector3.One);
                ground.Skin.Add((0, 0, 1));
                ground.Uvs.Add(new Vector2(wx / place.Size, 1 - wz / place.Size));
            }
        }
        for (int z = 0; z < sizeZ; z++)
        {
            for (int x = 0; x < sizeX; x++)
            {
                int a = z * (sizeX + 1) + x, b = a + sizeX + 1;
                ground.Indices.AddRange([a, b, b + 1, a, b + 1, a + 1]);
            }
        }
        return ground;
    }

    private static Surface Bridge(Deck deck)
    {
        var bridge = new Surface();
        Vector3 plank = Paints.Rgb(0xC99A64), beam = Paints.Rgb(0x9A6A44);
        float middle = (deck.MinZ + deck.MaxZ) / 2, half = (deck.MaxZ - deck.MinZ) / 2;
        for (float x = deck.MinX; x < deck.MaxX; x += 0.5f)
            bridge.Add(Solids.Box(new(x + 0.25f, deck.Height - 0.04f, middle), new(0.22f, 0.06f, half), plank * (0.9f + 0.15f * Noise.Spot((int)(x * 2), 5))));
        foreach (float z in (ReadOnlySpan<float>)[deck.MinZ, deck.MaxZ])
        {
            bridge.Add(Solids.Box(new((deck.MinX + deck.MaxX) / 2, deck.Height - 0.2f, z), new((deck.MaxX - deck.MinX) / 2, 0.14f, 0.12f), beam));
            bridge.Add(Solids.Box(new((deck.MinX + deck.MaxX) / 2, deck.Height + 0.75f, z), new((deck.MaxX - deck.MinX) / 2, 0.06f, 0.07f), beam));
            for (float x = deck.MinX; x <= deck.MaxX; x += 2.5f)
                bridge.Add(Solids.Box(new(x, deck.Height + 0.35f, z), new(0.08f, 0.45f, 0.08f), beam));
        }
        return bridge;
    }
}
