/*
 * Fits the largest square into the window, centred sideways, shows the whole map there at zoom 1,
 * and turns a tap into a walk order before closing the window.
 */
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>The whole map; a tap walks there.</summary>
public sealed class MapWindow : Window
{
    public override string Title => "Map";

    public override Vector2 Size => new(700, 700);

    public override void Draw(GuiRect area, Ui ui, UiContext game)
    {
        float side = MathF.Min(area.Width, area.Height);
        if (PlainMap.Draw(new GuiRect(area.X + (area.Width - side) / 2, area.Y, side, side), ui, game, 1) is not { } point)
            return;
        game.Player.MoveTo(point);
        ui.Open(null);
    }
}
