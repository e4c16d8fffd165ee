namespace OrrinKRAE.Mobile;

/// <summary>Asks whether to do something. Closing it in any other way than by its two buttons does nothing.</summary>
public sealed class SocialConfirm() : UiPanel<QuestionWindowView>(UiLayer.Popup)
{
    private (string Text, Action Yes, string Title, string YesText, string? NoText, Action? No, bool Uninvited) _question;

    /// <summary>False when it can't be asked.</summary>
    public bool Ask(GameUi ui, string text, Action yes, string title, string yesText, string? noText, Action? no,
        bool uninvited = false)
    {
        _question = (text, yes, title, yesText, noText, no, uninvited);
        return ui.Open(this);
    }

    protected override void Bind(QuestionWindowView view)
    {
        QuestionView box = view.Question;
        box.Close.OnTap(Close);
        When(() => _question, question =>
        {
            box.Title.Say(question.Title);
            box.Text.Say(question.Text);
            box.YesText.Say(question.YesText);
            box.NoText.Say(question.NoText);
            box.NoArea.Show(question.NoText is not null);
            box.No.OnTap(() => End(question.No));
            box.Yes.OnTap(() => End(question.Yes));
            // It may have opened under the finger of somebody who is fighting. Without its buttons there is no other way out.
            view.Close.OnTap(question.Uninvited && box.No is not null ? null : Close);
        });
    }

    protected internal override void Confirmed()
    {
        if (!_question.Uninvited)
            End(_question.Yes);
    }

    private void End(Action? answer)
    {
        Close();
        answer?.Invoke();
    }
}
