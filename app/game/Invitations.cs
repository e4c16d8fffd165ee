using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>Asks about invitations to parties and guilds, one after the other and each once. To decline sends nothing.</summary>
public sealed class Invitations(UiContext game)
{
    public void Tick()
    {
        SocialState social = game.World.Social;
        if ((social.PartyInvite is null && social.GuildInvite is null) || game.Questions.Asking)
            return;
        if (social.PartyInvite is { } party)
        {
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
        string who = game.World.Entities.TryGetValue(invite.InviteGuid, out WorldEntity? inviter) && inviter.Name.Length > 0 ? Wording.Plain(inviter.Name) : "A player";
        game.Confirm($"{who} invites you to their party. Join?",
            () => game.Do(game.Client.AnswerPartyInviteAsync(invite.TeamTotalSimpleInfo?.Info?.TeamId ?? 0, invite.InviteGuid, true), "You joined the party."));
    }

    private void AskGuild(GuildInviteNtf invite)
    {
        string name = Wording.Plain(invite.Info?.Name);
        game.Confirm($"You are invited to the guild {name}. Join?",
            () => game.Do(game.Client.AnswerGuildInviteAsync(invite.Info?.Guid ?? 0, invite.Token, true), $"Welcome to {name}!"));
    }
}
