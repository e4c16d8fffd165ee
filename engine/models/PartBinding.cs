namespace OrrinKRAE.Engine;

/// <summary>Says on which bones of a body a piece of clothing hangs: paths below the body's root.</summary>
public sealed class PartBinding : Component
{
    public string[] Bones { get; init; } = [];

    public string Root { get; init; } = "";

    /// <summary>Lets the body's skeleton move the piece. False when the body lacks a bone; then nothing changed.</summary>
    public bool Bind(SceneObject body)
    {
        if (Object.Get<SkinnedRenderer>() is not { } mesh)
            return false;
        SceneObject?[] bones = Array.ConvertAll(Bones, body.Find);
        if (Array.Exists(bones, bone => bone is null))
            return false;
        mesh.Bones = bones!;
        mesh.RootBone = (Root.Length > 0 ? body.Find(Root) : null) ?? (bones.Length > 0 ? bones[0] : null);
        return true;
    }
}
