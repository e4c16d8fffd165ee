using System.Collections;
using System.Globalization;
using Google.Protobuf;
using Google.Protobuf.Reflection;
using Proxa;
using Sarvo.IM;

namespace OrrinKRAE.Server.Tests;

/// <summary>Every request that the world knows, with any contents: numbers that mean something to somebody, odd ones.</summary>
internal sealed class Requests(Random random, IReadOnlyList<long> known)
{
    private const int Deepest = 3;

    private static readonly string[] Services =
    [
        "MailService.getUserMailList", "MailService.setMailHaveRead", "MailService.deleteMail", "FriendService.fetchApplicants",
        "FriendService.apply", "FriendService.accept", "FriendService.refuse", "FriendService.remove",
        "NameService.getUidByName", "UserDataService.getAttributeBatchByVersion", "LoginService.verifySdk",
        "LoginService.getRoleInfo", "HaldenGate.bind", "HaldenGate.open",
    ];

    private static readonly (uint Id, IMessage Kind)[] All =
    [
        (MessageId.AllocateStats, new AllocateAttrPointReq()), (MessageId.ArrangePack, new ArrangeItemReq()),
        (MessageId.Bid, new BiddingAuctionReq()), (MessageId.BuyCommodity, new BuyCommodityReq()),
        (MessageId.CastSkill, new CastSkillReq()), (MessageId.ClaimMail, new ClaimMailReq()),
        (MessageId.RemoveBuff, new ClientRemoveBuffReq()), (MessageId.EquipItem, new EquipItemOprReq()),
        (MessageId.CreateGuild, new GuildCreateReq()), (MessageId.AnswerGuildInvite, new GuildInviteAckReq()),
        (MessageId.LeaveGuild, new GuildMemberLeaveReq()), (MessageId.InviteToParty, new InviteIntoTeamReq()),
        (MessageId.AnswerPartyInvite, new InviteeResp()), (MessageId.DecomposeItem, new ItemDecomposeReq()),
        (MessageId.UseItem, new ItemUseReq()), (MessageId.LeaveParty, new LeaveTeamReq()),
        (MessageId.NpcInteraction, new NpcInteractionReq()), (MessageId.SetMount, new PlayerMountsSetCfgReq()),
        (MessageId.Ride, new PlayerRiderMountReq()), (MessageId.ChangeJob, new PlayerTransformJobReq()),
        (MessageId.ResetStats, new ResetAttrPointReq()), (MessageId.SelectSapling, new SelectSaplingReq()),
        (MessageId.SkillPlan, new SkillGrowthSkillPlanUpdateReq()), (MessageId.LoadSkill, new SkillLoadReq()),
        (MessageId.RefreshGuild, new SyncGuildDataOnceReq()), (MessageId.AcceptTask, new TaskAcceptReq()),
        (MessageId.FollowTask, new TaskFollowReq()), (MessageId.GiveUpTask, new TaskGiveUpReq()),
        (MessageId.CreateParty, new TeamCreateReq()), (MessageId.OperateParty, new TeamOperateReq()),
        (MessageId.TradeBuyOffer, new TradeBuyItemsReq()), (MessageId.TradeBuyGoods, new TradeBuyNormalItemsReq()),
        (MessageId.TradeDelist, new TradePutOffItemReq()), (MessageId.TradeSell, new TradePutOnItemReq()),
        (MessageId.TriggerTaskEvent, new TriggerTaskEventReq()), (MessageId.WaterSapling, new WateringSaplingReq()),
        (MessageId.EnterArea, new ClientEnterAreaReq()), (MessageId.FinishDialogue, new ClientNpcInteractReq()),
        (MessageId.Activity, new CommonActivityReq()), (MessageId.Revive, new EntityReliveReq()),
        (MessageId.TradePrice, new FindItemPriceRequest()), (MessageId.SaplingData, new GetSaplingDataReq()),
        (MessageId.ApplyToGuild, new GuildEnterApplyReq()), (MessageId.InviteToGuild, new GuildInviteReq()),
        (MessageId.BrowseGuilds, new GuildRecommendListReq()), (MessageId.JoinChat, new JoinChatChannelReq()),
        (MessageId.Lottery, new LotteryReq()), (MessageId.PlotEnd, new PlotActingEndReq()),
        (MessageId.Auctions, new QueryAuctionReq()), (MessageId.TradeStock, new QueryItemInventoryInfoByItemIdRequest()),
        (MessageId.TradeBooth, new QueryPlayerBoothInfoRequest()), (MessageId.OwnAuctions, new QuerySelfAuctionReq()),
        (MessageId.TradeListings, new SQueryProductByParamRequest()), (MessageId.DeliverTask, new TaskDeliveryReq()),
        (MessageId.TrackTeleport, new TaskTrackTeleportReq()), (MessageId.PartyCandidates, new TeamInviteListReq()),
        (MessageId.Walk, new WalkReq()), (MessageId.ChatSend, new SendTextChatMessageRequest()),
        (MessageId.CreateRole, new AccountLoginCreateRoleReq()), (MessageId.SelectRole, new AccountLoginSelectRoleReq()),
        (MessageId.SceneLoaded, new SceneLoadedReq()), (MessageId.SetMedicines, new MedicinesAutoUseSetReq()),
    ];

    public (uint Id, byte[] Body) Next()
    {
        var (id, kind) = All[random.Next(All.Length)];
        IMessage message = Fill(kind.Descriptor, 0);
        // Merchants buy what is cheap, with money from outside the world.
        if (message is TradePutOnItemReq offer)
            (offer.ItemPrice, offer.Quantity) = (Pick(5, 6, 9, 0, -7, 41, int.MaxValue), Pick(1, 2, 5, 0, -1, int.MinValue));
        byte[] body = message.ToByteArray();
        return (id, id == MessageId.ChatSend ? [.. new byte[8], .. body] : body);
    }

    /// <summary>The same at the other gate.</summary>
    public (string Service, string Method, object? Argument) NextCall()
    {
        string[] name = Services[random.Next(Services.Length)].Split('.');
        return (name[0], name[1], random.Next(4) == 0 ? new object?[] { Number(), Text() } : new Dictionary<string, object?>
        {
            ["Uid"] = Number(), ["Target"] = Number(), ["Applicant"] = Text(), ["MailType"] = random.Next(5), ["Name"] = Text(),
            ["MailIds"] = new object?[] { Text(), Text() }, ["Ticket"] = Text(),
            ["UidFieldVersions"] = new Dictionary<long, object?> { [Number()] = null },
        });
    }

    private long Number() => random.Next(8) switch
    {
        0 => Pick(-1, 0, int.MaxValue, int.MinValue),
        1 => Pick(long.MaxValue, long.MinValue, -1000, 1L << 32),
        2 or 3 => random.Next(12),
        _ => known[random.Next(known.Count)],
    };

    /// <summary>Most things are named by their numbers, letters by their owner's and their own.</summary>
    private string Text() => random.Next(4) switch
    {
        0 => new string('x', random.Next(500)),
        1 => string.Create(CultureInfo.InvariantCulture, $"{Number()}-0"),
        _ => Number().ToString(CultureInfo.InvariantCulture),
    };

    private T Pick<T>(params ReadOnlySpan<T> from) => from[random.Next(from.Length)];

    private IMessage Fill(MessageDescriptor kind, int depth)
    {
        IMessage message = kind.Parser.ParseFrom(ByteString.Empty);
        foreach (FieldDescriptor field in kind.Fields.InDeclarationOrder())
        {
            // Of a choice only the last one counts: leave some out.
            if (random.Next(field.ContainingOneof is null ? 5 : 2) == 0
                || (field.FieldType == FieldType.Message && depth == Deepest))
                continue;
            if (field.IsMap)
            {
                var map = (IDictionary)field.Accessor.GetValue(message);
                FieldDescriptor key = field.MessageType.FindFieldByNumber(1), value = field.MessageType.FindFieldByNumber(2);
                for (int count = random.Next(4); count > 0; count--)
                    map[Value(key, depth)] = Value(value, depth);
            }
            else if (field.IsRepeated)
            {
                var list = (IList)field.Accessor.GetValue(message);
                for (int count = random.Next(4); count > 0; count--)
                    list.Add(Value(field, depth));
            }
            else
                field.Accessor.SetValue(message, Value(field, depth));
        }
        return message;
    }

    private object Value(FieldDescriptor field, int depth) => field.FieldType switch
    {
        FieldType.Message => Fill(field.MessageType, depth + 1),
        FieldType.Bool => random.Next(2) == 0,
        FieldType.String => Text(),
        FieldType.Bytes => ByteString.CopyFrom(new byte[random.Next(9)]),
        FieldType.Float => Pick(float.NaN, float.PositiveInfinity, random.Next(100), -1),
        FieldType.Double => Pick(double.NaN, random.Next(100), 1e300),
        FieldType.Enum => Enum.ToObject(field.EnumType.ClrType, random.Next(6)),
        FieldType.Int32 or FieldType.SInt32 or FieldType.SFixed32 => unchecked((int)Number()),
        FieldType.UInt32 or FieldType.Fixed32 => unchecked((uint)Number()),
        FieldType.UInt64 or FieldType.Fixed64 => unchecked((ulong)Number()),
        _ => Number(),
    };
}
