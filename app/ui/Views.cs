namespace OrrinKRAE.Mobile;

/// <summary>The elements of a screen, or of a piece of one, by their names. One of nothing has none of them.</summary>
public interface IView<T> where T : struct, IView<T>
{
    /// <summary>What it is built from; nothing for a piece of another screen.</summary>
    static abstract string Prefab { get; }

    static abstract T Of(UiView? view);

    UiView? View { get; }
}

/// <summary>Equal cells below an element, one for each thing that is shown.</summary>
/// <param name="screen">What each is built from.</param>
public readonly struct Cells<T>(WidgetList? list, string screen) where T : struct, IView<T>
{
    public WidgetList? List => list;

    /// <summary>One cell for each item. What fills a cell sets all that it touches: cells are used again.</summary>
    public void Show<TItem>(IReadOnlyList<TItem> items, Action<T, TItem> fill) =>
        list?.Show(screen, items.Count, (cell, i) => fill(T.Of(cell), items[i]));

    public void Show<TItem>(IReadOnlyList<TItem> items, Action<T, TItem, int> fill) =>
        list?.Show(screen, items.Count, (cell, i) => fill(T.Of(cell), items[i], i));

    public void Refresh() => list?.Refresh();

    public void ShowTopOf(object? about) => (list as UiLoopList)?.ShowTopOf(about);
}

/// <summary>Pieces that are alike, one after the other.</summary>
public readonly struct Views<T>(UiView? view, string name, int count) where T : struct, IView<T>
{
    public int Count => count;

    public T this[int i] => T.Of(view?.Inner(name, i));
}

/// <summary>Elements that are alike, one after the other.</summary>
public readonly struct Parts<T>(UiView? view, string name, int count) where T : class
{
    public int Count => count;

    public T? this[int i] => view?.Get<T>(name, i);
}

/// <summary>A part of the screen that knows its elements by their names.</summary>
public abstract class UiPart<T>() : UiPart(T.Prefab) where T : struct, IView<T>
{
    protected sealed override void Bind(UiView view) => Bind(T.Of(view));

    protected abstract void Bind(T view);
}

/// <inheritdoc cref="UiPart{T}"/>
public abstract class UiPanel<T>(int layer = UiLayer.TopBar) : UiPanel(T.Prefab, layer) where T : struct, IView<T>
{
    /// <summary>What was built.</summary>
    protected T Screen => T.Of(View);

    protected sealed override void Bind(UiView view) => Bind(T.Of(view));

    protected abstract void Bind(T view);
}
