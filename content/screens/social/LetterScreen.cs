/*
 * Builds the mail page and the row for its list, and draws the two pictures its paper needs. Page
 * sets the list at the left, with the two tabs from Kind above it. At the right, the paper from
 * Sheet and the message for an empty mailbox take the same area, and the message starts switched
 * off. Nothing is kept between calls: each one builds new elements.
 */
using SkiaSharp;
using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>Letters: the list at the left, the chosen one on its paper at the right.</summary>
public static class LetterScreen
{
    private const float ListWide = 552;
    private const int RowHigh = 104, End = 48;
    /// <summary>
    /// Paper colours both the sheet and the fade over its lower lines; were the two to differ, the
    /// fade would show as a stripe.
    /// </summary>
    private const uint Paper = 0xF5E9CD, Written = 0x3D2E22, Faint = 0x8A745C;

    public static IEnumerable<ScreenPicture> Pictures =>
    [
        new("letter_paper", () => Painter.Round(96, 96, 16, Paper, Paper, 1, 0xC9A876, 0.9f), 24),
        new("letter_end", () => Painter.Draw(8, 48, static (canvas, paint) =>
        {
            // Both ends have the paper's own colour and differ in opacity alone, clear at the top
            // and full at 48, so the words sink into the sheet.
            paint.Shader = SKShader.CreateLinearGradient(default, new(0, 48), [Painter.Of(Paper, 0), Painter.Of(Paper)],
                SKShaderTileMode.Clamp);
            canvas.DrawPaint(paint);
        })),
    ];

    public static Element Page()
    {
        // The tabs make 272 + 8 + 272 = 552, the width of the list. A negative Band counts from
        // the bottom: the count takes 92 to 124, within the 136 that the list leaves free.
        Element list = Group("List",
            Kind("System").Pin(Spot.TopLeft, 0, 0, 272, 64),
            Kind("Guild").Pin(Spot.TopLeft, 280, 0, 272, 64),
            List("Letters", (int)ListWide, RowHigh).Is("Letters").Shows("ui_sys_maillistwidget", 5).Fill(0, 80, 0, 136),
            Text("Mail Storage Limit: 4/150", Small, Soft, Spot.Center).Is("Count").Band(-92, 32),
            Slate("Delete All", "DeleteAll_Btn").Is("DeleteAll").Pin(Spot.BottomLeft, 0, 0, 268, Button),
            Blue("Claim All", "ClaimAll_Btn").Is("ClaimAll").Pin(Spot.BottomRight, 0, 0, 268, Button))
            .Exactly(default, new(0, 1), new(0, 0.5f), default, new(ListWide, 0));
        return Group("MailPage", list,
            Group("Award", Sheet().Is("Sheet")).Is("SheetArea").Fill(ListWide + Gap, 0, 0, 0),
            Group("Null", Image("sign_letter", "Sign", Soft, 0.6f).Is("EmptyPicture").Pin(Spot.Center, 0, -56, 112, 112),
                Text("No letters. The seagulls are looking into it.", Normal, Soft, Spot.Center).Pin(Spot.Center, 0, 40, 800, 40))
                .Is("Empty").Fill(ListWide + Gap, 0, 0, 0).Off()).Box();
    }

    /// <summary>
    /// The size has to agree with the cell size Page gives its list. Tap comes last and so lies
    /// over the whole row.
    /// </summary>
    public static Element Row() => Group("Letter",
        Image("card", "Normal").Is("Plain"), Image("card_on", "Select").Is("Chosen").Off(),
        Group("Words",
            Image("sign_letter", "Sign").Pin(Spot.Left, 20, 0, 48, 48),
            Text("Soup, while it is warm", Normal, White, Spot.Left, bold: true).Set("txt", "auto", new[] { 20, 26 })
                .Is("Title").Fill(88, 12, 96, 48),
            Text("Expires in 19 hr.", Small, Soft).Is("TimeLeft").Fill(88, 56, 96, 12),
            Group("Gift", Image("sign_gift", "Closed", Gold).Is("Closed"),
                Image("sign_check", "Open", Good).Fill(6).Is("Opened").Off())
                .Is("Gift").Pin(Spot.Right, 24, 0, 48, 48)).Part("cg").Is("Words"),
        Tap("Select_Btn").Is("Choose")).Sized(ListWide, RowHigh);

    /// <summary>One of the two kinds of letters.</summary>
    private static Element Kind(string text)
    {
        // The text is label and key at once: "System" yields SystemMail, SystemPlain,
        // SystemChosen, SystemDot and SystemLook, so another wording renames them too.
        Element Words(uint color) => Text(text, Normal, color, Spot.Center, bold: true);
        return Group($"{text}Mail", Pressed(Image("tab", "Select_Btn")).Is(text).With(
            Words(Soft).Is($"{text}Plain"), Image("card_on", "Chosen").With(Words(White)).Is($"{text}Chosen").Off(),
            RedDot().Is($"{text}Dot").Off()), States("State").Is($"{text}Look"));
    }

    private static Element Sheet()
    {
        // The flexible height lets the words take what the gifts, held at one cell, leave over.
        // Find below needs ScrollStack to have a child called Content.
        Element words = ScrollStack("Words", 0, Text("Come today.", 28, Written, Spot.TopLeft, wrap: true).Is("Text"))
            .Part("le", ("flex", new[] { 0, 1 }));
        // What goes on below fades away. The last line comes out from under it.
        words.Find("Content").With(Group("End").Part("le", ("min", new[] { 0, End }), ("pref", new[] { 0, End })));
        // The fade hangs on the scroll area and not on its Content, so it stays at the foot while
        // the words move.
        words.With(Image("letter_end", "Fade").Set("img", "nr", 1).Band(-1, End));
        Element gifts = Group("Gifts", List("GiftList", (int)SmallCell, (int)SmallCell, 12, sideways: true).Is("Gifts")
            .Shows("ui_com_itemnewwidget_s", 3))
            .Is("GiftArea").Part("le", ("pref", new[] { 0, (int)SmallCell }), ("min", new[] { 0, (int)SmallCell }));
        // Delete and Claim have the same place; while both are on, Claim lies over Delete.
        return Image("letter_paper", "Sheet").With(
            Text("Soup, while it is warm", 36, Written, Spot.Left, bold: true).Set("txt", "auto", new[] { 24, 36 }).Is("Title")
                .Band(32, 56, 56, 56),
            Text("Granny Fennel", Normal, Faint, Spot.Left, bold: true).Is("Sender").Band(92, 36, 56, 420),
            Text("09:30 2026-12-23", Normal, Faint, Spot.Right).Is("Date").Band(92, 36, 420, 56),
            new Element("Line").Part("img", ("col", Color(Faint, 0.35f)), ("nr", 1)).Band(140, 2, 56, 56),
            // Where nothing came along, there is room for more words.
            Group("Letter", words, gifts).Part("vlg", ("sp", 16), ("ctl", new[] { 1, 1 }), ("exp", new[] { 1, 0 }))
                .Fill(56, 160, 56, 136),
            Slate("Delete", "Delete_Btn").Is("Delete").Pin(Spot.BottomRight, 56, 36, 260, Button),
            Golden("Claim", "Claim_Btn").Is("Claim").Pin(Spot.BottomRight, 56, 36, 260, Button)).Box();
    }
}
