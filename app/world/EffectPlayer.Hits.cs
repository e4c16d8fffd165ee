/*
 * Turns notices about hits, bullets and direct effects into animations, shakes, sounds and models.
 * Each entry point finds the units' views and the effect's row in the rules, and gives up quietly
 * when what it needs is missing. Hit shows the first blow at once and queues the rest through At.
 * Bullet goes through Emit, which queues one Fly per shot, and Fly works out the path and hands it
 * to a Bolt. Queued steps check again who is alive, since units may go in the meantime.
 */
using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>The receiving end: hits, things that fly, and what the server orders directly.</summary>
public sealed partial class EffectPlayer
{
    /// <summary>
    /// Flight times are held between the last two, in seconds, so a very near shot can still be
    /// seen and a very slow one ends.
    /// </summary>
    private const float DefaultHitInterval = 0.1f, ShortestFlight = 0.12f, LongestFlight = 30;
    private const int MostSplits = 30, OtherFighter = 7;
    private const int EffectModels = 2, EffectShake = 3, EffectSounds = 4;

    public void Hit(DamageNotice notice)
    {
        if (!view.TryGetView(notice.TargetId, out UnitView? target))
            return;
        // Comes before the effect lookup, so the target's buffs react even to a hit that has no
        // show of its own.
        PlayBuffHitLooks(target);
        if (rules.Effect(notice.ShowPoint)?.Hit is not { } show)
            return;
        view.TryGetView(notice.SourceId, out UnitView? source);
        ShowHit(show, source, target, notice);
        // A split of 0 counts as 1, and more than 30 as 30. Without Multistage one blow is shown
        // whatever the split.
        int split = Math.Clamp(notice.Split, 1, MostSplits), count = show.Multistage ? split : 1;
        // TotalTime is shared among the blows and wins over Interval: 1.5 over 5 blows puts them
        // 0.3 apart, the last at 1.2.
        float interval = show.TotalTime > 0 ? show.TotalTime / split : show.Interval > 0 ? show.Interval : DefaultHitInterval;
        for (int i = 1; i < count; i++)
        {
            At(interval * i, null, () =>
            {
                if (target.Alive)
                    ShowHit(show, source, target, notice);
            });
        }
    }

    public void Bullet(BulletNotice notice)
    {
        // Set before the lookups, so it holds even if this notice shows nothing.
        _serverBullets = true;
        if (rules.Effect(notice.EffectId)?.Bullet is not { } bullet)
            return;
        // When the source has no view, its master's view stands in as the shooter.
        if (!view.TryGetView(notice.SourceId, out UnitView? source))
            view.TryGetView(notice.MasterId, out source);
        view.TryGetView(notice.TargetId, out UnitView? target);
        // Without a target's view the bullet needs a point to fly to, and a point at the very
        // origin counts as none.
        if (target is null && !(notice.TargetPos is { } at && at.LengthSquared() >= 1e-10f))
            return;
        // The notice's start position is passed on if the source id is 0; otherwise the shot must
        // start from a unit in view.
        Emit(bullet, source, target, notice.TargetPos, notice.SourceId == 0 ? notice.SourcePos : null, notice.Split);
    }

    public void Display(EffectNotice notice)
    {
        if (rules.Effect(notice.EffectId) is not { } row)
            return;
        view.TryGetView(notice.SourceId, out UnitView? source);
        switch (notice.EffectType)
        {
            case EffectSounds:
                PlaySounds(row.Sounds.Count > 0 ? row.Sounds : row.Hit?.Sounds ?? []);
                break;
            case EffectShake when source is not null:
                TryShake(row.Shake, notice.SourceId == self(), othersToo: true);
                break;
            case EffectModels:
                ShowServerGfx(row, notice, source);
                break;
        }
    }

    private void ShowServerGfx(EffectRow row, EffectNotice notice, UnitView? source)
    {
        // The hit's models stand in when the row has none of its own and the source is in view.
        IReadOnlyList<GfxEntry> entries = row.Gfx.Count == 0 && row.Hit is { } hit && source is not null ? hit.Gfx : row.Gfx;
        Vector3 ground = notice.TargetPos ?? Vector3.Zero;
        foreach (GfxEntry entry in entries)
        {
            if (entry.Life <= 0 || entry.BindType == GfxEntry.LinkTarget)
                continue;
            // This line runs from the source to a fixed place on the ground, so without a source
            // there is nothing to draw.
            if (entry.BindType == GfxEntry.LinkTargetPos)
            {
                if (source is not null)
                    ShowLine(entry, source, null, ground, null);
                continue;
            }
            Vector3 way = entry.DirType == GfxEntry.DirSkill ? AngleToDir(notice.Angle) : source?.Object.Placement.Forward
                ?? Vector3.UnitZ;
            SpawnGfx(entry, source, ground, way, 1, null);
        }
    }

    private void ShowHit(HitShow show, UnitView? source, UnitView target, DamageNotice notice)
    {
        bool mine = notice.SourceId == self();
        TryShake(show.Shake, mine, othersToo: false);
        if (show.Animation.Length > 0 && CanFlinch(target.Entity))
            target.PlayAnimation(show.Animation, 0, false);
        // Points from the target back to the source. With no live source, a hit on oneself, or
        // both within 0.01 of each other, +z is used, as a zero vector cannot be normalized.
        Vector3 way = source is { Alive: true } && source != target ? source.Shown - target.Shown : Vector3.Zero;
        way = way.LengthSquared() > 0.0001f ? Vector3.Normalize(way) : Vector3.UnitZ;
        foreach (GfxEntry entry in show.Gfx)
        {
            // A MulType of 0 fits any blow, another value just the combo index it names. Lines are
            // left out, and OwnerOnly entries need the player to be the attacker.
            if ((entry.MulType == 0 || entry.MulType == notice.ComboIndex) && (!entry.OwnerOnly || mine) && !entry.IsLine
                && IsSeen(entry.ShowType, target, notice.SourceId))
                SpawnGfx(entry, target, Vector3.Zero, way, 1, null);
        }
    }

    /// <summary>
    /// The dead do not flinch, and among monsters the normal subtype alone does.
    /// </summary>
    private bool CanFlinch(WorldEntity entity) => !entity.Dead && entity.Kind switch
    {
        WorldEntity.Monster => rules.NpcSubType(entity.TemplateId) == GameRules.NormalMonster,
        WorldEntity.Player or OtherFighter => true,
        _ => false,
    };

    /// <summary>Does the player see what somebody has brought upon a unit?</summary>
    private bool IsSeen(int showType, UnitView unit, long source)
    {
        // Unit is the one who bears the effect, source the one who caused it. Team and group count
        // as the player alone, friend as whatever is not a monster, and unlisted values are
        // visible to everybody.
        bool own = unit.Uid == self(), monster = unit.Entity.Kind == WorldEntity.Monster;
        return showType switch
        {
            GfxEntry.ShowSelf or GfxEntry.ShowTeam or GfxEntry.ShowGroup => own,
            GfxEntry.ShowFriend => !monster,
            GfxEntry.ShowEnemy => monster,
            GfxEntry.ShowUseBeUsed => own || source == self(),
            _ => true,
        };
    }

    private void Emit(BulletShow show, UnitView? source, UnitView? target, Vector3? point, Vector3? start, int split)
    {
        if (source is null && start is null)
            return;
        PlayLaunchLooks(show, source, target, point);
        for (int i = 1; i <= Math.Clamp(split, 1, MostSplits); i++)
        {
            // The loop variable is shared by the closures, so without this copy the delayed shots
            // would read its later value.
            int index = i;
            // The first shot has no delay: with HatchMs 200 the third leaves 400 ms after it.
            At(show.HatchMs / MsPerSecond * (i - 1), null, () => Fly(show, source, target, point, start, index));
        }
    }

    private void PlayLaunchLooks(BulletShow show, UnitView? source, UnitView? target, Vector3? point)
    {
        PlaySounds(show.LaunchSounds);
        if (source is not { Alive: true })
            return;
        // With neither a live target nor a point the aim is zero, and the effect faces +z below.
        Vector3 aim = (target is { Alive: true } ? target.Shown : point ?? source.Shown) - source.Shown;
        foreach (GfxEntry entry in show.LaunchGfx)
        {
            if (entry.IsLine)
                continue;
            Vector3 way = entry.DirType != 0 ? source.Object.Placement.Forward : aim;
            SpawnGfx(entry, source, Vector3.Zero,
                way.LengthSquared() > 0.0001f ? Vector3.Normalize(way) : Vector3.UnitZ, 1, null);
        }
    }

    private void Fly(BulletShow show, UnitView? source, UnitView? target, Vector3? point, Vector3? startPoint, int index)
    {
        // Runs possibly after a delay, so a dead unit is treated as absent. The shot still flies
        // if a start point or target point can take its place.
        source = source is { Alive: true } ? source : null;
        target = target is { Alive: true } ? target : null;
        if ((source is null && startPoint is null) || (target is null && point is null))
            return;
        BulletAttr set = source?.Entity.Rider > 0 && show.Mount is { } mounted ? mounted : show.Player;
        // Without Starts the set itself is used; otherwise one start is drawn at random or taken
        // in turn by shot number.
        BulletAttr param = set.Starts.Count == 0
            ? set : set.Starts[set.RandomStart ? Random.Shared.Next(set.Starts.Count) : Cycle(index, set.Starts.Count)];
        SceneObject? node = source?.Node(set.SourceBind);
        // A sagging shot scatters by 0 up to RandomOffset along world x and z, with its offset
        // unturned. Other tracks turn the offset with the source's node.
        Vector3 offset = show.Track == BulletShow.TrackSag
            ? param.Offset
                + new Vector3(Random.Shared.NextSingle() * show.RandomOffset, 0, Random.Shared.NextSingle() * show.RandomOffset)
            : node is null ? param.Offset : Vector3.Transform(param.Offset, node.Placement.Rotation);
        Vector3 start = (startPoint ?? node!.Placement.Position) + offset;
        SceneObject? socket = target?.Node(show.TargetSocket);
        Vector3 end = socket?.Placement.Position ?? point!.Value;
        // Time comes from LifeMs or from distance over speed: 9 units at speed 6 take 1.5 seconds,
        // while 0.6 units would take 0.1 and are raised to 0.12. A speed of 0 also gives 0.12.
        float seconds = Math.Clamp(
            show.Control == BulletShow.ControlTime ? show.LifeMs / MsPerSecond
                : show.Speed > 0 ? Vector3.Distance(start, end) / show.Speed : ShortestFlight,
            ShortestFlight, LongestFlight);
        Vector3 control = show.Track == BulletShow.TrackArc ? ArcControl(show, index, start, end) : start;
        Load(show.Name, template =>
        {
            SceneObject bolt = Copy(template);
            // Placed before the Bolt is added, whose OnAdded turns a flying bolt toward its end
            // but leaves a hanging one with this rotation.
            bolt.Placement.SetLocal(start, show.Track == BulletShow.TrackHang ? Angles.Turn(param.Rotate) : Quaternion.Identity,
                param.Scale);
            // Without Follow no target is passed, so the bolt keeps to the end point worked out
            // here.
            bolt.Add(new Bolt(show.Track, show.Follow ? socket : null, start, end, control, seconds));
        });
    }

    /// <summary>
    /// Shot numbers start at 1 and list places at 0: with a count of 3, shots 1 to 4 take 0, 1, 2,
    /// 0. The count must not be 0.
    /// </summary>
    private static int Cycle(int index, int count) => (index % count == 0 ? count : index % count) - 1;

    private static Vector3 ArcControl(BulletShow show, int index, Vector3 start, Vector3 end)
    {
        if (show.Arcs.Count == 0)
            return start;
        // X tilts the bend around the flight line in degrees, Y is the percent of the way along,
        // and Z the height in percent of the length. For a level shot of 10 units, (0, 50, 20)
        // puts the control point halfway and 2 units up.
        Vector3 arc = show.Arcs[show.RandomArc ? Random.Shared.Next(show.Arcs.Count) : Cycle(index, show.Arcs.Count)],
            way = end - start;
        float length = way.Length();
        // Too short a way cannot be normalized into an axis, so plain up is used.
        Vector3 up = length > 1e-5f
            ? Vector3.Transform(Vector3.UnitY, Quaternion.CreateFromAxisAngle(way / length, arc.X * MathF.PI / 180))
            : Vector3.UnitY;
        return start + way * arc.Y / 100 + up * length * arc.Z / 100;
    }
}
