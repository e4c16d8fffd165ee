using System.Numerics;
using Google.Protobuf;
using OrrinKRAE.Server.Tests;
using Proxa;
using Sarvo.IM;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>
/// Where several subjects begin, and what happens to all of them. They are properties: rows are written before fields below them.
/// </summary>
public static class Situations
{
    public const int Tobb = 2003, Granny = 2004, Hog = 71, FartherHog = Hog + 1;

    public static Start Main => new(now =>
    {
        if (now.Desk.Plain is not null)
            return;
        now.Game.Ui.Open(new MainHud(now.Game));
        now.Game.Ui.Open(new DeathPanel(now.Game));
    });

    /// <summary>Somebody is spoken to, or something is used, while another one of his kind is nearer.</summary>
    public static Start Meeting(int who) => new(now =>
    {
        long uid = Somebody(now, who).Uid;
        if (now.Desk.Host.Tick is null)
            now.Game.Get<Encounters>().Meet(uid);
        else
            now.Game.Get<PlayerActions>().Approach(uid);
    });

    /// <summary>One plays a tune on it, note by note.</summary>
    public static Start SingingStone => new(now => now.Game.Ui.Open(new MusicGamePanel(now.Game, 1, Near, 143)));

    /// <summary>Somebody invites her, and she is asked.</summary>
    public static Start Invited(Turn invitation) => new(now =>
    {
        invitation(now);
        now.Desk.Until(() =>
        {
            now.Game.Get<Invitations>().Tick();
            return now.Game.Questions.Asking;
        }, "She isn't asked about the invitation.");
    });

    /// <summary>A quest's own words.</summary>
    public static Start TalkWith(int who, int dialogue, int quest) => new(now =>
        now.Game.Get<Encounters>().Screens!.Talk(new DialogueRun(now.Game, Somebody(now, who), dialogue, quest)));

    private static WorldEntity Somebody(Sitting now, int who)
    {
        now.Game.World.Entities[Near + 1] = new WorldEntity
        { Uid = Near + 1, Kind = WorldEntity.Npc, TemplateId = who, X = Here.X, Z = Here.Z };
        return now.Game.World.Entities[Near] = new WorldEntity { Uid = Near, Kind = WorldEntity.Npc, TemplateId = who };
    }

    /// <summary>She has neither a party nor a guild.</summary>
    public static Turn Alone => now => (now.Game.World.Social.Party, now.Game.World.Social.Guild) = (null, null);

    public static Turn Young => now => (now.Game.Me.Role.Value.Level, now.Game.Me.Role.Value.JobLevel) = (1, 1);

    public static Turn Novice => now => now.Game.Me.Role.Value.Career = GameRules.NoviceCareer;

    /// <summary>She has little left of everything that one can spend.</summary>
    public static Turn Poor => now =>
    {
        PlayerState me = now.Game.Me;
        (me.Bag.Value.Currency[1], me.Bag.Value.Currency[3]) = (320, 10);
        me.Mounts.Value.MountIds.Clear();
        me.CurrentSkillPlan!.SkillPoints.Clear();
        me.Lottery.Value.LotteryPool[201].DailyCount = 115;
        (me.CurrentStatPlan!.AttrPoints, me.CurrentStatPlan.BaseProperty[1]) = (0, SharedRules.FirstStat);
        me.Activities.Value.ActivityInfo[117].ActivityParam.SeasonEve.ClaimedReward.Add(
            new Dictionary<long, bool> { [2] = true, [3] = true });
    };

    /// <summary>Whatever is wished is refused.</summary>
    public static Turn Refused => now =>
    {
        now.Server.Reply = heard => (heard.Id,
            (heard.Id == MessageId.Lottery ? null : Grant.Answer(heard))?.ToByteArray() ?? Grant.Refusing(heard.Id));
        foreach (string deed in Grant.Deeds.Keys)
            now.Server.Services[deed] = ScriptedServer.Map(("Ret", new object[] { false, "Refused by hand." }));
    };

    /// <summary>It may be wished, but those whom it is about say no.</summary>
    public static Turn Declined => now =>
        now.Server.Reply = heard => (heard.Id, (Grant.Declining(heard.Id) ?? Grant.Answer(heard))?.ToByteArray() ?? []);

    /// <summary>From now on the server has nothing more of all that it lists.</summary>
    public static Turn AllIsGone => now =>
    {
        var before = now.Server.Reply;
        now.Server.Reply = heard => Grant.Questions.Contains(heard.Id) ? (heard.Id, []) : before(heard);
        foreach (string list in (string[])["NameService.getUidByName", "FriendService.fetchFriendsInfo",
            "FriendService.fetchApplicants", "MailService.getUserMailList"])
            now.Server.Services[list] = null;
    };

    public static Turn NobodyAnswers => now => now.Server.Speaks.Reset();

    public static Turn AllIsAnswered => now => now.Server.Speaks.Set();

    /// <summary>She went away and comes back.</summary>
    public static Turn ComesBack => now => now.Place!.Open(now);

    /// <summary>She may get up at once.</summary>
    public static Turn Falls => now =>
    {
        now.Game.World.Push(MessageId.ReviveInfo, new SyncClientPlayerReviveInfoNtf { BDead = true });
        now.Game.ReviveAt = DateTimeOffset.MinValue;
    };

    /// <summary>A level more of everything, and what it gives.</summary>
    public static Turn Grows => now =>
    {
        now.Sync(MessageId.SyncRole, now.Game.Me.Role, role => (role.Level, role.JobLevel) = (61, 51));
        now.Sync(MessageId.SyncStats, now.Game.Me.StatPlans, stats => stats.AllPlanBaseProperty[2].AttrPoints = 31);
    };

    /// <summary>The last of what she can pay with is gone.</summary>
    public static Turn MoneyIsSpent => now => now.Sync(MessageId.SyncItems, now.Game.Me.Bag, bag =>
        (bag.Currency[1], bag.Currency[3]) = (5, 5));

    public static Turn SomebodySpeaks => now =>
        now.Game.Get<Encounters>().Screens!.Talk(new DialogueRun(now.Game, null, 3017, 17));

    /// <summary>
    /// Among creatures, while the world goes on: one that has fallen lies nearer than the nearest, and another one is farther
    /// away. Granny Fennel and Ben are there, too.
    /// </summary>
    public static Turn Hunting => now =>
    {
        WorldState world = now.Game.World;
        foreach (var (uid, away) in new[] { (Hog - 1, 1), (FartherHog, 8), (Hog, 2) })
        {
            var place = new MovementInfo { Pos = new Vec3 { X = Here.X, Z = Here.Z + away } };
            world.Push(MessageId.ViewChange, new AoIViewChangeData
            {
                Bases = { new EntityBase
                { Uuid = (ulong)uid, EntityType = WorldEntity.Monster, EntityTemplateID = 3001, MovementInfo = place } }
            });
        }
        world.Entities[Hog - 1].Dead = true;
        GrannyIsThere(now);
        world.Entities[Ben] = new WorldEntity { Uid = Ben, Kind = WorldEntity.Player, Name = "Ben", Level = 33, X = 20 };
        now.Live();
    };

    public static Turn GrannyIsThere => now => now.Game.World.Entities[Near] =
        new WorldEntity { Uid = Near, Kind = WorldEntity.Npc, TemplateId = Granny, X = Here.X - 5, Z = Here.Z };

    /// <summary>The farther one is chosen.</summary>
    public static Turn ChoosesTheFarther => now => now.Game.Player.Select(FartherHog);

    /// <summary>Numbers press what stands in a row, as fingers do.</summary>
    public static Turn Presses(params int[] numbers) => now =>
    {
        now.Desk.Wait(10);
        foreach (int number in numbers)
        {
            now.Desk.Ui.Count(number);
            now.Desk.Frame();
        }
    };

    /// <summary>What the server tells, as it comes to whoever stands in the world.</summary>
    public static Turn Told(uint id, IMessage news) => now => now.Game.World.Push(id, news);

    /// <summary>What is whispered to somebody.</summary>
    public static Wish To(int whom, string text) => Spoken(1, $"{whom}", text);

    public static Wish Spoken(uint kind, string to, string text) => new(MessageId.ChatSend,
        new SendTextChatMessageRequest { ReceiveId = to, ChatType = kind, Content = text });

    public static NpcInteractionReq Asked(int about, int to = 0) =>
        new() { NpcUid = Near, InteractionId = about, Pos = Here, SceneConfigId = 101, TargetSceneEntry = to };

    public static Turn CleoWhispers => now => now.Game.World.Social.AddWhisper(Cleo, false, "Cake?");

    /// <summary>Two have whispered with her, Cleo as the last one. Dora and Ben have greeted everybody.</summary>
    public static Turn Whispered => now =>
    {
        SocialState social = now.Game.World.Social;
        social.AddWhisper(Emil, false, "Soup?");
        social.AddWhisper(Emil, true, "Yes!");
        social.AddWhisper(Cleo, false, "Tea?");
        var chat = now.Game.Get<ChatLog>();
        foreach (int somebody in (int[])[Dora, Ben])
            chat.Push(new ChatLine(ChatChannel.Nearby, somebody, $"{somebody}", "Hello!", false));
        chat.Push(new ChatLine(ChatChannel.Nearby, Ann, "Ann", "Yes!", true));
    };

    /// <summary>It comes on the line, as all news do.</summary>
    public static Turn Hears(uint id, IMessage news) => now => now.Server.Push(id, id switch
    {
        MessageId.ChatLine => [4, 0, 0, 0, 0, 0, 0, 0, .. news.ToByteArray()],
        MessageId.SyncRole => Server.SyncIncrement.Between(now.Game.Me.Role.Value, news, 2),
        _ => news.ToByteArray(),
    });

    /// <summary>Her own record says that she has one, but no more has come of it yet.</summary>
    public static Turn HerGuildIsUnknown => now =>
    {
        now.Game.World.Social.Guild = null;
        now.Game.World.PushRecord(MessageId.SyncGuild, new DBRoleGuildInfo { GuildId = Gulls });
    };

    public static Turn HerGuildIsTold => Told(MessageId.GuildInfo, Begin().Social.Guild!);

    public static Turn TheGuildEnds => Told(MessageId.GuildInfo, new GuildFullInfoNtf());

    public static Turn IsABeginner => now =>
        now.Sync(MessageId.SyncFunctions, now.Game.Me.Functions, open =>
        {
            foreach (int function in (int[])[Functions.Bag, Functions.Trade, Functions.AutoBattle])
                open.FunctionOpenInfos[function] = false;
        });

    public static TaskDeliveryReq HandedIn(int quest, int to) =>
        new() { Req = { new TaskDeliverySingleReq { Id = quest, NpcId = to } } };

    /// <summary>With a finger that goes sideways, and not with one that goes up.</summary>
    public static Turn TheFigureTurns => now =>
    {
        now.Desk.Until(() => now.Desk.Seen<UiModelPreview>().Any());
        now.Desk.Host.Frame(1);
        Quad corners = now.Desk.Seen<UiModelPreview>().First().Object.Rect!.Corners;
        Vector2 middle = (corners.A + corners.C) / 2;
        Quaternion Turned() => now.Desk.Host.Scene.Root.FindNamed("turn")!.Placement.LocalRotation;
        Quaternion before = Turned();
        now.Desk.Host.Input.Press(0, middle);
        foreach (Vector2 way in (Vector2[])[new(0, 50), new(0, 100)])
        {
            now.Desk.Host.Input.Move(0, middle + way);
            now.Desk.Frame();
        }
        Assert.Equal(before, Turned());
        now.Desk.Host.Input.Move(0, middle + new Vector2(100, 100));
        now.Desk.Frame();
        Assert.NotEqual(before, Turned());
    };

    public static Turn IsElsewhere => Told(MessageId.SwitchScene, new SwitchSceneLineResp { SceneEntry = 102 });

    public static Wish PutOn(long thing, EquipGridType where = EquipGridType.Shoes) =>
        Wear(thing, where, EquipItemOprType.EquipOprTypeEquip);

    public static Wish TakeOff(long thing, EquipGridType where = EquipGridType.Shoes) =>
        Wear(thing, where, EquipItemOprType.EquipOprTypeUnEquip);

    private static Wish Wear(long thing, EquipGridType where, EquipItemOprType how) =>
        new(MessageId.EquipItem, new EquipItemOprReq { Opr = how, Pos = where, ItemGUID = thing });

    public static Turn Goods(PackType pack, Action<IDictionary<long, ItemBaseInfo>> change) => now =>
        now.Sync(MessageId.SyncItems, now.Game.Me.Bag, bag => change(bag.PackInfo[(int)pack].Items));

    public static Turn TheApplesAreGone => Goods(PackType.Item, things => things.Remove(Apples));

    public static Turn TheSwordIsGone => Goods(PackType.Equip, things => things.Remove(Sword));

    public static Turn TwoTeasAreDrunk => Goods(PackType.Item, things => things[Teas].Stack = 5);

    /// <summary>Whoever has walked up to somebody speaks to him from there.</summary>
    public static NpcInteractionReq Beside(int about) => new(Asked(about)) { Pos = new Vec3() };

    public static Turn ReadsALetter => now =>
    {
        var letter = new MailEnvelopePanel(now.Game);
        letter.TakeJump(["1", "12"], MinigameCaller.None);
        now.Game.Ui.Open(letter);
    };

    /// <summary>With its music a place has all its sounds. It plays no more then, but may still fade away.</summary>
    public static Turn TheSoundsAreThere => now =>
    {
        float[] heard = new float[Mixer.Rate / 10];
        now.Desk.Until(() =>
        {
            now.Game.Sound.PlayMusic(now.Game.World.SceneEntry);
            now.Desk.Mixer.Mix(heard);
            return Array.Exists(heard, sample => sample != 0);
        });
        now.Game.Sound.SetMusic(false);
    };

    public static Turn OneHears(string sound) => now =>
    {
        float[] heard = new float[Mixer.Rate / 10], wanted = [.. SoundClip.Read(File.ReadAllBytes(
            Path.Combine(ServerFixture.Content, "sound", sound))).Samples.Take(heard.Length)];
        // Others have next to nothing in common with it.
        static double Alike(float[] one, float[] other) =>
            one.Zip(other, (first, second) => (double)first * second).Sum();
        bool begun = false;
        now.Desk.Until(() =>
        {
            now.Desk.Mixer.Mix(heard);
            return begun |= Alike(heard, wanted) > Alike(wanted, wanted) / 2;
        }, $"One doesn't hear {sound}.");
    };

    public static Wish Blow(int skill, int who = Hog, int away = 2) => new(MessageId.CastSkill, new CastSkillReq
    { SkillId = skill, TargetId = who, TargetsId = { who }, TargetPos = new Vec3 { X = Here.X, Z = Here.Z + away } });
}
