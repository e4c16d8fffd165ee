/*
 * Checks that one changes one's job by a second tap, and what the panel shows of the jobs to
 * choose from. The rows are small scripts: a situation, taps and turns of events, then the
 * request, text or pictures expected. A theory gets only the words of a row, finds the row by them
 * in its table and plays it against the shared ScriptedWorld. The last test builds a desk of its
 * own with a made-up job tree and borrows just the client from that world.
 */
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>A novice may become a Warden or a Lampwright, and Ann, who is a Warden, a Stormwarden.</summary>
public sealed class JobTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    private const string Job = "UI_Sys_ChangeJobPanel";

    /// <summary>
    /// The first tap on "Change job" only asks for a second. The middle rows show what takes that
    /// first tap back: closing the panel, a refusal, picking another job, or having become a Warden
    /// meanwhile. In the last rows the level is too low, so no number of taps sends anything until
    /// she has grown.
    /// </summary>
    public static readonly Rows<Row> Changing = new()
    {
        At(Job, Novice).Tap("Lampwright", "Change job", "Change job").Says(Become(Lampwright)),
        At(Job).Tap("Change job", "Change job").Says(Become(Stormwarden)),
        At(Job).Tap("Change job", "Change job").Reads("now a Stormwarden"),
        At(Job, Refused).Tap("Change job", "Change job").Reads("| Change job | ... | That isn't possible here."),
        Plainly(Job, Novice).Tap("Become", "Yes").Says(Become(Lampwright)),

        At(Job).Tap("Change job").SaysNothing(),
        At(Job).Tap("Change job").Reads("| Change job | ... | Tap again to confirm"),
        At(Job).Tap("Change job", "Close_Btn").Then(ComesBack).Tap("Change job").SaysNothing(),
        At(Job, Refused).Tap("Change job", "Change job").Answered().Tap("Change job").SaysNothing(),
        At(Job, Novice).Tap("Lampwright", "Change job", "Warden", "Change job").SaysNothing(),
        At(Job, Novice).Tap("Lampwright", "Change job").Then(IsAWarden).Tap("Change job").SaysNothing(),

        At(Job, Young).Tap("Change job", "Change job").SaysNothing(),
        At(Job, Young).Tap("Change job").Reads("| Change job | ... | Needs Base Lv.30 and Job Lv.40."),
        At(Job, Young).Tap("Change job").Then(Grows).Tap("Change job", "Change job").Says(Become(Stormwarden)),
    };

    /// <summary>
    /// A novice has the Warden picked from the start. Picking the Lampwright and then the Warden
    /// must therefore look like a panel nobody has touched.
    /// </summary>
    public static readonly Rows<Row> Choosing = new()
    {
        At(Job, Novice).Tap("Lampwright").Reads("| Warden | Lampwright | Lampwright | Lampwrights borrow light"),
        At(Job, Novice).Tap("Lampwright")
            .Sees("| job_warden_big | Warden | job_lampwright_big | Lampwright | ... | body_lampwright_f |"),
        At(Job, Novice).Tap("Lampwright", "Warden").LooksLike(At(Job, Novice)),
        Plainly(Job, Novice).Reads("Needs")
            .Reads("| Job: Novice   Base Lv.60   Job Lv.50 | Needs Base Lv.10 and Job Lv.10. | Warden | Warden | Become "
                + "| Lampwright |"),
    };

    [Theory, MemberData(nameof(Changing))]
    public Task One_changes_ones_job_by_the_second_tap(Words row) => Changing[row].TryAsync(world);

    [Theory, MemberData(nameof(Choosing))]
    public Task One_sees_what_one_may_become(Words row) => Choosing[row].TryAsync(world);

    [Fact]
    public async Task The_picked_job_stays_picked_while_something_lies_over_it()
    {
        // The Squire may become a Knight or a Rider. The test picks the Rider, the second of them,
        // so falling back to the first choice can't be taken for keeping it.
        GameDataStore data = await Desk.ForeignAsync("""
            { "jobs": { "1": { "r": 1, "n": "Squire" }, "2": { "p": 1, "r": 2, "n": "Knight", "nt": 1 },
              "4": { "p": 1, "r": 2, "n": "Rider", "nt": 1 } } }
            """);
        using var desk = new Desk();
        UiContext game = desk.Game(world.Client, new WorldState(() => 0), data);
        game.World.PushRecord(MessageId.SyncRole, new RoleBaseInfo { Career = 1, Level = 9, Sex = 1 });
        var jobs = new ChangeJobPanel(game);
        desk.Ui.Open(jobs);
        desk.Touch("Rider");
        // On its card, and where one reads about it.
        int Picked() => jobs.View!.Root.Collect<Label>().Count(label => label is { Running: true, Text: "Rider" });
        Assert.Equal(2, Picked());
        // The bag lies over the jobs for a frame and then goes, with another frame for the panel
        // beneath to be shown again.
        var bag = new BagPanel(game);
        desk.Ui.Open(bag);
        desk.Frame();
        bag.Close();
        desk.Frame();
        Assert.Equal(2, Picked());
    }

    private static Turn IsAWarden => now =>
        now.Sync(MessageId.SyncRole, now.Game.Me.Role, role => role.Career = Warden);

    private static Wish Become(int job) => new(MessageId.ChangeJob, new PlayerTransformJobReq { JobId = job });
}
