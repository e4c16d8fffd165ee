namespace OrrinKRAE.Content;

/// <summary>Guilds: finding one, founding one, living in one.</summary>
public static class GuildScreens
{
    public static IEnumerable<ScreenFile> All => [];

    public static IEnumerable<ScreenPicture> Pictures => [];
}
