namespace OrrinKRAE.Mobile;

/// <summary>The note that was just found, at its place on the staff.</summary>
public sealed class SeasonEveClueNotePanel(long place, long kind, Action? then)
    : UiPanel("ui_sys_season_eveplay_cluenotepanel", UiLayer.Popup)
{
    private const string NoteSprite = "season_img_music_note_0";
    private const float FirstX = -343, StepX = 114.33f;
    private const int MaxNoteKind = 4;

    protected internal override void Confirmed() => View?.Button(0)?.Click();

    protected override void Bind(UiView view)
    {
        view.Text(0).Say($"You can only faintly make out note {place}");
        view.Image(0).Picture($"{NoteSprite}{Math.Clamp(kind, 1, MaxNoteKind)}");
        if (view.Image(0)?.Object.Rect is { } note)
            note.Position = note.Position with { X = FirstX + StepX * Math.Clamp(place - 1, 0, SeasonEve.NoteCount - 1) };
        view.Button(0).OnTap(() =>
        {
            Close();
            then?.Invoke();
        });
    }
}
