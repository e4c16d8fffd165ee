using System.Text;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>The player's quests, what they ask for, and what can be done about them.</summary>
public sealed class QuestWindow : Window
{
    private const int ListId = 801, FromList = 3, AtSomebody = 2;
    private const string Green = "<color=#7be37b>";

    private long _selected;

    public override string Title => "Quests";

    public override void Draw(GuiRect area, Ui ui)
    {
        if (ui.Game?.Quests.Driver is not { } driver)
            return;
        List<(TaskInfo Info, TaskRow Row)> all = driver.Quests();
        if (all.Count == 0)
        {
            ui.Gui.Label(area, "No quests right now.", ui.Skin.Center);
            return;
        }
        if (!all.Exists(quest => quest.Info.TaskId == _selected))
            _selected = all[0].Info.TaskId;
        ui.List(ListId, area with { Width = area.Width * 0.42f }, all.Count, 70, (i, row) =>
        {
            var (info, task) = all[i];
            bool chosen = info.TaskId == _selected;
            if (ui.Gui.Toggle(new GuiRect(row.X, row.Y + 2, row.Width - 8, row.Height - 6), chosen, "", ui.Skin.Tab) && !chosen)
                _selected = info.TaskId;
            string mark = (int)info.Status switch { QuestDriver.Finished => chosen ? "  (done)" : $"  {Green}(done)</color>", QuestDriver.CanAccept => "  (new)", _ => "" };
            ui.Gui.Tint = chosen ? ui.Skin.Tab.On.Text : Color.White;
            ui.Gui.Label(new GuiRect(row.X + 12, row.Y + 8, row.Width - 30, row.Height - 16), $"{task.Tag} {task.Name}{mark}", ui.Skin.RichLabel);
            ui.Gui.Tint = Color.White;
        });
        var (state, shown) = all.Find(quest => quest.Info.TaskId == _selected);
        DrawDetails(new GuiRect(area.X + area.Width * 0.44f, area.Y, area.Width * 0.56f, area.Height), ui, state, shown);
    }

    private static void DrawDetails(GuiRect area, Ui ui, TaskInfo info, TaskRow row)
    {
        if (ui.Client is not { } client)
            return;
        Gui gui = ui.Gui;
        gui.Box(area, ui.Skin.Panel);
        float x = area.X + 16, width = area.Width - 32;
        gui.Label(new GuiRect(x, area.Y + 10, width, 40), row.Name, ui.Skin.Heading);
        if (row.Stage.Length > 0)
            gui.Label(new GuiRect(x, area.Y + 48, width, 28), row.Stage, ui.Skin.RichSmall);
        gui.Label(new GuiRect(x, area.Y + 80, width, 110), row.Desc, ui.Skin.RichSmall);
        gui.Label(new GuiRect(x, area.Y + 190, width, 150), Objectives(ui, info, row), ui.Skin.RichLabel);

        float each = (area.Width - 48) / 3;
        int drawn = 0;
        bool Button(string text) => gui.Button(new GuiRect(x + (each + 8) * drawn++, area.Bottom - 76, each, 60), text, ui.Skin.Button);
        switch ((int)info.Status)
        {
            case QuestDriver.CanAccept:
                if (row.AcceptMode != 1 && Button("Accept"))
                    ui.Do(client.AcceptTaskAsync(row.Id, 0), "Quest accepted.");
                break;
            case QuestDriver.Finished:
                if (row.DeliverMode == FromList && Button("Hand in"))
                    ui.Do(client.DeliverTaskAsync(row.Id, 0), "Quest complete!");
                return;
            default:
                if (Button("Go there"))
                {
                    client.TrackTeleport(row.Id);
                    ui.Open(null);
                }
                if (InteractTarget(info, row) is { } goal && Button("Interact"))
                    ui.Do(client.TriggerTaskEventAsync((int)goal[1], (int)QuestDriver.Required(goal)));
                break;
        }
        if (row.GiveUp == 1 && Button("Give up"))
            ui.Ask($"Give up {row.Name}?", () => ui.Do(client.GiveUpTaskAsync(row.Id), "Quest abandoned."));
    }

    private static long[]? InteractTarget(TaskInfo info, TaskRow row)
    {
        for (int i = 0; i < row.Targets.Count; i++)
        {
            if (row.Targets[i] is [QuestDriver.InteractObjective, _, ..] target && QuestDriver.Done(info, i) < QuestDriver.Required(target))
                return target;
        }
        return null;
    }

    /// <summary>What a quest asks for, and how far each thing is.</summary>
    public static string Objectives(Ui ui, TaskInfo info, TaskRow row)
    {
        var text = new StringBuilder(row.TargetDesc.Length > 0 ? row.TargetDesc : row.Desc);
        for (int i = 0; i < row.Targets.Count; i++)
        {
            long[] goal = row.Targets[i];
            if (!QuestDriver.Counts(goal))
                continue;
            long required = QuestDriver.Required(goal), done = Math.Min(QuestDriver.Done(info, i), required);
            string line = $"{QuestDriver.Describe(goal, ui.Data)}  {done}/{required}";
            text.Append('\n').Append(done >= required ? $"{Green}{line}</color>" : line);
        }
        if ((int)info.Status == QuestDriver.Finished)
            text.Append('\n').Append(Green).Append(row.DeliverMode == AtSomebody ? "Done: report back to hand it in." : "Done.").Append("</color>");
        return text.ToString();
    }
}
