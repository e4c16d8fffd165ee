using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>Tells of one thing that the player has, and offers what he can do with it.</summary>
public sealed class ItemTipsPanel(UiContext game) : UiPanel("ui_com_itemtipspanel", UiLayer.Popup)
{
    private enum Asked { Nothing, Use, Dismantle }

    private const int Plain = 0, Grave = 1;

    private static readonly Color Ink = new(0.494f, 0.451f, 0.38f), Unmet = new(0.718f, 0.349f, 0.286f);

    private readonly Bag _bag = game.Get<Bag>();
    private readonly SecondTap _sure = new(game.Clock);
    private long _guid;
    private int _grid;
    private Asked _asked;
    private int _count = 1;

    public void ShowBag(ItemBaseInfo item) => ShowWorn(item, 0);

    /// <param name="grid">Where it is worn.</param>
    public void ShowWorn(ItemBaseInfo item, int grid)
    {
        (_guid, _grid, _asked) = (item.ItemGuid, grid, Asked.Nothing);
        _sure.Forget();
        game.Open(this);
    }

    protected override void Bind(UiView view)
    {
        view.Button(0).OnTap(() => CloseForNext(() => (_guid, _grid)));
        if (view.Fill(view.Rect(0), "ui_com_itemtips_contentwidget") is not { } content
            || content.Add(content.Rect(0), "ui_com_itemtipswidget") is not { } tip)
            return;
        UiView? head = tip.Add(tip.Rect(17), "ui_com_itemtips_item_headwidget");
        When(() => (_bag.Version, _guid, _grid, _sure.About, _asked, _count), () => ShowItem(tip, head));

        // The text grows to its full height before it scrolls.
        if (tip.Scroll(0)?.Object.Get<LayoutElement>() is { } list && tip.Rect(4) is { } text)
        {
            float most = list.Least.Y;
            When(() => text.Height, height => list.Least = list.Least with { Y = MathF.Min(height, most) });
        }
    }

    private void ShowItem(UiView tip, UiView? head)
    {
        if (_bag.Find(_guid, _grid) is not { } item)
        {
            Close();
            return;
        }
        ItemRow? row = game.Rules.Item(item.ItemEntry);
        int quality = row?.Quality ?? 1;
        bool tooHigh = _bag.IsTooHigh(row);
        tip.Find<RawPicture>("Pic_TipsBg").Picture($"common_bg_tip_w_{Quality.Frame(quality)["common_icon_item_".Length..]}");

        head?.Text(0).Say(Quality.Colored(game.Rules.NameOf(item.ItemEntry), quality));
        head?.Text(2).Say(game.Rules.ItemSubTypeText(row));
        head?.Text(5).Show(_grid == 0);
        head?.Text(6).Say(_grid == 0 ? Wording.Number(game.Me.CountOf(item.ItemEntry)) : "");
        head?.Image(0).Show(item.IsLocked);
        head?.Image(1).Show(tooHigh);
        head?.Image(4).Picture(row?.Icon);

        var lines = new List<(string Text, Color Color)>();
        if (row is { Desc.Length: > 0 })
            lines.Add((row.Desc, Ink));
        // How much more, only the server knows.
        if (_grid != 0 && game.Me.RefineOf(_grid) is > 0 and var refined)
            lines.Add(($"Refined +{refined} makes it stronger than this.", Ink));
        if (row?.LevelNeed > 1)
            lines.Add(($"Level Req: {row.LevelNeed}", tooHigh ? Unmet : Ink));
        tip.Rect(5).Stacked().Show("ui_com_itemtipsinfowidget", lines, (line, told) =>
        {
            line.Text(2).Say(told.Text);
            line.Text(2)?.Color = told.Color;
        });

        var deeds = Deeds(item, row);
        tip.Image(0).Show(deeds.Count > 0);
        tip.Rect(2).Stacked().Show("ui_com_itemtipsoperatorbuttonwidget", deeds, (button, deed) =>
        {
            button.Text(0).Say(deed.Name);
            button.GraphicSwitch(0).State(deed.Look);
            button.Button(0).OnTap(deed.Do);
        });
        ShowCount(tip, item);
    }

    private List<(string Name, int Look, Action Do)> Deeds(ItemBaseInfo item, ItemRow? row)
    {
        if (_grid != 0)
            return [("Remove", Plain, () => _bag.TakeOff(item, _grid, Done(item)))];
        var deeds = new List<(string, int, Action)>();
        if (row?.IsEquipment == true)
            deeds.Add(("Equip", Plain, () => _bag.Wear(item, Done(item))));
        else if (row?.Usable == 1)
            deeds.Add(("Use", Plain, () => _bag.Use(item, 1)));
        if (row is { Usable: 1, GroupUse: 1 } && item.Stack > 1)
            deeds.Add(("Use in Bulk", Plain, () => Ask(Asked.Use)));
        deeds.Add((_sure.About is not null ? "Confirm" : "Dismantle", Grave, () => Dismantle(item)));
        return deeds;
    }

    private void Dismantle(ItemBaseInfo item)
    {
        if (item.Stack > 1)
            Ask(Asked.Dismantle);
        else if (_sure.Confirms(item.ItemGuid))
            _bag.Dismantle(item, 1, Done(item));
        else
            game.Toast("Tap Dismantle again to confirm. It is gone for good.");
    }

    /// <summary>Closes, unless another thing is shown by now.</summary>
    private Action Done(ItemBaseInfo item) => () =>
    {
        if (_guid == item.ItemGuid)
            Close();
    };

    private void Ask(Asked what) => (_asked, _count) = (what, 1);

    private void ShowCount(UiView tip, ItemBaseInfo item)
    {
        tip.Rect(1).Show(_asked != Asked.Nothing);
        if (_asked == Asked.Nothing || tip.Own(own => own.Fill(own.Rect(1), "ui_com_itemtips_usewidget")!) is not { } count)
            return;
        int most = Math.Max(1, item.Stack);
        _count = Math.Clamp(_count, 1, most);
        count.Text(1).Say(_asked == Asked.Dismantle ? "Dismantle" : "Use");
        count.Text(2).Say(Wording.Number(_count));
        count.Image(0).Dim(_count == 1);
        count.Image(1).Dim(_count == most);
        count.Image(2).Show(_count < most);
        count.Image(3).Show(_count == most && most > 1);
        count.Image(0).OnHold(() => _count = Math.Max(1, _count - 1));
        count.Image(1).OnHold(() => _count = Math.Min(most, _count + 1));
        count.Image(2).OnTap(() => _count = most);
        count.Image(3).OnTap(() => _count = 1);
        count.Button(0).OnTap(() => _asked = Asked.Nothing);
        count.Button(1).OnTap(() =>
        {
            if (_asked == Asked.Dismantle)
                _bag.Dismantle(item, _count, Done(item));
            else
                _bag.Use(item, _count, Done(item));
        });
    }
}
