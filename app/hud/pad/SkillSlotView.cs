/*
 * Shows one skill in a scene object whose parts are looked up by name once, in the constructor.
 * SetSkill changes the icon when the skill changes; Tick then brings the mark, the tint and the
 * cooldown up to date from the character's stats and cooldowns. CountDown is the one place that
 * writes the cooldown parts after construction, apart from SetSkill showing or hiding their common
 * parent.
 */
namespace OrrinKRAE.Mobile;

/// <summary>One skill on the pad: its picture, whether it can be paid, and how long it still needs.</summary>
public sealed class SkillSlotView
{
    private const int DecimalThreshold = 3, MaxSpAttr = 102, MpCostAttr = 1232, BasisPoints = 10000;
    private const float MsPerSecond = 1000;

    private static readonly Color GrayTint = new(0.45f, 0.45f, 0.45f);

    private readonly UiContext _context;
    private readonly Picture? _icon;
    private readonly Picture? _barTime;
    private readonly SceneObject? _mask;
    private readonly Label? _time;
    private readonly SceneObject? _countDown;
    private readonly SceneObject? _chosen;
    /// <summary>
    /// End of the cooldown that _cdTotal belongs to, in the same milliseconds as the now given to
    /// Tick.
    /// </summary>
    private long _cdEnd;
    private float _cdTotal;
    private bool _gray;
    /// <summary>
    /// Null until the first CountDown, so that the first call applies its state, be it on or off.
    /// </summary>
    private bool? _cdShown;
    private int _timeShown = -1;

    public SkillSlotView(SceneObject root, UiContext context, Action<SkillRow> press)
    {
        (Root, _context) = (root, context);
        _icon = Part("skillIcon_Img")?.Get<Picture>();
        (_countDown, _chosen) = (Part("CountDownCharge_RTransform"), Part("Chosen_Img"));
        (_barTime, _mask, _time) = (_countDown?.FindNamed("BarTime_Img")?.Get<Picture>(), _countDown?.FindNamed("Mask_Img"),
            _countDown?.FindNamed("Time_TTxt")?.Get<Label>());
        // The slot starts without a skill, and SetSkill ignores a null that changes nothing, so
        // the empty look has to be set here.
        _icon.CutToShape();
        _icon.Show(false);
        _countDown.Show(false);
        Part("JoystickItem_InputBinder_DragBtn_DragTrigger").Clicked(() =>
        {
            if (Skill is not null)
                press(Skill);
        });
    }

    public SceneObject Root { get; }

    public SkillRow? Skill { get; private set; }

    public void SetSkill(SkillRow? skill)
    {
        // The same skill again leaves the running countdown alone. A new one resets _cdEnd: two
        // skills of one group share an end time, and without the reset the old skill's total would
        // stay.
        if (skill == Skill)
            return;
        (Skill, _cdEnd) = (skill, 0);
        _countDown.Show(skill is not null);
        _icon.Show(skill is not null);
        _icon.Picture(skill?.Icon);
    }

    public void Tick(long now, bool enabled, bool queued)
    {
        // Done before the check for an empty slot, so that the mark goes out together with the
        // skill.
        _chosen.Show(queued && Skill is not null);
        if (Skill is null)
            return;
        // Grey means switched off or too dear; a running cooldown alone does not tint the icon.
        bool gray = !enabled || !CanPay(Skill);
        if (gray != _gray && _icon is not null)
            _icon.Color = (_gray = gray) ? GrayTint : Color.White;
        RefreshCooldown(Skill, now);
    }

    private SceneObject? Part(string name) => Root.FindNamed(name);

    private bool CanPay(SkillRow skill)
    {
        // Without a character there is no spirit to compare with, so the skill counts as payable.
        if (_context.World.Self is not { } self || (skill.Sp <= 0 && skill.SpRatio <= 0))
            return true;
        long most = _context.Me.Stat(MaxSpAttr);
        // Takes the entity's maximum when the stat is zero or less. At 1000 spirit, SpRatio 300,
        // Sp 10 and a modifier of 5000, the cost is (30 + 10) * 15000 / 10000 = 60. A modifier of
        // -10000 or lower makes it 0.
        return self.Sp >= SpCost(skill, most > 0 ? most : self.MaxSp, _context.Me.Stat(MpCostAttr));
    }

    /// <summary>What a skill costs, by the most spirit that one may have and how dear skills are to one.</summary>
    private static long SpCost(SkillRow skill, long maxSp, long costModifier) =>
        (maxSp * skill.SpRatio / BasisPoints + skill.Sp) * Math.Max(0, BasisPoints + costModifier) / BasisPoints;

    private void RefreshCooldown(SkillRow skill, long now)
    {
        // Cooldowns are kept per group, so one cast holds up the group's other skills too. A group
        // without an entry gives 0, which lies in the past and ends the countdown.
        long end = _context.Me.SkillCooldowns.GetValueOrDefault(skill.Group);
        float left = (end - now) / MsPerSecond;
        if (left <= 0)
        {
            CountDown(false, 0, "");
            return;
        }
        // A longer rest than the skill's own cooldown becomes the total, so the fill starts at 1
        // and not above. With Cd 6000 and 3 seconds left it starts at 0.5.
        if (end != _cdEnd)
            (_cdEnd, _cdTotal) = (end, MathF.Max(skill.Cd / MsPerSecond, left));
        // The text changes with every tenth of a second near the end, and with every second before.
        int step = left < DecimalThreshold ? (int)MathF.Round(left * 10) : 1000 + (int)MathF.Round(left);
        // Null stands for the same text as before and spares the label. The step is 29 at 2.9
        // seconds and 1005 at 5.2.
        CountDown(true, _cdTotal > 0 ? left / _cdTotal : 0, step == _timeShown ? null : Durations.Rest(left));
        // Stored last, since CountDown sets it to -1 when it switches on; the other way round the
        // next tick would write the text again.
        _timeShown = step;
    }

    private void CountDown(bool on, float fill, string? text)
    {
        if (_barTime is not null)
            _barTime.FillAmount = on ? Math.Clamp(fill, 0, 1) : 1;
        if (text is not null)
            _time.Say(text);
        // The fill and the text are handled above on each call; what follows only runs when the
        // countdown switches.
        if (on == _cdShown)
            return;
        _cdShown = on;
        _timeShown = -1;
        _barTime.Show(on);
        _mask.Show(on);
        _time.Show(on);
    }
}
