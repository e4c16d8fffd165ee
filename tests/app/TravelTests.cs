using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

public sealed class TravelTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    private const int Vezoz = 2009, Gate = 4001;

    public static readonly Rows<Row> Words = new()
    {
        At(Meeting(Vezoz)).Tap("Pebble Harbour").Reads("already here"),
        At(Meeting(Vezoz)).Reads("Clover Meadow").Then(IsElsewhere).Tap("Clover Meadow").Reads("already here"),
        At("UI_Sys_BigMapPanel").Reads("| Pebble Harbour | ... | 3 | 4 |"),
        At("UI_Sys_RozodMapPanel").Tap("Clover Meadow").Reads("Talk to"),
        Plainly(Meeting(Vezoz)).Tap("Teleport")
            .Reads("| Vezoz Teleport | Close | Pebble Harbour\n(here) | Clover Meadow | Whisper Wood |"),
    };

    public static readonly Rows<Row> Orders = new()
    {
        At(Meeting(Gate), Hunting).Says(MessageId.NpcInteraction, Beside(8)),
        At(Meeting(Vezoz), Hunting).Tap("Clover Meadow")
            .Says(MessageId.NpcInteraction, new NpcInteractionReq(Asked(Interaction.Teleport, to: 102)) { Pos = new Vec3() }),
        At(Meeting(Vezoz)).Tap("Clover Meadow").Says(MessageId.NpcInteraction, Asked(Interaction.Teleport, to: 102)),
        At(Meeting(Vezoz)).Tap("Pebble Harbour").SaysNothing(),
        At(Meeting(Vezoz)).Then(NobodyAnswers).Tap("Clover Meadow", "Whisper Wood").Then(AllIsAnswered)
            .Says(new Wish(MessageId.NpcInteraction, Asked(Interaction.Teleport, to: 102)),
                new Wish(MessageId.NpcInteraction, Asked(Interaction.Teleport, to: 103))),
        Plainly(Meeting(Vezoz)).Tap("Teleport", "Clover Meadow")
            .Says(MessageId.NpcInteraction, Asked(Interaction.Teleport, to: 102)),
    };

    [Theory, MemberData(nameof(Words))]
    public Task One_reads_how_it_is(Words row) => Words[row].TryAsync(world);

    [Theory, MemberData(nameof(Orders))]
    public Task The_server_hears_what_one_says(Words row) => Orders[row].TryAsync(world);
}
