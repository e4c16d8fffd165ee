/*
 * Drives a visit to the game world and checks what the player would see, hear and be told. Begin
 * gives a Visit on the fixture's client, with the player placed in scene 101; one test logs in at
 * a server of its own instead. The tests push server messages, fill the client's inbox or queue
 * notices, and let them take effect through Tick or the desk's frames. The fixture is shared
 * within the class, so Begin empties the inbox, and whoever holds the server back must let it go.
 */
using System.Numerics;
using Google.Protobuf;
using OrrinKRAE.Server.Tests;
using Proxa;
using Sarvo.IM;
using Vantor.Client.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>What goes on in the world by itself, whatever comes first.</summary>
public sealed class VisitTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    private const int Crier = 2001, Novice = 1000, Lampwright = 1002;

    /// <summary>
    /// The NPC's own action names dialogue 1, so he begins with Soup!. The action run by hand below
    /// names dialogue 2, so Cake! has to take its place.
    /// </summary>
    [Fact]
    public async Task Whoever_appears_beside_the_player_calls_out_from_his_first_line_on()
    {
        GameDataStore data = await Desk.ForeignAsync($$"""
            { "npcfn": { "{{Crier}}": { "ia": [5] } }, "interact": { "5": { "a": [["4001", "1"]], "m": [1] } },
              "dialogues": { "1": [{ "t": "Soup!" }, { "t": "Fresh soup!" }], "2": [{ "t": "Cake!" }] } }
            """);
        // Disposal runs in reverse order, so the visit ends while the desk under it still exists.
        using var desk = new Desk();
        using Visit visit = Begin(desk, data, x: 500);
        visit.Game.Get<Encounters>().Screens = new PeopleScreens(visit.Game, new Faces());
        visit.Game.World.Entities[7] = new WorldEntity { Uid = 7, Kind = WorldEntity.Npc, TemplateId = Crier, X = 501 };
        // Another one of his kind is too far away to be the one who calls.
        visit.Game.World.Entities[8] = new WorldEntity { Uid = 8, Kind = WorldEntity.Npc, TemplateId = Crier, X = 530 };
        // Each question costs one tick, so asking also moves the visit on.
        bool Hears(string words)
        {
            visit.Tick(default);
            return desk.Host.Scene.Root.Collect<Label>().Exists(label => label.Text == words);
        }
        Assert.True(Hears("Soup!"));
        // What he has to say next doesn't wait for the rest of it. When it is over he may say it again.
        for (int i = 0; i < 2; i++)
        {
            visit.Game.Get<MinigameActions>().TryRun(["4001", "2"], new MinigameCaller { NpcUid = 7, NpcId = Crier });
            Assert.True(Hears("Cake!"));
            // Over his head.
            Quad words = desk.Host.Scene.Root.Collect<Label>().Find(label => label.Text == "Cake!")!.Object.Rect!.Corners;
            // The middle of the label, as the mean of two corners, has to lie within 60 of a point
            // 70 above his feet on the screen.
            Vector3 feet = visit.Game.View.Cam.ToScreen(new(501, 0, 0));
            Assert.InRange(Vector2.Distance((words.A + words.C) / 2, new Vector2(feet.X, feet.Y + 70)), 0, 60);
            desk.Frame(60);
            Assert.False(Hears("Cake!") || Hears("Soup!"));
        }
    }

    /// <summary>Where the server doesn't say with what, or the skill not how far, the job does.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(5)]
    public async Task Whoever_learns_another_job_strikes_as_far_as_it_does(int attack)
    {
        // The data holds no skill, so skill 5 has no reach to give, and 0 names none. Either way
        // the job has to decide.
        GameDataStore data = await Desk.ForeignAsync("{}");
        using var desk = new Desk();
        using Visit visit = Begin(desk, data, x: 0);
        float Reach(int career)
        {
            // The job changes within one visit, so the reach must follow on the next tick: 3 for
            // the novice, then 7.
            visit.Game.Me.Role.Value.Career = career;
            visit.Tick(default);
            return visit.Game.Player.NormalReach;
        }
        visit.Game.Me.Skills.Value.CurrentAtkSkillId = attack;
        Assert.Equal((3, 7), (Reach(Novice), Reach(Lampwright)));
    }

    /// <summary>
    /// Both messages must be sent before the visit enters and knows that the player is 1001, hence
    /// a server and a login of its own.
    /// </summary>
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
        // Frames have to go on while he enters, so the task is watched from the loop and not
        // awaited.
        desk.Until(() => entering.IsCompleted);
        visit.Tick(default);
        Assert.Equal([new Whisper(8, true, "hi")], visit.Game.World.Social.Whispers);
        Assert.Equal([5L], visit.Game.Me.SkillCooldowns.Keys);
    }

    /// <summary>
    /// The look is in the settings at the latest when the visit is disposed, so the check stands
    /// behind the using block. A new RoleLooks reads it back, which shows that it doesn't live in
    /// the visit alone.
    /// </summary>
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

    [Fact]
    public async Task Whatever_fails_on_the_way_the_player_arrives()
    {
        GameDataStore data = await Desk.ForeignAsync("{}");
        using var desk = new Desk();
        // Nothing plays the music of the next place.
        using Visit visit = Begin(desk, data, x: 0, mute: true);
        // The first switch counts as the entry's own, so it takes a second one to send him on a
        // journey to 102.
        for (int i = 0; i < 2; i++)
            visit.Game.World.Push(MessageId.SwitchScene, new SwitchSceneLineResp { SceneEntry = 102 });
        // Else he may arrive before anybody looks.
        world.Server.Speaks.Reset();
        visit.Tick(default);
        // Read while the server is held back, because it falls to 0 on arrival.
        long destination = visit.Destination;
        // Released before the assertion, so that a failure there doesn't leave the shared server
        // silent for later tests.
        world.Server.Speaks.Set();
        Assert.Equal(102, destination);
        desk.Until(() => visit.Destination == 0);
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
        // A refusal 1.4 seconds after this cast is still told, one after 1.6 is not, so the limit
        // lies between the two.
        visit.Game.Get<PlayerActions>().Cast(data.Rules.Skill(deepBreath)!);
        desk.Host.Clock.Step(later);
        // Put straight into the inbox, as if the server had sent it. The body is protobuf written
        // by hand: 8 is field 1 shifted left by three with wire type 0, a varint, and its value
        // follows.
        world.Client.Inbox.Add(new ClientEvent(ClientEventKind.Game)
        {
            MsgId = MessageId.CastSkill, Body = [8, Refusal.NotYet]
        });
        visit.Tick(default);
        Assert.Equal(told, visit.Game.Messages.Now.Length > 0);
    }

    /// <summary>It comes before the window, or while one looks at it.</summary>
    [Fact]
    public async Task Whoever_has_played_a_tune_well_sees_what_he_is_given_for_it()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        using Visit visit = Begin(desk, data, x: 0);
        void Give(int count)
        {
            var reward = new GetRewardNotify { Rewards = { new ItemBaseInfo { ItemEntry = 301, Stack = count } } };
            world.Client.Inbox.Add(new ClientEvent(ClientEventKind.Game)
            {
                MsgId = MessageId.Reward, Body = reward.ToByteArray()
            });
            visit.Tick(default);
        }
        // Created before the first reward but opened after it, so the window has to show what came
        // earlier as well as what comes while it is open.
        var window = new SeasonEveSuccessPanel(visit.Game);
        Give(5);
        Assert.True(desk.Ui.Open(window));
        Give(7);
        desk.Frame();
        // The pattern takes texts of exactly one digit, which picks the counts out of the other
        // labels. A count of 10 or more would be dropped here.
        Assert.Equal(["5", "7"], desk.Seen<Label>().Select(label => label.Text).Where(text => text is [>= '0' and <= '9']));
    }

    [Fact]
    public async Task In_a_fight_one_sees_who_is_hurt_and_whoever_falls_lies_still()
    {
        const int Self = 1001, Hog = 7;
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        using Visit visit = Begin(desk, data, x: 0);
        UiContext game = visit.Game;
        game.World.Entities[Hog] = new WorldEntity { Uid = Hog, Kind = WorldEntity.Monster, TemplateId = 3001, X = 2 };
        UnitView? hog = null;
        desk.Host.Tick = () => visit.Tick(default);
        // The model comes later than the entity, and the clips checked at the end belong to it.
        desk.Until(() => game.View.TryGetView(Hog, out hog) && hog.HasModel);
        // Chosen before he falls, so that the target's return to 0 means something.
        game.Player.Select(Hog);
        foreach (var (from, to, harm) in new[] { (Self, Hog, 30), (Hog, Self, 20) })
            game.World.Push(MessageId.SkillHit,
                new SkillHitInfo { SrcID = from, Dsts = { new DamageInfo { DstID = to, Damage = harm, IsDead = true } } });
        desk.Frame();
        // He isn't offered to get up before the server has said when.
        Assert.Null(game.ReviveAt);
        game.World.Push(MessageId.ReviveInfo, new SyncClientPlayerReviveInfoNtf { BDead = true });
        desk.Frame();
        Assert.NotNull(game.ReviveAt);
        // Single fails when a number is missing or shown twice. Opacity is set to 1 on a copy, so
        // a fading number still compares by its colour.
        Color Of(string harm) => desk.Seen<WorldText>().Single(number => number.Text == harm).Color with { A = 1 };
        Assert.Equal((true, false), (Of("20") == Skin.EnemyHp, Of("30") == Skin.EnemyHp));
        Assert.Equal(0, game.Player.Target);
        Assert.All(hog!.Object.Collect<ClipPlayer>(), clip => Assert.False(clip.Repeats));
    }

    [Fact]
    public async Task Quick_blows_differ_and_go_towards_whom_they_hit_and_he_flinches_unless_he_is_too_great()
    {
        const int Self = 1001, Ann = 8, Hog = 7, King = 9, Strike = 1000001, Struck = 90190;
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        using Visit visit = Begin(desk, data, x: 0);
        UiContext game = visit.Game;
        // The hog at 2 is between the player at 0 and Ann at 4, so these two must strike in
        // opposite directions. The king at 6 is the one too great to flinch.
        foreach (var (uid, x) in new[] { (Self, 0), (Ann, 4) })
            game.World.Entities[uid] =
                new WorldEntity { Uid = uid, Kind = WorldEntity.Player, TemplateId = Novice, Gender = 1, X = x };
        foreach (var (uid, kind, x) in new[] { (Hog, 3001, 2), (King, 3006, 6) })
            game.World.Entities[uid] = new WorldEntity { Uid = uid, Kind = WorldEntity.Monster, TemplateId = kind, X = x };
        desk.Host.Tick = () => visit.Tick(default);
        desk.Until(() => game.View.Views.Count == 4 && game.View.Views.All(unit => unit.HasModel));
        UnitView Of(int uid) => game.View.Views.Single(unit => unit.Uid == uid);
        string Does(int uid) => Of(uid).Object.Collect<ClipPlayer>()[0].Clip!.Name;
        // Strikes the hog count times. A blow lasts 600 ms: clip and direction are read after 0.3
        // seconds, in the middle of it, and another 0.3 let it end before the next. Forward.X is 1
        // for the player, looking from 0 to 2, and -1 for Ann, looking from 4 to 2.
        string[] Blows(int uid, int count) => [.. Enumerable.Range(0, count).Select(_ =>
        {
            game.World.Notices.Enqueue(new CastNotice { SourceId = uid, TargetId = Hog, SkillId = Strike, SkillMs = 600 });
            desk.Frame(0.3);
            string blow = Does(uid);
            Assert.Equal(uid == Self ? 1 : -1, Of(uid).Object.Placement.Forward.X, 0.1f);
            desk.Frame(0.3);
            return blow;
        })];
        string[] own = Blows(Self, 4);
        // Three different blows, then the first again: A, B, C, A.
        Assert.Equal((3, own[0]), (own.Distinct().Count(), own[3]));
        desk.Frame(2);
        // After two seconds of rest his row starts anew with A and B. Ann's blows are A and A:
        // hers don't move on as his do.
        Assert.Equal([own[0], own[1], own[0], own[0]], [.. Blows(Self, 2), .. Blows(Ann, 2)]);

        string[] Flinching()
        {
            // The answer keeps this order, so the hog comes before the player in what is expected
            // below.
            int[] all = [Hog, King, Self];
            foreach (int uid in all)
                game.World.Notices.Enqueue(new DamageNotice { SourceId = Ann, TargetId = uid, ShowPoint = Struck, Amount = 1 });
            desk.Frame(0.1);
            return [.. all.Where(uid => Does(uid).Contains("Receiving", StringComparison.Ordinal)).Select(uid => $"{uid}")];
        }
        // Lets the last strikes end, so that the clips seen next come from the damage.
        desk.Frame(2);
        Assert.Equal([$"{Hog}", $"{Self}"], Flinching());
    }

    [Fact]
    public async Task Whoever_travels_hears_the_music_of_each_place()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        using Visit visit = Begin(desk, data, x: 0);
        // What can be played is read by then.
        desk.Wait(50);
        float[] heard = new float[Mixer.Rate];
        // Uses up the entry's own switch, so that both places in the list are real journeys, the
        // second one back to 101.
        visit.Game.World.Push(MessageId.SwitchScene, new SwitchSceneLineResp { SceneEntry = 101 });
        foreach (var (place, music) in new[] { (102, "bgm_meadow"), (101, "bgm_harbour") })
        {
            visit.Game.World.Push(MessageId.SwitchScene, new SwitchSceneLineResp { SceneEntry = place });
            // Music is expected at half its loudness. Samples are compared exactly, so the check
            // also fails while anything else, such as the last place's music, sounds along.
            float[] beginning = [.. SoundClip.Read(File.ReadAllBytes(Path.Combine(ServerFixture.Content, "sound", music))).Samples
                .Take(heard.Length).Select(sample => sample / 2)];
            // The beginning fills one buffer and is gone with the next, so begun keeps the hit if
            // the condition is asked again.
            bool begun = false;
            desk.Until(() =>
            {
                // The tick goes before the mixing, so music started by it begins with the first
                // sample of the buffer, as the comparison needs.
                visit.Tick(default);
                desk.Mixer.Mix(heard);
                return begun |= heard.SequenceEqual(beginning);
            });
        }
    }

    [Fact]
    public async Task Nothing_of_the_last_place_goes_along_not_even_into_one_without_a_map()
    {
        const int Hog = 7;
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        using Visit visit = Begin(desk, data, x: 0);
        UiContext game = visit.Game;
        // The first switch is that of the entry itself.
        for (int i = 0; i < 2; i++)
            game.World.Push(MessageId.SwitchScene, new SwitchSceneLineResp { SceneEntry = 101 });
        game.World.Entities[Hog] = new WorldEntity { Uid = Hog, Kind = WorldEntity.Monster, TemplateId = 3001, X = 2 };
        desk.Host.Tick = () => visit.Tick(default);
        bool Shown(string name) => desk.Host.Scene.Root.FindNamed(name) is not null;
        // Unit, ground and map must be there first, as must the number below, or their absence at
        // the end would prove nothing.
        desk.Until(() => Shown($"unit {Hog}") && game.Player.Nav is not null && game.View.Map.Grid is not null);
        game.World.Notices.Enqueue(new DamageNotice { SourceId = 1001, TargetId = Hog, Amount = 12 });
        desk.Frame();
        Assert.True(Shown("damage"));
        game.World.Push(MessageId.SwitchScene, new SwitchSceneLineResp { SceneEntry = 999 });
        // Scene 999 brings no grid that could replace the old one, so the old one has to be taken
        // away. This line is the sign that the switch got that far.
        desk.Until(() => desk.Read.Contains("No map data for scene 999.", StringComparison.Ordinal));
        Assert.Equal((false, false, null, null),
            (Shown($"unit {Hog}"), Shown("damage"), game.Player.Nav, game.View.Map.Grid));
    }

    /// <summary>What stands over a head and in which colour, and what one hears: each thing that happens has its own.</summary>
    [Fact]
    public async Task Each_thing_that_happens_is_seen_and_heard_as_what_it_is()
    {
        const int Self = 1001, Hog = 7, LevelGlow = 99001, Pebble = 90380;
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        using Visit visit = Begin(desk, data, x: 0);
        UiContext game = visit.Game;
        game.World.Entities[Hog] = new WorldEntity { Uid = Hog, Kind = WorldEntity.Monster, TemplateId = 3001, X = 2 };
        string[] names = [SoundPlayer.Hit, SoundPlayer.LevelUp, SoundPlayer.JobLevelUp];
        float[] heard = new float[Mixer.Rate * 2];
        var clips = names.ToDictionary(name => name, name =>
            SoundClip.Read(File.ReadAllBytes(Path.Combine(ServerFixture.Content, "sound", name))).Samples.Take(heard.Length)
                .ToArray());
        // Mixes the next stretch and names the clips in it. A clip counts when its samples, at 0.8
        // of their loudness, lie within 0.001 of what was mixed; silence gives an empty string.
        string Heard()
        {
            desk.Mixer.Mix(heard);
            string all = string.Join(" and ", names.Where(name => clips[name].Select((sample, i) => (sample, i))
                .All(one => MathF.Abs(one.sample * 0.8f - heard[one.i]) < 0.001f)));
            // The next one begins in silence.
            desk.Mixer.Mix(new float[Mixer.Rate * 8]);
            return all;
        }
        // A sound may not be ready at the first call, so each is played until heard once. Later a
        // single try has to do.
        foreach (string name in names)
        {
            bool known = false;
            desk.Until(() =>
            {
                game.Sound.Play(name);
                return known |= Heard() == name;
            });
        }
        desk.Host.Tick = () => visit.Tick(default);
        game.Me.Role.Value.Career = Novice;
        void Grow(int level, int job) =>
            game.World.PushRecord(MessageId.SyncRole, new RoleBaseInfo { Level = level, JobLevel = job });
        // The first levels to become known are no rise and must pass in silence. The rises at the
        // end are measured against them.
        Grow(3, 3);
        desk.Frame(1);
        Assert.Equal("", Heard());
        DamageNotice Blow(int from, int to, DamageType type = default, DamageHitResult hit = default) =>
            new() { SourceId = from, TargetId = to, Type = (int)type, Hit = (int)hit, Amount = 12 };
        var plain = new Color(1, 0.96f, 0.86f);
        // Each row holds a blow, then the text, colour and sound expected of it. Whoever is hit
        // comes first: a blow against the player has the enemy's colour even when critical, and
        // gold is for those he deals. A null colour is left open, and misses and healing are
        // silent.
        foreach (var (blow, text, color, sounds) in new (DamageNotice, string, Color?, string)[]
        {
            (Blow(Self, Hog), "12", plain, SoundPlayer.Hit), (Blow(Hog, Self), "12", Skin.EnemyHp, SoundPlayer.Hit),
            (Blow(Self, Hog, hit: DamageHitResult.Critical), "12", Skin.Gold, SoundPlayer.Hit),
            (Blow(Hog, Self, hit: DamageHitResult.DoubleCritical), "12", Skin.EnemyHp, SoundPlayer.Hit),
            (Blow(Self, Hog, hit: DamageHitResult.Miss), "Miss", null, ""),
            (Blow(Self, Self, DamageType.Heal), "+12", Skin.HpColor, ""),
            (Blow(Self, Self, DamageType.HealMana), "+12", Skin.SpColor, ""),
        })
        {
            game.World.Notices.Enqueue(blow);
            desk.Frame(0.1);
            // Single would also fail if an earlier number were still in the air.
            WorldText number = desk.Seen<WorldText>().Single(one => one.Object.Name == "damage");
            Color seen = number.Color with { A = 1 };
            Assert.Equal((text, color ?? seen, sounds), (number.Text, seen, Heard()));
            // Until it has flown away.
            desk.Frame(2);
        }
        // And what the server itself lets appear or fly.
        game.World.Notices.Enqueue(new EffectNotice { SourceId = Self, EffectId = LevelGlow, EffectType = 2 });
        game.World.Notices.Enqueue(new BulletNotice { SourceId = Self, TargetId = Hog, EffectId = Pebble });
        // The two effects needn't be there at the same time, so their names are gathered over
        // several frames.
        var shown = new HashSet<string>();
        desk.Until(() =>
        {
            foreach (string name in (string[])["fx_levelup", "fx_pebble"])
            {
                if (desk.Host.Scene.Root.FindNamed(name) is not null)
                    shown.Add(name);
            }
            return shown.Count == 2;
        });

        // One level rises at a time, so that each sound can be put down to its own cause.
        Grow(4, 3);
        desk.Frame(1);
        Assert.Equal(SoundPlayer.LevelUp, Heard());
        Grow(4, 4);
        desk.Frame(1);
        Assert.Equal(SoundPlayer.JobLevelUp, Heard());
    }

    /// <summary>
    /// Places the player, 1001, at x in scene 101. The state takes its time from the desk's clock,
    /// so tests can step it. The caller disposes the visit.
    /// </summary>
    private Visit Begin(Desk desk, GameDataStore data, float x, bool mute = false)
    {
        var state = new WorldState(() => desk.Host.Clock.Real) { SceneEntry = 101 };
        state.Place(1001, x, 0);
        // The client is the fixture's and may still hold events of an earlier test, which this
        // visit would otherwise take for its own.
        while (world.Client.Inbox.TryDequeue(out _))
        {
        }
        return new Visit(desk.Game(world.Client, state, data, mute));
    }
}
