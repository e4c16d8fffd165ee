using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>Small pictures together on a few large pages, so that a whole screen is drawn at once.</summary>
public sealed class Atlas
{
    public const int PageSize = 2048;

    /// <summary>Larger pictures keep a texture of their own.</summary>
    public const int Largest = 640;

    private const int Gap = 1;

    private readonly List<Page> _pages = [];

    /// <summary>Copies a picture, RGBA with the alpha multiplied in, and says where it went: left, top, right, bottom in pixels.</summary>
    public (Texture Texture, int X, int Y) Add(int width, int height, ReadOnlySpan<byte> pixels)
    {
        foreach (Page page in _pages)
        {
            if (page.TryPlace(width, height, out int x, out int y))
                return page.Copy(x, y, width, height, pixels);
        }
        var fresh = new Page();
        _pages.Add(fresh);
        fresh.TryPlace(width, height, out int atX, out int atY);
        return fresh.Copy(atX, atY, width, height, pixels);
    }

    /// <summary>Packs a picture if it is small enough, else it keeps its own texture.</summary>
    public Sprite Pack(Texture picture, Vector4 border = default, float pixelsPerUnit = 100)
    {
        var size = new Vector2(picture.Width, picture.Height);
        if (picture.Width > Largest || picture.Height > Largest)
            return new Sprite { Texture = picture, Size = size, Border = border, PixelsPerUnit = pixelsPerUnit };
        var (texture, x, y) = Add(picture.Width, picture.Height, picture.Pixels);
        return new Sprite
        {
            Texture = texture,
            Uv = new Vector4(x, y, x + picture.Width, y + picture.Height) / PageSize,
            Size = size,
            Border = border,
            PixelsPerUnit = pixelsPerUnit,
        };
    }

    /// <summary>Forgets all pages, when they have become too many. Whoever packed something must do it again.</summary>
    public void Clear()
    {
        foreach (Page page in _pages)
            page.Texture.Dispose();
        _pages.Clear();
    }

    public int PageCount => _pages.Count;

    /// <summary>Shelves from top to bottom, each as high as its first picture.</summary>
    private sealed class Page
    {
        private readonly List<(int Y, int Height, int Used)> _shelves = [];

        public Texture Texture { get; } = new(PageSize, PageSize);

        public bool TryPlace(int width, int height, out int x, out int y)
        {
            (x, y) = (0, 0);
            int best = -1;
            for (int i = 0; i < _shelves.Count; i++)
            {
                var shelf = _shelves[i];
                if (shelf.Height >= height && shelf.Height <= height * 5 / 4 + 4 && shelf.Used + width <= PageSize
                    && (best < 0 || shelf.Height < _shelves[best].Height))
                {
                    best = i;
                }
            }
            if (best < 0)
            {
                int top = _shelves.Count == 0 ? 0 : _shelves[^1].Y + _shelves[^1].Height + Gap;
                if (top + height > PageSize)
                    return false;
                best = _shelves.Count;
                _shelves.Add((top, height, 0));
            }
            var found = _shelves[best];
            (x, y) = (found.Used, found.Y);
            _shelves[best] = found with { Used = found.Used + width + Gap };
            return true;
        }

        public (Texture, int, int) Copy(int x, int y, int width, int height, ReadOnlySpan<byte> pixels)
        {
            for (int row = 0; row < height; row++)
                pixels.Slice(row * width * 4, width * 4).CopyTo(Texture.Pixels.AsSpan(((y + row) * PageSize + x) * 4));
            Texture.Changed(y, y + height);
            return (Texture, x, y);
        }
    }
}
