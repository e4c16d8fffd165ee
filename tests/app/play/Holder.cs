namespace OrrinKRAE.Mobile.Tests;

/// <summary>A panel with nothing but one part of the main screen.</summary>
internal sealed class Holder(UiPart part) : UiPanel("ui_sys_mainpanel", UiLayer.Popup)
{
    protected override void Bind(UiView view) => Add(view.RootRect, part);
}
