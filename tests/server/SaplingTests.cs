/*
 * Tests watering by table rows at the harbour, the list of carers through request tables, and both
 * again on a running server with one visitor near the tree and one far off. Each sapling takes a
 * player's water once a day, and the day's list of watered saplings decides whether it is still
 * thirsty.
 */
using Google.Protobuf;
using Proxa;
using static OrrinKRAE.Server.Tests.Situations;

namespace OrrinKRAE.Server.Tests;

/// <summary>Young trees, and who waters them.</summary>
public sealed class SaplingTests(Harbour harbour, ServerFixture server) : AtHarbour(harbour), IClassFixture<ServerFixture>
{
    /// <summary>
    /// Steps joined with + run from left to right, so Yesterday comes last to make the watering a
    /// thing of the day before. "Watered +1" means the day's list grew from one to two. On a new
    /// day the old entry goes and one comes, so the count stays at one and isn't mentioned. A
    /// running quest 109 lets a second watering through, but without tickets.
    /// </summary>
    public static readonly Rows<Deal> Watering = new()
    {
        { "water for another sapling", Beside(ThisSapling) + Watered(OtherSapling),
            Water(ThisSapling), "Raffle Ticket +2, watered +1" },
        { "water after water", Beside(ThisSapling) + Watered(ThisSapling), Water(ThisSapling), "NotThirsty" },
        { "more water for a favour", Beside(ThisSapling) + Watered(ThisSapling) + Quest(109, TaskState.Running),
            Water(ThisSapling), "quest 109: Finish" },
        { "water on a new day", Beside(ThisSapling) + Watered(ThisSapling) + Yesterday, Water(ThisSapling), "Raffle Ticket +2" },
        { "water from afar", Beside(Fennel), Water(ThisSapling), "TooFar" },
    };

    public static readonly Rows<Told> Lines = new()
    {
        { "Care List. Now it would like some water.", Beside(ThisSapling), Choose(ThisSapling) },
        { "The sapling drinks the whole can", Beside(ThisSapling), Water(ThisSapling) },
    };

    [Theory, MemberData(nameof(Watering))]
    public void A_sapling_takes_water_once_a_day(Words row) => Try(Watering[row]);

    [Theory, MemberData(nameof(Lines))]
    public void He_is_told_what_has_become_of_his_wish(Words row) => Try(Lines[row]);

    [Fact]
    public void Whoever_waters_most_stands_first_at_the_sapling()
    {
        Player player = Bring();
        Beside(OtherSapling)(player);
        Ask(player, Choose(OtherSapling));
        Ask(player, Water(OtherSapling));
        Store.Commit();
        // The second table is new and has empty Sessions, but shares the World. Both must give the
        // same list, so it can't depend on what a table or its sessions remember.
        foreach (RequestTable server in (RequestTable[])[Harbour.Requests, new RequestTable(World, new Sessions())])
        {
            server.Run(player.Link, MessageId.SaplingData, new GetSaplingDataReq { SaplingId = OtherSapling }.ToByteArray());
            var carers = Told<GetSaplingDataRes>(player, MessageId.SaplingData).SaplingDataList;
            // One watering counts 4, which puts the player between carers with 6 and 3: the order
            // goes by the count, not by who came last.
            Assert.Equal([6, 4, 3], carers.Select(carer => carer.WateringCount));
            Assert.Equal(player.Id, carers[1].AdventureId);
        }
    }

    [Fact]
    public async Task All_see_who_has_watered_a_tree()
    {
        // Puts the gardener within reach of the tree, while the other visitor stays where
        // newcomers begin.
        await server.PrepareAsync("Gardener", gardener => (gardener["X"], gardener["Z"]) = (53, 87));
        using Visitor gardener = await Visitor.ComeAsync(server.Address, "Gardener"),
            far = await Visitor.ComeAsync(server.Address, "Faraway");
        static async Task<int> WaterAsync(Visitor who) => (await who.Client.RequestAsync(MessageId.WaterSapling,
            new WateringSaplingReq { SaplingId = OtherSapling })).Code;
        // Asked by the one who is too far away to water: seeing the list needs no nearness.
        async Task<IReadOnlyList<AdventureGroupSaplingData>> CarersAsync() =>
            (await far.Client.QueryAsync<GetSaplingDataRes>(MessageId.SaplingData,
                new GetSaplingDataReq { SaplingId = OtherSapling })).Reply!.SaplingDataList;
        Assert.Equal<Why>(Refusal.TooFar, await WaterAsync(far));
        // Other tests may share this server, so the count is compared with what was there before,
        // not with a fixed number.
        int before = (await CarersAsync()).Sum(group => group.WateringCount);
        Assert.Equal<Why>(0, await WaterAsync(gardener));
        Assert.Equal<Why>(Refusal.NotThirsty, await WaterAsync(gardener));
        var carers = await CarersAsync();
        // Only 4 more, although the gardener asked twice: the refused watering adds nothing.
        Assert.Equal(before + 4, carers.Sum(group => group.WateringCount));
        Assert.Contains(carers, group => group is { Name: "Gardener", WateringCount: 4 });
    }

    /// <summary>
    /// Writes the sapling into the day's list without a request, so the row starts with no tickets
    /// gained from it.
    /// </summary>
    private static Action<Player> Watered(int sapling) => Today(day => day.Watered.Add(sapling));

    private static Wished Water(int sapling) => new(MessageId.WaterSapling, new WateringSaplingReq { SaplingId = sapling });

    private static Wished Choose(int sapling) => new(MessageId.SelectSapling, new SelectSaplingReq { SaplingId = sapling });
}
