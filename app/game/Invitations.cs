using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>Asks about invitations to parties and guilds, one after the other and each once.</summary>
public sealed class Invitations(UiContext game)
{
    private const string PartyText = "${1} has invited you to join a Party.", PartyTitle = "Party Invite", Agree = "Agree";
    private const string Reject = "Reject";
    private const string GuildText = "<color=#FDAB5B>${1}</color> has invited you to Join a guild: <color=#FDAB5B>${2}</color>";
    private const string GuildTitle = "[Guild Invitation]", SomePlayer = "A player";

    private readonly ChatLog _names = game.Get<ChatLog>();
    private (long Inviter, Task Named) _coming = (0, Task.CompletedTask);

    public void Tick()
    {
        SocialState social = game.World.Social;
        if (game.Questions.Asking)
            return;
        if (social.PartyInvite is { } party)
        {
            if (Knows(party.InviteGuid))
                AskParty(party);
        }
        else if (social.GuildInvite is { Info: { } info } guild && Knows(guild.PlayerId))
            AskGuild(guild, info);
    }

    /// <summary>His name comes first, or the time for it runs out.</summary>
    private bool Knows(long inviter)
    {
        if (_coming.Inviter != inviter)
            _coming = (inviter, _names.LearnNamesAsync([inviter]));
        if (!_coming.Named.IsCompleted)
            return false;
        // Who was in sight may have gone when he asks again.
        _coming.Inviter = 0;
        return true;
    }

    private void AskParty(NotifyInvitee invite)
    {
        SocialState social = game.World.Social;
        void Answer(bool agree)
        {
            // Whoever asked once more meanwhile has his answer, too. After a yes nobody else needs one.
            if (agree || social.PartyInvite?.InviteGuid == invite.InviteGuid)
                social.ClearPartyInvite();
            game.Do(game.Client.AnswerPartyInviteAsync(invite.TeamTotalSimpleInfo?.Info?.TeamId ?? 0, invite.InviteGuid, agree));
        }
        social.ClearPartyInvite();
        game.Confirm(Wording.Fill(PartyText, Wording.Plain(_names.NameOf(invite.InviteGuid))), () => Answer(true), PartyTitle,
            Agree, Reject, () => Answer(false), uninvited: true);
    }

    private void AskGuild(GuildInviteNtf invite, GuildSnapInfo guild)
    {
        SocialState social = game.World.Social;
        void Answer(bool accept)
        {
            if (accept || social.GuildInvite?.Info?.Guid == guild.Guid)
                social.ClearGuildInvite();
            // The server tells a new member about his guild when he asks.
            game.Do(game.Client.AnswerGuildInviteAsync(guild.Guid, invite.Token, accept),
                ok: accept ? game.Get<GuildBook>().Refresh : null);
        }
        social.ClearGuildInvite();
        string who = Wording.Plain(_names.NameOf(invite.PlayerId, SomePlayer));
        game.Confirm(Wording.Fill(GuildText, who, Wording.Plain(guild.Name)), () => Answer(true), GuildTitle,
            no: () => Answer(false), uninvited: true);
    }
}
