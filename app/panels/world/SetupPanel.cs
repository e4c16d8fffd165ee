namespace OrrinKRAE.Mobile;

/// <summary>Sounds on and off, another character, and the way out.</summary>
public sealed class SetupPanel(UiContext game) : UiPanel("ui_sys_setuppanel")
{
    private const double ConfirmSeconds = 3;

    private readonly SecondTap _sure = new(game.Clock, ConfirmSeconds);

    protected override void Bind(UiView view)
    {
        view.Nested(view.WidgetSlot(0))?.Button(2).OnTap(Close);
        if (view.Fill(view.Rect(0), "ui_sys_setupwidget") is not { } setup)
            return;
        SoundPlayer sound = game.Sound;
        (string Name, Func<bool> On, Action<bool> Set)[] sounds =
            [("Music", () => sound.MusicOn, sound.SetMusic), ("Effects", () => sound.EffectsOn, sound.SetEffects)];
        When(() => (sound.MusicOn, sound.EffectsOn), () => setup.Rect(3).Show("ui_sys_setupsoundwidget", sounds, (row, kind) =>
        {
            bool on = kind.On();
            row.Text(1).Say(kind.Name);
            row.Text(0).Say(on ? "100%" : "0%");
            row.Image(0).Show(on);
            row.GraphicSwitch(1).State(on ? 0 : 1);
            row.GraphicSwitch(2).State(on ? 0 : 1);
            row.Find<Picture>("Pic_Switch").Picture(on ? "common_btn_choose_setup01" : "common_btn_choose_setup02");
            row.Button(0).OnTap(() => kind.Set(!kind.On()));
        }));
        setup.Button(2).OnTap(() =>
        {
            Close();
            game.SwitchCharacter();
        });
        setup.Button(3).OnTap(LogOut);
    }

    /// <summary>A second tap within a moment means it.</summary>
    private void LogOut()
    {
        if (!_sure.Confirms(this))
        {
            game.Toast("Are you sure you want to log out? Tap Log Out again.");
            return;
        }
        Close();
        game.LogOut();
    }
}
