/*
 * Draws samples from a mixer into plain buffers and compares them, so that no loudspeaker is
 * needed. The tapping rows run against the scripted world shared by the class, while the other
 * tests build a desk or host of their own. These ask a SoundPlayer, or a whole visit, for a sound
 * and hold what Mix yields against the clip's own samples or against silence. Clips are not there
 * at once, so asking and mixing are repeated until the awaited samples come.
 */
using OrrinKRAE.Server.Tests;
using Proxa;
using Vantor.Client.Tests;
using static OrrinKRAE.Mobile.Tests.Row;
using static OrrinKRAE.Mobile.Tests.Situations;

namespace OrrinKRAE.Mobile.Tests;

/// <summary>What one hears, and what one no longer wants to hear.</summary>
public sealed class SoundTests(ScriptedWorld world) : IClassFixture<ScriptedWorld>
{
    /// <summary>
    /// Nothing is tapped before the sounds are there, or a tap might pass in silence. In the second
    /// row two notes are tapped, and it is the later one that must be heard.
    /// </summary>
    public static readonly Rows<Row> Tapping = new()
    {
        At(SingingStone).Then(TheSoundsAreThere).Tap("Pic_PlayPerformBg #2").Then(OneHears("note_2")),
        At(SingingStone).Then(TheSoundsAreThere).Tap("Pic_PlayPerformBg #1", "Pic_PlayPerformBg #5").Then(OneHears("note_5")),
        Plainly(Main).Then(TheSoundsAreThere).Tap("Bag").Then(OneHears("ui_common_click")),
        Plainly("UI_Sys_TaskPanel").Then(TheSoundsAreThere).Tap("Soup for the Lamplighter", "Go there")
            .Then(OneHears("ui_common_close")),
    };

    [Theory, MemberData(nameof(Tapping))]
    public Task One_hears_what_one_has_tapped(Words row) => Tapping[row].TryAsync(world);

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
            // The piece may not be read at the first try, so each round asks for it again. A
            // buffer matches only if it starts with the first sample of the piece and nothing of
            // the one before is mixed in. The match is kept in begun, since the next buffer holds
            // a later stretch.
            desk.Until(() =>
            {
                sound.PlayMusic(place);
                mixer.Mix(heard);
                return begun |= heard.SequenceEqual(beginning);
            });
        }
        // Whoever wants none has none anywhere. This piece is known already: nobody waits for it.
        sound.SetMusic(false);
        // The place is remembered though nothing plays: the last piece heard was that of 102, yet
        // the harbour's must sound after switching on, without a further PlayMusic.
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
    public void What_sounds_twice_at_once_is_heard_once()
    {
        using var desk = new Desk();
        using var mixer = new Mixer();
        var sound = new SoundPlayer(desk.Host, mixer);
        // Drains the mixer first, then starts the click as often as wanted with no frame in
        // between, and returns the highest sample.
        float Loudest(int times)
        {
            // The one before has faded away.
            desk.Frame(1);
            float[] heard = new float[Mixer.Rate * 4];
            mixer.Mix(heard);
            for (; times > 0; times--)
                sound.Play(SoundPlayer.Click);
            mixer.Mix(heard);
            return heard.Max();
        }
        float once = 0;
        desk.Until(() => (once = Loudest(1)) > 0);
        float twice = Loudest(2);
        // Two equal clicks laid over one another would double the peak, so a ratio of 2 here means
        // that both were mixed.
        Assert.True(twice == once, $"It is {twice / once} times as loud.");
    }

    [Fact]
    public void What_was_switched_off_is_off_the_next_time()
    {
        using var host = new Host(new ContentFiles(ServerFixture.Content, "none"), new Settings(null));
        using var mixer = new Mixer();
        // The second player shares only the host and the mixer with the first, so the switches
        // must have been kept there. The two opposite pairs show each switch both on and off.
        foreach (var (music, effects) in new[] { (true, false), (false, true) })
        {
            var sound = new SoundPlayer(host, mixer);
            sound.SetMusic(music);
            sound.SetEffects(effects);
            var next = new SoundPlayer(host, mixer);
            Assert.Equal((music, effects), (next.MusicOn, next.EffectsOn));
        }
    }

    [Fact]
    public async Task Whoever_travels_hears_the_music_of_each_place()
    {
        GameDataStore data = await Desk.OwnAsync();
        using var desk = new Desk();
        using Visit visit = desk.Begin(world, data);
        // What can be played is read by then.
        desk.Wait(50);
        float[] heard = new float[Mixer.Rate];
        visit.Game.World.Push(MessageId.SwitchScene, new SwitchSceneLineResp { SceneEntry = 101 });
        foreach (var (place, music) in new[] { (102, "bgm_meadow"), (101, "bgm_harbour") })
        {
            visit.Game.World.Push(MessageId.SwitchScene, new SwitchSceneLineResp { SceneEntry = place });
            float[] beginning = [.. SoundClip.Read(File.ReadAllBytes(Path.Combine(ServerFixture.Content, "sound", music))).Samples
                .Take(heard.Length).Select(sample => sample / 2)];
            bool begun = false;
            // The scene is pushed once and nobody calls PlayMusic here: the visit's own ticks must
            // notice the new place and start its music.
            desk.Until(() =>
            {
                visit.Tick(default);
                desk.Mixer.Mix(heard);
                return begun |= heard.SequenceEqual(beginning);
            });
        }
    }
}
