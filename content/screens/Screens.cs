namespace OrrinKRAE.Content;

/// <summary>Every screen of the game.</summary>
public static class Screens
{
    public static IEnumerable<ScreenFile> All => [.. LoginScreens.All, .. RoleScreens.All, .. HudScreens.All, .. BuffScreens.All, .. PadScreens.All, .. TeamScreens.All, .. ChatScreens.All];
}
