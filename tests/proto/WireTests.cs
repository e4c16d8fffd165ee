using Google.Protobuf;
using Halden.Proto;
using Proxa;

namespace Vantor.Protocol.Tests;

/// <summary>The exact bytes that other programs send and expect. A wrong option or version of the generator shows here.</summary>
public class WireTests
{
    public static TheoryData<string, string, IMessage> Samples => new()
    {
        { "a version far up in the record", "F0F00401", new DBNewActivityInfo { KraeDefineSyncVersion = 1 } },
        { "the version after the ordinary fields", "0805F0F00401", new DBTitleInfo { TitleId = 5, KraeDefineSyncVersion = 1 } },
        { "nothing but defaults", "", new DBTitleInfo() },
        { "a negative number", "08FFFFFFFFFFFFFFFFFF011002", new vector2 { X = -1, Y = 2 } },
        { "a packed list", "0A0301AC02", new BeEnforcedBy { BeEnforcedUids = { 1, 300 } } },
        { "a packed list behind a number", "08011203010203", new HitDecorateRulesNotify { EntityId = 1, HitDecorateRules = { 1, 2, 3 } } },
        { "a real number", "0D0000803F", new BaseTurningInfo { EndFace = 1 } },
        { "a choice that holds its default", "08E90710011A023000", new ItemUseReq { ItemGuid = 1001, ItemCount = 1, ItemParam = { new ItemUseParamInfo { IsFirstHeartBox = false } } } },
        { "a map with a text for a key", "0A070A016112020801", new SettingWindowsInfo { WindowsInfo = { ["a"] = new WindowsInfo { IsOpen = true } } } },
        { "a map with a negative key", "0A0D08FFFFFFFFFFFFFFFFFF011001", new GuildSiegeInfo { SiegeWinInfo = { [-1] = 1 } } },
        { "an empty record that is there", "080110024200", new AoICommonInfo { BigType = 1, SmallType = 2, StaggerInfo = new AoiObjStaggerInfo() } },
        { "records of a list, empty ones too", "1204080510011200", new GveHuntingSkillsNotify { HuntingSkills = { new HuntingSkillInfo { SkillConfigId = 5, SlotID = 1 }, new HuntingSkillInfo() } } },
        { "an enumeration under a high number", "A00602", new SceneBaseInfoNotify { ChangeType = PublicVarChangeType.All } },
        { "bytes in a record of records", "08F607", new OneMessage { MsgId = 1014 } },
        { "an optional field that holds its default", "28FFFFFFFFFFFFFFFFFF01", new ChannelEntityInfo { ChannelId = -1 } },
        { "an optional field that holds nothing", "2000", new ChannelEntityInfo { Lazyload = false } },
        { "a required enumeration at zero", "0800", new ConnectServerReq { Type = ConnectServerReq.Types.ReqType.NewConnection } },
    };

    [Theory]
    [MemberData(nameof(Samples))]
    public void Messages_have_their_bytes(string what, string hex, IMessage message)
    {
        Assert.True(hex == Convert.ToHexString(message.ToByteArray()), what);
        Assert.Equal(message, message.Descriptor.Parser.ParseFrom(Convert.FromHexString(hex)));
    }

    public static TheoryData<string, IMessage, string, string> Arrivals => new()
    {
        { "a list that was not packed", new BeEnforcedBy(), "080108AC02", "0A0301AC02" },
        { "half packed, half not", new BeEnforcedBy(), "0A010508AC02", "0A0305AC02" },
        { "a key twice: the later wins", new GuildSiegeInfo(), "0A04080110020A0408011003", "0A0408011003" },
        { "an entry without its value", new GuildSiegeInfo(), "0A020801", "0A020801" },
        { "fields that nobody knows stay", new DBTitleInfo(), "08051203616263", "08051203616263" },
        { "numbers that no enumeration has stay", new SceneBaseInfoNotify(), "A00663", "A00663" },
        { "a record in two pieces becomes one", new ItemUseReq(), "080110021A0030011A00", "080110021A001A003001" },
    };

    [Theory]
    [MemberData(nameof(Arrivals))]
    public void What_arrives_in_another_form_is_read_the_same(string what, IMessage message, string hex, string written)
    {
        message.MergeFrom(Convert.FromHexString(hex));

        Assert.True(written == Convert.ToHexString(message.ToByteArray()), $"{what}: {Convert.ToHexString(message.ToByteArray())}");
    }
}
