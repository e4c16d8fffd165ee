/*
 * Checks the content tables against each other and against the set of files that were made, and
 * throws InvalidDataException at the first gap. Run goes from the tables to the output: people,
 * things and signs first, then the numbers listed by Numbers, then the panels that actions open.
 * Only then does it write DataFiles.Rules, parse it and collect names from it with Texts, which
 * Need looks up among the files. Nothing is changed, and a quiet return means that no check
 * failed.
 */
using System.Text.Json;
using static Vantor.Client.Game.ContentAction;

namespace OrrinKRAE.Content;

/// <summary>Everything that the data names must be made as well: models, sounds and pictures, items, people and places.</summary>
public static class NameCheck
{
    /// <summary>Throws with the first name that nothing is made for.</summary>
    public static void Run(IReadOnlySet<string> files)
    {
        // First, since the data can't be written without them.
        CheckPeople();
        // A kind must be in both tables; being in one isn't enough. With no such kind
        // FirstOrDefault gives null, which the pattern doesn't match.
        if (Country.Places.SelectMany(place => place.Standing).Select(thing => thing.Kind)
            .FirstOrDefault(kind => !Props.Has(kind) || !PropShapes.Has(kind)) is { } unknown)
            throw new InvalidDataException($"The thing '{unknown}' needs a shape in Props and a line in PropShapes.");
        // OfType drops the nulls of signs without a fault, so the first text left is the message.
        if (Pictures.Signs.Select(Symbols.FaultOf).OfType<string>().FirstOrDefault() is { } fault)
            throw new InvalidDataException(fault);
        // Numbers yields one kind at a time, so each is checked in full before the next is put
        // together.
        foreach (var (kind, made, named) in Numbers())
        {
            // This comes before the rules are written, where a doubled key would throw without
            // saying whose it is.
            if (made.GroupBy(one => one.Id).FirstOrDefault(same => same.Count() > 1) is { } twice)
                throw new InvalidDataException(
                    $"Two have the {kind} number {twice.Key}: {string.Join(", ", twice.Select(one => one.Name))}.");
            // The cast to long? lets "none missing" be null; a plain long would give 0, which the
            // pattern matches. With 1 and 2 made and 2, 5, 5 named, Except leaves 5. A named 0
            // counts as missing, so lists where 0 means none must drop it beforehand.
            if (named.Except(made.Select(one => one.Id)).Cast<long?>().FirstOrDefault() is { } number)
                throw new InvalidDataException($"The data names the {kind} {number}, but nothing makes it.");
        }
        foreach (string[] action in Actions())
        {
            // The first part of an action is its code and must be a whole number, or Parse throws.
            if (int.Parse(action[0]) is not (OpenUi or OpenFunctionUi))
                continue;
            // Arguments that are numbers are passed over: after a code and a 3, "BagPanel" is
            // taken and looked up as ui/prefabs/bagpanel.json. An action that opens a panel but
            // has only numbers makes First throw.
            string panel = action.First(part => !int.TryParse(part, out _));
            Need(files, $"ui/prefabs/{panel.ToLowerInvariant()}.json", "the panel", panel);
        }
        using JsonDocument document = JsonDocument.Parse(DataFiles.Rules());
        // Reading the finished JSON also covers names put together while writing, such as "hair_"
        // with a number. GetProperty throws for an absent key, so sections renamed in Rules must
        // be renamed here too.
        JsonElement rules = document.RootElement;
        // An empty name means no model, and would otherwise be looked up as the bare folder.
        foreach (string model in ModelNames(rules).Where(name => name.Length > 0))
            Need(files, $"models/m/{model}", "the model", model);
        // Taken from the table, as Rules holds neither of these two names.
        foreach (Place place in Country.Places)
        {
            Need(files, $"sound/{place.Music}", "the music", place.Music);
            Need(files, $"ui/textures/place_{place.File}.png", "the loading picture", $"place_{place.File}");
        }
        foreach (string sound in Texts(rules.GetProperty("fxrow"), "s"))
            Need(files, $"sound/{sound}", "the sound", sound);
        // Only "i" is read, since these rows also hold names and descriptions. A null icon was
        // left out of the JSON and isn't asked for, but an empty one is, as "icons/.png".
        foreach (string section in (ReadOnlySpan<string>)["items", "skills", "buffs", "jobs", "mounts"])
        {
            foreach (string icon in Texts(rules.GetProperty(section), "i"))
                Need(files, $"icons/{icon}.png", "the icon", icon);
        }
        // Every text in these sections is taken for a picture, whatever its key, so no other words
        // may be put there.
        foreach (string section in (ReadOnlySpan<string>)["npchead", "guildicon", "grids"])
        {
            foreach (string picture in Texts(rules.GetProperty(section)))
                Need(files, $"icons/{picture}.png", "the picture", picture);
        }
        // Whole figures also stand on a screen, and lie with its pictures.
        foreach (string picture in Texts(rules.GetProperty("hairs")).Where(name => !files.Contains($"ui/textures/{name}.png")))
            Need(files, $"icons/{picture}.png", "the picture", picture);
        // Read key by key, because the d beside them is prose.
        foreach (string picture in (ReadOnlySpan<string>)["bi", "ti", "h"])
        {
            foreach (string name in Texts(rules.GetProperty("jobx"), picture))
                Need(files, $"icons/{name}.png", "the picture", name);
        }
        foreach (string picture in Texts(rules.GetProperty("buffbg")).Concat(Texts(rules.GetProperty("worldmap"))))
            Need(files, $"ui/sprites/{picture}.png", "the picture", picture);
    }

    private static void CheckPeople()
    {
        foreach (Person person in People.All)
        {
            // Talk and Gives share one number, and Calls needs another: somebody with all three
            // needs 2, somebody who only gives needs 1. More numbers than needed are accepted.
            int offers = (person.Talk.Length > 0 || person.Gives != 0 ? 1 : 0) + (person.Calls.Length > 0 ? 1 : 0);
            if (person.Interactions.Length < offers)
                throw new InvalidDataException($"Interactions of {person.Name}: {offers} needed, a free number for each.");
            // NpcModels lists people by model or by Clothes, so somebody with neither would have
            // no looks at all.
            if (person.Clothes is null && person.Model.Length == 0)
                throw new InvalidDataException($"{person.Name} has neither Clothes nor a model.");
            if (!Symbols.Has(person.Sign))
                throw new InvalidDataException($"There is no sign '{person.Sign}' for {person.Name}.");
            // Empty work is allowed; NpcModels writes "Idle" for it.
            if (person.Work.Length > 0 && !Work.Moves.ContainsKey(person.Work))
                throw new InvalidDataException($"There is no work '{person.Work}' for {person.Name}.");
        }
    }

    /// <summary>All that talks and offers set going.</summary>
    private static IEnumerable<string[]> Actions() => Talks.Offers.SelectMany(offer => offer.Actions)
        .Concat(QuestTalks.Everything.SelectMany(talk => talk.Lines).SelectMany(line => line.Actions ?? []));

    /// <summary>What has a number: all that there are, and all that somebody speaks of.</summary>
    private static IEnumerable<(string Kind, IEnumerable<(long Id, string Name)> Made, IEnumerable<long> Named)> Numbers()
    {
        // Target[0] is the kind of goal and Target[1] the number it is about. Talk goals keep
        // theirs in Target[3], so they are read apart, below.
        IEnumerable<long> Asked(params long[] kinds) =>
            Quests.All.SelectMany(quest => quest.Goals).Where(goal => kinds.Contains(goal.Target[0]))
                .Select(goal => goal.Target[1]);
        yield return ("quest", Quests.All.Select(quest => ((long)quest.Id, quest.Name)),
            Quests.All.SelectMany(quest => quest.After).Select(before => (long)before));
        // Names nothing and serves only to find doubles: Index keys people and creatures in one
        // dictionary, so they share one range of numbers.
        yield return ("person or creature", People.All.Select(person => ((long)person.Id, person.Name))
            .Concat(Creatures.All.Select(creature => ((long)creature.Id, creature.Name))), []);
        yield return ("item", Items.All.Select(item => ((long)item.Id, item.Name)),
        [
            .. Creatures.All.SelectMany(creature => creature.Drops).Select(drop => (long)drop.Item),
            .. Shops.All.SelectMany(shop => shop.Shelves).SelectMany(shelf => shelf.Wares).Select(ware => (long)ware),
            .. Quests.All.SelectMany(quest => quest.Gifts).Select(gift => (long)gift.Item),
            .. Items.All.SelectMany(item => item.Holds).Select(held => (long)held.Item),
            .. People.All.Select(person => (long)person.Gives).Where(item => item != 0),
            .. Asked(GoalKind.Collect, GoalKind.Give),
        ]);
        // Kept apart from people, so that a spawn with a person's number is caught.
        yield return ("creature", Creatures.All.Select(creature => ((long)creature.Id, creature.Name)),
            [.. Country.Places.SelectMany(place => place.Spawns).Select(spawn => (long)spawn.Creature), .. Asked(GoalKind.Kill)]);
        yield return ("person", People.All.Select(person => ((long)person.Id, person.Name)),
        [
            .. Country.Places.SelectMany(place => place.Stands).Select(stand => (long)stand.Npc),
            .. Country.Places.SelectMany(place => place.Portals).Select(portal => (long)portal.Npc),
            .. Country.Places.SelectMany(place => place.TaskPoints.Values).Select(point => (long)point.Npc),
            .. Quests.All.Select(quest => (long)quest.Giver).Where(giver => giver != 0),
            .. Asked(GoalKind.Water, GoalKind.Play),
        ]);
        // Goals and items may have scene 0 for none, but a portal must lead to a scene that
        // exists.
        yield return ("scene", Country.Places.Select(place => (place.Entry, place.Name)),
            [.. Country.Places.SelectMany(place => place.Portals).Select(portal => portal.Scene),
                .. Quests.All.SelectMany(quest => quest.Goals).Select(goal => goal.Scene).Where(scene => scene != 0),
                .. Items.All.Select(item => item.ToScene).Where(scene => scene != 0)]);
        // Talks have no name, so up to 30 characters of their first line stand in for one in
        // messages. Each talk therefore needs at least one line.
        yield return ("talk",
            QuestTalks.Everything.Select(talk => ((long)talk.Id, $"'{string.Concat(talk.Lines[0].Text.Take(30))}...'")),
        [
            .. Quests.All.SelectMany(quest => quest.Goals).Where(goal => goal.Target[0] == GoalKind.Talk)
                .Select(goal => goal.Target[3]),
            .. Actions().Where(action => int.Parse(action[0]) is StartDialogue or NpcDialogue or ShowDialogue or CallOut)
                .Select(action => long.Parse(action[1])),
        ]);
        yield return ("mount", Wardrobe.Mounts.Select(mount => ((long)mount.Id, mount.Name)),
            Items.All.Select(item => (long)item.Mount).Where(mount => mount != 0));
        yield return ("buff", Buffs.All.Select(buff => ((long)buff.Id, buff.Name)),
            [.. Jobs.Skills.Select(skill => (long)skill.Buff).Concat(Items.All.Select(item => (long)item.Buff))
                .Concat(Quests.All.Select(quest => (long)quest.Holds.Buff)).Where(buff => buff != 0)]);
        yield return ("interaction", Talks.Offers.Select(offer => ((long)offer.Id, offer.By)),
            People.All.SelectMany(person => person.Interactions).Select(offer => (long)offer));
        // Shelves of all shops share one range, because the goods in Rules are keyed by shelf
        // alone.
        yield return ("shelf", Shops.All.SelectMany(shop => shop.Shelves).Select(shelf => ((long)shelf.Id, shelf.Name)), []);
    }

    /// <summary>
    /// May hold empty names and repeats; Run drops the empty ones, and repeats only cost another
    /// lookup.
    /// </summary>
    private static IEnumerable<string> ModelNames(JsonElement rules) =>
    [
        .. People.All.SelectMany(person => new[] { person.Model, person.Hat, person.Glasses, person.Left, person.Right }),
        .. Creatures.All.Select(creature => creature.Model),
        .. Jobs.All.SelectMany(job => new[] { job.BodyOf(woman: false), job.BodyOf(woman: true) }),
        .. Items.All.Select(item => item.Model),
        .. Wardrobe.Looks.SelectMany(look => new[] { look.Male, look.Female }), .. Wardrobe.Mounts.Select(mount => mount.Model),
        .. Texts(rules.GetProperty("fxrow"), "n"), .. Texts(rules.GetProperty("bufffx"), "n"),
    ];

    /// <summary>All texts, at any depth.</summary>
    private static IEnumerable<string> Texts(JsonElement node) => node.ValueKind switch
    {
        JsonValueKind.String => [node.GetString()!],
        JsonValueKind.Array => node.EnumerateArray().SelectMany(Texts),
        JsonValueKind.Object => node.EnumerateObject().SelectMany(member => Texts(member.Value)),
        _ => [],
    };

    /// <summary>All texts under a key, at any depth.</summary>
    private static IEnumerable<string> Texts(JsonElement node, string key)
    {
        if (node.ValueKind == JsonValueKind.Array)
            return node.EnumerateArray().SelectMany(item => Texts(item, key));
        if (node.ValueKind != JsonValueKind.Object)
            return [];
        // Under a matching key all texts count, at any depth; elsewhere the search goes on. For
        // "i", {"7": {"n": "Sword", "i": "blade"}} gives only "blade".
        return node.EnumerateObject().SelectMany(member => member.Name == key ? Texts(member.Value) : Texts(member.Value, key));
    }

    /// <summary>
    /// The path must match an entry of the set as that set compares texts; kind and name serve only
    /// the message.
    /// </summary>
    private static void Need(IReadOnlySet<string> files, string file, string kind, string name)
    {
        if (!files.Contains(file))
            throw new InvalidDataException($"The data names {kind} '{name}', but nothing makes it.");
    }
}
