/*
 * Lays out the reachable maps as a scrolling grid of buttons; pressing one starts the travel
 * through Encounters, with a callback that closes the window.
 */
namespace OrrinKRAE.Mobile;

/// <summary>Where one can be taken.</summary>
public sealed class VezozWindow(WorldEntity vezoz) : Window
{
    public override string Title => "Vezoz Teleport";

    public override void Draw(GuiRect area, Ui ui, UiContext game)
    {
        List<long> maps = game.Rules.VezozMaps;
        ui.Grid(1, area, maps.Count, 230, (i, cell) =>
        {
            string name = game.Data.Scene(maps[i]) is { Name.Length: > 0 } scene ? scene.Name : $"Map {maps[i]}";
            bool here = maps[i] == game.World.SceneEntry;
            string text = here ? $"{name}\n(here)" : name;
            // Grid hands out cells 224 high (230 less 6), so the button is 104 high, with 60 left
            // above and below.
            if (ui.Button(new GuiRect(cell.X, cell.Y + 60, cell.Width, cell.Height - 120), text, !here))
                game.Get<Encounters>().Travel(vezoz, maps[i], () => ui.Open(null));
        });
    }
}
