/*
 * Turns the bytes of a WAV or Ogg Vorbis file into stereo floats at the mixer's rate. Read picks a
 * decoder by the first bytes; ReadWave or ReadVorbis yields the raw samples, and Fit brings them
 * to two channels and the right rate. The steps are lazy, so samples are decoded as somebody asks
 * for them. A short sound is kept as an array, while a long one keeps its file and is decoded anew
 * by each enumeration.
 */
using System.Buffers.Binary;
using System.Numerics;
using NVorbis;

namespace OrrinKRAE.Engine;

/// <summary>A sound: a short one is decoded once, a long one, such as music, whenever it plays.</summary>
public sealed class SoundClip
{
    /// <summary>How a WAV file says what its samples are.</summary>
    private const int WholeNumbers = 1, Floats = 3, Extensible = 0xFFFE;

    /// <summary>The samples of ten seconds.</summary>
    private const int Short = Mixer.Rate * 2 * 10;

    private SoundClip(IEnumerable<float> samples) => Samples = samples;

    /// <summary>Left and right in turn, at the mixer's own rate.</summary>
    public IEnumerable<float> Samples { get; }

    /// <summary>
    /// Reads WAV or Ogg Vorbis, recognised by their first bytes. Throws on anything else. May run on any thread.
    /// </summary>
    public static SoundClip Read(byte[] file)
    {
        try
        {
            IEnumerable<float> samples = file.AsSpan().StartsWith("RIFF"u8) ? ReadWave(file)
                : file.AsSpan().StartsWith("OggS"u8) ? ReadVorbis(file)
                : throw new InvalidDataException("it is neither a WAV nor an Ogg Vorbis file");
            // Asks for one sample more than Short, 882001 instead of 882000, to tell a longer
            // sound from one of just ten seconds. This also runs the lazy decoders, so faults in
            // the header or the beginning come up here and not during play.
            float[] beginning = [.. samples.Take(Short + 1)];
            if (beginning.Length == 0)
                throw new InvalidDataException("the sound holds nothing");
            return new SoundClip(beginning.Length > Short ? samples : beginning);
        }
        catch (Exception exception) when (exception is not InvalidDataException)
        {
            throw new InvalidDataException("the sound is broken: " + exception.Message, exception);
        }
    }

    private static IEnumerable<float> ReadVorbis(byte[] file)
    {
        // Being an iterator, this opens a reader of its own for each enumeration, so voices that
        // play the same clip don't disturb one another.
        using var reader = new VorbisReader(new MemoryStream(file));
        foreach (float sample in Fit(Decode(reader), reader.Channels, reader.SampleRate))
            yield return sample;
    }

    private static IEnumerable<float> Decode(VorbisReader reader)
    {
        float[] buffer = new float[reader.Channels * 1024];
        int read;
        while ((read = reader.ReadSamples(buffer, 0, buffer.Length)) > 0)
        {
            for (int i = 0; i < read; i++)
                yield return buffer[i];
        }
    }

    private static IEnumerable<float> ReadWave(byte[] file)
    {
        int channels = 0, rate = 0, bits = 0;
        Func<ReadOnlySpan<byte>, float>? read = null;
        // Skips the 12 bytes of the RIFF header. Then each chunk has four bytes of name, four of
        // length, and its body.
        for (int at = 12; at + 8 <= file.Length;)
        {
            ReadOnlySpan<byte> chunk = file.AsSpan(at);
            int length = BinaryPrimitives.ReadInt32LittleEndian(chunk[4..]);
            // A length that is negative or goes beyond the file is cut to what is left, so a file
            // that breaks off still plays up to there.
            if (length < 0 || length > chunk.Length - 8)
                length = chunk.Length - 8;
            ReadOnlySpan<byte> body = chunk.Slice(8, length);
            if (chunk.StartsWith("fmt "u8) && length >= 16)
            {
                int form = BinaryPrimitives.ReadUInt16LittleEndian(body);
                // The extensible form keeps the real one in the first two bytes of its sub-format,
                // at 24, hence the 26 bytes needed.
                if (form == Extensible && length >= 26)
                    form = BinaryPrimitives.ReadUInt16LittleEndian(body[24..]);
                channels = BinaryPrimitives.ReadUInt16LittleEndian(body[2..]);
                rate = BinaryPrimitives.ReadInt32LittleEndian(body[4..]);
                bits = BinaryPrimitives.ReadUInt16LittleEndian(body[14..]);
                read = Reader(form, bits);
            }
            else if (chunk.StartsWith("data"u8) && read is not null)
            {
                // The division drops an unfinished sample at the end: 7 bytes of 16 bits give 3
                // samples. A data chunk that comes before the format is passed over, as nothing
                // says yet how to read it.
                int size = bits / 8, from = at + 8;
                return Fit(Enumerable.Range(0, length / size).Select(i => read(file.AsSpan(from + i * size))), channels, rate);
            }
            // Chunks are padded to an even length: one of 5 bytes takes 8 + 5 + 1 = 14.
            at += 8 + length + (length & 1);
        }
        throw new InvalidDataException("the sound holds nothing");
    }

    /// <summary>
    /// Gives the function that reads one sample as a float from -1 to 1 for whole numbers; floats
    /// are taken as they are. Samples of 8 bits are unsigned, so 128 is silence. Those of 24 bits
    /// are shifted into the upper three bytes of an int, which puts their sign bit in its place.
    /// </summary>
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

    private static IEnumerable<float> Fit(IEnumerable<float> samples, int channels, int rate)
    {
        // As this is an iterator, the check runs when the first sample is asked for, not at the
        // call.
        if (channels is < 1 or > 2 || rate < 1)
            throw new InvalidDataException($"{channels} channels with {rate} samples a second can't be played, only one or two");
        using IEnumerator<float> all = samples.GetEnumerator();
        Vector2? from = Next(), to = Next();
        // The way from one frame to the next is counted in parts of 44100. At a rate of 22050 it
        // goes 0, 22050 and then on to the next frame, so each frame is heard once itself and once
        // halfway to its follower. At 88200 each step passes two frames.
        for (long way = 0; from is { } here;)
        {
            // The last frame has no follower and is held instead.
            Vector2 heard = Vector2.Lerp(here, to ?? here, (float)way / Mixer.Rate);
            yield return heard.X;
            yield return heard.Y;
            for (way += rate; way >= Mixer.Rate && from is not null; way -= Mixer.Rate)
                (from, to) = (to, Next());
        }

        // Reads one frame, or null at the end. A single channel goes to both sides, and so does a
        // left sample whose right one is missing.
        Vector2? Next()
        {
            if (!all.MoveNext())
                return null;
            float first = all.Current;
            return new Vector2(first, channels == 2 && all.MoveNext() ? all.Current : first);
        }
    }
}
