using Google.Protobuf.Collections;
using Proxa;

namespace OrrinKRAE.Mobile;

/// <summary>The pad for fighting: one large button in peace, the chosen skills while there is a fight.</summary>
public sealed class JoyStickSkillHud(UiContext game) : UiPart("ui_sys_main_joystickskillwidget")
{
    private const int NormalSlots = 6, SlotCount = 11, SlotMount1 = 8, SlotMount2 = 9;
    private const float FightLinger = 8;

    /// <summary>Where the widget lists the rectangle of each slot; slots count from 1.</summary>
    private static readonly int[] SlotRect = [-1, 4, 5, 6, 7, 8, 9, 10, 15, 16, 11, 12];

    private readonly SkillSlotView?[] _slots = new SkillSlotView?[SlotCount + 1];
    private readonly PlayerActions _actions = game.Get<PlayerActions>();
    private double _lastFight = -FightLinger;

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

    protected override void Bind(UiView view)
    {
        for (int slot = 1; slot <= SlotCount; slot++)
        {
            if (view.Rect(SlotRect[slot]) is { } place)
                _slots[slot] = new SkillSlotView(place.Object, game, Press);
        }
        view.Find("PeaceItem_ClickEvent").Clicked(() =>
        {
            _lastFight = game.Clock.Game;
            _actions.AttackNearest();
        });
        view.Button(0).Clicked(_actions.AttackNearest);
        ShowWhile(() => game.World.Self?.Dead != true, view.Rect(0));
        When(() => InFight, fight =>
        {
            view.Rect(1).Show(!fight);
            view.Rect(3).Show(fight);
        });
        When(() => InFight && (_slots[SlotMount1]?.Skill is not null || _slots[SlotMount2]?.Skill is not null),
            on => view.Rect(14).Show(on));
    }

    protected override void Update()
    {
        MapField<int, SkillWheelSlot> bar = game.Me.SkillBar;
        long now = Wording.NowMs;
        SkillRow? queued = game.Player.QueuedSkill;
        for (int slot = 1; slot <= SlotCount; slot++)
        {
            if (_slots[slot] is not { } view)
                continue;
            SkillWheelSlot? entry = bar.TryGetValue(slot, out SkillWheelSlot? found) ? found : null;
            SkillRow? skill = entry is { SkillConfigId: not 0 } ? game.Rules.Skill(entry.SkillConfigId) : null;
            view.SetSkill(skill);
            view.Root.Show(slot <= NormalSlots || skill is not null);
            view.Tick(now, entry?.Enable ?? true, skill is not null && queued?.Group == skill.Group);
        }
    }

    /// <summary>The same as to tap a slot. The farther ones have no number.</summary>
    public void Press(int slot)
    {
        if (slot <= NormalSlots && game.World.Self is { Dead: false } && _slots[slot]?.Skill is { } skill)
            Press(skill);
    }

    private void Press(SkillRow skill)
    {
        _lastFight = game.Clock.Game;
        _actions.Cast(skill);
    }
}
