namespace OrrinKRAE.Mobile;

/// <summary>The planes on which panels lie, from back to front.</summary>
public static class UiLayer
{
    public const int Background = 1000, Normal = 5000, TopBar = 15000, TopMinBar = 17500, Popup = 20000, PopupTip = 22500,
        SystemTip = 27500;

    public static readonly int[] All = [Background, Normal, TopBar, TopMinBar, Popup, PopupTip, SystemTip];
}
