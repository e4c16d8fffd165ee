namespace OrrinKRAE.Mobile;

/// <summary>Hears how an element is pulled. It is not the one that hears taps: a pull ends in none.</summary>
public sealed class Pull : Component, IDragHandler
{
    public Action<PointerEvent> Pulled { get; set; } = _ => { };

    void IDragHandler.DragBegan(PointerEvent e) { }

    void IDragHandler.Dragged(PointerEvent e) => Pulled(e);

    void IDragHandler.DragEnded(PointerEvent e) { }
}
