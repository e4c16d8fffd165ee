/*
 * Shows a window with one text field and passes the trimmed text to Confirm. OnOpen creates the
 * content widget, and Bind connects its field and buttons when the widget's lists are ready. Until
 * then _content and _input are null, so Refresh may be called early and Bind calls it again at the
 * end. To reuse the panel, set Title and Value and then call Refresh.
 */
using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>A small window to write one line in.</summary>
public sealed class LoginServerPanel : UiPanel
{
    private const int BtnClose = 0, RectMobileRoot = 0, RectPcRoot = 1, RectContent = 2, TxtTitle = 0, InputText = 0, TxtCell = 4, TxtPlaceholder = 3, TxtTips = 0, TxtLimit = 5, BtnCancel = 0, BtnConfirm = 1, DefaultMaxLength = 128;

    private UiView? _content;
    private InputField? _input;

    public override string Prefab => "ui_com_inputcontentpanel";

    public override int Layer => UiLayer.Popup;

    public string Title { get; set; } = LoginWords.Server;

    public string Value { get; set; } = "";

    /// <summary>
    /// Set it before opening, because Bind hands it to the field as its limit.
    /// </summary>
    public int MaxLength { get; set; } = DefaultMaxLength;

    public Action<string>? Confirm { get; set; }

    public override void OnOpen()
    {
        LoginUiKit.OnClick(View!.Button(BtnClose), Close);
        LoginUiKit.Show(View.Rect(RectMobileRoot), true);
        LoginUiKit.Show(View.Rect(RectPcRoot), false);
        if (View.Rect(RectContent) is { } slot)
            Ui!.CreateWidgetInSlot("ui_com_inputcontentwidget", slot, widget => LoginUiBox.Of(Ui, widget.View, null, Bind));
    }

    public void Refresh()
    {
        LoginUiKit.SetText(View?.Text(TxtTitle), Title);
        if (_input is not null)
            _input.Text = Value ?? "";
        ShowTips("");
        RefreshCount();
    }

    public void ShowTips(string text)
    {
        LoginUiKit.SetText(_content?.Text(TxtTips), text);
        LoginUiKit.Show(_content?.Text(TxtTips), text.Length > 0);
    }

    /// <summary>
    /// Counts the length of the string, so a wide letter isn't counted twice as it is in character
    /// names. A missing field counts as 0.
    /// </summary>
    public void RefreshCount() => LoginUiKit.SetText(_content?.Text(TxtLimit), string.Format(CultureInfo.InvariantCulture, LoginWords.Count, _input?.Text.Length ?? 0, MaxLength));

    /// <summary>
    /// Text of only spaces counts as empty: the tip appears and the window stays open. Otherwise
    /// Confirm gets the text before the window closes.
    /// </summary>
    public void OnConfirm()
    {
        string value = _input?.Text.Trim() ?? "";
        if (value.Length == 0)
        {
            ShowTips(LoginWords.InputEmpty);
            return;
        }
        Confirm?.Invoke(value);
        Close();
    }

    private void Bind(LoginUiBox box)
    {
        _content = box.View;
        if (_content.Find<LineGroup>("EditTips") is { } row)
            row.Enabled = false;
        // Each edit updates the count, and the tip stays until the next Refresh or confirm.
        _input = LoginUiKit.Input(box.Node("input", InputText), _content.Text(TxtCell), _content.Text(TxtPlaceholder))?.OnChange(_ => RefreshCount());
        LoginUiKit.SetText(_content.Text(TxtPlaceholder), LoginWords.TapToEnter);
        if (_input is not null)
            _input.Limit = MaxLength;
        LoginUiKit.OnClick(_content.Button(BtnCancel), Close);
        LoginUiKit.OnClick(_content.Button(BtnConfirm), OnConfirm);
        Refresh();
    }
}
