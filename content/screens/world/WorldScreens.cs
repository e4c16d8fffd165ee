namespace OrrinKRAE.Content;

/// <summary>What the world opens: talk, shops, quests, maps, notes.</summary>
public static class WorldScreens
{
    public static IEnumerable<ScreenFile> All => [];

    public static IEnumerable<ScreenPicture> Pictures => [];
}
