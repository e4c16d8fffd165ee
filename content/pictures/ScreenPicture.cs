using SkiaSharp;

namespace OrrinKRAE.Content;

/// <summary>A picture that screens name.</summary>
/// <param name="Border">What keeps its width at every edge when the picture is stretched.</param>
/// <param name="Large">It lies in a file of its own, and not with others on one page.</param>
public sealed record ScreenPicture(string Name, Func<SKBitmap> Make, float Border = 0, bool Large = false)
{
    public string File => $"ui/{(Large ? "textures" : "sprites")}/{Name}";
}
