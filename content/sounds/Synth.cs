/*
 * Sums tones and noise into one track of samples and renders it as a WAV file. Each sound method
 * gives Add a function of the time since the note began and a noise value; Add mixes the results
 * in and returns the same synth, so calls can be chained. Slide and Hiss carry state from sample
 * to sample and rely on Add calling their function once per sample, in order.
 */
namespace OrrinKRAE.Content;

/// <summary>A small synthesiser: notes and noises mixed on one track, written as a sound file.</summary>
public sealed class Synth
{
    private const int Rate = 22050;

    private readonly float[] _track;
    /// <summary>
    /// Moves on with every sample Add mixes, even for pure tones, so the same calls give the same
    /// noise, and an added call changes the noise of those after it.
    /// </summary>
    private uint _noise = 0x1234567;

    public Synth(double seconds, bool loops = false)
    {
        _track = new float[(int)(seconds * Rate)];
        Loops = loops;
    }

    /// <summary>What sounds beyond the end goes on at the start.</summary>
    private bool Loops { get; }

    /// <summary>
    /// Twelve steps double the frequency: 69 gives 440 Hz, 81 gives 880 and 57 gives 220.
    /// </summary>
    public static double Pitch(int note) => 440 * Math.Pow(2, (note - 69) / 12.0);

    /// <summary>A plucked string: bright at first, then round.</summary>
    public Synth Pluck(double at, int note, double volume, double length = 1.4) => Add(at, length, (t, _) =>
    {
        // The two Min factors ramp the first 1/300 and the last 1/30 of a second, so that the
        // string neither starts nor ends with a click.
        double f = Pitch(note), fade = Math.Exp(-t * 3.2 / length) * Math.Min(1, t * 300) * Math.Min(1, (length - t) * 30);
        return volume * fade * (Math.Sin(Math.Tau * f * t) + 0.45 * Math.Exp(-t * 7) * Math.Sin(Math.Tau * 2 * f * t)
            + 0.2 * Math.Exp(-t * 12) * Math.Sin(Math.Tau * 3 * f * t));
    });

    /// <summary>A soft pipe that swells and goes.</summary>
    public Synth Pipe(double at, int note, double length, double volume) => Add(at, length + 0.3, (t, _) =>
    {
        // The pipe sounds 0.3 seconds longer than asked and fades over its last 0.35, so in a
        // melody it overlaps the next note.
        double f = Pitch(note), shape = Math.Min(1, t * 7) * Math.Clamp((length + 0.3 - t) / 0.35, 0, 1),
            sway = 0.006 * Math.Sin(t * 32) * Math.Min(1, t * 2);
        return volume * shape * (Math.Sin(Math.Tau * f * t + sway * 20) + 0.18 * Math.Sin(Math.Tau * 2 * f * t)
            + 0.05 * Math.Sin(Math.Tau * 3 * f * t));
    });

    /// <summary>A warm chord beneath everything.</summary>
    public Synth Pad(double at, double length, double volume, params int[] notes)
    {
        foreach (int note in notes)
        {
            double f = Pitch(note);
            // The second tone is 0.4 percent sharp and beats slowly against the first, about 1.8
            // times a second at 440 Hz.
            Add(at, length + 0.8, (t, _) => volume * Math.Min(1, t * 1.6) * Math.Clamp((length + 0.8 - t) / 0.9, 0, 1)
                * (Math.Sin(Math.Tau * f * t)
                    + 0.5 * Math.Sin(Math.Tau * f * 1.004 * t) + 0.15 * Math.Sin(Math.Tau * 2 * f * t)));
        }
        return this;
    }

    /// <summary>A tone that slides from one height to another.</summary>
    public Synth Slide(double at, double from, double to, double length, double volume, double rough = 0)
    {
        double phase = 0;
        return Add(at, length, (t, noise) =>
        {
            double way = t / length;
            // The phase is summed step by step because the frequency changes; multiplying the
            // current frequency by t would bend the slide past its goal.
            phase += Math.Tau * (from + (to - from) * way) / Rate;
            return volume * Math.Min(1, t * 400) * (1 - way) * (1 - way) * (Math.Sin(phase) * (1 - rough) + noise * rough);
        });
    }

    /// <summary>Wind and water: noise, the darker the softer.</summary>
    public Synth Hiss(double at, double length, double volume, double dark, double attack)
    {
        double held = 0;
        return Add(at, length, (t, noise) =>
        {
            // Each sample keeps the share dark of the last one, which dulls the noise and weakens
            // it; the root below makes up for that. So dark must stay below 1, and attack above 0,
            // or the first sample is 0 / 0.
            held = held * dark + noise * (1 - dark);
            return volume * Math.Min(1, t / attack) * Math.Pow(1 - t / length, 1.6) * held / Math.Sqrt(1 - dark);
        });
    }

    /// <summary>The finished sound file: one channel, 16 bits.</summary>
    public byte[] Wav()
    {
        float top = _track.Max(MathF.Abs);
        // Only loud tracks are scaled: a peak of 1.8 is halved to 0.9, while a quiet track stays
        // as quiet as it was mixed.
        float loud = top > 0.9f ? 0.9f / top : 1;
        using var stream = new MemoryStream();
        // Disposing the writer flushes it and closes the stream; ToArray still works on a closed
        // MemoryStream.
        using (var writer = new BinaryWriter(stream))
        {
            writer.Write("RIFF"u8);
            // The size counts what follows this field: 36 more header bytes and two bytes a
            // sample.
            writer.Write(36 + _track.Length * 2);
            writer.Write("WAVEfmt "u8);
            writer.Write(16);
            writer.Write((short)1);
            writer.Write((short)1);
            writer.Write(Rate);
            writer.Write(Rate * 2);
            writer.Write((short)2);
            writer.Write((short)16);
            writer.Write("data"u8);
            writer.Write(_track.Length * 2);
            foreach (float value in _track)
                writer.Write((short)MathF.Round(value * loud * short.MaxValue));
        }
        return stream.ToArray();
    }

    private Synth Add(double at, double length, Func<double, double, double> wave)
    {
        int first = (int)(at * Rate), count = (int)(length * Rate);
        // A sound must start within the track, even when it loops; only its tail may run over the
        // end, where it is cut or wrapped to the start.
        ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual(first, _track.Length, nameof(at));
        for (int i = 0; i < count; i++)
        {
            int place = first + i;
            if (place >= _track.Length && !Loops)
                break;
            _noise = _noise * 1664525 + 1013904223;
            // The upper 24 bits of the noise, divided by 2^23 and less 1, give values from -1 to
            // just below 1.
            _track[place % _track.Length] += (float)wave(i / (double)Rate, (_noise >> 8) / (double)(1 << 23) - 1);
        }
        return this;
    }
}
