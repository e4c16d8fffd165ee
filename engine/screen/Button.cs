namespace OrrinKRAE.Engine;

/// <summary>Something to press. Listeners may come and go at any time.</summary>
public sealed class Button : Component, IClickHandler
{
    public bool Interactable { get; set; } = true;

    /// <summary>A double click is two of them: a step, a page, a note, a blow.</summary>
    public bool CountsEach { get; set; }

    /// <summary>The picture that belongs to it.</summary>
    public Graphic? Target { get; set; }

    internal Action? Clicked { get; private set; }

    public void OnClick(Action listener) => Clicked += listener;

    /// <summary>Removes every listener, the click's sound with them.</summary>
    public Button Forget()
    {
        Clicked = null;
        return this;
    }

    public void Click()
    {
        if (Interactable && AlphaGroup.Lets(Object))
            Clicked?.Invoke();
    }

    void IClickHandler.Clicked(PointerEvent e) => Click();
}
