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
    };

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
