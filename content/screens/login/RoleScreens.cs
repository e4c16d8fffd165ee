/*
 * Builds the character screen and the two cells it is filled with: a character's card and a hair
 * style. Panel holds both pages at once, Select for choosing and Create for making, and Create
 * starts off. The strings given to Is are the keys of the elements, and they often differ from the
 * element's own name. The cells' sizes are repeated in the lists of Panel, so the two have to
 * change together.
 */
using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>Choosing a character, and making one.</summary>
public static class RoleScreens
{
    public static ScreenFile[] All =>
    [
        new("ui_sys_chooserolepanel", Panel()),
        new("ui_sys_chooserolewigdet", Card()),
        new("ui_sys_chooserole_hairwidget", Hair()),
    ];

    /// <summary>
    /// The f in 1980 / 1080f matters: whole numbers would divide to 1 instead of about 1.83. The
    /// ratio is that of Scenery's Width and Height, written out again here.
    /// </summary>
    private static Element Panel() => Group("ChooseRolePanel",
        Group("Bg", Texture("Harbour", "place_pebble_harbour").Part("arf", ("m", 4), ("r", 1980 / 1080f)), Shade("Dark", 0.3f))
            .Is("Ground"),
        // On the quay, and above the cards.
        Group("Figure").Is("Figure").Pin(Spot.Center, 0, 0, 1920, 1080),
        Group("Turn").Part("empty").Is("Turn").Pin(Spot.Center, 0, -60, 620, 820),
        Group("TitleBar",
            Text("Select character", 48, White, Spot.Left, bold: true).Is("Title").At(136, 0, 700, 72),
            SignButton("sign_cross", "Close").Is("Close").Pin(Spot.TopRight)).Box().Is("TitleBar")
            .Band(40, 72, 40, 40),
        Image("login_img_create_11_s", "Pic_Title").Is("TitleIcon").Pin(Spot.TopLeft, 56, 36, 80, 80),
        Select(), Create(),
        Glass("Hint", Text("Enter Character name", 28, Warn, Spot.Center, wrap: true).Is("Hint")).Stacked(28, 0)
            .Is("HintGround").Pin(Spot.Top, 0, 132, 1100, 64).Off(),
        Group("Busy").Part("empty").Is("Busy").Off()).Part("empty");

    /// <summary>
    /// The strip is 190 high, just as Card sizes itself. Six cards of 286 take 1716 of its 1840
    /// before any gaps; seven would need 2002.
    /// </summary>
    private static Element Select() => Group("Select",
        Group("Cards").Part("hlg", ("sp", 20), ("al", 4)).Is("Characters").Pin(Spot.Center, 0, 271, 1840, 190),
        TextButton("Enter the world", "btn_gold", "Login", 36).Is("Enter").Pin(Spot.Bottom, 0, 44, 460, 88)).Is("ChoosePage");

    private static Element Create()
    {
        // The cell size has to equal the 136 by 136 of Hair. The panel is 336 wide and loses 24 on
        // either side, so 288 remain: two cells (272) fit, three do not.
        Element list = Scroll("Hairs", false, ("cell", new[] { 136, 136 }), ("sp", new[] { 12, 12 }), ("dir", 1))
            .Is("Hairs", "HairScroll").Fill(24, 84, 24, 24);
        // Made ahead of the tree, and given its place only there: the name field's 520, a gap of
        // 20 and this button's 300 fill the 840 of the Name group.
        Element create = Pressed(Image("common_btn_gray_05", "Create_Btn"), 0.96f)
            .With(Text("Create", 34, White, Spot.Center, bold: true).Fill(10, 0, 10, 2)).Is("Create", "CreateGround");
        // At first only the question and the two figures are on; the hair list and the name row
        // start off, as does the page itself.
        return Group("Create",
            Glass("NoGender", Text("Who steps out of the boat?", 36, White, Spot.Center).Fill()).Is("GenderHint")
                .Pin(Spot.Center, 0, -330, 640, 76),
            Gender("Male", "novice_male", -429),
            Gender("Female", "novice_female", 427),
            Kit.Panel("HairList", Text("Hair", 32, Gold, Spot.Left, bold: true).At(28, 20, 240, 50), list).Is("HairArea")
                .Pin(Spot.Right, 60, 0, 336, 560).Off(),
            Group("Name",
                Field("Name_Input", Text("Ann Aster", 32), Text("Name", 32, Soft, name: "Placeholder")).Is("Name")
                    .At(0, 0, 520, 80),
                create.At(540, 0, 300, 80)).Is("NameArea").Pin(Spot.Bottom, 0, 24, 840, 80).Off()).Is("CreatePage").Off();
    }

    /// <summary>
    /// The keys grow out of the name: "Male" gives MalePlain, MaleChosen and MaleSlate, and Male
    /// for the whole. The figure gets 240 by 340, close to the shape of the 300 by 420 picture that
    /// Scenery draws.
    /// </summary>
    private static Element Gender(string name, string picture, float x) => Group(name,
        Image("card", "Plain").Is($"{name}Plain"), Image("card_on", "Chosen").Is($"{name}Chosen").Off(),
        Texture($"{name}_Figure", picture).Fill(20, 16, 20, 84),
        Image("tab", "Slate").Set("img", "nr", 0).Is($"{name}Slate")
            .With(Text(name, 30, White, Spot.Center, bold: true)).Band(-21, 60, 20, 20))
        .Part("empty").Part("btn", ("sc", 0.97f)).Is(name).Pin(Spot.Center, x, 66, 280, 440);

    /// <summary>
    /// Mind the last two groups: the one named Add has the key Choose, and the one named Choose has
    /// the key Known.
    /// </summary>
    private static Element Card() => Group("RoleCard",
        Texture("Ground", "login_img_create_9").Is("Ground"),
        Image("line", "Chosen").Is("Chosen").Off(),
        Texture("Job", "sign_people").Is("Job").At(18, 16, 87, 116),
        Text("Ann Aster", 28, White, Spot.Left, bold: true).Set("txt", "auto", new[] { 20, 28 }).Is("Name")
            .At(18, 136, 256, 44),
        Text("Lv.1", 28, Soft, Spot.Left).Is("Level").At(122, 52, 140, 44),
        Image("sign_star", "Recent", Gold).Is("Recent").Pin(Spot.TopRight, 10, 10, 30, 30).Off(),
        Group("New", Image("sign_plus", "Plus").Pin(Spot.Center, 0, -22, 64, 64),
            Text("", 28, White, Spot.Center).Is("NewText").Band(118, 40)).Is("New").Off(),
        Group("Add").Part("empty").Part("btn").Is("Choose"), Group("Choose").Part("empty").Part("btn").Is("Known"))
        .Sized(286, 190);

    private static Element Hair() => Group("HairCell",
        Image("slot", "Ground").Set("img", "nr", 0).Part("btn").Is("Choose"),
        Chosen("sign_people", "Icon").Is("Icon").Fill(8),
        Image("line", "Chosen").Is("Chosen").Off()).Sized(136, 136);
}
