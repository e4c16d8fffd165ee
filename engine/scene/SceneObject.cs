namespace OrrinKRAE.Engine;

/// <summary>
/// A thing in the world or on the screen: a name, a place in a tree, and the components that make it what it is.
/// A destroyed object stays safe to touch: its setters and components simply have no effect any more.
/// </summary>
public sealed class SceneObject
{
    private readonly List<Component> _components = [];
    private readonly Scene? _home;
    private bool _active = true;

    public SceneObject(string name, SceneObject? parent = null)
    {
        Name = name;
        Placement = new Placement(this);
        if (parent is not null)
            SetParent(parent);
    }

    internal SceneObject(string name, Scene home) : this(name)
    {
        _home = home;
        Scene = home;
    }

    public string Name { get; set; }

    public SceneObject? Parent { get; private set; }

    public IReadOnlyList<SceneObject> Children => ChildList;

    /// <summary>The same list without an interface in between: running through it allocates nothing.</summary>
    internal List<SceneObject> ChildList { get; } = [];

    public IReadOnlyList<Component> Components => _components;

    public Placement Placement { get; }

    /// <summary>Its rectangle, if it belongs to a screen.</summary>
    public LayoutRect? Rect { get; internal set; }

    /// <summary>The scene it hangs in, or none while it is a template.</summary>
    public Scene? Scene { get; private set; }

    /// <summary>Which cameras see it: their masks name layers 0 to 31.</summary>
    public int Layer { get; set; }

    /// <summary>False once it was destroyed. Every callback that comes late asks this first.</summary>
    public bool Alive { get; private set; } = true;

    /// <summary>Its own switch; an ancestor's may still hide it.</summary>
    public bool Active
    {
        get => _active;
        set
        {
            if (_active == value || !Alive)
                return;
            _active = value;
            RefreshAll();
            Rect?.Unsettle();
        }
    }

    public bool ActiveInTree
    {
        get
        {
            for (SceneObject? at = this; at is not null; at = at.Parent)
            {
                if (!at._active)
                    return false;
            }
            return true;
        }
    }

    public int SiblingIndex
    {
        get => Parent?.ChildList.IndexOf(this) ?? 0;
        set
        {
            if (Parent is not { } parent)
                return;
            parent.ChildList.Remove(this);
            parent.ChildList.Insert(Math.Clamp(value, 0, parent.ChildList.Count), this);
            parent.Changed();
        }
    }

    public T Add<T>() where T : Component, new() => Add(new T());

    public T Add<T>(T component) where T : Component
    {
        component.Object = this;
        _components.Add(component);
        component.OnAdded();
        Refresh(component);
        return component;
    }

    /// <summary>The first component of this kind on the object itself.</summary>
    public T? Get<T>() where T : class
    {
        foreach (Component component in _components)
        {
            if (component is T wanted)
                return wanted;
        }
        return null;
    }

    /// <summary>Every component of this kind on the object and below it, parents first, inactive ones included.</summary>
    public void Collect<T>(List<T> into) where T : class
    {
        foreach (Component component in _components)
        {
            if (component is T wanted)
                into.Add(wanted);
        }
        foreach (SceneObject child in ChildList)
            child.Collect(into);
    }

    public List<T> Collect<T>() where T : class
    {
        var found = new List<T>();
        Collect(found);
        return found;
    }

    /// <summary>Follows names from child to child: "a/b/c".</summary>
    public SceneObject? Find(string path)
    {
        SceneObject? at = this;
        foreach (string name in path.Split('/'))
        {
            at = at.ChildList.Find(child => child.Name == name);
            if (at is null)
                return null;
        }
        return at;
    }

    /// <summary>The first object of that name, itself included, parents before children.</summary>
    /// <param name="without">Is passed over, with all below it.</param>
    public SceneObject? FindNamed(string name, SceneObject? without = null)
    {
        if (Name == name)
            return this;
        foreach (SceneObject child in ChildList)
        {
            if (child != without && child.FindNamed(name, without) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>Hangs the object, with all below it, under another one, as its last child.</summary>
    public void SetParent(SceneObject? parent)
    {
        if (!Alive || parent == Parent)
            return;
        for (SceneObject? at = parent; at is not null; at = at.Parent)
        {
            if (at == this)
                throw new InvalidOperationException($"'{Name}' can't hang below itself.");
        }
        Parent?.ChildList.Remove(this);
        Parent?.Changed();
        Parent = parent;
        parent?.ChildList.Add(this);
        parent?.Changed();

        Placement.Spoil();
        Rect?.Spoil();
        RefreshAll();
    }

    /// <summary>A copy of the object and all below it, under a new parent.</summary>
    public SceneObject Clone(SceneObject? parent)
    {
        var copies = new Dictionary<SceneObject, SceneObject>();
        SceneObject copy = CloneTree(copies);
        foreach (SceneObject made in copies.Values)
        {
            foreach (Component component in made._components)
                component.OnCloned(original => copies.GetValueOrDefault(original, original));
        }
        copy.SetParent(parent);
        return copy;
    }

    public void Destroy()
    {
        if (!Alive)
            return;
        SceneObject? parent = Parent;
        DestroyTree();
        parent?.ChildList.Remove(this);
        parent?.Changed();
    }

    /// <summary>Destroys it after so many seconds of game time.</summary>
    public void DestroyAfter(double seconds)
    {
        if (Scene is { } scene)
            scene.Doom(this, seconds);
        else
            Destroy();
    }

    /// <summary>Starts or stops a component by what it and the tree above it say.</summary>
    internal void Refresh(Component component)
    {
        bool run = Alive && component.Enabled && Scene is not null && ActiveInTree;
        if (run == component.Running)
            return;
        if (!run)
        {
            Stop(component);
            return;
        }
        component.Running = true;
        Scene!.Enter(component);
        Guard(component, component.OnEnabled);
    }

    private void Stop(Component component)
    {
        if (!component.Running)
            return;
        component.Running = false;
        Scene?.Leave(component);
        Guard(component, component.OnDisabled);
    }

    private void RefreshAll()
    {
        Scene? scene = _home ?? Parent?.Scene;
        if (scene != Scene)
        {
            for (int i = 0; i < _components.Count; i++)
                Stop(_components[i]);
            Scene = scene;
        }
        for (int i = 0; i < _components.Count; i++)
            Refresh(_components[i]);
        for (int i = 0; i < ChildList.Count; i++)
            ChildList[i].RefreshAll();
    }

    private SceneObject CloneTree(Dictionary<SceneObject, SceneObject> copies)
    {
        var copy = new SceneObject(Name) { _active = _active, Layer = Layer };
        copy.Placement.SetLocal(Placement.LocalPosition, Placement.LocalRotation, Placement.LocalScale);
        copies.Add(this, copy);
        foreach (Component component in _components)
        {
            Component made = component.Copy();
            made.Object = copy;
            copy._components.Add(made);
        }
        foreach (SceneObject child in ChildList)
            child.CloneTree(copies).SetParent(copy);
        return copy;
    }

    private void DestroyTree()
    {
        if (!Alive)
            return;
        Alive = false;
        // What ends may take others along: the lists can become shorter on the way.
        for (int i = ChildList.Count - 1; i >= 0; i = Math.Min(i, ChildList.Count) - 1)
            ChildList[i].DestroyTree();
        for (int i = 0; i < _components.Count; i++)
        {
            Stop(_components[i]);
            Guard(_components[i], _components[i].OnDestroyed);
        }
        Scene = null;
    }

    /// <summary>Its list of children changed: a screen must be laid out anew.</summary>
    private void Changed() => Rect?.Unsettle();

    private static void Guard(Component component, Action hook)
    {
        try
        {
            hook();
        }
        catch (Exception exception)
        {
            Log.Warn($"{component.GetType().Name} on '{component.Object.Name}' failed", exception);
        }
    }
}
