namespace OrrinKRAE.Mobile;

/// <summary>People as the described screens show them.</summary>
public sealed class WorldFaces(UiContext game) : IPeopleScreens
{
    public bool Described => true;

    public void Tick() => game.Get<NpcBubbles>().Tick();

    public void Talk(DialogueRun talk) => game.Open(new NpcDialogPanel(game, talk) { Name = "UI_Sys_NpcDialogPanel" });

    public void Shop(ShopDesk shop) => game.Open(new ShopNpcPanel(game, shop) { Name = "UI_Sys_ShopNpcPanel" });

    public void Travel(WorldEntity? guide) => game.Open(new RozodMapPanel(game, guide) { Name = "UI_Sys_RozodMapPanel" });

    public bool Open(string function)
    {
        if (!UiRegistry.HasPanel(function))
            return false;
        game.OpenByName(function);
        return true;
    }
}
