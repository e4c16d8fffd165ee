/*
 * Draws pictures of the game world into a folder, without a server. Draw goes through the scenes
 * of server.json, takes the spots wanted there from the arguments or from Raster, loads the scene,
 * and fills a fresh WorldState with the inhabitants that Units makes up. At each spot it puts a
 * player there, lets a number of frames pass while the map streams in, and has Save write a PNG.
 * The local Wait turns asynchronous loads into blocking ones while the window goes on stepping.
 */
using System.Text.Json;
using SkiaSharp;

namespace OrrinKRAE.Bench;

/// <summary>
/// The world as a player meets it, at spots that nobody chose: a raster over every place, or points that are named.
/// </summary>
public static class PlaceSheet
{
    private const int Frames = 40;
    private const float Step = 24, DefaultZoom = 16;

    /// <param name="spots">Entry of the place, x and z, perhaps a zoom: "102:26:46:16". None takes a raster.</param>
    public static void Draw(string content, string folder, int width, int height, string[] spots)
    {
        Directory.CreateDirectory(folder);
        using var host = new Host(new ContentFiles(content, "none"), new Settings(null));
        using var window = new Window(host, "places", width, height);
        GameDataStore data = Wait(GameDataStore.LoadAsync(host.Files));
        using JsonDocument server = JsonDocument.Parse(File.ReadAllBytes(Path.Combine(content, "data", "server.json")));
        var view = new WorldView(host);
        foreach (JsonElement place in server.RootElement.GetProperty("scenes").EnumerateArray())
        {
            int entry = place.GetProperty("entry").GetInt32();
            NavGrid grid = Wait(data.LoadNavAsync(entry))!;
            // Named spots are kept only for the place whose entry they begin with. "102:26:46" has
            // three parts, so it means x 26 and z 46 in place 102 at the default zoom of 16.
            List<(Vector2 At, float Zoom)> wanted = [.. spots.Length == 0
                ? Raster(grid)
                : spots.Select(spot => spot.Split(':')).Where(spot => int.Parse(spot[0]) == entry)
                    .Select(spot => (new Vector2(float.Parse(spot[1]), float.Parse(spot[2])),
                        spot.Length > 3 ? float.Parse(spot[3]) : DefaultZoom))];
            // Skipped before the scene is loaded, which spares the loading of places that nobody
            // asked for.
            if (wanted.Count == 0)
                continue;
            view.Clear();
            view.Map.Show(grid);
            view.UseSky(Wait(view.Map.LoadSceneAsync(data.Scene(entry)!.Resource)) ?? false);
            var world = new WorldState(() => host.Clock.Real);
            foreach (WorldEntity unit in Units(place, grid))
                world.Entities[unit.Uid] = unit;
            foreach (var (at, zoom) in wanted)
            {
                // Where the grid knows no height to walk on, the player stands at 0.
                var focus = new Vector3(at.X, grid.WalkHeight(at.X, at.Y, 0) ?? 0, at.Y);
                // Takes the place of the player from the spot before. Units counts from 10, so uid
                // 1 is never one of the inhabitants.
                world.Entities[1] = new WorldEntity
                {
                    Uid = 1, Kind = WorldEntity.Player, TemplateId = 1000, Name = "Somebody",
                    Gender = 2, Hp = 80, MaxHp = 100, Level = 3, X = focus.X, Y = focus.Y, Z = focus.Z, Face = 200
                };
                view.Zoom = zoom;
                // Replaces the callback of the spot before; each one keeps its own focus.
                host.Tick = () =>
                {
                    view.Map.Stream(focus);
                    view.Sync(world, data, focus, 0, 0);
                };
                for (int i = 0; i < Frames; i++)
                {
                    // 40 frames of 0.05 make two seconds of game time. The short sleep adds real
                    // time, which loading in the background needs.
                    window.Step(0.05);
                    Thread.Sleep(2);
                }
                Save(window, Path.Combine(folder, $"{entry}-{at.X:0}-{at.Y:0}.png"));
            }
        }

        // Stepping lets loads finish that need the frame loop. GetResult then throws the task's
        // own exception, not one wrapped in an AggregateException.
        T Wait<T>(Task<T> task)
        {
            while (!task.IsCompleted)
                window.Step(0.016);
            return task.GetAwaiter().GetResult();
        }
    }

    private static IEnumerable<(Vector2, float)> Raster(NavGrid grid)
    {
        // Begins half a step in, so the spots lie in the middle of their squares: 12, 36, 60 and
        // so on. Those for which the grid's Base gives false are left out.
        for (float z = Step / 2; z < grid.Height; z += Step)
        {
            for (float x = Step / 2; x < grid.Width; x += Step)
            {
                if (grid.Base((int)x, (int)z).Item1)
                    yield return (new Vector2(x, z), DefaultZoom);
            }
        }
    }

    /// <summary>Everybody who lives in a place, as the server would send them.</summary>
    private static IEnumerable<WorldEntity> Units(JsonElement place, NavGrid grid)
    {
        long uid = 10;
        // The fixed seed puts the monsters at the same spots in each run, so that pictures can be
        // compared. It holds only while the draws below keep their order.
        var random = new Random(3);
        WorldEntity Unit(int kind, JsonElement template, float x, float z, float face) => new()
        {
            Uid = uid++, Kind = kind, TemplateId = template.GetInt64(), Hp = 100, MaxHp = 100, Level = 3, X = x,
            Y = grid.WalkHeight(x, z, 0) ?? 0, Z = z, Face = face,
        };
        foreach (string kind in (string[])["stands", "portals"])
        {
            foreach (JsonElement stand in place.GetProperty(kind).EnumerateArray())
                yield return Unit(WorldEntity.Npc, stand.GetProperty("npc"),
                    stand.GetProperty("x").GetSingle(), stand.GetProperty("z").GetSingle(),
                    stand.TryGetProperty("yaw", out JsonElement yaw) ? yaw.GetSingle() : 180);
        }
        foreach (JsonElement spawn in place.GetProperty("spawns").EnumerateArray())
        {
            for (int i = 0; i < spawn.GetProperty("count").GetInt32(); i++)
            {
                // A random direction and a distance below the radius. A draw of 0.25 is a quarter
                // turn, with sine 1 and cosine 0, so the monster stands off along x alone. As the
                // distance is drawn evenly, they gather more thickly towards the middle.
                var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
                float away = spawn.GetProperty("radius").GetSingle() * random.NextSingle();
                yield return Unit(WorldEntity.Monster, spawn.GetProperty("creature"),
                    spawn.GetProperty("x").GetSingle() + sin * away, spawn.GetProperty("z").GetSingle() + cos * away,
                    random.Next(360));
            }
        }
    }

    private static void Save(Window window, string file)
    {
        using SKImage picture = ScreenSheet.Shot(window);
        using FileStream target = File.Create(file);
        picture.Encode(SKEncodedImageFormat.Png, 100).SaveTo(target);
    }
}
