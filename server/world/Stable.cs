using Proxa;

namespace OrrinKRAE.Server;

/// <summary>The mounts of a player, and which of them he rides.</summary>
public sealed class Stable(Player player)
{
    /// <summary>The mount from which he had to get off, and which waits for him.</summary>
    private int _waiting;

    /// <summary>The mount under him, or 0.</summary>
    public int Riding { get; set; }

    private Character Character => player.Character;

    private Rules Rules => player.Scene.World.Rules;

    public bool Owns(MountRule mount) =>
        mount.Given || Character.LentMounts.GetValueOrDefault(mount.Id) > World.Time;

    public bool OwnsForGood(int mount) => Character.LentMounts.GetValueOrDefault(mount) == Character.ForGood
        || Rules.Mount(mount)?.Given == true;

    /// <summary>
    /// The mount that he has chosen for a slot. When it was only lent and has gone home, another one steps in; 0 when he has
    /// none.
    /// </summary>
    public int For(KraeRiderType slot) =>
        Rules.Mounts.Where(mount => mount.Slot == slot && Owns(mount))
            .OrderByDescending(mount => mount.Id == Character.Mounts.GetValueOrDefault((int)slot)).FirstOrDefault()?.Id ?? 0;

    /// <summary>Gets onto a mount, or off with 0, because he wants to.</summary>
    public void Ride(int mount)
    {
        _waiting = 0;
        if (Riding == mount)
            return;
        Riding = mount;
        player.ShowChange(EntityBase.Types.NotifyType.Rider);
        player.Scene.TellFigures(player, Attributes.Speed);
        player.Records.Send(MessageId.SyncMounts);
    }

    /// <summary>
    /// Where he can't ride his mount waits, and carries him on as soon as he can. What was lent to him goes home in time.
    /// </summary>
    public void Saddle()
    {
        foreach (var (lent, until) in Character.LentMounts)
        {
            if (until <= World.Time && Character.LentMounts.Remove(lent))
                player.Records.Send(MessageId.SyncMounts);
        }
        // Meanwhile he may have chosen another one.
        int mount = Riding != 0 ? Riding : Rules.Mount(_waiting) is { } left ? For(left.Slot) : 0;
        MountRule? his = Rules.Mount(mount) is { } known && Owns(known) ? known : null;
        bool can = his is not null && !player.Dead && !player.Quests.GoesOnFoot
            && Rules.MayRide(player.Scene.Rule.Entry, his.Slot);
        Ride(can ? mount : 0);
        _waiting = can || his is null ? 0 : mount;
    }
}
