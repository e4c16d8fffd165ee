/*
 * Tests friendship from the tap on a screen down to the service call, and back from the server's
 * answer to what is shown. Three tables hold one scenario per row: a panel and its starting
 * situation, then taps, writing and turns of events, then what must be read or sent; the theories
 * play them against the shared ScriptedWorld. The facts below deal with what rows cannot express,
 * using the server fixture, a ScriptedServer of their own or bare world state. Two lists of
 * requests matter throughout: the one in World.Social, fed by pushes, and the one in Friends,
 * which Load reconciles with the server.
 */
using OrrinKRAE.Server.Tests;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Ben and Emil, who is offline, are Ann's friends. Cleo (1003) and Dora (1004) would like to be.</summary>
public sealed class FriendTests(ScriptedWorld world, ServerFixture server)
    : IClassFixture<ScriptedWorld>, IClassFixture<ServerFixture>
{
    /// <summary>
    /// Tap takes names of objects and texts on the screen alike. Name and Search are the texts by
    /// which the input fields are found before Write; Nobody and NobodyAsks are what an empty list
    /// reads.
    /// </summary>
    private const string Friends = "UI_Sys_FriendPanel", Strangers = "UI_Sys_Friend_AddFriendPanel",
        Name = "A player's full name", Search = "Search for a friend",
        Nobody = "No friends yet. Add some!", NobodyAsks = "No new friend requests";

    /// <summary>
    /// Several names in one Tap are tapped in turn. NobodyAnswers holds the replies back until
    /// AllIsAnswered, which lets a row act in between: in the last such row the search for Cleo is
    /// answered after the player has gone to Requests, and the late result must not push 1003 and
    /// 1004 off the page. Clearing the field or closing the panel must drop the found player, and a
    /// request made before closing does not stop a second one after reopening.
    /// </summary>
    public static readonly Rows<Row> Seeking = new()
    {
        At(Friends).Tap("Add_Btn").Opens(Strangers),
        At(Strangers).Tap("Recommended Friends").SeesChosen("Recommended Friends"),
        At(Strangers).Tap("Recommended Friends").Reads("No recommended friends"),
        At(Strangers).Tap("Recommended Friends", Name).Write("Cleo").Tap("Search_Btn").Reads("| Cleo | Lv.0 | Request |  |"),
        At(Strangers).Tap("Recommended Friends", Name).Write("Cleo").Then(AllIsGone).Tap("Search_Btn").Reads("not found"),
        At(Strangers).Tap("Recommended Friends", Name).Write("Cleo").Tap("Search_Btn").Reads("Cleo").Tap("Clear_Btn")
            .Reads("No recommended friends"),
        At(Strangers).Tap("Recommended Friends", Name).Write("Cleo").Tap("Search_Btn").Reads("Cleo").Tap("Close_Btn")
            .Then(ComesBack).Tap("Recommended Friends").Reads("No recommended friends"),
        At(Strangers).Then(NobodyAnswers).Tap("Recommended Friends", Name).Write("Cleo").Tap("Search_Btn").Then(AllIsAnswered)
            .Reads("| Cleo | Lv.0 | Request |"),
        At(Strangers).Then(NobodyAnswers).Tap("Recommended Friends", Name).Write("Cleo").Tap("Search_Btn").Then(AllIsAnswered)
            .Tap("Requests").Reads("| 1003 | ... | 1004 |"),

        At(Strangers).Tap("Recommended Friends", Name).Write("Cleo").Tap("Search_Btn", "Request").Says(AskFor(Cleo)),
        At(Strangers).Tap("Recommended Friends", Name).Write("Cleo").Tap("Search_Btn", "Request").Becomes(faint: "Apply_Btn"),
        At(Strangers).Tap("Recommended Friends", Name).Write("Cleo").Tap("Search_Btn", "Request")
            .Reads("Applied ... request sent"),
        At(Strangers, Refused).Tap("Recommended Friends", Name).Write("Cleo").Tap("Search_Btn", "Request")
            .Reads("| Request | Refused"),
        At(Friends).Tap("Add_Btn", "Recommended Friends", Name).Write("Cleo").Tap("Search_Btn", "Request").Answered()
            .Tap("Close_Btn", "Add_Btn", "Recommended Friends", Name).Write("Cleo").Tap("Search_Btn", "Request")
            .Says(AskFor(Cleo)),
        Plainly(Friends).Tap("Add friend").Write("Cleo").Tap("OK").Says(AskFor(Cleo)),
        Plainly(Friends).Tap("Add friend", "Return").Write("Cleo").Tap("OK").Says(AskFor(Cleo)),
    };

    /// <summary>
    /// A bare name taps the last match and "#1" the first: with 1003 above 1004, "Refuse" reaches
    /// Dora and "Refuse #1" Cleo. Accept All and Refuse All send one call per applicant, in the
    /// order shown. That nobody asks may be said only after the server has answered, hence the row
    /// that sees no such text until AllIsAnswered. A refused player whom the server still lists is
    /// shown again and can be refused again.
    /// </summary>
    public static readonly Rows<Row> Answering = new()
    {
        At(Friends).SeesWaiting("+  Add Friends"),
        At(Strangers).SeesWaiting("Requests"),
        At(Strangers).SeesChosen("Requests"),
        At(Strangers).Tap("Requests").Reads("1003").Then(GeroAsks).Reads("| 1003 | ... | 1004 | ... | 1007 |"),
        At(Strangers, AllIsGone, NobodyHasAsked, NobodyAnswers).Tap("Requests").IsNotOffered(NobodyAsks).Then(AllIsAnswered)
            .Reads(NobodyAsks),
        Plainly(Friends).Reads("Emil  Lv.31").Then(GeroAsks).Reads("1007\nwants to be friends"),

        At(Strangers).Tap("Requests", "Accept").Says(Accept(Dora)),
        At(Strangers).Tap("Requests").Reads("1003").Tap("Accept All").Says(Accept(Cleo), Accept(Dora)),
        Plainly(Friends).Tap("Yes").Says(Accept(Dora)),

        At(Strangers).Tap("Requests", "Refuse").Says(Refuse(Dora)),
        At(Strangers).Tap("Requests").Reads("1003").Tap("Refuse All").Says(Refuse(Cleo), Refuse(Dora)),
        At(Strangers).Tap("Requests").Reads("1003").Then(GeroAsks).Tap("Refuse #1").Says(Refuse(Cleo)),
        At(Strangers).Tap("Requests", "Refuse").Answered().Reads("1003").Tap("Accept #1").Says(Accept(Cleo)),
        At(Strangers).Tap("Requests", "Refuse").Answered().Reads("1004").Tap("Refuse").Says(Refuse(Dora)),
        At(Strangers).Tap("Requests").Then(AllIsGone).Tap("Refuse").Reads(NobodyAsks),
        At(Strangers, Refused).Tap("Requests", "Refuse").Reads("Refused"),
        Plainly(Friends).Tap("No").Says(Refuse(Dora)),
    };

    /// <summary>
    /// Here too the bare name means the last match, so Avatar_Btn, Chat and Remove concern Emil and
    /// not Ben. The rows with BenIsNoFriendAnyMore change the list while the question is open: Emil
    /// moves from second place to first, and the answer must still go to him, so the question has
    /// to remember the player and not his place. The first row tells an unanswered list from an
    /// empty one.
    /// </summary>
    public static readonly Rows<Row> Keeping = new()
    {
        At(Friends, AllIsGone, NobodyAnswers).Tap("Friends").IsNotOffered(Nobody).Then(AllIsAnswered).Reads(Nobody),
        At(Friends).Tap("Friends", Search).Write("Emil").Tap("Search_Btn").Reads("Add Friends | Emil | Lv.31 | Emil |"),
        At(Friends).Tap("Friends").IsOffered("Ben").Tap(Search).Write("Emil").Tap("Search_Btn").IsNotOffered("Ben")
            .Tap("Clear_Btn #1").Reads("| Ben | Lv.12 | Emil |"),
        Plainly(Friends).Reads("Emil").Tap("Chat").Reads("| Add friend | Refresh | 1003\nwants to be friends | Yes | No | ... "
            + "| Ben  Lv.12\nonline | Chat | Emil  Lv.31\noffline | Chat | Emil | Remove | Whisper... | Send |"),
        Plainly(Friends).Reads("Emil").Then(BenIsNoFriendAnyMore, ComesBack).Reads("| Close | ... | Emil  Lv.31"),

        At(Friends).Tap("Friends", "Avatar_Btn")
            .Reads("| Ben | Lv.12 | Emil | Lv.31 | ... | Emil | Emil | Cancel | Unfriend |"),
        At(Friends).Tap("Friends", "Avatar_Btn", "Cancel").SaysNothing(),
        At(Friends).Tap("Friends", "Avatar_Btn", "Unfriend").Says(Unfriend(Emil)),
        At(Friends).Tap("Friends", "Avatar_Btn").Then(BenIsNoFriendAnyMore).Tap("Unfriend").Says(Unfriend(Emil)),
        At(Friends).Tap("Friends", "Avatar_Btn").Then(AllIsGone).Tap("Unfriend").Reads("No friends yet ... unfriended Emil."),
        At(Friends, Refused).Tap("Friends", "Avatar_Btn", "Unfriend").Reads("| Emil | ... | Refused"),
        Plainly(Friends).Tap("Chat", "Remove", "Yes").Says(Unfriend(Emil)),
        Plainly(Friends).Tap("Chat", "Remove").Then(BenIsNoFriendAnyMore).Tap("Yes").Says(Unfriend(Emil)),
    };

    /// <summary>
    /// xunit hands over only the Words of a row; the indexer finds the row itself, with the steps
    /// to play.
    /// </summary>
    [Theory, MemberData(nameof(Seeking))]
    public Task One_seeks_a_friend(Words row) => Seeking[row].TryAsync(world);

    [Theory, MemberData(nameof(Answering))]
    public Task One_is_asked_for_friendship(Words row) => Answering[row].TryAsync(world);

    [Theory, MemberData(nameof(Keeping))]
    public Task One_has_friends(Words row) => Keeping[row].TryAsync(world);

    [Fact]
    public async Task Friends_are_seen_on_screens_that_others_drew()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(server, "Sociable");
        const long Tilda = 901, Hake = 902, Stranger = 903;
        await desk.Visitor.UntilFriendsAsync(Tilda, Hake);
        SocialState social = desk.Game.World.Social;
        social.AddWhisper(Stranger, false, "Who are you?");
        social.AddWhisper(Tilda, true, "Good morning!");
        social.AddWhisper(Tilda, false, "Soup?");
        UiPanel friends = UiRegistry.CreatePanel(Friends, desk.Game)!;
        desk.Open(friends);
        FriendsPageView sections = SocialWindowView.Of(friends.View).FriendsPage;
        sections.Friends!.On = true;
        desk.Look();
        Assert.False(sections.Recent!.On);
        var people = (UiLoopList)sections.FriendChat.People.List!;
        // The people arrive from the server some time after the panel opens, so the first cell can
        // be clicked only when they are there.
        desk.Desk.Until(() => people.Count > 1);
        PersonView.Of(people.Cells[0]).Choose!.Click();
        desk.Look();
        // Nobody at all has a row of his own.
        desk.Game.Get<Friends>().All.Clear();
        // The list was cleared directly, so the Version is raised by hand to mark the change.
        social.Version++;
        social.AddWhisper(Stranger, false, "Hello?");
        desk.Look();

        social.FriendRequests.Add(Stranger);
        desk.Open(UiRegistry.CreatePanel(Strangers, desk.Game));
        desk.Game.Get<Friends>().Search("Tilda Reed");
        desk.Look();
        desk.End();
    }

    /// <summary>Some servers write numbers as text, or without a list around them.</summary>
    [Fact]
    public void Whoever_asks_for_friendship_is_announced_once()
    {
        // Dora already waits when the life begins, which is why she comes first. Cleo is then
        // announced as a number and again as text but enters once, Gero comes as bare text without
        // a list, and "Bo" is no number and is passed over.
        WorldState life = Begin();
        foreach (object news in (object[])[new object[] { Cleo }, new object[] { $"{Cleo}" }, $"{Gero}", new object[] { "Bo" }])
        {
            life.Apply(new ClientEvent(ClientEventKind.MicroPush)
            { Name = "FriendService.onFriendApply", Body = MiniPack.Serialize(news) });
        }
        Assert.Equal([Dora, Cleo, Gero], life.Social.FriendRequests);
    }

    [Fact]
    public async Task Friends_are_known_as_numbers_texts_or_maps()
    {
        using var other = new ScriptedServer();
        // Of the six entries the map with a uid, the number and the text with a number count; 0,
        // "x" and the empty map are dropped, which leaves 5, 6 and 7. The batch then has no data
        // for 6, who gets a card with an empty name, and does not mention 7, who gets none.
        other.Services["FriendService.fetchFriendsInfo"] = ScriptedServer.Map(
            ("Friends", new object[] { ScriptedServer.Map(("uid", 5)), 6, "7", 0, "x", ScriptedServer.Map() }));
        other.Services["UserDataService.getAttributeBatchByVersion"] = ScriptedServer.Map(("Results", new object[]
        {
            ScriptedServer.Map(("Uid", 5), ("Data", ScriptedServer.Map(("Name", "Bo"), ("Level", 12), ("Online", true)))),
            ScriptedServer.Map(("Uid", 6)),
        }));
        using GameClient client = await other.EnterAsync();

        var (friends, applicants) = await client.FriendsAsync();

        Assert.Equal([5, 6, 7], friends);
        Assert.Empty(applicants);
        Assert.Equal([new RoleCard(5, "Bo", 12, true), new RoleCard(6, "", 0, false)],
            (await client.RoleCardsAsync(friends)).Values);
    }

    [Fact]
    public async Task Whoever_could_not_be_answered_still_waits()
    {
        using Visitor mona = await Visitor.ComeAsync(server.Address, "Mona"),
            olga = await Visitor.ComeAsync(server.Address, "Olga");
        long asker = olga.World.SelfId;
        Assert.Null(await olga.Client.FriendOperationAsync("apply", mona.World.SelfId));
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data, mona.Client, world: mona.World);
        Friends friends = game.Get<Friends>();
        friends.Load();
        desk.Until(() => friends.Requests.Contains(asker));

        // Without a connection no answer can reach the server. The Version is read before
        // AnswerAll, so that its rise shows the attempt is over; only then does it mean something
        // that Olga is still in the list.
        mona.Client.Dispose();
        int before = friends.Version;
        friends.AnswerAll(accept: true);
        desk.Until(() => friends.Version > before);
        Assert.Contains(asker, friends.Requests);
        Assert.NotEqual("", game.Messages.Now);
    }

    [Fact]
    public async Task Two_who_ask_each_other_need_one_answer()
    {
        using Visitor vera = await Visitor.ComeAsync(server.Address, "Vera"),
            walt = await Visitor.ComeAsync(server.Address, "Walt");
        Assert.Null(await vera.Client.FriendOperationAsync("apply", walt.World.SelfId));
        Assert.Null(await walt.Client.FriendOperationAsync("apply", vera.World.SelfId));
        // Waiting for the push makes sure that Vera's own list holds Walt before he accepts.
        // Otherwise the last assertion could pass merely because he had never been in it.
        await vera.UntilAsync(world => world.Social.FriendRequests.Count > 0, "she does not hear of it");
        Assert.Null(await walt.Client.FriendOperationAsync("accept", vera.World.SelfId));
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data, vera.Client, world: vera.World);
        game.Get<Friends>().Load();
        desk.Until(() => game.Get<Friends>().Has(walt.World.SelfId));
        Assert.Empty(game.Get<Friends>().Requests);
        Assert.Empty(vera.World.Social.FriendRequests);
    }

    /// <summary>Whoever is announced and a friend by now has been answered. Whom the server still names has not.</summary>
    [Fact]
    public async Task Who_asks_for_friendship_is_shown_though_he_is_a_friend()
    {
        using var other = new ScriptedServer();
        other.Services["FriendService.fetchFriendsInfo"] = ScriptedServer.Map(("Friends", new object[] { 7, 8 }));
        other.Services["FriendService.fetchApplicants"] = ScriptedServer.Map(("Applicants", new object[] { 8 }));
        using GameClient client = await other.EnterAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(client: client);
        // Seven is a friend whom the server no longer names as an applicant, so he drops out.
        // Eight is a friend too, but still named, and stays, once. Nine was only announced and is
        // no friend, so he stays as well. Both lists must agree on this.
        game.World.Social.FriendRequests.AddRange([7, 8, 9]);
        game.Get<Friends>().Load();
        desk.Until(() => game.Get<Friends>().All.Count == 2);
        Assert.Equal([8, 9], game.Get<Friends>().Requests);
        Assert.Equal([8, 9], game.World.Social.FriendRequests);
    }

    [Fact]
    public async Task Whoever_is_cut_off_from_his_friends_reads_what_helps_and_not_that_he_has_none()
    {
        using var other = new ScriptedServer();
        using GameClient client = await other.EnterAsync();
        using EventInbox.Waiter end = client.Inbox.Expect(e => e.Kind == ClientEventKind.Disconnect);
        // The waiter is set up before the server hangs up, so the Disconnect cannot slip by
        // unnoticed, and Load runs only when the client knows of it.
        other.HangUpServices();
        await end.WaitAsync(ScriptedServer.Limit);
        using var desk = new Desk();
        UiContext game = desk.Game(client: client);
        game.Get<Friends>().Load();
        desk.Until(() => game.Messages.Now == "Letters and friends are out of reach. Log in again to see them.");
        // None means that the server has answered with an empty list; a list that could not be
        // fetched must not claim that.
        Assert.False(game.Get<Friends>().All.None);
    }

    [Fact]
    public async Task Friends_are_listed_though_nobody_tells_their_names()
    {
        // The server answers who the friends are but stops at the call for their names. Friend 8
        // must be listed all the same, with his number in place of a name, and the client's
        // patience is cut to two seconds to keep the test short.
        using var other = new ScriptedServer { StopsAt = "UserDataService.getAttributeBatchByVersion" };
        other.Services["FriendService.fetchFriendsInfo"] = ScriptedServer.Map(("Friends", new object[] { 8 }));
        using GameClient client = await other.EnterImpatientAsync(TimeSpan.FromSeconds(2));
        using var desk = new Desk();
        UiContext game = desk.Game(client: client);
        game.Get<Friends>().Load();
        desk.Until(() => game.Get<Friends>().Has(8));
        Assert.Equal("8", game.Get<Friends>().Card(8).Name);
    }

    [Fact]
    public async Task Where_nobody_is_a_friend_nobody_is_chosen()
    {
        using var lonely = new ScriptedServer();
        using GameClient client = await lonely.EnterAsync();
        string folder = Directory.CreateTempSubdirectory("krae-plain").FullName;
        PlainScreens.DrawAll(Path.Combine(folder, "ui", "prefabs"));
        using var desk = new Desk(folder);
        UiContext game = desk.Game(client: client);
        Assert.True(desk.Ui.Open(new Holder(new FriendChatBox(game, friendsOnly: true))));
        // Both conditions are awaited: before the empty answer is in, a hidden "Chosen" would
        // prove nothing, and before the box is built there is none to find.
        desk.Until(() => game.Get<Friends>().All.None && desk.Layer.Parent!.FindNamed("Chosen") is not null);
        Assert.False(desk.Layer.Parent!.FindNamed("Chosen")!.ActiveInTree);
        Directory.Delete(folder, recursive: true);
    }

    private static Turn BenIsNoFriendAnyMore => OnlyFriend(Emil);

    /// <summary>
    /// The scripted answer is replaced before Load, which would otherwise fetch the old list again.
    /// Whoever is not named here is no friend afterwards.
    /// </summary>
    internal static Turn OnlyFriend(int who) => now =>
    {
        now.Server.Services["FriendService.fetchFriendsInfo"] = ScriptedServer.Map(("Friends", new object[] { who }));
        now.Game.Get<Friends>().Load();
    };

    /// <summary>
    /// Applies the push straight to the world, so Gero is announced without any change to what the
    /// scripted server lists.
    /// </summary>
    private static Turn GeroAsks => now => now.Game.World.Apply(new ClientEvent(ClientEventKind.MicroPush)
    { Name = "FriendService.onFriendApply", Body = MiniPack.Serialize(new object[] { Gero }) });

    /// <summary>
    /// Empties only the announced requests on the client; what the server lists is untouched, so a
    /// row that wants nobody at all needs AllIsGone as well.
    /// </summary>
    private static Turn NobodyHasAsked => now => now.Game.World.Social.FriendRequests.Clear();

    /// <summary>
    /// A Wish is the service call a row expects, with the player's number as its argument. Ending a
    /// friendship goes by the name "remove".
    /// </summary>
    private static Wish AskFor(int who) => new("FriendService.apply", who);

    private static Wish Accept(int who) => new("FriendService.accept", who);

    private static Wish Refuse(int who) => new("FriendService.refuse", who);

    private static Wish Unfriend(int who) => new("FriendService.remove", who);
}
