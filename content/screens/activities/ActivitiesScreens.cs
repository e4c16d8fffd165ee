namespace OrrinKRAE.Content;

/// <summary>What one does for fun: lottery, season event, music game, tree.</summary>
public static class ActivitiesScreens
{
    public static IEnumerable<ScreenFile> All =>
        [.. RaffleScreens.All, .. FestivalScreens.All, .. MusicScreens.All, .. TreeScreens.All];

    public static IEnumerable<ScreenPicture> Pictures => ActivityPictures.All;
}
