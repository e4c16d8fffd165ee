namespace OrrinKRAE.Mobile;

/// <summary>Hears where exactly an element was tapped.</summary>
public sealed class WorldClick : Component, IClickHandler
{
    public required Action<PointerEvent> Clicked { get; init; }

    void IClickHandler.Clicked(PointerEvent e) => Clicked(e);
}
