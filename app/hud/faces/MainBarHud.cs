/*
 * Shows progress to the next level and the next job level as bars with percentages. Watches set up
 * in Bind call Show, which fills a bar and returns the number for its text; taps show the exact
 * amounts through TellBase and TellJob.
 */
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>How far it is to the next level, as a person and in the job. A tap tells the exact numbers.</summary>
public sealed class MainBarHud(UiContext game) : UiPart<ExperienceView>
{
    private const int NoviceRank = 1;

    private RoleBaseInfo Role => game.Me.Role.Value;

    private long BaseNeed => game.Rules.BaseExpToNext(Role.Level);

    /// <summary>
    /// A career without a job row counts as rank 1.
    /// </summary>
    private long JobNeed => game.Rules.JobExpToNext(game.Rules.Job(Role.Career)?.Rank ?? NoviceRank, Role.JobLevel);

    protected override void Bind(ExperienceView view)
    {
        Bar own = new(view.BaseBar), job = new(view.JobBar);
        When(() => (Role.Level, Role.Exp), () => view.BaseText.Say(TopHudWords.BasePercent(Show(own, Role.Exp, BaseNeed))));
        When(() => (Role.Career, Role.JobLevel, Role.JobExp),
            () => view.JobText.Say(TopHudWords.JobPercent(Show(job, Role.JobExp, JobNeed))));
        // One index serves both lists, so TellJob must be at least as long as TellBase.
        for (int i = 0; i < view.TellBase.Count; i++)
        {
            view.TellBase[i].Clicked(TellBase);
            view.TellJob[i].Clicked(TellJob);
        }
    }

    private static long Show(Bar bar, long exp, long need)
    {
        // A need of 0 means the top level and fills the bar. Otherwise 199 of 200 gives 0.995,
        // which is told as 99, since rounding down keeps 100 for a full bar.
        float part = need == 0 ? 1 : exp / (float)need;
        bar.Set(part);
        return (long)MathF.Floor(Math.Clamp(part, 0, 1) * 100);
    }

    private void TellBase() =>
        game.Toast(BaseNeed == 0 ? TopHudWords.BaseExpMax(Role.Exp) : TopHudWords.BaseExp(Role.Exp, BaseNeed));

    private void TellJob() => game.Toast(JobNeed == 0 ? TopHudWords.JobExpMax : TopHudWords.JobExp(Role.JobExp, JobNeed));
}
