namespace OrrinKRAE.Content;

/// <summary>Every screen of the game, and the pictures that they bring along. Each subject keeps its own lists.</summary>
public static class Screens
{
    public static IEnumerable<ScreenFile> All =>
    [
        .. PartScreens.All, .. LoginScreens.All, .. HudScreens.All, .. ChatScreens.All, .. CharacterScreens.All, .. SocialScreens.All,
        .. GuildScreens.All, .. TradeScreens.All, .. WorldScreens.All, .. ActivitiesScreens.All,
    ];

    public static IEnumerable<ScreenPicture> Pictures =>
    [
        .. PartScreens.Pictures, .. LoginScreens.Pictures, .. HudScreens.Pictures, .. ChatScreens.Pictures, .. CharacterScreens.Pictures,
        .. SocialScreens.Pictures, .. GuildScreens.Pictures, .. TradeScreens.Pictures, .. WorldScreens.Pictures,
        .. ActivitiesScreens.Pictures,
    ];
}
