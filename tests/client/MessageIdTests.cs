/*
 * Compares the numbers the client keeps in MessageId with those of the protocol's MSG_Type, one
 * pair per InlineData row. xUnit runs the theory once for each row, which casts the enum member to
 * uint and asserts that both are equal, so a failure points at the pair that differs. The rows
 * share no state and need neither a server nor a connection.
 */
using Proxa;

namespace Vantor.Client.Tests;

/// <summary>
/// A number of MessageId is checked here only if it has a row, so a new one needs its row too.
/// Attribute arguments must be compile-time constants, which the ids have to remain for this to
/// build. The protocol's number is passed as the expected value, so a failure reports the client's
/// id as the actual one.
/// </summary>
public class MessageIdTests
{
    /// <summary>Our own server speaks by the same names, so only others would notice a wrong number.</summary>
    [Theory]
    [InlineData(MessageId.ReviveInfo, MSG_Type.TtSyncClientPlayerReviveinfoNtf)]
    [InlineData(MessageId.SkillCast, MSG_Type.TtUseinskill)]
    [InlineData(MessageId.SkillCastHigh, MSG_Type.TtUseinskillHighLevel)]
    [InlineData(MessageId.ExtraSkillCast, MSG_Type.TtExtraUseinskill)]
    [InlineData(MessageId.ExtraSkillCastHigh, MSG_Type.TtExtraUseinskillHighLevel)]
    [InlineData(MessageId.SkillHit, MSG_Type.TtSkillhit)]
    [InlineData(MessageId.Bullet, MSG_Type.TtSkillFixtimeBulletNotify)]
    [InlineData(MessageId.BulletHigh, MSG_Type.TtSkillFixtimeBulletNotifyHighLevel)]
    [InlineData(MessageId.SkillEffect, MSG_Type.TtSkillEffectDisplayNotify)]
    [InlineData(MessageId.SkillEffectHigh, MSG_Type.TtSkillEffectDisplayNotifyHighLevel)]
    [InlineData(MessageId.SkillCooldown, MSG_Type.TtSkillCdNotify)]
    [InlineData(MessageId.BuffUpdate, MSG_Type.TtBuffUpdateNotify)]
    [InlineData(MessageId.BuffRemoved, MSG_Type.TtRemoveBuffNotify)]
    [InlineData(MessageId.ItemCooldown, MSG_Type.TtItemsCdNotify)]
    [InlineData(MessageId.Reward, MSG_Type.TtGetRewardNotify)]
    [InlineData(MessageId.PartyInvitation, MSG_Type.TtTeamNotifyInvitee)]
    [InlineData(MessageId.PartyOperated, MSG_Type.TtTeamOperateBroadcast)]
    [InlineData(MessageId.PartyMemberJoined, MSG_Type.TtTeamNewmemberBroadcast)]
    [InlineData(MessageId.PartyTypeChanged, MSG_Type.TtTeamChangetypeNotify)]
    [InlineData(MessageId.PartyMemberLeft, MSG_Type.TtTeamBroadcastLeave)]
    [InlineData(MessageId.PartyAll, MSG_Type.TtTeamAll)]
    [InlineData(MessageId.PartyMemberChanged, MSG_Type.TtTeamMemberUpdate)]
    [InlineData(MessageId.PartyMemberBattle, MSG_Type.TtTeamMemberBattleUpdate)]
    [InlineData(MessageId.GuildInfo, MSG_Type.TtGuildFullNtf)]
    [InlineData(MessageId.GuildMemberChange, MSG_Type.TtGuildMemberChangeNtf)]
    [InlineData(MessageId.GuildInvitation, MSG_Type.TtGuildInviteSyn)]
    [InlineData(MessageId.JoinChat, MSG_Type.TtJoinChatChannel)]
    public void News_have_the_numbers_of_the_protocol(uint id, MSG_Type news) => Assert.Equal((uint)news, id);
}
