using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>
/// How the player grows: stat points, skills, the skill bar and jobs. What he plans is kept here until the server has
/// granted it or he has thought better of it.
/// </summary>
public sealed class Growth(UiContext game)
{
    private const int NoviceRank = 1;

    /// <summary>The attributes that points can raise, in their order.</summary>
    public static readonly int[] Stats = [1, 2, 3, 4, 5, 6];

    private readonly Errand _errand = new(game);
    private readonly Dictionary<int, int> _steps = [], _levels = [];

    /// <summary>Moves when a plan has changed.</summary>
    public int Version { get; private set; }

    private PlayerState Me => game.Me;
    private GameRules Rules => game.Rules;

    // Stat points.

    public bool HasSteps => _steps.Count > 0;

    public int FreePoints => Me.CurrentStatPlan?.AttrPoints ?? 0;

    public long FreeSkillPoints => Me.CurrentSkillPlan?.SkillPoints.Values.Sum(points => Math.Max(0L, points)) ?? 0;

    /// <summary>What would be left when the planned steps were granted.</summary>
    public int PointsLeft =>
        FreePoints - _steps.Sum(step => Enumerable.Range(Allocated(step.Key) + 1, step.Value).Sum(Rules.StatCost));

    public int Allocated(int stat) =>
        Me.CurrentStatPlan is { } plan && plan.BaseProperty.TryGetValue(stat, out int value) ? value : SharedRules.FirstStat;

    public int StepsOf(int stat) => _steps.GetValueOrDefault(stat);

    public int NextCost(int stat) => Rules.StatCost(Allocated(stat) + StepsOf(stat) + 1);

    public bool IsHighest(int stat) => Allocated(stat) + StepsOf(stat) >= SharedRules.HighestStat;

    public bool CanStep(int stat) => !IsHighest(stat) && PointsLeft >= NextCost(stat);

    public void StepUp(int stat)
    {
        if (CanStep(stat))
            Plan(_steps, stat, StepsOf(stat) + 1, 0);
    }

    public void StepDown(int stat)
    {
        if (StepsOf(stat) > 0)
            Plan(_steps, stat, StepsOf(stat) - 1, 0);
    }

    public void DropSteps() => Drop(_steps);

    public void TakeSteps()
    {
        if (!HasSteps)
            return;
        var wishes = _steps.ToDictionary(step => step.Key, step => Allocated(step.Key) + step.Value);
        int plan = Me.StatPlans.Value.CurPlanIndex;
        Take(_steps, () => game.Client.AllocateStatsAsync(plan, wishes), "Stats raised.");
    }

    public void ResetStats(string done)
    {
        DropSteps();
        _errand.Do(_steps, () => game.Client.ResetStatsAsync(Me.StatPlans.Value.CurPlanIndex), done);
    }

    // Skills. A planned level stands for the learned one until then.

    /// <summary>Whose skill tree the player looks at.</summary>
    public int Job { get; set; }

    public bool HasLevels => _levels.Count > 0;

    public int LevelOf(int group) => _levels.TryGetValue(group, out int level) ? level : Me.SkillLevel(group);

    /// <summary>Skill points for jobs of that rank, less what is planned.</summary>
    public int SkillPoints(int rank)
    {
        int points = Me.CurrentSkillPlan is { } plan && plan.SkillPoints.TryGetValue(rank, out int free) ? free : 0;
        return points - _levels.Where(plan => RankOfSkill(plan.Key) == rank).Sum(plan => plan.Value - Me.SkillLevel(plan.Key));
    }

    public int RankOf(int job) => Rules.Job(job)?.Rank ?? NoviceRank;

    public bool CanLearn(int group)
    {
        int level = LevelOf(group);
        if (Rules.Skill(group, 1) is not { } skill || level >= skill.MaxLevel || SkillPoints(RankOfSkill(group)) < 1)
            return false;
        return (Rules.Skill(group, level + 1) ?? skill).Prerequisites.All(need => LevelOf(need.Item1) >= need.Item2);
    }

    public void LearnMore(int group) => Plan(_levels, group, LevelOf(group) + 1, Me.SkillLevel(group));

    /// <summary>What has been learned is never forgotten.</summary>
    public void LearnLess(int group)
    {
        if (Me.SkillLevel(group) < LevelOf(group))
            Plan(_levels, group, LevelOf(group) - 1, Me.SkillLevel(group));
    }

    public void DropLevels() => Drop(_levels);

    public void TakeLevels()
    {
        if (!HasLevels)
            return;
        var wishes = new Dictionary<int, int>(_levels);
        int plan = Me.Skills.Value.CurrentPlanIndex;
        Take(_levels, () => game.Client.SetSkillLevelsAsync(plan, wishes), "Skills learned.");
    }

    // The skill bar.

    /// <summary>What lies on a slot, counted from 0; null when it is empty.</summary>
    public SkillData? OnSlot(int slot) =>
        Me.CurrentSkillPlan?.ManualLoadSkill.ElementAtOrDefault(slot) is { SkillId: not 0 } skill ? skill : null;

    public bool IsOnBar(int group) => Me.CurrentSkillPlan?.ManualLoadSkill.Any(skill => skill.SkillId == group) == true;

    /// <summary>Puts a skill on a slot, or takes it from there when it is the one that lies on it.</summary>
    public void Place(int group, int slot)
    {
        int level = Me.SkillLevel(group);
        SkillData? before = OnSlot(slot);
        game.Do(before?.SkillId == group
            ? game.Client.UnloadSkillAsync(slot, group, level)
            : game.Client.LoadSkillAsync(slot, group, level, before));
    }

    /// <summary>What can be put on the bar, by the jobs that taught it.</summary>
    public List<(string Job, List<int> Skills)> Castable()
    {
        var groups = new List<(string, List<int>)>();
        foreach (int job in Rules.CareerChain(Me.Career))
        {
            List<int> known = [.. Rules.Tree.Where(row => row.Job == job).SelectMany(row => row.Groups).Distinct()
                .Where(group => Me.SkillLevel(group) > 0 && Rules.Skill(group, 1) is { Active: true })];
            if (known.Count > 0)
                groups.Add((Rules.Job(job)?.Name ?? "", known));
        }
        return groups;
    }

    // Jobs.

    public List<JobRow> NextJobs => Rules.NextJobs(Me.Career, Me.Role.Value.Sex);

    public void AskToBecome(JobRow job) =>
        game.Confirm($"Become a {job.Name}? This cannot be undone.", () => Become(job));

    public void Become(JobRow job, Action? ok = null) =>
        _errand.Do(job, () => game.Client.ChangeJobAsync(job.Id), $"You are now a {job.Name}!", ok);

    /// <summary>Skills of no known job cost points of the one that is looked at.</summary>
    private int RankOfSkill(int group) => (Rules.Job(Rules.Skill(group, 1)?.Job ?? 0) ?? Rules.Job(Job))?.Rank ?? NoviceRank;

    private void Plan(Dictionary<int, int> plans, int what, int value, int now)
    {
        plans[what] = value;
        if (value == now)
            plans.Remove(what);
        Version++;
    }

    /// <summary>What the server has heard and not answered may be done, and would be paid for twice.</summary>
    private void Take(Dictionary<int, int> plans, Func<Task<Answer>> request, string done) => _errand.Do(plans, async () =>
    {
        try
        {
            return await request();
        }
        catch (TimeoutException)
        {
            Drop(plans);
            throw;
        }
    }, done, () => Drop(plans));

    private void Drop(Dictionary<int, int> plans)
    {
        if (plans.Count == 0)
            return;
        plans.Clear();
        Version++;
    }
}
