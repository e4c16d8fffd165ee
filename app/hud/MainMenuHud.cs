/*
 * Wires a fixed table of menu buttons to their panels, shows each when its function is open, and
 * puts a dot on the menu while points are unspent. Bind walks the table and collects the entries
 * that the widget really has. Tick then updates visibility and dot separately, each only when its
 * own counter has moved.
 */
namespace OrrinKRAE.Mobile;

/// <summary>The buttons that are always at hand, each from the day on which its function opens.</summary>
public sealed class MainMenuHud : IHudWidget
{
    private const int BagNameText = 2;

    /// <summary>
    /// Button takes the tap, Parent is what gets shown or hidden, and Panel is opened by name. A
    /// resident entry is shown whether or not its function is open.
    /// </summary>
    private static readonly (string Button, string Parent, string Panel, int Function, bool Resident)[] Config =
    [
        ("Main_ClickEvent", "Main_RTransform", "UI_Sys_MainFunctionMenuPanel", TopHudFunctions.Menu, true),
        ("Bag_ClickEvent", "Bag_RTransform", "UI_Sys_BagPanel", TopHudFunctions.Bag, false),
        ("MustDo_ClickEvent", "MustDo_RTransform", "UI_Sys_ActivityPanel", TopHudFunctions.DailyActivity, false),
        ("Property_ClickEvent", "Property_RTransform", "UI_Sys_RolePanel", TopHudFunctions.PlayerInfo, false),
        ("Skill_ClickEvent", "Skill_RTransform", "UI_Sys_SkillPanel", TopHudFunctions.SkillGrowth, false),
    ];

    private readonly List<(SceneObject Node, int Function, bool Resident)> _entries = [];
    private UiContext _ctx = null!;
    private TopHudRedDot _menuDot = null!;
    /// <summary>
    /// Both counters begin at -1, so a state that still counts 0 is drawn on the first Tick too.
    /// </summary>
    private int _changes = -1;
    private int _version = -1;

    public string Prefab => "ui_sys_main_mainmenuwidget";

    /// <summary>
    /// A missing plan makes its comparison false, so a player without plans has no unspent points.
    /// </summary>
    public static bool HasUnspentPoints(PlayerState me) => me.CurrentStatPlan?.AttrPoints > 0 || me.CurrentSkillPlan?.SkillPoints.Values.Any(points => points > 0) == true;

    public void Bind(UiWidget widget, UiContext context)
    {
        _ctx = context;
        foreach (var (button, parent, panel, function, resident) in Config)
        {
            if (widget.View.Find(button) is not { } node)
                continue;
            HudNodes.Tap(node, () => context.OpenByName(panel));
            // Without the parent element, the button itself is shown and hidden.
            _entries.Add((widget.View.Find(parent) ?? node, function, resident));
        }
        HudNodes.SetText(widget.View.Text(BagNameText), TopHudWords.Backpack);
        _menuDot = new TopHudRedDot(context, widget.View.RedDot(0));
        // These dots are not kept, so nothing here sets them later; they stay as their constructor
        // leaves them.
        for (int i = 1; i <= 3; i++)
            _ = new TopHudRedDot(context, widget.View.RedDot(i));
    }

    public void Tick()
    {
        PlayerState me = _ctx.Me;
        if (me.Functions.Changes != _changes)
        {
            _changes = me.Functions.Changes;
            foreach (var (node, function, resident) in _entries)
                HudNodes.Show(node, resident || me.FunctionOpen(function));
        }
        // Comes after the check of the functions, because the two counters are compared
        // independently and an unchanged version must not hold back newly opened buttons.
        if (me.Version == _version)
            return;
        _version = me.Version;
        _menuDot.Set(HasUnspentPoints(me), 0);
    }
}
