namespace OrrinKRAE.Engine;

/// <summary>A press goes to the topmost element and from there up to the nearest component that handles it.</summary>
public interface IPressHandler
{
    void Pressed(PointerEvent e);

    /// <summary>Comes for every press, wherever it ends.</summary>
    void Released(PointerEvent e);
}

/// <summary>Called when a press ends on the element where it began, without having become a drag.</summary>
public interface IClickHandler
{
    void Clicked(PointerEvent e);
}

public interface IDragHandler
{
    void DragBegan(PointerEvent e);

    void Dragged(PointerEvent e);

    void DragEnded(PointerEvent e);
}

public interface IWheelHandler
{
    void Turned(float steps);
}
