namespace OrrinKRAE.Mobile;

/// <summary>A tab at the left of a window. It has one look for when it is chosen, and another one.</summary>
public static class LeftTab
{
    public static void Choose(UiView? tab, bool chosen)
    {
        tab?.GraphicSwitch(0).State(chosen ? 1 : 0);
        tab?.After(4).Show(!chosen);
        tab?.After(8).Show(chosen);
    }
}
