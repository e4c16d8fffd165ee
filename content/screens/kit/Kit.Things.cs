namespace OrrinKRAE.Content;

/// <summary>Items, money, faces and emblems.</summary>
public static partial class Kit
{
    /// <summary>The three sizes of an item's cell.</summary>
    public const float LargeCell = 128, MiddleCell = 104, SmallCell = 80;

    /// <summary>
    /// The cell of one item, a box of its own, which the agreement calls Thing; "Chosen" can be shown around it.
    /// </summary>
    public static Element ItemCell(float size, string name = "ItemCell")
    {
        float edge = MathF.Round(size / 16), letters = size < MiddleCell ? 20 : Small;
        Element none = Image("slot", "NullNode"), item = Group("NotNullNode",
            Image("common_icon_item_01_ash", "ItemBg_Img").Is("Frame"),
            Chosen("sign_bag", "ItemIcon_Img").Is("Icon").Fill(edge),
            Text("12", letters, White, Spot.BottomRight, "PropNum_TTxt", bold: true)
                .Set("txt", "auto", new[] { 14, letters }).Set("txt", "mat", "outline")
                .Is("Count").Fill(edge + 2, 0, edge + 2, edge - 2)).Off();
        return Group(name, OneOf("SwitchNode_SwitchG", none, item).Is("State"),
            Group("State").Is("Marks").Shows("ui_com_itemnewstatewidget_l"),
            Image("item_chosen", "Chosen").Fill(-3).Off(), Group("ItemSelect_DragBtn").Is("Press")).Box().Sized(size, size);
    }

    /// <summary>What the player has of each kind of money, a box of its own: the program puts the counters into it.</summary>
    public static Element CoinBar() =>
        Group("CoinBar", Line("Coins", 16).Set("hlg", "al", 5).Is("Counters")).Box().Sized(640, 48);

    /// <summary>How much one has of something.</summary>
    public static Element Counter(string amount) => Image("glass", "Counter").With(
        Chosen("coin", "Coin").Is("Coin").Pin(Spot.Left, 6, 0, 36, 36),
        Text(amount, Normal, White, Spot.Right, bold: true).Set("txt", "auto", new[] { 20, Normal }).Is("Amount")
            .Fill(48, 0, 16, 0)).Sized(176, 48);

    /// <summary>What something costs: a coin and, close beside it, a number.</summary>
    public static Element PriceTag(string price, Spot at = Spot.Left) => Group("Price",
        Chosen("coin", "Coin").Is("Coin").Part("le", ("pref", new[] { 36, 36 })),
        Text(price, Normal, White, Spot.Left, bold: true).Is("Price"))
        .Part("hlg", ("sp", 8), ("al", (int)at), ("ctl", new[] { 1, 1 })).Sized(200, 40);

    /// <summary>Somebody's face, a box of its own: Job, Level and Press.</summary>
    public static Element Avatar(float size) => Group("Avatar",
        Pressed(Image("slot", "Avatar_Btn"), 0.95f).Is("Press")
            .With(Chosen("sign_people", "Profession_Img").Is("Job").Fill(4),
                Image("level", "Level").With(Text("12", 20, Gold, Spot.Center, bold: true).Is("Level"))
                    .Pin(Spot.BottomRight, -4, -4, 44, 28)))
        .Box().Sized(size, size);

    /// <summary>An <see cref="Avatar"/> where the level stands beside it.</summary>
    public static Element Face(float size)
    {
        Element face = Avatar(size);
        face.Find("Level").Off();
        return face;
    }

    /// <summary>A guild's emblem, a box of its own: its ground, its sign, and five stars.</summary>
    public static Element Emblem(float size) => Group("Emblem",
        Texture("Ground", "round_slot").Is("Grounds", 0).Is("Grounds", 1),
        Texture("Icon", "sign_flag").Is("Signs", 0).Is("Signs", 1).Fill(size * 0.2f),
        Line("Stars", 0,
            Enumerable.Range(0, 5).Select(i => Image("sign_star", "Star", Gold).Is("Stars", i).Sized(size * 0.2f, size * 0.2f)))
            .Set("hlg", "al", 4).Pin(Spot.Bottom, 0, -size * 0.06f, size, size * 0.2f))
        .Box().Sized(size, size);
}
