using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Grant;
using static OrrinKRAE.Mobile.Tests.Life;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>
/// Buttons that can't be undone, or without which one is stuck. A finger taps where their words stand, and the server hears what
/// they say and nothing else: not before the last tap, and once, although every tap is a double one. Where there are several
/// of a kind, the last or a named one is meant, never the first.
/// </summary>
public sealed partial class ButtonTests : IClassFixture<ScriptedWorld>
{
    private const int Merchant = 2003, Granny = 2004, Sapling = 200032;

    /// <summary>How it stands with the player, or with what he looks at.</summary>
    private const string Alone = ", alone", Poor = ", with little", Led = ", led by Ben", Young = ", young",
        Novice = ", a novice", Riding = ", riding", JustNow = ", just now", Plain = "plain ";
    private const string Party = "UI_Sys_TeamPanel", Guild = "UI_Sys_GuildPanel", Quests = "UI_Sys_TaskPanel",
        Trade = "UI_Sys_TradePanel", Auctions = "UI_Sys_AuctionPanel", Raffle = "UI_Sys_LotteryPanel", Mail = "UI_Sys_MailPanel",
        Job = "UI_Sys_ChangeJobPanel", Stats = "UI_Sys_RolePanel", Skills = "UI_Sys_SkillPanel", Bag = "UI_Sys_BagPanel",
        Mounts = "UI_Sys_WardrobePanel", Friends = "UI_Sys_FriendPanel", Strangers = "UI_Sys_Friend_AddFriendPanel",
        Main = "the main screen", PartyInvitation = "a party's invitation", GuildInvitation = "a guild's invitation",
        Menu = "UI_Sys_MainFunctionMenuPanel", Prize = "a prize", Boots = "boots", WornBoots = "boots on the feet";

    /// <summary>The tune of a stone, note by note. Its last one comes twice.</summary>
    private const string Played = PlayedOnce + " > Pic_PlayPerformBg #1", PlayedOnce =
        "Pic_PlayPerformBg #1 > Pic_PlayPerformBg #3 > Pic_PlayPerformBg #5 > Pic_PlayPerformBg #3 > "
        + "Pic_PlayPerformBg #4 > Pic_PlayPerformBg #2 > Pic_PlayPerformBg #1";

    private static readonly Task<GameDataStore> Content = Desk.OwnAsync();

    private readonly ScriptedWorld _world;
    private readonly List<string> _heard = [];

    public ButtonTests(ScriptedWorld world)
    {
        _world = world;
        world.Server.Speaks.Set();
        world.Server.Reply = heard => (heard.Id, Answer(heard)?.ToByteArray() ?? []);
        foreach (var (service, reply) in Services)
            world.Server.Services[service] = reply;
        // What the last test has asked for is nothing that this one says.
        Listen(0, null);
        _heard.Clear();
    }

    /// <param name="like">What is read of the messages of an id.</param>
    private void Listen(uint id, IMessage? like)
    {
        _heard.AddRange(_world.Heard().Where(word => !Asks(word, id))
            .Select(word => $"{word.Id} {(word.Id == id ? Read(like!, word) : null)}"));
        while (_world.Server.Calls.TryDequeue(out var call))
        {
            if (call.Service == "NameService.getUidByName")
                Assert.Equal("Cleo", MiniPack.Get(MiniPack.Deserialize(call.Argument), "Name"));
            object? deed = MiniPack.Deserialize(call.Argument);
            Assert.Equal($"{Ann}", MiniPack.Get(deed, "Uid") ?? $"{Ann}");
            if (Deeds.TryGetValue(call.Service, out string? about))
                _heard.Add($"{call.Service} {Told(MiniPack.Get(deed, about))}");
        }
        static bool Asks(ScriptedServer.Heard word, uint about) => word.Id == MessageId.Activity
            ? CommonActivityReq.Parser.ParseFrom(word.Body).SeasonEveGetInfo is not null
            : word.Id != about && Questions.Contains(word.Id);
        static string Told(object? value) => value is object?[] all ? string.Join(", ", all) : $"{value}";
    }
}
