using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>Friends: whom one talks to, what was said, and how one finds more of them.</summary>
public static class FriendScreens
{
    private const float PeopleWide = 544, ChatWide = 1176, FaceSize = 72;
    private const int PersonHigh = 104;

    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_sys_friend_friendchatwidget", Chat("FriendChat", search: true, level: 4, send: 8, clear: 3, nobody: 15)),
        new("ui_sys_friend_recentchatwidget", Chat("RecentChat", search: false, level: 5, send: 9, clear: 4, nobody: 17)),
        new("ui_sys_friend_friendlistwidget", Person()),
        new("ui_sys_friend_chatlistleftwidget", Bubble("Other", "bubble", Spot.TopLeft)),
        new("ui_sys_friend_chatlistrightwidget", Bubble("Mine", "bubble_mine", Spot.TopRight)),
        new("ui_sys_friend_addfriendpanel", PopUp("AddFriendPanel", 1120, 880,
            Title("Add Friends"), CloseButton().Slot("btn", 0), TitleRule(),
            Group("Content").Slot("rect", 0).Fill(Edge, Top, Edge, Edge))),
        new("ui_sys_friend_addfriendinfowidget", Adding()),
        new("ui_sys_friend_addfriendlistwidget", Stranger(
            Blue("Request", "Apply_Btn").Slot("btn", 0).Texts(6).Pin(Spot.Right, 20, 0, 200, Button))),
        new("ui_sys_friend_applyfriendlistwidget", Stranger(
            Slate("Refuse", "Reject_Btn").Slot("btn", 0).Pin(Spot.Right, 204, 0, 172, Button),
            Golden("Accept", "Agree_Btn").Slot("btn", 1).Pin(Spot.Right, 20, 0, 172, Button))),
    ];

    /// <summary>A page of the window of friends and letters.</summary>
    public static Element Sections()
    {
        Element Tab(string text, int at) => TabToggle(text, $"{text}_Tog").Slot("tog", at).Sized(176, 64);
        return Group("FriendPage",
            TabRow("Sections", Tab("Recent", 0), Tab("Friends", 1)).Band(0, 64),
            Blue("+  Add Friends", "Add_Btn").Slot("btn", 0).With(RedDot().Slot("red", 1).Off())
                .Pin(Spot.TopRight, 0, -4, 300, Button),
            Group("Content").Slot("rect", 0).Fill(0, 84, 0, 0)).Box();
    }

    /// <summary>The two sections differ in where the program looks for their parts.</summary>
    private static Element Chat(string name, bool search, int level, int send, int clear, int nobody)
    {
        Element people = Group("People",
            List("PeopleList", (int)PeopleWide, PersonHigh).Slot("loop", 0).Shows("ui_sys_friend_friendlistwidget", 4)
                .Fill(0, search ? 88 : 0, 0, 0))
            .Exactly(default, new(0, 1), new(0, 0.5f), default, new(PeopleWide, 0));
        if (search)
            people.With(Search("Search for a friend").Slot("rect", 0).Band(0, Button));
        else
            people.With(Empty("You haven't talked to anybody yet.", "sign_chat").Slot("rect", 16).Pin(Spot.Center).Off());
        Element talk = Image("card", "Talk").With(
            Group("Partner",
                Text("Tilda Reed", 30, White, Spot.Left, bold: true).Slot("txt", level + 1).Band(0, 72, 120, 340),
                Text("Lv.6", Normal, Gold, Spot.Left, bold: true).Slot("txt", level).Band(0, 72, 32, 900),
                Text("Not a friend", Small, Soft, Spot.Right).Slot("rect", 7).Band(0, 72, 700, 120),
                SignButton("sign_deleteoutline", "Clear_Btn").Slot("btn", clear).Pin(Spot.TopRight, 24, 4, 64, 64),
                Rule().Band(76, 2, 24, 24)).Slot("rect", 2).Band(0, 80),
            Scroll("ChatList").Slot("loop", 1).Fill(16, 84, 32, 104),
            Field("Chat_Input", "Write something nice").Slot("input", 0).Band(-16, Button, 16, 240),
            Golden("Send", "Send_Btn").Slot("btn", send).Pin(Spot.BottomRight, 16, 16, 208, Button),
            Empty("Choose somebody to talk to.", "sign_people").Slot("rect", nobody).Pin(Spot.Center));
        return Group(name, people, talk.Fill(PeopleWide + Gap, 0, 0, 0));
    }

    private static Element Person()
    {
        Element chosen = Image("card_on", "Chosen").Slot("node", 54).Off().SeenInStates(0, 1);
        return Group("Friend",
            Group("Plate", Pressed(Image("card", "Row_Btn"), 0.99f).Slot("btn", 0).With(chosen),
                Text("Tilda Reed", Normal, White, Spot.Left, bold: true).Slot("txt", 0).Fill(112, 14, 24, 46),
                Text("Lv.6", Small, Soft).Slot("txt", 1).Fill(112, 54, 320, 14),
                Text("Not a friend", Small, Soft, Spot.Right).Slot("rect", 8).Fill(240, 54, 24, 14),
                Face(FaceSize).Slot("rect", 1).Pin(Spot.Left, 20, 0, FaceSize, FaceSize)).Slot("node", 2),
            Image("card", "Empty").Slot("img", 5).Off(),
            Text("No friends yet. Add some!", Normal, Soft, Spot.Center).Slot("txt", 6).Off(),
            States("State", chosen).Slot("gsw", 0)).Sized(PeopleWide, PersonHigh);
    }

    private static Element Bubble(string name, string frame, Spot side)
    {
        bool mine = side == Spot.TopRight;
        float face = FaceSize + 20;
        Element words = Image(frame, "Bubble").With(
            Text("A fine day for a walk to the meadow.", Normal, White, Spot.TopLeft, wrap: true).Slot("txt", 8))
            .Part("vlg", ("pad", new[] { 22, 22, 14, 14 }), ("ctl", new[] { 1, 1 }), ("exp", new[] { 0, 0 }))
            .AtLeast(ChatScreens.Lowest);
        return Group(name,
            Avatar(FaceSize).Slot("rect", 1).Loose().Pin(side, 4, 8, FaceSize, FaceSize),
            Text("Tilda Reed", Small, Soft, side).Slot("txt", 0)
                .Part("le", ("pref", new[] { 400, 30 }), ("min", new[] { 0, 30 })), words)
            .Part("vlg", ("pad", new[] { mine ? 200 : face, mine ? face : 200, 8, 12 }), ("sp", 4), ("al", mine ? 2 : 0),
                ("ctl", new[] { 1, 1 }),
                ("exp", new[] { 0, 0 })).Part("csf", ("v", 2)).Sized(ChatWide - 32, 110);
    }

    private static Element Adding()
    {
        Element add = TabToggle("Recommended Friends", "Add_Tog").Slot("tog", 0).Sized(340, 64);
        Element apply = TabToggle("Requests", "Apply_Tog").Slot("tog", 1).With(RedDot().Slot("red", 0).Off()).Sized(340, 64);
        return Group("AddFriend", TabRow("Tabs", add.Texts(0), apply).Band(0, 64),
            Group("AddPage", Search("A player's full name").Slot("rect", 4).Band(0, Button),
                List("FoundList", 1040, PersonHigh).Slot("loop", 0).Shows("ui_sys_friend_addfriendlistwidget", 1)
                    .Fill(0, 88, 0, 0))
                .Box().Slot("rect", 0).Fill(0, 84, 0, 0),
            Group("ApplyPage", List("ApplyList", 1040, PersonHigh).Slot("loop", 0).Shows("ui_sys_friend_applyfriendlistwidget", 3)
                .Fill(0, 0, 0, 92),
                Slate("Refuse All", "IgnoreAll_Btn").Slot("btn", 1).Pin(Spot.BottomRight, 284, 0, 268, Button),
                Golden("Accept All", "AgreeAll_Btn").Slot("btn", 0).Pin(Spot.BottomRight, 0, 0, 268, Button))
                .Box().Slot("rect", 1).Fill(0, 84, 0, 0).Off(),
            Empty("No new friend requests", "sign_people").Texts(4).Slot("rect", 2).Pin(Spot.Center, 0, 40));
    }

    /// <summary>Somebody who is no friend yet, and what one can do about it.</summary>
    private static Element Stranger(params Element[] buttons) => Image("card", "Person").With(
        Face(FaceSize).Slot("rect", 1).Pin(Spot.Left, 20, 0, FaceSize, FaceSize),
        Text("Merle Twill", Normal, White, Spot.Left, bold: true).Slot("txt", 0).Fill(112, 14, 400, 46),
        Text("Lv.7", Small, Soft).Slot("txt", 1).Fill(112, 54, 400, 14)).With(buttons).Sized(1040, PersonHigh);
}
