/*
 * Turns quests, talks and offers into the objects that are written as JSON, with short keys for
 * the game and long ones for the server. Tasks, Awards, Talks and Offers each give a dictionary by
 * id, and ForServer gives a list with the rules of each quest. Award and Reached are worked out
 * once for all who need them, so that game and server are told the same reward. Activities stands
 * apart: it gathers the tables of the minigames and story pages and returns finished bytes.
 * Nothing is kept between calls.
 */
namespace OrrinKRAE.Content;

/// <summary>The story as the game and its server read it: quests, talks, and what people offer.</summary>
public static class QuestData
{
    /// <summary>
    /// The number that opens the ac and de rows.
    /// </summary>
    private const int ByItself = 1, AtSomebody = 2, FromTheList = 3;

    /// <summary>
    /// The pt and tr rows have one entry for each goal, in the same order; a goal without a spot
    /// gets an empty tr row to keep them in step. The td text drops goals without words, so its
    /// lines can't be matched to goals by position. In de, no giver gives [3], and a giver gives
    /// [2, npc, entry, npc], with the thanking talk added at the end if there is one.
    /// </summary>
    public static object Tasks() => Quests.All.ToDictionary(quest => quest.Id, quest => new
    {
        n = quest.Name, d = quest.Desc + Promise(quest),
        td = string.Join("\n", quest.Goals.Select(goal => goal.Text).Where(text => text.Length > 0)),
        tag = quest.Main ? "[Story]" : "[Favour]", st = quest.Main ? "The Harbour" : WhoAsks(quest), ty = quest.Main ? 1 : 2,
        gu = quest.Main ? 0 : 1, pt = quest.Goals.Select(goal => goal.Target),
        tr = quest.Goals.Select(goal => goal.Spot == 0 ? [] : new[] { "1", $"{goal.Scene}", $"{goal.Spot}" }),
        ac = new[] { quest.Main ? ByItself : FromTheList },
        de = quest.Giver == 0 ? [FromTheList] : quest.ThanksTalk == 0 ? At(quest.Giver) : [.. At(quest.Giver), quest.ThanksTalk],
    });

    /// <summary>
    /// Two quests with one id would make ToDictionary throw, here and in Tasks.
    /// </summary>
    public static object Awards() => Quests.All.ToDictionary(quest => quest.Id,
        quest => Award(quest).Select(pair => new[] { pair.Item, pair.Count }));

    public static object Talks() => QuestTalks.Everything.ToDictionary(talk => talk.Id,
        talk => talk.Lines.Select(line => new { t = line.Text, tt = line.Answer ? 2 : 1, n = line.Speaker, a = line.Actions }));

    /// <summary>
    /// Content.Talks has to be written out, because plain Talks means the method above.
    /// </summary>
    public static object Offers() => Content.Talks.Offers.ToDictionary(offer => offer.Id,
        offer => new { p = offer.Priority, b = offer.Button, a = offer.Actions, h = offer.Server ? 1 : 0, m = new[] { 1 } });

    /// <summary>
    /// A giver of 0 means nobody, so People.Of isn't asked then and the name stays empty. The
    /// seconds come from the buff that the quest holds, or are 0 if no buff has that id. A quest
    /// without its own reached text gets one that sends the player to the giver.
    /// </summary>
    public static IEnumerable<object> ForServer() => Quests.All.Select(quest => new
    {
        id = quest.Id, name = quest.Name, about = quest.Desc, after = quest.After, level = quest.Level,
        main = quest.Main, giver = quest.Giver, giverName = quest.Giver == 0 ? "" : People.Of(quest.Giver).Name,
        byItself = !quest.Offered, seconds = Buffs.All.FirstOrDefault(buff => buff.Id == quest.Holds.Buff)?.Seconds ?? 0,
        clock = quest.Holds.Buff, reached = Reached(quest), ends = quest.Holds.Ends,
        award = Award(quest).Select(pair => new[] { pair.Item, pair.Count }),
        takes = quest.Takes.Select(pair => new[] { pair.Item, pair.Count }),
        goals = quest.Goals.Select(goal => new
        {
            target = goal.Target, scene = goal.Scene, point = goal.Spot, text = goal.Text
        }),
    });

    /// <summary>Pages, letters and notes that the story opens, and what there is to play.</summary>
    public static byte[] Activities()
    {
        var texts = new TextBook();
        // ToDictionary runs the whole chain here, so the texts that the table makers add to the
        // book are in it before it is read below. A table name used twice throws.
        var tables = StoryPages.Tables(texts).Concat(Raffle.Tables()).Concat(LanternSong.Tables(texts))
            .Concat(SingingStones.Tables()).Concat(Saplings.Tables(texts))
            .ToDictionary(table => table.Table, table => table.Rows);
        return DataFiles.Json(new { tables, texts = texts.Texts });
    }

    /// <summary>Whoever takes it in may be far away.</summary>
    private static string Reached(Quest quest) => quest.Reached.Length > 0 || quest.Giver == 0 ? quest.Reached
        : $"\"{quest.Name}\" is done. Talk to {People.Of(quest.Giver).Name}.";

    /// <summary>The things that one gets for it, by their names: their pictures alone say little.</summary>
    private static string Promise(Quest quest)
    {
        if (quest.Gifts.Length == 0)
            return "";
        // Of what is meant for different jobs one gets one's own.
        bool chooses = quest.Gifts.Select(gift => Items.Of(gift.Item).Job).Where(job => job != 0).Distinct().Count() > 1;
        // Splits the gifts into those that depend on the job (true) and those for everybody
        // (false). With gifts for jobs 1 and 2 and three of a common thing, the sentence reads "In
        // return: 3 × C, A or B, as suits your job." If the gifts name one job or none, all of
        // them land under false as a plain list.
        var things = quest.Gifts.ToLookup(gift => chooses && Items.Of(gift.Item).Job != 0,
            gift => (gift.Count > 1 ? $"{gift.Count} × " : "") + Items.Of(gift.Item).Name);
        string[] own = chooses ? [$"{string.Join(" or ", things[true])}, as suits your job"] : [];
        return $"\n\nIn return: {string.Join(", ", things[false].Concat(own))}.";
    }

    /// <summary>
    /// Experience, job experience and money are listed only above zero; the gifts follow as they
    /// are.
    /// </summary>
    private static IEnumerable<(int Item, int Count)> Award(Quest quest) =>
        [
            .. new[] { (Items.Experience, quest.Experience), (Items.JobExperience, quest.JobExperience),
                (Items.Zeze, quest.Money) }.Where(pair => pair.Item2 > 0), .. quest.Gifts,
        ];

    /// <summary>Who wants it: the one who thanks, or else whom one talks to.</summary>
    private static string WhoAsks(Quest quest)
    {
        // Without a giver this is the spot of the first goal, which may be a task point and not
        // yet a person.
        long who = quest.Giver != 0 ? quest.Giver : quest.Goals[0].Spot;
        // Swaps the id of a task point for the person who stands there. An id that no place knows
        // as a task point stays as it is, and may already be a person's.
        foreach (Place place in Country.Places)
            who = place.TaskPoints.TryGetValue(who, out var point) ? point.Npc : who;
        return People.All.FirstOrDefault(person => person.Id == who)?.Name ?? throw new InvalidDataException(
            $"Nobody asks for \"{quest.Name}\": it needs a giver, or a first goal that leads to somebody.");
    }

    /// <summary>Somebody, where he stands.</summary>
    private static int[] At(int npc) => [AtSomebody, npc, (int)Country.With(npc).Entry, npc];
}
