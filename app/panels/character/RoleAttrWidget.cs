namespace OrrinKRAE.Mobile;

/// <summary>
/// The player's name, job and levels, and three lists of attributes. From the second job on, points can be spent beside them.
/// </summary>
public sealed class RoleAttrWidget(UiContext game) : UiPart("ui_sys_roleattrwidget")
{
    private const double RedrawSeconds = 0.5;
    private const int MainPanel = 1, DetailPanel = 2, FirstJobRank = 1;

    private readonly Growth _growth = game.Get<Growth>();
    private RoleAddAttributes? _add;
    private (int, int) _shown;
    private double _next;

    protected override void Bind(UiView view)
    {
        if (view.Nested(view.Rect(2)) is not { } page)
            return;
        page.Button(2).OnTap(() => ToggleAdd(page));
        page.Rect(10).Show(false);
        // Other parts of a screen may have a note of that name, too.
        UiView? empty = page.Nested(page.Nested(page.Rect(10)?.Object.Parent)?.Find("Empty"));
        empty?.Find<Label>("Txt_Null").Say("Stat allocation unlocks after Job Advance");

        UiView? bar = page.Nested(page.Rect(1));
        Action<float> experience = Filling(bar, 0, "BaseLevelBar_Slider"), practice = Filling(bar, 1, "JobLevelBar_Slider");
        var six = new StatList(game, page.Nested(page.Rect(3)));
        var general = new StatList(game, page.Nested(page.Rect(4)));
        var special = new StatList(game, page.Nested(page.Rect(5)));
        bar?.Button(1).OnTap(() =>
        {
            Ui!.Copy($"{game.Me.Role.Value.Id}");
            game.Toast("Copied");
        });
        When(Moved, () =>
        {
            bool advanced = _growth.RankOf(game.Me.Career) > FirstJobRank;
            if (bar is not null)
                ShowPerson(bar, experience, practice);
            page.Rect(8).Show(advanced);
            empty.Show(!advanced);
            page.RedDot(0)?.Show(_growth.FreePoints > 0);
            six.Show(Growth.Stats, _growth.StepsOf);
            general.Show(Ids(MainPanel));
            special.Show(Ids(DetailPanel));
        });
    }

    /// <summary>In a fight the figures change all the time: twice a second is enough for them.</summary>
    private (int, int) Moved()
    {
        if (_growth.Version != _shown.Item2 || game.Clock.Real >= _next)
        {
            _next = game.Clock.Real + RedrawSeconds;
            _shown = (game.Me.Version, _growth.Version);
        }
        return _shown;
    }

    private List<int> Ids(int panel) => game.Rules.PanelAttributes(panel).ConvertAll(row => row.Id);

    private void ToggleAdd(UiView view)
    {
        if (_add?.Seen == true)
            _add.TryHide();
        else
        {
            view.Rect(10).Show(true);
            _add ??= Put(view.Rect(10), new RoleAddAttributes(game, () => view.Rect(10).Show(false)));
        }
    }

    /// <summary>Some bars only look like a slider: they have a filling and a knob, each in a room of its own.</summary>
    private static Action<float> Filling(UiView? person, int at, string name)
    {
        SceneObject? bar = person?.Extra("sli", at) ?? person?.Extra(name);
        if (bar?.Get<Slider>() is not null || bar?.FindNamed("SlidingArea") is not { } room)
            return new Bar(bar).Set;
        LayoutRect? filling = room.FindNamed("Handle")?.Rect, knob = bar.FindNamed("HandleSlideArea")?.FindNamed("Handle")?.Rect;
        return part =>
        {
            filling?.AnchorMin = filling.AnchorMin with { X = 0 };
            filling?.AnchorMax = filling.AnchorMax with { X = part };
            knob?.AnchorMin = knob.AnchorMin with { X = part };
            knob?.AnchorMax = knob.AnchorMax with { X = part };
        };
    }

    private void ShowPerson(UiView bar, Action<float> experience, Action<float> practice)
    {
        PlayerState me = game.Me;
        JobRow? job = game.Rules.Job(me.Career);
        bar.Text(0).Quote(me.Role.Value.Name);
        bar.Text(1).Say(job?.Name ?? "Job Name");
        bar.Image(0).Picture(job?.Icon);
        bar.Text(2).Say($"{me.Level}");
        bar.Text(4).Say($"{me.JobLevel}");
        bar.Text(7).Say($"{me.Role.Value.Id}");
        ShowExperience(bar.Text(3), experience, me.Role.Value.Exp, game.Rules.BaseExpToNext(me.Level));
        long next = game.Rules.JobExpToNext(_growth.RankOf(me.Career), me.JobLevel);
        ShowExperience(bar.Text(5), practice, me.Role.Value.JobExp, next);
    }

    private static void ShowExperience(Label? text, Action<float> fill, long have, long next)
    {
        text.Say(next < 1 ? "MAX" : $"{Wording.Number(have)}/{Wording.Number(next)}");
        fill(next < 1 ? 1 : Math.Clamp(have / (float)next, 0, 1));
    }
}
