/*
 * Checks the guild search, the member page, the tabs of the guild panel, the founding of a guild
 * and the words for activity and time. Tests of the search let a ScriptedServer answer a real
 * client, while the others use a Desk with local data. What arrives or is drawn later is awaited
 * with desk.Until or a number of frames, so the checks must come after these.
 */
using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>How guilds are listed, measured and founded.</summary>
public sealed class GuildDeskTests
{
    [Fact]
    public async Task Guilds_stand_in_the_order_that_one_likes()
    {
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
        using var server = new ScriptedServer
        {
            Reply = heard => (heard.Id, new GuildRecommendListResp { Guilds = { guilds } }.ToByteArray())
        };
        using GameClient client = await server.EnterAsync();
        using var desk = new Desk();
        var search = desk.Game(client: client).Get<GuildSearch>();
        string Shown() => string.Concat(search.Shown.Select(guild => guild.Name));
        search.Load();
        desk.Until(() => search.Shown.Count > 0);

        // At first a guild one has applied to comes first (A), then those that accept at once, the
        // more active before the less (D 20, B 10), then the rest. The first of the list is
        // chosen.
        Assert.Equal(("ADBC", "A"), (Shown(), search.Chosen!.Name));
        search.SortBy(GuildSearch.Column.Level);
        // The first press on a column sorts downwards. B and D both have level 9 and now stand by
        // Guid, 2 before 4, not in the order they had before.
        Assert.Equal("CBDA", Shown());
        search.SortBy(GuildSearch.Column.Level);
        // A second press turns the levels around, but the tie between B and D stays as it was.
        Assert.Equal("ABDC", Shown());
        search.SortBy(GuildSearch.Column.MemberCount);
        // Counted are the members themselves, not how full a guild is: A with 3 of 9 comes before
        // D with 2 of 3.
        Assert.Equal("CADB", Shown());
        search.SortBy(GuildSearch.Column.MemberCount);
        search.SortBy(GuildSearch.Column.MemberCount);
        search.ShowOnlyJoinable(true);
        // Two more presses lead through the rising order back to the falling one, so D with 2
        // stands before B with 1. The filter drops C, which is full, and A, which has been applied
        // to already.
        Assert.Equal("DB", Shown());
        // It stays until the server has answered.
        search.Search("Gulls");
        Assert.Equal("DB", Shown());
    }

    /// <summary>
    /// Code 464 passes in silence, while any other code tried here is told to the player. In both
    /// cases the list ends up empty and counts as answered.
    /// </summary>
    [Theory]
    [InlineData(464, "")]
    [InlineData(7, "Refused (code 7).")]
    public async Task No_guild_of_a_name_is_no_failure_however_the_server_says_so(int code, string said)
    {
        using var server = new ScriptedServer
        {
            Reply = heard => (MessageId.Error, new APIErrorMsg { ErrorCode = code, OriginMsgId = heard.Id }.ToByteArray())
        };
        using GameClient client = await server.EnterAsync();
        // With empty tables there is no text for code 7, so the general sentence appears.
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
        // The server takes the request and sends nothing back, so only the client's limit of one
        // second ends the wait.
        using var server = new ScriptedServer { Reply = _ => null };
        using GameClient client = await server.EnterImpatientAsync(TimeSpan.FromSeconds(1));
        using var desk = new Desk();
        var search = desk.Game(client: client).Get<GuildSearch>();
        search.Load();
        desk.Until(() => search is { Nobody: true, Shown.None: true });
    }

    [Fact]
    public async Task Whoever_looks_for_members_sees_the_first_of_them_however_far_he_had_scrolled()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data);
        game.World.Social.Guild = new GuildFullInfoNtf { Guid = 1 };
        for (int i = 0; i < 60; i++)
            game.World.Social.Guild.MemberInfo.Add(new GuildMemberInfo { PlayerID = i, Name = i % 2 == 0 ? "Ann" : "Bob" });
        var page = new GuildMemberPage(game);
        Assert.True(desk.Ui.Open(new Holder(page)));
        ScrollView? list = null;
        desk.Until(() => (list = desk.Layer.Collect<ScrollView>().FirstOrDefault()) is not null);
        float top = list!.Content!.Position.Y;
        list.ShowBottom();
        float left = list.Content.Position.Y;
        // Makes sure that the list is long enough to scroll; otherwise the checks below would pass
        // without proving anything.
        Assert.NotEqual(top, left);
        foreach (bool seen in (bool[])[false, true])
        {
            page.Show(seen);
            desk.Frame();
        }
        // Hiding the page and showing it again must keep the place one had scrolled to; only a
        // search goes back to the top.
        Assert.Equal(left, list.Content.Position.Y, 1f);
        desk.Touch("Search_TInputField");
        desk.Write("Ann");
        // Gives the typed text time to take effect. Thirty of the sixty members are called Ann.
        for (int i = 0; i < 100; i++)
            desk.Frame();
        Assert.Equal(top, list.Content.Position.Y, 1f);
    }

    [Fact]
    public async Task A_chosen_tab_has_its_ground_though_it_was_drawn_without()
    {
        GameDataStore data = await Desk.OwnAsync();
        using Desk desk = Desk.With("""
            { "nodes": [{ "n": "Tab", "c": [{ "t": "box" }] },
              { "n": "Pic_Bg", "p": 0, "c": [{ "t": "raw", "tex": "guild_tab", "dis": 1 }] }] }
            """, "ui_com_pantoptabwidget");
        var panel = new GuildPanel(desk.Game(data));
        Assert.True(desk.Ui.Open(panel));
        // The count must be exactly one: the chosen tab shows its ground, and a second visible one
        // would fail as well.
        desk.Until(() => panel.View!.Root.Collect<RawPicture>()
            .Count(ground => ground is { Running: true, Texture: not null, Object.Name: "Pic_Bg" }) == 1);
    }

    /// <summary>
    /// Blanks around a name don't count: " a " is one letter and too short, while " Gulls " passes
    /// with five. Eight letters are too many. Full-width digits are digits too, so a text of them
    /// mixed with plain ones is refused.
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
        // Either a refusal is shown and nothing is asked, or the player is asked and no message
        // appears.
        Assert.Equal((refusal ?? "", refusal is null), (game.Messages.Now, game.Questions.Asking));
    }

    [Fact]
    public void Activity_and_time_have_their_words()
    {
        // A limit belongs to the better rate: 96000 is still 1, and 95999 is already 2. Zero and
        // less get the last rate.
        Assert.Equal([1, 2, 2, 3, 4, 4], new long[] { 96000, 95999, 54000, 12000, 0, -1 }.Select(GuildRules.Rate));
        // Units are cut, not rounded: 3599 seconds are 59 minutes. A month has 30 days and a year
        // 365, and a time in the future counts as less than a minute.
        Assert.Equal(["Less than 1 minute ago", "59 minutes ago", "1 days ago", "1 months ago", "2 years ago"],
            new long[] { -5, 3599, 86400, 2592000, 2 * 31536000 }.Select(Durations.Ago));
        long now = Wording.NowSeconds;
        string Icon(long founded) => GuildRules.ActivityIcon(new GuildFullInfoNtf { CreateTime = founded });
        // The founding time may be in seconds or in milliseconds; now and now * 1000 give the same
        // icon. 1,300,000 seconds are about 15 days, long enough for the last icon, which a guild
        // without a founding time gets too.
        Assert.Equal(["guild_icon_activity_a", "guild_icon_activity_a", "guild_icon_activity_c", "guild_icon_activity_c"],
            new[] { now, now * 1000, now - 1_300_000, 0 }.Select(Icon));
    }
}
