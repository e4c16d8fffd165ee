/*
 * Checks how WAVE data is read and mixed, by comparing exact samples, and how the mixer gets on
 * with a sound device. Wave builds the file bytes, SoundClip.Read turns them into a clip, and a
 * Mixer that has not been opened mixes clips into an array when Mix is called. The last two tests
 * choose a driver through SDL's hints, which hold for the whole process; the class shares a
 * collection with other tests, and xUnit runs those one at a time.
 */
using System.Runtime.InteropServices;
using SDL;

namespace OrrinKRAE.Engine.Tests;

[Collection(WindowTests.OneAtATime)]
public class SoundTests
{
    [Fact]
    public void Music_goes_round_under_effects_that_overlap()
    {
        using var mixer = new Mixer();
        SoundClip music = SoundClip.Read(Wave(Mixer.Rate, 2, 8192, -8192, 16384, -16384)),
            effect = SoundClip.Read(Wave(Mixer.Rate, 1, 16384));
        mixer.PlayMusic(music, 0.5f);
        mixer.Play(effect, 1);
        mixer.Play(effect, 1);
        float[] heard = new float[8];
        // Samples are divided by 32768, so the effects give 0.5 each, and the music 0.25 and 0.5,
        // halved by its volume. In the first frame 1 + 0.125 is held at 1, and 1 - 0.125 is 0.875.
        // The music's two frames then go round to fill all four.
        mixer.Mix(heard);
        // Two effects of one sample each, on both sides and no louder than the device can; then the music alone.
        Assert.Equal([1, 0.875f, 0.25f, -0.25f, 0.125f, -0.125f, 0.25f, -0.25f], heard);
        mixer.PlayMusic(null, 0);
        mixer.Mix(heard);
        Assert.All(heard, sample => Assert.Equal(0, sample));
    }

    [Fact]
    public void Of_too_many_sounds_only_the_oldest_ends()
    {
        using var mixer = new Mixer();
        mixer.Play(SoundClip.Read(Wave(Mixer.Rate, 1, 16384, 16384)), 1);
        SoundClip quiet = SoundClip.Read(Wave(Mixer.Rate, 1, 512, 512));
        float[] heard = new float[2];
        for (int i = 0; i < 24; i++)
        {
            // 23 quiet sounds of 512 / 32768 = 1 / 64 and the loud one of 0.5 are playing here.
            // The Play that follows is one too many and ends the loud one before its second
            // sample, so 24 quiet ones remain.
            if (i == 23)
                mixer.Mix(heard);
            mixer.Play(quiet, 1);
        }
        Assert.Equal(0.5f + 23 / 64f, heard[0]);
        mixer.Mix(heard);
        Assert.Equal(24 / 64f, heard[0]);
    }

    [Fact]
    public void A_slower_sound_is_fitted_to_the_mixer()
    {
        SoundClip clip = SoundClip.Read(Wave(Mixer.Rate / 2, 1, 0, 16384, 0));
        // Each sample becomes two frames, the second of them halfway to the next sample. The last
        // has no next one and is held. Each value stands twice, for left and right.
        Assert.Equal([0, 0, 0.25f, 0.25f, 0.5f, 0.5f, 0.25f, 0.25f, 0, 0, 0, 0], clip.Samples);
    }

    [Fact]
    public void A_long_sound_takes_no_more_than_its_file_and_goes_round()
    {
        // Decoded, the first would fill three gigabytes.
        SoundClip hours = SoundClip.Read(Wave(1, 1, new short[9000])),
            music = SoundClip.Read(Wave(1, 1, [8192, .. new short[11]]));
        using var mixer = new Mixer();
        mixer.Play(hours, 1);
        mixer.PlayMusic(music, 1);
        // Twelve seconds for two sides are exactly one round of the music, which has one sample a
        // second, so the second mix must repeat the first.
        float[] heard = new float[Mixer.Rate * 2 * 12], again = new float[heard.Length];
        mixer.Mix(heard);
        mixer.Mix(again);
        Assert.Equal(0.25f, heard[0]);
        Assert.Equal(heard, again);
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true), 0, 1 << 30);
    }

    [Fact]
    public void More_channels_than_two_are_refused_with_a_word() => Assert.Contains("6 channels",
        Assert.Throws<InvalidDataException>(() => SoundClip.Read(Wave(Mixer.Rate, 6, new short[6]))).Message);

    /// <summary>
    /// Each row holds 0.5 and -0.5. Form 1 is whole numbers and 3 is floating point. Samples of 8
    /// bits are unsigned around 128, so C0 is (192 - 128) / 128 = 0.5.
    /// </summary>
    [Theory]
    [InlineData(1, 8, "C040")]
    [InlineData(1, 16, "004000C0")]
    [InlineData(1, 24, "0000400000C0")]
    [InlineData(1, 32, "00000040000000C0")]
    [InlineData(3, 32, "0000003F000000BF")]
    [InlineData(3, 64, "000000000000E03F000000000000E0BF")]
    public void Samples_are_read_in_every_plain_form(short form, short bits, string samples)
    {
        foreach (bool extensible in (ReadOnlySpan<bool>)[false, true])
        {
            SoundClip clip = SoundClip.Read(Wave(Mixer.Rate, 2, form, bits, Convert.FromHexString(samples), extensible));
            Assert.Equal([0.5f, -0.5f], clip.Samples);
        }
    }

    /// <summary>
    /// Data that ends early or lacks its format must end in InvalidDataException itself, as
    /// Assert.Throws accepts no other type, not even a derived one.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("RIFF")]
    [InlineData("RIFF____WAVEdata\x02\0\0\0ab")]
    [InlineData("OggS and nothing more")]
    public void What_is_no_sound_is_refused(string file) =>
        Assert.Throws<InvalidDataException>(() => SoundClip.Read(System.Text.Encoding.Latin1.GetBytes(file)));

    private static byte[] Wave(int rate, short channels, params short[] samples) =>
        Wave(rate, channels, 1, 16, MemoryMarshal.AsBytes(samples.AsSpan()), extensible: false);

    private static byte[] Wave(int rate, short channels, short form, short bits, ReadOnlySpan<byte> samples, bool extensible)
    {
        var stream = new MemoryStream();
        using var file = new BinaryWriter(stream);
        // The RIFF size is four underscores, so these files are read only by a reader that does
        // not go by it.
        file.Write("RIFF____WAVEfmt "u8);
        // The extensible form adds 24 bytes: a length of 22, then 2 for the valid bits, 4 for the
        // speakers and 16 for an identifier that begins with the true form. The -2 in the form
        // field announces this.
        file.Write(extensible ? 40 : 16);
        file.Write(extensible ? (short)-2 : form);
        file.Write(channels);
        file.Write(rate);
        file.Write(rate * channels * bits / 8);
        file.Write((short)(channels * bits / 8));
        file.Write(bits);
        if (extensible)
        {
            file.Write((short)22);
            file.Write(bits);
            file.Write(0);
            file.Write(form);
            file.Write(Convert.FromHexString("000000001000800000AA00389B71"));
        }
        file.Write("data"u8);
        file.Write(samples.Length);
        file.Write(samples);
        return stream.ToArray();
    }

    [Theory]
    [InlineData("dummy", true)]
    [InlineData("no such thing", false)]
    public void A_sound_device_may_be_missing_and_outlives_the_window(string driver, bool found)
    {
        // Whatever the environment names.
        SDL3.SDL_SetHintWithPriority("SDL_AUDIO_DRIVER", driver, SDL_HintPriority.SDL_HINT_OVERRIDE);
        // Locals are disposed in reverse order, so the window goes before the mixer.
        using var host = new Host(new ContentFiles("none", "none"), new Settings(null));
        using var mixer = new Mixer();
        using var window = new Window(host, "test", 640, 360);
        Assert.Equal(found, mixer.Open());
        window.Step(0.016);
    }

    [Fact]
    public void What_is_played_reaches_the_device()
    {
        string heard = Path.GetTempFileName();
        SDL3.SDL_SetHintWithPriority("SDL_AUDIO_DRIVER", "disk", SDL_HintPriority.SDL_HINT_OVERRIDE);
        SDL3.SDL_SetHint("SDL_AUDIO_DISK_OUTPUT_FILE", heard);
        using (var mixer = new Mixer())
        {
            // The music is a single sample that goes round, so sound keeps coming once the device
            // is open, and the wait below cannot miss it.
            mixer.PlayMusic(SoundClip.Read([.. "RIFF____WAVEfmt \x10\0\0\0\x01\0\x01\0"u8, .. BitConverter.GetBytes(Mixer.Rate),
                0, 0, 0, 0, 1, 0, 8, 0, .. "data\x01\0\0\0\xff"u8]), 1);
            Assert.True(mixer.Open());
            Assert.True(SpinWait.SpinUntil(() => Array.Exists(File.ReadAllBytes(heard), sample => sample != 0), 20_000));
        }
        File.Delete(heard);
    }
}
