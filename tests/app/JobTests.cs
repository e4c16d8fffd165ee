using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

public sealed class JobTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    private const string Job = "UI_Sys_ChangeJobPanel";

    public static readonly Rows<Row> Orders = new()
    {
        At(Job, Novice).Tap("Lampwright", "Change job").Then(IsAWarden).Tap("Change job").SaysNothing(),
        At(Job).Tap("Change job", "Close_Btn").Then(ComesBack).Tap("Change job").SaysNothing(),
        At(Job, Young).Tap("Change job").Then(Grows).Tap("Change job", "Change job")
            .Says(MessageId.ChangeJob, new PlayerTransformJobReq { JobId = Stormwarden }),
        At(Job).Tap("Change job").SaysNothing(),
        At(Job, Novice).Tap("Lampwright", "Change job", "Change job")
            .Says(MessageId.ChangeJob, new PlayerTransformJobReq { JobId = Lampwright }),
        At(Job).Tap("Change job", "Change job").Says(MessageId.ChangeJob, new PlayerTransformJobReq { JobId = Stormwarden }),
        At(Job, Young).Tap("Change job", "Change job").SaysNothing(),
        Plainly(Job, Novice).Tap("Become", "Yes").Says(MessageId.ChangeJob, new PlayerTransformJobReq { JobId = Lampwright }),
        At(Job, Novice).Tap("Lampwright", "Change job", "Warden", "Change job").SaysNothing(),
        At(Job, Refused).Tap("Change job", "Change job").Answered().Tap("Change job").SaysNothing(),
    };

    public static readonly Rows<Row> Looks = new()
    {
        At(Job, Novice).Tap("Lampwright", "Warden").LooksLike(At(Job, Novice)),
        At(Job, Novice).Tap("Lampwright")
            .Sees("| job_warden_big | Warden | job_lampwright_big | Lampwright | ... | body_lampwright_f |"),
    };

    public static readonly Rows<Row> Words = new()
    {
        At(Job, Novice).Tap("Lampwright").Reads("| Warden | Lampwright | Lampwright | Lampwrights borrow light"),
        At(Job).Tap("Change job", "Change job").Reads("now a Stormwarden"),
        At(Job, Refused).Tap("Change job", "Change job").Reads("| Change job | ... | That isn't possible here."),
        At(Job).Tap("Change job").Reads("| Change job | ... | Tap again to confirm"),
        At(Job, Young).Tap("Change job").Reads("| Change job | ... | Needs Base Lv.30 and Job Lv.40."),
        Plainly(Job, Novice).Reads("Needs")
            .Reads("| Job: Novice   Base Lv.60   Job Lv.50 | Needs Base Lv.10 and Job Lv.10. | Warden " + "| Warden | Become "
                + "| Lampwright |"),
    };

    [Theory, MemberData(nameof(Orders))]
    public Task The_server_hears_what_one_says(Words row) => Orders[row].TryAsync(world);

    [Theory, MemberData(nameof(Looks))]
    public Task One_sees_how_it_is(Words row) => Looks[row].TryAsync(world);

    [Theory, MemberData(nameof(Words))]
    public Task One_reads_how_it_is(Words row) => Words[row].TryAsync(world);

    private static Turn IsAWarden => now =>
        now.Sync(MessageId.SyncRole, now.Game.Me.Role, role => role.Career = Warden);
}
