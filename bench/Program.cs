using OrrinKRAE.Bench;

// Measures what must stay fast, each as a ratio to the bare work that it can't avoid.
// OrrinKRAE.Bench [NAME] runs one of them, without a name all.
(string Name, Action Run)[] benches =
[
    ("figures", FigureBench.Run),
];
foreach (var (name, run) in benches)
{
    if (args.Length == 0 || args[0] == name)
        run();
}
