using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>Asks about invitations to parties and guilds, one after the other and each once.</summary>
public sealed class Invitations(UiContext game)
{
    private const string GuildTitle = "[Guild Invitation]";
    private const string GuildText =
        "<color=#FDAB5B>${1}</color> has invited you to Join a guild: <color=#FDAB5B>${2}</color>";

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
        string who = game.World.Entities.TryGetValue(invite.InviteGuid, out WorldEntity? inviter) && inviter.Name.Length > 0
            ? Wording.Plain(inviter.Name) : "A player";
        game.Confirm($"{who} invites you to their party. Join?",
            () => game.Do(game.Client
                .AnswerPartyInviteAsync(invite.TeamTotalSimpleInfo?.Info?.TeamId ?? 0, invite.InviteGuid, true),
                "You joined the party."));
    }

    private async void AskGuild(GuildInviteNtf invite)
    {
        if (invite.Info is not { } guild)
            return;
        string who = "A player";
        try
        {
            if ((await game.Client.RoleCardsAsync([invite.PlayerId])).TryGetValue(invite.PlayerId, out RoleCard? card)
                && card.Name.Length > 0)
                who = card.Name;
        }
        catch (Exception exception)
        {
            Log.Warn("Nobody knows who invites", exception);
        }
        void Answer(bool accept) => game.Do(game.Client.AnswerGuildInviteAsync(guild.Guid, invite.Token, accept), null,
            accept ? () => game.Do(game.Client.RefreshGuildAsync()) : null);
        game.Confirm(Wording.Fill(GuildText, Wording.Plain(who), Wording.Plain(guild.Name)), () => Answer(true), GuildTitle,
            no: () => Answer(false));
    }
}
