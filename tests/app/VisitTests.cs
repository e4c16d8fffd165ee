using Google.Protobuf;
using Proxa;
using Sarvo.IM;
using Vantor.Client.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>What goes on in the world by itself, whatever comes first.</summary>
public sealed class VisitTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    private const int Crier = 2001, Novice = 1000, Lampwright = 1002;

    [Fact]
    public async Task Whoever_appears_beside_the_player_calls_out_from_his_first_line_on()
    {
        GameDataStore data = await Desk.ForeignAsync($$"""
            { "npcfn": { "{{Crier}}": { "ia": [5] } }, "interact": { "5": { "a": [["4001", "1"]], "m": [1] } },
              "dialogues": { "1": [{ "t": "Soup!" }, { "t": "Fresh soup!" }] } }
            """);
        using var desk = new Desk();
        using Visit visit = Begin(desk, data, x: 500);
        visit.Game.Get<Encounters>().Screens = new PeopleScreens(visit.Game, new Faces());
        visit.Game.World.Entities[7] = new WorldEntity { Uid = 7, Kind = WorldEntity.Npc, TemplateId = Crier, X = 501 };
        visit.Tick(default);
        Assert.Contains(desk.Host.Scene.Root.Collect<Label>(), label => label.Text == "Soup!");
    }

    /// <summary>Where the server doesn't say with what, or the skill not how far, the job does.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(5)]
    public async Task Whoever_learns_another_job_strikes_as_far_as_it_does(int attack)
    {
        GameDataStore data = await Desk.ForeignAsync("{}");
        using var desk = new Desk();
        using Visit visit = Begin(desk, data, x: 0);
        float Reach(int career)
        {
            visit.Game.Me.Role.Value.Career = career;
            visit.Tick(default);
            return visit.Game.Player.NormalReach;
        }
        visit.Game.Me.Skills.Value.CurrentAtkSkillId = attack;
        Assert.Equal((3, 7), (Reach(Novice), Reach(Lampwright)));
    }

    [Fact]
    public async Task What_comes_before_the_players_own_figure_is_about_him_all_the_same()
    {
        GameDataStore data = await Desk.ForeignAsync("{}");
        using var server = new ScriptedServer();
        using var client = new GameClient(server.Address, ScriptedServer.Pem);
        await client.LoginAsync("ann", "secret");
        await client.EnterGateAsync();
        using var desk = new Desk();
        using var visit = new Visit(desk.Game(client, new WorldState(() => desk.Host.Clock.Real), data));
        // What he said last time, and a skill that he used then.
        var line = new TextChatMessage { SenderId = "1001", ReceiveId = "8", Content = "hi" };
        byte[] said = new NotifyNewTextChatMessage { Msg = line }.ToByteArray();
        server.Push(MessageId.ChatLine, [4, 0, 0, 0, 0, 0, 0, 0, .. said]);
        var rests = new SkillCdNotify { Uuid = 1001, Infos = { new SkillCdInfo { SkillId = 5, CdEndTimestampMs = 60_000 } } };
        server.Push(MessageId.SkillCooldown, rests.ToByteArray());
        Task entering = visit.EnterAsync(1001);
        desk.Until(() => entering.IsCompleted);
        visit.Tick(default);
        Assert.Equal([new Whisper(8, true, "hi")], visit.Game.World.Social.Whispers);
        Assert.Equal([5L], visit.Game.Me.SkillCooldowns.Keys);
    }

    [Fact]
    public async Task Whoever_leaves_the_world_is_remembered_as_he_looked_then()
    {
        GameDataStore data = await Desk.ForeignAsync("{}");
        using var desk = new Desk();
        Settings settings;
        using (Visit visit = Begin(desk, data, x: 0))
        {
            settings = visit.Game.Settings;
            visit.Game.Me.Role.Value.Id = 1001;
            visit.Game.World.Push(MessageId.OwnEntity,
                new EntitySelf { Base = new EntityBase { Uuid = 1001, EquipInfo = { 401 } } });
        }
        Assert.Equal([401L], new RoleLooks(settings).Of(1001).Equip);
    }

    /// <summary>What he strikes with by itself may fail without a word.</summary>
    [Theory]
    [InlineData(1.4, true)]
    [InlineData(1.6, false)]
    public async Task Whoever_has_just_used_a_skill_reads_why_it_fails(double later, bool told)
    {
        const int deepBreath = 10041;
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        using Visit visit = Begin(desk, data, x: 0);
        visit.Game.Get<PlayerActions>().Cast(data.Rules.Skill(deepBreath)!);
        desk.Host.Clock.Step(later);
        world.Client.Inbox.Add(new ClientEvent(ClientEventKind.Game)
        {
            MsgId = MessageId.CastSkill, Body = [8, Refusal.NotYet]
        });
        visit.Tick(default);
        Assert.Equal(told, visit.Game.Messages.Now.Length > 0);
    }

    private Visit Begin(Desk desk, GameDataStore data, float x)
    {
        var state = new WorldState(() => desk.Host.Clock.Real) { SceneEntry = 101 };
        state.Push(MessageId.OwnEntity, new EntitySelf
        {
            Base = new EntityBase { Uuid = 1001, MovementInfo = new MovementInfo { Pos = new Vec3 { X = x } } }
        });
        while (world.Client.Inbox.TryDequeue(out _))
        {
        }
        return new Visit(desk.Game(world.Client, state, data));
    }
}
