namespace OrrinKRAE.Mobile;

/// <summary>People as the described screens show them.</summary>
/// <param name="plain">Shows what can't be built.</param>
public sealed class PeopleScreens(UiContext game, IPeopleScreens plain) : IPeopleScreens
{
    private UiPanel? _with;
    private long _scene;

    public bool Described => true;

    public void Tick()
    {
        UiRegistry.Live(game);
        game.Get<Invitations>().Tick();
        if (_with is null || _scene == game.World.SceneEntry)
            return;
        // Whoever was brought elsewhere is with nobody any more.
        _with.Close();
        _with = null;
    }

    public void Talk(DialogueRun talk)
    {
        // Words are heard to their end wherever one is brought meanwhile: a quest may wait for it.
        Meet(new NpcDialogPanel(game, talk) { Name = "UI_Sys_NpcDialogPanel" }, talk.IsChoice, () => plain.Talk(talk));
    }

    public void Shop(ShopDesk shop) =>
        Meet(new ShopNpcPanel(game, shop) { Name = "UI_Sys_ShopNpcPanel" }, true, () => plain.Shop(shop));

    public void Travel(WorldEntity? guide) =>
        Meet(new RozodMapPanel(game, guide) { Name = "UI_Sys_RozodMapPanel" }, guide is not null, () => plain.Travel(guide));

    public bool Open(string function)
    {
        if (!UiRegistry.HasPanel(function))
            return plain.Open(function);
        game.OpenByName(function);
        return true;
    }

    /// <param name="somebody">It belongs to somebody who stands here.</param>
    /// <param name="inPlain">Shows the same in a plain window, when the panel can't be built.</param>
    private void Meet(UiPanel panel, bool somebody, Action inPlain)
    {
        (_with, _scene) = (somebody ? panel : null, game.World.SceneEntry);
        if (!game.Ui.Open(panel))
            inPlain();
    }
}
