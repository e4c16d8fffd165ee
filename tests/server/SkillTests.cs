/*
 * Tests how skills are learned, laid on the pad, cast and described. Each row of a table holds a
 * situation that prepares a player, a wish to ask for, and the outcome in words; a theory gets the
 * words of a row, looks the row up and hands it to Try. The private helpers at the end build those
 * situations and request messages. The other facts hold the skill rules against the list a player
 * is sent and the texts in gamedata.json, or send a visitor to a running server.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Proxa;
using static OrrinKRAE.Server.Tests.Situations;
using static OrrinKRAE.Server.Tests.Wishes;

namespace OrrinKRAE.Server.Tests;

/// <summary>What one can do, and has at hand.</summary>
public sealed class SkillTests(Harbour harbour, ServerFixture server) : AtHarbour(harbour), IClassFixture<ServerFixture>
{
    /// <summary>
    /// With Nothing prepared he has Whack (1001) at level 1 and three points: level 3 costs two,
    /// levels 1 and 2 of two new skills cost all three, and level 5 would cost four. A refusal
    /// stands as its reason in place of the changes. The number after SkillFirst is the missing
    /// skill with its level as last digit, so 12012 is skill 1201 at level 2.
    /// </summary>
    public static readonly Rows<Deal> Learning = new()
    {
        { "a better blow", Nothing, Learn(Whack, 3), "skill 1001 +2, skill points -2" },
        { "a much better blow", Nothing, Learn(Whack, 5), "NoPoints" },
        { "a new skill and the one above it", Nothing, Learn(1002, 1, 1003, 2),
            "pad 1: 1002, pad 2: 1003, skill 1002 +1, skill 1003 +2, skill points -3" },
        { "a worse blow", Knows(Whack, 3), Learn(Whack, 2), "UnknownSkill" },
        { "a blow beyond the best", player => player.Character.RankPoints[1] = 9, Learn(Whack, 6), "UnknownSkill" },
        { "a skill of another job", Nothing, Learn(1201, 1), "UnknownSkill" },
        { "a skill before the one below it", Nothing, Learn(1003, 1), "SkillFirst 10021" },
        { "a skill when the one below it is too weak", Points(Lampwright, first: 0, second: 5) + Knows(1201, 1), Learn(1203, 1),
            "SkillFirst 12012" },
        { "a skill when the one below it is good enough", Points(Lampwright, first: 0, second: 5) + Knows(1201, 2),
            Learn(1203, 2), "pad 1: 1203, skill 1203 +2, skill points -2" },
        { "a first skill with later points", Points(Warden, first: 1, second: 5), Learn(Whack, 3), "NoPoints" },
        { "a later skill with first points", Points(Warden, first: 5, second: 1), Learn(1102, 2), "NoPoints" },
    };

    /// <summary>
    /// The pad has six places, and these rows fix what gives way when all are taken. In the first,
    /// 1002 goes from place 4, because 1003 gains a level in the same request and Breath heals. In
    /// the second nothing may go, so the skill is learned without a place. What heals better takes
    /// the place of Breath (place 6), but leaves it alone when Breath is well trained and takes
    /// place 5.
    /// </summary>
    public static readonly Rows<Deal> MakingRoom = new()
    {
        { "a skill on a full pad, and more of an old one", Points(Warden, first: 5, second: 5) + Knows(1002, 1) + Knows(1003, 1)
            + Pad(1101, 1102, 1105, 1002, 1003, Breath), Learn(1104, 1, 1003, 2),
            "pad 4: 1104, skill 1003 +1, skill 1104 +1, skill points -2" },
        { "a skill on a pad of what he has trained, chosen, or needs to heal", Points(Warden, first: 5, second: 5)
            + Knows(1003, 5) + Pad(1101, 1102, 1105, 1003, Whack, Breath) + (player => player.Character.Chosen.Add(Whack)),
            Learn(1104, 1), "skill 1104 +1, skill points -1" },
        { "magic on a pad of what takes strong arms", Points(Lampwright, first: 0, second: 5) + Knows(1201, 2) + Knows(1003, 5)
            + Knows(Whack, 5) + Pad(1201, 1202, 1204, 1003, Whack, Breath), Learn(1203, 1),
            "pad 4: 1203, skill 1203 +1, skill points -1" },
        { "light to stand in, on such a pad", Points(Lampwright, first: 0, second: 5) + Knows(1003, 5) + Knows(Whack, 5)
            + Pad(1201, 1202, 1204, 1003, Whack, Breath), Learn(1205, 1), "pad 5: 1205, skill 1205 +1, skill points -1" },
        { "what heals better, on a full pad", Points(Warden, first: 5, second: 5) + Knows(1104, 5) + Knows(1105, 5)
            + Knows(1003, 1) + Pad(1101, 1102, 1105, 1003, Whack, Breath), Learn(1106, 1),
            "pad 6: 1106, skill 1106 +1, skill points -1" },
        { "what heals better, beside a well trained breath", Points(Lampwright, first: 0, second: 5) + Knows(1003, 5)
            + Knows(Breath, 5) + Pad(1201, 1202, 1203, 1003, Whack, Breath), Learn(1204, 1),
            "pad 5: 1204, skill 1204 +1, skill points -1" },
    };

    /// <summary>
    /// A skill lies on one place only, so putting it elsewhere empties the old place. If the new
    /// place is taken the two change places: with Whack, Breath and 1002 on the pad, Breath goes to
    /// 3 and 1002 to 2. Putting something there also marks it as chosen, which taking it off
    /// doesn't undo.
    /// </summary>
    public static readonly Rows<Deal> Placing = new()
    {
        { "a skill on the pad", Nothing, PutOnPad(Breath), "chosen +1, pad 3: 1004" },
        { "a skill at another place of the pad", Pad(Whack, Breath), PutOnPad(Breath), "chosen +1, pad 2: nothing, pad 3: 1004" },
        { "a skill at the place of another", Knows(1002, 1) + Pad(Whack, Breath, 1002), PutOnPad(Breath),
            "chosen +1, pad 2: 1002, pad 3: 1004" },
        { "no skill on the pad", Pad(Whack, Breath), TakeOffPad(Breath), "pad 2: nothing" },
        { "a skill beside the pad", Nothing, PutOnPad(Breath, place: 7), "UnknownSkill" },
        { "what works by itself on the pad", Knows(1090, 1), PutOnPad(1090), "UnknownSkill" },
        { "a skill on the pad that he never learned", Nothing, PutOnPad(1002), "UnknownSkill" },
    };

    /// <summary>
    /// Here the first words of a row are the text he is to be told. In the last row two skills are
    /// learned at once but only 1002 can give way, as 1003 is chosen, so both sentences come
    /// together.
    /// </summary>
    public static readonly Rows<Told> Lines = new()
    {
        { "Tap Skills and choose what you learn", Beside(Pim) + Given(Moss, 7) + Quest(101, TaskState.Finish),
            HandIn(101) },
        { "Your skill pad is full.", Points(Warden, first: 5, second: 5) + Knows(1003, 5)
            + Pad(1101, 1102, 1105, 1003, Whack, Breath) + (player => player.Character.Chosen.Add(Whack)), Learn(1104, 1) },
        { "What is new took the place of something", Points(Warden, first: 5, second: 5) + Knows(1002, 1) + Knows(1003, 1)
            + Pad(1101, 1102, 1105, 1002, 1003, Breath), Learn(1104, 1) },
        { "What is new took the place of something on your skill pad. Your skill pad is full.",
            Points(Warden, first: 5, second: 5) + Knows(1002, 1) + Pad(1101, 1102, 1103, 1105, 1002, 1003)
            + (player => player.Character.Chosen.Add(1003)), Learn(1104, 1, 1106, 1) },
    };

    [Theory, MemberData(nameof(Learning))]
    public void A_skill_grows_with_the_points_of_its_rank_on_what_it_needs(Words row) => Try(Learning[row]);

    [Theory, MemberData(nameof(MakingRoom))]
    public void What_is_new_is_at_hand_in_the_place_of_what_one_misses_least(Words row) => Try(MakingRoom[row]);

    [Theory, MemberData(nameof(Placing))]
    public void A_skill_lies_where_one_has_put_it(Words row) => Try(Placing[row]);

    [Theory, MemberData(nameof(Lines))]
    public void He_is_told_what_has_become_of_his_wish(Words row) => Try(Lines[row]);

    /// <summary>
    /// This is the skill that Placing refuses on the pad; it counts as soon as it is known.
    /// </summary>
    [Fact]
    public void What_works_by_itself_makes_stronger() => Assert.Equal("MaxHp +6", Gained(Knows(1090, 1)));

    /// <summary>
    /// Without points no round can buy a level that the next would build on. What he may learn is
    /// then refused for some other reason than UnknownSkill, and just that has to agree with the
    /// list.
    /// </summary>
    [Fact]
    public void What_he_could_learn_stands_on_his_list()
    {
        Player player = Bring();
        Points(Warden, first: 0, second: 0)(player);
        player.Records.Send(MessageId.SyncSkills);
        int[] listed = [.. Picture(player).Player.Skills.Value.SkillList];
        foreach (SkillRule skill in Rules.Skills)
        {
            // The answers heard so far are emptied before asking, so that the reason read below
            // belongs to this wish.
            Wished wish = Learn(skill.Group, 1);
            ((Ear)player.Link).Told.Clear();
            Ask(player, wish);
            // Comparing two truths checks both directions: nothing listed is unknown, and nothing
            // left out could be learned.
            Assert.Equal(!WhyNot(player, wish.Id).Contains("UnknownSkill"), listed.Contains(skill.Group));
        }
    }

    [Fact]
    public void Skills_do_exactly_what_their_texts_promise()
    {
        byte[] file = File.ReadAllBytes(Path.Combine(ServerFixture.Content, "data", "gamedata.json"));
        using JsonDocument data = JsonDocument.Parse(file);
        JsonElement texts = data.RootElement.GetProperty("skills");
        foreach (SkillRule skill in Rules.Skills.Where(skill => skill.Group != SharedRules.PlainAttack))
        {
            for (int level = 1; level <= skill.Levels; level++)
            {
                // The texts are kept by skill and level together, such as 10021 for skill 1002 at
                // level 1.
                JsonElement row = texts.GetProperty($"{skill.Row(level)}");
                // A row without "sp" counts as free, which is also what a passive skill must be.
                Assert.Equal(skill.Passive ? 0 : skill.SpAt(level),
                    row.TryGetProperty("sp", out JsonElement cost) ? cost.GetInt32() : 0);
                string told = row.GetProperty("d").GetString()!;
                // Power and Heal are added before they grow with the level, so the text must name
                // the sum. The word boundaries keep 12 from being found in 120.
                if (skill.Power + skill.Heal > 0)
                    Assert.Matches($@"\b{SkillRule.At(level, skill.Power + skill.Heal)}\b", told);
                // A skill without a buff gives 0 here and is not asked for a duration.
                int seconds = (int)SkillRule.At(level, Rules.Buffs.Find(buff => buff.Id == skill.Buff)?.Seconds ?? 0);
                // Either unit will do: 90 seconds may be written as "for 90 s" or "for 1.5 min",
                // followed by a comma or a full stop.
                if (seconds > 0)
                    Assert.Matches($@"for ({seconds} s|{seconds / 60f} min)[,.]", told);
            }
        }
    }

    [Fact]
    public async Task Skills_still_rest_when_one_comes_again()
    {
        using Visitor tired = await Visitor.ComeAsync(server.Address, "Tired");
        // A cast names the row and not the skill: Breath is 1004, so its first level is 10041.
        async Task<int> BreatheAsync() =>
            (await tired.Client.RequestAsync(MessageId.CastSkill, new CastSkillReq { SkillId = Breath * 10 + 1 })).Code;
        Assert.Equal<Why>(0, await BreatheAsync());
        WorldState again = await tired.ComeAgainAsync();
        Assert.Equal<Why>(Refusal.NotYet, await BreatheAsync());
        // The cooldowns are kept by skill, without the digit for the level.
        Assert.Contains(Breath, again.Player.SkillCooldowns.Keys);
    }

    [Fact]
    public async Task The_first_place_of_the_bar_takes_a_skill()
    {
        using Visitor deft = await Visitor.ComeAsync(server.Address, "Deft");
        int OnFirst() => deft.World.Player.CurrentSkillPlan!.ManualLoadSkill[0].SkillId;
        // Were Breath there from the start, the wait below would end without proving anything.
        Assert.NotEqual(Breath, OnFirst());
        Assert.Equal<Why>(0, (await deft.Client.LoadSkillAsync(0, Breath, 1)).Code);
        await deft.UntilAsync(_ => OnFirst() == Breath, "it went elsewhere");
    }

    [Fact]
    public async Task A_skill_grows_only_on_what_it_needs()
    {
        // Sunspill needs Bolt at the same level or better in both requests below. The second names
        // Sunspill first and still passes, so what counts is the levels after the whole request
        // and not their order in it.
        const int Bolt = 1201, Sunspill = 1203;
        // Learning would refuse Sunspill beside Bolt at level 1, as the Learning table shows, so
        // this state has to be written into the record before he comes.
        await server.PrepareAsync("Eager", character => (character["Job"], character["Skills"], character["SkillPoints"]) =
            (1002, new JsonObject { [$"{Bolt}"] = 1, [$"{Sunspill}"] = 1 }, 5));
        using Visitor eager = await Visitor.ComeAsync(server.Address, "Eager");
        Assert.Equal<Why>(Refusal.SkillFirst, (await eager.Client.SetSkillLevelsAsync(0, [new(Sunspill, 2)])).Code);
        Assert.Equal<Why>(0, (await eager.Client.SetSkillLevelsAsync(0, [new(Sunspill, 2), new(Bolt, 2)])).Code);
    }

    /// <summary>
    /// Sets the job and the points of both ranks, whatever they were. Situations are delegates: +
    /// joins them and they run from left to right, so a later one can overwrite this.
    /// </summary>
    private static Action<Player> Points(int job, int first, int second) => player =>
        (player.Character.Job, player.Character.RankPoints[1], player.Character.RankPoints[2]) = (job, first, second);

    /// <summary>
    /// Takes skill and level in turns, and the level is the one to reach, not the steps to add:
    /// (1002, 1, 1003, 2) asks for 1002 at 1 and 1003 at 2. An odd count or a skill named twice
    /// throws.
    /// </summary>
    private static Wished Learn(params int[] skillsAndLevels) => new(MessageId.SkillPlan, new SkillGrowthSkillPlanUpdateReq
    {
        LevelUpList =
        {
            skillsAndLevels.Chunk(2).ToDictionary(pair => pair[0],
                pair => new SkillData { SkillId = pair[0], SkillLevel = pair[1] }),
        },
    });

    /// <summary>The request counts places from 0 on.</summary>
    private static Wished PutOnPad(int skill, int place = 3) => new(MessageId.LoadSkill, new SkillLoadReq
    {
        OpType = SkillLoadOperation.SkillLoadOpLoad, SocketNum = place - 1,
        Info = new SkillData { SkillId = skill, SkillLevel = 1 },
    });

    /// <summary>
    /// No place is named; the skill alone tells what to take off.
    /// </summary>
    private static Wished TakeOffPad(int skill) => new(MessageId.LoadSkill, new SkillLoadReq
    { OpType = SkillLoadOperation.SkillLoadOpUnload, Info = new SkillData { SkillId = skill } });
}
