namespace OrrinKRAE.Mobile;

/// <summary>The title bar of a full window.</summary>
public readonly partial struct TitleBarView
{
    /// <summary>Both of its buttons lead out.</summary>
    public void OnClose(Action close)
    {
        Return.OnTap(close);
        Close.OnTap(close);
    }
}
