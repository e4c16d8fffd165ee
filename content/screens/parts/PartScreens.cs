namespace OrrinKRAE.Content;

/// <summary>Pieces that several subjects show: item cells, counters, dots for news, dialogs and tabs.</summary>
public static class PartScreens
{
    public static IEnumerable<ScreenFile> All => [.. ItemScreens.All, .. DialogScreens.All, .. TabScreens.All];

    public static IEnumerable<ScreenPicture> Pictures => ItemScreens.Pictures;
}
