namespace OrrinKRAE.Engine;

/// <summary>
/// A tree of living objects. What hangs below <see cref="Root"/> runs; what hangs elsewhere is a template that
/// waits to be cloned or hung in.
/// </summary>
public sealed class Scene
{
    private readonly RunList<IFrame> _frame = new();
    private readonly RunList<ILateFrame> _lateFrame = new();
    private readonly List<(double Time, SceneObject Object)> _doomed = [];

    public Scene(Clock clock)
    {
        Clock = clock;
        Root = new SceneObject("scene", this);
    }

    public Clock Clock { get; }

    public SceneObject Root { get; }

    /// <summary>The flat elements in front of it, if it has any.</summary>
    public Screen? Screen { get; internal set; }

    public Daylight Daylight { get; } = new();

    /// <summary>Everything that can be seen now, in no order.</summary>
    internal List<Renderer> Renderers { get; } = [];

    internal List<Camera> Cameras { get; } = [];

    internal List<WorldText> Texts { get; } = [];

    /// <summary>Runs one frame: every component's frame hook, then every late one, then the delayed destructions.</summary>
    public void Frame()
    {
        _frame.Run(component => component.Frame());
        _lateFrame.Run(component => component.LateFrame());
        for (int i = _doomed.Count - 1; i >= 0; i--)
        {
            if (_doomed[i].Time > Clock.Game)
                continue;
            SceneObject due = _doomed[i].Object;
            _doomed.RemoveAt(i);
            due.Destroy();
        }
    }

    internal void Show(Renderer renderer)
    {
        renderer.Place = Renderers.Count;
        Renderers.Add(renderer);
    }

    internal void Hide(Renderer renderer)
    {
        Renderer last = Renderers[^1];
        Renderers[renderer.Place] = last;
        last.Place = renderer.Place;
        Renderers.RemoveAt(Renderers.Count - 1);
        renderer.Place = -1;
    }

    internal void Doom(SceneObject @object, double seconds) => _doomed.Add((Clock.Game + seconds, @object));

    internal void Enter(Component component)
    {
        if (component is IFrame frame)
            _frame.Add(frame);
        if (component is ILateFrame late)
            _lateFrame.Add(late);
    }

    internal void Leave(Component component)
    {
        if (component is IFrame frame)
            _frame.Remove(frame);
        if (component is ILateFrame late)
            _lateFrame.Remove(late);
    }

    /// <summary>
    /// A list that may change while it runs: what is added runs from the next time on, what is removed never again.
    /// </summary>
    private sealed class RunList<T> where T : class
    {
        private readonly List<T?> _items = [];
        private readonly Dictionary<T, int> _places = new(ReferenceEqualityComparer.Instance);
        private int _holes;

        public void Add(T item)
        {
            _places[item] = _items.Count;
            _items.Add(item);
        }

        public void Remove(T item)
        {
            if (!_places.Remove(item, out int place))
                return;
            _items[place] = null;
            _holes++;
        }

        public void Run(Action<T> call)
        {
            int count = _items.Count;
            for (int i = 0; i < count; i++)
            {
                if (_items[i] is not { } item)
                    continue;
                try
                {
                    call(item);
                }
                catch (Exception exception)
                {
                    Log.Warn($"{item.GetType().Name} on '{(item as Component)?.Object.Name}' failed", exception);
                }
            }
            if (_holes > 32 && _holes > _items.Count / 4)
                Close();
        }

        private void Close()
        {
            _items.RemoveAll(item => item is null);
            for (int i = 0; i < _items.Count; i++)
                _places[_items[i]!] = i;
            _holes = 0;
        }
    }
}
