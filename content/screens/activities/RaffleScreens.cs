/*
 * Lays out the raffle: the coin counter, the window for drawing, the window of winnings and the
 * award card shown in it. Draws makes its three buttons with Draw, and both windows take their
 * tick boxes from Switch. An element whose look depends on a state is kept in a variable first,
 * because it has to be placed in the tree and also handed to States.
 */
using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>Lotte's raffle: drawing, and what was won.</summary>
public static class RaffleScreens
{
    /// <summary>
    /// The right column runs from 1144 to 1144 + 656 = 1800. Inside a draw card the price ends at
    /// 536 + 104 = 640, which leaves 16 at the edge.
    /// </summary>
    private const float Wide = 656;

    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_com_coinitemwidget", Counter("1,234,567").Sized(208, 48)),
        new("ui_sys_lotterypanel", FullWindow("Lottery", TitleBar("Lotte's Raffle"),
            Line("Coins", 16).Set("hlg", "al", 5).Is("Coins").Shows("ui_com_coinitemwidget", 2)
                .Pin(Spot.TopRight, 112, 24, 720, 48), Draws())),
        new("ui_sys_lotterygetpanel", Won()),
        new("ui_sys_lotteryawardwidget", Group("Award", Texture("Ground", "prize_card").Is("Card"),
            Texture("Best", "prize_card_best").Is("GlowingCard"),
            Chosen("lottery_icon_02", "Icon").Is("Picture").Fill(36, 32, 36, 96),
            Text("1", Large, White, Spot.Center, bold: true).Is("Count").Band(-17, 48)).Sized(240, 304)),
    ];

    /// <summary>
    /// The third argument of Draw is an index and not a number of draws: 0, 1 and 2 go with 1, 10
    /// and 20. The cards are 168 high at steps of 192. The one for twenty has the same rectangle as
    /// the sentence about regular guests, so LargeDraw lies over that sentence when it is shown.
    /// </summary>
    private static Element Draws() => Group("Raffle",
        Texture("Table", "raffle_table").At(Edge, Top + 8, 1040, 640),
        Panel("Promise", Text("Draw 60 more times to guarantee a Starlight Stone", Normal, White, Spot.Center, wrap: true)
            .Is("Promise").Fill(24, 8, 24, 8)).At(Edge, 776, 1040, 128),
        Draw("One", 1, 0, "btn_blue", 112), Draw("Ten", 10, 1, "btn_gold", 304),
        Text("Regular guests may draw 20 times at once.", Small, Soft, Spot.Center, wrap: true).At(1144, 496, Wide, 168),
        Group("Twenty", Draw("Twenty", 20, 2, "btn_blue", 496)).Is("LargeDraw"),
        Switch("Skip Animation").Is("SkipAnimation").At(1144, 696), Switch("Auto Buy").Is("AutoBuy").At(1504, 696, 240, 56),
        // Where "Draw 10 More Times" has just been, a tap too many must not begin to buy.
        Text("Daily Draw Limit: 12/120", Normal, Soft, Spot.Center).Is("Limit").At(1144, 820, Wide, 40))
        .Box().Is("Raffle");

    /// <summary>A large button with its price below the words.</summary>
    private static Element Draw(string name, int count, int size, string style, float y)
    {
        // White in state 0 and Warn in state 1. The names in this card all carry size as their
        // index, so one index reaches the button, its words, the coin, the price and the state of
        // the price.
        Element price = Text($"x{count}", Large, White, Spot.Left, bold: true).InStates(White, Warn).Is("Prices", size);
        return Image("card", name).With(Pressed(Image(style, "Draw_Btn")).Is("Draws", size)
            .With(Text($"Draw {count} Times", 30, style == "btn_gold" ? Ink : White, Spot.Center, bold: true)
                .Is("DrawTexts", size)).At(24, 40, 400, 88),
            Chosen("sign_ticket", "Ticket").Is("PriceCoins", size).At(456, 52, 64, 64), price.At(536, 52, 104, 64),
            States("Cost", price).Is("PriceStates", size)).At(1144, y, Wide, 168);
    }

    /// <summary>A box to tick, which is another one when it is ticked.</summary>
    private static Element Switch(string text)
    {
        // Has the place and size of the plain box, so it covers that box when it is ticked.
        Element on = Image("slot", "Checkmark").With(Image("sign_check", "Sign", Gold).Fill(6)).Pin(Spot.Left, 0, 0, 48, 48);
        // The width of 360 holds where a caller gives no other: in Draws the first switch ends at
        // 1144 + 360 = 1504, just where Auto Buy begins.
        return Group("Check", Image("slot", "Background").Pin(Spot.Left, 0, 0, 48, 48), on, Text(text).Fill(64, 0, 0, 0))
            .Part("empty").Part("tog", ("g", on)).Sized(360, 56);
    }

    private static Element Won()
    {
        // Seen in states 0 and 1, while general takes its place in state 2.
        Element best = Prizes("Best", 240, 304).Shows("ui_sys_lotteryawardwidget", 3).SeenInStates(1, 1, 0).Sized(1280, 304);
        // Not handed to States, so a change of state leaves it alone and it has to be switched by
        // its own name, Beside. Ten prizes of 104 with gaps of 16 fit into 1280, so 19 take two
        // rows: 2 × 104 + 16 = 224.
        Element rest = Group("Rest", Prizes("Others", 104, 104).Shows("ui_com_itemnewwidget_s", 19)).Is("Beside")
            .Sized(1280, 224);
        // Starts off, in keeping with state 0. Seven prizes of 160 fit into a row, and 512 holds
        // three rows: 3 × 160 + 2 × 16. Both this and the other pair, 304 + 16 + 224 = 544, stay
        // within the 552 of Middle.
        Element general = Prizes("Prizes", 160, 160).SeenInStates(0, 0, 1).Off().Sized(1280, 512);
        // Dark on the gold button and red in state 1. The words of that button stop 168 short of
        // its right edge to make room for the price and its ticket.
        Element price = Text("x10", 30, Ink, Spot.Left, bold: true).InStates(Ink, 0xB3261E).Is("Price");
        return Group("Won", Pressed(Shade("Outside", 0.7f), 1).Is("Close"), Panel("Window",
            Text("", Huge, Gold, Spot.Center, bold: true).Is("Title").Band(16, 60),
            Group("Won",
                Stack("Middle", 16, best, rest, general).Set("vlg", "al", 4).Pin(Spot.Top, 0, 92, 1280, 552),
                States("Content", best, general).Is("State"),
                Text("Draw 12 more times to guarantee a Starlight Stone", Small, White, Spot.Left).Is("Promise")
                    .At(Edge, 660, 800, 40),
                Text("Daily Draw Limit: 12/120", Small, Soft, Spot.Right).Is("Limit").At(840, 660, 480, 40),
                Switch("Skip Animation").Is("SkipAnimation").At(Edge, 716),
                Switch("Auto Buy").Is("AutoBuy").At(Edge + 360, 716, 240, 56),
                Line("Coins", 16).Set("hlg", "al", 5).Is("Coins").Shows("ui_com_coinitemwidget", 2).At(840, 716, 480, 48),
                Pressed(Image("btn_slate", "Accept_Btn"), 0.96f).Is("Accept", "Close", "Outside")
                    .With(Text("", 30, White, Spot.Center, "Txt_", bold: true)).At(Edge, 800, 400, Button),
                Pressed(Image("btn_gold", "Again_Btn")).Is("Again")
                    .With(Text("Draw 10 More Times", 30, Ink, Spot.Center, bold: true).Is("AgainText").Fill(24, 0, 168, 2),
                        Chosen("sign_ticket", "Ticket").Is("Coin").Pin(Spot.Right, 96, 0, 56, 56),
                        price.Pin(Spot.Right, 8, 0, 80, 56), States("Cost", price).Is("PriceState"))
                    .At(720, 800, 600, Button)).Box().Is("Won")).Pin(Spot.Center, 0, -52, 1360, 912),
            Text("", Small, Soft, Spot.Center).Is("CloseText").Pin(Spot.Bottom, 0, 84, 400, 40));
    }

    /// <summary>However few there are, they stand in the middle.</summary>
    private static Element Prizes(string name, int width, int height) =>
        Grid(name, width, height, 16).Set("glg", "al", 4).Part("loop", ("cell", new[] { width, height })).Is(name);
}
