/*
 * Shows a cut-out of the scene's map around the player, with an arrow for the player and dots for
 * others and the tracked quest point. On each Tick, a changed scene loads new map data, the texts
 * follow, and ShowPicture chooses the cut-out and stores it in _window. PlaceSelf and ShowMarkers
 * turn world positions into picture coordinates and then, through ToLocal and that window, into
 * places on the widget. They may run only after ShowPicture has returned true, because they rely
 * on _info, _area and _window. Markers are refreshed less often than the rest.
 */
using System.Globalization;
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>A window onto the scene's map, with everybody around. A tap opens the whole map.</summary>
public sealed class MiniMapHud : IHudWidget
{
    private const string DotSprite = "common_white_yuan_40";
    private const int NameText = 0, PosText = 1, ChannelText = 2, MeshRect = 1, PictureRect = 2, SpriteRect = 3, SelfRect = 8, DefaultLine = 1;
    /// <summary>
    /// A third of the picture's width is seen at once. Dots are a thirtieth of the area's width,
    /// between 6 and 14: at 300 wide they measure 10, monsters 7 and the quest point 16.
    /// </summary>
    private const float Zoom = 3, DotDivisor = 30, DotMin = 6, DotMax = 14, MonsterDot = 0.7f, QuestDot = 1.6f;
    private const double MarkerInterval = 0.2;

    /// <summary>
    /// A pool that only grows. Each refresh uses it from the front, and the rest is switched off.
    /// </summary>
    private readonly List<Picture> _dots = [];
    private readonly HashSet<long> _party = [];
    private UiContext _ctx = null!;
    private UiView _view = null!;
    private LayoutRect? _area;
    private RawPicture? _map;
    private Sprite? _dot;
    private GameDataStore.MinimapInfo? _info;
    /// <summary>
    /// The visible part of the picture in shares of 0 to 1: X and Y are its corner, Z and W its
    /// width and height.
    /// </summary>
    private Vector4 _window;
    private long _scene = -1;
    private (int X, int Z) _cell = (int.MinValue, int.MinValue);
    private int _line = -1;
    private double _nextMarkers;

    public string Prefab => "ui_sys_main_minimapwidget";

    public void Bind(UiWidget widget, UiContext context)
    {
        (_ctx, _view, _area) = (context, widget.View, widget.View.Rect(PictureRect));
        HudNodes.Tap(_view.Button(0), () => context.OpenByName("UI_Sys_BigMapPanel"));
        // Does not catch hits, so it takes no taps itself, and stays disabled until ShowPicture
        // has a texture for it.
        if (_area is not null)
            _map = LayoutRect.Make("MapPicture", _area.Object).Stretch().Object.Add(new RawPicture { CatchesHits = false, Enabled = false });
        // The sprite comes through a callback; ShowMarkers draws nothing until it is there.
        context.Ui.Assets.Sprite(DotSprite, sprite => _dot = sprite);
    }

    public void Tick()
    {
        if (_ctx.World.SceneEntry != _scene)
            ChangeScene(_ctx.World.SceneEntry);
        Vector3 self = _ctx.Player.Position;
        ShowTexts(self);
        if (!ShowPicture(self))
            return;
        PlaceSelf(self, _ctx.Player.Face);
        if (_ctx.Clock.Real < _nextMarkers)
            return;
        _nextMarkers = _ctx.Clock.Real + MarkerInterval;
        ShowMarkers();
    }

    private void ChangeScene(long scene)
    {
        (_scene, _info) = (scene, _ctx.Data.Minimap(scene));
        HudNodes.SetText(_view.Text(NameText), _ctx.Data.Scene(scene)?.Name ?? "");
        HudNodes.Show(_view.Rect(MeshRect), true);
        // Drops the former scene's picture, so it is not kept while the new one is still missing.
        if (_map is not null)
            _map.Texture = null;
        // The former scene's people stand nowhere on this map.
        HideFrom(0);
    }

    private void ShowTexts(Vector3 at)
    {
        // Floor instead of a plain cast, which would cut towards zero and put -0.5 into cell 0
        // rather than -1.
        var cell = ((int)MathF.Floor(at.X), (int)MathF.Floor(at.Z));
        if (cell != _cell)
        {
            _cell = cell;
            HudNodes.SetText(_view.Text(PosText), string.Create(CultureInfo.InvariantCulture, $"{_cell.X},{_cell.Z}"));
        }
        int line = Math.Max(DefaultLine, _ctx.Client.Scene?.Linenum ?? DefaultLine);
        if (line == _line)
            return;
        _line = line;
        HudNodes.SetText(_view.Text(ChannelText), TopHudWords.Channel(line));
    }

    private bool ShowPicture(Vector3 at)
    {
        // Asked again on each Tick, so a picture that is not there yet appears once Get returns
        // it. Until then map and arrow are hidden.
        Texture? picture = _info is null ? null : _ctx.Minimap.Pictures.Get(_info.Image);
        if (_map is null || _area is null || picture is null)
        {
            if (_map is not null)
                _map.Enabled = false;
            HudNodes.Show(_view.Rect(SelfRect), false);
            return false;
        }
        Vector2 size = _area.Size;
        // The size is a divisor here and in ToLocal's window, so an area without extent is left
        // for a later Tick.
        if (size.X <= 0 || size.Y <= 0)
            return false;
        // The height follows the shape of the area, so the map is not distorted. For an area of
        // 200 by 100 and a square picture, the width is 1/3 and the height 1/6.
        float width = 1 / Zoom, height = MathF.Min(1, size.Y * (picture.Width / Zoom / picture.Height) / size.X);
        Vector2 uv = _info!.Uv(at);
        // Centred on the player but held inside the picture: at uv.X 0.5 the window starts at
        // 0.333, at 0.1 it stops at 0. Near an edge the arrow thus leaves the centre.
        _window = new Vector4(Math.Clamp(uv.X - width / 2, 0, 1 - width), Math.Clamp(uv.Y - height / 2, 0, 1 - height), width, height);
        (_map.Texture, _map.Part, _map.Enabled) = (picture, _window, true);
        return true;
    }

    /// <summary>Where a point of the picture lies, counted from the centre of what is seen.</summary>
    private Vector2 ToLocal(Vector2 uv) => new(((uv.X - _window.X) / _window.Z - 0.5f) * _area!.Width, ((uv.Y - _window.Y) / _window.W - 0.5f) * _area.Height);

    private void PlaceSelf(Vector3 at, float facing)
    {
        if (_view.Rect(SelfRect) is not { } arrow)
            return;
        arrow.Object.Active = true;
        // With a window from 0 to 1/3 on an area 200 wide, a uv.X of 0.1 lies at (0.3 - 0.5) * 200
        // = -40, left of the centre.
        arrow.Position = ToLocal(_info!.Uv(at));
        Vector3 way = Angles.Direction(facing);
        // Measures the facing against the map's own right and up axes. Facing right gives an angle
        // of 90 and so a rotation of -90, facing up gives 0.
        arrow.Rotation = -MathF.Atan2(Vector3.Dot(way, _info.Right), Vector3.Dot(way, _info.Up)) * 180 / MathF.PI;
    }

    private void ShowMarkers()
    {
        if (_dot is null)
            return;
        float size = Math.Clamp(_area!.Width / DotDivisor, DotMin, DotMax);
        // Rebuilt on each refresh, so that those who left the party lose its colour.
        _party.Clear();
        if (_ctx.World.Social.Party is { } party)
        {
            foreach (var member in party.MemberList.Values)
                _party.Add(member.Guid);
        }
        int used = 0;
        foreach (WorldEntity entity in _ctx.World.Entities.Values)
        {
            // The player has the arrow instead of a dot, and the dead are left out.
            if (entity.Uid == _ctx.World.SelfId || entity.Dead)
                continue;
            var (x, y, z) = entity.PositionAt(_ctx.Clock.Real);
            Dot(ref used, new Vector3(x, y, z), Minimap.ColorOf(entity, _ctx.Data, _party.Contains(entity.Uid)), entity.Kind == WorldEntity.Monster ? size * MonsterDot : size);
        }
        if (_ctx.Quests.Driver?.TrackedPoint(_scene) is { } quest)
            Dot(ref used, quest, Minimap.QuestColor, size * QuestDot);
        HideFrom(used);
    }

    private void Dot(ref int used, Vector3 at, Color color, float size)
    {
        Vector2 local = ToLocal(_info!.Uv(at));
        // A point outside the visible area uses up no dot, so used counts only what is really
        // drawn.
        if (MathF.Abs(local.X) > _area!.Width / 2 || MathF.Abs(local.Y) > _area.Height / 2 || _view.Rect(SpriteRect) is not { } markers)
            return;
        // used never passes the size of the pool, so one new dot at the end is enough.
        if (used == _dots.Count)
            _dots.Add(LayoutRect.Make("Marker", markers.Object).Object.Add(new Picture { Sprite = _dot, CatchesHits = false }));
        Picture dot = _dots[used++];
        (dot.Object.Active, dot.Color) = (true, color);
        LayoutRect rect = dot.Object.Rect!;
        (rect.SizeDelta, rect.Position) = (new Vector2(size), local);
    }

    private void HideFrom(int first)
    {
        for (int i = first; i < _dots.Count; i++)
            _dots[i].Object.Active = false;
    }
}
