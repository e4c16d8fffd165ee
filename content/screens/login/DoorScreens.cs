/*
 * Builds the element trees for the login panel and the login widget. The panel is only a backdrop
 * and a content group that names the widget through Shows, so that string must match the widget's
 * entry in All. The widget lays the account form and the server form over the same spot, and only
 * the account form starts on.
 */
using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>The front door: account and server.</summary>
public static class DoorScreens
{
    /// <summary>
    /// The forms share these numbers. Their rows are 480 wide, which is Wide less two Edge (560 -
    /// 80), but 480 is written out in each row and must be changed along with them. This Edge also
    /// hides the one that Kit offers.
    /// </summary>
    private const float Wide = 560, High = 500, Edge = 40;

    public static ScreenFile[] All =>
    [
        new("ui_sys_loginpanel", Panel()),
        new("ui_sys_loginwidget", Widget()),
    ];

    private static Element Panel() => Group("LoginPanel",
        Texture("Harbour", "place_pebble_harbour").Is("Art"),
        Group("Content").Is("Login").Shows("ui_sys_loginwidget")).Part("empty");

    private static Element Widget() => Group("LoginWidget",
        Group("Names",
            Text("OrrinKRAE", 104, White, Spot.TopLeft, bold: true).At(0, 0, 800, 130),
            Text("Open Horizon", 40, Gold, Spot.TopLeft).At(6, 124, 800, 60)).Pin(Spot.TopLeft, 120, 90, 800, 200),
        Account(), Server(),
        Image("glass", "Address").Set("img", "nr", 0).Is("EditServer")
            .With(Image("sign_earth", "Sign").Pin(Spot.Left, 20, 0, 36, 36),
                Text("127.0.0.1:7000", 24, White, Spot.Left).Is("Address").Fill(70, 0, 20, 0))
            .Pin(Spot.BottomLeft, 40, 36, 420, 64),
        Text("0.1.0", 22, Soft, Spot.Right).Is("Version").Pin(Spot.BottomRight, 40, 44, 300, 40),
        Glass("LoadingBar", Text("Connecting...", 28, White, Spot.Center, wrap: true).Is("Status")).Stacked(40, 0)
            .Is("StatusArea").Pin(Spot.Bottom, 0, 36, 900, 76));

    /// <summary>
    /// Kit.Panel is spelled out because the plain name would find this class's own Panel(), which
    /// takes no arguments. The last row ends at 420 + 56 = 476, so 24 of the 500 in High are left.
    /// </summary>
    private static Element Account() => Kit.Panel("Account",
        Text("Account", 26, Soft).At(Edge, 36, 480, 36),
        Field("Account_Input", Text("ann", 30).Is("AccountText")).Is("Account").At(Edge, 76),
        Text("Password", 26, Soft).At(Edge, 172, 480, 36),
        Field("Password_Input", Text("******", 30).Is("PasswordText")).Is("Password").At(Edge, 212),
        TextButton("Log in", "btn_gold", "Enter_Btn", 34).Is("Enter").At(Edge, 326, 480, 80),
        Text("A new account name is created on first login.", 22, Soft, Spot.Center, wrap: true).At(Edge, 420, 480, 56))
        .Box().Is("AccountForm", "AccountStep").Pin(Spot.Right, 150, 30, Wide, High);

    /// <summary>
    /// Pinned exactly where Account is and switched off, so whoever turns this form on has to turn
    /// the other off.
    /// </summary>
    private static Element Server() => Kit.Panel("Server",
        Text("Server", 26, Soft).At(Edge, 36, 480, 36),
        Image("card", "Row").Set("img", "nr", 0).Part("btn").Is("Edit").With(
            Image("login_icon_server_green", "State").Is("State").Pin(Spot.Left, 28, 0, 28, 28),
            Text("OrrinKRAE", 32, White, Spot.BottomLeft, bold: true).Is("Name").At(80, 10, 380, 50),
            Text("127.0.0.1:7000", 24, Soft, Spot.TopLeft).Is("Address").At(80, 64, 380, 36)).At(Edge, 80, 480, 112),
        TextButton("Start", "btn_gold", "Login_Btn", 38).Is("Start").At(Edge, 236, 480, 96),
        TextButton("Other account", "btn_slate", "Other", 28).Is("OtherAccount").At(Edge, 372, 480, 76))
        .Box().Is("ServerForm", "ServerStep").Pin(Spot.Right, 150, 30, Wide, High).Off();
}
