/*
 * Taps the switches and the two exits of the settings window and checks what the game's sound and
 * the desk then report. Each row starts at that window in the shared ScriptedWorld, and Hears and
 * IsGone are the checks that rows put between taps.
 */
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Row;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>The switches for sounds, and the ways out of the world.</summary>
public sealed class SettingsTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    /// <summary>
    /// Both switches have the same name, so the number after it picks one.
    /// </summary>
    private const string Settings = "UI_Sys_SetupPanel", Music = "Pic_Switch #1", Effects = "Pic_Switch #2";

    public static readonly Rows<Row> Switching = new()
    {
        At(Settings).Then(Hears(music: true, effects: true)),
        At(Settings).Tap(Effects).Then(Hears(music: true, effects: false)),
        At(Settings).Tap(Music).Then(Hears(music: false, effects: true)),
        At(Settings).Tap(Music, Music).Then(Hears(music: true, effects: true)),
    };

    /// <summary>
    /// In the last row three taps turn the effects off, on and off again. They also make the
    /// question lapse, so the second "Log Out" only asks anew.
    /// </summary>
    public static readonly Rows<Row> Leaving = new()
    {
        At(Settings).Tap("Switch Character").Then(IsGone("for another character")),
        // Whoever logs out is asked by the same button.
        At(Settings).Tap("Log Out").Then(IsGone("")).Tap("Log Out").Then(IsGone("for good")),
        At(Settings).Tap("Log Out", Effects, Effects, Effects, "Log Out").Then(IsGone(""), Hears(music: true, effects: false)),
    };

    [Theory, MemberData(nameof(Switching))]
    public Task One_hears_what_one_wants_to(Words row) => Switching[row].TryAsync(world);

    [Theory, MemberData(nameof(Leaving))]
    public Task One_leaves_the_world(Words row) => Leaving[row].TryAsync(world);

    private static Turn Hears(bool music, bool effects) => now =>
        Assert.Equal((music, effects), (now.Game.Sound.MusicOn, now.Game.Sound.EffectsOn));

    private static Turn IsGone(string how) => now => Assert.Equal(how, now.Desk.Left);
}
