/*
 * Shows a diary's cover, from which a tap leads to the pages. Open is the way in for content: it
 * skips the cover when this character has already opened a diary on the same local day. The mark
 * is kept in the settings, one per character, and holds the last day rather than the note, so a
 * different diary counts too.
 */
using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>The cover of a diary. Whoever has seen one today opens the next at its pages.</summary>
public sealed class TaskNotesPanel(UiContext game, int note) : UiPanel<DiaryCoverWindowView>
{
    private const string OpenedKey = "OrrinKRAE.TaskNoteOpened.";

    public override bool HasAttention => true;

    public static bool Open(UiContext game, int note)
    {
        string key = OpenedKey + game.World.SelfId.ToString(CultureInfo.InvariantCulture),
            today = game.Clock.UtcNow.ToLocalTime().ToString("yyyyMMdd", CultureInfo.InvariantCulture);
        // Must be read before the next line writes today's date, or the cover would never be
        // shown.
        bool opened = game.Settings.Text(key) == today;
        game.Settings.Set(key, today);
        return game.Ui.Open(opened ? Pages(game, note) : new TaskNotesPanel(game, note) { Name = "UI_Sys_TaskNotesPanel" });
    }

    protected internal override void Confirmed() => Read();

    protected override void Bind(DiaryCoverWindowView view)
    {
        MinigameData data = game.Data.Minigames;
        object? cover = data.Row("CoverConfig", note);
        view.Title.Say(data.TextOf(cover, "_iTltle"));
        view.Description.Say(data.TextOf(cover, "_iDescription"));
        view.Open.OnTap(Read);
        view.Cover.OnTap(Read);
        view.Close.OnTap(Close);
    }

    private static TaskNotesOpenPanel Pages(UiContext game, int note) => new(game, note) { Name = "UI_Sys_TaskNotesOpenPanel" };

    private void Read()
    {
        Close();
        game.Ui.Open(Pages(game, note));
    }
}
