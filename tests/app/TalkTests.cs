using Proxa;
using Vantor.Client.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Talks as they run, without anybody to show them.</summary>
public sealed class TalkTests
{
    private static readonly string Rules = """
        {"dialogues":{
          "1":[{"t":"One","tt":1,"n":5,"a":[["42","boat"]]},{"t":"Two","tt":1,"n":5},{"t":"Three, PlayerName","tt":1},
               {"t":"More","tt":2,"a":[["7","2"],["8"]]},{"t":"Enough","tt":2,"a":[["8"]]}],
          "2":[{"t":"Four","tt":1,"n":5},{"t":"Five","tt":1,"n":5,"a":[["43"]]}],
          "3":[{"t":"Six","tt":1},{"t":"Seven","tt":1},{"t":"Eight","tt":1},{"t":"Well","tt":2}],
          "4":[{"t":"My bag","tt":1,"a":[["1","0","UI_Sys_BagPanel"]]},{"t":"and","tt":1,"a":[["1","0","UI_Sys_MenuPanel"]]},
               {"t":"all","tt":1}]
        }}
        """;

    [Fact]
    public async Task A_talk_is_read_skipped_answered_and_left()
    {
        GameDataStore data = await Desk.ForeignAsync(Rules);
        using var desk = new Desk();
        UiContext game = desk.Game(data);
        bool ended = false;
        DialogueRun Begin()
        {
            var talk = new DialogueRun(game, null, 1, 0);
            talk.Ended += () => ended = true;
            return talk;
        }

        // What a line does happens when one leaves it; skipping passes over what asks and does nothing.
        DialogueRun talk = Begin();
        Assert.Equal(("One", "", 0), (talk.Text, talk.Picture, talk.Options.Count));
        talk.Skip();
        Assert.Equal(("Three, PlayerName", "boat", true, 2), (talk.Text, talk.Picture, talk.Told, talk.Options.Count));
        talk.Next();
        Assert.Equal("Three, PlayerName", talk.Text);
        talk.Options[0].Run();
        Assert.Equal(("Four", false), (talk.Text, ended));
        talk.Next();
        Assert.Equal(("Five", "boat"), (talk.Text, talk.Picture));
        talk.Next();
        Assert.Equal(("", true), (talk.Picture, ended));

        ended = false;
        talk = Begin();
        talk.Next();
        Assert.Equal("Two", talk.Text);
        talk.Next();
        talk.Skip();
        Assert.True(ended);

        // Whoever has all lines before him has nothing left to turn to.
        ended = false;
        talk = new DialogueRun(game, null, 3, 0);
        talk.Ended += () => ended = true;
        talk.Pick(talk.Rows[^1], hasRead: true);
        Assert.True(ended);
    }

    [Fact]
    public async Task A_talk_goes_on_behind_a_panel_and_makes_way_for_a_plain_window()
    {
        GameDataStore data = await Desk.ForeignAsync(Rules);
        using var desk = new Desk();
        UiContext game = desk.Game(data);
        var faces = new Faces();
        game.Get<Encounters>().Screens = faces;
        bool ended = false;
        var talk = new DialogueRun(game, null, 4, 0);
        talk.Ended += () => ended = true;
        talk.Next();
        Assert.Equal(("UI_Sys_BagPanel", "and", false), (faces.Opened, talk.Text, ended));
        talk.Next();
        Assert.Equal(("UI_Sys_MenuPanel", true), (faces.Opened, ended));
    }

    /// <summary>Names are as their owners wrote them, and change nothing of the words around them.</summary>
    [Fact]
    public async Task Whoever_is_called_by_a_mark_is_called_so()
    {
        GameDataStore data = await Desk.ForeignAsync("""{ "dialogues": { "1": [{ "t": "Well, PlayerName?", "n": 5 }] } }""");
        using var desk = new Desk();
        UiContext game = desk.Game(data);
        game.World.PushRecord(MessageId.SyncRole, new RoleBaseInfo { Name = "<s>Ann" });
        var style = new TextStyle { Font = desk.Ui.Assets.Font };
        string seen = string.Concat(new RichText().Read(new DialogueRun(game, null, 1, 0).Text, style)
            .Select(letter => (char)letter.Code));
        Assert.Equal("Well, <s>Ann?", seen);
    }

    [Fact]
    public async Task A_page_can_bring_a_letter()
    {
        GameDataStore data = await Desk.ForeignAsync("{}",
            """{ "tables": { "LetterConfig": { "5": { "_iText": [7] } } }, "texts": { "7": "Come home!" } }""");
        using var desk = new Desk();
        UiContext game = desk.Game(null!, new WorldState(() => 0), data);
        game.Get<Encounters>().Screens = new PeopleScreens(game, new Faces());
        Assert.True(game.Get<DialogueActions>().RunScreens([["1", "0", "UI_Sys_NpcDialog_Mail_EnvelopePanel", "5", "9"]]));
        desk.Frame();
        Assert.Equal("Come home!", new StoryLetterWindowView(desk.Ui.Find<MailEnvelopePanel>()!.View).Text!.Text);
    }

    [Theory]
    [InlineData("boat", false)]
    [InlineData("page_letter", true)]
    public async Task A_picture_has_a_frame_once_it_is_there(string picture, bool framed)
    {
        GameDataStore data = await Desk.ForeignAsync(Rules.Replace("boat", picture));
        using var desk = new Desk();
        UiContext game = desk.Game(data);
        var talk = new DialogueRun(game, null, 1, 0);
        var panel = new NpcDialogPanel(game, talk);
        desk.Ui.Open(panel);
        talk.Next();
        bool loaded = false;
        desk.Ui.Assets.Texture("page_feast", _ => loaded = true);
        desk.Until(() => loaded && TalkWindowView.Of(panel.View).Frame!.Object.Active == framed);
    }

    [Theory]
    [InlineData("One <b>and</b> two", 4, "One ")]
    [InlineData("One <b>and</b> two", 5, "One <b>a")]
    [InlineData("a < b", 3, "a <")]
    [InlineData("short", 90, "short")]
    public void A_page_writes_itself_without_cutting_its_marks(string text, int letters, string seen) =>
        Assert.Equal(seen, TypewriterPanel.Typed(text, letters));
}
