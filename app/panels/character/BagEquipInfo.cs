/*
 * Shows the player's model, which can be turned, among the places for equipment. One watcher
 * redraws the model when the player's entity or look changes, the other refills the places from
 * game.Me.Worn when the equipment changes. Tapping a worn item opens its tips; tapping an empty
 * place runs the action handed in.
 */
using System.Numerics;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>What the player wears, around a picture of him that can be turned.</summary>
/// <param name="emptyTapped">What to do about a place where nothing is worn.</param>
public sealed class BagEquipInfo(UiContext game, Action emptyTapped) : UiPart<GearView>
{
    /// <summary>Places and their pictures; place 0 only fills the last row.</summary>
    private static readonly (int Grid, string Picture)[] Grids =
    [
        (1, "icon_equip_001"), (2, "icon_equip_002"), (3, "icon_equip_003"), (4, "icon_equip_004"),
        (6, "icon_equip_006"), (7, "icon_equip_006"), (5, "icon_equip_005"), (0, ""),
    ];

    protected override void Bind(GearView view)
    {
        UiModelPreview? figure = UiModelPreview.On(view.Figure, game.View.Models, game.Data)
            ?.Frame(0.72f, new Vector2(0.5f, 0.6f), 0.9f, 0).TurnFrom(view.Turn);
        // The entity is watched along with its version, so a new entity that happens to have the
        // same version is still drawn.
        When(() => (game.World.Self, game.World.Self?.LookVersion), () => figure?.ShowEntity(game.World.Self));
        When(() => game.Me.Equipment.Changes, () =>
        {
            Dictionary<int, ItemBaseInfo> worn = game.Me.Worn;
            view.Places.Show(Grids, (slot, place) =>
                ShowSlot(slot, place.Grid, place.Picture, worn.GetValueOrDefault(place.Grid)));
        });
    }

    private void ShowSlot(GearPlaceView slot, int grid, string picture, ItemBaseInfo? worn)
    {
        slot.Icon.Picture(picture);
        slot.Icon.Show(worn is null && grid != 0);
        // Refinement is looked up by place, not by item; an empty place counts as 0, which hides
        // the badge.
        int refined = worn is null ? 0 : game.Me.RefineOf(grid);
        slot.Refined.Show(refined > 0);
        slot.RefinedText.Show(refined > 0);
        slot.RefinedText.Say($"+{refined}");
        // Place 0 is mere filling and gets no tap.
        Action? tap = grid == 0 ? null : worn is null ? emptyTapped : () => game.Get<ItemTipsPanel>().ShowWorn(worn, grid);
        slot.Press.OnTap(tap);
        slot.Item.Show(worn is not null);
        if (worn is null)
            return;
        slot.Item.Show(game.Rules.Item(worn.ItemEntry), 1, worn.IsLocked);
        slot.Item.OnTap(tap);
    }
}
