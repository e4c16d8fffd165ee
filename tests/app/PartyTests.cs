using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Ann leads Ben and Emil, who is offline. Dora and Cleo look for company.</summary>
public sealed class PartyTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    private const string Party = "UI_Sys_TeamPanel", Company = "UI_Sys_InviteFriendPanel";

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

    public static readonly Rows<Row> Finding = new()
    {
        At(Party).Tap("Invite", "Invite").Says(Invite(Dora)),
        At(Company).Tap("Invite").Answered().Tap("Invite").Says(Invite(Cleo)),
        At(Company).Reads("Dora").Then(DoraJoins).Tap("Invite").Says(Invite(Cleo)),
        At(Company).Tap("Guild").Reads("Gero").Tap("Invite").Says(Invite(Gero)),
        At(Company).Tap("Search_Input").Write("Dora").Tap("Search_Btn", "Guild").Reads("Gero").Tap("Invite").Says(Invite(Gero)),
        Plainly(Party).Tap("Invite").Says(Invite(Dora)),
        Plainly(Party).Reads("Dora").Then(DoraJoins).Tap("Invite").Says(Invite(Cleo)),

        At(Company).Reads("| 8 | Dora | 0 | Invite |").IsNotOffered("Emil"),
        At(Company).Reads("Dora").Tap("Invite").Reads("| 8 | Dora | 0 | ... s |"),
        At(Company).Tap("Guild").Reads("| 4 | Gero | 0 | Invite | 9 | Hilda | 0 | Offline |"),
        At(Company).Then(BenLeaves).Tap("Friends").Reads("| 12 | Ben | ... | Invite |").Sees("| 12 | sign_heart | Ben |"),
        At(Company).Sees("| job_stormwarden | 9 | sign_fist | 0 | Invite | job_lampwright | 8 | sign_flag | Dora |"),
        At(Company).Reads("Dora").Tap("Guild")
            .Sees("| job_stormwarden | 4 | sign_house | Gero | ... | job_lampwright | 9 | sign_house | Hilda |"),
        At(Company).Tap("Guild").SeesChosen("Guild"),
        At(Company).Reads("Dora").Then(ItEnds).Closes(),
        At(Company).Tap("Guild").Reads("Gero").Tap("Recommended Players").Reads("Dora").LooksLike(At(Company).Reads("Dora")),
    };

    public static readonly Rows<Row> Answering = new()
    {
        At(Invitation).Reads("Ben has invited you to join a Party."),
        At(Invitation).Tap("Agree").Says(Agree),
        At(Invitation).Tap("Reject").Says(Reject),
        At(Invitation).Then(CleoInvitesToo).Tap("Agree").Says(Agree),
        At(Invitation).Then(CleoInvitesToo).Tap("Reject").Says(Reject),
        At(Invitation, Hunting).Tap("Reject").Closes(),
        At(Invitation, Hunting).Then(CleoInvitesToo).Tap("Agree").Closes(),
        At(Invitation, Hunting).Then(CleoInvitesToo).Tap("Reject").Reads("1003 has invited you to join a Party."),
        At(Main, Hunting).Then(BenInvites).Reads("Ben has invited you to join a Party."),
    };

    public static readonly Rows<Row> Belonging = new()
    {
        At(Party).Tap("Leave", "Confirm").Says(Leave),
        At(Party, Refused).Tap("Leave", "Confirm").Answered().Tap("Leave", "Confirm").Says(Leave),
        At(Party, Refused).Tap("Leave", "Confirm").Reads("That isn't possible here."),
        At(Main).Tap("Party", "Leave_Btn").Says(Leave),
        At(Main, Refused).Tap("Party", "Leave_Btn").Answered().Tap("Leave_Btn").Says(Leave),
        Plainly(Party).Tap("Leave party", "Yes").Says(Leave),

        At(Party).Reads("| Ann | ... | Ben | Clover Meadow | Offline | Lv. | 31 | Emil |"),
        At(Party).Tap("Ben").Reads("| Ben | Ben | Transfer Leadership | Remove from Party |"),
        At(Party).Reads("Ben").Then(BenLeaves).Reads("| Ann | Offline | Lv. | 31 | Emil | Invite | ... +25%"),
        At(Party).Reads("Ben").Then(BenIsSentAway).Reads("| Ann | Offline | Lv. | 31 | Emil | Invite |"),
        At(Party).Reads("Offline").Then(EmilComes).Reads("| Ann | ... | Ben | Clover Meadow | Lv. | 32 | Emil | ... +50%"),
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
        At(Main, Hunting).Then(BenLeaves).Reads("2/5"),
        At(Main, Hunting).Then(DoraJoins).Reads("4/5"),
        At(Main).Tap("Party", "Open #1").Opens(Party),
        At(Main).Tap("Party", "Pic_BgContent").Opens(Company),
        At(Party).Tap("Invite").Opens(Company),
    };

    [Theory, MemberData(nameof(Leading))]
    public Task One_leads_a_party(Words row) => Leading[row].TryAsync(world);

    [Theory, MemberData(nameof(Finding))]
    public Task One_finds_company(Words row) => Finding[row].TryAsync(world);

    [Theory, MemberData(nameof(Answering))]
    public Task One_is_invited(Words row) => Answering[row].TryAsync(world);

    [Theory, MemberData(nameof(Belonging))]
    public Task One_belongs_to_a_party(Words row) => Belonging[row].TryAsync(world);

    private static Start Invitation => new(now =>
    {
        now.Game.World.Social.PartyInvite = PartyOf(9);
        now.Desk.Until(() =>
        {
            now.Game.Get<Invitations>().Tick();
            return now.Game.Questions.Asking;
        });
    });

    private static Turn BenLeads => now =>
    {
        TeamTotalDetailInfo party = now.Game.World.Social.Party!.Clone();
        (party.MemberList[Ann].Title, party.MemberList[Ben].Title) = (default, TeamTitleType.Leader);
        now.Game.World.Push(MessageId.PartyAll, party);
    };

    private static Turn BenLeaves => Told(MessageId.PartyMemberLeft, new BroadCastMemberLeave { Guid = Ben });

    private static Turn BenIsSentAway => Told(MessageId.PartyOperated,
        new TeamOperateNotify { Oper = TeamOperationType.TeamOperTypeKick, TargetGuid = Ben }) + BenLeaves;

    private static Turn EmilComes => Told(MessageId.PartyMemberChanged, new TeamMemberChangeResp
    { MemberList = { [Emil] = new TeamMemberDetailInfo { Guid = Emil, Name = "Emil", Level = 32, TeamIndex = 3 } } });

    private static Turn DoraJoins => Told(MessageId.PartyMemberJoined, new BroadCastNewMemberEnter
    { DetailInfo = new TeamMemberDetailInfo { Guid = Dora, Name = "Dora", TeamIndex = 4 } });

    private static Turn ItEnds => Told(MessageId.PartyMemberLeft, new BroadCastMemberLeave { Guid = Ann });

    private static Turn NobodyIsInIt => Told(MessageId.PartyAll, new TeamTotalDetailInfo());

    private static Turn BenInvites => now => now.Server.Push(MessageId.PartyInvitation, PartyOf(9).ToByteArray());

    private static Turn CleoInvitesToo => now => now.Game.World.Social.PartyInvite = PartyOf(11, Cleo);

    private static NotifyInvitee PartyOf(long number, int who = Ben) => new()
    { InviteGuid = who, TeamTotalSimpleInfo = new TeamTotalSimpleInfo { Info = new TeamSimpleInfo { TeamId = number } } };

    private static Wish Create => new(MessageId.CreateParty, new TeamCreateReq { TeamType = TeamType.Five });

    private static Wish Leave => new(MessageId.LeaveParty, new LeaveTeamReq());

    private static Wish Agree =>
        new(MessageId.AnswerPartyInvite, new InviteeResp { TeamId = 9, InviteGuid = Ben, IsAgree = true });

    private static Wish Reject => new(MessageId.AnswerPartyInvite, new InviteeResp { TeamId = 9, InviteGuid = Ben });

    private static Wish Kick(int who) => Operate(TeamOperationType.TeamOperTypeKick, who);

    private static Wish Promote(int who) => Operate(TeamOperationType.TeamOperTypeChangeLeader, who);

    private static Wish Operate(TeamOperationType what, int who) =>
        new(MessageId.OperateParty, new TeamOperateReq { Oper = what, TargetGuid = who });

    private static Wish Invite(int who) => new(MessageId.InviteToParty, new InviteIntoTeamReq { Guid = who });
}
