namespace OrrinKRAE.Mobile;

/// <summary>The party's five places. Outside a party the player stands there alone.</summary>
public sealed class TeamPanel(UiContext game) : UiPanel("ui_sys_teampanel")
{
    private const string CreateParty = "Create Party", Leave = "Leave", ComingSoon = "Currently unavailable. Coming soon.";
    private const string LeaveAsk = "Leave the current party?";
    private const string LeaderOnly = "Only the Party Leader can change the party objective.";

    private const double CalmSeconds = 0.7;

    private readonly PartyDesk _party = game.Get<PartyDesk>();
    private double _calmAt;

    protected override void Bind(UiView view)
    {
        view.Button(0).OnTap(Close);
        if (view.Fill(view.Rect(0), "ui_sys_teamwidget") is not { } box)
            return;
        box.Button(0).OnTap(() => game.Toast(_party.Leads ? ComingSoon : LeaderOnly));
        box.Button(1).OnTap(() =>
        {
            // Whoever has just founded a party may tap once more, and doesn't want to leave it.
            if (game.Clock.Game < _calmAt)
                return;
            _calmAt = game.Clock.Game + CalmSeconds;
            if (_party.Exists)
                _party.Leave(LeaveAsk, ok: Close);
            else
                _party.Create();
        });
        for (int i = 0; i < PartyDesk.Places; i++)
            Join(new TeamSlot(game, i), box.Nested(box.Rect(5 + i)));
        When(() => (_party.Exists, game.World.Social.Version), _ =>
        {
            box.Text(1).Say(_party.Exists ? Leave : CreateParty);
            box.Text(8).Say("+" + _party.Bonus);
        });
    }
}
