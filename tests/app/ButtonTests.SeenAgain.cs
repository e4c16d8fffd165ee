using OrrinKRAE.Server.Tests;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Grant;
using static OrrinKRAE.Mobile.Tests.Life;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>What is shown in the place of something else, and what one hears: nothing of what was before is in it.</summary>
public sealed partial class ButtonTests
{
    [Theory]
    [InlineData("a tune", "Pic_PlayPerformBg #2", "note_2")]
    [InlineData("a tune", "Pic_PlayPerformBg #1 > Pic_PlayPerformBg #5", "note_5")]
    [InlineData(Plain + Main, "Bag", "ui_common_click")]
    [InlineData(Plain + Quests, "Soup for the Lamplighter > Go there", "ui_common_close")]
    public async Task One_hears_what_one_has_tapped(string where, string taps, string sound)
    {
        GameDataStore data = await Content;
        using var desk = new Desk();
        UiContext game = Open(desk, data, where);
        float[] heard = new float[Mixer.Rate / 10], wanted = [.. SoundClip.Read(File.ReadAllBytes(
            Path.Combine(ServerFixture.Content, "sound", sound))).Samples.Take(heard.Length)];
        float[] Hear()
        {
            desk.Mixer.Mix(heard);
            return heard;
        }
        // With its music the place has all its sounds.
        desk.Until(() =>
        {
            game.Sound.PlayMusic(game.World.SceneEntry);
            return Hear().Any(sample => sample != 0);
        });
        game.Sound.SetMusic(false);
        Tap(desk, taps);
        // Others may still fade away, and have next to nothing in common with it.
        bool begun = false;
        desk.Until(() => begun |= Alike(Hear(), wanted) > Alike(wanted, wanted) / 2, $"One doesn't hear {sound}.");
    }

    private static double Alike(float[] one, float[] other) => one.Zip(other, (first, second) => (double)first * second).Sum();
}
