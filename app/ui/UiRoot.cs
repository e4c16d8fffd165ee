namespace OrrinKRAE.Mobile;

/// <summary>Below it lie all screens; from it they know what they are made of.</summary>
public sealed class UiRoot(UiAssets assets) : Component
{
    public static UiAssets AssetsOf(SceneObject element)
    {
        for (SceneObject? at = element; at is not null; at = at.Parent)
        {
            if (at.Get<UiRoot>() is { } root)
                return root.Assets;
        }
        throw new InvalidOperationException($"{element.Name} is on no screen");
    }

    private UiAssets Assets { get; } = assets;
}
