using System.Numerics;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>Every mount of the country, and how the player looks on it.</summary>
public sealed class WardrobePanel(UiContext game) : UiPanel("ui_sys_wardrobepanel")
{
    private const long MinuteMs = 60000;

    private static readonly string[] TabIcons = ["wardrobe_icon_tabs_06_h"];

    private readonly MountCatalog _stable = game.Get<MountCatalog>();
    private List<WardrobeMount> _mounts = [];
    private int _chosen;

    private WardrobeMount? Chosen => _mounts.Find(mount => mount.Id == _chosen);

    private KraeRiderType Slot => Chosen?.Slot ?? KraeRiderType.System;

    protected override void Bind(UiView view)
    {
        PanTitle.Bind(view, view.Rect(1), Close);
        view.Button(1).OnTap(() => _stable.Ride(Slot));
        view.Button(19).OnTap(() => _stable.Choose(Chosen!));
        UiModelPreview? figure = UiModelPreview.On(view.Raw(1), game.View.Models, game.Data)
            ?.Frame(0.6f, new Vector2(0.54f, 0.47f), 0.4f, -25).TurnFrom(view.Find("Player_SwipeZone"));
        view.Loop(1).Show("ui_sys_wardrobe_btnwidget", TabIcons, (tab, icon) => tab.Image(1).Picture(icon));
        When(() => (_stable.Version, _chosen), () =>
        {
            _mounts = _stable.All();
            view.Loop(0).Show("ui_com_mountitemwidget", _mounts, ShowMount);
            figure?.ShowEntity(game.World.Self, game.Rules.Mount(_chosen));
            ShowChosen(view);
        });
    }

    protected override void Shown()
    {
        _mounts = _stable.All();
        _chosen = _stable.Chosen(KraeRiderType.System) is not 0 and var mount ? mount : _mounts.FirstOrDefault()?.Id ?? 0;
    }

    /// <summary>Whoever leaves with a mount for the road before him has chosen it.</summary>
    protected override void Closed()
    {
        if (Chosen is { IsBattle: false } mount)
            _stable.Choose(mount);
    }

    private void ShowMount(UiView cell, WardrobeMount mount)
    {
        cell.Image(0).Picture(Quality.Frame(mount.Row?.Quality ?? 1));
        cell.Image(1).Picture(mount.Row?.Icon);
        cell.Image(2).Show(mount.Id == _chosen);
        cell.Image(3).Show(!mount.Owned);
        cell.Image(6).Show(mount is { Owned: true, ExpiresMs: > 0 });
        cell.Image(7).Show(mount.InUse);
        cell.Text(1).Show(mount.InUse);
        cell.Button(0).OnTap(() => _chosen = mount.Id);
    }

    private void ShowChosen(UiView view)
    {
        WardrobeMount? mount = Chosen;
        bool owned = mount?.Owned == true, lent = owned && mount!.ExpiresMs > 0;
        view.Rect(4).Show(mount is not null);
        view.Text(5).Say(mount?.Name);
        view.Switch(0).State(owned ? "" : "Pic_Lock");
        view.Image(3).Show(owned);
        view.Text(7).Say(mount?.IsBattle == true ? "Combat Mount" : "Universal Mount");
        view.Image(4).Show(lent);
        view.Text(8).Show(lent);
        if (lent)
        {
            long minutes = Math.Max(0, mount!.ExpiresMs - Wording.NowMs) / MinuteMs;
            view.Text(8).Say($"{minutes / 60} hr {minutes % 60} min");
        }
        view.Text(22).Show(mount is not null && !owned);
        view.Rect(20).Show(owned);
        view.Text(25).Say(mount?.InUse == true ? "In Use" : "Use Mount");
        if (view.Button(19) is { } use)
        {
            use.Interactable = mount?.InUse != true;
            use.Object.Get<Graphic>().Dim(!use.Interactable);
        }
        view.Text(1).Say(_stable.IsRiding(Slot) ? "Dismount" : "Mount");
    }
}
