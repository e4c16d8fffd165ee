/*
 * Plays through a sapling's windows and checks which requests go out and what can be read. The
 * rows of Growing are scripts of taps and expectations, run one by one against the shared
 * ScriptedWorld. The last test opens the tree's panel at a PlainDesk on the server of the other
 * fixture.
 */
using OrrinKRAE.Server.Tests;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>Rain, which has grown to 30 by now, and is everybody's.</summary>
public sealed class SaplingTests(ScriptedWorld world, ServerFixture harbour)
    : IClassFixture<ScriptedWorld>, IClassFixture<ServerFixture>
{
    private const int Rain = 200032;

    /// <summary>
    /// The last row shows all states of a step at growth 30: those at 10 and 30 are completed, the
    /// one at 60 is under way, and the one at 100 stays locked until 60 is reached.
    /// </summary>
    public static readonly Rows<Row> Growing = new()
    {
        At(Meeting(Rain)).Tap("Water it").Says(MessageId.WaterSapling, new WateringSaplingReq { SaplingId = Rain }),
        At(Meeting(Rain)).Tap("Hang up your sign").Says(MessageId.SelectSapling, new SelectSaplingReq { SaplingId = Rain }),
        At(Meeting(Rain)).Tap("See how it grows").Reads("| Rain | 30 |"),
        At(Meeting(Rain), AllIsGone).Tap("See how it grows").Reads("Nobody waters this sapling yet."),
        At(Meeting(Rain)).Tap("See how it grows").SeesChosen("Care List").Tap("Sapling Status").SeesChosen("Sapling Status"),
        At(Meeting(Rain)).Tap("See how it grows").Reads("Rain").Tap("Sapling Status")
            .Reads("| 30/10 | Completed | Up to your knee | 30/30 | Completed | A place for a bird | 30/60 | Shade for two "
                + "| 30/100 | Unlocks when Growth reaches 60. |"),
    };

    [Theory, MemberData(nameof(Growing))]
    public Task A_sapling_grows(Words row) => Growing[row].TryAsync(world);

    [Fact]
    public async Task Saplings_keep_to_what_was_agreed_on()
    {
        using PlainDesk desk = await PlainDesk.SitAsync(harbour, "Gardener");
        desk.Open(new AdventureTreePanel(desk.Game));
        desk.Desk.Tap("Choose");
        desk.Look();
        desk.End();
    }
}
