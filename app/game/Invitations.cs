using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>Asks about invitations to parties and guilds, one after the other and each once.</summary>
public sealed class Invitations(UiContext game)
{
    private const string InvitedYou = "${1} has invited you to join a Party.", InviteTitle = "Party Invite", Agree = "Agree", Reject = "Reject";

    private const double CalmSeconds = 0.7;

    private double _calmAt;
    private (NotifyInvitee? Invitation, Task Named) _coming = (null, Task.CompletedTask);

    public void Tick()
    {
        SocialState social = game.World.Social;
        // Whoever has just answered something may tap once more.
        if (game.Questions.Asking)
            _calmAt = game.Clock.Real + CalmSeconds;
        if ((social.PartyInvite is null && social.GuildInvite is null) || game.Clock.Real < _calmAt)
            return;
        if (social.PartyInvite is { } party)
        {
            // His name comes first, or the time for it runs out.
            if (_coming.Invitation != party)
                _coming = (party, game.Get<ChatLog>().LearnNamesAsync([party.InviteGuid]));
            if (!_coming.Named.IsCompleted)
                return;
            social.ClearPartyInvite();
            AskParty(party);
        }
        else if (social.GuildInvite is { } guild)
        {
            social.ClearGuildInvite();
            AskGuild(guild);
        }
    }

    private void AskParty(NotifyInvitee invite)
    {
        void Answer(bool agree) =>
            game.Do(game.Client.AnswerPartyInviteAsync(invite.TeamTotalSimpleInfo?.Info?.TeamId ?? 0, invite.InviteGuid, agree));
        string who = Wording.Plain(game.Get<ChatLog>().NameOf(invite.InviteGuid));
        game.Confirm(Wording.Fill(InvitedYou, who), () => Answer(true), InviteTitle, Agree, Reject, () => Answer(false));
    }

    private void AskGuild(GuildInviteNtf invite)
    {
        string name = Wording.Plain(invite.Info?.Name);
        game.Confirm($"You are invited to the guild {name}. Join?",
            () => game.Do(game.Client.AnswerGuildInviteAsync(invite.Info?.Guid ?? 0, invite.Token, true), $"Welcome to {name}!"));
    }
}
