/*
 * Binds one TeamSlot to each place in the view and offers one button that founds or leaves a
 * party. The slots draw themselves; this panel keeps only the button's word and the bonus up to
 * date, through a watcher on the party and the social version.
 */
namespace OrrinKRAE.Mobile;

/// <summary>The party's five places. Outside a party the player stands there alone.</summary>
public sealed class TeamPanel(UiContext game) : UiPanel<PartyWindowView>
{
    private const string CreateParty = "Create Party", Leave = "Leave";
    private const string LeaveAsk = "Leave the current party?";
    private const string LeaderOnly = "Only the Party Leader can change the party objective.";

    private readonly PartyDesk _party = game.Get<PartyDesk>();

    protected override void Bind(PartyWindowView view)
    {
        view.Close.OnTap(Close);
        PartyView team = view.Party;
        team.Objective.OnTap(() => game.Toast(_party.Leads ? Wording.ComingSoon : LeaderOnly));
        for (int i = 0; i < team.Members.Count; i++)
            Join(new TeamSlot(game, i), team.Members[i]);
        team.Found.OnTap(() =>
        {
            // Looked up at the tap, not at binding, so the same button always acts on the present
            // state.
            if (_party.Exists)
                _party.Leave(LeaveAsk, ok: Close);
            else
                _party.Create();
        });
        When(() => (_party.Exists, game.World.Social.Version), () =>
        {
            team.FoundText.Say(_party.Exists ? Leave : CreateParty);
            team.Bonus.Say("+" + _party.Bonus);
        });
    }
}
