/*
 * Lists the game's functions as a grid of pictures, each leading to a panel by its name. Entries
 * is the fixed table behind it; Bind draws it anew whenever the player's functions change, so a
 * lock goes away while the menu is open. A tap on a locked entry only says so, any other goes
 * through Open, which closes the menu first.
 */
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>All that the game offers, each with its picture. What the player hasn't won yet carries a lock.</summary>
public sealed class MainFunctionMenuPanel(UiContext game) : UiPanel<FunctionsWindowView>
{
    /// <param name="Scale">Some pictures are small in their frame.</param>
    private sealed record Entry(int Function, string Name, string Icon, string Ui, float Scale = 1);

    /// <summary>
    /// The order here is the order on the screen. Wardrobe and Mount have locks of their own but
    /// lead to the same panel.
    /// </summary>
    private static readonly Entry[] Entries =
    [
        new(Functions.Bag, "Backpack", "main_icon_bag_01", "UI_Sys_BagPanel", 2.2f),
        new(Functions.Character, "Character", "main_icon_job_011", "UI_Sys_RolePanel"),
        new(Functions.SkillGrowth, "Skills", "main_btn_menu_skill", "UI_Sys_SkillPanel"),
        new(Functions.Quests, "Quests", "main_icon_task_01", "UI_Sys_TaskPanel"),
        new(Functions.Party, "Party", "main_icon_team_01", "UI_Sys_TeamPanel"),
        new(Functions.Guild, "Guild", "main_btn_menu_guild", "UI_Sys_GuildPanel"),
        new(Functions.Friend, "Friends", "main_icon_friend_00", "UI_Sys_FriendPanel"),
        new(Functions.MailNew, "Mail", "trade_img_mail_02", "UI_Sys_MailPanel"),
        new(Functions.Trade, "Trade", "main_icon_trade", "UI_Sys_TradePanel"),
        new(Functions.Auction, "Auction", "main_icon_auction_01", "UI_Sys_SelfAuctionPanel", 1.8f),
        new(Functions.Wardrobe, "Wardrobe", "main_btn_menu_exterior", "UI_Sys_WardrobePanel"),
        new(Functions.Mounts, "Mount", "main_btn_menu_vehicle", "UI_Sys_WardrobePanel"),
    ];

    protected override void Bind(FunctionsWindowView view)
    {
        FunctionMenuView menu = view.Menu;
        menu.Outside.OnTap(Close);
        menu.Close.OnTap(Close);
        menu.Settings.OnTap(() => Open("UI_Sys_SetupPanel"));
        When(() => game.Me.Functions.Changes, () => menu.Functions.Show(Entries, Show));
    }

    private void Show(FunctionView cell, Entry entry)
    {
        // Only what the server names as closed is.
        bool locked = game.Me.Functions.Value.FunctionOpenInfos.TryGetValue(entry.Function, out bool open) && !open;
        // Set for each entry, also where it is 1, so that a cell used again doesn't keep the size
        // of another picture.
        cell.Icon?.Object.Rect?.Scale = new Vector2(entry.Scale);
        // The rim of a large one, which nobody sees, may lie over the button.
        if (cell.Icon is { } icon && cell.Open?.Object.Collect<Picture>().Contains(icon) == false)
            icon.CatchesHits = false;
        cell.Icon.Picture(entry.Icon);
        cell.Name.Say(entry.Name);
        cell.Locked.Show(locked);
        // The tap keeps the lock state of this drawing; the redraw on a change of functions
        // replaces it.
        cell.Open.OnTap(() =>
        {
            if (locked)
                game.Toast($"{entry.Name} is not unlocked yet.");
            else
                Open(entry.Ui);
        });
    }

    private void Open(string panel)
    {
        // The menu goes before the panel comes, so that it can't lie over what was just opened.
        Close();
        game.OpenByName(panel);
    }
}
