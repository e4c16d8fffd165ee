/*
 * Shows either the party's places or the buttons for finding a party, depending on
 * PartyDesk.Exists. TeamUpTeamTab builds the two inner parts when they are first needed and then
 * only shows or hides them. PartyPlaces redraws its cells when the social data or one's own life
 * changes, while WaysToIt merely hooks up its buttons. Leaving goes through an Errand, and the
 * switch of view follows from the party's state, not from the tap.
 */
using System.Numerics;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>The party's five places, or the ways to find one.</summary>
public sealed class TeamUpTeamTab(UiContext game) : UiPart<SidePartyView>
{
    private readonly Errand _errand = new(game);
    private readonly PartyDesk _party = game.Get<PartyDesk>();
    private PartyPlaces? _five;
    private WaysToIt? _ways;

    protected override void Bind(SidePartyView view)
    {
        view.Leave.Clicked(() => _errand.Do(this, () => game.Client.LeavePartyAsync(), "You left the party."));
        When(() => _party.Exists, inParty =>
        {
            view.MembersArea.Show(inParty);
            view.LeaveArea.Show(inParty);
            // Each part is made once and kept in its field, so joining and leaving again does not
            // build a second one. The part not yet made is null and is skipped below.
            if (inParty)
                _five ??= Join(new PartyPlaces(game), view.Members);
            else
                _ways ??= Add(view.Ways, new WaysToIt(game));
            _five?.Show(inParty);
            _ways?.Show(!inParty);
        });
    }

    private sealed class WaysToIt(UiContext game) : UiPart<PartyWaysView>
    {
        protected override void Bind(PartyWaysView view)
        {
            View!.RootRect.Position = Vector2.Zero;
            view.Create.Press.Clicked(() => game.Get<PartyDesk>().Create("Party created."));
            view.CreateTeam.Press.Clicked(() => game.Toast("Teams are not available yet."));
            view.Search.Press.Clicked(() => game.OpenByName("UI_Sys_TeamPlatformPanel"));
            view.Invite.Press.Clicked(() => game.OpenByName("UI_Sys_TeamTipsPanel"));
        }
    }

    /// <summary>Who stands where, and an invitation to fill the rest.</summary>
    private sealed class PartyPlaces(UiContext game) : UiPart<SideMembersView>
    {
        /// <summary>
        /// One's own life is watched beside the social version because LifeOf reads it from the
        /// entity and not from the party list.
        /// </summary>
        protected override void Bind(SideMembersView view) =>
            When(() => (game.World.Social.Version, game.World.Self?.Hp, game.World.Self?.MaxHp), () =>
            {
                TeamMemberDetailInfo?[] places = [.. game.World.Social.PartyMembers.Take(SharedRules.PartySize)];
                // Fills up with nulls to the full party size, so that each free place still gets a
                // cell. Three members in a party of five leave two nulls, which Fill turns into
                // invitations.
                Array.Resize(ref places, SharedRules.PartySize);
                view.Members.Show(places, Fill);
            });

        /// <summary>
        /// A cell may have held someone else before, so what depends on there being a member is
        /// shown or hidden in both cases before the early return.
        /// </summary>
        private void Fill(SideMemberView cell, TeamMemberDetailInfo? member)
        {
            cell.Choose.Show(member is not null);
            cell.Card.Show(member is not null);
            cell.InviteArea.Show(member is null);
            // Asked for an empty place too, so that the note is written anew for it.
            string note = PartyDesk.Absence(member);
            cell.AbsenceArea.Show(note.Length > 0);
            cell.Absence.Say(note);
            cell.Invite[0].Clicked(Invite);
            cell.Invite[1].Clicked(Invite);
            if (member is null)
                return;
            cell.Name.Quote(member.Name);
            cell.Leader.Show(member.Guid == game.World.Social.PartyLeader);
            cell.Job.Picture(game.Rules.Job(member.Job)?.Icon);
            cell.Portrait.CutToShape();
            new Bar(cell.Life).Set(LifeOf(member));
            cell.Choose.Clicked(() =>
            {
                // Checked at the tap: a member who is not among the world's entities at that
                // moment cannot be selected, and the tap does nothing.
                if (game.World.Entities.ContainsKey(member.Guid))
                    game.Player.Select(member.Guid);
            });
        }

        private void Invite() => game.OpenByName("UI_Sys_InviteFriendPanel");

        private float LifeOf(TeamMemberDetailInfo member)
        {
            // One's own life comes from the entity. A maximum below 1 gives 0 instead of a
            // division by zero, and the cast keeps the fraction: 450 of 600 is 0.75.
            if (game.World.Self is { } self && member.Guid == self.Uid)
                return self.MaxHp < 1 ? 0 : self.Hp / (float)self.MaxHp;
            // A member whose life is not known gets an empty bar.
            return PartyDesk.Life(member) ?? 0;
        }
    }
}
