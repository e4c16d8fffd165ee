/*
 * Plays effects and scene music by name, limited to the names that a shipped index lists. The
 * constructor starts reading that index without waiting; until it is in, _have and _bgm are empty
 * and requests do nothing. Play and PlayMusic both go through With, which loads a clip on demand
 * and hands it to the mixer in a callback, perhaps much later. The two switches are kept in the
 * settings.
 */
namespace OrrinKRAE.Mobile;

/// <summary>Music and effects, by the names of events. What can't be played stays silent.</summary>
public sealed class SoundPlayer
{
    public const string Click = "ui_common_click", Close = "ui_common_close", LevelUp = "ui_common_levelup",
        JobLevelUp = "ui_common_joblevel", Hit = "sfx_skill_common_attackinghit";

    private const string MusicKey = "music", EffectsKey = "sfx";
    private const float MusicVolume = 0.5f, EffectsVolume = 0.8f;
    private const double MinGap = 0.08;

    private readonly Host _host;
    private readonly Mixer _mixer;
    private readonly LoadOnce<SoundClip> _clips;
    private readonly HashSet<string> _have = new(StringComparer.Ordinal);
    private readonly Dictionary<string, double> _lastPlayed = new(StringComparer.Ordinal);
    private readonly Dictionary<long, string> _bgm = [];
    /// <summary>
    /// Name of the piece last asked for, set before its clip is loaded; _music follows only once
    /// the clip is there.
    /// </summary>
    private string _playing = "";
    private SoundClip? _music;

    public SoundPlayer(Host host, Mixer mixer)
    {
        (_host, _mixer) = (host, mixer);
        _clips = new LoadOnce<SoundClip>("sound", LoadAsync);
        MusicOn = host.Settings.Number(MusicKey, 1) == 1;
        EffectsOn = host.Settings.Number(EffectsKey, 1) == 1;
        _ = ReadIndexAsync();
    }

    public bool MusicOn { get; private set; }
    public bool EffectsOn { get; private set; }

    public void Play(string? sound)
    {
        if (!EffectsOn || string.IsNullOrEmpty(sound))
            return;
        string name = sound.Trim().ToLowerInvariant();
        double now = _host.Clock.Real;
        // A dropped request leaves the stored time alone, so a steady stream still sounds: after a
        // play at 10.00, one at 10.05 is dropped and one at 10.10 plays.
        if (_lastPlayed.TryGetValue(name, out double last) && now - last < MinGap)
            return;
        _lastPlayed[name] = now;
        With(name, clip => _mixer.Play(clip, EffectsVolume));
    }

    /// <summary>Changes to a scene's music. Scenes that share a piece let it go on.</summary>
    public void PlayMusic(long scene)
    {
        if (!_bgm.TryGetValue(scene, out string? name) || name == _playing)
            return;
        _playing = name;
        With(name, clip =>
        {
            // Another scene may have asked for its own piece while this one loaded; the late clip
            // must not replace it.
            if (_playing != name)
                return;
            // Kept even while music is off, so that SetMusic can start it without loading again.
            _music = clip;
            if (MusicOn)
                _mixer.PlayMusic(clip, MusicVolume);
        });
    }

    public void SetMusic(bool on)
    {
        MusicOn = on;
        _host.Settings.Set(MusicKey, on ? 1 : 0);
        _mixer.PlayMusic(on ? _music : null, MusicVolume);
    }

    /// <summary>
    /// Only gates later calls of Play; nothing is sent to the mixer here.
    /// </summary>
    public void SetEffects(bool on)
    {
        EffectsOn = on;
        _host.Settings.Set(EffectsKey, on ? 1 : 0);
    }

    private void With(string name, Action<SoundClip> use)
    {
        // What is asked for again while it loads is still played once.
        if (_have.Contains(name) && !_clips.Loading(name))
            _clips.Get(name, use);
    }

    private async Task<SoundClip> LoadAsync(string name)
    {
        string path = _host.Files.Find("sound/" + name) ?? throw new FileNotFoundException("there is no such file");
        return await Task.Run(() => SoundClip.Read(File.ReadAllBytes(path)));
    }

    private async Task ReadIndexAsync()
    {
        try
        {
            object? index = MiniJson.Parse(await _host.Files.ReadShippedTextAsync("sound/sounds.json"));
            foreach (var (key, value) in MiniJson.Path(index, "bgm") as Dictionary<string, object?> ?? [])
            {
                if (value is string music && key.AsLong() is { } scene)
                    _bgm[scene] = music;
            }
            // With checks this set for music too, so a piece named under "bgm" is heard only if
            // "events" lists it as well.
            _have.UnionWith((MiniJson.Path(index, "events") as List<object?> ?? []).OfType<string>());
        }
        catch (Exception exception)
        {
            Log.Warn("There are no sounds", exception);
        }
    }
}
