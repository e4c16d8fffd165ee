/*
 * Shows the skills of the player's bar on a pad, switches it between a peace and a fight layout,
 * and turns presses into casts. Bind makes a SkillSlotView for each slot rectangle that the widget
 * has. Tick then picks the layout through Fights and SetMode, and RefreshSlots copies the bar into
 * the views. Press casts the skill that its view holds, so it depends on the last refresh. The
 * time in _lastFight is shared by Fights, Press and the peace button, and keeps the fight layout
 * up for a while.
 */
using Google.Protobuf.Collections;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>The pad for fighting: one large button in peace, the chosen skills while there is a fight.</summary>
public sealed class JoyStickSkillHud : IHudWidget
{
    private const int NormalSlots = 6, SlotCount = 11, SlotMount1 = 8, SlotMount2 = 9, RectRight = 0, RectPeace = 1, RectCell = 3, RectMounts = 14;
    private const float FightLinger = 8, MonsterReach = 20;

    /// <summary>Where the widget lists the rectangle of each slot; slots count from 1.</summary>
    private static readonly int[] SlotRect = [-1, 4, 5, 6, 7, 8, 9, 10, 15, 16, 11, 12];

    /// <summary>
    /// Indexed by slot number, so entry 0 stays empty. An entry is null where the widget lacks the
    /// rectangle.
    /// </summary>
    private readonly SkillSlotView?[] _slots = new SkillSlotView?[SlotCount + 1];
    private UiContext _ctx = null!;
    private SceneObject _root = null!;
    private SceneObject? _peace;
    private SceneObject? _cell;
    private SceneObject? _mounts;
    private bool? _fight;
    /// <summary>
    /// Starts a full linger in the past: at game time 0 the difference is 8, which is not below 8,
    /// so the pad begins in peace.
    /// </summary>
    private double _lastFight = -FightLinger;

    /// <summary>The pad of the present visit.</summary>
    public static JoyStickSkillHud? Current { get; private set; }

    public Action<SkillRow>? Cast { get; set; }

    public Action? Attack { get; set; }

    public string Prefab => "ui_sys_main_joystickskillwidget";

    public void Bind(UiWidget widget, UiContext context)
    {
        (Current, _ctx) = (this, context);
        UiView view = widget.View;
        _root = view.Rect(RectRight)?.Object ?? widget.Root;
        (_peace, _cell, _mounts) = (view.Rect(RectPeace)?.Object, view.Rect(RectCell)?.Object, view.Rect(RectMounts)?.Object);
        for (int slot = 1; slot <= SlotCount; slot++)
        {
            // The loop variable is shared by the lambdas of all rounds. Without this copy every
            // slot would press number 12, the value after the loop.
            int number = slot;
            if (view.Rect(SlotRect[slot]) is { } rect)
                _slots[slot] = new SkillSlotView(rect.Object, context, () => Press(number));
        }
        HudNodes.Tap(HudNodes.Child(_peace, "PeaceItem_ClickEvent"), () =>
        {
            // Marks a fight even if no monster is found, so the next Tick brings up the skills.
            _lastFight = context.Clock.Game;
            AttackNearest();
        });
        HudNodes.Tap(view.Button(0), AttackNearest);
        HudNodes.Show(view.Image(0), false);
        HudNodes.Show(view.Image(2), false);
        SetMode(false);
    }

    public void Tick()
    {
        // Without an entity for the player yet, the pad counts as alive and stays visible.
        bool alive = _ctx.World.Self?.Dead != true;
        HudNodes.Show(_root, alive);
        if (!alive)
            return;
        bool fight = Fights();
        if (fight != _fight)
            SetMode(fight);
        RefreshSlots();
    }

    private bool Fights()
    {
        bool now = _ctx.Player.QueuedSkill is not null || (_ctx.World.Entities.TryGetValue(_ctx.Player.Target, out WorldEntity? target) && target is { Kind: WorldEntity.Monster, Dead: false });
        if (now)
            _lastFight = _ctx.Clock.Game;
        // The layout outlasts the fight: last seen at 100, it still holds at 107.9 and falls back
        // to peace at 108.
        return now || _ctx.Clock.Game - _lastFight < FightLinger;
    }

    private void SetMode(bool fight)
    {
        _fight = fight;
        HudNodes.Show(_peace, !fight);
        HudNodes.Show(_cell, fight);
        ShowMounts();
    }

    /// <summary>
    /// Depends on both the mode and the skills in slots 8 and 9, so SetMode and RefreshSlots each
    /// call it after changing their half.
    /// </summary>
    private void ShowMounts() => HudNodes.Show(_mounts, _fight == true && (_slots[SlotMount1]?.Skill is not null || _slots[SlotMount2]?.Skill is not null));

    private void RefreshSlots()
    {
        MapField<int, SkillWheelSlot> bar = _ctx.Me.SkillBar;
        long now = TopHudKit.NowMs;
        SkillRow? queued = _ctx.Player.QueuedSkill;
        for (int slot = 1; slot <= SlotCount; slot++)
        {
            if (_slots[slot] is not { } view)
                continue;
            SkillWheelSlot? entry = bar.TryGetValue(slot, out SkillWheelSlot? found) ? found : null;
            // A slot entry with skill id 0 is treated like a missing one: it is empty.
            SkillRow? skill = entry is { SkillConfigId: not 0 } ? _ctx.Rules.Skill(entry.SkillConfigId) : null;
            view.SetSkill(skill);
            // Slots 1 to 6 stay visible when empty, while 7 to 11 appear only with a skill.
            HudNodes.Show(view.Root, slot <= NormalSlots || skill is not null);
            // The queued mark compares groups, not rows, so a different row of the same group
            // lights up too. A slot without an entry counts as enabled.
            view.Tick(now, entry?.Enable ?? true, skill is not null && queued?.Group == skill.Group);
        }
        ShowMounts();
    }

    private void Press(int slot)
    {
        if (_slots[slot]?.Skill is not { } skill)
            return;
        _lastFight = _ctx.Clock.Game;
        // Cast, when set, takes over entirely. Otherwise the search for a monster is handed over
        // as a function, for UseSkill to call.
        if (Cast is { } cast)
            cast(skill);
        else
            _ctx.Player.UseSkill(skill, () => _ctx.Player.NearestMonster(MonsterReach));
    }

    private void AttackNearest()
    {
        if (Attack is { } attack)
            attack();
        else if (_ctx.Player.NearestMonster(MonsterReach) is not 0 and var monster)
            _ctx.Player.Select(monster);
        else
            _ctx.Toast("No monster nearby.");
    }
}
