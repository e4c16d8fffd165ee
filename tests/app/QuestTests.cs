using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

public sealed class QuestTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    private const string Quests = "UI_Sys_TaskPanel";

    private const int Honeyclover = 5001;

    public static readonly Rows<Row> Words = new()
    {
        At(Main).Tap("[Favour]  A Garden With Feet", "[Favour] A Garden With Feet").Reads("Accept").Tap("Close_Btn", "Open #1")
            .Reads("Harbour: Something for the Kettle ... | Hand in |"),
        At(Main, Hunting).Tap("[Story]  Something for the Kettle").Reads("For Wick? Bless you."),
        Plainly(Main).Reads("Something for the Kettle"),
        Plainly(Main).Tap("Something for the Kettle").Reads("A Garden With Feet"),
        At(Quests).Tap("[Favour] Soup for the Lamplighter").Then(TheSoupIsCooked)
            .Reads("Soup for the Lamplighter ... | Hand in |"),
        At(Quests).Tap("[Favour] Soup for the Lamplighter").Then(TheSoupIsOver)
            .Reads("Harbour: Something for the Kettle ... | Hand in |"),
        Plainly(Quests).Tap("Soup for the Lamplighter").Then(TheSoupIsOver)
            .Reads("| Something for the Kettle | ... Done: report back"),
        At(Quests, Hunting).Tap("[Favour] Soup Waits for Nobody", "Go").Reads("For Wick? Bless you."),
        At(Quests, Hunting).Tap("[Favour] Soup Waits for Nobody", "Go", "First something for bruises.").Reads("Remedies"),
        At(Quests).Tap("[Favour] The Man in the Tent", "Hand in").Reads("Quest complete!"),
        At(Quests).Tap("[Favour] Soup for the Lamplighter")
            .Reads("Wick: Soup for the Lamplighter | Wick is cold. ... Whispercaps in the wood | 0/4 |"),
        At(Quests).Reads("A Garden").Tap("Available Quests").IsNotOffered("A Garden").Tap("Available Quests")
            .Reads("| Available Quests | [Favour] A Garden"),
        Plainly(Quests).Tap("Soup for the Lamplighter")
            .Reads("| [Story] Something for the Kettle  (done) | [Story] The First Letterbox "
                + "| [Favour] A Garden With Feet  (new) | ... | Soup for the Lamplighter | Wick "
                + "| Wick is cold. ... In return: 2 × Whispercap Soup. "
                + "| Pick 4 Whispercaps in the wood\nGet Whispercap  0/4 | Go there | Give up |"),
        Plainly(Quests).Tap("The Man in the Tent").Reads("\nDone. | Hand in |  |"),
    };

    public static readonly Rows<Row> Orders = new()
    {
        At(Main, Hunting).Tap("[Favour]  A Garden With Feet", "[Favour] A Garden With Feet", "Accept")
            .Says(MessageId.AcceptTask, new TaskAcceptReq { Id = 101 }),
        At(Main).Tap("[Favour]  The Man in the Tent").Says(MessageId.DeliverTask, HandedIn(103, to: 0)),
        At(Main).Tap("[Favour]  A Garden With Feet", "[Favour] A Garden With Feet", "Accept")
            .Says(MessageId.AcceptTask, new TaskAcceptReq { Id = 101 }),
        At(Quests).Tap("[Favour] Soup for the Lamplighter").Then(AnotherQuestIsOver).Tap("Give up")
            .Says(MessageId.GiveUpTask, new TaskGiveUpReq { Id = 104 }),
        Plainly(Quests).Tap("Soup for the Lamplighter", "Give up").Then(AnotherQuestIsOver).Tap("Yes")
            .Says(MessageId.GiveUpTask, new TaskGiveUpReq { Id = 104 }),
        At(Meeting(Honeyclover)).Then(ComesBack).Says(MessageId.NpcInteraction, Asked(120)),
        At(Quests, Hunting).Tap("[Favour] Soup Waits for Nobody", "Go", "Give me the bowl!")
            .Says(MessageId.FinishDialogue, new ClientNpcInteractReq { NpcUid = Near, DialogID = 3106 }),
        At(Quests).Tap("[Favour] A Garden With Feet", "Accept").Says(MessageId.AcceptTask, new TaskAcceptReq { Id = 101 }),
        At(Quests).Tap("[Favour] The Man in the Tent", "Hand in").Says(MessageId.DeliverTask, HandedIn(103, to: 0)),
        At(Quests).Tap("[Favour] Soup for the Lamplighter", "Go")
            .Says(MessageId.TrackTeleport, new TaskTrackTeleportReq { TaskId = 104 }),
        At(Quests).Tap("[Story] The First Letterbox", "Go")
            .Says(MessageId.TriggerTaskEvent, new TriggerTaskEventReq { TaskId = 7001, GoalCount = 1 }),
        At(Quests).Tap("[Favour] Soup for the Lamplighter", "Give up").Says(MessageId.GiveUpTask, new TaskGiveUpReq { Id = 104 }),
        At(Quests).Tap("[Favour] Soup for the Lamplighter", "Check").Says(MessageId.FollowTask, new TaskFollowReq { Id = 104 }),
        Plainly(Quests).Tap("A Garden With Feet", "Accept").Says(MessageId.AcceptTask, new TaskAcceptReq { Id = 101 }),
        Plainly(Quests).Tap("The Man in the Tent", "Hand in").Says(MessageId.DeliverTask, HandedIn(103, to: 0)),
        Plainly(Quests).Tap("Soup for the Lamplighter", "Go there")
            .Says(MessageId.TrackTeleport, new TaskTrackTeleportReq { TaskId = 104 }),
        Plainly(Quests).Tap("Soup for the Lamplighter", "Give up", "Yes")
            .Says(MessageId.GiveUpTask, new TaskGiveUpReq { Id = 104 }),
        Plainly(Quests).Tap("The First Letterbox", "Interact")
            .Says(MessageId.TriggerTaskEvent, new TriggerTaskEventReq { TaskId = 7001, GoalCount = 1 }),
        At(Quests).Tap("[Favour] A Garden With Feet", "Accept").Answered().Tap("[Favour] The Man in the Tent", "Hand in")
            .Says(MessageId.DeliverTask, HandedIn(103, to: 0)),
        At(Quests, Refused).Tap("[Favour] A Garden With Feet", "Accept").Answered().Tap("Accept")
            .Says(MessageId.AcceptTask, new TaskAcceptReq { Id = 101 }),
        At(Quests).Tap("[Favour] Soup for the Lamplighter", "[Favour] Soup Waits for Nobody", "Give up")
            .Says(MessageId.GiveUpTask, new TaskGiveUpReq { Id = 106 }),
        At(Quests).Tap("[Favour] Soup for the Lamplighter", "[Favour] Soup Waits for Nobody", "Check")
            .Says(MessageId.FollowTask, new TaskFollowReq { Id = 106, Follow = true }),
        Plainly(Quests).Tap("Soup for the Lamplighter", "Soup Waits for Nobody", "Give up", "Yes")
            .Says(MessageId.GiveUpTask, new TaskGiveUpReq { Id = 106 }),
    };

    public static readonly Rows<Row> Looks = new()
    {
        At(Quests).Tap("[Favour] The Man in the Tent", "[Favour] Soup for the Lamplighter")
            .LooksLike(At(Quests).Tap("[Favour] Soup for the Lamplighter")),
        At(Quests).Tap("[Favour] Soup for the Lamplighter", "[Story] Something for the Kettle")
            .Sees("| Rewards | ash | star_gold | 160 | ash | star_blue | 90 | ash | coin_gold | 120 | ash "
                + "| apple_red | 10 | green " + "| potion_orange | 4 |"),
        At(Quests).Tap("[Favour] Soup for the Lamplighter").Sees("| ash | coin_gold | 210 | blue | bowl_violet | 2 |"),
        At(Quests).Tap("[Favour] Soup for the Lamplighter").SeesChosen("[Favour] Soup for the Lamplighter"),
        At(Quests).SeesArrows("up, up"),
        At(Quests).Tap("Available Quests").SeesArrows("up, down"),
    };

    public static readonly Rows<Row> Offers = new()
    {
        At(Quests).Tap("[Story] The First Letterbox").IsNotOffered("Give up"),
        At(Quests).Tap("Current Quests").IsNotOffered("[Favour] Soup for the Lamplighter"),
        Plainly(Quests).Tap("The First Letterbox").IsNotOffered("Give up"),
    };

    [Theory, MemberData(nameof(Words))]
    public Task One_reads_how_it_is(Words row) => Words[row].TryAsync(world);

    [Theory, MemberData(nameof(Orders))]
    public Task The_server_hears_what_one_says(Words row) => Orders[row].TryAsync(world);

    [Theory, MemberData(nameof(Looks))]
    public Task One_sees_how_it_is(Words row) => Looks[row].TryAsync(world);

    [Theory, MemberData(nameof(Offers))]
    public Task What_cannot_be_is_not_offered(Words row) => Offers[row].TryAsync(world);

    private static Turn AnotherQuestIsOver => now =>
        now.Sync(MessageId.SyncTasks, now.Game.Me.Tasks, tasks => tasks.Infos.Remove(103));

    private static Turn TheSoupIsOver => now =>
        now.Sync(MessageId.SyncTasks, now.Game.Me.Tasks, tasks => tasks.Infos.Remove(104));

    private static Turn TheSoupIsCooked => now =>
        now.Sync(MessageId.SyncTasks, now.Game.Me.Tasks, tasks => tasks.Infos[104].Status = TaskState.Finish);
}
