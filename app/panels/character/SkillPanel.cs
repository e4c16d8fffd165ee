namespace OrrinKRAE.Mobile;

/// <summary>Two pages: to learn skills, and to put them on the bar.</summary>
public sealed class SkillPanel(UiContext game) : UiPanel<SkillWindowView>
{
    private const int Learning = 0;

    private static readonly string[] Tabs = ["Skills", "Settings"];

    private readonly Growth _growth = game.Get<Growth>();
    private SkillGrowth? _learn;
    private SkillBind? _bind;
    private int _tab;

    /// <summary>About a way out: a tab, or all of them for the door.</summary>
    private readonly SecondTap _leaves = new(game);

    protected override void Bind(SkillWindowView view)
    {
        SkillsView page = view.Skills;
        page.Close.OnTap(() => Leave(Tabs.Length, Close));
        When(() => _tab, () =>
        {
            page.Tabs.Show(Tabs, (tab, name, index) =>
            {
                tab.Name.Say(name);
                tab.Chosen.Show(index == _tab);
                tab.Look.State(index == _tab ? 1 : 0);
                tab.Choose.OnTap(() => Turn(index));
            });
            if (_tab == Learning)
                _learn ??= Join(new SkillGrowth(game), page.Tree);
            else
                _bind ??= Join(new SkillBind(game), page.Settings);
            _learn?.Show(_tab == Learning);
            _bind?.Show(_tab != Learning);
        });
    }

    protected internal override void Dismissed() => Leave(Tabs.Length, Close);

    private void Turn(int tab)
    {
        if (tab != _tab)
            Leave(tab, () => _tab = tab);
    }

    /// <summary>What was planned and not confirmed is lost on the way out, but not without a warning.</summary>
    private void Leave(int way, Action go)
    {
        if (_growth.HasLevels)
            _leaves.Do(way, "The current skill point allocation has not been saved. Exit?", Go);
        else
            Go();

        void Go()
        {
            _leaves.Forget();
            _growth.DropLevels();
            go();
        }
    }
}
