using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>Asks about invitations to parties and guilds, one after the other and each once.</summary>
public sealed class Invitations(UiContext game)
{
    private const string PartyText = "${1} has invited you to join a Party.", PartyTitle = "Party Invite", Agree = "Agree";
    private const string Reject = "Reject";
    private const string GuildText = "<color=#FDAB5B>${1}</color> has invited you to Join a guild: <color=#FDAB5B>${2}</color>";
    private const string GuildTitle = "[Guild Invitation]", SomePlayer = "A player";
    private const string PlainPartyText = "${1} invites you to their party. Join?",
        PlainGuildText = "You are invited to the guild ${2}. Join?";

    private const double CalmSeconds = 0.7;

    private double _calmAt;
    private (object? Invitation, Task Named) _coming = (null, Task.CompletedTask);

    /// <summary>Asks once more what went with something else, perhaps before the player had read it.</summary>
    private Action? _unread;

    public void Tick()
    {
        SocialState social = game.World.Social;
        // Whoever is spoken to, plays or wants to stand up is not interrupted, and whoever has just answered may tap once more.
        if (game.Questions.Asking || game.Ui.HasAttention || game.Ui.IsOpen<MusicGamePanel>() || game.World.Self?.Dead == true)
            _calmAt = game.Clock.Game + CalmSeconds;
        if (game.Clock.Game < _calmAt)
            return;
        if (_unread is { } again)
        {
            _unread = null;
            again();
            return;
        }
        if (social.PartyInvite is null && social.GuildInvite is null)
            return;
        if (social.PartyInvite is { } party)
        {
            if (!Knows(party, party.InviteGuid))
                return;
            social.ClearPartyInvite();
            AskParty(party, first: true);
        }
        else
        {
            if (social.GuildInvite is not { Info: not null } guild || !Knows(guild, guild.PlayerId))
                return;
            social.ClearGuildInvite();
            AskGuild(guild, first: true);
        }
    }

    /// <summary>His name comes first, or the time for it runs out.</summary>
    private bool Knows(object invitation, long inviter)
    {
        if (_coming.Invitation != invitation)
            _coming = (invitation, game.Get<ChatLog>().LearnNamesAsync([inviter]));
        return _coming.Named.IsCompleted;
    }

    /// <summary>
    /// Whoever asked once more meanwhile has his answer, too, and it is his latest question that counts. After a yes nobody else
    /// needs one, unless it came too late.
    /// </summary>
    private void AskParty(NotifyInvitee invite, bool first)
    {
        async void Answer(bool agree)
        {
            SocialState social = game.World.Social;
            NotifyInvitee? other = social.PartyInvite;
            bool again = other?.InviteGuid == invite.InviteGuid;
            NotifyInvitee latest = again ? other! : invite;
            if (again || agree)
                social.ClearPartyInvite();
            long party = latest.TeamTotalSimpleInfo?.Info?.TeamId ?? 0;
            if (!await game.DoAsync(game.Client.AnswerPartyInviteAsync(party, latest.InviteGuid, agree),
                agree ? "You joined the party." : null) && agree && !again)
                social.PartyInvite ??= other;
        }

        string who = Wording.Plain(game.Get<ChatLog>().NameOf(invite.InviteGuid, game.Plain ? SomePlayer : null));
        game.Confirm(Wording.Fill(game.Plain ? PlainPartyText : PartyText, who), () => Answer(true), PartyTitle,
            game.Plain ? "Yes" : Agree, game.Plain ? "No" : Reject, () => Answer(false),
            first ? () => _unread = () => AskParty(invite, first: false) : null);
    }

    /// <inheritdoc cref="AskParty"/>
    private void AskGuild(GuildInviteNtf invite, bool first)
    {
        string guild = Wording.Plain(invite.Info?.Name);
        async void Answer(bool accept)
        {
            SocialState social = game.World.Social;
            GuildInviteNtf? other = social.GuildInvite;
            bool again = other?.PlayerId == invite.PlayerId && other.Info?.Guid == invite.Info?.Guid;
            GuildInviteNtf latest = again ? other! : invite;
            if (again || accept)
                social.ClearGuildInvite();
            // The server tells a new member about his guild when he asks.
            if (!await game.DoAsync(game.Client.AnswerGuildInviteAsync(latest.Info?.Guid ?? 0, latest.Token, accept),
                accept ? $"Welcome to {guild}!" : null, accept ? game.Get<GuildBook>().Refresh : null) && accept && !again)
                social.GuildInvite ??= other;
        }

        string who = Wording.Plain(game.Get<ChatLog>().NameOf(invite.PlayerId, SomePlayer));
        game.Confirm(Wording.Fill(game.Plain ? PlainGuildText : GuildText, who, guild), () => Answer(true), GuildTitle,
            game.Plain ? "Yes" : "Confirm", game.Plain ? "No" : "Cancel", () => Answer(false),
            first ? () => _unread = () => AskGuild(invite, first: false) : null);
    }
}
