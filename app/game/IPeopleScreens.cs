namespace OrrinKRAE.Mobile;

/// <summary>How people show what they say and offer. Described screens and plain windows each have their own way.</summary>
public interface IPeopleScreens
{
    /// <summary>Activities can be played here, and lines float over heads.</summary>
    bool Described { get; }

    void Talk(DialogueRun talk);

    void Shop(ShopDesk shop);

    /// <summary>The map on which somebody takes one elsewhere; nobody does when it is only looked at.</summary>
    void Travel(WorldEntity? guide);

    /// <summary>Every frame: what people call out to whoever comes by.</summary>
    void Tick();

    /// <summary>Opens what a function is called. False when there is no such thing.</summary>
    bool Open(string function);
}
