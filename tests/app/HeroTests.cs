/*
 * Checks skills, jobs and the bag on tables and screens that the tests write themselves as JSON. A
 * test loads the tables, lays out a desk, in some cases with a drawn screen, and lets Come fill a
 * fresh world state with a role, skill points and one item. Then it opens a panel or asks Growth
 * directly, touches what a player would touch, and compares the words or counts that are left.
 */
using System.Numerics;
using Proxa;
using Vantor.Client.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>What a character carries, plans and learns where others have made the tables, the screens and the server.</summary>
public sealed class HeroTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    /// <summary>
    /// The first three are keys of "jobs" in the tables. Stance is the "g" of its skill, by which
    /// the "tree" lists it, and not the skill's own key 11.
    /// </summary>
    private const int Squire = 1, Knight = 2, Monk = 3, Stance = 5;

    /// <summary>Squire and monk know the stance, which names no job.</summary>
    private const string Order = """
        { "jobs": { "1": { "r": 1, "n": "Squire" }, "2": { "p": 1, "r": 2, "n": "Knight", "nt": 1 }, "3": { "r": 3, "n": "Monk" },
            "4": { "p": 1, "r": 2, "n": "Rider", "nt": 1 } },
          "skills": { "11": { "g": 5, "l": 1, "ml": 5, "n": "Stance", "bt": 1 },
            "12": { "g": 6, "l": 1, "ml": 5, "n": "Charge", "bt": 1 } },
          "tree": [[3, 0, [5]], [1, 0, [5]], [2, 0, [6]]],
          "items": { "7": { "n": "Halberd", "lv": 90, "ep": 1 } } }
        """;

    [Fact]
    public async Task A_skill_without_a_job_takes_the_points_of_the_one_that_is_looked_at()
    {
        GameDataStore data = await Desk.ForeignAsync(Order);
        using var desk = new Desk();
        Growth growth = Come(desk, data, Squire).Get<Growth>();
        // The job has to be set before asking, since the answer depends on the one looked at and
        // not on the skill alone.
        bool CanLearnWhileAt(int job)
        {
            growth.Job = job;
            return growth.CanLearn(Stance);
        }
        // Come gives 3 points each under 1 and 2 and none under 3, so the squire can pay for the
        // stance and the monk can't, though the tree offers it to both.
        Assert.Equal((true, false), (CanLearnWhileAt(Squire), CanLearnWhileAt(Monk)));
    }

    [Fact]
    public async Task Whoever_looks_at_the_bar_comes_back_to_the_job_that_he_looked_at()
    {
        GameDataStore data = await Desk.ForeignAsync(Order);
        using var desk = new Desk();
        // The tree gives the knight just the charge, so reading "Stance" proves that the panel
        // shows another job than his own. It must still do so after the way through the settings.
        UiContext game = Come(desk, data, Knight);
        desk.Ui.Open(new SkillPanel(game));
        desk.Touch("General");
        Assert.Contains("Stance", desk.Texts, StringComparison.Ordinal);
        desk.Touch("Settings");
        desk.Touch("Skills");
        Assert.Contains("Stance", desk.Texts, StringComparison.Ordinal);
    }

    [Fact]
    public async Task The_picked_job_stays_picked_while_something_lies_over_it()
    {
        GameDataStore data = await Desk.ForeignAsync(Order);
        using var desk = new Desk();
        UiContext game = Come(desk, data, Squire);
        var jobs = new ChangeJobPanel(game);
        desk.Ui.Open(jobs);
        desk.Touch("Rider");
        // Counts the running labels that read "Rider". The count is 2 once the job is picked and
        // has to be 2 again when the bag is gone.
        string Picked() => jobs.View!.Root.Collect<Label>().Count(label => label is { Running: true, Text: "Rider" }).ToString();
        Assert.Equal("2", Picked());
        var bag = new BagPanel(game);
        desk.Ui.Open(bag);
        // One frame with the bag on top and one after it has closed let the lower panel be covered
        // and come back.
        desk.Frame();
        bag.Close();
        desk.Frame();
        Assert.Equal("2", Picked());
    }

    /// <summary>The list is as wide as the window.</summary>
    [Fact]
    public async Task A_bag_has_one_empty_row_however_wide_it_is()
    {
        GameDataStore data = await Desk.ForeignAsync(Order);
        using Desk desk = Desk.With("""
            { "nodes": [{ "n": "Bag", "c": [{ "t": "box", "loop": [1], "widget": [-1, 2] }] },
              { "n": "Things", "p": 0, "rt": [0, 0, 1, 1, 0, 0, 0, 0, 0.5, 0.5], "c": [{ "t": "loop", "cell": [100, 100] }] },
              { "n": "TitleBar", "p": 0, "c": [{ "t": "box", "btn": [-1, -1, 2] }] }] }
            """, "ui_sys_bagpanel");
        UiContext game = Come(desk, data, Squire);
        var bag = new BagPanel(game);
        desk.Ui.Open(bag);
        foreach (int width in new[] { 1920, 2800 })
        {
            // The width changes while the bag is open, so the list must be filled anew and not
            // just measured once at opening. Two frames pass before it is counted.
            desk.Host.Input.ScreenSize = new Vector2(width, 1080);
            desk.Frame();
            desk.Frame();
            var things = (UiLoopList)new BagWindowView(bag.View).Items.List!;
            // As many places as fit in one line, no more and no fewer, at either width; a fixed
            // number would fail at one of them.
            Assert.Equal(things.PerLine(things.Cell), things.Count);
        }
    }

    [Fact]
    public async Task An_empty_place_looks_as_its_screen_has_it_and_leads_to_the_gear()
    {
        GameDataStore data = await Desk.ForeignAsync(Order);
        using Desk desk = Desk.With("""
            { "nodes": [{ "n": "Place", "c": [{ "t": "box", "widget": [1], "img": [2], "cg": [3] }] },
              { "n": "Frame", "p": 0 }, { "n": "Sign", "p": 1, "c": [{ "t": "img" }] },
              { "n": "Touch", "p": 1, "c": [{ "t": "cg" }] }] }
            """, "ui_sys_equipinfo_itemwidget");
        UiContext game = Come(desk, data, Squire);
        var bag = new BagPanel(game);
        desk.Ui.Open(bag);
        // The label is held on to and read before and after the click, which shows that the same
        // window has changed from items to gear.
        Label tab = new BagWindowView(bag.View).Name!;
        Assert.Equal("Items", tab.Text);
        // The drawing gives "Touch" nothing but a "cg" part, so the button that is clicked here
        // has to be put on it by the program.
        bag.View!.Root.Parent!.Collect<LayoutRect>().First(rect => rect is { Running: true, Object.Name: "Touch" })
            .Object.Get<Button>()!.Click();
        desk.Frame();
        Assert.Equal("Equip", tab.Text);
    }

    /// <summary>
    /// The client is shared through the fixture, but the state is new for each call, so no test
    /// sees what another has changed. Its clock stands at 0. The records are pushed before a panel
    /// opens; the item with number 8 is of kind 7, the halberd in the tables, and lies in pack 2.
    /// </summary>
    private UiContext Come(Desk desk, GameDataStore data, int job)
    {
        UiContext game = desk.Game(world.Client, new WorldState(() => 0), data);
        game.World.PushRecord(MessageId.SyncRole, new RoleBaseInfo { Career = job, Level = 9, Sex = 1 });
        game.World.PushRecord(MessageId.SyncSkills, new DBSkillData
        {
            SkillAssignPlans = { new SkillPlan { SkillPoints = { [1] = 3, [2] = 3 } } }
        });
        game.World.PushRecord(MessageId.SyncItems, new DBItemsInfo
        {
            PackInfo = { [2] = new DBPackInfo { Items = { [8] = new ItemBaseInfo { ItemGuid = 8, ItemEntry = 7, Stack = 1 } } } }
        });
        return game;
    }
}
