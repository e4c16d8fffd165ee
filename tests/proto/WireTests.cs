/*
 * Holds protobuf messages against bytes written out as hex. Samples go both ways: the message is
 * written and compared, then the bytes are parsed and compared with the message. Arrivals hold
 * bytes in forms the writer would not choose itself; they are merged into an empty message, and
 * what that writes is compared. The theories get a row and look up its tuple in the table.
 */
using Google.Protobuf;
using Halden.Proto;
using Proxa;
using Sarvo.IM;

namespace Vantor.Protocol.Tests;

/// <summary>The exact bytes that other programs send and expect. A wrong option or version of the generator shows here.</summary>
public class WireTests
{
    /// <summary>
    /// A field opens with a tag, its number times 8 plus the wire type, in groups of seven bits
    /// with the lowest first. F0F004 is 112 + 112 * 128 + 4 * 16384 = 79984 = 9998 * 8, so field
    /// 9998 with a varint, and 01 is its value. In the same way AC02 is 44 + 2 * 128 = 300. A
    /// negative number is extended to 64 bits and so takes ten bytes.
    /// </summary>
    public static readonly Rows<(string What, string Hex, IMessage Message)> Samples = new()
    {
        ("a version far up in the record", "F0F00401", new DBNewActivityInfo { KraeDefineSyncVersion = 1 }),
        ("the version after the ordinary fields", "0805F0F00401", new DBTitleInfo { TitleId = 5, KraeDefineSyncVersion = 1 }),
        ("nothing but defaults", "", new DBTitleInfo()),
        ("a negative number", "08FFFFFFFFFFFFFFFFFF011002", new vector2 { X = -1, Y = 2 }),
        ("a packed list", "0A0301AC02", new BeEnforcedBy { BeEnforcedUids = { 1, 300 } }),
        ("a packed list behind a number", "08011203010203",
            new HitDecorateRulesNotify { EntityId = 1, HitDecorateRules = { 1, 2, 3 } }),
        ("a real number", "0D0000803F", new BaseTurningInfo { EndFace = 1 }),
        ("a choice that holds its default", "08E90710011A023000",
            new ItemUseReq { ItemGuid = 1001, ItemCount = 1, ItemParam = { new ItemUseParamInfo { IsFirstHeartBox = false } } }),
        ("a map with a text for a key", "0A070A016112020801",
            new SettingWindowsInfo { WindowsInfo = { ["a"] = new WindowsInfo { IsOpen = true } } }),
        ("a map with a negative key", "0A0D08FFFFFFFFFFFFFFFFFF011001", new GuildSiegeInfo { SiegeWinInfo = { [-1] = 1 } }),
        ("an empty record that is there", "080110024200",
            new AoICommonInfo { BigType = 1, SmallType = 2, StaggerInfo = new AoiObjStaggerInfo() }),
        ("records of a list, empty ones too", "1204080510011200",
            new GveHuntingSkillsNotify { HuntingSkills =
                { new HuntingSkillInfo { SkillConfigId = 5, SlotID = 1 }, new HuntingSkillInfo() } }),
        ("an enumeration under a high number", "A00602", new SceneBaseInfoNotify { ChangeType = PublicVarChangeType.All }),
        ("bytes in a record of records", "08F607", new OneMessage { MsgId = 1014 }),
        ("an optional field that holds its default", "28FFFFFFFFFFFFFFFFFF01", new ChannelEntityInfo { ChannelId = -1 }),
        ("an optional field that holds nothing", "2000", new ChannelEntityInfo { Lazyload = false }),
        ("what is no number at all", "0D0000C0FF", new BaseTurningInfo { EndFace = float.NaN }),
        ("a big number, and a text", "0805100718808080802020032A026162",
            new AdventureGroupSaplingData { WateringCount = 5, UpvoteCount = 7, AdventureId = 1L << 33, Background = 3,
                Name = "ab" }),
        ("real numbers in a list", "5A10000000000000F03F0000000000000040", new FindItemPrice { PriceLadder = { 1, 2 } }),
        ("texts for keys and values", "2A033531326001681E72110A0A6974656D5F70726963651203417363",
            new SQueryProductByParamRequest { ItemId = "512", PageNo = 1, PageSize = 30,
                SortFiled = { ["item_price"] = "Asc" } }),
        ("a line of chat", "0A013710011A026869",
            new SendTextChatMessageRequest { ReceiveId = "7", ChatType = 1, Content = "hi" }),
        ("a required enumeration at zero", "0800",
            new ConnectServerReq { Type = ConnectServerReq.Types.ReqType.NewConnection }),
    };

    [Theory, MemberData(nameof(Samples))]
    public void Messages_have_their_bytes(Words row)
    {
        var (_, hex, message) = Samples[row];
        // ToHexString writes capitals without gaps, so the table has to as well.
        Assert.Equal(hex, Convert.ToHexString(message.ToByteArray()));
        // The row knows its message only as IMessage, so the parser comes from the descriptor. The
        // NaN row can pass because generated messages compare real numbers by their bits.
        Assert.Equal(message, message.Descriptor.Parser.ParseFrom(Convert.FromHexString(hex)));
    }

    /// <summary>
    /// The last column is the usual form of the third. In the half packed row, 0A0105 brings 5 in a
    /// packed list and 08AC02 brings 300 alone; written again they share one list of three bytes,
    /// 0A0305AC02. In the last row both empty records, 1A00, are kept and move together, ahead of
    /// field 6.
    /// </summary>
    public static readonly Rows<(string What, IMessage Message, string Hex, string Written)> Arrivals = new()
    {
        ("a list that was not packed", new BeEnforcedBy(), "080108AC02", "0A0301AC02"),
        ("half packed, half not", new BeEnforcedBy(), "0A010508AC02", "0A0305AC02"),
        ("a key twice: the later wins", new GuildSiegeInfo(), "0A04080110020A0408011003", "0A0408011003"),
        ("an entry without its value", new GuildSiegeInfo(), "0A020801", "0A020801"),
        ("fields that nobody knows stay", new DBTitleInfo(), "08051203616263", "08051203616263"),
        ("numbers that no enumeration has stay", new SceneBaseInfoNotify(), "A00663", "A00663"),
        ("of a choice the last one counts", new Property(), "1005220161", "220161"),
        ("a record in two pieces becomes one", new ItemUseReq(), "080110021A0030011A00", "080110021A001A003001"),
    };

    [Theory, MemberData(nameof(Arrivals))]
    public void What_arrives_in_another_form_is_read_the_same(Words row)
    {
        var (_, message, hex, written) = Arrivals[row];
        message.MergeFrom(Convert.FromHexString(hex));
        Assert.Equal(written, Convert.ToHexString(message.ToByteArray()));
    }

    /// <summary>
    /// The value alone does not tell whether the field was sent; HasChannelId does. In Samples the
    /// same -1 is set by hand, and there it is written out.
    /// </summary>
    [Fact]
    public void What_never_came_has_the_value_that_was_agreed_on() =>
        Assert.Equal((-1, false), (new ChannelEntityInfo().ChannelId, new ChannelEntityInfo().HasChannelId));
}
