/*
 * Builds the party window and the pop-up for inviting players, each as a frame with an empty
 * Content, and apart from them the widgets with the things to see. Party lines up five copies of
 * Place, in which a filled card lies over an invite button. Inviting joins three tabs, a search
 * bar and a list, whose rows are the widget made by Candidate and are tied to it by name alone.
 */
using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>The party with its five places, and whom one can invite to it.</summary>
public static class PartyScreens
{
    private const float PlaceWide = 340, TabWide = 296, RowWide = 832;
    private const int Places = 5, RowHigh = 104;

    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_sys_teampanel", FullWindow("TeamPanel",
            Title("Party"), CloseButton().Is("Close"), TitleRule(),
            Group("Content").Is("Party").Fill(Edge, Top, Edge, Edge))),
        new("ui_sys_teamwidget", Party()),
        new("ui_sys_invitefriendpanel", PopUp("InviteFriendPanel", 1232, 880,
            Title("Invite to the Party"), CloseButton().Is("Close"), TitleRule(),
            Group("Content").Is("Invitation").Fill(Edge, Top, Edge, Edge))),
        new("ui_sys_invitefriendwidget", Inviting()),
        new("ui_sys_invitefriendlistwidget", Candidate()),
    ];

    /// <summary>
    /// Places stand 340 + 15 = 355 apart: they begin at 0, 355, 710, 1065 and 1420, and the last
    /// ends at 1760. Another width or number of places changes that sum. They share the id Members
    /// and are told apart by the numbers 0 to 4.
    /// </summary>
    private static Element Party() => Group("Party",
        Group("Places", Enumerable.Range(0, Places).Select(i => Place().Is("Members", i)
            .At(i * (PlaceWide + 15), 0, PlaceWide, 744))),
        Image("sign_star", "Sign", Gold).Pin(Spot.BottomLeft, 8, 16, 40, 40),
        Text("Experience", Normal, Soft).Pin(Spot.BottomLeft, 64, 0, 180, Button),
        Text("+25%", Large, Good, Spot.Left, bold: true).Is("Bonus").Pin(Spot.BottomLeft, 216, 0, 200, Button),
        Golden("Create Party", "Leave_Btn").Is("Found").Says("FoundText").Pin(Spot.BottomRight, 0, 0, 320, Button));

    /// <summary>Somebody of the party, or room for somebody.</summary>
    private static Element Place()
    {
        // Serves the white name and the gold one, which lie in the same band; the gold one starts
        // off. Long names shrink from 30 down to 20.
        Element Name(string text, uint color) =>
            Text(text, 30, color, Spot.Left, bold: true).Set("txt", "auto", new[] { 20, 30 });
        Element note = Image("glass", "State").With(Text("Away", Small, Soft, Spot.Center).Is("AbsenceText"),
            States("Kind").Is("AbsenceKind"));
        // Order is depth: the ground comes first, and the button without a picture last, over the
        // whole card. Margins of -10 make the figure 360 wide on a card of 340. Counted from the
        // bottom, the map takes 13 to 49 and the name 49 to 93.
        Element filled = Group("Filled",
            Image("card", "Ground"),
            // The program puts the figure a little above the middle, and leaves some room beside it.
            Group("Model", Texture("People", "plate").Is("Figure")).Fill(-10, 114, -10, 106),
            Chosen("sign_star", "Profession_Img").Is("Job").Pin(Spot.TopLeft, 16, 16, 56, 56),
            Image("sign_crown", "Crown", Gold).Is("Leader").Pin(Spot.TopRight, 16, 16, 52, 52).Off(),
            note.Is("Absence").Pin(Spot.Top, 0, 24, 128, 40).Off(),
            Text("Lv.", Normal, Soft, Spot.Left).Pin(Spot.BottomLeft, 24, 88, 40, 40),
            Text("12", Normal, Gold, Spot.Left, bold: true).Is("Level").Pin(Spot.BottomLeft, 62, 88, 120, 40),
            Name("Ivy Lantern", White).Is("Name").Band(-49, 44, 24, 16),
            Name("Ann Aster", Gold).Is("OwnName").Band(-49, 44, 24, 16).Off(),
            Group("Place", Image("sign_mapmarker", "Sign", Soft).Pin(Spot.Left, 0, 0, 24, 24),
                Text("Pebble Harbour", Small, Soft).Is("Map").Fill(32, 0, 0, 0))
                .Is("Place").Band(-13, 36, 24, 16),
            Group("Select_Btn").Part("empty").Part("btn").Is("Manage"));
        Element free = Pressed(Image("tab", "Add_Btn"), 0.98f).Is("Invite").With(
            Image("round_glass", "Ring").With(Image("sign_plus", "Sign").Fill(36)).Pin(Spot.Center, 0, -24, 120, 120),
            Text("Invite", Normal, Soft, Spot.Center).Pin(Spot.Center, 0, 72, 280, 40));
        // The card comes after the invitation and covers it, so the invitation comes to light when
        // Card is switched off.
        return Group("Role", Group("Offered", free, filled.Is("Card")).Is("Offered")).Box();
    }

    private static Element Inviting()
    {
        // The number is both place and key: tab 2 is called Page2, is number 2 of Pages and stands
        // 2 * 80 = 160 down.
        Element TabAt(string text, int i)
        {
            Element Words(uint color, string name) => Text(text, Normal, color, Spot.Center, bold: true)
                .Set("txt", "auto", new[] { 20, Normal }).Is(name).Fill(16, 0, 16, 0);
            // The text stands once in Plain and once in Chosen, as Name and ChosenName, so a new
            // wording has to reach both.
            Element ground = Image("tab", "Ground"), plain = Group("Plain", Words(Soft, "Name")).Is("Plain"),
                chosen = Image("card_on", "Chosen").With(Words(White, "ChosenName")).Is("Chosen").Off();
            return Group($"Page{i}", Pressed(ground).Is("Choose").With(plain, chosen), States("State", ground).Is("Look"))
                .Box().Is("Pages", i).At(0, i * 80, TabWide, Button);
        }
        // The tabs take the left 296, so bar and list begin at 296 + Gap, and the message for an
        // empty list moves 160 to the right to sit about the middle of what remains.
        return Group("Invite",
            TabAt("Recommended Players", 0), TabAt("Friends", 1), TabAt("Guild", 2),
            Group("Search", Field("Search_Input", "Search").Is("Words").Fill(0, 0, Button + 8, 0),
                SignButton("sign_search", "Search_Btn").Is("Search").Pin(Spot.Right))
                .Box().Is("SearchBar").Band(0, Button, TabWide + Gap, 0),
            List("Candidates", (int)RowWide, RowHigh).Is("Candidates").Shows("ui_sys_invitefriendlistwidget", 5)
                .Fill(TabWide + Gap, 88, 0, 0),
            Empty("No players available to invite", "sign_people").Is("Empty").Pin(Spot.Center, 160, 40).Off(),
            States("State").Is("State"));
    }

    private static Element Candidate()
    {
        // SeenInStates takes one value for each state: hidden in the first, seen in the second.
        // The same element is handed to States below, which ties it to the switch.
        Element power = Group("Power", Image("sign_fist", "Sign", Soft).Pin(Spot.Left, 0, 0, 28, 28),
            Text("1,204", Small, Soft).Is("Power").Fill(36, 0, 0, 0)).SeenInStates(0, 1).Sized(400, 34);
        Element Mark(string picture, string name) => Image(picture, name, Soft).Is(name).Sized(32, 32);
        // With the power seen, the words are 36 + 34 = 70 high and begin (104 - 70) / 2 = 17 down;
        // without it the name begins at 34. Offline, Invite and Pause share one place, 20 + 200
        // wide, so the marks start at 244 and need 3 * 32 + 2 * 8 = 112 of their 120.
        return Image("card", "Candidate").With(
            Avatar(72).Is("Face").Pin(Spot.Left, 20),
            Line("Marks", 8, Mark("sign_flag", "Recent"), Mark("sign_house", "GuildMate"), Mark("sign_heart", "Friend"))
                .Set("hlg", "al", 5)
                .Pin(Spot.Right, 244, 0, 120, 40),
            // A name without a line below it stands in the middle.
            Group("Words", Text("Merle Twill", Normal, White, Spot.Left, bold: true).Is("Name").Sized(400, 36), power)
                .Part("vlg", ("al", 3), ("ctl", new[] { 1, 0 }), ("exp", new[] { 1, 0 })).Fill(112, 0, 372, 0),
            States("State", power).Is("State").Sized(8, 8),
            Text("Offline", Normal, Soft, Spot.Center).Is("Offline").Pin(Spot.Right, 20, 0, 200, 40),
            Blue("Invite", "Invite_Btn").Is("Invite").Pin(Spot.Right, 20, 0, 200, Button),
            Slate("30s", "Time_Btn").Is("Pause").Says("PauseText").Pin(Spot.Right, 20, 0, 200, Button)).Sized(RowWide, RowHigh);
    }
}
