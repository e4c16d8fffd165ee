/*
 * Builds the model of a whole place, and separately a flat map of it. Make turns props and decks
 * into nodes with Things, reduces them with Cast to shapes and matrices, and hands those to Land,
 * from which the ground pictures, the water shine and the turf are then made. The light on things
 * is worked into their vertex colours by Light, so a lit mesh belongs to the direction in which
 * its prop stands. Nodes name their parent by its index in the list, so the order in which they
 * are added matters. Map draws the same things as sorted triangles over one painted picture.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using SkiaSharp;

namespace OrrinKRAE.Content;

/// <summary>
/// Makes a whole place into one model: the ground with its painted pictures, what grows on it, and everything that
/// stands there, in evening light that is painted on once and for all. The land goes on behind the borders.
/// </summary>
public static class SceneMaker
{
    public const float WaterLine = -0.42f;

    private static readonly Vector3 Earth = new(0.50f, 0.42f, 0.48f);

    /// <summary>Pieces of the ground with a picture each, fine where one walks; and of what grows on it.</summary>
    private const int Piece = 48, FinePixels = 32, CoarsePixels = 10, TurfPiece = 8, TurfBeyond = 16, Part = 24;

    /// <summary>The land from above, and what stands on it a little from the south: for maps.</summary>
    public static SKBitmap Map(Place place, int perMetre)
    {
        // A point is drawn further north by three tenths of its height above the origin of its
        // thing, so that fronts show. With a size of 100 and 4 pixels a metre, a point 10 m up at
        // z = 20 counts as 23 and lands in row 308 instead of 320.
        const float Slant = 0.3f;
        List<(Surface Shape, Matrix4x4 Place)> things = Cast(Things(place));
        SKBitmap map = GroundPainter.Paint(new Land(place, things), 0, 0, place.Size, perMetre);
        var faces = new List<(float Height, (SKPoint At, SKColor Color)[] Corners)>();
        foreach (var (shape, matrix) in things)
        {
            for (int i = 0; i < shape.Indices.Count; i += 3)
            {
                float height = 0;
                var corners = new (SKPoint At, SKColor Color)[3];
                for (int k = 0; k < 3; k++)
                {
                    int index = shape.Indices[i + k];
                    var at = Vector3.Transform(shape.Positions[index], matrix);
                    Vector3 color = Vector3.Clamp(shape.Colors[index], Vector3.Zero, Vector3.One) * 255;
                    float north = at.Z + (at.Y - matrix.Translation.Y) * Slant;
                    corners[k] = (new SKPoint(at.X * perMetre, (place.Size - north) * perMetre),
                        new SKColor((byte)color.X, (byte)color.Y, (byte)color.Z));
                    height += at.Y;
                }
                SKPoint second = corners[1].At - corners[0].At, third = corners[2].At - corners[0].At;
                // Rows run down while z runs north, and so a triangle that looks up passes this
                // test. Corners wound like the ground, (0, 0), (0, 1), (1, 1) in x and z, give
                // second (0, -1) and third (1, -1), and 0 > -1 holds.
                if (second.X * third.Y > second.Y * third.X)
                    faces.Add((height, corners));
            }
        }
        // What looks down is not seen, and what is higher covers what lies below.
        (SKPoint At, SKColor Color)[] all = [.. faces.OrderBy(face => face.Height).SelectMany(face => face.Corners)];
        using var canvas = new SKCanvas(map);
        using var paint = new SKPaint { Color = SKColors.White };
        canvas.DrawVertices(SKVertexMode.Triangles, [.. all.Select(corner => corner.At)], [.. all.Select(corner => corner.Color)],
            paint);
        return map;
    }

    public static ModelDraft Make(Place place)
    {
        // The land has to be the first node, since the ground and the turf below name it as parent
        // 0.
        ModelDraft scene = new ModelDraft().Add(new ModelDraft.Node("land", -1, Vector3.Zero) { Extras = Air(place.Mood) });
        List<ModelDraft.Node> things = Things(place);
        var land = new Land(place, Cast(things));
        for (int z = -Land.Beyond; z < place.Size + Land.Beyond; z += Piece)
        {
            for (int x = -Land.Beyond; x < place.Size + Land.Beyond; x += Piece)
            {
                // Judged by the low corner of the piece. Inside, a picture has 48 * 32 = 1536
                // pixels a side, beyond the borders 48 * 10 = 480.
                bool inside = x >= 0 && z >= 0 && x < place.Size && z < place.Size;
                using SKBitmap painted = GroundPainter.Paint(land, x, z, Piece, inside ? FinePixels : CoarsePixels);
                byte[] picture = painted.Encode(SKEncodedImageFormat.Jpeg, 86).ToArray();
                for (int i = 0; i < 4; i++)
                    scene.Add(new ModelDraft.Node($"ground {x} {z} {i}", 0, Vector3.Zero)
                    {
                        Mesh = GroundPart(place, x, z, i % 2 * Part, i / 2 * Part), Finish = Finish.Baked, Picture = picture
                    });
                scene.Nodes.AddRange(WaterShine.Over(land, x, z, Piece));
            }
        }
        // Things count their parents from the start of their own list, so children are shifted by
        // the nodes already in the scene: with 500 before them, parent 3 becomes 503. This holds
        // only while the things are added in one unbroken run and in their own order.
        int before = scene.Nodes.Count;
        foreach (ModelDraft.Node node in things)
            scene.Add(node.Parent < 0 ? node : node with { Parent = node.Parent + before });
        for (int z = -TurfBeyond; z < place.Size + TurfBeyond; z += TurfPiece)
        {
            for (int x = -TurfBeyond; x < place.Size + TurfBeyond; x += TurfPiece)
            {
                Surface turf = Turf.Grow(land, x, z, TurfPiece);
                if (turf.Triangles > 0)
                    scene.Add(new ModelDraft.Node($"turf {x} {z}", 0, Vector3.Zero) { Mesh = turf, Finish = Finish.Baked });
            }
        }
        return scene;
    }

    /// <summary>Figures stand in the same light as the place, a little clearer.</summary>
    private static JsonObject Air(Mood mood)
    {
        static JsonArray Color(Vector3 color) => [color.X, color.Y, color.Z, 1];
        return new JsonObject
        {
            ["air"] = new JsonObject
            {
                ["sun"] = Color(Vector3.Lerp(new(1, 0.86f, 0.68f), mood.Sun * 1.7f, 0.5f)),
                ["sky"] = Color(Vector3.Lerp(new(0.66f, 0.67f, 0.8f), mood.Sky * 1.1f, 0.5f)),
                ["ground"] = Color(new(0.58f, 0.5f, 0.56f)), ["haze"] = Color(Paints.Rgb(mood.Haze)),
            },
        };
    }

    /// <summary>Everything that stands about, in its light.</summary>
    private static List<ModelDraft.Node> Things(Place place)
    {
        // The light depends on the direction a prop faces, so lit meshes are kept by kind and yaw.
        // Props alike in both share one mesh, even if their scale differs.
        var known = new Dictionary<(string, float), (Surface Mesh, List<ModelDraft.Node> Parts)>();
        var things = new List<ModelDraft.Node>();
        foreach (Prop prop in place.Standing)
        {
            Quaternion turn = Turned(prop);
            if (!known.TryGetValue((prop.Kind, prop.Yaw), out var model))
            {
                model = (Light(place.Mood, Props.Make(prop.Kind), turn, true),
                    [.. LiveParts.Of(prop.Kind).Select(part => part.Mesh is null || part.Finish == Finish.Glow
                        ? part : part with { Mesh = Light(place.Mood, part.Mesh, turn, false) })]);
                known[(prop.Kind, prop.Yaw)] = model;
            }
            // Only a floating kind over water rides at the water line; over dry ground it stands
            // on the land like the rest.
            var at = new Vector3(prop.X,
                PropShapes.Of(prop.Kind).Floats && place.Cover(prop.X, prop.Z) == Ground.Water
                    ? WaterLine : place.Height(prop.X, prop.Z),
                prop.Z);
            // Written as the left factor, the lean acts after the yaw. It comes after the
            // lighting, so a shared mesh keeps the light of an upright prop.
            if (PropShapes.Of(prop.Kind).Leans)
                turn = Lean(place, prop) * turn;
            if (model.Mesh.Triangles > 0)
                things.Add(new ModelDraft.Node(prop.Kind, -1, at)
                {
                    Mesh = model.Mesh, Turn = turn,
                    Scale = new Vector3(prop.Scale), Finish = Finish.Baked, Rhythm = LiveParts.RhythmOf(prop.Kind)
                });
            int first = things.Count;
            // In an arch one sees where it leads. By its name the picture belongs to the arch, and becomes faint with it.
            if (place.Portals.Find(portal => portal.Gate == prop) is { } way)
                things.Add(new ModelDraft.Node(prop.Kind + " view", first - 1, Vector3.Zero)
                {
                    Mesh = Gates.Opening(), Finish = Finish.Baked, Picture = Gates.View(way.Scene)
                });
            foreach (ModelDraft.Node part in model.Parts)
            {
                // A child part moves with its parent and keeps its own place and turn. A part
                // without a parent does not hang on the body, so the prop's place, turn and scale
                // are worked in here. A glowing one follows in place but keeps its own turn.
                things.Add(part.Parent >= 0
                    ? part with { Parent = first + part.Parent }
                    : part with
                    {
                        Place = at + Vector3.Transform(part.Place * prop.Scale, turn),
                        Turn = part.Finish == Finish.Glow ? part.Turn : turn * part.Turn,
                        Scale = new Vector3(prop.Scale)
                    });
            }
        }
        // Bridge works in the coordinates of the place, so the node stays at the origin, and the
        // shade near the ground is measured from height 0, not from the deck.
        things.AddRange(place.Decks.Select(deck => new ModelDraft.Node("bridge", -1, Vector3.Zero)
        {
            Mesh = Light(place.Mood, Bridge(deck), Quaternion.Identity, true), Finish = Finish.Baked
        }));
        return things;
    }

    /// <summary>
    /// Glowing parts, children and the views in gates are left out. With row vectors the factors
    /// act from left to right, so a shape is scaled first, then turned, then moved.
    /// </summary>
    private static List<(Surface, Matrix4x4)> Cast(List<ModelDraft.Node> things) =>
        [.. things.Where(thing => thing is { Finish: Finish.Baked, Parent: < 0, Mesh: not null })
            .Select(thing => (thing.Mesh!, Matrix4x4.CreateScale(thing.Scale) * Matrix4x4.CreateFromQuaternion(thing.Turn)
                * Matrix4x4.CreateTranslation(thing.Place)))];

    private static Quaternion Turned(Prop prop) => Quaternion.CreateFromAxisAngle(Vector3.UnitY, prop.Yaw * MathF.PI / 180);

    /// <summary>
    /// Finds the turn that brings straight up onto the slope's normal, from heights 1 m to either
    /// side. Where the land rises 0.5 a metre along x, Rise(1, 0) is -1 and up becomes (-0.447,
    /// 0.894, 0).
    /// </summary>
    private static Quaternion Lean(Place place, Prop prop)
    {
        float Rise(float x, float z) => place.Height(prop.X - x, prop.Z - z) - place.Height(prop.X + x, prop.Z + z);
        var up = Vector3.Normalize(new Vector3(Rise(1, 0), 2, Rise(0, 1)));
        // The first three parts are the cross product of straight up and the normal, the last is 1
        // plus their dot product; normalized, that is the shortest turn between them. Since up.Y
        // is above 0, the length cannot vanish.
        return Quaternion.Normalize(new Quaternion(up.Z, 0, -up.X, 1 + up.Y));
    }

    /// <summary>Sky from above, the warm sun, and shade near the ground for what stands on it.</summary>
    private static Surface Light(Mood mood, Surface surface, Quaternion turn, bool stands) => new Surface().Add(surface)
        .Paint((at, normal, color) =>
    {
        // A colour with its first part above 1.1 gets neither sun nor shade and is only scaled
        // down: 1.2 becomes 1.
        if (color.X > 1.1f)
            return color / 1.2f;
        float warm = Noise.Step(-0.15f, 0.95f, Vector3.Dot(Vector3.Transform(normal, turn), mood.ToSun));
        float contact = stands ? 0.7f + 0.3f * Noise.Step(-0.1f, 1.1f, at.Y) : 1;
        return color * (Vector3.Lerp(Earth, mood.Sky * 1.16f, normal.Y * 0.5f + 0.5f) + mood.Sun * warm * 1.15f) * contact;
    });

    /// <summary>A quarter of a piece, so that less is drawn that nobody sees.</summary>
    private static Surface GroundPart(Place place, int pieceX, int pieceZ, int fromX, int fromZ)
    {
        // Twenty-four squares need 25 corners a side. Corners on a shared edge are repeated in the
        // next quarter, and get the same height there because it is read at the same point of the
        // place, so no gap opens.
        const int Row = Part + 1;
        var ground = new Surface();
        for (int i = 0; i < Row * Row; i++)
        {
            int x = fromX + i % Row, z = fromZ + i / Row;
            float height = place.Cover(pieceX + x, pieceZ + z) == Ground.Water ? WaterLine : place.Height(pieceX + x, pieceZ + z);
            ground.Corner(new Vector3(pieceX + x, height, pieceZ + z), Vector3.UnitY, Vector3.One);
            // The fractions are of the whole piece, not the quarter. The second one is turned over
            // because the picture has north at its top.
            ground.Uvs.Add(new Vector2((float)x / Piece, 1 - (float)z / Piece));
            // The last row and column only close the squares begun before them. Corner 0 gives the
            // triangles 0, 25, 26 and 0, 26, 1, which both look up.
            if (i % Row < Part && i / Row < Part)
                ground.Indices.AddRange([i, i + Row, i + Row + 1, i, i + Row + 1, i + 1]);
        }
        return ground;
    }

    /// <summary>
    /// Sizes given to Box are halves, so planks 0.44 wide at every 0.5 m leave gaps of 6 cm. A deck
    /// from 0 to 10 gets 20 planks, and on each side posts at 0, 2.5, 5, 7.5 and 10.
    /// </summary>
    private static Surface Bridge(Deck deck)
    {
        var bridge = new Surface();
        Vector3 plank = Paints.Rgb(0xC99A64), beam = Paints.Rgb(0x9A6A44);
        float middle = (deck.MinZ + deck.MaxZ) / 2, half = (deck.MaxZ - deck.MinZ) / 2;
        for (float x = deck.MinX; x < deck.MaxX; x += 0.5f)
            bridge.Add(Solids.Box(new(x + 0.25f, deck.Height - 0.04f, middle), new(0.22f, 0.06f, half),
                plank * (0.8f + 0.3f * Noise.Spot((int)(x * 2), 5))));
        foreach (float z in (ReadOnlySpan<float>)[deck.MinZ, deck.MaxZ])
        {
            bridge.Add(Solids.Box(new((deck.MinX + deck.MaxX) / 2, deck.Height - 0.2f, z),
                new((deck.MaxX - deck.MinX) / 2, 0.14f, 0.12f), beam));
            bridge.Add(Solids.Box(new((deck.MinX + deck.MaxX) / 2, deck.Height + 0.75f, z),
                new((deck.MaxX - deck.MinX) / 2, 0.06f, 0.07f), beam));
            for (float x = deck.MinX; x <= deck.MaxX; x += 2.5f)
                bridge.Add(Solids.Box(new(x, deck.Height + 0.35f, z), new(0.08f, 0.45f, 0.08f), beam));
        }
        return bridge;
    }
}
