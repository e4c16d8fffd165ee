/*
 * Checks fighting from the wish to strike to what is seen and heard of it. The tables play taps on
 * the attack button and expect a blow or a chosen creature. Further tests push messages into a
 * WorldState and read its notices, let a Walker approach and cast, or run a Visit whose tick turns
 * notices into clips, numbers, sounds and effects. In those, frames have to pass between an event
 * and its check, and views need their models before a clip can be read.
 */
using System.Numerics;
using Google.Protobuf;
using OrrinKRAE.Server.Tests;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Two hogs are there, the nearer one two steps away and the farther one eight.</summary>
public sealed class FightTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    /// <summary>
    /// Used as the career of a role and also as the TemplateId of a player.
    /// </summary>
    private const int Novice = 1000;

    /// <summary>
    /// In the last row the chosen hog has fallen, so the next tap must turn to the farther one,
    /// eight steps away, without anyone choosing it.
    /// </summary>
    public static readonly Rows<Row> Striking = new()
    {
        At(Main, Hunting).Tap("PeaceItem_ClickEvent").Says(Blow(Spark)),
        Plainly(Main, Hunting).Tap("ATTACK").Says(Blow(Spark)),
        Plainly(Main, Hunting).Tap("ATTACK").Answered().Then(TheHogFalls).Tap("ATTACK").Says(Blow(Spark, FartherHog, away: 8)),
    };

    /// <summary>
    /// The choice is given up by a tap on the name, by Stop, or when the hogs leave the view.
    /// </summary>
    public static readonly Rows<Row> Choosing = new()
    {
        At(Main).Tap("PeaceItem_ClickEvent").Reads("No monster nearby."),
        At(Main, Hunting).Tap("PeaceItem_ClickEvent").Reads("Moss Hog"),
        At(Main, Hunting).Tap("PeaceItem_ClickEvent").IsOffered("Moss Hog").Tap("Moss Hog").IsNotOffered("Moss Hog"),
        At(Main, Hunting).Tap("PeaceItem_ClickEvent").IsOffered("Moss Hog").Then(TheHogsLeave).IsNotOffered("Moss Hog"),
        Plainly(Main, Hunting).Then(TheWindowIsNarrow).Tap("ATTACK").Reads("Moss Hog  Lv.1"),
        Plainly(Main, Hunting).Tap("ATTACK").Reads("Moss Hog  Lv.1").Tap("Stop").IsNotOffered("Moss Hog  Lv.1"),
    };

    /// <summary>All that the server says of a blow reaches whoever shows it.</summary>
    public static readonly Rows<(uint Id, IMessage News, string Told)> Happening = new()
    {
        (MessageId.SkillCast, new UseInSkillInfo
        { SrcID = 1, SkillID = 2, TargetId = 3, TargetPos = East(4), ChantMs = 5, SkillMs = 6, Face = 7 },
            "CastNotice ChantMs=5 Face=7 SkillId=2 SkillMs=6 SourceId=1 TargetId=3 TargetX=4"),
        (MessageId.ExtraSkillCast, new UseInSkillInfo { SrcID = 1 }, "CastNotice SourceId=1"),
        (MessageId.SkillHit, new SkillHitInfo
        {
            SrcID = 1, SkillId = 2, ShowPoint = 3, Split = 4, ComboIndex = 5,
            Dsts = { new DamageInfo { DstID = 8, Damage = 60, DamageType = (DamageType)1, HitResult = (DamageHitResult)2 },
                new DamageInfo { DstID = 9 } }
        }, "DamageNotice Amount=60 ComboIndex=5 Hit=2 ShowPoint=3 SkillId=2 SourceId=1 Split=4 TargetId=8 Type=1, "
            + "DamageNotice ComboIndex=5 ShowPoint=3 SkillId=2 SourceId=1 Split=4 TargetId=9"),
        (MessageId.BulletHigh, new SkillFixTimeBulletNotify
        {
            SourceId = 1, TargetId = 2, MasterId = 3, EffectId = 4, Split = 5, SkillConfigId = 6, StartTimestampMs = 7,
            TargetPosition = East(8)
        }, "BulletNotice EffectId=4 MasterId=3 SkillId=6 SourceId=1 Split=5 StartTimestampMs=7 TargetId=2 TargetPos=<8, 0, 0>"),
        (MessageId.Bullet, new SkillFixTimeBulletNotify { SourcePosition = East(8) }, "BulletNotice SourcePos=<8, 0, 0>"),
        (MessageId.SkillEffect, new SkillEffectDisplayNotify
        { SourceId = 1, TargetId = 2, MasterId = 3, EffectId = 4, EffectType = 5, Angle = 6, SkillId = 7, TargetPos = East(8) },
            "EffectNotice Angle=6 EffectId=4 EffectType=5 MasterId=3 SkillId=7 SourceId=1 TargetId=2 TargetPos=<8, 0, 0>"),
    };

    [Theory, MemberData(nameof(Striking))]
    public Task One_strikes(Words row) => Striking[row].TryAsync(world);

    [Theory, MemberData(nameof(Choosing))]
    public Task One_chooses_whom_one_fights(Words row) => Choosing[row].TryAsync(world);

    [Fact]
    public async Task The_attack_button_chooses_the_nearest_creature()
    {
        const int Near = 8;
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data, world.Client);
        // The hog stands 2 away and the other creature 1, along different axes, so it is the
        // distance that decides and not a single coordinate.
        game.World.Push(MessageId.ViewChange, new AoIViewChangeData
        {
            Bases =
            {
                Walker.Entity(WorldEntity.Monster, Hog, 3001, new Vector3(0, 0, 2)),
                Walker.Entity(WorldEntity.Monster, Near, 3001, new Vector3(1, 0, 0)),
            },
        });
        // Someone else is already chosen, so the button has to replace the choice and not merely
        // fill an empty one.
        game.Player.Select(Hog);
        game.Get<PlayerActions>().AttackNearest();
        Assert.Equal(Near, game.Player.Target);
    }

    [Fact]
    public async Task He_fights_whom_he_reaches_and_casts_one_thing_after_another()
    {
        const int Hog = 7, Door = 8;
        GameDataStore data = await Desk.OwnAsync();
        using var fight = new Walker(world, data, Vector3.Zero);
        fight.Add(WorldEntity.Monster, Hog, 3001, new Vector3(0, 0, 4));
        fight.Player.Select(Hog);
        fight.Go(2.5f);
        // Heard gives what was sent since it was last called, so each list below starts afresh. He
        // locks on, walks, stops and then casts three times within the 2.5 seconds.
        Assert.Equal(["lock 7", "walk 0", "walk 0", "stop 0", "cast 1000001 at 7", "cast 1000001 at 7", "cast 1000001 at 7"],
            fight.Heard());
        // He started at 0 and the hog stands at 4, so he stops between 2.3 and 2.6 away, once he
        // reaches it.
        Assert.InRange(fight.Player.Position.Z, 1.4f, 1.7f);

        // While he still chants, the last wish waits.
        SkillRow bolt = data.Rules.Skill(12011)!, splash = data.Rules.Skill(10031)!, breath = data.Rules.Skill(10041)!;
        // The bolt goes out at once. The splash is wished for during its chant and then replaced
        // by the breath, so 10031 must not appear among the casts: there is one waiting place, and
        // the last wish takes it.
        fight.Player.UseSkill(bolt, 0);
        fight.Go(Walker.Step);
        fight.Player.UseSkill(splash, 0);
        fight.Go(Walker.Step);
        fight.Player.UseSkill(breath, 0);
        fight.Go(0.5f);
        Assert.Equal(["lock 7", "cast 12011 at 7", "lock 7", "cast 10041 at 7"], fight.Heard());

        // With nobody there it falls before his feet.
        fight.World.Entities.Remove(Hog);
        fight.Player.UseSkill(splash, 0);
        Assert.Equal(["cast 10031 at 0"], fight.Heard());

        // One who was only out of sight is still meant.
        fight.Go(1);
        Assert.Empty(fight.Heard());
        fight.Add(WorldEntity.Monster, Hog, 3001, new Vector3(0, 0, 4));
        fight.Go(Walker.Step * 2);
        Assert.Equal(["cast 1000001 at 7"], fight.Heard());

        // A door may take its time.
        fight.Add(WorldEntity.Npc, Door, 4001, fight.Player.Position);
        fight.Player.Select(Door);
        // Two requests in 3.5 seconds: entering is tried again as long as nothing happens, but not
        // at every step.
        fight.Go(3.5f);
        Assert.Equal(["enter 8", "enter 8"], fight.Heard());
    }

    [Theory, MemberData(nameof(Happening))]
    public void What_happens_in_a_fight_is_told_once_and_whole(Words row)
    {
        WorldState life = Begin();
        var (id, news, told) = Happening[row];
        life.Push(id, news);
        // Writes each notice as its type name and its properties in ordinal order, leaving out
        // null and zeros of int, long and float. A cast with nothing but SrcID = 1 becomes
        // "CastNotice SourceId=1". A field that is lost, mixed up or filled by mistake changes the
        // text, and a notice told twice makes it longer. A property of another type, such as a
        // bool, would be written even at its default.
        Assert.Equal(told, string.Join(", ", life.Notices.Select(notice => string.Join(' ',
            notice.GetType().GetProperties().OrderBy(property => property.Name, StringComparer.Ordinal)
                .Select(property => (property.Name, Value: property.GetValue(notice)))
                .Where(member => member.Value is not (null or 0 or 0L or 0f))
                .Select(member => FormattableString.Invariant($"{member.Name}={member.Value}"))
                .Prepend(notice.GetType().Name)))));
    }

    [Fact]
    public void Whoever_was_killed_does_not_rise_by_a_lighter_blow()
    {
        WorldState life = Begin();
        // The deadly blow comes first. The second one says IsDead = false, which must not be taken
        // as news that she lives.
        foreach (bool deadly in new[] { true, false })
            life.Push(MessageId.SkillHit, new SkillHitInfo { Dsts = { new DamageInfo { DstID = Ann, IsDead = deadly } } });
        Assert.True(life.Self!.Dead);
    }

    /// <summary>Where the server doesn't say with what, or the skill not how far, the job does.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(5)]
    public async Task Whoever_learns_another_job_strikes_as_far_as_it_does(int attack)
    {
        GameDataStore data = await Desk.ForeignAsync("{}");
        using var desk = new Desk();
        using Visit visit = desk.Begin(world, data);
        // The reach is worked out anew during the tick, so the career has to be set before it and
        // the reach read after it.
        float Reach(int career)
        {
            visit.Game.Me.Role.Value.Career = career;
            visit.Tick(default);
            return visit.Game.Player.NormalReach;
        }
        visit.Game.Me.Skills.Value.CurrentAtkSkillId = attack;
        // Both jobs are asked in the same visit, one after the other, so the reach has to follow
        // the change of job from 3 to 7.
        Assert.Equal((3, 7), (Reach(Novice), Reach(Lampwright)));
    }

    [Fact]
    public async Task In_a_fight_one_sees_who_is_hurt_and_whoever_falls_lies_still()
    {
        const int Self = 1001, Hog = 7;
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        using Visit visit = desk.Begin(world, data);
        UiContext game = visit.Game;
        game.World.Entities[Hog] = new WorldEntity { Uid = Hog, Kind = WorldEntity.Monster, TemplateId = 3001, X = 2 };
        UnitView? hog = null;
        desk.Host.Tick = () => visit.Tick(default);
        // The view is kept for the end of the test, where the clips of the fallen hog are read.
        // They exist only once the model is there.
        desk.Until(() => game.View.TryGetView(Hog, out hog) && hog.HasModel);
        game.Player.Select(Hog);
        // Two deadly blows with different harm, so that each number on the screen can be told by
        // its text: 30 for the hog, 20 for oneself.
        foreach (var (from, to, harm) in new[] { (Self, Hog, 30), (Hog, Self, 20) })
            game.World.Push(MessageId.SkillHit,
                new SkillHitInfo { SrcID = from, Dsts = { new DamageInfo { DstID = to, Damage = harm, IsDead = true } } });
        desk.Frame();
        // He isn't offered to get up before the server has said when.
        Assert.Null(game.ReviveAt);
        game.World.Push(MessageId.ReviveInfo, new SyncClientPlayerReviveInfoNtf { BDead = true });
        desk.Frame();
        Assert.NotNull(game.ReviveAt);
        // Sets the alpha to 1 before colours are compared, since a number may already be fading.
        Color Of(string harm) => desk.Seen<WorldText>().Single(number => number.Text == harm).Color with { A = 1 };
        // Harm to oneself has the colour of EnemyHp, and harm done to the hog must have another.
        Assert.Equal((true, false), (Of("20") == Skin.EnemyHp, Of("30") == Skin.EnemyHp));
        // The chosen hog is dead, so the choice has to be gone as well.
        Assert.Equal(0, game.Player.Target);
        Assert.All(hog!.Object.Collect<ClipPlayer>(), clip => Assert.False(clip.Repeats));
    }

    [Fact]
    public async Task Whoever_strikes_does_so_to_the_end_and_goes_on_as_before()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        var view = new WorldView(desk.Host);
        var state = new WorldState(() => 0);
        WorldEntity hog = state.Entities[7] = new WorldEntity { Uid = 7, Kind = WorldEntity.Monster, TemplateId = 3001 };
        desk.Host.Tick = () => view.Sync(state, data, Vector3.Zero, 0, 0);
        desk.Until(() => view.Views.Any(unit => unit.HasModel));
        ClipPlayer player = view.Views.Single().Model!.Get<ClipPlayer>()!;
        var seen = new List<string>();
        // Moves the hog and the clock on in steps of 0.05 seconds and notes the last part of the
        // clip's name after each, so the number of entries measures how long a clip was on.
        void Go(float seconds, float speed = 0)
        {
            for (float time = 0; time < seconds; time += 0.05f)
            {
                hog.X += speed * 0.05f;
                desk.Host.Frame(0.05);
                seen.Add(player.Clip!.Name.Split('_')[^1]);
            }
        }
        // Strikes once while standing and once while walking, with a second before and after each,
        // to see that the former clip comes back.
        foreach (float speed in (float[])[0, 3])
        {
            Go(1, speed);
            view.ShowAttack(7, 0);
            Go(1, speed);
        }
        // Death arrives together with a strike and must win over it. The strike two seconds later
        // must not stir the dead hog either.
        view.ShowAttack(7, 0);
        hog.Dead = true;
        Go(2);
        view.ShowAttack(7, 0);
        Go(1);
        // Repeated entries are folded into one, which leaves the order of the clips. Two strikes
        // are seen, each 0.6 / 0.05 = 12 entries long, so about 24 are expected; the strikes
        // around the death add none.
        Assert.Equal(["Idle", "Attacking1", "Idle", "Walking", "Attacking1", "Walking", "Die"],
            seen.Where((clip, i) => i == 0 || seen[i - 1] != clip));
        // Each strike takes six tenths of a second.
        Assert.InRange(seen.Count(clip => clip == "Attacking1"), 22, 26);
    }

    [Fact]
    public async Task Quick_blows_differ_and_go_towards_whom_they_hit_and_he_flinches_unless_he_is_too_great()
    {
        // Ann and Hog hide the imported constants of the same name within this test.
        const int Self = 1001, Ann = 8, Hog = 7, King = 9, Strike = 1000001, Struck = 90190;
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        using Visit visit = desk.Begin(world, data);
        UiContext game = visit.Game;
        // The hog stands at 2, between oneself at 0 and Ann at 4. A blow at it turns the one
        // towards +X and the other towards -X, which Blows checks as 1 and -1.
        foreach (var (uid, x) in new[] { (Self, 0), (Ann, 4) })
            game.World.Entities[uid] =
                new WorldEntity { Uid = uid, Kind = WorldEntity.Player, TemplateId = Novice, Gender = 1, X = x };
        foreach (var (uid, kind, x) in new[] { (Hog, 3001, 2), (King, 3006, 6) })
            game.World.Entities[uid] = new WorldEntity { Uid = uid, Kind = WorldEntity.Monster, TemplateId = kind, X = x };
        desk.Host.Tick = () => visit.Tick(default);
        desk.Until(() => game.View.Views.Count == 4 && game.View.Views.All(unit => unit.HasModel));
        UnitView Of(int uid) => game.View.Views.Single(unit => unit.Uid == uid);
        string Does(int uid) => Of(uid).Object.Collect<ClipPlayer>()[0].Clip!.Name;
        // Each strike lasts 600 ms and is read halfway, so the clip is surely running, and the
        // second half lets it end just as the next one begins.
        string[] Blows(int uid, int count) => [.. Enumerable.Range(0, count).Select(_ =>
        {
            game.World.Notices.Enqueue(new CastNotice { SourceId = uid, TargetId = Hog, SkillId = Strike, SkillMs = 600 });
            desk.Frame(0.3);
            string blow = Does(uid);
            Assert.Equal(uid == Self ? 1 : -1, Of(uid).Object.Placement.Forward.X, 0.1f);
            desk.Frame(0.3);
            return blow;
        })];
        // Four quick blows show three different clips, and the fourth is the first again.
        string[] own = Blows(Self, 4);
        Assert.Equal((3, own[0]), (own.Distinct().Count(), own[3]));
        desk.Frame(2);
        // After a pause the own row of blows starts over with the first and second. Ann's blows
        // don't alternate: both show the first.
        Assert.Equal([own[0], own[1], own[0], own[0]], [.. Blows(Self, 2), .. Blows(Ann, 2)]);

        // Strikes all three in the same frame and names those whose clip is one of receiving a
        // blow shortly afterwards.
        string[] Flinching()
        {
            int[] all = [Hog, King, Self];
            foreach (int uid in all)
                game.World.Notices.Enqueue(new DamageNotice { SourceId = Ann, TargetId = uid, ShowPoint = Struck, Amount = 1 });
            desk.Frame(0.1);
            return [.. all.Where(uid => Does(uid).Contains("Receiving", StringComparison.Ordinal)).Select(uid => $"{uid}")];
        }
        desk.Frame(2);
        // The king is missing from the list: he was struck like the others but keeps his pose.
        Assert.Equal([$"{Hog}", $"{Self}"], Flinching());
    }

    /// <summary>What stands over a head and in which colour, and what one hears: each thing that happens has its own.</summary>
    [Fact]
    public async Task Each_thing_that_happens_is_seen_and_heard_as_what_it_is()
    {
        const int Self = 1001, Hog = 7, LevelGlow = 99001, Pebble = 90380;
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        using Visit visit = desk.Begin(world, data);
        UiContext game = visit.Game;
        game.World.Entities[Hog] = new WorldEntity { Uid = Hog, Kind = WorldEntity.Monster, TemplateId = 3001, X = 2 };
        string[] names = [SoundPlayer.Hit, SoundPlayer.LevelUp, SoundPlayer.JobLevelUp];
        float[] heard = new float[Mixer.Rate * 2];
        // Cut to the length of the mixed buffer, so that sample i of a clip can be held against
        // sample i of what is heard.
        var clips = names.ToDictionary(name => name, name =>
            SoundClip.Read(File.ReadAllBytes(Path.Combine(ServerFixture.Content, "sound", name))).Samples.Take(heard.Length)
                .ToArray());
        // A sound counts as heard if each sample of its clip, at 0.8 of its loudness, lies within
        // 0.001 of the mix. It must therefore begin exactly with the buffer and play alone, as a
        // second sound on top would spoil the match. Silence gives an empty text.
        string Heard()
        {
            desk.Mixer.Mix(heard);
            string all = string.Join(" and ", names.Where(name => clips[name].Select((sample, i) => (sample, i))
                .All(one => MathF.Abs(one.sample * 0.8f - heard[one.i]) < 0.001f)));
            // The next one begins in silence.
            desk.Mixer.Mix(new float[Mixer.Rate * 8]);
            return all;
        }
        foreach (string name in names)
        {
            bool known = false;
            // Plays each sound until it has been heard once. After that, silence means that no
            // sound was asked for, and not that a clip wasn't ready.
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
        // A record that tells the level here must stay silent, which also shows that the checks
        // below begin without a leftover sound.
        Grow(3, 3);
        desk.Frame(1);
        Assert.Equal("", Heard());
        DamageNotice Blow(int from, int to, DamageType type = default, DamageHitResult hit = default) =>
            new() { SourceId = from, TargetId = to, Type = (int)type, Hit = (int)hit, Amount = 12 };
        var plain = new Color(1, 0.96f, 0.86f);
        // A null colour means that it isn't checked, since the seen one is then compared with
        // itself. Criticals turn gold on others, while harm to oneself keeps its colour even when
        // doubly critical. A miss shows a word in place of the amount, and heals carry a plus;
        // neither makes a sound.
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
            // Single fails if an earlier number is still there or a blow shows two, hence the two
            // seconds of frames after each.
            WorldText number = desk.Seen<WorldText>().Single(one => one.Object.Name == "damage");
            Color seen = number.Color with { A = 1 };
            Assert.Equal((text, color ?? seen, sounds), (number.Text, seen, Heard()));
            // Until it has flown away.
            desk.Frame(2);
        }
        // And what the server itself lets appear or fly.
        game.World.Notices.Enqueue(new EffectNotice { SourceId = Self, EffectId = LevelGlow, EffectType = 2 });
        game.World.Notices.Enqueue(new BulletNotice { SourceId = Self, TargetId = Hog, EffectId = Pebble });
        var shown = new HashSet<string>();
        // Names are gathered over many frames, because the glow and the pebble need not be on the
        // scene at the same moment.
        desk.Until(() =>
        {
            foreach (string name in (string[])["fx_levelup", "fx_pebble"])
            {
                if (desk.Host.Scene.Root.FindNamed(name) is not null)
                    shown.Add(name);
            }
            return shown.Count == 2;
        });
    }

    private static Turn TheWindowIsNarrow => now => now.Desk.Host.Input.ScreenSize = new Vector2(1440, 1080);

    /// <summary>
    /// Marks it dead in the world directly, without a blow, so nothing but its state can make the
    /// next tap turn away from it.
    /// </summary>
    private static Turn TheHogFalls => now => now.Game.World.Entities[Hog].Dead = true;

    private static Turn TheHogsLeave => Told(MessageId.ViewChange,
        new AoIViewChangeData { LeaveAoi = { Hog - 1, Hog, FartherHog } });

    /// <summary>
    /// Leaves Y and Z at zero, which is why the expected texts read &lt;8, 0, 0&gt;.
    /// </summary>
    private static Vec3 East(float x) => new() { X = x };
}
