using OrrinKRAE.Bench;

// Measures what must stay fast, much of it as a ratio to the bare work that it can't avoid.
// OrrinKRAE.Bench [NAME] runs one of them, without a name all; with --screens FILE [WHAT] [WIDTHxHEIGHT] it takes
// pictures of described screens: of one by its name with all its states, of a subject (a folder of content/screens), or of all.
// --places FOLDER WIDTHxHEIGHT takes pictures of the world, at a raster of spots or at those that follow (see PlaceSheet).
// It needs a display, and the content that mobile/prepare.sh makes.
string content = Path.GetFullPath(Path.Combine("build", "content"));
if (args is ["--screens", var file, .. var rest])
{
    int[] window = Array.ConvertAll((rest.ElementAtOrDefault(1) ?? "1920x1080").Split('x'), int.Parse);
    ScreenSheet.Draw(content, file, rest.FirstOrDefault(""), window[0], window[1]);
    return;
}
if (args is ["--places", var folder, var size, .. var spots])
{
    int[] sides = Array.ConvertAll(size.Split('x'), int.Parse);
    PlaceSheet.Draw(content, folder, sides[0], sides[1], spots);
    return;
}
(string Name, Action Run)[] benches =
[
    ("crowd", () => CrowdBench.Run(content)),
    ("figures", FigureBench.Run),
    ("lists", () => ListBench.Run(content)),
    ("news", ReceiveBench.Run),
    ("panels", () => PanelBench.Run(content)),
    ("screen", () => ScreenBench.Run(content)),
    ("travel", () => TravelBench.Run(content)),
    ("world", () => WorldBench.Run(content)),
];
if (args.Length > 0 && !Array.Exists(benches, bench => bench.Name == args[0]))
{
    Console.Error.WriteLine($"'{args[0]}' is none of {string.Join(", ", benches.Select(bench => bench.Name))}.");
    Environment.ExitCode = 1;
}
foreach (var (name, run) in benches)
{
    if (args.Length > 0 && args[0] != name)
        continue;
    // What the one before has left must not hold up the next.
    GC.Collect();
    run();
}
