using OrrinKRAE.Bench;

// Measures the platform and the game on this machine. With --screens FILE it draws every screen on one page instead.
// Both need a display, and the content that mobile/prepare.sh makes.
string content = Path.GetFullPath(Path.Combine("build", "content"));
if (args is ["--screens", var file])
{
    ScreenSheet.Draw(content, file);
    return;
}
EngineBench.Screen(content);
EngineBench.Figures(content);
WorldBench.Run(content);
