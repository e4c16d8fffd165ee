using System.Diagnostics;

namespace OrrinKRAE.Bench;

/// <summary>Long lists against short ones: letters of equal height, and lines of a talk, each as high as it needs.</summary>
public static class ListBench
{
    public static void Run(string content)
    {
        using var host = new Host(new ContentFiles(content, "none"), new Settings(null));
        using var window = new Window(host, "lists", 1280, 720);
        var ui = new GameUi(host);
        while (!ui.Assets.HasUi)
            window.Step(0.016);
        SceneObject layer = ui.LayerRoot(UiLayer.TopBar);

        UiView mail = ui.Assets.Build("ui_sys_mailpanel", layer)!, page = mail.Nested(mail.Rect(1))!;
        page.Show(true);
        Measure("letters", page.Loop(0)!.Object.Get<ScrollView>()!, [10, 150], count =>
            page.Loop(0).Show("ui_sys_maillistwidget", Enumerable.Range(0, count).ToArray(),
                (row, i) => row.Text(0).Say($"Letter {i}")));
        mail.Root.Destroy();

        UiView talk = ui.Assets.Build("ui_sys_friend_recentchatwidget", layer)!;
        var lines = new StackedCells(ui.Assets, talk.Node("loop", 1)!.Get<ScrollView>());
        StackedCell Line(int i) =>
            new("ui_sys_friend_chatlistleftwidget", i, bubble => bubble.Text(8).Quote($"Line {i} of a talk."));
        Measure("lines", talk.Node("loop", 1)!.Get<ScrollView>()!, [10, 300],
            count => lines.Show([.. Enumerable.Range(0, count).Select(Line)]));

        void Measure(string what, ScrollView scroll, int[] counts, Action<int> show)
        {
            foreach (int count in counts)
            {
                long start = Stopwatch.GetTimestamp();
                show(count);
                Stopwatches.Tell($"{count} {what}, shown for the first time",
                    (Stopwatch.GetElapsedTime(start).TotalMilliseconds, 0));
                int step = 0;
                Stopwatches.Tell($"{count} {what}, standing", Stopwatches.Frame(() => window.Step(0.016)));
                Stopwatches.Tell($"{count} {what}, scrolling", Stopwatches.Frame(() =>
                {
                    scroll.Content!.Position = new Vector2(0, step++ * 7 % 400);
                    window.Step(0.016);
                }));
                Stopwatches.Tell($"{count} {what}, shown anew", Stopwatches.Frame(() => show(count)));
            }
        }
    }
}
