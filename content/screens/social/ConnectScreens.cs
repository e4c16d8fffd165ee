using static OrrinKRAE.Content.Kit;

namespace OrrinKRAE.Content;

/// <summary>The window of friends and letters, which opens with or without the letters.</summary>
public static class ConnectScreens
{
    public static IEnumerable<ScreenFile> All =>
    [
        new("ui_sys_friendpanel", Window("FriendPanel", letters: false)),
        new("ui_sys_mailpanel", Window("MailPanel", letters: true)),
        new("ui_sys_maillistwidget", LetterScreen.Row()),
    ];

    private static Element Window(string name, bool letters)
    {
        Element Tab(string text, int at) => TabToggle(text, $"{text}_Tog").Slot("tog", at).With(RedDot().Slot("red", at).Off());
        Element tabs = TabRow("Tabs", letters ? [Tab("Friends", 0), Tab("Mail", 1)] : []).At(320, 16, 416, 64);
        Element friends = FriendScreens.Sections().Slot("rect", 2).Fill(Edge, Top, Edge, Edge);
        Element[] pages = letters ? [friends, LetterScreen.Page().Slot("rect", 1).Fill(Edge, Top, Edge, Edge).Off()] : [friends];
        return FullWindow(name,
            [Title("Friends").Slot("txt", 0), tabs, CloseButton().Slot("btn", 0), TitleRule(), .. pages]);
    }
}
