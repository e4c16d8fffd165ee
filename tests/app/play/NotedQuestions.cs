namespace OrrinKRAE.Mobile.Tests;

/// <summary>Notes what the player is asked, and answers when it is told to.</summary>
internal sealed class NotedQuestions : IQuestions
{
    private Action? _yes;

    public string Asked { get; private set; } = "";

    /// <summary>What a number may be that he is asked for, and what he is offered.</summary>
    public (long Least, long Most, long Start) Bounds { get; private set; }

    public bool Asking => _yes is not null;

    public void Confirm(string text, Action yes, string title, string yesText, string? noText, Action? no, bool uninvited) =>
        (Asked, _yes) = (text, yes);

    public void AskText(string title, string placeholder, int most, Action<string> ok, string start) =>
        (Asked, _yes) = (title, () => ok(start));

    public void AskNumber(string title, long least, long most, long start, Action<long> ok)
    {
        Bounds = (least, most, start);
        (Asked, _yes) = (title, () => ok(start));
    }

    public void Answer()
    {
        Action? yes = _yes;
        Close();
        yes?.Invoke();
    }

    public void Close() => _yes = null;
}
