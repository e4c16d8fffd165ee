using Proxa;

namespace Vantor.Client.Tests;

/// <summary>The player's company.</summary>
public class SocialStateTests
{
    private const int Self = 7;
    private readonly WorldState _world = new(() => 0) { SelfId = Self };

    private SocialState Social => _world.Social;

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
