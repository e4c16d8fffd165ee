namespace OrrinKRAE.Mobile;

/// <summary>Two pages: to learn skills, and to put them on the bar.</summary>
public sealed class SkillPanel(UiContext game) : UiPanel("ui_sys_skillpanel")
{
    private const int Learning = 0;

    private static readonly string[] Tabs = ["Skills", "Settings"];

    private readonly Growth _growth = game.Get<Growth>();
    private SkillGrowth? _learn;
    private SkillBind? _bind;
    private int _tab;

    /// <summary>About a way out: a tab, or all of them for the door.</summary>
    private readonly SecondTap _leaves = new(game.Clock);

    protected override void Bind(UiView view)
    {
        if (view.Fill(view.Rect(0), "ui_sys_skillwidget") is not { } page)
            return;
        page.Button(1).OnTap(() => Leave(Tabs.Length, Close));
        When(() => _tab, () =>
        {
            TabRow.Show(page.Loop(0), "ui_sys_skill_toptab_listwidget", Tabs, _tab, Turn,
                (tab, index) => tab.Find("Images13").Show(index == _tab));
            if (_tab == Learning)
                _learn ??= Put(page.Rect(1), new SkillGrowth(game));
            else
                _bind ??= Put(page.Rect(1), new SkillBind(game));
            _learn?.Show(_tab == Learning);
            _bind?.Show(_tab != Learning);
        });
    }

    protected internal override void Dismissed() => Leave(Tabs.Length, Close);

    protected override void Closed() => _growth.DropLevels();

    private void Turn(int tab)
    {
        if (tab != _tab)
            Leave(tab, () => _tab = tab);
    }

    /// <summary>What was planned and not confirmed is lost on the way out, but not without a warning.</summary>
    private void Leave(int way, Action go)
    {
        if (_growth.HasLevels && !_leaves.Confirms(way))
        {
            game.Toast("The current skill point allocation has not been saved. Exit?");
            return;
        }
        _leaves.Forget();
        _growth.DropLevels();
        go();
    }
}
