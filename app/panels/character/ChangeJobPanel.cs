using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>The jobs that follow the player's own: how he would look in them, and the step itself.</summary>
public sealed class ChangeJobPanel(UiContext game) : UiPanel("ui_sys_changejobpanel")
{
    private const double Remembers = 10;

    private readonly Growth _growth = game.Get<Growth>();
    private readonly SecondTap _sure = new(game.Clock, Remembers);
    private List<JobRow> _jobs = [];
    private JobRow? _picked;

    protected override void Bind(UiView view)
    {
        if (view.Fill(view.Rect(0), "ui_sys_changejobwidget") is not { } page)
            return;
        PanTitle.Bind(page, page.WidgetSlot(0), Close);
        page.Button(1).OnTap(Choose);
        UiModelPreview? figure = UiModelPreview.On(page.Find<RawPicture>("Role_RImg"), game.View.Models, game.Data)
            ?.Frame(0.31f, new Vector2(0.47f, 0.39f), 0.3f, 0);
        When(() => game.Me.Career, () =>
        {
            _jobs = _growth.NextJobs;
            // Whoever has only looked at something else goes on where he was.
            _picked = _jobs.Find(job => job == _picked) ?? _jobs.FirstOrDefault();
        });
        When(() => _picked, () =>
        {
            page.Loop(0).Show("ui_sys_changejob_professionwidget", _jobs, ShowJob);
            ShowPicked(page, figure);
        });
        When(() => (_picked, game.Me.Level, game.Me.JobLevel), _ => page.Button(1).Dim(_picked is { } job && !IsReadyFor(job)));
    }

    private static string Needs(JobRow job)
    {
        var (level, jobLevel) = SharedRules.LevelsForJob(job.Rank);
        return $"Needs Base Lv.{level} and Job Lv.{jobLevel}.";
    }

    private bool IsReadyFor(JobRow job)
    {
        var (level, jobLevel) = SharedRules.LevelsForJob(job.Rank);
        return game.Me.Level >= level && game.Me.JobLevel >= jobLevel;
    }

    private void ShowJob(UiView cell, JobRow job)
    {
        cell.Text(0).Say(job.Name);
        cell.Raw(0).Picture(game.Rules.JobBigIcon(job.Id));
        cell.Image(0).Show(job == _picked);
        cell.Button(0).OnTap(() =>
        {
            _picked = job;
            _sure.Forget();
        });
    }

    private void ShowPicked(UiView view, UiModelPreview? figure)
    {
        view.Group(0).Show(_picked is not null);
        view.Around(view.Button(1)).Show(_picked is not null);
        view.Raw(3).Show(_picked is null);
        view.Extra<Label>("Needs").Say(_picked is null ? "" : Needs(_picked));
        view.Text(6).Say(_picked?.Name);
        view.Text(7).Say(_picked is null ? "No further job from here." : game.Rules.JobDescription(_picked.Id));
        if (_picked is not null && game.World.Self is { } self)
            figure?.ShowPlayer(_picked.Id, self.Gender, self.Appearances, self.Equip);
        else
            figure?.Clear();
    }

    private void Choose()
    {
        if (_picked is not { } job)
            return;
        if (!IsReadyFor(job))
            game.Toast(Needs(job));
        else if (!_sure.Confirms(job))
            game.Toast("Tap again to confirm. A job change cannot be undone.");
        else
        {
            _sure.Forget();
            _growth.Become(job, () =>
            {
                // Whoever taps once more doesn't mean the ground behind.
                game.Ui.Calm();
                Close();
                game.Get<QuestActions>().HandInHere();
            });
        }
    }
}
