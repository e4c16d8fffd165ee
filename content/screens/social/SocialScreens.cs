/*
 * Joins the screens of three neighbours into one list and passes on the letters' pictures.
 */
namespace OrrinKRAE.Content;

/// <summary>Friends, letters and the party.</summary>
public static class SocialScreens
{
    public static IEnumerable<ScreenFile> All => [.. ConnectScreens.All, .. FriendScreens.All, .. PartyScreens.All];

    public static IEnumerable<ScreenPicture> Pictures => LetterScreen.Pictures;
}
