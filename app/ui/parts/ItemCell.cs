namespace OrrinKRAE.Mobile;

/// <summary>One thing in its cell: its quality and picture, how many there are, and the marks that lie on it.</summary>
public sealed class ItemCell
{
    public const string Large = "ui_com_itemnewwidget_l", Middle = "ui_com_itemnewwidget", Small = "ui_com_itemnewwidget_s";

    private readonly UiView _view;
    private UiView? _marks;

    private ItemCell(UiView view) => _view = view;

    /// <summary>The cell in a slot, built when it is first asked for.</summary>
    public static ItemCell In(UiView view, LayoutRect slot, string size = Large)
    {
        Holder holder = slot.Object.Get<Holder>() ?? slot.Object.Add(new Holder { Cell = Of(view.Fill(slot, size) ?? view) });
        return holder.Cell;
    }

    /// <summary>The cell that a view is, or holds as its first rectangle.</summary>
    public static ItemCell Of(UiView view) =>
        view.Own(own => new ItemCell(own.Has("rect", 0) ? own.Nested(own.Rect(0)) ?? own : own));

    public void Empty()
    {
        _view.Switch(0).State("NullNode");
        Mark(false, false);
    }

    /// <param name="disabled">The player can't use it yet.</param>
    public void Show(ItemRow? row, long count = 1, bool locked = false, bool disabled = false)
    {
        _view.Switch(0).State("NotNullNode");
        _view.Image(2).Picture(Quality.Frame(row?.Quality ?? 1));
        _view.Image(3).Picture(row?.Icon);
        _view.Text(0).Say(count < 2 ? "" : Wording.Number(count));
        Mark(locked, disabled);
    }

    /// <summary>What one is given. Without a picture it is told by its name, a word to a line.</summary>
    public void ShowGift(GameRules rules, int item, long count)
    {
        ItemRow? row = rules.Item(item);
        Show(row, count);
        if (!string.IsNullOrEmpty(row?.Icon))
            return;
        string name = $"<size=13>{rules.NameOf(item).Replace(' ', '\n')}</size>";
        _view.Text(0).Say(count < 2 ? name : $"{name}\n{Wording.Number(count)}");
    }

    public void OnTap(Action? action) => _view.Find("ItemSelect_DragBtn").OnTap(action);

    /// <summary>Most cells never need marks: they are built with the first one.</summary>
    private void Mark(bool locked, bool disabled)
    {
        if (_marks is null && (locked || disabled) && _view.Fill(_view.Rect(1), "ui_com_itemnewstatewidget_l") is { } marks)
            _marks = marks.Nested(marks.Rect(0));
        _marks?.Image(2).Show(locked);
        _marks?.Image(4).Show(disabled);
    }

    private sealed class Holder : Component
    {
        public required ItemCell Cell { get; init; }
    }
}
