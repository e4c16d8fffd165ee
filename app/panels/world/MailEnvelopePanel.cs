namespace OrrinKRAE.Mobile;

/// <summary>A letter that the story brings: it lies in its envelope for a moment, and whoever has read it says so.</summary>
public sealed class MailEnvelopePanel(UiContext game) : UiPanel("ui_sys_npcdialog_mail_envelopepanel"), IActionPanel
{
    private const int JobChangeType = 2;
    private const double CoverSeconds = 1.2;

    private readonly Errand _errand = new(game);
    private long _letter;
    private int _event;
    private double _coverUntil;

    public override bool HasAttention => true;

    public void TakeJump(string[] jump, MinigameCaller caller) =>
        (_letter, _event) = (MinigameActions.Arg(jump, 0), (int)MinigameActions.Arg(jump, 1));

    protected internal override void Confirmed() => View?.Button(0)?.Click();

    protected override void Bind(UiView view)
    {
        MinigameData data = game.Data.Minigames;
        object? row = data.Row("LetterConfig", _letter);
        // The paper stays empty, and the story goes on all the same: whoever wrote it reads why in the log.
        if (row is null)
            Log.Warn($"no letter {_letter} in LetterConfig");
        long type = MinigameData.Int(row, "_iType");
        view.Text(1).Say(Written(row, "_iTitle"));
        view.Text(0).Say(Written(row, "_iText"));
        view.Text(2).Say(Written(row, "_iSignature"));
        view.GraphicSwitch(0).State((int)type);
        if (view.GraphicSwitch(0) is { Hides: false })
        {
            view.Find("Pan_Envelope_Bg_1").Show(type != JobChangeType);
            view.Find("Pan_Envelope_Bg_2").Show(type == JobChangeType);
        }
        view.GraphicSwitch(1).State(Pattern(MinigameData.Int(row, "_iTitlePattern")));
        view.GraphicSwitch(2).State(Pattern(MinigameData.Int(row, "_iSignaturePattern")));
        _coverUntil = game.Clock.Real + CoverSeconds;
        When(() => game.Clock.Real < _coverUntil, covered =>
        {
            view.Rect(0).Show(covered && type != JobChangeType);
            view.Rect(1).Show(covered && type == JobChangeType);
            view.Extra("Unfolded").Show(!covered);
        });
        view.Button(0).OnTap(Read);
    }

    private static int Pattern(long pattern) => pattern is >= 1 and <= 3 ? (int)pattern - 1 : 0;

    /// <summary>A text with its values, written to this player.</summary>
    private string Written(object? row, string field)
    {
        MinigameData data = game.Data.Minigames;
        if (MinigameData.Items(row, field) is not [var text, .. var values])
            return "";
        string name = game.World.OwnName;
        string words = Wording.Fill(data.Text(MinigameData.ToLong(text)),
            [.. values.Select(value => value is double number ? (long)number : value)]);
        return name.Length == 0 ? words : words.Replace("PlayerName", Wording.Plain(name), StringComparison.Ordinal);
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
