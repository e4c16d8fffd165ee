/*
 * Offers two buttons for riding, one for the common mount and one for the battle mount, each shown
 * only where its slot may be ridden. Each widget has its own TopHudRideRule, asked on Tick, and
 * its Click reads the slot's present state and sends a ride request for it.
 */
namespace OrrinKRAE.Mobile;

/// <summary>May one ride here? Asked once for each scene.</summary>
public sealed class TopHudRideRule(int slot)
{
    /// <summary>
    /// Made from the slot alone, so the answer holds for the slot and not for a particular mount.
    /// </summary>
    private readonly MountRow _probe = new(slot);
    private long _scene = -1;
    private bool _allowed = true;

    public bool Allowed(UiContext context)
    {
        long scene = context.World.SceneEntry;
        // The rules are asked only when the scene differs from the last one; the answer is reused
        // until then.
        if (scene != _scene)
            (_scene, _allowed) = (scene, !context.Rules.RideForbidden(scene, _probe));
        return _allowed;
    }
}

/// <summary>Up on the mount for journeys, and down again.</summary>
public sealed class MountHud : IHudWidget
{
    private const int Slot = 1;

    private readonly TopHudRideRule _rule = new(Slot);
    private UiContext _ctx = null!;
    private SceneObject _root = null!;

    public string Prefab => "ui_sys_main_mountwidget";

    public void Bind(UiWidget widget, UiContext context)
    {
        (_ctx, _root) = (context, widget.Root);
        HudNodes.Tap(widget.View.Button(0), Click);
    }

    public void Tick() => HudNodes.Show(_root, _ctx.Me.FunctionOpen(TopHudFunctions.CommonMount) && _rule.Allowed(_ctx));

    private void Click()
    {
        // Mount id 0 means that none is set for the slot. Otherwise the request is the opposite of
        // the present state.
        var (mount, riding) = _ctx.Me.MountSlot(Slot);
        if (mount != 0)
            _ctx.Do(_ctx.Client.RideAsync(Slot, !riding));
        else
            _ctx.Toast(TopHudWords.SetDefaultMount);
    }
}

/// <summary>Up on the mount for battles, and down again.</summary>
public sealed class MountJobHud : IHudWidget
{
    private const int CommonSlot = 1, Slot = 2;

    private readonly TopHudRideRule _rule = new(Slot);
    private UiContext _ctx = null!;
    private UiView _view = null!;
    private string _icon = "";

    public string Prefab => "ui_sys_main_mountjobwidget";

    public void Bind(UiWidget widget, UiContext context)
    {
        (_ctx, _view) = (context, widget.View);
        HudNodes.Tap(_view.Button(0), Click);
    }

    public void Tick()
    {
        var (id, riding) = _ctx.Me.MountSlot(Slot);
        // The id is checked first, so the rule is not asked for an empty slot.
        bool allowed = id != 0 && _rule.Allowed(_ctx);
        HudNodes.Show(_view.Root, allowed);
        if (!allowed || _ctx.Rules.Mount(id) is not { } mount)
            return;
        string icon = riding ? mount.SwitchIconOn : mount.SwitchIconOff;
        // Remembers the icon last requested, so the asset is not asked for on each Tick. An empty
        // name leaves the former picture in place.
        if (icon.Length > 0 && icon != _icon)
            _ctx.Ui.Assets.Show(_view.Image(0), _icon = icon);
    }

    private void Click()
    {
        var (mount, riding) = _ctx.Me.MountSlot(Slot);
        if (mount == 0)
            _ctx.Toast(TopHudWords.SetDefaultMount);
        else if (!riding)
            _ctx.Do(_ctx.Client.RideAsync(Slot, true));
        else
            _ctx.Do(_ctx.Client.RideAsync(_ctx.Me.MountSlot(CommonSlot).Riding ? CommonSlot : Slot, false));
    }
}
