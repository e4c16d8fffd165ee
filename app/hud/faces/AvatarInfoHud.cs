/*
 * Shows the player's own level, job level, face, life and spirit. Bind sets watches for what
 * changes seldom, while Update sets both bars from the player's entity in the world.
 */
using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>One's own face, levels, life and spirit. A tap opens the character.</summary>
public sealed class AvatarInfoHud(UiContext game) : UiPart<OwnCharacterView>
{
    /// <summary>
    /// Both bars are made in Bind, which must come before Update.
    /// </summary>
    private Bar _life = null!;
    private Bar _spirit = null!;

    protected override void Bind(OwnCharacterView view)
    {
        (_life, _spirit) = (new Bar(view.Life.Bar), new Bar(view.Spirit));
        view.Open.Clicked(() => game.OpenByName("UI_Sys_RolePanel"));
        // Until the player's data holds a level of at least 1, the world entity's level stands in,
        // or 0 without an entity.
        When(() => game.Me.Level >= 1 ? game.Me.Level : game.World.Self?.Level ?? 0,
            level => view.Level.Say(level.ToString(CultureInfo.InvariantCulture)));
        When(() => game.Me.JobLevel, level => view.JobLevel.Say(level.ToString(CultureInfo.InvariantCulture)));
        When(() => (game.Me.Career, game.Me.Role.Value.Sex), one =>
        {
            view.Face.Job.Picture(game.Rules.Job(one.Career)?.Icon);
            view.Face.Portrait.Portrait(game.Rules.JobHeadPicture(one.Career, one.Sex));
        });
    }

    protected override void Update()
    {
        // Without an entity the bars keep their last values.
        if (game.World.Self is not { } self)
            return;
        _life.Set(self.Hp, self.MaxHp);
        _spirit.Set(self.Sp, self.MaxSp);
    }
}
