/*
 * Turns the combat messages of the server into notices and into changes of the entities.
 * HandleCombat ties each message id to its handler. Casts, hits, bullets and effects are put in
 * the Notices queue in the order in which they are handled, whether or not their entities are
 * known here. Buffs and deaths are written to the entity itself, and are dropped when Find does
 * not know it.
 */
using System.Numerics;
using Proxa;

namespace Vantor.Client.Game;

/// <summary>Casts, hits, bullets, effects and buffs.</summary>
public sealed partial class WorldState
{
    private void HandleCombat()
    {
        // Four message ids carry the same kind of cast, so one handler serves them all.
        foreach (uint cast in (ReadOnlySpan<uint>)
            [MessageId.SkillCast, MessageId.SkillCastHigh, MessageId.ExtraSkillCast, MessageId.ExtraSkillCastHigh])
            On<UseInSkillInfo>(cast, NoteCast);
        On<SkillHitInfo>(MessageId.SkillHit, NoteHits);
        On<SkillFixTimeBulletNotify>(MessageId.Bullet, NoteBullet);
        On<SkillFixTimeBulletNotify>(MessageId.BulletHigh, NoteBullet);
        On<SkillEffectDisplayNotify>(MessageId.SkillEffect, NoteEffect);
        On<SkillEffectDisplayNotify>(MessageId.SkillEffectHigh, NoteEffect);
        On<BuffUpdateNotify>(MessageId.BuffUpdate, update =>
        {
            if (Find(update.UnitId) is not { } entity)
                return;
            // A view sync replaces what was known, so the old buffs go first; any other update
            // only adds to them.
            if (update.IsViewSync)
                entity.Buffs.Clear();
            // Stored by the buff's own id, so news of a buff that is already there replaces it.
            foreach (BuffInfo buff in update.Buffs)
                entity.Buffs[buff.BuffGuid] = buff;
        });
        On<BuffRemoveNotify>(MessageId.BuffRemoved, removed =>
        {
            if (Find(removed.UnitId) is not { } entity)
                return;
            // An id that is not there is passed over.
            foreach (long guid in removed.BuffGuids)
                entity.Buffs.Remove(guid);
        });
    }

    /// <summary>
    /// A cast without a target position gets 0 for all three coordinates, so a reader cannot tell
    /// it from one aimed at the origin.
    /// </summary>
    private void NoteCast(UseInSkillInfo cast) => Notices.Enqueue(new CastNotice
    {
        SourceId = cast.SrcID,
        SkillId = cast.SkillID,
        TargetId = cast.TargetId,
        TargetX = cast.TargetPos?.X ?? 0,
        TargetY = cast.TargetPos?.Y ?? 0,
        TargetZ = cast.TargetPos?.Z ?? 0,
        ChantMs = cast.ChantMs,
        SkillMs = cast.SkillMs,
        Face = cast.Face,
    });

    /// <summary>A hit can kill, but how much life is left the server tells on its own.</summary>
    private void NoteHits(SkillHitInfo hit)
    {
        // One hit can strike several; each gets a notice of its own, with the values of the whole
        // hit repeated in it.
        foreach (DamageInfo damage in hit.Dsts)
        {
            Notices.Enqueue(new DamageNotice
            {
                SkillId = hit.SkillId,
                SourceId = hit.SrcID,
                TargetId = damage.DstID,
                Amount = damage.Damage,
                Type = (int)damage.DamageType,
                Hit = (int)damage.HitResult,
                ShowPoint = hit.ShowPoint,
                Split = hit.Split,
                ComboIndex = hit.ComboIndex,
            });
            // Dead is only ever set here: a blow that does not kill leaves the mark as it was.
            if (damage.IsDead && Find(damage.DstID) is { } target)
                target.Dead = true;
        }
    }

    private void NoteBullet(SkillFixTimeBulletNotify bullet) => Notices.Enqueue(new BulletNotice
    {
        SourceId = bullet.SourceId,
        TargetId = bullet.TargetId,
        MasterId = bullet.MasterId,
        EffectId = bullet.EffectId,
        Split = bullet.Split,
        SkillId = bullet.SkillConfigId,
        StartTimestampMs = bullet.StartTimestampMs,
        TargetPos = Point(bullet.TargetPosition),
        SourcePos = Point(bullet.SourcePosition),
    });

    private void NoteEffect(SkillEffectDisplayNotify effect) => Notices.Enqueue(new EffectNotice
    {
        SourceId = effect.SourceId,
        TargetId = effect.TargetId,
        MasterId = effect.MasterId,
        EffectId = effect.EffectId,
        EffectType = effect.EffectType,
        Angle = effect.Angle,
        SkillId = effect.SkillId,
        TargetPos = Point(effect.TargetPos),
    });

    /// <summary>
    /// Null stays null, so that in bullets and effects a missing place remains different from the
    /// point 0, 0, 0.
    /// </summary>
    private static Vector3? Point(Vec3? at) => at is null ? null : new Vector3(at.X, at.Y, at.Z);
}
