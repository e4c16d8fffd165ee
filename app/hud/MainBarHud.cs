/*
 * Draws two progress bars with percentages, one for the base level and one for the job level. Tick
 * compares the role's level and experience with the pair drawn last, and only on a change asks the
 * rules for the amount needed and redraws. The tips shown on a tap use those same stored values. A
 * need of 0 means that there is no further level, which gives a full bar and the text for the
 * maximum.
 */
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>How far it is to the next level, as a person and in the job. A tap tells the exact numbers.</summary>
public sealed class MainBarHud : IHudWidget
{
    private const int BaseBarButton = 0, JobBarButton = 1, BaseButton = 2, JobButton = 3, BaseSlider = 0, JobSlider = 1, BaseText = 0, JobText = 1, NoviceRank = 1;

    private UiContext _ctx = null!;
    private UiView _view = null!;
    private TopHudBar _baseBar = null!;
    private TopHudBar _jobBar = null!;
    /// <summary>
    /// No real level is -1, so the first Tick always differs and fills the bar.
    /// </summary>
    private (int Level, long Exp) _base = (-1, -1);
    private (int Level, long Exp) _job = (-1, -1);
    private long _baseNeed;
    private long _jobNeed;

    public string Prefab => "ui_sys_main_barwidget";

    public void Bind(UiWidget widget, UiContext context)
    {
        (_ctx, _view) = (context, widget.View);
        TopHudBoxes boxes = TopHudBoxes.Of(context, _view);
        (_baseBar, _jobBar) = (boxes.Slider(BaseSlider), boxes.Slider(JobSlider));
        HudNodes.Tap(_view.Button(BaseBarButton), ShowBaseTip);
        HudNodes.Tap(_view.Button(BaseButton), ShowBaseTip);
        HudNodes.Tap(_view.Button(JobBarButton), ShowJobTip);
        HudNodes.Tap(_view.Button(JobButton), ShowJobTip);
        HudNodes.Show(_view.Find("ShieldUi_ClickEvent"), false);
    }

    public void Tick()
    {
        RoleBaseInfo role = _ctx.Me.Role.Value;
        // The level is part of the comparison, because the same experience means another share at
        // another level.
        if ((role.Level, (long)role.Exp) is var own && own != _base)
        {
            _base = own;
            _baseNeed = _ctx.Rules.BaseExpToNext(role.Level);
            long percent = Show(_baseBar, _base.Exp, _baseNeed);
            HudNodes.SetText(_view.Text(BaseText), TopHudWords.BasePercent(percent));
        }
        if ((role.JobLevel, (long)role.JobExp) is var job && job != _job)
        {
            _job = job;
            // The need for a job level depends on the rank of the job. A career without a row is
            // counted as rank 1.
            _jobNeed = _ctx.Rules.JobExpToNext(_ctx.Rules.Job(role.Career)?.Rank ?? NoviceRank, role.JobLevel);
            long percent = Show(_jobBar, _job.Exp, _jobNeed);
            HudNodes.SetText(_view.Text(JobText), TopHudWords.JobPercent(percent));
        }
    }

    private static long Show(TopHudBar bar, long exp, long need)
    {
        // A need of 0 must not reach the division; it stands for a full bar.
        float part = need == 0 ? 1 : exp / (float)need;
        bar.Set(part);
        // Rounded down, so that 999 of 1000 reads 99 and not 100. Experience beyond the need, such
        // as 1500 of 1000, still reads 100.
        return (long)MathF.Floor(Math.Clamp(part, 0, 1) * 100);
    }

    private void ShowBaseTip() => _ctx.Toast(_baseNeed == 0 ? TopHudWords.BaseExpMax(_base.Exp) : TopHudWords.BaseExp(_base.Exp, _baseNeed));

    private void ShowJobTip() => _ctx.Toast(_jobNeed == 0 ? TopHudWords.JobExpMax : TopHudWords.JobExp(_job.Exp, _jobNeed));
}
