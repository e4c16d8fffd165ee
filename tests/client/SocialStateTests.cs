using Proxa;

namespace Vantor.Client.Tests;

/// <summary>The player's company.</summary>
public class SocialStateTests
{
    private const int Self = 7;
    private readonly WorldState _world = new(() => 0) { SelfId = Self };

    private SocialState Social => _world.Social;

    [Fact]
    public void A_party_forms_changes_and_ends()
    {
        // Whoever is in none hears of no members.
        _world.Push(42050, new TeamMemberChangeResp { MemberList = { [8] = Member(8, 0) } });
        Assert.Equal((null, 0, 0L, 0), (Social.Party, Social.PartyMembers.Count(), Social.PartyLeader, Social.Version));

        _world.Push(42005, new NotifyInvitee { InviteGuid = 8 });
        Assert.Equal(8, Social.PartyInvite!.InviteGuid);
        _world.Push(42048,
            new TeamTotalDetailInfo { MemberList = { [Self] = Member(Self, 2), [8] = Member(8, 1, leader: true) } });
        _world.Push(42026, new BroadCastNewMemberEnter { DetailInfo = Member(9, 0) });
        Assert.Equal(("9 8 7", 8), (Members(), Social.PartyLeader));

        _world.Push(42050,
            new TeamMemberChangeResp
            {
                MemberList = { [9] = Member(9, 3, leader: true), [8] = Member(8, 1), [10] = Member(10, 4) }
            });
        _world.Push(42051,
            new TeamMemberBattleInfoChangeRes { Guid = 9, BattleInfo = new TeamMemberBattleInfo { HpPercent = 40 } });
        Assert.Equal(("8 7 9 10", 9, 40), (Members(), Social.PartyLeader, Social.Party!.MemberList[9].BattleInfo.HpPercent));

        _world.Push(42037, new BroadCastMemberLeave { Guid = 8 });
        _world.Push(42008, new TeamOperateNotify { Oper = (TeamOperationType)1, TargetGuid = 9 });
        Assert.Equal("7 9 10", Members());
        _world.Push(42008, new TeamOperateNotify { Oper = (TeamOperationType)1, TargetGuid = Self });
        Assert.Null(Social.Party);
        _world.Push(42027, new TeamTotalDetailInfo());
        _world.Push(42037, new BroadCastMemberLeave { Guid = Self });
        Assert.Equal((null, 10), (Social.Party, Social.Version));

        string Members() => string.Join(' ', Social.PartyMembers.Select(member => member.Guid));
        static TeamMemberDetailInfo Member(long guid, int place, bool leader = false) =>
            new() { Guid = guid, TeamIndex = place, Title = (TeamTitleType)(leader ? 2 : 1) };
    }

    [Fact]
    public void A_guild_keeps_its_list_of_members()
    {
        Change(GuildMemberInfoChangeNtf.Types.ChangeType.Join, 1);
        Assert.Null(Social.Guild);
        _world.Push(32213, new GuildFullInfoNtf { Guid = 5, MemberInfo = { Member(1), Member(2), Member(1) } });

        Change(GuildMemberInfoChangeNtf.Types.ChangeType.Update, 1);
        Change(GuildMemberInfoChangeNtf.Types.ChangeType.Join, 3);
        Change(GuildMemberInfoChangeNtf.Types.ChangeType.Leave, 2, 4);
        Assert.Equal("1: 0, 1: 50, 3: 50", Members());
        Change(GuildMemberInfoChangeNtf.Types.ChangeType.Kick, 1);
        Assert.Equal("1: 0, 3: 50", Members());

        _world.Push(32238, new GuildInviteNtf { Token = 6 });
        _world.Push(32213, new GuildFullInfoNtf());
        Assert.Equal((null, 6), (Social.Guild, Social.GuildInvite!.Token));

        string Members() => string.Join(", ", Social.Guild!.MemberInfo.Select(member => $"{member.PlayerID}: {member.Level}"));
        static GuildMemberInfo Member(long id, int level = 0) => new() { PlayerID = id, Level = level };
        void Change(GuildMemberInfoChangeNtf.Types.ChangeType how, params long[] who) =>
            _world.Push(32214, new GuildMemberInfoChangeNtf { Status = how, Info = { who.Select(id => Member(id, 50)) } });
    }

    [Fact]
    public void Letters_and_friends_announce_themselves()
    {
        foreach (var (name, argument) in new (string, object?)[]
        {
            ("MailService.newMailNotice", null), ("MailService.newGroupMailNotice", null), ("MailService.other", null),
            ("FriendService.onFriendApply", new object?[] { 12 }), ("FriendService.onFriendApply", new object?[] { "12" }),
            ("FriendService.onFriendApply", "13"), ("FriendService.onFriendApply", new object?[] { "Bo" }),
        })
        {
            _world.Apply(new ClientEvent(ClientEventKind.MicroPush) { Name = name, Body = MiniPack.Serialize(argument) });
        }
        Assert.Equal((2, "12 13", 6), (Social.MailNotices, string.Join(' ', Social.FriendRequests), Social.Version));
    }
}
