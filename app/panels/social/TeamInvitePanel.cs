using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>Whom one can invite to the party.</summary>
public sealed class TeamInvitePanel(UiContext game) : UiPanel("ui_sys_invitefriendpanel", UiLayer.Popup)
{
    public const string UiName = "UI_Sys_InviteFriendPanel";

    private readonly PartyDesk _party = game.Get<PartyDesk>();
    private readonly Loader _loader = new(game);
    private Listed<TeamInviteRow> _all = new();
    private List<TeamInviteRow> _shown = [];
    private InvitePage _page;
    private string _search = "";
    private bool _inParty;

    protected override void Bind(UiView view)
    {
        view.Button(0).OnTap(Close);
        if (view.Fill(view.Rect(0), "ui_sys_invitefriendwidget") is not { } box)
            return;
        UiView? bar = box.Nested(box.Rect(6));
        InputField? field = SearchBar.Bind(bar?.Input(0), bar?.Node("btn", 2), null, text => _search = text);
        UiView?[] tabs = [.. Enum.GetValues<InvitePage>().Select(page => box.Nested(box.Rect(2 + (int)page)))];
        for (int i = 0; i < tabs.Length; i++)
        {
            var page = (InvitePage)i;
            tabs[i]?.Button(0).OnTap(() => _page = page);
        }
        When(() => _page, _ =>
        {
            for (int i = 0; i < tabs.Length; i++)
                LeftTab.Choose(tabs[i], i == (int)_page);
            field?.SetQuietly("");
            (_all, _search) = (new(), "");
            _loader.Fetch(_party.CandidatesAsync(_page), Put, unheard: () => Put([]));
        });
        When(() => (Friends.Moment, game.World.Social.Guild?.Guid), _ =>
        {
            // A server may recommend others each time: the list would never end.
            if (_page != InvitePage.Recommended || _all.Count == 0)
                _loader.Renew(() => _party.CandidatesAsync(_page), Put);
        });
        When(() => (_page, _search), _ => _shown = []);
        When(() => (_all, _search, game.World.Social.Version, _party.PauseVersion), _ => ShowRows(box));
        When(() => (_page, _search), about => box.Loop(0)?.ShowTopOf(about));
    }

    /// <summary>
    /// When the party is over there is nothing to invite to. One that was just founded may come a moment after the panel.
    /// </summary>
    protected override void Update()
    {
        if (_inParty && !_party.Exists)
            Close();
        _inParty = _party.Exists;
    }

    private void Put(List<TeamInviteRow> found) => _all = [.. found];

    private void ShowRows(UiView box)
    {
        // Whoever is shown keeps his place, though he has joined or is no longer free: the next tap must not meet another.
        List<TeamInviteRow> shown = [.. _shown.Select(old => _all.Find(row => row.Guid == old.Guid) ?? old),
            .. _party.Choose(_all, _search).Where(row => !_shown.Exists(old => old.Guid == row.Guid))];
        _shown = shown;
        bool nobody = _all.Known && shown.Count == 0;
        box.GraphicSwitch(0).State(nobody ? 1 : 0);
        box.Rect(0).Show(nobody);
        box.Loop(0).Show(shown.Count > 0);
        box.Loop(0).Show("ui_sys_invitefriendlistwidget", shown, ShowRow);
    }

    private void ShowRow(UiView cell, TeamInviteRow row)
    {
        int pause = row.Online ? _party.Pause(row.Guid) : 0;
        cell.Text(3).Quote(row.Name);
        cell.GraphicSwitch(0).State(row.Power >= 0 ? 1 : 0);
        cell.Text(8).Say(row.Power < 0 ? "" : row.Power.ToString(CultureInfo.InvariantCulture));
        cell.Image(2).Show(row.Recent);
        cell.Image(3).Show(row.Guild);
        cell.Image(4).Show(row.Friend);
        cell.Text(7).Show(!row.Online);
        cell.Button(0).Show(row.Online && pause == 0 && !_party.Has(row.Guid));
        cell.Button(1).Show(pause > 0);
        cell.Text(1).Say($"{pause}s");
        cell.Button(0).OnTap(() =>
        {
            _party.Invite(row.Guid);
            ShowRow(cell, row);
        });
        Avatar.Show(cell.Nested(cell.Rect(0)), game, row.Job, (int)row.Level);
    }
}
