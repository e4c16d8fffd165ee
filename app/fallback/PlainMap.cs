/*
 * Converts between world positions, picture coordinates from 0 to 1, and places on the screen.
 * Draw cuts out 1 / zoom of the picture around the player, puts the dots on it and returns the
 * tapped world point, or null without a tap or a picture. Picture coordinates grow upwards and the
 * screen's downwards, hence the "1 -" in both directions.
 */
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>Draws a piece of the scene's map with everybody on it, and says where one tapped.</summary>
public static class PlainMap
{
    private static readonly Color SelfColor = new(1, 0.85f, 0.3f);

    public static Vector3? Draw(GuiRect rect, Ui ui, UiContext game, float zoom)
    {
        Gui gui = ui.Gui;
        gui.Fill(rect, Color.Black.Fade(0.6f));
        Vector3 self = game.Player.Position;
        if (game.Data.Minimap(game.World.SceneEntry) is not { } info)
        {
            gui.Label(rect, "No map", ui.Skin.Tiny);
            return null;
        }
        if (game.Maps.Get(info.Image) is not { } picture)
        {
            gui.Label(rect, "...", ui.Skin.Tiny);
            return null;
        }
        float side = 1 / zoom;
        // Keeps the cut within the picture: at zoom 3 a player at 0.9 would start it at 0.73, but
        // it is held at 0.67.
        Vector2 corner = Vector2.Clamp(info.Uv(self) - new Vector2(side / 2), Vector2.Zero, new Vector2(1 - side));
        gui.Picture(rect, picture, new Vector4(corner.X, corner.Y, side, side));
        float size = Math.Clamp(rect.Width / 30, 6, 14);
        void Dot(Vector3 point, Color color, float dot)
        {
            Vector2 at = (info.Uv(point) - corner) / side;
            var place = new Vector2(rect.X + at.X * rect.Width, rect.Y + (1 - at.Y) * rect.Height);
            if (!rect.Contains(place))
                return;
            gui.Tint = color;
            gui.Picture(new GuiRect(place.X - dot / 2, place.Y - dot / 2, dot, dot), ui.Skin.Circle);
        }
        foreach (MapDot dot in game.Get<MapDots>().All)
            Dot(dot.At, dot.Color, size * dot.Size);
        Dot(self, SelfColor, size * 1.4f);
        gui.Tint = Color.White;
        if (!gui.Button(rect, ""))
            return null;
        Vector2 tapped = gui.Event.Position;
        // The map knows no heights, so the point takes the player's own.
        return info.World(new Vector2(corner.X + (tapped.X - rect.X) / rect.Width * side,
            corner.Y + side * (1 - (tapped.Y - rect.Y) / rect.Height)), self.Y);
    }
}
