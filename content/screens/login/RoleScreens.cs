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

    private static Element Panel() => Group("ChooseRolePanel",
        Group("Bg", Texture("Harbour", "place_pebble_harbour").Part("arf", ("m", 4), ("r", 1980 / 1080f)), Shade("Dark", 0.3f))
            .Slot("rect", 0),
        Group("Pan_Cell"),
        Group("Player_SwipeZone").Part("empty").Pin(Spot.Center, 0, -60, 620, 820),
        Group("Pan_Title_RTransform",
            Text("Select character", 48, White, Spot.Left, bold: true).Slot("txt", 0).At(136, 0, 700, 72),
            SignButton("sign_cross", "Close").Slot("btn", 2).Pin(Spot.TopRight, 0, 0, 72, 72)).Box().Band(40, 72, 40, 40),
        Image("login_img_create_11_s", "Pic_Title").Slot("img", 4).Pin(Spot.TopLeft, 56, 36, 80, 80),
        Select(), Create(),
        Glass("Hint", Text("Enter Character name", 28, Warn, Spot.Center, wrap: true).Slot("txt", 0)).Stacked(28, 0)
            .Slot("img", 3).Pin(Spot.Top, 0, 132, 1100, 64).Off(),
        Group("Busy").Part("empty").Slot("rect", 12).Off()).Part("empty");

    private static Element Select() => Group("Select",
        Group("Cards").Part("hlg", ("sp", 20), ("al", 4)).Slot("rect", 2).Pin(Spot.Center, 0, 271, 1840, 190),
        TextButton("Enter the world", "btn_gold", "Login", 36).Slot("btn", 0).Pin(Spot.Bottom, 0, 44, 460, 88)).Slot("rect", 1);

    private static Element Create()
    {
        Element list = Scroll("Hairs", false, ("cell", new[] { 136, 136 }), ("sp", new[] { 12, 12 }), ("dir", 1)).Slot("loop", 0)
            .Slot("scroll", 0).Fill(24, 84, 24, 24);
        Element create = Image("common_btn_gray_05", "Create_Btn").Set("img", "nr", 0).Part("btn", ("sc", 0.96f))
            .With(Text("Create", 34, White, Spot.Center, bold: true).Fill(10, 0, 10, 2)).Slot("btn", 11).Slot("img", 2);
        return Group("Create",
            Glass("NoGender", Text("Who steps out of the boat?", 36, White, Spot.Center).Fill()).Slot("rect", 5)
                .Pin(Spot.Center, 0, -330, 640, 76),
            Texture("People", "sign_people").Slot("raw", 0).Pin(Spot.Center, 0, 60, 150, 150),
            Gender("Male", Wardrobe.Novice(false), "MaleSlate_ClickEvent", "Pic_Male_Bg", "Pan_Male", -429).Slot("btn", 8),
            Gender("Female", Wardrobe.Novice(true), "FeMaleSlate_ClickEvent", "Pic_Female_Bg", "Pan_Female", 427).Slot("btn", 9),
            Kit.Panel("HairList", Text("Hair", 32, Gold, Spot.Left, bold: true).At(28, 20, 240, 50), list).Slot("rect", 6)
                .Pin(Spot.Right, 60, 0, 336, 560).Off(),
            Group("Name",
                Field("Name_Input", Text("Ann Aster", 32), Text("Name", 32, Soft, name: "Placeholder")).Slot("input", 0)
                    .At(0, 0, 520, 80),
                create.At(540, 0, 300, 80)).Slot("rect", 8).Pin(Spot.Bottom, 0, 24, 840, 80).Off()).Slot("rect", 4).Off();
    }

    private static Element Gender(string name, string picture, string tap, string plain, string chosen, float x) => Group(name,
        Image("card", plain), Image("card_on", chosen).Off(),
        Texture($"{name}_Figure", picture).Fill(20, 16, 20, 84),
        Image("tab", tap).Set("img", "nr", 0).With(Text(name, 30, White, Spot.Center, bold: true)).Band(-21, 60, 20, 20))
        .Part("empty").Part("btn", ("sc", 0.97f)).Pin(Spot.Center, x, 66, 280, 440);

    private static Element Card() => Group("RoleCard",
        Texture("Pic_Di", "login_img_create_9"),
        Image("line", "Select_Img").Off(),
        Texture("Job", "sign_people").Slot("raw", 1).At(18, 16, 87, 116),
        Text("Ann Aster", 28, White, Spot.Left, bold: true).Set("txt", "auto", new[] { 20, 28 }).Slot("txt", 1)
            .At(18, 136, 256, 44),
        Text("Lv.1", 28, Soft, Spot.Left).Slot("txt", 2).At(122, 52, 140, 44),
        Image("sign_star", "Recent", Gold).Slot("img", 0).Pin(Spot.TopRight, 10, 10, 30, 30).Off(),
        Group("AddImage", Image("sign_plus", "Plus").Pin(Spot.Center, 0, -22, 64, 64),
            Text("New", 28, White, Spot.Center, "Txt_Add").Band(118, 40)).Off(),
        Group("Add").Part("empty").Part("btn").Slot("btn", 0), Group("Choose").Part("empty").Part("btn").Slot("btn", 1))
        .Sized(286, 190);

    private static Element Hair() => Group("HairCell",
        Image("slot", "Ground").Set("img", "nr", 0).Part("btn").Slot("btn", 0),
        Chosen("sign_people", "Icon").Slot("img", 0).Fill(8),
        Image("sign_lock", "Pic_Hair_Lock").Pin(Spot.BottomRight, 8, 8, 32, 32).Off(),
        Image("line", "Pic_Hair_Line_H").Off()).Sized(136, 136);
}
