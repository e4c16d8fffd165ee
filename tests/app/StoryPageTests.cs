/*
 * Checks the letters, the certificate, the ranger's diary and the page that types itself. The two
 * tables hold walks through these panels; a theory gets a row's key, looks the row up in its table
 * and plays it against the shared ScriptedWorld. The other tests call the panels directly, at a
 * desk of their own or at one that sits at the server fixture.
 */
using OrrinKRAE.Server.Tests;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Pages that write themselves, a ranger's diary, and letters that a quest brings.</summary>
public sealed class StoryPageTests(ScriptedWorld world, ServerFixture harbour)
    : IClassFixture<ScriptedWorld>, IClassFixture<ServerFixture>
{
    private const string Certificate = "UI_Sys_TaskEnvelopePanel";

    /// <summary>
    /// A refused letter must stay usable: the first tap is answered with a refusal, and the second
    /// has to send the order again. The letter of nobody has no quest behind it, so its row asks
    /// just that the window closes.
    /// </summary>
    public static readonly Rows<Row> Letters = new()
    {
        At(Letter).Reads("To Ann, or ... 2,417 times ... | G., ... | I've read it |"),
        At(Letter).Tap("I've read it").Says(HasReadIt),
        At(Letter).Reads("I've read it").Tap("Return").Says(HasReadIt),
        At(Letter, Refused).Tap("I've read it").Answered().Tap("I've read it").Says(HasReadIt),
        At(LetterOfNobody).Tap("I've read it").Closes(),

        At(Certificate).Reads("This certifies that Novice Ann has"),
        At(Certificate).Reads("Tap to seal it").Tap("Seal").IsNotOffered("Tap to seal it"),
        At(Certificate).Tap("Seal", "Done").Closes(),
        At(Certificate).Tap("Seal", Desk.Beside).Closes(),
    };

    /// <summary>
    /// The diary shows two pages at a time: 1 and 2, 3 and 4, then 5. So two turns reach Dot #3 and
    /// leave Right_Btn faint, and Return turns twice before its third tap closes the diary.
    /// </summary>
    public static readonly Rows<Row> Reading = new()
    {
        At(Diary).Reads("| Notes of a Ranger Who Was Bitten | Found in the ruin, "),
        At(Diary).Tap("Open").Reads("| A list of trees | Oak: proud. ... | 1 | The ruin, from the left | ... | 2 |"),
        At(Diary).Tap("Open", "Right_Btn").Reads("3").Tap("Right_Btn").Reads("5").Tap("Left_Btn")
            .Reads("| Day 12 | ... | 3 | ... | 4 |"),
        At(Diary).Tap("Open", "Right_Btn").Becomes(faint: "Dot #1", clear: "Left_Btn, Dot #2"),
        At(Diary).Tap("Open", "Right_Btn").Reads("3").Tap("Right_Btn").Becomes(faint: "Right_Btn, Dot #2", clear: "Dot #3"),
        At(Diary).Tap("Open").Reads("| 1 |").Tap("Return").Reads("| 3 |").Tap("Return").Reads("| 5 |").Tap("Return").Closes(),

        At(Page).Reads("Long ago the harbour had no letter pillar."),
        At(Page).Tap("Close_Btn", "Close_Btn").Closes(),
        At(Page).Tap("Page_Btn", "Close_Btn").Closes(),
    };

    [Theory, MemberData(nameof(Letters))]
    public Task One_reads_a_letter_that_belongs_to_the_story(Words row) => Letters[row].TryAsync(world);

    [Theory, MemberData(nameof(Reading))]
    public Task One_turns_the_pages(Words row) => Reading[row].TryAsync(world);

    [Fact]
    public async Task A_page_can_bring_a_letter()
    {
        // Letter 5 keeps its text under number 7, and the action below names the letter "5".
        // Seeing "Come home!" proves that both steps were followed.
        GameDataStore data = await Desk.ForeignAsync("{}",
            """{ "tables": { "LetterConfig": { "5": { "_iText": [7] } } }, "texts": { "7": "Come home!" } }""");
        using var desk = new Desk();
        UiContext game = desk.Game(null!, new WorldState(() => 0), data);
        game.Get<Encounters>().Screens = new PeopleScreens(game, new Faces());
        Assert.True(game.Get<DialogueActions>().RunScreens([["1", "0", "UI_Sys_NpcDialog_Mail_EnvelopePanel", "5", "9"]]));
        desk.Frame();
        Assert.Equal("Come home!", new StoryLetterWindowView(desk.Ui.Find<MailEnvelopePanel>()!.View).Text!.Text);
    }

    /// <summary>
    /// Marks cost no letters and come in whole with the letter behind them: four letters give "One
    /// ", the fifth adds "&lt;b&gt;a". A lone "&lt;" counts as a letter, and a number past the end
    /// gives the whole text.
    /// </summary>
    [Theory]
    [InlineData("One <b>and</b> two", 4, "One ")]
    [InlineData("One <b>and</b> two", 5, "One <b>a")]
    [InlineData("a < b", 3, "a <")]
    [InlineData("short", 90, "short")]
    public void A_page_writes_itself_without_cutting_its_marks(string text, int letters, string seen) =>
        Assert.Equal(seen, TypewriterPanel.Typed(text, letters));

    [Fact]
    public async Task Pages_keep_to_what_was_agreed_on()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(harbour, "Reader");
        for (int note = 1; note < 3; note++)
        {
            desk.Open(new TypewriterPanel(desk.Game, note));
            desk.Open(new TaskNotesPanel(desk.Game, note));
            desk.Open(new TaskNotesOpenPanel(desk.Game, note));
        }
        desk.End();
    }

    /// <summary>
    /// The starts are properties, so the tables above can use them while the class is being
    /// initialised. Static fields down here would not be set yet.
    /// </summary>
    private static Start Page => new(now =>
        now.Game.Ui.Open(new TypewriterPanel(now.Game, 1) { Name = "a page of the story" }));

    private static Start Diary => new(now => now.Game.Ui.Open(new TaskNotesPanel(now.Game, 1)));

    /// <summary>A quest waits until it is read.</summary>
    private static Start Letter => new(ReadsALetter);

    private static Start LetterOfNobody => new(now =>
    {
        var letter = new MailEnvelopePanel(now.Game);
        // The letter is named before the panel opens, and with no caller there is no quest to
        // report to.
        letter.TakeJump(["1"], MinigameCaller.None);
        now.Game.Ui.Open(letter);
    });

    private static Wish HasReadIt => new(MessageId.TriggerTaskEvent, new TriggerTaskEventReq { TaskId = 12, GoalCount = 1 });
}
