/*
 * Checks the mailbox from the wire to the screen: reading, claiming and deleting letters. The rows
 * of the three tables are scripts of taps and events, played by the theories against the shared
 * ScriptedWorld, where Ann's six letters are. The other tests make their own server through
 * Sending, or visit a real one through the fixture, to try odd data, late answers and letters that
 * change in between. Whether a letter was marked as read is judged by the calls the scripted
 * server has noted. The turns at the end change the list of letters in the middle of a row and
 * then announce it to the game.
 */
using Google.Protobuf;
using Halden.Proto;
using OrrinKRAE.Server.Tests;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>
/// Ann has read two letters, "Older" and "Old", and not yet the "News". In a "Basket" and a "Parcel" there is something for her;
/// the "Box" is empty by now.
/// </summary>
public sealed class LetterTests(ScriptedWorld world, ServerFixture server)
    : IClassFixture<ScriptedWorld>, IClassFixture<ServerFixture>
{
    /// <summary>
    /// The sentence is for an empty box. One row makes sure that it isn't shown while the answer is
    /// still awaited.
    /// </summary>
    private const string Mail = "UI_Sys_MailPanel", List = "MailService.getUserMailList",
        Nothing = "No letters. The seagulls are looking into it.";

    /// <summary>What the server calls her letters.</summary>
    private const string Older = "read too", Old = "read", Basket = "full too", Parcel = "full", Box = "empty";

    /// <summary>
    /// The box counts six letters, so one more makes 7/150, and 140 and 144 more make 146 and 150,
    /// where the warnings of an almost full and a full box begin to read differently. A letter that
    /// comes while one is open must not change which one is open. In the plain windows "new" and
    /// "[gift]" stand before the title, and both go from a line when they no longer apply.
    /// </summary>
    public static readonly Rows<Row> Reading = new()
    {
        At(Mail).Tap("Mail", "News").Reads("| Older | ... | News | ... 6/150 ... | News | The harbour office is glad"),
        At(Mail).Tap("Mail", "News").Then(ALetterComes).Reads("| Latest | ... 7/150 ... | News | The harbour office is glad"),
        At(Mail).Tap("Mail", "Parcel").Reads("| Parcel | Hey, ... | 6 | Claim |"),
        At(Mail).Tap("Mail", "Parcel", "Old").LooksLike(At(Mail).Tap("Mail", "Old")),
        At(Mail).Tap("Mail", "Old", "Close_Btn").Then(ComesBack).Tap("Mail").Reads("Claim All | Older |"),
        At(Mail, AllIsGone, NobodyAnswers).Tap("Mail").IsNotOffered(Nothing).Then(AllIsAnswered).Reads(Nothing),
        At(Mail).Tap("Mail").Reads("Old").Then(NobodyAnswers).Tap("Guild", "System").Then(AllIsAnswered)
            .Reads("| Older | ... | Parcel |"),
        Plainly(Mail).Reads("Parcel").Reads("Tap a mail to read it."),
        Plainly(Mail).Reads("Parcel").Then(ALetterComes).Reads("Latest"),
        Plainly(Main).Then(ALetterComes).Tap("Menu", "Mail  (!)").Reads("Latest").Tap("Menu").Reads("| Mail |"),
        Plainly(Mail).Tap("Parcel").Reads("| System | Guild | Older | Old | new News | new [gift] Basket | [gift] Parcel "
            + "| new Box | Claim all | Parcel | 1970-01-01 00:00 | Hey, ... | Apple Slice | 6 | Claim | Delete |"),

        At(Mail).Tap("Mail").SeesWaiting("Friends, Mail, System"),
        At(Mail).Tap("Mail", "Guild").SeesWaiting("Friends, Mail, Guild"),
        At(Mail).Tap("Mail", "News").Then(TheNewsAreRead),
        At(Mail).Tap("Mail").Reads("Old").Tap("Claim All").Then(TheNewsAreRead),
        At(Mail).Tap("Mail", "Parcel").SeesChosen("Mail, System, Parcel"),
        At(Mail).Tap("Mail", "Guild", "Old").SeesChosen("Mail, Guild, Old"),

        At(Mail).Then(LettersCome(140)).Tap("Mail").Reads("146/150 ... Your mailbox is almost full"),
        At(Mail).Then(LettersCome(144)).Tap("Mail").Reads("150/150 ... Your mailbox is full and"),
    };

    /// <summary>
    /// Rows tap a letter by its title, while Claim names it by the server's id. "Claim All" asks
    /// for the Basket and the Parcel only, as the Box has nothing left. A new letter on top of the
    /// list must not shift the claim to a neighbour. After a refusal "Claim" can be tapped again;
    /// after a success it is no longer offered.
    /// </summary>
    public static readonly Rows<Row> Claiming = new()
    {
        At(Mail).Tap("Mail", "Parcel", "Claim").Says(Claim(Parcel)),
        At(Mail).Tap("Mail", "Parcel").Then(ALetterComes).Tap("Claim").Says(Claim(Parcel)),
        At(Mail).Tap("Mail", "Parcel", "Claim").Answered().Tap("Basket", "Claim").Says(Claim(Basket)),
        At(Mail).Tap("Mail", "Parcel", "Claim").IsNotOffered("Claim"),
        At(Mail).Tap("Mail", "Parcel").IsOffered("Claim").Tap("Box").IsNotOffered("Claim"),
        At(Mail, Refused).Tap("Mail", "Parcel", "Claim").Answered().Tap("Claim").Says(Claim(Parcel)),
        Plainly(Mail).Tap("Parcel", "Claim").Says(Claim(Parcel)),
        Plainly(Mail).Tap("Parcel").Then(ALetterComes).Tap("Claim").Says(Claim(Parcel)),
        Plainly(Mail).Tap("Basket", "Parcel", "Claim").Answered().Tap("Basket", "Claim").Says(Claim(Basket)),

        At(Mail).Tap("Mail", "Parcel", "Claim All").Says(Claim(Basket, Parcel)),
        At(Mail).Tap("Mail", "Parcel").Then(AllIsGone).Tap("Claim All").Reads("0/150"),
        At(Mail).Tap("Mail", "News", "Parcel", "Claim").Answered().Tap("Basket", "Claim").Answered().Tap("Claim All")
            .Reads("No mail to claim"),
        Plainly(Mail).Reads("Parcel").Tap("Claim all").Says(Claim(Basket, Parcel)),
        Plainly(Mail).Reads("Parcel").Then(AllIsGone).Tap("Claim all").Becomes(faint: "Claim all"),

        At(Mail).Tap("Mail", "Basket", "Parcel")
            .Sees("| sign_letter | News | Permanent | sign_letter | Basket | Permanent | sign_gift | sign_letter | Parcel "
                + "| Permanent | sign_gift | sign_letter | Box | Permanent | sign_check | ... | ash | apple_red | 6 | Claim |"),
        At(Mail).Tap("Mail", "Parcel", "Basket").Sees("| green | potion_orange | 6 | Claim |"),
    };

    /// <summary>
    /// One may delete only letters without waiting gifts, so "Delete" isn't offered for the Parcel,
    /// and in the plain windows even a "Yes" sends nothing. "Delete All" takes Older, Old and Box:
    /// three of six are left, the unread News among them. In the last row News has been opened
    /// meanwhile and goes too, which leaves the two with gifts and 2/150.
    /// </summary>
    public static readonly Rows<Row> Deleting = new()
    {
        At(Mail).Tap("Mail", "Old", "Delete").Says(Delete(Old)),
        At(Mail).Tap("Mail", "Old").Then(ALetterComes).Tap("Delete").Says(Delete(Old)),
        At(Mail).Tap("Mail", "Old", "Guild").Reads("Older").Tap("Delete").Says(Delete(Older)),
        At(Mail).Tap("Mail", "Old", "Delete").Answered().Tap("Delete").Says(Delete(Older)),
        At(Mail).Tap("Mail", "Old", "Delete").IsNotOffered("Old"),
        At(Mail).Tap("Mail", "Old").IsOffered("Delete").Tap("Parcel").IsNotOffered("Delete"),
        At(Mail, Refused).Tap("Mail", "Old", "Delete").Reads("| Old | ... 6/150 ... failed"),
        Plainly(Mail).Tap("Old", "Delete", "Yes").Says(Delete(Old)),
        Plainly(Mail).Tap("Old", "Delete").Then(ALetterComes).Tap("Yes").Says(Delete(Old)),
        Plainly(Mail).Tap("Old", "Delete").Then(TheLetterIsOver).Tap("Yes").SaysNothing(),
        Plainly(Mail).Tap("Parcel", "Delete", "Yes").SaysNothing(),

        At(Mail).Tap("Mail", "Parcel", "Delete All", "Confirm").Says(Delete(Older, Old, Box)),
        At(Mail).Tap("Mail", "Parcel", "Delete All").Then(ALetterComes).Tap("Confirm").Says(Delete(Older, Old, Box)),
        At(Mail).Tap("Mail", "Parcel", "Delete All", "Confirm")
            .Reads("Guild | News | Permanent | Basket | Permanent | Parcel | Permanent | ... 3/150 | ... | Claim All | Parcel |"),
        At(Mail).Tap("Mail").Reads("Old").Tap("Delete All", "Confirm").Answered().Tap("Delete All", "Confirm").Answered()
            .Tap("Delete All").Reads("2/150 ... No mail to delete"),
    };

    [Theory, MemberData(nameof(Reading))]
    public Task One_reads_letters(Words row) => Reading[row].TryAsync(world);

    [Theory, MemberData(nameof(Claiming))]
    public Task One_takes_what_is_in_letters(Words row) => Claiming[row].TryAsync(world);

    [Theory, MemberData(nameof(Deleting))]
    public Task One_throws_letters_away(Words row) => Deleting[row].TryAsync(world);

    [Theory]
    [InlineData("MailService.newMailNotice", 1)]
    [InlineData("MailService.newGroupMailNotice", 1)]
    [InlineData("MailService.other", 0)]
    public void A_new_letter_announces_itself(string news, int letters)
    {
        // Both kinds of notice raise the count of new letters and the version by one each. A push
        // with another name from the same service must change neither.
        WorldState life = Begin();
        life.Apply(new ClientEvent(ClientEventKind.MicroPush) { Name = news, Body = MiniPack.Serialize(null) });
        Assert.Equal((letters, letters), (life.Social.MailNotices, life.Social.Version));
    }

    [Fact]
    public async Task Letters_are_read_whatever_they_lack()
    {
        // A list of one item in its serialized form, as letters carry it in their "items".
        byte[] parcel = new MailItemList { Items = { new ItemBaseInfo { ItemEntry = 301 } } }.ToByteArray();
        using ScriptedServer letters = Sending();
        // The first letter has each value in an unusual form: a number as id, bytes as title, text
        // for a time and a fraction for another. The second has only an id and a parcel that is no
        // complete list. The third isn't a letter at all. None may keep the others from being
        // read.
        letters.Services[List] = ScriptedServer.Map(("MailList", new object[]
        {
            ScriptedServer.Map(("MailId", 5), ("Title", "Hello"u8.ToArray()), ("CreatedTime", "12"), ("RemoveTime", 3.9),
                ("MailType", 1),
                ("Params", ScriptedServer.Map(("haveRead", "1"), ("giftReceived", "True"), ("cfg_id", 9ul), ("items", parcel)))),
            ScriptedServer.Map(("MailId", "b"), ("Params", ScriptedServer.Map(("items", new byte[] { 0x0A })))),
            "no letter",
        }));
        using GameClient client = await letters.EnterAsync();

        List<MailEntry> mail = await client.MailAsync(Mailbox.Own);

        // Missing values become empty or 0. The time 3.9 is cut to 3, and "True" with a capital
        // doesn't count as claimed. Even the third entry keeps its place in the list, with nothing
        // in it.
        Assert.Equal(
            [
                ("5", "Hello", 12, 3, 1, true, false, 9, 1), ("b", "", 0, 0, 0, false, false, 0, 0),
                ("", "", 0, 0, 0, false, false, 0, 0)
            ],
            mail.Select(letter => (letter.Id, letter.Title, letter.Created, letter.Expires, letter.Type, letter.Read,
                letter.Claimed, letter.TemplateId, letter.Items.Count)));
        // What can't be read is not nothing: nobody should throw it away.
        Assert.Equal([true, true, false], mail.Select(letter => letter.Unclaimed));
    }

    /// <summary>Our own server says yes and no, others count or write.</summary>
    [Fact]
    public async Task A_letter_has_been_read_however_a_server_says_so()
    {
        // Yes is true, any number but 0, "1" and "true" in small letters. No is false, 0, "0",
        // "True" and the empty text.
        object[] yes = [true, 1, ulong.MaxValue, -1, "1", "true"], no = [false, 0, "0", "True", ""];
        using ScriptedServer letters = Sending();
        // Each word is both the title and the mark of being read, so the titles of the letters
        // that count as read tell which words were taken as yes.
        letters.Services[List] = ScriptedServer.Map(("MailList", yes.Concat(no)
            .Select(word => (object)ScriptedServer.Map(("Title", word), ("Params", ScriptedServer.Map(("haveRead", word)))))
            .ToArray()));
        using GameClient client = await letters.EnterAsync();

        List<MailEntry> mail = await client.MailAsync(Mailbox.Own);

        // The boolean true turns into "True" as text, on both sides alike. Order counts too, as 1
        // and "1" give the same title.
        Assert.Equal(yes.Select(word => $"{word}"), mail.Where(letter => letter.Read).Select(letter => letter.Title));
        // Makes sure that the words for no gave letters as well, and were not simply dropped.
        Assert.Equal(yes.Length + no.Length, mail.Count);
    }

    [Fact]
    public async Task Letters_that_nobody_has_seen_stay_new()
    {
        using ScriptedServer letters = Sending(("Title", "Soup"));
        using GameClient client = await letters.EnterAsync();
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data, client);
        // He had looked at his guild's letters last, and now somebody wants to be his friend.
        Mailbox box = game.Get<Mailbox>();
        // The kind is chosen without any panel open, so loading these letters marks none as read.
        box.ShowKind(Mailbox.Guild);
        desk.Until(() => box.Letters.Count == 1);
        // A request for friendship makes the panel open on its friends' side. The mailbox behind
        // it has a letter loaded and chosen, but nobody sees it.
        game.World.Social.FriendRequests.Add(8);
        Assert.True(desk.Ui.Open(UiRegistry.CreatePanel(Mail, game)!));
        // Gives a mark that shouldn't be sent the time to arrive.
        desk.Wait(30);
        Assert.Equal(0, Marked(letters));

        // Going to the mail shows one's own letters instead of the guild's, and the first is now
        // really seen: exactly one mark must be sent.
        desk.Touch("Mail_Tog");
        desk.Until(() => Marked(letters) == 1 && box.Kind == Mailbox.Own);
    }

    [Fact]
    public async Task Whoever_leaves_before_his_letters_come_has_read_none()
    {
        using ScriptedServer letters = Sending(("Title", "Soup"));
        using GameClient client = await letters.EnterAsync();
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data, client);
        // With a notice waiting, the panel opens on the mail, as the tests that wait for a mark
        // right after opening show.
        game.World.Social.MailNotices++;
        // The list is asked for but held back until the panel is closed. When it comes, a letter
        // is chosen with nobody there to look at it, and this must not count as reading.
        letters.Speaks.Reset();
        Assert.True(desk.Ui.Open(UiRegistry.CreatePanel(Mail, game)!));
        desk.Frame();
        desk.Ui.CloseLayer(UiLayer.TopMinBar);
        letters.Speaks.Set();
        desk.Wait(30);
        Assert.Equal(0, Marked(letters));
    }

    [Fact]
    public async Task Whoever_throws_one_away_and_leaves_has_not_read_the_next()
    {
        using ScriptedServer letters = Sending();
        letters.Services[List] = ScriptedServer.Map(("MailList",
            new object[] { ScriptedServer.Map(("MailId", "1")), ScriptedServer.Map(("MailId", "2")) }));
        letters.Services["MailService.deleteMail"] = ScriptedServer.Map(("Ret", new object[] { true, "" }));
        using GameClient client = await letters.EnterAsync();
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data, client);
        game.World.Social.MailNotices++;
        Assert.True(desk.Ui.Open(UiRegistry.CreatePanel(Mail, game)!));
        // The first letter is seen on opening and marked. One is therefore the number that must
        // still stand at the end.
        desk.Until(() => Marked(letters) == 1);
        // The answer to the deletion is held back until the panel has gone. Then the second letter
        // moves up, and it must not be marked as the first was.
        letters.Speaks.Reset();
        game.Get<Mailbox>().Delete("1");
        desk.Ui.CloseLayer(UiLayer.TopMinBar);
        letters.Speaks.Set();
        desk.Until(() => game.Get<Mailbox>().Letters.Count == 1);
        desk.Wait(30);
        Assert.Equal(1, Marked(letters));
    }

    [Fact]
    public async Task What_was_claimed_counts_as_claimed_though_the_letters_were_read_anew_meanwhile()
    {
        using ScriptedServer letters = Sending(("Params", ScriptedServer.Map(("items",
            new MailItemList { Items = { new ItemBaseInfo { ItemEntry = 301 } } }.ToByteArray()))));
        using GameClient client = await letters.EnterAsync();
        using var desk = new Desk();
        Mailbox box = desk.Game(client: client).Get<Mailbox>();
        box.Load();
        desk.Until(() => box.Letters.Count == 1);
        // The letter as it was when the claim was sent. Reading the list again puts another in its
        // place, and waiting for that makes sure the answer comes after the exchange.
        MailEntry before = box.Letters[0];
        box.Choose(before);
        box.Claim();
        box.Load();
        desk.Until(() => box.Chosen != before);
        // The answer belongs to a claim made with the earlier entry. It must be carried over to
        // the one now chosen, or the gifts would be offered again.
        letters.Push(MessageId.ClaimMail);
        desk.Until(() => box.Chosen is { Claimed: true });
    }

    [Fact]
    public async Task A_letter_that_is_gone_when_its_gifts_are_claimed_leaves_the_list()
    {
        using ScriptedServer letters = Sending(("Params", ScriptedServer.Map(("items",
            new MailItemList { Items = { new ItemBaseInfo { ItemEntry = 301 } } }.ToByteArray()))));
        // Every request to the game is refused, the claim included; the list comes by way of the
        // services and is still answered.
        letters.Reply = heard => ScriptedServer.Refuse(heard, 7);
        using GameClient client = await letters.EnterAsync();
        using var desk = new Desk();
        Mailbox box = desk.Game(client: client).Get<Mailbox>();
        box.Load();
        desk.Until(() => box.Letters.Count == 1);
        box.Choose(box.Letters[0]);
        // Emptied on the server after the box has loaded its letter. Nothing announces it, so the
        // list can only become empty if the refused claim makes the box read again.
        letters.Services[List] = ScriptedServer.Map(("MailList", Array.Empty<object>()));
        box.Claim();
        desk.Until(() => box.Letters.Count == 0);
    }

    /// <summary>Neither the services nor the two gates wait for one another.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Old_news_of_a_letter_that_come_late_undo_nothing(bool claims)
    {
        // The server leaves requests for the list open, so the test itself decides when each is
        // answered, through Tell.
        using var other = new ScriptedServer { Reply = _ => null, StopsAt = List };
        other.Services["MailService.deleteMail"] = ScriptedServer.Map(("Ret", new object[] { true, "" }));
        using GameClient client = await other.EnterAsync();
        using var desk = new Desk();
        Mailbox box = desk.Game(client: client).Get<Mailbox>();
        var gifts = new MailItemList { Items = { new ItemBaseInfo { ItemEntry = 301 } } };
        // Waits until the request has reached the server. From then on the number of calls so far
        // is also the number of this one, which Tell uses to answer it.
        void Ask()
        {
            int before = other.Calls.Count;
            box.Load();
            desk.Until(() => other.Calls.Count > before);
        }
        // Answers the given call with one letter, which holds a gift if claiming is tried and none
        // if deleting is. It is in the same state each time, unclaimed and present, so a second
        // answer is old news by then.
        void Tell(int call) => other.Frame(GateFrame.ServiceReply, new MsResponse
        {
            Rid = (ulong)call, Params = ByteString.CopyFrom(MiniPack.Serialize(ScriptedServer.Map(("MailList",
                new object[] { ScriptedServer.Map(("MailId", "1"),
                    ("Params", ScriptedServer.Map(("items", claims ? gifts.ToByteArray() : null)))) }))))
        }.ToByteArray());

        Ask();
        Tell(other.Calls.Count);
        desk.Until(() => box.Letters.Count == 1);
        box.Choose(box.Letters[0]);
        Ask();
        // Noted before anything else is sent, since deleting is a call of the same kind and would
        // raise the count.
        int late = other.Calls.Count;
        if (claims)
        {
            // The claim is answered at the game's gate while the second list is still open at the
            // other one. So the later action is finished before the earlier answer has come.
            box.Claim();
            other.Push(MessageId.ClaimMail);
        }
        else
            box.Delete("1");
        // For a claim the letter must still be chosen and be claimed; for a deletion the list must
        // be empty.
        bool Done() => claims ? box.Chosen is { Claimed: true } : box.Letters.Count == 0;
        desk.Until(Done);
        // The old list says that the letter is there, with its gift. Done is asked again after a
        // pause, because taking this list as it is would bring back the letter or its "Claim".
        Tell(late);
        desk.Wait(30);
        Assert.True(Done());
    }

    /// <summary>Not every server repeats of which kind a letter is.</summary>
    [Fact]
    public async Task Only_the_game_writes_with_colours()
    {
        // The letter is sent without a "MailType", so the box can only go by which kind it asked
        // for.
        const string Title = "<color=#FA983A>Soup</color>", Text = "<size=90>Come!</size>";
        using ScriptedServer letters = Sending(("Title", Title), ("Content", Text));
        using GameClient client = await letters.EnterAsync();
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        UiContext game = desk.Game(data, client);
        game.World.Social.MailNotices++;
        Assert.True(desk.Ui.Open(UiRegistry.CreatePanel(Mail, game)!));
        // The title is seen twice, in the list and above the letter, and the text once. The colour
        // and size tags are kept in the labels here, as these are letters of the game.
        desk.Until(() => Reads(Title) == 2 && Reads(Text) == 1);
        // The server sends the very same letter for the guild's box. Now its tags must be gone
        // from all three labels, since players write these.
        game.Get<Mailbox>().ShowKind(Mailbox.Guild);
        desk.Until(() => Reads(Wording.Plain(Title)) == 2 && Reads(Wording.Plain(Text)) == 1);

        int Reads(string text) => desk.Ui.LayerRoot(UiLayer.TopMinBar).Collect<Label>()
            .Count(label => label.Running && label.Text == text);
    }

    /// <summary>
    /// Time is rounded down within its unit: 3595 seconds are 59 minutes, 7205 are 2 hours. Less
    /// than a minute, or a time already past, reads as 1 minute. The odd 5 seconds at the others
    /// are there because the clock moves on between the row and the check; exactly 7200 could
    /// already read as 1 hour.
    /// </summary>
    [Theory]
    [InlineData(-5, "Expires in 1 min.")]
    [InlineData(95, "Expires in 1 min.")]
    [InlineData(3595, "Expires in 59 min.")]
    [InlineData(2 * 3600 + 5, "Expires in 2 hr.")]
    [InlineData(86400 + 5, "Expires in 1 days")]
    public void A_letter_tells_how_long_it_stays(int seconds, string expected) =>
        Assert.Equal(expected, Mailbox.TimeLeft(Wording.NowSeconds + seconds));

    [Fact]
    public async Task Letters_are_claimed_and_thrown_away_a_kind_at_a_time()
    {
        using Visitor lena = await Visitor.ComeAsync(server.Address, "Lena");
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        var questions = new NotedQuestions();
        UiContext game = desk.Game(data, lena.Client, questions, lena.World);
        Mailbox box = game.Get<Mailbox>();
        // The sign on the main screen that tells of new letters; it is expected to come with a
        // notice and to go once the letters were looked at.
        bool Announced() => desk.Seen<Picture>().Any(picture => picture.Object.Name == "Mail");
        desk.Ui.Open(new Holder(new MailHud(game)));
        game.World.Social.MailNotices++;
        desk.Until(Announced, "Nobody tells her of the letter.");
        desk.Seen<Button>().Single().Click();
        box.Load();
        desk.Until(() => box.Letters.Count > 2, "Her letters don't come.");
        desk.Until(() => !Announced(), "She has looked at them, and is told of them still.");
        // Kept to know when her own letters are back. The guild's box is empty in between, so the
        // count can't be left over from before.
        int own = box.Letters.Count;
        Assert.True(box.Waits);

        box.ShowKind(Mailbox.Guild);
        desk.Until(() => box.Letters.None, "The box of her guild doesn't become empty.");

        box.ShowKind(Mailbox.Own);
        desk.Until(() => box.Letters.Count == own, "Her own letters don't come back.");
        box.ClaimAll();
        // Claiming must be finished first: letters with gifts still waiting wouldn't be deleted,
        // and the box would never become empty.
        desk.Until(() => !box.Waits, "A letter still waits, though all is claimed.");
        box.DeleteAll();
        // Deleting all asks first, and nothing goes before the question is answered.
        questions.Answer();
        desk.Until(() => box.Letters.Count == 0 && box.Chosen is null, "A letter stays, though all is done with.");
    }

    [Fact]
    public async Task Letters_are_seen_on_screens_that_others_drew()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(server, "Writer");
        // With a notice waiting the panel opens on the letters. They are looked at twice, after
        // claiming and in the guild's box, which covers a list with letters and one without.
        desk.Game.World.Social.MailNotices++;
        desk.Open(UiRegistry.CreatePanel(Mail, desk.Game));
        desk.Game.Get<Mailbox>().ClaimAll();
        desk.Look();
        desk.Game.Get<Mailbox>().ShowKind(Mailbox.Guild);
        desk.Look();
        desk.End();
    }

    /// <summary>
    /// Counts the calls and not the letters, so a letter that is marked twice counts twice.
    /// </summary>
    private static int Marked(ScriptedServer letters) =>
        letters.Calls.Count(call => call.Service == "MailService.setMailHaveRead");

    /// <summary>
    /// A server with one letter, "1", and whatever fields the test adds. It gives the same list
    /// whichever kind is asked for, until a test replaces it. Requests to the game get no answer by
    /// themselves; tests push one where they need it.
    /// </summary>
    private static ScriptedServer Sending(params (string, object?)[] letter)
    {
        var letters = new ScriptedServer { Reply = _ => null };
        letters.Services[List] =
            ScriptedServer.Map(("MailList", new object[] { ScriptedServer.Map([("MailId", "1"), .. letter]) }));
        return letters;
    }

    /// <summary>
    /// Put at the front, where the newest stands. This is what would shift a choice that was kept
    /// by its place in the list.
    /// </summary>
    private static Turn ALetterComes => LettersAre(letters => letters.Prepend(Grant.Letter("newest", "Latest")));

    /// <summary>
    /// Takes away just the letter "Old", so that a question about deleting it is answered when
    /// there is nothing left to delete.
    /// </summary>
    private static Turn TheLetterIsOver => LettersAre(letters =>
        letters.Where(letter => !Equals(((Dictionary<string, object?>)letter)["MailId"], Old)));

    /// <summary>
    /// Adds to the six that are there: 140 more make 146.
    /// </summary>
    private static Turn LettersCome(int more) => LettersAre(letters =>
        letters.Concat(Enumerable.Range(1, more).Select(i => Grant.Letter($"{i}", $"Letter {i}"))));

    private static Turn LettersAre(Func<IEnumerable<object>, IEnumerable<object>> change) => now =>
    {
        // Starts from the letters everybody is granted and not from what the server holds now. Two
        // such turns in one row don't add up; the later one replaces the earlier.
        var letters = (object[])((Dictionary<string, object?>)Grant.Services[List]!)["MailList"]!;
        now.Server.Services[List] = ScriptedServer.Map(("MailList", change(letters).ToArray()));
        // The list alone would go unnoticed, since the game reads it again only when it is told of
        // something new. So the notice has to follow the change.
        now.Game.World.Apply(new ClientEvent(ClientEventKind.MicroPush) { Name = "MailService.newMailNotice", Body = [] });
    };

    /// <summary>
    /// Passes as soon as the server was asked to mark the letter with the id "new", which is the
    /// News. The id is the second of the two arguments of that call.
    /// </summary>
    private static Turn TheNewsAreRead => now => now.Desk.Until(() =>
        now.Server.Calls.Any(call => call.Service == "MailService.setMailHaveRead"
            && MiniPack.Deserialize(call.Argument) is object?[] and [_, "new"]), "They are still new.");

    /// <summary>
    /// A claim goes to the game as a message and a deletion to the mail service as a call. Both
    /// name the letters by the server's ids, in the order of the list.
    /// </summary>
    private static Wish Claim(params string[] letters) => new(MessageId.ClaimMail, new ClaimMailReq { MailUid = { letters } });

    private static Wish Delete(params string[] letters) => new("MailService.deleteMail", [.. letters]);
}
