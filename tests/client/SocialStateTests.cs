using Proxa;

namespace Vantor.Client.Tests;

/// <summary>The player's company.</summary>
public class SocialStateTests
{
    private const int Self = 7;
    private readonly WorldState _world = new(() => 0) { SelfId = Self };

    private SocialState Social => _world.Social;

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
