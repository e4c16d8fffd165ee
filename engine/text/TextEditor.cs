using System.Globalization;

namespace OrrinKRAE.Engine;

/// <summary>What a text field may hold.</summary>
public enum InputKind
{
    Standard = 0,
    Autocorrected = 1,
    Integer = 2,
    Decimal = 3,
    Alphanumeric = 4,
    Name = 5,
    Email = 6,
    Password = 7,
    Pin = 8,
    Custom = 9,
}

/// <summary>
/// A line of text being written: caret, selection, clipboard, and what may be typed. Text fields of every kind share it.
/// </summary>
public sealed class TextEditor
{
    /// <summary>Lies under what is selected.</summary>
    public static readonly Color Mark = new(0.35f, 0.6f, 1, 0.45f);

    /// <summary>Nobody writes more than that: whoever inserts it has taken the wrong thing along.</summary>
    private const int Most = 10000;

    private string _text = "";

    public string Text
    {
        get => _text;
        set
        {
            _text = Shorten(value ?? "");
            Caret = Anchor = Math.Min(Caret, _text.Length);
        }
    }

    public int Caret { get; private set; }

    /// <summary>The other end of the selection; equal to the caret without one.</summary>
    public int Anchor { get; private set; }

    /// <summary>In UTF-16 units; 0 for none but what can be written by hand.</summary>
    public int Limit { get; set; }

    public InputKind Kind { get; set; }

    public bool Multiline { get; set; }

    public (int From, int To) Selection => (Math.Min(Caret, Anchor), Math.Max(Caret, Anchor));

    private bool Secret => Kind is InputKind.Password or InputKind.Pin;

    /// <summary>What the field shows: secrets as stars, and what an input method is still composing.</summary>
    public string Shown(string composition) => (Secret ? Hide(_text) : _text).Insert(Caret, composition);

    public static string Hide(string text) => new('*', text.Length);

    public void Place(int caret, bool select)
    {
        Caret = Math.Clamp(caret, 0, _text.Length);
        if (!select)
            Anchor = Caret;
    }

    public void SelectAll() => (Anchor, Caret) = (0, _text.Length);

    /// <summary>The word or number in which the caret stands. A secret has no words.</summary>
    public void SelectWord()
    {
        bool IsInWord(int at) => Secret || char.IsLetterOrDigit(_text[at]) || char.IsSurrogate(_text[at]);
        int from = 0, to = 0;
        while (to < _text.Length && (to < Caret || IsInWord(to)))
        {
            int next = to + StringInfo.GetNextTextElementLength(_text, to);
            if (!IsInWord(to))
                from = next;
            to = next;
        }
        (Anchor, Caret) = (from, to);
    }

    /// <summary>Takes one step of typing. True when the text changed.</summary>
    public bool Apply(in TextEdit edit, Input input)
    {
        if (edit.Text is { } typed)
            return Insert(typed);
        string before = _text;
        Key key = edit.Key;
        // Where one writes from right to left, the next letter stands on the left.
        if (key is Key.Left or Key.Right && TextDirections.IsBackward(Shown("")))
            key = key == Key.Left ? Key.Right : Key.Left;
        switch (key)
        {
            case Key.Left: Place(!edit.Shift && Caret != Anchor ? Selection.From : Step(-1), edit.Shift); break;
            case Key.Right: Place(!edit.Shift && Caret != Anchor ? Selection.To : Step(1), edit.Shift); break;
            case Key.Home or Key.Up: Place(0, edit.Shift); break;
            case Key.End or Key.Down: Place(_text.Length, edit.Shift); break;
            case Key.A when edit.Control: SelectAll(); break;
            case Key.C or Key.X when edit.Control && !Secret:
                var (from, to) = Selection;
                if (to > from)
                    input.WriteClipboard(_text[from..to]);
                if (edit.Key == Key.X)
                    Insert("");
                break;
            case Key.V when edit.Control: Insert(Joined(input.ReadClipboard())); break;
            case Key.Backspace: Erase(-1); break;
            case Key.Delete: Erase(1); break;
            case Key.Enter when Multiline: Insert("\n"); break;
        }
        return before != _text;
    }

    /// <summary>Puts a text in place of the selection, as far as it is allowed and fits.</summary>
    public bool Insert(string typed)
    {
        var (from, to) = Selection;
        string allowed = Cut(Allow(typed, from), Math.Max(0, Room - (_text.Length - (to - from))));
        if (allowed.Length == 0 && to == from)
            return false;
        _text = _text[..from] + allowed + _text[to..];
        Caret = Anchor = from + allowed.Length;
        return true;
    }

    private void Erase(int direction)
    {
        if (Caret == Anchor)
            Anchor = Step(direction);
        if (Caret != Anchor)
            Insert("");
    }

    /// <summary>One letter further, and be it made of many parts, as a family is.</summary>
    private int Step(int direction)
    {
        int[] letters = StringInfo.ParseCombiningCharacters(_text);
        return direction < 0
            ? letters.LastOrDefault(start => start < Caret) : letters.FirstOrDefault(start => start > Caret, _text.Length);
    }

    private string Shorten(string text) => Cut(text, Room);

    private int Room => Limit > 0 ? Limit : Most;

    /// <summary>As many whole letters as fit.</summary>
    private static string Cut(string text, int length) => text.Length <= length
        ? text : text[..StringInfo.ParseCombiningCharacters(text).Last(start => start <= length)];

    /// <summary>What was copied may end with the end of its line, or hold several.</summary>
    private string Joined(string copied) =>
        (Multiline ? copied.ReplaceLineEndings("\n") : copied.TrimEnd('\r', '\n').ReplaceLineEndings(" ")).Replace('\t', ' ');

    private string Allow(string typed, int at)
    {
        var allowed = new System.Text.StringBuilder();
        foreach (char letter in typed)
        {
            bool fine = Kind switch
            {
                _ when letter == '\n' => Multiline,
                _ when char.IsControl(letter) => false,
                InputKind.Integer or InputKind.Pin => char.IsAsciiDigit(letter)
                    || (Kind == InputKind.Integer && letter == '-' && at + allowed.Length == 0),
                InputKind.Decimal => char.IsAsciiDigit(letter) || letter == '.' || (letter == '-' && at + allowed.Length == 0),
                InputKind.Alphanumeric => char.IsAsciiLetterOrDigit(letter),
                InputKind.Email => !char.IsWhiteSpace(letter),
                _ => true,
            };
            if (fine)
                allowed.Append(letter);
        }
        return allowed.ToString();
    }
}
