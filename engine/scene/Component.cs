namespace OrrinKRAE.Engine;

/// <summary>
/// What an object does or shows. Components that need every frame implement <see cref="IFrame"/> or
/// <see cref="ILateFrame"/>. The hooks run only while the object hangs in a scene; an exception in one is
/// logged with the object's name, and the others run.
/// </summary>
public abstract class Component
{
    private bool _enabled = true;

    /// <summary>The object that carries this component; set once, when it is added.</summary>
    public SceneObject Object { get; internal set; } = null!;

    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value)
                return;
            _enabled = value;
            Object?.Refresh(this);
        }
    }

    /// <summary>Enabled, on an active object below the root of a scene.</summary>
    public bool Running { get; internal set; }

    public bool Alive => Object is { Alive: true };

    protected internal virtual void OnAdded() { }

    protected internal virtual void OnEnabled() { }

    protected internal virtual void OnDisabled() { }

    protected internal virtual void OnDestroyed() { }

    /// <summary>
    /// Called on the copy after its object was cloned. References to objects inside the template must be
    /// exchanged for their copies, lists for lists of its own.
    /// </summary>
    protected internal virtual void OnCloned(Func<SceneObject, SceneObject> copyOf) { }

    internal Component Copy()
    {
        var copy = (Component)MemberwiseClone();
        copy.Object = null!;
        copy.Running = false;
        return copy;
    }
}

/// <summary>Called once a frame, in the order in which the components came alive.</summary>
public interface IFrame
{
    void Frame();
}

/// <summary>Called once a frame after every <see cref="IFrame"/>.</summary>
public interface ILateFrame
{
    void LateFrame();
}
