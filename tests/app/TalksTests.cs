/*
 * Plays conversations with people of the world and checks the message that goes to the server, the
 * words on the screen and the pictures beside them. A row in one of the three tables names a
 * start, the taps that follow and what is expected after them. The theories get only the key of a
 * row through MemberData, look the row up in its table and run it against the ScriptedWorld, which
 * xUnit creates once for the class and which the rows therefore share.
 */
using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

public sealed class TalksTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    private const int Tobb = 2003;

    /// <summary>
    /// Leaving with Exit must send nothing, while the last answer must finish the dialogue. The
    /// message names the partner by NpcUid, or by Areapointid where the talk is with a local one,
    /// as in TalkInTheTent. Rows with Plainly expect the same messages after fewer taps, as there
    /// is nothing to skip.
    /// </summary>
    public static readonly Rows<Row> Orders = new()
    {
        At(TalkWith(Granny, 0, 0)).Tap("[Story] Something for the Kettle", "I'll look for some light.")
            .Says(MessageId.DeliverTask, HandedIn(5, to: Granny)),
        At(TalkWith(Granny, 0, 0)).Tap("[Story] Something for the Kettle", "Exit").SaysNothing(),
        At(TalkWith(Granny, 0, 0)).Reads("Something for the Kettle").Tap("Return")
            .Says(MessageId.DeliverTask, HandedIn(5, to: Granny)),
        At(TalkWith(Granny, 3017, 17)).Tap("Skip", "Very lifelike.")
            .Says(MessageId.FinishDialogue, new ClientNpcInteractReq { NpcUid = Near, DialogID = 3017 }),
        At(TalkWith(Granny, 3017, 17)).Tap("Next_Btn", "Next_Btn", "Very lifelike.")
            .Says(MessageId.FinishDialogue, new ClientNpcInteractReq { NpcUid = Near, DialogID = 3017 }),
        At(TalkWith(Granny, 3017, 17)).Tap("Skip", "Exit").SaysNothing(),
        At(TalkInTheTent).Tap("Skip", "Very lifelike.")
            .Says(MessageId.FinishDialogue, new ClientNpcInteractReq { DialogID = 3017, Areapointid = 10260 }),
        At(TalkWith(Tobb, 3017, 17)).Tap("Skip", "Very lifelike.")
            .Says(MessageId.FinishDialogue, new ClientNpcInteractReq { NpcUid = Near, DialogID = 3017 }),
        At(TalkWith(Tobb, 3017, 17)).Tap("Skip", "Exit").SaysNothing(),
        Plainly(TalkInTheTent).Tap("Very lifelike.")
            .Says(MessageId.FinishDialogue, new ClientNpcInteractReq { DialogID = 3017, Areapointid = 10260 }),
        Plainly(TalkWith(Granny, 3017, 17)).Tap("Very lifelike.")
            .Says(MessageId.FinishDialogue, new ClientNpcInteractReq { NpcUid = Near, DialogID = 3017 }),
        Plainly(TalkWith(Granny, 0, 0)).Tap("Hand in: Something for the Kettle")
            .Says(MessageId.DeliverTask, HandedIn(5, to: Granny)),
    };

    /// <summary>
    /// A text with pipes in it also pins which words stand next to each other, so a new line
    /// between them breaks the row.
    /// </summary>
    public static readonly Rows<Row> Words = new()
    {
        At(TalkWith(Granny, 0, 0)).Tap("[Story] Something for the Kettle").Reads("The first tea is yours"),
        At(TalkWith(Granny, 3017, 17)).Reads("Granny Fennel"),
        Plainly(TalkWith(Granny, 3017, 17)).Tap("Very lifelike.").IsNotOffered("Very lifelike."),
        At(TalkWith(Granny, 3017, 17)).Tap("Next_Btn").Reads("| Tobb Anvil | 'IF IT'S BLUNT"),
        Plainly(TalkWith(Granny, 3017, 17)).Reads("Granny Fennel")
            .Reads("| Granny Fennel | Close | To a stump? ... | Very lifelike. | Hand in: Something for the Kettle |"),
    };

    public static readonly Rows<Row> Looks = new()
    {
        At(TalkWith(Granny, 0, 0)).Sees("| npcdialog_icon_taskfinish | [Story] Something for the Kettle |"),
        At(TalkWith(Granny, 3017, 17)).Tap("Skip").Sees("| npcdialog_icon_chat | Very lifelike. |"),
    };

    [Theory, MemberData(nameof(Orders))]
    public Task The_server_hears_what_one_says(Words row) => Orders[row].TryAsync(world);

    [Theory, MemberData(nameof(Words))]
    public Task One_reads_how_it_is(Words row) => Words[row].TryAsync(world);

    [Theory, MemberData(nameof(Looks))]
    public Task One_sees_how_it_is(Words row) => Looks[row].TryAsync(world);

    private static Start TalkInTheTent => new(now =>
    {
        // A local NPC is filed under its negated number: 10260 is set here and found as
        // Entities[-10260] below. The message to the server carries the positive number again.
        now.Game.World.SetLocalNpc(10260, 2013, Here.X, Here.Y, Here.Z, 0);
        now.Game.Get<Encounters>().Screens!.Talk(new DialogueRun(now.Game, now.Game.World.Entities[-10260], 3017, 17));
    });
}
