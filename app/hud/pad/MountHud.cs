using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>Up on the mount for journeys, and down again.</summary>
public sealed class MountHud(UiContext game) : UiPart<CommonMountView>
{
    private const KraeRiderType Slot = KraeRiderType.System;

    private readonly MountRow _kind = new(Slot);

    protected override void Bind(CommonMountView view)
    {
        ShowWhile(() => game.Me.FunctionOpen(Functions.CommonMount) && !game.Rules.RideForbidden(game.World.SceneEntry, _kind));
        view.Ride.Clicked(() => game.Get<MountCatalog>().Ride(Slot));
    }
}

/// <summary>Up on the mount for battles, and down again.</summary>
public sealed class MountJobHud(UiContext game) : UiPart<BattleMountView>
{
    private const KraeRiderType CommonSlot = KraeRiderType.System, Slot = KraeRiderType.Battle;

    private readonly MountRow _kind = new(Slot);

    protected override void Bind(BattleMountView view)
    {
        ShowWhile(() => game.Me.MountSlot(Slot).MountId != 0 && !game.Rules.RideForbidden(game.World.SceneEntry, _kind));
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
