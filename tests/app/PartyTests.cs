/*
 * Tests the party from what the player taps to what the server is told, and from what the server
 * tells to what the player sees. Four tables hold the ordinary cases; a theory for each takes a
 * row by its words and tries it in the shared ScriptedWorld. A row starts at a panel in some
 * situation, taps, lets something happen by a Turn, and ends with what must be sent, read or seen.
 * The facts after them need a desk, a player or a server of their own. At the end stand the Turns,
 * which change the world or tell it a message, and the Wishes, the messages that a row expects.
 */
using Google.Protobuf;
using OrrinKRAE.Server.Tests;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Ann leads Ben and Emil, who is offline. Dora and Cleo look for company.</summary>
public sealed class PartyTests(ScriptedWorld world, ServerFixture server)
    : IClassFixture<ScriptedWorld>, IClassFixture<ServerFixture>
{
    private const string Party = "UI_Sys_TeamPanel", Company = "UI_Sys_InviteFriendPanel",
        Nobody = "No players available to invite";

    /// <summary>
    /// A row is read from left to right, and Says compares the message that the last tap sends. In
    /// the rows with Refused the same tap comes twice, with Answered between: a refused wish must
    /// leave the button usable. Where Ben leaves between the tap on Emil and the answer, the wish
    /// must still name Emil, so an open menu or question holds on to the person and not to his
    /// place in the list. Once Ben leads, what belongs to the leader is no longer offered.
    /// </summary>
    public static readonly Rows<Row> Leading = new()
    {
        At(Party, Alone).Tap("Create Party").Says(Create),
        At(Party, Alone).Tap("Invite").Says(Create),
        At(Party, Alone, Refused).Tap("Create Party").Answered().Tap("Create Party").Says(Create),
        At(Party).Then(ItEnds).Tap("Create Party").Says(Create),
        At(Party).Then(NobodyIsInIt).Tap("Create Party").Says(Create),
        At(Main, Alone).Tap("Party", "Create Party").Says(Create),
        Plainly(Party, Alone).Tap("Create a party").Says(Create),

        At(Party).Tap("Ben", "Remove from Party").Says(Kick(Ben)),
        At(Party).Tap("Emil").Then(BenLeaves).Tap("Remove from Party").Says(Kick(Emil)),
        At(Party, Refused).Tap("Ben", "Remove from Party").Answered().Tap("Ben", "Remove from Party").Says(Kick(Ben)),
        At(Party).Tap("Ben").IsOffered("Remove from Party").Tap(Desk.Beside).Then(BenLeads).Tap("Emil")
            .IsNotOffered("Remove from Party"),
        Plainly(Party).Tap("Kick #1", "Yes").Says(Kick(Ben)),
        Plainly(Party).Tap("Kick", "Yes").Says(Kick(Emil)),
        Plainly(Party).Tap("Kick").Then(BenLeaves).Tap("Yes").Says(Kick(Emil)),
        Plainly(Party).IsOffered("Kick").Then(BenLeads).IsNotOffered("Kick"),

        At(Party).Tap("Ben", "Transfer Leadership", "Confirm").Says(Promote(Ben)),
        At(Party).Tap("Emil", "Transfer Leadership").Then(BenLeaves).Tap("Confirm").Says(Promote(Emil)),
        At(Party).Tap("Ben", "Remove from Party").Answered().Tap("Emil", "Transfer Leadership", "Confirm").Says(Promote(Emil)),
        Plainly(Party).Tap("Lead").Says(Promote(Emil)),
    };

    /// <summary>
    /// "Invite" taps the first button of that name. Dora comes first, and once she is invited or
    /// has joined, the next tap reaches Cleo: an invited person shows a countdown instead of the
    /// button. Somebody who is in the party is not offered, and is as soon as he leaves. While no
    /// answer has come the list must not claim that there is nobody. The last row goes to the guild
    /// and back, and has to look as if she had never left the first list.
    /// </summary>
    public static readonly Rows<Row> Finding = new()
    {
        At(Party).Tap("Invite", "Invite").Says(Invite(Dora)),
        At(Company).Tap("Invite").Answered().Tap("Invite").Says(Invite(Cleo)),
        At(Company).Reads("Dora").Then(DoraJoins).Tap("Invite").Says(Invite(Cleo)),
        At(Company).Tap("Guild").Reads("Gero").Tap("Invite").Says(Invite(Gero)),
        At(Company).Tap("Search_Input").Write("Dora").Tap("Search_Btn", "Guild").Reads("Gero").Tap("Invite").Says(Invite(Gero)),
        Plainly(Party).Tap("Invite").Says(Invite(Dora)),
        Plainly(Party).Reads("Dora").Then(DoraJoins).Tap("Invite").Says(Invite(Cleo)),

        At(Company).Reads("| 8 | Dora | 0 | Invite |").IsNotOffered("Emil").Then(EmilLeaves).Reads("| Emil |"),
        At(Company, AllIsGone, NobodyAnswers).IsNotOffered(Nobody).Then(AllIsAnswered).Reads(Nobody),
        At(Company).Reads("Dora").Tap("Invite").Reads("| 8 | Dora | 0 | ... s |"),
        At(Company, Refused).Reads("Dora").Tap("Invite").Reads("| 8 | Dora | 0 | ... s | ... That isn't possible here."),
        At(Company, HerGuildIsUnknown).Tap("Guild").Says(AskAboutIt).Then(HerGuildIsTold).Reads("Gero"),
        At(Company).Tap("Guild").Reads("| 4 | Gero | 0 | Invite | 9 | Hilda | 0 | Offline |"),
        At(Company).Then(BenLeaves).Tap("Friends").Reads("| 12 | Ben | ... | Invite |").Sees("| 12 | sign_heart | Ben |"),
        At(Company).Sees("| job_stormwarden | 9 | sign_fist | 0 | Invite | job_lampwright | 8 | sign_flag | Dora |"),
        At(Company).Reads("Dora").Tap("Guild")
            .Sees("| job_stormwarden | 4 | sign_house | Gero | ... | job_lampwright | 9 | sign_house | Hilda |"),
        At(Company).Reads("Dora").Then(NobodyAnswers).Tap("Friends").IsNotOffered("Dora"),
        At(Company).Tap("Guild").SeesChosen("Guild"),
        At(Company).Reads("Dora").Then(ItEnds).Closes(),
        At(Company).Tap("Guild").Reads("Gero").Tap("Recommended Players").Reads("Dora").LooksLike(At(Company).Reads("Dora")),
    };

    /// <summary>
    /// Invitations wait in line. When Cleo invites too, the answer still goes to Ben, who came
    /// first; a "no" then brings Cleo's to the front, while a "yes" ends them both. The same
    /// invitation told twice is one, and a single "no" closes it. A tap beside it is no answer. An
    /// invitation also waits behind a question that is already open, and shows when that is
    /// answered.
    /// </summary>
    public static readonly Rows<Row> Answering = new()
    {
        At(Invitation).Reads("Ben has invited you to join a Party."),
        At(Invitation).Tap(Desk.Beside).IsOffered("Agree"),
        At(Invitation).Tap("Agree").Says(Agree),
        At(Invitation).Tap("Reject").Says(Reject),
        At(Invitation).Then(CleoInvitesToo).Tap("Agree").Says(Agree),
        At(Invitation).Then(CleoInvitesToo).Tap("Reject").Says(Reject),
        At(Invitation, Hunting).Tap("Reject").Closes(),
        At(Invitation, Hunting).Then(CleoInvitesToo).Tap("Agree").Closes(),
        At(Invitation, Hunting).Then(CleoInvitesToo).Tap("Reject").Reads("1003 has invited you to join a Party."),
        At(Invitation, Hunting).Then(BenInvitesAgain).Tap("Reject").Closes(),
        At(Main, Hunting).Then(BenInvites).Reads("Ben has invited you to join a Party."),
        At(Main, Hunting).Then(BenInvites).Tap("Reject").Then(BenIsOutOfSight, BenInvites)
            .Reads("Ben has invited you to join a Party."),
        At(Main, Hunting).Then(SomebodyAsks, BenInvites).Reads("Is it raining?").IsNotOffered("Agree").Tap("Cancel")
            .IsOffered("Agree").Then(GoesBack).Closes().Then(BenInvites).IsOffered("Agree"),
    };

    /// <summary>
    /// The bonus grows by one step for each companion, offline or not: when Ben has left, Ann and
    /// Emil get one PartyBonus, and all three get two. Some rows let the same things happen in
    /// another order and must end in the same picture. News of members that reaches a player
    /// without a party makes none for her: "Create Party" is still there to tap.
    /// </summary>
    public static readonly Rows<Row> Belonging = new()
    {
        At(Party).Tap("Leave", "Confirm").Says(Leave),
        At(Party, Refused).Tap("Leave", "Confirm").Answered().Tap("Leave", "Confirm").Says(Leave),
        At(Party, Refused).Tap("Leave", "Confirm").Reads("That isn't possible here."),
        At(Main).Tap("Party", "Leave_Btn").Says(Leave),
        At(Main, Refused).Tap("Party", "Leave_Btn").Answered().Tap("Leave_Btn").Says(Leave),
        At(Main).Tap("Party", "Leave_Btn").Answered().Then(ItEnds, TheNextOneBegins).Tap("Leave_Btn").Says(Leave),
        Plainly(Party).Tap("Leave party", "Yes").Says(Leave),

        At(Party).Reads("| Ann | ... | Ben | Clover Meadow | Offline | Lv. | 31 | Emil |"),
        At(Party).Tap("Ben").Reads("| Ben | Ben | Transfer Leadership | Remove from Party |"),
        At(Party).Reads("Ben").Then(BenLeaves)
            .Reads($"| Ann | Offline | Lv. | 31 | Emil | Invite | ... +{SharedRules.PartyBonus}%"),
        At(Party).Reads("Ben").Then(BenIsSentAway).Reads("| Ann | Offline | Lv. | 31 | Emil | Invite |"),
        At(Party).Reads("Ben").Then(SheIsSentAway).Tap("Create Party").Says(Create),
        At(Party, Alone).Then(DoraJoins, EmilComes, BenIsSentAway).Tap("Create Party").Says(Create),
        At(Party).Then(BenLeaves, ItsKindChanges).Reads("| Ann | ... | Ben |"),
        At(Party).Reads("Offline").Then(EmilComes)
            .Reads($"| Ann | ... | Ben | Clover Meadow | Lv. | 32 | Emil | ... +{2 * SharedRules.PartyBonus}%"),
        At(Party).Reads("Ben").Then(EmilComes, BenLeaves).LooksLike(At(Party).Then(BenLeaves, EmilComes)),
        At(Party, BenLeads).Reads("Ben").Then(BenLeaves).Reads("| Ann | ... | Emil | ... | Leave |"),
        At(Party).Sees("| job_warden | sign_crown | Lv. | 0 | Ann | job_lampwright | Lv. | 0 | Ben | sign_mapmarker "
            + "| Clover Meadow | job_stormwarden | Offline | Lv. | 31 | Emil | ... | body_warden_f | body_lampwright_m "
            + "| body_stormwarden_m |"),
        At(Party, Alone).Sees("| job_warden | Lv. | 60 | Ann | sign_plus | Invite | ... | body_warden_f |"),
        Plainly(Party).Reads("| * Ann | Lv.0  Warden   | Ben | Lv.0  Lampwright  Clover Meadow | Lead | Kick "
            + "| Emil  (offline) | Lv.31  Stormwarden   | Lead | Kick | Leave party | Players to invite "
            + "| Refresh | ... | Dora\nLv.8 Lampwright | Invite |"),
        Plainly(Party, Alone).Reads("| You are not in a party. | Create a party | Players to invite | Refresh "
            + "| Create a party first. |"),

        At(Main).Tap("Party").Reads("| Ben | ... | Emil |").Then(DoraJoins).Reads("| Ben | ... | Emil | ... | Dora |"),
        At(Main, Hunting).Tap("Party", "Ben").Reads("33"),
        At(Main, Hunting).Then(BenLeaves).Reads($"2/{SharedRules.PartySize}"),
        At(Main, Hunting).Then(DoraJoins).Reads($"4/{SharedRules.PartySize}"),
        At(Main).Tap("Party", "Open #1").Opens(Party),
        At(Main).Tap("Party", "Pic_BgContent").Opens(Company),
        At(Party).Tap("Invite").Opens(Company),
    };

    /// <summary>
    /// The words of a row are what xUnit is given; the row itself is looked up by them here.
    /// </summary>
    [Theory, MemberData(nameof(Leading))]
    public Task One_leads_a_party(Words row) => Leading[row].TryAsync(world);

    [Theory, MemberData(nameof(Finding))]
    public Task One_finds_company(Words row) => Finding[row].TryAsync(world);

    [Theory, MemberData(nameof(Answering))]
    public Task One_is_invited(Words row) => Answering[row].TryAsync(world);

    [Theory, MemberData(nameof(Belonging))]
    public Task One_belongs_to_a_party(Words row) => Belonging[row].TryAsync(world);

    /// <summary>
    /// On plain screens the invitation is drawn below the finger wherever the player happens to
    /// tap. A tap elsewhere or the Enter key must not accept it by mistake.
    /// </summary>
    [Fact]
    public void A_plain_invitation_is_answered_by_a_tap_alone()
    {
        // Without the drawn screens the game falls back on the plain ones, which are tapped by
        // their coordinates.
        using var content = new ContentWithout("ui");
        bool answered = false;
        using var inviting = new ScriptedServer
        {
            Reply = heard =>
            {
                // Stays true once an answer was heard, whatever the server hears afterwards.
                answered |= heard.Id == MessageId.AnswerPartyInvite;
                return (heard.Id, []);
            }
        };
        using var player = new Player(inviting.Address, content: content.Folder);
        player.Await(App.Page.Login);
        player.LogInPlainly("ann");
        player.Await(App.Page.Roles);
        // Takes the character and enters the world.
        player.TapPlain(876, 154);
        player.Await(App.Page.World);
        player.Until(() => !player.Host.Covered(), "he never arrives");
        inviting.Push(MessageId.PartyInvitation, new NotifyInvitee { InviteGuid = 8 }.ToByteArray());
        // Four rounds of a tap and a key, so that some of them come after the invitation has
        // arrived.
        for (int i = 0; i < 4; i++)
        {
            // Plain screens are told whenever something happens.
            player.TapPlain(640, 300);
            player.Press(Key.Enter);
        }
        Assert.False(answered);
        // The first answer, at the same point as in every plain question.
        player.TapPlain(505, 431);
        player.Until(() => answered, "nobody joins");
    }

    [Fact]
    public void Everybody_has_a_place_in_the_party_and_no_place_has_two()
    {
        using var desk = new Desk();
        UiContext game = desk.Game();
        var party = new TeamTotalDetailInfo();
        // Pairs of a member and the place asked for. 16, 11 and 14 get what they ask for, places
        // 1, 2 and 5. 13 asks for 0 and 12 for the 2 that is taken, so they fill the free places 3
        // and 4. Nothing is left for 15, who asks for 9.
        foreach (var (guid, index) in new[] { (11, 2), (12, 2), (13, 0), (14, 5), (15, 9), (16, 1) })
            party.MemberList[guid] = new TeamMemberDetailInfo { Guid = guid, TeamIndex = index };
        game.World.Social.Party = party;
        // 0 comes first, the second of two moves on, and there are only five places.
        Assert.Equal([16, 11, 13, 12, 14], game.Get<PartyDesk>().Members().Select(member => member!.Guid));
        // Five have a place, so Ann's four companions count. The sixth entry, which has no place,
        // adds nothing.
        Assert.Equal($"{4 * SharedRules.PartyBonus}%", game.Get<PartyDesk>().Bonus);

        TeamInviteRow[] all =
        [
            new(1, "Zoe", 0, 3, false), new(2, "Abe", 0, 3, true), new(3, "Ann", 0, 9, true),
            new(4, "Ada", 0, 1, true, Office: -1), new(11, "Al", 0, 1, true),
        ];
        // A blank search leaves nobody out, but Al is missing: his number, 11, is in the party
        // already. Ada leads with the lowest level of the four, for hers is the one row with an
        // Office. Ann's 9 comes before the two with 3.
        Assert.Equal(["Ada", "Ann", "Abe", "Zoe"], game.Get<PartyDesk>().Choose(all, " ").Select(row => row.Name));
        // Capitals make no difference: "a" finds Ada, Ann and Abe, and Zoe has none.
        Assert.Equal(["Ada", "Ann", "Abe"], game.Get<PartyDesk>().Choose(all, "a").Select(row => row.Name));
    }

    [Fact]
    public async Task Each_in_the_party_has_his_own_life_and_rank_and_may_be_away()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        var party = new TeamTotalDetailInfo();
        // The number of a member is also his name, his place and, times 20, his life, so a mix-up
        // of cards shows at once.
        for (int guid = 1; guid <= 4; guid++)
            party.MemberList[guid] = new TeamMemberDetailInfo
            {
                Guid = guid, TeamIndex = guid, Name = $"{guid}", BattleInfo = new() { HpPercent = guid * 20, MaxHpValue = 100 }
            };
        party.MemberList[3].Title = TeamTitleType.Leader;
        party.MemberList[4].OnlineState = TeamMemberOnlineState.Offline;
        UiContext game = desk.Game(data);
        // The player is the second of them; her own card stands among the others.
        game.World.SelfId = 2;
        game.World.Social.Party = party;
        desk.Ui.Open(new Holder(new TeamUpTeamTab(game)));
        desk.Until(() => desk.Texts.Contains('4'));
        // Finds the cards by their names, the labels of a single character, which is why the
        // members are called 1 to 4. The life is read from the width of the bar: 20 percent ends
        // at an anchor of 0.2 and gives "1: 20". A mark for the leader and a note such as
        // "Offline" follow if they can be seen.
        string[] Cards() => [.. desk.Seen<Label>().Where(label => label.Text.Length == 1).Select(name =>
            {
                SceneObject card = name.Object.Parent!;
                LayoutRect life = card.FindNamed("Life")!.FindNamed("Room")!.Children[0].Rect!;
                string mark = card.FindNamed("Leader")!.ActiveInTree ? " Leader" : "",
                    away = string.Concat(card.Parent!.FindNamed("NoteGround")!.Collect<Label>()
                        .Where(note => note.Running).Select(note => $" {note.Text}"));
                return $"{name.Text}: {MathF.Round(life.AnchorMax.X * 100)}{mark}{away}";
            })];
        Assert.Equal(["1: 20", "2: 40", "3: 60 Leader", "4: 80 Offline"], Cards());
        // Tells of the first member alone. His bar has to move from 20 to 70 without the party
        // being sent again.
        game.World.Push(MessageId.PartyMemberBattle, new TeamMemberBattleInfoChangeRes
        { Guid = 1, BattleInfo = new() { HpPercent = 70, MaxHpValue = 100 } });
        desk.Until(() => Cards()[0] == "1: 70");
    }

    /// <summary>The game's own screen has none of these, only the one that begins a party.</summary>
    [Theory]
    [InlineData("Create Team", "CreateTeam_WT", "Teams are not available yet.")]
    [InlineData("Search Party", "Search_WT", "UI_Sys_TeamPlatformPanel")]
    [InlineData("Invitation Message", "Invite_WT", "UI_Sys_TeamTipsPanel")]
    public async Task Each_further_way_to_company_leads_where_it_says(string words, string way, string comes)
    {
        GameDataStore data = await Desk.OwnAsync();
        // Anchored to all four corners of its parent, so the node fills it.
        const string Whole = "\"rt\":[0,0,1,1,0,0,0,0,0.5,0.5]";
        using Desk desk = Desk.With($$"""
            {"nodes":[{{{Whole}}},{"n":"{{way}}","p":0,"rt":[0.5,0.5,0.5,0.5,0,0,300,60,0.5,0.5]},
            {"n":"SelectTeam_Btn","p":1,{{Whole}},"c":[{"t":"empty"},{"t":"btn"}]},
            {"n":"BtnName_TTxt","p":1,{{Whole}},"c":[{"t":"txt","nr":1}]}]}
            """, "ui_sys_mainteambtnwidget");
        using var client = new GameClient("http://localhost", ScriptedServer.Pem);
        UiContext game = desk.Game(client, new WorldState(() => 0), data);
        Assert.True(desk.Ui.Open(new Holder(new TeamUpTeamTab(game))));
        desk.Touch(words);
        // A way ends either in a message or in a panel, and the other of the two is then empty.
        // Joined, they fit one comparison, which also fails if both come.
        Assert.Equal(comes, game.Messages.Now + desk.Opened);
    }

    [Fact]
    public async Task Nobody_is_told_that_the_server_knows_no_company_for_him()
    {
        // This server answers no message, so the search can only end by running out of time; the
        // client is made impatient to keep that short.
        using var other = new ScriptedServer { Reply = _ => null };
        using GameClient client = await other.EnterImpatientAsync(TimeSpan.FromSeconds(4));
        using var desk = new Desk();
        UiContext game = desk.Game(client: client);
        PartyDesk party = game.Get<PartyDesk>();
        party.LoadCandidates();
        // The search that failed counts as one that found nobody.
        desk.Until(() => party.Candidates.None);
        // The player did not ask for the list by a wish of his own, so its failure is not reported
        // to him.
        Assert.Equal("", game.Messages.Now);
    }

    [Fact]
    public async Task A_party_is_seen_on_screens_that_others_drew()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(server, "Leader");
        var party = new TeamTotalDetailInfo();
        // Four members in four places, and i also runs through four online states, so each state
        // is drawn once. The first is the player herself and has another title than the rest.
        for (int i = 0; i < 4; i++)
            party.MemberList[i] = new TeamMemberDetailInfo
            {
                Guid = i == 0 ? desk.Game.World.SelfId : i, TeamIndex = i + 1,
                Name = $"Member {i}", Title = (TeamTitleType)(i == 0 ? 2 : 1), Job = 1000, Gender = 1,
                MapId = (int)desk.Game.World.SceneEntry, OnlineState = (TeamMemberOnlineState)i
            };
        desk.Game.World.Social.Party = party;
        desk.Open(UiRegistry.CreatePanel(Party, desk.Game));
        desk.Open(UiRegistry.CreatePanel(Company, desk.Game));
        // Sent before the look, so the list is drawn with an invitation on its way.
        desk.Game.Get<PartyDesk>().Invite(901);
        desk.Look();
        desk.End();
    }

    /// <summary>
    /// Begins with Ben's invitation already in the world, without waiting for a push from the
    /// server.
    /// </summary>
    private static Start Invitation => Invited(BenInvitesAgain);

    private static Turn BenLeads => now =>
    {
        // Changed in a copy: written into the party itself, the new leader would be there before
        // the message tells of him, and the row would prove nothing about the message.
        TeamTotalDetailInfo party = now.Game.World.Social.Party!.Clone();
        (party.MemberList[Ann].Title, party.MemberList[Ben].Title) = (default, TeamTitleType.Leader);
        now.Game.World.Push(MessageId.PartyAll, party);
    };

    private static Turn BenLeaves => Told(MessageId.PartyMemberLeft, new BroadCastMemberLeave { Guid = Ben });

    private static Turn EmilLeaves => Told(MessageId.PartyMemberLeft, new BroadCastMemberLeave { Guid = Emil });

    /// <summary>
    /// The server tells this in two messages, first the sending away and then the leaving.
    /// </summary>
    private static Turn BenIsSentAway => Told(MessageId.PartyOperated,
        new TeamOperateNotify { Oper = TeamOperationType.TeamOperTypeKick, TargetGuid = Ben }) + BenLeaves;

    /// <summary>
    /// Told by one message alone. With her own number in it, that has to be enough to end the party
    /// for her.
    /// </summary>
    private static Turn SheIsSentAway => Told(MessageId.PartyOperated,
        new TeamOperateNotify { Oper = TeamOperationType.TeamOperTypeKick, TargetGuid = Ann });

    /// <summary>The server tells all of it anew.</summary>
    private static Turn ItsKindChanges => Told(MessageId.PartyTypeChanged, Begin().Social.Party!);

    /// <summary>
    /// Tells Emil's whole entry anew with level 32 instead of 31. No online state is set, and its
    /// default is not Offline, so the note goes away.
    /// </summary>
    private static Turn EmilComes => Told(MessageId.PartyMemberChanged, new TeamMemberChangeResp
    { MemberList = { [Emil] = new TeamMemberDetailInfo { Guid = Emil, Name = "Emil", Level = 32, TeamIndex = 3 } } });

    private static Turn DoraJoins => Told(MessageId.PartyMemberJoined, new BroadCastNewMemberEnter
    { DetailInfo = new TeamMemberDetailInfo { Guid = Dora, Name = "Dora", TeamIndex = 4 } });

    /// <summary>
    /// The same message as when a companion leaves. With the player's own number it means that she
    /// has no party any more.
    /// </summary>
    private static Turn ItEnds => Told(MessageId.PartyMemberLeft, new BroadCastMemberLeave { Guid = Ann });

    /// <summary>
    /// A whole party as at the beginning, which takes the place of whatever was there before.
    /// </summary>
    private static Turn TheNextOneBegins => Told(MessageId.PartyAll, Begin().Social.Party!);

    /// <summary>
    /// A party without members counts as no party, and she can begin one.
    /// </summary>
    private static Turn NobodyIsInIt => Told(MessageId.PartyAll, new TeamTotalDetailInfo());

    /// <summary>
    /// Goes the whole way through the connection, while BenInvitesAgain writes into the world
    /// directly. Both carry the number 9, so the two are the same invitation.
    /// </summary>
    private static Turn BenInvites => now => now.Server.Push(MessageId.PartyInvitation, PartyOf(9).ToByteArray());

    /// <summary>
    /// Takes his figure away. His name must still be known when he invites again.
    /// </summary>
    private static Turn BenIsOutOfSight => now => now.Game.World.Entities.Remove(Ben);

    private static Turn BenInvitesAgain => now => now.Game.World.Social.PartyInvite = PartyOf(9);

    private static Turn SomebodyAsks => now => now.Game.Confirm("Is it raining?", () => { });

    private static Turn GoesBack => now => now.Desk.Ui.CloseTop();

    private static Turn CleoInvitesToo => now => now.Game.World.Social.PartyInvite = PartyOf(11, Cleo);

    /// <summary>
    /// The invitation carries the number of whoever invites but no name. The game has to find that
    /// itself: it does for Ben, while Cleo is shown as 1003.
    /// </summary>
    private static NotifyInvitee PartyOf(long number, int who = Ben) => new()
    { InviteGuid = who, TeamTotalSimpleInfo = new TeamTotalSimpleInfo { Info = new TeamSimpleInfo { TeamId = number } } };

    private static Wish Create => new(MessageId.CreateParty, new TeamCreateReq { TeamType = TeamType.Five });

    private static Wish Leave => new(MessageId.LeaveParty, new LeaveTeamReq());

    /// <summary>
    /// The 9 and Ben come from PartyOf(9). A row in which Cleo has invited too expects the same,
    /// since hers carries 11.
    /// </summary>
    private static Wish Agree =>
        new(MessageId.AnswerPartyInvite, new InviteeResp { TeamId = 9, InviteGuid = Ben, IsAgree = true });

    /// <summary>
    /// IsAgree is left out, and false is its default in the protocol, so this is the "no".
    /// </summary>
    private static Wish Reject => new(MessageId.AnswerPartyInvite, new InviteeResp { TeamId = 9, InviteGuid = Ben });

    private static Wish AskAboutIt => new(MessageId.RefreshGuild, new SyncGuildDataOnceReq());

    private static Wish Kick(int who) => Operate(TeamOperationType.TeamOperTypeKick, who);

    private static Wish Promote(int who) => Operate(TeamOperationType.TeamOperTypeChangeLeader, who);

    /// <summary>
    /// Sending away and handing on the lead are one kind of message and differ in Oper alone.
    /// </summary>
    private static Wish Operate(TeamOperationType what, int who) =>
        new(MessageId.OperateParty, new TeamOperateReq { Oper = what, TargetGuid = who });

    private static Wish Invite(int who) => new(MessageId.InviteToParty, new InviteIntoTeamReq { Guid = who });
}
