/*
 * Turns talks, shops, travel and named functions into windows shown through the shared Ui, and
 * keeps no state of its own.
 */
namespace OrrinKRAE.Mobile;

/// <summary>People as the plain windows show them.</summary>
public sealed class PlainPeopleScreens(Ui ui, PlainMenu menu) : IPeopleScreens
{
    public bool Described => false;

    public void Tick()
    {
    }

    public void Talk(DialogueRun talk)
    {
        Window window = talk.IsChoice ? new InteractionWindow(talk) : new DialogueWindow(talk);
        // The end of a talk closes its window just when that window still shows, so another one
        // opened meanwhile stays.
        talk.Ended += () =>
        {
            if (ui.Shows(window))
                ui.Open(null);
        };
        ui.Open(window);
    }

    public void Shop(ShopDesk shop) => ui.Open(new ShopWindow(shop));

    public void Travel(WorldEntity? guide)
    {
        if (guide is not null)
            ui.Open(new VezozWindow(guide));
    }

    public bool Open(string function)
    {
        if (menu.Find(function) is not { } window)
            return false;
        ui.Open(window);
        return true;
    }
}
