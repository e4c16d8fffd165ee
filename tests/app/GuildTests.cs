using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

public sealed class GuildTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    private const string Guild = "UI_Sys_GuildPanel";

    public static readonly Rows<Row> Words = new()
    {
        At(Main, Hunting).Then(Hears(MessageId.GuildInvitation, IntoGuild(Ben, Gulls, 3))).Reads("Gulls"),
        Plainly(Main).Then(CleoInvitesToo).Reads("their party").Tap("No").Reads("the guild Rams").Tap("No")
            .IsNotOffered("the guild Rams").Reads("| Menu |"),
        At(Guild).Tap("Guild Member").Reads("Gero").Then(GeroLeavesTheGuild).Reads("| 1 | / | 33 | Online | 0 | ... Hilda"),
        At(Guild).Tap("Guild Member").Reads("Gero").Then(HildaComes).Reads("| 2 | / | 33 | Online | 2 | ... Hilda | ... Gero"),
        At(Guild, Alone).Reads("Terns").Tap("Level", "Level", "Only those I can join", "Close_Btn").Then(ComesBack)
            .Reads("| Rams | 12 | ... | Full | 11 | ... | Gulls | 13 | ... | Terns | 10 |"),
        At(Guild, Alone).Tap("Terns", "Apply").Answered().Reads("Apply to all of them | Terns | Lv.10 |"),
        At(Guild, Alone).Reads("Terns").Tap("Joining")
            .Reads("| Gulls | 13 | ... | Terns | 10 | ... | Full | 11 | ... | Rams | 12 |"),
        At(Guild).Tap("Guild Member").Reads("Gero").Then(IdaJoinsTheGuild)
            .Reads("| 3 | / | 33 | Online | 2 | ... | Gero | ... | Ida |"),
        At(Guild).Reads("Fish on Fridays").Then(TheNoticeChanges).Reads("| Cake on Mondays |"),
        At(Guild).Tap("Guild Member").Reads("Gero").Then(TheGuildEnds).Reads("| Join a guild | ... | Terns |"),
        Plainly(Guild).Reads("Gero").Then(TheGuildEnds).Reads("| Create guild | ... | Terns "),
        At(Invitation).Reads("Ben has invited you to Join a guild: Gulls"),
        At(Guild, Alone, Declined).Tap("Terns", "Apply").Reads("That isn't possible here."),
        At(Guild, Declined).Tap("Guild Member", "Invite").Write("Cleo").Tap("Confirm").Reads("That isn't possible here."),
        At(Guild).Reads("Guild Home")
            .Reads("| Gulls | Lv.6 | Members | 2/33 | Prestige | 15 | Joining | Approval Required " + "| Number | 70007 | ... "
                + "| Fish on Fridays | Guild Funds | 11 | Contribution | 12 | Supplies | 13 | Auction Goods " + "| 14 |"),
        At(Guild).Tap("Guild Member").Reads("Gero")
            .Reads("| 2 | / | 33 | Online | 1 | / | 2 | ... Gero | Member | Stormwarden | 4 | 21 | 22 "
                + "| Online | Hilda | ... | 2 hours ago |"),
        At(Guild).Tap("Guild Member", "Search for a member").Write("HIL").Reads("Last seen | Hilda |"),
        At(Guild).Tap("Guild Member", "Invite").Write("Cleo").Tap("Confirm").Reads("Invited Cleo."),
        At(Guild, Refused).Tap("Guild Member", "Invite").Write("Cleo").Tap("Confirm").Reads("That isn't possible here."),
        At(Guild).Tap("Guild Member", "Invite").Write("Cleo").Then(AllIsGone).Tap("Confirm").Reads("Nobody is called Cleo."),
        At(Guild, Alone).Tap("Create Guild", "2 to 7 letters").Write("Terns").Tap("Create Guild").Reads("Founder's Seal X1"),
        At(Guild, Alone).Tap("Create Guild", "2 to 7 letters").Write("T").Tap("Create Guild").Reads("| T | 1/7 | ... too short"),
        At(Guild, Alone).Reads("Terns")
            .Reads("| Rams | 12 | 1/9 | Active | Request sent | Full | 11 | 9/9 | Moderately Active | ... "
                + "| Gulls | 13 | ... " + "| Terns | 10 | ... | Rams | Lv.12 | Come to the Rams! | Guild master | King of Rams "
                + "| Prestige | 800 " + "| Needs | Lv.20 | Joining | Approval Required |"),
        At(Guild, Alone).Reads("Terns").Tap("Level")
            .Reads("| Gulls | 13 | ... | Rams | 12 | ... | Full | 11 | ... | Terns | 10 |"),
        At(Guild, Alone).Reads("Terns").Tap("Level", "Level")
            .Reads("| Terns | 10 | ... | Full | 11 | ... | Rams | 12 | ... | Gulls | 13 |"),
        At(Guild, Alone).Tap("Terns", "SearchTip_TInputField").Write("Gull").Tap("Search_Btn").Reads("Gulls").Tap("Reset")
            .Reads("| Rams | ... | Terns |"),
        At(Guild, Alone).Tap("Terns").Then(AllIsGone).Tap("Apply").Reads("no guild yet ... Request sent"),
        At(Guild, Alone, Refused).Tap("Terns", "Apply").Reads("That isn't possible here."),
        At(Guild, Alone).Tap("Rams", "Withdraw").Then(AllIsGone).Tap("Confirm").Reads("no guild yet"),
        At(Guild, Alone).Reads("Rams").Then(AllIsGone).Tap("Apply to all of them").Reads("no guild yet ... have been sent"),
        At(Guild, Alone, Young).Reads("Rams").Tap("Apply to all of them").Reads("Failed"),
        At(Guild, Alone).Tap("Terns", "SearchTip_TInputField").Write("l").Tap("Return").IsNotOffered("Terns").Write("ls")
            .Tap("Return").IsNotOffered("Full").Tap("Clear_Btn").Reads("Terns").Write("Ram").Tap("Return").IsNotOffered("Terns")
            .Reads("| Rams | 12 |"),
        At(Guild, Alone).Tap("Create Guild", "2 to 7 letters").Write("Terns").Tap("Create Guild").Then(IsInAGuild).Tap("Confirm")
            .Reads("You have already joined a guild"),
        Plainly(Guild).Reads("Gero")
            .Reads("| Fish on Fridays | Invite by name | Leave guild | Members 2/33 "
                + "| Gero  Lv.4  Stormwarden\nOfficer   online | Hilda  Lv.9  Lampwright\nLeader   offline |"),
        Plainly(Guild, Alone).Reads("Terns")
            .Reads("| Guild name | Search | Create guild | Rams   Lv.12   1/9 " + "| Leader King of Rams   needs Lv.20 | Applied "
                + "| Full   Lv.11   9/9 | Leader King of Full   needs Lv.20   open | Join | Gulls   Lv.13   1/9 "
                + "| Leader King of Gulls   needs Lv.20 | Apply |"),
    };

    public static readonly Rows<Row> Orders = new()
    {
        Plainly(Main).Then(CleoInvitesToo).Reads("invites you to their party").Tap("No").Reads("the guild Rams").Tap("Yes")
            .Says(MessageId.AnswerGuildInvite, new GuildInviteAckReq { GuildID = Rams, Accept = true, Token = 11 }),
        Plainly(Guild).Tap("Invite by name").Write("Dora").Tap("Cancel", "Invite by name").Write("Cleo").Tap("OK")
            .Says(MessageId.InviteToGuild, new GuildInviteReq { TarPlayerID = { Cleo } }),
        At(Guild, Alone).Tap("Terns", "SearchTip_TInputField").Write("Gull").Tap("Search_Btn").IsNotOffered("Terns")
            .Tap("Close_Btn").Then(ComesBack).Tap("Terns", "Apply")
            .Says(MessageId.ApplyToGuild, new GuildEnterApplyReq { GuildIds = { Terns } }),
        At(Guild, Alone, Young).Reads("Rams").Then(Grows).Tap("Apply to all of them")
            .Says(MessageId.ApplyToGuild, new GuildEnterApplyReq { GuildIds = { Gulls, Terns }, BatchApply = true }),
        At(Guild, Alone).Tap("Create Guild", "2 to 7 letters").Write("Terns").Tap("Create Guild", "Confirm")
            .Says(MessageId.CreateGuild, new GuildCreateReq { Name = "Terns", Announce = GuildBook.NoticeDefault }),
        At(Guild, Alone).Tap("Terns", "Apply").Says(MessageId.ApplyToGuild, new GuildEnterApplyReq { GuildIds = { Terns } }),
        At(Guild, Alone).Tap("Rams", "Withdraw", "Confirm")
            .Says(MessageId.ApplyToGuild, new GuildEnterApplyReq { GuildIds = { Rams }, Cancel = true }),
        At(Guild, Alone).Reads("Rams").Tap("Apply to all of them")
            .Says(MessageId.ApplyToGuild, new GuildEnterApplyReq { GuildIds = { Gulls, Terns }, BatchApply = true }),
        At(Guild, Alone, Young).Reads("Rams").Tap("Apply to all of them").SaysNothing(),
        At(Guild).Tap("Guild Member", "Leave Guild", "Confirm").Says(MessageId.LeaveGuild, new GuildMemberLeaveReq()),
        At(Guild).Tap("Guild Member", "Invite").Write("Cleo").Tap("Confirm")
            .Says(MessageId.InviteToGuild, new GuildInviteReq { TarPlayerID = { Cleo } }),
        At(Invitation).Tap("Confirm")
            .Says(MessageId.AnswerGuildInvite, new GuildInviteAckReq { GuildID = Gulls, Token = 3, Accept = true }),
        At(Invitation).Tap("Cancel")
            .Says(MessageId.AnswerGuildInvite, new GuildInviteAckReq { GuildID = Gulls, Token = 3, Reject = true }),
        Plainly(Guild, Alone).Tap("Create guild").Write("Terns").Tap("OK")
            .Says(MessageId.CreateGuild, new GuildCreateReq { Name = "Terns" }),
        Plainly(Guild, Alone).Tap("Apply").Says(MessageId.ApplyToGuild, new GuildEnterApplyReq { GuildIds = { Terns } }),
        Plainly(Guild).Tap("Invite by name").Write("Cleo").Tap("OK")
            .Says(MessageId.InviteToGuild, new GuildInviteReq { TarPlayerID = { Cleo } }),
        Plainly(Guild).Tap("Leave guild", "Yes").Says(MessageId.LeaveGuild, new GuildMemberLeaveReq()),
        At(Invitation).Then(CleoInvitesToo).Tap("Confirm")
            .Says(MessageId.AnswerGuildInvite, new GuildInviteAckReq { GuildID = Gulls, Token = 3, Accept = true }),
        At(Guild, Alone).Tap("Terns", "Apply").Answered().Tap("Gulls", "Apply")
            .Says(MessageId.ApplyToGuild, new GuildEnterApplyReq { GuildIds = { Gulls } }),
        At(Guild, Alone, Refused).Tap("Terns", "Apply").Answered().Tap("Apply")
            .Says(MessageId.ApplyToGuild, new GuildEnterApplyReq { GuildIds = { Terns } }),
        At(Guild, Alone).Tap("Terns", "SearchTip_TInputField").Write("Gull").Tap("Search_Btn").IsNotOffered("Terns").Tap("Apply")
            .Says(MessageId.ApplyToGuild, new GuildEnterApplyReq { GuildIds = { Gulls } }),
        At(Guild).Tap("Guild Member", "Invite").Write("Cleo").Tap("Confirm").Answered().Tap("Invite").Write("Cleo").Tap("Confirm")
            .Says(MessageId.InviteToGuild, new GuildInviteReq { TarPlayerID = { Cleo } }),
        Plainly(Guild, Alone).Tap("Guild name").Write("Gull").Tap("Search").IsNotOffered("Terns").Tap("Apply")
            .Says(MessageId.ApplyToGuild, new GuildEnterApplyReq { GuildIds = { Gulls } }),
    };

    public static readonly Rows<Row> Looks = new()
    {
        At(Guild, Alone).Tap("Rams", "Terns").LooksLike(At(Guild, Alone).Tap("Terns")),
        At(Guild).Tap("Guild Member").Reads("Gero").Tap("Guild Home").LooksLike(At(Guild)),
        At(Guild).Tap("Guild Home")
            .Sees("| guild_ground_green | guild_leaf | sign_star | sign_star | sign_star "
                + "| guild_icon_activity_c | Activity | ... "
                + "| job_lampwright | 9 | Guild master | Hilda | ... | coin_violet | Guild Funds | 11 " + "| hand_green "
                + "| Contribution | 12 | crate_brown | Supplies | 13 | hammer_violet | Auction Goods |"),
        At(Guild).Tap("Guild Member").Sees("| job_stormwarden | Gero | ... | job_lampwright | Hilda |"),
        At(Guild, Alone).Reads("Terns").Tap("Level")
            .Sees("| guild_ground_green | guild_leaf | sign_star | sign_star | sign_star | Gulls | ... " + "| guild_ground_blue "
                + "| guild_wave | Rams | ... | Request sent | sign_flag | Full | ... | guild_ground_violet " + "| guild_ram "
                + "| sign_star | sign_star | Terns |"),
        At(Guild, Alone).Reads("Terns").Tap("Gulls")
            .Sees("| guild_ground_green | guild_leaf | sign_star | sign_star | sign_star | Gulls | Lv.13 |"),
        At(Guild).Tap("Guild Member").SeesChosen("Guild Member"),
        At(Guild, Alone).Reads("Terns").Tap("Gulls").SeesChosen("Join a guild, Gulls"),
        At(Guild, Alone).Reads("Terns").Tap("Level").SeesArrows("down"),
        At(Guild, Alone).Reads("Terns").Tap("Level", "Level").SeesArrows("up"),
    };

    public static readonly Rows<Row> Offers = new()
    {
        At(Guild, Alone).Tap("Terns", "SearchTip_TInputField").Write("Ram").Tap("Search_Btn").Reads("Rams").IsNotOffered("Terns"),
        At(Guild, Alone).Reads("Rams").Tap("Only those I can join").IsNotOffered("Full"),
        At(Guild, Alone, Young).Tap("Terns").IsNotOffered("Apply"),
        At(Guild, Alone).Tap("Rams").Reads("Withdraw").Tap("Terns").IsNotOffered("Withdraw"),
    };

    [Theory, MemberData(nameof(Words))]
    public Task One_reads_how_it_is(Words row) => Words[row].TryAsync(world);

    [Theory, MemberData(nameof(Orders))]
    public Task The_server_hears_what_one_says(Words row) => Orders[row].TryAsync(world);

    [Theory, MemberData(nameof(Looks))]
    public Task One_sees_how_it_is(Words row) => Looks[row].TryAsync(world);

    [Theory, MemberData(nameof(Offers))]
    public Task What_cannot_be_is_not_offered(Words row) => Offers[row].TryAsync(world);

    private static Turn GeroLeavesTheGuild => Told(MessageId.GuildMemberChange, new GuildMemberInfoChangeNtf
    { Status = GuildMemberInfoChangeNtf.Types.ChangeType.Leave, Info = { new GuildMemberInfo { PlayerID = Gero } } });

    private static Turn HildaComes => Told(MessageId.GuildMemberChange, new GuildMemberInfoChangeNtf
    { Info = { new GuildMemberInfo { PlayerID = Hilda, Name = "Hilda", Level = 9, OfflineTime = -1 } } });

    private static Turn IdaJoinsTheGuild => Told(MessageId.GuildMemberChange, new GuildMemberInfoChangeNtf
    { Info = { new GuildMemberInfo { PlayerID = 1009, Name = "Ida", Level = 2, OfflineTime = -1 } } });

    private static Turn IsInAGuild => Told(MessageId.GuildInfo, new GuildFullInfoNtf { Guid = Gulls });

    private static Turn TheNoticeChanges => now =>
    {
        GuildFullInfoNtf guild = now.Game.World.Social.Guild!.Clone();
        guild.Announce = "Cake on Mondays";
        now.Game.World.Push(MessageId.GuildInfo, guild);
    };

    private static Turn CleoInvitesToo => now => (now.Game.World.Social.PartyInvite, now.Game.World.Social.GuildInvite) =
        (new NotifyInvitee { InviteGuid = Cleo }, IntoGuild(Cleo, Rams, 11));

    private static Start Invitation => new(now =>
    {
        now.Game.World.Social.GuildInvite = IntoGuild(Ben, Gulls, 3);
        now.Desk.Until(() =>
        {
            now.Game.Get<Invitations>().Tick();
            return now.Game.Questions.Asking;
        });
    });

    private static GuildInviteNtf IntoGuild(int who, int guild, long token) => new()
    { PlayerId = who, Token = token, Info = new GuildSnapInfo { Guid = guild, Name = guild == Gulls ? "Gulls" : "Rams" } };
}
