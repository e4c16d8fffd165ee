namespace OrrinKRAE.Mobile;

/// <summary>
/// Something on the screen that lives: a panel, a page in it, a part of the main screen. It is bound once to what was built
/// for it, and says what it depends on instead of remembering what it showed. What fails in it costs only itself.
/// </summary>
public abstract class UiPart(string description)
{
    private const long RetryMs = 1000;

    private readonly List<Watch> _watches = [];
    private readonly List<UiPart> _parts = [];
    private readonly Watch _update = new();
    private Watch? _gate;

    /// <summary>The name of its description; none for a part of something that is built already.</summary>
    public string Prefab { get; } = description;

    /// <summary>What was built; none before the first opening.</summary>
    public UiView? View { get; private set; }

    public GameUi? Ui { get; private set; }

    /// <summary>It can be seen, or could in the last frame.</summary>
    public bool Seen { get; private set; }

    public void Show(bool on) => View.Show(on);

    /// <summary>What the log calls it.</summary>
    public override string ToString() => $"{GetType().Name} on {View?.Prefab}";

    /// <summary>Once, when it has been built.</summary>
    protected abstract void Bind(UiView view);

    /// <summary>Whenever it comes into sight.</summary>
    protected virtual void Shown()
    {
    }

    /// <summary>Whenever it goes out of sight.</summary>
    protected virtual void Hidden()
    {
    }

    /// <summary>Every frame while it can be seen.</summary>
    protected virtual void Update()
    {
    }

    /// <summary>Shows something when it comes into sight, and again whenever the value has become another one.</summary>
    protected void When<T>(Func<T> value, Action show) => When(value, _ => show());

    protected void When<T>(Func<T> value, Action<T> show) => _watches.Add(new Watch<T>(value, show));

    /// <summary>It can be seen only while this holds.</summary>
    /// <param name="only">What comes and goes, if not all of it.</param>
    protected void ShowWhile(Func<bool> wanted, Component? only = null) =>
        _gate = new Gate(() => (only?.Object ?? View!.Root).Show(wanted()));

    /// <summary>Builds a part below an element, at its own place and size.</summary>
    protected T Add<T>(Component? parent, T part) where T : UiPart => Join(part, View!.Add(parent, part.Prefab));

    /// <summary>Gives a part something that is already built.</summary>
    protected T Join<T>(T part, UiView? view) where T : UiPart
    {
        if (view is null)
            return part;
        _parts.Add(part);
        part.Build(Ui!, view);
        return part;
    }

    /// <summary>Gives a part the piece that it is for, or the screen.</summary>
    protected TPart Join<TPart, TView>(TPart part, TView view) where TPart : UiPart<TView> where TView : struct, IView<TView> =>
        Join(part, view.View);

    internal void Build(GameUi ui, UiView view)
    {
        (Ui, View) = (ui, view);
        Try("could not be bound", () => Bind(view));
    }

    /// <summary>The frame of this part and of all in it.</summary>
    internal void Frame()
    {
        if (View is not { Root.Alive: true } view)
            return;
        if (_gate is not null)
            Look(_gate);
        if (!view.RootRect.Running)
        {
            Hide();
            return;
        }
        if (!Seen)
            Turn(true);
        for (int i = 0; i < _watches.Count; i++)
            Look(_watches[i]);
        Look(_update);
        for (int i = 0; i < _parts.Count; i++)
            _parts[i].Frame();
    }

    /// <summary>It was put out of sight, with all in it.</summary>
    internal void Hide()
    {
        if (!Seen)
            return;
        foreach (UiPart part in _parts)
            part.Hide();
        Turn(false);
    }

    private void Turn(bool seen)
    {
        Seen = seen;
        if (!seen)
        {
            Try("failed while it went out of sight", Hidden);
            return;
        }
        _update.Renew();
        foreach (Watch watch in _watches)
            watch.Renew();
        Try("failed while it came into sight", Shown);
    }

    private void Try(string failure, Action step) => Log.Guard($"{this} {failure}", step);

    /// <summary>What has failed is told once, and tried again after a while.</summary>
    private void Look(Watch watch)
    {
        if (watch.RetryAt > Environment.TickCount64)
            return;
        try
        {
            if (watch == _update)
                Update();
            else
                watch.Look();
        }
        catch (Exception exception)
        {
            if (watch.RetryAt == 0)
                Log.Warn($"{this} failed", exception);
            watch.RetryAt = Environment.TickCount64 + RetryMs;
        }
    }

    /// <summary>Something that is done when it is due.</summary>
    private class Watch
    {
        public long RetryAt { get; set; }

        public virtual void Renew() => RetryAt = 0;

        public virtual void Look()
        {
        }
    }

    /// <summary>Is asked in every frame, seen or not.</summary>
    private sealed class Gate(Action look) : Watch
    {
        public override void Look() => look();
    }

    private sealed class Watch<T>(Func<T> value, Action<T> show) : Watch
    {
        private bool _known;
        private T? _last;

        public override void Renew()
        {
            base.Renew();
            _known = false;
        }

        public override void Look()
        {
            T now = value();
            if (_known && EqualityComparer<T>.Default.Equals(now, _last))
                return;
            show(now);
            (_known, _last) = (true, now);
        }
    }
}
