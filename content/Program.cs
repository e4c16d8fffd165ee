/*
 * Makes the game's files in a folder, or draws sheets of models and pictures to look at. A list of
 * work pairs each file name with the function that makes its bytes. A full run goes through that
 * list in parallel, reuses what the same build wrote before, then writes the index content.json,
 * deletes leftovers and last of all writes the stamp that the next run compares with. A run with a
 * word only writes the matching files and leaves index, leftovers and stamp alone. The exit code
 * is 0 for success, 1 for faulty content and 2 for wrong arguments.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Security.Cryptography;
using System.Text;
using OrrinKRAE.Content;
using SkiaSharp;

const string Help = """
    Makes the game's content.

      OrrinKRAE.Content FOLDER [WORD]     makes it in a folder; with a word, "ui/" for instance, only the files
                                          whose names begin with it
      OrrinKRAE.Content --sheet FOLDER    draws every model and picture on pages to look at
      OrrinKRAE.Content --help            prints this
    """;
if (args is ["--help" or "-h", ..])
{
    Console.WriteLine(Help);
    return 0;
}
if (args is ["--sheet", var sheets])
{
    Directory.CreateDirectory(sheets);
    // Thirty models go on a page, so 65 of them fill models1.png to models3.png. AsOrdered keeps
    // the catalog's order on the page although the models are made in parallel.
    foreach (var (group, i) in Catalog.Models.Where(model => !model.Name.StartsWith("fx_", StringComparison.Ordinal)).Chunk(30)
        .Select((group, i) => (group, i)))
        File.WriteAllBytes(Path.Combine(sheets, $"models{i + 1}.png"),
            ModelSheet.Draw([.. group.AsParallel().AsOrdered().Select(model => (model.Name, model.Make()))]));
    File.WriteAllBytes(Path.Combine(sheets, "pictures.png"), PictureSheet.Draw([.. Pictures.All()]));
    return 0;
}
// One folder and at most one word are let through. A leading dash is refused, so that a mistyped
// option, or --sheet without its folder, doesn't become the name of a folder.
if (args is not [var folder, .. { Length: < 2 } only] || folder.StartsWith('-'))
{
    Console.Error.WriteLine(Help);
    return 2;
}

var watch = Stopwatch.StartNew();
string stamp = Path.Combine(folder, "made-by");
// The maker is the hash of this program's own assembly. A build with other bytes gets another
// hash, which empties the set of kept prints and has the files made anew.
string maker = Print("", File.ReadAllBytes(typeof(Country).Assembly.Location));
// What the same maker wrote needn't be made again, unless somebody has touched it since.
string[] before = File.Exists(stamp) ? File.ReadAllLines(stamp) : [];
HashSet<string> kept = before.FirstOrDefault() == maker ? [.. before] : [];

// Names are relative to the folder and use forward slashes on each system; the clean-up below
// compares with them in that form.
List<(string File, Func<byte[]> Make)> work =
[
    ("data/index.json", DataFiles.Index), ("data/gamedata.json", DataFiles.Rules), ("data/minimaps.json", DataFiles.Minimaps),
    ("data/server.json", DataFiles.Server),
    ("data/minigames.json", QuestData.Activities),
    ("models/npc_models.json", DataFiles.NpcModels),
    ("sound/sounds.json", () => DataFiles.Sounds(Sounds.All.Select(sound => sound.Name))),
    ("models/list.txt", () => Encoding.UTF8.GetBytes(
        string.Join('\n', Catalog.Models.Select(model => model.Name).Order(StringComparer.Ordinal)) + "\n")),
    ("ui/sprites.json", ScreenPictures.List),
    .. Screens.All.Select(screen => ($"ui/prefabs/{screen.Name}.json", (Func<byte[]>)screen.Json)),
    .. Country.Places.SelectMany(place =>
        new (string, Func<byte[]>)[] { ($"models/map/{place.File}", () => GltfWriter.Write(SceneMaker.Make(place))),
            ($"data/nav/{place.File}", () => NavMaker.Make(place)) }),
    .. Sounds.All.Select(sound => ($"sound/{sound.Name}", (Func<byte[]>)(() => sound.Make().Wav()))),
    .. Catalog.Models.Select(model => ($"models/m/{model.Name}", (Func<byte[]>)(() => GltfWriter.Write(model.Make())))),
    .. Pictures.All().Select(picture => (picture.File + ".png", (Func<byte[]>)(() => Png(picture.Make)))),
];

var written = new ConcurrentBag<string>();
var files = new ConcurrentDictionary<string, int>();
var prints = new ConcurrentBag<string>();
try
{
    // Gets the names of the whole list before the first file is written, even if a word then
    // narrows the run.
    NameCheck.Run(work.Select(item => item.File).ToHashSet());
    if (only is [var start])
    {
        // Only the filter runs in parallel here; the files are made and written one after the
        // other.
        foreach (var (file, make) in work.AsParallel().Where(item => item.File.StartsWith(start, StringComparison.Ordinal)))
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(folder, file))!);
            File.WriteAllBytes(Path.Combine(folder, file), make());
        }
        return 0;
    }
    // A slow machine takes minutes for all of it.
    using var told = new Timer(_ => Console.WriteLine($"{files.Count} of {work.Count} files of content ..."), null, 5000, 5000);
    // Without buffering a thread takes one item at a time, so quick files don't wait in a batch
    // behind a slow one.
    Parallel.ForEach(Partitioner.Create(work, EnumerablePartitionerOptions.NoBuffering), item =>
    {
        string path = Path.Combine(folder, item.File);
        byte[]? old = File.Exists(path) ? File.ReadAllBytes(path) : null;
        // The print holds hash and name together, so old bytes count only under the name they were
        // written for. One changed byte gives another print, and the file is made again.
        byte[] bytes = old is not null && kept.Contains(Print(item.File, old)) ? old : item.Make();
        files[item.File] = bytes.Length;
        prints.Add(Print(item.File, bytes));
        // Equal bytes are not written again, which leaves the file's time as it was and keeps it
        // out of the count of new ones.
        if (old is not null && old.AsSpan().SequenceEqual(bytes))
            return;
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, bytes);
        written.Add(item.File);
    });
}
catch (Exception exception) when (Faults(exception).All(fault => fault is InvalidDataException))
{
    // Reached only if all the faults are InvalidDataException; any other kind ends the program
    // with its stack trace. The old stamp stays.
    foreach (Exception fault in Faults(exception))
        Console.Error.WriteLine(fault.Message);
    return 1;
}

// What a phone fetches, and nothing that a former country left behind. Tables and small maps are only read where they came
// with the game.
string[] brought = ["content.json", "data/", "minimap/"];
// The entry keeps content.json from being deleted below. Its size of 0 shows nowhere, because the
// name is among those left out of the index.
files["content.json"] = 0;
File.WriteAllBytes(Path.Combine(folder, "content.json"), DataFiles.Json(new
{
    files = files.Where(file => !brought.Any(start => file.Key.StartsWith(start, StringComparison.Ordinal)))
        .OrderBy(file => file.Key, StringComparer.Ordinal)
        .Select(file => new object[] { file.Key.Replace("models/m/", "models/", StringComparison.Ordinal)
            .Replace("models/map/", "maps/", StringComparison.Ordinal), file.Value }),
}));
// Whatever this run did not make is deleted, so the folder must hold nothing else of value. The
// old stamp goes too, which is why the new one is written afterwards.
foreach (string old in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
{
    if (!files.ContainsKey(Path.GetRelativePath(folder, old).Replace('\\', '/')))
        File.Delete(old);
}
// The maker must be the first line, since the next run looks for it there. Sorting evens out the
// chance order in which the threads added their prints.
File.WriteAllLines(stamp, prints.Order(StringComparer.Ordinal).Prepend(maker));
Console.WriteLine($"{work.Count} files of content, {written.Count} of them new, in {watch.Elapsed.TotalSeconds:F1} s.");
return 0;

// Parallel.ForEach wraps its faults in an AggregateException, while the name check throws
// directly; this gives both as a plain sequence.
static IEnumerable<Exception> Faults(Exception exception) =>
    exception is AggregateException several ? several.InnerExceptions : [exception];

static string Print(string file, byte[] bytes) => $"{Convert.ToHexString(SHA256.HashData(bytes))} {file}";

static byte[] Png(Func<SKBitmap> make)
{
    using SKBitmap picture = make();
    return picture.Encode(SKEncodedImageFormat.Png, 100).ToArray();
}
