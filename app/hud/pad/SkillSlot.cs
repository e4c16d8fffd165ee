/*
 * Draws one place of the pad: icon, grey tint, queued mark and cooldown. The owner calls SetSkill
 * first and then Tick with the current time in milliseconds; Tick checks the cost and then runs
 * RefreshCooldown, which hands the result to CountDown. The fields for tint, cooldown and text
 * remember what is on screen, so that unchanged parts are mostly left alone.
 */
namespace OrrinKRAE.Mobile;

/// <summary>One skill on the pad: its picture, whether it can be paid, and how long it still needs.</summary>
public sealed class SkillSlot
{
    private const int DecimalThreshold = 3, MpCostAttr = 1232, BasisPoints = 10000;
    private const float MsPerSecond = 1000;

    private static readonly Color GrayTint = new(0.45f, 0.45f, 0.45f);

    private readonly UiContext _context;
    private readonly SceneObject? _root, _wait, _queued;
    private readonly Picture? _icon, _passed, _shade;
    private readonly Label? _time;
    /// <summary>
    /// The end time for which _cdTotal was taken. Zero makes the next running cooldown take its
    /// total anew.
    /// </summary>
    private long _cdEnd;
    private float _cdTotal;
    private bool _gray;
    private bool? _cdShown;
    private int _timeShown = -1;

    public SkillSlot(PadSkillView view, UiContext context, Action<SkillRow> press)
    {
        _context = context;
        (_root, _wait, _queued) = (view.View?.Root, view.Wait.View?.Root, view.Queued?.Object);
        (_icon, _passed, _shade, _time) = (view.Icon, view.Wait.Passed, view.Wait.Shade, view.Wait.TimeLeft);
        _icon.CutToShape();
        // Hidden here because SetSkill(null) on a new slot returns early and would hide nothing.
        _icon.Show(false);
        _wait.Show(false);
        view.Use.Clicked(() =>
        {
            // Skill is read at the tap, so one handler serves whatever skill the slot holds then.
            if (Skill is not null)
                press(Skill);
        });
    }

    public SkillRow? Skill { get; private set; }

    public void Show(bool on) => _root.Show(on);

    public void SetSkill(SkillRow? skill)
    {
        if (skill == Skill)
            return;
        (Skill, _cdEnd) = (skill, 0);
        _wait.Show(skill is not null);
        _icon.Show(skill is not null);
        _icon.Picture(skill?.Icon);
    }

    public void Tick(long now, bool enabled, bool queued)
    {
        // Stands before the early return, so that an emptied slot loses its mark.
        _queued.Show(queued && Skill is not null);
        if (Skill is null)
            return;
        bool gray = !enabled || !CanPay(Skill);
        if (gray != _gray && _icon is not null)
            _icon.Color = (_gray = gray) ? GrayTint : Color.White;
        RefreshCooldown(Skill, now);
    }

    private bool CanPay(SkillRow skill)
    {
        // Before one's own character is there, and for skills that cost nothing, the slot is not
        // greyed for cost.
        if (_context.World.Self is not { } self || (skill.Sp <= 0 && skill.SpRatio <= 0))
            return true;
        long most = _context.Me.Stat(Attributes.MaxSp);
        // The highest spirit comes from the stats, or from the entity while the stat is not
        // positive. With 2000 spirit, SpRatio 500, Sp 20 and a modifier of -1000, the cost is (100
        // + 20) * 9000 / 10000 = 108.
        return self.Sp >= SpCost(skill, most > 0 ? most : self.MaxSp, _context.Me.Stat(MpCostAttr));
    }

    /// <summary>What a skill costs, by the most spirit that one may have and how dear skills are to one.</summary>
    private static long SpCost(SkillRow skill, long maxSp, long costModifier) =>
        (maxSp * skill.SpRatio / BasisPoints + skill.Sp) * Math.Max(0, BasisPoints + costModifier) / BasisPoints;

    private void RefreshCooldown(SkillRow skill, long now)
    {
        long end = _context.Me.SkillCooldowns.GetValueOrDefault(skill.Group);
        float left = (end - now) / MsPerSecond;
        if (left <= 0)
        {
            CountDown(false, 0, "");
            return;
        }
        // The total is fixed once per end time, else the fill would stay full. If the server's
        // rest is longer than the skill's own cooldown, the rest is taken: Cd 8000 with 10 seconds
        // left gives 10.
        if (end != _cdEnd)
            (_cdEnd, _cdTotal) = (end, MathF.Max(skill.Cd / MsPerSecond, left));
        // The text changes with every tenth of a second near the end, and with every second before.
        int step = left < DecimalThreshold ? (int)MathF.Round(left * 10) : 1000 + (int)MathF.Round(left);
        // Below 3 seconds the step counts tenths, 2.46 giving 25; above, 12.4 gives 1012. The 1000
        // keeps the two ranges apart. An unchanged step passes null, which leaves the label as it
        // is.
        CountDown(true, _cdTotal > 0 ? left / _cdTotal : 0, step == _timeShown ? null : Durations.Rest(left));
        // Must follow CountDown, which resets _timeShown when the countdown switches on or off.
        _timeShown = step;
    }

    private void CountDown(bool on, float fill, string? text)
    {
        _passed?.FillAmount = on ? Math.Clamp(fill, 0, 1) : 1;
        if (text is not null)
            _time.Say(text);
        if (on == _cdShown)
            return;
        _cdShown = on;
        _timeShown = -1;
        _passed.Show(on);
        _shade.Show(on);
        _time.Show(on);
    }
}
