/*
 * Mixes one looping piece of music and a limited number of effects into stereo floats for an SDL
 * audio stream. Open starts the stream, and from then on SDL calls Fill for more samples; Fill has
 * Mix add up the voices piece by piece and hands the result over. Play and PlayMusic only change
 * which voices there are, under the lock that Mix takes too. Dispose ends the stream before it
 * gives back what Fill relies on.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace OrrinKRAE.Engine;

/// <summary>
/// One piece of music that goes round, and effects over it and over one another. Without a sound device it stays silent.
/// </summary>
public sealed unsafe class Mixer : IDisposable
{
    public const int Rate = 44100;

    private const int MostVoices = 24;

    /// <summary>
    /// Guards the voices and the music, which callers change while SDL's audio thread may be mixing
    /// them.
    /// </summary>
    private readonly Lock _lock = new();
    private readonly List<Voice> _voices = [];
    /// <summary>
    /// Scratch space for Fill, used again for each piece: 8192 floats are 4096 pairs of left and
    /// right.
    /// </summary>
    private readonly float[] _mix = new float[8192];
    private Voice? _music;
    private GCHandle _self;
    private SDL_AudioStream* _stream;

    /// <summary>Opens the device. False when there is none.</summary>
    public bool Open()
    {
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_AUDIO))
            return false;
        var wish = new SDL_AudioSpec { format = SDL_AudioFormat.SDL_AUDIO_F32LE, channels = 2, freq = Rate };
        // Native code can't hold a managed reference. The handle lets Fill find this mixer and
        // keeps it from being collected until Close frees it.
        _self = GCHandle.Alloc(this);
        _stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &wish, &Fill, GCHandle.ToIntPtr(_self));
        if (_stream is null)
        {
            Close();
            return false;
        }
        SDL_ResumeAudioStreamDevice(_stream);
        return true;
    }

    public void Play(SoundClip clip, float volume)
    {
        lock (_lock)
        {
            // When all places are taken, the effect that began first gives way to the new one.
            if (_voices.Count == MostVoices)
                _voices.RemoveAt(0);
            _voices.Add(new Voice(clip, volume));
        }
    }

    /// <summary>Begins a piece from its start; null ends the music.</summary>
    public void PlayMusic(SoundClip? clip, float volume)
    {
        lock (_lock)
            _music = clip is null ? null : new Voice(clip, volume);
    }

    public void Dispose()
    {
        // Without a stream there is nothing to give back: Open was not called, or has cleaned up
        // after itself, or this has run before.
        if (_stream is null)
            return;
        // The stream goes first, since its callback looks up the mixer through the handle that
        // Close frees.
        SDL_DestroyAudioStream(_stream);
        _stream = null;
        Close();
    }

    private void Close()
    {
        _self.Free();
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }

    /// <summary>Adds everything that sounds now.</summary>
    internal void Mix(Span<float> into)
    {
        into.Clear();
        lock (_lock)
        {
            _music?.Add(into, repeat: true);
            // Runs backwards, so that removing a voice doesn't shift those still to be visited.
            for (int i = _voices.Count - 1; i >= 0; i--)
            {
                if (!_voices[i].Add(into, repeat: false))
                    _voices.RemoveAt(i);
            }
        }
        // Voices add up beyond the range: 0.8 and 0.7 make 1.5, which is cut to 1.
        foreach (ref float sample in into)
            sample = Math.Clamp(sample, -1, 1);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(nint self, SDL_AudioStream* stream, int needed, int total)
    {
        var mixer = (Mixer)GCHandle.FromIntPtr(self).Target!;
        // SDL counts in bytes, the loop in floats: 40000 bytes are 10000 floats, mixed as 8192 and
        // then 1808.
        for (int left = needed / sizeof(float); left > 0;)
        {
            Span<float> part = mixer._mix.AsSpan(0, Math.Min(left, mixer._mix.Length));
            mixer.Mix(part);
            fixed (float* first = part)
                SDL_PutAudioStreamData(stream, (nint)first, part.Length * sizeof(float));
            left -= part.Length;
        }
    }

    private sealed class Voice(SoundClip clip, float volume)
    {
        /// <summary>
        /// Each voice has its own place in the samples, so one clip can sound several times at
        /// once.
        /// </summary>
        private IEnumerator<float> _samples = clip.Samples.GetEnumerator();

        /// <summary>False when it has ended.</summary>
        public bool Add(Span<float> into, bool repeat)
        {
            // A long clip is decoded while it plays, so a broken file may throw only here. The
            // exception must not get out through the native callback.
            try
            {
                foreach (ref float sample in into)
                {
                    if (!_samples.MoveNext())
                    {
                        if (!repeat)
                            return false;
                        _samples = clip.Samples.GetEnumerator();
                        _samples.MoveNext();
                    }
                    sample += _samples.Current * volume;
                }
                return true;
            }
            catch (Exception exception)
            {
                Log.Warn("A sound breaks off: " + exception.Message);
                return false;
            }
        }
    }
}
