/*
 * Keeps Entities in step with what the server tells of those around the player. HandleEntities
 * ties the messages to their handlers. Own and newly seen entities go through Upsert, which
 * creates them where needed; the other messages only change those that Find knows. Movements
 * become a start, a velocity and an end by _clock, from which WorldEntity.PositionAt reckons the
 * place. People that the client puts there itself live in the same dictionary under negative ids.
 */
using Google.Protobuf.Collections;
using Proxa;

namespace Vantor.Client.Game;

/// <summary>Who comes, goes, walks, changes and is dressed in what.</summary>
public sealed partial class WorldState
{
    /// <summary>The player's own entity has come in this place. Before that, his number may be a creature's here.</summary>
    private bool _placed;

    private void HandleEntities()
    {
        On<EntitySelf>(MessageId.OwnEntity, TakeSelf);
        On<AoIViewChangeData>(MessageId.ViewChange, ChangeView);
        On<OnePropertyChange>(MessageId.PropertyChange, ChangeProperties);
        On<AOIAttrChange>(MessageId.AttributeChange, ChangeAttributes);
        On<EntityBase>(MessageId.EntityChange, ChangeEntity);
        On<MovementChangeNtf>(MessageId.Movement, Move);
        On<EntityFaceToAll>(MessageId.FaceToAll, turn =>
        {
            // A face that is no finite number is dropped, and the old one stays.
            if (Find((long)turn.EntityID) is { } entity && float.IsFinite(turn.Face))
                entity.Face = turn.Face;
        });
    }

    /// <summary>Puts a person there that only this client knows, or moves him.</summary>
    public void SetLocalNpc(long pointId, long npcId, float x, float y, float z, float face)
    {
        // The negative id keeps him apart from a server entity with the same positive number. A
        // second call for the same point finds him again and only moves him.
        if (!Entities.TryGetValue(-pointId, out WorldEntity? npc))
            Entities[-pointId] = npc = new WorldEntity { Uid = -pointId, Kind = WorldEntity.Npc, IsLocal = true };
        npc.TemplateId = npcId;
        (npc.X, npc.Y, npc.Z, npc.Face) = (x, y, z, face);
        // Start and end are the same moment, so PositionAt reckons no way walked and he stands
        // where he was put.
        npc.WalkStartedAt = npc.WalkEndsAt = _clock();
    }

    public void RemoveLocalNpc(long pointId)
    {
        // Only one that the client put there is removed, even if something else should have this
        // id.
        if (Find(-pointId) is { IsLocal: true })
            Entities.Remove(-pointId);
    }

    private WorldEntity? Find(long uid) => Entities.GetValueOrDefault(uid);

    /// <summary>
    /// SelfId and _placed must be set before Upsert, which needs both to mark this entity as the
    /// player.
    /// </summary>
    private void TakeSelf(EntitySelf self)
    {
        if (self.Base is not { } own)
            return;
        SelfId = (long)own.Uuid;
        Player.TakeProperties(own.Property);
        _placed = true;
        Upsert(own);
        // Tells readers that the server has put the player somewhere; Move raises it for the same
        // reason.
        SelfPlacedVersion++;
    }

    private void ChangeView(AoIViewChangeData change)
    {
        // A reset empties everything, the client's own people and the player's entity included.
        if (change.BReset)
            Entities.Clear();
        foreach (ulong gone in change.LeaveAoi)
        {
            // The player's own entity stays, even when the server lists it among those who left.
            if ((long)gone != SelfId)
                Entities.Remove((long)gone);
        }
        // Arrivals come after departures, so an id that is in both lists is there in the end.
        foreach (EntityBase seen in change.Bases)
            Upsert(seen);
    }

    /// <summary>
    /// A known entity is filled anew instead of being exchanged, so whoever holds it goes on seeing
    /// the current values.
    /// </summary>
    private void Upsert(EntityBase data)
    {
        long uid = (long)data.Uuid;
        if (!Entities.TryGetValue(uid, out WorldEntity? entity))
            Entities[uid] = entity = new WorldEntity { Uid = uid };
        // Until the player is placed, an entity with his number keeps the kind that the server
        // gives it.
        entity.Kind = _placed && uid == SelfId ? WorldEntity.Player : data.EntityType;
        entity.TemplateId = (long)data.EntityTemplateID;
        // An empty name means that none was told, and the known one stays.
        if (data.Name.Length > 0)
            entity.Name = data.Name;
        entity.Gender = data.Gender;
        entity.Appearances = new Dictionary<int, int>(data.CurUseAppearances);
        entity.Equip = [.. data.EquipInfo];
        entity.Dead = IsDead(data);
        entity.IsGathering = data.CollectionInfo is not null;
        if (float.IsFinite(data.Face))
            entity.Face = data.Face;
        if (data.CurRider != entity.Rider)
        {
            entity.Rider = data.CurRider;
            entity.LookVersion++;
        }
        SetProperties(entity, data.Property);
        if (data.MovementInfo is { } movement)
            SetMovement(entity, movement);
        // Here the buffs are the full list, so the old ones are cleared; ChangeAttributes brings
        // only differences and leaves the rest.
        if (data.BuffData is { } buffs)
        {
            entity.Buffs.Clear();
            SetBuffs(entity, buffs);
        }
    }

    private static bool IsDead(EntityBase data) => data.State is EntityState.Dead or EntityState.DeadHideBody;

    private void ChangeProperties(OnePropertyChange change)
    {
        // The entity id 0 stands for the player himself.
        if (change.Property is not { } all || Find(all.EntityID == 0 ? SelfId : all.EntityID) is not { } entity)
            return;
        foreach (Property property in all.Propertys)
            SetProperty(entity, property.PropertyId, property.Data);
    }

    private void ChangeAttributes(AOIAttrChange change)
    {
        long uid = (long)change.EntityUuid;
        // Done before the search, so the player's figures are kept even while his entity is not
        // there.
        if (uid == SelfId)
            Player.TakeProperties(change.Property);
        if (Find(uid) is not { } entity)
            return;
        SetProperties(entity, change.Property);
        if (change.BuffInfo is { } buffs)
            SetBuffs(entity, buffs);
    }

    private static void SetProperties(WorldEntity entity, RepeatedField<AoIProperty> properties)
    {
        foreach (AoIProperty property in properties)
            SetProperty(entity, property.Idx, property.Data);
    }

    /// <summary>
    /// Only these six figures are kept on an entity; other ids are passed over.
    /// </summary>
    private static void SetProperty(WorldEntity entity, long id, long value)
    {
        switch (id)
        {
            case Attributes.MaxHp: entity.MaxHp = value; break;
            case Attributes.MaxSp: entity.MaxSp = value; break;
            case Attributes.Speed: entity.MoveSpeed = value; break;
            case Attributes.Hp: entity.Hp = value; break;
            case Attributes.Sp: entity.Sp = value; break;
            case Attributes.Level: entity.Level = unchecked((int)value); break;
        }
    }

    private void ChangeEntity(EntityBase data)
    {
        if (Find((long)data.Uuid) is not { } entity)
            return;
        // Life and death are taken from every such notice, whatever part of the look it speaks of.
        entity.Dead = IsDead(data);
        if (data.Name.Length > 0)
            entity.Name = data.Name;
        if (TakeLook(entity, data))
            entity.LookVersion++;
    }

    /// <summary>Each notice speaks of some part of the look; only what differs counts as a change.</summary>
    private static bool TakeLook(WorldEntity entity, EntityBase data)
    {
        var kind = data.NotifyType;
        bool all = kind == EntityBase.Types.NotifyType.All;
        bool changed = false;
        if (all || kind == EntityBase.Types.NotifyType.Base)
        {
            // In the base part 0 means "not told", so it never overwrites a known template or
            // gender.
            if (data.EntityTemplateID != 0 && (long)data.EntityTemplateID != entity.TemplateId)
            {
                entity.TemplateId = (long)data.EntityTemplateID;
                changed = true;
            }
            if (data.Gender != 0 && data.Gender != entity.Gender)
            {
                entity.Gender = data.Gender;
                changed = true;
            }
        }
        // Here an empty set does count: it takes off all that was worn.
        if ((all || kind == EntityBase.Types.NotifyType.WardRobe) && !SamePairs(data.CurUseAppearances, entity.Appearances))
        {
            entity.Appearances = new Dictionary<int, int>(data.CurUseAppearances);
            changed = true;
        }
        // 0 is a true value here, for it means that the entity is on foot.
        if ((all || kind == EntityBase.Types.NotifyType.Rider) && data.CurRider != entity.Rider)
        {
            entity.Rider = data.CurRider;
            changed = true;
        }
        // The order counts too: the same things in another order are a change.
        if ((all || kind == EntityBase.Types.NotifyType.Equip) && !data.EquipInfo.SequenceEqual(entity.Equip))
        {
            entity.Equip = [.. data.EquipInfo];
            changed = true;
        }
        return changed;
    }

    /// <summary>
    /// With equal counts, finding each pair of one in the other is enough, and the order does not
    /// matter.
    /// </summary>
    private static bool SamePairs(MapField<int, int> a, IReadOnlyDictionary<int, int> b) =>
        a.Count == b.Count && a.All(pair => b.TryGetValue(pair.Key, out int value) && value == pair.Value);

    private void Move(MovementChangeNtf change)
    {
        if (change.MovementInfo is not { } movement || Find(change.Uid) is not { } entity)
            return;
        SetMovement(entity, movement);
        if (change.Uid == SelfId)
            SelfPlacedVersion++;
    }

    private void SetMovement(WorldEntity entity, MovementInfo movement)
    {
        // Without a position in the message, the stored one is used and only face and walk change.
        var (x, y, z) = movement.Pos is { } to ? (to.X, to.Y, to.Z) : (entity.X, entity.Y, entity.Z);
        // A way that is no number is none: he stays where he was.
        if (!float.IsFinite(movement.Face + x + y + z))
            return;
        (entity.X, entity.Y, entity.Z, entity.Face) = (x, y, z, movement.Face);
        // Every movement first brings the entity to a stand; only a valid walk below gives it a
        // velocity and a later end.
        entity.WalkStartedAt = entity.WalkEndsAt = _clock();
        entity.VelX = entity.VelZ = 0;
        if (movement is { MoveType: MovementType.MoveTypeWalk, MovementWalk: { } walk, MoveDuration: >= 1 }
            && float.IsFinite(walk.Dir + walk.Speed))
        {
            // The direction is in degrees, with 0 along Z and 90 along X. Direction 90 at speed 4
            // for 500 ms gives VelX 4, VelZ about 0 and an end half a second later, so PositionAt
            // stops 2 further along X.
            var (east, north) = double.SinCosPi(walk.Dir / 180.0);
            entity.VelX = (float)(east * walk.Speed);
            entity.VelZ = (float)(north * walk.Speed);
            entity.WalkEndsAt += movement.MoveDuration / 1000.0;
        }
    }

    private static void SetBuffs(WorldEntity entity, AoIBuffInfo change)
    {
        // Removals come first, so a buff that is named in both lists stays, with its new data.
        foreach (long gone in change.RemoveBuffs)
            entity.Buffs.Remove(gone);
        foreach (BuffInfo buff in change.AddBuffs)
            entity.Buffs[buff.BuffGuid] = buff;
    }
}
