using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>Lies over the main screen while the player lies on the ground, and lets him get up when it is time.</summary>
public sealed class DeathPanel(UiContext game) : UiPanel<DeathWindowView>(UiLayer.Normal)
{
    private const double ResendAfter = 3;

    private double _sentAt = double.NegativeInfinity;

    public override string[] WaysOn => [nameof(ReviveView.Press)];

    /// <summary>Whole seconds until the server lets him.</summary>
    private int Left => (int)Math.Max(0, Math.Ceiling((game.ReviveAt - ServerClock.Now)?.TotalSeconds ?? 0));

    private bool Ready => Left == 0 && game.Clock.Real - _sentAt >= ResendAfter;

    protected override void Bind(DeathWindowView view)
    {
        RevivalView revival = view.Death.Revival;
        ReviveView button = revival.Revive;
        ShowWhile(() => game.ReviveAt is not null);
        button.Press.OnTap(Revive);
        When(() => Left, left =>
        {
            revival.Hint.Text.Say(left > 0 ? $"Revive in <color=#76c233>{left}</color> seconds" : "Waiting to Revive");
            button.Countdown.Show(left > 0);
            button.Countdown.Seconds.Say(left.ToString(CultureInfo.InvariantCulture));
        });
        When(() => Ready, ready =>
        {
            button.State.State(ready ? 0 : 1);
            button.Icon.Fade(ready ? 1 : 0.5f);
        });
        // A new fall may be risen from whatever was asked after the last one.
        When(() => game.ReviveAt, () => _sentAt = double.NegativeInfinity);
    }

    /// <summary>A talk would go on over the way to get up, and nobody can put a letter of the story away while he lies.</summary>
    protected override void Shown()
    {
        Ui!.Close(Ui.Find<NpcDialogPanel>());
        Ui.Close(Ui.Find<MailEnvelopePanel>());
    }

    private void Revive()
    {
        if (!Ready)
            return;
        _sentAt = game.Clock.Real;
        game.Client.Revive();
    }
}
