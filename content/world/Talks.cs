using static Vantor.Client.Game.ContentAction;

namespace OrrinKRAE.Content;

/// <summary>One line of a talk: somebody speaks, nobody does (then it is told), or the player answers.</summary>
/// <param name="Speaker">0 for what is told.</param>
/// <param name="Actions">What it does when the player leaves it, or chooses it.</param>
public sealed record Line(string Text, int Speaker, string[][]? Actions = null)
{
    public bool Answer { get; init; }
}

/// <summary>What talks are made of, and all that people offer.</summary>
public static class Talks
{
    /// <summary>The game itself knows this offer by its number.</summary>
    public const int Fly = 9;

    public static readonly string[] End = Act(CloseUi);

    public static Line Say(int speaker, string text, params string[][] actions) => new(text, speaker, actions);

    public static Line Tell(string text, params string[][] actions) => new(text, 0, actions);

    public static Line Ask(string text, params string[][] actions) => new(text, 0, actions) { Answer = true };

    /// <summary>Sets something going: one of the <see cref="ContentAction"/>s, and what it needs.</summary>
    public static string[] Act(int action, params object[] about) => [$"{action}", .. about.Select(part => $"{part}")];

    public static string[] Open(string panel, params object[] about) => Act(OpenUi, [0, panel, .. about]);

    /// <summary>Opens what somebody serves one with, and the talk is over.</summary>
    public static string[] Serve(string panel, params object[] about) => Act(OpenFunctionUi, [0, 0, panel, .. about]);

    public static string[] Shop(int shelf) => Serve("UI_Sys_ShopNpcPanel", Shops.With(shelf).Id, shelf);

    /// <summary>On to another talk.</summary>
    public static string[] Lead(int talk) => Act(StartDialogue, talk);

    public sealed record Offer(int Id, string Button, int Priority, string[][] Actions, bool Server = false)
    {
        /// <summary>Whose it is, if nobody shares it.</summary>
        public string By { get; init; } = Button;
    }

    /// <summary>What people do when one walks up to them, and what they call out to whoever comes by.</summary>
    public static IEnumerable<Offer> Offers => People.All
        .SelectMany(person => Of(person).Select(offer => offer with { By = person.Name })).Concat(
    [
        new(Fly, "Fly with the balloon", 1, [Act(RozodTeleport, 1)]),
        new(122, "Read the letter", 1, [Open("UI_Sys_NpcDialog_Mail_EnvelopePanel", 1, Quests.LetterRead)]),
        .. SingingStones.Offers, .. Saplings.Offers,
    ]).OrderBy(offer => offer.Id);

    /// <summary>What people say when nothing special is the matter, and then what they call out.</summary>
    public static IEnumerable<(int Id, Line[] Lines)> Everyday =>
    [
        .. People.All.Where(person => person.Talk.Length > 0).SelectMany(person => person.More.Prepend((person.Id, person.Talk))),
        .. People.All.Where(person => person.Calls.Length > 0)
            .Select(person => (CallsOf(person), person.Calls.Select(call => Say(person.Id, call)).ToArray())),
    ];

    private static int CallsOf(Person person) => person.Id + 200;

    private static IEnumerable<Offer> Of(Person person)
    {
        if (person.Talk.Length > 0)
            yield return new(person.Interactions[0], "", 1, [Act(ShowDialogue, person.Id)]);
        if (person.Gives != 0)
            yield return new(person.Interactions[0], "Pick it", 1, [Act(Gather, person.Gives)], true);
        if (person.Calls.Length > 0)
            yield return new(person.Interactions[^1], "", 9, [Act(CallOut, CallsOf(person))]);
    }
}
