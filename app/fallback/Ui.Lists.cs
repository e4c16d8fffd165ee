namespace OrrinKRAE.Mobile;

/// <summary>
/// What scrolls in plain windows, by drag and by wheel. Each window counts its own lists, and finds them again as it left them.
/// </summary>
public sealed partial class Ui
{
    private const float DragSlop = 14, WheelStep = 60;

    private readonly Dictionary<(Type? Window, int List), float> _scrolls = [];
    private (Type? Window, int List)? _dragged;
    private float _dragTravel;

    /// <param name="id">Unique in its window.</param>
    public void List(int id, GuiRect area, int count, float rowHeight, Action<int, GuiRect> row)
    {
        float height = count * rowHeight, offset = Scroll(id, area, height, fromEnd: false);
        Gui.BeginClip(area);
        int last = Math.Min(count - 1, (int)MathF.Floor((area.Height + offset) / rowHeight));
        for (int i = Math.Max(0, (int)MathF.Floor(offset / rowHeight)); i <= last; i++)
            row(i, new GuiRect(0, i * rowHeight - offset, area.Width, rowHeight));
        Gui.EndClip();
    }

    public void Grid(int id, GuiRect area, int count, float cell, Action<int, GuiRect> draw)
    {
        int perRow = Math.Max(1, (int)MathF.Floor(area.Width / cell));
        List(id, area, (count + perRow - 1) / perRow, cell, (row, place) =>
        {
            for (int i = 0; i < perRow && i + row * perRow < count; i++)
                draw(i + row * perRow, new GuiRect(place.X + cell * i + 3, place.Y + 3, cell - 6, cell - 6));
        });
    }

    /// <summary>A text of any length.</summary>
    /// <param name="fromEnd">The end shows first, and stays in sight when more is said.</param>
    public void Text(int id, GuiRect area, string text, GuiStyle style, bool fromEnd = false)
    {
        var room = new GuiRect(0, 0, area.Width - 12, 0);
        room = room with { Height = MathF.Max(area.Height, Gui.HeightOf(text, style, room.Width)) };
        float offset = Scroll(id, area, room.Height, fromEnd);
        Gui.BeginClip(area);
        Gui.Label(room with { Y = -offset }, text, style);
        Gui.EndClip();
    }

    /// <summary>Something else is shown there now: it begins at its beginning.</summary>
    public void ShowTop(int id) => _scrolls.Remove((_window?.GetType(), id));

    /// <summary>Gives how much has gone out at the top, and shows where one is.</summary>
    private float Scroll(int id, GuiRect area, float height, bool fromEnd)
    {
        var list = (_window?.GetType(), id);
        float most = MathF.Max(0, height - area.Height), offset = _scrolls.GetValueOrDefault(list);
        if (fromEnd)
            offset = most - offset;
        GuiEvent now = Gui.Event;
        switch (now.Kind)
        {
            case GuiEventKind.Press when Gui.EventIn(area):
                (_dragged, _dragTravel) = (list, 0);
                break;
            case GuiEventKind.Drag when _dragged == list:
                offset -= now.Delta.Y;
                _dragTravel += MathF.Abs(now.Delta.Y);
                Gui.Use();
                break;
            case GuiEventKind.Release when _dragged == list:
                _dragged = null;
                if (_dragTravel > DragSlop)
                    Gui.Use();
                break;
            case GuiEventKind.Wheel when Gui.EventIn(area):
                offset += now.Delta.Y * WheelStep;
                Gui.Use();
                break;
        }
        offset = Math.Clamp(offset, 0, most);
        _scrolls[list] = fromEnd ? most - offset : offset;
        if (most > 0)
        {
            float thumb = MathF.Max(30, area.Height * area.Height / height);
            Gui.Fill(new GuiRect(area.Right - 5, area.Y + (area.Height - thumb) * offset / most, 4, thumb),
                Color.White.Fade(0.25f));
        }
        return offset;
    }
}
