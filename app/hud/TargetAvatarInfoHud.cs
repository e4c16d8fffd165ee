using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>Whom one has chosen: name, level, face, life, and what lasts on them. A tap lets them go.</summary>
public sealed class TargetAvatarInfoHud : IHudWidget
{
    private const int BuffGroupRect = 0, GmRect = 1, AvatarRect = 3, MonsterRect = 4, HpRect = 6, GveBarRect = 7, ChickenRect = 9, NameText = 1, HpText = 2, SpSlider = 0, HpSlider = 4, HpColorImage = 1, AvatarImage = 1, ProfessionImage = 4,
        AvatarLevelText = 1, MonsterIconImage = 1, MonsterLevelText = 0;

    private static readonly Color EnemyHpColor = new(0.89f, 0.27f, 0.22f);

    /// <summary>The pictures that the screen came with.</summary>
    private readonly Dictionary<Picture, Sprite?> _defaults = [];
    private UiContext _ctx = null!;
    private UiView _view = null!;
    private UiView? _avatar;
    private UiView? _monster;
    private TopHudBar _hp = null!;
    private TopHudBar _sp = null!;
    private Picture? _hpColor;
    private Color _friendly;
    private TopHudBuffs? _buffs;
    private long _uid = -1;
    private long _hpShown = -1;
    private long _maxHpShown = -1;
    private int _levelShown = -1;

    public string Prefab => "ui_sys_main_targetavatarinfowidget";

    private WorldEntity? Target => _ctx.Player.Target is not 0 and var uid ? _ctx.World.Entities.GetValueOrDefault(uid) : null;

    /// <summary>A living creature never shows 0 %, a hurt one never 100.</summary>
    public static string HpPercent(long hp, long maxHp)
    {
        if (maxHp == 0)
            return "0%";
        float percent = (float)(hp / (double)maxHp * 100);
        if (percent < 1 && hp > 0)
            percent = 1;
        if (percent > 99 && hp < maxHp)
            percent = 99;
        return percent.ToString("F0", CultureInfo.InvariantCulture) + "%";
    }

    public void Bind(UiWidget widget, UiContext context)
    {
        (_ctx, _view) = (context, widget.View);
        TopHudBoxes boxes = TopHudBoxes.Of(context, _view);
        (_avatar, _monster) = (boxes.View(_view.Rect(AvatarRect)), boxes.View(_view.Rect(MonsterRect)));
        SceneObject? bar = _view.Rect(GveBarRect)?.Object;
        (_hp, _sp) = (boxes.Slider(HpSlider, bar), boxes.Slider(SpSlider));
        _hpColor = boxes.View(bar)?.Image(HpColorImage);
        _friendly = _hpColor?.Color ?? Color.White;
        HudNodes.Tap(_view.Button(0), context.Player.ClearTarget);
        HudNodes.Show(_view.Rect(GmRect), false);
        HudNodes.Show(_view.Rect(ChickenRect), false);
        _ = new TopHudRedDot(context, _monster?.RedDot(0));
        if (boxes.View(_view.Rect(BuffGroupRect)) is { } row)
            _buffs = new TopHudBuffs(context, boxes, row, () => Target);
        _view.Root.Active = false;
    }

    public void Tick()
    {
        WorldEntity? target = Target;
        _view.Root.Active = target is not null;
        if (target is null)
        {
            _uid = -1;
            return;
        }
        if (target.Uid != _uid)
            Select(target);
        ShowHp(target);
        ShowLevel(target);
        _buffs?.Tick();
    }

    private void Select(WorldEntity target)
    {
        (_uid, _hpShown, _maxHpShown, _levelShown) = (target.Uid, -1, -1, -1);
        bool monster = target.Kind == WorldEntity.Monster, player = target.Kind == WorldEntity.Player;
        HudNodes.SetText(_view.Text(NameText), TopHudKit.Plain(WorldView.BareNameOf(target, _ctx.Data)));
        HudNodes.Show(_view.Rect(HpRect), monster || player);
        HudNodes.Show(_sp.Node, player);
        HudNodes.Show(_view.Rect(AvatarRect), !monster);
        HudNodes.Show(_view.Rect(MonsterRect), monster);
        if (_hpColor is not null)
            _hpColor.Color = monster ? EnemyHpColor : _friendly;
        if (monster)
            SetPortrait(_monster?.Image(MonsterIconImage), TopHudData.NpcHeadIcon?.Invoke(target.TemplateId));
        else
            ShowAvatar(target, player);
    }

    private void ShowHp(WorldEntity target)
    {
        if (target.Hp != _hpShown || target.MaxHp != _maxHpShown)
        {
            (_hpShown, _maxHpShown) = (target.Hp, target.MaxHp);
            _hp.Set(TopHudKit.Part(target.Hp, target.MaxHp));
            HudNodes.SetText(_view.Text(HpText), HpPercent(target.Hp, target.MaxHp));
        }
        _sp.Set(target.MaxSp < 1 ? 1 : TopHudKit.Part(target.Sp, target.MaxSp));
    }

    private void ShowLevel(WorldEntity target)
    {
        bool monster = target.Kind == WorldEntity.Monster;
        int level = target.Level >= 1 ? target.Level : monster ? _ctx.Data.Npc(target.TemplateId)?.Level ?? 0 : 0;
        if (level == _levelShown)
            return;
        _levelShown = level;
        HudNodes.SetText(monster ? _monster?.Text(MonsterLevelText) : _avatar?.Text(AvatarLevelText), level > 0 ? level.ToString(CultureInfo.InvariantCulture) : "");
    }

    private void ShowAvatar(WorldEntity target, bool player)
    {
        if (_avatar is null)
            return;
        HudNodes.Show(_avatar.Text(AvatarLevelText), player);
        HudNodes.Show(_avatar.Image(ProfessionImage), player);
        if (player)
            _ctx.Ui.Assets.Show(_avatar.Image(ProfessionImage), _ctx.Rules.Job(target.TemplateId)?.Icon);
        SetPortrait(_avatar.Image(AvatarImage), player ? TopHudData.JobHeadPicture?.Invoke(target.TemplateId, target.Gender) : TopHudData.NpcHeadIcon?.Invoke(target.TemplateId));
    }

    /// <summary>Who has no picture gets the one of the screen.</summary>
    private void SetPortrait(Picture? image, string? name)
    {
        if (image is null)
            return;
        _defaults.TryAdd(image, image.Sprite);
        if (!string.IsNullOrEmpty(name))
            _ctx.Ui.Assets.Show(image, name);
        else if (_defaults[image] is { } plain)
            image.Sprite = plain;
    }
}
