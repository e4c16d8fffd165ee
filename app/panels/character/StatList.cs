namespace OrrinKRAE.Mobile;

/// <summary>Attributes with their values, below a title that folds them away.</summary>
public sealed class StatList
{
    private readonly UiContext _game;
    private readonly UiView? _view;

    public StatList(UiContext game, UiView? view)
    {
        (_game, _view) = (game, view);
        view?.Button(0).OnTap(Fold);
    }

    /// <param name="addedTo">What is planned to come on top.</param>
    public void Show(IReadOnlyList<int> stats, Func<int, int>? addedTo = null)
    {
        _view.Show(stats.Count > 0);
        _view?.Rect(0).Stacked().Show("ui_sys_rolestatitemwidget", stats, (row, stat) =>
        {
            int added = addedTo?.Invoke(stat) ?? 0;
            row.Text(0).Say(_game.Rules.AttrName(stat));
            row.Text(1).Say(Wording.AttrValue(_game.Me.Stat(stat), _game.Rules.Attr(stat)?.DataType ?? 0));
            row.Text(2).Show(added != 0);
            row.Text(2).Say($"+{added}");
        });
    }

    private void Fold()
    {
        if (_view?.Rect(0) is not { } rows)
            return;
        rows.Show(!rows.Object.Active);
        if (_view.Image(0) is { } arrow)
            arrow.Object.Rect!.Rotation = rows.Object.Active ? 0 : 90;
    }
}
