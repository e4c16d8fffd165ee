namespace OrrinKRAE.Content;

/// <summary>What one is, carries, wears and can do.</summary>
public static class CharacterScreens
{
    public static IEnumerable<ScreenFile> All => [];

    public static IEnumerable<ScreenPicture> Pictures => [];
}
