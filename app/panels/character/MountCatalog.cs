using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>A mount in the wardrobe.</summary>
/// <param name="Row">None for one that the player has and the game's data doesn't know.</param>
/// <param name="ExpiresMs">When it leaves again; 0 for one that stays.</param>
public sealed record WardrobeMount(int Id, KraeRiderType Slot, MountRow? Row, bool Owned, bool InUse, long ExpiresMs)
{
    public string Name => Row is { Name.Length: > 0 } ? Row.Name : $"Mount {Id}";
    public bool IsBattle => Slot == KraeRiderType.Battle;
}

/// <summary>Every mount there is, and what the player does with his own.</summary>
public sealed class MountCatalog(UiContext game)
{
    public int Version => game.Me.Mounts.Changes;

    /// <summary>What one rides comes first, then what one has.</summary>
    public List<WardrobeMount> All()
    {
        long now = Wording.NowMs;
        ILookup<int, DBMount> owned = game.Me.Mounts.Value.Mounts.Values
            .Where(mount => mount.OverdueTimeMs == 0 || now < mount.OverdueTimeMs).ToLookup(mount => (int)mount.MountId);
        IEnumerable<WardrobeMount> known = game.Rules.Mounts.Select(row => Of(row.Id, row.Slot, row, owned[row.Id]));
        IEnumerable<WardrobeMount> strange = owned.Where(copies => game.Rules.Mount(copies.Key) is null)
            .Select(copies => Of(copies.Key, (KraeRiderType)copies.First().Type, null, copies));
        return [.. known.Concat(strange)
            .OrderByDescending(mount => mount.InUse).ThenByDescending(mount => mount.Owned).ThenBy(mount => mount.Slot)
            .ThenByDescending(mount => mount.Row?.Quality ?? 0).ThenByDescending(mount => mount.Row?.Sort ?? 0)
            .ThenBy(mount => mount.Id)];
    }

    public int Chosen(KraeRiderType slot) => (int)game.Me.MountSlot(slot).MountId;

    public bool IsRiding(KraeRiderType slot) => game.Me.MountSlot(slot).Riding;

    public void Choose(WardrobeMount mount)
    {
        if (mount is { Owned: true, InUse: false })
            game.Do(game.Client.SetMountAsync(mount.Id, mount.Slot));
    }

    /// <summary>Up on the mount that is chosen for a slot, or down again.</summary>
    public void Ride(KraeRiderType slot)
    {
        if (Chosen(slot) == 0)
            game.Toast("Please set a default mount before use.");
        else
            game.Get<PlayerActions>().Ride(slot, !IsRiding(slot));
    }

    /// <summary>Of several of a kind the one that is lent longest tells when it ends.</summary>
    private WardrobeMount Of(int id, KraeRiderType slot, MountRow? row, IEnumerable<DBMount> copies)
    {
        KraeRiderType ridden = slot == KraeRiderType.Battle ? slot : KraeRiderType.System;
        long[] ends = [.. copies.Select(copy => copy.OverdueTimeMs)];
        return new WardrobeMount(id, ridden, row, ends.Length > 0, Chosen(ridden) == id, ends.DefaultIfEmpty().Max());
    }
}
