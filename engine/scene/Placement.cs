/*
 * Keeps an object's local position, rotation and scale, and derives its world matrix and rotation
 * lazily. Setters store the local value and call Spoil, which marks this placement and those below
 * it as stale; reading a world value calls Settle, which recomputes through the parents. Setting a
 * world value converts it to a local one first.
 */
using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>
/// Where an object stands: relative to its parent, and in the world. World values are worked out when asked for.
/// </summary>
public sealed class Placement
{
    private readonly SceneObject _object;
    private Vector3 _position;
    private Quaternion _rotation = Quaternion.Identity;
    private Vector3 _scale = Vector3.One;
    private Matrix4x4 _world = Matrix4x4.Identity;
    private Quaternion _worldRotation = Quaternion.Identity;
    /// <summary>
    /// While this is set, the placements below are stale too, because settling a child settles its
    /// parent first. Spoil relies on that to stop early.
    /// </summary>
    private bool _stale = true;

    internal Placement(SceneObject @object) => _object = @object;

    public Vector3 LocalPosition
    {
        get => _position;
        set { _position = value; Spoil(); }
    }

    public Quaternion LocalRotation
    {
        get => _rotation;
        set { _rotation = value; Spoil(); }
    }

    public Vector3 LocalScale
    {
        get => _scale;
        set { _scale = value; Spoil(); }
    }

    /// <summary>Sets all three at once, as a clip does for every bone in every frame.</summary>
    public void SetLocal(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        _position = position;
        _rotation = rotation;
        _scale = scale;
        Spoil();
    }

    public Matrix4x4 World
    {
        get { Settle(); return _world; }
    }

    public Vector3 Position
    {
        get => World.Translation;
        // With a parent at (10, 0, 0), unturned and unscaled, setting (12, 0, 0) stores (2, 0, 0).
        // If the parent's matrix can't be inverted, as with a zero scale, the value is stored as
        // local.
        set => LocalPosition = _object.Parent is { } parent && Matrix4x4.Invert(parent.Placement.World, out Matrix4x4 inverse)
            ? Vector3.Transform(value, inverse)
            : value;
    }

    public Quaternion Rotation
    {
        get { Settle(); return _worldRotation; }
        // Undoes the parent's turn after the wanted one; the conjugate is an inverse only for unit
        // quaternions.
        set => LocalRotation = _object.Parent is { } parent
            ? Quaternion.Concatenate(value, Quaternion.Conjugate(parent.Placement.Rotation))
            : value;
    }

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    internal void Spoil()
    {
        if (_stale)
            return;
        _stale = true;
        foreach (SceneObject child in _object.ChildList)
            child.Placement.Spoil();
    }

    private void Settle()
    {
        if (!_stale)
            return;
        _stale = false;
        Matrix4x4 local = Matrix4x4.CreateFromQuaternion(_rotation);
        // Scaling the rows applies scale before rotation.
        local.M11 *= _scale.X; local.M12 *= _scale.X; local.M13 *= _scale.X;
        local.M21 *= _scale.Y; local.M22 *= _scale.Y; local.M23 *= _scale.Y;
        local.M31 *= _scale.Z; local.M32 *= _scale.Z; local.M33 *= _scale.Z;
        local.Translation = _position;
        if (_object.Parent is { } parent)
        {
            _world = local * parent.Placement.World;
            // Rotation is carried apart from the matrix, so scale doesn't distort Forward, Right
            // and Up.
            _worldRotation = Quaternion.Concatenate(_rotation, parent.Placement.Rotation);
        }
        else
        {
            _world = local;
            _worldRotation = _rotation;
        }
    }
}
