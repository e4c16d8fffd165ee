namespace OrrinKRAE.Mobile;

/// <summary>
/// A page of the story: a picture, and paragraphs that write themselves. What follows from it comes when it was read and closed.
/// </summary>
public sealed class TypewriterPanel(UiContext game, int page) : UiPanel<StoryPageWindowView>(UiLayer.TopMinBar)
{
    private const int DefaultSpeed = 20, ClickFinishParagraph = 1, ClickFinishAll = 2;

    private string[] _texts = [];
    private int _paragraph;
    private int _shownChars;
    private double _lastChange;
    private int _speed;

    private bool Over => _paragraph >= _texts.Length;

    public override bool HasAttention => true;

    public override string[] WaysOn => [nameof(StoryPageWindowView.Skip)];

    /// <summary>The player is told when there is no such page. False when there is no screen for it.</summary>
    public static bool Show(UiContext game, int page)
    {
        if (MinigameData.Ints(game.Data.Minigames.Row("TypewriterConfig", page), "_kNextTest").Count > 0)
            return game.Ui.Open(new TypewriterPanel(game, page) { Name = "UI_Sys_NpcDialog_TypewriterPanel" });
        game.Toast("This story page is not in the mobile client yet.");
        return true;
    }

    /// <summary>The beginning of a text, up to so many letters. Marks don't count, and are never cut.</summary>
    public static string Typed(string text, int count)
    {
        int at = 0;
        for (; at < text.Length && count > 0; at++)
        {
            if (text[at] == '<' && text.IndexOf('>', at) is > 0 and var end)
                at = end;
            else
                count--;
        }
        return text[..at];
    }

    protected internal override void Confirmed() => Screen.Skip?.Click();

    protected override void Bind(StoryPageWindowView view)
    {
        MinigameData data = game.Data.Minigames;
        object? row = data.Row("TypewriterConfig", page);
        _texts = [.. MinigameData.Ints(row, "_kNextTest").Select(text =>
            data.TextOf(data.Row("TypewriterTextConfig", text), "_iLocalization"))];
        _speed = MinigameData.Int(row, "_iDisplaySpeed") is > 0 and var speed ? (int)speed : DefaultSpeed;
        _lastChange = game.Clock.Real;
        view.Picture.Picture(MinigameData.Str(row, "_kPicName"));
        view.TextLayout.State((int)MinigameData.Int(row, "_iCenter"));
        view.PictureLayout.State(MinigameData.Int(row, "_iFullScreen") != 0 ? 0 : 1);
        long click = MinigameData.Int(row, "_iClickEffect");
        view.Hurry.OnTap(() =>
        {
            if (click == ClickFinishAll)
                _paragraph = _texts.Length;
            else if (click == ClickFinishParagraph && !Over)
                Turn();
        });
        view.Skip.OnTap(() =>
        {
            if (!Over)
            {
                _paragraph = _texts.Length;
                return;
            }
            Close();
            game.Get<DialogueActions>().RunScreens(MinigameData.Tuples(row, "_kAction"));
        });
        When(() => (_paragraph, _shownChars), () =>
        {
            view.Text.Say(string.Join('\n',
                Over ? _texts : [.. _texts.Take(_paragraph), Typed(_texts[_paragraph], _shownChars)]));
            // Whoever reads something again is left where he is.
            if (view.TextArea is { Held: false } words)
                words.ShowBottom();
        });
    }

    protected override void Update()
    {
        int letters = Over ? 0 : (int)(_speed * (game.Clock.Real - _lastChange));
        if (letters < 1)
            return;
        _lastChange = game.Clock.Real;
        _shownChars += letters;
        if (_shownChars >= _texts[_paragraph].Length)
            Turn();
    }

    private void Turn() => (_paragraph, _shownChars, _lastChange) = (_paragraph + 1, 0, game.Clock.Real);
}
