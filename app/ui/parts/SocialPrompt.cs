/*
 * Asks for one line of text or one whole number in a popup. AskText and AskNumber both pack their
 * question into a Wish and open the panel, and the watchers set up in Bind put that wish on the
 * screen. The accept button, submitting the field and Confirmed all lead to Accept, which refuses
 * blank input, or else closes the window and hands the trimmed text to the wish's Ok. A number
 * travels as text, too, and is read only in its Ok.
 */
using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>Asks for a line of text or a whole number.</summary>
public sealed class SocialPrompt() : UiPanel<PromptWindowView>(UiLayer.Popup)
{
    private const string Empty = "Input cannot be empty.";

    private Wish _wish = new("", "", 0, false, "", _ => { });
    private InputField? _field;
    private bool _refused;

    private sealed record Wish(string Title, string Placeholder, int Most, bool Numeric, string Start, Action<string> Ok);

    /// <summary>False when it can't be asked.</summary>
    public bool AskText(GameUi ui, string title, string placeholder, int most, Action<string> ok, string start) =>
        Ask(ui, new Wish(title, placeholder, most, false, start, ok));

    /// <summary>
    /// The field takes as many characters as the upper limit has digits: 1 to 250 allows three.
    /// </summary>
    public bool AskNumber(GameUi ui, string title, long least, long most, long start, Action<long> ok) =>
        Ask(ui, new Wish(title, $"{Wording.Number(least)} - {Wording.Number(most)}", Digits(most).Length, true, Digits(start),
            text =>
            {
                // A number outside the range becomes the nearest end of it: with 1 to 99, 0 gives
                // 1.
                if (text.AsLong() is { } number)
                    ok(Math.Max(least, Math.Min(most, number)));
            }));

    protected override void Bind(PromptWindowView view)
    {
        view.Close.OnTap(Close);
        PromptView box = view.Prompt;
        _field = box.View?.Get<SceneObject>(nameof(box.Answer)).Field(box.Typed, box.Hint);
        // A row would make the field as narrow as what is written in it.
        box.Row?.Get<LayoutGroup>()?.Enabled = false;
        _field?.Keeps = true;
        _field.Submitted(_ => Accept());
        box.Close.OnTap(Close);
        box.Accept.OnTap(Accept);
        box.Refusal.Say(Empty);
        When(() => _wish, wish =>
        {
            view.Title.Say(wish.Title);
            box.Hint.Say(wish.Placeholder);
            if (_field is null)
                return;
            (_field.Limit, _field.Kind, _field.Text) =
                (wish.Most, wish.Numeric ? InputKind.Integer : InputKind.Standard, wish.Start);
            _field.Focus();
            // It is offered, not written: who types means something else.
            _field.SelectAll();
        });
        When(() => (_wish, _field?.Text.Length ?? 0), now =>
        {
            var (wish, length) = now;
            // The refusal stays while the field is empty and goes with the first character typed.
            _refused &= length == 0;
            box.Length.Say($"{length}/{wish.Most}");
        });
        When(() => _refused, refused => box.Refusal.Show(refused));
    }

    protected override void Shown() => _refused = false;

    protected internal override void Confirmed() => Accept();

    private static string Digits(long number) => number.ToString(CultureInfo.InvariantCulture);

    private bool Ask(GameUi ui, Wish wish)
    {
        _wish = wish;
        return ui.Open(this);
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
        // Closed before the answer is given, so that an Ok that asks the next question here
        // doesn't have its window closed again.
        Close();
        _wish.Ok(text);
    }
}
