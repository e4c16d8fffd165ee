using static OrrinKRAE.Content.GuildScreens;
using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>The guilds that one could join, and a closer look at one of them.</summary>
public static class GuildJoinScreens
{
    private const float Listed = 1136, Card = Wide - Listed - Gap;
    private const int RowHigh = 88;

    /// <summary>Where the columns stand, in the heads as in the rows.</summary>
    private static readonly (float X, float Width)[] Columns = [(104, 208), (320, 128), (456, 176), (640, 248), (896, 240)];

    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_sys_guild_joinwidget", Group("Join",
            Listing().Slot("rect", 0).At(0, 0, Listed, High), Closer().At(Listed + Gap, 0, Card, High),
            Group("Pan_Create", Empty("There is no guild yet. Yours could be the first.", "sign_flag").Pin(Spot.Center, 0, -80),
                Golden("Create Guild", "Create_Btn").Slot("btn", 8).Pin(Spot.Center, 0, 96, 360, Button)).Slot("rect", 14)
                .Off())),
        new("ui_sys_guild_joinitemwidget", Pressed(Image("card", "Guild"), 0.99f).Slot("btn", 0).With(
            Image("card_on", "Pic_Select", alpha: 0),
            Emblem(72).Slot("rect", 1).At(16, 8, 72, 72),
            Cell(0, "Wicks", White, bold: true).Set("txt", "rich", 0).Slot("txt", 0), Cell(1, "4", White).Slot("txt", 2),
            Cell(2, "8/30", White).Slot("txt", 3),
            Cell(3, "Active", Soft).Slot("txt", 4),
            Cell(4, "Request sent", Gold, name: "Pic_Apply").Off(), Cell(4, "No Approval", Good, name: "Txt_NoNeed"),
            Cell(4, "Approval", Soft, name: "Txt_Nend").Off()).Sized(Listed, RowHigh)),
    ];

    private static Element Cell(int column, string text, uint color, bool bold = false, string name = "Text") =>
        Text(text, Normal, color, Spot.Left, name, bold).At(Columns[column].X, 0, Columns[column].Width, RowHigh);

    private static Element Listing()
    {
        Element Head(int column, string text, int rect)
        {
            Element words = Text(text, Small, Soft, bold: true).InStates(Soft, Gold);
            Element unsorted = Image("sign_unfoldmorehorizontal", "Unsorted", Soft).SeenInStates(1, 0, 0);
            Element arrow = Image("sign_chevrondown", "Arrow", Soft).Slot("img", 0).Slot("img", 2).Off();
            return Group(text,
                Pressed(Image("tab", "Filter_Btn")).Slot("btn", 0).With(words.Fill(16, 0, 40, 0),
                    Group("Signs", unsorted, arrow).Pin(Spot.Right, 8, 0, 28, 28)),
                States("Layout", words).Slot("gsw", 0), States("Direction", unsorted).Slot("gsw", 1)).Box().Slot("rect", rect)
                .At(Columns[column].X - 16, 84, Columns[column].Width, 48);
        }
        return Group("List",
            Search("Name of a guild", field: "SearchTip_TInputField").Slot("rect", 1).At(0, 0, 480, Button),
            CheckBox("Only those I can join", "CanJoin_Tog").Slot("tog", 0).At(512, 8, 360, 56),
            Slate("Reset", "Reset_Btn").Slot("btn", 1).At(Listed - 200, 0, 200, Button),
            Text("Guild", Small, Soft, bold: true).At(Columns[0].X, 84, 200, 48),
            Head(1, "Level", 3), Head(2, "Members", 4), Head(3, "Activity", 5), Head(4, "Joining", 6),
            List("GuildList", (int)Listed, RowHigh).Slot("loop", 0).Shows("ui_sys_guild_joinitemwidget", 4).Fill(0, 140, 0, 88),
            Empty("There is no such guild.", "sign_search", "Pan_Null").Slot("rect", 7).Pin(Spot.Center).Off(),
            Blue("Apply to all of them", "ApplyAll_Btn").Slot("btn", 0).Pin(Spot.BottomLeft, 0, 0, 400, Button));
    }

    private static Element Closer()
    {
        Element Fact(string name, string value, int text, float y) => StatRow(name, value).Texts(-1, text).Band(y, 40, 32, 32);
        return Image("card", "Pan_GuildInFo").With(
            Emblem(160).Slot("rect", 11).Pin(Spot.Top, 0, 28, 160, 160),
            Text("Wicks", Large, White, Spot.Center, bold: true).Set("txt", "rich", 0).Slot("txt", 1).Band(216, 44, 32, 32),
            Text("Lv.4", Normal, Gold, Spot.Center).Slot("txt", 2).Band(260, 36, 32, 32),
            Text("We carry lamps into dark places.", Normal, Soft, Spot.Top, wrap: true).Set("txt", "rich", 0).Slot("txt", 4)
                .Band(308, 168, 32, 32),
            Fact("Guild master", "Imke Wickham", 8, 492), Fact("Prestige", "8,050", 5, 536), Fact("Needs", "Lv.0", 6, 580),
            Fact("Joining", "No Approval Required", 7, 624),
            Group("Pan_Apply", Golden("Apply", "Apply_Btn").Slot("btn", 5).Fill()).Pin(Spot.Bottom, 0, 32, 400, Button),
            Group("Pan_Cancel", Slate("Withdraw", "Cancel_Btn").Slot("btn", 6).Fill()).Pin(Spot.Bottom, 0, 32, 400, Button).Off(),
            Text("You need a higher level for this guild.", Normal, Warn, Spot.Center, "Txt_Unsatisfied", wrap: true)
                .Band(-32, 72, 32, 32).Off());
    }
}
