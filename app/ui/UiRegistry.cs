namespace OrrinKRAE.Mobile;

/// <summary>A panel that can be opened by its name.</summary>
/// <param name="ByAction">What people offer and quests begin may open it, too. Talks open any panel.</param>
public sealed record PanelEntry(string Name, Func<UiContext, UiPanel> Make, bool ByAction = false);

/// <summary>What a subject does when the content asks for it by this number. It says whether it could.</summary>
public sealed record ActionEntry(int Id, Func<UiContext, string[], MinigameCaller, bool> Run);

/// <summary>Panels by the names under which they are opened. Each subject lists its own.</summary>
public static class UiRegistry
{
    private static readonly Dictionary<string, PanelEntry> Panels = new[]
    {
        ChatPanels.All, CharacterPanels.All, SocialPanels.All, GuildPanels.All, TradePanels.All, WorldPanels.All,
        ActivitiesPanels.All
    }.SelectMany(entries => entries).ToDictionary(entry => entry.Name, StringComparer.OrdinalIgnoreCase);

    private static readonly Dictionary<int, ActionEntry> Actions =
        WorldPanels.Actions.Concat(ActivitiesPanels.Actions).ToDictionary(entry => entry.Id);

    private static readonly Action<UiContext>[] Lives = [.. WorldPanels.Lives, .. ActivitiesPanels.Lives];

    public static IEnumerable<PanelEntry> All => Panels.Values;

    public static PanelEntry? Entry(string name) => Panels.GetValueOrDefault(name);

    /// <summary>What is done when the content asks for it by this number.</summary>
    public static ActionEntry? ActionOf(int id) => Actions.GetValueOrDefault(id);

    public static bool HasPanel(string name) => Panels.ContainsKey(name);

    /// <summary>What happens around the player in every frame, whatever is open.</summary>
    public static void Live(UiContext game) => Array.ForEach(Lives, live => live(game));

    /// <summary>A new panel, or null when nobody knows the name.</summary>
    public static UiPanel? CreatePanel(string? name, UiContext game)
    {
        if (string.IsNullOrEmpty(name) || !Panels.TryGetValue(name, out PanelEntry? entry))
            return null;
        UiPanel panel = entry.Make(game);
        panel.Name = entry.Name;
        return panel;
    }
}
