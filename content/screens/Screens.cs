namespace OrrinKRAE.Content;

/// <summary>Every screen of the game, and the pictures that they bring along. Each subject keeps its own lists.</summary>
public static class Screens
{
    /// <summary>The folders beside this file.</summary>
    public static IReadOnlyList<string> Subjects { get; } =
        ["parts", "login", "hud", "chat", "character", "social", "guild", "trade", "world", "activities"];

    public static IEnumerable<ScreenFile> All => Subjects.SelectMany(Of);

    public static IEnumerable<ScreenPicture> Pictures =>
    [
        .. PartScreens.Pictures, .. LoginScreens.Pictures, .. HudScreens.Pictures, .. ChatScreens.Pictures,
        .. CharacterScreens.Pictures, .. SocialScreens.Pictures, .. GuildScreens.Pictures, .. TradeScreens.Pictures,
        .. WorldScreens.Pictures, .. ActivitiesScreens.Pictures,
    ];

    public static IEnumerable<ScreenFile> Of(string subject) => subject switch
    {
        "parts" => PartScreens.All,
        "login" => LoginScreens.All,
        "hud" => HudScreens.All,
        "chat" => ChatScreens.All,
        "character" => CharacterScreens.All,
        "social" => SocialScreens.All,
        "guild" => GuildScreens.All,
        "trade" => TradeScreens.All,
        "world" => WorldScreens.All,
        "activities" => ActivitiesScreens.All,
        _ => throw new ArgumentException($"There is no subject '{subject}'."),
    };
}
