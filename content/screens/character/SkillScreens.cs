/*
 * Lays out the skill window as trees of elements: the tabs, the learning tree with its jobs, and
 * the bar with the skills to put on it. Trees refer to one another by name through Shows, so the
 * path runs from the panel to the skill widget, on to its page, and from there to jobs and cells.
 * Private methods build the larger pieces, and nothing is kept between calls.
 */
using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>Learning skills, and putting them on the bar.</summary>
public static class SkillScreens
{
    /// <summary>
    /// Seven cells of 208 with six gaps of 8 take 1504. The rows have 1512: 1760 less 224 for the
    /// jobs and 12 on either side, so an eighth column would not fit.
    /// </summary>
    private const int Columns = 7;
    /// <summary>
    /// Cell is the width of a skill, of an empty place and of a column. Both kinds of place are 232
    /// high, so three of them fill a column's 696.
    /// </summary>
    private const float Wide = 1760, Tall = 856, Cell = 208;

    /// <summary>
    /// Each read builds the trees anew, so two reads give separate elements. The names in Shows are
    /// plain strings: a mistyped one still compiles.
    /// </summary>
    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_sys_skillpanel", FullWindow("SkillPanel", Group("Content").Is("Skills").Shows("ui_sys_skillwidget"))),
        new("ui_sys_skillwidget", Group("Skill", Title("Skills"), CloseButton().Is("Close"), TitleRule(),
            List("Tabs", 240, 64, sideways: true).Is("Tabs").Shows("ui_sys_skill_toptab_listwidget", 2)
                .Pin(Spot.Top, 0, 16, 488, 64),
            Group("Page").Is("Tree").Shows("ui_sys_skill_upgrade_content_widget").At(Edge, Top, Wide, Tall))),
        new("ui_sys_skill_toptab_listwidget", Tab("Skills")),

        new("ui_sys_skill_upgrade_content_widget", Group("Growth",
            List("Jobs", 200, 80, 4).Is("Jobs").Shows("ui_sys_skill_upgrade_contenttabwidget", 2).At(0, -8, 200, Tall),
            Tree().Box().Is("Tree").Fill(224, 0, 0, 0))),
        new("ui_sys_skill_upgrade_contenttabwidget", Group("Job", Pressed(Image("tab", "Select_Btn")).Is("Choose")
            .With(Image("card_on", "Chosen").Is("Chosen").Off(),
                Text("General", 24, White, Spot.Center, bold: true).Is("Rank").Fill(6, 0, 6, 0),
                RedDot().Is("PointsDot")).Fill(0, 8, 8, 0)).Sized(200, 80)),
        new("ui_sys_skill_setitemnullwidget", Group("Nothing").Sized(Cell, 232)),
        new("ui_sys_skill_setitemwidget", Group("Skill",
            Image("slot", "Active").Is("Active").Pin(Spot.Top, 0, 0, 112, 112),
            Image("round_slot", "Passive").Is("Passive").Pin(Spot.Top, 0, -10, 132, 132),
            Chosen("sign_star", "Icon").Is("Icon").Pin(Spot.Top, 0, 8, 96, 96),
            Image("line", "ActiveSelected").Is("ActiveChosen").Pin(Spot.Top, 0, -4, 120, 120),
            Image("ring", "PassiveSelected").Is("PassiveChosen").Pin(Spot.Top, 0, -14, 140, 140),
            Image("sign_crown", "Advanced", Gold).Is("Advanced").Pin(Spot.Top, 44, -8, 40, 40),
            Tap("Skill_Btn").Is("Choose").Pin(Spot.Top, 0, 0, 112, 112),
            Text("Crescent Cut", Small, White, Spot.Center).Set("txt", "auto", new[] { 20, 22 }).Is("Name").Band(122, 32),
            Text("1/3", Normal, Gold, Spot.Center, bold: true).Is("Level").Band(160, 40),
            Step("sign_minus", "Less").Pin(Spot.TopLeft, 8, 150, 60, 60),
            Step("sign_plus", "More").Pin(Spot.TopRight, 8, 150, 60, 60))
            .Sized(Cell, 232)),

        new("ui_sys_skill_bindwidget", Group("Bind",
            Text("", Normal, Soft).Is("Hint").At(0, 0, 1100, 40),
            Known().At(0, 56, 1104, Tall - 56),
            Image("card", "Ground").With(Heading("Skill bar").Band(24, 48, 32, 32),
                Group("Slots", Enumerable.Range(0, 6).Select(BarSlot)).Fill(0, 96, 0, 0)).At(1136, 0, 624, Tall))),
        new("ui_sys_skill_itemgroupwidget", Group("Group", Text("Novice", Normal, Gold, bold: true).Is("JobName"),
            Grid("Skills", 352, 112, 12).Is("Skills").Shows("ui_sys_skill_binditemwidget", 4))
            .Part("vlg", ("sp", 8), ("pad", new[] { 0, 0, 0, 16 }), ("ctl", new[] { 1, 1 }), ("exp", new[] { 1, 0 }))
            .Sized(1088, 290)),
        new("ui_sys_skill_binditemwidget", Group("Skill", Pressed(Image("card", "Choose"), 0.98f).Is("Choose").With(
            Image("card_on", "Picked", alpha: 0).Is("Chosen"), Image("slot", "IconGround").At(12, 12, 88, 88),
            Chosen("sign_star", "Icon").Is("Icon").At(16, 16, 80, 80),
            Text("Whack", Normal, White, bold: true).Set("txt", "auto", new[] { 20, 26 }).Is("Name").Fill(116, 12, 12, 56),
            Text("Lv.1", Small, Soft).Is("Level").Fill(116, 56, 60, 12),
            Image("sign_check", "OnBar", Good).Is("OnBar").Pin(Spot.BottomRight, 16, 16, 32, 32))).Sized(352, 112)),
    ];

    /// <summary>
    /// The job's sign ends at 88 and the rows begin at 96. Measured from the right edge, the small
    /// text ends at 112 + 220 = 332, so the answers, pinned at 340, stay clear of it and of the
    /// points.
    /// </summary>
    private static Element Tree() => Group("Tree", Image("card", "Ground"),
        Text($"Job level 2 to {Facts.PointLevels} …", 20, Soft, Spot.Right)
            .Pin(Spot.TopRight, 112, 54, 220, 30),
        Chosen("sign_people", "Job").Is("Job").At(24, 16, 72, 72),
        Text("Novice", Large, White, bold: true).Is("JobName").At(112, 16, 500, 72),
        Text("Points", Normal, Soft, Spot.Right).Pin(Spot.TopRight, 112, 14, 200, 44),
        Text("3", Huge, Gold, Spot.Center, bold: true).Is("Points").Pin(Spot.TopRight, 24, 16, 80, 72),
        Rows().Fill(12, 96, 12, 8),
        Group("Answers", Slate("Cancel", "Cancel_Btn").Is("Cancel").Pin(Spot.BottomRight, 280, 0),
            Golden("Confirm", "Confirm_Btn").Is("Confirm").Pin(Spot.BottomRight, 0, 0),
            Text("Not saved yet. Confirm before you leave.", Small, Soft, Spot.Right, name: "Hint", wrap: true)
                .At(-316, 0, 300, Button))
            .Part("cg").Is("Answers").Pin(Spot.TopRight, 340, 16, 560, Button));

    /// <summary>A tree may have more rows than there is room for.</summary>
    private static Element Rows()
    {
        Element list = Scroll("Rows");
        // The columns go into the scroll's Content child and are bound by index, 0 to 6. The 16 of
        // padding above covers the chosen ring of a passive skill, which starts 14 above its cell.
        list.Find("Content").With(Enumerable.Range(0, Columns)
                .Select(column => Stack($"Column{column}", 0).Is("Columns", column).Shows("ui_sys_skill_setitemwidget", 2)
                    .Sized(Cell, 696)))
            // What one can't learn at will has a ring, which stands out at the top.
            .Part("hlg", ("sp", 8), ("pad", new[] { 0, 0, 16, 0 }), ("ctl", new[] { 0, 1 })).Part("csf", ("v", 2));
        return list;
    }

    /// <summary>
    /// In a 60 by 60 place the sign comes out 36 wide. The two buttons of a cell leave 208 - 2 * 68
    /// = 72 between them for the level.
    /// </summary>
    private static Element Step(string sign, string name) =>
        Image("round_glass", sign).Part("cg").Is(name).With(Image(sign, "Sign").Fill(12));

    private static Element Known()
    {
        Element list = ScrollStack("Known", 8);
        // Bound on the content, not the scroll, so that the groups land in the scrolled stack. A
        // group's 1088 holds three skills across: 3 * 352 + 2 * 12 = 1080.
        list.Find("Content").Is("Groups").Shows("ui_sys_skill_itemgroupwidget", 2);
        return list;
    }

    /// <summary>
    /// Slots 0 to 5 fill two columns row by row. Slot 3 stands at x = 88 + 1 * 272 = 360 and y = 1
    /// * 224 = 224; its name and label say 4, but its binding keeps the index 3. The right column
    /// ends at 536, which leaves 88 of the card's 624, as on the left.
    /// </summary>
    private static Element BarSlot(int slot) => Group($"Slot{slot + 1}",
        Image("slot", "Press").Set("img", "nr", 0).Is("Press").With(Text($"{slot + 1}", Huge, Soft, Spot.Center, bold: true)),
        Chosen("sign_star", "Icon").Is("Icon").Fill(8),
        Image("level", "Level").Is("LevelGround").With(Text("Lv.1", 20, Gold, Spot.Center, bold: true).Is("Level"))
            .Pin(Spot.Bottom, 0, -8, 72, 32),
        Image("line", "Chosen").Is("Frame").Fill(-6)).Box().Is("Slots", slot)
        .At(88 + slot % 2 * 272, slot / 2 * 224, 176, 176);
}
