/*
 * Answers guild messages by passing each one on to the Guilds of the world, where membership and
 * invitations are decided. Handlers set with Ask return a code, 0 for success, while those set
 * with On send their own reply. Applying and inviting work on lists and report a result for each
 * entry, so one refusal doesn't stop the rest.
 */
using Proxa;

namespace OrrinKRAE.Server;

/// <summary>Guilds: looking for one, founding, joining, inviting, leaving.</summary>
public sealed class GuildRequests(World world)
{
    /// <summary>
    /// Longer lists from a message are cut to these lengths without a word.
    /// </summary>
    private const int MostGuilds = 30, MostInvited = 20;

    private Guilds Guilds => world.Guilds;

    public void Offer(RequestTable table)
    {
        table.On<GuildRecommendListReq>(MessageId.BrowseGuilds, (player, request) =>
        {
            // A count of 0 or less becomes 1, and 100 becomes 30.
            int most = Math.Clamp(request.Count, 1, MostGuilds);
            GuildSnapInfo[] found = [.. Guilds.Search(player, Names.Compose(request.SearchName.Trim())).Take(most)];
            player.Link.Send(MessageId.BrowseGuilds, new GuildRecommendListResp
            {
                Result = found.Length == 0 ? SharedRules.NoGuildFound : 0, Guilds = { found }, SearchName = request.SearchName,
                TotalGuildCount = found.Length,
            });
        });
        table.Ask<GuildCreateReq>(MessageId.CreateGuild, (player, request) =>
        {
            // When something is lacking, the seal's number goes along as text, so that the game
            // can name the thing.
            int refusal = Guilds.Found(player, Names.Compose(request.Name.Trim()), request.Announce.Trim());
            return (refusal, refusal == Refusal.NeedMore ? [$"{SharedRules.FoundersSeal}"] : []);
        });
        table.On<GuildEnterApplyReq>(MessageId.ApplyToGuild, Apply);
        table.Ask<GuildMemberLeaveReq>(MessageId.LeaveGuild, (player, _) => Guilds.Leave(player));
        table.On<GuildInviteReq>(MessageId.InviteToGuild, InviteAll);
        table.Ask<GuildInviteAckReq>(MessageId.AnswerGuildInvite,
            (player, request) => Guilds.Answer(player, request.Token, request.Accept));
        table.Ask<SyncGuildDataOnceReq>(MessageId.RefreshGuild, (player, _) =>
        {
            Guilds.Show(player);
            return 0;
        });
    }

    /// <summary>
    /// The query is lazy: Guilds.Apply runs only while the reply is filled, once for each id. Going
    /// through results a second time would apply again.
    /// </summary>
    private void Apply(Player player, GuildEnterApplyReq request)
    {
        // Whoever asks all of them at once belongs to the first open one and needs no other answer.
        var results = request.GuildIds.Take(MostGuilds).Select(id => new GuildEnterApplyResp.Types.ApplyResult
        {
            GuildId = id, Result = Guilds.Apply(player, id, request.Cancel),
        });
        player.Link.Send(MessageId.ApplyToGuild, new GuildEnterApplyResp
        {
            ApplyResult = { results }, BatchApply = request.BatchApply, Cancel = request.Cancel,
        });
    }

    private void InviteAll(Player player, GuildInviteReq request)
    {
        // Without a guild the loop still runs, and each guest gets NoGuild as well.
        var reply = new GuildInviteResp { Result = Guilds.Of(player.Id) is null ? Refusal.NoGuild : 0 };
        // Distinct comes before Take, so 5, 5, 7 asks two guests and repeats don't use up places.
        foreach (long id in request.TarPlayerID.Distinct().Take(MostInvited))
            reply.InviteResult.Add(new GuildInviteResp.Types.InviteResult { TargetPlayerId = id, Result = Invite(player, id) });
        player.Link.Answer(MessageId.InviteToGuild, reply, reply.InviteResult.Select(guest => guest.Result));
    }

    private int Invite(Player player, long id) =>
        Guilds.Of(player.Id) is not { } guild ? Refusal.NoGuild
            : world.PlayerOf(id) is { } other ? Guilds.Invite(player.Id, guild, other) : world.WhyMissing(id);
}
