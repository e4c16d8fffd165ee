namespace OrrinKRAE.Mobile;

/// <summary>Asks whether to do something. Closing it in any other way than by its two buttons does nothing.</summary>
public sealed class SocialConfirm() : UiPanel("ui_com_poptippanel", UiLayer.Popup)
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
        if (ui.Open(this) && Stands)
            return true;
        _unread = null;
        Close();
        return false;
    }

    protected override void Bind(UiView view)
    {
        // Whoever taps beside it perhaps meant what lies below.
        view.Button(0).OnTap(Close);
        UiView? box = view.Add(view.Rect(0), "ui_com_poptipwidget");
        Stands = box is not null;
        if (box is null)
            return;
        box.Button(4).OnTap(Dismissed);
        When(() => _question, question =>
        {
            box.Text(9).Say(question.Title);
            box.Text(4).Say(question.Text);
            box.Text(2).Say(question.YesText);
            box.Text(1).Say(question.NoText);
            box.Rect(2).Show(question.NoText is not null);
            box.Button(1).OnTap(question, () => End(question.No));
            box.Button(2).OnTap(question, () => End(question.Yes));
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
