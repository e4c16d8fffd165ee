/*
 * Checks the mail panel from the player's side: what it sends to the server, what it reads, how it
 * looks and what it withholds. Four static tables hold scripted rows of taps and expectations, and
 * four theories look a row up by its key and play it with TryAsync against the ScriptedWorld the
 * class shares. The private turns at the bottom change the server's letters in the middle of a row
 * and then push a notice to the game. They work from one starting list, so the ids and counts in
 * the tables have to agree with it.
 */
using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>
/// xUnit makes a new instance for each case but hands them the same ScriptedWorld, so nothing can
/// be carried from row to row in the instance itself.
/// </summary>
public sealed class LettersTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    private const string Mail = "UI_Sys_MailPanel";

    /// <summary>
    /// Parcel goes by the id "full", Basket by "full too", Old by "read" and Older by "read too".
    /// Where ALetterComes stands between choosing and acting, the order must still name the chosen
    /// letter and not the one now at its place. Nothing may be sent when the letter has vanished
    /// before Yes, nor when Parcel is to be deleted with its gift unclaimed. After a refusal the
    /// same "full" must be claimable again.
    /// </summary>
    public static readonly Rows<Row> Orders = new()
    {
        At(Mail).Tap("Mail", "Parcel").Then(ALetterComes).Tap("Claim")
            .Says(MessageId.ClaimMail, new ClaimMailReq { MailUid = { "full" } }),
        Plainly(Mail).Tap("Parcel").Then(ALetterComes).Tap("Claim")
            .Says(MessageId.ClaimMail, new ClaimMailReq { MailUid = { "full" } }),
        Plainly(Mail).Tap("Old", "Delete").Then(TheLetterIsOver).Tap("Yes").SaysNothing(),
        At(Mail).Tap("Mail", "Old").Then(ALetterComes).Tap("Delete").Says("MailService.deleteMail", "read"),
        Plainly(Mail).Tap("Old", "Delete").Then(ALetterComes).Tap("Yes").Says("MailService.deleteMail", "read"),
        At(Mail).Tap("Mail", "Parcel", "Delete All").Then(ALetterComes).Tap("Confirm")
            .Says("MailService.deleteMail", "read too", "read", "empty"),
        At(Mail).Tap("Mail", "Parcel", "Claim").Says(MessageId.ClaimMail, new ClaimMailReq { MailUid = { "full" } }),
        At(Mail).Tap("Mail", "Parcel", "Claim All")
            .Says(MessageId.ClaimMail, new ClaimMailReq { MailUid = { "full too", "full" } }),
        Plainly(Mail).Tap("Parcel", "Delete", "Yes").SaysNothing(),
        Plainly(Mail).Tap("Parcel", "Claim").Says(MessageId.ClaimMail, new ClaimMailReq { MailUid = { "full" } }),
        Plainly(Mail).Reads("Parcel").Tap("Claim all")
            .Says(MessageId.ClaimMail, new ClaimMailReq { MailUid = { "full too", "full" } }),
        At(Mail).Tap("Mail", "Old", "Delete").Says("MailService.deleteMail", "read"),
        At(Mail).Tap("Mail", "Parcel", "Delete All", "Confirm").Says("MailService.deleteMail", "read too", "read", "empty"),
        At(Mail).Tap("Mail", "Old", "Guild").Reads("Older").Tap("Delete").Says("MailService.deleteMail", "read too"),
        At(Mail).Tap("Mail", "Old", "Delete").Answered().Tap("Delete").Says("MailService.deleteMail", "read too"),
        Plainly(Mail).Tap("Old", "Delete", "Yes").Says("MailService.deleteMail", "read"),
        At(Mail).Tap("Mail", "Parcel", "Claim").Answered().Tap("Basket", "Claim")
            .Says(MessageId.ClaimMail, new ClaimMailReq { MailUid = { "full too" } }),
        At(Mail, Refused).Tap("Mail", "Parcel", "Claim").Answered().Tap("Claim")
            .Says(MessageId.ClaimMail, new ClaimMailReq { MailUid = { "full" } }),
        Plainly(Mail).Tap("Basket", "Parcel", "Claim").Answered().Tap("Basket", "Claim")
            .Says(MessageId.ClaimMail, new ClaimMailReq { MailUid = { "full too" } }),
    };

    /// <summary>
    /// The counts follow from six starting letters. One arrival makes 7/150, and Delete All takes
    /// Older, Old and Box, leaving 3/150. With 144 more the box is full at 150, while 140 more give
    /// 146, which must bring the milder warning.
    /// </summary>
    public static readonly Rows<Row> Words = new()
    {
        At(Mail).Tap("Mail", "News").Then(ALetterComes).Reads("| Latest | ... 7/150 ... | News | The harbour office is glad"),
        Plainly(Mail).Reads("Parcel").Then(ALetterComes).Reads("Latest"),
        Plainly(Mail).Reads("Parcel").Reads("Tap a mail to read it."),
        At(Mail).Tap("Mail", "Old", "Close_Btn").Then(ComesBack).Tap("Mail").Reads("Claim All | Older |"),
        At(Mail).Tap("Mail").Reads("Old").Then(NobodyAnswers).Tap("Guild", "System").Then(AllIsAnswered)
            .Reads("| Older | ... | Parcel |"),
        At(Mail).Tap("Mail", "News").Reads("| Older | ... | News | ... 6/150 ... | News | The harbour office is glad"),
        At(Mail).Tap("Mail", "Parcel").Reads("| Parcel | Hey, ... | 6 | Claim |"),
        At(Mail).Tap("Mail", "Parcel").Then(AllIsGone).Tap("Claim All").Reads("0/150"),
        At(Mail).Tap("Mail", "Parcel", "Delete All", "Confirm")
            .Reads("Guild | News | Permanent | Basket | Permanent | Parcel | Permanent | ... 3/150 | ... | Claim All | Parcel |"),
        At(Mail, Refused).Tap("Mail", "Old", "Delete").Reads("| Old | ... 6/150 ... failed"),
        At(Mail).Tap("Mail", "News", "Parcel", "Claim").Answered().Tap("Basket", "Claim").Answered().Tap("Claim All")
            .Reads("No mail to claim"),
        At(Mail).Tap("Mail").Reads("Old").Tap("Delete All", "Confirm").Answered().Tap("Delete All", "Confirm").Answered()
            .Tap("Delete All").Reads("2/150 ... No mail to delete"),
        At(Mail).Then(LettersCome(144)).Tap("Mail").Reads("150/150 ... Your mailbox is full and"),
        At(Mail).Then(LettersCome(140)).Tap("Mail").Reads("146/150 ... Your mailbox is almost full"),
        Plainly(Mail).Tap("Parcel")
            .Reads("| System | Guild | Older | Old | new News | new [gift] Basket | [gift] Parcel " + "| new Box | Claim all "
                + "| Parcel | 1970-01-01 00:00 | Hey, ... | Apple Slice | 6 | Claim | Delete |"),
    };

    /// <summary>
    /// The first row compares two ways to one letter: opening Parcel before Old must leave nothing
    /// on the screen that going straight to Old would not show.
    /// </summary>
    public static readonly Rows<Row> Looks = new()
    {
        At(Mail).Tap("Mail", "Parcel", "Old").LooksLike(At(Mail).Tap("Mail", "Old")),
        At(Mail).Tap("Mail", "Basket", "Parcel")
            .Sees("| sign_letter | News | Permanent | sign_letter | Basket | Permanent | sign_gift " + "| sign_letter | Parcel "
                + "| Permanent | sign_gift | sign_letter | Box | Permanent | sign_check | ... | ash "
                + "| apple_red | 6 | Claim |"),
        At(Mail).Tap("Mail", "Parcel", "Basket").Sees("| green | potion_orange | 6 | Claim |"),
        At(Mail).Tap("Mail", "Parcel").SeesChosen("Mail, System, Parcel"),
        At(Mail).Tap("Mail", "Guild", "Old").SeesChosen("Mail, Guild, Old"),
        At(Mail).Tap("Mail").SeesWaiting("Friends, Mail, System"),
        At(Mail).Tap("Mail", "Guild").SeesWaiting("Friends, Mail, Guild"),
    };

    /// <summary>
    /// The last two rows do not call Answered(), so a claimed gift or a deleted letter has to be
    /// withheld without the row waiting for the reply. Otherwise a second tap could order the same
    /// thing again.
    /// </summary>
    public static readonly Rows<Row> Offers = new()
    {
        At(Mail).Tap("Mail", "Parcel").IsNotOffered("Delete"),
        At(Mail).Tap("Mail", "Box").IsNotOffered("Claim"),
        At(Mail).Tap("Mail", "Parcel", "Claim").IsNotOffered("Claim"),
        At(Mail).Tap("Mail", "Old", "Delete").IsNotOffered("Old"),
    };

    /// <summary>
    /// MemberData supplies the key of a row, and the row itself is looked up here, so a table and
    /// its theory must name the same field.
    /// </summary>
    [Theory, MemberData(nameof(Orders))]
    public Task The_server_hears_what_one_says(Words row) => Orders[row].TryAsync(world);

    /// <summary>
    /// Words means two things here: the type of the key in the parameter list, and the table above
    /// in the body.
    /// </summary>
    [Theory, MemberData(nameof(Words))]
    public Task One_reads_how_it_is(Words row) => Words[row].TryAsync(world);

    [Theory, MemberData(nameof(Looks))]
    public Task One_sees_how_it_is(Words row) => Looks[row].TryAsync(world);

    [Theory, MemberData(nameof(Offers))]
    public Task What_cannot_be_is_not_offered(Words row) => Offers[row].TryAsync(world);

    /// <summary>
    /// Putting the letter in front moves the others down by one, which shows up a panel that
    /// remembers a position instead of an id. As a property it is evaluated when a row asks for it,
    /// so the tables above can use it during static initialisation.
    /// </summary>
    private static Turn ALetterComes => LettersAre(letters => letters.Prepend(Grant.Letter("newest", "Latest")));

    /// <summary>
    /// The ids are held as object, so the static Equals is used to compare their text; == would
    /// compare references.
    /// </summary>
    private static Turn TheLetterIsOver => LettersAre(letters =>
        letters.Where(letter => !Equals(((Dictionary<string, object?>)letter)["MailId"], "read")));

    /// <summary>
    /// Ids run from "1" up to the number asked for and so do not clash with worded ones such as
    /// "read". Zero adds nothing, and a negative number makes Range throw when the turn is played.
    /// </summary>
    private static Turn LettersCome(int more) => LettersAre(letters =>
        letters.Concat(Enumerable.Range(1, more).Select(i => Grant.Letter($"{i}", $"Letter {i}"))));

    /// <summary>
    /// Wraps a change of the list into a turn, and nothing happens until the row plays it. The
    /// change is given the list from Grant.Services, and its result goes into now.Server.Services.
    /// </summary>
    private static Turn LettersAre(Func<IEnumerable<object>, IEnumerable<object>> change) => now =>
    {
        var letters = (object[])((Dictionary<string, object?>)Grant.Services["MailService.getUserMailList"]!)["MailList"]!;
        // ToArray runs the lazy query here and gives an object[], the same shape the cast above
        // expects. The new reply is built from MailList alone.
        now.Server.Services["MailService.getUserMailList"] = ScriptedServer.Map(("MailList", change(letters).ToArray()));
        // The notice has an empty body and does not carry the letters. It must come after the new
        // reply is in place, or a list fetched because of it would still be the old one.
        now.Game.World.Apply(new ClientEvent(ClientEventKind.MicroPush) { Name = "MailService.newMailNotice", Body = [] });
    };
}
