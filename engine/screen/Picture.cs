using System.Numerics;

namespace OrrinKRAE.Engine;

public enum PictureKind
{
    Simple = 0,
    Sliced = 1,
    Tiled = 2,
    Filled = 3,
}

public enum FillMethod
{
    Horizontal = 0,
    Vertical = 1,
    Radial90 = 2,
    Radial180 = 3,
    Radial360 = 4,
}

/// <summary>Which halves of a picture are its own mirror image.</summary>
public enum Mirroring
{
    None = 0,
    Horizontal = 1,
    Vertical = 2,
    Quarter = 3,
}

/// <summary>A sprite, or a plain coloured rectangle without one.</summary>
public sealed class Picture : Graphic
{
    private const int MostTiles = 1000;

    public Sprite? Sprite
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Object?.Rect?.Unsettle();
        }
    }

    public PictureKind Kind { get; set; }

    /// <summary>Fits the sprite into the rectangle instead of stretching it, unless it is mirrored.</summary>
    public bool KeepAspect { get; set; }

    /// <summary>Leaves out the middle of a sliced or tiled sprite.</summary>
    public bool Hollow { get; set; }

    /// <summary>Above 1, borders and tiles become smaller.</summary>
    public float PixelsPerUnit { get; set; } = 1;

    public Mirroring Mirror { get; set; }

    public FillMethod FillMethod { get; set; } = FillMethod.Radial360;

    /// <summary>How much of a filled picture is there, from 0 to 1.</summary>
    public float FillAmount { get; set; } = 1;

    /// <summary>
    /// Where the filling begins. Lines: 0 left or bottom, 1 right or top. A quarter turn: the corner, from the lower left
    /// with the clock. A half turn: 0 bottom, 1 left, 2 top, 3 right. A whole turn: 0 bottom, 1 right, 2 top, 3 left.
    /// </summary>
    public int FillOrigin { get; set; }

    public bool FillClockwise { get; set; } = true;

    internal override Texture? Shape => Sprite?.Texture;

    /// <summary>What is stretched or repeated between its borders needs no more room than they do.</summary>
    public override Vector2 Preferred(float width) =>
        Kind is PictureKind.Sliced or PictureKind.Tiled && Borders is var border && border != default
            ? new Vector2(border.X + border.Z, border.Y + border.W) : Whole;

    private bool Mirrored => Kind == PictureKind.Simple && Mirror != Mirroring.None;

    /// <summary>Its borders keep their width.</summary>
    private bool Framed => Kind is PictureKind.Sliced or PictureKind.Tiled && Sprite!.Border != default;

    private Vector2 Whole => Sprite is { } sprite ? sprite.Size * 100 / sprite.PixelsPerUnit / PixelsPerUnit : Vector2.Zero;

    private Vector4 Borders => Sprite is { } sprite ? sprite.Border * 100 / sprite.PixelsPerUnit / PixelsPerUnit : default;

    internal override void Draw(ScreenPainter painter, LayoutRect rect, float alpha)
    {
        uint color = Color.Fade(alpha).Premultiplied;
        if (color == 0)
            return;
        Vector2 size = rect.Size;
        var whole = new Box(0, 0, size.X, size.Y);
        if (Sprite is not { } sprite)
        {
            if (Kind == PictureKind.Filled)
                DrawFilled(painter, rect, null, whole, default, color);
            else
                painter.Draw(rect, null, whole, default, color);
            return;
        }
        switch (Kind)
        {
            case PictureKind.Sliced or PictureKind.Tiled when Framed:
                DrawFramed(painter, rect, sprite, color);
                break;
            case PictureKind.Tiled:
                DrawTiles(painter, rect, sprite.Texture, whole, sprite.Uv, Whole, color);
                break;
            case PictureKind.Filled:
                DrawFilled(painter, rect, sprite.Texture, Fit(whole, sprite.Size), sprite.Uv, color);
                break;
            default:
                DrawSimple(painter, rect, sprite, color);
                break;
        }
    }

    private Box Fit(in Box box, Vector2 size)
    {
        if (!KeepAspect || Mirrored || Kind is PictureKind.Sliced or PictureKind.Tiled || size.X <= 0 || size.Y <= 0)
            return box;
        float scale = MathF.Min(box.Width / size.X, box.Height / size.Y);
        return Box.Of(box.Center - size * scale / 2, size * scale);
    }

    private void DrawSimple(ScreenPainter painter, LayoutRect rect, Sprite sprite, uint color)
    {
        Span<Piece> pieces = stackalloc Piece[Piece.Most];
        foreach (var (part, uv) in pieces[..Cut(rect.Size, pieces)])
            painter.Draw(rect, sprite.Texture, part, uv, color);
    }

    /// <summary>What lies between the borders is stretched, or repeated in its own size.</summary>
    private void DrawFramed(ScreenPainter painter, LayoutRect rect, Sprite sprite, uint color)
    {
        Vector4 border = Borders;
        Vector2 middle = Whole - new Vector2(border.X + border.Z, border.Y + border.W);
        Span<Piece> pieces = stackalloc Piece[Piece.Most];
        int count = Cut(rect.Size, pieces);
        for (int i = 0; i < count; i++)
        {
            var (part, uv) = pieces[i];
            if (part is not { Width: > 0, Height: > 0 })
                continue;
            var tile = new Vector2(Kind == PictureKind.Tiled && i % 3 == 1 ? middle.X : part.Width,
                Kind == PictureKind.Tiled && i / 3 == 1 ? middle.Y : part.Height);
            DrawTiles(painter, rect, sprite.Texture, part, uv, tile, color);
        }
    }

    internal override int Cut(Vector2 size, Span<Piece> pieces)
    {
        Sprite sprite = Sprite!;
        if (Framed)
            return CutFrame(sprite, size, pieces);
        Box whole = Fit(new Box(0, 0, size.X, size.Y), sprite.Size);
        bool acrossX = Mirrored && Mirror != Mirroring.Vertical, acrossY = Mirrored && Mirror != Mirroring.Horizontal;
        float x = acrossX ? whole.Center.X : whole.Right, y = acrossY ? whole.Center.Y : whole.Top;
        Vector4 uv = sprite.Uv;
        int count = 0;
        pieces[count++] = new Piece(whole with { Right = x, Top = y }, uv);
        if (acrossX)
            pieces[count++] = new Piece(whole with { Left = x, Top = y }, new Vector4(uv.Z, uv.Y, uv.X, uv.W));
        if (acrossY)
            pieces[count++] = new Piece(whole with { Right = x, Bottom = y }, new Vector4(uv.X, uv.W, uv.Z, uv.Y));
        if (acrossX && acrossY)
            pieces[count++] = new Piece(whole with { Left = x, Bottom = y }, new Vector4(uv.Z, uv.W, uv.X, uv.Y));
        return count;
    }

    /// <summary>Three rows of three pieces, from the lower left.</summary>
    private int CutFrame(Sprite sprite, Vector2 size, Span<Piece> pieces)
    {
        Vector4 border = Borders;
        // Borders that would overlap share the room.
        float x = MathF.Min(1, size.X / MathF.Max(0.001f, border.X + border.Z)),
            y = MathF.Min(1, size.Y / MathF.Max(0.001f, border.Y + border.W));
        border *= new Vector4(x, y, x, y);
        Vector4 uv = sprite.Uv, inner = sprite.Border / new Vector4(sprite.Size, sprite.Size.X, sprite.Size.Y);
        float du = uv.Z - uv.X, dv = uv.W - uv.Y;
        ReadOnlySpan<float> xs = [0, border.X, size.X - border.Z, size.X], ys = [0, border.Y, size.Y - border.W, size.Y];
        ReadOnlySpan<float> us = [uv.X, uv.X + inner.X * du, uv.Z - inner.Z * du, uv.Z],
            vs = [uv.W, uv.W - inner.Y * dv, uv.Y + inner.W * dv, uv.Y];
        for (int i = 0; i < 9; i++)
        {
            var (row, column) = (i / 3, i % 3);
            pieces[i] = Hollow && i == 4 ? default : new Piece(new Box(xs[column], ys[row], xs[column + 1], ys[row + 1]),
                new Vector4(us[column], vs[row + 1], us[column + 1], vs[row]));
        }
        return 9;
    }

    /// <summary>Fills a box with a piece of a picture as often as it has room, from the lower left.</summary>
    private static void DrawTiles(ScreenPainter painter, LayoutRect rect, Texture texture, in Box box, Vector4 uv, Vector2 tile,
        uint color)
    {
        if (tile.X < 1 || tile.Y < 1 || box.Width / tile.X * (box.Height / tile.Y) > MostTiles)
            tile = new Vector2(box.Width, box.Height);
        // What is left by rounding is no tile.
        const float Least = 0.01f;
        for (float y = box.Bottom; y < box.Top - Least; y += tile.Y)
        {
            for (float x = box.Left; x < box.Right - Least; x += tile.X)
            {
                float w = MathF.Min(tile.X, box.Right - x), h = MathF.Min(tile.Y, box.Top - y);
                var part = new Vector4(uv.X, uv.W + (uv.Y - uv.W) * h / tile.Y, uv.X + (uv.Z - uv.X) * w / tile.X, uv.W);
                painter.Draw(rect, texture, new Box(x, y, x + w, y + h), part, color);
            }
        }
    }

    private void DrawFilled(ScreenPainter painter, LayoutRect rect, Texture? texture, in Box box, Vector4 uv, uint color)
    {
        float amount = Math.Clamp(FillAmount, 0, 1);
        if (amount <= 0)
            return;
        if (FillMethod is FillMethod.Horizontal or FillMethod.Vertical)
        {
            float from = FillOrigin == 1 ? 1 - amount : 0, to = from + amount;
            if (FillMethod == FillMethod.Horizontal)
            {
                painter.Draw(rect, texture, box with { Left = box.Left + box.Width * from, Right = box.Left + box.Width * to },
                    new Vector4(uv.X + (uv.Z - uv.X) * from, uv.Y, uv.X + (uv.Z - uv.X) * to, uv.W), color);
            }
            else
            {
                painter.Draw(rect, texture,
                    box with { Bottom = box.Bottom + box.Height * from, Top = box.Bottom + box.Height * to },
                    new Vector4(uv.X, uv.W + (uv.Y - uv.W) * to, uv.Z, uv.W + (uv.Y - uv.W) * from), color);
            }
            return;
        }
        DrawSweep(painter, rect, texture, box, uv, amount, color);
    }

    /// <summary>A fan of triangles around the point about which the filling turns.</summary>
    private void DrawSweep(ScreenPainter painter, LayoutRect rect, Texture? texture, in Box box, Vector4 uv, float amount,
        uint color)
    {
        // The centre, and where the sweep begins when it goes against the clock, in degrees from the right.
        var (center, start, sweep) = (FillMethod, FillOrigin & 3) switch
        {
            (FillMethod.Radial90, 0) => (new Vector2(0, 0), 0f, 90f),
            (FillMethod.Radial90, 1) => (new Vector2(0, 1), 270f, 90f),
            (FillMethod.Radial90, 2) => (new Vector2(1, 1), 180f, 90f),
            (FillMethod.Radial90, _) => (new Vector2(1, 0), 90f, 90f),
            (FillMethod.Radial180, 0) => (new Vector2(0.5f, 0), 0f, 180f),
            (FillMethod.Radial180, 1) => (new Vector2(0, 0.5f), 270f, 180f),
            (FillMethod.Radial180, 2) => (new Vector2(0.5f, 1), 180f, 180f),
            (FillMethod.Radial180, _) => (new Vector2(1, 0.5f), 90f, 180f),
            (_, 0) => (new Vector2(0.5f), 270f, 360f),
            (_, 1) => (new Vector2(0.5f), 0f, 360f),
            (_, 2) => (new Vector2(0.5f), 90f, 360f),
            _ => (new Vector2(0.5f), 180f, 360f),
        };
        float direction = FillClockwise ? -1 : 1;
        if (FillClockwise)
            start += sweep % 360;
        float end = sweep * amount;
        Vector2 last = Edge(center, start);
        for (float turned = 0; turned < end;)
        {
            turned = MathF.Min(end, turned + 45);
            Vector2 next = Edge(center, start + direction * turned);
            if (MathF.Abs(last.X - next.X) > 1e-4f && MathF.Abs(last.Y - next.Y) > 1e-4f)
            {
                // From one side to the next: the corner between them belongs to it.
                Vector2 corner = Vector2.Round((last + next) / 2);
                painter.DrawTriangle(rect, texture, box, uv, center, last, corner, color);
                last = corner;
            }
            painter.DrawTriangle(rect, texture, box, uv, center, last, next, color);
            last = next;
        }
    }

    /// <summary>Where a ray from a point of the unit square leaves it.</summary>
    private static Vector2 Edge(Vector2 center, float degrees)
    {
        var (sin, cos) = MathF.SinCos(degrees * MathF.PI / 180);
        float x = cos > 1e-5f ? (1 - center.X) / cos : cos < -1e-5f ? -center.X / cos : float.MaxValue;
        float y = sin > 1e-5f ? (1 - center.Y) / sin : sin < -1e-5f ? -center.Y / sin : float.MaxValue;
        return Vector2.Clamp(center + new Vector2(cos, sin) * MathF.Min(x, y), Vector2.Zero, Vector2.One);
    }
}
