/*
 * Drives a window over a host, either through Run until a quit event ends it or by one Step of a
 * chosen length. What happened is read from the host's clock, which counts frames and keeps real,
 * game and UTC time. The last test also swaps the shared Log.Sink for a queue.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using SDL;

namespace OrrinKRAE.Engine.Tests;

/// <summary>A window from its first picture to its last. Two at once would disturb each other.</summary>
[Collection(WindowTests.OneAtATime)]
public class WindowTests
{
    public const string OneAtATime = "windows";

    [Fact]
    public void A_game_keeps_time_with_the_clock_until_its_window_is_closed()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 640, 360);
        host.Clock.UtcNow = default;
        var watch = new Stopwatch();
        double passed = 0;
        host.Tick = () =>
        {
            // Passed starts as minus the real time at frame 2 and gets the time at frame 12 added,
            // which leaves the span of ten frames; the stopwatch covers the same ten.
            if (host.Clock.Frame == 2)
                (passed, watch) = (-host.Clock.Real, Stopwatch.StartNew());
            if (host.Clock.Frame == 12)
            {
                passed += host.Clock.Real;
                watch.Stop();
                Push(new SDL_Event { quit = new SDL_QuitEvent { type = SDL_EventType.SDL_EVENT_QUIT } });
            }
            // Ends the run at frame 100 if the quit event does not.
            host.Ended |= host.Clock.Frame == 100;
        };
        window.Run();
        Assert.Equal(13, host.Clock.Frame);
        // A picture of the display for each.
        Assert.True(watch.Elapsed.TotalSeconds > 0.13, $"{watch.Elapsed}");
        Assert.InRange(passed / watch.Elapsed.TotalSeconds, 0.3, 3);
        Assert.InRange((DateTimeOffset.UtcNow - host.Clock.UtcNow).TotalSeconds, -1, 10);
    }

    [Fact]
    public void Whoever_comes_back_after_a_while_is_not_thrown_far_ahead()
    {
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var window = new Window(host, "test", 640, 360);
        // A whole minute goes by in one step, yet the game clock may gain 1 at most.
        window.Step(60);
        Assert.InRange(host.Clock.Game, 0.1, 1);
    }

    [Fact]
    public void What_a_camera_drew_into_may_outlive_the_window()
    {
        var log = new ConcurrentQueue<string>();
        Action<string> before = Log.Sink;
        Log.Sink = log.Enqueue;
        // The block closes before the sink is put back, so lines logged while window and host are
        // disposed land in the queue too.
        using (var host = new Host(new ContentFiles("none", "none"), new Settings(null)))
        {
            using var window = new Window(host, "test", 640, 360);
            new SceneObject("late eye", host.Scene.Root).Add(new Camera { Target = new RenderTarget(64, 64) });
            window.Step(0.016);
        }
        Log.Sink = before;
        Assert.DoesNotContain(log, line => line.Contains("late eye"));
    }

    internal static unsafe void Push(SDL_Event e) => Assert.True(SDL3.SDL_PushEvent(&e));
}
