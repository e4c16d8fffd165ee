/*
 * Draws the controls that several plain windows share, on top of Gui and in the styles of Skin.
 * They are called every frame and report a press through their return value. The caller keeps
 * texts and selections, passes them in and stores what comes back. Gui's Enabled and Tint apply to
 * later drawing too, so Button restores the first and Choice leaves the second white.
 */
using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>What several plain windows show and press.</summary>
public sealed partial class Ui
{
    public bool Button(GuiRect rect, string text, bool enabled = true, bool each = false)
    {
        bool before = Gui.Enabled;
        // Combined with the current state, so a button can't become enabled where everything is
        // disabled.
        Gui.Enabled &= enabled;
        bool clicked = Gui.Button(rect, text, Skin.Button, each);
        Gui.Enabled = before;
        return clicked;
    }

    /// <summary>A line to write in. While it is empty it says what for.</summary>
    public string Field(GuiRect rect, string text, int most, string hint)
    {
        // The hint goes by the returned text, so it is gone in the frame where the first letter
        // arrives.
        text = Gui.TextField(rect, text, most, Skin.Field);
        if (text.Length == 0)
            Gui.Label(new GuiRect(rect.X + 16, rect.Y, rect.Width - 24, rect.Height), hint, Skin.Hint);
        return text;
    }

    public int Tabs(GuiRect rect, IReadOnlyList<string> names, int selected)
    {
        for (int i = 0; i < names.Count; i++)
        {
            float width = rect.Width / names.Count;
            if (Gui.Toggle(new GuiRect(rect.X + width * i + 2, rect.Y, width - 4, rect.Height), i == selected, names[i],
                Skin.Tab))
                selected = i;
        }
        return selected;
    }

    /// <summary>A row that can be the chosen one. True when it has just been chosen.</summary>
    /// <param name="text">May hold marks.</param>
    public bool Choice(GuiRect row, bool chosen, string text)
    {
        // The toggle has no text, as the label is drawn over it in a style that reads marks.
        bool now = Gui.Toggle(new GuiRect(row.X, row.Y + 2, row.Width - 8, row.Height - 6), chosen, "", Skin.Tab);
        Gui.Tint = chosen ? Skin.Tab.On.Text : Color.White;
        Gui.Label(new GuiRect(row.X + 12, row.Y + 2, row.Width - 30, row.Height - 6), text, Skin.Row);
        Gui.Tint = Color.White;
        // Tapping the row that is already chosen gives false, so callers act on a change alone.
        return now && !chosen;
    }

    /// <summary>A square with a picture. True when it was tapped.</summary>
    public bool Slot(GuiRect rect, string? picture, string text, long count = 0, Color? frame = null, bool selected = false)
    {
        // The inner square is 2 smaller on each side, so what remains of this one is the border.
        // Gold for a selected slot goes before the given frame colour.
        Gui.Fill(rect, selected ? Skin.Gold : frame ?? new Color(0.45f, 0.38f, 0.6f));
        Gui.Fill(rect.Shrink(2), new Color(0.07f, 0.05f, 0.11f));
        if (_icons.Get(picture) is { } icon)
            Gui.Picture(rect.Shrink(4), icon, keepAspect: true);
        else if (text.Length > 0)
            Gui.Label(rect.Shrink(4), text, Skin.Tiny);
        // A single thing shows no number.
        if (count > 1)
            Gui.Label(new GuiRect(rect.X, rect.Bottom - 22, rect.Width - 4, 20), Digits(count), Skin.CountLabel);
        return Gui.Button(rect, "");
    }

    /// <summary>A thing by its picture, its quality and how many there are. True when it was tapped.</summary>
    public bool Item(GuiRect rect, ItemRow? item, long count = 1, bool selected = false) =>
        Slot(rect, item?.Icon, item?.Name ?? "", count, QualityColor(item?.Quality ?? 0), selected);

    /// <summary>
    /// Qualities outside 2 to 6 get the pale grey, as does a missing item, which Item passes as 0.
    /// </summary>
    public static Color QualityColor(int quality) => quality switch
    {
        2 => new Color(0.35f, 0.85f, 0.4f),
        3 => new Color(0.35f, 0.6f, 1),
        4 => new Color(0.75f, 0.45f, 1),
        5 => new Color(1, 0.6f, 0.2f),
        6 => new Color(1, 0.3f, 0.3f),
        _ => new Color(0.82f, 0.82f, 0.85f),
    };

    public void Cooldown(GuiRect rect, long end, long total)
    {
        long left = end - Wording.NowMs;
        if (left < 1)
            return;
        // A total below 1 covers the whole square instead of dividing by zero. With 2500 of 10000
        // left, the shade covers the bottom quarter.
        float part = total < 1 ? 1 : Math.Clamp(left / (float)total, 0, 1);
        Gui.Fill(new GuiRect(rect.X, rect.Y + rect.Height * (1 - part), rect.Width, rect.Height * part), Color.Black.Fade(0.6f));
        // Seconds are rounded up: 1001 ms shows 2 and the last millisecond still 1, so 0 doesn't
        // appear.
        Gui.Label(rect, Digits((left + 999) / 1000), Skin.Center);
    }

    private static string Digits(long value) => value.ToString(CultureInfo.InvariantCulture);
}
