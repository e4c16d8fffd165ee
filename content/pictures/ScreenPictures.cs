using System.Collections.Frozen;

namespace OrrinKRAE.Content;

/// <summary>All pictures that screens may name: the shared frames, every sign, and what each subject brings.</summary>
public static class ScreenPictures
{
    /// <summary>Every sign is there by itself, too, to stand on buttons.</summary>
    private const string Sign = "sign_";

    public static IReadOnlyList<ScreenPicture> All { get; } =
    [
        .. Frames.All, .. Screens.Pictures,
        .. Symbols.Names.Select(name => new ScreenPicture(Sign + name, () => Painter.Sign(name, 96, 0xF7F2E6))),
    ];

    private static readonly FrozenDictionary<string, ScreenPicture> ByName = All.ToFrozenDictionary(picture => picture.Name);

    /// <summary>Tiles of items and skills may stand on screens, too.</summary>
    public static bool Knows(string name) => ByName.ContainsKey(name) || Symbols.Knows(name);

    public static float BorderOf(string name) => ByName.TryGetValue(name, out ScreenPicture? picture) ? picture.Border : 0;

    /// <summary>What the borders of the pictures measure that have some.</summary>
    public static byte[] List() => DataFiles.Json(All.Where(picture => picture.Border > 0).OrderBy(picture => picture.Name, StringComparer.Ordinal)
        .ToDictionary(picture => picture.Name, picture => new[] { picture.Border, picture.Border, picture.Border, picture.Border, 100 }));
}
