/*
 * Keeps the latest talk and the latest function name for a test to read, agrees to open whatever
 * is asked, and ignores shops, travel and ticks.
 */
namespace OrrinKRAE.Mobile.Tests;

/// <summary>Remembers who speaks, and what was opened.</summary>
internal sealed class Faces : IPeopleScreens
{
    public DialogueRun? Heard { get; private set; }
    public string Opened { get; private set; } = "";
    public bool Described => true;

    public void Talk(DialogueRun talk) => Heard = talk;

    public void Shop(ShopDesk shop) { }

    public void Travel(WorldEntity? guide) { }

    public void Tick() { }

    public bool Open(string function)
    {
        Opened = function;
        return true;
    }
}
