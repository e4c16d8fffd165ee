/*
 * Turns a ModelDraft into the bytes of one binary glTF file. Write makes a fresh writer for each
 * draft, and Make walks the nodes, whose meshes, materials and pictures are appended to shared
 * lists and to one byte buffer; skin and clips follow, and Pack joins the JSON and the buffer.
 * Each of these steps returns the index of what it appended, and the JSON refers to things by
 * those indices, so entries must not be removed or reordered. Bones have to be the first nodes of
 * the draft, in the order of the rig, because joints and clips use bone numbers as node numbers.
 */
using System.Buffers.Binary;
using System.Numerics;
using System.Runtime.InteropServices;
using System.Text;
using System.Text.Json.Nodes;

namespace OrrinKRAE.Content;

/// <summary>
/// Writes a model as a glTF binary. glTF is right-handed: x is mirrored here, and triangles turn the other way.
/// </summary>
public sealed class GltfWriter
{
    /// <summary>
    /// These are the format's codes for the number type of an accessor: 32-bit float, unsigned byte
    /// and unsigned short.
    /// </summary>
    private const int Float = 5126;
    private const int Byte = 5121;
    private const int Short = 5123;

    private const string Unlit = "KHR_materials_unlit";

    /// <summary>How a picture ends at its edge, and how it begins anew.</summary>
    private const int Ends = 33071, Repeats = 10497;

    /// <summary>The strength of the light, of 65535, for each step of a screen: models count light itself.</summary>
    private static readonly ulong[] Lights = [.. Enumerable.Range(0, 256).Select(step =>
    {
        // This is the sRGB curve: a straight piece near black, a power above it. Step 10 becomes
        // 199, and step 128 about 14146, little more than a fifth of full light.
        double part = step / 255d;
        return (ulong)Math.Round(65535 * (part <= 0.04045 ? part / 12.92 : Math.Pow((part + 0.055) / 1.055, 2.4)));
    })];

    /// <summary>
    /// The one binary buffer of the file. View appends to it, and the offsets it hands out stay
    /// right because nothing is put in before them.
    /// </summary>
    private readonly List<byte> _numbers = [];
    private readonly JsonArray _accessors = [];
    private readonly JsonArray _views = [];
    private readonly JsonArray _meshes = [];
    private readonly JsonArray _materials = [];
    private readonly JsonArray _images = [];
    private readonly JsonArray _textures = [];
    /// <summary>
    /// Holds meshes and materials already written, by key. The two kinds of key are tuples of
    /// different types, so they cannot be taken for each other.
    /// </summary>
    private readonly Dictionary<object, int> _known = [];

    public static byte[] Write(ModelDraft draft) => new GltfWriter().Make(draft);

    private byte[] Make(ModelDraft draft)
    {
        var nodes = new JsonArray();
        var roots = new JsonArray();
        var bones = new JsonArray();
        // A parent must come before its children in the draft, since a child is entered in the
        // parent's JSON, which has to exist by then.
        for (int i = 0; i < draft.Nodes.Count; i++)
        {
            ModelDraft.Node node = draft.Nodes[i];
            var written = new JsonObject { ["name"] = node.Name };
            // Place, turn and scale are left out when they equal the format's defaults. The scale
            // needs no mirroring, as it has no direction.
            if (node.Place != Vector3.Zero)
                written["translation"] = Array(-node.Place.X, node.Place.Y, node.Place.Z);
            if (node.Turn != Quaternion.Identity)
                written["rotation"] = Array(node.Turn.X, -node.Turn.Y, -node.Turn.Z, node.Turn.W);
            if (node.Scale != Vector3.One)
                written["scale"] = Array(node.Scale.X, node.Scale.Y, node.Scale.Z);
            // A node whose mesh has no triangles is still written, without the mesh, since
            // children and clips may refer to its index.
            if (node.Mesh is { Triangles: > 0 } mesh)
            {
                written["mesh"] = Mesh(mesh, node);
                if (node.Skinned)
                    written["skin"] = 0;
            }
            // A JSON node can have one parent, so a copy goes into the file and the draft can be
            // written again.
            if (node.Extras is { } extras)
                written["extras"] = extras.DeepClone();
            nodes.Add(written);
            // Without a rig the comparison with null is false, and parentless nodes all become
            // roots. With one, parentless bones are gathered for the armature below.
            if (node.Parent < 0)
                (i < draft.Rig?.Bones.Count ? bones : roots).Add(i);
            else
                ((JsonArray)(nodes[node.Parent]!["children"] ??= new JsonArray())).Add(i);
        }
        // Modelling programs hang a skeleton on such a node when they bring it in. What they then write fits ours.
        if (bones.Count > 0)
        {
            // The index is taken before the node is added. Standing last, it shifts none of the
            // numbers given out so far.
            roots.Add(nodes.Count);
            nodes.Add(new JsonObject { ["name"] = "Armature", ["children"] = bones });
        }

        var root = new JsonObject
        {
            ["asset"] = new JsonObject { ["version"] = "2.0" },
            ["scene"] = 0,
            ["scenes"] = new JsonArray(new JsonObject { ["nodes"] = roots }),
            ["nodes"] = nodes,
        };
        if (draft.Rig is { } rig)
            root["skins"] = new JsonArray(Skin(rig));
        // Clips of the draft move bones and need a rig; nodes with a rhythm bring a clip each and
        // do not.
        JsonNode[] clips = [.. draft.Clips.Select(clip => Clip(clip, draft.Rig!)),
            .. draft.Nodes.Index().Where(node => node.Item.Rhythm is not null).Select(node => Clip(node.Item, node.Index))];
        if (clips.Length > 0)
            root["animations"] = new JsonArray(clips);
        // The order matters: Material asks for sampler 0 or 1 by number.
        if (_images.Count > 0)
            root["samplers"] = new JsonArray(Sampler(Ends), Sampler(Repeats));
        // The format demands that an extension in use is named at the top as well.
        if (_materials.Any(material => material!["extensions"] is not null))
            root["extensionsUsed"] = new JsonArray(Unlit);
        // This has to follow nodes, skin and clips, which fill these lists and the buffer. An
        // earlier look would miss lists that are still empty and give too small a byte length.
        foreach (var (name, list) in new[] { ("meshes", _meshes), ("materials", _materials), ("images", _images),
            ("textures", _textures), ("accessors", _accessors), ("bufferViews", _views) })
        {
            // The format knows no empty lists.
            if (list.Count > 0)
                root[name] = list;
        }
        if (_numbers.Count > 0)
            root["buffers"] = new JsonArray(new JsonObject { ["byteLength"] = _numbers.Count });
        return Pack(root);
    }

    private static JsonObject Sampler(int edge) => new() { ["wrapS"] = edge, ["wrapT"] = edge };

    /// <summary>
    /// A twelve-byte head (mark, version, whole length) is followed by chunks, each with its size
    /// and kind before the content. With 101 bytes of text and 10 of data the text takes 104, the
    /// data starts at 132, and the file has 144 bytes.
    /// </summary>
    private byte[] Pack(JsonObject root)
    {
        byte[] text = Encoding.UTF8.GetBytes(root.ToJsonString());
        // Chunks must end on a multiple of four: 5 becomes 8, and 8 stays 8.
        int textSize = (text.Length + 3) & ~3, dataSize = (_numbers.Count + 3) & ~3;
        byte[] file = new byte[12 + 8 + textSize + (dataSize > 0 ? 8 + dataSize : 0)];
        void Int(int at, uint value) => BinaryPrimitives.WriteUInt32LittleEndian(file.AsSpan(at), value);
        Int(0, 0x46546C67);
        Int(4, 2);
        Int(8, (uint)file.Length);
        Int(12, (uint)textSize);
        Int(16, 0x4E4F534A);
        // Text is padded with spaces, which JSON allows at its end. The data's padding is the
        // zeros of the new array.
        file.AsSpan(20, textSize).Fill((byte)' ');
        text.CopyTo(file, 20);
        if (dataSize == 0)
            return file;
        Int(20 + textSize, (uint)dataSize);
        Int(24 + textSize, 0x004E4942);
        _numbers.CopyTo(file, 28 + textSize);
        return file;
    }

    /// <summary>
    /// Gives the index of the mesh. A surface met again with the same finish is not written twice;
    /// the first such node has then settled its material and skin data.
    /// </summary>
    private int Mesh(Surface surface, ModelDraft.Node node)
    {
        if (_known.TryGetValue((surface, node.Finish), out int known))
            return known;
        var attributes = new JsonObject
        {
            ["POSITION"] = Accessor<Vector3>([.. surface.Positions.Select(Mirror)], Float, "VEC3"),
            ["COLOR_0"] = Accessor<ulong>([.. surface.Colors.Select(Light)], Short, "VEC4", normalized: true),
        };
        if (node.Finish == Finish.Lit)
            attributes["NORMAL"] = Accessor<Vector3>([.. surface.Normals.Select(Mirror)], Float, "VEC3");
        if (surface.Uvs.Count > 0)
            attributes["TEXCOORD_0"] = Accessor<Vector2>([.. surface.Uvs], Float, "VEC2");
        if (node.Skinned)
        {
            // Four joint numbers of a byte each lie in one uint, and the upper two stay zero.
            // Bones 3 and 7 give 0x0703. A number above 255 would run into its neighbour.
            attributes["JOINTS_0"] =
                Accessor<uint>([.. surface.Skin.Select(skin => (uint)skin.First | (uint)skin.Second << 8)], Byte, "VEC4");
            attributes["WEIGHTS_0"] = Accessor<uint>([.. surface.Skin.Select(Weights)], Byte, "VEC4", normalized: true);
        }
        // Mirrored triangles would show their backs, so the second and third corner change places:
        // 0, 1, 2 becomes 0, 2, 1. This happens in a copy, and the surface keeps its order.
        int[] indices = [.. surface.Indices];
        for (int i = 0; i < indices.Length; i += 3)
            (indices[i + 1], indices[i + 2]) = (indices[i + 2], indices[i + 1]);
        // Short indices serve up to 65535 points. The highest index is then 65534, which leaves
        // 65535 free, a value the format forbids as an index.
        _meshes.Add(new JsonObject
        {
            ["primitives"] = new JsonArray(new JsonObject
            {
                ["attributes"] = attributes,
                ["indices"] = surface.Positions.Count <= ushort.MaxValue
                    ? Accessor(System.Array.ConvertAll(indices, index => (ushort)index), Short, "SCALAR")
                    : Accessor(indices, 5125, "SCALAR"),
                ["material"] = Material(node),
            }),
        });
        return _known[(surface, node.Finish)] = _meshes.Count - 1;
    }

    private static ulong Light(Vector3 color)
    {
        uint steps = Paints.Pack(color);
        // Four shorts in one number, red lowest, so that on a little-endian machine they lie in
        // memory as red, green, blue, alpha. Alpha is full.
        return Lights[(byte)steps] | Lights[(byte)(steps >> 8)] << 16 | Lights[(byte)(steps >> 16)] << 32 | 0xFFFFul << 48;
    }

    private static uint Weights((int First, int Second, float Share) skin)
    {
        // The second weight is what the first leaves of 255, so the two add up exactly after
        // rounding: a share of 0.25 gives 64 and 191.
        uint share = (uint)Math.Clamp(skin.Share * 255 + 0.5f, 0, 255);
        return share | (255 - share) << 8;
    }

    private int Material(ModelDraft.Node node)
    {
        // Everything that changes the material below must be part of this key, or nodes would
        // receive one made for others.
        object key = (node.Finish, node.DoubleSided, node.Picture, node.Flow);
        if (_known.TryGetValue(key, out int known))
            return known;
        // The format takes a missing factor as fully metallic, so zero has to be written.
        var surface = new JsonObject { ["metallicFactor"] = 0 };
        if (node.Picture is { } picture)
        {
            _images.Add(new JsonObject { ["mimeType"] = "image/jpeg", ["bufferView"] = View(picture) });
            // A picture that flows needs to repeat, or its edge would be drawn out as it moves.
            _textures.Add(new JsonObject { ["source"] = _images.Count - 1, ["sampler"] = node.Flow == default ? 0 : 1 });
            surface["baseColorTexture"] = new JsonObject { ["index"] = _textures.Count - 1 };
        }
        var material =
            new JsonObject { ["name"] = node.Finish.ToString().ToLowerInvariant(), ["pbrMetallicRoughness"] = surface };
        if (node.Finish != Finish.Lit)
            material["extensions"] = new JsonObject { [Unlit] = new JsonObject() };
        if (node.Finish == Finish.Glow)
        {
            material["alphaMode"] = "BLEND";
            // Colours have no alpha of their own in the mesh.
            surface["baseColorFactor"] = Array(1, 1, 1, 0.85f);
        }
        // The format has no place for movement, so the flow travels as extra data for the reader.
        if (node.Flow != default)
            material["extras"] = new JsonObject { ["flow"] = Array(node.Flow.X, node.Flow.Y) };
        if (node.DoubleSided || node.Finish == Finish.Glow)
            material["doubleSided"] = true;
        _materials.Add(material);
        return _known[key] = _materials.Count - 1;
    }

    private JsonObject Skin(Rig rig)
    {
        // Undoes a bone's mirrored resting place: the opposite of (-x, y, z) is (x, -y, -z). Bones
        // rest unturned, so a shift is enough. The matrix lies in memory just as the format wants
        // it and needs no transposing.
        Matrix4x4[] inverse =
            [.. rig.Bones.Select(bone => Matrix4x4.CreateTranslation(bone.Place.X, -bone.Place.Y, -bone.Place.Z))];
        return new JsonObject
        {
            ["joints"] = new JsonArray([.. Enumerable.Range(0, rig.Bones.Count).Select(i => (JsonNode)i)]),
            ["inverseBindMatrices"] = Accessor(inverse, Float, "MAT4"),
        };
    }

    private JsonObject Clip(ClipDraft clip, Rig rig)
    {
        int count = clip.Keys;
        // The keys are spread evenly from start to end, both included: 2 seconds with 5 keys give
        // 0, 0.5, 1, 1.5 and 2. There must be at least two keys, and the length must not be zero,
        // since Move receives time / Seconds.
        float[] times = [.. Enumerable.Range(0, count).Select(i => clip.Seconds * i / (count - 1))];
        // Each key starts from a new pose, so nothing carries over from the key before.
        Pose[] poses = [.. times.Select(time =>
        {
            var pose = new Pose(rig);
            clip.Move(pose, time / clip.Seconds);
            return pose;
        })];
        var tracks = new List<(int Node, string Path, int Values)>();
        // Every bone is in every clip: the one before may have left it turned.
        for (int bone = 0; bone < rig.Bones.Count; bone++)
        {
            // Bones whose names begin with D get no track, and clips leave them alone.
            if (rig.Bones[bone].Name.StartsWith('D'))
                continue;
            // A bone that the pose does not mention counts as being at rest.
            var states = System.Array.ConvertAll(poses,
                pose => pose.Bones.TryGetValue(bone, out var state) ? state : (Quaternion.Identity, Vector3.Zero, Vector3.One));
            // Bone places are measured from the model's origin, but a track wants them from the
            // parent.
            Vector3 rest =
                rig.Bones[bone].Place - (rig.Bones[bone].Parent < 0 ? Vector3.Zero : rig.Bones[rig.Bones[bone].Parent].Place);
            tracks.Add((bone, "rotation", Turns(states.Select(state => state.Item1))));
            if (bone == 0 || System.Array.Exists(states, state => state.Item2 != Vector3.Zero))
                tracks.Add((bone, "translation", Places(states.Select(state => rest + state.Item2))));
            if (bone == 0 || System.Array.Exists(states, state => state.Item3 != Vector3.One))
                tracks.Add((bone, "scale", Accessor(System.Array.ConvertAll(states, state => state.Item3), Float, "VEC3")));
        }
        return Clip(clip.Name, times, tracks);
    }

    /// <summary>A thing that moves by itself has a clip of its own.</summary>
    private JsonObject Clip(ModelDraft.Node node, int index)
    {
        const int Steps = 16;
        // Seventeen keys from 0 to 1, so the end of the round is a key too.
        float[] parts = [.. Enumerable.Range(0, Steps + 1).Select(i => i / (float)Steps)];
        var states = System.Array.ConvertAll(parts, part => node.Rhythm!.At(part));
        // A track replaces the node's own place and turn, so both are worked in here. The rhythm's
        // turn acts first, inside the node's.
        return Clip("Idle", System.Array.ConvertAll(parts, part => part * node.Rhythm!.Seconds),
        [
            (index, "rotation", Turns(states.Select(state => node.Turn * state.Turn))),
            (index, "translation", Places(states.Select(state => node.Place + state.Move))),
        ]);
    }

    private int Turns(IEnumerable<Quaternion> turns) => Accessor<Quaternion>([.. turns.Select(Mirror)], Float, "VEC4");

    private int Places(IEnumerable<Vector3> places) => Accessor<Vector3>([.. places.Select(Mirror)], Float, "VEC3");

    private JsonObject Clip(string name, float[] times, List<(int Node, string Path, int Values)> tracks)
    {
        // All tracks share one list of times. Channel i uses sampler i, so both lists must be made
        // from the tracks in the same order.
        int input = Accessor(times, Float, "SCALAR");
        return new JsonObject
        {
            ["name"] = name,
            ["channels"] = new JsonArray([.. tracks.Select((track, i) => new JsonObject
            {
                ["sampler"] = i, ["target"] = new JsonObject { ["node"] = track.Node, ["path"] = track.Path }
            })]),
            ["samplers"] =
                new JsonArray([.. tracks.Select(track => new JsonObject { ["input"] = input, ["output"] = track.Values })]),
        };
    }

    /// <summary>
    /// Stores the values byte for byte, so T must be laid out as component and type say: a ulong
    /// stands for four shorts. The count is of whole elements, not of their parts.
    /// </summary>
    private int Accessor<T>(T[] values, int component, string type, bool normalized = false) where T : unmanaged
    {
        var accessor = new JsonObject
        {
            ["bufferView"] = View(MemoryMarshal.AsBytes(values.AsSpan()).ToArray()),
            ["componentType"] = component,
            ["count"] = values.Length,
            ["type"] = type,
        };
        if (normalized)
            accessor["normalized"] = true;
        // The format requires bounds for positions. Aggregate without a seed throws on an empty
        // list, hence the check of the length.
        if (values is Vector3[] { Length: > 0 } points)
        {
            Vector3 min = points.Aggregate(Vector3.Min), max = points.Aggregate(Vector3.Max);
            (accessor["min"], accessor["max"]) = (Array(min.X, min.Y, min.Z), Array(max.X, max.Y, max.Z));
        }
        _accessors.Add(accessor);
        return _accessors.Count - 1;
    }

    private int View(byte[] bytes)
    {
        // Offsets must fit the size of the numbers read there. With 10 bytes so far, two zeros are
        // added and the view starts at 12; the padding has to come before the offset is noted.
        while (_numbers.Count % 4 != 0)
            _numbers.Add(0);
        _views.Add(new JsonObject { ["buffer"] = 0, ["byteOffset"] = _numbers.Count, ["byteLength"] = bytes.Length });
        _numbers.AddRange(bytes);
        return _views.Count - 1;
    }

    private static Vector3 Mirror(Vector3 vector) => vector with { X = -vector.X };

    /// <summary>
    /// Mirroring x keeps the part of a turn about x and reverses those about y and z.
    /// </summary>
    private static Quaternion Mirror(Quaternion turn) => new(turn.X, -turn.Y, -turn.Z, turn.W);

    /// <summary>
    /// This method's name hides the library's Array class here, which is why that is written
    /// System.Array above.
    /// </summary>
    private static JsonArray Array(params ReadOnlySpan<float> numbers)
    {
        var array = new JsonArray();
        foreach (float number in numbers)
            array.Add(JsonValue.Create(number));
        return array;
    }
}
