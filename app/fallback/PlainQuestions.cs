/*
 * Keeps up to one pending question of each kind (yes or no, text, amount) and draws a single one
 * per frame over everything else. Confirm, AskText and AskNumber store a question with its
 * callbacks, replacing a pending one of the same kind without answering it. Draw sizes the frame
 * and hands the first pending question to its drawing method. That method clears the question
 * before it runs the callback, so a callback can ask the next thing.
 */
using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>What the plain screens ask. A yes or no comes before a text, and that before a number.</summary>
public sealed class PlainQuestions(Ui ui) : IQuestions
{
    private const float Width = 600, TextWidth = Width - 48, Foot = 136;
    /// <summary>
    /// Eleven digits make at most 99,999,999,999, which is well within a long.
    /// </summary>
    private const int MostDigits = 11;

    private readonly Gui _gui = ui.Gui;
    private (string Text, Action Yes, string YesText, string? NoText, Action? No, bool Uninvited)? _question;
    private (string Title, int Most, Action<string> Ok, string Start)? _line;
    private (string Title, long Least, long Most, Action<long> Ok)? _amount;
    /// <summary>
    /// The field's content between frames: TextField gets it and returns it with what was typed
    /// since.
    /// </summary>
    private string _written = "", _digits = "";
    /// <summary>
    /// Set when a field should get the cursor. Draw clears it once it has asked for the focus.
    /// </summary>
    private bool _begins;

    public bool Asking => _question is not null || _line is not null || _amount is not null;

    private static CultureInfo Culture => CultureInfo.InvariantCulture;

    /// <summary>
    /// Drops what is pending without running a callback, the one for no included.
    /// </summary>
    public void Forget() => (_question, _line, _amount) = (null, null, null);

    /// <summary>Return says yes, where nothing is written.</summary>
    public void Accept()
    {
        // An uninvited question stays open here and needs a press on its button. Text and amount
        // questions read Submitted while they are drawn instead.
        if (_question is { Uninvited: false } question)
            End(question.Yes);
    }

    /// <summary>These lie over all else: nothing takes their place.</summary>
    public void Confirm(string text, Action yes, string title, string yesText, string? noText, Action? no, bool uninvited)
    {
        // What others confirm is answered with yes or no here.
        if (yesText == "Confirm")
            (yesText, noText) = ("Yes", "No");
        // With a null noText there is a single button, and the no callback can't be reached.
        _question = (text, yes, yesText, noText, no, uninvited);
    }

    public void AskText(string title, string placeholder, int most, Action<string> ok, string start)
    {
        // The placeholder becomes a second line of the title, unless it is empty or merely repeats
        // the title.
        string text = placeholder.Length == 0 || placeholder == title ? title : $"{title}\n{placeholder}";
        (_line, _written) = ((text, most, ok, start), start);
        _begins = true;
    }

    public void AskNumber(string title, long least, long most, long start, Action<long> ok)
    {
        // Math.Clamp throws when its lower bound is above the upper one. Least 5 with most 3
        // therefore becomes 5 to 5.
        most = Math.Max(least, most);
        (_amount, _digits) = ((title, least, most, ok), Math.Clamp(start, least, most).ToString(Culture));
        _begins = true;
    }

    public void Draw()
    {
        // The frame grows with the question, around the middle of the screen.
        float text = _question is { } asked ? Math.Clamp(_gui.HeightOf(asked.Text, ui.Skin.RichLabel, TextWidth), 120, 480) : 144;
        // A text of 144 gives a frame 280 high. Between the clamped 120 and 480 it ranges from 256
        // to 616.
        float height = text + Foot, x = (_gui.Width - Width) / 2, y = (Skin.VirtualHeight - height) / 2;
        ui.Skin.Frame(new GuiRect(x, y, Width, height));
        var place = new GuiRect(x + 24, y + 24, TextWidth, text);
        GuiRect yes = new(x + 40, y + height - 90, 250, 66), no = yes with { X = x + 310 };
        // The window behind may have a field, too.
        if (_begins && _question is null)
        {
            // While a yes or no question lies in front, the flag stays set, and the field gets its
            // focus once that question is gone.
            _begins = false;
            _gui.FocusNextField();
        }
        if (_question is { } question)
            DrawQuestion(place, yes, no, question);
        else if (_line is { } line)
            DrawLine(place, yes, no, line);
        else if (_amount is { } amount)
            DrawAmount(place, yes, no, amount);
        // A press beside the field doesn't take the cursor away.
        if (_gui.Event.Kind == GuiEventKind.Press)
            _gui.Use();
    }

    private void DrawQuestion(GuiRect place, GuiRect yes, GuiRect no,
        (string Text, Action Yes, string YesText, string? NoText, Action? No, bool Uninvited) question)
    {
        _gui.Label(place, question.Text, ui.Skin.RichLabel);
        if (ui.Button(yes, question.YesText))
            End(question.Yes);
        else if (question.NoText is { } refuse && ui.Button(no, refuse))
            End(question.No);
    }

    private void End(Action? answer)
    {
        // Cleared before the callback runs, since the callback may call Confirm and its new
        // question would otherwise be wiped out.
        _question = null;
        answer?.Invoke();
    }

    private void DrawLine(GuiRect place, GuiRect yes, GuiRect no,
        (string Title, int Most, Action<string> Ok, string Start) line)
    {
        _gui.Label(place with { Height = 60 }, line.Title, ui.Skin.Label);
        // The replace flag holds as long as the text still equals the start text, and goes off
        // once it differs.
        _written = _gui.TextField(place with { Y = place.Y + 70, Height = 64 }, _written, line.Most, ui.Skin.Field,
            replace: _written == line.Start);
        // The single | draws the OK button even in the frame where the field is submitted, where
        // || would skip it.
        bool done = _gui.Submitted | ui.Button(yes, "OK");
        // Blank text keeps the question open and asks for the focus again. Other text is handed on
        // trimmed.
        if (done && _written.Trim() is { Length: > 0 } text)
        {
            _line = null;
            line.Ok(text);
        }
        else if (done)
            _begins = true;
        else if (ui.Button(no, "Cancel") || _gui.Abandoned)
            _line = null;
    }

    private void DrawAmount(GuiRect place, GuiRect yes, GuiRect no, (string Title, long Least, long Most, Action<long> Ok) amount)
    {
        // For the step buttons, which keep to both bounds. Typed digits are held between 1 and
        // Most instead, so with a least of 10 the first 1 of 15 can stand.
        long Within(long value) => Math.Clamp(value, amount.Least, amount.Most);
        _gui.Label(place with { Height = 60 }, amount.Title, ui.Skin.Label);
        var row = place with { Y = place.Y + 70, Height = 64 };
        _digits = _gui.TextField(row with { X = row.X + 90, Width = 230 }, _digits, MostDigits, ui.Skin.Field, replace: true);
        bool done = _gui.Submitted;
        // What is too small may still be growing.
        if (!long.TryParse(_digits, NumberStyles.None, Culture, out long value) || value < 1 || value > amount.Most)
            _digits = (value = Math.Clamp(value, 1, amount.Most)).ToString(Culture);
        // A step changes the text alone; value keeps this frame's number, and the new digits are
        // parsed in the next frame. At the upper bound, "+" leaves the number as it is.
        if (ui.Button(row with { Width = 80 }, "-", each: true))
            _digits = Within(value - 1).ToString(Culture);
        if (ui.Button(row with { X = row.X + 330, Width = 80 }, "+", each: true))
            _digits = Within(value + 1).ToString(Culture);
        if (ui.Button(row with { X = row.X + 420, Width = row.Width - 420 }, "Max"))
            _digits = amount.Most.ToString(Culture);
        if (ui.Button(yes, "OK") || done)
        {
            // Cleared first, because AskNumber or the callback may set a new amount that has to
            // survive. With a least of 10, an entered 5 sends nothing and asks again, starting at
            // 10.
            _amount = null;
            // Only what he has read is sent.
            if (value < amount.Least)
                AskNumber(amount.Title, amount.Least, amount.Most, amount.Least, amount.Ok);
            else
                amount.Ok(value);
        }
        else if (ui.Button(no, "Cancel") || _gui.Abandoned)
            _amount = null;
    }
}
