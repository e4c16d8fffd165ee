/*
 * Checks when a character may change his job and what the change brings him. The three tables pair
 * a situation with a wish, and the theories hand Try one row at a time with the text that must
 * come of it: the changes, the refusal or the line he is told. The last test goes the same way
 * through a client and a running server: it prepares Ada, has her refused, raises her job level
 * over a restart, lets her change job and then spends her skill points.
 */
using System.Text.Json.Nodes;
using Proxa;
using static OrrinKRAE.Server.Tests.Situations;
using static OrrinKRAE.Server.Tests.Wishes;

namespace OrrinKRAE.Server.Tests;

/// <summary>Jobs, and what whoever takes one up gets.</summary>
public sealed class JobTests(Harbour harbour, ServerFixture server) : AtHarbour(harbour), IClassFixture<ServerFixture>
{
    private const int PuddleSplash = 1003, CrescentCut = 1101, StandFast = 1104;

    /// <summary>
    /// The last text of a row lists what differs afterwards, so a change that it does not name is a
    /// failure too. Job level falls back to 1: 40 gives -39, and 10 gives -9. Pads count from 1. On
    /// a pad that is taken up, the new skill replaces one entry and the others stay: 1301 takes pad
    /// 5 from 1003, 1401 takes pad 3 from 1203, and NoMore, second in its list, gives up pad 2.
    /// </summary>
    public static readonly Rows<Deal> TakingUp = new()
    {
        { "a job", Grown(Novice), Become(Warden),
            "Harbour Blade -1, Lamp Pole +1, job level -39, job: 1001, life +1428, pad 1: 1101, pad 2: 1102, practice -7, "
                + "skill 1101 +1, skill 1102 +1, spirit +312, worn Harbour Blade +1, worn Lamp Pole -1, "
                + "worn Warden's Mantle +1" },
        { "a job at last", Skilled(Novice, level: 10, jobLevel: 10) + Quest(13, TaskState.Running), Become(Warden),
            "Harbour Blade -1, Lamp Pole +1, job level -9, job: 1001, life +468, pad 1: 1101, pad 2: 1102, quest 13: Finish, "
                + "skill 1101 +1, skill 1102 +1, spirit +72, worn Harbour Blade +1, worn Lamp Pole -1, worn Warden's Mantle +1" },
        { "the next job, on a full pad", Skilled(Warden, level: 30, jobLevel: 40) + Pad(1101, 1102, 1001, 1002, 1003, 1004),
            Become(Stormwarden),
            "job level -39, job: 1003, life +1640, pad 5: 1301, skill 1301 +1, spirit +319, worn Stormwarden's Mantle +1" },
        { "the next job, on a pad of what he has trained to the end", Skilled(Lampwright, level: 30, jobLevel: 40)
            + Knows(1201, 5) + Knows(1202, 5) + Knows(1203, 5) + Knows(1204, 5) + Knows(1205, 5) + Knows(1206, 5)
            + Pad(1201, 1202, 1203, 1204, 1205, 1206), Become(Dawnwright),
            "job level -39, job: 1004, life +1044, pad 3: 1401, skill 1401 +1, spirit +762, worn Dawnwright's Robe +1" },
        { "the next job, when a skill on the pad is no more",
            Skilled(Warden, level: 30, jobLevel: 40) + Pad(1101, NoMore, 1102, 1103, 1104, 1105), Become(Stormwarden),
            "job level -39, job: 1003, life +1640, pad 2: 1301, skill 1301 +1, spirit +319, worn Stormwarden's Mantle +1" },
        { "the next job, in clothes that he has bought", Skilled(Warden, level: 30, jobLevel: 40) + Given(FestivalClothes, 1)
            + Wear, Become(Stormwarden),
            $"Festival Clothes +1, Zeze +{Price(FestivalClothes)}, job level -39, job: 1003, life +1640, pad 1: 1301, "
                + "skill 1301 +1, spirit +319, worn Festival Clothes -1, worn Stormwarden's Mantle +1" },
        { "the next job, for which somebody waits", Skilled(Warden, level: 30, jobLevel: 40) + Quest(114, TaskState.Running),
            Become(Stormwarden),
            "job level -39, job: 1003, life +1640, pad 1: 1301, quest 114: Finish, skill 1301 +1, spirit +319, "
                + "worn Stormwarden's Mantle +1" },
    };

    /// <summary>
    /// The two numbers after JobNotReady are the level and the job level that the wished job asks
    /// for. Both must be reached, so the rows miss one by a single step: 9 and 10, or 10 and 9,
    /// fail where 10 and 10 in TakingUp succeeds. A job that does not follow from his own is
    /// answered with NotHere instead.
    /// </summary>
    public static readonly Rows<Deal> TooEarly = new()
    {
        { "a job too early", Nothing, Become(Warden), "JobNotReady 10 10" },
        { "a job for the clumsy", Grown(Novice) + (player => player.Character.JobLevel = 1), Become(Warden),
            "JobNotReady 10 10" },
        { "a job for the young", Grown(Novice) + (player => player.Character.Level = 1), Become(Warden), "JobNotReady 10 10" },
        { "a job a level too early", Skilled(Novice, level: 9, jobLevel: 10), Become(Warden), "JobNotReady 10 10" },
        { "a job without the practice", Skilled(Novice, level: 10, jobLevel: 9), Become(Warden), "JobNotReady 10 10" },
        { "the next job without the practice", Skilled(Warden, level: 40, jobLevel: 39), Become(Stormwarden),
            "JobNotReady 30 40" },
        { "the next job too young", Skilled(Warden, level: 29, jobLevel: 40), Become(Stormwarden), "JobNotReady 30 40" },
        { "a job of others", Grown(Novice), Become(Stormwarden), "NotHere" },
    };

    /// <summary>
    /// A row here has no separate result: its first text is itself what he must be told. In the
    /// second row, index 38 belongs to job level 39, since the list counts from 0. He stands one
    /// point short of level 40, and handing in quest 108 has to carry him over.
    /// </summary>
    public static readonly Rows<Told> Lines = new()
    {
        { "what you gave for your Festival Clothes", Skilled(Warden, level: 30, jobLevel: 40) + Given(FestivalClothes, 1) + Wear,
            Become(Stormwarden) },
        { "You have learned enough for a new job. Master Odo", Skilled(Warden, level: 30, jobLevel: 39)
            + (player => player.Character.JobExperience = Rules.JobExperience[1][38] - 1) + Quest(108, TaskState.Finish),
            HandIn(108) },
        { "You have points to spend", Skilled(Novice, level: 10, jobLevel: 10) + (player => player.Character.StatPoints = 1),
            Become(Warden) },
    };

    [Theory, MemberData(nameof(TakingUp))]
    public void Whoever_is_ready_takes_up_a_job_with_its_skills_and_clothes(Words row) => Try(TakingUp[row]);

    [Theory, MemberData(nameof(TooEarly))]
    public void Nobody_takes_up_a_job_for_which_he_is_not_ready(Words row) => Try(TooEarly[row]);

    [Theory, MemberData(nameof(Lines))]
    public void He_is_told_what_has_become_of_his_wish(Words row) => Try(Lines[row]);

    [Fact]
    public async Task A_novice_takes_a_job_and_learns_with_the_points_of_each_rank()
    {
        await server.PrepareAsync("Ada", character =>
        {
            (character["Level"], character["JobLevel"]) = (10, 9);
            // One point in either rank, so that the end of the test can show that one rank does
            // not pay for the other.
            character["RankPoints"] = new JsonObject { ["1"] = 1, ["2"] = 1 };
        });
        // The block closes this visit before the restart, and the next visit then begins with job
        // level 10.
        using (Visitor early = await Visitor.ComeAsync(server.Address, "Ada"))
            Assert.Equal<Why>(Refusal.JobNotReady, (await early.Client.ChangeJobAsync(Warden)).Code);
        server.Restart("Ada", character => character["JobLevel"] = 10);

        using Visitor ada = await Visitor.ComeAsync(server.Address, "Ada");
        Assert.Equal<Why>(Refusal.NotHere, (await ada.Client.ChangeJobAsync(Stormwarden)).Code);
        Assert.Equal<Why>(0, (await ada.Client.ChangeJobAsync(Warden)).Code);
        // The answer to the wish does not show that her own picture of the world has changed, so
        // wait for job and skill before reading the pads.
        await ada.UntilAsync(world => world.Player.Career == Warden && world.Player.SkillLevel(CrescentCut) == 1,
            "she is still a novice");
        // A function and not a stored array, because the wait below must read the pads afresh at
        // each look.
        int[] Bar() => [.. ada.World.Player.CurrentSkillPlan!.ManualLoadSkill.Select(skill => skill.SkillId)];
        Assert.True(Bar()[0] == Whack && Bar().Contains(CrescentCut), "what she is used to has moved, or the new is missing");

        Assert.Equal<Why>(0, (await ada.Client.SetSkillLevelsAsync(0, [new(StandFast, 1)])).Code);
        await ada.UntilAsync(_ => Bar().Contains(StandFast), "what is new can't be used");
        // StandFast has used up the one point it could draw on, so level 2 is refused, while
        // PuddleSplash still finds the point of the other rank.
        Assert.Equal<Why>(Refusal.NoPoints, (await ada.Client.SetSkillLevelsAsync(0, [new(StandFast, 2)])).Code);
        Assert.Equal<Why>(0, (await ada.Client.SetSkillLevelsAsync(0, [new(PuddleSplash, 1)])).Code);
    }
}
