namespace OrrinKRAE.Mobile;

/// <summary>At the side: what there is to do, and who comes along.</summary>
public sealed class TeamUpHud(UiContext game) : UiPart("ui_sys_main_teamupwidget")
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

    protected override void Bind(UiView view)
    {
        view.Toggle(0).Changed(on => _choice.Party &= !on);
        view.Toggle(1).Changed(on => _choice.Party |= on);
        view.Button(0).Clicked(() => game.OpenByName("UI_Sys_TaskPanel"));
        view.Button(1).Clicked(() => game.OpenByName("UI_Sys_TeamPanel"));
        view.Button(2).Clicked(() => _choice.Folded = !_choice.Folded);
        When(() => game.World.Social.Party?.MemberList.Count ?? 0,
            members => view.Text(0).Say(members > 0 ? $"{members}/{SharedRules.PartySize}" : ""));
        When(() => (_choice.Party, _choice.Folded), choice =>
        {
            view.ChooseTab(choice.Party ? 1 : 0, 2);
            ShowTab(view.Toggle(0), !choice.Party);
            ShowTab(view.Toggle(1), choice.Party);
            view.Rect(0).Show(!choice.Folded);
            view.Switch(0).Show(!choice.Folded);
            view.Switch(0)?.Set(choice.Party ? 1 : 0);
            if (view.Image(2)?.Object.Rect is { } arrow)
                arrow.Mirrored = choice.Folded;
            if (choice.Party)
                _party ??= Put(view.Rect(2), new TeamUpTeamTab(game));
            else
                _tasks ??= Put(view.Rect(1), new TeamUpTaskTab(game));
        });
    }

    private static void ShowTab(Toggle? tab, bool on)
    {
        tab?.Object.FindNamed("Selected").Show(on);
        tab?.Object.FindNamed("UnSelected").Show(!on);
    }
}
