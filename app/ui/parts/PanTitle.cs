namespace OrrinKRAE.Mobile;

/// <summary>The bar along a window's upper edge: what it is called, and the way out.</summary>
public static class PanTitle
{
    /// <param name="title">Null leaves what the description says.</param>
    public static void Bind(UiView view, LayoutRect? bar, Action close, string? title = null)
    {
        if (view.Nested(bar) is not { } slots)
            return;
        if (title is not null)
            slots.Text(0).Say(title);
        slots.Button(2).OnTap(close);
    }
}
