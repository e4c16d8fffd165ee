namespace OrrinKRAE.Mobile;

/// <summary>Every plain window, by its name in the menu and by the names of the panels for which it stands.</summary>
public sealed class PlainMenu
{
    private readonly Dictionary<string, Window> _byPanel = new(StringComparer.OrdinalIgnoreCase);

    public PlainMenu(Minimap map, SoundPlayer sound)
    {
        Map = new MapWindow(map);
        (string Name, Window Window, string[] Panels)[] entries =
        [
            ("Bag", new BagWindow(), ["UI_Sys_BagPanel"]), ("Hero", new LaterWindow("Hero"), ["UI_Sys_RolePanel"]), ("Skills", new LaterWindow("Skills"), ["UI_Sys_SkillPanel"]),
            ("Quests", new QuestWindow(), ["UI_Sys_TaskPanel"]), ("Party", new LaterWindow("Party"), ["UI_Sys_TeamPanel"]), ("Guild", new LaterWindow("Guild"), ["UI_Sys_GuildPanel"]),
            ("Friends", new LaterWindow("Friends"), ["UI_Sys_FriendPanel"]), ("Mail", new LaterWindow("Mail"), ["UI_Sys_MailPanel"]), ("Exchange", new LaterWindow("Exchange"), ["UI_Sys_TradePanel"]),
            ("Auction", new LaterWindow("Auction"), ["UI_Sys_AuctionPanel", "UI_Sys_SelfAuctionPanel"]),
        ];
        All = new MenuWindow(sound, [.. entries.Select(entry => (entry.Name, entry.Window))]);
        AtHand = [("Bag", entries[0].Window), ("Skills", entries[2].Window), ("Quests", entries[3].Window), ("Menu", All)];
        foreach (var (_, window, panels) in entries.Append(("Map", Map, ["UI_Sys_BigMapPanel"])).Append(("Menu", All, ["UI_Sys_MenuPanel", "UI_Sys_MainFunctionMenuPanel"])))
        {
            foreach (string panel in panels)
                _byPanel[panel] = window;
        }
    }

    /// <summary>Those with a button of their own on the main screen.</summary>
    public IReadOnlyList<(string Name, Window Window)> AtHand { get; }

    public Window Map { get; }

    public MenuWindow All { get; }

    public Window? Find(string panel) => _byPanel.GetValueOrDefault(panel);
}
