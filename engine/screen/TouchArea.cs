namespace OrrinKRAE.Engine;

/// <summary>Shows nothing but takes presses.</summary>
public sealed class TouchArea : Graphic
{
    internal override void Draw(ScreenPainter painter, LayoutRect rect, float alpha) { }
}
