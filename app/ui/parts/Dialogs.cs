namespace OrrinKRAE.Mobile;

/// <summary>
/// The questions of the described screens. There is one dialog of each kind, and a new question takes the place of the one
/// before.
/// </summary>
/// <param name="plain">Asks in their place when they can't be built, or would lie behind a plain window.</param>
public sealed class Dialogs(GameUi ui, Ui? plain = null) : IQuestions
{
    private readonly SocialConfirm _confirm = new();
    private readonly SocialPrompt _prompt = new();

    public bool Asking => ui.Hidden || _confirm.IsOpen || _prompt.IsOpen || plain?.Questions.Asking == true;

    public void Confirm(string text, Action yes, string title, string yesText, string? noText, Action? no, bool uninvited)
    {
        if (plain?.Covers == true || !_confirm.Ask(ui, text, yes, title, yesText, noText, no, uninvited))
            plain?.Questions.Confirm(text, yes, title, yesText, noText, no, uninvited);
    }

    public void AskText(string title, string placeholder, int most, Action<string> ok, string start)
    {
        if (plain?.Covers == true || !_prompt.AskText(ui, title, placeholder, most, ok, start))
            plain?.Questions.AskText(title, placeholder, most, ok, start);
    }

    public void AskNumber(string title, long least, long most, long start, Action<long> ok)
    {
        if (plain?.Covers == true || !_prompt.AskNumber(ui, title, least, most, start, ok))
            plain?.Questions.AskNumber(title, least, most, start, ok);
    }
}
