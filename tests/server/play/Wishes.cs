/*
 * Builds the requests that tests let players make, each a Wished pairing a MessageId with its
 * message body; building one sends nothing. Bodies that need only the arguments are made at once.
 * Those that depend on the player are given as a function of him, so his bag and surroundings are
 * read when that function runs, not when the wish is written. Piece and Nearby do that reading,
 * turning a test's short names into the ids that the message carries.
 */
using Proxa;
using static OrrinKRAE.Server.Tests.Situations;

namespace OrrinKRAE.Server.Tests;

/// <summary>What players ask for, where several subjects have to do with it.</summary>
public static class Wishes
{
    /// <summary>
    /// Callers name the item; WareOf finds the commodity id that the message needs.
    /// </summary>
    public static Wished Buy(int item, int count) =>
        new(MessageId.BuyCommodity, new BuyCommodityReq { CommodityId = WareOf(item), Count = count });

    /// <summary>
    /// Latest stands for the last piece in his bag at the time the function runs, so the bag must
    /// not be empty then. Other values go out unchanged as the guid.
    /// </summary>
    public static Wished Use(long which, int count = 0) =>
        new(MessageId.UseItem, player => new ItemUseReq { ItemGuid = Piece(player, which), ItemCount = count });

    public static Wished PutOn(long which) => new(MessageId.EquipItem, player =>
        new EquipItemOprReq { Opr = EquipItemOprType.EquipOprTypeEquip, ItemGUID = Piece(player, which) });

    public static Wished Sell(long which, int count, int price, int coin = SharedRules.TradeZeze) =>
        new(MessageId.TradeSell, player => new TradePutOnItemReq
        { ItemGuid = Piece(player, which), Quantity = count, ItemPrice = price, CurrencyType = coin });

    /// <summary>What he was given last has a number that only he knows.</summary>
    public static long Piece(Player player, long which) => which == Latest ? player.Character.Bag[^1].Guid : which;

    /// <summary>
    /// The whole array is added to the repeated field, so no arguments give an empty list.
    /// </summary>
    public static Wished Claim(params string[] letters) =>
        new(MessageId.ClaimMail, new ClaimMailReq { MailUid = { letters } });

    /// <summary>
    /// The id sent is that of whatever Nearby finds for this player, not the number passed in.
    /// </summary>
    public static Wished Interact(int with, int what, int to = 0) => new(MessageId.NpcInteraction, player =>
        new NpcInteractionReq { NpcUid = Nearby(player, with).Id, InteractionId = what, TargetSceneEntry = to });

    public static Wished HandIn(int quest) =>
        new(MessageId.DeliverTask, new TaskDeliveryReq { Req = { new TaskDeliverySingleReq { Id = quest } } });

    public static Wished Accept(int quest) => new(MessageId.AcceptTask, new TaskAcceptReq { Id = quest });

    /// <summary>The server brings him to where it goes on.</summary>
    public static Wished GoTo(int quest) => new(MessageId.TrackTeleport, new TaskTrackTeleportReq { TaskId = quest });

    public static Wished Become(int job) => new(MessageId.ChangeJob, new PlayerTransformJobReq { JobId = job });

    /// <summary>At its first level.</summary>
    public static Wished Cast(int skill, int at = 0) => new(MessageId.CastSkill, player => new CastSkillReq
    {
        SkillId = skill >= SharedRules.PlainAttack ? skill : skill * 10 + 1,
        TargetId = at == 0 ? 0 : Nearby(player, at).Id,
    });

    public static Wished Ride => new(MessageId.Ride, new PlayerRiderMountReq { Tp = eRiderType.OnSystem });

    public static Wished Rise => new(MessageId.Revive, new EntityReliveReq());

    public static Wished CreateParty => new(MessageId.CreateParty, new TeamCreateReq());

    public static Wished LeaveParty => new(MessageId.LeaveParty, new LeaveTeamReq());

    public static Wished InviteToParty(long who) => new(MessageId.InviteToParty, new InviteIntoTeamReq { Guid = who });

    /// <summary>
    /// The answer names the host, whereas AnswerGuild goes by a token.
    /// </summary>
    public static Wished AnswerParty(long host, bool agrees) =>
        new(MessageId.AnswerPartyInvite, new InviteeResp { InviteGuid = host, IsAgree = agrees });

    public static Wished InviteToGuild(long who) => new(MessageId.InviteToGuild, new GuildInviteReq { TarPlayerID = { who } });

    public static Wished AnswerGuild(long token, bool agrees) =>
        new(MessageId.AnswerGuildInvite, new GuildInviteAckReq { Token = token, Accept = agrees });

    public static Wished LeaveGuild => new(MessageId.LeaveGuild, new GuildMemberLeaveReq());

    /// <summary>
    /// The bid is marked Manual whatever the lot or price.
    /// </summary>
    public static Wished Bid(long lot, int price) => new(MessageId.Bid,
        new BiddingAuctionReq { AuctionId = lot, Price = price, OpType = BiddingType.Manual });
}
