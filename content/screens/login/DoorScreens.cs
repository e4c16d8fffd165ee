using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>The front door: account and server.</summary>
public static class DoorScreens
{
    private const float Wide = 560, High = 500, Edge = 40;

    public static ScreenFile[] All =>
    [
        new("ui_sys_loginpanel", Panel()),
        new("ui_sys_loginwidget", Widget()),
    ];

    private static Element Panel() => Group("LoginPanel",
        Texture("Login_Bg", "place_pebble_harbour"),
        Group("Content").Slot("rect", 1).Shows("ui_sys_loginwidget")).Part("empty");

    private static Element Widget() => Group("LoginWidget",
        Group("Names",
            Text("OrrinKRAE", 104, White, Spot.TopLeft, bold: true).At(0, 0, 800, 130),
            Text("Open Horizon", 40, Gold, Spot.TopLeft).At(6, 124, 800, 60)).Pin(Spot.TopLeft, 120, 90, 800, 200),
        Account(), Server(),
        Image("glass", "Server_ClickEvent").Set("img", "nr", 0).With(Image("sign_earth", "Sign").Pin(Spot.Left, 20, 0, 36, 36),
            Text("127.0.0.1:7000", 24, White, Spot.Left).Slot("txt", 2).Fill(70, 0, 20, 0)).Pin(Spot.BottomLeft, 40, 36, 420, 64),
        Text("0.1.0", 22, Soft, Spot.Right).Slot("txt", 5).Pin(Spot.BottomRight, 40, 44, 300, 40),
        Glass("LoadingBar", Text("Connecting...", 28, White, Spot.Center, wrap: true).Slot("txt", 4)).Stacked(40, 0)
            .Slot("rect", 2).Pin(Spot.Bottom, 0, 36, 900, 76));

    private static Element Account() => Kit.Panel("AccountPassword_RTransform",
        Text("Account", 26, Soft).At(Edge, 36, 480, 36),
        Field("Account_Input", Text("ann", 30).Slot("txt", 3)).Slot("input", 1).At(Edge, 76),
        Text("Password", 26, Soft).At(Edge, 172, 480, 36),
        Field("Password_Input", Text("******", 30).Slot("txt", 1)).Slot("input", 0).At(Edge, 212),
        TextButton("Log in", "btn_gold", "Enter_Btn", 34).Slot("btn", 0).At(Edge, 326, 480, 80),
        Text("A new account name is created on first login.", 22, Soft, Spot.Center, wrap: true).At(Edge, 420, 480, 56))
        .Box().Slot("rect", 3).Pin(Spot.Right, 150, 30, Wide, High);

    private static Element Server() => Kit.Panel("ChooseServert_RTransform",
        Text("Server", 26, Soft).At(Edge, 36, 480, 36),
        Image("card", "Row").Set("img", "nr", 0).Part("btn").Slot("btn", 0).With(
            Image("login_icon_server_green", "State").Slot("img", 1).Pin(Spot.Left, 28, 0, 28, 28),
            Text("OrrinKRAE", 32, White, Spot.BottomLeft, bold: true).Slot("txt", 1).At(80, 10, 380, 50),
            Text("127.0.0.1:7000", 24, Soft, Spot.TopLeft).Slot("txt", 0).At(80, 64, 380, 36)).At(Edge, 80, 480, 112),
        TextButton("Start", "btn_gold", "Login_Btn", 38).Slot("btn", 1).At(Edge, 236, 480, 96),
        TextButton("Other account", "btn_slate", "Account_ClickEvent", 28).At(Edge, 372, 480, 76))
        .Box().Slot("rect", 4).Pin(Spot.Right, 150, 30, Wide, High).Off();
}
