namespace OrrinKRAE.Mobile;

/// <summary>A panel that needs the game.</summary>
public interface IUiContextUser
{
    UiContext? Ctx { get; set; }
}

/// <summary>Panels by the names under which they are opened.</summary>
public static class UiRegistry
{
    private static readonly Dictionary<string, Func<UiPanel>> Panels = new(StringComparer.OrdinalIgnoreCase)
    {
        ["UI_Sys_ChatPanel"] = () => new ChatPanel(),
        ["UI_Sys_ChooseRolePanel"] = () => new ChooseRolePanel(),
        ["UI_Sys_LoginPanel"] = () => new LoginPanel(),
    };

    /// <summary>What fills the main screen's slots, in the order in which it is built.</summary>
    public static IReadOnlyList<(string Slot, Func<IHudWidget> Make)> HudWidgets { get; } =
    [
        ("AutoFight_RTransform", () => new AutoFightHud()), ("AvatarInfo_RTransform", () => new AvatarInfoHud()), ("BuffGroup_RTransform", () => new BuffGroupHud()), ("FunctionEntry_RTransform", () => new FunctionEntryHud()),
        ("Mail_RTransform", () => new MailHud()), ("Main_Bar_RTransform", () => new MainBarHud()), ("MainMenu_RTransform", () => new MainMenuHud()), ("MiniMap_RTransform", () => new MiniMapHud()), ("Mount_RTransform", () => new MountHud()),
        ("MountJob_RTransform", () => new MountJobHud()), ("TargetAvatarInfo_RTransform", () => new TargetAvatarInfoHud()), ("ChatBox_RTransform", () => new ChatBoxHud()), ("JoyStickMove_RTransform", () => new JoyStickMoveHud()),
        ("JoyStickSkill_RTransform", () => new JoyStickSkillHud()), ("TeamUp_RTransform", () => new TeamUpHud()),
    ];

    public static bool HasPanel(string name) => Panels.ContainsKey(name);

    /// <summary>A new panel with the game at hand, or null when nobody knows the name.</summary>
    public static UiPanel? CreatePanel(string? name, UiContext? context)
    {
        if (string.IsNullOrEmpty(name) || !Panels.TryGetValue(name, out Func<UiPanel>? make))
            return null;
        UiPanel panel = make();
        panel.ForOneUse = true;
        if (panel is IUiContextUser user)
            user.Ctx = context;
        return panel;
    }
}
