namespace OrrinKRAE.Mobile;

/// <summary>A panel that the content may open, and which hears what it is opened for.</summary>
public interface IActionPanel
{
    /// <param name="jump">What stands behind the panel's name.</param>
    void TakeJump(string[] jump, MinigameCaller caller);
}
