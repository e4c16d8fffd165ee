/*
 * Fills the status page: the person, two experience bars and three StatLists. One watcher redraws
 * it all, and its key comes from Moved, which holds back the player's frequent changes but lets
 * changes in Growth through at once. The Allocate button opens RoleAddAttributes in a room beside
 * the lists, and the steps planned there show up in the base stats here.
 */
namespace OrrinKRAE.Mobile;

/// <summary>
/// The player's name, job and levels, and three lists of attributes. From the second job on, points can be spent beside them.
/// </summary>
public sealed class RoleAttrWidget(UiContext game) : UiPart<StatusView>
{
    private const double RedrawSeconds = 0.5;
    private const int MainPanel = 1, DetailPanel = 2, FirstJobRank = 1;

    private readonly Growth _growth = game.Get<Growth>();
    private RoleAddAttributes? _add;
    /// <summary>
    /// The versions last let through: the player's first, then Growth's.
    /// </summary>
    private (int, int) _shown;
    private double _next;

    protected override void Bind(StatusView view)
    {
        StatusView.AttributesView page = view.Attributes;
        page.Allocate.OnTap(() => ToggleAdd(page));
        page.Room.Show(false);
        Action<float> experience = Filling(page.Person.ExperienceBar), practice = Filling(page.Person.JobExperienceBar);
        var six = new StatList(game, page.BaseStats, "Base Stats");
        var general = new StatList(game, page.GeneralStats, "General Stats");
        var special = new StatList(game, page.Special, "Special");
        page.Person.Copy.OnTap(() =>
        {
            Ui!.Copy($"{game.Me.Role.Value.Id}");
            game.Toast("Copied");
        });
        When(Moved, () =>
        {
            bool advanced = _growth.RankOf(game.Me.Career) > FirstJobRank;
            ShowPerson(page.Person, experience, practice);
            page.Allocation.Show(advanced);
            page.Side.Locked.Show(!advanced);
            page.AllocateDot?.Show(_growth.FreePoints > 0);
            // Only the base stats get StepsOf, so planned points appear as an addition in this
            // list and not in the other two.
            six.Show(Growth.Stats, _growth.StepsOf);
            general.Show(Ids(MainPanel));
            special.Show(Ids(DetailPanel));
        });
    }

    /// <summary>In a fight the figures change all the time: twice a second is enough for them.</summary>
    private (int, int) Moved()
    {
        // Until either condition holds, the old pair is returned and the watcher sees no change.
        // If the player's version goes from 10 to 14 within 0.2 seconds, one redraw follows at the
        // half second; a planned point changes Growth's version and is shown immediately.
        if (_growth.Version != _shown.Item2 || game.Clock.Real >= _next)
        {
            _next = game.Clock.Real + RedrawSeconds;
            _shown = (game.Me.Version, _growth.Version);
        }
        return _shown;
    }

    private List<int> Ids(int panel) => game.Rules.PanelAttributes(panel).ConvertAll(row => row.Id);

    private void ToggleAdd(StatusView.AttributesView page)
    {
        // Hiding is left to TryHide because it may hold back for a warning; the room closes only
        // when it calls the action given below.
        if (_add?.Seen == true)
            _add.TryHide();
        else
        {
            page.Room.Show(true);
            // Made on first use and kept after that, so opening again only shows the room.
            _add ??= Join(new RoleAddAttributes(game, () => page.Room.Show(false)), page.StatPoints);
        }
    }

    /// <summary>Some bars only look like a slider: they have a filling and a knob, each in a room of its own.</summary>
    private static Action<float> Filling(LevelBarView bar)
    {
        // A real slider, or a bar without a room to fill, is left to Bar. The rest is drawn by
        // moving anchors.
        if (bar.View?.Root.Get<Slider>() is not null || bar.Room.View is null)
            return new Bar(bar.View?.Root).Set;
        LayoutRect? filling = bar.Room.Filling, knob = bar.Way.Knob;
        return part =>
        {
            // At a part of 0.25 the filling spans the left quarter of its room and both knob
            // anchors sit at 0.25.
            filling?.AnchorMin = filling.AnchorMin with { X = 0 };
            filling?.AnchorMax = filling.AnchorMax with { X = part };
            knob?.AnchorMin = knob.AnchorMin with { X = part };
            knob?.AnchorMax = knob.AnchorMax with { X = part };
        };
    }

    private void ShowPerson(StatusView.AttributesView.PersonView view, Action<float> experience, Action<float> practice)
    {
        PlayerState me = game.Me;
        JobRow? job = game.Rules.Job(me.Career);
        view.Name.Quote(me.Role.Value.Name);
        view.JobName.Say(job?.Name ?? "Job Name");
        view.Job.Picture(job?.Icon);
        view.Level.Say($"{me.Level}");
        view.JobLevel.Say($"{me.JobLevel}");
        view.Id.Say($"{me.Role.Value.Id}");
        ShowExperience(view.Experience, experience, me.Role.Value.Exp, game.Rules.BaseExpToNext(me.Level));
        // The need depends on the job's rank as well as its level, unlike the base experience
        // above.
        long next = game.Rules.JobExpToNext(_growth.RankOf(me.Career), me.JobLevel);
        ShowExperience(view.JobExperience, practice, me.Role.Value.JobExp, next);
    }

    private static void ShowExperience(Label? text, Action<float> fill, long have, long next)
    {
        text.Say(next < 1 ? "MAX" : $"{Wording.Number(have)}/{Wording.Number(next)}");
        // A need below 1 means there is no further level: the bar is full and nothing is divided
        // by zero. The cast to float keeps 50 of 200 at 0.25, where whole numbers would give 0,
        // and the clamp holds back experience beyond the need.
        fill(next < 1 ? 1 : Math.Clamp(have / (float)next, 0, 1));
    }
}
