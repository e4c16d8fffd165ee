using System.Collections.Frozen;
using SkiaSharp;

namespace OrrinKRAE.Content;

/// <summary>All pictures that screens may name: the shared frames, what each subject brings, and any sign by its name.</summary>
public static class ScreenPictures
{
    /// <summary>Signs stand on buttons by themselves, without a tile.</summary>
    private const string Sign = "sign_";

    private static readonly FrozenDictionary<string, ScreenPicture> ByName =
        Frames.All.Concat(Screens.Pictures).ToFrozenDictionary(picture => picture.Name);

    public static IEnumerable<(string File, Func<SKBitmap> Make)> Files =>
    [
        .. ByName.Values.OrderBy(picture => picture.File, StringComparer.Ordinal).Select(picture => (picture.File, picture.Make)),
        .. SignsOnScreens().Distinct().Select(sign =>
            ($"ui/sprites/{Sign}{sign}", (Func<SKBitmap>)(() => Painter.Sign(sign, 96, 0xF7F2E6)))),
    ];

    public static bool Knows(string name) =>
        ByName.ContainsKey(name) || (name.StartsWith(Sign, StringComparison.Ordinal) && Symbols.Has(name[Sign.Length..]));

    public static float BorderOf(string name) => ByName.TryGetValue(name, out ScreenPicture? picture) ? picture.Border : 0;

    /// <summary>What the borders of the pictures measure that have some.</summary>
    public static byte[] List() => DataFiles.Json(ByName.Values.Where(picture => picture.Border > 0)
        .OrderBy(picture => picture.Name, StringComparer.Ordinal)
        .ToDictionary(picture => picture.Name, picture =>
            new[] { picture.Border, picture.Border, picture.Border, picture.Border, 100 }));

    private static IEnumerable<string> SignsOnScreens() => Screens.All.SelectMany(screen => screen.PictureNames)
        .Where(name => name.StartsWith(Sign, StringComparison.Ordinal)).Select(name => name[Sign.Length..]);
}
