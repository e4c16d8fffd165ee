namespace OrrinKRAE.Engine;

/// <summary>
/// Says on which bones a mesh hangs, by their paths below a body's root: clothes find them on whoever wears them.
/// </summary>
public sealed class PartBinding : Component
{
    public string[] Bones { get; init; } = [];

    public string Root { get; init; } = "";

    /// <summary>The bone above all others.</summary>
    public string Skeleton { get; init; } = "";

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
