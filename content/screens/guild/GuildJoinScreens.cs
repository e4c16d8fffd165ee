/*
 * Builds the screens for finding a guild: a page with the list on the left and a card about one
 * guild on the right, and the row that the list repeats. All lays out the page from Listing and
 * Closer, and the list points to its row by screen name, so the name in Shows and the one in All
 * must stay alike. Cell and Head both measure from Columns, which keeps headings above their
 * values. Nothing is kept between calls: reading All builds the elements anew.
 */
using static OrrinKRAE.Content.GuildScreens;
using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>The guilds that one could join, and a closer look at one of them.</summary>
public static class GuildJoinScreens
{
    /// <summary>
    /// The card takes what the list and one gap leave of the page: 1760 - 1136 - Gap. The last
    /// column ends at 896 + 240 = 1136, so a narrower list needs narrower columns too.
    /// </summary>
    private const float Listed = 1136, Card = Wide - Listed - Gap;
    private const int RowHigh = 88;

    /// <summary>Where the columns stand, in the heads as in the rows.</summary>
    private static readonly (float X, float Width)[] Columns = [(104, 208), (320, 128), (456, 176), (640, 248), (896, 240)];

    /// <summary>
    /// The list and the card make way for the offer when there is no guild; here the offer starts
    /// off. In the row, three texts share column 4, and only "Open" starts on, since they would
    /// otherwise be written over each other.
    /// </summary>
    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_sys_guild_joinwidget", Group("Join",
            Listing().Is("ListArea").At(0, 0, Listed, High), Closer().At(Listed + Gap, 0, Card, High),
            Group("Offer", Empty("There is no guild yet. Yours could be the first.", "sign_flag").Pin(Spot.Center, 0, -80),
                Golden("Create Guild", "Create_Btn").Is("Found").Pin(Spot.Center, 0, 96, 360, Button)).Is("Offer", "OfferArea")
                .Off())),
        new("ui_sys_guild_joinitemwidget", Pressed(Image("card", "Guild"), 0.99f).Is("Choose").With(
            Image("card_on", "Chosen", alpha: 0).Is("Chosen"),
            Emblem(72).Is("Emblem").At(16, 8, 72, 72),
            Cell(0, "Wicks", White, bold: true).Set("txt", "rich", 0).Is("Name"), Cell(1, "4", White).Is("Level"),
            Cell(2, "8/30", White).Is("Members"),
            Cell(3, "Active", Soft).Is("Activity"),
            Cell(4, "Request sent", Gold).Is("Applied").Off(), Cell(4, "No Approval", Good).Is("Open"),
            Cell(4, "Approval", Soft).Is("Approval").Off()).Sized(Listed, RowHigh)),
    ];

    /// <summary>
    /// Takes the full height of the row, so that texts of one row stand on the same line whatever
    /// their column.
    /// </summary>
    private static Element Cell(int column, string text, uint color, bool bold = false) =>
        Text(text, Normal, color, Spot.Left, bold: bold).At(Columns[column].X, 0, Columns[column].Width, RowHigh);

    private static Element Listing()
    {
        // Column 0 has a plain text instead of a head, so the heads count from column - 1: columns
        // 1 to 4 become Heads 0 to 3.
        Element Head(int column, string text)
        {
            // The head begins 16 before its column and the words are set in by 16, so they start
            // exactly where the cells do: for Level 320 - 16 + 16 = 320. The 40 kept free on the
            // right hold the signs, which take 8 + 28 = 36.
            Element words = Text(text, Small, Soft, bold: true).InStates(Soft, Gold);
            Element unsorted = Image("sign_unfoldmorehorizontal", "Unsorted", Soft).SeenInStates(1, 0, 0);
            Element arrow = Image("sign_chevrondown", "Arrow", Soft).Is("Sorted", "Arrow").Off();
            return Group(text,
                Pressed(Image("tab", "Filter_Btn")).Is("Sort").With(words.Fill(16, 0, 40, 0),
                    Group("Signs", unsorted, arrow).Pin(Spot.Right, 8, 0, 28, 28)),
                States("Layout", words).Is("Look"), States("Direction", unsorted).Is("Order")).Box()
                .Is("Heads", column - 1).At(Columns[column].X - 16, 84, Columns[column].Width, 48);
        }
        return Group("List",
            Search("Name of a guild", field: "SearchTip_TInputField").Is("SearchArea").At(0, 0, 480, Button),
            CheckBox("Only those I can join", "CanJoin_Tog").Is("OnlyJoinable").At(512, 8, 360, 56),
            Slate("Reset", "Reset_Btn").Is("Reset").At(Listed - 200, 0, 200, Button),
            Text("Guild", Small, Soft, bold: true).At(Columns[0].X, 84, 200, 48),
            Head(1, "Level"), Head(2, "Members"), Head(3, "Activity"), Head(4, "Joining"),
            List("GuildList", (int)Listed, RowHigh).Is("Guilds").Shows("ui_sys_guild_joinitemwidget", 4).Fill(0, 140, 0, 88),
            Empty("There is no such guild.", "sign_search").Is("Empty", "EmptyArea").Pin(Spot.Center).Off(),
            Blue("Apply to all of them", "ApplyAll_Btn").Is("ApplyToAll").Pin(Spot.BottomLeft, 0, 0, 400, Button));
    }

    /// <summary>
    /// Apply, Withdraw and the warning about the level share the foot of the card, and only Apply
    /// starts on; whoever switches one on has to switch the others off. The facts step down by 44,
    /// which is 40 for the row and 4 between.
    /// </summary>
    private static Element Closer() => Image("card", "Card").Is("Card").With(
        Emblem(160).Is("Emblem").Pin(Spot.Top, 0, 28),
        Text("Wicks", Large, White, Spot.Center, bold: true).Set("txt", "rich", 0).Is("Name").Band(216, 44, 32, 32),
        Text("Lv.4", Normal, Gold, Spot.Center).Is("Level").Band(260, 36, 32, 32),
        Text("We carry lamps into dark places.", Normal, Soft, Spot.Top, wrap: true).Set("txt", "rich", 0).Is("Recruitment")
            .Band(308, 168, 32, 32),
        Fact("Guild master", "Imke Wickham", "Master").Band(492, 40, 32, 32), Fact("Prestige", "8,050").Band(536, 40, 32, 32),
        Fact("Needs", "Lv.0", "LevelNeeded").Band(580, 40, 32, 32),
        Fact("Joining", "No Approval Required").Band(624, 40, 32, 32),
        Group("Applying", Golden("Apply", "Apply_Btn").Is("Apply").Fill()).Is("ApplyArea").Pin(Spot.Bottom, 0, 32, 400, Button),
        Group("Withdrawing", Slate("Withdraw", "Cancel_Btn").Is("Withdraw").Fill()).Is("WithdrawArea")
            .Pin(Spot.Bottom, 0, 32, 400, Button).Off(),
        Text("You need a higher level for this guild.", Normal, Warn, Spot.Center, wrap: true).Is("LevelTooLow")
            .Band(-32, 72, 32, 32).Off());
}
