/*
 * Builds the text and box styles of the plain screens, along with the small textures behind them,
 * and draws frames and bars. The constructor makes everything from plain colours, so the skin is
 * usable at once. LoadArtAsync may later put pictures in: it changes the button and tab styles in
 * place, so whoever holds such a style sees the new look, and swaps the frame style whole. Round
 * makes the pixels for the flat boxes, the frame and the circle.
 */
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>The look of the plain screens: styles, colours, and the pictures behind buttons when there are any.</summary>
public sealed class Skin
{
    public const float VirtualHeight = Gui.Height;

    private const int Corner = 8;
    private const float EdgeWidth = 2;

    public static readonly Color Gold = new(1, 0.82f, 0.45f), HpColor = new(0.35f, 0.9f, 0.45f), SpColor = new(0.4f, 0.65f, 1),
        EnemyHp = new(0.95f, 0.4f, 0.35f);

    private static readonly Color Ink = new(0.22f, 0.13f, 0.04f), Ground = new(0.1f, 0.09f, 0.18f);

    private readonly Gui _gui;
    /// <summary>
    /// Not readonly, as LoadArtAsync puts another style here. It stays private, so others reach it
    /// through Frame.
    /// </summary>
    private GuiStyle _frame;

    public Skin(Gui gui)
    {
        _gui = gui;
        GuiState panel = Flat(0.09f, 0.06f, 0.14f, 0.82f, Color.White), button = Flat(0.26f, 0.18f, 0.38f, 0.95f, Color.White),
            hover = Flat(0.42f, 0.3f, 0.58f, 1, Color.White), field = Flat(0.03f, 0.02f, 0.06f, 0.9f, Color.White);
        // Flat textures are 20 wide (2 * 8 + 4). Borders of 9 on both sides hold the round corners
        // and leave 2 in the middle to stretch. A larger Corner keeps this in step, as both sizes
        // derive from it.
        var corners = new Vector2(Corner + 1);
        // The frame has larger corners: a texture of 36 with radius 12 and borders of 16, which
        // leaves 4 in the middle.
        _frame = new GuiStyle
        {
            Border = new Vector2(Corner * 2),
            Normal = new GuiState(Sprite.Of(Round(Corner * 4 + 4, Corner * 1.5f, Ground, Gold.Fade(0.7f))), Color.White)
        };
        Panel = new GuiStyle { Normal = panel, Padding = new Vector2(14, 12), Border = corners };
        Label = new GuiStyle
        {
            Size = 22, Wrap = true, Overflow = TextOverflow.Ellipsis, Normal = new GuiState(null, Color.White)
        };
        // Make copies a style as it stands, so the order counts: a base must be finished before
        // others are made from it, as Line is before Heading and RichLabel before Row.
        Line = Make(Label, style => style.Wrap = false);
        Small = Make(Label, style => (style.Size, style.Normal) = (17, new GuiState(null, new Color(0.82f, 0.78f, 0.9f))));
        Title = Make(Label, style => (style.Size, style.Bold, style.AlignX, style.AlignY, style.Normal) =
            (40, true, AlignX.Center, AlignY.Middle, new GuiState(null, Gold)));
        Center = Make(Label, style => (style.AlignX, style.AlignY) = (AlignX.Center, AlignY.Middle));
        Button = new GuiStyle
        {
            Size = 24, Overflow = TextOverflow.Ellipsis, AlignX = AlignX.Center, AlignY = AlignY.Middle, Normal = button,
            Hover = hover, Pressed = hover with { Text = Gold }, Padding = new Vector2(10, 8), Border = corners
        };
        // A copy of its own, so dressing Button later doesn't reach it. LoadArtAsync therefore
        // sets BigButton and Tab separately.
        BigButton = Make(Button, style => (style.Size, style.Bold, style.Wrap) = (30, true, true));
        Field = new GuiStyle
        {
            Size = 24, AlignY = AlignY.Middle, Normal = field, Focused = field with { Text = Gold },
            Padding = new Vector2(12, 10), Border = corners, Clips = true
        };
        Tiny = Make(Small, style => (style.Size, style.AlignX, style.AlignY, style.Wrap) =
            (13, AlignX.Center, AlignY.Middle, true));
        CountLabel = Make(Small, style => (style.Size, style.Bold, style.AlignX, style.AlignY, style.Normal) =
            (15, true, AlignX.Right, AlignY.Bottom, new GuiState(null, Color.White)));
        Heading = Make(Line, style => (style.Size, style.Bold, style.Normal) = (26, true, new GuiState(null, Gold)));
        // One state for a chosen tab, hovered and pressed too, so it looks the same under the
        // finger.
        GuiState on = hover with { Text = Gold };
        Tab = Make(Button, style => (style.Size, style.Padding, style.On, style.OnHover, style.OnPressed) =
            (20, new Vector2(4, 8), on, on, on));
        SmallCenter = Make(Small, style => (style.AlignX, style.AlignY) = (AlignX.Center, AlignY.Middle));
        Hint = Make(Small, style => (style.AlignY, style.Normal) = (AlignY.Middle, new GuiState(null, Color.White.Fade(0.45f))));
        SmallBottom = Make(Small, style => (style.AlignY, style.Overflow) = (AlignY.Bottom, TextOverflow.Run));
        RichLabel = Make(Label, style => style.Rich = true);
        Row = Make(RichLabel, style => style.AlignY = AlignY.Middle);
        Message = Make(Center, style => style.Rich = true);
        RichSmall = Make(Small, style => style.Rich = true);
    }

    /// <summary>
    /// With a radius of half the size, the rounded square becomes a full circle.
    /// </summary>
    public Texture Circle { get; } = Round(128, 64, Color.White);
    /// <summary>
    /// Null until the picture is loaded, and afterwards too if it can't be read, so callers need
    /// something else to draw.
    /// </summary>
    public Texture? CloseIcon { get; private set; }
    public GuiStyle Panel { get; }
    public GuiStyle Label { get; }

    /// <summary>For names above a bar: what goes on below would lie behind it.</summary>
    public GuiStyle Line { get; }
    public GuiStyle Small { get; }
    public GuiStyle SmallCenter { get; }
    public GuiStyle SmallBottom { get; }
    public GuiStyle Hint { get; }
    public GuiStyle Title { get; }
    public GuiStyle Center { get; }
    public GuiStyle Button { get; }
    public GuiStyle BigButton { get; }
    public GuiStyle Field { get; }
    public GuiStyle Tiny { get; }
    public GuiStyle CountLabel { get; }
    public GuiStyle Heading { get; }
    public GuiStyle Tab { get; }

    /// <summary>For the game's own texts, which may hold marks. What players write shows as it is written.</summary>
    public GuiStyle RichLabel { get; }
    public GuiStyle RichSmall { get; }
    public GuiStyle Row { get; }
    public GuiStyle Message { get; }

    /// <summary>What lies over everything else: dark enough to read on, with a fine edge.</summary>
    public void Frame(GuiRect rect) => _gui.Box(rect, _frame);

    /// <summary>
    /// The filling lies 2 inside the dark ground on each side. At a width of 104, a part of 0.5
    /// fills 50; parts outside 0 to 1 are clamped, so it can't run over.
    /// </summary>
    public void Bar(GuiRect rect, float part, Color color)
    {
        _gui.Fill(rect, Color.Black.Fade(0.6f));
        _gui.Fill(new GuiRect(rect.X + 2, rect.Y + 2, (rect.Width - 4) * Math.Clamp(part, 0, 1), rect.Height - 4), color);
    }

    /// <summary>Dresses the buttons in the game's own pictures. What is missing stays plain.</summary>
    public async Task LoadArtAsync(ContentFiles files)
    {
        // A picture that can't be read is null here, and each block below copes with that by
        // itself.
        Sprite? blue = await LoadAsync(files, "common_btn_blue_01xl"), gold = await LoadAsync(files, "common_btn_yellow_07"),
            gray = await LoadAsync(files, "common_btn_gray_01xl"), close = await LoadAsync(files, "common_btn_close_2");
        if (blue is not null)
        {
            Button.Border = new Vector2(24, 10);
            // Hover gets the picture as well, or the flat colour would come back under the
            // pointer.
            Button.Normal = Button.Hover = new GuiState(blue, Color.White);
            // Without the gold picture a pressed button keeps the blue one, and the dark text
            // alone shows the press.
            Button.Pressed = new GuiState(gold ?? blue, Ink);
        }
        if (gold is not null)
        {
            BigButton.Border = new Vector2(32, 12);
            BigButton.Normal = BigButton.Hover = new GuiState(gold, Ink);
            BigButton.Pressed = new GuiState(blue ?? gold, Color.White);
        }
        // Tabs need both pictures: gray for the others and gold for the chosen one. With one
        // missing they stay flat, where the two can be told apart.
        if (gray is not null && gold is not null)
        {
            Tab.Border = new Vector2(24, 10);
            Tab.Normal = Tab.Hover = new GuiState(gray, Color.White);
            Tab.Pressed = Tab.On = Tab.OnHover = Tab.OnPressed = new GuiState(gold, Ink);
        }
        CloseIcon = close?.Texture;
        if (await LoadAsync(files, "common_window") is { } window)
            _frame = new GuiStyle { Border = new Vector2(20, 20), Normal = new GuiState(window, Color.White) };
    }

    /// <summary>
    /// Gives null for a file that is missing, locked or not a valid picture, as far as that shows
    /// in these three exceptions. Others pass through to the caller of LoadArtAsync.
    /// </summary>
    private static async Task<Sprite?> LoadAsync(ContentFiles files, string name)
    {
        try
        {
            return Sprite.Of(Texture.FromFile(await files.ReadShippedAsync($"ui/{name}.png")));
        }
        catch (Exception exception) when (exception is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>
    /// Changes a copy, so the style it starts from stays as it was.
    /// </summary>
    private static GuiStyle Make(GuiStyle from, Action<GuiStyle> change)
    {
        GuiStyle made = from.Copy();
        change(made);
        return made;
    }

    /// <summary>One colour with round corners.</summary>
    private static GuiState Flat(float r, float g, float b, float a, Color text) =>
        new(Sprite.Of(Round(Corner * 2 + 4, Corner, new Color(r, g, b, a))), text);

    /// <summary>
    /// Paints a rounded square pixel by pixel, with soft corners and, if given, an edge in a second
    /// colour. Without an edge colour both mixed colours are the same, so the mixing has no effect.
    /// </summary>
    private static Texture Round(int size, float radius, Color color, Color? edge = null)
    {
        byte[] pixels = new byte[size * size * 4];
        for (int y = 0; y < size; y++)
        {
            for (int x = 0; x < size; x++)
            {
                var at = new Vector2(x + 0.5f, y + 0.5f);
                // Distance from the pixel's centre to the nearest point of the inner square that
                // lies radius inside. For size 20 and radius 8 that square runs from 8 to 12. The
                // corner pixel is about 10.6 away and becomes clear; the one beside it along the
                // middle of a side, at 7.5, gets half cover.
                float distance = Vector2.Distance(at, Vector2.Clamp(at, new Vector2(radius), new Vector2(size - radius)));
                // The edge colour fades in over one pixel and is full from radius - 1 outwards.
                // With radius 12, a distance of 10 is still the inner colour, 10.5 is half and
                // half, and 11 is all edge.
                Color here = Color.Mix(color, edge ?? color, Math.Clamp(distance - radius + EdgeWidth, 0, 1));
                // Four bytes per pixel, row after row. The colour is premultiplied after fading,
                // so its parts match the final alpha.
                BitConverter.TryWriteBytes(pixels.AsSpan((y * size + x) * 4),
                    here.Fade(Math.Clamp(radius - distance, 0, 1)).Premultiplied);
            }
        }
        return new Texture(size, size, pixels);
    }
}
