using System.Text.Json;

namespace OrrinKRAE.Content;

/// <summary>Every model, sound and picture that the data names must be made as well.</summary>
public static class NameCheck
{
    /// <summary>Throws with the first name that nothing is made for.</summary>
    public static void Run(IReadOnlySet<string> files)
    {
        using JsonDocument document = JsonDocument.Parse(DataFiles.Rules());
        JsonElement rules = document.RootElement;
        foreach (string model in ModelNames(rules).Where(name => name.Length > 0))
            Need(files, $"models/m/{model}", "the model", model);
        foreach (Place place in Country.Places)
            Need(files, $"sound/{place.Music}", "the music", place.Music);
        foreach (string sound in Texts(rules.GetProperty("fxrow"), "s"))
            Need(files, $"sound/{sound}", "the sound", sound);
        foreach (string section in (ReadOnlySpan<string>)["items", "skills", "buffs", "jobs", "mounts"])
        {
            foreach (string icon in Texts(rules.GetProperty(section), "i"))
                Need(files, $"icons/{icon}.png", "the icon", icon);
        }
        foreach (string section in (ReadOnlySpan<string>)["npchead", "guildicon"])
        {
            foreach (JsonProperty icon in rules.GetProperty(section).EnumerateObject())
                Need(files, $"icons/{icon.Value.GetString()}.png", "the picture", icon.Value.GetString()!);
        }
    }

    private static IEnumerable<string> ModelNames(JsonElement rules) =>
    [
        .. Folk.People.SelectMany(person => new[] { person.Model, person.Hat, person.Face, person.Right }), .. Folk.Creatures.Select(creature => creature.Model), .. Jobs.All.SelectMany(job => new[] { job.BodyMale, job.BodyFemale }),
        .. Items.All.SelectMany(item => new[] { item.Models.Left, item.Models.Right }), .. Wardrobe.Looks.SelectMany(look => new[] { look.Male, look.Female }), .. Wardrobe.Mounts.Select(mount => mount.Model),
        .. Texts(rules.GetProperty("fxrow"), "n"), .. Texts(rules.GetProperty("bufffx"), "n"),
    ];

    /// <summary>All texts under a key, at any depth.</summary>
    private static IEnumerable<string> Texts(JsonElement node, string key)
    {
        if (node.ValueKind == JsonValueKind.Array)
            return node.EnumerateArray().SelectMany(item => Texts(item, key));
        if (node.ValueKind != JsonValueKind.Object)
            return [];
        return node.EnumerateObject().SelectMany(member => member.Name != key ? Texts(member.Value, key)
            : member.Value.ValueKind == JsonValueKind.String ? [member.Value.GetString()!]
            : member.Value.ValueKind == JsonValueKind.Array ? member.Value.EnumerateArray().Where(item => item.ValueKind == JsonValueKind.String).Select(item => item.GetString()!)
            : Texts(member.Value, key));
    }

    private static void Need(IReadOnlySet<string> files, string file, string kind, string name)
    {
        if (!files.Contains(file))
            throw new InvalidDataException($"The data names {kind} '{name}', but nothing makes it.");
    }
}
