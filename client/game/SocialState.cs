/*
 * Keeps the player's dealings with others up to date from the events that the client receives.
 * Apply sends pushes to ApplyPush, which goes by name, and game messages to ApplyGame, which goes
 * by message id; both change the properties here and say whether the event was theirs. Taken
 * events and new whispers raise Version, so a reader need only compare that number. Most party
 * messages change the Party that an earlier full message brought, and do nothing while there is
 * none.
 */
using Proxa;
using Change = Proxa.GuildMemberInfoChangeNtf.Types.ChangeType;

namespace Vantor.Client.Game;

/// <summary>Party, guild, invitations, letters that arrived, who asks for friendship, and whispers.</summary>
public sealed class SocialState
{
    /// <summary>
    /// The 301st whisper pushes out the first.
    /// </summary>
    private const int MostWhispers = 300;

    public TeamTotalDetailInfo? Party { get; set; }
    public NotifyInvitee? PartyInvite { get; set; }
    public GuildFullInfoNtf? Guild { get; set; }
    public GuildInviteNtf? GuildInvite { get; set; }

    /// <summary>
    /// How many letters were announced. A reader that remembers the number it saw knows whether there is a new one.
    /// </summary>
    public int MailNotices { get; set; }
    public List<long> FriendRequests { get; } = [];
    public List<Whisper> Whispers { get; } = [];

    /// <summary>How many there ever were: of those that are kept, one goes for each that comes.</summary>
    public int Whispered { get; private set; }
    public int Version { get; set; }

    /// <summary>The party's members in their order.</summary>
    public IEnumerable<TeamMemberDetailInfo> PartyMembers =>
        Party is null ? [] : Party.MemberList.Values.OrderBy(member => member.TeamIndex);

    /// <summary>
    /// Is 0 without a party, and also when no member bears the leader's title.
    /// </summary>
    public long PartyLeader => PartyMembers.FirstOrDefault(member => member.Title == TeamTitleType.Leader)?.Guid ?? 0;

    public void ClearPartyInvite() => PartyInvite = null;

    public void ClearGuildInvite() => GuildInvite = null;

    public void AddWhisper(long other, bool fromMe, string text)
    {
        Whispers.Add(new Whisper(other, fromMe, text));
        // Each call adds one line, so taking away one, the oldest at the front, is enough to keep
        // the limit.
        if (Whispers.Count > MostWhispers)
            Whispers.RemoveAt(0);
        // Goes on rising when the list stays at its limit, so a reader can still tell that a line
        // came when Count no longer moves.
        Whispered++;
        Version++;
    }

    /// <summary>
    /// True means that the event was dealt with here, not that something changed: the kick of
    /// another member is taken and raises Version, though the party stays as it is.
    /// </summary>
    public bool Apply(ClientEvent e, long self)
    {
        // Without a party there is nobody to change, so the event is swallowed without raising
        // Version. The case for this message in ApplyGame relies on this check when it uses Party
        // without testing it.
        if (e.IsGame(MessageId.PartyMemberChanged) && Party is null)
            return true;
        bool taken = e.Kind switch
        {
            ClientEventKind.MicroPush => ApplyPush(e),
            ClientEventKind.Game => ApplyGame(e, self),
            _ => false,
        };
        if (taken)
            Version++;
        return taken;
    }

    private bool ApplyGame(ClientEvent e, long self)
    {
        switch (e.MsgId)
        {
            case MessageId.GuildInfo:
                var guild = Proto.Decode<GuildFullInfoNtf>(e.Body);
                // A guild with the id 0 stands for having none, and is kept as null so that
                // readers test only for that.
                Guild = guild.Guid != 0 ? guild : null;
                return true;
            case MessageId.GuildMemberChange:
                ChangeGuildMembers(Proto.Decode<GuildMemberInfoChangeNtf>(e.Body));
                return true;
            case MessageId.GuildInvitation:
                GuildInvite = Proto.Decode<GuildInviteNtf>(e.Body);
                return true;
            case MessageId.PartyInvitation:
                PartyInvite = Proto.Decode<NotifyInvitee>(e.Body);
                return true;
            case MessageId.PartyAll or MessageId.PartyTypeChanged:
                Party = Proto.Decode<TeamTotalDetailInfo>(e.Body);
                return true;
            case MessageId.PartyOperated:
                var operated = Proto.Decode<TeamOperateNotify>(e.Body);
                // Of these operations only the player's own kick ends the party here.
                if (operated.Oper == TeamOperationType.TeamOperTypeKick && operated.TargetGuid == self)
                    Party = null;
                return true;
            case MessageId.PartyMemberJoined:
                // Stored by id, so a member who is announced twice replaces his older entry
                // instead of standing there double.
                if (Proto.Decode<BroadCastNewMemberEnter>(e.Body).DetailInfo is { } joined && Party is not null)
                    Party.MemberList[joined.Guid] = joined;
                return true;
            case MessageId.PartyMemberLeft:
                long gone = Proto.Decode<BroadCastMemberLeave>(e.Body).Guid;
                // When the player himself goes, the whole party goes with him; otherwise only the
                // one entry does.
                if (gone == self)
                    Party = null;
                else
                    Party?.MemberList.Remove(gone);
                return true;
            case MessageId.PartyMemberChanged:
                // Each member named is replaced whole, and those not named stay as they were.
                foreach (var (key, member) in Proto.Decode<TeamMemberChangeResp>(e.Body).MemberList)
                    Party!.MemberList[key] = member;
                return true;
            case MessageId.PartyMemberBattle:
                var battle = Proto.Decode<TeamMemberBattleInfoChangeRes>(e.Body);
                // Only the battle part of a known member is exchanged; news of a stranger is
                // dropped.
                if (Party is not null && Party.MemberList.TryGetValue(battle.Guid, out TeamMemberDetailInfo? fighter))
                    fighter.BattleInfo = battle.BattleInfo;
                return true;
            default:
                return false;
        }
    }

    private bool ApplyPush(ClientEvent e)
    {
        switch (e.Name)
        {
            case "MailService.newMailNotice" or "MailService.newGroupMailNotice":
                MailNotices++;
                return true;
            case "FriendService.onFriendApply":
                object? value = MiniPack.Deserialize(e.Body);
                // The body may hold a list of arguments or the bare value; of a list, the first
                // one is the player who asks.
                if (value is object?[] { Length: > 0 } arguments)
                    value = arguments[0];
                // What gives no number is passed over, and who asks again while still listed is
                // not listed twice.
                if (GameClient.Text(value).AsLong() is { } player && !FriendRequests.Contains(player))
                    FriendRequests.Add(player);
                return true;
            default:
                return false;
        }
    }

    private void ChangeGuildMembers(GuildMemberInfoChangeNtf change)
    {
        if (Guild is null)
            return;
        foreach (GuildMemberInfo member in change.Info)
        {
            // Searches from the end and stops at -1 when nobody has this id: with three members it
            // looks at 2, 1 and 0.
            int place = Guild.MemberInfo.Count - 1;
            while (place >= 0 && Guild.MemberInfo[place].PlayerID != member.PlayerID)
                place--;
            // Leaving and being kicked take the member out; any other kind of change puts him in
            // his old place, or at the end when he is new.
            if (change.Status is Change.Leave or Change.Kick)
            {
                if (place >= 0)
                    Guild.MemberInfo.RemoveAt(place);
            }
            else if (place >= 0)
                Guild.MemberInfo[place] = member;
            else
                Guild.MemberInfo.Add(member);
        }
    }
}
