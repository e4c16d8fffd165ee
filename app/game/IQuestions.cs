namespace OrrinKRAE.Mobile;

/// <summary>What the player can be asked. Closing a question answers nothing.</summary>
public interface IQuestions
{
    /// <summary>One is being asked, or nobody would see it. Whoever comes uninvited waits.</summary>
    bool Asking { get; }

    /// <param name="noText">Null offers no other way.</param>
    /// <param name="uninvited">Nobody waited for it: only a tap answers it.</param>
    void Confirm(string text, Action yes, string title, string yesText, string? noText, Action? no, bool uninvited = false);

    /// <summary>Asks for a line of text, which is not empty.</summary>
    void AskText(string title, string placeholder, int most, Action<string> ok, string start);

    /// <summary>Asks for a whole number; what is too small or too large becomes the nearest that is allowed.</summary>
    void AskNumber(string title, long least, long most, long start, Action<long> ok);
}
