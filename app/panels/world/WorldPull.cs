namespace OrrinKRAE.Mobile;

/// <summary>Hears how an element is pulled. It is not the one that hears taps: a pull ends in none.</summary>
public sealed class WorldPull : Component, IDragHandler
{
    public required Action<PointerEvent> Pulled { get; init; }

    void IDragHandler.DragBegan(PointerEvent e) { }

    void IDragHandler.Dragged(PointerEvent e) => Pulled(e);

    void IDragHandler.DragEnded(PointerEvent e) { }
}
