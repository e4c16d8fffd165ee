/*
 * Checks how skills are planned, learned, put on the bar, looked at and used. Four tables of
 * scripts run against the shared ScriptedWorld: a row starts at a window, taps, and then compares
 * the request or the screen. The other tests set up a Desk with small game data of their own for
 * rules about points, levels and names, or run a whole Player against a server. Planning is local
 * throughout: pluses change only the plan in Growth, and a request goes out when it is confirmed.
 * The helpers at the end build the expected requests and the changes that rows push in between.
 */
using System.Collections.Concurrent;
using System.Numerics;
using System.Text.Json.Nodes;
using OrrinKRAE.Server.Tests;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;
using SyncIncrement = OrrinKRAE.Server.SyncIncrement;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>
/// Ann has 3 points for what Wardens learn, and none for what everybody learns. Her bar holds Whack and Deep Breath.
/// </summary>
public sealed class SkillTests(ScriptedWorld world, ServerFixture harbour)
    : IClassFixture<ScriptedWorld>, IClassFixture<ServerFixture>
{
    private const string Skills = "UI_Sys_SkillPanel";
    /// <summary>
    /// These are numbers of jobs and, for Stance, the group that a skill row names as g, not the
    /// row's own key. In Order the knight builds on the squire, and the monk stands first in the
    /// tree, so whoever takes the first job that knows the stance gets the wrong one.
    /// </summary>
    private const int Squire = 1, Knight = 2, Monk = 3, Stance = 5;

    /// <summary>Squire and monk know the stance, which names no job.</summary>
    private const string Order = """
        { "jobs": { "1": { "r": 1, "n": "Squire" }, "2": { "p": 1, "r": 2, "n": "Knight", "nt": 1 },
            "3": { "r": 3, "n": "Monk" } },
          "skills": { "11": { "g": 5, "l": 1, "ml": 5, "n": "Stance", "bt": 1 },
            "12": { "g": 6, "l": 1, "ml": 5, "n": "Charge", "bt": 1 } },
          "tree": [[3, 0, [5]], [1, 0, [5]], [2, 0, [6]]] }
        """;

    /// <summary>
    /// Plus and minus only plan, so plus, plus, minus, "Confirm" asks for one level. Three points
    /// allow three pluses, from 0/5 to 3/5. A refusal keeps the plan, so "Confirm" works again.
    /// Coming back or changing the job drops it. After a grant the points read 3 again, because the
    /// plan is gone and the row pushes no new skills.
    /// </summary>
    public static readonly Rows<Row> Learning = new()
    {
        At(Skills).Tap("sign_plus", "Confirm").Says(Learn(StoutHeart)),
        At(Skills, Refused).Tap("sign_plus", "Confirm").Answered().Tap("Confirm").Says(Learn(StoutHeart)),
        At(Skills).Tap("sign_plus", "sign_plus", "sign_minus", "Confirm").Says(Learn(StoutHeart)),
        At(Skills).Tap("sign_plus", "Settings", "Settings", "Skills", "sign_plus", "Confirm").Says(Learn(StoutHeart)),
        Plainly(Skills).Tap("+", "Learn").Says(Learn(StoutHeart)),
        Plainly(Skills).Tap("+", "Undo", "+", "Learn").Says(Learn(StoutHeart)),
        Plainly(Skills).Tap("+").Then(ComesBack).Tap("Learn").SaysNothing(),

        At(Skills).Tap("sign_plus", "sign_plus", "sign_plus").Reads("| Points | 0 | ... | Thick Skin | 3/5 |"),
        At(Skills).TapTwice("sign_plus").Reads("| Thick Skin | 2/5 |"),
        At(Skills).Tap("sign_plus", "Confirm").Reads("| Points | 3 | ... learned"),
        At(Skills).Tap("sign_plus", "Close_Btn", "Close_Btn").Then(ComesBack).Reads("| Points | 3 |"),
        At(Skills).Tap("sign_plus").IsOffered("Confirm").Then(IsALampwright).IsNotOffered("Confirm"),
        At(Skills).Reads("Thick Skin").IsOffered("sign_plus").IsNotOffered("sign_minus").Tap("sign_plus").IsOffered("sign_minus"),
        At(Skills, HasNoPoints).Reads("Thick Skin").IsNotOffered("sign_plus"),
        At(Skills).SeesWaiting("I"),
        Plainly(Skills).TapTwice("+").Reads("Lv 2"),
        Plainly(Skills).Tap("+", "-")
            .Reads("| Thick Skin  (passive) | Lv 0 / 5 | - | + | Learn | Undo | Thick Skin  Lv 1 | Passive "),
    };

    /// <summary>
    /// One chooses a skill and then a slot, and the slot decides what is asked: an empty one loads,
    /// one with another skill replaces, and the skill's own one takes it away. Whack lies in 1 and
    /// Deep Breath in 2, which gives all three cases. A second tap on the same skill drops the
    /// choice, and so does a placement that was answered, so the next slot sends nothing.
    /// </summary>
    public static readonly Rows<Row> Equipping = new()
    {
        At(Skills).Tap("Settings", "Whack", "Slot3").Says(Put(Skill(Whack, 2), slot: 3)),
        At(Skills).Tap("Settings", "Whack", "Pebble Toss", "Slot3").Says(Put(Skill(PebbleToss), slot: 3)),
        At(Skills).Tap("Settings", "Whack").Then(Grows).Tap("Slot3").Says(Put(Skill(Whack, 2), slot: 3)),
        Plainly(Skills).Tap("Pebble Toss #2", "3").Says(Put(Skill(PebbleToss), slot: 3)),

        At(Skills).Tap("Settings", "Pebble Toss", "Slot1").Says(Put(Skill(PebbleToss), slot: 1, over: Skill(Whack, 2))),
        At(Skills).Tap("Settings", "Pebble Toss", "Slot2").Says(Put(Skill(PebbleToss), slot: 2, over: Skill(DeepBreath))),

        At(Skills).Tap("Settings", "Whack", "Slot1").Says(TakeAway(Skill(Whack, 2))),
        Plainly(Skills).Tap("Pebble Toss #2", "Whack #2", "1").Says(TakeAway(Skill(Whack, 2))),

        At(Skills).Tap("Settings", "Whack", "Slot3").Answered().Tap("Slot2").SaysNothing(),
        At(Skills).Tap("Settings", "Whack", "Whack", "Slot3").SaysNothing(),
        At(Skills).Tap("Settings", "Whack", "Whack", "Skills").LooksLike(At(Skills)),
        At(Skills).Tap("Settings", "Whack").Reads("put Whack there"),
        At(Skills).Tap("Settings", "Whack").SeesChosen("Settings, Whack"),
        At(Skills).Tap("Settings", "Slot1").Reads("| Whack | Lv.2 | Equipped |"),
        At(Skills).Tap("Settings").Reads("Whack")
            .Reads("| Novice | Whack | Lv.2 | Pebble Toss | Lv.1 | ... | 1 | Lv.2 | 2 | Lv.1 | 3 | 4 |"),
        At(Skills).Tap("Settings")
            .Sees("| stick_orange | Whack | Lv.2 | sign_check | stone_violet | Pebble Toss | Lv.1 | Skill bar | 1 | stick_orange "
                + "| Lv.2 | 2 | wind_green | Lv.1 | 3 | 4 |"),
        At(Skills).Tap("Settings").Then(KnowsWhackBetter).Reads("| Whack | Lv.3 |"),
    };

    /// <summary>
    /// "I" shows the Warden's skills and "General" the Novice's, each with points of its own. "Full
    /// level" jumps to the skill's last level, 5, but only for this look: once the tip is closed,
    /// it opens at Lv.1 again. Names that occur more than once are picked by number, as in
    /// "Skill_Btn #4".
    /// </summary>
    public static readonly Rows<Row> Looking = new()
    {
        At(Skills).Reads("General").Tap("I")
            .Sees("| job_warden | Warden | ... | sword_blue | Crescent Cut | ... | shield_gold | Stand Fast | ... | shield_blue "
                + "| Shield Bump | ... | heart_red | Harbour Heart | ... | boots_blue | Long Stride | ... | stone_brown "
                + "| Ground Thump | ... | coat_brown | Thick Skin |"),
        At(Skills).Tap("General").Reads("| Novice | Points | 0 | Whack | 2/5 | Pebble Toss | 1/5 |"),
        At(Skills).Tap("General").Sees("| job_novice | Novice | ... | stick_orange | Whack | ... | stone_violet | Pebble Toss |"),
        At(Skills).Tap("General").SeesChosen("Skills, General"),

        At(Skills).Tap("Skill_Btn").Reads("| Thick Skin | Lv.1 | ... Next Level"),
        At(Skills).Tap("Skill_Btn", "Full level").Reads("| Thick Skin | Lv.5 |"),
        At(Skills).Tap("Skill_Btn", "Full level").Reads("Lv.5").Tap(Desk.Beside, "Skill_Btn").Reads("| Thick Skin | Lv.1 |"),
        At(Skills).Tap("Skill_Btn").IsOffered("This level").Tap(Desk.Beside).IsNotOffered("This level"),
        At(Skills).Tap("Skill_Btn #4")
            .Reads("| Warden | Points | ... Gives back 160 health. ... | Cooldown: 20s | Cost: SP*20 | Next Level | ... "
                + "Gives back 192 ... Prerequisite Skill: Stand Fast LV.1 |"),
        Plainly(Skills).Tap("Pebble Toss #2")
            .Reads("| Skills | Close | Points: 1st job 3 | Whack | Whack | Lv 2 / 5 | - | + | Pebble Toss | Pebble Toss "
                + "| Lv 1 / 5 | - | + | Thick Skin | Thick Skin  (passive) | Lv 0 / 5 | - | + | Learn | Undo "
                + "| Pebble Toss  Lv 1 | Active   Range 9 m   SP 6   CD 3 s | Throws a ... "
                + "| Put on the skill bar: | 1 | 2 | 3 | 4 | 5 | 6 |"),
    };

    /// <summary>
    /// The id that is sent is the group times ten plus one, for Whack too, though it is known at
    /// level 2. In the last two rows Ben's rest of 5 s comes after Ann's of 899 s and must not
    /// replace it on her bar.
    /// </summary>
    public static readonly Rows<Row> Using = new()
    {
        Plainly(Main, Hunting).Tap("Whack").Says(Blow(Whack * 10 + 1)),
        Plainly(Main, Hunting, ChoosesTheFarther).Tap("Whack").Says(Blow(Whack * 10 + 1, FartherHog, away: 8)),
        Plainly(Main, Hunting).Then(TheWindowGetsNarrower).Tap("Whack").Says(Blow(Whack * 10 + 1)),

        At(Main).Tap("PeaceItem_ClickEvent", "JoystickItem_InputBinder_DragBtn_DragTrigger #2").Says(Cast(DeepBreath)),
        At(Main).Then(Presses(2)).Says(Cast(DeepBreath)),
        Plainly(Main).Tap("Deep Breath").Says(Cast(DeepBreath)),
        Plainly(Main, Hunting).Tap("Deep Breath").Says(Cast(DeepBreath)),
        Plainly(Main, Hunting, Refused).Tap("Deep Breath").Answered().Reads("That isn't possible here."),

        At(Main, Hunting).Then(Casts).Tap("PeaceItem_ClickEvent").Then(BenCasts).Reads("| 14m"),
        Plainly(Main).Then(Casts, BenCasts).Reads("| 8"),
    };

    /// <summary>
    /// The runner passes only the words of a row; the row itself is looked up in the table by them
    /// and then played.
    /// </summary>
    [Theory, MemberData(nameof(Learning))]
    public Task One_learns_what_one_has_planned(Words row) => Learning[row].TryAsync(world);

    [Theory, MemberData(nameof(Equipping))]
    public Task One_puts_skills_where_one_wants_them(Words row) => Equipping[row].TryAsync(world);

    [Theory, MemberData(nameof(Looking))]
    public Task One_sees_what_there_is_to_learn(Words row) => Looking[row].TryAsync(world);

    [Theory, MemberData(nameof(Using))]
    public Task One_uses_skills(Words row) => Using[row].TryAsync(world);

    /// <summary>The server's clock may show any time: only the length counts.</summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(Ann, true)]
    [InlineData(Ben, false)]
    public void Ones_own_skills_rest_as_long_as_the_server_says(int whose, bool own)
    {
        // The server's times are minutes after zero, far from the real clock, so taking them as
        // they are would give a rest that ended long ago.
        const int Second = 1000, Minute = 60 * Second;
        WorldState life = Begin();
        // Skill 1 rests from minute 5 to 6, which is one minute. Skill 2 has a start but no end,
        // so its length would be minus five minutes; it must count as over, not as negative.
        life.Push(MessageId.SkillCooldown, new SkillCdNotify
        {
            Uuid = whose,
            Infos = { new SkillCdInfo { SkillId = 1, CdStartTimestampMs = 5 * Minute, CdEndTimestampMs = 6 * Minute },
                new SkillCdInfo { SkillId = 2, CdStartTimestampMs = 5 * Minute } }
        });
        // A notice with the id 0 counts as one's own, like one with Ann's id. Ben's must leave no
        // entry at all, not even one that is over.
        Assert.Equal(own ? [1, 2] : [], life.Player.SkillCooldowns.Keys);
        // The end is measured against the local clock, which has run on since the push, hence the
        // ten seconds of leeway.
        foreach (var (skill, end) in life.Player.SkillCooldowns)
            Assert.Equal(skill == 1 ? Minute : 0, end - Wording.NowMs, 10.0 * Second);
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
        using Visit visit = desk.Begin(world, data);
        // This notes when a skill was used on purpose, and that is what the refusal is later
        // measured against.
        visit.Game.Get<PlayerActions>().Cast(data.Rules.Skill(deepBreath)!);
        desk.Host.Clock.Step(later);
        // The refusal doesn't say which skill it is for, so only the time that has passed can tell
        // whether the player is waiting for it. The limit lies between 1.4 and 1.6 s.
        world.Client.Inbox.Add(new ClientEvent(ClientEventKind.Game)
        {
            MsgId = MessageId.CastSkill, Body = [8, Refusal.NotYet]
        });
        // Events in the inbox have no effect until the visit's next tick, so the message can only
        // be checked after it.
        visit.Tick(default);
        // The comparison with 0 binds more tightly than ==, so this asks whether "there is a
        // message" equals told.
        Assert.True(told == visit.Game.Messages.Now.Length > 0, told ? "It fails without a word." : "He reads of it too late.");
    }

    [Fact]
    public void Each_number_presses_its_own_skill()
    {
        // None of them needs a target.
        int[] skills = [10041, 11041, 12041];
        // Replies fill this while the test looks into it, possibly from different threads, which a
        // plain list doesn't allow.
        var cast = new ConcurrentQueue<int>();
        using var server = new ScriptedServer();
        server.Reply = heard =>
        {
            if (heard.Id == MessageId.CastSkill)
                cast.Enqueue(Proto.Decode<CastSkillReq>(heard.Body).SkillId);
            // Each request is answered under its own id with an empty body, which is enough to let
            // the player enter and play on.
            return (heard.Id, []);
        };
        using var player = new Player(server.Address);
        player.Enter();
        // The bar's slots count from 1 and the array from 0: key One has to cast what lies in slot
        // 1, which is skills[0].
        var pad = new DBSkillData { SkillWheel = new SkillWheel() };
        for (int i = 0; i < skills.Length; i++)
            pad.SkillWheel.WhellSkills[i + 1] = new SkillWheelSlot { SkillConfigId = skills[i], Enable = true };
        // The bar is sent as the difference to an empty record. It is pushed after the player has
        // entered, so it meets a game that is already running.
        server.Push(MessageId.SyncSkills, SyncIncrement.Between(new DBSkillData(), pad, 1));
        for (int i = 0; i < skills.Length; i++)
        {
            // The key is pressed again on each round, because the first presses may come before
            // the bar has arrived. The three ids differ, so finding this one means that this key
            // cast it.
            player.Until(() =>
            {
                player.Press(Key.One + i);
                return cast.Contains(skills[i]);
            }, $"the key {i + 1} doesn't cast its own skill");
        }
    }

    [Fact]
    public async Task A_skill_on_the_pad_shows_what_is_left_of_its_rest_each_time_and_whether_one_can_pay_for_it()
    {
        const int Group = 5, Hour = 3_600_000;
        GameDataStore data = await Desk.ForeignAsync($$"""
            {"skills": { "51": { "g": {{Group}}, "l": 1, "cd": {{Hour}}, "sp": 9, "i": "spark_gold" } } }
            """);
        using var desk = new Desk();
        var state = new WorldState(() => 0) { SelfId = 1 };
        // State and test hold the same entity, so setting self.Sp below changes what the pad sees.
        // Sp starts at 9, exactly what the skill costs, which must still be enough.
        WorldEntity self = state.Entities[1] = new WorldEntity { Uid = 1, Kind = WorldEntity.Player, Sp = 9, MaxSp = 20 };
        state.PushRecord(MessageId.SyncSkills, new DBSkillData
        {
            SkillWheel = new SkillWheel { WhellSkills = { [1] = new SkillWheelSlot { SkillConfigId = 51, Enable = true } } }
        });
        UiContext game = desk.Game(null!, state, data);
        // The pad has its skills in a fight.
        game.Player.Select(7);
        state.Entities[7] = new WorldEntity { Uid = 7, Kind = WorldEntity.Monster };
        Assert.True(desk.Ui.Open(new Holder(new JoyStickSkillHud(game))));
        Sprite? own = null;
        // The picture is handed over by a callback, perhaps some frames later, so own stays null
        // until then and the wait below has to ask for it.
        desk.Ui.Assets.Sprite("spark_gold", picture => own = picture);
        // The pad must show the skill's own picture in full white before the cases begin, or a dim
        // picture could mean "not loaded yet" as well as "too dear".
        desk.Until(() => own is not null && desk.Seen<Picture>().Any(part =>
            part.Object.Name == "skillIcon_Img" && part.Color == Color.White && part.Sprite == own));
        // The cases follow one another on the same pad, so each also checks that the last one left
        // nothing behind: a rest comes back after "ready", and the price is dimmed and lit again.
        // The skill costs 9, so 8 is too little. Ten seconds are added to each rest: 1810 of 3600
        // s still round to 50% and read "30m".
        foreach (var (left, spirit, seen) in new[]
        {
            (0, 9, "ready"), (Hour / 2, 9, "50% 30m"), (Hour / 4, 8, "25% 15m, too dear"), (0, 8, "ready, too dear"),
            (Hour / 2, 20, "50% 30m"), (0, 20, "ready"),
        })
        {
            // Some of it is over before anybody looks.
            game.Me.SkillCooldowns[Group] = left == 0 ? 0 : Wording.NowMs + left + 10_000;
            self.Sp = spirit;
            // What it is drawn with comes when it is first needed.
            desk.Wait(200, () => Now() == seen);
            // The wait ends after 200 rounds at the latest, and comparing once more puts both
            // texts into the failure.
            Assert.Equal(seen, Now());
        }

        // Reads the pad back from what is drawn: with no mask in sight the skill is ready,
        // otherwise the bar's filled part and the text tell the rest. A picture that isn't white
        // means that the skill can't be paid for.
        string Now()
        {
            Picture Part(string name) => desk.Seen<Picture>().First(part => part.Object.Name == name);
            bool rests = desk.Seen<Picture>().Any(part => part.Object.Name == "Mask_Img");
            return (rests ? $"{Part("BarTime_Img").FillAmount * 100:0}% {desk.Texts}" : "ready")
                + (Part("skillIcon_Img").Color == Color.White ? "" : ", too dear");
        }
    }

    [Fact]
    public async Task What_is_learned_stays_so()
    {
        string folder = Directory.CreateTempSubdirectory("krae-player").FullName;
        // Ivy gets a single point of rank 1 before she logs in. The test spends it on a skill
        // under "General".
        await harbour.PrepareAsync("Ivy", ivy =>
            (ivy["Job"], ivy["Level"], ivy["RankPoints"]) = (Warden, 10, new JsonObject { ["1"] = 1 }));
        // The block ends the player before his folder is deleted below, while nothing of his is
        // using it any more.
        using (var player = new Player(harbour.Address, folder))
        {
            player.LogIn("Ivy");
            player.Tap("Login_Btn");
            player.Tap("Login");
            player.Tap("Skill_ClickEvent");
            player.TapText("General");
            player.Tap("sign_plus");
            // Whoever leaves with a plan is asked first, and can still confirm it.
            player.Tap("Close_Btn");
            player.TapText("Confirm");
            // The plan alone already shows 2/5, so reading that at once would prove nothing. Only
            // when "Confirm" is gone has the plan ended, and the number must then come from what
            // was learned.
            player.Until(() => !player.Texts.Contains("Confirm"), "nothing was learned");
            player.Read("2/5");
        }
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// The stance belongs to squire and monk and names neither, so the job looked at decides which
    /// rank pays. Come gives 3 points each for ranks 1 and 2: the squire of rank 1 can learn it,
    /// the monk of rank 3 has nothing to spend.
    /// </summary>
    [Fact]
    public async Task A_skill_without_a_job_takes_the_points_of_the_one_that_is_looked_at()
    {
        GameDataStore data = await Desk.ForeignAsync(Order);
        using var desk = new Desk();
        Growth growth = Come(desk, data, Squire).Get<Growth>();
        bool CanLearnWhileAt(int job)
        {
            growth.Job = job;
            return growth.CanLearn(Stance);
        }
        Assert.Equal((true, false), (CanLearnWhileAt(Squire), CanLearnWhileAt(Monk)));
    }

    [Fact]
    public async Task What_builds_on_another_skill_waits_until_that_one_is_good_enough()
    {
        // Lunge wants Jab at level 2. Each round adds one level: after the first Jab is at 1 and
        // Lunge must wait, after the second it is at 2 and Lunge is free. Nothing is sent, so
        // planned levels count. Of the three points one is left for Lunge; without it the second
        // round would fail for another reason.
        const int Jab = 5, Lunge = 6;
        GameDataStore data = await Desk.ForeignAsync("""
            { "jobs": { "1": { "r": 1 } }, "tree": [[1, 0, [5, 6]]],
              "skills": { "11": { "g": 5, "l": 1, "ml": 5 }, "12": { "g": 6, "l": 1, "ml": 5, "pre": [[5, 2]] } } }
            """);
        using var desk = new Desk();
        Growth growth = Come(desk, data, Squire).Get<Growth>();
        foreach (bool enough in (bool[])[false, true])
        {
            growth.LearnMore(Jab);
            Assert.True(growth.CanLearn(Lunge) == enough,
                $"With the first at level {growth.LevelOf(Jab)} of 2 one {(enough ? "can't" : "can")} learn the second.");
        }
    }

    /// <summary>
    /// The knight's own tab has only Charge, while Stance is found under "General", which shows the
    /// job he comes from. If coming back from the bar started again at his own job, Stance would be
    /// missing.
    /// </summary>
    [Fact]
    public async Task Whoever_looks_at_the_bar_comes_back_to_the_job_that_he_looked_at()
    {
        GameDataStore data = await Desk.ForeignAsync(Order);
        using var desk = new Desk();
        UiContext game = Come(desk, data, Knight);
        desk.Ui.Open(new SkillPanel(game));
        desk.Touch("General");
        Assert.Contains("Stance", desk.Texts, StringComparison.Ordinal);
        desk.Touch("Settings");
        desk.Touch("Skills");
        Assert.Contains("Stance", desk.Texts, StringComparison.Ordinal);
    }

    [Fact]
    public async Task There_is_no_level_after_the_last()
    {
        // The skill ends at level 2 by its ml, though a row for level 3 exists. Whoever goes by
        // the rows alone would offer a level that can't be reached.
        GameDataStore data = await Desk.ForeignAsync("""
            { "skills": { "11": { "g": 5, "l": 1, "ml": 2, "n": "Bolt", "sp": 7, "ch": 500, "cd": 2000 },
              "12": { "g": 5, "l": 2, "ml": 2 },
              "13": { "g": 5, "l": 3, "ml": 2 } } }
            """);
        using var desk = new Desk();
        var tip = new SkillTipsPanel(desk.Game(data));
        // Both levels are shown in the same tip, so a "Next Level" left over from the first would
        // be counted in the second.
        foreach (var (level, next) in new[] { (1, 1), (2, 0) })
        {
            tip.Show(5, level);
            desk.Frame();
            Assert.Equal(next, tip.View!.Root.Collect<Label>().Count(label => label is { Running: true, Text: "Next Level" }));
            // Only the row of level 1 has a cast time, a rest and a cost, with 500 and 2000 ms
            // told as 0.5s and 2s. At level 2 that line must be gone, not kept from before.
            Assert.Equal(level == 1, desk.Texts.Contains("CT: 0.5s | Cooldown: 2s | Cost: SP*7", StringComparison.Ordinal));
        }
    }

    /// <summary>Of the two skills that another one wants, one has a row without a name, and the other has none.</summary>
    [Fact]
    public async Task What_has_no_name_goes_by_its_number()
    {
        GameDataStore data = await Desk.ForeignAsync("""
            { "skills": { "11": { "g": 5, "l": 1, "ml": 1, "pre": [[6, 2], [7, 1]] }, "12": { "g": 6, "l": 1 } } }
            """);
        using var desk = new Desk();
        var tip = new SkillTipsPanel(desk.Game(data));
        tip.Show(5, 1);
        desk.Frame();
        // Group 6 is in the data without a name and group 7 isn't there at all. Both have to be
        // told by number, in the order in which the skill wants them.
        Assert.Contains("6 LV.2, 7 LV.1", SkillTipsWindowView.Of(tip.View).Prerequisites!.Text, StringComparison.Ordinal);
    }

    /// <summary>What one rank of jobs lacks is no other's, and all of them together may be more than a number holds.</summary>
    [Theory]
    [InlineData(-3, 3, true)]
    [InlineData(int.MaxValue, int.MaxValue, true)]
    [InlineData(-3, 0, false)]
    public async Task Points_of_any_rank_light_the_menu(int first, int second, bool lit)
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        var world = new WorldState(() => 0);
        // A sum would go wrong twice: -3 and 3 make 0, and twice int.MaxValue runs over to -2. So
        // each rank has to be looked at by itself, and one above zero is enough for the dot.
        world.PushRecord(MessageId.SyncSkills, new DBSkillData
        {
            SkillAssignPlans = { new SkillPlan { SkillPoints = { [1] = first, [2] = second } } }
        });
        // The function is open in each case, so only the points decide about the dot.
        world.PushRecord(MessageId.SyncFunctions,
            new FunctionOpenInfo { FunctionOpenInfos = { [Functions.SkillGrowth] = true } });
        Assert.True(desk.Ui.Open(new Holder(new MainMenuHud(desk.Game(null!, world, data)))));
        desk.Frame();
        Assert.Equal(lit, desk.Seen<UiRedDot>().Any());
    }

    [Fact]
    public async Task Skills_keep_to_what_was_agreed_on()
    {
        await harbour.PrepareAsync("Learner", learner => (learner["Job"], learner["Level"], learner["RankPoints"]) =
            (Warden, 10, new JsonObject { ["1"] = 3, ["2"] = 3 }));
        using PlainDesk desk = await PlainDesk.SitAsync(harbour, "Learner");
        UiContext game = desk.Game;
        Growth growth = game.Get<Growth>();
        desk.Open(new SkillPanel(game));
        // Takes the first skill in the tree that can be learned now, so the test doesn't depend on
        // a certain one. Zeros in the tree are empty places and are passed over. If nothing can be
        // learned, First throws, and the points given above are there to prevent that.
        int skill = game.Rules.Tree.SelectMany(row => row.Groups).First(group => group != 0 && growth.CanLearn(group));
        growth.LearnMore(skill);
        desk.Look();
        // Leaving with a plan brings up a question first, so the plan is dropped before going on
        // to the bar.
        growth.DropLevels();
        desk.TapBeside("Settings");
        desk.Look();
        game.Get<SkillTipsPanel>().Show(skill, 1);
        desk.Look();
        desk.End();
    }

    /// <summary>
    /// Gives a player of the wanted job at level 9, with 3 points each for ranks 1 and 2 and none
    /// for rank 3. The client is the shared one, but the world is new, so plans and points of other
    /// tests don't reach it. The data must know the job.
    /// </summary>
    private UiContext Come(Desk desk, GameDataStore data, int job)
    {
        UiContext game = desk.Game(world.Client, new WorldState(() => 0), data);
        game.World.PushRecord(MessageId.SyncRole, new RoleBaseInfo { Career = job, Level = 9, Sex = 1 });
        game.World.PushRecord(MessageId.SyncSkills, new DBSkillData
        {
            SkillAssignPlans = { new SkillPlan { SkillPoints = { [1] = 3, [2] = 3 } } }
        });
        return game;
    }

    /// <summary>
    /// 899 s are 14m 59s, one second short of the next minute, so the "14m" expected above also
    /// shows that minutes are cut and not rounded up.
    /// </summary>
    private static Turn Casts => Rests(Ann, 899_000);

    private static Turn BenCasts => Rests(Ben, 5000);

    /// <summary>
    /// Changes the shape of the screen to 16:10 in the middle of a row, so the next tap has to find
    /// its button where it is laid out now.
    /// </summary>
    private static Turn TheWindowGetsNarrower => now => now.Desk.Host.Input.ScreenSize = new Vector2(1728, 1080);

    /// <summary>
    /// The notice has no start, which counts as 0, so until is also the length of the rest.
    /// </summary>
    private static Turn Rests(int who, long until) => Told(MessageId.SkillCooldown, new SkillCdNotify
    { Uuid = who, Infos = { new SkillCdInfo { SkillId = DeepBreath, CdEndTimestampMs = until } } });

    /// <summary>
    /// Empties the points of the plan in use but leaves its levels, so nothing can be added while
    /// what is learned stays visible.
    /// </summary>
    private static Turn HasNoPoints => now => now.Game.Me.CurrentSkillPlan!.SkillPoints.Clear();

    /// <summary>
    /// The new job comes as a sync message, the way in which the server would tell it, so all that
    /// follows the role gets to react.
    /// </summary>
    private static Turn IsALampwright => now =>
        now.Sync(MessageId.SyncRole, now.Game.Me.Role, role => role.Career = Lampwright);

    /// <summary>
    /// Raises Whack from 2 to 3 through a sync message while the bar is open, which must then show
    /// the new level by itself.
    /// </summary>
    private static Turn KnowsWhackBetter => now => now.Sync(MessageId.SyncSkills, now.Game.Me.Skills,
        skills => skills.SkillAssignPlans[1].SkillAssigns[Whack].SkillLevel = 3);

    /// <summary>
    /// The target is where the player stands, since these skills are cast without choosing anybody.
    /// The id is built for the first level.
    /// </summary>
    private static Wish Cast(int group) =>
        new(MessageId.CastSkill, new CastSkillReq { SkillId = group * 10 + 1, TargetPos = Here });

    /// <summary>
    /// The list holds the one skill with Skill's default level. A plan that kept a second plus or a
    /// second skill would not match it.
    /// </summary>
    private static Wish Learn(int skill) => new(MessageId.SkillPlan, new SkillGrowthSkillPlanUpdateReq
    { Plan = 1, LevelUpList = { [skill] = Skill(skill) } });

    /// <summary>
    /// Slots on the screen count from 1 and sockets from 0, so slot 3 is socket 2. What lies there
    /// already decides the operation: with over it is a replacement that has to name the old skill,
    /// without it a plain load.
    /// </summary>
    private static Wish Put(SkillData skill, int slot, SkillData? over = null) => new(MessageId.LoadSkill, new SkillLoadReq
    {
        OpType = over is null ? SkillLoadOperation.SkillLoadOpLoad : SkillLoadOperation.SkillLoadOpReplace,
        IsManual = true, SocketNum = slot - 1, Info = skill, ReplaceInfo = over
    });

    /// <summary>
    /// Taking away names the skill and sets no socket, unlike Put.
    /// </summary>
    private static Wish TakeAway(SkillData skill) => new(MessageId.LoadSkill, new SkillLoadReq
    { OpType = SkillLoadOperation.SkillLoadOpUnload, IsManual = true, Info = skill });
}
