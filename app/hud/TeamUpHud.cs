using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>At the side: what there is to do, and who comes along.</summary>
public sealed class TeamUpHud : IHudWidget
{
    private const int TaskPage = 1, TeamPage = 2, PartySize = 5;

    /// <summary>What was chosen last stays chosen as long as the game runs.</summary>
    private static int _selected = TaskPage;
    private static bool _expanded = true;

    private UiContext _ctx = null!;
    private UiView _view = null!;
    private SceneObject? _pages;
    private TeamUpTaskTab? _task;
    private TeamUpTeamTab? _team;
    private bool _taskRequested;
    private bool _teamRequested;
    private int _members = -1;

    public string Prefab => "ui_sys_main_teamupwidget";

    public void Bind(UiWidget widget, UiContext context)
    {
        (_ctx, _view) = (context, widget.View);
        _pages = _view.Switch(0)?.Object;
        _view.Toggle(0)?.OnChange(on => Select(on, TaskPage));
        _view.Toggle(1)?.OnChange(on => Select(on, TeamPage));
        HudNodes.Tap(_view.Button(0), () => context.OpenByName("UI_Sys_TaskPanel"));
        HudNodes.Tap(_view.Button(1), () => context.OpenByName("UI_Sys_TeamPanel"));
        HudNodes.Tap(_view.Button(2), () =>
        {
            _expanded = !_expanded;
            Apply();
        });
        HudNodes.Show(_view.RedDot(0), false);
        HudNodes.Show(_view.RedDot(1), false);
        Apply();
    }

    public void Tick()
    {
        int members = _ctx.World.Social.Party?.MemberList.Count ?? 0;
        if (members != _members)
        {
            _members = members;
            HudNodes.SetText(_view.Text(0), members > 0 ? string.Create(CultureInfo.InvariantCulture, $"{members}/{PartySize}") : "");
        }
        if (!_expanded)
            return;
        if (_selected == TaskPage)
            _task?.Tick();
        else
            _team?.Tick();
    }

    private void Select(bool on, int page)
    {
        if (!on || page == _selected)
            return;
        _selected = page;
        Apply();
    }

    private void Apply()
    {
        bool task = _selected == TaskPage;
        ShowTab(_view.Toggle(0), task);
        ShowTab(_view.Toggle(1), !task);
        HudNodes.Show(_view.Rect(0), _expanded);
        HudNodes.Show(_pages, _expanded);
        _view.Switch(0)?.Set(task ? 0 : 1);
        if (_view.Image(2)?.Object.Rect is { } arrow)
            arrow.Mirrored = !_expanded;
        if (!_expanded)
            return;
        if (task && !_taskRequested && _view.Rect(1) is { } taskSlot)
        {
            _taskRequested = true;
            _ctx.Ui.CreateWidgetInSlot("ui_sys_main_teamup_taskwidget", taskSlot, page => _task = new TeamUpTaskTab(page, _ctx));
        }
        else if (!task && !_teamRequested && _view.Rect(2) is { } teamSlot)
        {
            _teamRequested = true;
            _ctx.Ui.CreateWidgetInSlot("ui_sys_main_teamwidget", teamSlot, page => _team = new TeamUpTeamTab(page, _ctx));
        }
    }

    private static void ShowTab(Toggle? tab, bool on)
    {
        tab?.SetQuietly(on);
        HudNodes.Show(tab?.Object, "Selected", on);
        HudNodes.Show(tab?.Object, "UnSelected", !on);
    }
}
