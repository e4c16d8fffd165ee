/*
 * Shows the player's worn equipment, stats and next jobs in three tabs. Draw picks the page from
 * _tab and passes it the area below the tab bar. The figures are read from game.Me and the rules
 * on each draw, while planned stat points are held by Growth, where the plus and minus buttons
 * change them until Apply takes them. Taking an item off goes through Bag, and a job change
 * through Growth.
 */
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>What the player wears, how strong he is, and which job comes next.</summary>
public sealed class CharacterWindow : Window
{
    /// <summary>
    /// JobTab has to equal the position of "Job" in TabNames. The attribute tabs add their index to
    /// FirstAttributeList and so use the ids 3 and 4.
    /// </summary>
    private const int JobTab = 2, JobList = 1, TextList = 2, FirstAttributeList = 3;

    /// <summary>
    /// StatNames is read with the index of Growth.Stats, so both need the same order, and a seventh
    /// stat would run past the end of the names.
    /// </summary>
    private static readonly string[] TabNames = ["Equipment", "Stats", "Job"], AttributeTabs = ["Main", "Details"],
        StatNames = ["STR", "AGI", "VIT", "INT", "DEX", "LUK"];

    /// <summary>
    /// Grid is the key into the worn items, and Column and Row are the position on the page. The
    /// two accessories share a name and differ only by their grid, 6 and 7.
    /// </summary>
    private static readonly (int Grid, string Name, int Column, int Row)[] Places =
    [
        (1, "Main hand", 0, 0), (3, "Armor", 0, 1), (5, "Shoes", 0, 2), (6, "Accessory", 0, 3),
        (2, "Off hand", 1, 0), (4, "Cloak", 1, 1), (7, "Accessory", 1, 2),
    ];

    /// <summary>
    /// No place has grid 0, so nothing is selected until the first tap.
    /// </summary>
    private int _tab, _attributes, _grid;

    public override string Title => "Character";

    /// <summary>
    /// Steps left over from an earlier visit are dropped, so the plan starts empty on each opening.
    /// </summary>
    public override void OnOpen(UiContext game) => game.Get<Growth>().DropSteps();

    /// <summary>
    /// Returns the window itself so that the call can be chained. OnOpen leaves _tab alone, so the
    /// choice made here survives opening.
    /// </summary>
    public CharacterWindow ShowJob()
    {
        _tab = JobTab;
        return this;
    }

    public override void Draw(GuiRect area, Ui ui, UiContext game)
    {
        _tab = ui.Tabs(area with { Height = 50 }, TabNames, _tab);
        var page = new GuiRect(area.X, area.Y + 62, area.Width, area.Height - 62);
        if (_tab == 0)
            DrawWorn(page, ui, game);
        else if (_tab == JobTab)
            DrawJob(page, ui, game);
        else
        {
            // The stats take a fixed 480, and after a gap of 20 the attributes get the rest of the
            // width.
            DrawStats(page with { Width = 480 }, ui, game);
            DrawAttributes(new GuiRect(page.X + 500, page.Y, page.Width - 500, page.Height), ui, game);
        }
    }

    private void DrawWorn(GuiRect area, Ui ui, UiContext game)
    {
        Dictionary<int, ItemBaseInfo> worn = game.Me.Worn;
        // Limits the column so that two of them end before the details panel at 60 percent. An
        // area of 800 gives 232 per column, ending at 474 where the panel starts at 480; from 960
        // on the cap of 280 holds.
        float wide = MathF.Min(280, area.Width * 0.3f - 8);
        foreach (var (grid, name, column, row) in Places)
        {
            var slot = new GuiRect(area.X + 10 + wide * column, area.Y + 118 * row, 100, 100);
            // Null for an empty place and also for a worn item without a rules row. Both then fall
            // back to the icon and the name of the place.
            ItemRow? item = worn.TryGetValue(grid, out ItemBaseInfo? thing) ? game.Rules.Item(thing.ItemEntry) : null;
            string icon = item is { Icon.Length: > 0 } ? item.Icon : game.Rules.GridIcon(grid);
            if (ui.Slot(slot, icon, name, frame: Ui.QualityColor(item?.Quality ?? 0), selected: grid == _grid))
            {
                _grid = grid;
                ui.ShowTop(TextList);
            }
            // Refinement is looked up by place, not by item, so it is shown only when there is an
            // item to attach it to, as in "Name  +3".
            int refined = game.Me.RefineOf(grid);
            string called = item is null ? name : refined > 0 ? $"{item.Name}  +{refined}" : item.Name;
            ui.Gui.Label(new GuiRect(slot.X + 108, slot.Y + 20, wide - 115, 60), called, ui.Skin.Small);
        }
        var details = new GuiRect(area.X + area.Width * 0.6f, area.Y, area.Width * 0.4f, area.Height);
        ui.Gui.Box(details, ui.Skin.Panel);
        details = details.Shrink(16);
        // Covers both no selection and a selected place that is empty, for instance after its item
        // was taken off.
        if (!worn.TryGetValue(_grid, out ItemBaseInfo? chosen))
        {
            ui.Gui.Label(details, "Tap a slot. Equip items from the bag.", ui.Skin.Small);
            return;
        }
        ItemRow? about = game.Rules.Item(chosen.ItemEntry);
        ui.Gui.Tint = Ui.QualityColor(about?.Quality ?? 0);
        ui.Gui.Label(details with { Height = 60 }, game.Rules.NameOf(chosen.ItemEntry), ui.Skin.Label);
        ui.Gui.Tint = Color.White;
        ui.Text(TextList, new GuiRect(details.X, details.Y + 64, details.Width, details.Height - 140), about?.Desc ?? "",
            ui.Skin.RichSmall);
        if (ui.Button(new GuiRect(details.X, details.Bottom - 60, details.Width, 60), "Take off"))
            game.Get<Bag>().TakeOff(chosen, _grid);
    }

    private static void DrawStats(GuiRect area, Ui ui, UiContext game)
    {
        Growth growth = game.Get<Growth>();
        ui.Gui.Label(area with { Height = 36 }, $"Stat points: {growth.PointsLeft}", ui.Skin.Heading);
        for (int i = 0; i < Growth.Stats.Length; i++)
        {
            // Planned steps are shown beside the current value, so a stat of 12 with three steps
            // reads "12  (+3)". Minus is enabled only while there are steps, which means it can
            // undo the plan but not lower points already taken.
            int stat = Growth.Stats[i], steps = growth.StepsOf(stat);
            float y = area.Y + 46 + 60 * i;
            ui.Gui.Label(new GuiRect(area.X, y + 10, 90, 40), StatNames[i], ui.Skin.Label);
            string planned = steps > 0 ? $"  (+{steps})" : "";
            ui.Gui.Label(new GuiRect(area.X + 90, y + 10, 150, 40), $"{game.Me.Stat(stat)}{planned}", ui.Skin.Label);
            if (ui.Button(new GuiRect(area.X + 250, y, 60, 52), "-", steps > 0, each: true))
                growth.StepDown(stat);
            if (ui.Button(new GuiRect(area.X + 318, y, 60, 52), "+", growth.CanStep(stat), each: true))
                growth.StepUp(stat);
            ui.Gui.Label(new GuiRect(area.X + 392, y + 14, 88, 30),
                growth.IsHighest(stat) ? "MAX" : $"cost {growth.NextCost(stat)}", ui.Skin.Small);
        }
        var button = new GuiRect(area.X, area.Bottom - 60, 230, 60);
        if (ui.Button(button, "Apply", growth.HasSteps))
            growth.TakeSteps();
        // Resetting asks first and runs only from the callback, unlike Apply, which acts at once.
        if (ui.Button(button with { X = area.X + 246 }, "Reset points"))
            game.Confirm("Give back every stat point of this plan?", () => growth.ResetStats("Stat points returned."));
    }

    private void DrawAttributes(GuiRect area, Ui ui, UiContext game)
    {
        _attributes = ui.Tabs(area with { Height = 44 }, AttributeTabs, _attributes);
        // PanelAttributes numbers its panels from 1 while tabs count from 0, hence the added one.
        List<(int Id, AttrRow Attr)> rows = game.Rules.PanelAttributes(_attributes + 1);
        ui.List(FirstAttributeList + _attributes, new GuiRect(area.X, area.Y + 52, area.Width, area.Height - 52), rows.Count, 36,
            (i, row) =>
            {
                var (id, attribute) = rows[i];
                // The name gets 65 percent of the row. In a row of 400 that is 260, leaving 128
                // for the value after the right margin of 12.
                float name = row.Width * 0.65f;
                ui.Gui.Label(new GuiRect(row.X + 8, row.Y, name - 8, row.Height), attribute.Name, ui.Skin.Small);
                string value = Wording.AttrValue(game.Me.Stat(id), attribute.DataType);
                ui.Gui.Label(new GuiRect(row.X + name, row.Y, row.Width - name - 12, row.Height), value, ui.Skin.Small);
            });
    }

    private static void DrawJob(GuiRect area, Ui ui, UiContext game)
    {
        Growth growth = game.Get<Growth>();
        PlayerState me = game.Me;
        // A job with no row or an empty name is shown by its career number.
        string job = game.Rules.Job(me.Career) is { Name.Length: > 0 } own ? own.Name : $"{me.Career}";
        ui.Gui.Label(area with { Height = 40 }, $"Job: {job}   Base Lv.{me.Level}   Job Lv.{me.JobLevel}", ui.Skin.Heading);
        List<JobRow> next = growth.NextJobs;
        if (next.Count == 0)
        {
            ui.Gui.Label(new GuiRect(area.X, area.Y + 60, area.Width, 60), "No further job from here.", ui.Skin.Label);
            return;
        }
        // The requirement is taken from the first job alone and shown once for the whole page,
        // which presumes that the jobs on offer share one rank. The early return above guarantees
        // that there is a first one.
        var (level, jobLevel) = SharedRules.LevelsForJob(next[0].Rank);
        ui.Gui.Label(new GuiRect(area.X, area.Y + 50, area.Width, 34), $"Needs Base Lv.{level} and Job Lv.{jobLevel}.",
            ui.Skin.Small);
        ui.Grid(JobList, new GuiRect(area.X, area.Y + 96, area.Width, area.Height - 96), next.Count, 210, (i, cell) =>
        {
            JobRow one = next[i];
            // The result of Slot is ignored, so tapping the picture does nothing and only the
            // button below asks for the job.
            ui.Slot(new GuiRect(cell.X + 45, cell.Y, 110, 110), one.Icon, one.Name);
            ui.Gui.Label(new GuiRect(cell.X, cell.Y + 114, cell.Width, 30), one.Name, ui.Skin.Center);
            if (ui.Button(new GuiRect(cell.X + 20, cell.Y + 148, cell.Width - 40, 50), "Become"))
                growth.AskToBecome(one);
        });
    }
}
