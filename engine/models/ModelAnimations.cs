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

    /// <summary>
    /// For things that always move, as a mill does: runs every clip over and over, side by side. Of those that move the same
    /// part the first.
    /// </summary>
    public void PlayAll()
    {
        var moved = new HashSet<string>();
        foreach (AnimationClip clip in Clips)
        {
            if (Array.Exists(clip.Tracks, track => moved.Contains(track.Path)))
                continue;
            moved.UnionWith(clip.Tracks.Select(track => track.Path));
            Object.Add<ClipPlayer>().Play(clip, repeat: true);
        }
    }
}
