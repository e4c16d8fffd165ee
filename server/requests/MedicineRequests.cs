using Proxa;

namespace OrrinKRAE.Server;

/// <summary>
/// Whoever strikes has no hand free for his bag: when he gets weak he eats and drinks by himself. That takes longer than to do it
/// on purpose, and whoever doesn't strike back gets nothing.
/// </summary>
public sealed class MedicineRequests(World world, ItemRequests items)
{
    private const int StrikesWithin = 5000, EatsAfter = 3000, DrinksAfter = 11_000;

    public void Offer(RequestTable table)
    {
        world.Fought += Tend;
        table.On<MedicinesAutoUseSetReq>(MessageId.SetMedicines, ChooseMedicines);
    }

    private void ChooseMedicines(Player player, MedicinesAutoUseSetReq request)
    {
        Medicines medicines = request.Type == MedicineAutoUseType.Sp ? player.Character.ForSpirit : player.Character.ForLife;
        MedicinesAutoUse wish = request.SetData ?? new();
        if (request.OpType == MedicineAutoUseOpType.Switch)
            medicines.On = wish.IsOpen;
        else if (request.OpType == MedicineAutoUseOpType.Thresholds)
            medicines.Below = Math.Clamp(wish.Condition, 0, 100);
        else if (request.OpType == MedicineAutoUseOpType.Medicine)
            medicines.Items = [.. wish.ItemEntrys.Distinct().Where(item => world.Rules.Item(item) is not null)];
        player.Records.Send(MessageId.SyncItems);
        player.Link.Send(MessageId.SetMedicines,
            new MedicinesAutoUseSetResp { Type = request.Type, SetData = medicines.Describe() });
    }

    private void Tend(Player player)
    {
        long rested = World.Now - player.Character.ItemsReadyAt;
        if (World.Now - player.LastBlow > StrikesWithin || rested < EatsAfter)
            return;
        bool eats = Take(player, player.Character.ForLife, player.Hp, Attributes.MaxHp, item => item.Hp);
        if (!eats && rested >= DrinksAfter)
            Take(player, player.Character.ForSpirit, player.Sp, Attributes.MaxSp, item => item.Sp);
    }

    /// <summary>Takes the least that helps, or the best there is. Says whether there was anything.</summary>
    private bool Take(Player player, Medicines medicines, long has, int most, Func<ItemRule, int> good)
    {
        long enough = player.Attribute(most) * medicines.Below / 100;
        if (!medicines.On || has >= enough)
            return false;
        ItemRule[] helps = [.. player.Character.Bag.Where(stack => !stack.Locked).Select(stack => world.Rules.Item(stack.Item))
            .OfType<ItemRule>().Where(item => good(item) > 0 && MayTake(player, medicines, item)).OrderBy(good)];
        if ((Array.Find(helps, item => has + good(item) >= enough) ?? helps.LastOrDefault()) is not { } chosen)
            return false;
        Stack piece = player.Character.Bag.First(stack => stack.Item == chosen.Id && !stack.Locked);
        if (items.Use(player, new ItemUseReq { ItemGuid = piece.Guid, ItemCount = 1 }).Code != 0)
            return false;
        if (!player.KnowsMedicines)
            ChatRequests.Tell(player, $"You grew weak and took 1\u00A0×\u00A0{chosen.Name}. In a fight that happens by itself.");
        return player.KnowsMedicines = true;
    }

    /// <summary>What is rare, or wanted for a quest, is not eaten by accident.</summary>
    private bool MayTake(Player player, Medicines medicines, ItemRule item) => !player.Quests.AsksFor(item.Id)
        && (medicines.Items.Length > 0 ? medicines.Items.Contains(item.Id)
            : world.Rules.Wares.Exists(ware => ware.Item == item.Id && ware.Limit == 0));
}
