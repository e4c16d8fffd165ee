/*
 * Opens the described panels for talk, shop, travel and named functions, and hands the request to
 * the plain screens when that can't be done. For the first three the sign is that the panel
 * doesn't open; for a name it is that the registry has no such panel.
 */
namespace OrrinKRAE.Mobile;

/// <summary>People as the described screens show them.</summary>
/// <param name="plain">Shows what can't be built.</param>
public sealed class WorldFaces(UiContext game, IPeopleScreens plain) : IPeopleScreens
{
    public bool Described => true;

    public void Tick() => game.Get<NpcBubbles>().Tick();

    public void Talk(DialogueRun talk)
    {
        if (!game.Ui.Open(new NpcDialogPanel(game, talk) { Name = "UI_Sys_NpcDialogPanel" }))
            plain.Talk(talk);
    }

    public void Shop(ShopDesk shop)
    {
        if (!game.Ui.Open(new ShopNpcPanel(game, shop) { Name = "UI_Sys_ShopNpcPanel" }))
            plain.Shop(shop);
    }

    public void Travel(WorldEntity? guide)
    {
        if (!game.Ui.Open(new RozodMapPanel(game, guide) { Name = "UI_Sys_RozodMapPanel" }))
            plain.Travel(guide);
    }

    public bool Open(string function)
    {
        if (!UiRegistry.HasPanel(function))
            return plain.Open(function);
        // A registered name counts as handled, whatever comes of opening it.
        game.OpenByName(function);
        return true;
    }
}
