using System.Buffers.Binary;
using NVorbis;

namespace OrrinKRAE.Engine;

/// <summary>A decoded sound: stereo, left and right in turn, at the mixer's own rate.</summary>
public sealed class SoundClip
{
    /// <summary>How a WAV file says what its samples are.</summary>
    private const int WholeNumbers = 1, Floats = 3, Extensible = 0xFFFE;

    private SoundClip(float[] samples) => Samples = samples;

    public float[] Samples { get; }

    /// <summary>
    /// Reads WAV or Ogg Vorbis, recognised by their first bytes. Throws on anything else. May run on any thread.
    /// </summary>
    public static SoundClip Read(byte[] file)
    {
        if (file.AsSpan().StartsWith("RIFF"u8))
            return ReadWave(file);
        if (file.AsSpan().StartsWith("OggS"u8))
            return ReadVorbis(file);
        throw new InvalidDataException("it is neither a WAV nor an Ogg Vorbis file");
    }

    private static SoundClip ReadVorbis(byte[] file)
    {
        using var reader = new VorbisReader(new MemoryStream(file));
        var samples = new List<float>();
        float[] buffer = new float[reader.Channels * 4096];
        int read;
        while ((read = reader.ReadSamples(buffer, 0, buffer.Length)) > 0)
            samples.AddRange(buffer.AsSpan(0, read));
        return Fit([.. samples], reader.Channels, reader.SampleRate);
    }

    private static SoundClip ReadWave(byte[] file)
    {
        int channels = 0, rate = 0, bits = 0;
        Func<ReadOnlySpan<byte>, float>? read = null;
        for (int at = 12; at + 8 <= file.Length;)
        {
            ReadOnlySpan<byte> chunk = file.AsSpan(at);
            int length = BinaryPrimitives.ReadInt32LittleEndian(chunk[4..]);
            if (length < 0 || length > chunk.Length - 8)
                length = chunk.Length - 8;
            ReadOnlySpan<byte> body = chunk.Slice(8, length);
            if (chunk.StartsWith("fmt "u8) && length >= 16)
            {
                int form = BinaryPrimitives.ReadUInt16LittleEndian(body);
                if (form == Extensible && length >= 26)
                    form = BinaryPrimitives.ReadUInt16LittleEndian(body[24..]);
                channels = BinaryPrimitives.ReadUInt16LittleEndian(body[2..]);
                rate = BinaryPrimitives.ReadInt32LittleEndian(body[4..]);
                bits = BinaryPrimitives.ReadUInt16LittleEndian(body[14..]);
                read = Reader(form, bits);
            }
            else if (chunk.StartsWith("data"u8) && read is not null)
            {
                int size = bits / 8;
                float[] samples = new float[length / size];
                for (int i = 0; i < samples.Length; i++)
                    samples[i] = read(body[(i * size)..]);
                return Fit(samples, channels, rate);
            }
            at += 8 + length + (length & 1);
        }
        throw new InvalidDataException("the sound holds nothing");
    }

    private static Func<ReadOnlySpan<byte>, float> Reader(int form, int bits) => (form, bits) switch
    {
        (WholeNumbers, 8) => at => at[0] / 128f - 1,
        (WholeNumbers, 16) => at => BinaryPrimitives.ReadInt16LittleEndian(at) / 32768f,
        (WholeNumbers, 24) => at => (at[0] << 8 | at[1] << 16 | at[2] << 24) / 2147483648f,
        (WholeNumbers, 32) => at => BinaryPrimitives.ReadInt32LittleEndian(at) / 2147483648f,
        (Floats, 32) => BinaryPrimitives.ReadSingleLittleEndian,
        (Floats, 64) => at => (float)BinaryPrimitives.ReadDoubleLittleEndian(at),
        _ => throw new InvalidDataException($"WAV samples of form {form} with {bits} bits can't be read, only plain ones"),
    };

    private static SoundClip Fit(float[] samples, int channels, int rate)
    {
        if (channels < 1 || rate < 1000 || samples.Length < channels)
            throw new InvalidDataException("the sound holds nothing");
        int frames = samples.Length / channels;
        int made = (int)((long)frames * Mixer.Rate / rate);
        float[] fitted = new float[made * 2];
        for (int i = 0; i < made; i++)
        {
            double place = (double)i * rate / Mixer.Rate;
            int from = (int)place, to = Math.Min(from + 1, frames - 1);
            float way = (float)(place - from);
            for (int side = 0; side < 2; side++)
            {
                int channel = Math.Min(side, channels - 1);
                fitted[i * 2 + side] = samples[from * channels + channel] * (1 - way) + samples[to * channels + channel] * way;
            }
        }
        return new SoundClip(fitted);
    }
}
