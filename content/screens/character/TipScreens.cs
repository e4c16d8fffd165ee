/*
 * Builds the cards that tell about one item or one skill, and paints the pictures they need. The
 * item panel leads by name to its content and then to the tree from Tip, which has places for the
 * head, the lines of text, the buttons and the amount, each filled by a smaller screen. The skill
 * card closes on a tap outside it and stacks one block for each level shown. Trees and pictures
 * meet only through picture names, so a name has to be changed on both sides.
 */
using SkiaSharp;
using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>What one thing or one skill is, on a card over everything else.</summary>
public static class TipScreens
{
    /// <summary>
    /// Head is the height of the coloured cover, and Cover paints for just this size: 560 less 8 on
    /// either side is 544, by 168. Change either number and the bitmap gets stretched unless Cover
    /// follows.
    /// </summary>
    private const float Wide = 560, Head = 168;
    /// <summary>
    /// A dark ink for lines on the light paper; the head above, on its coloured cover, uses lighter
    /// text.
    /// </summary>
    private const uint Brown = 0x7E7361;

    /// <summary>
    /// Widths follow the padding of the card around them. An item's line is 560 - 64 = 496 wide, as
    /// the text area has 32 on each side, and a skill level is 560 - 80 = 480, as that card has 40.
    /// </summary>
    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_com_itemtipspanel", Group("ItemTipsPanel", Pressed(Shade("Outside", 0.4f), 1).Is("Close"),
            Group("Content").Is("Frame").Shows("ui_com_itemtips_contentwidget"))),
        new("ui_com_itemtips_contentwidget", Group("ItemTips", Group("Place").Is("Tips").Shows("ui_com_itemtipswidget"))),
        new("ui_com_itemtipswidget", Tip()),
        new("ui_com_itemtips_item_headwidget", Group("Head",
            Image("slot", "Ground").At(Gap, 24, 120, 120), Chosen("sign_bag", "Icon").Is("Icon").At(Gap + 8, 32, 104, 104),
            Image("sign_lock", "Lock", Gold).Is("Locked").At(Gap + 88, 16, 40, 40),
            Text("Driftwood Sword", 30, White, bold: true).Set("txt", "auto", new[] { 22, 30 }).Is("Name")
                .Band(20, 48, 168, 68),
            Text("One hand · Sword", Small, White).Is("Kind").Band(68, 32, 168, 24),
            Text("Owned", Small, Soft).Is("OwnedText").Band(104, 36, 168, 24),
            Text("12", Normal, White, bold: true).Is("Owned").Band(104, 36, 250, 24),
            Image("sign_hourglassempty", "TooHigh", White).Is("Disabled").Pin(Spot.TopRight, 24, 24, 36, 36)).Sized(Wide, Head)),
        new("ui_com_itemtipsinfowidget", Group("Line",
            Text("Attack +6\nThe sea returned it with a note: try again.", Normal, Brown, Spot.TopLeft, wrap: true)
                .Is("Text"))
            .Part("vlg", ("ctl", new[] { 1, 1 }), ("exp", new[] { 1, 0 })).Sized(Wide - 64, 96)),
        new("ui_com_itemtipsoperatorbuttonwidget", Deed()),
        new("ui_com_itemtips_usewidget", Count()),
        new("ui_com_skill_popuppanel", SkillTip()),
        new("ui_com_skill_popupitemwidget", Group("Level",
            Text("", Normal, Gold, bold: true).Is("Title"),
            Text("Hits one creature for 150 % of your attack.", Normal, White, Spot.TopLeft, wrap: true).Is("Description"),
            Fact("CastTime", "CT: 0.5s"), Fact("Cooldown", "Cooldown: 3s"), Fact("Cost", "Cost: SP*8"))
            .Part("vlg", ("sp", 8), ("pad", new[] { 0, 0, 0, 16 }), ("ctl", new[] { 1, 1 }), ("exp", new[] { 1, 0 }))
            .Sized(Wide - 80, 200)),
    ];

    /// <summary>
    /// Reading this paints nothing: every entry holds a function that draws when it is called. The
    /// six covers get their names from a common start and the quality's ending, so "02_green"
    /// becomes "common_bg_tip_w_02_green". Tip starts with the ash one, so that ending must stay in
    /// the list.
    /// </summary>
    public static IEnumerable<ScreenPicture> Pictures =>
    [
        .. new (string, uint)[] { ("01_ash", 0x7C849C), ("02_green", 0x3E8B4C), ("03_blue", 0x2F72B8), ("04_purple", 0x7C48B4),
            ("05_yellow", 0xC07A1E), ("06_red", 0xB83A3E) }
            .Select(quality => new ScreenPicture("common_bg_tip_w_" + quality.Item1, () => Cover(quality.Item2))),
        new("paper", () => Painter.Round(64, 64, 14, 0xFBF4E4, 0xEFE3CB, 1, 0xFFFFFF, 0.8f), 20),
        new("step_minus", () => Step("minus")), new("step_plus", () => Step("plus")),
        new("btn_red", () => Painter.Glossy(0xF0766A, 0xB23A3C), 24),
    ];

    /// <summary>A card: what it is above, what it does on paper below, and beside it what one can do with it.</summary>
    private static Element Tip()
    {
        // The scroll and its content are bound separately: the area as a whole, and the stack
        // inside that takes the lines. The padding goes on the content so that it scrolls along
        // with them.
        Element told = ScrollStack("Told", 12).Is("TellingArea");
        told.Find("Content").Is("Told", "Lines").Set("vlg", "pad", new[] { 32, 32, 20, 20 });
        told.Part("le", ("min", new[] { 0, 400 }));
        // Frame, ground and paper are loose: they keep their own measures and take no turn in the
        // stack, which leaves the head and the text to make the height. Those ask for 176 and 400,
        // with 8 below, 584 in all, so the 480 given to Pin is not the final height. The cover
        // spans 8 to 176, and the paper begins where it ends.
        Element card = Group("Card", Image("panel", "Frame").Loose().Fill(-Frames.Shadow),
            Texture("Ground", "common_bg_tip_w_01_ash").Is("Ground").Loose().Band(8, Head, 8, 8),
            Image("paper", "Paper").Loose().Fill(8, Head + 8, 8, 8),
            Group("Head").Is("Head").Part("le", ("min", new[] { 0, Head + 8 })).Shows("ui_com_itemtips_item_headwidget"),
            told)
            .Part("empty").Part("vlg", ("pad", new[] { 0, 0, 0, 8 }), ("ctl", new[] { 1, 1 }), ("exp", new[] { 1, 0 }))
            .Part("csf", ("v", 2)).Pin(Spot.Center, 0, 0, Wide, 480);
        // The shade is loose too, and reaches 12 beyond the buttons on every side, however many
        // there are.
        Element deeds = Stack("Deeds", 12).Part("csf", ("v", 2)).Is("Deeds").Shows("ui_com_itemtipsoperatorbuttonwidget", 3)
            .Pin(Spot.Top, 0, 0, 264, 240)
            .With(Image("item_shade", "Shadow", alpha: 0.7f).Loose().Is("DeedsShade").Fill(-12));
        // The first stays where it is when there are fewer: whoever uses one thing after the other taps it again.
        Element side = Group("Side", deeds).Pin(Spot.Center, Wide / 2 + 156, 0, 264, 3 * Button + 2 * 12);
        // Both neighbours are placed from the middle of the card, whose edge is 280 away. The
        // buttons' centre is at 436 and they are 264 wide, so they start at 304, 24 beside the
        // card. The amount ends at -496 + 200 = -296, 16 beside it, and starts switched off.
        return Group("ItemTips", card, side, Group("Count").Is("Amount").Shows("ui_com_itemtips_usewidget")
            .Pin(Spot.Center, -Wide / 2 - 216, 0, 400, 320).Off());
    }

    private static Element Deed()
    {
        // Kept in a variable because the group takes it as a child and States has to switch the
        // pictures of that same element.
        Element face = Pressed(Image("btn_blue", "Deed_Btn")).InStates("btn_blue", "btn_red").Is("Do");
        return Group("Deed", face.With(Text("Equip", 28, White, Spot.Center, bold: true).Is("Name").Fill(12, 0, 12, 2)),
            States("State", face).Is("State")).Sized(264, Button);
    }

    /// <summary>
    /// Most and Least have the same place and size, so only one of them can be seen properly at a
    /// time.
    /// </summary>
    private static Element Count() => Panel("Count",
        Text("How many?", Normal, Gold, bold: true).Band(20, 40, 28, 80),
        SignButton("sign_cross", "Close_Btn").Is("Close").Pin(Spot.TopRight, 16, 12, 56, 56),
        Image("step_minus", "Minus").Is("Less").Pin(Spot.Left, 28, -20, 72, 72),
        Text("1", Huge, White, Spot.Center, bold: true).Is("Amount").Pin(Spot.Center, 0, -20, 120, 72),
        Image("step_plus", "Plus").Is("More").Pin(Spot.Right, 28, -20, 72, 72),
        Image("tab", "Most").Is("Most").With(Text("Max", Small, White, Spot.Center, bold: true))
            .Pin(Spot.Center, 0, 36, 96, 40),
        Image("tab", "Least").Is("Least").With(Text("Min", Small, White, Spot.Center, bold: true))
            .Pin(Spot.Center, 0, 36, 96, 40),
        Golden("Use").Is("Accept").Says("AcceptText").Pin(Spot.Bottom, 0, 24, 344, Button));

    private static Element SkillTip()
    {
        Element levels = Stack("Levels", 8).Set("vlg", "sp", 8).Is("Levels").Shows("ui_com_skill_popupitemwidget", 2);
        // Stack has already brought the vlg, so its fields are set here instead of adding the part
        // again.
        foreach (var (name, value) in new (string, object)[] { ("ctl", new[] { 1, 1 }), ("exp", new[] { 1, 0 }) })
            levels.Set("vlg", name, value);
        // Of the 480 inside the padding the name may use 0 to 280 and the level 300 to 408, so a
        // long name does not run into the level.
        Element head = Group("Head", Text("Whack", Large, Gold, bold: true).Is("Name").Fill(0, 0, 200, 0),
            Text("Lv.1", Normal, White, Spot.Right, bold: true).Is("Level").Fill(300, 0, 72, 0))
            .Part("le", ("min", new[] { 0, 48 }));
        Element choice = TabRow("Choice", TabToggle("This level").Sized(236, 64).Is("Tabs", 0),
            TabToggle("Full level").Sized(236, 64).Is("Tabs", 1))
            .Part("img", ("sp", "slot"), ("ty", 1), ("nr", 1)).Is("TabsGround").Part("le", ("min", new[] { 0, 64 }));
        // The order of the children is the order down the card. Head, plate, tabs and rule each
        // state a least height, 48, 36, 64 and 2; the texts and levels bring their own.
        return Group("SkillTips", Pressed(Shade("Outside", 0.4f), 1).Is("Close"), Group("Card",
            Image("panel", "Frame").Loose().Fill(-Frames.Shadow), head,
            Image("level", "Equipped").Is("Equipped")
                .With(Text("", Small, Gold, Spot.Center, bold: true).Is("EquippedText"))
                .Part("le", ("min", new[] { 0, 36 })),
            choice, Rule().Part("le", ("min", new[] { 0, 2 })), levels,
            Text("Prerequisite Skill:", Small, Soft, wrap: true).Is("Prerequisites"),
            Text("SP: Spirit. CT: casting time. You choose in Settings what lies on the bar.", Small, Soft, wrap: true)
                .Is("ActiveHint"),
            Text("", Normal, Gold, bold: true).Is("MaxLevel"))
            .Part("empty").Part("vlg", ("pad", new[] { 40, 40, 24, 32 }), ("sp", 16), ("ctl", new[] { 1, 1 }),
                ("exp", new[] { 1, 0 })).Part("csf", ("v", 2)).Pin(Spot.Center, 0, 0, Wide, 480));
    }

    /// <summary>
    /// Makes two bindings from one name: "Cost" for the whole row and "CostText" for its words, so
    /// a row can be hidden apart from setting its text.
    /// </summary>
    private static Element Fact(string name, string text) =>
        Group(name, Text(text, Normal, Soft).Is(name + "Text")).Is(name)
            .Part("vlg", ("ctl", new[] { 1, 1 }), ("exp", new[] { 1, 0 }));

    /// <summary>A round button in one piece, so that all of it can be dimmed.</summary>
    private static SKBitmap Step(string sign) =>
        Painter.Marked(Painter.Disc(96, Painter.Card, Painter.Ink, 0.95f, 0xFFFFFF, 0.35f), Painter.Sign(sign, 56, 0xF7F2E6));

    /// <summary>The cover of a card in a quality's colour, round only above.</summary>
    private static SKBitmap Cover(uint color) => Painter.Draw(544, 168, (canvas, paint) =>
    {
        // The rounded shape is 200 high but the picture only 168, so the lower corners fall
        // outside it and the bottom edge stays straight.
        canvas.ClipRoundRect(new SKRoundRect(new SKRect(0, 0, 544, 200), 14), antialias: true);
        paint.Shader = SKShader.CreateLinearGradient(new(0, 0), new(544, 168), [Painter.Of(color), Painter.Of(Painter.Ink)],
            SKShaderTileMode.Clamp);
        canvas.DrawRect(0, 0, 544, 168, paint);
        // The same paint gets a new shader, which has to wait until the first rectangle is drawn.
        // The glow fades to nothing 150 from its centre, and Clamp keeps it at nothing beyond, so
        // the second rectangle leaves the rest of the gradient as it was.
        paint.Shader = SKShader.CreateRadialGradient(new(84, 84), 150, [Painter.Of(0xFFFFFF, 0.35f), Painter.Of(0xFFFFFF, 0)],
            SKShaderTileMode.Clamp);
        canvas.DrawRect(0, 0, 544, 168, paint);
    });
}
