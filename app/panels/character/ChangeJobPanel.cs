/*
 * Lets the player look at the jobs open to him next and change to one. A change of career reloads
 * the list from Growth and settles _picked; a change of _picked redraws the list, the description
 * and the model. Choose checks the levels, asks for a second tap and hands the job to
 * Growth.Become, which closes the panel once the change is granted.
 */
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>The jobs that follow the player's own: how he would look in them, and the step itself.</summary>
public sealed class ChangeJobPanel(UiContext game) : UiPanel<ChangeJobWindowView>
{
    private readonly Growth _growth = game.Get<Growth>();
    private readonly SecondTap _sure = new(game);
    private List<JobRow> _jobs = [];
    private JobRow? _picked;

    protected override void Bind(ChangeJobWindowView view)
    {
        ChangeJobView page = view.ChangeJob;
        page.TitleBar.OnClose(Close);
        page.Accept.OnTap(Choose);
        UiModelPreview? figure = UiModelPreview.On(page.Figure, game.View.Models, game.Data)
            ?.Frame(0.31f, new Vector2(0.47f, 0.39f), 0.3f, 0);
        When(() => game.Me.Career, () =>
        {
            _jobs = _growth.NextJobs;
            // Whoever has only looked at something else goes on where he was.
            _picked = _jobs.Find(job => job == _picked) ?? _jobs.FirstOrDefault();
        });
        When(() => _picked, () =>
        {
            page.Jobs.Show(_jobs, ShowJob);
            ShowPicked(page, figure);
        });
        // Levels can rise while the panel is open, so they are watched as well. Choose checks them
        // again and names what is needed.
        When(() => (_picked, game.Me.Level, game.Me.JobLevel), () => page.Accept.Dim(_picked is { } job && !IsReadyFor(job)));
    }

    private bool IsReadyFor(JobRow job)
    {
        var (level, jobLevel) = SharedRules.LevelsForJob(job.Rank);
        return game.Me.Level >= level && game.Me.JobLevel >= jobLevel;
    }

    private void ShowJob(NextJobView cell, JobRow job)
    {
        cell.Name.Say(job.Name);
        cell.Picture.Picture(game.Rules.JobBigIcon(job.Id));
        cell.Chosen.Show(job == _picked);
        cell.Choose.OnTap(() =>
        {
            _picked = job;
            // A confirmation begun for one job must not carry over to another.
            _sure.Forget();
        });
    }

    private void ShowPicked(ChangeJobView view, UiModelPreview? figure)
    {
        view.About.Show(_picked is not null);
        view.AcceptArea.Show(_picked is not null);
        view.Empty.Show(_picked is null);
        view.Name.Say(_picked?.Name);
        view.Description.Say(_picked is null ? "No further job from here." : game.Rules.JobDescription(_picked.Id));
        // The model wears the player's own gender, looks and equipment in the picked job, so it
        // needs both a job and his entity in the world; otherwise it is cleared.
        if (_picked is not null && game.World.Self is { } self)
            figure?.ShowPlayer(_picked.Id, self.Gender, self.Appearances, self.Equip);
        else
            figure?.Clear();
    }

    private void Choose()
    {
        if (_picked is not { } job)
            return;
        var (level, jobLevel) = SharedRules.LevelsForJob(job.Rank);
        if (!IsReadyFor(job))
            game.Toast($"Needs Base Lv.{level} and Job Lv.{jobLevel}.");
        else
            _sure.Do(job, "Tap again to confirm. A job change cannot be undone.", () =>
            {
                // Forgotten before the request goes out, so that after a refusal the next tap asks
                // again.
                _sure.Forget();
                _growth.Become(job, Close);
            });
    }
}
