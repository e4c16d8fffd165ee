/*
 * Shows the chosen target's name, level, face, life, spirit and effects, and lets it go on a tap.
 * Bind joins a row of effects and watches the target, its life and its level; Update sets the
 * bars. ShowWhile ties the display to a target being there, which the watches and Update count on
 * when they use Target.
 */
using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>Whom one has chosen: name, level, face, life, and what lasts on them. A tap lets them go.</summary>
public sealed class TargetAvatarInfoHud(UiContext game) : UiPart<TargetView>
{
    private static readonly Color EnemyLife = new(0.89f, 0.27f, 0.22f);

    private Bar _life = null!;
    private Bar _spirit = null!;

    /// <summary>
    /// Looked up anew on each use: null when nothing is chosen or when the chosen id is not among
    /// the world's entities.
    /// </summary>
    private WorldEntity? Target => game.Player.Target is not 0 and var uid ? game.World.Entities.GetValueOrDefault(uid) : null;

    /// <summary>A living creature never shows 0 %, a hurt one never 100.</summary>
    public static string HpPercent(long hp, long maxHp)
    {
        if (maxHp == 0)
            return "0%";
        float percent = (float)(hp / (double)maxHp * 100);
        // 3 of 1000 is 0.3 %, which would round to 0; it is raised to 1.
        if (percent < 1 && hp > 0)
            percent = 1;
        // 997 of 1000 is 99.7 %, which would round to 100; it is lowered to 99.
        if (percent > 99 && hp < maxHp)
            percent = 99;
        return percent.ToString("F0", CultureInfo.InvariantCulture) + "%";
    }

    protected override void Bind(TargetView view)
    {
        // Read before a monster can turn the bar red, so that the view's own colour can be put
        // back for others.
        Color friendly = view.Life.Colour?.Color ?? Color.White;
        (_life, _spirit) = (new Bar(view.Life.Bar), new Bar(view.Spirit));
        view.LetGo.Clicked(game.Player.ClearTarget);
        // Gets a function rather than an entity, so the row follows each change of target.
        Join(new TopHudBuffs(game, () => Target), view.Buffs);

        ShowWhile(() => Target is not null);
        When(() => Target!, target =>
        {
            // An entity of neither kind gets the face view, but no life area, spirit, level or
            // job.
            bool creature = target.Kind == WorldEntity.Monster, player = target.Kind == WorldEntity.Player;
            view.Name.Quote(WorldView.BareNameOf(target, game.Data));
            view.LifeArea.Show(creature || player);
            view.Spirit.Show(player);
            view.Face.Show(!creature);
            view.Monster.Show(creature);
            view.Life.Colour?.Color = creature ? EnemyLife : friendly;
            view.Face.Level.Show(player);
            view.Face.Job.Show(player);
            if (player)
                view.Face.Job.Picture(game.Rules.Job(target.TemplateId)?.Icon);
            (creature ? view.Monster.Portrait : view.Face.Portrait).Portrait(player
                ? game.Rules.JobHeadPicture(target.TemplateId, target.Gender)
                : game.Rules.NpcHeadIcon(target.TemplateId));
        });
        When(() => (Target!.Hp, Target.MaxHp), life => view.LifeText.Say(HpPercent(life.Hp, life.MaxHp)));
        // Each kind has a text of its own for it: the next target may be as strong as the one before.
        When(() => (Of: Target!, Level: LevelOf(Target!)), now =>
            (now.Of.Kind == WorldEntity.Monster ? view.Monster.Level : view.Face.Level)
                .Say(now.Level > 0 ? now.Level.ToString(CultureInfo.InvariantCulture) : ""));
    }

    protected override void Update()
    {
        WorldEntity target = Target!;
        _life.Set(target.Hp, target.MaxHp);
        // A target without spirit has a full bar, which also avoids dividing by 0.
        _spirit.Set(target.MaxSp < 1 ? 1 : target.Sp / (float)target.MaxSp);
    }

    /// <summary>
    /// A monster without a level of its own takes the one from its data. Whatever still has none
    /// yields 0, which the text shows as empty.
    /// </summary>
    private int LevelOf(WorldEntity entity) =>
        entity.Level >= 1 ? entity.Level : entity.Kind == WorldEntity.Monster ? game.Data.Npc(entity.TemplateId)?.Level ?? 0 : 0;
}
