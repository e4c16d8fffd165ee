/*
 * Checks over the wire that what a player sets for eating in a fight outlives a restart of the
 * server: one visit sends the settings piece by piece, and a second one reads them back.
 */
using System.Text.Json.Nodes;
using Proxa;

namespace OrrinKRAE.Server.Tests;

/// <summary>Jobs, skills and what one wears and rides, over the wire.</summary>
public sealed class GrowthTests(ServerFixture server) : IClassFixture<ServerFixture>
{
    private const int Warden = 1001, Stormwarden = 1003, Whack = 1001, PuddleSplash = 1003, CrescentCut = 1101, StandFast = 1104;
    private const int Staff = 412, Shield = 422;

    [Fact]
    public async Task What_one_eats_in_a_fight_is_remembered()
    {
        const int Tea = 302;
        using (Visitor una = await Visitor.ComeAsync(server.Address, "Una"))
        {
            // The parts go out one at a time, and none may wipe out another: the request with the
            // tea says nothing of the 50.
            foreach (var (part, wish) in new Dictionary<MedicineAutoUseOpType, MedicinesAutoUse>
            {
                [MedicineAutoUseOpType.Switch] = new(), [MedicineAutoUseOpType.Thresholds] = new() { Condition = 50 },
                [MedicineAutoUseOpType.Medicine] = new() { ItemEntrys = { Tea } },
            })
                Assert.Equal(0, (await una.Client.RequestAsync(MessageId.SetMedicines,
                    new MedicinesAutoUseSetReq { Type = MedicineAutoUseType.Hp, OpType = part, SetData = wish })).Code);
        }
        server.Restart();
        using Visitor again = await Visitor.ComeAsync(server.Address, "Una");
        MedicinesAutoUseSet kept = again.World.Player.Bag.Value.MedicinesAutoUse;
        Assert.Equal(new MedicinesAutoUse { Condition = 50, ItemEntrys = { Tea } }, kept.HpConfig);
        // Nothing was sent for Sp, so it has to be open still, although Hp was switched off by the
        // empty wish.
        Assert.True(kept.SpConfig.IsOpen);
    }

    private static JsonObject Piece(int guid, int item, bool locked = false) =>
        new() { ["Guid"] = guid, ["Item"] = item, ["Count"] = 1, ["Locked"] = locked };
}
