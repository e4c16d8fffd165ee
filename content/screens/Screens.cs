/*
 * Gathers the screens and pictures of all subjects from one table, so a new subject needs an entry
 * here to be found. The entries are functions, so a subject's lists are asked for only when
 * somebody reads All, Pictures or Of, and asked again on each reading.
 */
namespace OrrinKRAE.Content;

/// <summary>Every screen of the game, and the pictures that they bring along.</summary>
public static class Screens
{
    /// <summary>The folders beside this file.</summary>
    private static readonly Dictionary<string, (Func<IEnumerable<ScreenFile>> All, Func<IEnumerable<ScreenPicture>> Pictures)>
        Subjects = new()
        {
            ["parts"] = (() => PartScreens.All, () => PartScreens.Pictures),
            ["login"] = (() => LoginScreens.All, () => LoginScreens.Pictures),
            ["hud"] = (() => HudScreens.All, () => HudScreens.Pictures),
            ["chat"] = (() => ChatScreens.All, () => ChatScreens.Pictures),
            ["character"] = (() => CharacterScreens.All, () => CharacterScreens.Pictures),
            ["social"] = (() => SocialScreens.All, () => SocialScreens.Pictures),
            ["guild"] = (() => GuildScreens.All, () => GuildScreens.Pictures),
            ["trade"] = (() => TradeScreens.All, () => TradeScreens.Pictures),
            ["world"] = (() => WorldScreens.All, () => WorldScreens.Pictures),
            ["activities"] = (() => ActivitiesScreens.All, () => ActivitiesScreens.Pictures),
        };

    public static IEnumerable<ScreenFile> All => Subjects.Values.SelectMany(subject => subject.All());

    /// <summary>
    /// ScreenPictures files these by Name together with the shared frames, so a name must not occur
    /// in two subjects.
    /// </summary>
    public static IEnumerable<ScreenPicture> Pictures => Subjects.Values.SelectMany(subject => subject.Pictures());

    /// <summary>Those of a subject; none if there is no such subject.</summary>
    public static IEnumerable<ScreenFile> Of(string subject) =>
        Subjects.TryGetValue(subject, out var known) ? known.All() : [];
}
