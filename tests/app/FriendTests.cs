using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

public sealed class FriendTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    private const string Friends = "UI_Sys_FriendPanel", Strangers = "UI_Sys_Friend_AddFriendPanel";

    public static readonly Rows<Row> Orders = new()
    {
        At(Friends, Whispered).Tap("Emil", "Write something nice").Write("Soup?").Then(CleoWhispers).Tap("Send")
            .Says(MessageId.ChatSend, Line(1, $"{Emil}", "Soup?")),
        Plainly(Friends, Whispered).Tap("Chat").Write("Soup?").Then(CleoWhispers).Tap("Send")
            .Says(MessageId.ChatSend, Line(1, $"{Emil}", "Soup?")),
        At(Friends).Tap("Friends", "Avatar_Btn").Then(BenIsNoFriendAnyMore).Tap("Unfriend").Says("FriendService.remove", Emil),
        Plainly(Friends).Tap("Chat", "Remove").Then(BenIsNoFriendAnyMore).Tap("Yes").Says("FriendService.remove", Emil),
        At(Strangers).Tap("Requests").Reads("1003").Then(GeroAsks).Tap("Refuse #1").Says("FriendService.refuse", Cleo),
        At(Friends).Tap("Friends", "Row_Btn", "Write something nice").Write("Soup?").Tap("Send")
            .Says(MessageId.ChatSend, Line(1, $"{Emil}", "Soup?")),
        At(Friends).Tap("Friends", "Row_Btn", "Write something nice").Write("Soup?").Tap("Return")
            .Says(MessageId.ChatSend, Line(1, $"{Emil}", "Soup?")),
        At(Friends).Tap("Friends", "Row_Btn", "Row_Btn").Write("Soup?").Tap("Return")
            .Says(MessageId.ChatSend, Line(1, $"{Emil}", "Soup?")),
        Plainly(Friends).Tap("Chat").Write("Soup?").Tap("Send").Says(MessageId.ChatSend, Line(1, $"{Emil}", "Soup?")),
        At(Strangers).Tap("Recommended Friends", "A player's full name").Write("Cleo").Tap("Search_Btn", "Request")
            .Says("FriendService.apply", Cleo),
        At(Strangers).Tap("Requests", "Accept").Says("FriendService.accept", Dora),
        At(Strangers).Tap("Requests", "Refuse").Says("FriendService.refuse", Dora),
        At(Strangers).Tap("Requests").Reads("1003").Tap("Accept All")
            .Says(new Wish("FriendService.accept", Cleo), new Wish("FriendService.accept", Dora)),
        At(Strangers).Tap("Requests").Reads("1003").Tap("Refuse All")
            .Says(new Wish("FriendService.refuse", Cleo), new Wish("FriendService.refuse", Dora)),
        At(Friends).Tap("Friends", "Avatar_Btn", "Unfriend").Says("FriendService.remove", Emil),
        At(Strangers).Tap("Requests", "Refuse").Answered().Reads("1003").Tap("Accept #1").Says("FriendService.accept", Cleo),
        At(Strangers).Tap("Requests", "Refuse").Answered().Reads("1004").Tap("Refuse").Says("FriendService.refuse", Dora),
        At(Friends).Tap("Add_Btn", "Recommended Friends", "A player's full name").Write("Cleo").Tap("Search_Btn", "Request")
            .Answered().Tap("Close_Btn", "Add_Btn", "Recommended Friends", "A player's full name").Write("Cleo")
            .Tap("Search_Btn", "Request").Says("FriendService.apply", Cleo),
        Plainly(Friends).Tap("Add friend").Write("Cleo").Tap("OK").Says("FriendService.apply", Cleo),
        Plainly(Friends).Tap("Add friend", "Return").Write("Cleo").Tap("OK").Says("FriendService.apply", Cleo),
        Plainly(Friends).Tap("Yes").Says("FriendService.accept", Dora),
        Plainly(Friends).Tap("No").Says("FriendService.refuse", Dora),
        Plainly(Friends).Tap("Chat", "Remove", "Yes").Says("FriendService.remove", Emil),
        At(Friends, Whispered).Tap("Write something nice").Write("Soup?").Tap("Send")
            .Says(MessageId.ChatSend, Line(1, $"{Cleo}", "Soup?")),
        At(Friends, Whispered).Reads("1003").Tap("Friends", "Row_Btn", "Write something nice").Write("Soup?").Tap("Send")
            .Says(MessageId.ChatSend, Line(1, $"{Emil}", "Soup?")),
        At(Friends).Tap("Friends", "Avatar_Btn", "Cancel").SaysNothing(),
        Plainly(Friends).Tap("Chat #2", "Chat #1").Write("Soup?").Tap("Send")
            .Says(MessageId.ChatSend, Line(1, $"{Ben}", "Soup?")),
    };

    public static readonly Rows<Row> Words = new()
    {
        At(Strangers).Tap("Recommended Friends", "A player's full name").Write("Cleo").Tap("Search_Btn").Reads("Cleo")
            .Tap("Close_Btn").Then(ComesBack).Tap("Recommended Friends").Reads("No recommended friends"),
        At(Strangers).Tap("Recommended Friends").Reads("No recommended friends"),
        Plainly(Friends).Reads("Emil").Then(BenIsNoFriendAnyMore, ComesBack).Reads("| Close | ... | Emil  Lv.31"),
        Plainly(Friends).Reads("Emil  Lv.31").Then(GeroAsks).Reads("1007\nwants to be friends"),
        At(Strangers).Tap("Requests").Reads("1003").Then(GeroAsks).Reads("| 1003 | ... | 1004 | ... | 1007 |"),
        At(Strangers).Then(NobodyAnswers).Tap("Recommended Friends", "A player's full name").Write("Cleo").Tap("Search_Btn")
            .Then(AllIsAnswered).Reads("| Cleo | Lv.0 | Request |"),
        At(Strangers).Then(NobodyAnswers).Tap("Recommended Friends", "A player's full name").Write("Cleo").Tap("Search_Btn")
            .Then(AllIsAnswered).Tap("Requests").Reads("| 1003 | ... | 1004 |"),
        At(Friends).Tap("Friends", "Search for a friend").Write("Emil").Tap("Search_Btn")
            .Reads("Add Friends | Emil | Lv.31 | Emil |"),
        At(Friends).Tap("Friends", "Avatar_Btn").Reads("| Ben | Lv.12 | Emil | Lv.31 | ... | Emil | Emil | Cancel | Unfriend |"),
        At(Friends).Tap("Friends", "Avatar_Btn").Then(AllIsGone).Tap("Unfriend").Reads("No friends yet ... unfriended Emil."),
        At(Friends, Refused).Tap("Friends", "Avatar_Btn", "Unfriend").Reads("| Emil | ... | Refused"),
        At(Strangers).Tap("Recommended Friends", "A player's full name").Write("Cleo").Tap("Search_Btn")
            .Reads("| Cleo | Lv.0 | Request |  |"),
        At(Strangers).Tap("Recommended Friends", "A player's full name").Write("Cleo").Tap("Search_Btn", "Request")
            .Reads("Applied ... request sent"),
        At(Strangers, Refused).Tap("Recommended Friends", "A player's full name").Write("Cleo").Tap("Search_Btn", "Request")
            .Reads("| Request | Refused"),
        At(Strangers).Tap("Recommended Friends", "A player's full name").Write("Cleo").Then(AllIsGone).Tap("Search_Btn")
            .Reads("not found"),
        At(Strangers).Tap("Requests").Then(AllIsGone).Tap("Refuse").Reads("No new friend requests"),
        At(Strangers, Refused).Tap("Requests", "Refuse").Reads("Refused"),
        At(Friends, Whispered).Tap("Emil")
            .Reads("| 1003 | Lv.0 | Not a friend | Emil | Lv.31 | Emil | Lv.31 | ... | Emil | Soup? |"),
        At(Friends, Whispered).Reads("1003").Tap("Friends", "Recent").Reads("| Not a friend | Emil |"),
        At(Friends).Tap("Friends", "Search for a friend").Write("Emil").Tap("Search_Btn").IsNotOffered("Ben").Tap("Clear_Btn #1")
            .Reads("| Ben | Lv.12 | Emil |"),
        At(Strangers).Tap("Recommended Friends", "A player's full name").Write("Cleo").Tap("Search_Btn").Reads("Cleo")
            .Tap("Clear_Btn").Reads("No recommended friends"),
        Plainly(Friends).Reads("Emil").Tap("Chat")
            .Reads("| Add friend | Refresh | 1003\nwants to be friends | Yes | No | ... " + "| Ben  Lv.12\nonline | Chat "
                + "| Emil  Lv.31\noffline | Chat | Emil | Remove | Whisper... | Send |"),
    };

    public static readonly Rows<Row> Looks = new()
    {
        At(Friends, Whispered).Reads("1003").Tap("Emil", "1003").LooksLike(At(Friends, Whispered).Reads("1003").Tap("1003")),
        At(Friends, Whispered).Tap("Emil").Sees("| Emil | Soup? | job_warden | 60 | Ann | Yes! |"),
        At(Friends, Whispered).Tap("Emil").SeesChosen("Recent, Emil"),
        At(Friends, Whispered).Tap("Friends", "Emil").SeesChosen("Friends, Emil"),
        At(Strangers).SeesChosen("Requests"),
        At(Strangers).Tap("Recommended Friends").SeesChosen("Recommended Friends"),
        At(Friends).SeesWaiting("+  Add Friends"),
        At(Strangers).SeesWaiting("Requests"),
        At(Strangers).Tap("Recommended Friends", "A player's full name").Write("Cleo").Tap("Search_Btn", "Request")
            .Becomes(faint: "Apply_Btn"),
    };

    public static readonly Rows<Row> Offers = new()
    {
        At(Friends).Tap("Friends", "Row_Btn").Reads("Send").Then(EmilIsNoFriendAnyMore).IsNotOffered("Send"),
    };

    public static readonly Rows<Row> Doors = new()
    {
        At(Friends).Tap("Add_Btn").Opens(Strangers),
    };

    [Theory, MemberData(nameof(Orders))]
    public Task The_server_hears_what_one_says(Words row) => Orders[row].TryAsync(world);

    [Theory, MemberData(nameof(Words))]
    public Task One_reads_how_it_is(Words row) => Words[row].TryAsync(world);

    [Theory, MemberData(nameof(Looks))]
    public Task One_sees_how_it_is(Words row) => Looks[row].TryAsync(world);

    [Theory, MemberData(nameof(Offers))]
    public Task What_cannot_be_is_not_offered(Words row) => Offers[row].TryAsync(world);

    [Theory, MemberData(nameof(Doors))]
    public Task One_comes_there(Words row) => Doors[row].TryAsync(world);

    private static Turn BenIsNoFriendAnyMore => OnlyFriend(Emil);

    private static Turn EmilIsNoFriendAnyMore => OnlyFriend(Ben);

    private static Turn GeroAsks => now => now.Game.World.Apply(new ClientEvent(ClientEventKind.MicroPush)
    { Name = "FriendService.onFriendApply", Body = MiniPack.Serialize(new object[] { Gero }) });

    private static Turn OnlyFriend(int who) => now =>
    {
        now.Server.Services["FriendService.fetchFriendsInfo"] = ScriptedServer.Map(("Friends", new object[] { who }));
        now.Game.Get<Friends>().Load();
    };
}
