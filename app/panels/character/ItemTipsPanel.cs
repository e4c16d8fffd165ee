/*
 * Shows one item from the player's bag or worn gear as a popup, with its text, level requirement
 * and possible actions. ShowWorn notes which item is meant and opens the panel; ShowBag does the
 * same with grid 0, which stands for the bag. From then on the watcher in Bind drives ShowItem
 * whenever the bag, the pending confirmation or one of the fields changes, so tap handlers only
 * set fields or call Bag. Deeds makes the buttons, and ShowAmount handles the question of how
 * many.
 */
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>Tells of one thing that the player has, and offers what he can do with it.</summary>
public sealed class ItemTipsPanel(UiContext game) : UiPanel<ItemTipsWindowView>(UiLayer.Popup)
{
    private enum Asked { Nothing, Use, Dismantle }

    private const int Plain = 0, Grave = 1;

    private static readonly Color Ink = new(0.494f, 0.451f, 0.38f), Unmet = new(0.718f, 0.349f, 0.286f);

    private readonly Bag _bag = game.Get<Bag>();
    private readonly SecondTap _sure = new(game);
    private long _guid;
    private int _grid;
    private Asked _asked;
    /// <summary>
    /// Belongs to the open question in _asked. Ask puts it back to 1, and ShowAmount keeps it
    /// within the stack.
    /// </summary>
    private int _count = 1;

    public void ShowBag(ItemBaseInfo item) => ShowWorn(item, 0);

    /// <param name="grid">Where it is worn.</param>
    public void ShowWorn(ItemBaseInfo item, int grid)
    {
        (_guid, _grid, _asked) = (item.ItemGuid, grid, Asked.Nothing);
        // A first tap on Dismantle left from an earlier item must not carry over, or this one
        // would open with Confirm on its button.
        _sure.Forget();
        game.Ui.Open(this);
    }

    protected override void Bind(ItemTipsWindowView view)
    {
        view.Close.OnTap(Close);
        ItemTipsView tips = view.Frame.Tips;
        // The key names the state that ShowItem draws from. _sure.About is part of it because the
        // Dismantle button changes its name while a second tap is awaited.
        When(() => (_bag.Version, _guid, _grid, _sure.About, _asked, _count), () => ShowItem(tips));

        // The text grows to its full height before it scrolls.
        if (tips.TellingArea?.Object.Get<LayoutElement>() is { } list && tips.Told is { } text)
        {
            // Read once, before the watcher overwrites Least.Y; reading it later would make the
            // last text's height the new limit. With a limit of 300, a text of 120 gets 120 and a
            // text of 500 gets 300.
            float most = list.Least.Y;
            When(() => text.Height, height => list.Least = list.Least with { Y = MathF.Min(height, most) });
        }
    }

    private void ShowItem(ItemTipsView tips)
    {
        // The item is looked up afresh on each redraw, so the panel closes by itself once the item
        // is used up, dismantled or no longer at that grid.
        if (_bag.Find(_guid, _grid) is not { } item)
        {
            Close();
            return;
        }
        ItemRow? row = game.Rules.Item(item.ItemEntry);
        int quality = row?.Quality ?? 1;
        bool tooHigh = _bag.IsTooHigh(row);
        // Swaps the prefix of the frame's name: common_icon_item_x becomes common_bg_tip_w_x.
        // Quality.Frame has to return a name at least as long as that prefix, or the slice throws.
        tips.Ground.Picture($"common_bg_tip_w_{Quality.Frame(quality)["common_icon_item_".Length..]}");

        ItemTipsHeadView head = tips.Head;
        head.Name.Say(Quality.Colored(game.Rules.NameOf(item.ItemEntry), quality));
        head.Kind.Say(game.Rules.ItemSubTypeText(row));
        head.OwnedText.Show(_grid == 0);
        head.Owned.Say(_grid == 0 ? Wording.Number(game.Me.CountOf(item.ItemEntry)) : "");
        head.Locked.Show(item.IsLocked);
        head.Disabled.Show(tooHigh);
        head.Icon.Picture(row?.Icon);

        var lines = new List<(string Text, Color Color)>();
        if (row is { Desc.Length: > 0 })
            lines.Add((row.Desc, Ink));
        if (row?.LevelText("Level Req: ") is { Length: > 0 } level)
            lines.Add((level, tooHigh ? Unmet : Ink));
        tips.Lines.Show(lines, (line, told) =>
        {
            line.Text.Say(told.Text);
            line.Text?.Color = told.Color;
        });

        var deeds = Deeds(item, row);
        tips.DeedsShade.Show(deeds.Count > 0);
        tips.Deeds.Show(deeds, (button, deed) =>
        {
            button.Name.Say(deed.Name);
            button.State.State(deed.Look);
            button.Do.OnTap(deed.Do);
        });
        ShowAmount(tips, item);
    }

    private List<(string Name, int Look, Action Do)> Deeds(ItemBaseInfo item, ItemRow? row)
    {
        // A worn item can only be taken off here; using and dismantling are offered from the bag
        // alone.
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
        // A stack goes through the amount question, whose accept button serves as the
        // confirmation. A single item has no such step, so it takes a second tap, tied to its
        // guid.
        if (item.Stack > 1)
            Ask(Asked.Dismantle);
        else
            _sure.Do(item.ItemGuid, "Tap Dismantle again to confirm. It is gone for good.",
                () => _bag.Dismantle(item, 1, Done(item)));
    }

    /// <summary>Closes, unless another thing is shown by now.</summary>
    private Action Done(ItemBaseInfo item) => () =>
    {
        // Runs when the bag's action is done, and by then the player may have opened another item.
        // Comparing guids keeps that newer one on screen.
        if (_guid == item.ItemGuid)
            Close();
    };

    private void Ask(Asked what) => (_asked, _count) = (what, 1);

    private void ShowAmount(ItemTipsView tips, ItemBaseInfo item)
    {
        tips.AmountArea.Show(_asked != Asked.Nothing);
        if (_asked == Asked.Nothing)
            return;
        ItemAmountView amount = tips.Amount;
        int most = Math.Max(1, item.Stack);
        // The stack can shrink while the question is open: a count of 8 drops to 5 when 5 are
        // left. The floor of 1 on most keeps the range valid for Clamp.
        _count = Math.Clamp(_count, 1, most);
        amount.AcceptText.Say(_asked == Asked.Dismantle ? "Dismantle" : "Use");
        amount.Amount.Say(Wording.Number(_count));
        amount.Less.Dim(_count == 1);
        amount.More.Dim(_count == most);
        amount.Most.Show(_count < most);
        // Most and Least take turns: Least appears only when the count has reached the top. A
        // stack of one shows neither, as there is nothing to choose.
        amount.Least.Show(_count == most && most > 1);
        amount.Less.OnTap(() => _count = Math.Max(1, _count - 1), each: true);
        amount.More.OnTap(() => _count = Math.Min(most, _count + 1), each: true);
        amount.Most.OnTap(() => _count = most);
        amount.Least.OnTap(() => _count = 1);
        amount.Close.OnTap(() => _asked = Asked.Nothing);
        // _asked and _count are read at the tap, not when the handler is made, so the latest
        // amount is the one sent.
        amount.Accept.OnTap(() =>
        {
            if (_asked == Asked.Dismantle)
                _bag.Dismantle(item, _count, Done(item));
            else
                _bag.Use(item, _count, Done(item));
        });
    }
}
