namespace OrrinKRAE.Mobile;

/// <summary>The party's five places. Outside a party the player stands there alone.</summary>
public sealed class TeamPanel(UiContext game) : UiPanel("ui_sys_teampanel")
{
    private const string CreateParty = "Create Party", Leave = "Leave", ComingSoon = "Currently unavailable. Coming soon.";
    private const string LeaveAsk = "Leave the current party?";
    private const string LeaderOnly = "Only the Party Leader can change the party objective.";

    private readonly PartyDesk _party = game.Get<PartyDesk>();

    protected override void Bind(UiView view)
    {
        view.Button(0).OnTap(Close);
        if (view.Fill(view.Rect(0), "ui_sys_teamwidget") is not { } box)
            return;
        box.Extra("btn", 0).OnTap(() => game.Toast(_party.Leads ? ComingSoon : LeaderOnly));
        for (int i = 0; i < SharedRules.PartySize; i++)
            Join(new TeamSlot(game, i), box.Nested(box.Rect(5 + i)));
        When(() => (_party.Exists, game.World.Social.Version), _ =>
        {
            box.Text(1).Say(_party.Exists ? Leave : CreateParty);
            // Whoever has just founded a party doesn't want to leave it.
            box.Button(1).OnTap(_party.Exists, () =>
            {
                if (_party.Exists)
                    _party.Leave(LeaveAsk, ok: Close);
                else
                    _party.Create();
            });
            box.Text(8).Say("+" + _party.Bonus);
        });
    }
}
