/*
 * Compares the words that players read with the data they speak of: places, creatures, wares,
 * gifts, buffs and skills. Most tests pick out the sentences or names that make a checkable
 * promise, by a word list or a pattern, and then look up the thing, number or direction promised.
 * Text that matches nothing is passed over, so several tests first assert that something was
 * found; otherwise a change of wording could empty them unnoticed. The tests share no state.
 */
using System.Numerics;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace OrrinKRAE.Content.Tests;

/// <summary>What a name or a sentence promises is there.</summary>
public class WordTests
{
    [Fact]
    public void Whoever_is_told_beside_what_something_is_finds_it_there()
    {
        // Words on the left, kinds of things on the right, for things that the texts call by
        // another name. Other kinds are searched for by the kind itself.
        Dictionary<string, string> names = new()
        {
            ["pier"] = "pierside", ["oak"] = "oldtree", ["shelves"] = "shelf", ["letter pillar"] = "letterbox",
            ["guild house"] = "house_c", ["blue houses"] = "house_b",
            ["kitchen stall"] = "kitchenstall", ["weapon stall"] = "weaponstall",
        };
        // Each clue's scene must be the entry of exactly one place, or Single throws.
        var hints = JsonNode.Parse(DataFiles.Server())!["song"]!["movements"]!.AsArray()
            .SelectMany(movement => movement!["clues"]!.AsArray()).Select(clue => (
                Place: Country.Places.Single(place => place.Entry == (long)clue!["scene"]!), Words: (string)clue!["hint"]!,
                At: new Vector2((float)clue["x"]!, (float)clue["z"]!)));
        var marks = Country.Places.SelectMany(place => place.Landmarks.Select(mark =>
            (Place: place, mark.Words, At: new Vector2(mark.X, mark.Z))));
        // Looks only for kinds that stand in the spot's own place. The space before the name keeps
        // "oak" from being found in "cloak", while "oaks" still counts. Of several things of a
        // kind the nearest is measured.
        var told = hints.Concat(marks).SelectMany(spot => spot.Place.Standing.Select(thing => thing.Kind).Distinct()
            .Where(kind => names.Where(name => name.Value == kind).Select(name => name.Key).Append(kind)
                .Any(name => spot.Words.Contains($" {name}", StringComparison.Ordinal)))
            .Select(kind => (spot.Words, kind, Away: spot.Place.Standing.Where(thing => thing.Kind == kind)
                .Min(thing => Vector2.Distance(new Vector2(thing.X, thing.Z), spot.At))))).ToArray();
        Assert.NotEmpty(told);
        Assert.All(told, spot => Assert.True(spot.Away < 15, $"{spot.Words}: the {spot.kind} is {spot.Away} m away"));
    }

    /// <summary>Seen from what is named, or else from the middle of the place.</summary>
    [Fact]
    public void What_is_said_to_lie_in_the_north_or_east_lies_there()
    {
        Dictionary<string, string> names = new()
        {
            ["lighthouse"] = "lighthouse", ["pier"] = "pierside", ["ruin"] = "ruinwall", ["guild house"] = "house_c",
            ["fountain"] = "fountain",
        };
        // When nothing fits, the default pair has a null Value, which the callers take for
        // "nothing named".
        string Named(string words) =>
            names.FirstOrDefault(name => words.Contains(name.Key, StringComparison.OrdinalIgnoreCase)).Value;
        // Splits a sentence around its direction. "The pier lies northeast of the fountain" gives
        // "The pier lies " as group 1, "north" as 2, "east" as 3 and "the fountain" as 5.
        // Sentences whose first part names nothing known are dropped.
        var told = SmallTalk.Advice.Concat(Neighbours.All.SelectMany(person => person.Voice?.Own ?? [])).SelectMany(topic =>
            Regex.Matches($"{topic.Words[0]}: {topic.What}. {topic.More}",
                @"([^.]*)\b(?=north|south|east|west)(north|south|)-?(east|west|)\b( end)? of ([^.]*)"))
            .Select(words => (words, Thing: Named(words.Groups[1].Value), From: Named(words.Groups[5].Value)))
            .Where(words => words.Thing is not null).ToArray();
        Assert.True(told.Length > 3);
        Assert.All(told, spot =>
        {
            Place place = Country.Places.First(place => place.Standing.Any(thing => thing.Kind == spot.Thing));
            // One thing gives its own spot, two give the middle between them, and none makes
            // Aggregate throw.
            Vector2 At(string kind) => place.Standing.Where(thing => thing.Kind == kind)
                .Select(thing => new Vector2(thing.X, thing.Z)).Aggregate((a, b) => (a + b) / 2);
            // Places are measured from a corner, so half the size is the middle.
            Vector2 way = At(spot.Thing) - (spot.From is null ? new Vector2(place.Size / 2) : At(spot.From));
            string north = spot.words.Groups[2].Value, east = spot.words.Groups[3].Value;
            // X grows to the east and the second axis to the north. A direction that isn't
            // mentioned is not checked; "south" asks that way.Y is not above 0, "west" the same of
            // way.X.
            Assert.True((north.Length == 0 || north == "north" == way.Y > 0) && (east.Length == 0 || east == "east" == way.X > 0),
                $"{spot.words}: it's {way.X} m to the east and {way.Y} m to the north");
        });
    }

    [Fact]
    public void Whatever_is_called_after_a_creature_shows_it()
    {
        foreach (Creature creature in Creatures.All)
        {
            // Cards are tied to their creature by the beginning of their name alone.
            Assert.All(Items.All.Where(item => item.Type == Items.Card
                && item.Name.StartsWith(creature.Name, StringComparison.Ordinal)),
                card => Assert.Equal(Pictures.HeadOf(creature.Id), card.Picture));
            // What follows the model's first underscore must occur in the name, without regard to
            // spaces and case: "creature_redfox" would fit "Red Fox".
            Assert.Contains(creature.Model[(creature.Model.IndexOf('_') + 1)..],
                creature.Name.Replace(" ", "", StringComparison.Ordinal), StringComparison.OrdinalIgnoreCase);
        }
        Assert.All(Wardrobe.Mounts, mount => Assert.Contains(mount.Model[(mount.Model.IndexOf('_') + 1)..],
            mount.Name.Replace(" ", "", StringComparison.Ordinal), StringComparison.OrdinalIgnoreCase));
    }

    [Fact]
    public void What_lies_on_a_shelf_is_what_its_name_says()
    {
        // Shelves with other names than these three take any ware. A worn item with a model counts
        // as a weapon, one without as clothing, and for a remedy one positive effect is enough.
        Dictionary<string, Func<Item, bool>> kinds = new()
        {
            ["Weapons"] = thing => thing.Type == Items.Equipment && thing.Model.Length > 0,
            ["Clothes"] = thing => thing.Type == Items.Equipment && thing.Model.Length == 0,
            ["Remedies"] = thing => thing.HealHp + thing.HealSp + thing.Buff > 0,
        };
        Assert.All(Shops.Wares, ware =>
        {
            string shelf = ware.Shop.Shelves.Single(shelf => shelf.Id == ware.Shelf).Name;
            Assert.True(!kinds.TryGetValue(shelf, out var belongs) || belongs(ware.Item), $"{ware.Item.Name} lies on {shelf}");
        });
    }

    /// <summary>Whoever speaks of his own boots keeps them.</summary>
    [Fact]
    public void What_somebody_says_that_he_gives_he_gives()
    {
        (string Word, int Kind)[] clothes = [("hat", Items.Hat), ("coat", Items.Coat), ("cape", Items.Cape),
            ("boots", Items.Boots), ("shield", Items.Shield), ("staff", Items.Staff)];
        // Whole words only, so "that" promises no hat. "My boots" is left out, but "my old boots"
        // would count, as only the word directly before is looked at.
        var told = Quests.All.SelectMany(quest => clothes
            .Where(piece => Regex.IsMatch(quest.Thanks, $@"(?<!\bmy )\b{piece.Word}\b"))
            .Select(piece => (quest, piece.Kind))).ToArray();
        Assert.NotEmpty(told);
        Assert.All(told, gift => Assert.Contains(gift.quest.Gifts, given => Items.Of(given.Item).Kind == gift.Kind));
    }

    [Fact]
    public void As_many_lie_in_a_letter_as_it_says()
    {
        // The index is the number itself; the empty text fills place 0 so that "one" stands at 1.
        string[] numbers = ["", "one", "two", "three", "four", "five", "six"];
        // Searches for the last word of the gift's name and takes the word before it. For a "Red
        // Potion", "three potions" gives 3, while in "the potion" the word is no number, gives -1
        // and is dropped.
        var told = Letters.First.SelectMany(letter => letter.Gifts.SelectMany(gift => Regex.Matches(letter.Text,
            $@"\b(\w+) {Items.Of(gift.Item).Name.Split(' ')[^1]}s?\b", RegexOptions.IgnoreCase)
            .Select(words => (gift.Count, Told: Array.IndexOf(numbers, words.Groups[1].Value))))).Where(gift => gift.Told > 0);
        Assert.NotEmpty(told);
        Assert.All(told, gift => Assert.Equal(gift.Told, gift.Count));
    }

    /// <summary>
    /// A change of 0 percent counts as bad, so a good buff may not contain one.
    /// </summary>
    [Fact]
    public void What_is_good_for_somebody_makes_him_stronger_and_what_is_bad_weaker() => Assert.All(Buffs.All, buff =>
        Assert.All(buff.Change, change => Assert.Equal(buff.Good, change.Percent > 0)));

    [Fact]
    public void A_hit_is_seen_on_whom_it_strikes()
    {
        // OfType drops the rows that have no "h".
        JsonNode[] hits = [.. JsonNode.Parse(DataFiles.Json(ShowData.Effects()))!.AsObject()
            .Select(row => row.Value!["h"]).OfType<JsonNode>()];
        Assert.NotEmpty(hits);
        Assert.All(hits.SelectMany(hit => hit["g"]!.AsArray()), seen => Assert.Equal(Shows.Target, (int)seen!["w"]!));
    }

    [Fact]
    public void A_skill_strikes_whom_and_with_what_its_words_say()
    {
        Assert.All(Jobs.Skills.Where(skill => skill.Power > 0 && skill.Active && skill.Group != Jobs.Strike), skill =>
        {
            bool Says(params string[] words) =>
                Array.Exists(words, word => skill.Desc.Contains(word, StringComparison.OrdinalIgnoreCase));
            // Exactly one of the two phrases must occur, the one that fits the skill.
            Assert.Equal((skill.Magic, !skill.Magic), (Says("of your magic"), Says("of your attack")));
            // Without the word "three" a skill must hit once, so any number of hits other than 1
            // and 3 fails.
            Assert.Equal((skill.Radius > 0, skill.Hits), (Says("all in", "everything"), Says("three") ? 3 : 1));
            Show seen = Shows.All.Single(show => show.Id == skill.Show);
            Assert.Equal((skill.Aim == Aim.Ground, skill.Hits), (seen.At == Shows.Spot, seen.Times));
        });
        // A passive skill must name the attribute that it raises, in the wording "your ... is".
        Assert.All(Jobs.Skills.Where(skill => !skill.Active), skill => Assert.Contains(
            $"your {AttributeRows.All.Single(row => row.Id == skill.Raises).Name} is", skill.Desc,
            StringComparison.OrdinalIgnoreCase));
        // Whoever "keeps" something must have the same attack and reach as the job he comes from.
        Assert.All(Jobs.All.Where(job => job.Desc.Contains("You keep", StringComparison.Ordinal)), job =>
            Assert.Equal((Jobs.Of(job.Parent).Attack, Jobs.Of(job.Parent).Reach), (job.Attack, job.Reach)));
    }
}
