using System.Numerics;

namespace OrrinKRAE.Engine;

/// <summary>
/// The place of an object on a screen, relative to its parent's: x goes right, y up. The anchors are fractions of the
/// parent, the size is their distance plus <see cref="SizeDelta"/>, and the pivot lies <see cref="Position"/> away from
/// its own point between the anchors. Sizes are right at once after every change.
/// </summary>
public sealed class LayoutRect : Component
{
    private Vector2 _anchorMin = new(0.5f);
    private Vector2 _anchorMax = new(0.5f);
    private Vector2 _pivot = new(0.5f);
    private Vector2 _position;
    private Vector2 _sizeDelta = new(100);
    private Vector2 _scale = Vector2.One;
    private float _rotation;
    private bool _mirrored;
    private bool _stale = true;
    private Vector2 _size;
    private Matrix3x2 _world;

    public Vector2 AnchorMin { get => _anchorMin; set => Change(ref _anchorMin, value); }

    public Vector2 AnchorMax { get => _anchorMax; set => Change(ref _anchorMax, value); }

    public Vector2 Pivot { get => _pivot; set => Change(ref _pivot, value); }

    public Vector2 Position { get => _position; set => Move(ref _position, value); }

    public Vector2 SizeDelta { get => _sizeDelta; set => Change(ref _sizeDelta, value); }

    public Vector2 Scale { get => _scale; set => Move(ref _scale, value); }

    /// <summary>In degrees, against the clock.</summary>
    public float Rotation { get => _rotation; set => Move(ref _rotation, value); }

    /// <summary>Turned half around its upright axis: left and right change places.</summary>
    public bool Mirrored { get => _mirrored; set => Move(ref _mirrored, value); }

    /// <summary>Nothing of it reaches beyond its edges: while these are out of sight, nobody looks further.</summary>
    public bool Closed { get; set; }

    /// <summary>From the lower left anchor to the lower left corner.</summary>
    public Vector2 OffsetMin
    {
        get => _position - _pivot * _sizeDelta;
        set => SetOffsets(value, OffsetMax);
    }

    /// <summary>From the upper right anchor to the upper right corner.</summary>
    public Vector2 OffsetMax
    {
        get => _position + (Vector2.One - _pivot) * _sizeDelta;
        set => SetOffsets(OffsetMin, value);
    }

    public Vector2 Size
    {
        get { Settle(); return _size; }
    }

    public float Width => Size.X;

    public float Height => Size.Y;

    /// <summary>From this rectangle's space, counted from its lower left corner, to pixels.</summary>
    public Matrix3x2 World
    {
        get { Settle(); return _world; }
    }

    /// <summary>It has neither anchors nor a size, but for what rounding has left: somebody else gives it both.</summary>
    public bool IsUnset => IsZero(_anchorMin) && IsZero(_anchorMax) && IsZero(_sizeDelta);

    /// <summary>The size of a root, which has no parent to measure by.</summary>
    internal (Vector2 Size, float Scale)? Root { get; private set; }

    internal Graphic? Graphic { get; set; }

    internal AlphaGroup? Group { get; set; }

    internal Clip? Clip { get; set; }

    public static LayoutRect Make(string name, SceneObject? parent)
    {
        var made = new SceneObject(name);
        LayoutRect rect = made.Add<LayoutRect>();
        if (parent is not null)
            made.Layer = parent.Layer;
        made.SetParent(parent);
        return rect;
    }

    /// <summary>Fills the parent.</summary>
    public LayoutRect Stretch()
    {
        (_anchorMin, _anchorMax, _position, _sizeDelta) = (Vector2.Zero, Vector2.One, Vector2.Zero, Vector2.Zero);
        Spoil();
        return this;
    }

    /// <summary>Stands in the middle of the parent, as large as it is.</summary>
    public LayoutRect Centre()
    {
        (_pivot, _position) = (new Vector2(0.5f), Vector2.Zero);
        return FromMiddle();
    }

    /// <summary>Its position counts from the middle of the parent from now on. It stays as large as it is.</summary>
    public LayoutRect FromMiddle()
    {
        _sizeDelta = Size;
        _anchorMin = _anchorMax = new Vector2(0.5f);
        Spoil();
        return this;
    }

    /// <summary>Hangs by its middle on a corner of the parent. What filled the parent gets a size of its own.</summary>
    public LayoutRect Pin(Vector2 corner, Vector2 size)
    {
        if (_anchorMin != _anchorMax)
            _sizeDelta = size;
        (_anchorMin, _anchorMax, _pivot) = (corner, corner, new Vector2(0.5f));
        Spoil();
        return this;
    }

    /// <summary>Gives it a size on one axis, wherever its anchors are.</summary>
    public void SetSize(int axis, float size)
    {
        Vector2 parent = Object.Parent?.Rect?.Size ?? Vector2.Zero;
        Vector2 delta = _sizeDelta;
        delta[axis] = size - parent[axis] * (_anchorMax[axis] - _anchorMin[axis]);
        SizeDelta = delta;
    }

    /// <summary>The same, but its left or upper edge stays where it is: what fills a list begins there.</summary>
    public void Grow(int axis, float size)
    {
        Vector2 position = _position;
        position[axis] += (size - Size[axis]) * (axis == 0 ? _pivot.X : _pivot.Y - 1);
        SetSize(axis, size);
        Position = position;
    }

    /// <summary>A point of the window in this rectangle's space, counted from its pivot.</summary>
    public Vector2 ToLocal(Vector2 pixel) =>
        Matrix3x2.Invert(World, out Matrix3x2 inverse) ? Vector2.Transform(pixel, inverse) - _pivot * _size : Vector2.Zero;

    public bool Contains(Vector2 pixel)
    {
        if (!Matrix3x2.Invert(World, out Matrix3x2 inverse))
            return false;
        Vector2 at = Vector2.Transform(pixel, inverse);
        return at.X >= 0 && at.Y >= 0 && at.X <= _size.X && at.Y <= _size.Y;
    }

    /// <summary>The four corners in pixels.</summary>
    public Quad Corners => CornersOf(Box.Of(Vector2.Zero, Size));

    /// <summary>The same for a part of it, in units from its lower left corner.</summary>
    public Quad CornersOf(in Box part)
    {
        Matrix3x2 world = World;
        return new Quad(Vector2.Transform(new(part.Left, part.Bottom), world),
            Vector2.Transform(new(part.Left, part.Top), world), Vector2.Transform(new(part.Right, part.Top), world),
            Vector2.Transform(new(part.Right, part.Bottom), world));
    }

    internal void SetRoot(Vector2 size, float scale)
    {
        if (Root == (size, scale))
            return;
        Root = (size, scale);
        Spoil();
    }

    protected internal override void OnAdded() => Object.Rect = this;

    /// <summary>Its place changed, and with it the place of everything below.</summary>
    internal void Spoil()
    {
        Unsettle();
        SpoilTree();
    }

    /// <summary>Groups around it must place their children anew.</summary>
    internal void Unsettle() => Object?.Scene?.Screen?.Unsettle();

    private void SpoilTree()
    {
        if (_stale)
            return;
        _stale = true;
        foreach (SceneObject child in Object.ChildList)
            child.Rect?.SpoilTree();
    }

    /// <summary>It only stands elsewhere: no group needs to know.</summary>
    private void Move<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        SpoilTree();
    }

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Spoil();
    }

    private static bool IsZero(Vector2 value) => value.LengthSquared() < 1e-10f;

    private void SetOffsets(Vector2 min, Vector2 max)
    {
        Vector2 size = max - min;
        (SizeDelta, Position) = (size, min + _pivot * size);
    }

    private void Settle()
    {
        if (!_stale)
            return;
        _stale = false;
        if (Root is var (size, scale))
        {
            _size = size;
            _world = Matrix3x2.CreateScale(scale);
            return;
        }
        LayoutRect? parent = Object?.Parent?.Rect;
        Vector2 room = parent?.Size ?? Vector2.Zero;
        _size = (_anchorMax - _anchorMin) * room + _sizeDelta;
        Vector2 pivotPoint = (_anchorMin + _pivot * (_anchorMax - _anchorMin)) * room + _position;
        Vector2 pivot = _pivot * _size;
        if (_rotation == 0 && _scale == Vector2.One && !_mirrored)
        {
            _world = Matrix3x2.CreateTranslation(pivotPoint - pivot);
        }
        else
        {
            var turned = _mirrored ? _scale * new Vector2(-1, 1) : _scale;
            _world = Matrix3x2.CreateTranslation(-pivot) * Matrix3x2.CreateScale(turned)
                * Matrix3x2.CreateRotation(_rotation * MathF.PI / 180) * Matrix3x2.CreateTranslation(pivotPoint);
        }
        if (parent is not null)
            _world *= parent.World;
    }
}
