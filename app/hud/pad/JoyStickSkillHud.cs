/*
 * Fills the fighting pad from the character's skill bar and switches it between its peace and
 * fight looks. Update reads the bar, the cooldown clock and the queued skill, and passes them to
 * the SkillSlot objects that Bind made. Taps come back through Press, which casts by way of
 * PlayerActions. _lastFight ties it together: attacks and casts set it, and InFight renews it and
 * measures from it.
 */
using Google.Protobuf.Collections;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>The pad for fighting: one large button in peace, the chosen skills while there is a fight.</summary>
public sealed class JoyStickSkillHud(UiContext game) : UiPart<PadView>
{
    private const int SlotCount = 11, SlotMount1 = 8, SlotMount2 = 9;
    private const float FightLinger = 8;

    /// <summary>They count from 1.</summary>
    private readonly SkillSlot[] _slots = new SkillSlot[SlotCount + 1];
    private readonly PlayerActions _actions = game.Get<PlayerActions>();
    /// <summary>
    /// Starts one full linger in the past: at clock 0 the difference is 8, which is not below 8, so
    /// the pad opens in peace.
    /// </summary>
    private double _lastFight = -FightLinger;

    /// <summary>
    /// Reading this also writes: a queued skill or a living monster as target renews _lastFight.
    /// Once both are gone it stays true for less than FightLinger more, so the pad does not flip
    /// between two monsters.
    /// </summary>
    private bool InFight
    {
        get
        {
            if (game.Player.QueuedSkill is not null
                || (game.World.Entities.TryGetValue(game.Player.Target, out WorldEntity? target)
                    && target is { Kind: WorldEntity.Monster, Dead: false }))
                _lastFight = game.Clock.Game;
            return game.Clock.Game - _lastFight < FightLinger;
        }
    }

    protected override void Bind(PadView view)
    {
        // The slots count from 1 but view.Skills from 0, hence the shift by one.
        for (int slot = 1; slot <= SlotCount; slot++)
            _slots[slot] = new SkillSlot(view.Skills[slot - 1], game, Press);
        view.Peace.Attack.Clicked(() =>
        {
            // Set before the attack, so the pad turns to fight even if no target comes of it.
            _lastFight = game.Clock.Game;
            _actions.AttackNearest();
        }, each: true);
        view.Attack.Clicked(_actions.AttackNearest, each: true);
        ShowWhile(() => game.World.Self?.Dead != true, view.Whole);
        When(() => InFight, fight =>
        {
            view.Peace.Show(!fight);
            view.Fight.Show(fight);
        });
        When(() => InFight && (_slots[SlotMount1].Skill is not null || _slots[SlotMount2].Skill is not null),
            on => view.Beside.Show(on));
    }

    protected override void Update()
    {
        MapField<int, SkillWheelSlot> bar = game.Me.SkillBar;
        long now = Wording.NowMs;
        SkillRow? queued = game.Player.QueuedSkill;
        for (int slot = 1; slot <= SlotCount; slot++)
        {
            SkillWheelSlot? entry = bar.TryGetValue(slot, out SkillWheelSlot? found) ? found : null;
            SkillRow? skill = entry is { SkillConfigId: not 0 } ? game.Rules.Skill(entry.SkillConfigId) : null;
            _slots[slot].SetSkill(skill);
            // The first BarSlots places stay visible when empty; the farther ones appear only with
            // a skill.
            _slots[slot].Show(slot <= SharedRules.BarSlots || skill is not null);
            // A place without an entry counts as enabled. The queued mark goes by group, so
            // another skill of the same group is marked as well.
            _slots[slot].Tick(now, entry?.Enable ?? true, skill is not null && queued?.Group == skill.Group);
        }
    }

    /// <summary>The same as to tap a slot. The farther ones have no number.</summary>
    public void Press(int slot)
    {
        // The slot must be at least 1, as place 0 is not filled. The upper limit is checked before
        // the array is read.
        if (Seen && slot <= SharedRules.BarSlots && game.World.Self is { Dead: false } && _slots[slot].Skill is { } skill)
            Press(skill);
    }

    private void Press(SkillRow skill)
    {
        _lastFight = game.Clock.Game;
        _actions.Cast(skill);
    }
}
