using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>
/// The whole country, with every city that somebody's service reaches. One can pull it, and a tap on a city goes there.
/// </summary>
/// <param name="guide">Who takes one there; nobody does when the map is only looked at.</param>
public sealed class RozodMapPanel(UiContext game, WorldEntity? guide) : UiPanel<WorldMapWindowView>
{
    private const int MapWidth = 4000, MapHeight = 3600, CellSize = 200, Columns = 20, FallbackPerRow = 5, FallbackGap = 400;

    protected override void Bind(WorldMapWindowView view)
    {
        view.Close.OnTap(Close);
        LayoutRect? land = view.Land?.Centre();
        land?.SizeDelta = new Vector2(MapWidth, MapHeight);
        view.Places.Cities.Show(game.Rules.VezozMaps, ShowCity);
        When(() => game.World.SceneEntry, scene =>
        {
            int here = game.Rules.VezozMaps.IndexOf(scene);
            view.Places.Here.Show(here >= 0);
            if (here < 0)
                return;
            Vector2 place = Position(here);
            view.Places.Here?.Object.Rect!.FromMiddle().Position = place;
            land?.Position = -place;
        });
    }

    private void ShowCity(CityView city, long scene, int index)
    {
        city.View?.RootRect.FromMiddle().Position = Position(index);
        city.Name.Say(game.Data.Scene(scene) is { Name.Length: > 0 } known ? known.Name : $"Map {scene}");
        if (game.Rules.WorldMapIcon(scene) is { Length: > 0 } picture)
            city.Picture.Picture(picture);
        city.Travel.OnTap(() => Teleport(scene));
    }

    /// <summary>Counted from the middle of the map: by the city's cell, or side by side where it has none.</summary>
    private Vector2 Position(int index)
    {
        int count = game.Rules.VezozMaps.Count, cell = game.Rules.WorldMapTag(game.Rules.VezozMaps[index]) - 1;
        if (cell >= 0)
            return new Vector2(cell % Columns * CellSize - (MapWidth - CellSize) / 2,
                (MapHeight - CellSize) / 2 - cell / Columns * CellSize);
        int rows = (count + FallbackPerRow - 1) / FallbackPerRow;
        return new Vector2(index % FallbackPerRow - (Math.Min(count, FallbackPerRow) - 1) / 2f,
            (rows - 1) / 2f - index / FallbackPerRow) * FallbackGap;
    }

    private void Teleport(long scene)
    {
        if (scene == game.World.SceneEntry)
            game.Toast("You are already here.");
        else if (guide is null)
            game.Toast("Talk to a Vezoz to teleport.");
        else
            game.Get<Encounters>().Travel(guide, scene, Close);
    }
}
