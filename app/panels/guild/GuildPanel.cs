namespace OrrinKRAE.Mobile;

/// <summary>Guilds to join or to found for whoever has none, and the own one for its members.</summary>
public sealed class GuildPanel(UiContext game) : UiPanel<GuildWindowView>
{
    private const string Joining = "Join a guild", Founding = "Create Guild", Home = "Guild Home", Member = "Guild Member";

    private static readonly Color Chosen = new(1, 0.776f, 0.384f), Plain = new(0.8f, 0.76f, 0.66f);

    private readonly GuildBook _book = game.Get<GuildBook>();
    private readonly Dictionary<string, UiPart> _pages = [];
    private string _page = "";

    private string[] Tabs => _book.InGuild ? [Home, Member] : [Joining, Founding];

    protected override void Bind(GuildWindowView view)
    {
        view.TitleBar.Close.OnTap(Close);
        view.Ranking.OnTap(() => game.OpenByName("UI_Sys_RankPanel"));
        When(() => (_book.InGuild, _page), () =>
        {
            string[] tabs = Tabs;
            if (!tabs.Contains(_page))
                _page = tabs[0];
            view.TitleBar.Tabs.Show(tabs, ShowTab);
            if (!_pages.ContainsKey(_page))
                _pages[_page] = Make(view, _page);
            foreach (var (name, page) in _pages)
                page.Show(name == _page);
        });
        // The guild itself comes a moment after one belongs to it. While it doesn't, all news of it are a reason to ask again.
        When(() => _book.InGuild && _book.Guild is null ? game.Me.Guild.Changes : 0, news =>
        {
            if (news > 0)
                _book.Refresh();
        });
    }

    protected override void Shown()
    {
        if (_book.Guild is not null)
            _book.Refresh();
    }

    private void ShowTab(GuildTabView tab, string page, int index)
    {
        bool chosen = page == _page;
        tab.Name.Say(page);
        tab.Name?.Color = chosen ? Chosen : Plain;
        tab.Look.State(chosen ? 1 : 0);
        tab.Chosen.Show(chosen);
        // Some screens draw the tab as it looks while it isn't chosen.
        tab.Chosen.Reveal();
        tab.Line.Show(index > 0);
        tab.Choose.OnTap(() => _page = page);
    }

    private UiPart Make(GuildWindowView view, string page) => page switch
    {
        Joining => Join(new GuildJoinPage(game, () => _page = Founding), view.Choice),
        Founding => Join(new GuildCreatePage(game), view.Founding),
        Home => Join(new GuildHomePage(game), view.Home),
        _ => Join(new GuildMemberPage(game), view.Members),
    };
}
