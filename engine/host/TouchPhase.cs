namespace OrrinKRAE.Engine;

public enum TouchPhase
{
    Began,
    Moved,
    Stationary,
    Ended,

    /// <summary>Taken away: the window lost the focus in the middle of it. Nothing was clicked.</summary>
    Canceled,
}
