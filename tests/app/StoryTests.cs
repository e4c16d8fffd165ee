/*
 * Plays the story's letter, certificate, diary and typed page against the shared ScriptedWorld,
 * with a table for each kind of check: orders sent, offers withdrawn, words shown, and controls
 * turning faint or clear. A theory gets a row's key from MemberData and looks it up in the table
 * again, so both places must name the same table.
 */
using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

public sealed class StoryTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    /// <summary>
    /// The button, the Return key and a second tap after a refusal must all end in the same order
    /// for quest 12.
    /// </summary>
    public static readonly Rows<Row> Orders = new()
    {
        At(QuestLetter).Tap("I've read it")
            .Says(MessageId.TriggerTaskEvent, new TriggerTaskEventReq { TaskId = 12, GoalCount = 1 }),
        At(QuestLetter).Reads("I've read it").Tap("Return")
            .Says(MessageId.TriggerTaskEvent, new TriggerTaskEventReq { TaskId = 12, GoalCount = 1 }),
        At(QuestLetter, Refused).Tap("I've read it").Answered().Tap("I've read it")
            .Says(MessageId.TriggerTaskEvent, new TriggerTaskEventReq { TaskId = 12, GoalCount = 1 }),
    };

    public static readonly Rows<Row> Offers = new()
    {
        At("UI_Sys_TaskEnvelopePanel").Tap("Seal").IsNotOffered("Tap to seal it"),
    };

    public static readonly Rows<Row> Words = new()
    {
        At(QuestLetter).Reads("I've read it").Reads("To Ann, or ... 2,417 times ... | G., "),
        At("UI_Sys_TaskEnvelopePanel").Reads("This certifies that Novice Ann has"),
        At(Diary).Reads("| Notes of a Ranger Who Was Bitten | Found in the ruin, "),
        At(Diary).Tap("Open").Reads("| A list of trees | Oak: proud. ... | 1 | The ruin, from the left | ... | 2 |"),
        At(StoryPage).Reads("Long ago the harbour had no letter pillar."),
        At(Diary).Tap("Open", "Right_Btn").Reads("3").Tap("Right_Btn").Reads("5").Tap("Left_Btn")
            .Reads("| Day 12 | ... | 3 | ... | 4 |"),
    };

    /// <summary>
    /// The first turn leaves the first pages, so Left_Btn clears; the second reaches the last ones,
    /// so Right_Btn goes faint. Reading "3" in between makes sure the first turn is done before the
    /// next tap.
    /// </summary>
    public static readonly Rows<Row> Looks = new()
    {
        At(Diary).Tap("Open", "Right_Btn").Becomes(faint: "Dot", clear: "Left_Btn, Dot"),
        At(Diary).Tap("Open", "Right_Btn").Reads("3").Tap("Right_Btn").Becomes(faint: "Right_Btn, Dot", clear: "Dot"),
    };

    [Theory, MemberData(nameof(Orders))]
    public Task The_server_hears_what_one_says(Words row) => Orders[row].TryAsync(world);

    [Theory, MemberData(nameof(Offers))]
    public Task What_cannot_be_is_not_offered(Words row) => Offers[row].TryAsync(world);

    /// <summary>
    /// As the parameter's type, Words is the row's key; in nameof and before the brackets it is the
    /// table above.
    /// </summary>
    [Theory, MemberData(nameof(Words))]
    public Task One_reads_how_it_is(Words row) => Words[row].TryAsync(world);

    [Theory, MemberData(nameof(Looks))]
    public Task One_sees_how_it_is(Words row) => Looks[row].TryAsync(world);

    private static Start StoryPage => new(now =>
        now.Game.Ui.Open(new TypewriterPanel(now.Game, 1) { Name = "a page of the story" }));

    private static Start Diary => new(now => now.Game.Ui.Open(new TaskNotesPanel(now.Game, 1)));

    private static Start QuestLetter => new(ReadsALetter);
}
