namespace OrrinKRAE.Content;

/// <summary>Friends, letters and the party.</summary>
public static class SocialScreens
{
    public static IEnumerable<ScreenFile> All => [];

    public static IEnumerable<ScreenPicture> Pictures => [];
}
