using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>Small pictures together on a few large pages, so that a whole screen is drawn at once.</summary>
public sealed class Atlas
{
    public const int PageSize = 2048;

    /// <summary>Larger pictures keep a texture of their own.</summary>
    public const int Largest = 640;

    /// <summary>
    /// A picture's outermost pixels stand once more around it: enlarged, it would fade or mix with its neighbour there.
    /// </summary>
    private const int Edge = 1;

    private readonly List<Page> _pages = [];

    /// <summary>Copies a picture, RGBA with the alpha multiplied in, and says where its upper left corner went.</summary>
    public (Texture Texture, int X, int Y) Add(int width, int height, ReadOnlySpan<byte> pixels)
    {
        foreach (Page page in _pages)
        {
            if (page.TryPlace(width + 2 * Edge, height + 2 * Edge, out int x, out int y))
                return page.Copy(x + Edge, y + Edge, width, height, pixels);
        }
        _pages.Add(new Page());
        return Add(width, height, pixels);
    }

    /// <summary>Packs a picture if it is small enough, else it keeps its own texture.</summary>
    public Sprite Pack(Texture picture, Vector4 border = default, float pixelsPerUnit = 100)
    {
        if (picture.Width > Largest || picture.Height > Largest)
            return Sprite.Of(picture, border, pixelsPerUnit);
        var (texture, x, y) = Add(picture.Width, picture.Height, picture.Pixels);
        return new Sprite
        {
            Texture = texture,
            Uv = new Vector4(x, y, x + picture.Width, y + picture.Height) / PageSize,
            Size = new Vector2(picture.Width, picture.Height),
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
                int top = _shelves.Count == 0 ? 0 : _shelves[^1].Y + _shelves[^1].Height;
                if (top + height > PageSize)
                    return false;
                best = _shelves.Count;
                _shelves.Add((top, height, 0));
            }
            var found = _shelves[best];
            (x, y) = (found.Used, found.Y);
            _shelves[best] = found with { Used = found.Used + width };
            return true;
        }

        public (Texture, int, int) Copy(int x, int y, int width, int height, ReadOnlySpan<byte> pixels)
        {
            for (int row = -Edge; row < height + Edge; row++)
            {
                ReadOnlySpan<byte> from = pixels.Slice(Math.Clamp(row, 0, height - 1) * width * 4, width * 4);
                Span<byte> to = Texture.Pixels.AsSpan(((y + row) * PageSize + x - Edge) * 4, (width + 2 * Edge) * 4);
                from.CopyTo(to[(Edge * 4)..]);
                from[..4].CopyTo(to);
                from[^4..].CopyTo(to[^4..]);
            }
            Texture.Changed(y - Edge, y + height + Edge);
            return (Texture, x, y);
        }
    }
}
