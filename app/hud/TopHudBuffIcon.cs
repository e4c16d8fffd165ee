using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>The small picture of an effect, with how much of it has passed. It may be told what to show before it is built.</summary>
public sealed class TopHudBuffIcon(UiContext context)
{
    private const int BackgroundImage = 10, IconImage = 11, ProgressImage = 12, StackText = 2, RootSwitch = 2, SingleState = 0, MergedState = 1;
    private const float MinDurationMs = 20;

    private UiView? _view;
    private Picture? _progress;
    private UiGraphicSwitchGroup? _switch;
    private SceneObject? _plural;
    private TopHudBuff? _buff;
    private string _icon = "";
    private string _background = "";
    private int _pile = -1;
    private bool _active = true;
    private bool? _merged;
    private (float X, float Y)? _place;

    public Action? Clicked { get; set; }

    public void Attach(UiView? view, bool tappable)
    {
        if (view is null)
            return;
        _view = view;
        _progress = view.Image(ProgressImage);
        _switch = view.GraphicSwitch(RootSwitch);
        _plural = HudNodes.Child(_switch?.Object ?? view.Root, "Pic_Plural");
        if (tappable && HudNodes.Child(view.Root, "BuffSelect_DragBtn") is { } zone)
        {
            if (zone.Get<Graphic>() is { } graphic)
                graphic.CatchesHits = true;
            HudNodes.Tap(zone, () => Clicked?.Invoke());
        }
        SetActive(_active);
        if (_place is { } place)
            Place(place.X, place.Y);
        if (_buff is { } buff)
            Set(buff);
    }

    public void Set(TopHudBuff buff)
    {
        _buff = buff;
        if (_view is null)
            return;
        if (buff.Row.Icon != _icon)
            context.Ui.Assets.Show(_view.Image(IconImage), _icon = buff.Row.Icon);
        string background = context.Rules.BuffBackground(buff.Icon.Type);
        if (background != _background)
            context.Ui.Assets.Show(_view.Image(BackgroundImage), _background = background);
        if (buff.Info.PileCount != _pile)
        {
            _pile = buff.Info.PileCount;
            HudNodes.SetText(_view.Text(StackText), _pile < 2 ? "" : _pile.ToString(CultureInfo.InvariantCulture));
        }
        if (buff.Merge > 1 == _merged)
            return;
        _merged = buff.Merge > 1;
        _switch?.Set(buff.Merge > 1 ? MergedState : SingleState);
        HudNodes.Show(_plural, buff.Merge > 1);
    }

    public void Place(float x, float y)
    {
        _place = (x, y);
        if (_view is not null)
            TopHudKit.Place(_view.RootRect, x, y);
    }

    public void SetActive(bool on)
    {
        _active = on;
        HudNodes.Show(_view?.Root, on);
    }

    /// <summary>How much has passed: of the whole, or of the present round of an effect that repeats.</summary>
    public void Progress(long now)
    {
        if (_progress is null || _buff is not { Info: var info })
            return;
        float passed = 0;
        if (info.Duration >= 1 && info.ExpireTime >= 1)
        {
            long left = Math.Max(0, info.ExpireTime - now);
            if (!info.IsTotalTime)
                left %= info.Duration;
            passed = 1 - left / MathF.Max(info.Duration, MinDurationMs);
        }
        if (!TopHudKit.Near(passed, _progress.FillAmount))
            _progress.FillAmount = passed;
    }
}
