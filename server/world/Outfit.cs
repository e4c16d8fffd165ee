using Proxa;

namespace OrrinKRAE.Server;

/// <summary>What a player wears, and where.</summary>
public sealed class Outfit(Player player)
{
    public const int Hand = (int)EquipGridType.MainHand;

    private Character Character => player.Character;

    private Rules Rules => player.Scene.World.Rules;

    /// <summary>Puts on a piece from the bag; what was there before goes into it. Gives 0, or why not.</summary>
    public int PutOn(Stack piece, ItemRule item)
    {
        int grid = GridFor(item), other = OtherHand(item);
        if (Character.Worn.ContainsKey(grid) && Character.Worn.ContainsKey(other) && !player.Bag.Fits(new Gift(piece.Item, 1)))
            return Refusal.BagFull;
        Character.Bag.Remove(piece);
        foreach (int place in (ReadOnlySpan<int>)[grid, other])
        {
            if (!Character.Worn.Remove(place, out Stack? old))
                continue;
            Character.Bag.Add(old);
            ChatRequests.Tell(player, $"You put {Rules.Item(old.Item)?.Name} into your bag.");
        }
        Character.Worn[grid] = piece;
        return 0;
    }

    public int TakeOff(long guid)
    {
        var (grid, worn) = Character.Worn.FirstOrDefault(pair => pair.Value.Guid == guid);
        if (worn is null)
            return Refusal.NotOwned;
        if (!player.Bag.Fits(new Gift(worn.Item, 1)))
            return Refusal.BagFull;
        Character.Worn.Remove(grid);
        Character.Bag.Add(worn);
        return 0;
    }

    /// <summary>
    /// Puts on what he was given, where nothing is worn or a lesser piece of the same kind. What his job fights best with takes
    /// the place of everything else, and nobody is armed for another job.
    /// </summary>
    public bool Accept(ItemRule item)
    {
        bool GivesWay(int place) => !Character.Worn.TryGetValue(place, out Stack? worn)
            || (Rules.Item(worn.Item) is { } old && ((IsBestWith(item) && !IsBestWith(old))
                || (old.Price < item.Price && AreAlike(old, item))));
        // Whoever has something to be seen on his head chooses the next himself.
        if (item.Grid == ItemRule.LeftGrid && item.Looks.Count > 0 && Worn().Any(worn => AreAlike(worn, item)))
            return false;
        int other = OtherHand(item);
        // A shield alone strikes nobody.
        if (player.Level < item.Level || !Suits(item) || other == Hand || !GivesWay(GridFor(item)) || !GivesWay(other))
            return false;
        return Character.Bag.FindLast(stack => stack.Item == item.Id) is { } piece && PutOn(piece, item) == 0;
    }

    /// <summary>Whoever has his first job takes up what he carries for it.</summary>
    public void Rearm() => TakeUp(IsBestWith);

    /// <summary>Whoever has grown puts on what he was too small for.</summary>
    public void Grow(int from) => TakeUp(item => item.Part > 0 && item.Level > from && item.Level <= player.Level);

    private void TakeUp(Func<ItemRule, bool> which)
    {
        ItemRule[] taken = [.. Character.Bag.Select(stack => Rules.Item(stack.Item)).OfType<ItemRule>().Where(which)
            .OrderBy(item => item.Part).ThenByDescending(item => item.Price).ToArray().Where(Accept)];
        if (taken.Length == 0)
            return;
        ChatRequests.Tell(player, $"You put on: {string.Join(", ", taken.Select(item => item.Name))}.");
        player.BagChanged();
        Show();
    }

    /// <summary>
    /// Gives presents. Nobody should regret what he has bought for himself: where one of them takes its place, the shop pays it
    /// back. He keeps it, too.
    /// </summary>
    public void Present(IEnumerable<Gift> gifts)
    {
        ItemRule[] wore = [.. Worn()];
        player.Give(gifts);
        ItemRule[] spare = [.. wore.Except(Worn()).Where(IsOnlySold)];
        if (spare.Length == 0)
            return;
        player.Give([new Gift(SharedRules.Zeze, spare.Sum(item => item.Price))], seen: true);
        ChatRequests.Tell(player,
            $"The shop pays back what you gave for your {string.Join(" and ", spare.Select(item => item.Name))}.");
    }

    private IEnumerable<ItemRule> Worn() => Character.Worn.Values.Select(piece => Rules.Item(piece.Item)).OfType<ItemRule>();

    private bool IsOnlySold(ItemRule item) => Rules.Wares.Exists(ware => ware.Item == item.Id)
        && !Rules.Quests.Exists(quest => quest.Award.Any(gift => gift.Item == item.Id));

    /// <summary>Nobody's job is against it. A novice tries everything.</summary>
    public bool Suits(ItemRule item) => item.Job == 0 || IsBestWith(item) || Rules.Job(Character.Job).Parent == 0;

    public bool IsBestWith(ItemRule item) => item.Job != 0 && Rules.HasBeen(Character.Job, item.Job);

    /// <summary>Others see it, and he is as strong as it makes him.</summary>
    public void Show()
    {
        player.Records.Send(MessageId.SyncEquipment);
        player.ShowChange(EntityBase.Types.NotifyType.All);
        player.ShowStrength();
    }

    /// <summary>
    /// The place that a piece belongs to, whatever the request says. There are two for small things, but nobody wears two hats.
    /// Where both are taken by others, the lesser one goes.
    /// </summary>
    private int GridFor(ItemRule item)
    {
        if (item.Grid != ItemRule.LeftGrid)
            return item.Grid;
        ItemRule? Worn(int side) => Character.Worn.TryGetValue(side, out Stack? worn) ? Rules.Item(worn.Item) : null;
        int[] sides = [ItemRule.LeftGrid, ItemRule.RightGrid];
        return Array.Find(sides, side => Worn(side) is { } worn && AreAlike(worn, item)) is not 0 and var same ? same
            : sides.MinBy(side => Worn(side)?.Price ?? -1);
    }

    /// <summary>One takes the place of the other: hat for hat, charm for charm.</summary>
    private static bool AreAlike(ItemRule one, ItemRule other) =>
        one.Part == other.Part && one.Looks.Keys.SequenceEqual(other.Looks.Keys);

    /// <summary>What takes both hands leaves none for a shield, and a shield none for it. 0 when neither is the case.</summary>
    private int OtherHand(ItemRule item) => item.Part == ItemRule.BothHands ? ItemRule.ShieldGrid
        : item.Grid == ItemRule.ShieldGrid && Character.Worn.TryGetValue(Hand, out Stack? held)
            && Rules.Item(held.Item)?.Part == ItemRule.BothHands ? Hand : 0;
}
