using OrrinKRAE.Bench;

// Measures the platform and the game on this machine. It needs a screen; run mobile/prepare.sh before it.
string content = Path.GetFullPath(Path.Combine("build", "content"));
EngineBench.Screen(content);
EngineBench.Figures(content);
WorldBench.Run(content);
