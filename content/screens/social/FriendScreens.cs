/*
 * Builds the friends page, its two chats, the rows and bubbles in them, and the window for finding
 * new friends. Chat joins a list of people with a talk area; Person fills the list. Bubble gives
 * both sides of a talk from one method. Adding holds a page for finding and one for requests,
 * whose lists are filled with the rows that Stranger makes. Lists name their row widgets by
 * string, and the row sizes are written in both places.
 */
using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>Friends: whom one talks to, what was said, and how one finds more of them.</summary>
public static class FriendScreens
{
    private const float PeopleWide = 544, ChatWide = 1176, FaceSize = 72;
    /// <summary>
    /// A whole number, so it goes to List as it is, while PeopleWide has to be cast there.
    /// </summary>
    private const int PersonHigh = 104;

    /// <summary>
    /// The two rows for strangers differ only in their buttons. Accept takes 20 + 172 = 192 from
    /// the right edge, and Refuse begins at 204, which leaves 12 between them.
    /// </summary>
    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_sys_friend_friendchatwidget", Chat("FriendChat", search: true)),
        new("ui_sys_friend_recentchatwidget", Chat("RecentChat", search: false)),
        new("ui_sys_friend_friendlistwidget", Person()),
        new("ui_sys_friend_chatlistleftwidget", Bubble("Other", "bubble", Spot.TopLeft)),
        new("ui_sys_friend_chatlistrightwidget", Bubble("Mine", "bubble_mine", Spot.TopRight)),
        new("ui_sys_friend_addfriendpanel", PopUp("AddFriendPanel", 1120, 880,
            Title("Add Friends"), CloseButton().Is("Close"), TitleRule(),
            Group("Content").Is("AddFriend").Fill(Edge, Top, Edge, Edge))),
        new("ui_sys_friend_addfriendinfowidget", Adding()),
        new("ui_sys_friend_addfriendlistwidget", Stranger(
            Blue("Request", "Apply_Btn").Is("Ask").Says("AskText").Pin(Spot.Right, 20, 0, 200, Button))),
        new("ui_sys_friend_applyfriendlistwidget", Stranger(
            Slate("Refuse", "Reject_Btn").Is("Refuse").Pin(Spot.Right, 204, 0, 172, Button),
            Golden("Accept", "Agree_Btn").Is("Accept").Pin(Spot.Right, 20, 0, 172, Button))),
    ];

    /// <summary>A page of the window of friends and letters.</summary>
    public static Element Sections()
    {
        // The Content group below has no Shows, so this tree does not settle which of the two chat
        // widgets goes into it.
        Element Tab(string text) => TabToggle(text, $"{text}_Tog").Is(text).Sized(176, 64);
        return Group("FriendPage",
            TabRow("Sections", Tab("Recent"), Tab("Friends")).Band(0, 64),
            Blue("+  Add Friends", "Add_Btn").Is("Add").With(RedDot().Is("AddDot").Off())
                .Pin(Spot.TopRight, 0, -4, 300, Button),
            Group("Content").Is("FriendChat").Fill(0, 84, 0, 0)).Box();
    }

    private static Element Chat(string name, bool search)
    {
        // With a search bar the list begins 88 lower to make room for it.
        Element people = Group("People",
            List("PeopleList", (int)PeopleWide, PersonHigh).Is("People").Shows("ui_sys_friend_friendlistwidget", 4)
                .Fill(0, search ? 88 : 0, 0, 0))
            .Exactly(default, new(0, 1), new(0, 0.5f), default, new(PeopleWide, 0));
        // Only one of the two exists in a given chat: the key SearchBar is found in FriendChat
        // alone, and Empty in RecentChat alone. Code that handles both has to allow for that.
        if (search)
            people.With(Search("Search for a friend").Is("SearchBar").Band(0, Button));
        else
            people.With(Empty("No whispers since you came in.", "sign_chat").Is("Empty").Pin(Spot.Center).Off());
        // The header ends at 80, and the lines begin at 84 and stop 104 above the bottom, where
        // the field and the button stand. The field leaves 240 free on the right: the button's 208
        // and 16 on either side of it. The note that nobody is chosen starts on.
        Element talk = Image("card", "Talk").With(
            Group("Partner",
                Text("Tilda Reed", 30, White, Spot.Left, bold: true).Is("Name").Band(0, 72, 120, 340),
                Text("Lv.6", Normal, Gold, Spot.Left, bold: true).Is("Level").Band(0, 72, 32, 900),
                Text("Not a friend", Small, Soft, Spot.Right).Is("Stranger").Band(0, 72, 700, 120),
                SignButton("sign_deleteoutline", "Clear_Btn").Is("Clear").Pin(Spot.TopRight, 24, 4, 64, 64),
                Rule().Band(76, 2, 24, 24)).Is("Header").Band(0, 80),
            Scroll("ChatList").Is("Lines").Fill(16, 84, 32, 104),
            Field("Chat_Input", "Write something nice").Is("Message").Band(-16, Button, 16, 240),
            Golden("Send", "Send_Btn").Is("Send").Pin(Spot.BottomRight, 16, 16, 208, Button),
            Empty("Choose somebody to talk to.", "sign_people").Is("NobodyChosen").Pin(Spot.Center));
        return Group(name, people, talk.Fill(PeopleWide + Gap, 0, 0, 0));
    }

    private static Element Person()
    {
        // Placed in the button and also passed to States at the end, which is why it is held in a
        // variable.
        Element chosen = Image("card_on", "Chosen").Is("Chosen").Off().SeenInStates(0, 1);
        // The row can also serve as the notice of an empty list: Empty and EmptyText start off
        // beside the Plate. The texts begin at 112, which is the face's 20 + 72 and a gap of 20.
        return Group("Friend",
            Group("Plate", Pressed(Image("card", "Row_Btn"), 0.99f).Is("Choose").With(chosen),
                Text("Tilda Reed", Normal, White, Spot.Left, bold: true).Is("Name").Fill(112, 14, 24, 46),
                Text("Lv.6", Small, Soft).Is("Level").Fill(112, 54, 320, 14),
                Text("Not a friend", Small, Soft, Spot.Right).Is("Stranger").Fill(240, 54, 24, 14),
                Face(FaceSize).Is("Face").Pin(Spot.Left, 20)).Is("Plate"),
            Image("card", "Empty").Is("Empty").Off(),
            Text("No friends yet. Add some!", Normal, Soft, Spot.Center).Is("EmptyText").Off(),
            States("State", chosen).Is("Look")).Sized(PeopleWide, PersonHigh);
    }

    private static Element Bubble(string name, string frame, Spot side)
    {
        // The side alone decides whose words these are; the face, the padding and the alignment
        // below follow from it.
        bool mine = side == Spot.TopRight;
        // The face's width and a gap of 20, so 92. My own lines are padded by 200 on the left and
        // 92 on the right, and the other's the other way round, so the words never run under the
        // face.
        float face = FaceSize + 20;
        Element words = Image(frame, "Bubble").With(
            Text("A fine day for a walk to the meadow.", Normal, White, Spot.TopLeft, wrap: true).Is("Text"))
            .Part("vlg", ("pad", new[] { 22, 22, 14, 14 }), ("ctl", new[] { 1, 1 }), ("exp", new[] { 0, 0 }))
            .AtLeast(ChatScreens.Lowest);
        // My own bubble shows an Avatar and the other's a plain slot with a sign, both under the
        // key Face, so code that fills it meets two kinds of element. Either way the padding
        // leaves 1144 - 292 = 852 of the width for the words.
        return Group(name,
            (mine ? Avatar(FaceSize).Is("Face") : Image("slot", "Face").With(Image("sign_people", "Sign").Fill(4)))
                .Loose().Pin(side, 4, 8, FaceSize, FaceSize),
            Text("Tilda Reed", Small, Soft, side).Is("Name")
                .Part("le", ("pref", new[] { 400, 30 }), ("min", new[] { 0, 30 })), words)
            .Part("vlg", ("pad", new[] { mine ? 200 : face, mine ? face : 200, 8, 12 }), ("sp", 4), ("al", mine ? 2 : 0),
                ("ctl", new[] { 1, 1 }),
                ("exp", new[] { 0, 0 })).Part("csf", ("v", 2)).Sized(ChatWide - 32, 110);
    }

    private static Element Adding()
    {
        // Made without words; the key FindText, given by Says below, is how they are reached.
        Element add = TabToggle("", "Add_Tog").Is("Find").Sized(340, 64);
        Element apply = TabToggle("Requests", "Apply_Tog").Is("Requests").With(RedDot().Is("RequestsDot").Off()).Sized(340, 64);
        // The two pages share the area from 84 down, and the requests start off. Under their list
        // 92 are kept free for the two buttons: Accept All is 268 wide at the right edge, and
        // Refuse All stands 284 in, 16 apart from it. The lists' 1040 by PersonHigh must equal the
        // size that Stranger gives its row.
        return Group("AddFriend", TabRow("Tabs", add.Says("FindText"), apply).Band(0, 64),
            Group("AddPage", Search("A player's full name").Is("SearchBar").Band(0, Button),
                List("FoundList", 1040, PersonHigh).Is("Found").Shows("ui_sys_friend_addfriendlistwidget", 1)
                    .Fill(0, 88, 0, 0))
                .Box().Is("FindPage").Fill(0, 84, 0, 0),
            Group("ApplyPage", List("ApplyList", 1040, PersonHigh).Is("Askers").Shows("ui_sys_friend_applyfriendlistwidget", 3)
                .Fill(0, 0, 0, 92),
                Slate("Refuse All", "IgnoreAll_Btn").Is("RefuseAll").Pin(Spot.BottomRight, 284, 0, 268, Button),
                Golden("Accept All", "AgreeAll_Btn").Is("AcceptAll").Pin(Spot.BottomRight, 0, 0, 268, Button))
                .Box().Is("RequestsPage").Fill(0, 84, 0, 0).Off(),
            Empty("No new friend requests", "sign_people").Says("EmptyText").Is("Empty").Pin(Spot.Center, 0, 40));
    }

    /// <summary>Somebody who is no friend yet, and what one can do about it.</summary>
    private static Element Stranger(params Element[] buttons) => Image("card", "Person").With(
        Face(FaceSize).Is("Face").Pin(Spot.Left, 20),
        Text("Merle Twill", Normal, White, Spot.Left, bold: true).Is("Name").Fill(112, 14, 400, 46),
        Text("Lv.7", Small, Soft).Is("Level").Fill(112, 54, 400, 14)).With(buttons).Sized(1040, PersonHigh);
}
