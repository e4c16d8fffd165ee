/*
 * Gives names to the numbers that tell game messages apart, so that code can compare a plain uint
 * with a constant instead of a bare figure. It holds no logic and no state. The groups follow
 * subject and not number, and within a group the numbers may jump back, so search the whole list
 * before adding one. No two constants share a value; a switch with two of them as cases would not
 * compile if they did.
 */
namespace Vantor.Client.Game;

/// <summary>The game messages that the client speaks, by what they do. A request and its reply share one id.</summary>
public static class MessageId
{
    /// <summary>
    /// The same number as GateFrame.RequestToken and GateFrame.Connected, but of another kind:
    /// those are frame indexes, this is a message id. Know which of the two a value is before
    /// comparing it, for a 1 alone doesn't tell.
    /// </summary>
    public const uint Heartbeat = 1;
    public const uint CreateRole = 1006;
    public const uint SelectRole = 1007;

    /// <summary>The refusal of any request, which it names.</summary>
    public const uint Error = 99999;

    // Records that the server keeps in step, piece by piece.
    public const uint SyncEquipment = 5007;
    /// <summary>
    /// These ids have gaps: 5013 is followed by 5024. A range test from 5007 to 5067 would also let
    /// in numbers that have no name here, so match them one by one.
    /// </summary>
    public const uint SyncItems = 5009;
    public const uint SyncLottery = 5011;
    public const uint SyncMounts = 5012;
    public const uint SyncActivities = 5013;
    public const uint SyncShop = 5024;
    public const uint SyncSkills = 5025;
    public const uint SyncTasks = 5027;
    public const uint SyncTrade = 5033;
    public const uint SyncGuild = 5047;
    public const uint SyncFunctions = 5056;
    public const uint SyncRole = 5066;
    public const uint SyncStats = 5067;

    // Scenes and entities.
    public const uint SceneLoaded = 30005;
    /// <summary>
    /// Too large for the ushort that holds a frame's index: cast to one, 70010 would turn into
    /// 4474. Message ids need the wider type wherever they are kept.
    /// </summary>
    public const uint SwitchScene = 70010;
    public const uint OwnEntity = 31005;
    public const uint OwnEntityEnd = 31053;
    public const uint PropertyChange = 31008;
    public const uint FaceToAll = 31014;
    public const uint ViewChange = 31037;
    public const uint AttributeChange = 31048;
    public const uint EntityChange = 31049;
    public const uint Movement = 31081;
    public const uint Walk = 31082;
    public const uint Revive = 31013;
    public const uint ReviveInfo = 30112;
    public const uint NpcInteraction = 32700;

    // Fighting.
    public const uint LockEnemy = 31029;
    /// <summary>
    /// Easily confused with SkillCast, which is 31100. Both are uint constants, so the compiler
    /// accepts either in place of the other.
    /// </summary>
    public const uint CastSkill = 31102;
    public const uint SkillCast = 31100;
    /// <summary>
    /// The High ids can't be computed from their plain namesakes: this one is 6 above SkillCast,
    /// but BulletHigh is 12 below Bullet and SkillEffectHigh 10 below SkillEffect. Code that
    /// handles both kinds has to name both.
    /// </summary>
    public const uint SkillCastHigh = 31106;
    public const uint ExtraSkillCastHigh = 31107;
    public const uint ExtraSkillCast = 31121;
    public const uint SkillHit = 31101;
    public const uint Bullet = 31120;
    public const uint BulletHigh = 31108;
    public const uint SkillEffect = 31119;
    public const uint SkillEffectHigh = 31109;
    public const uint SkillCooldown = 31113;
    public const uint BuffUpdate = 31104;
    public const uint BuffRemoved = 31105;
    /// <summary>
    /// Not the same as BuffRemoved, 31105, in spite of the name.
    /// </summary>
    public const uint RemoveBuff = 31332;

    // The character.
    public const uint ArrangePack = 31301;
    public const uint UseItem = 31323;
    public const uint ItemCooldown = 31325;
    public const uint SetMedicines = 31320;
    public const uint DecomposeItem = 31327;
    public const uint EquipItem = 31400;
    public const uint AllocateStats = 31500;
    public const uint ResetStats = 31501;
    public const uint SkillPlan = 31151;
    public const uint LoadSkill = 31153;
    public const uint ChangeJob = 31176;
    public const uint SetMount = 32743;
    public const uint Ride = 32745;
    public const uint Reward = 31322;

    // Quests and people.
    public const uint AcceptTask = 31202;
    public const uint GiveUpTask = 31203;
    public const uint DeliverTask = 31205;
    public const uint FollowTask = 31206;
    public const uint FinishDialogue = 31208;
    public const uint EnterArea = 31209;
    public const uint TriggerTaskEvent = 31214;
    public const uint TrackTeleport = 30016;
    public const uint ExitCutScene = 32709;
    public const uint PlotEnd = 84011;
    public const uint BuyCommodity = 82332;

    // Trade.
    public const uint TradeListings = 32602;
    public const uint TradeStock = 32603;
    public const uint TradePrice = 32604;
    public const uint TradeBooth = 32607;
    public const uint TradeBuyOffer = 32612;
    public const uint TradeSell = 32613;
    public const uint TradeDelist = 32615;
    public const uint TradeBuyGoods = 32619;
    /// <summary>
    /// The numbers of this group come from two separate ranges, 326xx and 820xx, so no single range
    /// test covers it.
    /// </summary>
    public const uint Auctions = 82000;
    public const uint Bid = 82001;
    public const uint OwnAuctions = 82005;

    // Parties.
    public const uint CreateParty = 42000;
    public const uint LeaveParty = 42001;
    /// <summary>
    /// Inviting, the invitation and the answer have three ids in a row, 42004 to 42006. Guilds
    /// repeat the pattern with 32237 to 32239.
    /// </summary>
    public const uint InviteToParty = 42004;
    public const uint PartyInvitation = 42005;
    public const uint AnswerPartyInvite = 42006;
    public const uint OperateParty = 42007;
    public const uint PartyOperated = 42008;
    public const uint PartyCandidates = 42017;
    public const uint PartyMemberJoined = 42026;
    public const uint PartyTypeChanged = 42027;
    public const uint PartyMemberLeft = 42037;
    public const uint PartyAll = 42048;
    public const uint PartyMemberChanged = 42050;
    public const uint PartyMemberBattle = 42051;

    // Guilds.
    public const uint CreateGuild = 32210;
    public const uint BrowseGuilds = 32211;
    public const uint GuildInfo = 32213;
    public const uint GuildMemberChange = 32214;
    public const uint ApplyToGuild = 32223;
    public const uint LeaveGuild = 32234;
    public const uint InviteToGuild = 32237;
    public const uint GuildInvitation = 32238;
    public const uint AnswerGuildInvite = 32239;
    public const uint RefreshGuild = 32323;

    // Letters and chat.
    public const uint ClaimMail = 31602;
    public const uint JoinChat = 77002;
    public const uint ChatSend = 77010;
    public const uint ChatLine = 77011;

    // Activities.
    public const uint Activity = 82976;
    public const uint Lottery = 83410;
    public const uint SelectSapling = 34015;
    public const uint WaterSapling = 34021;
    public const uint SaplingData = 34022;
}
