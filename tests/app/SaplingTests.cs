using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

public sealed class SaplingTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    private const int Sapling = 200032;

    public static readonly Rows<Row> Orders = new()
    {
        At(Meeting(Sapling)).Tap("Water it").Says(MessageId.WaterSapling, new WateringSaplingReq { SaplingId = Sapling }),
        At(Meeting(Sapling)).Tap("Hang up your sign").Says(MessageId.SelectSapling, new SelectSaplingReq { SaplingId = Sapling }),
    };

    public static readonly Rows<Row> Words = new()
    {
        At(Meeting(Sapling)).Tap("See how it grows").Reads("| Rain | 30 |"),
        At(Meeting(Sapling)).Tap("See how it grows").Reads("Rain").Tap("Sapling Status")
            .Reads("| 30/10 | Completed | Up to your knee | 30/30 | Completed | A place for a bird "
                + "| 30/60 | Shade for two | 30/100 " + "| Unlocks when Growth reaches 60. |"),
    };

    [Theory, MemberData(nameof(Orders))]
    public Task The_server_hears_what_one_says(Words row) => Orders[row].TryAsync(world);

    [Theory, MemberData(nameof(Words))]
    public Task One_reads_how_it_is(Words row) => Words[row].TryAsync(world);
}
