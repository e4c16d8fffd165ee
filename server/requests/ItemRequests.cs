/*
 * Handles what a player does with the things in his bag: use, wear, sort, break up, and refine the
 * weapon in his hand. Each method checks before it changes anything and returns a refusal code, 0
 * for success, some with words for the message. Use is the widest path: it works out how many
 * pieces do good, takes them, applies each effect the rule names and then tells the game. Refining
 * branches off from it, and fights call it too when a player takes medicine by himself.
 */
using Proxa;

namespace OrrinKRAE.Server;

/// <summary>Using, wearing, arranging and breaking up things.</summary>
public sealed class ItemRequests(World world)
{
    private const int UseEveryMs = 1000, Hand = Outfit.Hand, MostSteps = 10;

    /// <summary>All who stand there see what he puts on: that is work for everybody.</summary>
    private readonly RateLimit _fittings = new(1, TimeSpan.FromMilliseconds(250));

    private Rules Rules => world.Rules;

    public void Offer(RequestTable table)
    {
        table.Ask<ItemUseReq>(MessageId.UseItem, Use);
        table.Ask<EquipItemOprReq>(MessageId.EquipItem, Wear);
        table.Ask<ArrangeItemReq>(MessageId.ArrangePack, Arrange);
        table.Ask<ItemDecomposeReq>(MessageId.DecomposeItem, TakeApart);
    }

    /// <summary>
    /// Takes the stacks of one pack out of the bag and puts them back at its end, in the order of
    /// the rules, filling up stacks on the way. The sorted array must be complete before anything
    /// is removed, since it is read from the same list.
    /// </summary>
    private int Arrange(Player player, ArrangeItemReq request)
    {
        List<Stack> bag = player.Character.Bag;
        // The sort is stable, so stacks of one item keep their order. An item the rules don't know
        // gets -1 and comes first.
        Stack[] sorted = [.. bag.Where(stack => player.Bag.PackOf(stack) == request.PackType)
            .OrderBy(stack => Rules.Items.FindIndex(item => item.Id == stack.Item))];
        bag.RemoveAll(sorted.Contains);
        foreach (Stack stack in sorted)
        {
            // As much as fits goes onto the stack before it, if that is as free.
            if (bag.LastOrDefault() is { } before
                && (before.Item, before.Bound, before.Locked) == (stack.Item, stack.Bound, stack.Locked)
                && Rules.Item(stack.Item) is { } item)
            {
                // With room for 99, 90 before and 20 here, 9 move over and 11 stay as a stack of
                // their own. With only 5 here all move, and the empty stack isn't put back. The
                // lower bound 0 keeps an overfull stack from giving pieces away backwards.
                int more = Math.Clamp(item.Stack - before.Count, 0, stack.Count);
                before.Count += more;
                stack.Count -= more;
            }
            if (stack.Count > 0)
                bag.Add(stack);
        }
        player.Records.Send(MessageId.SyncItems);
        return 0;
    }

    /// <summary>
    /// All checks run over the whole request before the first piece is taken, so a refusal costs
    /// nothing.
    /// </summary>
    private (int, string[]) TakeApart(Player player, ItemDecomposeReq request)
    {
        long worth = 0;
        foreach (var (guid, count) in request.DecomposeItem)
        {
            if (player.Character.Bag.Find(stack => stack.Guid == guid) is not { } stack || count < 1 || count > stack.Count)
                return (Refusal.NotOwned, []);
            // The division rounds down for each stack, not for the sum. A thing without a rule
            // adds nothing.
            worth += (Rules.Item(stack.Item)?.Price ?? 0L) * count / SharedRules.Scrap;
        }
        // An empty request passes the loop above untouched and would still earn the least payment
        // below.
        if (request.DecomposeItem.Count == 0)
            return (Refusal.NotOwned, []);
        if (player.Character.Bag.Exists(stack => stack.Locked && request.DecomposeItem.ContainsKey(stack.Guid)))
            return (Refusal.Locked, []);
        if (player.Character.Bag.Exists(stack => request.DecomposeItem.TryGetValue(stack.Guid, out int count)
            && player.Bag.CountOf(stack.Item) - count < player.Quests.WillTake(stack.Item)))
            return (Refusal.StillNeeded, []);
        // Find can't miss here: the first loop has found each guid, and a map holds no guid twice.
        foreach (var (guid, count) in request.DecomposeItem)
            player.Bag.Take(player.Character.Bag.Find(stack => stack.Guid == guid)!, count);
        // Even worthless things bring 1, and the upper bound keeps the cast to int from
        // overflowing.
        player.Give([new(SharedRules.Zeze, (int)Math.Clamp(worth, 1, int.MaxValue))]);
        return (0, []);
    }

    /// <summary>
    /// Refusals come first, and from the cooldown on the use counts. The code is 0 if something was
    /// used; About holds words for the message. MedicineRequests calls this as well, so a change
    /// here also changes what happens in fights.
    /// </summary>
    public (int Code, string[] About) Use(Player player, ItemUseReq request)
    {
        if (player.Dead)
            return (Refusal.WhenDead, []);
        if (player.Character.Bag.Find(stack => stack.Guid == request.ItemGuid) is not { } stack
            || Rules.Item(stack.Item) is not { } item)
            return (Refusal.NotOwned, []);
        // More than does any good stays in the bag.
        int most = item.Scene > 0 || item.Toy is not null || item is { Mount: > 0, MountHours: 0 } ? 1
            : item.Hp + item.Sp > 0 ? Wanted(player, item)
            : Rules.Buffs.Find(buff => buff.Id == item.Buff) is { } effect
                ? Math.Max(1, effect.Most - (player.Buffs.Find(buff => buff.Id == effect.Id)?.Count ?? 0)) : stack.Count;
        if (!item.Usable)
            return (Refusal.NotUsable, [$"{item.Id}"]);
        if (player.Level < item.Level)
            return NotBefore(item);
        if (World.Now < player.Character.ItemsReadyAt)
            return (Refusal.NotYet, []);
        // Refining picks its own stones and returns here, so it waits for the cooldown but doesn't
        // start one.
        if (item.Refines)
            return Refine(player, item);
        // Wanted gives 0 when neither life nor spirit is missing. This must stay before the Clamp
        // below, which throws if its upper bound is under 1.
        if (most <= 0)
            return (Refusal.NotHungry, []);
        // A mount he has for good is refused only if the item holds nothing else; otherwise the
        // gifts are still worth having.
        if (item is { Mount: > 0, Holds.Length: 0 } && player.Stable.OwnsForGood(item.Mount))
            return (Refusal.OwnMount, []);
        // The toy plays before anything is taken from the bag, so one that refuses isn't used up.
        if (item.Toy is { } toy && Toys.Play(player, toy) is var refusal and not 0)
            return (refusal, []);
        // Asking for 10 when 3 do good and 5 are there uses 3; asking for 0 uses 1.
        int count = Math.Clamp(request.ItemCount, 1, Math.Min(most, stack.Count));
        // MedicineRequests measures its own, longer waits from this same time.
        player.Character.ItemsReadyAt = World.Now + UseEveryMs;
        if (!item.Stays)
            player.Bag.Take(stack, count);
        if (item.Hp > 0)
            Fights.Heal(player, player, (long)item.Hp * count);
        if (item.Sp > 0)
        {
            player.Sp = Math.Min(player.Attribute(Attributes.MaxSp), player.Sp + (long)item.Sp * count);
            player.Scene.TellFigures(player, Attributes.Sp);
        }
        for (int i = 0; i < count && item.Buff > 0; i++)
            Fights.AddBuff(player, item.Buff, player.Id);
        if (item.Holds.Length > 0)
            player.Give(item.Holds.Select(gift => gift with { Count = gift.Count * count }));
        if (item.Mount > 0 && !player.Stable.OwnsForGood(item.Mount))
        {
            // Lent time adds up: with 2 hours left, an item of 3 hours makes 5. If the old loan
            // has run out, counting starts now. An item with 0 hours gives the mount for good.
            long from = Math.Max(World.Time, player.Character.LentMounts.GetValueOrDefault(item.Mount));
            player.Character.LentMounts[item.Mount] =
                item.MountHours == 0 ? Character.ForGood : from + item.MountHours * 3600000L * count;
            player.Records.Send(MessageId.SyncMounts);
            ChatRequests.Tell(player, "Your mount is there. Choose it among your mounts.");
        }
        player.BagChanged();
        player.Link.Send(MessageId.ItemCooldown, new CdData());
        if (item.Scene > 0)
        {
            SceneRule home = Rules.Scene(item.Scene);
            // The journey starts only after this method has returned its answer, not in the middle
            // of the request.
            world.After(50, () => world.Travel(player, home.Entry, home.Start[0], home.Start[1]));
        }
        return (0, []);
    }

    /// <summary>A bare number would be read as a thing.</summary>
    private static (int, string[]) NotBefore(ItemRule item) => (Refusal.NeedLevel, [$"level {item.Level}"]);

    /// <summary>So many of it make him whole again.</summary>
    private static int Wanted(Player player, ItemRule item)
    {
        // Rounds up: 250 missing at 100 each takes 3. An item that doesn't restore this value
        // counts 0, which also avoids dividing by zero.
        static long Pieces(long missing, int each) => each > 0 ? (missing + each - 1) / each : 0;
        // The larger number wins, so both get full: 3 for life and 1 for spirit means 3.
        return (int)Math.Max(Pieces(player.Attribute(Attributes.MaxHp) - player.Hp, item.Hp),
            Pieces(player.Attribute(Attributes.MaxSp) - player.Sp, item.Sp));
    }

    /// <summary>
    /// Makes the weapon in his hand one step better. Each step takes one stone more than the one before, of whatever kind.
    /// </summary>
    private (int, string[]) Refine(Player player, ItemRule stone)
    {
        Character character = player.Character;
        // Steps are kept for the hand, not for the weapon, so another weapon has them too. The
        // step is also the price: the fourth takes 4 stones, and all ten together take 55.
        int step = character.Refined.GetValueOrDefault(Hand) + 1;
        if (!character.Worn.TryGetValue(Hand, out Stack? weapon))
            return (Refusal.EmptyHand, []);
        if (step > MostSteps)
            return (Refusal.BestAlready, []);
        // Locked stones don't count. The kind he used stands first, and others only fill up what
        // is lacking.
        Stack[] stones = [.. character.Bag.Where(stack => !stack.Locked && Rules.Item(stack.Item) is { Refines: true })
            .OrderBy(stack => stack.Item == stone.Id ? 0 : 1)];
        // A bare number would be read as a thing.
        if (stones.Sum(stack => stack.Count) < step)
            return (Refusal.MoreStones, [$"{step} stones"]);
        player.Bag.Take(stones, step);
        character.Refined[Hand] = step;
        player.BagChanged();
        player.Records.Send(MessageId.SyncEquipment);
        player.ShowStrength();
        ChatRequests.Tell(player, $"{Rules.Item(weapon.Item)?.Name} +{step}: it hits harder. Whatever you hold later will, too.");
        return (0, []);
    }

    /// <summary>
    /// Anything but the order to take off is treated as putting on. The piece must be in the bag
    /// and have a Part. The rate limit is keyed by player and piece, so changing several different
    /// pieces at once isn't held up.
    /// </summary>
    private (int, string[]) Wear(Player player, EquipItemOprReq request)
    {
        int refusal;
        if (request.Opr == EquipItemOprType.EquipOprTypeUnEquip)
            refusal = player.Outfit.TakeOff(request.ItemGUID);
        else if (player.Character.Bag.Find(stack => stack.Guid == request.ItemGUID) is not { } piece
            || Rules.Item(piece.Item) is not { Part: > 0 } item)
            refusal = Refusal.NotOwned;
        else if (player.Level < item.Level)
            return NotBefore(item);
        else
            refusal = _fittings.Allows($"{player.Id} {piece.Guid}") ? player.Outfit.PutOn(piece, item) : Refusal.NotYet;
        // Others are shown the outfit only if it really changed.
        if (refusal == 0)
        {
            player.BagChanged();
            player.Outfit.Show();
        }
        return (refusal, []);
    }
}
