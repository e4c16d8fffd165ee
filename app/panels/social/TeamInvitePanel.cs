/*
 * Lists people by page, narrows them by a search text and invites them to the party. A change of
 * page, or of the guild's id while its page is open, empties _all and fetches anew; Put stores the
 * answer. A change of _all, of the search or of the social or pause version leads to ShowRows,
 * which filters through PartyDesk and draws each row with ShowRow.
 */
using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>Whom one can invite to the party.</summary>
public sealed class TeamInvitePanel(UiContext game) : UiPanel<InvitationWindowView>(UiLayer.Popup)
{
    private static readonly string[] PageNames = ["Recommended Players", "Friends", "Guild"];

    private readonly PartyDesk _party = game.Get<PartyDesk>();
    private readonly Loader _loader = new(game);
    private Listed<TeamInviteRow> _all = new();
    private InvitePage _page;
    private string _search = "";
    /// <summary>
    /// What the last Update saw. Only the step from being in a party to being out of one closes the
    /// panel, so one opened before the party exists stays open.
    /// </summary>
    private bool _inParty;

    protected override void Bind(InvitationWindowView view)
    {
        view.Close.OnTap(Close);
        InvitationView box = view.Invitation;
        InvitationView.SearchBarView bar = box.SearchBar;
        InputField? field = SearchBar.Bind(bar.Words, bar.Search, null, text => _search = text);
        for (int i = 0; i < box.Pages.Count; i++)
        {
            // The index is both enum value and place in PageNames, so tabs, names and InvitePage
            // must keep one order. The closures need this copy too: they would all share i, which
            // ends at the count.
            var page = (InvitePage)i;
            InvitationView.PagesView tab = box.Pages[i];
            tab.Name.Say(PageNames[i]);
            tab.ChosenName.Say(PageNames[i]);
            tab.Choose.OnTap(() => _page = page);
            When(() => _page == page, chosen =>
            {
                tab.Look.State(chosen ? 1 : 0);
                tab.Plain.Show(!chosen);
                tab.Chosen.Show(chosen);
            });
        }
        When(() => _page, () =>
        {
            field?.SetQuietly("");
            _search = "";
        });
        // Who is in the guild may be told only after one has asked.
        When(() => (_page, _page == InvitePage.Guild ? game.World.Social.Guild?.Guid : null), () =>
        {
            _all = new();
            _loader.Fetch(_party.CandidatesAsync(_page), Put, unheard: () => Put([]));
        });
        When(() => (_all, _search, game.World.Social.Version, _party.PauseVersion), () => ShowRows(box));
        When(() => (_page, _search), about => box.Candidates.ShowTopOf(about));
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

    private void ShowRows(InvitationView box)
    {
        List<TeamInviteRow> shown = _party.Choose(_all, _search);
        // An empty list means nobody only once _all is known. While an answer is awaited, the
        // empty notice stays hidden.
        bool nobody = _all.Known && shown.Count == 0;
        box.State.State(nobody ? 1 : 0);
        box.Empty.Show(nobody);
        box.Candidates.Show(shown.Count > 0);
        box.Candidates.Show(shown, ShowRow);
    }

    private void ShowRow(CandidateView cell, TeamInviteRow row)
    {
        // Somebody offline counts as having no pause, and so gets neither button nor countdown.
        // Online with a pause of 12, the button gives way to "12s".
        int pause = row.Online ? _party.Pause(row.Guid) : 0;
        cell.Name.Quote(row.Name);
        cell.State.State(row.Power >= 0 ? 1 : 0);
        cell.Power.Say(row.Power < 0 ? "" : row.Power.ToString(CultureInfo.InvariantCulture));
        cell.Recent.Show(row.Recent);
        cell.GuildMate.Show(row.Guild);
        cell.Friend.Show(row.Friend);
        cell.Offline.Show(!row.Online);
        cell.Invite.Show(row.Online && pause == 0);
        cell.Pause.Show(pause > 0);
        cell.PauseText.Say($"{pause}s");
        cell.Invite.OnTap(() =>
        {
            _party.Invite(row.Guid);
            ShowRow(cell, row);
        });
        cell.Face.Show(game, row.Job, (int)row.Level);
    }
}
