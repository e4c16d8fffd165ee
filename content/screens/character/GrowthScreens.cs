/*
 * Lays out who one is and how one grows: the role window with its attributes, the panel for
 * handing out points, and the change of job. The role window shows the attribute widget, which
 * Attributes builds from a person card, folding lists of stats and a place for the points panel.
 * Level and Folding make the repeated pieces of it, and Points repeats Point for six stats.
 * Pictures draws the signs for those stats.
 */
using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>Who one is, how strong, and what one may become.</summary>
public static class GrowthScreens
{
    /// <summary>
    /// Person and two Lists take 560 + 2 × 568 = 1696 of the 1760 that the role window gives them,
    /// which leaves 64 for the gaps. Tall is the common height of the columns, and Row is both the
    /// size and the least height of a stat line.
    /// </summary>
    private const float Person = 560, Lists = 568, Tall = 856, Row = 44;

    /// <summary>
    /// In the change of job, two job cards and their gap take 288 + 16 + 288 = 592 of the 600 given
    /// to the list. The Empty sign is centred at 864 + 80 = 944, the same as the Stage at 664 +
    /// 280, so move the two together.
    /// </summary>
    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_sys_rolepanel", FullWindow("RolePanel", Title("").Is("Title"), CloseButton().Is("Close"),
            TitleRule(),
            Group("Content").Is("Status").Shows("ui_sys_roleattrwidget").At(Edge, Top, 1760, Tall))),
        new("ui_sys_roleattrwidget", Group("RoleAttr", Attributes().Box().Is("Attributes"))),
        new("ui_sys_rolestatitemwidget", Group("Stat", Text("Attack", Normal, Soft).Is("Name").Fill(8, 0, 220, 0),
            Text("+2", Normal, Good, Spot.Right, bold: true).Is("Added").Fill(240, 0, 136, 0),
            Text("1,234", Normal, White, Spot.Right, bold: true).Is("Value").Fill(380, 0, 8, 0))
            .Part("le", ("min", new[] { 0, Row })).Sized(Lists, Row)),
        new("ui_sys_roleaddattributeswidget", Points()),
        new("ui_sys_changejobpanel", FullWindow("ChangeJobPanel",
            Group("Content").Is("ChangeJob").Shows("ui_sys_changejobwidget"))),
        new("ui_sys_changejobwidget", Group("ChangeJob",
            Image("card", "Stage").At(664, Top, 560, Tall),
            // The figure is drawn in a third of it, a little below its middle.
            Group("Figure").Part("raw", ("nr", 1)).Is("Figure").At(177, -790, 1632, 2168),
            Texture("Nothing", "sign_people").Set("raw", "col", Color(Soft, 0.5f)).Is("Empty").At(864, 452, 160, 160),
            TitleBar("Job Change").Is("TitleBar"),
            List("Jobs", 288, 424, 16).Is("Jobs").Shows("ui_sys_changejob_professionwidget", 2).At(Edge, Top, 600, Tall),
            Group("Words", Text("Warden", Huge, Gold, bold: true).Is("Name").Band(0, 64)).Part("cg").Is("About")
                .At(1248, Top, 552, 64),
            Text("Wardens stand in front of other people and stay there.", 28, White, Spot.TopLeft, wrap: true).Is("Description")
                .At(1248, 184, 552, 400),
            Group("Choose", Golden("Change job").Is("Accept").Fill(),
                Text("Tap, then tap again: it is for good.", Small, Soft, Spot.Center).Pin(Spot.Top, 0, -44, 552, 36))
                .Pin(Spot.BottomRight, Edge, Edge, 552, Button))),
        new("ui_sys_changejob_professionwidget", Group("Job", Pressed(Image("card", "Job_Btn"), 0.98f).Is("Choose").With(
            Texture("Icon", "sign_people").Is("Picture").Fill(12, 12, 12, 72),
            Text("Warden", 28, White, Spot.Center, bold: true).Is("Name").Band(-9, 56, 8, 8),
            Image("line", "Frame").Is("Chosen"))).Sized(288, 424)),
    ];

    /// <summary>
    /// The order gives the numbers, from character_icon_shuxing_001 for the fist to 006 for the
    /// star. There are as many as there are rows in Points, and a row starts with the first of
    /// them.
    /// </summary>
    public static IEnumerable<ScreenPicture> Pictures => new[] { "fist", "wind", "heart", "book", "eye", "star" }
        .Select((sign, i) => new ScreenPicture($"character_icon_shuxing_00{i + 1}", () => Painter.Sign(sign, 64, 0xF7BF45)));

    /// <summary>
    /// Two pairs share a place here: Allocation and Empty below the person card, and the Right
    /// column and StatPoints at the far side. Showing both of a pair lays one over the other.
    /// </summary>
    private static Element Attributes()
    {
        // The two levels are 72 high and stand at 156 and 252, so the second ends at 324, above
        // the line with the ID at 352. The card ends at 424, and what follows it starts 24 lower.
        Element bar = Group("Person", Image("card", "Ground"),
            Image("slot", "JobGround").At(Gap, Gap, 104, 104),
            Chosen("sign_people", "Job").Is("Job").At(Gap + 4, Gap + 4, 96, 96),
            Text("Ann Aster", Large, White, bold: true).Set("txt", "auto", new[] { 22, 32 }).Is("Name")
                .Band(28, 48, 152, Gap),
            Text("Novice", Normal, Gold).Is("JobName").Band(80, 40, 152, Gap),
            Level("Base level", 156, "", Life), Level("Job level", 252, "Job", Spirit),
            Text("ID", Small, Soft).At(Gap, 352, 40, 48), Text("1000001", Normal, White).Is("Id").At(72, 352, 300, 48),
            TextButton("Copy", "btn_slate", "Copy_Btn", Small).Is("Copy").Pin(Spot.TopRight, Gap, 348, 120, 56)).Box()
            .Is("Person").At(0, 0, Person, 424);
        // The group is just as high as its button, and the explanation hangs 24 below it, outside
        // the group's own rectangle. As a child of Allocation it still comes and goes with the
        // button.
        Element add = Group("Points", Blue("", "Add_Btn").Is("Allocate").Says("AllocateText")
                .With(RedDot().Is("AllocateDot")).Fill(),
            Text(Facts.Points, Small, Soft, Spot.TopLeft, name: "WhatPointsDo", wrap: true).At(8, Button + 24, Person - 16, 240))
            .Is("Allocation").At(0, 448, Person, Button);
        Element empty = Group("Empty", Image("sign_lock", "Sign", Soft).Pin(Spot.Left, 8, 0, 40, 40),
            Text("", Small, Soft, name: "Txt_Null", wrap: true).Fill(64, 0, 0, 0))
            .At(0, 448, Person, Button);
        // Folding takes its name in Is from the heading without spaces, so "Base Stats" is known
        // as BaseStats. Rewording a heading here therefore renames the element too.
        return Group("Attributes", bar, add, empty,
            ScrollStack("Middle", 24, Folding("Base Stats"), Folding("General Stats")).At(Person + Gap, 0, Lists, Tall),
            ScrollStack("Right", 24, Folding("Special")).At(Person + Lists + Gap * 2, 0, Lists, Tall),
            Group("Add").Is("StatPoints").Shows("ui_sys_roleaddattributeswidget").At(Person + Lists + Gap * 2, 0, 584, Tall));
    }

    /// <summary>
    /// Builds one level with its experience. The job argument goes in front of the three names: an
    /// empty one gives Level, Experience and ExperienceBar, and "Job" gives JobLevel, JobExperience
    /// and JobExperienceBar. The two calls need different ones to keep their names apart.
    /// </summary>
    private static Element Level(string name, float y, string job, uint color)
    {
        Element filled = Bar("Experience", color);
        // The slider has to point at the Filling inside this very bar, so the bar is made first
        // and then searched for it.
        filled.Part("sli", ("fill", filled.Find("Filling")), ("i", 0)).Is($"{job}ExperienceBar");
        return Group(name.Replace(" ", ""),
            Text(name, Normal, Soft).At(0, 0, 180, 36),
            Text("12", Large, White, bold: true).Is($"{job}Level").At(180, -2, 80, 40),
            Text("1,500/12,000", Small, Soft, Spot.Right).Is($"{job}Experience").Pin(Spot.TopRight, 0, 0, 280, 36),
            filled.Band(44, 20)).Band(y, 72, Gap, Gap);
    }

    /// <summary>A list below a heading that folds it away.</summary>
    private static Element Folding(string title) => Group(title.Replace(" ", ""),
        Pressed(Image("tab", "Fold_Btn"), 0.99f).Is("Fold")
            .With(Text(title, Normal, Gold, bold: true).Is("Title").Fill(24, 0, 72, 0),
                Image("sign_chevrondown", "Arrow", Gold).Is("Arrow")
                    .Exactly(new(1, 0.5f), new(1, 0.5f), new(0.5f), new(-34, 0), new(36)))
            .Part("le", ("min", new[] { 0, 56 })),
        Stack("Rows", 0).Set("vlg", "sp", 0).Is("Stats").Shows("ui_sys_rolestatitemwidget", 6))
        .Part("vlg", ("sp", 4), ("ctl", new[] { 1, 1 }), ("exp", new[] { 1, 0 })).Part("csf", ("v", 2))
        .Box().Is(title.Replace(" ", "")).Sized(Lists, 320);

    /// <summary>
    /// Sets no size of its own; Attributes gives it 584 by 856. Across the foot, Reset ends at 32 +
    /// 160 = 192 and Answers begins at 584 - 32 - 344 = 208. Six rows start at 168 and end at 168 +
    /// 5 × 88 + 80 = 688, above the buttons. The word Cost is 196 from the right and 80 wide, like
    /// the costs in the rows below it.
    /// </summary>
    private static Element Points() => Panel("AddAttributes", Image("card", "Ground").Fill(8),
        Title("").Is("Title"), CloseButton().Is("Close", "Return"),
        Text("Points remaining: 12", Normal, White).Is("Remaining").Band(96, 40, Edge, Edge),
        Text("Cost", Small, Soft, Spot.Center).Pin(Spot.TopRight, 196, 132, 80, 32),
        Group("Rows", Enumerable.Range(0, 6).Select(Point)).Fill(0, 168, 0, 0),
        Slate("Reset", "Reset_Btn").Is("Reset").Pin(Spot.BottomLeft, 32, 32, 160, Button),
        Group("Answers", Slate("Cancel", "Cancel_Btn").Is("Cancel").Pin(Spot.BottomLeft, 0, 0, 160, Button),
            Golden("Confirm", "Confirm_Btn").Is("Confirm").Pin(Spot.BottomRight, 0, 0, 176, Button))
            .Part("cg").Is("Answers").Pin(Spot.BottomRight, 32, 32, 344, Button));

    /// <summary>
    /// The group is named from 1 and indexed from 0, so row 0 is Stat1 but index 0 of Stats. Minus
    /// lies 112 to 184 from the right and Plus 32 to 104, which keeps 8 between them.
    /// </summary>
    private static Element Point(int row) => Group($"Stat{row + 1}",
        Chosen("character_icon_shuxing_001", "Icon").Is("Icon").Pin(Spot.Left, 32, 0, 44, 44),
        Text("Might", Normal, White).Is("Name").Pin(Spot.Left, 88, 0, 140, 48),
        Line("Bonus", 6, Text("Bonus", 20, Soft), Text("2", 20, Soft).Is("Bonus")).Set("hlg", "ctl", new[] { 1, 1 })
            .Pin(Spot.Left, 88, 28, 140, 28),
        Text("12", Normal, White, bold: true).Is("Allocated").Pin(Spot.Left, 236, 0, 92, 48),
        Text("3", Normal, Soft, Spot.Center).Is("Cost").Pin(Spot.Right, 196, 0, 80, 48),
        Image("step_minus", "Minus").Is("Less").Pin(Spot.Right, 112, 0, 72, 72),
        Image("step_plus", "Plus").Is("More").Pin(Spot.Right, 32, 0, 72, 72)).Box().Is("Stats", row).Band(row * 88, 80);
}
