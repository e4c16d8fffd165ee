namespace OrrinKRAE.Content;

/// <summary>Exchange and auction.</summary>
public static class TradeScreens
{
    public static IEnumerable<ScreenFile> All => [];

    public static IEnumerable<ScreenPicture> Pictures => [];
}
