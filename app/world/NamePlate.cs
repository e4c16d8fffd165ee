using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>
/// What floats over a head: a name, and a bar of life below it. Both always face the camera and keep their size on the screen.
/// </summary>
public sealed class NamePlate
{
    private const float NameSize = 3.3f, FadeSeconds = 0.12f, BarWidth = 1.4f, BarHeight = 0.14f, BarLift = 0.1f, NameLift = 0.2f;

    private static readonly Color DeadName = new(0.6f, 0.6f, 0.6f), NpcName = new(1, 0.89f, 0.55f);

    private readonly SceneObject _plate;
    private readonly WorldText _name;
    private readonly SceneObject? _back;
    private readonly SceneObject? _fill;

    /// <summary>From 1, clear, by 0, gone, to -1: a name that comes waits until the one in its place has gone.</summary>
    private float _shown = -1;

    public NamePlate(SceneObject unit, int kind, Palette palette)
    {
        _plate = new SceneObject("label", unit);
        _name = new SceneObject("name", _plate).Add(new WorldText { Size = NameSize, StandsOnPoint = true });
        if (kind is not (WorldEntity.Monster or WorldEntity.Player))
            return;
        _name.Object.Placement.LocalPosition = new Vector3(0, NameLift, 0);
        _back = Bar(palette.BarMesh, palette.HpBack);
        Place(_back, new Vector3(0, BarLift, 0.02f), BarWidth + 0.08f, BarHeight + 0.07f);
        _fill = Bar(palette.BarMesh, kind == WorldEntity.Monster ? palette.HpEnemy : palette.HpFill);
    }

    public SceneObject Object => _plate;

    /// <summary>There is room for the name.</summary>
    public bool Named { get; set; }

    /// <summary>Over the unit's feet.</summary>
    public float Height { set => _plate.Placement.LocalPosition = new Vector3(0, value, 0); }

    /// <summary>The pixels that the name would take.</summary>
    public Box? Place(Camera camera, FontFace font) => _name.Place(camera, font);

    public void Tick(WorldEntity entity, string name, Camera camera)
    {
        _shown = Math.Clamp(_shown + (Named ? 1 : -1) * _plate.Scene!.Clock.GameStep / FadeSeconds, -1, 1);
        _plate.Placement.Rotation = camera.Object.Placement.Rotation;
        _plate.Placement.LocalScale = new Vector3(FloatingText.ScreenScale(_plate.Placement.Position, camera));
        _name.Text = name;
        _name.Enabled = _shown > 0;
        _name.Color = ColorOf(entity).Fade(MathF.Max(0, _shown));
        if (_fill is null)
            return;
        float life = entity.MaxHp < 1 ? 1 : Math.Clamp(entity.Hp / (float)entity.MaxHp, 0, 1);
        // A full one belongs to the name: without it, it seems to be a neighbour's.
        _fill.Active = _back!.Active = !entity.Dead && (life < 1 || (entity.Kind == WorldEntity.Player && _name.Enabled));
        Place(_fill, new Vector3(-BarWidth / 2 * (1 - life), BarLift, 0), BarWidth * life, BarHeight);
    }

    private static Color ColorOf(WorldEntity entity) =>
        entity.Dead ? DeadName : entity is { Kind: WorldEntity.Npc, IsGathering: false } ? NpcName : Color.White;

    private static void Place(SceneObject bar, Vector3 at, float width, float height) =>
        bar.Placement.SetLocal(at, Quaternion.Identity, new Vector3(width, height, 1));

    private SceneObject Bar(Mesh mesh, Material material)
    {
        var bar = new SceneObject("hp", _plate);
        bar.Add(new MeshRenderer { Mesh = mesh, Material = material });
        return bar;
    }
}
