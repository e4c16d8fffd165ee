/*
 * Changes the world between two taps of a button test, so that a row can check what a screen does
 * when something happens before the next touch. Meanwhile takes a phrase, finds its case and makes
 * it happen, mostly by messages such as a server sends, sometimes by changing the scripted answers
 * or the client's state directly. Then it runs a frame and waits until what was asked for has been
 * answered, so the caller sees a settled screen. It works on the game kept in _game, which has to
 * be set before.
 */
using System.Globalization;
using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;
using SyncIncrement = OrrinKRAE.Server.SyncIncrement;
using static OrrinKRAE.Mobile.Tests.Grant;
using static OrrinKRAE.Mobile.Tests.Life;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>
/// What happens between two taps: the answer is still about what one saw, and what one reads is so now. Whoever comes back finds
/// nothing of what he began before.
/// </summary>
public sealed partial class ButtonTests
{
    /// <summary>
    /// The game that Meanwhile acts on. It has no value until a test has opened one, so a phrase
    /// played earlier would fail on null.
    /// </summary>
    private UiContext _game = null!;
    /// <summary>
    /// What "he comes back" does. It does nothing until a test sets it, so the phrase has no effect
    /// in a test that has not prepared a return.
    /// </summary>
    private Action _goBack = () => { };

    [Fact]
    public async Task A_double_tap_does_not_mean_the_button_that_comes_meanwhile()
    {
        GameDataStore data = await Content;
        using var desk = new Desk();
        Open(desk, data, Quests);
        // The last step of the path is made by the callback instead of a single tap: two touches,
        // with the quest set back to running on the way. "Hand in" thus gives way to "Go" under
        // the same finger.
        Tap(desk, "[Favour] The Man in the Tent > Hand in", last: what =>
            desk.Touch(what, times: 2, before: () => Meanwhile(desk, "the man in the tent waits")));
        // "Go" is still offered, so the second touch was not taken for a press on the button that
        // had just come.
        Assert.True(desk.Offers("Go"), desk.Texts);
    }

    /// <summary>
    /// The phrases are the ones the rows use, so a changed phrase has to be changed in both places.
    /// </summary>
    private void Meanwhile(Desk desk, string what)
    {
        WorldState world = _game.World;
        PlayerState me = _game.Me;
        void Sync<T>(uint id, AutoSyncMirror<T> record, Action<T> change) where T : class, IMessage<T>, new()
        {
            // The change is made on a copy, because the message is the difference between the old
            // state and the new. Changed in place, both would be equal and nothing would be sent.
            // The version is one above the record's, as for the next message in the row.
            T now = record.Value.Clone();
            change(now);
            world.Push(id, SyncIncrement.Between(record.Value, now, record.Version + 1));
        }
        // A bag has several packs, and this hands the change the things of one of them, by their
        // number.
        void Goods(PackType pack, Action<IDictionary<long, ItemBaseInfo>> change) =>
            Sync(MessageId.SyncItems, me.Bag, bag => change(bag.PackInfo[(int)pack].Items));
        // Letters are not pushed themselves. The server's answer is changed first and the notice
        // follows, which makes the client ask again; the other way round it could still get the
        // old list.
        void Letters(Func<IEnumerable<object>, IEnumerable<object>> change)
        {
            var letters = (object[])((Dictionary<string, object?>)Services["MailService.getUserMailList"]!)["MailList"]!;
            _world.Server.Services["MailService.getUserMailList"] =
                ScriptedServer.Map(("MailList", change(letters).ToArray()));
            Service("MailService.newMailNotice", []);
        }
        void Service(string name, byte[] body) =>
            world.Apply(new ClientEvent(ClientEventKind.MicroPush) { Name = name, Body = body });
        // Several cases serve two people. A phrase that begins with "Ben" is about him, and the
        // others are about Ann, whom they call "he".
        int who = what.StartsWith("Ben", StringComparison.Ordinal) ? Ben : Ann;
        switch (what)
        {
            case "nobody answers":
                _world.Server.Speaks.Reset();
                // It returns and does not break, for the wait at the end would be for answers that
                // are now held back. "all is answered" lets them go and then waits as usual.
                return;
            case "all is answered":
                _world.Server.Speaks.Set();
                break;
            case "he comes back":
                _goBack();
                break;
            case "he presses the back key":
                desk.Ui.CloseTop();
                break;
            case "somebody speaks":
                _game.Get<Encounters>().Screens!.Talk(new DialogueRun(_game, null, 3017, 17));
                break;
            case "the window gets narrower":
                // 1728 by 1080 is 16 to 10.
                desk.Host.Input.ScreenSize = new(1728, 1080);
                break;
            case "he reads a letter":
                Go(desk, _game, "a quest's letter", null);
                break;
            case "he falls":
                world.Push(MessageId.ReviveInfo, new SyncClientPlayerReviveInfoNtf { BDead = true });
                // The time to get up is set into the past after the message, so that no wait is
                // left on the screen.
                _game.ReviveAt = DateTimeOffset.MinValue;
                break;
            case "he grows":
                // Levels and points are kept in two records, so growing takes two messages, one
                // for each version count.
                Sync(MessageId.SyncRole, me.Role, role => (role.Level, role.JobLevel) = (61, 51));
                Sync(MessageId.SyncStats, me.StatPlans, stats => stats.AllPlanBaseProperty[2].AttrPoints = 31);
                break;
            case "he is a Warden":
                Sync(MessageId.SyncRole, me.Role, role => role.Career = Warden);
                break;
            case "he is a Lampwright":
                Sync(MessageId.SyncRole, me.Role, role => role.Career = Lampwright);
                break;
            case "he learns":
                Sync(MessageId.SyncSkills, me.Skills, skills =>
                    skills.SkillAssignPlans[1].SkillAssigns[Whack].SkillLevel = 3);
                break;
            case "he draws":
                Sync(MessageId.SyncLottery, me.Lottery, raffle => raffle.LotteryPool[201].DailyCount = 31);
                break;
            case "his feet are quicker" or "Ben's feet are quicker":
                // Her effect has number 7 and Ben's has 8, both of one kind and with nine stacks,
                // so a screen that mixes them up shows something about the wrong one.
                var buff = new BuffInfo { BuffGuid = who == Ben ? 8 : 7, ConfigId = 6005, SourceId = Ann, PileCount = 9 };
                world.Push(MessageId.AttributeChange, new AOIAttrChange
                { EntityUuid = (ulong)who, BuffInfo = new AoIBuffInfo { AddBuffs = { buff } } });
                break;
            case "the lent mount leaves":
                // One millisecond before now means that the mount's time is already over when the
                // message arrives.
                Sync(MessageId.SyncMounts, me.Mounts, stable => stable.Mounts[3].OverdueTimeMs = Wording.NowMs - 1);
                break;
            case "he is stronger" or "Ben is stronger":
                // The values differ, 40 for her and 99 for Ben, so the text on the screen tells
                // whose was taken. The cooldowns below differ for the same reason.
                var might = new Property { PropertyId = 1, Data = who == Ben ? 99 : 40 };
                world.Push(MessageId.PropertyChange,
                    new OnePropertyChange { Property = new AllProperty { EntityID = who, Propertys = { might } } });
                break;
            case "he casts" or "Ben casts":
                world.Push(MessageId.SkillCooldown, new SkillCdNotify
                {
                    Uuid = who,
                    Infos = { new SkillCdInfo { SkillId = DeepBreath, CdEndTimestampMs = who == Ben ? 5000 : 899_000 } }
                });
                break;
            case "his hand is empty":
                Sync(MessageId.SyncEquipment, me.Equipment, worn => worn.EquipPlans[1].ItemsEquipGrid.Remove(1));
                break;
            case "he wears his other things":
                // The second plan is filled and made the current one in a single message, so there
                // is no moment with an empty plan worn.
                Sync(MessageId.SyncEquipment, me.Equipment, worn => (worn.CurrentEquipPlan, worn.EquipPlans[2]) =
                    (2, new DBEquipPlan { ItemsEquipGrid = { [5] = 32 } }));
                break;
            case "he is a beginner":
                Sync(MessageId.SyncFunctions, me.Functions, open =>
                {
                    // The entries are set to false and not removed, which tells the client
                    // outright that the functions are closed.
                    foreach (int function in (int[])[Functions.Bag, Functions.Trade, Functions.AutoBattle])
                        open.FunctionOpenInfos[function] = false;
                });
                break;
            case "the hogs leave":
                // The three hogs have neighbouring numbers around Hog, and all of them go with one
                // message.
                world.Push(MessageId.ViewChange, new AoIViewChangeData { LeaveAoi = { Hog - 1, Hog, Hog + 1 } });
                break;
            case "he is elsewhere":
                world.Push(MessageId.SwitchScene, new SwitchSceneLineResp { SceneEntry = 102 });
                break;
            case "the hog falls":
                // No message is sent here. The entity is changed directly, and the screen has to
                // find it out by the frame at the end.
                world.Entities[Hog].Dead = true;
                break;
            case "another effect ends":
                world.Push(MessageId.AttributeChange,
                    new AOIAttrChange { EntityUuid = Ann, BuffInfo = new AoIBuffInfo { RemoveBuffs = { 6 } } });
                break;
            case "Cleo whispers":
                world.Social.AddWhisper(Cleo, false, "Cake?");
                break;
            case "the last page is sold":
                // The old answer is kept first, because the new one calls it for what it does not
                // handle itself; reading Reply inside the lambda would make it call itself.
                var before = _world.Server.Reply;
                // Only questions for a later page, with StartIndex above 1, get this answer: no
                // goods, but a total of 3. The first page and other messages are answered as
                // before.
                _world.Server.Reply = heard => heard.Id == MessageId.Auctions
                    && QueryAuctionReq.Parser.ParseFrom(heard.Body).StartIndex > 1
                    ? (heard.Id, new QueryAuctionRes { TotalNum = 3 }.ToByteArray()) : before(heard);
                break;
            case "he is in a guild":
                world.Push(MessageId.GuildInfo, new GuildFullInfoNtf { Guid = Gulls });
                break;
            case "the guild ends":
                // A notice without any content tells that there is no guild any more.
                world.Push(MessageId.GuildInfo, new GuildFullInfoNtf());
                break;
            case "Gero leaves the guild":
                world.Push(MessageId.GuildMemberChange, new GuildMemberInfoChangeNtf
                {
                    Status = GuildMemberInfoChangeNtf.Types.ChangeType.Leave, Info = { new GuildMemberInfo { PlayerID = Gero } }
                });
                break;
            case "Ida joins the guild":
                // Status is left out, so it has its default, which stands for somebody coming; the
                // case of leaving has to name its status.
                world.Push(MessageId.GuildMemberChange, new GuildMemberInfoChangeNtf
                { Info = { new GuildMemberInfo { PlayerID = 1009, Name = "Ida", Level = 2, OfflineTime = -1 } } });
                break;
            case "the notice changes":
                // The notice carries the whole guild, so it begins as a copy and differs in one
                // field. Sent alone, the new text would come without the guild's number and name.
                // There must be a guild already.
                GuildFullInfoNtf guild = world.Social.Guild!.Clone();
                guild.Announce = "Cake on Mondays";
                world.Push(MessageId.GuildInfo, guild);
                break;
            case "Hilda comes":
                world.Push(MessageId.GuildMemberChange, new GuildMemberInfoChangeNtf
                { Info = { new GuildMemberInfo { PlayerID = 1008, Name = "Hilda", Level = 9, OfflineTime = -1 } } });
                break;
            case "Ben is no friend any more":
                // The client learns of the lost friend by asking again: the new list names Emil
                // alone, and Load fetches it.
                _world.Server.Services["FriendService.fetchFriendsInfo"] =
                    ScriptedServer.Map(("Friends", new object[] { Emil }));
                _game.Get<Friends>().Load();
                break;
            case "nobody asks any more":
                // The list is emptied on both sides. If the server kept its answer, Load would
                // bring the askers back.
                world.Social.FriendRequests.Clear();
                _world.Server.Services["FriendService.fetchApplicants"] = null;
                _game.Get<Friends>().Load();
                break;
            case "Gero asks":
                Service("FriendService.onFriendApply", MiniPack.Serialize(new object[] { Gero }));
                break;
            case "a letter comes":
                Letters(letters => letters.Prepend(Letter("newest", "Latest")));
                break;
            // This catches phrases with a number in front: "30 letters come" adds Letter 1 to
            // Letter 30 behind those that are there. The first word has to be a whole number, or
            // Parse throws.
            case var _ when what.EndsWith(" letters come", StringComparison.Ordinal):
                int more = int.Parse(what.Split(' ')[0], CultureInfo.InvariantCulture);
                Letters(letters => letters.Concat(Enumerable.Range(1, more).Select(i => Letter($"{i}", $"Letter {i}"))));
                break;
            case "the letter is over":
                // The values are objects, so Equals compares the text; the sign != would compare
                // references.
                Letters(letters => letters.Where(letter => !Equals(((Dictionary<string, object?>)letter)["MailId"], "read")));
                break;
            case "Emil is no friend any more":
                _world.Server.Services["FriendService.fetchFriendsInfo"] =
                    ScriptedServer.Map(("Friends", new object[] { Ben }));
                _game.Get<Friends>().Load();
                break;
            case "two teas are drunk":
                // The stack is set to 5 and not lowered by two, so playing the phrase twice
                // changes nothing more.
                Goods(PackType.Item, things => things[12].Stack = 5);
                break;
            case "one apple is left":
                Goods(PackType.Item, things => things[11].Stack = 1);
                break;
            case "he has sorted his things":
                // The order is turned round, 13 before 12 before 11, so that a screen which still
                // goes by number can be told from one that follows it.
                Sync(MessageId.SyncItems, me.Bag, bag => bag.PackInfo[(int)PackType.Item].SortedIndex.Add(
                    new Dictionary<long, long> { [13] = 1, [12] = 2, [11] = 3 }));
                break;
            case "the boots are gone":
                Goods(PackType.Equip, things => things.Remove(22));
                break;
            case "he has nothing to wear":
                Goods(PackType.Equip, things => things.Clear());
                break;
            case "the apples are gone":
                Goods(PackType.Item, things => things.Remove(11));
                break;
            case "the sword is gone":
                Goods(PackType.Equip, things => things.Remove(21));
                break;
            case "the money is spent":
                // Two currencies go down to 5 in one message, so whichever of them pays, there is
                // little left.
                Sync(MessageId.SyncItems, me.Bag, bag => (bag.Currency[1], bag.Currency[3]) = (5, 5));
                break;
            case "another quest is over":
                Sync(MessageId.SyncTasks, me.Tasks, tasks => tasks.Infos.Remove(103));
                break;
            case "the man in the tent waits":
                Sync(MessageId.SyncTasks, me.Tasks, tasks => tasks.Infos[103].Status = TaskState.Running);
                break;
            case "the soup is over":
                Sync(MessageId.SyncTasks, me.Tasks, tasks => tasks.Infos.Remove(104));
                break;
            case "the soup is cooked":
                Sync(MessageId.SyncTasks, me.Tasks, tasks => tasks.Infos[104].Status = TaskState.Finish);
                break;
            case "the last note is found":
                Sync(MessageId.SyncActivities, me.Activities, all =>
                {
                    // The chapter and its notes belong to the copy that Sync hands in. The third
                    // value of note 7 and all clues of chapter 2 are set together, so one message
                    // completes the chapter.
                    PlayerSeasonEveChapterInfo song = all.ActivityInfo[117].ActivityParam.SeasonEve.ChapterInfo[2];
                    song.Notes[7] = 3;
                    _game.Get<SeasonEve>().Clues(2).ForEach(clue => song.Clues[clue] = true);
                });
                break;
            default:
                // A phrase that is misspelt fails the test. Otherwise the row would go on as if
                // nothing had happened, and might pass.
                Assert.Fail($"Nobody knows how '{what}' happens.");
                break;
        }
        // Cases that end with break come here. The frame lets the screens see the change and ask
        // for what they need before the waiting begins.
        desk.Frame();
        // Plain windows look again as they are drawn, and whoever asks for names asks twice.
        _ = desk.Texts;
        AwaitAll(desk);
        AwaitAll(desk);
    }
}
