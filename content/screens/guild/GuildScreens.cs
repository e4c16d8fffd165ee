/*
 * Gathers the screens and pictures for guilds and defines the window around them, the tab that
 * leads to a page, and the form for founding a guild. All joins the window's own screens with
 * those of GuildJoinScreens and GuildHomeScreens, which makes it the one place to add another
 * group. Screens refer to each other by name through Shows, so a renamed screen has to be renamed
 * there as well. Wide, High and Fact are public because the pages inside the window build on them.
 */
using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>Guilds: finding one, founding one, living in one.</summary>
public static class GuildScreens
{
    /// <summary>The room of a page.</summary>
    public const float Wide = 1760, High = 856;

    /// <summary>
    /// Used for the list's cells, the tab itself and its painted ground, so the three stay equal.
    /// Two tabs with 8 between them take 2 * 280 + 8 = 568 of the 600 that the title bar gives
    /// them.
    /// </summary>
    private const int TabWide = 280, TabHigh = 64;

    public static IEnumerable<ScreenFile> All => [.. Window, .. GuildJoinScreens.All, .. GuildHomeScreens.All];

    /// <summary>
    /// The painting sits in a lambda, so listing the pictures does not yet draw this one. Page asks
    /// for it by the name "guild_tab".
    /// </summary>
    public static IEnumerable<ScreenPicture> Pictures =>
    [
        new("guild_tab", () => Painter.Round(TabWide, TabHigh, 14, 0x3B5092, 0x32457E, 1, Painter.Edge, 0.95f)),
        .. GuildHomeScreens.Pictures,
    ];

    /// <summary>Something about a guild, and what it is called beside it.</summary>
    /// <param name="says">The agreement's name of it, if it is another one.</param>
    public static Element Fact(string name, string value, string? says = null)
    {
        // Relies on StatRow putting the value last: that child gets the agreement's name, not the
        // row. Fact("Needs", "Lv.0", "LevelNeeded") names the value LevelNeeded, while
        // Fact("Prestige", "8,050") falls back to Prestige.
        Element row = StatRow(name, value);
        row.Children[^1].Is(says ?? name);
        return row;
    }

    private static IEnumerable<ScreenFile> Window =>
    [
        new("ui_sys_guildpanel", FullWindow("GuildPanel",
            TitleBar("")
                .With(List("Tabs", TabWide, TabHigh, 8, sideways: true).Is("Tabs").Shows("ui_com_pantoptabwidget", 2)
                    .At(240, 16, 600, 64))
                .Is("TitleBar"),
            Group("Content").Is("Choice").Shows("ui_sys_guild_joinwidget").Fill(Edge, Top, Edge, Edge))),
        new("ui_com_pantoptabwidget", Page()),
        new("ui_sys_guild_createwidget", Founding()),
    ];

    /// <summary>Leads to a page of the window.</summary>
    private static Element Page()
    {
        // Held in a variable because the same element is laid into the button and handed to
        // States, which has to work on that very text.
        Element words = Text("Guild Home", Normal, Soft, Spot.Center, bold: true).InStates(Soft, White).Is("Name");
        return Group("Page",
            Pressed(Image("tab", "Select_Btn")).Is("Choose")
                .With(Texture("Chosen", "guild_tab").Is("Chosen"), words.Fill(16, 0, 16, 0)),
            Rule().Is("Line").Pin(Spot.Left, -5, 0, 2, 32), States("State", words).Is("Look")).Sized(TabWide, TabHigh);
    }

    private static Element Founding()
    {
        // The field ends 104 before the right edge, and the counter takes 96 of that, so long
        // input never runs under it. Words and Length come back in both fields; the name that the
        // caller adds tells them apart.
        Element Written(string name, string hint) =>
            Group(name, Field("Input", hint).Is("Words").Fill(0, 0, 104, 0),
                Text("0/7", Small, Soft, Spot.Right).Is("Length").Pin(Spot.Right, 0, 0, 96, 40)).Box();
        return Group("Create", Image("card", "Paper").With(
            Image("sign_flag", "Sign", Gold).Pin(Spot.Top, 0, 40, 112, 112),
            Text("It takes a name, a line for those who look for a guild, and a Founder's Seal. "
                + "Keeper Holm at the guild house sells it.", Normal, Soft, Spot.Center, wrap: true)
                .Band(168, 72, 80, 80),
            Text("Name", Normal, Gold, bold: true).Band(264, 40, 80, 80),
            Written("GuildName", Texts.GuildName).Is("Name").Band(308, Button, 80, 80),
            Text("What you tell others", Normal, Gold, bold: true).Band(404, 40, 80, 80),
            Written("Declaration", "Why one should join").Is("Recruitment").Band(448, Button, 80, 80),
            Golden("Create Guild", "Create_Btn").Is("Found").Pin(Spot.Bottom, 0, 48, 400, Button))
            .Pin(Spot.Center, 0, 0, 1120, 720));
    }
}
