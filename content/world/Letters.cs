/*
 * Holds the letters that greet a newcomer, as plain data built once when the class is first used.
 * A letter brings its own title and text, or leaves both empty and sets a Template number instead,
 * as the one from the Harbour Office does. Gifts are pairs of item id and count, with ids from
 * Items and, for the raffle ticket, from Raffle.
 */
using static OrrinKRAE.Content.Items;

namespace OrrinKRAE.Content;

/// <summary>A letter that waits for everybody who is new.</summary>
/// <param name="Hours">How long it stays; 0 for ever.</param>
public sealed record Letter(string From, string Title, string Text, int Hours = 0)
{
    /// <summary>Where its words come from when it has none of its own.</summary>
    public int Template { get; init; }
    /// <summary>
    /// Empty rather than null by default, so a letter without gifts can be looped over like one
    /// that has some.
    /// </summary>
    public (int Item, int Count)[] Gifts { get; init; } = [];
}

/// <summary>
/// Granny Fennel's letter alone sets Hours, to 20, and its text tells the reader to come today; the
/// others keep the default of 0 and stay.
/// </summary>
public static class Letters
{
    /// <summary>The latest comes last.</summary>
    public static IReadOnlyList<Letter> First { get; } =
    [
        new("Tilda Reed", "The one with the straw hat",
            "I saw you come off the boat and decided that we are friends. I hope that suits you.\n\n"
                + "I'm by the lamp next to the square. If you want to talk, choose me in your list of friends and write a line. "
                + "I always have time, except when I have knitting."),
        new("Granny Fennel", "Soup, while it is warm",
            "There is a pot on the stove and a bowl with your name in it. The bowl keeps. The soup doesn't: come today.\n\nI put "
                + "a little something into the envelope, in case your legs are shorter than the way.", 20)
            { Gifts = [(LampOilLemonade, 2), (HoneycloverTea, 1)] },
        new("Keeper Holm", "About guilds",
            "You have no guild yet. That is no shame: I had none until I was forty.\n\nI stand by the guild house and have "
                + "the list: knock where you like the emblem. Some let everybody in. Some want to think about it."),
        new("Lotte", "Four wishes, no strings",
            "I keep the raffle by the square. It's the red dress, you can't miss me.\n\nHere are four tickets. Everybody wins "
                + "something. If it's a whistle, please don't use it near Bell's rams.") { Gifts = [(Raffle.Ticket, 4)] },
        new("Harbour Office", "", "") { Template = 1, Gifts = [(AppleSlice, 5), (LampOilLemonade, 3), (PostcardHome, 1)] },
    ];
}
