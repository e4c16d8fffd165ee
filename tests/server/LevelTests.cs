/*
 * Checks how experience given as a reward turns into levels, points and notices. Each test brings
 * a player or takes one already levelled, hands him gifts through Player.Give where it needs to,
 * and reads the outcome from his character and from the notices in his Picture.
 */
using Proxa;
using static OrrinKRAE.Server.Tests.Situations;

namespace OrrinKRAE.Server.Tests;

/// <summary>What one learns, and what comes of it.</summary>
public sealed class LevelTests(Harbour harbour) : AtHarbour(harbour)
{
    [Theory]
    [InlineData(59, 1, 59, 0)]
    [InlineData(60, 2, 0, 0)]
    [InlineData(201, 3, 1, 0)]
    [InlineData(1440, 6, 0, 10)]
    public void Whoever_has_learned_enough_gains_a_level_and_with_each_fifth_points(int learned, int level, int left, int points)
    {
        Player player = Bring();
        player.Character.Quests[5] = new QuestState { Status = TaskState.Delivery, Done = [3] };
        player.Give([new Gift(SharedRules.Experience, learned)]);
        // Quest 5 was marked as delivered beforehand, so the level decides whether quest 6 has
        // opened. With 59 he stays at level 1, and the 60th point lifts him and leaves 0. 201 pays
        // for two levels, 60 and 140, and leaves 1.
        Assert.Equal(level >= Rules.Quest(6)!.Level, player.Character.Quests.ContainsKey(6));
        Assert.Equal((level, left, points), (player.Level, player.Character.Experience, player.Character.StatPoints));
        // It is heard and seen.
        Assert.Equal(level > 1 ? [2, 4] : [], Picture(player).Notices.OfType<EffectNotice>()
            .Where(shown => (shown.SourceId, shown.TargetId, shown.EffectId) == (player.Id, player.Id, SharedRules.LevelUpEffect))
            .Select(shown => shown.EffectType));
    }

    [Fact]
    public void Each_level_makes_stronger() =>
        Assert.Equal("MaxHp +22, MaxSp +8, Attack +3, Magic +3, Defence +1, Resistance +1, Accuracy +1", Gained(Levelled(2)));

    [Fact]
    public void Whoever_has_practised_enough_gains_a_level_of_his_job_and_a_point_for_its_skills()
    {
        const int Left = 2;
        Player player = Bring();
        int points = player.Character.RankPoints[1];
        // The gift is exactly what the first job level costs, plus 2, so 2 must be left over after
        // the rise.
        player.Give([new Gift(SharedRules.JobExperience, Rules.JobExperience[0][0] + Left)]);
        Assert.Equal((2, Left, points + 1),
            (player.Character.JobLevel, player.Character.JobExperience, player.Character.RankPoints[1]));
    }

    [Fact]
    public void At_the_top_nobody_is_told_of_experience_that_he_doesnt_get()
    {
        Player player = Bring();
        // The top level equals the number of entries in the table. There 340 experience is shown
        // as 0, while the job still gets its 5. Once the job is at its top too, a second gift must
        // leave the number of notices at one.
        player.Character.Level = Rules.Experience.Length;
        player.Give([new Gift(SharedRules.Experience, 340), new Gift(SharedRules.JobExperience, 5)]);
        RewardNotice seen = Picture(player).Notices.OfType<RewardNotice>().Single();
        Assert.Equal((0, 5), (seen.BaseExp, seen.JobExp));
        player.Character.JobLevel = Rules.JobExperience[0].Length;
        player.Give([new Gift(SharedRules.Experience, 340), new Gift(SharedRules.JobExperience, 5)]);
        Assert.Single(Picture(player).Notices.OfType<RewardNotice>());
    }
}
