/*
 * Checks the guild screens and the guild state behind them, from looking for a guild to leaving
 * it. Five static tables hold rows that name a start, a chain of taps, writing and server news,
 * and what must then be read, seen or sent; the theories look a row up and run it against the
 * shared scripted world. The facts after them build their own desk, and some their own server, to
 * reach sorting, refusals, silence and scrolling directly. The helpers at the end make the two
 * things that rows trade in: a Turn changes the game's state or plays news to it, and a Wish is
 * the request that the game has to send.
 */
using Google.Protobuf;
using OrrinKRAE.Server.Tests;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;
using ChangeType = Proxa.GuildMemberInfoChangeNtf.Types.ChangeType;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>
/// Ann is one of the Gulls, as Gero and Hilda are, or looks for a guild: she has asked the Rams already, and the Terns are free.
/// </summary>
public sealed class GuildTests(ScriptedWorld world, ServerFixture server)
    : IClassFixture<ScriptedWorld>, IClassFixture<ServerFixture>
{
    /// <summary>
    /// Guild opens the panel in the rows and also names it to the registry in the test with the
    /// plain desk. Search is the name of a field, while Name and Nobody are words that the player
    /// reads, so a changed wording breaks the rows that tap or read them.
    /// </summary>
    private const string Guild = "UI_Sys_GuildPanel", Search = "SearchTip_TInputField", Name = "2 to 7 letters",
        Nobody = "There is no guild yet. Yours could be the first.";

    /// <summary>
    /// Untouched, the list puts the Rams first, who are asked already, then Full, which is open,
    /// then Gulls and Terns. One tap on Level gives 13, 12, 11, 10 and a second turns it round.
    /// Joining gives 13, 10, 11, 12: those that can still be asked come first, then the full guild,
    /// then the one already asked. The row with Close_Btn expects the untouched order with Full in
    /// it, so closing must forget both the sorting and the filter.
    /// </summary>
    public static readonly Rows<Row> Finding = new()
    {
        At(Guild, Alone).Reads("Terns").Reads("| Rams | 12 | 1/9 | Active | Request sent | Full | 11 | 9/9 | Moderately Active "
            + "| ... | Gulls | 13 | ... | Terns | 10 | ... | Rams | Lv.12 | Come to the Rams! | Guild master | King of Rams "
            + "| Prestige | 800 | Needs | Lv.20 | Joining | Approval Required |"),
        Plainly(Guild, Alone).Reads("Terns").Reads("| Guild name | Search | Create guild | Rams   Lv.12   1/9 "
            + "| Leader King of Rams   needs Lv.20 | Applied | Full   Lv.11   9/9 | Leader King of Full   needs Lv.20   open "
            + "| Join | Gulls   Lv.13   1/9 | Leader King of Gulls   needs Lv.20 | Apply |"),
        At(Guild, Alone, AllIsGone, NobodyAnswers).IsNotOffered(Nobody).Then(AllIsAnswered).Reads(Nobody),

        At(Guild, Alone).Reads("Terns").Tap("Level")
            .Reads("| Gulls | 13 | ... | Rams | 12 | ... | Full | 11 | ... | Terns | 10 |"),
        At(Guild, Alone).Reads("Terns").Tap("Level").SeesArrows("down"),
        At(Guild, Alone).Reads("Terns").Tap("Level", "Level")
            .Reads("| Terns | 10 | ... | Full | 11 | ... | Rams | 12 | ... | Gulls | 13 |"),
        At(Guild, Alone).Reads("Terns").Tap("Level", "Level").SeesArrows("up"),
        At(Guild, Alone).Reads("Terns").Tap("Joining")
            .Reads("| Gulls | 13 | ... | Terns | 10 | ... | Full | 11 | ... | Rams | 12 |"),
        At(Guild, Alone).IsOffered("Full").Tap("Only those I can join").IsNotOffered("Full"),
        At(Guild, Alone).Reads("Terns").Tap("Level", "Level", "Only those I can join", "Close_Btn").Then(ComesBack)
            .Reads("| Rams | 12 | ... | Full | 11 | ... | Gulls | 13 | ... | Terns | 10 |"),

        At(Guild, Alone).Tap("Terns", Search).Write("Ram").Tap("Search_Btn").Reads("Rams").IsNotOffered("Terns"),
        At(Guild, Alone).Tap("Terns", Search).Write("Gull").Tap("Search_Btn").Reads("Gulls").Tap("Reset")
            .Reads("| Rams | ... | Terns |"),
        At(Guild, Alone).Tap("Terns", Search).Write("l").Tap("Return").IsNotOffered("Terns").Write("ls")
            .Tap("Return").IsNotOffered("Full").Tap("Clear_Btn").Reads("Terns").Write("Ram").Tap("Return").IsNotOffered("Terns")
            .Reads("| Rams | 12 |"),

        At(Guild, Alone).Reads("Terns").Tap("Gulls").SeesChosen("Join a guild, Gulls"),
        At(Guild, Alone).Tap("Rams", "Terns").LooksLike(At(Guild, Alone).Tap("Terns")),
        At(Guild, Alone).Reads("Terns").Tap("Gulls")
            .Sees("| guild_ground_green | guild_leaf | sign_star | sign_star | sign_star | Gulls | Lv.13 |"),
        At(Guild, Alone).Reads("Terns").Tap("Level")
            .Sees("| guild_ground_green | guild_leaf | sign_star | sign_star | sign_star | Gulls | ... | guild_ground_blue "
                + "| guild_wave | Rams | ... | Request sent | sign_flag | Full | ... | guild_ground_violet | guild_ram "
                + "| sign_star | sign_star | Terns |"),
    };

    /// <summary>
    /// What is chosen has to follow what is listed: after a search for Gull the request goes to the
    /// Gulls, though the Terns were tapped before. Closing the panel drops the search, so the Terns
    /// can be asked again. Where the guild has vanished by the time the server hears of it, the
    /// list turns empty and the player still reads that the request was sent. A refused request
    /// must leave the button working, as the second Apply shows.
    /// </summary>
    public static readonly Rows<Row> Joining = new()
    {
        At(Guild, Alone).Tap("Terns", "Apply").Says(Apply(Terns)),
        At(Guild, Alone).Tap("Terns", "Apply").Answered().Tap("Gulls", "Apply").Says(Apply(Gulls)),
        At(Guild, Alone).Tap("Terns", "Apply").Answered().Reads("Apply to all of them | Terns | Lv.10 |"),
        At(Guild, Alone).Tap("Terns").Then(AllIsGone).Tap("Apply").Reads("no guild yet ... Request sent"),
        At(Guild, Alone).Tap("Terns", Search).Write("Gull").Tap("Search_Btn").IsNotOffered("Terns").Tap("Apply")
            .Says(Apply(Gulls)),
        At(Guild, Alone).Tap("Terns", Search).Write("Gull").Tap("Search_Btn").IsNotOffered("Terns").Tap("Close_Btn")
            .Then(ComesBack).Tap("Terns", "Apply").Says(Apply(Terns)),
        At(Guild, Alone, Young).Tap("Terns").IsNotOffered("Apply").Then(Grows).IsOffered("Apply"),
        At(Guild, Alone, Refused).Tap("Terns", "Apply").Answered().Tap("Apply").Says(Apply(Terns)),
        At(Guild, Alone, Refused).Tap("Terns", "Apply").Reads("That isn't possible here."),
        At(Guild, Alone, Declined).Tap("Terns", "Apply").Reads("That isn't possible here."),
        Plainly(Guild, Alone).Tap("Apply").Says(Apply(Terns)),
        Plainly(Guild, Alone).IsOffered("Terns").Tap("Guild name").Write("Gull").Tap("Search").IsNotOffered("Terns").Tap("Apply")
            .Says(Apply(Gulls)),

        At(Guild, Alone).Reads("Rams").Tap("Apply to all of them").Says(ApplyToAll),
        At(Guild, Alone).Reads("Rams").Then(AllIsGone).Tap("Apply to all of them").Reads("no guild yet ... have been sent"),
        At(Guild, Alone, Young).Reads("Rams").Tap("Apply to all of them").SaysNothing(),
        At(Guild, Alone, Young).Reads("Rams").Tap("Apply to all of them").Reads("Failed"),
        At(Guild, Alone, Young).Reads("Rams").Then(Grows).Tap("Apply to all of them").Says(ApplyToAll),

        At(Guild, Alone).Tap("Rams", "Withdraw", "Confirm").Says(Withdraw(Rams)),
        At(Guild, Alone).Tap("Rams", "Withdraw").Then(AllIsGone).Tap("Confirm").Reads("no guild yet"),
        At(Guild, Alone).Tap("Rams").IsOffered("Withdraw").Tap("Terns").IsNotOffered("Withdraw"),
    };

    /// <summary>
    /// The full screen sends the default notice along with the name, the plain one sends an empty
    /// notice. Creating takes two steps, and what the player is may change between them: whoever
    /// has got into a guild before he confirms is told so.
    /// </summary>
    public static readonly Rows<Row> Founding = new()
    {
        At(Guild, Alone).Tap("Create Guild", Name).Write("Terns").Tap("Create Guild", "Confirm")
            .Says(Found("Terns", GuildBook.NoticeDefault)),
        At(Guild, Alone).Tap("Create Guild", Name).Write("Terns").Tap("Create Guild").Reads("Founder's Seal X1"),
        At(Guild, Alone).Tap("Create Guild", Name).Write("Terns").Tap("Create Guild").Then(IsInAGuild).Tap("Confirm")
            .Reads("You have already joined a guild"),
        At(Guild, Alone).Tap("Create Guild", Name).Write("T").Tap("Create Guild").Reads("| T | 1/7 | ... too short"),
        Plainly(Guild, Alone).Tap("Create guild").Write("Terns").Tap("OK").Says(Found("Terns")),
    };

    /// <summary>
    /// An answer must name the guild and token of the invitation that was on the screen. With Ben's
    /// open and Cleo's arriving, Confirm still sends the Gulls with token 3. After Cancel the newer
    /// one is shown, whereas after Confirm the window closes, as one guild is enough. Leaving with
    /// the return key sends no answer at all.
    /// </summary>
    public static readonly Rows<Row> Answering = new()
    {
        At(Invitation).Reads("Ben has invited you to Join a guild: Gulls"),
        At(Main, Hunting).Then(Hears(MessageId.GuildInvitation, IntoGuild(Ben, Gulls, 3))).Reads("Gulls"),
        // The server tells a new member about his guild when he asks.
        At(Invitation).Tap("Confirm").Says(Accept(Gulls, 3), AskAboutIt),
        At(Invitation).Tap("Cancel").Says(Reject(Gulls, 3)),
        At(Invitation).Tap(Desk.Return).SaysNothing(),
        At(Invitation, Hunting).Tap("Cancel").Closes(),
        At(Invitation).Then(CleoInvitesToo).Tap("Confirm").Says(Accept(Gulls, 3)),
        At(Invitation, Hunting).Then(CleoInvitesToo).Tap("Confirm").Closes(),
        At(Invitation, Hunting).Then(CleoInvitesToo).Tap("Cancel").Reads("A player has invited you to Join a guild: Rams"),
        Plainly(Main).Then(CleoInvitesHerEverywhere).Reads("invites you to their party").Tap("No").Reads("the guild Rams")
            .Tap("Yes").Says(Accept(Rams, 11)),
        Plainly(Main).Then(CleoInvitesHerEverywhere).Reads("their party").Tap("No").Reads("the guild Rams").Tap("No")
            .IsNotOffered("the guild Rams").Reads("| Menu |"),
    };

    /// <summary>
    /// Members who are online stand first, then a higher office counts, then a higher level. So
    /// Nils the elder with level 3 comes before Olga with 5 and Gero with 4, and Hilda, level 9 but
    /// offline, comes last. Once she is online she passes Gero. The counts above the list have to
    /// follow the same news: when Gero leaves, 2 members with 1 online become 1 with 0.
    /// </summary>
    public static readonly Rows<Row> Belonging = new()
    {
        At(Guild).Reads("Guild Home").Reads("| Gulls | Lv.6 | Members | 2/33 | Prestige | 15 | Joining | Approval Required "
            + "| Number | 70007 | ... | Fish on Fridays | Guild Funds | 11 | Contribution | 12 | Supplies | 13 | Auction Goods "
            + "| 14 |"),
        At(Guild).Tap("Guild Home").Sees("| guild_ground_green | guild_leaf | sign_star | sign_star | sign_star "
            + "| guild_icon_activity_c | Activity | ... | job_lampwright | 9 | Guild master | Hilda | ... | coin_violet "
            + "| Guild Funds | 11 | hand_green | Contribution | 12 | crate_brown | Supplies | 13 | hammer_violet "
            + "| Auction Goods |"),
        At(Guild, HerGuildIsUnknown).Reads("| Guild Home | Guild Member |").Says(AskAboutIt).Then(HerGuildIsTold)
            .Reads("Fish on Fridays"),
        At(Guild).Reads("Fish on Fridays").Then(TheNoticeChanges).Reads("| Cake on Mondays |"),
        At(Guild, HasAClipboard).Tap("Copy the number").Reads("Copied").Tap("Guild Member", "Search for a member").Then(Pastes)
            .Reads("| 70007 |"),

        At(Guild).Tap("Guild Member").Reads("Gero").Reads("| 2 | / | 33 | Online | 1 | / | 2 | ... Gero | Member | Stormwarden "
            + "| 4 | 21 | 22 | Online | Hilda | ... | 2 hours ago |"),
        Plainly(Guild).Reads("Gero").Reads("| Fish on Fridays | Invite by name | Leave guild | Members 2/33 "
            + "| Gero  Lv.4  Stormwarden\nOfficer   online | Hilda  Lv.9  Lampwright\nLeader   offline |"),
        At(Guild).Tap("Guild Member").SeesChosen("Guild Member"),
        At(Guild).Tap("Guild Member").Sees("| job_stormwarden | Gero | ... | job_lampwright | Hilda |"),
        At(Guild).Tap("Guild Member").Reads("Gero").Tap("Guild Home").LooksLike(At(Guild)),
        At(Guild).Tap("Guild Member", "Search for a member").Write("HIL").Reads("Last seen | Hilda |"),
        At(Guild).Tap("Guild Member").Reads("Gero").Then(GeroLeaves).Reads("| 1 | / | 33 | Online | 0 | ... Hilda"),
        At(Guild).Tap("Guild Member").Reads("Gero").Then(HildaComes).Reads("| 2 | / | 33 | Online | 2 | ... Hilda | ... Gero"),
        At(Guild).Tap("Guild Member").Reads("Gero").Then(IdaJoins).Reads("| 3 | / | 33 | Online | 2 | ... | Gero | ... | Ida |"),
        At(Guild).Tap("Guild Member").Reads("Gero").Then(AnElderAndALateMemberJoin)
            .Reads("| Nils | Elder | ... | Olga | Member | ... | Gero | Member | ... | Hilda |"),

        At(Guild).Tap("Guild Member", "Invite").Write("Cleo").Tap("Confirm").Says(Invite(Cleo)),
        At(Guild).Tap("Guild Member", "Invite").Write("Cleo").Tap("Confirm").Reads("Invited Cleo."),
        At(Guild).Tap("Guild Member", "Invite").Write("Cleo").Tap("Confirm").Answered().Tap("Invite").Write("Cleo").Tap("Confirm")
            .Says(Invite(Cleo)),
        At(Guild).Tap("Guild Member", "Invite").Write("Cleo").Then(AllIsGone).Tap("Confirm").Reads("Nobody is called Cleo."),
        At(Guild, Refused).Tap("Guild Member", "Invite").Write("Cleo").Tap("Confirm").Reads("That isn't possible here."),
        At(Guild, Declined).Tap("Guild Member", "Invite").Write("Cleo").Tap("Confirm").Reads("That isn't possible here."),
        At(Guild).Tap("Guild Member", "Invite", "Cancel", "Close_Btn").Closes(),
        Plainly(Guild).Tap("Invite by name").Write("Cleo").Tap("OK").Says(Invite(Cleo)),
        Plainly(Guild).Tap("Invite by name").Write("Dora").Tap("Cancel", "Invite by name").Write("Cleo").Tap("OK")
            .Says(Invite(Cleo)),

        At(Guild).Tap("Guild Member", "Leave Guild", "Confirm").Says(Leave),
        At(Guild).Tap("Guild Member").Reads("Gero").Then(TheGuildEnds).Reads("| Join a guild | ... | Terns |"),
        Plainly(Guild).Tap("Leave guild", "Yes").Says(Leave),
        Plainly(Guild).Reads("Gero").Then(TheGuildEnds).Reads("| Create guild | ... | Terns "),
    };

    /// <summary>
    /// The theory is handed just the words of a row and finds the row itself in the table by them,
    /// so a failing case is named by what it does. The other four work alike.
    /// </summary>
    [Theory, MemberData(nameof(Finding))]
    public Task One_finds_a_guild(Words row) => Finding[row].TryAsync(world);

    [Theory, MemberData(nameof(Joining))]
    public Task One_asks_to_join_a_guild(Words row) => Joining[row].TryAsync(world);

    [Theory, MemberData(nameof(Founding))]
    public Task One_founds_a_guild(Words row) => Founding[row].TryAsync(world);

    [Theory, MemberData(nameof(Answering))]
    public Task One_is_invited(Words row) => Answering[row].TryAsync(world);

    [Theory, MemberData(nameof(Belonging))]
    public Task One_belongs_to_a_guild(Words row) => Belonging[row].TryAsync(world);

    /// <summary>Where two have his number, it is the last of them.</summary>
    [Fact]
    public void What_is_told_of_a_member_changes_him_alone()
    {
        WorldState life = Begin();
        life.Social.Guild = null;
        // A change that arrives before the guild itself is known must be dropped and not start a
        // guild of its own.
        Hear(ChangeType.Join, Gero);
        Assert.Null(life.Social.Guild);
        // Gero is in the list twice, both times with level 0, so that it shows which of the two a
        // later change touches.
        life.Push(MessageId.GuildInfo,
            new GuildFullInfoNtf { Guid = Gulls, MemberInfo = { Member(Gero), Member(Hilda), Member(Gero) } });

        // The change carries level 50. It lands on the last Gero and leaves the first at 0; Ann is
        // unknown and goes to the end; Hilda goes, and Ben, who was no member, is passed over
        // without harm.
        Hear(ChangeType.Update, Gero);
        Hear(ChangeType.Join, Ann);
        Hear(ChangeType.Leave, Hilda, Ben);
        Assert.Equal([(Gero, 0), (Gero, 50), (Ann, 50)], Members());
        // A kick takes out one entry as well, again the last with that number, so the Gero with
        // level 0 remains.
        Hear(ChangeType.Kick, Gero);
        Assert.Equal([(Gero, 0), (Ann, 50)], Members());

        // The query is built anew at each call, so it reads the list as it is after the latest
        // change.
        IEnumerable<(long, long)> Members() => life.Social.Guild!.MemberInfo.Select(member => (member.PlayerID, member.Level));
        static GuildMemberInfo Member(long id, int level = 0) => new() { PlayerID = id, Level = level };
        void Hear(ChangeType how, params long[] who) => life.Push(MessageId.GuildMemberChange,
            new GuildMemberInfoChangeNtf { Status = how, Info = { who.Select(id => Member(id, level: 50)) } });
    }

    [Fact]
    public async Task Guilds_stand_in_the_order_that_one_likes()
    {
        // The values are chosen so that the orders differ: C has the highest level but is full
        // with 5 of 5, B and D tie on level 9, and A has the lowest level but is asked already.
        GuildSnapInfo[] guilds =
        [
            new() { Guid = 3, Name = "C", Level = 20, MemberCount = 5, TotalMemberCount = 5 },
            new() { Guid = 2, Name = "B", Level = 9, AutoAcceptApply = true, Activity = 10, MemberCount = 1,
                TotalMemberCount = 9 },
            new() { Guid = 4, Name = "D", Level = 9, AutoAcceptApply = true, Activity = 20, MemberCount = 2,
                TotalMemberCount = 3 },
            new() { Guid = 1, Name = "A", Level = 5, IsApplyed = true, JoinLevelLimit = 7, MemberCount = 3,
                TotalMemberCount = 9 },
        ];
        // The same four guilds answer whatever is asked, under the id of the request.
        using var other = new ScriptedServer
        {
            Reply = heard => (heard.Id, new GuildRecommendListResp { Guilds = { guilds } }.ToByteArray())
        };
        using GameClient client = await other.EnterAsync();
        using var desk = new Desk();
        var search = desk.Game(client: client).Get<GuildSearch>();
        string Shown() => string.Concat(search.Shown.Select(guild => guild.Name));
        search.Load();
        desk.Until(() => search.Shown.Count > 0);

        // A leads because it is asked already, D and B follow because they accept at once, and C
        // comes last in spite of level 20. The first in the list is chosen without a tap.
        Assert.Equal(("ADBC", "A"), (Shown(), search.Chosen!.Name));
        search.SortBy(GuildSearch.Column.Level);
        // Levels 20, 9, 9, 5.
        Assert.Equal("CBDA", Shown());
        search.SortBy(GuildSearch.Column.Level);
        // Levels 5, 9, 9, 20. B stays before D although the direction has turned, so the order of
        // equals must not be reversed with the rest; reversing the whole list would give ADBC.
        Assert.Equal("ABDC", Shown());
        search.SortBy(GuildSearch.Column.MemberCount);
        // Member counts 5, 3, 2, 1.
        Assert.Equal("CADB", Shown());
        search.SortBy(GuildSearch.Column.MemberCount);
        search.SortBy(GuildSearch.Column.MemberCount);
        // Sorted from the fewest members up, the two that are left would read BD, so the third
        // call on the same column must have left that order. C drops out as full and A as already
        // asked.
        search.ShowOnlyJoinable(true);
        Assert.Equal("DB", Shown());
        // It stays until the server has answered.
        search.Search("Gulls");
        Assert.Equal("DB", Shown());
    }

    /// <summary>
    /// Code 464 is taken as an empty result and stays silent. Another code such as 7 also leaves
    /// the list empty, but the player is told of it.
    /// </summary>
    [Theory]
    [InlineData(464, "")]
    [InlineData(7, "Refused (code 7).")]
    public async Task No_guild_of_a_name_is_no_failure_however_the_server_says_so(int code, string said)
    {
        using var other = new ScriptedServer
        {
            Reply = heard => ScriptedServer.Refuse(heard, code)
        };
        using GameClient client = await other.EnterAsync();
        GameDataStore data = await Desk.ForeignAsync("{}");
        using var desk = new Desk();
        UiContext game = desk.Game(data, client);
        game.Get<GuildSearch>().Search("Gulls");
        desk.Until(() => game.Get<GuildSearch>().Shown.None);
        Assert.Equal(said, game.Messages.Now);
    }

    [Fact]
    public async Task Where_nobody_answers_one_may_still_found_a_guild()
    {
        // A null reply leaves the request without an answer. The client gives up after one second,
        // which keeps the wait short.
        using var other = new ScriptedServer { Reply = _ => null };
        using GameClient client = await other.EnterImpatientAsync(TimeSpan.FromSeconds(1));
        using var desk = new Desk();
        var search = desk.Game(client: client).Get<GuildSearch>();
        search.Load();
        // Silence must end in the same state as an empty answer, with Nobody set and no guild
        // shown; otherwise the player would go on waiting for a list.
        desk.Until(() => search is { Nobody: true, Shown.None: true });
    }

    [Fact]
    public async Task Whoever_looks_for_members_sees_the_first_of_them_however_far_he_had_scrolled()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data);
        game.World.Social.Guild = new GuildFullInfoNtf { Guid = 1 };
        // Even numbers are called Ann and odd ones Bob, so the search leaves 30 of 60. The list is
        // long at first, and the search really changes it.
        for (int i = 0; i < 60; i++)
            game.World.Social.Guild.MemberInfo.Add(new GuildMemberInfo { PlayerID = i, Name = i % 2 == 0 ? "Ann" : "Bob" });
        var page = new GuildMemberPage(game);
        Assert.True(desk.Ui.Open(new Holder(page)));
        ScrollView? list = null;
        // The list comes into being while frames run, so it is looked for until it is there.
        desk.Until(() => (list = desk.Layer.Collect<ScrollView>().FirstOrDefault()) is not null);
        // Two places are kept: top is where the list starts, left is where the player has scrolled
        // to. They must differ, or the checks below would prove nothing.
        float top = list!.Content!.Position.Y;
        list.ShowBottom();
        float left = list.Content.Position.Y;
        Assert.NotEqual(top, left);
        // Hiding the page and showing it again is no new search, so the list has to stay where it
        // was left.
        foreach (bool seen in (bool[])[false, true])
        {
            page.Show(seen);
            desk.Frame();
        }
        Assert.Equal(left, list.Content.Position.Y, 1f);
        desk.Touch("Search_TInputField");
        desk.Write("Ann");
        // A hundred frames give the search and any movement of the list time to settle before its
        // place is compared.
        for (int i = 0; i < 100; i++)
            desk.Frame();
        Assert.Equal(top, list.Content.Position.Y, 1f);
    }

    [Fact]
    public async Task A_chosen_tab_has_its_ground_though_it_was_drawn_without()
    {
        // The tab is replaced by a drawing of its own whose Pic_Bg carries the "dis" mark, so the
        // panel itself has to bring the ground to light.
        GameDataStore data = await Desk.OwnAsync();
        using Desk desk = Desk.With("""
            { "nodes": [{ "n": "Tab", "c": [{ "t": "box" }] },
              { "n": "Pic_Bg", "p": 0, "c": [{ "t": "raw", "tex": "guild_tab", "dis": 1 }] }] }
            """, "ui_com_pantoptabwidget");
        var panel = new GuildPanel(desk.Game(data));
        Assert.True(desk.Ui.Open(panel));
        // Exactly one ground may be running: none would mean that the chosen tab lacks it, two
        // that another tab shows it as well. Asking for the texture makes the wait last until the
        // picture is loaded.
        desk.Until(() => panel.View!.Root.Collect<RawPicture>()
            .Count(ground => ground is { Running: true, Texture: not null, Object.Name: "Pic_Bg" }) == 1);
    }

    /// <summary>
    /// Names are measured without the spaces around them: " a " has three characters but counts as
    /// one and is too short, and " Gulls " passes as five. Eight letters are one too many. The wide
    /// digits １２３ count as digits like 45, so that text is refused, while a single word among
    /// digits is enough.
    /// </summary>
    [Theory]
    [InlineData("", "", "Please enter a guild name first")]
    [InlineData(" a ", "", "The guild name is too short. Please enter another")]
    [InlineData("12345678", "", "The guild name is too long. Please enter another")]
    [InlineData("Gulls", "１２３45", "A recruiting text needs words, not only digits.")]
    [InlineData(" Gulls ", "12345 and a letter", null)]
    public async Task A_guild_is_founded_only_with_a_proper_name(string name, string recruiting, string? refusal)
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data);
        game.Get<GuildBook>().Found(name, recruiting);
        // A refusal gives a message and no question; a proper name gives the question and no
        // message. Nothing may be asked of the player after a refusal.
        Assert.Equal((refusal ?? "", refusal is null), (game.Messages.Now, game.Questions.Asking));
    }

    [Fact]
    public void Activity_and_time_have_their_words()
    {
        // A lower rate means more activity. 96000 just reaches 1 and one less falls to 2; zero and
        // below share 4.
        Assert.Equal([1, 2, 2, 3, 4, 4], new long[] { 96000, 95999, 54000, 12000, 0, -1 }.Select(GuildRules.Rate));
        // Parts are cut off, not rounded: 3599 seconds are 59 minutes. A month is 30 days (2592000
        // seconds) and a year 365. A negative span, as from clocks that disagree, reads as less
        // than a minute.
        Assert.Equal(["Less than 1 minute ago", "59 minutes ago", "1 days ago", "1 months ago", "2 years ago"],
            new long[] { -5, 3599, 86400, 2592000, 2 * 31536000 }.Select(Durations.Ago));
        long now = Wording.NowSeconds;
        // The time of founding may come in seconds or in milliseconds, and both must give the same
        // sign. A guild founded 1300000 seconds ago, a little over 15 days, no longer has the sign
        // of a new one, nor has one without a time.
        string Icon(long founded) => GuildRules.ActivityIcon(new GuildFullInfoNtf { CreateTime = founded });
        Assert.Equal(["guild_icon_activity_a", "guild_icon_activity_a", "guild_icon_activity_c", "guild_icon_activity_c"],
            new[] { now, now * 1000, now - 1_300_000, 0 }.Select(Icon));
    }

    [Fact]
    public async Task Guilds_are_seen_on_screens_that_others_drew()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(server, "Founder");
        // The same panel stays open throughout. It goes through both pages of one who has no
        // guild, then gets a guild under its feet and has to change to the pages of a member.
        UiPanel guilds = UiRegistry.CreatePanel(Guild, desk.Game)!;
        desk.Open(guilds);
        Choose(1);
        desk.Game.Get<GuildSearch>().SortBy(GuildSearch.Column.Level);
        Choose(0);
        desk.Game.World.Social.Guild = new GuildFullInfoNtf
        {
            Guid = 1, Name = "Gulls", IconInfo = new GuildHeadIcon { BackgroundType = 1, IconType = 1, Star = 3 },
            MemberInfo = { new GuildMemberInfo { Name = "Ann", Official = 1, Career = 1000, Level = 9, OfflineTime = -1 },
                new GuildMemberInfo { Name = "Ben", Official = 20, Career = 1000, Level = 3 } },
        };
        desk.Look();
        Choose(1);
        desk.End();

        // Pages count from 0. The tabs are fetched afresh at each call, because the panel shows
        // other tabs once there is a guild.
        void Choose(int page)
        {
            var tabs = (UiLoopList)GuildWindowView.Of(guilds.View).TitleBar.Tabs.List!;
            GuildTabView.Of(tabs.Cells[page]).Choose!.Click();
            desk.Look();
        }
    }

    private static Start Invitation => Invited(now => now.Game.World.Social.GuildInvite = IntoGuild(Ben, Gulls, 3));

    /// <summary>
    /// There is room for one guild invitation in the state, so Cleo's overwrites Ben's there. The
    /// open question must therefore remember which one it was asked about.
    /// </summary>
    private static Turn CleoInvitesToo => now => now.Game.World.Social.GuildInvite = IntoGuild(Cleo, Rams, 11);

    private static Turn CleoInvitesHerEverywhere =>
        CleoInvitesToo + (now => now.Game.World.Social.PartyInvite = new NotifyInvitee { InviteGuid = Cleo });

    private static Turn GeroLeaves => Told(MessageId.GuildMemberChange, new GuildMemberInfoChangeNtf
    { Status = ChangeType.Leave, Info = { new GuildMemberInfo { PlayerID = Gero } } });

    /// <summary>
    /// No status is set here, so the message carries the zero value of its enum. The number decides
    /// the rest: Hilda's is known and her entry is renewed, Ida's below is new and adds a member.
    /// An OfflineTime of -1 stands for being online.
    /// </summary>
    private static Turn HildaComes => Told(MessageId.GuildMemberChange, new GuildMemberInfoChangeNtf
    { Info = { new GuildMemberInfo { PlayerID = Hilda, Name = "Hilda", Level = 9, OfflineTime = -1 } } });

    private static Turn IdaJoins => Told(MessageId.GuildMemberChange, new GuildMemberInfoChangeNtf
    { Info = { new GuildMemberInfo { PlayerID = 1009, Name = "Ida", Level = 2, OfflineTime = -1 } } });

    /// <summary>
    /// Olga comes first in the message and has the higher level, so it is the office 11 alone that
    /// puts Nils above her.
    /// </summary>
    private static Turn AnElderAndALateMemberJoin => Told(MessageId.GuildMemberChange, new GuildMemberInfoChangeNtf
    {
        Info = { new GuildMemberInfo { PlayerID = 1009, Name = "Olga", Level = 5, OfflineTime = -1 },
            new GuildMemberInfo { PlayerID = 1010, Name = "Nils", Level = 3, Official = 11, OfflineTime = -1 } }
    });

    private static Turn IsInAGuild => Told(MessageId.GuildInfo, new GuildFullInfoNtf { Guid = Gulls });

    /// <summary>
    /// A copy is changed, so that the new notice reaches the game through the message and not by
    /// way of the object it already holds.
    /// </summary>
    private static Turn TheNoticeChanges => now =>
    {
        GuildFullInfoNtf guild = now.Game.World.Social.Guild!.Clone();
        guild.Announce = "Cake on Mondays";
        now.Game.World.Push(MessageId.GuildInfo, guild);
    };

    /// <summary>
    /// Copying is what makes reading possible: when the game writes a text, the reader is set to
    /// give back that same text.
    /// </summary>
    private static Turn HasAClipboard => now =>
        now.Desk.Host.Input.WriteClipboard = copied => now.Desk.Host.Input.ReadClipboard = () => copied;

    private static Turn Pastes => now => now.Desk.Host.Input.KeyDown(Key.V, control: true);

    /// <summary>
    /// Knows two guilds: whatever is not the Gulls is called Rams. The inviter comes as a bare
    /// number, so his name has to be found elsewhere, and for Cleo the screen says "A player".
    /// </summary>
    private static GuildInviteNtf IntoGuild(int who, int guild, long token) => new()
    { PlayerId = who, Token = token, Info = new GuildSnapInfo { Guid = guild, Name = guild == Gulls ? "Gulls" : "Rams" } };

    private static Wish Apply(int guild) => new(MessageId.ApplyToGuild, new GuildEnterApplyReq { GuildIds = { guild } });

    /// <summary>
    /// The Rams are left out because they are asked already, and Full because it has no room.
    /// </summary>
    private static Wish ApplyToAll =>
        new(MessageId.ApplyToGuild, new GuildEnterApplyReq { GuildIds = { Gulls, Terns }, BatchApply = true });

    /// <summary>
    /// Withdrawing goes by the same message as applying and differs in the Cancel mark, so a lost
    /// mark would turn it into a new request.
    /// </summary>
    private static Wish Withdraw(int guild) =>
        new(MessageId.ApplyToGuild, new GuildEnterApplyReq { GuildIds = { guild }, Cancel = true });

    private static Wish Found(string name, string notice = "") =>
        new(MessageId.CreateGuild, new GuildCreateReq { Name = name, Announce = notice });

    private static Wish Accept(int guild, long token) =>
        new(MessageId.AnswerGuildInvite, new GuildInviteAckReq { GuildID = guild, Token = token, Accept = true });

    /// <summary>
    /// Refusing sets a mark of its own; a mere absence of Accept would not match.
    /// </summary>
    private static Wish Reject(int guild, long token) =>
        new(MessageId.AnswerGuildInvite, new GuildInviteAckReq { GuildID = guild, Token = token, Reject = true });

    private static Wish AskAboutIt => new(MessageId.RefreshGuild, new SyncGuildDataOnceReq());

    private static Wish Invite(int who) => new(MessageId.InviteToGuild, new GuildInviteReq { TarPlayerID = { who } });

    private static Wish Leave => new(MessageId.LeaveGuild, new GuildMemberLeaveReq());
}
