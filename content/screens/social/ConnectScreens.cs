/*
 * Builds the friends window twice with one method, with and without the letters, and lists the row
 * for a letter.
 */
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
        Element Tab(string text) => TabToggle(text, $"{text}_Tog").Is(text).With(RedDot().Is($"{text}Dot").Off());
        // Without letters the row is still there, only empty.
        Element tabs = TabRow("Tabs", letters ? [Tab("Friends"), Tab("Mail")] : []).At(320, 16, 416, 64);
        Element friends = FriendScreens.Sections().Is("FriendsPage").Fill(Edge, Top, Edge, Edge);
        // Both pages fill the same area, so the letters start off and the friends are seen first.
        Element[] pages = letters ? [friends, LetterScreen.Page().Is("MailPage").Fill(Edge, Top, Edge, Edge).Off()] : [friends];
        return FullWindow(name,
            [Title(letters ? "Friends" : "").Is("Title"), tabs, CloseButton().Is("Close"), TitleRule(), .. pages]);
    }
}
