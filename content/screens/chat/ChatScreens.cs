/*
 * Builds the chat in its two forms: the small box with its short lines, and the window with
 * channel tabs, partners, messages and a row to write in. The panel leads to the frame, which has
 * one place for tabs and one for the page; Content makes that page, with a scroll for messages.
 * Time, system lines and the two kinds of bubble are separate screens of the same width, so they
 * can stand in one list.
 */
using SkiaSharp;
using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>The chat: the box on the main screen, and the panel with channels, bubbles and a line to write.</summary>
public static class ChatScreens
{
    /// <summary>A bubble is as high as its picture, which comes only after the lines have found their places.</summary>
    public const float Lowest = 64;

    /// <summary>
    /// An int, because it goes into the int array for the scroll's cell. The partner widget takes
    /// its width from here as well, so both stay equal.
    /// </summary>
    private const int PartnerWide = 172;
    /// <summary>
    /// Wide fits the page, which has 1240 - 244 - 28 = 968 across. BoxWide is the width of a line
    /// in the small box.
    /// </summary>
    private const float BoxWide = 536, Wide = 940, Avatar = 72;

    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_sys_main_chatboxwidget", Image("glass", "ChatBox").Set("img", "nr", 0).Part("btn").Is("Open").With(
            Scroll("Lines").Is("Lines").Fill(12, 13, 12, 13)).Inside()),
        new("ui_sys_main_chatwidget", Line()),
        new("ui_sys_chatpanel", Group("ChatPanel", Group("Frame").Is("Chat").Shows("ui_sys_chatwidget"))),
        new("ui_sys_chatwidget", Frame()),
        new("ui_sys_chat_typewidget", Tab()),
        new("ui_sys_chat_functioncontentwidget", Content()),
        new("ui_sys_chat_timenewwidget", Group("Time", Text("2026-12-23 09:30", 20, Soft, Spot.Center).Is("Time"))
            .Sized(Wide, 40)),
        new("ui_sys_chat_systemnewwidget", Group("SystemLine",
            Text("System", 22, Gold, Spot.TopLeft, bold: true).Is("Channel"),
            Text("The lamps are lit.", 24, White, Spot.TopLeft, wrap: true).Is("Text")).Stacked(12, 8).Sized(Wide, 60)),
        new("ui_sys_chat_minenewwidget", Bubble("Mine", "bubble_mine", Spot.TopRight)),
        new("ui_sys_chat_othernewwidget", Bubble("Other", "bubble", Spot.TopLeft)),
        new("ui_sys_chat_topfriend_avatarwidget", Group("Partner",
            Tap("Choose").Is("Choose", 0).With(Face().Is("Choose", 1)),
            Text("Wick", 22, White, Spot.Center).Set("txt", "auto", new[] { 17, 22 }).Is("Name").Band(-1, 32, 2, 2))
            .Sized(PartnerWide, 112)),
    ];

    /// <summary>
    /// The names matter to the trees: the bubbles, the portrait and the nearby sign are asked for
    /// by these strings. The four channel signs differ only in colour.
    /// </summary>
    public static IEnumerable<ScreenPicture> Pictures =>
    [
        new("bubble_mine", () => Painter.Round(64, 64, 18, 0x3E78D8, 0x2F5FB8, 0.96f, 0x8FBEFF, 0.4f), 22),
        new("somebody", () => Painter.Draw(96, 96, (canvas, _) => Symbols.Sign(canvas, "people", new SKRect(20, 18, 76, 74),
            SKColors.White, Painter.Of(0xF7F2E6), Painter.Of(0x2A3154)))),
        new("bubble", () => Painter.Round(64, 64, 18, 0x33406F, 0x2A365F, 0.96f, 0x8FA3E0, 0.3f), 22),
        new("chat_icon_type_guild", () => Channel(0x7C5BD0, 0x6344B0), 12),
        new("chat_icon_type_system", () => Channel(0xD0863C, 0xB06A24), 12),
        new("chat_icon_type_nearby", () => Channel(0x3E8ED8, 0x2B6FB4), 12),
        new("chat_icon_type_secretchat", () => Channel(0xD05B96, 0xB0407A), 12),
    ];

    private static SKBitmap Channel(uint top, uint bottom) => Painter.Round(48, 32, 10, top, bottom, 1, 0xFFFFFF, 0.2f);

    /// <summary>
    /// The portrait is a child of the round shape. The face is a tap area of its own, so a partner
    /// binds Choose twice, once for the wide area and once for the face on it. Bubble pins it again
    /// to its own side.
    /// </summary>
    private static Element Face() => Tap("Face")
        .With(Image("round_slot", "Ground"), Image("round_mask", "Shape").With(Chosen("somebody", "Portrait").Is("Portrait")))
        .Pin(Spot.Top, 0, 0, Avatar, Avatar);

    /// <summary>The box holds five lines, whoever's they are: with nothing between them, none of them is cut.</summary>
    private static Element Line()
    {
        Element text = Text("Captain Brindle: Fair winds!", 24, White, Spot.TopLeft, wrap: true).Is("Text");
        // The sign is loose and takes no turn in the stack. The padding of 94 keeps the text clear
        // of it, 84 and 10 more, and later lines of a long message start there too.
        return Group("ChatLine",
            Image("chat_icon_type_nearby", "Channel").With(Text("Nearby", 20, White, Spot.Center).Is("ChannelText")).Is("Channel")
                .Loose().At(0, 1, 84, 28), text)
            .Part("vlg", ("pad", new[] { 94, 0, 0, 0 }), ("ctl", new[] { 1, 1 }), ("exp", new[] { 1, 0 }))
            .Part("csf", ("v", 2)).Sized(BoxWide, 30);
    }

    private static Element Frame()
    {
        // The tab area is 236 wide and 24 of it stays free on the left, so 212 remain for tabs of
        // 200. The cell size here and the size in Tab have to agree.
        Element tabs = Scroll("Tabs", false, ("cell", new[] { 200, 84 }), ("sp", new[] { 0, 8 })).Is("Tabs", "TabSizes")
            .Shows("ui_sys_chat_typewidget", 6).Fill(24, 110, 0, 24);
        // Close is bound three times: the shade has the plain name, and the one button stands at
        // both 1 and 2. The page starts at 244, 8 beside the tabs.
        return Group("ChatFrame",
            Shade("Outside", 0.45f).Set("img", "nr", 0).Part("btn").Is("Close"),
            Panel("Window", Title("Chat"), CloseButton().Is("Close", 1).Is("Close", 2),
                Group("TabArea", tabs).Exactly(default, new(0, 1), new(0, 0.5f), default, new(236, 0)),
                Group("Content").Is("Page").Shows("ui_sys_chat_functioncontentwidget").Fill(244, 100, 28, 28))
                .Pin(Spot.Center, 0, 0, 1240, 900));
    }

    /// <summary>
    /// This method hides a Tab from Kit throughout the class, so a call with a title would not
    /// compile here.
    /// </summary>
    private static Element Tab()
    {
        // The lit ground and the gold edge are one state under two indices; switch them together.
        return Image("tab", "ChatTab").Set("img", "nr", 0)
            .With(Image("card_on").Is("Chosen", 0).Off(),
                Group("Edge", Image("bar", "Edge", Gold).Pin(Spot.Left, 0, 0, 8, 48)).Is("Chosen", 1).Off(),
                Text("Nearby", 28, White, Spot.Center, bold: true).Is("Name")).Part("tog").Is("Choose")
            .Sized(200, 84).Inside();
    }

    private static Element Content()
    {
        Element hint = Text("Tap to enter text", 26, Soft).Is("Hint"), text = Text("Hello!", 26).Is("Typed");
        // The talk stops 92 above the bottom, which leaves 20 over the 72 high row. The writing
        // row and the guild button share that band, and the button starts off. The messages have
        // the flexible height, so they give way when the partners appear and take the room back
        // when they go.
        return Group("ChatContent",
            Group("Talk", Group("TopFriend", Scroll("Partners", true, ("cell", new[] { PartnerWide, 112 }),
                ("sp", new[] { 10, 0 }), ("dir", 0)).Is("Partners")).Is("PartnersArea").AtLeast(116).Off(),
                Scroll("Messages").Is("Lines").Part("le", ("flex", new[] { 0, 1 })))
                .Part("vlg", ("ctl", new[] { 1, 1 }), ("exp", new[] { 1, 0 })).Fill(0, 0, 0, 92),
            Group("Null", Text("No new messages", 28, Soft, Spot.Center).Is("EmptyText")).Is("Empty")
                .Pin(Spot.Center, 0, 0, 700, 60).Off(),
            Group("TextRow",
                Field("Message", text, hint).Is("Message").Fill(0, 0, 200, 0),
                SendButton().Is("Send").Pin(Spot.Right, 0, 0, 184, 72)).Is("MessageArea").Band(-1, 72),
            Group("JoinGuildRow", TextButton("Find a guild", "btn_gold").Is("FindGuild").Pin(Spot.Center, 0, 0, 320, 72))
                .Is("Guildless", 0).Is("Guildless", 1).Band(-1, 72).Off());
    }

    private static Element SendButton()
    {
        Element send = TextButton("Send", "btn_gold", "Send_Btn");
        // Relies on the text being the first child that TextButton adds. With another order the
        // wrong element would be bound, and with no child this would throw.
        send.Children[0].Is("SendText");
        return send;
    }

    private static Element Bubble(string name, string frame, Spot side)
    {
        // Any side but TopRight is laid out as somebody else's bubble, on the left.
        bool right = side == Spot.TopRight;
        Element head = Group("Head", Text("Ann Aster", 22, Soft, side).Is("Name").Fill(0, 0, right ? 40 : 0, 0),
            Chosen("sign_star", "Job").Is("Job").Pin(side, 0, 0, 32, 32))
            .Part("le", ("pref", new[] { 400, 32 }), ("min", new[] { 0, 32 }));
        // One short line of size 24 with 14 above and below comes to about 52, so the least height
        // is what counts there.
        Element words = Image(frame, "Bubble").With(Text("A fine day for a walk to the meadow.", 24, White, Spot.TopLeft,
            wrap: true).Is("Text")).Part("vlg", ("pad", new[] { 22, 22, 14, 14 }), ("ctl", new[] { 1, 1 }),
                ("exp", new[] { 1, 0 })).AtLeast(Lowest);
        // The padding mirrors with the side. The face takes 4 to 76 and the words begin at 72 + 20
        // = 92, with 160 free on the far side, so a bubble has at most 940 - 92 - 160 = 688. The
        // face is loose, or it would be stacked above the name.
        return Group(name,
            Face().Is("Whisper").Loose().Pin(right ? Spot.TopRight : Spot.TopLeft, 4, 8, Avatar, Avatar), head, words)
            .Part("vlg", ("pad", new[] { right ? 160 : Avatar + 20, right ? Avatar + 20 : 160, 8, 12 }), ("sp", 4),
                ("al", right ? 2 : 0), ("ctl", new[] { 1, 1 }), ("exp", new[] { 0, 0 })).Part("csf", ("v", 2)).Sized(Wide, 110);
    }
}
