/*
 * Tests buttons and news while the scene is running. Live fills the scene with creatures and an
 * NPC and hangs a Visit on the desk's tick, so that walking, striking and meeting go on between
 * the taps. WorldButtons lists what the server must hear in that state, and News lists messages
 * pushed the other way, with the text each must bring to the screen. The journey to another scene
 * has a world to itself.
 */
using Google.Protobuf;
using Proxa;
using Sarvo.IM;
using Vantor.Client.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>The world goes on while one taps: one walks, strikes and is spoken to.</summary>
public sealed partial class ButtonTests
{
    /// <summary>
    /// Hog is the creature that a blow must choose. Live also uses its two neighbours, 70 for the
    /// fallen one and 72 for the one farther off.
    /// </summary>
    private const int Hog = 71, Strike = 1000001, Gate = 8;

    /// <summary>Among creatures: one that has fallen lies nearer than the nearest, and another one is farther away.</summary>
    private const string Hunting = ", hunting";

    public static TheoryData<string, string, uint, IMessage?> WorldButtons => new()
    {
        { Main + Hunting, "PeaceItem_ClickEvent", MessageId.CastSkill, Blow(Strike) },
        { Plain + Main + Hunting, "ATTACK", MessageId.CastSkill, Blow(Strike) },
        { Plain + Main + Hunting, "Whack", MessageId.CastSkill, Blow(Whack * 10 + 1) },
        { Plain + Main + Hunting, "Deep Breath", MessageId.CastSkill, Cast(DeepBreath) },
        { Main + Hunting, "[Favour]  A Garden With Feet > Accept", MessageId.AcceptTask, new TaskAcceptReq { Id = 101 } },
        { "a gate" + Hunting, "", MessageId.NpcInteraction, Meeting(Gate) },
        { "a balloon" + Hunting, "Clover Meadow", MessageId.NpcInteraction, Meeting(Interaction.Teleport, to: 102) },
        { "a merchant" + Hunting, "Shop > Harbour Blade > Buy", MessageId.BuyCommodity,
            new BuyCommodityReq { CommodityId = 1104, Count = 1, Price = 320, NpcId = Merchant } },
        { Quests + Hunting, "[Favour] Soup Waits for Nobody > Go > Give me the bowl!", MessageId.FinishDialogue,
            new ClientNpcInteractReq { NpcUid = Near, DialogID = 3106 } },
    };

    /// <summary>
    /// The role rows differ from the player's level 60 and job level 50 in one value each, so each
    /// must bring its own line and not the other's.
    /// </summary>
    public static TheoryData<uint, IMessage, string> News => new()
    {
        { MessageId.ReviveInfo, new SyncClientPlayerReviveInfoNtf { BDead = true }, "Revive" },
        { MessageId.Error, new APIErrorMsg { OriginMsgId = MessageId.ChatSend, ErrorCode = 102 }, "Too far away." },
        { MessageId.PartyInvitation, PartyOf(9), "Ben has invited you to join a Party." },
        { MessageId.GuildInvitation, IntoGuild(Ben, Gulls, 3), "Gulls" },
        { MessageId.SyncRole, new RoleBaseInfo { Id = Ann, Career = Warden, Level = 61, JobLevel = 50, Sex = 1 },
            "Base level up! Lv.61" },
        { MessageId.SyncRole, new RoleBaseInfo { Id = Ann, Career = Warden, Level = 60, JobLevel = 51, Sex = 1 },
            "Job level up! Job Lv.51" },
        { MessageId.Reward, new GetRewardNotify { Rewards = { Thing(1, 100, 30), Thing(1, 101, 10) } },
            "+30 Base EXP   +10 Job EXP" },
        { MessageId.ChatLine, new NotifyNewTextChatMessage
            { Msg = new TextChatMessage { SenderId = $"{Ben}", ReceiveId = "4_101001", Content = "Soup!" } },
            "Ben: </color>Soup!" },
    };

    [Theory]
    [MemberData(nameof(News))]
    public async Task One_reads_what_the_server_tells(uint id, IMessage news, string text)
    {
        GameDataStore data = await Content;
        using var desk = new Desk { FramesOfPatience = Patience };
        UiContext game = Open(desk, data, Main + Hunting);
        desk.Frame();
        // The body depends on the kind of news. A chat line has eight bytes ahead of its message,
        // a role is sent as the difference from the one now held, and everything else is the plain
        // message.
        _world.Server.Push(id, id switch
        {
            MessageId.ChatLine => [4, 0, 0, 0, 0, 0, 0, 0, .. news.ToByteArray()],
            MessageId.SyncRole => SyncIncrement.Between(game.Me.Role.Value, news, 2),
            _ => news.ToByteArray(),
        });
        // Some news appears on a panel and some as a passing message, so both are searched.
        string Read() => $"{desk.Texts} | {game.Messages.Now}";
        desk.Until(() => Read().Contains(text, StringComparison.Ordinal), () => $"One reads: {Read()}");
    }

    [Fact]
    public async Task Whoever_travels_speaks_to_those_who_are_there()
    {
        // Whoever is tried next is where he was.
        var own = new World();
        // This world is no fixture, so the test has to start it and dispose of it by itself.
        await own.InitializeAsync();
        await new ButtonTests(own).TravelAsync();
        await own.DisposeAsync();
    }

    private async Task TravelAsync()
    {
        GameDataStore data = await Content;
        using var desk = new Desk { FramesOfPatience = Patience };
        UiContext game = Open(desk, data, Main + Hunting);
        _world.Server.Push(MessageId.SwitchScene, new SwitchSceneLineResp { SceneEntry = 102, SceneID = 102001 }.ToByteArray());
        // The new scene comes in steps. Tapping waits until the entry has changed, the player's
        // own entity is there and the ground can be walked.
        desk.Until(() => game.World.SceneEntry == 102 && game.World.Self is not null && game.Player.Nav is not null);
        Tap(desk, "ChatBox > Nearby > Chat_TInputField > 'Soup!' > Send");
        desk.Until(() =>
        {
            Listen(MessageId.ChatSend, new SendTextChatMessageRequest());
            return _heard.Count > 0;
        });
        // The line must be addressed to "4_102001", the scene just entered, and must have been
        // said once.
        Assert.Equal($"{MessageId.ChatSend} {Line(2, "4_102001", "Soup!")}", Assert.Single(_heard));
    }

    /// <summary>
    /// The target and its place repeat what Live sets up: the hog, two ahead of Here along Z.
    /// Moving it there means changing it here.
    /// </summary>
    private static CastSkillReq Blow(int skill) =>
        new() { SkillId = skill, TargetId = Hog, TargetsId = { Hog }, TargetPos = new Vec3 { X = Here.X, Z = Here.Z + 2 } };

    /// <summary>All that goes on in a visit, while the screens are tapped.</summary>
    private void Live(Desk desk, UiContext game)
    {
        // What others were told is no news.
        while (_world.Client.Inbox.TryDequeue(out _))
        {
        }
        // The fallen creature lies at distance 1, the hog at 2 and the other at 8. Choosing merely
        // the nearest would hit the fallen one, and so a blow at the hog shows that the dead are
        // passed over.
        foreach (var (uid, away) in new[] { (Hog - 1, 1), (Hog + 1, 8), (Hog, 2) })
            game.World.Push(MessageId.ViewChange, new AoIViewChangeData
            {
                Bases = { new EntityBase
            {
                Uuid = (ulong)uid, EntityType = WorldEntity.Monster, EntityTemplateID = 3001,
                MovementInfo = new MovementInfo { Pos = new Vec3 { X = Here.X, Z = Here.Z + away } }
            } }
            });
        // Possible after the push alone, since that is what puts the creature into the world.
        game.World.Entities[Hog - 1].Dead = true;
        game.World.Entities[Near] =
            new WorldEntity { Uid = Near, Kind = WorldEntity.Npc, TemplateId = Granny, X = Here.X - 5, Z = Here.Z };
        // Joins walking to talking: when the player reaches an NPC, the meeting begins without
        // another tap.
        game.Player.NpcReached += game.Get<Encounters>().Meet;
        // To enter is no journey.
        game.World.Notices.Enqueue(new SceneChangeNotice { Switch = new SwitchSceneLineResp() });
        var visit = new Visit(game);
        // From here on each tick of the desk's host moves the visit on, with the stick as it
        // stands at that moment.
        desk.Host.Tick = () => visit.Tick(game.Stick);
    }
}
