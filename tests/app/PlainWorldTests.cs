/*
 * Opens panels of the world one after another at a PlainDesk that has sat down at the test server,
 * and puts them into the states that change what they show. The tests assert nothing themselves:
 * whatever is checked lies behind the desk's Open, Look and End. Each test has a desk and a name
 * of its own and finishes with End before the desk is disposed.
 */
using OrrinKRAE.Server.Tests;
using Proxa;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>What one reads, hears and plays in the world, on screens that others drew.</summary>
public sealed class PlainWorldTests(ServerFixture server) : IClassFixture<ServerFixture>
{
    [Fact]
    public async Task Talks_keep_to_what_was_agreed_on()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(server, "Talker");
        foreach (int dialogue in (int[])[2001, 3002, 3019])
        {
            var talk = new DialogueRun(desk.Game, null, dialogue, 0);
            desk.Open(new NpcDialogPanel(desk.Game, talk));
            // Stops at the first line that has options, or after 20 steps, so that a talk which
            // offers none can't keep the test going for ever.
            for (int i = 0; i < 20 && talk.Options.Count == 0; i++)
            {
                talk.Next();
                desk.Look();
            }
        }
        desk.End();
    }

    [Fact]
    public async Task Quests_and_death_keep_to_what_was_agreed_on()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(server, "Faller");
        var quests = desk.Game.Me.Tasks.Value.Infos;
        foreach (TaskState state in (TaskState[])[TaskState.CanAccept, TaskState.Running, TaskState.Finish, TaskState.Fail])
        {
            // The status is written into the quests before a new panel opens, so four panels are
            // looked at, each with the whole list in one state.
            foreach (TaskInfo quest in quests.Values)
                quest.Status = state;
            desk.Open(new TaskPanel(desk.Game));
        }
        // An hour ahead, so the wait is still on when the panel opens. MinValue then ends it, and
        // Look sees the same panel afterwards.
        desk.Game.ReviveAt = DateTimeOffset.UtcNow.AddHours(1);
        desk.Open(new DeathPanel(desk.Game));
        desk.Game.ReviveAt = DateTimeOffset.MinValue;
        desk.Look();
        desk.End();
    }

    [Fact]
    public async Task What_is_read_keeps_to_what_was_agreed_on()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(server, "Reader");
        for (int note = 1; note < 3; note++)
        {
            desk.Open(new TypewriterPanel(desk.Game, note));
            desk.Open(new TaskNotesPanel(desk.Game, note));
            desk.Open(new TaskNotesOpenPanel(desk.Game, note));
        }
        desk.End();
    }

    [Fact]
    public async Task Songs_keep_to_what_was_agreed_on()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(server, "Singer");
        desk.Open(new SeasonEveShowPanel(desk.Game, 1));
        desk.Desk.Tap("Normal_ClickEvent");
        desk.Look();
        desk.Open(new AdventureTreePanel(desk.Game));
        desk.Desk.Tap("Choose");
        desk.Look();
        desk.Open(new SeasonEveClueNotePanel(1, 2, null));
        desk.Open(new SeasonEveSuccessPanel(desk.Game));
        desk.Open(new MusicGamePanel(desk.Game, 1, 0, 0));
        desk.End();
    }
}
