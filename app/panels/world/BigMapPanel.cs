/*
 * Shows the map of the current scene with the player, his goal and other people on it, and turns a
 * tap into a walk. Load picks the map for the scene and fits its size; Update puts the texture in
 * once it is there. Points of the world go through Local, which counts from the picture's middle
 * before any zoom, and PlaceSelf, PlaceMarks and PlaceSheet rely on that. Zoom and Move only
 * change _zoom and _pulledTo; the watches set up in Bind then place everything anew.
 */
using System.Globalization;
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>
/// The map of the place where one is. A tap on it goes there; a pull shows another part of it. Otherwise the player is in sight.
/// </summary>
public sealed class BigMapPanel(UiContext game) : UiPanel<MapWindowView>
{
    private const float MinZoom = 1, MaxZoom = 2, ZoomStep = 0.25f, ArriveDistance = 1.5f;
    private const string MarkSprite = "common_white_yuan_40";

    private readonly MapDots _people = game.Get<MapDots>();
    /// <summary>
    /// Marks are kept and used again; PlaceMarks adds to them only when there are more dots than
    /// ever before.
    /// </summary>
    private readonly List<Picture> _marks = [];
    private GameDataStore.MinimapInfo? _info;
    private LayoutRect? _sheet;
    private LayoutRect? _layer;
    private RawPicture? _picture;
    private Sprite? _mark;
    private Vector2 _size;
    private Vector3? _destination;
    private Vector2 _home;
    /// <summary>
    /// The point of the picture, before zoom, that was pulled to the middle. While it is null the
    /// sheet follows the player; once set, it holds until Load meets another map.
    /// </summary>
    private Vector2? _pulledTo;
    private float _zoom = MinZoom;

    protected override void Bind(MapWindowView view)
    {
        MapView map = view.Map;
        map.Outside.OnTap(Close);
        map.Close.OnTap(Close);
        map.ZoomIn.OnTap(() => Zoom(ZoomStep), each: true);
        map.ZoomOut.OnTap(() => Zoom(-ZoomStep), each: true);
        _sheet = map.Sheet;
        _layer = map.Marks ?? _sheet;
        // Without a sheet none of the watches below is set up, which is why the methods they call
        // may use _sheet and _picture without asking.
        if (_sheet is null)
            return;
        // The place the layout gave the sheet, read before PlaceSheet first moves it. Each later
        // position is counted from here, so shifts don't add up.
        _home = _sheet.Position;
        // A tap on the player or his goal means the map below.
        map.Player?.CatchesHits = false;
        map.Goal?.CatchesHits = false;
        map.Player?.Object.Rect!.FromMiddle();
        map.Goal?.Object.Rect!.FromMiddle();
        game.Ui.Assets.Sprite(MarkSprite, sprite => _mark = sprite);
        _picture = LayoutRect.Make("OrrinMapPicture", _sheet.Object).Object.Add(new RawPicture { Enabled = false });
        // First among the sheet's children, so that what else lies on the sheet is drawn over the
        // map.
        _picture.Object.SiblingIndex = 0;
        _picture.Object.Add(new Click { Clicked = Tap });
        _picture.Object.Add(new Pull { Pulled = Move });
        When(() => (game.World.SceneEntry, _sheet.Size), at => Load(map, at.SceneEntry, at.Size));
        // Rounded to whole numbers so that the texts change only when the shown figures do, not
        // with each small step.
        When(() => ((int)MathF.Round(game.Player.Position.X), (int)MathF.Round(game.Player.Position.Z)), at =>
        {
            map.X.Say(at.Item1.ToString(CultureInfo.InvariantCulture));
            map.Z.Say(at.Item2.ToString(CultureInfo.InvariantCulture));
        });
        When(() => (game.Player.Position, game.Player.Face, _destination, _info, _size, _zoom),
            () => PlaceSelf(map.Player, map.Goal));
        When(() => (_people.All, _people.Version, _size, _zoom), PlaceMarks);
        When(() => (game.Player.Position, _pulledTo, _size, _zoom), PlaceSheet);
    }

    protected override void Update()
    {
        // Load switches the picture off; here the texture is asked for again each time until it
        // comes, and only then does the picture show.
        if (_picture is { Enabled: false } picture && _info is not null && game.Maps.Get(_info.Image) is { } texture)
            (picture.Texture, picture.Enabled) = (texture, true);
        // Height is left out, because the goal took the player's own height when it was tapped and
        // the ground there may differ.
        if (_destination is { } goal
            && Vector2.Distance(new(goal.X, goal.Z), new(game.Player.Position.X, game.Player.Position.Z)) < ArriveDistance)
            _destination = null;
    }

    private void Load(MapView map, long scene, Vector2 room)
    {
        GameDataStore.MinimapInfo? info = game.Data.Minimap(scene);
        // The map may only have come into sight again.
        if (info != _info)
            (_info, _destination, _pulledTo, _zoom) = (info, null, null, MinZoom);
        map.Name.Say(game.Data.Scene(scene)?.Name);
        // Fits the whole map into the frame by its shorter side. In a room of 400 by 300, aspect
        // 1.5 gives 300 by 200, and aspect 0.5 gives 150 by 300. A missing or unusable aspect
        // counts as square.
        float side = MathF.Min(room.X, room.Y), aspect = _info is { Aspect: > 0 } ? _info.Aspect : 1;
        _size = aspect >= 1 ? new Vector2(side, side / aspect) : new Vector2(side * aspect, side);
        _picture!.Enabled = false;
        (_picture.Object.Rect!.SizeDelta, _picture.Object.Rect.Position) = (_size, Vector2.Zero);
    }

    /// <summary>A point of the world on the picture, counted from its middle.</summary>
    private Vector2 Local(Vector3 point) => _info is null ? Vector2.Zero : _size * (_info.Uv(point) - new Vector2(0.5f));

    private void PlaceSelf(Picture? self, Picture? flag)
    {
        Vector3 at = game.Player.Position;
        self.Show(_info is not null);
        if (self?.Object.Rect is { } arrow)
        {
            // The heading is measured on the picture, from the player to a point one step ahead,
            // so it stays right however Uv turns the world. Atan2 counts from the right and the
            // arrow points up when unturned, hence the 90 less: a way of (0, 1) gives 0 degrees,
            // (1, 0) gives -90.
            Vector2 way = Local(at + Angles.Direction(game.Player.Face)) - Local(at);
            arrow.Position = Local(at);
            if (way != Vector2.Zero)
                arrow.Rotation = MathF.Atan2(way.Y, way.X) * 180 / MathF.PI - 90;
            // Undoes the sheet's zoom, so the arrow keeps its size while the map grows.
            arrow.Scale = new Vector2(1 / _zoom);
        }
        flag.Show(_destination is not null);
        if (_destination is { } left && flag?.Object.Rect is { } place)
            (place.Position, place.Scale) = (Local(left), new Vector2(1 / _zoom));
    }

    private void PlaceMarks()
    {
        int used = 0;
        foreach (MapDot dot in _info is null ? [] : _people.All)
        {
            if (dot.Mark == 0 || _layer is null)
                continue;
            if (used == _marks.Count)
                _marks.Add(LayoutRect.Make("Mark", _layer.Object).Object.Add(new Picture { CatchesHits = false }));
            Picture mark = _marks[used++];
            // Its picture may come later than the first marks.
            (mark.Object.Active, mark.Sprite, mark.Color) = (true, _mark, dot.Color);
            LayoutRect place = mark.Object.Rect!;
            (place.SizeDelta, place.Position, place.Scale) = (new Vector2(dot.Mark), Local(dot.At), new Vector2(1 / _zoom));
        }
        // Marks left over from a fuller round are hidden, not destroyed, and wait for the next
        // one.
        for (int i = used; i < _marks.Count; i++)
            _marks[i].Object.Active = false;
    }

    private void Zoom(float by) => _zoom = Math.Clamp(_zoom + by, MinZoom, MaxZoom);

    /// <summary>How far the picture's middle may be from the middle of its frame, so that no edge comes into it.</summary>
    private Vector2 Room => Vector2.Max(Vector2.Zero, (_size * _zoom - _sheet!.Size) / 2);

    private void PlaceSheet()
    {
        // Scaled here because the sheet's position is counted in its frame, which doesn't grow.
        // The clamp below keeps the edges out: at zoom 1 Room is zero and the map stays centred,
        // whatever the player's place.
        Vector2 middle = (_pulledTo ?? Local(game.Player.Position)) * _zoom;
        // It grows around its pivot, wherever that is.
        Vector2 grown = (new Vector2(0.5f) - _sheet!.Pivot) * _sheet.Size * (1 - _zoom);
        (_sheet.Scale, _sheet.Position) = (new Vector2(_zoom), _home + grown - Vector2.Clamp(middle, -Room, Room));
    }

    private void Move(PointerEvent pull)
    {
        LayoutRect place = _picture!.Object.Rect!;
        // Both ends of the pull go through ToLocal, so the way is in picture units without zoom,
        // like _pulledTo. Room is in frame units and must be divided: a Room of 150 at zoom 2
        // allows 75.
        Vector2 way = place.ToLocal(pull.Position) - place.ToLocal(pull.Position - pull.Delta), most = Room / _zoom;
        // A first pull starts from the clamped place that is really shown. From the player's own
        // place near an edge, the map would seem stuck until the excess was used up.
        _pulledTo = Vector2.Clamp((_pulledTo ?? Vector2.Clamp(Local(game.Player.Position), -most, most)) - way, -most, most);
    }

    private void Tap(PointerEvent press)
    {
        if (_info is null || _picture is null)
            return;
        LayoutRect place = _picture.Object.Rect!;
        // The reverse of Local: the middle gives (0.5, 0.5), and a quarter of the width to its
        // right gives X 0.75. Whatever falls outside 0 to 1 is no point of the map.
        Vector2 uv = place.ToLocal(press.Position) / _size + new Vector2(0.5f);
        if (uv is not { X: >= 0 and <= 1, Y: >= 0 and <= 1 })
            return;
        // The picture knows no height, so the player's own stands in for it.
        Vector3 goal = _info.World(uv, game.Player.Position.Y);
        _destination = goal;
        game.Player.MoveTo(goal);
    }

    /// <summary>Hears where exactly it was tapped.</summary>
    private sealed class Click : Component, IClickHandler
    {
        public required Action<PointerEvent> Clicked { get; init; }

        void IClickHandler.Clicked(PointerEvent e) => Clicked(e);
    }
}
