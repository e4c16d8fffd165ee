/*
 * Draws a character model into a panel's picture. On attaches the component, and Init builds a
 * stage with a turning node, a camera and a shadow. ShowPlayer asks for the pieces of a look,
 * which Load receives later, and Place hangs a model below the turning node. LateFrame then sizes
 * the texture, moves new pieces to the preview layer and runs Fit when it is due; only Fit
 * switches the picture on. _generation guards the delayed steps: each Reset raises it, and a
 * callback that holds an older number does nothing.
 */
using System.Globalization;
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>
/// Shows a character in a panel. The model stands on a stage far below the world, before a camera of its own, whose
/// picture the panel displays.
/// </summary>
public sealed class UiModelPreview : Component, ILateFrame, IDragHandler
{
    /// <summary>
    /// Angles are in degrees. The delays, and Patience, are added to the scene's real clock.
    /// </summary>
    private const float FieldOfView = 20, Pitch = 4, TurnPerPixel = 0.35f, FitDelay = 0.3f, RefitDelay = 0.05f,
        Patience = 3, ShadowLift = 0.02f, ShadowScale = 0.8f, LeastSize = 0.2f;
    private const int MaxTexture = 1600, LeastTexture = 8;
    private const string StageName = "ui model stage";

    private RawPicture _image = null!;
    private ModelLibrary _models = null!;
    private GameDataStore _data = null!;
    /// <summary>
    /// Null until Init finds a scene, and again after destruction. _turn, _camera and _shadow are
    /// made together with it, so test it before touching them.
    /// </summary>
    private SceneObject? _stage;
    private SceneObject _turn = null!;
    private Camera _camera = null!;
    private SceneObject _shadow = null!;
    private SceneObject? _model;
    private int _generation;
    private string? _shown;
    /// <summary>
    /// When the camera is to be placed anew; 0 when nothing is due.
    /// </summary>
    private double _fitAt;
    /// <summary>
    /// When an outdated picture is taken away at the latest; infinity when there is no such
    /// deadline.
    /// </summary>
    private double _staysUntil = double.PositiveInfinity;
    private float _height = 0.8f;
    private float _width = 0.9f;
    private float _yaw = 180;
    private Vector2 _center = new(0.5f);
    private bool _layerDirty;
    private bool _fitted;

    private double Now => Object.Scene?.Clock.Real ?? 0;

    public static UiModelPreview? On(RawPicture? image, ModelLibrary models, GameDataStore data)
    {
        if (image is null)
            return null;
        image.Object.Active = true;
        UiModelPreview preview = image.Object.Get<UiModelPreview>() ?? image.Object.Add<UiModelPreview>();
        preview.Init(image, models, data);
        return preview;
    }

    /// <summary>A new picture over a whole parent, at a place among its children.</summary>
    public static UiModelPreview? Over(LayoutRect? parent, ModelLibrary models, GameDataStore data, int sibling)
    {
        if (parent is null)
            return null;
        LayoutRect rect = LayoutRect.Make("ModelPreview_RImg", parent.Object).Stretch();
        // The new picture already counts among the children, so the last place is Count - 1.
        rect.Object.SiblingIndex = Math.Clamp(sibling, 0, parent.Object.Children.Count - 1);
        return On(rect.Object.Add<RawPicture>(), models, data);
    }

    /// <summary>
    /// Appearances are sorted, so the order in a dictionary doesn't matter; that of the equipment
    /// does. Career 3, gender 1, no mount, appearances 5:2 and 1:7 and item 40 give
    /// "3|1|0|1:7|5:2,40".
    /// </summary>
    public static string Key(long career, int gender, IReadOnlyDictionary<int, int> appearances, IReadOnlyList<long> equip,
        MountRow? mount) =>
        string.Create(CultureInfo.InvariantCulture, $"{career}|{gender}|{mount?.Id ?? 0}")
            + string.Concat(appearances.OrderBy(worn => worn.Key).Select(worn => $"|{worn.Key}:{worn.Value}"))
            + string.Concat(equip.Select(item => $",{item}"));

    /// <summary>How large the model is drawn, where, and from which side; parts of the image, from the lower left.</summary>
    public UiModelPreview Frame(float height, Vector2 center, float width, float yaw)
    {
        (_height, _width, _center, _yaw) = (Math.Clamp(height, 0.05f, 1.5f), Math.Clamp(width, 0.05f, 1.5f), center, yaw + 180);
        FaceFront();
        _fitted = false;
        if (_model is not null)
            _fitAt = Now;
        return this;
    }

    /// <summary>Drags on another element turn the model, too.</summary>
    public UiModelPreview TurnFrom(SceneObject? zone)
    {
        // The picture hears its own drags already; a Pull on it as well would be a second listener
        // for the same drag.
        if (zone is null || zone == Object)
            return this;
        zone.Touchable();
        (zone.Get<Pull>() ?? zone.Add<Pull>()).Pulled = pull => Turn(pull.Delta.X);
        return this;
    }

    public void ShowEntity(WorldEntity? entity, MountRow? mount = null)
    {
        if (entity is not null)
            ShowPlayer(entity.TemplateId, entity.Gender, entity.Appearances, entity.Equip, mount);
    }

    /// <summary>The same look again costs nothing.</summary>
    public void ShowPlayer(long career, int gender, IReadOnlyDictionary<int, int>? appearances = null,
        IReadOnlyList<long>? equip = null, MountRow? mount = null)
    {
        appearances ??= new Dictionary<int, int>();
        equip ??= [];
        string key = Key(career, gender, appearances, equip, mount);
        if (key == _shown)
            return;
        _shown = key;
        Reset(stays: true);
        // Read after Reset, which raises it. Read before, the number would be outdated at once and
        // nothing would be built.
        int generation = _generation;
        _models.WhenReady(() =>
        {
            if (generation != _generation)
                return;
            var look = PlayerLook.Of(career, gender, appearances, equip, _data, _models);
            // A mount whose model the library doesn't have is left out, and the character is built
            // without it.
            PlayerLook.Build(look, gender, mount is not null && _models.Has(mount.Model) ? mount : null, Place, Load);
        });
    }

    public void Clear()
    {
        // Forgotten, so that the same look is built again when it is next asked for.
        _shown = null;
        Reset();
    }

    private void Turn(float pixels)
    {
        // A pull of 100 pixels turns the model by 35 degrees about the vertical axis, against the
        // sign of the pull.
        if (_stage is not null)
            _turn.Placement.LocalRotation =
                Quaternion.CreateFromAxisAngle(Vector3.UnitY, -TurnPerPixel * pixels * MathF.PI / 180)
                    * _turn.Placement.LocalRotation;
    }

    void IDragHandler.DragBegan(PointerEvent e) { }

    void IDragHandler.Dragged(PointerEvent e) => Turn(e.Delta.X);

    void IDragHandler.DragEnded(PointerEvent e) { }

    void ILateFrame.LateFrame()
    {
        // This comes first: Fit needs the texture, and a changed size makes a fit due in this very
        // frame.
        SizeTexture();
        if (Now >= _staysUntil)
            Hide();
        if (_model is null)
            return;
        if (_layerDirty)
        {
            _layerDirty = false;
            SetLayer(_model);
        }
        if (_fitAt > 0 && Now >= _fitAt)
        {
            _fitAt = 0;
            Fit();
        }
    }

    protected override void OnEnabled()
    {
        // The stage hangs below the scene's root and not below the panel, so it has to be
        // switched, and destroyed, by hand.
        if (_stage is not null)
            _stage.Active = true;
    }

    protected override void OnDisabled()
    {
        if (_stage is not null)
            _stage.Active = false;
    }

    protected override void OnDestroyed()
    {
        _stage?.Destroy();
        (_stage, _model) = (null, null);
        _generation++;
    }

    private void Init(RawPicture image, ModelLibrary models, GameDataStore data)
    {
        (_image, _models, _data) = (image, models, data);
        // What the screen itself shows there may still be on its way.
        image.Object.Get<PictureWish>()?.Forget();
        (image.Texture, image.Color, image.Part, image.CatchesHits, image.Enabled) =
            (null, Color.White, new Vector4(0, 0, 1, 1), true, false);
        if (_stage is not null || Object.Scene is not { } scene)
            return;
        var place = new Vector3(-4000, -4000, 0);
        // All previews draw the same layer, so stages in one place would appear in each other's
        // pictures. The second one stands at x = -4050, the third at -4100.
        while (scene.Root.Children.Any(other => other.Name == StageName && other.Placement.LocalPosition == place))
            place.X -= 50;
        _stage = new SceneObject(StageName, scene.Root);
        _stage.Placement.LocalPosition = place;
        _turn = new SceneObject("turn", _stage);
        FaceFront();
        _camera = new SceneObject("ui model camera",
            _stage).Add(new Camera
            {
                FieldOfView = FieldOfView, Near = 0.1f, Far = 200, Mask = 1u << WorldView.PreviewLayer,
                Background = Color.Clear, Enabled = false
            });
        _shadow = new SceneObject("shadow", _stage) { Layer = WorldView.PreviewLayer, Active = false };
        _shadow.Placement.LocalPosition = new Vector3(0, ShadowLift, 0);
        _shadow.Add(new MeshRenderer { Mesh = Palette.ShadowDisc, Material = Palette.ShadowMaterial });
    }

    private void FaceFront()
    {
        if (_stage is not null)
            _turn.Placement.LocalRotation = Angles.Turn(new Vector3(0, _yaw, 0));
    }

    private void Hide() => (_image.Enabled, _staysUntil) = (false, double.PositiveInfinity);

    /// <param name="stays">
    /// The picture of the figure is seen until the next one is whole; but not for good, if that never comes.
    /// </param>
    private void Reset(bool stays = false)
    {
        _model?.Destroy();
        _model = null;
        (_fitted, _staysUntil) = (false, Now + Patience);
        // Hide also takes back the deadline that was just set.
        if (!stays)
            Hide();
        _generation++;
        if (_stage is null)
            return;
        // With the camera off, the texture can go on showing the last figure while the next one
        // loads.
        _shadow.Active = _camera.Enabled = false;
        FaceFront();
    }

    /// <summary>What arrives after the look has changed is dropped.</summary>
    private void Load(string name, Action<SceneObject> use)
    {
        int generation = _generation;
        _models.RequestModel(name, model =>
        {
            if (!Alive || generation != _generation || _stage is null)
                return;
            use(model);
            _layerDirty = true;
            // Each piece that arrives puts the fit off again, so a burst is measured once: pieces
            // at 10.0 and 10.2 are first fitted at 10.5. A figure already seen is fitted again
            // sooner.
            _fitAt = Now + (_fitted ? RefitDelay : FitDelay);
        });
    }

    private SceneObject Place(SceneObject template)
    {
        _model?.Destroy();
        SceneObject model = _model = template.Clone(_turn);
        // Only position and turn are reset; the template's scale is kept.
        model.Placement.SetLocal(Vector3.Zero, Quaternion.Identity, model.Placement.LocalScale);
        if (model.Get<ModelAnimations>() is { Clips.Length: > 0 } clips)
            _ = new ModelAnimator(model, clips);
        return model;
    }

    private static void SetLayer(SceneObject at)
    {
        // The camera sees this layer alone, so a piece that is left out of it would be missing
        // from the picture.
        at.Layer = WorldView.PreviewLayer;
        foreach (SceneObject child in at.Children)
            SetLayer(child);
    }

    private void SizeTexture()
    {
        if (_stage is null)
            return;
        Quad corners = Object.Rect!.Corners;
        float width = Vector2.Distance(corners.A, corners.D), height = Vector2.Distance(corners.A, corners.B);
        if (width < LeastTexture || height < LeastTexture)
            return;
        // Shrinks both sides alike when the longer one is above the limit: 3200 by 800 becomes
        // 1600 by 400.
        float fit = MathF.Min(1, MaxTexture / MathF.Max(width, height));
        int w = (int)MathF.Round(width * fit), h = (int)MathF.Round(height * fit);
        if (_camera.Target is null || _camera.PixelSize != new Vector2(w, h))
        {
            _camera.Target ??= new RenderTarget(w, h) { Samples = 2 };
            _camera.Target.Resize(w, h);
            _camera.PixelSize = new Vector2(w, h);
            if (_model is not null)
                _fitAt = Now;
        }
        _image.Texture = _camera.Target.Texture;
    }

    /// <summary>Puts the camera where the model fills the wanted part of the picture.</summary>
    private void Fit()
    {
        if (_camera.Target is null || PlayerLook.RoomOf(_model!) is not { } bounds)
            return;
        Vector3 size = bounds.Size;
        // The tangent of half the field of view: at distance d the camera sees 2 * d * reach from
        // bottom to top.
        float aspect = _camera.PixelSize.X / _camera.PixelSize.Y, reach = MathF.Tan(FieldOfView * MathF.PI / 360);
        float across = MathF.Max(LeastSize, MathF.Max(size.X, size.Z));
        // The farther of two distances wins, so that neither height nor width takes more than its
        // part. A model 1.8 high with _height 0.8 needs about 6.4; the view is then 2.25 high, and
        // 1.8 is 0.8 of it.
        float distance = MathF.Max(MathF.Max(size.Y, LeastSize) / (2 * _height * reach), across / (aspect * 2 * _width * reach));
        float viewHeight = 2 * distance * reach;
        Quaternion look = Angles.Turn(new Vector3(Pitch, 0, 0));
        // The camera moves the opposite way to the model: with _center.Y at 0.25 it rises by a
        // quarter of the view, and the model appears that much lower.
        Vector3 offset =
            Vector3.Transform(new Vector3((0.5f - _center.X) * viewHeight * aspect, (0.5f - _center.Y) * viewHeight, 0), look);
        _camera.Object.Placement.Rotation = look;
        // Half the width is added because the distance is meant to the front of the model, not to
        // its middle.
        _camera.Object.Placement.Position = bounds.Center
            + offset - Vector3.Transform(Vector3.UnitZ, look) * (distance + across / 2);
        _camera.Far = 2 * across + distance + 10;
        (_fitted, _camera.Enabled, _image.Enabled, _shadow.Active) = (true, true, true, true);
        _staysUntil = double.PositiveInfinity;
        // Four fifths of half the model's wider side, but at least 0.3: a model 1 wide gets 0.4.
        float shade = MathF.Max(ShadowScale * MathF.Max(size.X, size.Z) / 2, 0.3f);
        _shadow.Placement.LocalScale = new Vector3(shade, 1, shade);
    }
}
