/*
 * Shows the player's own levels, job icon, portrait and two bars, and keeps them current by
 * polling. Bind looks up the parts once and must run before Tick, which compares the player's
 * state with what was last shown and writes labels and pictures only on a change. The bars are set
 * on each Tick while the player's own entity is there.
 */
using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>One's own face, levels, life and spirit. A tap opens the character.</summary>
public sealed class AvatarInfoHud : IHudWidget
{
    private const int HpSlider = 4, SpSlider = 0, AvatarImage = 1, ProfessionImage = 4, AvatarLevelText = 1, BarStateNormal = 0;

    private UiContext _ctx = null!;
    private Label? _baseText;
    private Label? _jobText;
    private Picture? _jobIcon;
    private Picture? _portrait;
    private TopHudBar _hp = null!;
    private TopHudBar _sp = null!;
    /// <summary>
    /// Starting at -1 makes the first Tick write even a level of 0.
    /// </summary>
    private int _level = -1;
    private int _jobLevel = -1;
    private int _career = -1;

    public string Prefab => "ui_sys_main_avatarinfowidget";

    public void Bind(UiWidget widget, UiContext context)
    {
        _ctx = context;
        UiView view = widget.View;
        TopHudBoxes boxes = TopHudBoxes.Of(context, view);
        UiView? avatar = boxes.View(view.WidgetSlot(0));
        (_jobIcon, _portrait) = (avatar?.Image(ProfessionImage), avatar?.Image(AvatarImage));
        HudNodes.Show(avatar?.Text(AvatarLevelText), false);
        _hp = boxes.Slider(HpSlider, view.Rect(0)?.Object);
        _sp = boxes.Slider(SpSlider);
        (_baseText, _jobText) = (view.Text(0), view.Text(1));
        HudNodes.Tap(view.Button(0), () => context.OpenByName("UI_Sys_RolePanel"));
        HudNodes.Show(view.Button(1), false);
        view.GraphicSwitch(0)?.Set(BarStateNormal);
    }

    public void Tick()
    {
        PlayerState me = _ctx.Me;
        WorldEntity? self = _ctx.World.Self;
        // Until the player's state has a level of at least 1, the entity's level stands in, or 0
        // without an entity: state 0 and entity 12 show 12.
        ShowNumber(_baseText, me.Level >= 1 ? me.Level : self?.Level ?? 0, ref _level);
        ShowNumber(_jobText, me.JobLevel, ref _jobLevel);
        if (me.Career != _career)
            ShowCareer(me.Career, me.Role.Value.Sex);
        // Without an entity there is nothing to measure, so the bars keep what they last showed.
        if (self is null)
            return;
        _hp.Set(TopHudKit.Part(self.Hp, self.MaxHp));
        _sp.Set(TopHudKit.Part(self.Sp, self.MaxSp));
    }

    /// <summary>
    /// The ref is the caller's memory of what this label shows, so each label needs its own field.
    /// </summary>
    private static void ShowNumber(Label? label, int number, ref int shown)
    {
        if (number == shown)
            return;
        shown = number;
        HudNodes.SetText(label, number.ToString(CultureInfo.InvariantCulture));
    }

    private void ShowCareer(int career, int sex)
    {
        _career = career;
        _ctx.Ui.Assets.Show(_jobIcon, _ctx.Rules.Job(career)?.Icon);
        _ctx.Ui.Assets.Show(_portrait, TopHudData.JobHeadPicture?.Invoke(career, sex));
    }
}
