namespace OrrinKRAE.Mobile;

public static class CharacterPanels
{
    public static readonly PanelEntry[] All = [];
}
