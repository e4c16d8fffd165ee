namespace OrrinKRAE.Mobile;

/// <summary>Guilds to join or to found for whoever has none, and the own one for its members.</summary>
public sealed class GuildPanel(UiContext game) : UiPanel("ui_sys_guildpanel")
{
    private const string Join = "Join a guild", Create = "Create Guild", Home = "Guild Home", Member = "Guild Member";

    private static readonly Color Chosen = new(1, 0.776f, 0.384f), Plain = new(0.8f, 0.76f, 0.66f);

    private readonly GuildBook _book = game.Get<GuildBook>();
    private readonly Dictionary<string, UiPart> _pages = [];
    private string _page = "";

    private string[] Tabs => _book.InGuild ? [Home, Member] : [Join, Create];

    protected override void Bind(UiView view)
    {
        UiView? bar = view.Nested(view.Rect(1));
        bar?.Button(2).OnTap(Close);
        view.Extra("btn", 0).OnTap(() => game.OpenByName("UI_Sys_RankPanel"));
        When(() => (_book.InGuild, _page), _ =>
        {
            string[] tabs = Tabs;
            if (!tabs.Contains(_page))
                _page = tabs[0];
            int chosen = Array.IndexOf(tabs, _page);
            TabRow.Show(bar?.Loop(0), "ui_com_pantoptabwidget", tabs, chosen, tab => _page = tabs[tab], (tab, index) =>
            {
                tab.Text(0)?.Color = index == chosen ? Chosen : Plain;
                RawPicture? ground = tab.Find<RawPicture>("Pic_Bg");
                ground.Show(index == chosen);
                // Some screens draw the tab as it looks while it isn't chosen.
                ground.Reveal();
                tab.Image(0).Show(index > 0);
            });
            if (!_pages.ContainsKey(_page))
                _pages[_page] = Put(view.Rect(0), Make(_page));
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

    private UiPart Make(string page) => page switch
    {
        Join => new GuildJoinPage(game, () => _page = Create),
        Create => new GuildCreatePage(game),
        Home => new GuildHomePage(game),
        _ => new GuildMemberPage(game),
    };
}
