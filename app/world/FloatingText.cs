using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>
/// A number over somebody's head: it pops, rises, drifts aside and fades. <see cref="Visit"/> gives a hit its colour and size.
/// </summary>
public sealed class FloatingText
{
    private const float TextSize = 6, Life = 1.3f, PopTime = 0.14f, PopFrom = 1.8f, RiseSpeed = 1.3f, DriftSpeed = 0.5f,
        Distance = 16;

    private readonly SceneObject _object;
    private readonly WorldText _label;
    private readonly float _size;
    private readonly float _drift;
    private float _age;

    public FloatingText(SceneObject parent, Vector3 at, string text, Color color, float scale, Camera camera)
    {
        _object = new SceneObject("damage", parent);
        _object.Placement.Position = at;
        _label = _object.Add(new WorldText { Size = TextSize, Text = text, Color = color, Bold = true });
        _size = scale;
        _drift = DriftSpeed * (0.4f + 0.6f * Random.Shared.NextSingle()) * (Random.Shared.Next(2) == 0 ? 1 : -1);
        Place(camera);
    }

    /// <summary>False when it is over.</summary>
    public bool Tick(float step, Camera camera)
    {
        _age += step;
        _object.Placement.Position += (new Vector3(0, RiseSpeed, 0) + camera.Object.Placement.Right * _drift) * step;
        Place(camera);
        return _age <= Life;
    }

    public void Destroy() => _object.Destroy();

    private void Place(Camera camera)
    {
        float pop = _age < PopTime ? PopFrom - (PopFrom - 1) * _age / PopTime : 1;
        _object.Placement.LocalScale = new Vector3(pop * _size * ScreenScale(_object.Placement.Position, camera));
        _label.Color = _label.Color with { A = Math.Clamp((Life - _age) / 0.4f, 0, 1) };
    }

    /// <summary>What keeps something at one size on the screen, within limits, whatever its distance.</summary>
    public static float ScreenScale(Vector3 at, Camera camera)
    {
        Placement eye = camera.Object.Placement;
        return Math.Clamp(Vector3.Dot(at - eye.Position, eye.Forward) / Distance, 0.35f, 3);
    }
}
