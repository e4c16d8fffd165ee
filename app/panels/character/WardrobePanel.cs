/*
 * Shows the mounts from MountCatalog, with a preview of the player on the one looked at. _chosen
 * is only what is looked at; the mount in use changes through MountCatalog.Choose, called by the
 * Use button and on closing. The watcher in Bind reloads _mounts first, then draws the list, the
 * figure and the details from it.
 */
using System.Numerics;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>Every mount of the country, and how the player looks on it.</summary>
public sealed class WardrobePanel(UiContext game) : UiPanel<WardrobeWindowView>
{
    private const long MinuteMs = 60000;

    private static readonly string[] TabIcons = ["wardrobe_icon_tabs_06_h"];

    private readonly MountCatalog _stable = game.Get<MountCatalog>();
    private List<WardrobeMount> _mounts = [];
    private int _chosen;

    /// <summary>
    /// None until the watcher has filled _mounts, and none again when a lent mount has run out and
    /// left the list.
    /// </summary>
    private WardrobeMount? Chosen => _mounts.Find(mount => mount.Id == _chosen);

    private KraeRiderType Slot => Chosen?.Slot ?? KraeRiderType.System;

    protected override void Bind(WardrobeWindowView view)
    {
        // Starts with the mount set for the System slot, else the first in the catalog's order,
        // else 0 when there is none. The list needs this value to mark its cell.
        _chosen = _stable.Chosen(KraeRiderType.System) is not 0 and var mount ? mount : _stable.All().FirstOrDefault()?.Id ?? 0;
        view.TitleBar.Close.OnTap(Close);
        view.Ride.OnTap(() => _stable.Ride(Slot));
        // Choose matches only a mount that is owned and not in use, so a missing one does nothing
        // there.
        view.Use.OnTap(() => _stable.Choose(Chosen!));
        UiModelPreview? figure = UiModelPreview.On(view.Figure, game.View.Models, game.Data)
            ?.Frame(0.6f, new Vector2(0.54f, 0.47f), 0.4f, -25).TurnFrom(view.Turn);
        view.Tabs.Show(TabIcons, (tab, icon) => tab.Icon.Picture(icon));
        When(() => (_stable.Version, _chosen), () =>
        {
            // Must come before the drawing below, since Chosen searches this list.
            _mounts = _stable.All();
            view.Mounts.Show(_mounts, ShowMount);
            figure?.ShowEntity(game.World.Self, game.Rules.Mount(_chosen));
            ShowChosen(view);
        });
    }

    /// <summary>Whoever leaves with a mount for the road before him has chosen it.</summary>
    protected override void Closed()
    {
        // Battle mounts are left out, so they are set only with the Use button. Closing on a mount
        // that isn't owned changes nothing, as Choose passes over it.
        if (Chosen is { IsBattle: false } mount)
            _stable.Choose(mount);
    }

    private void ShowMount(MountView cell, WardrobeMount mount)
    {
        cell.Frame.Picture(Quality.Frame(mount.Row?.Quality ?? 1));
        cell.Icon.Picture(mount.Row?.Icon);
        cell.Chosen.Show(mount.Id == _chosen);
        cell.NotOwned.Show(!mount.Owned);
        // An expiry of 0 means the mount stays, so it gets no mark.
        cell.Lent.Show(mount is { Owned: true, ExpiresMs: > 0 });
        cell.InUse.Show(mount.InUse);
        cell.InUseText.Show(mount.InUse);
        cell.Choose.OnTap(() => _chosen = mount.Id);
    }

    private void ShowChosen(WardrobeWindowView view)
    {
        WardrobeMount? mount = Chosen;
        bool owned = mount?.Owned == true, lent = owned && mount!.ExpiresMs > 0;
        view.About.Show(mount is not null);
        view.Name.Say(mount?.Name);
        view.NotOwnedSign.State(owned ? "" : "Pic_Lock");
        view.Owned.Show(owned);
        view.Kind.Say(mount?.IsBattle == true ? "Combat Mount" : "Universal Mount");
        view.Lent.Show(lent);
        view.TimeLeft.Show(lent);
        if (lent)
        {
            // Whole minutes, rounded down: 7,500,000 ms are 125 minutes and read 2 hr 5 min. A
            // time already past counts as 0.
            long minutes = Math.Max(0, mount!.ExpiresMs - Wording.NowMs) / MinuteMs;
            view.TimeLeft.Say($"{minutes / 60} hr {minutes % 60} min");
        }
        view.NotOwned.Show(mount is not null && !owned);
        view.UseArea.Show(owned);
        view.UseText.Say(mount?.InUse == true ? "In Use" : "Use Mount");
        view.Use.Allow(mount?.InUse != true);
        view.RideText.Say(_stable.IsRiding(Slot) ? "Dismount" : "Mount");
    }
}
