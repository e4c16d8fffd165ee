/*
 * Wires the main menu buttons to their panels and shows each one only while its function is open.
 * Bind hands the buttons tied to a function to Offer; the menu button itself has no such
 * condition, but gets a dot while growth points are unspent.
 */
namespace OrrinKRAE.Mobile;

/// <summary>The buttons that are always at hand, each from the day on which its function opens.</summary>
public sealed class MainMenuHud(UiContext game) : UiPart<MenuView>
{
    protected override void Bind(MenuView view)
    {
        view.Menu.Clicked(() => game.OpenByName("UI_Sys_MainFunctionMenuPanel"));
        Offer(view.BagArea, view.Bag, "UI_Sys_BagPanel", Functions.Bag);
        Offer(view.DailyArea, view.Daily, "UI_Sys_ActivityPanel", Functions.DailyActivity);
        Offer(view.CharacterArea, view.Character, "UI_Sys_RolePanel", Functions.PlayerInfo);
        Offer(view.SkillsArea, view.Skills, "UI_Sys_SkillPanel", Functions.SkillGrowth);
        Growth growth = game.Get<Growth>();
        When(() => game.Me.Version, () => view.MenuDot?.Show(growth.FreePoints > 0 || growth.FreeSkillPoints > 0));
    }

    private void Offer(SceneObject? area, SceneObject? button, string panel, int function)
    {
        button.Clicked(() => game.OpenByName(panel));
        // Hides the whole area where there is one, otherwise just the button.
        When(() => game.Me.Functions.Changes, () => (area ?? button).Show(game.Me.FunctionOpen(function)));
    }
}
