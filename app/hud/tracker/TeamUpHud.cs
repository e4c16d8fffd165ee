/*
 * Hosts the quest and party tabs at the side and remembers which is open and whether the panel is
 * folded. Taps only change the kept Choice; the When on its two values then redraws tabs, pages
 * and arrow. The content of a tab is built when it is first chosen.
 */
namespace OrrinKRAE.Mobile;

/// <summary>At the side: what there is to do, and who comes along.</summary>
public sealed class TeamUpHud(UiContext game) : UiPart<SideView>
{
    private readonly Choice _choice = game.Ui.Keep<Choice>();
    private TeamUpTaskTab? _tasks;
    private TeamUpTeamTab? _party;

    /// <summary>What was chosen last stays chosen.</summary>
    private sealed class Choice
    {
        public bool Party { get; set; }
        public bool Folded { get; set; }
    }

    protected override void Bind(SideView view)
    {
        SideView.TabsView tasks = view.Tabs[0], party = view.Tabs[1];
        // Each tab acts only when it is switched on. Going off leaves Party as it is, since true &
        // true and true | false are both true, so the order of the two events does not matter.
        tasks.Self.Changed(on => _choice.Party &= !on);
        party.Self.Changed(on => _choice.Party |= on);
        view.OpenQuests.Clicked(() => game.OpenByName("UI_Sys_TaskPanel"));
        view.OpenParty.Clicked(() => game.OpenByName("UI_Sys_TeamPanel"));
        view.Fold.Clicked(() => _choice.Folded = !_choice.Folded);
        When(() => game.World.Social.Party?.MemberList.Count ?? 0,
            members => view.PartyCount.Say(members > 0 ? $"{members}/{SharedRules.PartySize}" : ""));
        When(() => (_choice.Party, _choice.Folded), choice =>
        {
            ShowTab(tasks, !choice.Party);
            ShowTab(party, choice.Party);
            view.TabArea.Show(!choice.Folded);
            view.Pages.Show(!choice.Folded);
            // Page 0 holds the quests and page 1 the party, in the order of the tabs.
            view.Pages?.Set(choice.Party ? 1 : 0);
            view.Arrow?.Object.Rect?.Mirrored = choice.Folded;
            if (choice.Party)
                _party ??= Join(new TeamUpTeamTab(game), view.Party);
            else
                _tasks ??= Join(new TeamUpTaskTab(game), view.Quests);
        });
    }

    private static void ShowTab(SideView.TabsView tab, bool on)
    {
        tab.Self.Choose(on);
        tab.Chosen.Show(on);
        tab.Other.Show(!on);
    }
}
