using Proxa;

namespace Vantor.Client.Game;

/// <summary>The player goes to another scene, which must be loaded now.</summary>
public sealed class SceneChangeNotice : WorldNotice
{
    public SwitchSceneLineResp Switch { get; init; } = new();
}
