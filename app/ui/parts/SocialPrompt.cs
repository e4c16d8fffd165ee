using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>Asks for a line of text or a whole number.</summary>
public sealed class SocialPrompt() : UiPanel("ui_com_inputcontentpanel", UiLayer.Popup)
{
    private const string Empty = "Input cannot be empty.";

    private Wish _wish = new("", "", 0, false, "", _ => { });
    private InputField? _field;
    private bool _refused;

    private sealed record Wish(string Title, string Placeholder, int Most, bool Numeric, string Start, Action<string> Ok,
        string Bounds = "");

    /// <summary>False when it can't be asked.</summary>
    public bool AskText(GameUi ui, string title, string placeholder, int most, Action<string> ok, string start) =>
        Ask(ui, new Wish(title, placeholder, most, false, start, ok));

    public bool AskNumber(GameUi ui, string title, long least, long most, long start, Action<long> ok) =>
        Ask(ui, new Wish(title, $"{Wording.Number(least)} - {Wording.Number(most)}", Digits(most).Length, true, Digits(start),
            text =>
            {
                if (text.AsLong() is { } number)
                    ok(Math.Max(least, Math.Min(most, number)));
            }, least > 1 ? $"{Wording.Number(least)} - {Wording.Number(most)}" : $"Up to {Wording.Number(most)}"));

    protected override void Bind(UiView view)
    {
        view.Button(0).OnTap(Close);
        UiView? box = view.Fill(view.Rect(2), "ui_com_inputcontentwidget");
        _field = box?.Input(0, box.Text(4), box.Text(3));
        Stands = _field is not null;
        if (box is null)
            return;
        // A row would make the field as narrow as what is written in it.
        box.Extra<LayoutGroup>("EditTips")?.Enabled = false;
        _field.Submitted(_ => Accept());
        box.Button(0).OnTap(Close);
        box.Button(1).OnTap(Accept);
        box.Text(0).Say(Empty);
        When(() => _wish, wish =>
        {
            view.Text(0).Say(wish.Title);
            box.Text(3).Say(wish.Placeholder);
            if (_field is null)
                return;
            (_field.Limit, _field.Kind, _field.Text) =
                (wish.Most, wish.Numeric ? InputKind.Integer : InputKind.Standard, wish.Start);
            _field.Focus();
            // A number is offered, not written: who types means another one.
            if (wish.Numeric)
                _field.SelectAll();
        });
        When(() => (_wish, _field?.Text.Length ?? 0), now =>
        {
            var (wish, length) = now;
            _refused &= length == 0;
            // Whoever writes a number wants to know how large it may be, not how many digits it has. An empty field says it.
            Label? bounds = box.Extra<Label>("Bounds");
            bounds.Say(length > 0 ? wish.Bounds : "");
            box.Text(5).Say(wish.Numeric && bounds is not null ? "" : $"{length}/{wish.Most}");
        });
        When(() => _refused, refused => box.Text(0).Show(refused));
    }

    protected override void Shown() => _refused = false;

    protected internal override void Confirmed() => Accept();

    private static string Digits(long number) => number.ToString(CultureInfo.InvariantCulture);

    private bool Ask(GameUi ui, Wish wish)
    {
        _wish = wish;
        if (ui.Open(this) && Stands)
            return true;
        Close();
        return false;
    }

    private void Accept()
    {
        string text = _field?.Text.Trim() ?? "";
        _refused = text.Length == 0;
        if (_refused)
        {
            _field?.Focus();
            return;
        }
        Close();
        _wish.Ok(text);
    }
}
