namespace OrrinKRAE.Mobile;

/// <summary>One thing in its cell: its quality and picture, how many there are, and the marks that lie on it.</summary>
public sealed class ItemCell
{
    public const string Large = "ui_com_itemnewwidget_l", Gear = "ui_com_equipnewwidget_l", Middle = "ui_com_itemnewwidget",
        Small = "ui_com_itemnewwidget_s";

    private const string States = "SwitchNode_SwitchG", Icon = "ItemIcon_Img";

    private readonly SceneObject? _whole;
    private readonly UiView? _view;
    private readonly UiSwitchGroup? _state;
    private readonly Picture? _frame, _icon;
    private readonly Label? _number;
    private UiView? _marks;

    /// <param name="view">Lists the parts of the cell, or holds them by their names.</param>
    /// <param name="byName">What it lists is something else.</param>
    private ItemCell(SceneObject? whole, UiView? view, bool byName = false)
    {
        (_whole, _view) = (whole, view);
        SceneObject? Part(string list, int at, string name) =>
            !byName && view?.Has(list, at) == true ? view.Node(list, at) : view?.Find(name);
        _state = Part("sw", 0, States)?.Get<UiSwitchGroup>();
        // A thing on a shelf has no frame.
        _frame = !byName && view?.Has("img", 2) == true ? view.Image(2) : view?.Extra<Picture>("ItemBg_Img");
        _icon = Part("img", 3, Icon)?.Get<Picture>();
        _number = Part("txt", 0, "PropNum_TTxt")?.Get<Label>();
    }

    /// <summary>The cell in a slot: the one that the screen has there, or one that is built when it is first asked for.</summary>
    /// <param name="fills">It is always built, as large as the slot. Others stand in its middle, as large as they are.</param>
    public static ItemCell In(UiView view, LayoutRect? slot, string size = Large, bool fills = false)
    {
        if (slot is null)
            return new ItemCell(null, null);
        Holder holder = slot.Object.Get<Holder>() ?? slot.Object.Add<Holder>();
        if (holder.Cell is { } known && (holder.Size == size || holder.Size.Length == 0))
            return known;
        holder.Cell?._whole?.Destroy();
        if (!fills && OfScreen(view, slot) is { } ready)
            return holder.Cell = new ItemCell(ready.Root, ready);
        UiView? room = view.Nested(slot);
        LayoutRect place = !fills && room?.Has("rect", 0) == true
            ? room.Rect(0)! : room?.Extra("ItemRoot_RTransform")?.Rect ?? slot;
        UiView? built = fills ? view.Fill(place, size) : view.Add(place, size);
        if (!fills)
            built?.RootRect.Centre();
        holder.Size = size;
        return holder.Cell = new ItemCell(built?.Root, built is null ? null : Inner(built, "sw"));
    }

    /// <summary>The same where the screen may have the parts of the cell anywhere in the view.</summary>
    public static ItemCell Around(UiView view, LayoutRect? slot, string size) =>
        view.Extra(Icon) is null || (slot is not null && OfScreen(view, slot) is not null)
            ? In(view, slot, size) : view.Own(own => new ItemCell(own.Root, own, byName: true));

    /// <summary>The cell that a view is, or holds as its first rectangle.</summary>
    public static ItemCell Of(UiView view) => view.Own(own => new ItemCell(own.Root, Inner(own, "sw")));

    /// <summary>A place may have a look of its own while nothing lies there.</summary>
    public void Show(bool on) => _whole.Show(on);

    public void Empty()
    {
        _state.State("NullNode");
        Mark(false, false);
    }

    /// <param name="disabled">The player can't use it yet.</param>
    public void Show(ItemRow? row, long count = 1, bool locked = false, bool disabled = false)
    {
        _state.State("NotNullNode");
        _frame.Picture(Quality.Frame(row?.Quality ?? 1));
        _icon.Picture(row?.Icon);
        _number.Say(count < 2 ? "" : Wording.Number(count));
        Mark(locked, disabled);
    }

    /// <summary>Another picture than the thing's own.</summary>
    public void ShowPicture(string name) => _icon.Picture(name);

    /// <summary>What one is given. Without a picture it is told by its name, a word to a line.</summary>
    public void ShowGift(GameRules rules, int item, long count)
    {
        ItemRow? row = rules.Item(item);
        Show(row, count);
        if (!string.IsNullOrEmpty(row?.Icon))
            return;
        string name = $"<size=13>{rules.NameOf(item).Replace(' ', '\n')}</size>";
        _number.Say(count < 2 ? name : $"{name}\n{Wording.Number(count)}");
    }

    /// <summary>A tap tells what it is, where one sees nothing but its picture.</summary>
    public void Explain(UiContext game, ItemRow? row) => OnTap(Told(game, row));

    /// <summary>The same for a prize on a card of its own.</summary>
    public static void Explain(SceneObject card, UiContext game, ItemRow? row) => card.OnTap(Told(game, row));

    public void OnTap(Action? action) => (_view?.Extra("ItemSelect_DragBtn") ?? _whole).OnTap(action);

    private static Action? Told(UiContext game, ItemRow? row) => row is null ? null
        : () => game.Toast(row.Desc.Length == 0 ? row.Name
            : $"{row.Name}: {string.Join(' ', row.Desc.Split('\n').Select(Sentence))}");

    private static string Sentence(string line) => line is [.., var last] && !char.IsPunctuation(last) ? line + "." : line;

    /// <summary>Most cells never need marks: they are built with the first one. Small ones have no room for any.</summary>
    private void Mark(bool locked, bool disabled)
    {
        if (_marks is null && (locked || disabled) && _view?.Extra("rect", 1) is { } place
            && _view.Assets.BuildExtra("ui_com_itemnewstatewidget_l", place) is { } marks)
        {
            marks.RootRect.Stretch();
            _marks = Inner(marks, "img");
        }
        _marks?.Image(2).Show(locked);
        _marks?.Image(4).Show(disabled);
    }

    private static UiView? OfScreen(UiView view, LayoutRect slot) =>
        view.Lister(slot, "sw") ?? (view.Nested(slot) is { } named && named.Extra(States) is not null ? named : null);

    /// <summary>Some pieces list their parts in their first rectangle, whatever else they list, others right away.</summary>
    private static UiView Inner(UiView view, string list) =>
        view.Has("rect", 0) && view.Nested(view.Rect(0)) is { } inner && (inner.Count(list) > 0 || view.Count(list) == 0)
            ? inner : view;

    private sealed class Holder : Component
    {
        public ItemCell? Cell { get; set; }

        /// <summary>What it was built from; nothing when the screen has it.</summary>
        public string Size { get; set; } = "";
    }
}
