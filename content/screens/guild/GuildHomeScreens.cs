/*
 * Lays out the pages for a guild one belongs to. One path leads from the joined screen over the
 * front page to the card that Home builds; the other leads from the member screen to the table
 * that Members builds, whose rows are a screen of their own. Heads and rows share one table of
 * columns, which keeps them in line. Sizes not declared here come in through the static usings.
 */
using static OrrinKRAE.Content.GuildScreens;
using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>One's own guild: what it has, and who belongs to it.</summary>
public static class GuildHomeScreens
{
    /// <summary>
    /// The width of the card on the left. The right side starts a gap further on and takes what is
    /// left of Wide.
    /// </summary>
    private const float Left = 640;
    /// <summary>
    /// A face of 72 with 12 above and below gives 96. The row, its cells and the list all use it.
    /// </summary>
    private const int MemberHigh = 96;

    /// <summary>
    /// Place and width of the seven columns, in the order name, rank, job, level, activity,
    /// contribution, last seen. Each starts 8 after the one before ends, as in 104 + 360 + 8 = 472,
    /// so widening one means moving all that follow. The first starts at 104 because the face ends
    /// at 88.
    /// </summary>
    private static readonly (float X, float Width)[] Columns = [(104, 360), (472, 264), (744, 200), (952, 96), (1056, 152),
        (1216, 184), (1408, 336)];

    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_sys_guild_alreadyjoinedwidget",
            Group("Joined", Group("Content").Is("Front").Shows("ui_sys_guild_frontpagewidget"))),
        new("ui_sys_guild_frontpagewidget",
            Group("Front", Group("Content").Is("CardPlace").Shows("ui_sys_guild_frontpageinformationwidget"))),
        new("ui_sys_guild_frontpageinformationwidget", Home()),
        new("ui_sys_guild_memberwidget",
            Group("Members", Group("Content").Is("MemberList").Shows("ui_sys_guild_member_infowidget"))),
        new("ui_sys_guild_member_infowidget", Members()),
        new("ui_sys_guild_member_info_listwidget", Image("card", "Member").With(
            Face(72).Is("Face").At(16, 12),
            Cell(0, "Imke Wickham", White, "Name", bold: true).Set("txt", "rich", 0), Cell(1, "Guild Master", Gold, "Rank"),
            Cell(2, "Lampwright", Soft, "JobName"), Cell(3, "22", White, "Level"),
            Cell(4, "264", White, "Activity"), Cell(5, "900", White, "Contribution"),
            Cell(6, "Online", Soft, "LastSeen")).Sized(Wide, MemberHigh)),
    ];

    /// <summary>
    /// One sign for each grade, from s to c. Home starts with the a, so that name is needed there.
    /// </summary>
    public static IEnumerable<ScreenPicture> Pictures =>
    [
        new("guild_icon_activity_s", () => Painter.Sign("alphascircle", 96, 0xFF8A4A)),
        new("guild_icon_activity_a", () => Painter.Sign("alphaacircle", 96, 0xFFC24A)),
        new("guild_icon_activity_b", () => Painter.Sign("alphabcircle", 96, 0x58A6F5)),
        new("guild_icon_activity_c", () => Painter.Sign("alphaccircle", 96, 0x8A93B0)),
    ];

    /// <summary>
    /// The column has to be 0 to 6, or the lookup throws. The text is only what stands there at
    /// first; says is the name it is bound by.
    /// </summary>
    private static Element Cell(int column, string text, uint color, string says, bool bold = false) =>
        Text(text, Normal, color, Spot.Left, bold: bold).Is(says)
            .At(Columns[column].X, 0, Columns[column].Width, MemberHigh);

    private static Element Home()
    {
        // Rows are 72 high and start at 16, so place 3 runs from 232 to 304. The hint below starts
        // at 364 - 12 - 36 = 316, so a fifth row would run into it. Two bindings come from says:
        // "Funds" for the number and "FundsIcon" for its picture.
        Element Store(string name, string says, int place) => Group(name,
            Chosen("coin", "Icon").Is($"{says}Icon").Pin(Spot.Left, 32, 0, 48, 48),
            Text(name, Normal, Soft, Spot.Left).Fill(104, 0, 400, 0),
            Text("50,000", Normal, White, Spot.Right, bold: true).Is(says).Fill(400, 0, 40, 0))
            .At(0, 16 + place * 72, Wide - Left - Gap, 72);
        // Held in a variable because the input part and the scroll both need this very element:
        // one writes to it, the other shows it.
        Element notice = Text("Lamp oil is in the blue tin.", Normal, White, Spot.TopLeft, wrap: true);
        // The heights on the right add up to High: 136 for the master, 16, the notice with High -
        // 532, 16, and 364 for the stores. The notice takes up any change in High; changing
        // another card means changing the 532 as well.
        return Group("Home",
            Image("card", "About").With(
                Emblem(192).Is("Emblem").Pin(Spot.Top, 0, 32),
                Chosen("guild_icon_activity_a", "Active").Is("Activity").Pin(Spot.TopRight, 32, 32, 72, 72),
                Text("Activity", Small, Soft, Spot.Center).Pin(Spot.TopRight, 8, 100, 120, 32),
                Text("Wicks", 40, White, Spot.Center, bold: true).Set("txt", "rich", 0).Is("Name").Band(256, 56, 40, 40),
                Text("Lv.4", Normal, Gold, Spot.Center).Is("Level").Band(312, 36, 40, 40),
                Fact("Members", "8/30").Band(376, 40, 40, 40), Fact("Prestige", "8,050").Band(424, 40, 40, 40),
                Fact("Joining", "No Approval Required").Band(472, 40, 40, 40), Fact("Number", "1042").Band(520, 40, 40, 40),
                Slate("Copy the number", "Copy_Btn").Is("CopyNumber").Pin(Spot.Bottom, 0, 32, 360, Button)).At(0, 0, Left, High),
            Image("card", "Master")
                .With(Avatar(96).Is("MasterFace").Pin(Spot.Left, 32),
                    Text("Guild master", Normal, Soft).Fill(160, 16, 24, 72),
                    Text("Imke Wickham", Large, White, bold: true).Set("txt", "rich", 0).Is("Master").Fill(160, 64, 24, 16))
                .At(Left + Gap, 0, Wide - Left - Gap, 136),
            Group("Notice", Image("card", "Board").Part("input", ("txt", notice)).Is("Notice")
                .With(Heading("Notice").Band(16, 48, 32, 32), ScrollStack("Words", 0, notice).Fill(32, 80, 32, 16)))
                .Box().Is("NoticeArea").At(Left + Gap, 152, Wide - Left - Gap, High - 532),
            Image("card", "Stores").With(Store("Guild Funds", "Funds", 0), Store("Contribution", "Contribution", 1),
                Store("Supplies", "Supplies", 2), Store("Auction Goods", "AuctionGoods", 3),
                Text("Members share a chat, and bid in the guild's own auctions.", Small, Soft)
                    .Pin(Spot.BottomLeft, 32, 12, 900, 36))
                .At(Left + Gap, High - 364, Wide - Left - Gap, 364));
    }

    private static Element Members()
    {
        // Takes place and width from the same table as the cells. The heads end at 88 + 40 = 128,
        // 8 above the list.
        Element Head(int column, string text) =>
            Text(text, Small, Soft, bold: true).At(Columns[column].X, 88, Columns[column].Width, 40);
        // Puts a number and its limit into one phrase, as in 8/30. Both are bound apart, so each
        // can change without the other.
        Element Count(string name, string have, string of, float x) => Phrase(name, Text(name, Normal, Soft),
            Text("8", Normal, White, bold: true).Is(have), Text("/", Normal, Soft),
            Text("30", Normal, White, bold: true).Is(of)).At(x, 16, 250, 40);
        // Invite is pinned 284 from the right, which is the 268 of the Leave button and a gap of
        // 16. The two counts end at 770 and 1050. The list takes whole numbers, hence the cast of
        // Wide.
        return Group("Members",
            Field("Search_TInputField", "Search for a member").Is("SearchArea").At(0, 0, 480, Button),
            Count("Members", "Count", "Room", 520), Count("Online", "Online", "OnlineOf", 800),
            Blue("", "Invite_Btn").Is("Invite").Says("InviteText").Pin(Spot.TopRight, 284, 0, 268, Button),
            Slate("Leave Guild", "Quit_Btn").Is("Leave").Pin(Spot.TopRight, 0, 0, 268, Button),
            Head(0, "Name"), Head(1, "Rank"), Head(2, "Job"), Head(3, "Level"), Head(4, "Activity"), Head(5, "Contribution"),
            Head(6, "Last seen"),
            List("MemberList", (int)Wide, MemberHigh).Is("Members").Shows("ui_sys_guild_member_info_listwidget", 8)
                .Fill(0, 136, 0, 0));
    }
}
