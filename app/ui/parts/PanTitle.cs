namespace OrrinKRAE.Mobile;

/// <summary>The title bar of a full window.</summary>
public static class PanTitle
{
    public static void Bind(TitleBarView bar, Action close)
    {
        bar.Return.OnTap(close);
        bar.Close.OnTap(close);
    }
}
