using static OrrinKRAE.Content.GuildScreens;
using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>One's own guild: what it has, and who belongs to it.</summary>
public static class GuildHomeScreens
{
    private const float Left = 640, FaceSize = 72;
    private const int MemberHigh = 96;

    private static readonly (float X, float Width)[] Columns = [(104, 360), (472, 264), (744, 200), (952, 96), (1056, 152),
        (1216, 184), (1408, 336)];

    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_sys_guild_alreadyjoinedwidget",
            Group("Joined", Group("Content").Slot("rect", 0).Shows("ui_sys_guild_frontpagewidget"))),
        new("ui_sys_guild_frontpagewidget",
            Group("Front", Group("Content").Slot("rect", 5).Shows("ui_sys_guild_frontpageinformationwidget"))),
        new("ui_sys_guild_frontpageinformationwidget", Home()),
        new("ui_sys_guild_memberwidget",
            Group("Members", Group("Content").Slot("rect", 0).Shows("ui_sys_guild_member_infowidget"))),
        new("ui_sys_guild_member_infowidget", Members()),
        new("ui_sys_guild_member_info_listwidget", Image("card", "Member").With(
            Face(FaceSize).Slot("rect", 0).At(16, 12, FaceSize, FaceSize),
            Cell(0, "Imke Wickham", White, 0, bold: true).Set("txt", "rich", 0), Cell(1, "Guild Master", Gold, 1),
            Cell(2, "Lampwright", Soft, 2), Cell(3, "22", White, 3),
            Cell(4, "264", White, 4), Cell(5, "900", White, 5), Cell(6, "Online", Soft, 6)).Sized(Wide, MemberHigh)),
    ];

    public static IEnumerable<ScreenPicture> Pictures =>
    [
        new("guild_icon_activity_s", () => Painter.Sign("alphascircle", 96, 0xFF8A4A)),
        new("guild_icon_activity_a", () => Painter.Sign("alphaacircle", 96, 0xFFC24A)),
        new("guild_icon_activity_b", () => Painter.Sign("alphabcircle", 96, 0x58A6F5)),
        new("guild_icon_activity_c", () => Painter.Sign("alphaccircle", 96, 0x8A93B0)),
    ];

    private static Element Cell(int column, string text, uint color, int slot, bool bold = false) =>
        Text(text, Normal, color, Spot.Left, bold: bold).Slot("txt", slot)
            .At(Columns[column].X, 0, Columns[column].Width, MemberHigh);

    private static Element Home()
    {
        Element Fact(string name, string value, int text, float y) => StatRow(name, value).Texts(-1, text).Band(y, 40, 40, 40);
        Element Store(string name, int picture, int text, int place) => Group(name,
            Chosen("coin", "Icon").Slot("img", picture).Pin(Spot.Left, 32, 0, 48, 48),
            Text(name, Normal, Soft, Spot.Left).Fill(104, 0, 400, 0),
            Text("50,000", Normal, White, Spot.Right, bold: true).Slot("txt", text).Fill(400, 0, 40, 0))
            .At(0, 16 + place * 72, Wide - Left - Gap, 72);
        Element notice = Text("Lamp oil is in the blue tin.", Normal, White, Spot.TopLeft, wrap: true);
        return Group("Home",
            Image("card", "About").With(
                Emblem(192).Slot("rect", 1).Pin(Spot.Top, 0, 32, 192, 192),
                Chosen("guild_icon_activity_a", "Active").Slot("img", 1).Pin(Spot.TopRight, 32, 32, 72, 72),
                Text("Activity", Small, Soft, Spot.Center).Pin(Spot.TopRight, 8, 100, 120, 32),
                Text("Wicks", 40, White, Spot.Center, bold: true).Set("txt", "rich", 0).Slot("txt", 0).Band(256, 56, 40, 40),
                Text("Lv.4", Normal, Gold, Spot.Center).Slot("txt", 1).Band(312, 36, 40, 40),
                Fact("Members", "8/30", 5, 376), Fact("Prestige", "8,050", 4, 424),
                Fact("Joining", "No Approval Required", 6, 472), Fact("Number", "1042", 3, 520),
                Slate("Copy the number", "Copy_Btn").Slot("btn", 1).Pin(Spot.Bottom, 0, 32, 360, Button)).At(0, 0, Left, High),
            Image("card", "Master")
                .With(Avatar(96).Slot("rect", 2).Pin(Spot.Left, 32, 0, 96, 96),
                    Text("Guild master", Normal, Soft).Fill(160, 16, 24, 72),
                    Text("Imke Wickham", Large, White, bold: true).Set("txt", "rich", 0).Slot("txt", 11).Fill(160, 64, 24, 16))
                .At(Left + Gap, 0, Wide - Left - Gap, 136),
            Group("Notice", Image("card", "Board").Part("input", ("txt", notice)).Slot("img", 0)
                .With(Heading("Notice").Band(16, 48, 32, 32), ScrollStack("Words", 0, notice).Fill(32, 80, 32, 16)))
                .Box().Slot("widget", 0).At(Left + Gap, 152, Wide - Left - Gap, High - 532),
            Image("card", "Stores").With(Store("Guild Funds", 2, 7, 0), Store("Contribution", 3, 8, 1),
                Store("Supplies", 4, 9, 2), Store("Auction Goods", 5, 10, 3),
                Text("Members share a chat, and bid in the guild's own auctions.", Small, Soft)
                    .Pin(Spot.BottomLeft, 32, 12, 900, 36))
                .At(Left + Gap, High - 364, Wide - Left - Gap, 364));
    }

    private static Element Members()
    {
        Element Head(int column, string text) =>
            Text(text, Small, Soft, bold: true).At(Columns[column].X, 88, Columns[column].Width, 40);
        Element Count(string name, int have, int of, float x) => Phrase(name, Text(name, Normal, Soft),
            Text("8", Normal, White, bold: true).Slot("txt", have), Text("/", Normal, Soft),
            Text("30", Normal, White, bold: true).Slot("txt", of)).At(x, 16, 250, 40);
        return Group("Members",
            Field("Search_TInputField", "Search for a member").Slot("rect", 1).At(0, 0, 480, Button),
            Count("Members", 6, 7, 520), Count("Online", 8, 9, 800),
            Blue("Invite", "Invite_Btn").Slot("btn", 2).Texts(2).Pin(Spot.TopRight, 284, 0, 268, Button),
            Slate("Leave Guild", "Quit_Btn").Slot("btn", 5).Pin(Spot.TopRight, 0, 0, 268, Button),
            Head(0, "Name"), Head(1, "Rank"), Head(2, "Job"), Head(3, "Level"), Head(4, "Activity"), Head(5, "Contribution"),
            Head(6, "Last seen"),
            List("MemberList", (int)Wide, MemberHigh).Slot("loop", 0).Shows("ui_sys_guild_member_info_listwidget", 8)
                .Fill(0, 136, 0, 0));
    }
}
