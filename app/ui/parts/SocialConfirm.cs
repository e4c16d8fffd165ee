namespace OrrinKRAE.Mobile;

/// <summary>Asks whether to do something. Closing it in any other way than by its two buttons does nothing.</summary>
public sealed class SocialConfirm() : UiPanel<QuestionWindowView>(UiLayer.Popup)
{
    private (string Text, Action Yes, string Title, string YesText, string? NoText, Action? No) _question;
    private Action? _unread;

    /// <summary>False when it can't be asked.</summary>
    public bool Ask(GameUi ui, string text, Action yes, string title, string yesText, string? noText, Action? no, Action? unread)
    {
        _question = (text, yes, title, yesText, noText, no);
        Action? before = _unread;
        _unread = unread;
        before?.Invoke();
        if (ui.Open(this))
            return true;
        _unread = null;
        return false;
    }

    protected override void Bind(QuestionWindowView view)
    {
        // Whoever taps beside it perhaps meant what lies below.
        view.Close.OnTap(Close);
        QuestionView box = view.Question;
        box.Close.OnTap(Dismissed);
        When(() => _question, question =>
        {
            box.Title.Say(question.Title);
            box.Text.Say(question.Text);
            box.YesText.Say(question.YesText);
            box.NoText.Say(question.NoText);
            box.NoArea.Show(question.NoText is not null);
            box.No.OnTap(() => End(question.No));
            box.Yes.OnTap(() => End(question.Yes));
        });
    }

    protected internal override void Dismissed() => End(null);

    protected internal override void Confirmed() => End(_question.Yes);

    protected override void Closed()
    {
        Action? unread = _unread;
        _unread = null;
        unread?.Invoke();
    }

    private void End(Action? answer)
    {
        _unread = null;
        Close();
        answer?.Invoke();
    }
}
