using System.Text.Json.Nodes;
using Proxa;

namespace OrrinKRAE.Server.Tests;

/// <summary>Jobs, skills and what one wears and rides, over the wire.</summary>
public sealed class GrowthTests(ServerFixture server) : IClassFixture<ServerFixture>
{
    private const int Warden = 1001, Stormwarden = 1003, Whack = 1001, PuddleSplash = 1003, CrescentCut = 1101, StandFast = 1104;
    private const int Staff = 412, Shield = 422;

    [Fact]
    public async Task A_novice_takes_a_job_and_learns_with_the_points_of_each_rank()
    {
        await server.PrepareAsync("Ada", character =>
        {
            (character["Level"], character["JobLevel"]) = (10, 9);
            character["RankPoints"] = new JsonObject { ["1"] = 1, ["2"] = 1 };
        });
        using (Visitor early = await Visitor.ComeAsync(server.Address, "Ada"))
            Assert.Equal(Refusal.JobNotReady, (await early.Client.ChangeJobAsync(Warden)).Code);
        server.Restart("Ada", character => character["JobLevel"] = 10);

        using Visitor ada = await Visitor.ComeAsync(server.Address, "Ada");
        Assert.Equal(Refusal.NotHere, (await ada.Client.ChangeJobAsync(Stormwarden)).Code);
        Assert.Equal(0, (await ada.Client.ChangeJobAsync(Warden)).Code);
        await ada.UntilAsync(world => world.Player.Career == Warden && world.Player.SkillLevel(CrescentCut) == 1,
            "she is still a novice");
        int[] Bar() => [.. ada.World.Player.CurrentSkillPlan!.ManualLoadSkill.Select(skill => skill.SkillId)];
        Assert.True(Bar()[0] == Whack && Bar().Contains(CrescentCut), "what she is used to has moved, or the new is missing");

        Assert.Equal(0, (await ada.Client.SetSkillLevelsAsync(0, [new(StandFast, 1)])).Code);
        await ada.UntilAsync(_ => Bar().Contains(StandFast), "what is new can't be used");
        Assert.Equal(Refusal.NoPoints, (await ada.Client.SetSkillLevelsAsync(0, [new(StandFast, 2)])).Code);
        Assert.Equal(0, (await ada.Client.SetSkillLevelsAsync(0, [new(PuddleSplash, 1)])).Code);
    }

    [Fact]
    public async Task What_one_eats_in_a_fight_is_remembered()
    {
        const int Tea = 302;
        using (Visitor una = await Visitor.ComeAsync(server.Address, "Una"))
        {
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
        Assert.True(kept.SpConfig.IsOpen);
    }

    private static JsonObject Piece(int guid, int item, bool locked = false) =>
        new() { ["Guid"] = guid, ["Item"] = item, ["Count"] = 1, ["Locked"] = locked };
}
