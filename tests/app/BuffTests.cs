using Google.Protobuf;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Life;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

public sealed class BuffTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    public static readonly Rows<Row> Orders = new()
    {
        At(Main).Tap("BuffSelect_DragBtn").Then(AnotherEffectEnds).Tap("Delete_Btn")
            .Says(MessageId.RemoveBuff, new ClientRemoveBuffReq { BuffGuid = 7 }),
        Plainly(Main).Tap("7").Then(AnotherEffectEnds).Tap("Yes")
            .Says(MessageId.RemoveBuff, new ClientRemoveBuffReq { BuffGuid = 7 }),
        At(Main).Tap("BuffSelect_DragBtn", "Delete_Btn").Says(MessageId.RemoveBuff, new ClientRemoveBuffReq { BuffGuid = 7 }),
        Plainly(Main).Tap("7", "Yes").Says(MessageId.RemoveBuff, new ClientRemoveBuffReq { BuffGuid = 7 }),
        At(Main, Refused).Tap("BuffSelect_DragBtn", "Delete_Btn").Answered().Tap("Delete_Btn")
            .Says(MessageId.RemoveBuff, new ClientRemoveBuffReq { BuffGuid = 7 }),
    };

    public static readonly Rows<Row> Words = new()
    {
        At(Main).Tap("BuffSelect_DragBtn").Then(HerFeetAreQuicker).Reads("Quick Feet x9"),
        At(Main).Tap("BuffSelect_DragBtn").Reads("Quick Feet x7"),
        At(Main).Tap("BuffSelect_DragBtn").Reads("2h29m"),
    };

    public static readonly Rows<Row> Offers = new()
    {
        At(Main).Tap("BuffSelect_DragBtn").Then(BensFeetAreQuicker).IsNotOffered("Quick Feet x9"),
        At(Main).Tap("BuffSelect_DragBtn").Reads("Well Fed x6").Then(AnotherEffectEnds).IsNotOffered("Well Fed x6"),
    };

    [Theory, MemberData(nameof(Orders))]
    public Task The_server_hears_what_one_says(Words row) => Orders[row].TryAsync(world);

    [Theory, MemberData(nameof(Words))]
    public Task One_reads_how_it_is(Words row) => Words[row].TryAsync(world);

    [Theory, MemberData(nameof(Offers))]
    public Task What_cannot_be_is_not_offered(Words row) => Offers[row].TryAsync(world);

    private static Turn HerFeetAreQuicker => Feet(Ann);

    private static Turn BensFeetAreQuicker => Feet(Ben);

    private static Turn AnotherEffectEnds => Told(MessageId.AttributeChange,
        new AOIAttrChange { EntityUuid = Ann, BuffInfo = new AoIBuffInfo { RemoveBuffs = { 6 } } });

    private static Turn Feet(int who) => Told(MessageId.AttributeChange, new AOIAttrChange
    {
        EntityUuid = (ulong)who, BuffInfo = new AoIBuffInfo
        { AddBuffs = { new BuffInfo { BuffGuid = who == Ben ? 8 : 7, ConfigId = 6005, SourceId = Ann, PileCount = 9 } } }
    });
}
