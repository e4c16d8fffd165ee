/*
 * Draws one place of the party and answers taps on it. Bind prepares the figure and the buttons
 * once; each change of the social version runs Show, which picks the member anew, keeps him in
 * _member and fills the card or leaves the place empty. Taps read _member when they come, so they
 * concern whoever was drawn last.
 */
using System.Globalization;
using System.Numerics;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>One place of the party: who stands there, or room for somebody.</summary>
public sealed class TeamSlot(UiContext game, int place) : UiPart<PartyView.MembersView>
{
    private const float ModelHeight = 0.74f, ModelWidth = 0.9f;

    private static readonly Vector2 ModelAt = new(0.5f, 0.58f);

    private readonly PartyDesk _party = game.Get<PartyDesk>();
    private UiModelPreview? _model;
    private TeamMemberDetailInfo? _member;

    protected override void Bind(PartyView.MembersView view)
    {
        // Without a figure in the view _model stays null, which is why its later uses are guarded.
        if (view.Figure is { } stage)
        {
            _model = UiModelPreview.Over(stage.Object.Parent?.Rect, game.View.Models, game.Data, stage.Object.SiblingIndex)
                ?.Frame(ModelHeight, ModelAt, ModelWidth, 0).TurnFrom(view.Manage?.Object);
        }
        void Manage() => _party.Manage(_member);
        view.Manage.OnTap(Manage);
        // The figure may stand before the button.
        _model?.Object.OnTap(Manage);
        view.Invite.OnTap(_party.SeekCompany);
        When(() => game.World.Social.Version, () => Show(view));
    }

    private void Show(PartyView.MembersView view)
    {
        // In a party the list needs an entry for each place, null where it is free. Outside one,
        // place 0 holds the player and the others stay empty.
        _member = _party.Exists ? _party.Members()[place] : place == 0 ? Myself() : null;
        // The place is hidden only when it is empty in a party that somebody else leads.
        view.Offered.Show(_member is not null || !_party.Exists || _party.Leads);
        view.Card.Show(_member is not null);
        view.Invite.Show(_member is null);
        if (_member is not { } member)
        {
            _model?.Clear();
            return;
        }
        bool own = member.Guid == game.World.SelfId;
        view.Job.Picture(game.Rules.Job(member.Job)?.Icon);
        view.Leader.Show(_party.Exists && member.Guid == game.World.Social.PartyLeader);
        view.Level.Say(member.Level.ToString(CultureInfo.InvariantCulture));
        (own ? view.OwnName : view.Name).Quote(member.Name);
        view.Name.Show(!own);
        view.OwnName.Show(own);

        string absence = PartyDesk.Absence(member);
        // An unknown scene gives an empty name, which hides the place below.
        string where = game.Data.Scene(member.MapId)?.Name ?? "";
        view.Place.Show(member.OnlineState != TeamMemberOnlineState.Offline && where.Length > 0);
        view.Map.Say(where);
        view.Absence.Show(absence.Length > 0);
        if (absence.Length > 0)
        {
            view.AbsenceText.Say(absence);
            // The pictures count from 0 and the states shown here from 1: state 2 takes picture 1.
            // This relies on Absence giving no text for state 0.
            view.AbsenceKind.State((int)member.OnlineState - 1);
        }
        // A player present among the world's entities is shown from that entity; for others only
        // job and gender are at hand.
        if (game.World.Entities.GetValueOrDefault(member.Guid) is { Kind: WorldEntity.Player } here)
            _model?.ShowEntity(here);
        else
            _model?.ShowPlayer(member.Job, member.Gender);
    }

    private TeamMemberDetailInfo Myself() => new()
    {
        Guid = game.World.SelfId, Job = game.Me.Career, Level = game.Me.Level, Name = game.Me.Role.Value.Name,
        Gender = game.Me.Role.Value.Sex,
    };
}
