
namespace OrrinKRAE.Mobile.Tests;

/// <summary>Somebody with good eyes before plain pages and windows, who complains about what stands in a wrong place.</summary>
public static class PlainReader
{
    /// <summary>
    /// In units of the canvas. Nobody sees what lies so little over an edge, what is that faint is no ground, nobody reads what
    /// is lower, so much of two labels may lie over one another, and what is nearer stands side by side.
    /// </summary>
    private const float Touch = 2.5f, Faint = 0.2f, Lowest = 16, Line = 21, Near = 30;

    public static void Look(Gui gui, Host host, bool page = false)
    {
        List<Piece> all = See(gui, host);
        var canvas = new GuiRect(0, 0, gui.Width, Gui.Height);
        Reader.AllIsWell(Complaints(all, canvas).Concat(page ? OfPage(all, canvas) : []));
    }

    /// <summary>
    /// What is drawn keeps to its window and its list, and lies on another thing or beside it, never on its edge. Only numbers
    /// stand on what they count.
    /// </summary>
    private static IEnumerable<string> Complaints(List<Piece> all, GuiRect canvas)
    {
        GuiRect window = canvas;
        List<Piece> grounds = [], words = [], buttons = [];
        foreach (Piece piece in all)
        {
            var (text, place, list) = piece;
            if (Holds(place, canvas))
            {
                // It hides all that was there before. A window's frame comes next.
                grounds.Clear();
                words.Clear();
                buttons.Clear();
                window = default;
                continue;
            }
            if (window == default)
                window = text.Length == 0 ? place : canvas;
            if (!Holds(window, place))
                yield return $"{piece} leaves its window";
            if (place.X < list.X - Touch || place.Right > list.Right + Touch
                || (place.Y < list.Y - Touch && place.Height < list.Height))
                yield return $"{piece} is cut off by its list";
            if (!Holds(window, list) && list != canvas)
                yield return $"The list of {piece} leaves its window";
            foreach (Piece ground in grounds.Where(ground => Crosses(ground.Place, ground.List == list ? place : list)))
                yield return $"{piece} lies on the edge of {ground}";
            if (text.Length == 0)
            {
                grounds.Add(piece);
                continue;
            }
            if (place.Width < Lowest || place.Height < Lowest)
                yield return $"{piece} has no room";
            // A page's title has room at both sides.
            if (!text.All(char.IsDigit) && place.Width < canvas.Width)
            {
                foreach (Piece word in words.Where(word => Meet(word.Place, place, 1, Line)))
                    yield return $"{piece} stands on {word}";
                words.Add(piece);
            }
            if (!grounds.Exists(ground => ground.Place == place))
                continue;
            foreach (Piece button in buttons.Where(button => button.List == list && Meet(button.Place, place, -Near, Touch)
                && (button.Place.Y, button.Place.Height) != (place.Y, place.Height)))
                yield return $"{piece} is not level with {button}";
            buttons.Add(piece);
        }
    }

    /// <summary>A page hides the world, and each of its rows stands in the middle.</summary>
    private static IEnumerable<string> OfPage(List<Piece> all, GuiRect canvas)
    {
        const float Row = 100;
        if (all.Count > 0 && all[0].Place != canvas)
            yield return "One sees through the page.";
        Piece[] parts = [.. all.Where(piece => piece.Place.Height < Row && piece.List == canvas)];
        foreach (Piece piece in parts)
        {
            GuiRect[] row = [.. parts.Select(part => part.Place).Where(place => Meet(place, piece.Place, -canvas.Width, 0))];
            if (MathF.Abs(row.Min(place => place.X) + row.Max(place => place.Right) - canvas.Width) > Touch)
                yield return $"{piece} does not stand in the middle";
        }
    }

    private static bool Holds(in GuiRect outer, in GuiRect inner) => inner.X >= outer.X - Touch && inner.Y >= outer.Y - Touch
        && inner.Right <= outer.Right + Touch && inner.Bottom <= outer.Bottom + Touch;

    private static bool Crosses(in GuiRect one, in GuiRect other) =>
        Meet(one, other, Touch, Touch) && !Holds(one, other) && !Holds(other, one);

    private static bool Meet(in GuiRect one, in GuiRect other, float width, float height) =>
        MathF.Min(one.Right, other.Right) - MathF.Max(one.X, other.X) > width
        && MathF.Min(one.Bottom, other.Bottom) - MathF.Max(one.Y, other.Y) > height;

    private static List<Piece> See(Gui gui, Host host)
    {
        var seen = new List<Piece>();
        void Take(string text, Box place)
        {
            GuiRect list = gui.Clip;
            float top = Gui.Height - place.Top / gui.Scale;
            // A list's last row may go on behind its edge.
            if (gui.Tint.A > Faint)
                seen.Add(new Piece(text, new GuiRect(place.Left / gui.Scale, top, place.Width / gui.Scale,
                    MathF.Min(place.Height / gui.Scale, MathF.Max(Lowest, list.Bottom - top))), list));
        }
        (gui.Said, gui.Drawn) = (Take, (_, place) => Take("", place));
        host.Draw();
        (gui.Said, gui.Drawn) = (null, null);
        return seen;
    }

    /// <param name="Text">None for a picture or a ground.</param>
    /// <param name="List">Or the whole canvas.</param>
    private readonly record struct Piece(string Text, GuiRect Place, GuiRect List)
    {
        public override string ToString() => $"'{Text}' ({Place.X:0} {Place.Y:0} {Place.Width:0} {Place.Height:0})";
    }
}
