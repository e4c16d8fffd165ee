/*
 * Joins the screen files and the pictures of the world's sections into two flat sequences, which
 * are put together anew each time a caller reads them.
 */
namespace OrrinKRAE.Content;

/// <summary>What the world opens: talk, shops, quests, maps, notes.</summary>
public static class WorldScreens
{
    public static IEnumerable<ScreenFile> All =>
    [
        .. TalkScreens.All, .. ShopScreens.All, .. MenuScreens.All, .. DeathScreens.All, .. QuestScreens.All, .. MapScreens.All,
        .. StoryScreens.All,
    ];

    public static IEnumerable<ScreenPicture> Pictures =>
        [.. TalkScreens.Pictures, .. MenuScreens.Pictures, .. MapScreens.Pictures, .. StoryScreens.Pictures,
            .. PlacePictures.All];
}
