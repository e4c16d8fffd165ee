using System.Globalization;
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>Somebody's shop: his shelves, what one wants from them, and what that costs.</summary>
public sealed class ShopNpcPanel(UiContext game, ShopDesk shop) : UiPanel("ui_sys_shopnpcpanel")
{
    private const float Faint = 0.5f, TipWidth = 440, TipSize = 24, TipLeast = 18;

    private static readonly string[] LimitWords = ["", "Daily Purchase Limit", "Weekly Purchase Limit", "Monthly Purchase Limit",
        "Lifetime Purchase Limit"];

    protected override void Bind(UiView view)
    {
        view.Text(0).Say(shop.Title);
        view.Button(1).OnTap(Close);
        view.Button(2).OnTap(shop.Buy);
        view.Rect(11).Show(shop.Tabs.Count > 1);
        Join(new CoinBar(game, [.. shop.Tabs.Select(tab => tab.Currency).Distinct()]) { Have = shop.Have },
            view.Nested(view.Extra("CoinBar")));
        UiView? limit = view.Nested(view.WidgetSlot(1)), number = view.Nested(view.WidgetSlot(2)),
            price = view.Nested(view.WidgetSlot(3));
        Label? tip = TipIn(view.Extra("Info_RTransform") ?? view.Rect(2)?.Object), level = view.Extra<Label>("LevelNeed"),
            worn = view.Extra<Label>("Worn");
        number?.Button(1).OnTap(shop.TakeMost);
        number?.Find("MinusBtn_ClickEvent").OnTap(() => shop.Add(-1));
        number?.Find("AddBtn_ClickEvent").OnTap(() => shop.Add(1));
        if (shop.Tabs.Count > 1)
            When(() => shop.Tab, () => view.Rect(12).Show("ui_sys_shop_npctoptypewidget", shop.Tabs, ShowTab));
        When(() => (shop.Version, game.Me.Shop.Changes, game.Me.Bag.Changes), () =>
        {
            view.Loop(0).Show("ui_sys_shop_npclistwidget", shop.Wares, ShowWare);
            ShowChosen(view, shop.Chosen);
            ItemRow? item = game.Rules.Item(shop.Chosen?.Item ?? 0);
            tip.Say(item is null ? "" : $"<b>{item.Name}</b>\n{item.Desc}");
            level.Show(item?.LevelNeed > 1);
            level.Say($"Level Req: {item?.LevelNeed}");
            worn.Say(WornInstead(item));
            if (shop.Chosen is not { } ware)
                return;
            limit?.Text(0).Say(shop.Left(ware).ToString(CultureInfo.InvariantCulture));
            limit?.Text(1).Say(LimitWords.ElementAtOrDefault(ware.LimitPeriod));
            number?.Text(0).Say(shop.Count.ToString(CultureInfo.InvariantCulture));
            number?.Find<Graphic>("MinusBtn_ClickEvent").Fade(shop.CanAdd(-1) ? 1 : Faint);
            number?.Find<Graphic>("AddBtn_ClickEvent").Fade(shop.CanAdd(1) ? 1 : Faint);
            price?.Text(0).Say(Wording.Number((long)ware.Price * shop.Count));
            price?.Image(1).Picture(game.Rules.Item(ware.PriceItem)?.Icon);
            price?.Image(2).Picture(game.Rules.Item(ware.PriceItem)?.Icon);
        });
    }

    /// <summary>
    /// What the player has on where a piece would go, and what that does. Of small things he wears two: one more takes the place
    /// of its like, or of nothing.
    /// </summary>
    private string WornInstead(ItemRow? item)
    {
        if (item is not { EquipPart: > 0 })
            return "";
        ItemRow[] there = [.. game.Me.Worn.Values.Select(piece => game.Rules.Item(piece.ItemEntry)).OfType<ItemRow>()
            .Where(own => Bag.EquipGrid(own.EquipPart) == Bag.EquipGrid(item.EquipPart))];
        ItemRow[] alike = [.. there.Where(own => own.SubType == item.SubType)];
        bool findsRoom = item.EquipPart == Bag.SmallPart && there.Length < 2;
        return string.Join("\n", (findsRoom || alike.Length > 0 ? alike : there)
            .Select(own => $"You wear: {own.Name}\n{own.Desc.Split('\n')[0]}"));
    }

    /// <summary>What a thing does is told in letters of the game's own.</summary>
    private static Label? TipIn(SceneObject? place)
    {
        if (place is null)
            return null;
        SceneObject tip = LayoutRect.Make("OrrinItemTip", place).Stretch().Object;
        tip.Add(new LayoutElement { Preferred = new Vector2(TipWidth, -1) });
        return tip.Add(new Label
        {
            CatchesHits = false, AutoSize = (TipLeast, TipSize),
            Style = new TextStyle { Font = UiRoot.AssetsOf(place).Font, Size = TipSize, Overflow = TextOverflow.Ellipsis }
        });
    }

    /// <summary>Whether there is any of the chosen thing left, and may be bought.</summary>
    private void ShowChosen(UiView view, Goods? ware)
    {
        bool there = ware is not null, left = there && shop.Left(ware!) > 0, limited = there && ware!.Limit > 0;
        view.GraphicSwitch(0).State(there && !left ? 1 : 0);
        view.GraphicSwitch(1).State(limited ? 1 : 0);
        view.Rect(2).Show(there);
        view.Rect(5).Show(limited);
        view.Rect(6).Show(left);
        view.Rect(7).Show(left);
        view.Rect(9).Show(left);
        view.Rect(8).Show(there && !left);
    }

    private void ShowTab(UiView cell, ShopTab tab, int index)
    {
        cell.Text(0).Say(tab.Name);
        cell.Find("Pan_SelectBg").Show(index == shop.Tab);
        cell.Button(0).OnTap(() => shop.Turn(index));
    }

    private void ShowWare(UiView cell, Goods ware)
    {
        ItemRow? item = game.Rules.Item(ware.Item);
        int left = shop.Left(ware);
        // Whoever wears it has it, too.
        long owned = game.Me.CountOf(ware.Item) + game.Me.Worn.Values.Count(piece => piece.ItemEntry == ware.Item);
        cell.Text(0).Say(game.Rules.NameOf(ware.Item));
        ItemCell.Around(cell, cell.WidgetSlot(0), ItemCell.Middle).Show(item, ware.PerBuy);
        cell.Text(4).Say(Wording.Number(ware.Price));
        cell.Image(0).Picture(game.Rules.Item(ware.PriceItem)?.Icon);
        cell.Find("Pan_Remaining").Show(ware.Limit > 0);
        cell.Text(2).Say($"Remaining: {left}");
        cell.Text(3).Show(owned > 0);
        cell.Text(3).Say($"Owned: {owned}");
        cell.Find("Pic_Mask").Show(left == 0);
        cell.GraphicSwitch(0).State(left == 0 ? 1 : 0);
        cell.Image(1).Show(ware == shop.Chosen);
        cell.Button(0).OnTap(() => shop.Choose(ware));
    }
}
