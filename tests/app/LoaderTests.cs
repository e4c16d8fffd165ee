/*
 * Checks two helpers for things that arrive later. Loader must deliver the answer to its latest
 * question, and none once it has been told to forget or its game is disposed. LoadOnce must share
 * one load among those who ask for the same name. The tests hold the task sources themselves and
 * so decide when and in which order answers come.
 */
namespace OrrinKRAE.Mobile.Tests;

/// <summary>Whose answers still count, when somebody has asked for something, and who gets what is loaded once.</summary>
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
        // The newer question is answered first, so the older answer arrives late and must be
        // dropped.
        quick.SetResult(2);
        slow.SetResult(1);
        desk.Until(() => answers.Count > 0);
        loader.Fetch(late.Task, answers.Add);
        loader.Forget();
        late.SetResult(3);
        // An absence shows only if the answer had time to arrive, hence a few more frames.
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
        // The world is left while the question is still open; afterwards neither the toast nor a
        // failure message may appear.
        game.Dispose();
        if (answered)
            answer.SetResult(1);
        else
            answer.SetException(new InvalidOperationException("connection closed"));
        desk.Frame();
        Assert.Equal("", game.Messages.Now);
    }

    [Fact]
    public void What_many_want_is_loaded_once_and_comes_to_each_in_turn()
    {
        var loads = new List<(string Name, TaskCompletionSource<string> End)>();
        var things = new LoadOnce<string>("thing", name =>
        {
            loads.Add((name, new TaskCompletionSource<string>()));
            return loads[^1].End.Task;
        });
        var heard = new List<string>();
        void Ask(string who, string name) =>
            things.Get(name, thing => heard.Add($"{who}: {thing}"), () => heard.Add($"{who}: nothing"));

        foreach (string name in (string[])["lamp", "gone", "torn"])
        {
            Ask("Ann", name);
            // Bob stands between Ann and Cid: his exception must not keep Cid from hearing. He
            // also gives no callback for failure, which must be allowed.
            things.Get(name, _ => throw new InvalidOperationException("Bob drops it"));
            Ask("Cid", name);
        }
        Assert.Empty(heard);
        // No frame or wait comes before the final check, so the callbacks have to run within these
        // calls.
        loads[0].End.SetResult("a lamp");
        loads[1].End.SetException(new FileNotFoundException("it is gone"));
        loads[2].End.SetException(new InvalidDataException("it is torn"));
        // Dot asks after the loads have ended and must be served from the kept outcome, a failure
        // included.
        Ask("Dot", "lamp");
        Ask("Dot", "torn");

        Assert.Equal(["Ann: a lamp", "Cid: a lamp", "Ann: nothing", "Cid: nothing", "Ann: nothing", "Cid: nothing", "Dot: a lamp",
            "Dot: nothing"], heard);
        // Three entries for eleven requests prove that neither success nor failure was loaded
        // again.
        Assert.Equal(["lamp", "gone", "torn"], loads.Select(load => load.Name));
    }
}
