using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>What the player carries and wears, and what can be done with it.</summary>
public sealed class Bag(UiContext game)
{
    /// <summary>A part of the bag. It is offered once its function has been won.</summary>
    /// <param name="Room">Counts until the server has told another.</param>
    public sealed record Pocket(PackType Pack, string Name, int Function, int Room);

    public const int Goods = 0, Gear = 1;

    public static readonly Pocket[] Pockets =
    [
        new(PackType.Item, "Items", Functions.Bag, 300), new(PackType.Equip, "Equip", Functions.Bag, 100),
        new(PackType.Card, "Card", Functions.Cards, 100), new(PackType.Totem, "Divine Totem", Functions.Totems, 200),
        new(PackType.Emblem, "Soul Echo", Functions.Emblems, 200),
    ];

    private readonly Errand _errand = new(game), _use = new(game, Errand.Short);

    /// <summary>Moves with everything that a view of things depends on.</summary>
    public (int, int, int, int) Version => (Me.Bag.Changes, Me.Equipment.Changes, Me.Role.Changes, Me.Functions.Changes);

    private PlayerState Me => game.Me;

    /// <summary>The place that a piece of equipment goes to.</summary>
    private static int EquipGrid(int part) => part is >= 3 and <= 7 ? part - 1 : 1;

    public bool Offers(Pocket pocket) => Me.Functions.Value.FunctionOpenInfos.Count == 0 || Me.FunctionOpen(pocket.Function);

    public int RoomOf(Pocket pocket) => Me.PackCapacity(pocket.Pack) is > 0 and var room ? room : pocket.Room;

    /// <summary>The player is not yet ready for it.</summary>
    public bool IsTooHigh(ItemRow? row) => row is not null && Me.Level < row.LevelNeed;

    /// <summary>A thing in the bag, or what is worn at a place; null when it has gone.</summary>
    public ItemBaseInfo? Find(long guid, int grid)
    {
        if (grid != 0)
            return Me.Worn.GetValueOrDefault(grid) is { } worn && worn.ItemGuid == guid ? worn : null;
        foreach (DBPackInfo pack in Me.Bag.Value.PackInfo.Values)
        {
            if (pack.Items.TryGetValue(guid, out ItemBaseInfo? item))
                return item;
        }
        return null;
    }

    public void Use(ItemBaseInfo item, int count, Action? ok = null) =>
        _use.Do(item.ItemGuid, () => game.Client.UseItemAsync(item.ItemGuid, count), ok: ok);

    public void Wear(ItemBaseInfo item, Action? ok = null)
    {
        int grid = EquipGrid(game.Rules.Item(item.ItemEntry)?.EquipPart ?? 0);
        _use.Do(item.ItemGuid, () => game.Client.EquipAsync(item.ItemGuid, grid), ok: ok);
    }

    public void TakeOff(ItemBaseInfo item, int grid, Action? ok = null) =>
        _use.Do(item.ItemGuid, () => game.Client.UnequipAsync(item.ItemGuid, grid), ok: ok);

    public void Dismantle(ItemBaseInfo item, int count, Action? ok = null) =>
        _errand.Do(item.ItemGuid, () => game.Client.DecomposeAsync([new(item.ItemGuid, count)]), "Dismantled.", ok);

    /// <summary>The server decides on the order: it is the one in which the content lists its items.</summary>
    public void Arrange(Pocket pocket) => game.Do(game.Client.ArrangeAsync(pocket.Pack));
}
