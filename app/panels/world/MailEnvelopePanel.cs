namespace OrrinKRAE.Mobile;

/// <summary>A letter that the story brings: it lies in its envelope for a moment, and whoever has read it says so.</summary>
public sealed class MailEnvelopePanel(UiContext game) : UiPanel<StoryLetterWindowView>, IActionPanel
{
    private const int JobChangeType = 2;
    private const double CoverSeconds = 1.2;

    private readonly Errand _errand = new(game);
    private long _letter;
    private int _event;
    private double _coverUntil;

    public override bool HasAttention => true;

    public override string[] WaysOn => [nameof(StoryLetterWindowView.Read)];

    public void TakeJump(string[] jump, MinigameCaller caller) =>
        (_letter, _event) = (MinigameActions.Arg(jump, 0), (int)MinigameActions.Arg(jump, 1));

    protected internal override void Confirmed() => Screen.Read?.Click();

    protected override void Bind(StoryLetterWindowView view)
    {
        MinigameData data = game.Data.Minigames;
        object? row = data.Row("LetterConfig", _letter);
        // The paper stays empty, and the story goes on all the same: whoever wrote it reads why in the log.
        if (row is null)
            Log.Warn($"no letter {_letter} in LetterConfig");
        long type = MinigameData.Int(row, "_iType");
        view.Title.Say(Written(row, "_iTitle"));
        view.Text.Say(Written(row, "_iText"));
        view.Signature.Say(Written(row, "_iSignature"));
        view.Envelope.State((int)type);
        if (view.Envelope is { Hides: false })
        {
            view.Paper.Show(type != JobChangeType);
            view.JobPaper.Show(type == JobChangeType);
        }
        view.TitlePattern.State(Pattern(MinigameData.Int(row, "_iTitlePattern")));
        view.SignaturePattern.State(Pattern(MinigameData.Int(row, "_iSignaturePattern")));
        _coverUntil = game.Clock.Real + CoverSeconds;
        When(() => game.Clock.Real < _coverUntil, covered =>
        {
            view.Cover.Show(covered && type != JobChangeType);
            view.JobCover.Show(covered && type == JobChangeType);
        });
        view.Read.OnTap(Read);
    }

    private static int Pattern(long pattern) => pattern is >= 1 and <= 3 ? (int)pattern - 1 : 0;

    /// <summary>A text with its values, written to this player.</summary>
    private string Written(object? row, string field)
    {
        MinigameData data = game.Data.Minigames;
        if (MinigameData.Items(row, field) is not [var text, .. var values])
            return "";
        string words = Wording.Fill(data.Text(MinigameData.ToLong(text)),
            [.. values.Select(value => value is double number ? (long)number : value)]);
        return Wording.ToPlayer(words, Wording.Plain(game.World.OwnName));
    }

    /// <summary>The story goes on once the server knows; until then one tap is enough.</summary>
    private void Read()
    {
        if (_event == 0)
            Close();
        else
            _errand.Do(this, () => game.Client.TriggerTaskEventAsync(_event, 1), ok: Close);
    }
}
