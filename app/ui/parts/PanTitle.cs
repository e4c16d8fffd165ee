namespace OrrinKRAE.Mobile;

/// <summary>The title bar of a full window.</summary>
public static class PanTitle
{
    /// <param name="title">Null leaves what the screen says.</param>
    public static void Bind(UiView view, Component? bar, Action close, string? title = null)
    {
        UiView? slots = view.Nested(bar);
        if (title is not null)
            slots?.Text(0).Say(title);
        slots?.Button(2).OnTap(close);
        slots?.Hide("loop", 0).Hide("btn", 1);
    }
}
