/*
 * Keeps the list of parties and handles founding, inviting, answering, leaving and leading. An
 * invitation is stored with the guest under the inviter's id, and the answer is checked against it
 * before he joins. Parties keep the place of members who lost their connection, and the Came event
 * brings them back. Found is the one way a party gets onto the list, and also where empty ones are
 * swept out.
 */
using Proxa;

namespace OrrinKRAE.Server;

/// <summary>Parties: founding, inviting, leaving, leading.</summary>
public sealed class PartyRequests(World world)
{
    private const int MostCandidates = 30;

    /// <summary>All of them, also those whose members have lost their connections for a moment.</summary>
    private readonly List<Party> _parties = [];

    public void Offer(RequestTable table)
    {
        // If no party keeps a place for the newcomer, nothing happens.
        world.Came += player => _parties.Find(party => party.Keeps(player))?.Return(player);
        table.Ask<TeamCreateReq>(MessageId.CreateParty, (player, _) =>
        {
            if (player.Party is not null)
                return Refusal.InParty;
            Found(player);
            return 0;
        });
        table.Ask<InviteIntoTeamReq>(MessageId.InviteToParty, Invite);
        table.Ask<InviteeResp>(MessageId.AnswerPartyInvite, Answer);
        table.Ask<LeaveTeamReq>(MessageId.LeaveParty, (player, _) =>
        {
            if (player.Party is not { } party)
                return Refusal.Gone;
            party.Leave(player);
            return 0;
        });
        table.Ask<TeamOperateReq>(MessageId.OperateParty, Operate);
        table.On<TeamInviteListReq>(MessageId.PartyCandidates, (player, _) =>
        {
            // The query runs only while the reply is filled, and leaves out the asker and all who
            // have company.
            var free = world.Players.Where(other => other != player && !other.HasCompany).Take(MostCandidates);
            player.Link.Send(MessageId.PartyCandidates, new TeamInviteListResp
            {
                List = { free.Select(other => Describe(other, player)) },
            });
        });
    }

    /// <summary>
    /// Every refusal comes before Found, so an invitation that fails doesn't leave the inviter with
    /// a new party of one.
    /// </summary>
    private int Invite(Player player, InviteIntoTeamReq request)
    {
        if (world.PlayerOf(request.Guid) is not { } other)
            return world.WhyMissing(request.Guid);
        if (other == player)
            return Refusal.NotHere;
        if (other.HasCompany)
            return Refusal.Busy;
        if (player.Party is { Members.Count: >= SharedRules.PartySize })
            return Refusal.PartyFull;
        // Any code but 0 is bound to refusal and handed on as it is.
        if (other.PartyAskers.Ask(player.Id) is not 0 and var refusal)
            return refusal;
        Party party = player.Party ?? Found(player);
        // One invitation for each inviter: a newer one from the same player replaces the older.
        other.Invitations[player.Id] = party.Id;
        other.Link.Send(MessageId.PartyInvitation,
            new NotifyInvitee { InviteGuid = player.Id, TeamTotalSimpleInfo = party.Short });
        return 0;
    }

    /// <summary>
    /// Remove takes the invitation away whatever comes next, so it can be answered only once. The
    /// party id must still match: if the inviter has meanwhile left or changed his party, the
    /// answer is Gone.
    /// </summary>
    private int Answer(Player player, InviteeResp request)
    {
        // An answer without an invitation is worth nothing.
        if (!player.Invitations.Remove(request.InviteGuid, out long party)
            || world.PlayerOf(request.InviteGuid)?.Party is not { } joined || joined.Id != party)
            return Refusal.Gone;
        // Told of a no as well as a yes, and before the checks below can refuse.
        player.PartyAskers.Answer(request.InviteGuid, request.IsAgree);
        if (!request.IsAgree)
        {
            // The inviter can't be null here, since his party was found through him just above.
            ChatRequests.Tell(world.PlayerOf(request.InviteGuid)!, $"{player.Name} doesn't want to join the party now.");
            return 0;
        }
        // Checked again, as he may have found company, or the party filled up, since he was
        // invited.
        if (player.HasCompany)
            return Refusal.InParty;
        if (joined.Members.Count >= SharedRules.PartySize)
            return Refusal.PartyFull;
        // He may still have a party without having company, and must be out of it before he joins
        // another.
        player.Party?.Leave(player);
        joined.Join(player);
        return 0;
    }

    private int Operate(Player player, TeamOperateReq request)
    {
        if (player.Party is not { } party || party.Leader != player)
            return Refusal.OnlyLeader;
        // The leader can't choose himself: to go he uses the message for leaving.
        if (party.Members.Find(member => member.Id == request.TargetGuid) is not { } target || target == player)
            return Refusal.Gone;
        if (request.Oper == TeamOperationType.TeamOperTypeChangeLeader)
            party.Lead(target);
        else if (request.Oper == TeamOperationType.TeamOperTypeKick)
        {
            // A member who is Gone is sent nothing but still loses his place. The others are told
            // before Leave, while they are still members.
            if (!target.Gone)
            {
                target.Link.Send(MessageId.PartyOperated,
                    new TeamOperateNotify { Oper = request.Oper, TargetGuid = target.Id });
                ChatRequests.Tell(target, $"{player.Name} has taken you out of the party.");
            }
            party.Leave(target);
        }
        else
            return Refusal.Unknown;
        return 0;
    }

    private static TeamInvitePlayerInfo Describe(Player other, Player reader) => new()
    {
        Guid = other.Id, Job = other.Character.Job, Level = other.Level, Name = other.Name, BattlePoint = other.Power,
        IsRecentlySameTeam = reader.Companions.Contains(other.Id),
    };

    /// <summary>
    /// Callers make sure that he has no party yet, since his old one would be overwritten here
    /// without being left.
    /// </summary>
    private Party Found(Player player)
    {
        // Parties that have emptied stay on the list until the next one is founded.
        _parties.RemoveAll(party => party.Members.Count == 0);
        _parties.Add(player.Party = new Party(world.NextUnit(), player));
        player.Link.Send(MessageId.PartyAll, player.Party.Whole(player));
        return player.Party;
    }
}
