/*
 * Shows a titled list of attributes for RoleAttrWidget, which calls Show again with fresh ids
 * whenever the figures move. A tap on the title folds the rows away or brings them back, without
 * the owner taking part.
 */
namespace OrrinKRAE.Mobile;

/// <summary>Attributes with their values, below a title that folds them away.</summary>
public sealed class StatList
{
    private readonly UiContext _game;
    private readonly StatListView _view;

    public StatList(UiContext game, StatListView view, string title)
    {
        (_game, _view) = (game, view);
        view.Title.Say(title);
        view.Fold.OnTap(Fold);
    }

    /// <param name="addedTo">What is planned to come on top.</param>
    public void Show(IReadOnlyList<int> stats, Func<int, int>? addedTo = null)
    {
        // With no attributes the whole list goes, title included.
        _view.Show(stats.Count > 0);
        _view.Stats.Show(stats, (row, stat) =>
        {
            // Without a plan nothing is added, and the label for it stays hidden.
            int added = addedTo?.Invoke(stat) ?? 0;
            row.Name.Say(_game.Rules.AttrName(stat));
            row.Value.Say(Wording.AttrValue(_game.Me.Stat(stat), _game.Rules.Attr(stat)?.DataType ?? 0));
            row.Added.Show(added != 0);
            row.Added.Say($"+{added}");
        });
    }

    private void Fold()
    {
        // Rows visible before the tap mean that it folds them, so this is the state to come, not
        // the present one.
        bool folded = _view.Stats.List?.Object.Active == true;
        _view.Stats.Show(!folded);
        _view.Arrow?.Object.Rect!.Rotation = folded ? 90 : 0;
    }
}
