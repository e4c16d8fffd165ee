using System.Numerics;
using SkiaSharp;

namespace OrrinKRAE.Engine;

/// <summary>What a picture shows beyond its own edge.</summary>
public enum PictureEdge
{
    Ends,
    Repeats,
    Mirrors,
}

/// <summary>
/// A picture for drawing: RGBA with the alpha multiplied in, its first row on top. It lives in the main memory and goes to the
/// graphics card when it is first drawn and after every change. What was read from a file never changes, and lives only there
/// from then on.
/// </summary>
public sealed class Texture : IDisposable
{
    /// <summary>What every graphics card takes. A small file may claim to hold far more than the memory.</summary>
    internal const int Largest = 8192;

    public Texture(int width, int height, byte[]? pixels = null)
    {
        Width = width;
        Height = height;
        Pixels = pixels ?? new byte[width * height * 4];
        DirtyTop = 0;
        DirtyBottom = height;
    }

    /// <summary>What a camera draws into: it has no pixels here, and its first row lies below.</summary>
    internal Texture(int width, int height, uint handle)
    {
        Width = width;
        Height = height;
        Pixels = [];
        Handle = handle;
        IsTarget = true;
    }

    public int Width { get; }

    public int Height { get; }

    public byte[] Pixels { get; private set; }

    private bool IsFixed { get; init; }

    public bool IsTarget { get; }

    /// <summary>Smaller copies for distant ground; pictures of the screen have none.</summary>
    public bool Mipmaps { get; init; }

    /// <summary>To the sides, and above and below.</summary>
    public (PictureEdge X, PictureEdge Y) Edges { get; init; }

    internal uint Handle { get; set; }

    internal Gpu? Gpu { get; set; }

    internal int DirtyTop { get; private set; }

    internal int DirtyBottom { get; private set; }

    /// <summary>Reads a PNG or JPEG. Throws when it is none, or too large.</summary>
    /// <param name="solid">For a surface that covers all behind it: its colours count even where the alpha is low.</param>
    /// <param name="room">How many pixels it may have.</param>
    public static Texture FromFile(byte[] data, bool mipmaps = false, (PictureEdge X, PictureEdge Y) edges = default,
        bool solid = false, int room = Largest * Largest)
    {
        using var stream = new SKMemoryStream(data);
        using SKCodec codec = SKCodec.Create(stream) ?? throw new InvalidDataException("this is no picture");
        if (Math.Max(codec.Info.Width, codec.Info.Height) > Largest)
            throw new InvalidDataException($"the picture is larger than {Largest} pixels");
        if (codec.Info.Width * codec.Info.Height > room)
            throw new InvalidDataException($"together the pictures have more than {Largest} x {Largest} pixels");
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888,
            solid ? SKAlphaType.Unpremul : SKAlphaType.Premul);
        if (codec.GetPixels(info, out byte[] pixels) is not (SKCodecResult.Success or SKCodecResult.IncompleteInput))
            throw new InvalidDataException("the picture is broken");
        for (int i = 3; solid && codec.Info.AlphaType != SKAlphaType.Opaque && i < pixels.Length; i += 4)
            pixels[i] = byte.MaxValue;
        return new Texture(info.Width, info.Height, pixels) { Mipmaps = mipmaps, Edges = edges, IsFixed = true };
    }

    /// <summary>The rows from top to bottom were changed.</summary>
    public void Changed(int top, int bottom)
    {
        DirtyTop = DirtyBottom > DirtyTop ? Math.Min(DirtyTop, top) : top;
        DirtyBottom = Math.Max(DirtyBottom, bottom);
    }

    /// <summary>
    /// Where painters find a piece: from left, bottom, width and height as fractions, y up, to left, top, right and bottom.
    /// </summary>
    public Vector4 Uv(Vector4 part)
    {
        float bottom = part.Y, top = part.Y + part.W;
        return IsTarget
            ? new Vector4(part.X, top, part.X + part.Z, bottom) : new Vector4(part.X, 1 - top, part.X + part.Z, 1 - bottom);
    }

    /// <summary>The graphics card has it as it is now.</summary>
    internal void Clean()
    {
        DirtyTop = DirtyBottom = 0;
        if (IsFixed)
            Pixels = [];
    }

    public void Dispose()
    {
        if (!IsTarget)
            Gpu?.Forget(this);
        Pixels = [];
    }
}
