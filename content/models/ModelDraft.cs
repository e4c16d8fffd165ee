using System.Numerics;
using System.Text.Json.Nodes;

namespace OrrinKRAE.Content;

public enum Finish
{
    /// <summary>In the light of the scene.</summary>
    Lit,

    /// <summary>Its colours hold the light already.</summary>
    Baked,

    /// <summary>Adds its light to what lies behind.</summary>
    Glow,
}

/// <summary>A model on its way into a file: nodes with meshes, a skeleton, clips.</summary>
public sealed class ModelDraft
{
    public sealed record Node(string Name, int Parent, Vector3 Place)
    {
        public Quaternion Turn { get; init; } = Quaternion.Identity;
        public Vector3 Scale { get; init; } = Vector3.One;
        public Surface? Mesh { get; init; }
        public Finish Finish { get; init; }
        public bool DoubleSided { get; init; }

        /// <summary>Bends with the skeleton.</summary>
        public bool Skinned { get; init; }

        /// <summary>A JPEG for the mesh's uvs.</summary>
        public byte[]? Picture { get; init; }

        /// <summary>How far the picture moves on in a second; it repeats then.</summary>
        public Vector2 Flow { get; init; }
        public Rhythm? Rhythm { get; init; }
        public JsonObject? Extras { get; init; }
    }

    public List<Node> Nodes { get; } = [];

    public Rig? Rig { get; private set; }

    public List<ClipDraft> Clips { get; } = [];

    /// <summary>The skeleton's nodes come first, so that bone numbers are node numbers.</summary>
    public ModelDraft On(Rig rig)
    {
        if (Nodes.Count > 0)
            throw new InvalidOperationException("The skeleton comes first.");
        Rig = rig;
        foreach (var (name, parent, place) in rig.Bones)
            Nodes.Add(new Node(name, parent, place - (parent < 0 ? Vector3.Zero : rig.Bones[parent].Place)));
        return this;
    }

    public ModelDraft Add(Node node)
    {
        Nodes.Add(node);
        return this;
    }

    public ModelDraft Add(string name, Surface mesh, Finish finish = Finish.Lit) =>
        Add(new Node(name, -1, Vector3.Zero) { Mesh = mesh, Skinned = Rig is not null, Finish = finish });

    public ModelDraft Clip(string name, float seconds, Action<Pose, float> move)
    {
        Clips.Add(new ClipDraft(name, seconds, move));
        return this;
    }
}
