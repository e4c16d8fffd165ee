using OrrinKRAE.Bench;

// Measures what must stay fast, much of it as a ratio to the bare work that it can't avoid.
// OrrinKRAE.Bench [NAME] runs one of them, without a name all; with --screens FILE it draws every screen on one page.
// --places FOLDER WIDTHxHEIGHT takes pictures of the world, at a raster of spots or at those that follow (see PlaceSheet).
// It needs a display, and the content that mobile/prepare.sh makes.
string content = Path.GetFullPath(Path.Combine("build", "content"));
if (args is ["--screens", var file])
{
    ScreenSheet.Draw(content, file);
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
    ("news", ReceiveBench.Run),
    ("screen", () => ScreenBench.Run(content)),
    ("world", () => WorldBench.Run(content)),
];
foreach (var (name, run) in benches)
{
    if (args.Length == 0 || args[0] == name)
        run();
}
