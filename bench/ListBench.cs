/*
 * Times two kinds of list, letters in a mail panel and lines in a talk, first with 10 entries and
 * then with many more. Run builds both views on one layer of a window and hands the local Measure
 * a callback that shows a given number of entries. Measure times the first showing, then standing,
 * scrolling and repeated showing, so a list whose cost grows with its length stands out between
 * the two counts.
 */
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
        // Nothing can be built before the interface assets are there, and they arrive while the
        // window steps.
        while (!ui.Assets.HasUi)
            window.Step(0.016);
        SceneObject layer = ui.LayerRoot(UiLayer.TopBar);

        SocialWindowView mail = new(ui.Assets.Build("ui_sys_mailpanel", layer));
        mail.MailPage.Show(true);
        Measure("letters", mail.MailPage.Letters.List!.Object.Get<ScrollView>()!, [10, 150], count =>
            mail.MailPage.Letters.Show(Enumerable.Range(0, count).ToArray(), (row, i) => row.Title.Say($"Letter {i}")));
        // Otherwise the letters would still be drawn in the frames that measure the talk.
        mail.View!.Root.Destroy();

        FriendChatView talk = new(ui.Assets.Build(FriendChatView.Prefab, layer));
        var lines = new StackedCells(ui.Assets, talk.Lines);
        static StackedCell Line(int i) => StackedCell.Make<WhisperView>(i, bubble => bubble.Text.Quote($"Line {i} of a talk."));
        Measure("lines", talk.Lines!, [10, 300],
            count => lines.Show([.. Enumerable.Range(0, count).Select(Line)]));

        void Measure(string what, ScrollView scroll, int[] counts, Action<int> show)
        {
            foreach (int count in counts)
            {
                // Timed once by hand, because a repeated call would no longer be the first. The 0
                // fills the place of the allocated bytes, which aren't counted here.
                long start = Stopwatch.GetTimestamp();
                show(count);
                Stopwatches.Tell($"{count} {what}, shown for the first time",
                    (Stopwatch.GetElapsedTime(start).TotalMilliseconds, 0));
                int step = 0;
                Stopwatches.Tell($"{count} {what}, standing", Stopwatches.Frame(() => window.Step(0.016)));
                Stopwatches.Tell($"{count} {what}, scrolling", Stopwatches.Frame(() =>
                {
                    // Moves 7 units a frame and wraps below 400: step 57 gives 399, step 58 gives
                    // 6.
                    scroll.Content!.Position = new Vector2(0, step++ * 7 % 400);
                    window.Step(0.016);
                }));
                Stopwatches.Tell($"{count} {what}, shown anew", Stopwatches.Frame(() => show(count)));
            }
        }
    }
}
