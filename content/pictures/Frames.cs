using System.Numerics;
using SkiaSharp;

namespace OrrinKRAE.Content;

/// <summary>What screens are made of: panels, buttons, bars and small signs. Borders keep their width when a frame is stretched.</summary>
public static class Frames
{
    /// <summary>How far a panel's shadow reaches beyond it.</summary>
    public const float Shadow = 20;

    private const uint Ink = 0x1B2340, Card = 0x263159, Edge = 0xF2C75C;

    /// <summary>Left, bottom, right and top.</summary>
    private static readonly Dictionary<string, (Vector4 Border, Func<SKBitmap> Make)> Sprites = new()
    {
        ["panel"] = (new(48), () => Round(128, 128, 18, Ink, Ink, 0.94f, Edge, 0.6f, Shadow)),
        ["card"] = (new(18), () => Round(64, 64, 14, Card, Card, 0.96f, 0x3C4A80, 0.7f)),
        ["card_on"] = (new(18), () => Round(64, 64, 14, 0x3B5092, 0x32457E, 1, Edge, 0.95f)),
        ["glass"] = (new(20), () => Round(64, 64, 16, Ink, 0x141A30, 0.62f, 0x8FA3E0, 0.22f)),
        ["field"] = (new(20), () => Round(64, 64, 16, 0x0D1226, 0x131A35, 0.9f, 0x5468A8, 0.8f)),
        ["btn_blue"] = (new(24), () => Glossy(0x5AA9FA, 0x2E6BD6)),
        ["btn_gold"] = (new(24), () => Glossy(0xFFD777, 0xF0A63A)),
        ["btn_slate"] = (new(24), () => Glossy(0x5D6C9C, 0x3C4874)),
        ["tab"] = (new(18), () => Round(64, 64, 14, Card, 0x1F284B, 0.9f, 0x3C4A80, 0.5f)),
        ["bar_back"] = (new(10), () => Round(28, 28, 10, 0x0B0F20, 0x141A30, 0.85f, 0x000000, 0.35f)),
        ["bar"] = (new(8), () => Round(28, 28, 8, 0xFFFFFF, 0xC9CEDC, 1, 0xFFFFFF, 0.35f)),
        ["slot"] = (new(18), () => Round(64, 64, 14, 0x131A35, 0x202A50, 0.88f, 0x8FA3E0, 0.55f)),
        ["bubble_mine"] = (new(22), () => Round(64, 64, 18, 0x3E78D8, 0x2F5FB8, 0.96f, 0x8FBEFF, 0.4f)),
        ["bubble"] = (new(22), () => Round(64, 64, 18, 0x33406F, 0x2A365F, 0.96f, 0x8FA3E0, 0.3f)),
        ["badge"] = (new(13), () => Round(28, 28, 13, 0xFF7A5C, 0xE0452F, 1, 0xFFFFFF, 0.9f)),
        ["dot"] = (default, () => Disc(32, 0xFFFFFF, 0xFFFFFF, 1, 0, 0)),
        ["round_glass"] = (default, () => Disc(144, Ink, 0x141A30, 0.72f, 0xB7C6F5, 0.4f)),
        ["round_blue"] = (default, () => Disc(144, 0x5AA9FA, 0x2E6BD6, 0.95f, 0xCFE4FF, 0.8f)),
        ["round_gold"] = (default, () => Disc(256, 0xFFD777, 0xF0A63A, 0.96f, 0xFFF3CF, 0.9f)),
        ["round_slot"] = (default, () => Disc(160, 0x131A35, 0x27335F, 0.8f, 0xB7C6F5, 0.55f)),
        ["round_mask"] = (default, () => Disc(160, 0x27335F, 0x27335F, 1, 0, 0)),
        ["round_shade"] = (default, () => Disc(160, 0x080B18, 0x080B18, 0.72f, 0, 0)),
        ["ring"] = (default, () => Disc(160, 0, 0, 0, Edge, 1)),
        ["stick_thumb"] = (default, () => Disc(160, 0xF7F2E6, 0xAEB8D6, 0.82f, 0xFFFFFF, 0.9f)),
        ["line"] = (new(18), () => Round(64, 64, 14, 0, 0, 0, Edge, 1)),
        ["plate"] = (default, () => Draw(8, 8, (canvas, _) => canvas.Clear(Of(Ink, 0.62f)))),
        ["buff_shade"] = (default, () => Round(48, 48, 10, 0x080B18, 0x080B18, 0.66f, 0, 0)),
        ["arrow_up"] = (default, ArrowUp),
        ["fold"] = (default, () => Plain("arrow", 64, 0xF7F2E6, mirrored: true)),
        ["fade"] = (default, Fade),
        ["common_white_yuan_40"] = (default, () => Disc(40, 0xFFFFFF, 0xFFFFFF, 1, 0x101428, 0.8f)),
        ["common_btn_yellow_05"] = (new(24), () => Glossy(0xFFD777, 0xF0A63A)),
        ["common_btn_gray_05"] = (new(24), () => Glossy(0x5D6C9C, 0x3C4874)),
        ["buff_back"] = (default, () => Small(0x50608F)),
        ["buff_back_good"] = (default, () => Small(0x3E8F5C)),
        ["buff_back_bad"] = (default, () => Small(0xA8443A)),
        ["chat_icon_type_guild"] = (new(12), () => Round(48, 32, 10, 0x7C5BD0, 0x6344B0, 1, 0xFFFFFF, 0.2f)),
        ["chat_icon_type_system"] = (new(12), () => Round(48, 32, 10, 0xD0863C, 0xB06A24, 1, 0xFFFFFF, 0.2f)),
        ["chat_icon_type_nearby"] = (new(12), () => Round(48, 32, 10, 0x3E8ED8, 0x2B6FB4, 1, 0xFFFFFF, 0.2f)),
        ["chat_icon_type_secretchat"] = (new(12), () => Round(48, 32, 10, 0xD05B96, 0xB0407A, 1, 0xFFFFFF, 0.2f)),
        ["main_icon_shop"] = (default, () => Symbols.Tile("crate_gold", 96)),
        ["main_icon_trade"] = (default, () => Symbols.Tile("scales_blue", 96)),
        ["login_icon_server_green"] = (default, () => Disc(32, 0xA9F0A4, 0x58C25A, 1, 0xFFFFFF, 0.7f)),
        ["login_img_create_11"] = (default, () => Plain("plus", 96, Edge)),
        ["login_img_create_11_s"] = (default, () => Plain("people", 96, Edge)),
        ["login_img_create_8"] = (default, () => Round(280, 200, 18, 0x2A2F44, 0x20243A, 0.86f, 0x54608C, 0.5f)),
        ["login_img_create_9"] = (default, () => Round(280, 200, 18, 0x2F3D70, Ink, 0.9f, 0x8FA3E0, 0.5f)),
        ["login_img_create_10"] = (default, () => Round(280, 200, 18, 0x4A66B8, 0x32457E, 0.97f, Edge, 1)),
    };

    /// <summary>Every sign is there by itself, too, to stand on buttons.</summary>
    private const string Sign = "sign_";

    public static IEnumerable<(string File, Func<SKBitmap> Make)> All() =>
    [
        .. Sprites.Select(sprite => ($"ui/sprites/{sprite.Key}", sprite.Value.Make)),
        .. Symbols.Names.Select(name => ($"ui/sprites/{Sign}{name}", (Func<SKBitmap>)(() => Plain(name, 96, 0xF7F2E6)))),
        ("ui/common_btn_blue_01xl", () => Glossy(0x5AA9FA, 0x2E6BD6)), ("ui/common_btn_yellow_07", () => Glossy(0xFFD777, 0xF0A63A)), ("ui/common_btn_gray_01xl", () => Glossy(0x5D6C9C, 0x3C4874)),
        ("ui/common_btn_close_2", Close), ("ui/common_window", () => Round(64, 64, 16, Ink, 0x151B33, 0.97f, Edge, 0.75f)),
        ("ui/common_panel", () => Round(48, 48, 12, 0x0D1226, 0x10162C, 0.62f, 0x5468A8, 0.35f)),
    ];

    public static bool Knows(string name) => Sprites.ContainsKey(name) || Scenery.Names.Contains(name) || Symbols.Knows(name)
        || (name.StartsWith(Sign, StringComparison.Ordinal) && Symbols.Names.Contains(name[Sign.Length..]));

    public static Vector4 BorderOf(string name) => Sprites.TryGetValue(name, out var sprite) ? sprite.Border : default;

    /// <summary>The list of all sprites with what their borders measure.</summary>
    public static byte[] List() => DataFiles.Json(Sprites.ToDictionary(sprite => sprite.Key, sprite => new[] { sprite.Value.Border.X, sprite.Value.Border.Y, sprite.Value.Border.Z, sprite.Value.Border.W, 100 }));

    private static SKBitmap Draw(int width, int height, Action<SKCanvas, SKPaint> draw)
    {
        var picture = new SKBitmap(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(picture);
        using var paint = new SKPaint { IsAntialias = true };
        canvas.Clear(SKColors.Transparent);
        draw(canvas, paint);
        return picture;
    }

    private static SKColor Of(uint color, float alpha = 1) => new SKColor(color | 0xFF000000).WithAlpha((byte)(alpha * 255));

    private static SKBitmap Round(int width, int height, float radius, uint top, uint bottom, float alpha, uint edge, float edgeAlpha, float shadow = 0) => Draw(width, height, (canvas, paint) =>
    {
        var face = new SKRoundRect(new SKRect(shadow + 1, shadow + 1, width - shadow - 1, height - shadow - 1), radius);
        if (shadow > 0)
        {
            paint.Color = Of(0x05070F, 0.5f);
            paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, shadow / 2.6f);
            canvas.Save();
            canvas.ClipRoundRect(face, SKClipOperation.Difference, antialias: true);
            canvas.Translate(0, 4);
            canvas.DrawRoundRect(face, paint);
            canvas.Restore();
            paint.MaskFilter = null;
            paint.Color = SKColors.White;
        }
        paint.Shader = SKShader.CreateLinearGradient(new(0, shadow), new(0, height - shadow), [Of(top, alpha), Of(bottom, alpha)], SKShaderTileMode.Clamp);
        canvas.DrawRoundRect(face, paint);
        paint.Shader = null;
        (paint.IsStroke, paint.StrokeWidth, paint.Color) = (true, 2, Of(edge, edgeAlpha));
        canvas.DrawRoundRect(face, paint);
    });

    private static SKBitmap Glossy(uint top, uint bottom) => Draw(72, 72, (canvas, paint) =>
    {
        paint.Color = Of(0x05070F, 0.45f);
        paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 2);
        canvas.DrawRoundRect(new SKRoundRect(new SKRect(3, 5, 69, 70), 18), paint);
        paint.MaskFilter = null;
        var face = new SKRoundRect(new SKRect(2, 2, 70, 68), 18);
        paint.Color = SKColors.White;
        paint.Shader = SKShader.CreateLinearGradient(new(0, 2), new(0, 68), [Of(top), Of(bottom)], SKShaderTileMode.Clamp);
        canvas.DrawRoundRect(face, paint);
        paint.Shader = SKShader.CreateLinearGradient(new(0, 2), new(0, 36), [Of(0xFFFFFF, 0.7f), Of(0xFFFFFF, 0.05f)], SKShaderTileMode.Clamp);
        (paint.IsStroke, paint.StrokeWidth) = (true, 2);
        canvas.DrawRoundRect(new SKRoundRect(new SKRect(3, 3, 69, 67), 17), paint);
    });

    private static SKBitmap Disc(int size, uint top, uint bottom, float alpha, uint edge, float edgeAlpha) => Draw(size, size, (canvas, paint) =>
    {
        float width = edgeAlpha > 0 ? MathF.Max(2, size / 40f) : 0, radius = size / 2f - width / 2 - 0.5f;
        paint.Shader = SKShader.CreateLinearGradient(new(0, 0), new(0, size), [Of(top, alpha), Of(bottom, alpha)], SKShaderTileMode.Clamp);
        canvas.DrawCircle(size / 2f, size / 2f, radius, paint);
        if (width == 0)
            return;
        paint.Shader = null;
        (paint.IsStroke, paint.StrokeWidth, paint.Color) = (true, width, Of(edge, edgeAlpha));
        canvas.DrawCircle(size / 2f, size / 2f, radius, paint);
    });

    private static SKBitmap Close()
    {
        SKBitmap button = Disc(96, Card, Ink, 0.9f, 0x8FA3E0, 0.5f);
        using var canvas = new SKCanvas(button);
        Symbols.Sign(canvas, "cross", new SKRect(26, 25, 70, 69), Of(0xFFFFFF), Of(0xF7F2E6), Of(0x2A3154));
        return button;
    }

    private static SKBitmap Small(uint color) => Round(48, 48, 10, color, color, 1, 0xFFFFFF, 0.35f);

    private static SKBitmap Plain(string sign, int size, uint color, bool mirrored = false) => Draw(size, size, (canvas, _) =>
    {
        if (mirrored)
            canvas.Scale(-1, 1, size / 2f, 0);
        Symbols.Sign(canvas, sign, new SKRect(size * 0.08f, size * 0.06f, size * 0.92f, size * 0.9f), Of(0xFFFFFF), Of(color), Of(0x2A3154));
    });

    private static SKBitmap ArrowUp() => Draw(64, 64, (canvas, paint) =>
    {
        using SKPath path = SKPath.ParseSvgPathData("M32 4L54 56 32 44 10 56z");
        paint.Color = Of(0xFFD777);
        canvas.DrawPath(path, paint);
        (paint.IsStroke, paint.StrokeWidth, paint.StrokeJoin, paint.Color) = (true, 4, SKStrokeJoin.Round, Of(0x2E2414));
        canvas.DrawPath(path, paint);
    });

    /// <summary>Dark below, clear above.</summary>
    private static SKBitmap Fade() => Draw(8, 128, (canvas, paint) =>
    {
        paint.Shader = SKShader.CreateLinearGradient(new(0, 0), new(0, 128), [Of(0x0B1024, 0), Of(0x0B1024, 0.85f)], SKShaderTileMode.Clamp);
        canvas.DrawRect(0, 0, 8, 128, paint);
    });
}
