namespace OrrinKRAE.Mobile;

/// <summary>People as the described screens show them.</summary>
/// <param name="plain">Shows what can't be built.</param>
public sealed class PeopleScreens(UiContext game, IPeopleScreens plain) : IPeopleScreens
{
    public bool Described => true;

    public void Tick()
    {
        UiRegistry.Live(game);
        game.Get<Invitations>().Tick();
    }

    public void Talk(DialogueRun talk) =>
        Meet(new NpcDialogPanel(game, talk) { Name = "UI_Sys_NpcDialogPanel" }, () => plain.Talk(talk));

    public void Shop(ShopDesk shop) =>
        Meet(new ShopNpcPanel(game, shop) { Name = "UI_Sys_ShopNpcPanel" }, () => plain.Shop(shop));

    public void Travel(WorldEntity? guide) =>
        Meet(new RozodMapPanel(game, guide) { Name = "UI_Sys_RozodMapPanel" }, () => plain.Travel(guide));

    public bool Open(string function)
    {
        if (!UiRegistry.HasPanel(function))
            return plain.Open(function);
        game.OpenByName(function);
        return true;
    }

    /// <param name="inPlain">Shows the same in a plain window, when the panel can't be built.</param>
    private void Meet(UiPanel panel, Action inPlain)
    {
        if (!game.Ui.Open(panel))
            inPlain();
    }
}
