namespace OrrinKRAE.Engine;

/// <summary>The clips that came with a model.</summary>
public sealed class ModelAnimations : Component
{
    public AnimationClip[] Clips { get; init; } = [];

    /// <summary>The first clip whose name ends in one of these, the earlier endings first. Case doesn't matter.</summary>
    public AnimationClip? Find(params ReadOnlySpan<string> endings)
    {
        foreach (string ending in endings)
        {
            foreach (AnimationClip clip in Clips)
            {
                if (clip.Name.EndsWith(ending, StringComparison.OrdinalIgnoreCase))
                    return clip;
            }
        }
        return null;
    }
}
