/*
 * Binds the settings window to the sound player and to the two ways out. A tap on a switch only
 * changes the sound player; the rows are drawn again from its state through the watch on both
 * flags, so the panel keeps no copy. Both exits close the panel before they call the context, and
 * logging out must first pass the second-tap check.
 */
namespace OrrinKRAE.Mobile;

/// <summary>Sounds on and off, another character, and the way out.</summary>
public sealed class SetupPanel(UiContext game) : UiPanel<SettingsWindowView>
{
    private const double ConfirmSeconds = 3;

    private readonly SecondTap _sure = new(game, ConfirmSeconds);

    protected override void Bind(SettingsWindowView view)
    {
        view.TitleBar.Close.OnTap(Close);
        SettingsView setup = view.Settings;
        SoundPlayer sound = game.Sound;
        (string Name, Func<bool> On, Action<bool> Set)[] sounds =
            [("Music", () => sound.MusicOn, sound.SetMusic), ("Effects", () => sound.EffectsOn, sound.SetEffects)];
        When(() => (sound.MusicOn, sound.EffectsOn), () => setup.Sounds.Show(sounds, (row, kind) =>
        {
            bool on = kind.On();
            row.Name.Say(kind.Name);
            row.Volume.Say(on ? "100%" : "0%");
            row.Bar.Show(on);
            row.BarState.State(on ? 0 : 1);
            row.SwitchState.State(on ? 0 : 1);
            row.SwitchPicture.Picture(on ? "common_btn_choose_setup01" : "common_btn_choose_setup02");
            // The state is read again at the tap, not taken from the value this row was drawn
            // with.
            row.Switch.OnTap(() => kind.Set(!kind.On()));
        }));
        setup.SwitchCharacter.OnTap(() =>
        {
            Close();
            game.SwitchCharacter();
        });
        setup.LogOut.OnTap(() => _sure.Do(this, "Are you sure you want to log out? Tap Log Out again.", () =>
        {
            Close();
            game.LogOut();
        }));
    }
}
