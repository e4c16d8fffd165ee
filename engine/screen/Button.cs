namespace OrrinKRAE.Engine;

/// <summary>Something to press. Listeners may come and go at any time.</summary>
public sealed class Button : Component, IClickHandler
{
    private Action? _clicked;

    public bool Interactable { get; set; } = true;

    /// <summary>A double click is two of them: a step, a page, a note, a blow.</summary>
    public bool CountsEach { get; set; }

    /// <summary>The picture that belongs to it.</summary>
    public Graphic? Target { get; set; }

    public void OnClick(Action listener) => _clicked += listener;

    /// <summary>Removes every listener, the click's sound with them.</summary>
    public Button Forget()
    {
        _clicked = null;
        return this;
    }

    public void Click()
    {
        if (Interactable && AlphaGroup.Lets(Object))
            _clicked?.Invoke();
    }

    void IClickHandler.Clicked(PointerEvent e) => Click();
}
