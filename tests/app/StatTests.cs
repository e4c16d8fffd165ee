/*
 * Checks the page on which attribute points are planned, confirmed and taken back, and the figures
 * it shows. Most cases are rows of three tables: a row opens a page, taps its way through and
 * names what must be sent, read or closed, and three theories run them against the scripted world.
 * The remaining tests go where rows don't reach: a real server, a server that never answers,
 * foreign data and the plain desk. The turns and wishes at the end are the words the rows are made
 * of.
 */
using OrrinKRAE.Server.Tests;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Ann has 20 points to spend. Each of her attributes is 1 of its own so far, but for her might, which is 8.</summary>
public sealed class StatTests(ScriptedWorld world, ServerFixture harbour)
    : IClassFixture<ScriptedWorld>, IClassFixture<ServerFixture>
{
    /// <summary>
    /// The page that the rows open. The quoted "Stats" which they tap is something else: the label
    /// on that page which leads to the points.
    /// </summary>
    private const string Stats = "UI_Sys_RolePanel";

    /// <summary>
    /// A bare "Plus" lands on the sixth attribute, Luck, while "Plus #1" is Might and "Plus #2"
    /// Quickness. What is sent is the value to reach, not the points spent: Luck at 1 with two
    /// steps is sent as 3, and Quickness with two up and one down as 2. Steps vanish once they are
    /// granted but outlast a refusal, so the same second tap is sent as 2 in one row and as 3 in
    /// the other. Her own 8 of Might and a bonus of 3 make the 11 under Base Stats.
    /// </summary>
    public static readonly Rows<Row> Spending = new()
    {
        At(Stats).Tap("Stats", "Plus", "Plus", "Confirm").Says(Raise(Attributes.Luck, to: 3)),
        At(Stats).Tap("Stats", "Plus", "Plus #2", "Plus #2", "Minus #2", "Confirm")
            .Says(Raise((Attributes.Luck, 2), (Attributes.Quickness, 2))),
        At(Stats).Tap("Stats", "Plus", "Plus", "Cancel", "Plus", "Confirm").Says(Raise(Attributes.Luck, to: 2)),
        At(Stats).Tap("Stats", "Plus", "Close_Btn", "Close_Btn", "Stats", "Plus", "Confirm").Says(Raise(Attributes.Luck, to: 2)),
        At(Stats).Tap("Stats", "Plus", "Plus", "Confirm").Answered().Tap("Plus", "Confirm").Says(Raise(Attributes.Luck, to: 2)),
        At(Stats, Refused).Tap("Stats", "Plus", "Confirm").Answered().Tap("Plus", "Confirm").Says(Raise(Attributes.Luck, to: 3)),
        At(Stats).Tap("Stats", "Plus").Then(Grows).Tap("Confirm").Says(Raise(Attributes.Luck, to: 2)),
        Plainly(Stats).Tap("Stats", "+", "+", "Apply").Says(Raise(Attributes.Luck, to: 3)),
        Plainly(Stats).Tap("Stats", "+", "+", "-", "Apply").Says(Raise(Attributes.Luck, to: 2)),
        Plainly(Stats).Tap("Stats", "+").Then(ComesBack).Tap("Apply").SaysNothing(),

        At(Stats).Tap("Stats").Reads(Points("Might", own: "8", bonus: 3, cost: 1)),
        At(Stats).Tap("Stats").Reads(Points("Quickness", own: "1", bonus: 11, cost: 1)),
        At(Stats).Tap("Stats", "Plus #1", "Plus #1").Reads(Points("Might", own: "8 +2", bonus: 3, cost: 1)),
        At(Stats).Tap("Stats", "Plus #1", "Plus #1").Reads("| Base Stats | Might | +2 | 11 |"),
        At(Stats).Tap("Stats").TapTwice("Plus").Reads("remaining: 18"),
        At(Stats).Tap("Stats", "Plus").Then(Grows).Reads("remaining: 30 | ... | 1 +1 |"),
        At(Stats).Tap("Stats", "Plus", "Confirm").Reads("remaining: 20 ... raised"),
        At(Stats, Refused).Tap("Stats", "Plus", "Confirm").Reads("remaining: 19 ... | 1 +1 | ... That isn't possible here."),
        At(Stats).Tap("Stats", "Plus").Becomes(clear: "Minus #6"),
        At(Stats).Tap("Stats", "Plus", "Minus").Becomes(faint: "Minus #6"),
        At(Stats).Tap("Stats", "Plus", "Plus", "Cancel").LooksLike(At(Stats).Tap("Stats")),
        Plainly(Stats).Tap("Stats").TapTwice("+").Reads("(+2)"),

        At(Stats).Tap("Stats", "Plus", "Close_Btn #1").Reads("Exit"),
        At(Stats).Tap("Stats", "Plus").Then(PressesTheBackKey).Reads("No stat points have been allocated. Exit anyway?"),
        At(Stats).Tap("Stats", "Plus", "Minus", "Close_Btn", "Close_Btn").Closes(),
        At(Stats).Tap("Stats").Reads("Cost").Tap("Close_Btn").IsNotOffered("Cost"),
        At(Stats).Tap("Stats").Reads("Cost").Tap("Stats").IsNotOffered("Cost"),
    };

    /// <summary>
    /// Steps that were only planned are dropped along with the spent points, so 20 remain again
    /// after a reset. Who has spent nothing is told so, and nothing is sent. The plain page asks
    /// for a Yes first.
    /// </summary>
    public static readonly Rows<Row> TakingBack = new()
    {
        At(Stats).Tap("Stats", "Reset").Says(Reset),
        At(Stats).Tap("Stats", "Plus", "Reset").Reads("remaining: 20 ... Reset succeeded"),
        At(Stats, HasSpentNothing).Tap("Stats", "Reset").SaysNothing(),
        At(Stats, HasSpentNothing).Tap("Stats", "Reset").Reads("No points"),
        Plainly(Stats).Tap("Stats", "Reset points", "Yes").Says(Reset),
    };

    /// <summary>Her figures follow one another, so that none can stand in the place of another.</summary>
    public static readonly Rows<Row> Looking = new()
    {
        At(Stats).Reads("| Ann | Warden | Base level | 60 | MAX | Job level | 50 | MAX | ID | 1001 |"),
        At(Stats).Reads("| Base Stats | ... | General Stats | ... | Special |"),
        At(Stats).Reads("| Base Stats | Might | 11 | Quickness | 12 | Vigour | 13 | Wit | 14 | Aim | 15 | Luck | 16 |"),
        At(Stats).Reads("| General Stats | Health | 111 | Spirit | 112 | Attack | 113 | Magic | 114 |"),
        At(Stats).Reads("| Magic | 114 | Defence | 115 | Resistance | 116 |"),
        At(Stats).Reads("| Special | Accuracy | 117 | Dodge | 118 | Critical | 1.19% | Haste | 120 | Speed | 1.23 |"),
        At(Stats).Tap("Stats").Sees("| job_warden | Ann | Warden | ... | character_icon_shuxing_002 | Quickness |"),
        At(Stats).Tap("Stats").Then(IsStronger, BenIsStronger).Reads("Base Stats | Might | 40 | Quickness | 12 |"),
        At(Stats).Tap("Stats").Then(IsStrongerWithoutAName).Reads("Base Stats | Might | 41 |"),
        At(Stats).Reads("| Might |").Tap("Fold_Btn #1").IsNotOffered("| Might |").Tap("Fold_Btn #1")
            .Reads("| Base Stats | Might |"),
        At(Stats).Tap("Copy").Copies($"{Ann}"),
        At(Stats).Tap("Stats").SeesArrows("down, down, down"),
        At(Stats).Tap("Stats", "Fold_Btn #1").SeesArrows("right, down, down"),
        At(Stats).SeesWaiting("Stats"),
        Plainly(Stats).Tap("Stats").Reads("| Stat points: 20 | STR | 11 | - | + | cost 1 | AGI | 12 |"),
        Plainly(Stats).Tap("Stats").Reads("| Apply | Reset points | Main | Details | Health | 111 | Spirit | 112 |"),
    };

    /// <summary>
    /// The theory is handed only the words of a row and finds the row in the table by them.
    /// </summary>
    [Theory, MemberData(nameof(Spending))]
    public Task One_spends_points_on_what_one_has_chosen(Words row) => Spending[row].TryAsync(world);

    [Theory, MemberData(nameof(TakingBack))]
    public Task One_takes_all_points_back(Words row) => TakingBack[row].TryAsync(world);

    /// <summary>
    /// The figures run on from 11 and from 111, so a label that shows its neighbour's value fails.
    /// The ninth of the second run, 119, is printed as 1.19%. Ben's 99 arrives after Ann's 40 and
    /// must leave her figure alone.
    /// </summary>
    [Theory, MemberData(nameof(Looking))]
    public Task One_sees_how_strong_one_is(Words row) => Looking[row].TryAsync(world);

    [Fact]
    public async Task A_point_that_is_spent_is_gone()
    {
        string folder = Directory.CreateTempSubdirectory("krae-player").FullName;
        // Two points are given and one is spent, so a remainder of 1 can be neither the old state
        // nor an empty purse.
        await harbour.PrepareAsync("Ivy", ivy => (ivy["Job"], ivy["Level"], ivy["StatPoints"]) = (Warden, 10, 2));
        using (var player = new Player(harbour.Address, folder))
        {
            player.LogIn("Ivy");
            player.Tap("Login_Btn");
            player.Tap("Login");
            player.Tap("Property_ClickEvent");
            player.TapText("Stats");
            player.Tap("Plus");
            player.TapText("Confirm");
            // Until the server has granted it, the page asks before it closes.
            player.Until(() => !player.Texts.Contains("Confirm"), "no point was spent");
            // One point is gone from the two, and the figure is read together with its colour
            // markup.
            player.Read("Points remaining: <color=#63a22b>1</color>");
        }
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public async Task What_may_have_been_paid_for_is_planned_no_more()
    {
        // No request gets a reply, so the client, which waits only a second, has to give up by
        // itself.
        using var server = new ScriptedServer { Reply = _ => null };
        using GameClient client = await server.EnterImpatientAsync(TimeSpan.FromSeconds(1));
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data, client);
        game.World.PushRecord(MessageId.SyncStats, new BaseAttrInfo
        { AllPlanBaseProperty = { [0] = new PlanBaseProperty { AttrPoints = 20 } } });
        Growth growth = game.Get<Growth>();
        growth.StepUp(Growth.Stats[0]);
        growth.TakeSteps();
        // TakeSteps sends the order but keeps the plan as long as the outcome is open.
        Assert.True(growth.HasSteps);
        // When the wait ends without an answer, the server may have granted the step all the same.
        // The plan is dropped, for sending it again could spend a second point.
        desk.Until(() => !growth.HasSteps);

        // The next one isn't even sent.
        desk.Frame(1);
        growth.StepUp(Growth.Stats[0]);
        growth.TakeSteps();
        desk.Until(() => game.Messages.Now == "The last order has not been answered yet.");
        // This step was held back because the first order is still open. Nothing can have been
        // paid for it, so it stays planned, unlike the first.
        Assert.True(growth.HasSteps);
    }

    [Fact]
    public async Task What_has_no_name_goes_by_its_number()
    {
        GameDataStore data = await Desk.ForeignAsync("""{ "attrs": { "2": { "dt": 1 } } }""");
        using var desk = new Desk();
        StatListView list = StatusView.Of(desk.Ui.Assets.Build(StatusView.Prefab, desk.Layer)).Attributes.BaseStats;
        // Attribute 2 has a kind of display in this data but no name. Its number takes the place
        // of the name, and its missing value is shown as 0%.
        new StatList(desk.Game(data), list, "").Show([2]);
        Assert.Equal(["2", "0%"],
            list.Stats.List!.Object.Collect<Label>().Where(label => label.Running).Select(label => label.Text));
    }

    [Fact]
    public async Task The_page_of_attributes_keeps_to_what_was_agreed_on()
    {
        await harbour.PrepareAsync("Grower", grower => (grower["Job"], grower["Level"], grower["StatPoints"]) = (Warden, 10, 5));
        using PlainDesk desk = await PlainDesk.SitAsync(harbour, "Grower");
        desk.Open(new RolePanel(desk.Game));
        desk.Desk.Tap("Allocate");
        // The step is planned on Growth itself, so the page is looked at while it shows a change
        // that isn't confirmed.
        desk.Game.Get<Growth>().StepUp(Growth.Stats[0]);
        desk.Look();
        desk.End();
    }

    /// <summary>What one has of an attribute by points and by other things, and what the next point costs.</summary>
    private static string Points(string attribute, string own, int bonus, int cost) =>
        $"| {attribute} | Bonus | {bonus} | {own} | {cost} |";

    /// <summary>
    /// Might is the one attribute above its first value, so putting it back to FirstStat, with no
    /// points left over, leaves nothing to be taken back.
    /// </summary>
    private static Turn HasSpentNothing => now =>
        (now.Game.Me.CurrentStatPlan!.AttrPoints, now.Game.Me.CurrentStatPlan.BaseProperty[Attributes.Might]) =
            (0, SharedRules.FirstStat);

    private static Turn IsStronger => Might(Ann, 40);

    /// <summary>Where the server names nobody it means her.</summary>
    private static Turn IsStrongerWithoutAName => Might(0, 41);

    private static Turn BenIsStronger => Might(Ben, 99);

    /// <summary>
    /// Closes by way of the desk and not by a button of the page, and the page must still ask about
    /// its open steps.
    /// </summary>
    private static Turn PressesTheBackKey => now => now.Desk.Ui.CloseTop();

    /// <summary>
    /// Tells of one changed attribute as the server would. The number decides whose it is, and 0
    /// counts as Ann's own.
    /// </summary>
    private static Turn Might(int who, int now) => Told(MessageId.PropertyChange, new OnePropertyChange
    {
        Property = new AllProperty
        { EntityID = who, Propertys = { new Property { PropertyId = Attributes.Might, Data = now } } }
    });

    private static Wish Raise(int attribute, int to) => Raise((attribute, to));

    /// <summary>
    /// Takes the values to reach, by attribute. An attribute named twice would throw in
    /// ToDictionary.
    /// </summary>
    private static Wish Raise(params (int Attribute, int To)[] all) => new(MessageId.AllocateStats, new AllocateAttrPointReq
    { PlanIndex = 2, Points = { all.ToDictionary(one => one.Attribute, one => one.To) } });

    /// <summary>
    /// Names the same plan, 2, as the wish that raises.
    /// </summary>
    private static Wish Reset => new(MessageId.ResetStats, new ResetAttrPointReq { PlanIndex = 2 });
}
