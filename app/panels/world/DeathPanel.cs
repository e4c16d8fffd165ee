using System.Globalization;

namespace OrrinKRAE.Mobile;

/// <summary>Lies over the main screen while the player lies on the ground, and lets him get up when it is time.</summary>
public sealed class DeathPanel(UiContext game) : UiPanel("ui_sys_deathpanel", UiLayer.Normal)
{
    public const string UiName = "UI_Sys_DeathPanel";

    private const double ResendAfter = 3;

    private double _sentAt = double.NegativeInfinity;

    /// <summary>Whole seconds until the server lets him.</summary>
    private int Left => (int)Math.Max(0, Math.Ceiling((game.ReviveAt - ServerClock.Now).TotalSeconds));

    private bool Ready => Left == 0 && game.Clock.Real - _sentAt >= ResendAfter;

    protected override void Bind(UiView view)
    {
        UiView? info = view.Fill(view.Rect(1), "ui_sys_deathwidget") is { } death
            ? death.Add(death.Rect(1), "ui_sys_death_infowidget") : null;
        UiView? item = info?.Add(info.Rect(0), "ui_sys_death_infoitemwidget"),
            words = info?.Add(info.Rect(1), "ui_sys_death_infodescwidget"),
            countdown = item?.Container("Countdown_RTransform");
        item?.Button(0).OnTap(Revive);
        When(() => Left, left =>
        {
            words?.Text(0).Say(left > 0 ? $"Revive in <color=#76c233>{left}</color> seconds" : "Waiting to Revive");
            countdown.Show(left > 0);
            countdown?.Find<Label>("Time_TTxt").Say(left.ToString(CultureInfo.InvariantCulture));
        });
        When(() => Ready, ready =>
        {
            item?.GraphicSwitch(0).State(ready ? 0 : 1);
            item?.Image(0).Fade(ready ? 1 : 0.5f);
        });
        // A new fall may be risen from whatever was asked after the last one.
        When(() => game.ReviveAt, () => _sentAt = double.NegativeInfinity);
    }

    /// <summary>Nothing else can be done now, and nobody should miss it behind his bag.</summary>
    protected override void Shown()
    {
        Ui!.CloseLayer(UiLayer.TopMinBar);
        Ui.CloseLayer(UiLayer.TopBar);
    }

    protected override void Update()
    {
        if (game.World.Self is { Dead: false })
            Close();
    }

    private void Revive()
    {
        if (!Ready)
            return;
        _sentAt = game.Clock.Real;
        game.Client.Revive();
    }
}
