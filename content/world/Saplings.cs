/*
 * Lists ten young trees as persons one can approach, with the three offers they share, two config
 * tables, and the carers each tree has in the server's data. Nearly all of it hangs on Names: a
 * tree's place in that list, added to Hopeful, is its id in People as in ForServer. The same place
 * sets the carers' water, so the tree at 4 gets 4 + 1 * 2 = 6 and 2 + 0 = 2.
 */
using static OrrinKRAE.Content.Talks;
using static Vantor.Client.Game.ContentAction;

namespace OrrinKRAE.Content;

/// <summary>Young trees all over the country, which groups of adventurers water.</summary>
public static class Saplings
{
    public const int Hopeful = 200032, WithAView = 200033, Salty = 200034, Shy = 200035, Windy = 200036, OfTheOldOak = 200037,
        RamProof = 200038, Whispering = 200039, Brave = 200040, InTheDark = 200041;

    /// <summary>
    /// In the order of the ids above, which must run on without a gap: "Shy Sapling" at 3 gets
    /// 200032 + 3 = 200035, the value of Shy. Static initialisers run from top to bottom, so this
    /// stays above People, which reads it.
    /// </summary>
    private static readonly string[] Names =
    [
        "Hopeful Sapling", "Sapling with a View", "Salty Sapling", "Shy Sapling", "Windy Sapling", "Sapling of the Old Oak",
        "Ram-Proof Sapling", "Whispering Sapling", "Brave Little Sapling", "Sapling in the Dark",
    ];

    private static readonly (int Growth, string Name)[] Stages = [(10, "It has a second leaf"), (30, "Up to your knee"),
        (60, "A place for a bird"), (100, "Shade for two")];

    public static IReadOnlyList<Person> People { get; } = [.. Names.Select((name, i) =>
        new Person(Hopeful + i, name, "sapling") { Sign = "sprout", Interactions = [151, 152, 153] })];

    /// <summary>
    /// People names these ids in Interactions, so both change together.
    /// </summary>
    public static IReadOnlyList<Offer> Offers { get; } =
    [
        new(151, "Water it", 1, [Act(WaterSapling)]), new(152, "Hang up your sign", 2, [Act(HangUpSign)]),
        new(153, "See how it grows", 3, [Open("UI_Sys_AdventureGroup_TreePanel")]),
    ];

    public static IEnumerable<(string Table, Dictionary<int, object> Rows)> Tables(TextBook texts)
    {
        yield return ("AdventureGroupTreeConfig",
            Stages.Select((stage, i) => (Id: i + 1, Row: (object)new
            {
                _iStage = i + 1, _iNum = stage.Growth, _iName = texts.Of(stage.Name)
            })).ToDictionary(row => row.Id, row => row.Row));
        yield return ("AdventureGroupCardConfig",
            Enumerable.Range(1, 4).ToDictionary(card => card, card => (object)new { _kBigPicture = $"group_card_{card}" }));
    }

    /// <summary>Some of the harbour's own groups care for every tree a little.</summary>
    public static object ForServer() => Names.Select((_, i) => new
    {
        id = Hopeful + i, carers = new[] { new { name = "The Biscuit Tin", card = 1, water = 4 + i % 3 * 2 },
            new { name = "Friends of the Shade", card = 2, water = 2 + i % 4 } },
    });
}
