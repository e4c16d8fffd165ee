/*
 * Shows the party's members, or an offer to create a party, at the left, and the players who could
 * be invited at the right. The window keeps no state of its own: each pass reads PartyDesk and the
 * world's social state, and the buttons only call PartyDesk. Candidates are loaded on opening and
 * again by Refresh.
 */
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>The party, and who could come along.</summary>
public sealed class PartyWindow : Window
{
    private const int MemberList = 1, CandidateList = 2;

    public override string Title => "Party";

    public override void OnOpen(UiContext game) => game.Get<PartyDesk>().LoadCandidates();

    public override void Draw(GuiRect area, Ui ui, UiContext game)
    {
        PartyDesk party = game.Get<PartyDesk>();
        if (party.Exists)
            DrawMembers(area with { Width = area.Width * 0.55f }, ui, game, party);
        else
        {
            ui.Gui.Label(new GuiRect(area.X, area.Y, area.Width * 0.55f, 60), "You are not in a party.", ui.Skin.Label);
            if (ui.Button(new GuiRect(area.X, area.Y + 70, 300, 64), "Create a party"))
                party.Create("Party created.");
        }
        DrawCandidates(new GuiRect(area.X + area.Width * 0.57f, area.Y, area.Width * 0.43f, area.Height), ui, game, party);
    }

    private static void DrawMembers(GuiRect area, Ui ui, UiContext game, PartyDesk party)
    {
        // Copied to an array because the list needs a count and access by index, and both must
        // come from the same moment.
        TeamMemberDetailInfo[] members = [.. game.World.Social.PartyMembers];
        ui.List(MemberList, area with { Height = area.Height - 76 }, members.Length, 96,
            (i, row) => DrawMember(row, ui, game, party, members[i]));
        if (ui.Button(new GuiRect(area.X, area.Bottom - 60, 260, 60), "Leave party"))
            party.Leave("Leave the party?", "You left the party.");
    }

    private static void DrawMember(GuiRect row, Ui ui, UiContext game, PartyDesk party, TeamMemberDetailInfo member)
    {
        var line = new GuiRect(row.X + 8, row.Y + 4, row.Width - 220, 34);
        string leads = member.Guid == game.World.Social.PartyLeader ? "* " : "";
        string gone = member.OnlineState == TeamMemberOnlineState.Offline ? "  (offline)" : "";
        ui.Gui.Label(line, $"{leads}{member.Name}{gone}", ui.Skin.Line);
        // A job or scene without a row in the tables leaves its name blank.
        string about = $"Lv.{member.Level}  {game.Rules.Job(member.Job)?.Name}  {game.Data.Scene(member.MapId)?.Name}";
        ui.Gui.Label(line with { Y = row.Y + 38, Height = 28 }, about, ui.Skin.Small);
        // Life may give null, and then the row has no bar.
        if (PartyDesk.Life(member) is { } life)
            ui.Skin.Bar(line with { Y = row.Y + 70, Height = 14 }, life, Skin.HpColor);
        // Only the leader goes on to the buttons, and not in his own row, so he can neither kick
        // himself nor hand the lead to himself.
        if (!party.Leads || member.Guid == game.World.SelfId)
            return;
        // The first button spans row.Right - 206 to - 112 and the second, 100 further, - 106 to -
        // 12. The text above ends at row.Right - 212, so a change of one width has to be carried
        // to the others.
        var button = new GuiRect(row.Right - 206, row.Y + 10, 94, 70);
        // Passing on the lead happens at once, while removing somebody asks first.
        if (ui.Button(button, "Lead"))
            party.LetLead(member.Guid);
        if (ui.Button(button with { X = button.X + 100 }, "Kick"))
            game.Confirm($"Remove {Wording.Plain(member.Name)} from the party?", () => party.SendAway(member.Guid));
    }

    private static void DrawCandidates(GuiRect area, Ui ui, UiContext game, PartyDesk party)
    {
        ui.Gui.Box(area, ui.Skin.Panel);
        ui.Gui.Label(new GuiRect(area.X + 12, area.Y + 10, area.Width - 150, 40), "Players to invite", ui.Skin.Heading);
        if (ui.Button(new GuiRect(area.Right - 130, area.Y + 6, 120, 46), "Refresh"))
            party.LoadCandidates();
        var list = new GuiRect(area.X + 8, area.Y + 60, area.Width - 16, area.Height - 70);
        // Without a party the list stays empty even when candidates are loaded, since there is
        // nothing to invite them to.
        List<TeamInviteRow> people = party.Exists ? party.Choose(party.Candidates, "") : [];
        if (people.Count == 0)
        {
            // While the candidates are not known yet the text is empty, so that it does not claim
            // that nobody is there.
            string why = !party.Exists ? "Create a party first."
                : party.Candidates.Known ? "Nobody online without a party." : "";
            ui.Gui.Label(list.Shrink(8), why, ui.Skin.Small);
            return;
        }
        ui.List(CandidateList, list, people.Count, 70, (i, row) =>
        {
            TeamInviteRow one = people[i];
            ui.Gui.Label(new GuiRect(row.X + 8, row.Y + 10, row.Width - 140, 54),
                $"{one.Name}\nLv.{one.Level} {game.Rules.Job(one.Job)?.Name}", ui.Skin.Small);
            if (ui.Button(new GuiRect(row.Right - 124, row.Y + 8, 112, 54), "Invite"))
                party.Invite(one.Guid, $"Invited {Wording.Plain(one.Name)}.");
        });
    }
}
