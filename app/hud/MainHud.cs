namespace OrrinKRAE.Mobile;

/// <summary>A part of the main screen.</summary>
public interface IHudWidget
{
    string Prefab { get; }

    /// <summary>Once, when it has been built.</summary>
    void Bind(UiWidget widget, UiContext context);

    /// <summary>Every frame.</summary>
    void Tick();
}

/// <summary>The screen that stays beneath all others while one is in the world. Each of its slots holds a widget.</summary>
public sealed class MainHud : UiPanel, IUiContextUser
{
    private const string HostSlot = "Group_MobileRoot_RTransform", HostWidget = "ui_sys_mainwidget";

    private readonly List<IHudWidget> _widgets = [];

    public UiContext? Ctx { get; set; }

    public override string Prefab => "ui_sys_mainpanel";

    public override int Layer => UiLayer.Background;

    public override void OnOpen() => Ui!.CreateWidget(HostWidget, View!.Find(HostSlot) ?? View.Root, main =>
    {
        foreach (var (slot, make) in UiRegistry.HudWidgets)
        {
            if (main.View.Find(slot) is not { } place)
            {
                Log.Warn($"OrrinKRAE: HUD slot {slot} is not in {HostWidget}");
                continue;
            }
            IHudWidget widget = make();
            Ui.CreateWidget(widget.Prefab, place, built =>
            {
                widget.Bind(built, Ctx!);
                _widgets.Add(widget);
            });
        }
    });

    public override void Tick()
    {
        for (int i = 0; i < _widgets.Count; i++)
            _widgets[i].Tick();
    }
}
