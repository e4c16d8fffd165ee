/*
 * Draws a moving window of the scene's map with the player's arrow and a dot for each person in
 * view. Watches set up in Bind keep the scene, position and channel texts, while Update redraws
 * the map. ShowPicture has to go first: it sets _window, from which ToLocal works out where the
 * arrow and dots belong, and only when it returns true are _info and _area sure to be there.
 */
using System.Globalization;
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>A window onto the scene's map, with everybody around. A tap opens the whole map.</summary>
public sealed class MiniMapHud(UiContext game) : UiPart<MiniMapView>
{
    private const string DotSprite = "common_white_yuan_40";
    private const int DefaultLine = 1;
    /// <summary>
    /// The window spans a third of the picture's width. Dots measure a thirtieth of the area's
    /// width within 6 to 14: 300 gives 10, and 600 gives 14 instead of 20.
    /// </summary>
    private const float Zoom = 3, DotDivisor = 30, DotMin = 6, DotMax = 14;

    /// <summary>
    /// Grows to the largest number of dots needed so far; spare ones are switched off and used
    /// again.
    /// </summary>
    private readonly List<Picture> _dots = [];
    private readonly MapDots _people = game.Get<MapDots>();
    private LayoutRect? _area;
    private LayoutRect? _markers;
    private LayoutRect? _self;
    private RawPicture? _map;
    private Sprite? _dot;
    private GameDataStore.MinimapInfo? _info;
    /// <summary>
    /// X and Y are the window's corner, Z and W its width and height, all as parts of the whole
    /// picture.
    /// </summary>
    private Vector4 _window;

    protected override void Bind(MiniMapView view)
    {
        (_area, _markers, _self) = (view.Map, view.Dots, view.Arrow);
        if (_area is not null)
            _map = LayoutRect.Make("MapPicture", _area.Object)
                .Stretch().Object.Add(new RawPicture { CatchesHits = false, Enabled = false });
        Ui!.Assets.Sprite(DotSprite, sprite => _dot = sprite);
        view.Open.Clicked(() => game.OpenByName("UI_Sys_BigMapPanel"));
        When(() => game.World.SceneEntry, scene =>
        {
            _info = game.Data.Minimap(scene);
            view.Name.Say(game.Data.Scene(scene)?.Name);
        });
        // Watches whole numbers, so the text changes only when a full unit is crossed. Floor takes
        // -0.5 to -1, where a plain cast would give 0.
        When(() => ((int)MathF.Floor(game.Player.Position.X), (int)MathF.Floor(game.Player.Position.Z)),
            at => view.Position.Say(string.Create(CultureInfo.InvariantCulture, $"{at.Item1},{at.Item2}")));
        When(() => Math.Max(DefaultLine, game.Client.Scene?.Linenum ?? DefaultLine),
            line => view.Channel.Say(TopHudWords.Channel(line)));
    }

    protected override void Update()
    {
        bool known = ShowPicture(game.Player.Position);
        _self.Show(known);
        _markers.Show(known);
        if (!known)
            return;
        PlaceSelf(game.Player.Position, game.Player.Face);
        ShowDots(_people.All);
    }

    private bool ShowPicture(Vector3 at)
    {
        if (_map is null || _area is null)
            return false;
        // The picture is asked for on each update, so a map that isn't there yet appears once Get
        // returns it.
        Texture? picture = _info is null ? null : game.Maps.Get(_info.Image);
        Vector2 size = _area.Size;
        _map.Enabled = picture is not null;
        if (picture is null || size.X <= 0 || size.Y <= 0)
            return false;
        // The height follows from the shapes of area and picture, so that nothing is stretched. An
        // area of 200 by 100 and a square picture give 100 * (1/3) / 200 = 1/6, half the width's
        // 1/3.
        float width = 1 / Zoom, height = MathF.Min(1, size.Y * (picture.Width / Zoom / picture.Height) / size.X);
        Vector2 uv = _info!.Uv(at);
        // Centres the window on the player but keeps it inside the picture. At uv.X 0.1 the corner
        // would be at -0.07 and is held at 0, so the arrow leaves the centre near an edge.
        _window = new Vector4(Math.Clamp(uv.X - width / 2, 0, 1 - width), Math.Clamp(uv.Y - height / 2, 0, 1 - height),
            width, height);
        (_map.Texture, _map.Part) = (picture, _window);
        return true;
    }

    /// <summary>Where a point of the picture lies, counted from the centre of what is seen.</summary>
    private Vector2 ToLocal(Vector2 uv) =>
        new(((uv.X - _window.X) / _window.Z - 0.5f) * _area!.Width, ((uv.Y - _window.Y) / _window.W - 0.5f) * _area.Height);

    private void PlaceSelf(Vector3 at, float facing)
    {
        if (_self is null)
            return;
        _self.Position = ToLocal(_info!.Uv(at));
        Vector3 way = Angles.Direction(facing);
        // The angle from the map's Up towards its Right, negated and in degrees: facing along Up
        // gives 0, along Right -90.
        _self.Rotation = -MathF.Atan2(Vector3.Dot(way, _info.Right), Vector3.Dot(way, _info.Up)) * 180 / MathF.PI;
    }

    private void ShowDots(IReadOnlyList<MapDot> people)
    {
        // The sprite comes through a callback, so there may be no dots during the first updates.
        if (_dot is null || _markers is null)
            return;
        float size = Math.Clamp(_area!.Width / DotDivisor, DotMin, DotMax);
        int used = 0;
        for (int i = 0; i < people.Count; i++)
        {
            Vector2 local = ToLocal(_info!.Uv(people[i].At));
            // Local places count from the centre, so anyone further than half the width or height
            // lies outside and uses up no dot.
            if (MathF.Abs(local.X) > _area.Width / 2 || MathF.Abs(local.Y) > _area.Height / 2)
                continue;
            if (used == _dots.Count)
                _dots.Add(LayoutRect.Make("Marker",
                    _markers.Object).Object.Add(new Picture { Sprite = _dot, CatchesHits = false }));
            Picture dot = _dots[used++];
            (dot.Object.Active, dot.Color) = (true, people[i].Color);
            (dot.Object.Rect!.SizeDelta, dot.Object.Rect.Position) = (new Vector2(size * people[i].Size), local);
        }
        // Switches off dots left from an update with more people in view.
        for (int i = used; i < _dots.Count; i++)
            _dots[i].Object.Active = false;
    }
}
