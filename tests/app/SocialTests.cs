/*
 * Drives the client's mail, friends, whispers, party and automatic fighting, and checks what the
 * player gets to see. Most tests let one or two visitors enter the fixture's server, lay a
 * UiContext over a visitor's client and world, and take the service under test from it with Get.
 * Results come later than the call, so desk.Until runs the desk until the expected state is there.
 * What must not happen is checked after a fixed number of rounds. NotedQuestions takes the place
 * of the dialogs, and the test answers or closes what is asked.
 */
using System.Numerics;
using OrrinKRAE.Server.Tests;
using Proxa;
using Vantor.Client.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>What one does with letters, friends and the party, whoever shows it.</summary>
public sealed class SocialTests(ServerFixture server) : IClassFixture<ServerFixture>
{
    [Fact]
    public async Task Letters_are_claimed_and_thrown_away_a_kind_at_a_time()
    {
        using Visitor lena = await Visitor.ComeAsync(server.Address, "Lena");
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        var questions = new NotedQuestions();
        UiContext game = desk.Game(data, lena.Client, questions, lena.World);
        Mailbox box = game.Get<Mailbox>();
        bool Announced() => desk.Seen<Picture>().Any(picture => picture.Object.Name == "Mail");
        desk.Ui.Open(new Holder(new MailHud(game)));
        game.World.Social.MailNotices++;
        desk.Until(Announced);
        desk.Seen<Button>().Single().Click();
        box.Load();
        desk.Until(() => box.Letters.Count > 2 && !Announced());
        int own = box.Letters.Count;
        Assert.True(box.Waits);

        box.ShowKind(Mailbox.Guild);
        desk.Until(() => box.Letters.None);

        box.ShowKind(Mailbox.Own);
        desk.Until(() => box.Letters.Count == own);
        box.ClaimAll();
        desk.Until(() => !box.Waits);
        box.DeleteAll();
        // DeleteAll asks before it acts. Answer runs the noted yes; with no question noted by now
        // it would do nothing, and the wait below would run out.
        questions.Answer();
        desk.Until(() => box.Letters.Count == 0 && box.Chosen is null);
    }

    /// <summary>
    /// TimeLeft takes the moment of expiry and gives the largest unit that fits, rounded down, but
    /// at least one minute: 95 s is 1 min., 3595 s is 59 min., 7205 s is 2 hr. The odd seconds
    /// leave room for the clock to move on meanwhile; with exactly 7200, one second lost would
    /// already give 1 hr.
    /// </summary>
    [Theory]
    [InlineData(-5, "Expires in 1 min.")]
    [InlineData(95, "Expires in 1 min.")]
    [InlineData(3595, "Expires in 59 min.")]
    [InlineData(2 * 3600 + 5, "Expires in 2 hr.")]
    [InlineData(86400 + 5, "Expires in 1 days")]
    public void A_letter_tells_how_long_it_stays(int seconds, string expected) =>
        Assert.Equal(expected, Mailbox.TimeLeft(Wording.NowSeconds + seconds));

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

        // With her client gone the answer can't reach the server, which is the failure wanted
        // here. The request was loaded before and must stay in the list.
        mona.Client.Dispose();
        // Read before AnswerAll, or a change made at once would be missed. The version rises for a
        // failed attempt, too, so it tells that the attempt is over.
        int before = friends.Version;
        friends.AnswerAll(accept: true);
        desk.Until(() => friends.Version > before);
        Assert.Contains(asker, friends.Requests);
        Assert.NotEqual("", game.Messages.Now);
    }

    /// <summary>
    /// Walt alone accepts. That must make the two friends and also take away his own request to
    /// Vera, both in Friends and in the world's state.
    /// </summary>
    [Fact]
    public async Task Two_who_ask_each_other_need_one_answer()
    {
        using Visitor vera = await Visitor.ComeAsync(server.Address, "Vera"),
            walt = await Visitor.ComeAsync(server.Address, "Walt");
        Assert.Null(await vera.Client.FriendOperationAsync("apply", walt.World.SelfId));
        Assert.Null(await walt.Client.FriendOperationAsync("apply", vera.World.SelfId));
        // Without this wait the empty lists at the end could just mean that Walt's request had not
        // arrived yet.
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

    /// <summary>
    /// The notice gives its sender only as a number written as text. The log has to find the name
    /// for it, which takes a while. As he is not among the entities, the name can't be read from
    /// there.
    /// </summary>
    [Fact]
    public async Task Whoever_whispers_from_afar_is_named_in_what_he_said()
    {
        using Visitor mila = await Visitor.ComeAsync(server.Address, "Mila");
        long away = await mila.Client.FindRoleAsync("Bosun Hake");
        Assert.DoesNotContain(away, mila.World.Entities.Keys);
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data, mila.Client, world: mila.World);
        ChatLog chat = game.Get<ChatLog>();
        chat.Push(new ChatNotice { Sender = $"{away}", Text = "Ahoy!", Group = ChatNotice.Whisper });
        desk.Until(() => chat.Latest[^1].Sender == "Bosun Hake");
        Assert.Equal("Bosun Hake", chat.Of(ChatChannel.Whisper)[^1].Sender);
    }

    [Fact]
    public async Task An_invitation_waits_for_the_question_before_it_and_may_come_again()
    {
        using Visitor pia = await Visitor.ComeAsync(server.Address, "Pia");
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        var questions = new NotedQuestions();
        UiContext game = desk.Game(data, pia.Client, questions, pia.World);
        Invitations invitations = game.Get<Invitations>();
        // Invitations does its work in Tick, which is called here before the condition is looked
        // at, so that each round gives it a chance to ask.
        void Until(Func<bool> condition) => desk.Until(() =>
        {
            invitations.Tick();
            return condition();
        });
        // An ordinary question is open when the invitation comes. Confirm would simply overwrite
        // what is noted, so Invitations itself must hold back while something is being asked.
        game.Confirm("Is it raining?", () => { });
        pia.World.Social.PartyInvite = new NotifyInvitee { InviteGuid = 901 };
        // A condition that is true at once ends each wait at its first look, so this amounts to
        // fifty ticks in which the invitation must not push the question aside.
        for (int i = 0; i < 50; i++)
            Until(() => true);
        Assert.Equal("Is it raining?", questions.Asked);

        questions.Close();
        Until(() => questions.Asked == "Tilda Reed has invited you to join a Party.");
        // Whoever closes it is not asked again, but may be invited again.
        questions.Close();
        for (int i = 0; i < 50; i++)
            Until(() => true);
        Assert.False(questions.Asking);
        // The same InviteGuid in a new object counts as a new invitation, although 901 was closed
        // a moment ago.
        pia.World.Social.PartyInvite = new NotifyInvitee { InviteGuid = 901 };
        Until(() => questions.Asking);
    }

    [Fact]
    public async Task Whoever_asks_twice_has_his_answer_after_one()
    {
        using Visitor nell = await Visitor.ComeAsync(server.Address, "Nell"),
            otto = await Visitor.ComeAsync(server.Address, "Otto");
        GameDataStore data = await Desk.OwnAsync();
        Assert.Equal(0, (await otto.Client.InviteToPartyAsync(nell.World.SelfId)).Code);
        await nell.UntilAsync(world => world.Social.PartyInvite is not null, "nobody invites her");
        NotifyInvitee invitation = nell.World.Social.PartyInvite!;
        using var desk = new Desk();
        var questions = new NotedQuestions();
        UiContext game = desk.Game(data, nell.Client, questions, nell.World);
        Invitations invitations = game.Get<Invitations>();
        desk.Until(() =>
        {
            invitations.Tick();
            return questions.Asking;
        });
        // A copy arrives while the question about the first is still open. The one answer must
        // clear it as well, though it is another object than the one asked about.
        nell.World.Social.PartyInvite = invitation.Clone();
        questions.Answer();
        Assert.Null(nell.World.Social.PartyInvite);
        desk.Until(() => nell.Look().Social.PartyLeader == otto.World.SelfId);
    }

    [Fact]
    public async Task Auto_battle_goes_on_after_a_fall()
    {
        using Visitor lars = await Visitor.ComeAsync(server.Address, "Lars");
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(lars, data);
        var panel = new Holder(new AutoFightHud(game));
        Assert.True(desk.Ui.Open(panel));
        bool Reads(string text) => desk.Seen<Label>().Any(label => label.Text == text);
        desk.Tap("AutoFight_ClickEvent");
        desk.Until(() => Reads(TopHudWords.AutoBattle));
        lars.World.Self!.Dead = true;
        Vector3 here = game.Player.Position;
        // The monster stands just where the player is, so distance can't be the reason why he
        // leaves it alone for the next hundred frames. Once he lives again he takes it without
        // another tap.
        game.World.Entities[-8] = new WorldEntity { Uid = -8, Kind = WorldEntity.Monster, X = here.X, Z = here.Z };
        for (int i = 0; i < 100; i++)
            desk.Frame();
        Assert.Equal(0, game.Player.Target);
        lars.World.Self.Dead = false;
        desk.Until(() => game.Player.Target == -8);
    }

    /// <summary>He stays with whom he has chosen, until that one is gone.</summary>
    [Fact]
    public async Task Auto_battle_calls_nobody_away_from_a_talk_or_off_his_way()
    {
        using Visitor lars = await Visitor.ComeAsync(server.Address, "Lasse");
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(lars, data);
        var somebody = new WorldEntity { Uid = -7, Kind = WorldEntity.Npc };
        Vector3 here = game.Player.Position;
        game.World.Entities[-7] = somebody;
        game.World.Entities[-8] = new WorldEntity { Uid = -8, Kind = WorldEntity.Monster, X = here.X, Z = here.Z };
        // Chosen before auto battle starts, with a monster on the spot. The choice must outlast a
        // hundred frames and give way when the entity is removed.
        game.Player.Select(-7);
        Assert.True(desk.Ui.Open(new Holder(new AutoFightHud(game))));
        desk.Tap("AutoFight_ClickEvent");
        for (int i = 0; i < 100; i++)
            desk.Frame();
        Assert.Equal(-7, game.Player.Target);
        game.World.Entities.Remove(-7);
        desk.Until(() => game.Player.Target == -8);
        // Whoever is sent somewhere arrives there first.
        game.Player.MoveTo(here + Vector3.UnitX);
        for (int i = 0; i < 100; i++)
            desk.Frame();
        Assert.Equal(0, game.Player.Target);
    }

    [Fact]
    public async Task The_latest_line_shows_also_when_an_old_one_goes_for_it()
    {
        using Visitor rita = await Visitor.ComeAsync(server.Address, "Rita");
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data, rita.Client, world: rita.World);
        void Hear(int line) => game.World.Social.AddWhisper(901, false, $"Line {line}");
        bool Reads(int line) => desk.Ui.LayerRoot(UiLayer.TopBar).Collect<Label>()
            .Any(label => label.Object.Rect!.Running && label.Text == Wording.Plain($"Line {line}"));
        for (int i = 0; i < 300; i++)
            Hear(i);
        Assert.True(desk.Ui.Open(UiRegistry.CreatePanel("UI_Sys_FriendPanel", game)!));
        desk.Until(() => Reads(299) && Reads(0));
        Hear(300);
        desk.Until(() => Reads(300) && !Reads(0));
        // Even a line worded like the last one must change the version, though neither the count
        // nor the last text differs.
        var before = game.Get<ChatLog>().WhisperVersion;
        Hear(300);
        Assert.NotEqual(before, game.Get<ChatLog>().WhisperVersion);
    }

    [Fact]
    public void Own_words_have_a_name_while_one_is_nowhere()
    {
        using var desk = new Desk();
        UiContext game = desk.Game();
        game.World.PushRecord(MessageId.SyncRole, new RoleBaseInfo { Name = "Ann" });
        game.World.Social.AddWhisper(8, true, "Soup?");
        Assert.Equal("Ann", Assert.Single(game.Get<ChatLog>().With(8)).Sender);
    }

    [Fact]
    public async Task Whoever_was_invited_in_vain_is_not_asked_again_at_once()
    {
        using var other = new ScriptedServer();
        using GameClient client = await other.EnterAsync();
        GameDataStore data = await Desk.ForeignAsync("{}");
        using var desk = new Desk();
        UiContext game = desk.Game(data, client);
        game.Get<PartyDesk>().Invite(8);
        desk.Until(() => game.Messages.Now == "Refused (code 5).");
        Assert.InRange(game.Get<PartyDesk>().Pause(8), 1, 30);
    }

    [Fact]
    public async Task Whoever_seeks_company_in_his_guild_finds_it_though_nobody_has_told_yet_who_is_in_it()
    {
        // Echoes the id with an empty body, so RefreshGuild is answered but brings no members.
        // They come with the GuildInfo pushed later, which the open list must take in without
        // another touch.
        using var other = new ScriptedServer { Reply = heard => (heard.Id, []) };
        using GameClient client = await other.EnterAsync();
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data, client);
        game.World.PushRecord(MessageId.SyncGuild, new DBRoleGuildInfo { GuildId = 7 });
        Assert.True(desk.Ui.Open(UiRegistry.CreatePanel("UI_Sys_InviteFriendPanel", game)!));
        desk.Touch("Guild");
        while (other.Take().Id != MessageId.RefreshGuild)
            desk.Frame();
        desk.Wait(5);
        game.World.Push(MessageId.GuildInfo, new GuildFullInfoNtf
        {
            Guid = 7, MemberInfo = { new GuildMemberInfo { PlayerID = 8, Name = "Gero", OfflineTime = -1 } },
        });
        desk.Until(() => desk.Texts.Contains("Gero", StringComparison.Ordinal));
    }

    [Fact]
    public void Everybody_has_a_place_in_the_party_and_no_place_has_two()
    {
        using var desk = new Desk();
        UiContext game = desk.Game();
        var party = new TeamTotalDetailInfo();
        foreach (var (guid, index) in new[] { (11, 2), (12, 2), (13, 0), (14, 5), (15, 9), (16, 1) })
            party.MemberList[guid] = new TeamMemberDetailInfo { Guid = guid, TeamIndex = index };
        // 16, 11 and 14 get the places 1, 2 and 5 they ask for. 13 with its 0, and 12, whose place
        // 2 is taken, fill the gaps 3 and 4 in the order of their index. 15 with its 9 finds
        // nothing free.
        game.World.Social.Party = party;
        // 0 comes first, the second of two moves on, and there are only five places.
        Assert.Equal([16, 11, 13, 12, 14], game.Get<PartyDesk>().Members().Select(member => member!.Guid));
        Assert.Equal("100%", game.Get<PartyDesk>().Bonus);

        // Al is left out because 11 is in the party already. Ada comes first by her Office, Zoe
        // last by her false, and between them the higher number leads: Ann's 9 before Abe's 3. A
        // blank filter keeps these four; "a" ignores case and drops Zoe.
        TeamInviteRow[] all =
        [
            new(1, "Zoe", 0, 3, false), new(2, "Abe", 0, 3, true), new(3, "Ann", 0, 9, true),
            new(4, "Ada", 0, 1, true, Office: -1), new(11, "Al", 0, 1, true),
        ];
        Assert.Equal(["Ada", "Ann", "Abe", "Zoe"], game.Get<PartyDesk>().Choose(all, " ").Select(row => row.Name));
        Assert.Equal(["Ada", "Ann", "Abe"], game.Get<PartyDesk>().Choose(all, "a").Select(row => row.Name));
    }
}

/// <summary>Notes what the player is asked, and answers when it is told to.</summary>
internal sealed class NotedQuestions : IQuestions
{
    private Action? _yes;

    public string Asked { get; private set; } = "";

    /// <summary>What a number may be that he is asked for, and what he is offered.</summary>
    public (long Least, long Most, long Start) Bounds { get; private set; }

    public bool Asking => _yes is not null;

    /// <summary>
    /// A later question replaces an open one without running anything. The action for no isn't
    /// kept, so Close can't call it.
    /// </summary>
    public void Confirm(string text, Action yes, string title, string yesText, string? noText, Action? no, bool uninvited) =>
        (Asked, _yes) = (text, yes);

    public void AskText(string title, string placeholder, int most, Action<string> ok, string start) =>
        (Asked, _yes) = (title, () => ok(start));

    /// <summary>
    /// The start value serves as the answer. The bounds are noted for tests to read, not enforced.
    /// </summary>
    public void AskNumber(string title, long least, long most, long start, Action<long> ok)
    {
        Bounds = (least, most, start);
        (Asked, _yes) = (title, () => ok(start));
    }

    /// <summary>
    /// Closes first, because yes may ask the next question, and a Close after it would wipe that
    /// one out. Without an open question nothing happens.
    /// </summary>
    public void Answer()
    {
        Action? yes = _yes;
        Close();
        yes?.Invoke();
    }

    /// <summary>
    /// Runs no action and leaves Asked as it was, so it is Asking that tells whether a question is
    /// still open.
    /// </summary>
    public void Close() => _yes = null;
}
