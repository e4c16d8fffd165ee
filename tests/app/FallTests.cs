/*
 * Checks what someone who has fallen can do: ask to get up once the time has come, and read how
 * long it takes until then. The two tables start from a fall or let one happen in the midst of
 * something else, and a theory for each plays them in the scripted world. It all hangs on
 * ReviveAt: null offers nothing, a past time lets her get up, and a future one shows the wait.
 */
using OrrinKRAE.Server.Tests;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Ann has fallen, and may get up at once unless she fell just now.</summary>
public sealed class FallTests(ScriptedWorld world, ServerFixture harbour)
    : IClassFixture<ScriptedWorld>, IClassFixture<ServerFixture>
{
    private const string Bag = "UI_Sys_BagPanel";

    /// <summary>
    /// Once a tap is sent, the next one says nothing until three seconds have passed or a later
    /// fall has set a new ReviveAt.
    /// </summary>
    public static readonly Rows<Row> Rising = new()
    {
        At(AFall).Tap("Revive").Says(Rise),
        At(AFall, JustNow).Tap("Revive").SaysNothing(),
        At(AFall).Tap("Revive").Answered().Tap("Revive").SaysNothing(),
        At(AFall).Tap("Revive").Answered().Then(SheWaitsThreeSeconds).Tap("Revive").Says(Rise),
        At(Main, Hunting).Tap("PeaceItem_ClickEvent").Answered().Then(Falls).Tap("Revive").Says(Rise),
        At(Main).Then(ReadsALetter, Falls).Tap("Revive").Says(Rise),
        At(Main).Then(SomebodySpeaks, Falls).Tap("Revive").Says(Rise),
        // What she looked at is still there, and she falls again.
        At(Bag).Then(LiesSince(day: 1)).Tap("Close_Btn", "Revive").Answered().Then(LiesSince(day: 2)).Tap("Revive").Says(Rise),
        At(Bag).Then(LiesSince(day: 1)).Tap("Close_Btn").IsOffered("Revive").Then(IsUp).IsNotOffered("Revive"),
        At(Main, Hunting).Then(LiesFor(0)).IsOffered("Revive").Then(TheServerRaisesHer).IsNotOffered("Revive"),
        Plainly(AFall).Tap("Revive").Says(Rise),
        Plainly(AFall, JustNow).Tap("Revive in").SaysNothing(),
    };

    /// <summary>
    /// 990 seconds begin with a 9 until fewer than 900 are left, so there are 90 seconds to read
    /// them. The old time in Ben's movement must not shift the wait.
    /// </summary>
    public static readonly Rows<Row> Lying = new()
    {
        At(AFall).Reads("Waiting to Revive"),
        At(AFall, JustNow).Tap("Revive").Reads("| Revive in "),
        At(Main, Hunting).Then(LiesFor(990)).Reads("Revive in 9"),
        At(Main, Hunting).Then(BenWalkedHoursAgo, LiesFor(990)).Reads("Revive in 9"),
        Plainly(AFall, JustNow).Tap("Bag").Reads("Apple Slice"),
    };

    [Theory, MemberData(nameof(Rising))]
    public Task Whoever_has_fallen_gets_up(Words row) => Rising[row].TryAsync(world);

    [Theory, MemberData(nameof(Lying))]
    public Task Whoever_has_fallen_reads_how_long_he_lies(Words row) => Lying[row].TryAsync(world);

    [Fact]
    public async Task The_way_up_keeps_to_what_was_agreed_on()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(harbour, "Faller");
        // The panel opens while an hour is left and is looked at when the time is past, so it has
        // to follow the change.
        desk.Game.ReviveAt = DateTimeOffset.UtcNow.AddHours(1);
        desk.Open(new DeathPanel(desk.Game));
        desk.Game.ReviveAt = DateTimeOffset.MinValue;
        desk.Look();
        desk.End();
    }

    /// <summary>
    /// This moment never comes, so she waits however long the test runs.
    /// </summary>
    private static Turn JustNow => now => now.Game.ReviveAt = DateTimeOffset.MaxValue;

    private static Start AFall => new(now =>
    {
        now.Game.World.Self!.Dead = true;
        // Keeps a time that is already set, so JustNow may be played before or after this.
        now.Game.ReviveAt ??= DateTimeOffset.MinValue;
        if (now.Desk.Plain is null)
            now.Game.Ui.Open(new DeathPanel(now.Game));
    });

    /// <summary>
    /// The clock is read when the turn is played. The table is built earlier, and a time taken then
    /// would have partly run out.
    /// </summary>
    private static Turn LiesFor(int seconds) => now => Hears(MessageId.ReviveInfo,
        new SyncClientPlayerReviveInfoNtf { BDead = true, ReviveTime = Wording.NowMs + seconds * 1000 })(now);

    private static Turn TheServerRaisesHer => Hears(MessageId.ReviveInfo, new SyncClientPlayerReviveInfoNtf());

    private static Turn BenWalkedHoursAgo => Hears(MessageId.Movement, new MovementChangeNtf
    { Uid = Ben, MovementInfo = new MovementInfo { ServerTime = Wording.NowMs - 3 * 3_600_000 } });

    /// <summary>She may get up since then.</summary>
    private static Turn LiesSince(int day) => now =>
    {
        // Opens the panel unless it is there already. Both days are long past, and differ so that
        // the second counts as a new fall.
        if (now.Game.Ui.Find<DeathPanel>() is null)
            now.Game.Ui.Open(new DeathPanel(now.Game));
        now.Game.ReviveAt = DateTimeOffset.UnixEpoch.AddDays(day);
    };

    private static Turn SheWaitsThreeSeconds => now => now.Desk.Frame(3);

    private static Turn IsUp => now => now.Game.ReviveAt = null;

    private static Wish Rise => new(MessageId.Revive, new EntityReliveReq());
}
