namespace OrrinKRAE.Mobile;

/// <summary>Every plain window, by its name in the menu and by the names of the panels for which it stands.</summary>
public sealed class PlainMenu
{
    private readonly Dictionary<string, Window> _byPanel = new(StringComparer.OrdinalIgnoreCase);

    public PlainMenu(SoundPlayer sound)
    {
        (string Name, Window Window, string[] Panels)[] entries =
        [
            ("Bag", new BagWindow(), ["UI_Sys_BagPanel"]),
            ("Hero", Hero, ["UI_Sys_RolePanel"]),
            ("Skills", Skills, ["UI_Sys_SkillPanel"]),
            ("Quests", Quests, ["UI_Sys_TaskPanel"]),
            ("Party", new PartyWindow(), ["UI_Sys_TeamPanel"]),
            ("Guild", new GuildWindow(), ["UI_Sys_GuildPanel"]),
            ("Friends", new FriendsWindow(), ["UI_Sys_FriendPanel"]),
            ("Mail", new MailWindow(), ["UI_Sys_MailPanel"]),
            ("Exchange", new MarketWindow(), ["UI_Sys_TradePanel"]),
            ("Auction", new AuctionWindow(), ["UI_Sys_AuctionPanel", "UI_Sys_SelfAuctionPanel"]),
        ];
        All = new MenuWindow(sound, [.. entries.Select(entry => (entry.Name, entry.Window))]);
        AtHand = [("Bag", entries[0].Window), ("Skills", Skills), ("Quests", Quests), ("Menu", All)];
        foreach (var (_, window, panels) in entries)
        {
            foreach (string panel in panels)
                _byPanel[panel] = window;
        }
        _byPanel["UI_Sys_BigMapPanel"] = Map;
        _byPanel["UI_Sys_MenuPanel"] = _byPanel["UI_Sys_MainFunctionMenuPanel"] = All;
    }

    public CharacterWindow Hero { get; } = new();

    public Window Skills { get; } = new SkillsWindow();

    public Window Quests { get; } = new QuestWindow();

    public Window Map { get; } = new MapWindow();

    public MenuWindow All { get; }

    /// <summary>Those with a button of their own on the main screen.</summary>
    public IReadOnlyList<(string Name, Window Window)> AtHand { get; }

    /// <summary>The window that stands for a panel; a change of jobs is a page of the hero's.</summary>
    public Window? Find(string panel) => panel.Contains("ChangeJob", StringComparison.Ordinal)
        ? Hero.ShowJob() : _byPanel.GetValueOrDefault(panel);
}
