/*
 * Pictures one found note in a popup, at the height and kind it was handed, and runs the optional
 * follow-up after closing.
 */
namespace OrrinKRAE.Mobile;

/// <summary>The note that was just found, at its place on the staff.</summary>
public sealed class SeasonEveClueNotePanel(long place, long kind, Action? then) : UiPanel<FoundNoteWindowView>(UiLayer.Popup)
{
    private const string NoteSprite = "season_img_music_note_0";
    private const float FirstX = -343, StepX = 114.33f;
    private const int MaxNoteKind = 4;

    protected internal override void Confirmed() => Screen.Close?.Click();

    protected override void Bind(FoundNoteWindowView view)
    {
        view.Text.Say($"You can only faintly make out note {place}");
        view.Note.Picture($"{NoteSprite}{Math.Clamp(kind, 1, MaxNoteKind)}");
        // Places count from 1: place 3 lands at -343 + 114.33 * 2 = -114.34. Numbers out of range
        // are held at the first or last spot.
        if (view.Note?.Object.Rect is { } note)
            note.Position = note.Position with { X = FirstX + StepX * Math.Clamp(place - 1, 0, SeasonEve.NoteCount - 1) };
        view.Close.OnTap(() =>
        {
            Close();
            then?.Invoke();
        });
    }
}
