namespace OrrinKRAE.Engine.Tests;

public class MainThreadTests
{
    /// <summary>Whoever waits from frame to frame would otherwise hold up the first of them for good.</summary>
    [Fact]
    public void What_is_left_for_the_next_frame_waits_for_it_and_what_fails_holds_up_nothing()
    {
        const int Enough = 5;
        var thread = new MainThread();
        int done = 0;
        void Wait(object? state)
        {
            if (++done < Enough)
                thread.Post(Wait, state);
        }
        thread.Post(_ => throw new InvalidDataException("a step that fails"), null);
        thread.Post(Wait, null);
        thread.Pump();
        Assert.Equal(1, done);
        thread.Pump();
        Assert.Equal(2, done);
    }
}
