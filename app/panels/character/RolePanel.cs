namespace OrrinKRAE.Mobile;

/// <summary>Who the player is and how strong: his levels, his attributes, and the points that raise them.</summary>
public sealed class RolePanel(UiContext game) : UiPanel<StatusWindowView>
{
    private readonly Growth _growth = game.Get<Growth>();
    private readonly SecondTap _leaves = new(game);

    protected override void Bind(StatusWindowView view)
    {
        view.Close.OnTap(TryClose);
        view.Tab.Self.Choose(true);
        Join(new RoleAttrWidget(game), view.Status);
    }

    protected internal override void Dismissed() => TryClose();

    protected override void Closed() => _growth.DropSteps();

    private void TryClose()
    {
        if (_growth.HasSteps)
            _leaves.Do(this, "No stat points have been allocated. Exit anyway?", Close);
        else
            Close();
    }
}
