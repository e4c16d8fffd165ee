using OrrinKRAE.Server.Tests;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>What one hears, and what one no longer wants to hear.</summary>
public sealed class SoundPlayerTests
{
    [Fact]
    public void Each_place_has_its_own_music_wherever_one_comes_from()
    {
        using var desk = new Desk();
        using var mixer = new Mixer();
        var sound = new SoundPlayer(desk.Host, mixer);
        float[] heard = new float[Mixer.Rate];
        // Music is played half as loud as it was made.
        float[] Beginning(string music) =>
            [.. SoundClip.Read(File.ReadAllBytes(Path.Combine(ServerFixture.Content, "sound", music))).Samples
                .Take(heard.Length).Select(sample => sample / 2)];
        foreach (var (place, music) in new[] { (101, "bgm_harbour"), (102, "bgm_meadow") })
        {
            float[] beginning = Beginning(music);
            bool begun = false;
            desk.Until(() =>
            {
                sound.PlayMusic(place);
                mixer.Mix(heard);
                return begun |= heard.SequenceEqual(beginning);
            });
        }
        // Whoever wants none has none anywhere. This piece is known already: nobody waits for it.
        sound.SetMusic(false);
        sound.PlayMusic(101);
        desk.Wait(5);
        mixer.Mix(heard);
        Assert.All(heard, sample => Assert.Equal(0, sample));
        // When he wants it again he hears that of the place where he is by now.
        sound.SetMusic(true);
        mixer.Mix(heard);
        Assert.Equal(Beginning("bgm_harbour"), heard);
    }

    [Fact]
    public void What_was_switched_off_is_off_the_next_time()
    {
        using var host = new Host(new ContentFiles(ServerFixture.Content, "none"), new Settings(null));
        using var mixer = new Mixer();
        foreach (var (music, effects) in new[] { (true, false), (false, true) })
        {
            var sound = new SoundPlayer(host, mixer);
            sound.SetMusic(music);
            sound.SetEffects(effects);
            var next = new SoundPlayer(host, mixer);
            Assert.Equal((music, effects), (next.MusicOn, next.EffectsOn));
        }
    }
}
