using System.Numerics;
using System.Text.Json;

namespace OrrinKRAE.Engine;

/// <summary>
/// Reads a model from a glTF binary into a template of objects: nodes with their meshes, clips, particles and lines.
/// glTF is right-handed; x is mirrored here and nowhere else. May run on any thread.
/// </summary>
public sealed class ModelFile
{
    private readonly GltfData _data;
    private readonly Dictionary<int, Material> _materials = [];
    private readonly Dictionary<int, Texture> _pictures = [];
    private readonly Dictionary<(int Mesh, int Part), Mesh> _meshes = [];
    private readonly SceneObject[] _nodes;

    private ModelFile(byte[] file)
    {
        _data = new GltfData(file);
        _nodes = [.. GltfData.List(_data.Root, "nodes").Select(node => new SceneObject(GltfData.Text(node, "name")))];
    }

    /// <summary>The template: a root without a place of its own, above the file's nodes. Throws on a broken file.</summary>
    public static SceneObject Read(byte[] file, string name)
    {
        try
        {
            return new ModelFile(file).Build(name);
        }
        catch (Exception exception) when (exception is not InvalidDataException)
        {
            throw new InvalidDataException("the model is broken: " + exception.Message, exception);
        }
    }

    private SceneObject Build(string name)
    {
        var root = new SceneObject(name);
        int scene = GltfData.Number(_data.Root, "scene", 0);
        foreach (JsonElement node in GltfData.List(_data.Item("scenes", scene), "nodes"))
            Hang(node.GetInt32(), root, 0);
        for (int i = 0; i < _nodes.Length; i++)
            Fill(_nodes[i], _data.Item("nodes", i), root);
        AnimationClip[] clips = [.. GltfData.List(_data.Root, "animations").Select(animation => ReadClip(animation, root))];
        if (clips.Length > 0)
            root.Add(new ModelAnimations { Clips = clips });
        return root;
    }

    private void Hang(int index, SceneObject parent, int depth)
    {
        if (index < 0 || index >= _nodes.Length || depth > 64 || _nodes[index].Parent is not null)
            throw new InvalidDataException("the model's nodes are no tree");
        JsonElement node = _data.Item("nodes", index);
        SceneObject made = _nodes[index];
        made.SetParent(parent);
        Vector3 position = Mirror(Vector(GltfData.Floats(node, "translation"), Vector3.Zero));
        Vector3 scale = Vector(GltfData.Floats(node, "scale"), Vector3.One);
        Quaternion rotation = GltfData.Floats(node, "rotation") is [var x, var y, var z, var w] ? new Quaternion(x, -y, -z, w)
            : Quaternion.Identity;
        made.Placement.SetLocal(position, rotation, scale);
        foreach (JsonElement child in GltfData.List(node, "children"))
            Hang(child.GetInt32(), made, depth + 1);
    }

    private void Fill(SceneObject made, JsonElement node, SceneObject root)
    {
        JsonElement extras = node.TryGetProperty("extras", out JsonElement found) ? found : default;
        bool has = extras.ValueKind == JsonValueKind.Object;
        int mesh = GltfData.Number(node, "mesh");
        if (mesh >= 0)
        {
            int skin = GltfData.Number(node, "skin");
            int part = 0;
            foreach (JsonElement primitive in GltfData.List(_data.Item("meshes", mesh), "primitives"))
            {
                // Each piece of a mesh has a material of its own, and so an object of its own.
                SceneObject holder = part == 0 ? made : new SceneObject(made.Name + " " + (part + 1), made);
                if (!_meshes.TryGetValue((mesh, part), out Mesh? shape))
                    _meshes[(mesh, part)] = shape = ReadMesh(holder.Name, primitive, skin >= 0);
                part++;
                Material material = ReadMaterial(GltfData.Number(primitive, "material"));
                // What holds its light already needs no normals.
                if (shape.Normals is null && material.Shading == Shading.Lit)
                    shape.ComputeNormals();
                Show(holder, shape, material, skin, root);
                if (has && extras.TryGetProperty("bind", out JsonElement bind))
                {
                    string[] bones = [.. GltfData.List(bind, "bones").Select(bone => bone.GetString() ?? "")];
                    if (holder.Get<SkinnedRenderer>()?.InverseBind.Length != bones.Length)
                        throw new InvalidDataException("a piece hangs on false bones");
                    holder.Add(new PartBinding { Bones = bones, Root = GltfData.Text(bind, "root") });
                }
            }
        }
        if (has && extras.TryGetProperty("particles", out JsonElement particles))
            made.Add(EffectParts.Particles(particles));
        if (has && extras.TryGetProperty("line", out JsonElement line))
            made.Add(EffectParts.Line(line));
        if (has && extras.TryGetProperty("air", out JsonElement air))
            made.Add(EffectParts.Air(air));
        if (has && extras.TryGetProperty("motion", out JsonElement motion))
            made.Add(EffectParts.Motion(motion));
    }

    private Mesh ReadMesh(string name, JsonElement primitive, bool skinned)
    {
        JsonElement attributes = primitive.GetProperty("attributes");
        int Place(string name) => GltfData.Number(attributes, name);
        Vector3[] positions = Array.ConvertAll(_data.Vectors(Place("POSITION")), Mirror);
        int[] indices = _data.Indices(GltfData.Number(primitive, "indices"));
        if (indices.Length % 3 != 0 || Array.Exists(indices, index => index < 0 || index >= positions.Length))
            throw new InvalidDataException("a mesh has false indices");
        for (int i = 0; i < indices.Length; i += 3)
            (indices[i + 1], indices[i + 2]) = (indices[i + 2], indices[i + 1]);
        var mesh = new Mesh
        {
            Name = name,
            Positions = positions,
            Indices = indices,
            Normals = Place("NORMAL") >= 0 ? Array.ConvertAll(Same(_data.Vectors(Place("NORMAL")), positions), Mirror) : null,
            Colors = Place("COLOR_0") >= 0 ? Same(_data.Bytes(Place("COLOR_0")), positions) : null,
            Uvs = Place("TEXCOORD_0") >= 0 ? Same(_data.Pairs(Place("TEXCOORD_0")), positions) : null,
            Skin = skinned ? ReadSkin(Place("JOINTS_0"), Place("WEIGHTS_0"), positions) : null,
        }.Measure();
        return mesh;
    }

    private void Show(SceneObject holder, Mesh mesh, Material material, int skin, SceneObject root)
    {
        if (skin < 0)
        {
            holder.Add(new MeshRenderer { Mesh = mesh, Material = material });
            return;
        }
        JsonElement description = _data.Item("skins", skin);
        int[] joints = [.. GltfData.List(description, "joints").Select(joint => joint.GetInt32())];
        Matrix4x4[] inverse = Array.ConvertAll(_data.Matrices(GltfData.Number(description, "inverseBindMatrices")), Mirror);
        if (mesh.Skin is null || inverse.Length != joints.Length
            || Array.Exists(mesh.Skin, bone => Math.Max(bone.First, bone.Second) >= joints.Length))
            throw new InvalidDataException("a skin has false bones");
        holder.Add(new SkinnedRenderer
        {
            Mesh = mesh,
            Material = material,
            InverseBind = inverse,
            Bones = Array.ConvertAll(joints, joint => _nodes[joint]),
            RootBone = joints.Length > 0 ? _nodes[joints[0]] : root,
        });
    }

    private static T[] Same<T>(T[] values, Vector3[] positions) =>
        values.Length == positions.Length ? values : throw new InvalidDataException("a mesh has lists of different lengths");

    /// <summary>Keeps the two bones that matter most for each vertex.</summary>
    private (byte, byte, byte)[] ReadSkin(int joints, int weights, Vector3[] positions)
    {
        uint[] bones = Same(_data.Bytes(joints), positions), shares = Same(_data.Bytes(weights), positions);
        var skin = new (byte, byte, byte)[bones.Length];
        for (int i = 0; i < bones.Length; i++)
        {
            int first = 0, second = 0;
            for (int k = 1; k < 4; k++)
            {
                if (Part(shares[i], k) > Part(shares[i], first))
                    (first, second) = (k, first);
                else if (second == first || Part(shares[i], k) > Part(shares[i], second))
                    second = k;
            }
            int a = Part(shares[i], first), b = second == first ? 0 : Part(shares[i], second);
            skin[i] = ((byte)Part(bones[i], first), (byte)Part(bones[i], second), (byte)(a + b == 0 ? 255 : a * 255 / (a + b)));
        }
        return skin;
    }

    private static int Part(uint four, int index) => (int)(four >> index * 8 & 255);

    private Material ReadMaterial(int index)
    {
        if (index < 0)
            return new Material();
        if (_materials.TryGetValue(index, out Material? known))
            return known;
        JsonElement description = _data.Item("materials", index);
        JsonElement surface = description.TryGetProperty("pbrMetallicRoughness", out JsonElement found) ? found : description;
        Color color = GltfData.Floats(surface, "baseColorFactor") is [var r, var g, var b, var a] ? new Color(r, g, b, a)
            : Color.White;
        bool unlit = description.TryGetProperty("extensions", out JsonElement extensions)
            && extensions.TryGetProperty("KHR_materials_unlit", out _);
        bool blended = GltfData.Text(description, "alphaMode") == "BLEND";
        Vector2 flow = description.TryGetProperty("extras", out JsonElement extras)
            && GltfData.Floats(extras, "flow") is [var u, var v] ? new Vector2(u, v) : default;
        return _materials[index] = new Material
        {
            Name = GltfData.Text(description, "name"),
            Shading = unlit ? Shading.Baked : Shading.Lit,
            Color = color,
            Texture = surface.TryGetProperty("baseColorTexture", out JsonElement picture)
                ? ReadPicture(GltfData.Number(picture, "index"), flow != default) : null,
            Flow = flow,
            Emission = GltfData.Floats(description, "emissiveFactor") is [var glow, ..] ? glow : 0,
            DoubleSided = description.TryGetProperty("doubleSided", out JsonElement both) && both.ValueKind == JsonValueKind.True,
            Blend = blended ? (Blend.SourceAlpha, GltfData.Text(description, "name")
                .Contains("glow", StringComparison.Ordinal) ? Blend.One : Blend.OneMinusSourceAlpha) : null,
            Queue = blended ? Material.Transparent : unlit && picture.ValueKind == JsonValueKind.Object
                ? Material.Backdrop : Material.Opaque,
        };
    }

    private Texture ReadPicture(int index, bool repeat)
    {
        int image = GltfData.Number(_data.Item("textures", index), "source");
        if (!_pictures.TryGetValue(image, out Texture? picture))
            _pictures[image] = picture = Texture.FromFile(_data.View(GltfData.Number(_data.Item("images", image), "bufferView"))
                .ToArray(), mipmaps: true, repeat);
        return picture;
    }

    private AnimationClip ReadClip(JsonElement animation, SceneObject root)
    {
        JsonElement[] samplers = [.. GltfData.List(animation, "samplers")];
        var tracks = new Dictionary<int, AnimationClip.Track>();
        float length = 0;
        foreach (JsonElement channel in GltfData.List(animation, "channels"))
        {
            JsonElement target = channel.GetProperty("target"), sampler = samplers[GltfData.Number(channel, "sampler")];
            int node = GltfData.Number(target, "node");
            if (!tracks.TryGetValue(node, out AnimationClip.Track? track))
                tracks[node] = track = new AnimationClip.Track { Path = PathOf(_nodes[node], root) };
            float[] times = _data.Numbers(GltfData.Number(sampler, "input"));
            int output = GltfData.Number(sampler, "output");
            if (times.Length == 0)
                continue;
            length = MathF.Max(length, times[^1]);
            switch (GltfData.Text(target, "path"))
            {
                case "translation":
                    track.Positions = new(times, Match(Array.ConvertAll(_data.Vectors(output), Mirror), times));
                    break;
                case "rotation":
                    track.Rotations = new(times, Match(Array.ConvertAll(_data.Rotations(output),
                        turn => new Quaternion(turn.X, -turn.Y, -turn.Z, turn.W)), times));
                    break;
                case "scale":
                    track.Scales = new(times, Match(_data.Vectors(output), times));
                    break;
            }
        }
        return new AnimationClip { Name = GltfData.Text(animation, "name"), Tracks = [.. tracks.Values], Length = length };
    }

    private static T[] Match<T>(T[] values, float[] times) =>
        values.Length == times.Length ? values : throw new InvalidDataException("a clip has lists of different lengths");

    private static string PathOf(SceneObject node, SceneObject root)
    {
        string path = node.Name;
        for (SceneObject? at = node.Parent; at is not null && at != root; at = at.Parent)
            path = at.Name + "/" + path;
        return path;
    }

    private static Vector3 Vector(float[] numbers, Vector3 fallback) => numbers is [var x, var y, var z] ? new Vector3(x, y, z)
        : fallback;

    private static Vector3 Mirror(Vector3 vector) => vector with { X = -vector.X };

    private static Matrix4x4 Mirror(Matrix4x4 m)
    {
        (m.M12, m.M13, m.M14) = (-m.M12, -m.M13, -m.M14);
        (m.M21, m.M31, m.M41) = (-m.M21, -m.M31, -m.M41);
        return m;
    }
}
