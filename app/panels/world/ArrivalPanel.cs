namespace OrrinKRAE.Mobile;

/// <summary>Lies over all until the world is there: a picture of the place where one arrives, and its name.</summary>
/// <param name="destination">The place that is still coming; 0 when it is there.</param>
public sealed class ArrivalPanel(UiContext game, Func<long> destination) : UiPanel<ArrivalWindowView>(UiLayer.SystemTip)
{
    private const double FadeSeconds = 0.5, HandSeconds = 0.6;

    private AlphaGroup? _cover;
    private double _goneAt, _leavesAt;
    private bool _arrived;

    protected override void Bind(ArrivalWindowView view)
    {
        ShowWhile(() =>
        {
            if (destination() != 0)
                _goneAt = game.Clock.Real + FadeSeconds;
            return game.Clock.Real < _goneAt;
        });
        _cover = view.Cover;
        When(destination, scene =>
        {
            if (scene == 0)
            {
                _arrived = true;
                return;
            }
            // It comes uninvited where he is already: whoever just reaches for a button still gets it.
            _leavesAt = _arrived ? game.Clock.Real + HandSeconds : 0;
            view.Name.Say(game.Data.Scene(scene)?.Name);
            // Until its picture is there, no other place shows.
            view.Picture?.Enabled = false;
            view.Picture.Picture($"place_{game.Data.Scene(scene)?.Resource}");
        });
    }

    protected override void Update()
    {
        if (_cover is null)
            return;
        _cover.Alpha = (float)Math.Clamp((_goneAt - game.Clock.Real) / FadeSeconds, 0, 1);
        _cover.BlocksHits = _cover.Alpha >= 1 && game.Clock.Real > _leavesAt;
    }
}
