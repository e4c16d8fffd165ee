using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>Up on the mount for journeys, and down again.</summary>
public sealed class MountHud(UiContext game) : UiPart<CommonMountView>
{
    private const KraeRiderType Slot = KraeRiderType.System;

    private readonly TopHudRideRule _rule = new(game, Slot);

    protected override void Bind(CommonMountView view)
    {
        ShowWhile(() => game.Me.FunctionOpen(Functions.CommonMount) && _rule.Allowed);
        view.Ride.Clicked(() => game.Get<MountCatalog>().Ride(Slot));
    }
}

/// <summary>Up on the mount for battles, and down again.</summary>
public sealed class MountJobHud(UiContext game) : UiPart<BattleMountView>
{
    private const KraeRiderType CommonSlot = KraeRiderType.System, Slot = KraeRiderType.Battle;

    private readonly TopHudRideRule _rule = new(game, Slot);

    protected override void Bind(BattleMountView view)
    {
        ShowWhile(() => game.Me.MountSlot(Slot).MountId != 0 && _rule.Allowed);
        When(() => game.Me.MountSlot(Slot), slot =>
        {
            // One that has no picture of its own for this keeps the one before.
            if (game.Rules.Mount(slot.MountId) is { } mount
                && (slot.Riding ? mount.SwitchIconOn : mount.SwitchIconOff) is { Length: > 0 } icon)
                view.Icon.Picture(icon);
        });
        view.Ride.Clicked(Click);
    }

    private void Click()
    {
        bool riding = game.Me.MountSlot(Slot).Riding;
        game.Get<PlayerActions>().Ride(riding && game.Me.MountSlot(CommonSlot).Riding ? CommonSlot : Slot, !riding);
    }
}

/// <summary>May one ride here? Asked once for each scene.</summary>
public sealed class TopHudRideRule(UiContext game, KraeRiderType slot)
{
    private readonly MountRow _probe = new(slot);
    private long _scene = -1;
    private bool _allowed = true;

    public bool Allowed
    {
        get
        {
            long scene = game.World.SceneEntry;
            if (scene != _scene)
                (_scene, _allowed) = (scene, !game.Rules.RideForbidden(scene, _probe));
            return _allowed;
        }
    }
}
