using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>One's own face, levels, life and spirit. A tap opens the character.</summary>
public sealed class AvatarInfoHud(UiContext game) : UiPart("ui_sys_main_avatarinfowidget")
{
    private Bar _life = null!;
    private Bar _spirit = null!;

    protected override void Bind(UiView view)
    {
        UiView? avatar = view.Nested(view.WidgetSlot(0));
        (_life, _spirit) = (new Bar(view.Nested(view.Rect(0))?.Node("sli", 4)), new Bar(view.Node("sli", 0)));
        view.Button(0).Clicked(() => game.OpenByName("UI_Sys_RolePanel"));
        When(() => game.Me.Level >= 1 ? game.Me.Level : game.World.Self?.Level ?? 0,
            level => view.Text(0).Say(level.ToString(CultureInfo.InvariantCulture)));
        When(() => game.Me.JobLevel, level => view.Text(1).Say(level.ToString(CultureInfo.InvariantCulture)));
        When(() => (game.Me.Career, game.Me.Role.Value.Sex, Hair: game.World.Self?.Hair ?? 0), one =>
        {
            avatar?.Image(4).Picture(game.Rules.Job(one.Career)?.Icon);
            avatar?.Image(1).Portrait(game.Rules.JobHeadPicture(one.Career, one.Sex, one.Hair));
        });
    }

    protected override void Update()
    {
        if (game.World.Self is not { } self)
            return;
        _life.Set(self.Hp, self.MaxHp);
        _spirit.Set(self.Sp, self.MaxSp);
    }
}
