/*
 * Keeps the shown buff effects in step with the buffs that the units' entities carry. SyncBuffs
 * compares them with _buffs: a new key starts, a known one is kept up to date, and one no longer
 * seen ends. One-off looks destroy themselves after their natural life, while lasting ones sit in
 * KeepSlots until the buff ends or the unit's figure changes. Templates arrive through a callback,
 * so the unit, its node and the buff are checked again before a lasting effect is kept.
 */
using System.Numerics;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>Lasting effects: what shows when they come, while they stay, when they grow, and when they go.</summary>
public sealed partial class EffectPlayer
{
    private readonly Dictionary<BuffKey, ActiveBuff> _buffs = [];
    /// <summary>
    /// This set and the list below are scratch space, cleared and refilled by SyncBuffs to spare
    /// new collections.
    /// </summary>
    private readonly HashSet<BuffKey> _seenBuffs = [];
    private readonly List<BuffKey> _goneBuffs = [];

    private void SyncBuffs()
    {
        _seenBuffs.Clear();
        foreach (UnitView unit in view.Views)
        {
            foreach (var (guid, buff) in unit.Entity.Buffs)
            {
                var key = new BuffKey(unit.Uid, guid, buff.ConfigId);
                _seenBuffs.Add(key);
                if (_buffs.TryGetValue(key, out ActiveBuff? active))
                    KeepBuff(unit, active, buff.PileCount);
                else
                    StartBuff(unit, key, buff);
            }
        }
        // Ended keys are gathered first, so that EndBuff does not remove from _buffs while its
        // keys are being walked.
        _goneBuffs.Clear();
        foreach (BuffKey key in _buffs.Keys)
        {
            if (!_seenBuffs.Contains(key))
                _goneBuffs.Add(key);
        }
        foreach (BuffKey key in _goneBuffs)
            EndBuff(key);
    }

    private void ClearBuffs()
    {
        foreach (ActiveBuff buff in _buffs.Values)
            DestroyKeeps(buff);
        // No finish looks play here. A lasting look still loading finds its buff missing from
        // _buffs and destroys its own copy.
        _buffs.Clear();
    }

    private void StartBuff(UnitView unit, BuffKey key, BuffInfo buff)
    {
        var active = new ActiveBuff(key, buff.SourceId, rules.BuffShowOf(key.Kind)) { Stack = buff.PileCount };
        // Stored even when there is no show, so the next sync takes it as known. It must also be
        // in place before SpawnKeep, whose callback looks it up.
        _buffs[key] = active;
        if (active.Show is not { } show)
            return;
        PlayLooksOnce(active, BuffShow.Start, unit);
        foreach (BuffLook look in show.Of(BuffShow.Keep))
        {
            var slot = new KeepSlot(look);
            active.Keeps.Add(slot);
            SpawnKeep(active, slot, unit);
        }
    }

    private void KeepBuff(UnitView unit, ActiveBuff active, int stack)
    {
        if (active.Show is null)
            return;
        if (stack != active.Stack)
        {
            int before = active.Stack;
            // Set before rescaling, since ScaleOf reads it. A look still loading picks up the new
            // count when it is placed.
            active.Stack = stack;
            PlayLooksOnce(active, stack > before ? BuffShow.Stack : BuffShow.Reduce, unit);
            foreach (KeepSlot slot in active.Keeps)
            {
                if (slot.Effect is { Alive: true } effect)
                    effect.Placement.LocalScale = active.ScaleOf(slot.Look);
            }
        }
        // A slot is begun anew after it has shown once, has no load running, and its unit has a
        // different figure from the one recorded.
        foreach (KeepSlot slot in active.Keeps)
        {
            // On a figure that has only just come, or was rebuilt, it begins anew if that can show it.
            if (slot is not { Shown: true, Loading: false } || slot.Figure == unit.Figure)
                continue;
            slot.Effect?.Destroy();
            SpawnKeep(active, slot, unit);
        }
    }

    private void EndBuff(BuffKey key)
    {
        // Removing the entry first makes a load still under way discard its effect; the finish
        // looks need just the unit's view, not the entry.
        if (!_buffs.Remove(key, out ActiveBuff? active))
            return;
        DestroyKeeps(active);
        if (active.Show is not null && view.TryGetView(key.Unit, out UnitView? unit))
            PlayLooksOnce(active, BuffShow.Finish, unit);
    }

    private static void DestroyKeeps(ActiveBuff active)
    {
        foreach (KeepSlot slot in active.Keeps)
            slot.Effect?.Destroy();
        active.Keeps.Clear();
    }

    private void PlayBuffHitLooks(UnitView target)
    {
        // The dictionary is keyed by unit, guid and kind together, so finding one unit's buffs
        // takes a walk through the values.
        foreach (ActiveBuff buff in _buffs.Values)
        {
            if (buff.Key.Unit == target.Uid && buff.Show is not null)
                PlayLooksOnce(buff, BuffShow.Hit, target);
        }
    }

    /// <summary>
    /// Callers must have checked that Show is not null.
    /// </summary>
    private void PlayLooksOnce(ActiveBuff active, int time, UnitView unit)
    {
        foreach (BuffLook look in active.Show!.Of(time))
            SpawnLook(active, look, unit, lasting: false, effect => effect.DestroyAfter(NaturalLife(effect)), null);
    }

    /// <summary>
    /// Loading is set before the request and cleared on each way out: placed, dropped, or refused
    /// at once. The figure is recorded again on placement because it may have changed during the
    /// load.
    /// </summary>
    private void SpawnKeep(ActiveBuff active, KeepSlot slot, UnitView unit)
    {
        (slot.Loading, slot.Figure) = (true, unit.Figure);
        if (!SpawnLook(active, slot.Look, unit, lasting: true, effect =>
        {
            (slot.Loading, slot.Figure) = (false, unit.Figure);
            // Compares the object, not just the key: the same buff may have ended and started
            // again during the load, and the late effect would then belong to the old entry.
            if (_buffs.GetValueOrDefault(active.Key) == active)
                (slot.Effect, slot.Shown) = (effect, true);
            else
                effect.Destroy();
        }, () => slot.Loading = false))
            slot.Loading = false;
    }

    /// <summary>False when the look is not for this unit now.</summary>
    private bool SpawnLook(ActiveBuff active, BuffLook look, UnitView unit, bool lasting, Action<SceneObject> placed,
        Action? dropped)
    {
        if (!LookAllowed(active, look, unit) || LookNode(unit, look) is null)
            return false;
        Load(look.Name, template =>
        {
            // The unit may have died or lost the node since the request, so the node is looked up
            // afresh and dropped tells the caller that nothing will come.
            if (!unit.Alive || LookNode(unit, look) is not { } node)
            {
                dropped?.Invoke();
                return;
            }
            SceneObject effect = Copy(template);
            if (look.FollowRotation)
            {
                // As a child the effect takes on the node's turn. Otherwise it keeps its own
                // rotation and FollowNode moves it.
                effect.SetParent(node);
                effect.Placement.SetLocal(look.Offset, Angles.Turn(look.Rotate), Vector3.One);
            }
            else
            {
                effect.Placement.Rotation = Angles.Turn(look.Rotate);
                effect.Add(new FollowNode(node, look.Offset));
            }
            // Must come after SetLocal, which sets the scale to one. Lasting looks scale with the
            // stack, one-off looks do not.
            effect.Placement.LocalScale = lasting ? active.ScaleOf(look) : look.Scale;
            placed(effect);
        });
        return true;
    }

    private bool LookAllowed(ActiveBuff active, BuffLook look, UnitView unit)
    {
        long rider = unit.Entity.Rider;
        // Screen looks are refused here, then visibility and the mount condition must both hold. A
        // rider value of 0 counts as on foot.
        return look.Attach != BuffLook.AttachScreen && IsSeen(look.ShowType, unit, active.Source) && look.MountType switch
        {
            BuffLook.MountIdOnly => rider == look.MountId,
            BuffLook.MountedOnly => rider != 0,
            BuffLook.OnFootOnly => rider == 0,
            _ => true,
        };
    }

    private static SceneObject? LookNode(UnitView unit, BuffLook look) => look.Attach == BuffLook.AttachMount
        ? unit.MountNode(look.Bind) : unit.RealNode(look.Bind);

    /// <summary>Its number may be in use on other units, too, and for another effect the next moment.</summary>
    private readonly record struct BuffKey(long Unit, long Guid, int Kind);

    private sealed class ActiveBuff(BuffKey key, long source, BuffShow? show)
    {
        public BuffKey Key => key;
        public long Source => source;
        public BuffShow? Show => show;
        /// <summary>
        /// ScaleOf multiplies by StackScale percent per layer plus one: StackScale 20 at 3 layers
        /// gives 1.6 times the look's scale. A negative StackScale stops at zero instead of turning
        /// the effect inside out.
        /// </summary>
        public int Stack { get; set; }
        public List<KeepSlot> Keeps { get; } = [];

        /// <summary>A lasting look grows with each layer.</summary>
        public Vector3 ScaleOf(BuffLook look) => look.Scale * MathF.Max(0, show!.StackScale / 100f * Stack + 1);
    }

    private sealed class KeepSlot(BuffLook look)
    {
        public BuffLook Look => look;
        public SceneObject? Effect { get; set; }
        public bool Loading { get; set; }
        /// <summary>
        /// Stays true once an effect has been placed, even after that effect is destroyed, and so
        /// allows a new start on another figure.
        /// </summary>
        public bool Shown { get; set; }

        /// <summary>On whom it was tried last: where it had no place it is not tried again in every frame.</summary>
        public SceneObject? Figure { get; set; }
    }
}
