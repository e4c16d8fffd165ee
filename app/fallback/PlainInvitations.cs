/*
 * Turns a waiting invitation into a question, the party's before the guild's, and does nothing
 * while another question is open. The main screen calls this in each pass, so an invitation is
 * cleared before it is asked about; otherwise it would come up again after the answer.
 */
namespace OrrinKRAE.Mobile;

/// <summary>Invitations as the plain screens ask about them: whoever declines sends nothing.</summary>
public static class PlainInvitations
{
    public static void Ask(UiContext game)
    {
        SocialState social = game.World.Social;
        if (game.Questions.Asking)
            return;
        if (social.PartyInvite is { } party)
        {
            // The local party still holds the invitation, which the answer needs after the
            // clearing.
            social.ClearPartyInvite();
            string who = Wording.Plain(game.Get<ChatLog>().NameOf(party.InviteGuid, "A player"));
            game.Confirm($"{who} invites you to their party. Join?", () => game.Do(game.Client.AnswerPartyInviteAsync(
                party.TeamTotalSimpleInfo?.Info?.TeamId ?? 0, party.InviteGuid, agree: true), "You joined the party."),
                uninvited: true);
        }
        else if (social.GuildInvite is { Info: { } info } guild)
        {
            social.ClearGuildInvite();
            string name = Wording.Plain(info.Name);
            game.Confirm($"You are invited to the guild {name}. Join?", () => game.Do(game.Client.AnswerGuildInviteAsync(
                info.Guid, guild.Token, accept: true), $"Welcome to {name}!", game.Get<GuildBook>().Refresh), uninvited: true);
        }
    }
}
