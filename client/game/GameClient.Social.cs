/*
 * Turns the player's party, guild and mail actions into single game messages. Plain actions go
 * through RequestAsync, whose answer carries the reply's first numeric field as its code; lists go
 * through QueryAsync, which decodes the reply and leaves it null on a refusal. Creating a guild
 * and claiming mail go through OrderAsync, so after a timeout no second one is sent while the
 * first may still be answered. Only ApplyToGuildsAsync works out a result code of its own.
 */
using Proxa;

namespace Vantor.Client.Game;

/// <summary>Parties, guilds and the parcels of letters.</summary>
public sealed partial class GameClient
{
    private const int GuildsShown = 30;

    public Task<Answer> CreatePartyAsync() =>
        RequestAsync(MessageId.CreateParty, new TeamCreateReq { TeamType = TeamType.Five });

    public Task<Answer> InviteToPartyAsync(long player) =>
        RequestAsync(MessageId.InviteToParty, new InviteIntoTeamReq { Guid = player });

    public Task<Answer> AnswerPartyInviteAsync(long party, long inviter, bool agree) =>
        RequestAsync(MessageId.AnswerPartyInvite, new InviteeResp { TeamId = party, IsAgree = agree, InviteGuid = inviter });

    public Task<Answer> LeavePartyAsync() => RequestAsync(MessageId.LeaveParty, new LeaveTeamReq());

    public Task<Answer> PartyOperateAsync(TeamOperationType operation, long target) =>
        RequestAsync(MessageId.OperateParty, new TeamOperateReq { Oper = operation, TargetGuid = target });

    public Task<(Answer Answer, TeamInviteListResp? Reply)> PartyCandidatesAsync() =>
        QueryAsync<TeamInviteListResp>(MessageId.PartyCandidates, new TeamInviteListReq());

    public Task<Answer> RefreshGuildAsync() => RequestAsync(MessageId.RefreshGuild, new SyncGuildDataOnceReq());

    /// <summary>
    /// Without a search text an empty one is sent, since a protobuf string field takes no null.
    /// </summary>
    public Task<(Answer Answer, GuildRecommendListResp? Reply)> BrowseGuildsAsync(string? search) =>
        QueryAsync<GuildRecommendListResp>(MessageId.BrowseGuilds,
            new GuildRecommendListReq { SearchName = search ?? "", Count = GuildsShown });

    /// <summary>
    /// Goes as no batch, so that a refusal by this one guild becomes the answer's code.
    /// </summary>
    public Task<Answer> ApplyToGuildAsync(long guild) => ApplyToGuildsAsync([guild], cancel: false, batch: false);

    /// <summary>
    /// Applies to guilds, or takes applications back. A refusal may stand for the whole request or only for one guild: either
    /// is the answer's code, but of a batch only the first. What is taken back was for one guild, so any refusal is about it.
    /// </summary>
    public async Task<Answer> ApplyToGuildsAsync(IReadOnlyCollection<long> guilds, bool cancel, bool batch)
    {
        var (answer, reply) = await QueryAsync<GuildEnterApplyResp>(MessageId.ApplyToGuild,
            new GuildEnterApplyReq { GuildIds = { guilds }, Cancel = cancel, BatchApply = batch }).ConfigureAwait(false);
        // The server refused with an error message, and its code is already in the answer.
        if (reply is null)
            return answer;
        // QueryAsync has set the code to 0, so the real one is put in here. With Result 0 and an
        // entry of Result 12 for guild 7, applying to guild 7 alone gives 12, but as a batch 0.
        // When taking back, the entry's guild id isn't compared.
        return answer.WithCode(reply.Result != 0 || batch
            ? reply.Result
            : reply.ApplyResult.FirstOrDefault(own => own.Result != 0 && (cancel || guilds.Contains(own.GuildId)))?.Result ?? 0);
    }

    public Task<Answer> LeaveGuildAsync() => RequestAsync(MessageId.LeaveGuild, new GuildMemberLeaveReq());

    /// <summary>
    /// Accept and Reject are sent as opposites, so exactly one of them is true.
    /// </summary>
    public Task<Answer> AnswerGuildInviteAsync(long guild, long token, bool accept) =>
        RequestAsync(MessageId.AnswerGuildInvite,
            new GuildInviteAckReq { GuildID = guild, Accept = accept, Reject = !accept, Token = token });

    public Task<Answer> InviteToGuildAsync(long player) =>
        RequestAsync(MessageId.InviteToGuild, new GuildInviteReq { TarPlayerID = { player } });

    public Task<Answer> CreateGuildAsync(string name, string? announcement) =>
        OrderAsync(MessageId.CreateGuild, new GuildCreateReq { Name = name, Announce = announcement ?? "" });

    /// <summary>
    /// All ids travel in one order. If it times out, a further claim throws
    /// InvalidOperationException until the first one's wait has ended, whatever letters it names.
    /// </summary>
    public Task<Answer> ClaimMailAsync(IEnumerable<string> mailIds) =>
        OrderAsync(MessageId.ClaimMail, new ClaimMailReq { MailUid = { mailIds } });
}
