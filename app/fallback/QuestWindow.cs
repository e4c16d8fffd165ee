/*
 * Shows the quests in a list on the left and the selected one on the right, with the buttons its
 * status allows. Draw fetches the list anew each frame through InOrder, whose stable sort keeps
 * the driver's order apart from moving some unfinished quests to the end. The selection is kept by
 * task id, so it survives a changed order. DrawDetails takes its goal text from Objectives and
 * passes presses on to QuestActions or the client.
 */
using System.Text;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>The player's quests, what they ask for, and what can be done about them.</summary>
public sealed class QuestWindow : Window
{
    /// <summary>
    /// Ids of the scrolling areas. ShowTop takes the same ids to bring one back to its start.
    /// </summary>
    private const int QuestList = 1, TextList = 2, AboutList = 3;
    private const string Green = "<color=#7be37b>";

    private long _selected;

    public override string Title => "Quests";

    public override void Draw(GuiRect area, Ui ui, UiContext game)
    {
        List<(TaskInfo Info, TaskRow Row)> all = InOrder(game);
        if (all.Count == 0)
        {
            ui.Gui.Label(area, "No quests right now.", ui.Skin.Center);
            return;
        }
        // A selected quest may have left the list, or nothing was selected yet. Falling back to
        // the first one makes sure that Find below has a match; otherwise it would return a pair
        // of nulls.
        if (!all.Exists(quest => quest.Info.TaskId == _selected))
            _selected = all[0].Info.TaskId;
        ui.List(QuestList, area with { Width = area.Width * 0.42f }, all.Count, 70, (i, row) =>
        {
            var (info, task) = all[i];
            bool chosen = info.TaskId == _selected;
            // Choice tints the text of a chosen row, so the mark carries no colour of its own
            // there.
            string done = chosen ? "  (done)" : $"  {Green}(done)</color>";
            string mark = info.Status switch { TaskState.Finish => done, TaskState.CanAccept => "  (new)", _ => "" };
            if (ui.Choice(row, chosen, $"{task.Tag} {task.Name}{mark}"))
            {
                _selected = info.TaskId;
                // Both texts start at the top for the newly chosen quest instead of keeping the
                // scroll position of the last one.
                ui.ShowTop(TextList);
                ui.ShowTop(AboutList);
            }
        });
        var (state, shown) = all.Find(quest => quest.Info.TaskId == _selected);
        DrawDetails(new GuiRect(area.X + area.Width * 0.44f, area.Y, area.Width * 0.56f, area.Height), ui, game, state, shown);
    }

    private static void DrawDetails(GuiRect area, Ui ui, UiContext game, TaskInfo info, TaskRow row)
    {
        Gui gui = ui.Gui;
        gui.Box(area, ui.Skin.Panel);
        float x = area.X + 16, width = area.Width - 32;
        gui.Label(new GuiRect(x, area.Y + 10, width, 40), row.Name, ui.Skin.Heading);
        if (row.Stage.Length > 0)
            gui.Label(new GuiRect(x, area.Y + 48, width, 28), row.Stage, ui.Skin.RichSmall);
        float goals = Math.Clamp(gui.HeightOf(row.Desc, ui.Skin.RichSmall, width - 12), 40, 180);
        ui.Text(AboutList, new GuiRect(x, area.Y + 80, width, goals), row.Desc, ui.Skin.RichSmall);
        // Until here goals was the height of the description. Now it is the y position below it:
        // 80 down to its top, its height, and a gap of 14. The objectives fill the space from
        // there to the buttons.
        goals += area.Y + 94;
        ui.Text(TextList, new GuiRect(x, goals, width, area.Bottom - 90 - goals), Objectives(game.Get<QuestLog>(), info, row),
            ui.Skin.RichLabel);

        // Room for three buttons: 48 is two margins of 16 and two gaps of 8. An area 348 wide
        // gives buttons of 100, at 0, 108 and 216 from x.
        float each = (area.Width - 48) / 3;
        int drawn = 0;
        // The place is counted up when a button is drawn. Conditions stand before the call, so a
        // button left out leaves no gap.
        bool Button(string text) => ui.Button(new GuiRect(x + (each + 8) * drawn++, area.Bottom - 76, each, 60), text);
        var actions = game.Get<QuestActions>();
        switch (info.Status)
        {
            case TaskState.CanAccept:
                if (row.AcceptMode != 1 && Button("Accept"))
                    actions.Take(row);
                break;
            case TaskState.Finish:
                if (row.DeliverMode == QuestLog.FromTheList && Button("Hand in"))
                    actions.HandIn(row);
                // Returns instead of breaking, so a finished quest gets no "Give up" button.
                return;
            default:
                if (Button("Go there"))
                {
                    ui.Open(null);
                    game.Client.TrackTeleport(row.Id);
                }
                if (InteractTarget(info, row) is { } goal && Button("Interact"))
                    actions.Cause(goal);
                break;
        }
        if (row.GiveUp == 1 && Button("Give up"))
            game.Confirm($"Give up {row.Name}?", () => actions.GiveUp(row));
    }

    /// <summary>What goes on with a game that plain windows don't have comes last.</summary>
    public static List<(TaskInfo Info, TaskRow Row)> InOrder(UiContext game) => [.. game.QuestDriver.Quests()
        .OrderBy(quest => quest.Info.Status != TaskState.Finish && quest.Row.Targets.ElementAtOrDefault(
            QuestDriver.NextGoal(quest.Info, quest.Row)) is [GoalKind.Water or GoalKind.Play, ..])];

    /// <summary>
    /// Finds the first event goal that is not yet done as often as required, or null when none is
    /// left. The button and the hint in Objectives both depend on it.
    /// </summary>
    private static long[]? InteractTarget(TaskInfo info, TaskRow row)
    {
        for (int i = 0; i < row.Targets.Count; i++)
        {
            if (row.Targets[i] is [GoalKind.Event, _, ..] target
                && QuestDriver.Done(info, i) < QuestDriver.Required(target))
                return target;
        }
        return null;
    }

    /// <summary>What a quest asks for, and how far each thing is.</summary>
    public static string Objectives(QuestLog log, TaskInfo info, TaskRow row)
    {
        var text = new StringBuilder(QuestLog.Wish(row));
        if (info.Status == TaskState.Running && InteractTarget(info, row) is not null)
            text.Append("\nThere, tap \"Interact\" in your quests.");
        foreach (QuestLog.Goal goal in log.Counted(info, row))
        {
            // A goal with 3 of 5 done ends in "3/5", and the whole line turns green once it is
            // reached.
            string line = $"{goal.Text}  {goal.Done}/{goal.Need}";
            text.Append('\n').Append(goal.Reached ? $"{Green}{line}</color>" : line);
        }
        if (info.Status == TaskState.Finish)
        {
            string done = row.DeliverMode == QuestLog.AtSomebody ? "Done: report back to hand it in." : "Done.";
            text.Append('\n').Append(Green).Append(done).Append("</color>");
        }
        return text.ToString();
    }
}
