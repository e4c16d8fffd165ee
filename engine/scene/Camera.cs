using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>
/// An eye in the world. It looks along its object's forward direction and draws what its mask names, into the window
/// or into a target. Screen points are pixels from the lower left corner.
/// </summary>
public sealed class Camera : Component
{
    public float FieldOfView { get; set; } = 45;

    public float Near { get; set; } = 0.3f;

    public float Far { get; set; } = 160;

    /// <summary>A bit for each layer it sees.</summary>
    public uint Mask { get; set; } = uint.MaxValue;

    public Color Background { get; set; } = Color.Black;

    /// <summary>Where it draws instead of the window. The target ends with the camera.</summary>
    public RenderTarget? Target { get; set; }

    /// <summary>The size of what it draws into, in pixels. The host keeps it for cameras of the window.</summary>
    public Vector2 PixelSize { get; set; } = new(1280, 720);

    public Matrix4x4 View
    {
        get
        {
            Placement at = Object.Placement;
            return Matrix4x4.CreateLookToLeftHanded(at.Position, at.Forward, at.Up);
        }
    }

    public Matrix4x4 Projection =>
        Matrix4x4.CreatePerspectiveFieldOfViewLeftHanded(FieldOfView * MathF.PI / 180, PixelSize.X / MathF.Max(1, PixelSize.Y),
            Near, Far);

    /// <summary>Where a world point appears, and how far before the camera it lies: behind it when that is not above 0.</summary>
    public Vector3 ToScreen(Vector3 point)
    {
        Vector4 seen = Vector4.Transform(new Vector4(point, 1), View * Projection);
        float w = seen.W == 0 ? 1e-6f : seen.W;
        return new Vector3((seen.X / w + 1) / 2 * PixelSize.X, (seen.Y / w + 1) / 2 * PixelSize.Y, seen.W);
    }

    public Ray ToRay(Vector2 screen)
    {
        float height = MathF.Tan(FieldOfView * MathF.PI / 360);
        float x = (screen.X / PixelSize.X * 2 - 1) * height * PixelSize.X / PixelSize.Y;
        float y = (screen.Y / PixelSize.Y * 2 - 1) * height;
        Placement at = Object.Placement;
        return new Ray(at.Position, Vector3.Normalize(at.Forward + at.Right * x + at.Up * y));
    }

    /// <summary>How many pixels a metre fills at that distance.</summary>
    public float PixelsPerMetre(float depth) =>
        PixelSize.Y / (2 * MathF.Tan(FieldOfView * MathF.PI / 360) * MathF.Max(depth, 0.01f));

    protected internal override void OnEnabled() => Object.Scene!.Cameras.Add(this);

    protected internal override void OnDisabled() => Object.Scene?.Cameras.Remove(this);

    protected internal override void OnDestroyed() => Target?.Dispose();
}
