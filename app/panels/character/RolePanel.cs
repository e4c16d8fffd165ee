namespace OrrinKRAE.Mobile;

/// <summary>Who the player is and how strong: his levels, his attributes, and the points that raise them.</summary>
public sealed class RolePanel(UiContext game) : UiPanel("ui_sys_rolepanel")
{
    private readonly Growth _growth = game.Get<Growth>();
    private readonly SecondTap _leaves = new(game.Clock);

    protected override void Bind(UiView view)
    {
        view.Button(0).OnTap(TryClose);
        view.ChooseTab(0, 1);
        Put(view.Rect(0), new RoleAttrWidget(game));
    }

    protected internal override void Dismissed() => TryClose();

    protected override void Closed() => _growth.DropSteps();

    private void TryClose()
    {
        if (_growth.HasSteps && !_leaves.Confirms(this))
            game.Toast("No stat points have been allocated. Exit anyway?");
        else
            Close();
    }
}
