using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>The look of the plain screens: styles, colours, and the pictures behind buttons when there are any.</summary>
public sealed class Skin
{
    public const float VirtualHeight = 720;

    public static readonly Color Gold = new(1, 0.82f, 0.45f), HpColor = new(0.35f, 0.9f, 0.45f), SpColor = new(0.4f, 0.65f, 1), EnemyHp = new(0.95f, 0.4f, 0.35f);

    private static readonly Color Ink = new(0.22f, 0.13f, 0.04f), Ground = new(0.16f, 0.2f, 0.37f);

    private readonly Gui _gui;
    private GuiStyle? _frame;

    public Skin(Gui gui)
    {
        _gui = gui;
        GuiState panel = Flat(0.09f, 0.06f, 0.14f, 0.82f, Color.White), button = Flat(0.26f, 0.18f, 0.38f, 0.95f, Color.White), hover = Flat(0.42f, 0.3f, 0.58f, 1, Color.White), field = Flat(0.03f, 0.02f, 0.06f, 0.9f, Color.White);
        Panel = new GuiStyle { Normal = panel, Padding = new Vector2(14, 12) };
        Label = new GuiStyle { Size = 22, Wrap = true, Normal = new GuiState(null, Color.White) };
        Line = Make(Label, style => style.Wrap = false);
        Small = Make(Label, style => (style.Size, style.Normal) = (17, new GuiState(null, new Color(0.82f, 0.78f, 0.9f))));
        Title = Make(Label, style => (style.Size, style.Bold, style.AlignX, style.AlignY, style.Normal) = (40, true, AlignX.Center, AlignY.Middle, new GuiState(null, Gold)));
        Center = Make(Label, style => (style.AlignX, style.AlignY) = (AlignX.Center, AlignY.Middle));
        Button = new GuiStyle { Size = 24, AlignX = AlignX.Center, AlignY = AlignY.Middle, Normal = button, Hover = hover, Pressed = hover with { Text = Gold }, Padding = new Vector2(10, 8) };
        BigButton = Make(Button, style => (style.Size, style.Bold) = (30, true));
        Field = new GuiStyle { Size = 24, AlignY = AlignY.Middle, Normal = field, Focused = field with { Text = Gold }, Padding = new Vector2(12, 10), Clips = true };
        Tiny = Make(Small, style => (style.Size, style.AlignX, style.AlignY, style.Wrap) = (13, AlignX.Center, AlignY.Middle, true));
        CountLabel = Make(Small, style => (style.Size, style.Bold, style.AlignX, style.AlignY, style.Normal) = (15, true, AlignX.Right, AlignY.Bottom, new GuiState(null, Color.White)));
        Heading = Make(Label, style => (style.Size, style.Bold, style.Normal) = (26, true, new GuiState(null, Gold)));
        Tab = Make(Button, style => (style.Size, style.On, style.OnHover, style.OnPressed) = (20, hover with { Text = Gold }, hover with { Text = Gold }, hover with { Text = Gold }));
        SmallCenter = Make(Small, style => (style.AlignX, style.AlignY) = (AlignX.Center, AlignY.Middle));
        SmallBottom = Make(Small, style => style.AlignY = AlignY.Bottom);
        RichLabel = Make(Label, style => style.Rich = true);
        RichSmall = Make(Small, style => style.Rich = true);
    }

    public Texture Circle { get; } = MakeCircle(128);
    public Texture? CloseIcon { get; private set; }
    public GuiStyle Panel { get; }
    public GuiStyle Label { get; }

    /// <summary>For names above a bar: what goes on below would lie behind it.</summary>
    public GuiStyle Line { get; }
    public GuiStyle Small { get; }
    public GuiStyle SmallCenter { get; }
    public GuiStyle SmallBottom { get; }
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

    public float Scale => _gui.Scale;

    public float Width => _gui.Width;

    /// <summary>What lies over everything else: dark enough to read on, with a fine edge.</summary>
    public void Frame(GuiRect rect)
    {
        if (_frame is not null)
        {
            _gui.Box(rect, _frame);
            return;
        }
        _gui.Fill(new GuiRect(rect.X - 2, rect.Y - 2, rect.Width + 4, rect.Height + 4), Gold.Fade(0.7f));
        _gui.Fill(rect, Ground);
        _gui.Box(rect, Panel);
    }

    public void Bar(GuiRect rect, float part, Color color)
    {
        _gui.Fill(rect, Color.Black.Fade(0.6f));
        _gui.Fill(new GuiRect(rect.X + 2, rect.Y + 2, (rect.Width - 4) * Math.Clamp(part, 0, 1), rect.Height - 4), color);
    }

    /// <summary>Dresses the buttons in the game's own pictures. What is missing stays plain.</summary>
    public async Task LoadArtAsync(ContentFiles files)
    {
        Sprite? blue = await LoadAsync(files, "common_btn_blue_01xl"), gold = await LoadAsync(files, "common_btn_yellow_07"), gray = await LoadAsync(files, "common_btn_gray_01xl"), close = await LoadAsync(files, "common_btn_close_2");
        if (blue is not null)
        {
            Button.Border = new Vector2(24, 10);
            Button.Normal = Button.Hover = new GuiState(blue, Color.White);
            Button.Pressed = new GuiState(gold ?? blue, Ink);
        }
        if (gold is not null)
        {
            BigButton.Border = new Vector2(32, 12);
            BigButton.Normal = BigButton.Hover = new GuiState(gold, Ink);
            BigButton.Pressed = new GuiState(blue ?? gold, Color.White);
        }
        if (gray is not null && gold is not null)
        {
            Tab.Border = new Vector2(24, 10);
            Tab.Normal = Tab.Hover = new GuiState(gray, Color.White);
            Tab.Pressed = Tab.On = Tab.OnHover = Tab.OnPressed = new GuiState(gold, Ink);
        }
        CloseIcon = close?.Texture;
        if (await LoadAsync(files, "common_window") is { } window)
            _frame = new GuiStyle { Border = new Vector2(20, 20), Normal = new GuiState(window, Color.White) };
        if (await LoadAsync(files, "common_panel") is { } panel)
            (Panel.Border, Panel.Normal) = (new Vector2(14, 14), new GuiState(panel, Color.White));
    }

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

    private static GuiStyle Make(GuiStyle from, Action<GuiStyle> change)
    {
        GuiStyle made = from.Copy();
        change(made);
        return made;
    }

    private static GuiState Flat(float r, float g, float b, float a, Color text)
    {
        uint pixel = new Color(r, g, b, a).Premultiplied;
        return new GuiState(Sprite.Of(new Texture(1, 1, BitConverter.GetBytes(pixel))), text);
    }

    private static Texture MakeCircle(int size)
    {
        byte[] pixels = new byte[size * size * 4];
        for (int y = 0; y < size; y++)
        {
            for (int x = 0; x < size; x++)
            {
                float alpha = Math.Clamp(size / 2f - Vector2.Distance(new Vector2(x + 0.5f, y + 0.5f), new Vector2(size / 2f)), 0, 1);
                BitConverter.TryWriteBytes(pixels.AsSpan((y * size + x) * 4), Color.White.Fade(alpha).Premultiplied);
            }
        }
        return new Texture(size, size, pixels);
    }
}
