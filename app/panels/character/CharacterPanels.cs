/*
 * Lists the character panels, pairing each window name with a function that builds its panel from
 * the UiContext, so that no panel is constructed until its function is called.
 */
namespace OrrinKRAE.Mobile;

/// <summary>What the player carries, is and can do.</summary>
public static class CharacterPanels
{
    public static readonly PanelEntry[] All =
    [
        new("UI_Sys_BagPanel", game => new BagPanel(game)), new("UI_Com_ItemTipsPanel", game => new ItemTipsPanel(game)),
        new("UI_Sys_ChangeJobPanel", game => new ChangeJobPanel(game)), new("UI_Sys_RolePanel", game => new RolePanel(game)),
        new("UI_Sys_SkillPanel", game => new SkillPanel(game)), new("UI_Com_Skill_PopupPanel", game => new SkillTipsPanel(game)),
        new("UI_Sys_WardrobePanel", game => new WardrobePanel(game)),
    ];
}
