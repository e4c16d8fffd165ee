namespace OrrinKRAE.Mobile.Tests;

/// <summary>Whose answers still count, when somebody has asked for something.</summary>
public sealed class LoaderTests
{
    [Fact]
    public void Only_the_latest_question_is_answered_as_long_as_somebody_wants_to_know()
    {
        using var desk = new Desk();
        var loader = new Loader(desk.Game());
        var answers = new List<int>();
        TaskCompletionSource<int> slow = new(), quick = new(), late = new();
        foreach (TaskCompletionSource<int> question in new[] { slow, quick })
            loader.Fetch(question.Task, answers.Add);
        quick.SetResult(2);
        slow.SetResult(1);
        desk.Until(() => answers.Count > 0);
        loader.Fetch(late.Task, answers.Add);
        loader.Forget();
        late.SetResult(3);
        for (int i = 0; i < 5; i++)
            desk.Frame();
        Assert.Equal([2], answers);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_has_left_the_world_hears_nothing_more_of_what_he_asked_there(bool answered)
    {
        using var desk = new Desk();
        UiContext game = desk.Game();
        var answer = new TaskCompletionSource<int>();
        new Loader(game).Fetch(answer.Task, _ => game.Toast("Here are your letters."));
        game.Dispose();
        if (answered)
            answer.SetResult(1);
        else
            answer.SetException(new InvalidOperationException("connection closed"));
        desk.Frame();
        Assert.Equal("", game.Messages.Now);
    }
}
