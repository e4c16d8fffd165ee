/*
 * Draws small signs from path text, either from the table here or from the Material icon package.
 * A full icon name is a sign and a colour joined by an underscore; Tile splits it, paints the
 * tinted ground and calls Sign, which picks the source and the size of its square and leaves the
 * drawing to Outline. Names should pass FaultOf before Tile, and Has before Sign, because the
 * drawing methods throw on names they can't find. The tables are only read once they are set up.
 */
using Material.Icons;
using SkiaSharp;
using static OrrinKRAE.Content.Painter;

namespace OrrinKRAE.Content;

/// <summary>
/// Simple signs. Our own are outlines in a square of 64; what stands after a bar is cut out of the shape as dark lines.
/// Beside them every kind of icon of the package can be named, in small letters: "treasurechest".
/// </summary>
public static class Symbols
{
    /// <summary>
    /// The keys are matched exactly, in small letters, and must not contain an underscore, which
    /// parts sign from colour. Circles end .01 beside their start, as in "a24 24 0 1 0 .01 0",
    /// because SVG leaves out an arc whose two ends coincide. A shape without a bar, such as
    /// "bolt", is filled and gets no lines. A second bar would have no effect, since Outline reads
    /// two layers at most.
    /// </summary>
    private static readonly Dictionary<string, string> Shapes = new()
    {
        ["coin"] = "M32 8a24 24 0 1 0 .01 0z|M32 15a17 17 0 1 0 .01 0M25 25h14l-14 15h14",
        ["shell"] = "M32 12c14 0 22 10 22 20 0 4-2 7-5 8L38 50h-12L15 40c-3-1-5-4-5-8 0-10 8-20 22-20z|M32 14v34M22 18l6 30M42 "
            + "18l-6 30M14 27l11 19M50 27L39 46",
        ["star"] = "M32 6l8 17 19 3-14 13 4 19-17-9-17 9 4-19L5 26l19-3z",
        ["hand"] = "M20 30V16a4 4 0 0 1 8 0v10V11a4 4 0 0 1 8 0v15V14a4 4 0 0 1 8 0v16-8a4 4 0 0 1 8 0v16c0 12-7 19-17 19-9 "
            + "0-13-4-17-11l-8-13c-2-4 3-7 6-4z",
        ["crate"] = "M9 15h46v36H9z|M9 25h46M9 41h46M20 25v16M32 25v16M44 25v16M9 15v36h46V15z",
        ["hammer"] = "M14 12h30l6 8v6H14zM27 26h10v30H27z|M27 40h10",
        ["flag"] = "M14 6h6v52h-6zM20 10c12-6 18 6 32 0v24c-14 6-20-6-32 0z|M28 17l12 10M40 17L28 27",
        ["leaf"] = "M54 9C30 8 10 17 10 38c0 5 2 9 4 12l-5 6 4 3 5-5c4 2 8 3 12 1C50 50 55 32 54 9z|M14 50C22 36 32 26 45 "
            + "18M26 35V24M33 28h11",
        ["drop"] = "M32 6c10 14 18 22 18 33a18 18 0 0 1-36 0C14 28 22 20 32 6z|M24 42a9 9 0 0 0 8 7",
        ["lamp"] = "M26 6h12v6H26zM20 12h24l5 8v26l-5 8H20l-5-8V20zM18 54h28v5H18z|M22 20h20v24H22zM32 26c5 6 5 12 0 "
            + "13-5-1-5-7 0-13",
        ["cloud"] = "M18 50a12 12 0 0 1-2-24 16 16 0 0 1 30-5 14 14 0 0 1 2 29z|M20 42h10M36 38h10",
        ["thorn"] = "M8 52C14 30 28 16 56 8 48 34 32 50 12 58z|M16 50c8-14 18-24 30-32",
        ["stone"] = "M14 24l14-12 18 4 10 16-4 18-22 6L10 46z|M14 24l16 6 16-14M30 30l-2 26M30 30l22 20",
        ["button"] = "M32 8a24 24 0 1 0 .01 0z|M32 14a18 18 0 1 0 .01 0M26 26a2 2 0 1 0 .01 0M38 26a2 2 0 1 0 .01 0M26 38a2 2 "
            + "0 1 0 .01 0M38 38a2 2 0 1 0 .01 0",
        ["feather"] = "M56 6C34 8 16 20 14 42L6 56l4 3 9-12c20 0 34-16 37-41z|M14 50C24 34 34 24 48 14M24 38l2-12M32 44h-10",
        ["wood"] = "M10 22h40a10 10 0 0 1 0 22H10a10 10 0 0 1 0-22z|M50 27a6 6 0 1 0 .01 0M14 28h22M18 36h16",
        ["flower"] = "M32 8a9 9 0 0 1 9 11 9 9 0 0 1 11 12 9 9 0 0 1-8 13 9 9 0 0 1-12 8 9 9 0 0 1-12-8 9 9 0 0 1-8-13A9 9 0 0 "
            + "1 23 19 9 9 0 0 1 32 8z|M32 24a8 8 0 1 0 .01 0",
        ["mushroom"] = "M32 8c16 0 25 11 25 24H7C7 19 16 8 32 8zM24 32h16l3 20c-5 6-17 6-22 0z|M20 20a3 3 0 1 0 .01 0M42 16a4 "
            + "4 0 1 0 .01 0M32 24a2 2 0 1 0 .01 0",
        ["gem"] = "M18 10h28l12 15-26 31L6 25z|M6 25h52M18 10l6 15 8 31 8-31 6-15",
        ["letter"] = "M6 14h52v36H6z|M8 16l24 20 24-20M8 48l17-17M56 48L39 31",
        ["wick"] = "M28 28h8v30h-8zM32 4c9 10 8 20 0 22-8-2-9-12 0-22z|M28 38h8M28 48h8",
        ["apple"] = "M32 18c8-6 24-3 24 14 0 14-10 26-16 26-4 0-5-2-8-2s-4 2-8 2C18 58 8 46 8 32c0-17 16-20 24-14zM32 16c0-6 "
            + "4-10 10-11 0 6-4 10-10 11z|M18 28c-3 4-3 8-1 13",
        ["potion"] = "M24 6h16v6h-3v10l13 21c4 8 0 15-8 15H22c-8 0-12-7-8-15l13-21V12h-3z|M19 38h26M28 46a2 2 0 1 0 .01 0M36 "
            + "50a2 2 0 1 0 .01 0",
        ["bun"] = "M32 14c16 0 26 8 26 20 0 4-2 6-6 6H12c-4 0-6-2-6-6 0-12 10-20 26-20zM10 43h44c0 6-4 9-10 9H20c-6 "
            + "0-10-3-10-9z|M20 26l4-3M32 23h5M44 28l3 3",
        ["bowl"] = "M6 30h52c0 14-8 24-18 26H24C14 54 6 44 6 30z|M14 36h36M22 24c-3-5 3-7 0-12M33 24c-3-5 3-7 0-12M44 24c-3-5 "
            + "3-7 0-12",
        ["sword"] = "M56 6l-2 14-28 28-8-8L46 12zM12 38l14 14-4 4-5-4-7 6-5-5 6-7-4-5z|M50 12L24 40",
        ["stick"] = "M50 6l8 8-36 38-12 6 4-14z|M46 14l6 6M20 40l6 5",
        ["staff"] = "M42 6a14 14 0 1 1-10 24L12 58l-6-5 22-28A14 14 0 0 1 42 6z|M42 12a8 8 0 1 0 .01 0",
        ["shield"] = "M32 6l22 8c0 22-6 36-22 44C16 50 10 36 10 14z|M32 12v40M16 26h32",
        ["hat"] = "M6 42c8-3 10-4 12-16C20 16 26 12 32 12s12 4 14 14c2 12 4 13 12 16-6 10-46 10-52 0z|M18 34c8 5 20 5 28 0",
        ["coat"] = "M22 8h20l16 12-6 14-8-4v28H20V30l-8 4-6-14z|M32 14v44M26 8l6 8 6-8",
        ["cape"] = "M22 8h20l6 10 8 36c-8-4-10 4-16 0-5 4-11 4-16 0-6 4-8-4-16 0l8-36z|M22 10c6 6 14 6 20 0M26 20l-6 30M38 "
            + "20l6 30",
        ["boots"] = "M16 8h18v28l18 8c5 3 5 12 0 12H16z|M16 18h18M18 50h36",
        ["glasses"] = "M18 22a13 13 0 1 0 .01 0zM46 22a13 13 0 1 0 .01 0zM28 31h8v4h-8z|M18 27a8 8 0 1 0 .01 0M46 27a8 8 0 1 0 "
            + ".01 0",
        ["crown"] = "M8 50L6 18l14 12L32 10l12 20 14-12-2 32z|M10 43h44M32 32a3 3 0 1 0 .01 0",
        ["boat"] = "M6 40h52l-8 14H14zM30 8l20 26H30zM26 16v18H12z|M12 46h40",
        ["whistle"] = "M8 20h48v12H40a14 14 0 1 1-24 0H8z|M28 32a6 6 0 1 0 .01 0M44 20v12",
        ["globe"] = "M32 6a22 22 0 1 1-.01 0zM16 50h32l6 8H10z|M13 39c11-5 27-5 38 0M31 14l-8 10h5l-7 9h20l-7-9h5zM31 33v4M19 "
            + "20a1 1 0 1 0 .01 0M17 29a1 1 0 1 0 .01 0M24 12a1 1 0 1 0 .01 0M43 17a1 1 0 1 0 .01 0M47 27a1 1 0 1 0 .01 0",
        ["map"] = "M6 14l16-6 20 6 16-6v42l-16 6-20-6-16 6z|M22 8v42M42 14v42M28 24l10 10M38 24L28 34",
        ["key"] = "M20 10a14 14 0 0 1 13 19l24 22-2 7h-9v-6h-6v-6h-6l-7-7A14 14 0 1 1 20 10z|M18 19a4 4 0 1 0 .01 0",
        ["fist"] = "M12 26c0-5 7-6 8-2 0-6 9-7 10-2 1-5 10-4 10 2 1-4 9-3 9 3v14c0 9-6 15-16 15S14 52 12 44z|M20 24v12M30 "
            + "22v13M40 24v11M14 40h22",
        ["wind"] = "M6 20h32a6 6 0 1 0-6-6h-6a12 12 0 1 1 12 12H6zM6 30h42a10 10 0 1 1-10 10h6a4 4 0 1 0 4-4H6zM6 40h20a8 8 0 "
            + "1 1-8 8h6a2 2 0 1 0 2-2H6z",
        ["heart"] = "M32 56C10 42 4 30 8 19c4-11 18-12 24-1 6-11 20-10 24 1 4 11-2 23-24 37z|M18 22c-3 2-4 6-3 10",
        ["spark"] = "M32 4l5 20 20-8-14 16 17 10-21 1 3 18-12-14-14 13 3-19L4 36l17-6L9 14l18 8z",
        ["sun"] = "M32 18a14 14 0 1 1-.01 0zM29 4h6v9h-6zM29 51h6v9h-6zM4 29h9v6H4zM51 29h9v6h-9zM10 14l4-4 7 7-4 4zM43 47l4-4 "
            + "7 7-4 4zM50 10l4 4-7 7-4-4zM17 43l4 4-7 7-4-4z",
        ["bolt"] = "M36 4L12 36h16l-6 24 28-34H34z",
        ["book"] = "M6 12c10-4 20-2 26 3 6-5 16-7 26-3v40c-10-4-20-2-26 3-6-5-16-7-26-3z|M32 15v40M13 21c5-1 9 0 13 2M13 "
            + "30c5-1 9 0 13 2M38 23c4-2 8-3 13-2M38 32c4-2 8-3 13-2",
        ["eye"] = "M4 32c12-20 44-20 56 0-12 20-44 20-56 0z|M32 22a10 10 0 1 0 .01 0M32 28a4 4 0 1 0 .01 0",
        ["bag"] = "M22 18v-4a10 10 0 0 1 20 0v4c8 3 12 12 12 24 0 10-4 16-10 16H20c-6 0-10-6-10-16 0-12 4-21 12-24z|M26 "
            + "18v-4a6 6 0 0 1 12 0v4M18 38h28v12H18zM32 34v8",
        ["scroll"] = "M14 8h34c6 0 8 4 8 8v6H46v28c0 5-3 8-8 8H10c-5 0-6-3-6-8v-4h10z|M22 20h16M22 29h16M22 38h12",
        ["people"] = "M22 10a10 10 0 1 1-.01 0zM4 52c0-12 7-20 18-20s18 8 18 20zM45 16a8 8 0 1 1-.01 0zM42 34c12-3 18 6 18 "
            + "16H44c0-7-1-12-4-15z",
        ["chat"] = "M10 8h44c5 0 6 3 6 6v26c0 4-2 6-6 6H32L18 58V46h-8c-4 0-6-2-6-6V14c0-3 1-6 6-6z|M16 21h32M16 32h22",
        ["scales"] = "M29 6h6v44h12v7H17v-7h12zM8 14h48v5H8zM4 38l10-18 10 18c-3 7-17 7-20 0zM40 38l10-18 10 18c-3 7-17 7-20 0z",
        ["paw"] = "M32 30c9 0 18 10 16 19-2 7-10 5-16 5s-14 2-16-5c-2-9 7-19 16-19zM12 22c4-2 9 2 9 8s-5 8-9 5-5-11 0-13zM52 "
            + "22c5 2 4 10 0 13s-9 1-9-5 5-10 9-8zM24 8c5-1 8 5 7 10s-7 6-9 1-3-10 2-11zM40 8c5 1 4 6 2 11s-8 4-9-1 2-11 7-10z",
        ["menu"] = "M8 10h20v20H8zM36 10h20v20H36zM8 36h20v20H8zM36 36h20v20H36z",
        ["house"] = "M32 6l28 24h-8v26H12V30H4z|M26 56V40h12v16",
        ["check"] = "M8 34l9-9 10 10 21-24 9 8-29 35z",
        ["cross"] = "M12 6l20 19L52 6l7 7-19 19 19 20-7 7-20-19-20 19-7-7 19-20L5 13z",
        ["plus"] = "M26 8h12v18h18v12H38v18H26V38H8V26h18z",
        ["minus"] = "M8 26h48v12H8z",
        ["arrow"] = "M10 26h24V10l24 22-24 22V38H10z",
        ["search"] = "M26 6a20 20 0 0 1 16 32l16 15-6 6-15-16A20 20 0 1 1 26 6z|M26 14a12 12 0 1 0 .01 0",
        ["note"] = "M22 8l34-4v38a9 8 0 1 1-6-8V16l-22 3v29a9 8 0 1 1-6-8z",
        ["ticket"] = "M6 16h52v10a6 6 0 0 0 0 12v10H6V38a6 6 0 0 0 0-12z|M40 18v28M14 28h18M14 36h14",
        ["card"] = "M16 5h32a5 5 0 0 1 5 5v44a5 5 0 0 1-5 5H16a5 5 0 0 1-5-5V10a5 5 0 0 1 5-5z|M18 12h28v26H18zM32 18a7 7 0 1 "
            + "0 .01 0M20 45h24M20 52h15",
        ["totem"] = "M18 5h28v15l-4 4 4 4v12l-4 4 4 4v11H18V48l4-4-4-4V28l4-4-4-4z|M25 12a2 2 0 1 0 .01 0M39 12a2 2 0 1 0 .01 "
            + "0M24 24h16M25 35l4-3M39 35l-4-3M24 44h16M28 53h8",
    };

    /// <summary>
    /// These are plain RGB values without opacity, which Tile adds. A new colour needs no other
    /// change, since FaultOf checks and lists these keys; its name must be free of underscores.
    /// </summary>
    private static readonly Dictionary<string, uint> Colors = new()
    {
        ["gold"] = 0xF7BF45, ["orange"] = 0xF58C45, ["red"] = 0xEC5F55, ["pink"] = 0xF08AB4, ["violet"] = 0x9D7BE0,
        ["blue"] = 0x4F9CF0, ["green"] = 0x6DBB55, ["brown"] = 0xB98156, ["white"] = 0xC9D4EA,
        ["black"] = 0x5C5874, ["slate"] = 0x55628C,
    };

    /// <summary>Why an icon can't be drawn from its name; none if it can.</summary>
    public static string? FaultOf(string icon)
    {
        // The pattern wants exactly two parts: "drop_blue" fits, "drop" and "drop_light_blue" do
        // not.
        if (icon.Split('_') is not [var sign, var color])
            return $"'{icon}' is no name for an icon: it needs a sign and a colour, such as 'drop_blue'.";
        // The sign is checked before the colour, so a name that is wrong in both reports the sign
        // alone.
        if (!Has(sign))
            return $"There is no sign '{sign}' for the icon '{icon}'.";
        return Colors.ContainsKey(color) ? null
            : $"There is no colour '{color}' for the icon '{icon}'. There are {string.Join(", ", Colors.Keys)}.";
    }

    /// <summary>
    /// Looks in the table first and tries the package only when that fails, the same order in which
    /// Sign draws.
    /// </summary>
    public static bool Has(string sign) => Shapes.ContainsKey(sign) || KindOf(sign) is not null;

    /// <summary>
    /// Enum.TryParse also takes numbers, so "12" would pass as the kind with that value; the test
    /// for a leading digit prevents it. An empty name yields the default '0' and is turned down the
    /// same way. Letter case is ignored, which lets "treasurechest" find TreasureChest.
    /// </summary>
    private static MaterialIconKind? KindOf(string sign) => !char.IsAsciiDigit(sign.FirstOrDefault('0'))
        && Enum.TryParse(sign, ignoreCase: true, out MaterialIconKind kind) ? kind : null;

    /// <summary>A square picture: a tinted tile with the sign on it.</summary>
    public static SKBitmap Tile(string icon, int size)
    {
        // Expects a name that FaultOf accepts. Without an underscore parts[1] is out of range, and
        // an unknown colour throws at the lookup below.
        string[] parts = icon.Split('_');
        // SKColor reads the top byte as opacity. 0xF7BF45 becomes 0xFFF7BF45; without this the
        // tint would be fully transparent.
        var tint = new SKColor(Colors[parts[1]] | 0xFF000000);
        // The caller receives this bitmap and has to dispose of it; only the canvas and the paint
        // end with the method.
        var bitmap = new SKBitmap(size, size, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        using var paint = new SKPaint { IsAntialias = true };
        var tile = new SKRoundRect(new SKRect(0, 0, size, size), size * 0.16f);
        paint.Shader = SKShader.CreateLinearGradient(new(0, 0), new(0, size),
            [Mix(tint, SKColors.Black, 0.52f), Mix(tint, new SKColor(0x14, 0x18, 0x30), 0.78f)], SKShaderTileMode.Clamp);
        canvas.DrawRoundRect(tile, paint);
        // A soft light goes over the gradient, a little above the middle, and fades out at 0.55 of
        // the size. It uses the same rounded shape, so the corners stay clear.
        paint.Shader = SKShader.CreateRadialGradient(new(size * 0.5f, size * 0.42f), size * 0.55f,
            [tint.WithAlpha(110), tint.WithAlpha(0)], SKShaderTileMode.Clamp);
        canvas.DrawRoundRect(tile, paint);
        // With nothing before the underscore the tile stays bare, although FaultOf reports such a
        // name. The square for the sign is 0.66 of the size and sits slightly high: at 100 pixels
        // it runs from 17 to 83 across and 15 to 81 down.
        if (parts[0].Length > 0)
            Sign(canvas, parts[0], new SKRect(size * 0.17f, size * 0.15f, size * 0.83f, size * 0.81f),
                Mix(tint, SKColors.White, 0.62f), tint, Mix(tint, SKColors.Black, 0.6f));
        return bitmap;
    }

    /// <summary>A sign by itself, from light above to dark below.</summary>
    public static void Sign(SKCanvas canvas, string sign, SKRect into, SKColor light, SKColor dark, SKColor line)
    {
        // Our own shape wins where the package has one of the same name, such as "star". The two
        // sources differ in their square, 64 against 24, and a wrong number here would draw signs
        // far too large or too small. A sign that neither knows makes Value throw.
        if (Shapes.TryGetValue(sign, out string? own))
            Outline(canvas, own, 64, into, light, dark, line);
        else
            Outline(canvas, MaterialIconDataProvider.GetData(KindOf(sign)!.Value), 24, into, light, dark, line);
    }

    /// <summary>A shape that was drawn in a square of this size.</summary>
    public static void Outline(SKCanvas canvas, string shape, float square, SKRect into, SKColor light, SKColor dark,
        SKColor line)
    {
        // The first layer is the filled body, the second the lines on it. Package icons come as a
        // single path and so have only the first.
        string[] layers = shape.Split('|');
        using SKPath outline = SKPath.ParseSvgPathData(layers[0]);
        // Only the width sets the scale, so shapes keep their proportions, and a target that isn't
        // square is not filled in height. A 96 wide target and a square of 64 give 1.5: the point
        // (32, 8) lands 48 right of and 12 below the corner.
        float scale = into.Width / square;
        // The path itself is scaled, not the canvas. Shadow, gradient and line width below are
        // therefore in target pixels and look alike for both squares.
        outline.Transform(SKMatrix.CreateScaleTranslation(scale, scale, into.Left, into.Top));
        using var paint = new SKPaint { IsAntialias = true };
        paint.ImageFilter = SKImageFilter.CreateDropShadow(0, into.Width * 0.035f, into.Width * 0.03f, into.Width * 0.03f,
            new SKColor(0, 0, 0, 120));
        // The gradient spans the target's height and not the shape's, so a low sign shows just
        // part of the range from light to dark.
        paint.Shader = SKShader.CreateLinearGradient(new(into.Left, into.Top), new(into.Left, into.Bottom), [light, dark],
            SKShaderTileMode.Clamp);
        canvas.DrawPath(outline, paint);
        if (layers.Length < 2)
            return;
        using SKPath cuts = SKPath.ParseSvgPathData(layers[1]);
        // The lines need the very same matrix as the body, or they would slip off it.
        cuts.Transform(SKMatrix.CreateScaleTranslation(scale, scale, into.Left, into.Top));
        // A separate paint keeps the shadow and gradient of the body away from the lines. Their
        // width follows the target, 4.32 pixels at 96, and the opacity of the given colour is
        // replaced by 190.
        using var stroke = new SKPaint
        {
            IsAntialias = true, IsStroke = true, StrokeWidth = into.Width * 0.045f,
            StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round, Color = line.WithAlpha(190)
        };
        canvas.DrawPath(cuts, stroke);
    }
}
