using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

public sealed class FallTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    public static readonly Rows<Row> Orders = new()
    {
        At(Main, Hunting).Tap("PeaceItem_ClickEvent").Answered().Then(Falls).Tap("Revive")
            .Says(MessageId.Revive, new EntityReliveReq()),
        At(Main).Then(ReadsALetter, Falls).Tap("Revive").Says(MessageId.Revive, new EntityReliveReq()),
        At(AFall).Tap("Revive").Says(MessageId.Revive, new EntityReliveReq()),
        At(AFall, JustNow).Tap("Revive").SaysNothing(),
        Plainly(AFall).Tap("Revive").Says(MessageId.Revive, new EntityReliveReq()),
        Plainly(AFall, JustNow).Tap("Revive in").SaysNothing(),
    };

    public static readonly Rows<Row> Words = new()
    {
        At(Main, Hunting).Then(LiesFor(990)).Reads("Revive in 9"),
        Plainly(AFall, JustNow).Tap("Bag").Reads("Apple Slice"),
        At(AFall, JustNow).Tap("Revive").Reads("| Revive in "),
        At(AFall).Reads("Waiting to Revive").Reads("Waiting to Revive"),
    };

    [Theory, MemberData(nameof(Orders))]
    public Task The_server_hears_what_one_says(Words row) => Orders[row].TryAsync(world);

    [Theory, MemberData(nameof(Words))]
    public Task One_reads_how_it_is(Words row) => Words[row].TryAsync(world);

    private static Turn JustNow => now => now.Game.ReviveAt = DateTimeOffset.MaxValue;

    private static Start AFall => new(now =>
    {
        now.Game.World.Self!.Dead = true;
        now.Game.ReviveAt ??= DateTimeOffset.MinValue;
        if (now.Desk.Plain is null)
            now.Game.Ui.Open(new DeathPanel(now.Game));
    });

    private static Turn LiesFor(int seconds) => now => Hears(MessageId.ReviveInfo,
        new SyncClientPlayerReviveInfoNtf { BDead = true, ReviveTime = Wording.NowMs + seconds * 1000 })(now);
}
